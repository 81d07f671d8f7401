import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { Notice } from '@/ui/Notice'
import type { AssetStatus, ReasonAgainstUse } from './assetRecords'
import { describeReason } from './describeReason'

const FORBIDDEN: AssetStatus[] = ['BLOCKED', 'FAILED', 'OUT_OF_SERVICE', 'RETIRED']

export const isForbidden = (status: AssetStatus | null) => status !== null && FORBIDDEN.includes(status)

function Reason({ reason }: { reason: ReasonAgainstUse }) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  if (reason.kind === 'LIFECYCLE') return <TranslatedText text={reason.name} />
  if (reason.kind !== 'FINDING') return describeReason(reason)
  return (
    <>
      {t('assets:result.FAIL')}: <TranslatedText text={textIn(i18n.language, reason.name, reason.nameAr)} />
      <TranslatedText as="div" text={reason.notes} />
    </>
  )
}

interface BlockedNoticeProps {
  status: AssetStatus | null
  reasons: ReasonAgainstUse[]
  /** The way to what can be done about it. */
  children?: ReactNode
}

/**
 * Says before everything else that an asset must not be used, and what has to be put right: also of one that is being
 * repaired.
 */
export function BlockedNotice({ status, reasons, children }: BlockedNoticeProps) {
  const { t } = useTranslation('assetPages')
  if (!isForbidden(status) && reasons.length === 0) return null
  return (
    <Notice tone="danger" title={t(status === 'FAILED' ? 'detail.failedNotice' : 'detail.blockedNotice')}>
      {reasons.length > 0 && (
        <ul>
          {reasons.map((reason, place) => (
            // Two defects can have the same words.
            <li key={place}>
              <Reason reason={reason} />
            </li>
          ))}
        </ul>
      )}
      {children}
    </Notice>
  )
}
