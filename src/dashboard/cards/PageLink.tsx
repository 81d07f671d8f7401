import type { ReactNode } from 'react'
import { Link } from 'react-router'

interface PageLinkProps {
  page: string
  /** The record that the page is to show, also where its address does not name it. */
  id?: string
  className?: string
  children: ReactNode
}

/** A link inside a line of text. */
export function PageLink({ page, id, className, children }: PageLinkProps) {
  return (
    <Link to={page} state={{ record: id }} className={className}>
      {children}
    </Link>
  )
}
