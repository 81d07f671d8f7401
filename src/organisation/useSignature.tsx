import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { SignaturePad, type SignaturePadHandle } from '@/core/SignaturePad'
import type { Signature } from '@/core/storeSignature'
import { TickField } from '@/ui/TickField'
import { useMyIdentity } from './useMyIdentity'

/**
 * Signs with the reader's registered signature, unless they would rather draw one. Where somebody signs for themselves on
 * another's device, only a `SignaturePad` counts.
 */
export function useSignature(name: string, height?: number) {
  const { t } = useTranslation(['people', 'hseRegisters'])
  const registered = useMyIdentity().identity?.signature
  const [draws, setDraws] = useState(false)
  const pad = useRef<SignaturePadHandle>(null)
  const usesMine = Boolean(registered) && !draws

  return {
    /** Nothing while the pad is empty. */
    read: async (): Promise<Signature | null> =>
      usesMine ? 'REGISTERED' : ((await pad.current?.toBlob()) ?? null),
    field: (label: string) => (
      <>
        {registered && (
          <TickField
            name={`mine-${name}`}
            label={t('identity.useMine', { version: registered.version })}
            isTicked={usesMine}
            onChange={(isTicked) => setDraws(!isTicked)}
          />
        )}
        {!usesMine && (
          <SignaturePad
            ref={pad}
            label={label}
            clearLabel={t('hseRegisters:clearSignature')}
            height={height}
          />
        )}
      </>
    ),
  }
}
