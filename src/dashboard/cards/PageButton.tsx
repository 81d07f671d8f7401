import type { ReactNode } from 'react'
import { useNavigate } from 'react-router'
import { addressOf, useIsBuilt } from './builtPages'

interface PageButtonProps {
  page: string
  /** The record that the page is to show. */
  id?: string
  className?: string
  children: ReactNode
}

/** Opens a page when it is pressed; while that page is still to come, it only shows what is in it. */
export function PageButton({ page, id, className, children }: PageButtonProps) {
  const navigate = useNavigate()
  const isBuilt = useIsBuilt()
  if (!isBuilt(page)) return <div className={className}>{children}</div>
  return (
    <button type="button" className={className} onClick={() => navigate(addressOf(page, id))}>
      {children}
    </button>
  )
}
