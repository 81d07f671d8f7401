import styles from './FormField.module.css'

/** Behind a label whose control has to be filled in. */
export const RequiredStar = () => (
  <span className={styles.required} aria-hidden>
    *
  </span>
)
