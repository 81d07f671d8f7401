import i18next from 'i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { shownText } from '@/core/shownText'
import { textIn } from '@/core/translations'
import type { CalibrationStatus, ReasonAgainstUse } from './assetRecords'

/** What has to be put right before an asset may be used. It needs the texts of `assetPages` and `assets`. */
export function describeReason({ kind, name, nameAr, date }: ReasonAgainstUse): string {
  const t = i18next.getFixedT(null, ['assetPages', 'assets'])
  switch (kind) {
    case 'FINDING':
      // A checklist's item says how it should be.
      return `${t('assets:result.FAIL')}: ${textIn(i18next.language, name, nameAr)}`
    case 'CERTIFICATE':
      return t('blockedBy.expired', { name, date: formatShortDate(date, i18next.language) })
    case 'CONTRACTOR':
      return t('blockedBy.CONTRACTOR', { name })
    case 'CALIBRATION':
      return `${t('maintenance.calibration')}: ${t(`maintenance.calibrationStatus.${name as CalibrationStatus}`)}`
    case 'LIFECYCLE':
      return shownText(name)
  }
}
