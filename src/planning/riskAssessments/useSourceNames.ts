/*
 * Puts into words the key that brings a hazard into its step. Activities are looked up among the
 * translated codes, while factors are loaded, so until their list is there a factor shows as its
 * bare key.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'

export const activityName = (key: string) => codeText('policies', 'activity', key)

/** What brings a hazard into its step, in words: a factor, or an activity. */
export function useSourceNames() {
  const { i18n } = useTranslation('policies')
  const { value: factors } = useLoaded(() => methodStatementRepository.listContextFactors())

  function factorName(key: string) {
    const factor = factors?.find((known) => known.key === key)
    return factor ? textIn(i18n.language, factor.nameEn, factor.nameAr) : key
  }
  // The factor wins where a row has both. With neither the result is empty, and the caller needs
  // words of its own.
  const sourceName = ({ factorKey, activityKey }: RiskAssessmentRow) =>
    factorKey ? factorName(factorKey) : activityKey && activityName(activityKey)
  return { factorName, sourceName }
}

export type SourceNames = ReturnType<typeof useSourceNames>
