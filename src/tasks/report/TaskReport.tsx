/*
 * Lays out a whole task as one document: header, verdict, description, context, hazards, controls,
 * limits, calculations, requirements and a closing note. It loads no task data itself: the task,
 * the names and the time come as props, and each section gets its own part of the task. The
 * verdict alone takes the whole task, because it is assessed from there.
 */
import { useTranslation } from 'react-i18next'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentSection } from '@/documents/DocumentSection'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { describeContext } from '../assessment/describeContext'
import type { TaskDetail } from '../taskRepository'
import { AcceptedRequirements } from './AcceptedRequirements'
import { HazardTable } from './HazardTable'
import { LimitFacts } from './LimitFacts'
import styles from './report.module.css'
import { ReportVerdict } from './ReportVerdict'
import { ResultTable } from './ResultTable'

/**
 * Also the argument of `saveTaskReport`, which passes it on unchanged, so a new prop has to be
 * supplied by whoever saves a report.
 */
export interface TaskReportProps {
  task: TaskDetail
  /** The activity's name, or its key when the name is not known. */
  activity: string
  organization: string
  organizationLogo: string | null
  /**
   * Given by the caller and not read from the clock here, so that rendering again prints the same
   * time.
   */
  madeAt: Date
}

/** What a site manager reads and signs before the work begins. */
export function TaskReport({ task, activity, organization, organizationLogo, madeAt }: TaskReportProps) {
  // The `common` namespace is loaded too, as `describeContext` is handed this same `t`.
  const { t, i18n } = useTranslation(['tasks', 'common'])
  // Paper writes the time as the language does by itself, and not as the screens do.
  const [date, time] = [madeAt.toLocaleDateString(i18n.language), madeAt.toLocaleTimeString(i18n.language)]
  // Hazards, controls, calculations and requirements keep their headings even when empty and say
  // that there are none, so a reader sees that nothing was left off. The description, context and
  // limits disappear when there is nothing to print. Texts that may run in another direction than
  // the page sit in `bdi`, which keeps them from reordering the punctuation around them.
  return (
    <article>
      <DocumentHeader
        notes={[`${date} ${time}`, `${t('report.status')}: ${task.status}`]}
        title={`${t('report.title')} - ${activity}`}
        subject={task.title}
        organization={organization}
        organizationLogo={organizationLogo}
      />
      <ReportVerdict task={task} />
      {task.description && (
        <p className={styles.description}>
          <bdi>{task.description}</bdi>
        </p>
      )}
      <p className={styles.small}>
        {t('report.activity')}: <bdi>{activity}</bdi> · {t('report.country')}: <bdi>{task.countryCode}</bdi>
      </p>
      {task.context.length > 0 && (
        <DocumentSection title={t('report.context')}>
          <DocumentFacts
            facts={describeContext(task, t).map(({ key, label, value }) => ({
              name: label,
              value: (
                <>
                  <bdi>{value}</bdi> <bdi className={styles.storedName}>{key}</bdi>
                </>
              ),
            }))}
          />
        </DocumentSection>
      )}
      <DocumentSection title={t('report.hazards')}>
        <HazardTable items={task.hazards} />
      </DocumentSection>
      <DocumentSection title={t('report.controls')}>
        <HazardTable items={task.controls} />
      </DocumentSection>
      <LimitFacts calculations={task.calculations} />
      <DocumentSection title={t('report.calculations')}>
        <ResultTable calculations={task.calculations} />
      </DocumentSection>
      <DocumentSection title={t('report.requirements')}>
        <AcceptedRequirements suggestions={task.requirementSuggestions} />
      </DocumentSection>
      <p className={styles.note}>{t('report.note')}</p>
    </article>
  )
}
