/*
 * Renders the inputs for a list of permit fields and, beneath them, notices on what the entries
 * mean together. It keeps no state: each change goes to `onChange` as a new details object, and
 * the notices are worked out from `value` on each render, so they follow the typing. Notices on
 * particular answers appear only where their field is among those shown.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { FormGrid } from '@/ui/FormGrid'
import { Notice } from '@/ui/Notice'
import { NumberField } from '@/ui/NumberField'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { PermitDetails } from '../permitRecords'
import type { PermitType } from '@/work/permitTypes'
import { NumberDoubts } from './NumberDoubts'
import { fallClearance, NEEDED_FIELDS, type PermitDetailField, stopsLiveWork } from './typeFields'

interface TypeDataFieldsProps {
  type: PermitType
  /**
   * May be a part of the type's fields, which is why the notices look here and not at the type
   * alone.
   */
  fields: PermitDetailField[]
  /**
   * All details, also those without a field here.
   */
  value: PermitDetails
  onChange: (value: PermitDetails) => void
  projectId?: string | null
  /** Tells the fields of two forms apart. */
  prefix: string
}

/**
 * `select` is absent because it needs options and is rendered before this lookup.
 */
const INPUTS = { text: TextField, number: NumberField }

export function TypeDataFields({ type, fields, value, onChange, projectId, prefix }: TypeDataFieldsProps) {
  const { t } = useTranslation('permits')
  // Null until all four distances are numbers. With 1.8, 1, 1.5 and 1 the need is 5.30: an actual
  // height of 5.3 gives the green notice, 5 the red one. An empty height is red too, with a dash
  // in its place.
  const clearance = type === 'WORK_AT_HEIGHT' ? fallClearance(value) : null
  const isShown = (key: string) => fields.some((field) => field.key === key)
  if (fields.length === 0) return null

  return (
    <>
      <FormGrid columns={3}>
        {fields.map(({ key, kind, options = [], hint }) => {
          const shared = {
            name: `${prefix}-${key}`,
            label: codeText('permits', 'details', key),
            value: value[key] ?? '',
            required: NEEDED_FIELDS.includes(key),
            // Spreads the whole value first, so that entries of fields not shown here survive the
            // change.
            onChange: ({ target }: { target: { value: string } }) =>
              onChange({ ...value, [key]: target.value }),
          }
          if (kind === 'select') {
            const choices = options.map((option) => ({
              value: option,
              label: codeText('permits', 'details.options', option),
            }))
            // The empty choice matches the '' of a missing value, so nothing looks chosen before
            // somebody chooses, and an answer can be taken back.
            return <SelectField key={key} {...shared} options={[{ value: '', label: '—' }, ...choices]} />
          }
          const Input = INPUTS[kind]
          return (
            <Input
              key={key}
              {...shared}
              helperText={hint ? codeText('permits', 'details.hints', key) : undefined}
            />
          )
        })}
      </FormGrid>
      {/* What every permit says has no numbers. */}
      {fields.some(({ kind }) => kind === 'number') && (
        <NumberDoubts type={type} details={value} projectId={projectId} />
      )}
      {clearance && isShown('freeFallM') && (
        <Notice tone={clearance.isEnough ? 'success' : 'danger'}>
          {t('details.fallResult', { rd: clearance.needed.toFixed(2), actual: value.actualHeightM || '—' })}
        </Notice>
      )}
      {type === 'ELECTRICAL' && isShown('canIsolate') && stopsLiveWork(value) && (
        <Notice tone="danger">{t('details.liveStop')}</Notice>
      )}
      {isShown('isolationMethod') && value.isolationMethod === 'CONTROL' && (
        <Notice tone="warning">{t('details.controlIsolatesNothing')}</Notice>
      )}
    </>
  )
}
