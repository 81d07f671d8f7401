import { lazy, Suspense } from 'react'
import { useAuth } from '@/core/auth'
import { useMyIdentity } from './useMyIdentity'

const RegisterSignature = lazy(async () => ({
  default: (await import('./identityGate/RegisterSignature')).RegisterSignature,
}))

/** Asks everybody who has no registered signature for one. Without a network nobody is asked. */
export function IdentityGate() {
  const { profile } = useAuth()
  const { identity, loaded } = useMyIdentity()
  if (!profile || !loaded || !identity || identity.signature) return null
  return (
    // Fetched only when it is needed: most people have a signature already.
    <Suspense fallback={null}>
      <RegisterSignature />
    </Suspense>
  )
}
