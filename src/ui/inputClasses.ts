import styles from './inputClasses.module.css'

/** The look that every text-like control shares. */
export const inputClasses = styles as Record<
  'input' | 'errorInput' | 'passwordWrapper' | 'passwordInput' | 'revealToggle',
  string
>
