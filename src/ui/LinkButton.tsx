import type { ComponentProps } from 'react'
import styles from './LinkButton.module.css'

/** Reads as a link, for what opens only after it has been asked for. */
export const LinkButton = (button: Omit<ComponentProps<'button'>, 'type' | 'className'>) => (
  <button {...button} type="button" className={styles.link} />
)
