/*
 * Shows one item of the checklist as a question, with the control that its answer type calls for,
 * and adds the defect fields and the notes when the answer makes them necessary. Nothing is stored
 * here: the entry comes from the parent, and each control hands back through onChange just the
 * fields it changed, which the parent merges. After an attempt to finish, what the item lacks
 * takes the place of its impact warning, marked with data-missing so that the form can scroll to
 * it.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Choice } from '@/ui/Choice'
import { Note } from '@/ui/Note'
import { Question } from '@/ui/Question'
import { TextField } from '@/ui/TextField'
import { blockingOf, type InspectionTemplateItem } from '../assetRecords'
import { DefectFields } from './DefectFields'
import { lacksPhoto, lacksRepairDate, missingItems, type Entries, type Entry } from './entries'

export interface ChecklistItemProps {
  item: InspectionTemplateItem
  /**
   * What was entered for this item; the form passes an empty object when there is nothing yet.
   */
  entry: Entry
  /**
   * The checks in entries.ts look an entry up by the item's id, so they need the whole record.
   */
  entries: Entries
  /** Whether somebody has tried to finish, and wants to see what is missing. */
  isChecked: boolean
  onChange: (changes: Entry) => void
}

/**
 * The literal types are needed for the type prop. PASS_FAIL and the two file types have no key, so
 * Answer must rule them out before it looks one up.
 */
const INPUTS = { NUMERIC: 'number', DATE: 'date', TEXT: 'text', SIGNATURE: 'text' } as const

function Answer({ item, entry, onChange }: ChecklistItemProps & { name: string }) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { answerType } = item
  // No control here: such an item counts as answered once its notes are filled, which is why the
  // notes stand open for it below.
  if (answerType === 'ATTACHMENT' || answerType === 'PHOTO')
    return <Note>{t('inspection.attachmentHint')}</Note>
  if (answerType !== 'PASS_FAIL') {
    return (
      <TextField
        name={`answer-${item.id}`}
        type={INPUTS[answerType]}
        label={t(`answerType.${answerType}`)}
        value={entry.text ?? ''}
        onChange={({ target }) => onChange({ text: target.value })}
      />
    )
  }
  return (
    <Choice
      label={textIn(i18n.language, item.name, item.nameAr)}
      value={entry.outcome ?? null}
      onChange={(outcome) => onChange({ outcome })}
      options={[
        { value: 'PASS', label: t('assets:result.PASS') },
        { value: 'FAIL', label: t('assets:result.FAIL'), tone: 'danger' },
        { value: 'NA', label: t('assets:result.NA'), tone: 'neutral' },
      ]}
    />
  )
}

/** Names the text that says what the item still lacks, if anything. */
function lackOf({ item, entries }: Pick<ChecklistItemProps, 'item' | 'entries'>) {
  // The first lack wins: a required item without an outcome asks for an answer, and a FAIL of
  // category B with neither photo nor date asks for the photo first.
  if (missingItems([item], entries).length > 0) return 'inspection.answerItem'
  if (lacksPhoto(item, entries)) return 'hseRegisters:inspection.photoRequired'
  return lacksRepairDate(item, entries) ? 'hseRegisters:inspection.repairRequired' : null
}

/** One line of the checklist, with what its answer makes necessary. */
export function ChecklistItem(props: ChecklistItemProps) {
  const { item, entry, isChecked, onChange } = props
  const { t, i18n } = useTranslation(['assetPages', 'hseRegisters'])
  const blocking = blockingOf(item)
  const name = textIn(i18n.language, item.name, item.nameAr)
  const lack = isChecked && lackOf(props)
  // A pass-or-fail item asks for notes once it fails; the other types show them from the start.
  const hasNotes = item.answerType !== 'PASS_FAIL' || entry.outcome === 'FAIL'
  return (
    <Question
      number={item.position}
      text={item.isRequired ? `${name}\u00a0*` : name}
      warning={
        lack ? (
          <span data-missing role="status">
            {t(lack)}
          </span>
        ) : (
          blocking && t(`impact.${blocking}`)
        )
      }
      answer={<Answer {...props} name={name} />}
    >
      {hasNotes && (
        <>
          {entry.outcome === 'FAIL' && <DefectFields {...props} isBlocking={blocking !== null} />}
          <TextField
            name={`notes-${item.id}`}
            label={t('inspection.itemNotes')}
            value={entry.notes ?? ''}
            onChange={({ target }) => onChange({ notes: target.value })}
          />
        </>
      )}
    </Question>
  )
}
