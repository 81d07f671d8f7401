import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'

interface PageButtonProps {
  page: string
  /** The record that the page is to show, also where its address does not name it. */
  id?: string
  className?: string
  children: ReactNode
}

/** Opens a page when it is pressed. */
export function PageButton({ page, id, className, children }: PageButtonProps) {
  const navigate = useNavigate()
  return (
    <button type="button" className={className} onClick={() => navigate(page, { state: { record: id } })}>
      {children}
    </button>
  )
}
