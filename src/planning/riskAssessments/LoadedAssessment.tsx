/*
 * The page on which the hazards of an assessment are rated step by step, before the document is
 * opened. Edits collect in `ratings` and are saved one hazard at a time, or all together before
 * approval and before moving on. Requests run through `turns`, which is given `reload` and the
 * message for failures, while the workbook button has an `action` of its own. Steps, counts and
 * the first step to unfold are worked out from the rows on each render.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import { isArabic } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { RecordSharingCard } from '@/organisation/endingCards'
import { RecordTimelineCard } from '@/organisation/RecordTimelineCard'
import { ActionBar } from '@/ui/ActionBar'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { LinkedAssets } from '../LinkedAssets'
import { methodStatementRepository } from '../methodStatementRepository'
import { PastAssessmentSuggestionsPanel } from '../pastAssessments/PastAssessmentSuggestionsPanel'
import type { RiskAssessmentRow } from '../riskAssessmentRecords'
import { AcceptAll } from './AcceptAll'
import { AssessmentBadges } from './AssessmentActions'
import { AssessmentCard } from './AssessmentCard'
import { AssessmentPeople } from './AssessmentPeople'
import { hazardName, inSteps, isOpenToEdit, isPlaceholder, toConfirm } from './hazardSteps'
import { MatrixCard } from './MatrixCard'
import type { ShownAssessment } from './OneAssessment'
import styles from './rating.module.css'
import { StepCard } from './StepCard'
import { useRatings } from './useRatings'
import { useSourceNames } from './useSourceNames'
import { useTurns } from './useTurns'
import { WorkbookButton } from './WorkbookButton'

/** Where hazards are judged: whether each is there, how bad it is, and what is done against it. */
export function LoadedAssessment({ assessment, failure, reload, changes }: ShownAssessment) {
  const { t, i18n } = useTranslation(['methodStatements', 'common'])
  const navigate = useNavigate()
  const isEditable = isOpenToEdit(assessment)
  // Holds the edits for all steps, so that `saveAll` can reach them whichever card they were made
  // in.
  const ratings = useRatings(assessment, isEditable)
  const turns = useTurns({ reload, failed: t('saveError') })
  const action = useAction()
  const names = useSourceNames()
  const { id, rows, isStale, canEdit, methodStatementTitle, methodStatementVersion, project } = assessment
  const steps = inSteps(rows)
  // Placeholder rows stand for no hazard that could be judged, so they stay out of the total in
  // the action bar.
  const hazards = rows.filter((row) => !isPlaceholder(row))
  const undecided = toConfirm(assessment)
  // The first step in page order that still has a hazard to confirm; undefined if there is none,
  // and then no step is asked to start open. `includes` compares objects, so `toConfirm` has to
  // hand back the very rows of this assessment.
  const firstOpen = steps.find(({ rows: ofStep }) => ofStep.some((row) => undecided.includes(row)))

  // Serves both the save button of a single hazard and `saveAll`. It does not check for a missing
  // reason itself.
  async function save(row: RiskAssessmentRow) {
    const rating = ratings.ratingOf(row)
    // Takes measures and reason out, as the repository expects them under another name and
    // trimmed; the rest is sent as it is.
    const { measures, reason, ...numbers } = rating
    const result = await methodStatementRepository.rateRow(
      row.id,
      { ...numbers, controlMeasures: measures, reason: reason.trim() },
      ratings.latest(row),
    )
    // Settles with the rating read before the request, which is the one that was sent. Read again
    // here, it could include edits made in the meantime, and these would pass for saved.
    if (result.success) ratings.settle(row, rating)
    return result
  }

  /** Saves what was changed, as far as each new number has its reason. */
  async function saveAll(): Promise<ServiceResult<unknown>> {
    // With nothing unsaved the list is empty, and the function ends with success without a
    // request.
    const unsaved = rows.filter(ratings.isUnsaved)
    // Checked for all hazards before the first request, so a missing reason stops the whole run
    // instead of leaving half of it saved. A reason of mere spaces counts as missing.
    const unexplained = unsaved.find(
      (row) => ratings.hasNewNumbers(row) && !ratings.ratingOf(row).reason.trim(),
    )
    if (unexplained) return fail(t('table.reasonMissing', { hazard: hazardName(unexplained, i18n.language) }))
    // One after the other, stopping at the first failure. If the third of five fails, the first
    // two stay saved and settled, and a new attempt sends only the remaining three.
    for (const row of unsaved) {
      const result = await save(row)
      if (!result.success) return result
    }
    return ok()
  }

  // Shown in two places, in the assessment card and in the matrix card. Both use the key `all`, so
  // they are busy together.
  const acceptAll = (
    <AcceptAll
      assessment={assessment}
      isBusy={turns.busy.includes('all')}
      run={(accept) => turns.run('all', accept)}
    />
  )

  // Leaves the page only if everything was saved; otherwise the edits would be lost with it. On
  // failure the user stays here.
  async function handleContinue() {
    if ((await turns.run('continue', saveAll)).success) void navigate(`/risk-assessments/${id}/document`)
  }

  // The assessment card reads the measures from the edits and not from the saved rows, so it sees
  // what is on the screen. The action bar counts hazards already decided: with 12 hazards and 3 to
  // confirm it shows 9 of 12, and readers get no count. Of several errors only the first is shown,
  // with those of `turns` ahead of the workbook's and of `failure`.
  return (
    <PageLayout
      title={t('riskAssessmentTitle')}
      subtitle={
        <DotLine>
          <TranslatedText text={methodStatementTitle} />
          {`v${methodStatementVersion}`}
          {project}
        </DotLine>
      }
      actions={
        <>
          <AssessmentBadges {...assessment} />
          <WorkbookButton assessment={assessment} names={names} action={action} />
        </>
      }
    >
      <ErrorMessage>{turns.error || action.error || failure}</ErrorMessage>
      {isStale && <Notice tone="danger">{t('staleWarning')}</Notice>}
      <AssessmentCard
        assessment={assessment}
        measuresOf={(row) => ratings.ratingOf(row).measures}
        onSave={() => turns.run('approval', saveAll, true)}
        onChanged={reload}
        acceptAll={acceptAll}
      >
        <AssessmentPeople assessment={assessment} />
      </AssessmentCard>
      <MatrixCard rows={rows}>{acceptAll}</MatrixCard>
      <PastAssessmentSuggestionsPanel assessment={assessment} onApplied={reload} />
      <div className={styles.steps}>
        {steps.map((step) => (
          <StepCard
            key={step.key}
            step={step}
            startsOpen={step === firstOpen}
            isEditable={isEditable}
            ratings={ratings}
            turns={turns}
            names={names}
            onSave={save}
          />
        ))}
        {isEditable && (
          <Card>
            <Button
              variant="ghost"
              loading={turns.busy.includes('library')}
              onClick={() =>
                turns.run('library', () =>
                  methodStatementRepository.applyLibraryControls(id, isArabic(i18n.language) ? 'ar' : 'en'),
                )
              }
            >
              {t('table.useAllLibrary')}
            </Button>
            <Note>{t('table.useAllHint')}</Note>
          </Card>
        )}
        <ActionBar {...(isEditable && { done: hazards.length - undecided.length, total: hazards.length })}>
          <Button loading={turns.busy.includes('continue')} onClick={handleContinue}>
            {t(isEditable ? 'table.saveAndContinue' : 'table.openDocument')}
          </Button>
        </ActionBar>
      </div>
      <LinkedAssets scope={{ riskAssessmentId: id }} readOnly />
      <RecordSharingCard type="RISK_ASSESSMENT" id={id} canShare={canEdit} onChanged={reload} />
      <RecordTimelineCard type="RISK_ASSESSMENT" id={id} reloadKey={changes} />
    </PageLayout>
  )
}
