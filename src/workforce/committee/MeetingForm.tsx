import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useTyped } from '@/core/useTyped'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { FormGrid } from '@/ui/FormGrid'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { hseRegistersService } from '@/registers/hseRegistersService'

/** The minutes of a meeting, which may be typed while it lasts: they outlive a reload. */
export function MeetingForm({ onSaved, ...manner }: EditorManner) {
  const { t } = useTranslation('hseRegisters')
  const [start] = useState(() => ({
    heldAt: todayIsoDate(),
    nextMeetingAt: '',
    attendees: '',
    agenda: '',
    minutes: '',
    decisions: '',
  }))
  const [typed, change] = useTyped<typeof start>('committee meeting')
  const values = typed ?? start
  const field = (name: keyof typeof start) => ({
    name: `meeting-${name}`,
    label: t(`committee.${name}`),
    value: values[name],
    onChange: ({ target }: { target: { value: string } }) =>
      change((before) => ({ ...(before ?? start), [name]: target.value })),
  })
  const attendees = values.attendees.split('\n').flatMap((name) => name.trim() || [])
  return (
    <EditorForm
      {...manner}
      subject="meeting"
      isComplete={values.minutes.trim() !== ''}
      save={() =>
        hseRegistersService.recordMeeting({
          ...values,
          attendees,
          nextMeetingAt: values.nextMeetingAt || null,
        })
      }
      failed={t('saveError')}
      onSaved={(saved) => {
        change(() => null)
        return onSaved(saved)
      }}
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
