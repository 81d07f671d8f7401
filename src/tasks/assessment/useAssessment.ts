import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import type { TaskDetail } from '../taskRepository'
import { assessTask, GROUPS } from './assessTask'

/** The answer to whether the work may begin, with its reasons under their headings. */
export function useAssessment(task: TaskDetail) {
  const { t, i18n } = useTranslation(['tasks', 'taskResults', 'common', 'limits'])
  const assessment = assessTask(task, t, i18n.language)
  if (!assessment) return null
  const { readiness, findings, checked } = assessment
  const headings = {
    NOT_MET: t('taskResults:verdict.NOT_MET'),
    TO_PROVIDE: t('taskResults:verdict.TO_PROVIDE'),
    DECIDE: t('taskResults:verdict.DECIDE'),
    UNTICKED: t('taskResults:readiness.UNTICKED'),
    UNCHECKED: t('taskResults:readiness.UNCHECKED'),
    UNJUDGED: t('taskResults:readiness.UNJUDGED'),
  }
  // What no check judged stands under its result; here it counts only when nothing else keeps the work from starting.
  const isNear = readiness === 'PROVIDE' || readiness === 'CONFIRM'
  const shown = GROUPS.filter((group) => group !== 'UNJUDGED' || isNear)
  // All of it was answered when the task was created.
  const day = formatShortDate(task.createdAt, i18n.language)
  const checks = new Intl.ListFormat(i18n.language).format(checked.map((kind) => t(`check.${kind}`)))
  return {
    readiness,
    title: [t(`taskResults:readiness.${readiness}`, { day }), readiness === 'GO' && checks]
      .filter(Boolean)
      .join(': '),
    groups: shown
      .map((group) => ({ heading: headings[group], findings: findings.filter((one) => one.group === group) }))
      .filter((group) => group.findings.length > 0),
  }
}
