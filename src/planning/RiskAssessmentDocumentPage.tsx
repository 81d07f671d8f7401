/*
 * Loads the assessment named in the address and hands it to the printable layout once it is there,
 * with the key starting afresh for another id.
 */
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { AssessmentDocument } from './riskAssessments/AssessmentDocument'
import { OneAssessment } from './riskAssessments/OneAssessment'

/** An assessment as it is handed out. */
export function RiskAssessmentDocumentPage() {
  const { t } = useTranslation(['methodStatements', 'governance', 'policies', 'common'])
  const { riskAssessmentId = '' } = useParams()
  return (
    <OneAssessment key={riskAssessmentId} id={riskAssessmentId} title={t('doc.title')}>
      {(loaded) => <AssessmentDocument {...loaded} />}
    </OneAssessment>
  )
}
