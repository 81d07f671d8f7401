/*
 * Turns a filled form into a task, records the results of its checks and then opens the task's
 * page. The entries are read into answers once, and the refusal, the context and the checks all
 * work from these. The task has to come first because each result is recorded under its id.
 * Results that the backend refused do not undo the task: they travel to its page in the navigation
 * state.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { fail } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useAskingBeforeLeaving } from '@/core/useAskingBeforeLeaving'
import type { GoverningLimitsState } from '@/limits/useGoverningLimits'
import { taskRepository } from '../taskRepository'
import { readAnswers, type ActivityForm, type Entries } from './activityForm'
import { recordResults } from './recordResults'
import { useSettledLimits } from './useSettledLimits'

interface Description {
  title: string
  description: string
}

/**
 * Drops only undefined: null, 0, false and an empty string stay in the context.
 */
const withoutGaps = (context: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(context).filter(([, value]) => value !== undefined))

/** Creates the task of a filled form, records its results and opens it. */
export function useTaskCreation(form: ActivityForm, limits: GoverningLimitsState) {
  const { t } = useTranslation(['tasks', 'common'])
  const { run, busy, error } = useAction()
  const navigate = useNavigate()
  const settledLimits = useSettledLimits(limits)
  const isBusy = busy !== null
  const isHere = useAskingBeforeLeaving(isBusy)

  function createTask({ title, description }: Description, entries: Entries) {
    const answers = readAnswers(form.fields, entries)
    // A title of spaces alone counts as missing and is refused before the form's own `refusal` is
    // asked.
    const refusal = title.trim() ? form.refusal?.(answers) : 'submitError'
    return run(
      'create',
      async () => {
        if (refusal) return fail(t(refusal))
        // Nothing is created until the limits have settled, so a task does not stand without
        // results while they load.
        await settledLimits()
        return taskRepository.createTask(form.activity, {
          title: title.trim(),
          description: description.trim(),
          context: withoutGaps(form.context(answers)),
        })
      },
      {
        failed: t('submitError'),
        done: async ({ taskId }) => {
          const unrecordedResults = await recordResults(
            taskId,
            form.checks?.(answers) ?? [],
            await settledLimits(),
          )
          // Recording takes time, and whoever has left by now is not pulled to the task. The
          // results are recorded all the same.
          if (isHere.current)
            await navigate(`/tasks/${taskId}`, { replace: true, state: { unrecordedResults } })
        },
      },
    )
  }

  return { createTask, isBusy, error }
}
