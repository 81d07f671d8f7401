/*
 * Draws one recorded check of a control as a single line: a badge for its result, then the facts
 * of the check, with markers if it resolves another check or is itself still unresolved. The
 * component keeps no state of its own. Opening the evidence goes through the action that the
 * parent hands in, which also tells whether this line's button is loading.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatMoment } from '@/core/formatMoment'
import { openWhenReady } from '@/core/openWhenReady'
import { typedText } from '@/core/typedText'
import type { useAction } from '@/core/useAction'
import { attachmentsRepository } from '@/organisation/attachmentsRepository'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { type ControlVerification, openFailures } from '../criticalControlRepository'

/**
 * FAILED and UNKNOWN get the same badge, in step with openFailures, which counts both as failures.
 * The translated label inside the badge still tells them apart.
 */
const BADGES = { VERIFIED: 'VALID', NOT_APPLICABLE: 'NA', FAILED: 'FAIL', UNKNOWN: 'FAIL' } as const

interface VerificationLineProps {
  verification: ControlVerification
  /**
   * The evidence button runs under the key "evidence " plus the verification's id, so lines that
   * share one action don't all show as loading at once.
   */
  action: ReturnType<typeof useAction>
}

export function VerificationLine({ verification, action }: VerificationLineProps) {
  const { t, i18n } = useTranslation('criticalControls')
  const { id, result, level, permitId, permitNumber, note, resolvesId, evidencePath } = verification
  // Wraps the single check in a list so that the rule of openFailures decides here too. A FAILED
  // check with resolved false gives a list of one and is marked; a VERIFIED one gives an empty
  // list.
  const isOpen = openFailures({ verifications: [verification] }).length > 0
  return (
    <Line end={<StatusBadge status={BADGES[result]}>{t(`result.${result}`)}</StatusBadge>}>
      <DotLine>
        {t(`level.${level}`)}
        <bdi>{verification.verifierName}</bdi>
        {formatMoment(verification.verifiedAt, i18n.language, 'short')}
        {`v${verification.version}`}
        {permitNumber && <Link to={`/permits?focus=${permitId}`}>{permitNumber}</Link>}
        {typedText(note)}
        {resolvesId && t('resolvesMark')}
        {isOpen && <Emphasis tone="danger">{t('unresolved')}</Emphasis>}
      </DotLine>
      {evidencePath && (
        <Button
          size="sm"
          variant="ghost"
          loading={action.busy === `evidence ${id}`}
          onClick={() =>
            action.run(`evidence ${id}`, () =>
              openWhenReady(() => attachmentsRepository.openUrl(evidencePath, 'DOCUMENT')),
            )
          }
        >
          {t('openEvidence')}
        </Button>
      )}
    </Line>
  )
}
