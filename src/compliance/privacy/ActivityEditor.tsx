/*
 * Edits one processing activity, new or existing, in a form shared by both cases. The activity is
 * turned into plain form values, useEditor tracks what differs, and saving sends those changes
 * through privacyService. The form's action is an adapter around the page's act, so busy state and
 * the outcome of a save are handled by the page.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { privacyService, type ProcessingActivity } from '../privacyService'
import type { PrivacyPage } from './privacyPage'

interface ActivityEditorProps extends PrivacyPage {
  /** A new one has no id yet. */
  activity: Partial<ProcessingActivity>
  /**
   * Called to leave the form; ActivitiesCard answers by setting its open activity back to null.
   */
  onClose: () => void
}

export function ActivityEditor({ activity, act, busy, onClose }: ActivityEditorProps) {
  const { t } = useTranslation('privacy')
  // Null and missing values become empty text or false, as the inputs need a defined value. The
  // categories are a list in the record but one line in the form: ['names', 'photos'] is edited as
  // 'names, photos', and save takes it apart again.
  const editor = useEditor('activity', activity.id, {
    nameAr: activity.name_ar ?? '',
    nameEn: activity.name_en ?? '',
    purposeAr: activity.purpose_ar ?? '',
    purposeEn: activity.purpose_en ?? '',
    dataCategories: (activity.data_categories ?? []).join(', '),
    dataSubjects: activity.data_subjects ?? '',
    lawfulBasis: activity.lawful_basis ?? '',
    recipients: activity.recipients ?? '',
    retention: activity.retention ?? '',
    rightsMechanism: activity.rights_mechanism ?? '',
    complaintRoute: activity.complaint_route ?? '',
    destination: activity.destination ?? '',
    transferBasis: activity.transfer_basis ?? '',
    crossBorder: activity.cross_border ?? false,
  })
  const { values, field, changes } = editor
  // Builds the input for one text value. Names that start with 'purpose' get a text area, the
  // others a single line; crossBorder is excluded because it is a tick, not text.
  const input = (name: Exclude<keyof typeof values, 'crossBorder'>) => {
    const Field = name.startsWith('purpose') ? Textarea : TextField
    return <Field key={name} {...field(name)} label={t(`activities.field.${name}`)} />
  }
  // A missing id is sent as null, which marks a new activity. Categories are converted only if
  // they were changed. Both the Latin and the Arabic comma separate them, and blanks and empty
  // parts are dropped: 'names، photos, ,' gives ['names', 'photos'].
  const save = () =>
    privacyService.saveActivity(activity.id ?? null, {
      ...changes,
      ...(changes.dataCategories !== undefined && {
        dataCategories: values.dataCategories
          .split(/[,،]/)
          .map((category) => category.trim())
          .filter(Boolean),
      }),
    })

  // The adapter passes on only the done step of what EditorForm supplies, so the failure text
  // given below has no effect and is left empty. No field is mandatory here, hence isComplete is
  // simply true.
  return (
    <EditorForm
      action={{ busy, run: (key, operation, manner) => act(key, operation, manner?.done) }}
      editor={editor}
      isComplete
      save={save}
      failed=""
      onSaved={async () => {}}
      onClose={onClose}
    >
      <Note>{t('activities.legalHint')}</Note>
      <FormGrid>
        {(
          [
            'nameAr',
            'nameEn',
            'purposeAr',
            'purposeEn',
            'dataCategories',
            'dataSubjects',
            'lawfulBasis',
            'recipients',
            'retention',
            'rightsMechanism',
            'complaintRoute',
          ] as const
        ).map(input)}
      </FormGrid>
      <TickField {...editor.tick('crossBorder')} label={t('activities.field.crossBorder')} />
      {values.crossBorder && (
        <FormGrid>
          {input('destination')}
          {input('transferBasis')}
        </FormGrid>
      )}
    </EditorForm>
  )
}
