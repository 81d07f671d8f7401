import { useState, type FormEvent } from 'react'
import { flushSync } from 'react-dom'
import { useFields } from '@/ui/useFields'

/** The fields of one form, all required, and its sending: `send` answers why it failed, or ''. */
export function useAccountForm<Name extends string>(
  empty: Record<Name, string>,
  send: (values: Record<Name, string>) => Promise<string>,
) {
  const { values, field } = useFields(empty)
  const [busy, setBusy] = useState(false)
  const [error, setError] = useState('')

  async function handleSubmit(event: FormEvent) {
    event.preventDefault()
    const place = document.activeElement as HTMLElement | null
    setError('')
    setBusy(true)
    const failure = await send(values)
    // A closed field loses the focus, and whoever works without a mouse would have to start from the top.
    flushSync(() => setBusy(false))
    place?.focus()
    setError(failure)
  }

  return {
    field: (name: Name) => ({ ...field(name), required: true, disabled: busy }),
    busy,
    error,
    handleSubmit,
  }
}
