/*
 * Lists a task's requirement suggestions and lets an editor ask for a new analysis of it. The
 * result of an analysis lives in local state and feeds the summary, while the suggestions come
 * from the task prop. A finished analysis and a decision made in a Suggestion therefore both call
 * the same reload, which is how the list changes. TaskCard takes the remaining props and shows the
 * empty note only when the list was read.
 */
import { Sparkles } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { taskRepository, type TaskAnalysisResult, type TaskDetail } from '../taskRepository'
import { AnalysisSummary } from './AnalysisSummary'
import styles from './detail.module.css'
import { Suggestion } from './Suggestion'
import { TaskCard, type ListCardProps } from './TaskCard'

interface RequirementsCardProps extends ListCardProps {
  task: TaskDetail
}

/** What law and standards ask of the task: suggested by a machine, binding once a person has accepted it. */
export function RequirementsCard({ task, ...card }: RequirementsCardProps) {
  const { t, i18n } = useTranslation('tasks')
  const { id: taskId, canEdit, requirementSuggestions: suggestions } = task
  // Null until an analysis has succeeded here. It is not part of the task, so a remount drops the
  // summary.
  const [analysis, setAnalysis] = useState<TaskAnalysisResult | null>(null)
  const { run, busy, error } = useAction()

  const analyze = () =>
    run('analyze', () => taskRepository.analyzeTask(taskId, i18n.language), {
      failed: t('analyzeError'),
      // The summary is set before the reload starts, so it does not wait for the list; new
      // suggestions appear below it once a reloaded task comes in.
      done: (result) => {
        setAnalysis(result)
        return card.reload()
      },
    })

  return (
    <TaskCard
      {...card}
      list="requirementSuggestions"
      title={t('requirementsTitle')}
      none={suggestions.length === 0 && t('noRequirementSuggestions')}
    >
      {canEdit && (
        <div className={styles.analyze}>
          <Button size="sm" loading={busy !== null} onClick={analyze}>
            <Sparkles size={16} aria-hidden />
            {t('analyzeAction')}
          </Button>
        </div>
      )}
      <ErrorMessage>{error}</ErrorMessage>
      {analysis && <AnalysisSummary analysis={analysis} />}
      <p className={styles.small}>{t('requirementsHint')}</p>
      {suggestions.map((suggestion) => (
        <Suggestion key={suggestion.id} suggestion={suggestion} canDecide={canEdit} onDecided={card.reload} />
      ))}
    </TaskCard>
  )
}
