import { useContext } from 'react'
import { Button, type ButtonProps } from '@/ui/Button'
import { PolicyActionsContext, type PolicyActions } from './policyActions'

interface ActionButtonProps extends ButtonProps {
  /** Names the action among those of the page. */
  action: string
  operation: Parameters<PolicyActions['act']>[1]
  onDone?: () => void
}

/** Runs one action of the page; the others wait meanwhile. */
export function ActionButton({ action, operation, onDone, disabled, ...button }: ActionButtonProps) {
  const { act, busy } = useContext(PolicyActionsContext)!
  const handleClick = async () => {
    if (await act(action, operation)) onDone?.()
  }
  return (
    <Button
      {...button}
      disabled={disabled || busy !== null}
      loading={busy === action}
      onClick={handleClick}
    />
  )
}
