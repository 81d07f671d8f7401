/*
 * Reports the result of an inspection that was handed over in the router's location state, and
 * renders nothing when there is none.
 */
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import type { InspectionOutcome } from '@/offline/inspectionService'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { StatusBadge } from '@/ui/StatusBadge'
import type { AssetStatus, InspectionResult } from '../assetRecords'

/** What came of the inspection from which the page was opened. */
export function InspectionSavedNotice({ statusNow }: { statusNow: AssetStatus | null }) {
  const { t } = useTranslation(['assetPages', 'assets'])
  // The state is null when a navigation carried none, hence the empty object. The cast checks
  // nothing at run time, so whoever navigates here must use the key inspectionResult.
  const { inspectionResult: outcome } = (useLocation().state ?? {}) as {
    inspectionResult?: InspectionOutcome
  }
  if (!outcome) return null
  const result = outcome.result as InspectionResult
  // Somebody may have closed the last defect since.
  const status = statusNow ?? (outcome.assetStatus as AssetStatus)
  // PASS alone gives the success tone; any other result is shown as a warning.
  return (
    <Notice isNews tone={result === 'PASS' ? 'success' : 'warning'} title={t('detail.inspectionSaved')}>
      <DotLine>
        <StatusBadge status={result}>{t(`assets:result.${result}`)}</StatusBadge>
        {t('detail.findingsOpened', { count: outcome.findings })}
        <StatusBadge status={status}>{t(`assets:status.${status}`)}</StatusBadge>
      </DotLine>
    </Notice>
  )
}
