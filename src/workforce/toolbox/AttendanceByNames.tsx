/*
 * Records many attendees from one text, which parseAttendeeNames splits into names and employers.
 * The text belongs to the parent, which passes it as names and takes changes through onType. It
 * can be typed or filled with those on site at the talk's project; either way nothing is recorded
 * until the add button is pressed.
 */
import { useTranslation } from 'react-i18next'
import { foldText } from '@/core/words'
import { timeLinkRepository, type OnSitePerson } from '@/integrations/timeLinkRepository'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import type { Acting } from '../acting'
import type { ToolboxTalk } from '../toolboxRecords'
import { workforceRepository } from '../workforceRepository'
import { parseAttendeeNames } from './parseAttendeeNames'

/** Who clocked in, each name once, without those who are recorded already. */
function newNames(people: OnSitePerson[], { attendance }: ToolboxTalk): string[] {
  // Names are compared in folded form on both sides, while the list keeps them as the time records
  // spell them.
  const known = new Set(attendance.map(({ attendeeName }) => foldText(attendeeName)))
  const names = new Set(people.map(({ name }) => name.trim()))
  // The set keeps the order of its entries, so names stay in the order received. Those that are
  // blank after trimming drop out.
  return [...names].filter((name) => name && !known.has(foldText(name)))
}

interface AttendanceByNamesProps extends Acting {
  talk: ToolboxTalk
  /**
   * Kept above this component, so the text outlasts it when another way of recording is chosen.
   */
  names: string
  onType: (names: string) => void
}

/** Records a list of names at once. */
export function AttendanceByNames(props: AttendanceByNamesProps) {
  const { talk, names, onType, action, onSaved, failed } = props
  const { t } = useTranslation('workforce')
  const handleAdd = () =>
    action.run('names', () => workforceRepository.addNames(talk.id, parseAttendeeNames(names)), {
      failed,
      done: () => {
        // The text is emptied only after success; after a failure it is still there to send again.
        onType('')
        return onSaved()
      },
    })
  const handleTime = () =>
    action.run('time', () => timeLinkRepository.onSite(undefined, talk.projectId), {
      failed: t('loadError'),
      done: (data) => {
        // An answer without data counts as nobody on site.
        const found = newNames(data?.people ?? [], talk)
        // One name goes on each line, as the parser expects, and the new list takes the place of
        // the whole text. If nobody new is found, the text stays as it is and a message says so.
        if (found.length > 0) onType(found.join('\n'))
        else action.setError(t('toolbox.fromTimeNone'))
      },
    })
  return (
    <>
      <Note>{t('toolbox.namesHint')}</Note>
      <Textarea
        name={`names-${talk.id}`}
        aria-label={t('toolbox.byNames')}
        rows={4}
        value={names}
        onChange={({ target }) => onType(target.value)}
      />
      <ButtonRow>
        <Button variant="ghost" loading={action.busy === 'time'} onClick={handleTime}>
          {t('toolbox.fromTime')}
        </Button>
        <Button disabled={!names.trim()} loading={action.busy === 'names'} onClick={handleAdd}>
          {t('toolbox.addNames')}
        </Button>
      </ButtonRow>
    </>
  )
}
