import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { addressOf } from './addressOf'

interface PageLinkProps {
  page: string
  /** The record that the page is to show. */
  id?: string
  className?: string
  children: ReactNode
}

/** A link inside a line of text. */
export function PageLink({ page, id, className, children }: PageLinkProps) {
  return (
    <Link to={addressOf(page, id)} state={{ record: id }} className={className}>
      {children}
    </Link>
  )
}
