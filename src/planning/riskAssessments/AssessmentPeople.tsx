import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { codeText } from '@/core/codeText'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import type { RiskAssessment } from '../riskAssessmentRecords'

/** Who stands behind an assessment, a model among them. */
export function AssessmentPeople({ assessment }: { assessment: RiskAssessment }) {
  const { t } = useTranslation(['governance', 'methodStatements'])
  const { status, createdByName, approvedByName, generatedBy, aiProvider, aiModel } = assessment
  return (
    <Note>
      <DotLine>
        {t('people.preparedBy', { name: createdByName ?? '—' })}
        {status === 'APPROVED' && approvedByName && t('people.approvedBy', { name: approvedByName })}
        {/* There somebody answers for what it wrote, before the assessment is approved. */}
        {generatedBy === 'AI' && (
          <Link to="/ai-provenance">
            {`${t('methodStatements:raSection.byAi')}: ${codeText('methodStatements', 'raSection.provider', aiProvider ?? '')} ${aiModel ?? ''}`}
          </Link>
        )}
      </DotLine>
    </Note>
  )
}
