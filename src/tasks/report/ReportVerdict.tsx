/*
 * Prints the task's assessment as a verdict: the readiness picks the tone, and the findings follow
 * as reasons under their headings. Until there is an assessment nothing is printed.
 */
import { DocumentVerdict } from '@/documents/DocumentVerdict'
import { useAssessment } from '../assessment/useAssessment'
import type { TaskDetail } from '../taskRepository'
import styles from './report.module.css'

/**
 * Three kinds of readiness share one tone, so only the title and the reasons tell WAIT, PROVIDE
 * and CONFIRM apart.
 */
const TONES = {
  STOP: 'stop',
  WAIT: 'attention',
  PROVIDE: 'attention',
  CONFIRM: 'attention',
  GO: 'ok',
} as const

/** Whether the work may begin, for whoever reads nothing else. */
export function ReportVerdict({ task }: { task: TaskDetail }) {
  const assessment = useAssessment(task)
  if (!assessment) return null
  const { readiness, title, groups } = assessment
  return (
    <DocumentVerdict tone={TONES[readiness]} title={title}>
      {groups.map(({ heading, findings }) => (
        <div key={heading} className={styles.reasons}>
          <b>{heading}</b>
          <ul>
            {findings.map(({ text }) => (
              <li key={text}>{text}</li>
            ))}
          </ul>
        </div>
      ))}
    </DocumentVerdict>
  )
}
