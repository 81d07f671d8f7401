import { lazy, Suspense } from 'react'
import { useAuth } from './auth'
import { useMyIdentity } from './useMyIdentity'

const RegisterSignature = lazy(async () => ({
  default: (await import('./identityGate/RegisterSignature')).RegisterSignature,
}))

/** Nobody works without a registered signature. Whoever's identity cannot be asked for, as without a network, may. */
export function IdentityGate() {
  const { profile } = useAuth()
  const { identity, loaded } = useMyIdentity()
  if (!profile || !loaded || !identity || identity.signature) return null
  return (
    // Most have signed long ago, so it is fetched now, and the page behind it need not wait.
    <Suspense fallback={null}>
      <RegisterSignature />
    </Suspense>
  )
}
