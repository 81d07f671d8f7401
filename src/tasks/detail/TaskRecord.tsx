/*
 * Stacks the cards about a task's lists, then its governing limits, then its scope and sharing.
 * The last two are rendered only online and for a task that is not on this device alone. All list
 * cards get the same reload, so trying again from one of them refreshes the whole task.
 */
import { useTranslation } from 'react-i18next'
import { useOnlineStatus } from '@/core/useOnlineStatus'
import { GoverningLimitsPanel } from '@/limits/GoverningLimitsPanel'
import { useGoverningLimits } from '@/limits/useGoverningLimits'
import { RecordSharingCard } from '@/organisation/RecordSharingCard'
import { ScopeCard } from '@/organisation/ScopeCard'
import { isOnDeviceOnly } from '../repository/whereabouts'
import type { TaskDetail } from '../taskRepository'
import { CalculationsCard } from './CalculationsCard'
import { HazardsCard } from './HazardsCard'
import { RequirementsCard } from './RequirementsCard'

interface TaskRecordProps {
  task: TaskDetail
  reload: () => Promise<void>
}

/** What stands below a task's answer: all that it was drawn from, and whose the task is. */
export function TaskRecord({ task, reload }: TaskRecordProps) {
  const { t } = useTranslation('tasks')
  // Looked up by activity, not by task, and called on each render whether or not the device is
  // online; only the cards further down are conditional.
  const limits = useGoverningLimits(task.activityKey)
  const isOnline = useOnlineStatus()
  // TaskCard looks up its own list name in unread, so one list that failed to load does not hide
  // the others.
  const card = { unread: task.unread, reload }
  return (
    <>
      <HazardsCard {...card} list="hazards" title={t('hazardsTitle')} items={task.hazards} />
      <HazardsCard {...card} list="controls" title={t('controlsTitle')} items={task.controls} />
      <RequirementsCard {...card} taskId={task.id} suggestions={task.requirementSuggestions} />
      <CalculationsCard {...card} calculations={task.calculations} />
      <GoverningLimitsPanel state={limits} />
      {!isOnDeviceOnly(task.id) && isOnline && (
        <>
          <ScopeCard type="TASK" id={task.id} canEdit />
          <RecordSharingCard type="TASK" id={task.id} canShare />
        </>
      )}
    </>
  )
}
