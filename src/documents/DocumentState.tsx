import styles from './document.module.css'
import { type DocumentTone, ToneMark } from './ToneMark'
import tones from './tones.module.css'

export interface DocumentStateProps {
  text: string
  tone: DocumentTone
}

/** A word that says how something stands, with a mark for prints without colours. */
export const DocumentState = ({ text, tone }: DocumentStateProps) => (
  <span className={`${styles.state} ${tones[tone]}`}>
    <ToneMark tone={tone} size={15} />
    {text}
  </span>
)
