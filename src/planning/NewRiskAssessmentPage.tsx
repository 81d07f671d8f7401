/*
 * Starts a risk assessment from one method statement, either by AI or from the hazard library. The
 * statement is loaded first, and both ways stay disabled unless it is APPROVED. Both run through
 * one shared action, so neither can start while the other is busy, and success leads to the new
 * assessment. An AI failure is reworded on the way, so that the reader gets an explanation
 * together with the provider's message.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate, useParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { fail, type ServiceResult } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import { isArabic } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { LoadingState } from '@/ui/LoadingState'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { methodStatementRepository } from './methodStatementRepository'
import type { GeneratedRiskAssessment } from './riskAssessmentRecords'
import { AiCard } from './riskAssessments/AiCard'
import { WorkStepsEditor } from './WorkStepsEditor'

/** Begins the assessment of an approved plan: from the hazard library, or with a model's proposals beside it. */
export function NewRiskAssessmentPage() {
  const { methodStatementId = '' } = useParams()
  // The key mounts a fresh component for another statement, so that its loaded value, error and
  // busy state are never carried over.
  return <NewAssessment key={methodStatementId} id={methodStatementId} />
}

function NewAssessment({ id }: { id: string }) {
  const { t, i18n } = useTranslation(['methodStatements', 'settings', 'policies'])
  const navigate = useNavigate()
  const {
    value: statement,
    failure,
    loading,
  } = useLoaded(() => methodStatementRepository.getMethodStatement(id))
  // Holds the key of the running action, 'ai' or 'library', or null. The buttons compare against
  // it to show which one is working.
  const { run, busy, error } = useAction()
  // What the application has to say of limits in general would take the place of the provider's own.
  const isExplained = Object.values(t('raSection.aiErrorKind', { returnObjects: true })).some((kind) =>
    error.startsWith(kind),
  )
  const isApproved = statement?.status === 'APPROVED'

  const create = (
    key: string,
    failed: string,
    operation: () => Promise<ServiceResult<GeneratedRiskAssessment>>,
  ) =>
    run(key, operation, {
      failed,
      done: ({ riskAssessmentId }) => navigate(`/risk-assessments/${riskAssessmentId}`),
    })

  async function generateWithAi(provider: string) {
    // Any language other than Arabic asks for English.
    const language = isArabic(i18n.language) ? 'ar' : 'en'
    const result = await methodStatementRepository.generateWithAi(id, provider, language)
    // A code such as AI_X is looked up as X. The empty default matters: without it i18next would
    // return the key itself for an unknown or absent code, and that key would be shown as text.
    if (result.success) return result
    // The kind of failure says what to do about it.
    const explained = t(`raSection.aiErrorKind.${result.code?.replace(/^AI_/, '')}`, { defaultValue: '' })
    // Joins what there is, as in "explanation - message". With no explanation the message stands
    // alone, without a leading dash, and with no message the general AI error takes its place. The
    // page recognises an explained error by its beginning, so the explanation has to stay first.
    return fail([explained, result.message || t('raSection.aiError')].filter(Boolean).join(' - '))
  }

  if (!statement)
    return (
      <PageLayout title={t('raSection.newTitle')}>
        {loading ? <LoadingState /> : <ErrorMessage>{failure || t('loadError')}</ErrorMessage>}
      </PageLayout>
    )
  return (
    <PageLayout
      title={t('raSection.newTitle')}
      subtitle={
        <DotLine>
          <TranslatedText text={statement.title} />
          {`v${statement.version}`}
        </DotLine>
      }
    >
      <ErrorMessage>{isExplained ? <bdi>{error}</bdi> : error || failure}</ErrorMessage>
      {!isApproved && <Notice tone="danger">{t('raSection.notApproved')}</Notice>}
      <AiCard
        isBusy={busy === 'ai'}
        isDisabled={!isApproved || busy !== null}
        onCreate={(provider) => create('ai', t('raSection.aiError'), () => generateWithAi(provider))}
      />
      <Card title={t('raSection.libraryCardTitle')} note={t('raSection.libraryCardBody')}>
        <Button
          loading={busy === 'library'}
          disabled={!isApproved || busy !== null}
          onClick={() =>
            create('library', t('generateRaError'), () =>
              methodStatementRepository.generateRiskAssessment(id),
            )
          }
        >
          {t('raSection.generateLibrary')}
        </Button>
      </Card>
      <Card title={t('workStepsTitle')}>
        <WorkStepsEditor steps={statement.workSteps} canEdit={false} />
      </Card>
    </PageLayout>
  )
}
