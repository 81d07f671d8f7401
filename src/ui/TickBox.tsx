import type { ComponentProps } from 'react'
import styles from './TickBox.module.css'

/** Large enough to be seen as ticked in the sun. What it means stands beside it, within the same label. */
export const TickBox = (box: Omit<ComponentProps<'input'>, 'type' | 'className'>) => (
  <input type="checkbox" className={styles.box} {...box} />
)
