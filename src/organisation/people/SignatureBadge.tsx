/*
 * Shows the state of a person's signature as a coloured badge with its text.
 */
import { useTranslation } from 'react-i18next'
import type { PersonIdentity } from '../peopleIdentityService'
import { StatusBadge } from '@/ui/StatusBadge'

/**
 * States not listed here, such as 'REVOKED', look like 'PENDING', but their text still names them.
 */
const TONES: Partial<Record<PersonIdentity['signatureStatus'], string>> = {
  ACTIVE: 'VALID',
  SUSPENDED: 'SUSPENDED',
}

export function SignatureBadge({ identity }: { identity?: PersonIdentity }) {
  const { t } = useTranslation('people')
  // A person without a known identity counts as unsigned.
  const status = identity?.signatureStatus ?? 'NONE'
  return (
    <StatusBadge status={TONES[status] ?? 'PENDING'}>
      {t(`identity.signatureStatus.${status}`, { version: identity?.signatureVersion })}
    </StatusBadge>
  )
}
