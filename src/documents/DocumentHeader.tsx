import logo from '@/ui/logo.svg'
import styles from './document.module.css'

interface DocumentHeaderProps {
  /** Small lines at the start: when it was made, and what else tells one copy from another. */
  notes: string[]
  title: string
  subject: string
  organization: string
  organizationLogo: string | null
}

/** The band on the first page of every document. */
export function DocumentHeader(props: DocumentHeaderProps) {
  const { notes, title, subject, organization, organizationLogo } = props
  return (
    <header>
      <div className={styles.band}>
        <div className={styles.notes}>
          {notes.map((note) => (
            <div key={note}>{note}</div>
          ))}
        </div>
        <div className={styles.heading}>
          <div className={styles.title}>{title}</div>
          <div>
            <bdi>{subject}</bdi>
          </div>
          <div className={styles.organization}>
            <bdi>{organization}</bdi>
          </div>
        </div>
        <img className={styles.logo} src={logo} alt="" />
      </div>
      {organizationLogo && (
        <img className={styles.organizationLogo} src={organizationLogo} alt="" crossOrigin="anonymous" />
      )}
    </header>
  )
}
