/*
 * Offers a button that accepts all candidate hazards of an assessment at once, and renders nothing
 * when none is left to confirm or the assessment is not open to edit.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { methodStatementRepository } from '../methodStatementRepository'
import type { RiskAssessment } from '../riskAssessmentRecords'
import { isOpenToEdit, toConfirm } from './hazardSteps'

interface AcceptAllProps {
  assessment: RiskAssessment
  isBusy: boolean
  /**
   * Gets the operation unstarted, so that the page decides when the request goes out and what
   * follows it.
   */
  run: (operation: () => ReturnType<typeof methodStatementRepository.acceptAllCandidates>) => unknown
}

/** Says of every hazard that nobody has judged that it is there. */
export function AcceptAll({ assessment, isBusy, run }: AcceptAllProps) {
  const { t } = useTranslation('methodStatements')
  const count = toConfirm(assessment).length
  if (count === 0 || !isOpenToEdit(assessment)) return null
  return (
    <Button
      variant="ghost"
      loading={isBusy}
      onClick={() => run(() => methodStatementRepository.acceptAllCandidates(assessment.id))}
    >
      {t('matrix.acceptAll', { count })}
    </Button>
  )
}
