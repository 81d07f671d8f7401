import { ErrorMessage } from '@/core/ErrorMessage'
import { PageLayout } from '@/ui/PageLayout'
import { AttentionCard } from './cards/AttentionCard'
import styles from './cards/dashboard.module.css'
import { DashboardSections } from './cards/DashboardSections'
import { Hero } from './cards/Hero'
import { IncidentsCard } from './cards/IncidentsCard'
import { KpiStrip } from './cards/KpiStrip'
import { Performance } from './cards/Performance'
import { QuickActionsCard } from './cards/QuickActionsCard'
import { useDashboard } from './cards/useDashboard'

/** The state of the organisation's safety work at a glance; every figure leads to the records behind it. */
export function DashboardPage() {
  const { data, loadedAt, failure, loading, reload } = useDashboard()
  return (
    <PageLayout wide>
      <Hero loadedAt={loadedAt} loading={loading} onReload={reload} />
      <ErrorMessage>{failure}</ErrorMessage>
      <KpiStrip data={data} />
      <div className={styles.body}>
        <Performance data={data} />
        <div className={styles.lists}>
          <AttentionCard data={data} />
          <IncidentsCard data={data} />
          <QuickActionsCard />
        </div>
      </div>
      {(data || failure) && <DashboardSections reloadKey={loadedAt} />}
    </PageLayout>
  )
}
