/*
 * Shows safety indicators for a chosen project and period, with two report cards below. The
 * project and the two dates live here and flow down as props; actions and asset figures are loaded
 * here and handed on as they stand. The dates steer the indicators alone: the monthly report gets
 * the project and today, the statistics pack just today.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { correctiveActionService } from '@/registers/correctiveActionService'
import { assetService } from '@/assets/assetService'
import { now } from '@/core/clock'
import { ErrorMessage } from '@/core/ErrorMessage'
import { localDay } from '@/core/localMoment'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOrgLists } from '@/organisation/useOrgLists'
import { LeadingIndicatorsCard } from '@/dashboard/LeadingIndicatorsCard'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { PageLayout } from '@/ui/PageLayout'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { Indicators } from './indicators/Indicators'
import { MonthlyReportCard } from './indicators/MonthlyReportCard'
import { StatisticsPackCard } from './indicators/StatisticsPackCard'

/** How often people were hurt against the hours they worked, and the two papers that say so. */
export function HsePage() {
  const { t } = useTranslation('hsePages')
  const actions = useLoaded(() => correctiveActionService.listCorrectiveActions())
  const assetKpis = useLoaded(() => assetService.getKpis())
  const { projects } = useOrgLists()
  // Shared by the two report cards, so an error of either shows at the top of the page.
  const action = useAction()
  // Worked out once, when the page is first shown. It stays the same past midnight, so the day
  // handed to the cards doesn't move while somebody reads.
  const [today] = useState(() => localDay(now()))
  // The empty text stands for all projects, as a select field has no null; it becomes null where
  // it is handed on.
  const [projectId, setProjectId] = useState('')
  // The period starts at the first day of the current year: 2030-05-06 gives 2030-01-01 up to
  // 2030-05-06. Both ends are texts in the form that date fields take.
  const [from, setFrom] = useState(`${today.slice(0, 4)}-01-01`)
  const [to, setTo] = useState(today)

  return (
    <PageLayout wide title={t('kpi.title')} subtitle={t('kpi.subtitle')}>
      <ErrorMessage>{action.error}</ErrorMessage>
      <LeadingIndicatorsCard />
      <Card>
        <FormGrid columns={3}>
          <SelectField
            name="project"
            label={t('manHours.project')}
            value={projectId}
            options={optionsOf(projects, { none: t('report.allProjects'), isOpen: () => true })}
            onChange={({ target }) => setProjectId(target.value)}
          />
          <TextField
            name="from"
            type="date"
            label={t('manHours.from')}
            value={from}
            onChange={({ target }) => setFrom(target.value)}
          />
          <TextField
            name="to"
            type="date"
            label={t('manHours.to')}
            value={to}
            onChange={({ target }) => setTo(target.value)}
          />
        </FormGrid>
        <Indicators
          projectId={projectId || null}
          from={from}
          to={to}
          today={today}
          actions={actions.value}
          assetKpis={assetKpis.value}
        />
      </Card>
      <MonthlyReportCard projectId={projectId || null} today={today} action={action} />
      <StatisticsPackCard today={today} action={action} />
    </PageLayout>
  )
}
