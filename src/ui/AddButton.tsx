import { flushSync } from 'react-dom'
import { Button, type ButtonProps } from './Button'

interface AddButtonProps extends ButtonProps {
  onClick: () => void
}

/** Adds a line of fields right above itself, and takes the keyboard to its first one. */
export const AddButton = ({ onClick, ...button }: AddButtonProps) => (
  <Button
    size="sm"
    variant="ghost"
    {...button}
    onClick={({ currentTarget }) => {
      flushSync(onClick)
      const place =
        currentTarget.previousElementSibling ?? currentTarget.parentElement?.previousElementSibling
      place?.querySelector<HTMLElement>('input, select, textarea')?.focus()
    }}
  />
)
