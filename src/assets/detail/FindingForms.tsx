/*
 * Holds the two forms that an open finding offers: one closes it with a note, the other raises a
 * corrective action from it. Both are built alike: useEditor holds the fields, and EditorForm is
 * given the saving, the condition for it and the reload that follows. They meet in the data, since
 * an action raised by one keeps the other from closing the finding until that action is settled.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { FormGrid } from '@/ui/FormGrid'
import { Notice } from '@/ui/Notice'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { assetService } from '../assetService'
import { CAPA_TRANSITIONS, correctiveActionService } from '@/registers/correctiveActionService'
import type { RaisedFinding } from './assetFile'
import type { AssetCardProps } from './LoadedAsset'

type FindingFormProps = AssetCardProps & { finding: RaisedFinding; onClose: () => void }

/** Says how a defect was put right. */
export function CloseFindingForm({ finding, action, reload, onClose }: FindingFormProps) {
  const { t } = useTranslation('assetPages')
  // The prefix keeps this key apart from the one NewActionForm uses for the same finding:
  // closure-f1 against action-f1.
  const editor = useEditor(`closure-${finding.id}`, null, { closureNote: '' })
  // Trimmed before it is tested and sent, so a note made of spaces leaves the form incomplete.
  const note = editor.values.closureNote.trim()
  // One that is done still has to be verified.
  const isActedOn = finding.actions.every(({ status }) => CAPA_TRANSITIONS[status].length === 0)
  // An action counts as settled when its status has no transition left. One unsettled action among
  // several is enough to block the closing, while a finding without actions needs just the note,
  // since every() is true for an empty list.
  return (
    <EditorForm
      action={action}
      editor={editor}
      isComplete={isActedOn && note !== ''}
      saveLabel={t('detail.closeFinding')}
      save={() => assetService.closeFinding(finding.id, note)}
      failed={t('actionError')}
      onSaved={reload}
      onClose={onClose}
    >
      {!isActedOn && <Notice tone="warning">{t('detail.closeActionsFirst')}</Notice>}
      <TextField {...editor.field('closureNote')} label={t('detail.closureNote')} required />
    </EditorForm>
  )
}

/** Gives somebody the task of removing a defect's cause. */
export function NewActionForm({ finding, file, action, reload, onClose }: FindingFormProps) {
  const { t } = useTranslation('assetPages')
  // Title and assignee start from the finding and can be changed. Only the title is needed; an
  // assignee or a date left blank reaches create as an empty string.
  const editor = useEditor(`action-${finding.id}`, null, {
    actionTitle: finding.description,
    assignee: finding.responsibleUserId ?? '',
    actionDue: '',
  })
  const { values, field } = editor
  const title = values.actionTitle.trim()
  return (
    <EditorForm
      action={action}
      editor={editor}
      isComplete={title !== ''}
      saveLabel={t('detail.createCapa')}
      save={() =>
        correctiveActionService.create({
          sourceType: 'FINDING',
          sourceId: finding.id,
          title,
          assignedUserId: values.assignee,
          dueDate: values.actionDue,
        })
      }
      failed={t('actionError')}
      onSaved={reload}
      onClose={onClose}
    >
      <FormGrid>
        <TextField {...field('actionTitle')} label={t('detail.capaTitle')} required />
        <SelectField
          {...field('assignee')}
          label={t('detail.assignTo')}
          options={optionsOf(file.people ?? [], { none: '—' })}
        />
        <TextField {...field('actionDue')} type="date" label={t('detail.dueDate')} />
      </FormGrid>
    </EditorForm>
  )
}
