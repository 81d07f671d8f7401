import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { addressOf } from './addressOf'

interface PageButtonProps {
  page: string
  /** The record that the page is to show. */
  id?: string
  className?: string
  children: ReactNode
}

/** Opens a page when it is pressed. */
export function PageButton({ page, id, className, children }: PageButtonProps) {
  const navigate = useNavigate()
  return (
    <button
      type="button"
      className={className}
      onClick={() => navigate(addressOf(page, id), { state: { record: id } })}
    >
      {children}
    </button>
  )
}
