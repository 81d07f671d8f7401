/*
 * Lets a step be signed with a registered or a drawn signature without its form having to know
 * which. `field` shows the choice and `sign` hands `send` the matching payload; both follow
 * `usesMine`, so what is shown is what is sent. A drawing needs `field` on the page, because the
 * pad's ref is filled there.
 */
import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { fail, type ServiceResult } from '@/core/serviceResult'
import { SignaturePad, type SignaturePadHandle } from '@/core/SignaturePad'
import { useMyIdentity } from '@/organisation/useMyIdentity'
import { TickField } from '@/ui/TickField'
import { storeSignature } from '@/core/storeSignature'

/** Signs a step of a permit: with the reader's registered signature, unless they would rather draw one. */
export function useSignature(permitId: string, organizationId: string) {
  const { t } = useTranslation(['people', 'hseRegisters'])
  const registered = useMyIdentity().identity?.signature
  const [draws, setDraws] = useState(false)
  const pad = useRef<SignaturePadHandle>(null)
  // Without a registered signature this is false whatever `draws` says: the pad shows, and no tick
  // box.
  const usesMine = Boolean(registered) && !draws

  return {
    /** Takes the step with the signature in its payload. Nothing is sent without one. */
    async sign<T>(send: (signature: object) => Promise<ServiceResult<T>>): Promise<ServiceResult<T>> {
      if (usesMine) return send({ useMySignature: true })
      const drawing = await pad.current?.toBlob()
      if (!drawing) return fail(t('hseRegisters:signatureRequired'))
      // `send` goes along as a callback because its payload needs the path, which exists once the
      // storing hands it over.
      return storeSignature(organizationId, 'PERMIT_SIGN', permitId, drawing, (signaturePath) =>
        send({ signaturePath }),
      )
    },
    field: (label: string) => (
      <>
        {registered && (
          <TickField
            name={`mine-${permitId}`}
            label={t('identity.useMine', { version: registered.version })}
            isTicked={usesMine}
            onChange={(isTicked) => setDraws(!isTicked)}
          />
        )}
        {!usesMine && (
          <SignaturePad ref={pad} label={label} clearLabel={t('hseRegisters:clearSignature')} height={120} />
        )}
      </>
    ),
  }
}
