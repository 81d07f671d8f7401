/*
 * Shows owners and admins the tools for worked hours, and everybody else a card in their place.
 * ManHours loads the hours and the state of the time link once and hands them to the manual entry,
 * the link section and the list below. The three share one action, so an error from any of them
 * appears at the top of the page. Each also receives the same onChanged, which loads both sources
 * again after a change.
 */
import { useState } from 'react'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { isOwnerOrAdmin } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { timeLinkRepository } from '@/integrations/timeLinkRepository'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Card } from '@/ui/Card'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { hseRepository } from './hseRepository'
import { HoursList, type HoursView } from './manHours/HoursList'
import { ManualEntry } from './manHours/ManualEntry'
import { TimeLink } from './manHours/TimeLink'

/** The hours that people worked, each reviewed before injuries are counted against it. */
export function ManHoursPage() {
  const { t } = useTranslation('hsePages')
  const isManager = isOwnerOrAdmin(useAuth().profile)
  return (
    <PageLayout
      wide
      title={t('manHours.title')}
      subtitle={t('manHours.subtitle')}
      actions={
        isManager && <RegisterReportButtons reportId="manHours" registers={() => import('./hseReports')} />
      }
    >
      {isManager ? <ManHours /> : <Card>{t('manHours.managersOnly')}</Card>}
    </PageLayout>
  )
}

/**
 * Mounted for managers alone, so neither of its two loads starts for anybody else.
 */
function ManHours() {
  const { t } = useTranslation('hsePages')
  const hours = useLoaded(() => hseRepository.listManHours())
  const link = useLoaded(() => timeLinkRepository.getTimeIntegration())
  const { projects } = useOrgLists()
  const action = useAction()
  const [outcome, setOutcome] = useState('')
  const [view, setView] = useState<HoursView>('PENDING_REVIEW')

  const shared = {
    projects,
    action,
    // Clearing the outcome first keeps the message of an earlier reading from standing beside a
    // later change. The promise settles when both reloads have.
    onChanged: () => {
      setOutcome('')
      return Promise.all([hours.reload(), link.reload()])
    },
  }

  return (
    <>
      <ErrorMessage>{action.error || hours.failure}</ErrorMessage>
      {outcome && <Notice tone="success">{outcome}</Notice>}
      <ManualEntry {...shared} known={hours.value ?? []} />
      <TimeLink
        {...shared}
        link={link}
        siteNames={(hours.value ?? []).map(({ timeSiteName }) => timeSiteName)}
        onRead={async ({ employeesFetched, workersFetched, created, updated }) => {
          // This must come before setOutcome below: onChanged empties the outcome, and called
          // afterwards it would wipe the new message.
          await shared.onChanged()
          // Whatever the reading brought in may need a review, so the list turns to that view even
          // if another was chosen.
          setView('PENDING_REVIEW')
          setOutcome(
            t('manHours.synced', { employees: employeesFetched, workers: workersFetched, created, updated }),
          )
        }}
      />
      <HoursList {...shared} hours={hours} view={view} onView={setView} />
    </>
  )
}
