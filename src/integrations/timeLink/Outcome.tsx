/*
 * Shows the last success in the card it belongs to; the status element stays when empty, so that
 * screen readers announce what appears in it.
 */
import { Notice } from '@/ui/Notice'
import type { Linking } from './linking'
import styles from './Outcome.module.css'

interface OutcomeProps {
  of: Linking
  place: NonNullable<Linking['outcome']>['place']
}

export const Outcome = ({ of: { outcome }, place }: OutcomeProps) => (
  <div role="status" className={styles.outcome}>
    {outcome?.place === place && <Notice tone="success">{outcome.text}</Notice>}
  </div>
)
