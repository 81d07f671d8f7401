/*
 * Builds the edit form of one compliance record from the fields that its section declares, with
 * the attachments below it once the record has an id. startOf turns stored values into what the
 * controls take, the editor holds them during editing, and fieldsOf turns the editor's changes
 * back into what the repository saves. Both directions depend on a field's kind and its detail
 * flag, so a new kind may need handling in both.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { AttachmentsCard } from '@/organisation/endingCards'
import { toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import { useEditor } from '@/core/useEditor'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import type { ComplianceField, ComplianceSection } from '../complianceRegisters'
import { type ComplianceRecord, complianceRepository } from '../complianceRepository'
import { type Choices, ComplianceInput, type FieldValue } from './ComplianceInput'

type Values = Record<string, FieldValue>

/** What a field begins with: the record's value, as its control takes it. */
function startOf({ key, kind, detail }: ComplianceField, record: Partial<ComplianceRecord>): FieldValue {
  const stored = detail ? record.details?.[key] : record[key]
  // A stored boolean is kept, false included. Where there is none, 'legalReview' begins ticked and
  // other fields unticked.
  if (kind === 'bool') return typeof stored === 'boolean' ? stored : key === 'legalReview'
  if (kind === 'datetime') {
    // Only a new record begins with the present moment. A saved one without a moment stays empty,
    // so opening it does not fill in a time that nobody entered.
    if (!record.id) return toDateTimeLocalValue(new Date(now()))
    return stored ? toDateTimeLocalValue(String(stored)) : ''
  }
  const text = stored === null || stored === undefined ? '' : String(stored)
  // A date input takes the day alone, so '2031-03-04T08:00:00Z' becomes '2031-03-04'. A stored 0
  // stays '0', since just null and undefined become empty text.
  return kind === 'date' ? text.slice(0, 10) : text
}

/**
 * The way back from startOf for one value. The key must be present in values, which the filter in
 * fieldsOf ensures.
 */
function sentAs({ key, kind, options }: ComplianceField, values: Partial<Values>) {
  const value = values[key]!
  if (kind === 'datetime') return toMoment(String(value))
  // An untouched select can still hold '' while its control shows the first option, so that option
  // is sent.
  return kind === 'select' ? value || options![0]! : value
}

/** As the backend takes them: some lie in a record's details, of which the others stay. */
function fieldsOf(section: ComplianceSection, values: Partial<Values>) {
  // Runs once for the record's own fields and once for those in its details. A key missing from
  // values is left out, not sent as empty: the sole change { title: 'A' }, with title not a
  // detail, gives { title: 'A', details: {}, before: { details: {} } }.
  const pairs = (isDetail: boolean) =>
    Object.fromEntries(
      section.fields
        .filter(({ key, detail = false }) => detail === isDetail && key in values)
        .map((field) => [field.key, sentAs(field, values)]),
    )
  return { ...pairs(false), details: pairs(true), before: { details: {} } }
}

/**
 * Long fields are drawn after the grid, so the declared order holds only within each of the two
 * groups.
 */
const isLong = ({ kind }: ComplianceField) => kind === 'textarea'

interface RecordFormProps extends EditorManner, Choices {
  section: ComplianceSection
  /** A new one has no id yet. */
  record: Partial<ComplianceRecord>
  onEvidence: () => Promise<unknown>
}

/** One record of a register, with the fields that the register declares. */
export function RecordForm({ section, record, onEvidence, people, exceptions, ...manner }: RecordFormProps) {
  const { t } = useTranslation('compliance')
  // Each declared field gets a start value here, which the lookups of values by field key further
  // down rely on.
  const editor = useEditor<Values>(
    `compliance-${section.kind}`,
    record.id,
    Object.fromEntries(section.fields.map((field) => [field.key, startOf(field, record)])),
  )
  const { values, change } = editor
  const input = (field: ComplianceField) => (
    <ComplianceInput
      key={field.key}
      field={field}
      value={values[field.key]!}
      people={people}
      exceptions={exceptions}
      onChange={(value) => change({ [field.key]: value })}
    />
  )

  // Completeness is judged by all values and not by the changes, so a required field already
  // filled in the record counts without being edited. Saving sends the changes alone.
  return (
    <>
      <EditorForm
        {...manner}
        editor={editor}
        isComplete={section.fields.every(
          ({ key, required }) => !required || String(values[key]).trim() !== '',
        )}
        save={() =>
          complianceRepository.save(section.kind, record.id ?? null, fieldsOf(section, editor.changes))
        }
        failed={t('saveError')}
      >
        <FormGrid columns={3} alignItems="end">
          {section.fields.filter((field) => !isLong(field)).map(input)}
        </FormGrid>
        {section.fields.filter(isLong).map(input)}
      </EditorForm>
      {record.id ? (
        <AttachmentsCard
          compact
          title={t('evidenceTitle')}
          entity="COMPLIANCE"
          entityId={record.id}
          onChanged={onEvidence}
        />
      ) : (
        <Note>{t('evidenceAfterSave')}</Note>
      )}
    </>
  )
}
