/*
 * Collects a committee meeting and records it through hseRegistersService. The values live in
 * useEditor, and EditorForm gets that editor along with the save and the test for completeness.
 * The minutes alone must hold more than spaces before the form counts as complete.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { FormGrid } from '@/ui/FormGrid'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { hseRegistersService } from '@/registers/hseRegistersService'

/** The minutes of a meeting, which may be typed while it lasts: they outlive a reload. */
export function MeetingForm(manner: EditorManner) {
  const { t } = useTranslation('hseRegisters')
  const editor = useEditor(
    'meeting',
    null,
    {
      heldAt: todayIsoDate(),
      nextMeetingAt: '',
      attendees: '',
      agenda: '',
      minutes: '',
      decisions: '',
    },
    'meeting-',
  )
  const { values } = editor
  // The field's name also picks its label, as heldAt takes committee.heldAt, so renaming a value
  // means renaming its translation key.
  const field = (name: keyof typeof values) => ({ ...editor.field(name), label: t(`committee.${name}`) })
  // One name per line; an empty array from flatMap drops blank lines, so 'A', a line of spaces and
  // ' B ' give ['A', 'B']. In save this list must follow the spread of values, or the raw text
  // would be sent in its place.
  const attendees = values.attendees.split('\n').flatMap((name) => name.trim() || [])
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.minutes.trim() !== ''}
      save={() =>
        hseRegistersService.recordMeeting({
          ...values,
          attendees,
          nextMeetingAt: values.nextMeetingAt || null,
        })
      }
      failed={t('saveError')}
    >
      <FormGrid columns={2}>
        <TextField {...field('heldAt')} type="date" isPast />
        <TextField {...field('nextMeetingAt')} type="date" />
      </FormGrid>
      <Textarea {...field('attendees')} />
      <Textarea {...field('agenda')} rows={2} />
      <Textarea {...field('minutes')} rows={4} required />
      <Textarea {...field('decisions')} />
    </EditorForm>
  )
}
