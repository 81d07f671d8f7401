/*
 * Takes down the notes of the outgoing shift, with its project, date and shift, and saves them as
 * a handover. The notes are held by useTyped and the other fields by useFields, so notes can be
 * there already when the form opens; it then stands unfolded and says that they were resumed.
 * While there are no notes, the date follows the calendar. Saving empties the notes and remembers
 * the fields, which locks the button until something is changed.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { HANDOVER_SHIFTS, liveSiteService } from './liveSiteService'

interface HandoverFormProps {
  projects: { id: string; name: string; status: string }[]
  /**
   * Its busy key is compared with 'prepare', so other work run through the same action does not
   * turn this button to loading.
   */
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<void>
}

/** The outgoing shift's notes. What is live on the site is kept with them. */
export function HandoverForm({ projects, action, onSaved }: HandoverFormProps) {
  const { t } = useTranslation(['hseRegisters', 'common'])
  const today = todayIsoDate()
  // The day that the form last took as its default, kept to notice on a later render that the date
  // has changed.
  const [day, setDay] = useState(today)
  const { values, change, field } = useFields({ projectId: '', shiftDate: day, shift: 'DAY' }, 'handover-')
  const [notes, setNotes] = useTyped<string>('shift handover')
  // The page stands open for days. What a night shift has begun to write stays under the day on which it began.
  if (day !== today && !notes) {
    // Set while rendering, which React allows for a component's own state. The next render finds
    // day equal to today, so it does not loop.
    setDay(today)
    // Only a date still at the old default moves on. If the page opened on the 10th and it is now
    // the 11th, the 10th becomes the 11th, but a date chosen as the 8th stays.
    if (values.shiftDate === day) change({ shiftDate: today })
  }
  // Looks at the notes once, on the first render: only what was there before the reader typed
  // counts as resumed.
  const [isResumed, setIsResumed] = useState(Boolean(notes))
  // The very object that was saved, not a copy, because isRecorded compares by identity.
  const [recorded, setRecorded] = useState<typeof values>()
  // Another press would lay an empty handover over the one with the notes.
  const isRecorded = values === recorded && !notes

  // Notes are null when there are none, and the service is given an empty string for them.
  const handleSave = () =>
    action.run('prepare', () => liveSiteService.prepareHandover({ ...values, notes: notes ?? '' }), {
      failed: t('saveError'),
      // The form is emptied here and not at the press, so the notes are still there while the save
      // is under way.
      done: () => {
        setNotes(() => null)
        setIsResumed(false)
        // Project, date and shift stay as they are. Together with the emptied notes this disables
        // the button; typing a new note enables it again.
        setRecorded(values)
        return onSaved()
      },
    })

  return (
    <Card
      title={t('logbook.prepare')}
      note={isResumed && t('common:resumedNote')}
      folds={notes ? 'open' : 'closed'}
    >
      <FormGrid columns={3}>
        <SelectField
          {...field('projectId')}
          label={t('logbook.project')}
          options={optionsOf(projects, { none: t('logbook.allProjects') })}
        />
        <TextField {...field('shiftDate')} type="date" label={t('logbook.date')} />
        <SelectField
          {...field('shift')}
          label={t('logbook.shift')}
          options={HANDOVER_SHIFTS.map((shift) => ({ value: shift, label: t(`logbook.shifts.${shift}`) }))}
        />
      </FormGrid>
      <Textarea
        name="handover-notes"
        label={t('logbook.notes')}
        value={notes ?? ''}
        onChange={({ target }) => setNotes(() => target.value)}
      />
      <ButtonRow>
        <Button sends loading={action.busy === 'prepare'} disabled={isRecorded} onClick={handleSave}>
          {t('logbook.save')}
        </Button>
      </ButtonRow>
    </Card>
  )
}
