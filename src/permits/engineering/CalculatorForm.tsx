/*
 * Renders the inputs of one calculator from its field specs and holds no state itself: the typed
 * texts and the data state beside each number live in `entries`, which the caller passes in. A
 * change goes back through `type` or `state` under the field's key. A spec whose `show` rejects
 * the present raw values is left out, so a choice in one field can bring up or remove others.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { FormGrid } from '@/ui/FormGrid'
import { NumberField } from '@/ui/NumberField'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { FieldSpec } from './calculator'
import styles from './engineering.module.css'
import { doubtAbout } from './doubtAbout'
import { DATA_STATES, type DataState } from './statedValues'
import type { useCalculatorFields } from './useCalculatorFields'

interface CalculatorFormProps {
  fields: FieldSpec[]
  entries: ReturnType<typeof useCalculatorFields>
}

/** The inputs of one calculator. Beside each number stands how far it can be trusted. */
export function CalculatorForm({ fields, entries }: CalculatorFormProps) {
  const { t } = useTranslation('engineering')
  const { raw, stated, type, state } = entries
  return (
    <FormGrid columns={3}>
      {fields
        .filter(({ show }) => !show || show(raw))
        .map(({ key, kind, optional, options = [], preset = '', takesAlong }) => {
          const label = codeText('engineering', 'in', key) + (optional ? ` (${t('optional')})` : '')
          if (kind === 'select') {
            return (
              <SelectField
                key={key}
                name={key}
                label={label}
                value={raw[key] ?? preset}
                options={options.map((value) => ({
                  value,
                  label: value === '' ? '—' : codeText('engineering', 'opt', value),
                }))}
                onChange={({ target }) => {
                  type(key, target.value)
                  // The companion choice follows this one only while the field named by `until` is
                  // empty. Once a number stands there, changing the choice would alter what that
                  // number means. A typed "0" is a non-empty string, so it stops the following
                  // too.
                  if (takesAlong && !raw[takesAlong.until]) type(takesAlong.choice, target.value)
                }}
              />
            )
          }
          // Shared by text and number fields. An untouched field has no entry in `raw`, and the
          // empty string keeps its input controlled from the first render.
          const field = {
            name: key,
            label,
            value: raw[key] ?? '',
            onChange: ({ target }: { target: { value: string } }) => type(key, target.value),
          }
          if (kind === 'text')
            return (
              <div key={key}>
                <TextField {...field} />
              </div>
            )
          return (
            <div key={key} className={styles.stated} data-hinted={key === 'slingWllKg'}>
              <NumberField
                {...field}
                helperText={key === 'slingWllKg' ? t('slingWllHint') : undefined}
                error={doubtAbout(key, raw[key])}
                isMissedLater={!optional}
              />
              <SelectField
                name={`${key}-state`}
                aria-label={`${label}: ${t('dataState')}`}
                value={stated[key] ?? 'KNOWN'}
                options={DATA_STATES.map((value) => ({ value, label: t(`state.${value}`) }))}
                onChange={({ target }) => state(key, target.value as DataState)}
              />
            </div>
          )
        })}
    </FormGrid>
  )
}
