import type { ReactNode } from 'react'
import { openWhenReady } from '@/core/openWhenReady'
import { LinkButton } from '@/ui/LinkButton'
import { attachmentsRepository } from './attachmentsRepository'

interface OpenFileProps {
  /** Where it lies in the organisation's store. */
  path: string
  children: ReactNode
}

/** Opens a record's own file in a window of its own. */
export const OpenFile = ({ path, children }: OpenFileProps) => (
  <LinkButton onClick={() => openWhenReady(() => attachmentsRepository.openUrl(path, 'DOCUMENT'))}>
    {children}
  </LinkButton>
)
