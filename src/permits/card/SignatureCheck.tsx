/*
 * Checks the signatures of a permit on request and shows the outcome for each signer. Until
 * results arrive there is a button with room for an error above it; the results then take the
 * place of both. They live in this component's state, so nothing is fetched before the button is
 * pressed.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { useState } from 'react'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { permitRepository, type SignatureCheckResult } from '../permitRepository'

/**
 * Lends each outcome the look of a badge status; the label is translated from the outcome itself.
 */
const SIGNATURE_INTEGRITY_TONES = { MATCH: 'VALID', CHANGED: 'EXPIRED', EARLIER_REVISION: 'CLOSED' } as const

/** Whether each signature still stands under what was signed. */
export function SignatureCheck({ permitId }: { permitId: string }) {
  const { t } = useTranslation(['people', 'permits'])
  const { run, busy, error } = useAction()
  // Null means not checked yet. An empty array is truthy, so an answer without signatures still
  // replaces the button with an empty list.
  const [results, setResults] = useState<SignatureCheckResult[] | null>(null)
  if (!results) {
    return (
      <>
        <ErrorMessage>{error}</ErrorMessage>
        <ButtonRow>
          <Button
            size="sm"
            variant="ghost"
            loading={busy !== null}
            onClick={() =>
              run('check', () => permitRepository.verifySignatures(permitId), { done: setResults })
            }
          >
            {t('identity.integrity.check')}
          </Button>
        </ButtonRow>
      </>
    )
  }
  // From here no path sets the results back to null, so a new check needs the component to be
  // mounted afresh.
  return (
    <Lines>
      {results.map((result) => (
        <Line
          key={`${result.role} ${result.signerNumber} ${result.revision}`}
          end={
            <StatusBadge status={SIGNATURE_INTEGRITY_TONES[result.integrity]}>
              {t(`identity.integrity.${result.integrity}`)}
            </StatusBadge>
          }
        >
          <DotLine>
            {t(`permits:signoff.${result.role}`)}
            <bdi>{`${result.signerName} (${result.signerNumber})`}</bdi>
            {t('identity.integrity.revision', { revision: result.revision })}
            {result.smart && t('identity.integrity.smart', { version: result.signatureVersion })}
          </DotLine>
        </Line>
      ))}
    </Lines>
  )
}
