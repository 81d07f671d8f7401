import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { SignaturePad, type SignaturePadHandle } from '@/core/SignaturePad'
import type { Signature } from '@/core/storeSignature'
import { TickField } from '@/ui/TickField'
import { useMyIdentity } from './useMyIdentity'

interface SignatureOptions {
  /** Whether the reader signs, and not somebody else on the reader's device. */
  isMine?: boolean
  height?: number
}

/** Signs with the reader's registered signature, unless they would rather draw one. Anybody else draws theirs. */
export function useSignature(name: string, { isMine = true, height }: SignatureOptions = {}) {
  const { t } = useTranslation(['people', 'hseRegisters'])
  const { identity } = useMyIdentity()
  const registered = isMine && identity?.signature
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
