/*
 * Lays out a risk assessment as a document to read, with two matrices and a table of hazards, and
 * lets the words of a hazard be corrected in place while the assessment is open to edit. The state
 * of the open table line is held here, since the table edits it and the assessment card is handed
 * its save function as well. A single `action` is shared by the line saves, accepting all and the
 * workbook button, so they have one busy state and one error message. Changes are followed by
 * `reload`, and the cards and the table then draw from the new `assessment`.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { useAction } from '@/core/useAction'
import { RecordSharingCard } from '@/organisation/endingCards'
import { RecordTimelineCard } from '@/organisation/RecordTimelineCard'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { AcceptAll } from './AcceptAll'
import { AssessmentBadges } from './AssessmentActions'
import { AssessmentCard } from './AssessmentCard'
import { HazardTable } from './HazardTable'
import { isOpenToEdit, isRated } from './hazardSteps'
import type { ShownAssessment } from './OneAssessment'
import styles from './document.module.css'
import { RiskMatrix } from './RiskMatrix'
import { useOpenLine } from './useOpenLine'
import { useSourceNames } from './useSourceNames'
import { WorkbookButton } from './WorkbookButton'

/** What client and crew read, and what somebody approves. */
export function AssessmentDocument({ assessment, failure, reload, changes }: ShownAssessment) {
  // The first namespace is the default, so plain keys are read from `methodStatements`; keys of
  // the other one need the `governance:` prefix.
  const { t, i18n } = useTranslation(['methodStatements', 'governance'])
  const navigate = useNavigate()
  const action = useAction()
  const names = useSourceNames()
  // One answer steers the whole page: the button back to the rating page, the pencil column of the
  // table and what the line hook allows all depend on it.
  const isEditable = isOpenToEdit(assessment)
  // The table below and the assessment card get this same object or its `save`. Calling the hook a
  // second time further down would give a separate state, and the card would not know of the words
  // typed in the table.
  const line = useOpenLine(assessment, isEditable)
  const { id, status, rows, methodStatementVersion, approvalLevel, approvedByName, generatedBy } = assessment
  const statement = (
    <>
      <TranslatedText text={assessment.methodStatementTitle} /> (v{methodStatementVersion})
    </>
  )
  // Read only once the status is APPROVED; before that the fact gets `false` as its value. An
  // approval without a recorded name still shows a dash, followed by the level in brackets if
  // there is one.
  const approver = approvedByName ?? '—'
  // Both matrices draw from this list, so a rated hazard gives one point to each, and a hazard
  // that is not rated gives none. The table still gets the full `rows`.
  const rated = rows.filter(isRated)

  // The line is closed only after the new data has arrived. Closed first, the table would show the
  // old words until the reload ends. If the reload throws, `close` is not reached and the line
  // stays open.
  const refresh = async () => {
    await reload()
    line.close()
  }

  // An error of the shared action comes before `failure`, so just one message is shown at a time.
  // Accepting all ends with the plain `reload` instead of `refresh`, which does not call `close`
  // on an open line. The timeline takes `changes` as its reload key, so it can follow what happens
  // to the assessment.
  return (
    <PageLayout
      title={t('doc.title')}
      subtitle={
        <DotLine>
          <TranslatedText text={assessment.methodStatementTitle} />
          {`v${methodStatementVersion}`}
        </DotLine>
      }
      actions={
        <>
          <AssessmentBadges {...assessment} />
          {isEditable && (
            <Button variant="ghost" onClick={() => navigate(`/risk-assessments/${id}`)}>
              {t('doc.backToEdit')}
            </Button>
          )}
          <WorkbookButton assessment={assessment} names={names} action={action} />
        </>
      }
    >
      <ErrorMessage>{action.error || failure}</ErrorMessage>
      {assessment.isStale && <Notice tone="danger">{t('staleWarning')}</Notice>}
      <AssessmentCard
        assessment={assessment}
        onSave={line.save}
        onChanged={refresh}
        acceptAll={
          <AcceptAll
            assessment={assessment}
            isBusy={action.busy === 'all'}
            run={(accept) => action.run('all', accept, { failed: t('saveError'), done: reload })}
          />
        }
      >
        <Facts
          facts={[
            [t('xlsx.methodStatement'), statement],
            [t('projectNameLabel'), assessment.project || '—'],
            [t('workAreasLabel'), assessment.workArea ? <TranslatedText text={assessment.workArea} /> : '—'],
            [t('xlsx.contractor'), assessment.contractor || '—'],
            [t('xlsx.date'), formatShortDate(assessment.assessmentDate, i18n.language)],
            [t('governance:people.preparedByLabel'), assessment.createdByName ?? '—'],
            [
              t('governance:people.approvedByLabel'),
              status === 'APPROVED' &&
                (approvalLevel
                  ? `${approver} (${t(`governance:approval.level.${approvalLevel}`)})`
                  : approver),
            ],
            [
              t('raSection.generatedBy'),
              generatedBy === 'AI'
                ? `${t('raSection.byAi')} · ${assessment.aiModel}`
                : t('raSection.byLibrary'),
            ],
          ]}
        />
      </AssessmentCard>
      <Card title={t('matrix.title')}>
        <div className={styles.matrices}>
          <section>
            <h3>{t('matrix.initial')}</h3>
            <RiskMatrix
              points={rated.map((row) => ({
                severity: row.initialSeverity,
                likelihood: row.initialLikelihood,
              }))}
            />
          </section>
          <section>
            <h3>{t('matrix.residual')}</h3>
            <RiskMatrix
              points={rated.map((row) => ({ severity: row.finalSeverity, likelihood: row.finalLikelihood }))}
            />
          </section>
        </div>
      </Card>
      <Card title={t('doc.tableTitle')}>
        <HazardTable
          rows={rows}
          names={names}
          isEditable={isEditable}
          line={line}
          action={action}
          onChanged={refresh}
        />
        <Note>{t('xlsx.footer')}</Note>
      </Card>
      <RecordSharingCard type="RISK_ASSESSMENT" id={id} canShare={assessment.canEdit} onChanged={reload} />
      <RecordTimelineCard type="RISK_ASSESSMENT" id={id} reloadKey={changes} />
    </PageLayout>
  )
}
