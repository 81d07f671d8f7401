/*
 * Gathers what a task's report needs and has it written to a file, with progress and failure held
 * by useAction. The completed task is indispensable, and a failure there ends the work; the
 * activity name and the logo have fallbacks.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { useAuth } from '@/core/auth'
import { textIn } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { whileMaking } from '@/documents/whileMaking'
import { organizationService } from '@/organisation/organizationService'
import { taskRepository, type TaskDetail } from '../taskRepository'

/** The activity as its organisation calls it, or its key when that cannot be asked. */
async function activityName({ activityKey }: TaskDetail, language: string) {
  // Only the data is looked at: without it, or without a matching entry, the activity key is
  // returned.
  const { data } = await taskRepository.listAvailableActivities()
  const activity = data?.find((known) => known.activityKey === activityKey)
  return activity ? textIn(language, activity.name, activity.nameAr) : activityKey
}

/** Saves the task's report as a file. Nothing is printed as missing only because it could not be read. */
export function useTaskReport(task: TaskDetail) {
  const { t, i18n } = useTranslation(['tasks', 'taskResults', 'limits'])
  const { profile } = useAuth()
  const { run, busy, error } = useAction()

  const save = () =>
    run(
      'report',
      async () => {
        // The three requests do not depend on each other, so they start together and the wait is
        // that of the slowest.
        const [complete, activity, organization] = await Promise.all([
          taskRepository.completeTask(task),
          activityName(task, i18n.language),
          organizationService.getCurrentOrganization(),
        ])
        // The failed result goes back to run unchanged, before the report module is loaded.
        if (!complete.success) return complete
        return whileMaking(async () => {
          // Imported on demand, so the report code is not loaded until somebody first exports.
          const { saveTaskReport } = await import('../report/saveTaskReport')
          await saveTaskReport({
            task: complete.data,
            activity,
            organization: profile?.organizationName ?? '',
            organizationLogo: organization.data?.logoUrl ?? null,
            madeAt: new Date(now()),
          })
        })
      },
      { failed: t('exportError') },
    )

  return { save, isBusy: busy !== null, error }
}

export type TaskReportState = ReturnType<typeof useTaskReport>
