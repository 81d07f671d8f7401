import { JoinedTexts } from './JoinedTexts'
import styles from './ExportHeading.module.css'

/** What a printed register is, of whom, and from when. */
export function ExportHeading(props: Record<'title' | 'subtitle' | 'generatedAt', string>) {
  const { title, subtitle, generatedAt } = props
  return (
    <header className={styles.heading}>
      <h1 className={styles.title}>{title}</h1>
      <div className={styles.subtitle}>
        <JoinedTexts parts={subtitle.split(' · ')} />
      </div>
      <div>{generatedAt}</div>
    </header>
  )
}
