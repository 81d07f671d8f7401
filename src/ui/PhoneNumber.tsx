import { dialled, wholeNumbers } from './phoneNumbers'
import styles from './PhoneNumber.module.css'

/** A number as somebody wrote it. A press dials it. */
export function PhoneNumber({ text }: { text: string }) {
  const number = dialled(text)
  const shown = <bdi className={styles.number}>{wholeNumbers(text)}</bdi>
  return number ? <a href={`tel:${number}`}>{shown}</a> : shown
}
