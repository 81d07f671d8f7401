import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import type { Acting } from '../acting'
import type { ToolboxTalk } from '../toolboxRecords'
import { workforceRepository } from '../workforceRepository'
import { parseAttendeeNames } from './parseAttendeeNames'

interface AttendanceByNamesProps extends Acting {
  talk: ToolboxTalk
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
        onType('')
        return onSaved()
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
        <Button disabled={!names.trim()} loading={action.busy === 'names'} onClick={handleAdd}>
          {t('toolbox.addNames')}
        </Button>
      </ButtonRow>
    </>
  )
}
