import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { isChunkLoadError } from '@/core/PageErrorBoundary'
import { fail, ok } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { organizationService } from '@/shell/organizationService'
import { taskRepository, type TaskDetail } from '../taskRepository'

/** The activity as its organisation calls it, or its key when that cannot be asked. */
async function activityName({ activityKey }: TaskDetail, language: string) {
  const { data } = await taskRepository.listAvailableActivities()
  const activity = data?.find((known) => known.activityKey === activityKey)
  return activity ? textIn(language, activity.name, activity.nameAr) : activityKey
}

/** Browsers name the piece of code that they could not fetch, which tells its reader nothing. */
function reasonOf(failure: unknown) {
  if (isChunkLoadError(failure)) return 'Network request failed.'
  return failure instanceof Error ? failure.message : ''
}

/** Saves the task's report as a file. Nothing is printed as missing only because it could not be read. */
export function useTaskReport(task: TaskDetail) {
  const { t, i18n } = useTranslation(['tasks', 'policies'])
  const { profile } = useAuth()
  const { run, busy, error } = useAction()

  const save = () =>
    run(
      'report',
      async () => {
        const [complete, activity, organization] = await Promise.all([
          taskRepository.completeTask(task),
          activityName(task, i18n.language),
          organizationService.getCurrentOrganization(),
        ])
        if (!complete.success) return complete
        try {
          const { saveTaskReport } = await import('../report/saveTaskReport')
          await saveTaskReport({
            task: complete.data,
            activity,
            organization: profile?.organizationName ?? '',
            organizationLogo: organization.data?.logoUrl ?? null,
            madeAt: new Date(),
          })
          return ok()
        } catch (reason) {
          return fail(reasonOf(reason))
        }
      },
      { failed: t('exportError') },
    )

  return { save, isBusy: busy !== null, error }
}

export type TaskReportState = ReturnType<typeof useTaskReport>
