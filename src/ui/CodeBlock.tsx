import styles from './CodeBlock.module.css'

/** What machines read and people copy. It runs from left to right in every language. */
export const CodeBlock = ({ children }: { children: string }) => (
  <pre dir="ltr" className={styles.code}>
    {children}
  </pre>
)
