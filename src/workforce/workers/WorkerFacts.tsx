/*
 * Lists a worker's plain facts: notes on extra leave and the last medical exam where they apply,
 * then identity number, phone, project and toolbox talks, and last the free notes. Codes and dates
 * are put into words for the current language on the way.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import type { Project } from '@/organisation/projectsRepository'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import { PhoneNumber } from '@/ui/PhoneNumber'
import type { Worker } from '../workerRecords'

export function WorkerFacts({ worker, projects }: { worker: Worker; projects: Project[] }) {
  const { t, i18n } = useTranslation(['workforce', 'hseRegisters'])
  const { nationalId, phone, projectId, notes, toolboxTalks, lastToolboxAt, lastMedicalExam: exam } = worker
  const dayOf = (at: string | null) => formatShortDate(at, i18n.language)
  // Empty without a date, so three talks read as "3" followed by the last day in brackets, and
  // none as just "0".
  const lastTalk = lastToolboxAt ? ` (${dayOf(lastToolboxAt)})` : ''
  // A project id that is not among the given projects shows as '—', whereas a worker without a
  // project passes the missing id on as the value.
  return (
    <>
      {(worker.hazardousWork || worker.remoteArea) && <Note>{t('hseRegisters:workers.extraLeave')}</Note>}
      {exam && (
        <Note>
          {t('hseRegisters:workers.lastExam', {
            type: codeText('hseRegisters', 'medical.types', exam.type),
            result: codeText('hseRegisters', 'medical.results', exam.result),
            date: dayOf(exam.date),
          })}
        </Note>
      )}
      <Facts
        facts={[
          [t('workers.nationalId'), nationalId],
          [t('workers.phone'), phone && <PhoneNumber text={phone} />],
          [t('workers.project'), projectId && (projects.find(({ id }) => id === projectId)?.name ?? '—')],
          [t('workers.talks'), `${toolboxTalks}${lastTalk}`],
        ]}
      />
      <TranslatedText as="p" text={notes} />
    </>
  )
}
