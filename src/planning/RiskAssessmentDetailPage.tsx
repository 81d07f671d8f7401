import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { LoadedAssessment } from './riskAssessments/LoadedAssessment'
import { OneAssessment } from './riskAssessments/OneAssessment'

/** What can go wrong in each step of a job, for somebody to judge. */
export function RiskAssessmentDetailPage() {
  const { t } = useTranslation(['methodStatements', 'governance', 'policies', 'common'])
  const { riskAssessmentId = '' } = useParams()
  return (
    <OneAssessment key={riskAssessmentId} id={riskAssessmentId} title={t('riskAssessmentTitle')}>
      {(loaded) => <LoadedAssessment {...loaded} />}
    </OneAssessment>
  )
}
