/*
 * Turns the assessment of a task into a coloured notice with grouped reasons, each linking to the
 * part of the page it concerns.
 */
import { Notice } from '@/ui/Notice'
import type { Readiness } from '../assessment/assessTask'
import { useAssessment } from '../assessment/useAssessment'
import type { TaskDetail } from '../taskRepository'
import styles from './detail.module.css'

/**
 * satisfies makes the compiler refuse a readiness without a tone, while as const keeps the literal
 * values that Notice receives. Three states share the warning tone, so the title has to tell them
 * apart.
 */
const TONES = {
  STOP: 'danger',
  WAIT: 'warning',
  PROVIDE: 'warning',
  CONFIRM: 'warning',
  GO: 'success',
} as const satisfies Record<Readiness, string>

/** Whether the work may begin and what keeps it, each reason leading to what it is about. */
export function ReadinessNotice({ task }: { task: TaskDetail }) {
  const assessment = useAssessment(task)
  // Without an assessment nothing is shown, rather than a tone that could be taken for a verdict.
  if (!assessment) return null
  const { readiness, title, groups } = assessment
  // Each place must equal an element id on the page, or its link leads nowhere. Headings and texts
  // double as keys and must be unique among their siblings.
  return (
    <Notice tone={TONES[readiness]} title={title}>
      {groups.map(({ heading, findings }) => (
        <section key={heading} className={styles.reasons}>
          <h2>{heading}</h2>
          <ul>
            {findings.map(({ text, place }) => (
              <li key={text}>
                <a href={`#${place}`}>{text}</a>
              </li>
            ))}
          </ul>
        </section>
      ))}
    </Notice>
  )
}
