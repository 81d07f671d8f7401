/*
 * Lays out the page of a task that has already been fetched. Hooks supply the report, the
 * governing limits and the online state, and the task itself is handed down to the cards. The
 * cards that show a part of the task also get the same unread and reload props. Some cards depend
 * on where the task is stored and on the connection.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { afterPage } from '@/core/fetchedParts'
import { TranslatedText } from '@/core/TranslatedText'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { RecordSharingCard, ScopeCard } from '@/organisation/endingCards'
import { useGoverningLimits } from '@/limits/useGoverningLimits'
import { PageLayout } from '@/ui/PageLayout'
import { isOnDeviceOnly } from '../repository/whereabouts'
import type { TaskDetail } from '../taskRepository'
import { CalculationsCard } from './CalculationsCard'
import { ContextCard } from './ContextCard'
import styles from './detail.module.css'
import { HazardsCard } from './HazardsCard'
import { ReadinessNotice } from './ReadinessNotice'
import { SyncCard } from './SyncCard'
import { TaskActions } from './TaskActions'
import { UnrecordedResults } from './UnrecordedResults'
import { useTaskReport } from './useTaskReport'

/**
 * The dynamic imports keep the code of these three cards out of this module. They are wrapped once
 * at module level: wrapping them during render would create a new component type each time, and
 * React would remount the card and lose its state.
 */
const RequirementsCard = afterPage(async () => (await import('./RequirementsCard')).RequirementsCard)
const GoverningLimitsPanel = afterPage(
  async () => (await import('@/limits/GoverningLimitsPanel')).GoverningLimitsPanel,
)
const TaskStatementsCard = afterPage(
  async () => (await import('@/planning/TaskStatementsCard')).TaskStatementsCard,
)

interface LoadedTaskProps {
  task: TaskDetail
  reload: () => Promise<void>
}

export function LoadedTask({ task, reload }: LoadedTaskProps) {
  const { t } = useTranslation('tasks')
  // The report state is held here because two places need it: the actions receive the whole of it,
  // and its error is shown at the top of the page.
  const report = useTaskReport(task)
  const limits = useGoverningLimits(task.activityKey)
  const isOnline = useOnlineStatus()
  // Derived from the task's id alone, so it stays the same when the connection drops.
  const isOnServer = !isOnDeviceOnly(task.id)
  // Spread into the context, hazards, controls, requirements and calculations cards, so a prop
  // they all need is added here once.
  const card = { unread: task.unread, reload }

  // Statements, scope and sharing need both conditions: a task kept on this device alone does not
  // get them even when online, and a task on the server loses them while offline. The other cards
  // are rendered either way. Editing the scope and sharing the record both hang on canEdit.
  return (
    <PageLayout
      title={<TranslatedText text={task.title} />}
      subtitle={task.description && <TranslatedText text={task.description} />}
      actions={<TaskActions task={task} report={report} />}
    >
      <ErrorMessage>{report.error}</ErrorMessage>
      <UnrecordedResults />
      <ReadinessNotice task={task} />
      <SyncCard task={task} />
      {isOnServer && isOnline && <TaskStatementsCard task={task} />}
      <ContextCard {...card} task={task} />
      <HazardsCard {...card} list="hazards" title={t('hazardsTitle')} items={task.hazards} />
      <HazardsCard {...card} list="controls" title={t('controlsTitle')} items={task.controls} />
      <RequirementsCard {...card} task={task} />
      <CalculationsCard {...card} calculations={task.calculations} />
      <GoverningLimitsPanel state={limits} />
      {isOnServer && isOnline && (
        <>
          <ScopeCard type="TASK" id={task.id} canEdit={task.canEdit} />
          <RecordSharingCard type="TASK" id={task.id} canShare={task.canEdit} />
        </>
      )}
      <p className={styles.note}>{t('sourceNote')}</p>
    </PageLayout>
  )
}
