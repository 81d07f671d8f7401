import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { addressOf, useIsBuilt } from './builtPages'

interface PageLinkProps {
  page: string
  /** The record that the page is to show. */
  id?: string
  className?: string
  children: ReactNode
}

/** A link inside a line of text; only the text while its page is still to come. */
export function PageLink({ page, id, className, children }: PageLinkProps) {
  const isBuilt = useIsBuilt()
  if (!isBuilt(page)) return <span className={className}>{children}</span>
  return (
    <Link to={addressOf(page, id)} className={className}>
      {children}
    </Link>
  )
}
