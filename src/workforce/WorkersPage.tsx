/*
 * Shows the register of workers with job titles, competency requirements and totals around it, and
 * ties them together through shared state. The loaded workers feed the cards, the totals and the
 * entries, while a view chosen in the totals or the requirements card comes back here and narrows
 * the register. Changes made in the details or the requirements card end in one reload of both
 * workers and requirements. The signed-in profile decides who may add, write or manage.
 */
import { useState } from 'react'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { RegisterPage } from '@/core/RegisterPage'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { useLoaded } from '@/core/useLoaded'
import { useRegister } from '@/core/useRegister'
import { wordsOf } from '@/core/words'
import { useOrgLists } from '@/organisation/useOrgLists'
import { RequirementsCard } from './competence/RequirementsCard'
import type { Worker } from './workerRecords'
import { JobTitles } from './workers/JobTitles'
import { WorkerDetails } from './workers/WorkerDetails'
import { WorkerEditor } from './workers/WorkerEditor'
import { WorkerEntry } from './workers/WorkerEntry'
import { WorkerTotals } from './workers/WorkerTotals'
import { isInView } from './workers/workerViews'
import { workforceRepository } from './workforceRepository'

/**
 * The texts a search runs over. Gap titles go in flattened and in both languages, so a worker with
 * two gaps adds four titles, and a search can find who lacks something whichever language the page
 * is in.
 */
const searchedTexts = ({
  fullName,
  workerCode,
  nationalId,
  employerName,
  jobTitle,
  requirementGaps,
}: Worker) => [
  fullName,
  workerCode,
  nationalId,
  employerName,
  jobTitle,
  ...requirementGaps.flatMap(({ titleEn, titleAr }) => [titleEn, titleAr]),
]

/** Who works on the sites, and who is competent for what. */
export function WorkersPage() {
  const { t } = useTranslation(['workforce', 'common'])
  const { profile } = useAuth()
  // Held here because two parts set it: the totals, and the requirements card when its missing
  // workers are asked for. The filter given to useRegister reads it.
  const [view, setView] = useState('ALL')
  const workers = useRegister(
    () => workforceRepository.listWorkers(),
    searchedTexts,
    (worker) => isInView(worker, view),
  )
  const requirements = useLoaded(() => workforceRepository.listRequirements())
  const lists = useOrgLists({ contractors: true })
  // Workers carry requirementGaps and requirements carry workersMissing, so a change to either can
  // make the other outdated; that is why both are loaded again.
  const reload = () => Promise.all([workers.reload(), requirements.reload()])
  const acting = { action: workers.action, onSaved: reload, failed: t('saveError') }
  const canWrite = canWriteRecords(profile?.roleKey)
  const canManage = isOwnerOrAdmin(profile)

  return (
    <RegisterPage
      register={workers}
      actions={<RegisterReportButtons reportId="workers" registers={() => import('./workforceReports')} />}
      texts={{
        title: t('workers.title'),
        subtitle: t('workers.subtitle'),
        search: t('common:search'),
        add: t('workers.add'),
        none: t('workers.none'),
        notLoaded: t('loadError'),
      }}
      lead={
        <>
          <JobTitles workers={workers.items} />
          <RequirementsCard
            {...acting}
            {...lists}
            requirements={requirements.value ?? []}
            countWithTitle={(title) => {
              // Both titles go through wordsOf before they are compared, so a requirement's title
              // and a worker's must be treated alike to match. The count takes in ACTIVE workers
              // alone: two active and one of another status with the same title give 2.
              const words = wordsOf(title)
              return workers.items.filter(
                ({ jobTitle, status }) => status === 'ACTIVE' && wordsOf(jobTitle ?? '') === words,
              ).length
            }}
            canManage={canManage}
            onShowMissing={setView}
          />
        </>
      }
      totals={
        <WorkerTotals
          workers={workers.items}
          requirements={requirements.value ?? []}
          view={view}
          onView={setView}
        />
      }
      canAdd={canWrite}
      renderForm={(worker) => (
        <WorkerEditor
          key={worker.id}
          worker={worker}
          {...lists}
          {...workers.form}
          onSaved={(saved) => Promise.all([workers.form.onSaved(saved), requirements.reload()])}
        />
      )}
    >
      {(worker) => (
        <WorkerEntry worker={worker} {...workers.entry(worker)}>
          <WorkerDetails
            {...acting}
            worker={worker}
            projects={lists.projects}
            requirements={requirements.value ?? []}
            canWrite={canWrite}
            canManage={canManage}
            onEdit={() => workers.edit(worker)}
          />
        </WorkerEntry>
      )}
    </RegisterPage>
  )
}
