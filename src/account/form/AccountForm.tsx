/*
 * The common shell of the account forms: `useAccountForm` supplies the sending and its state, the
 * caller the fields.
 */
import type { FormEventHandler, ReactNode } from 'react'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Button } from '@/ui/Button'
import styles from './AccountForm.module.css'

interface AccountFormProps {
  /** What `useAccountForm` answers. */
  form: { busy: boolean; error: string; handleSubmit: FormEventHandler }
  submitLabel: string
  /**
   * Closes the button alone; whoever renders the fields has to close them as well.
   */
  disabled?: boolean
  /**
   * Input events bubble, so this one handler hears all the fields among the children.
   */
  onInput?: () => void
  children: ReactNode
}

/** Fields, then what went wrong, then the one thing to press. */
export function AccountForm({ form, submitLabel, disabled, onInput, children }: AccountFormProps) {
  return (
    <form className={styles.form} onSubmit={form.handleSubmit} onInput={onInput}>
      {children}
      <ErrorMessage>{form.error}</ErrorMessage>
      <Button type="submit" fullWidth className={styles.submit} loading={form.busy} disabled={disabled}>
        {submitLabel}
      </Button>
    </form>
  )
}
