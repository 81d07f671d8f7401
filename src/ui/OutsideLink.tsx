import type { ReactNode } from 'react'

interface OutsideLinkProps {
  /** What somebody gave as the address, which may be words instead. */
  address: string
  children: ReactNode
}

/** Leads out of the application where there is a web address, and is plain text elsewhere. */
export function OutsideLink({ address, children }: OutsideLinkProps) {
  const content = <bdi>{children}</bdi>
  if (!/^https?:\/\//i.test(address)) return content
  return (
    <a href={address} target="_blank" rel="noopener noreferrer">
      {content}
    </a>
  )
}
