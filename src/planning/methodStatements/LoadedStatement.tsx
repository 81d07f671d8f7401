/*
 * Lays out the whole page of one method statement that has already been read, with its notices,
 * cards, export and save bar. The form hook holds the values being edited and says whether they
 * may be changed; the cards then show either fields or plain facts from that same form. Changes to
 * the record end in refresh, which reads the statement again and renews the timeline. Exporting,
 * generating an assessment and saving share one action, so their errors appear in one place at the
 * top.
 */
import { FileDown } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link, useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canAuthorRecords } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { useAction } from '@/core/useAction'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'
import { RecordSharingCard, ScopeCard } from '@/organisation/endingCards'
import { projectsRepository } from '@/organisation/projectsRepository'
import { RecordTimelineCard } from '@/organisation/RecordTimelineCard'
import { ActionBar } from '@/ui/ActionBar'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Emphasis } from '@/ui/Emphasis'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { SaveButton } from '@/ui/SaveButton'
import type { MethodStatement } from '../methodStatementRecords'
import { LinkedAssets } from '../LinkedAssets'
import { methodStatementRepository } from '../methodStatementRepository'
import { WorkStepsEditor } from '../WorkStepsEditor'
import { ProjectInformation } from './ProjectInformation'
import { SiteArrangements } from './SiteArrangements'
import { StatementBadge } from './StatementBadge'
import { StatementCard } from './StatementCard'
import { ProjectFacts, SiteFacts } from './StatementFacts'
import { SuggestedTypes } from './SuggestedTypes'
import { useStatementForm } from './useStatementForm'
import { missingWorkTypes } from './workTypes'

interface LoadedStatementProps {
  statement: MethodStatement
  /** Why it could not be read again after a change. */
  failure: string
  /**
   * Has to resolve once the new statement is there, since refresh waits for it before it renews
   * the timeline.
   */
  reload: () => Promise<void>
}

export function LoadedStatement({ statement, failure, reload }: LoadedStatementProps) {
  const { t, i18n } = useTranslation(['methodStatements', 'governance'])
  const { profile } = useAuth()
  const navigate = useNavigate()
  // One action serves the page and is also handed to StatementCard. The keys "word", "assessment"
  // and "save" tell which button is loading, so a new task needs a key of its own.
  const action = useAction()
  // Counts the refreshes and is used solely as the timeline's reloadKey; the number itself means
  // nothing.
  const [changes, setChanges] = useState(0)
  // The order matters: the counter goes up after the reload has finished, so the timeline isn't
  // renewed ahead of the statement. The updater form keeps the count right if two refreshes
  // overlap, as each adds one to the latest value.
  const refresh = async () => {
    await reload()
    setChanges((before) => before + 1)
  }
  const written = useStatementForm(statement, refresh)
  // The form and steps come from the hook, not from the statement, so the page shows edits before
  // they are saved.
  const { form, steps, isEditable, edit } = written
  // The client's paper would not name them.
  const missingTypes = missingWorkTypes(steps, form.workTypes)
  // canEdit is the person's right whatever the status, and it governs the scope, linked assets and
  // sharing. isEditable from the form hook governs the text, the steps and the save bar, so the
  // former can stay open to changes while the latter are shown as facts.
  const { id, title, status, version, revisionReason, canEdit, isSuperseded, nextVersionId } = statement

  const handleExport = () =>
    action.run('word', () =>
      whileMaking(async () => {
        // The module that builds the Word file is imported on the first export, which keeps it out
        // of what the page loads at the start.
        const { methodStatementDocxBlob } = await import('./methodStatementDocx')
        // Uses || rather than ??, so an empty project name also leads to the lookup by record. A
        // name typed in the form wins and spares that request.
        const projectName =
          form.projectName || (await projectsRepository.projectNameOf('METHOD_STATEMENT', id))
        // Built from the form as it stands on the page, with the project name found above put over
        // it. The last argument is true when the current language runs from right to left.
        const file = methodStatementDocxBlob(statement, { ...form, projectName }, t, i18n.dir() === 'rtl')
        downloadBlob(file, `${title} (v${version}).docx`)
      }),
    )

  // The call is inherited from RiskAssessmentOperations. On success the page is left for the new
  // assessment, so no refresh is needed here.
  const handleGenerate = () =>
    action.run('assessment', () => methodStatementRepository.generateRiskAssessment(id), {
      failed: t('generateRaError'),
      done: ({ riskAssessmentId }) => navigate(`/risk-assessments/${riskAssessmentId}`),
    })

  // The button that generates an assessment requires an approved statement that is neither
  // superseded nor followed by a next version, and a role that may author records. The site card
  // starts folded while editing, or when there is neither an assembly point nor a contact; a
  // read-only statement with an assembly point shows it open. The summary of the project card
  // gives way to the missing work types as long as they can still be added, and otherwise shows
  // the project name or a dash.
  return (
    <PageLayout
      title={<TranslatedText text={title} />}
      subtitle={t('versionLabel', { version })}
      actions={
        <>
          <StatementBadge statement={statement} />
          <Button variant="ghost" loading={action.busy === 'word'} onClick={handleExport}>
            <FileDown size={16} aria-hidden />
            {t('form.exportWord')}
          </Button>
          {status === 'APPROVED' && !isSuperseded && !nextVersionId && canAuthorRecords(profile?.roleKey) && (
            <Button loading={action.busy === 'assessment'} onClick={handleGenerate}>
              {t('generateRaAction')}
            </Button>
          )}
        </>
      }
    >
      <ErrorMessage>{action.error || failure}</ErrorMessage>
      {isSuperseded && (
        <Notice tone="danger" title={t('superseded')}>
          {nextVersionId && <Link to={`/method-statements/${nextVersionId}`}>{t('nextVersionLink')}</Link>}
        </Notice>
      )}
      {status === 'REVISION_REQUIRED' && revisionReason && (
        <Notice tone="warning">{t('governance:people.returnedBecause', { reason: revisionReason })}</Notice>
      )}
      <StatementCard statement={statement} written={written} action={action} onChanged={refresh} />
      <ScopeCard type="METHOD_STATEMENT" id={id} canEdit={canEdit} folds onChanged={refresh} />
      <Card
        title={t('projectInfoTitle')}
        folds="closed"
        summary={
          isEditable && missingTypes.length > 0 ? (
            <Emphasis tone="warning">
              <SuggestedTypes types={missingTypes} />
            </Emphasis>
          ) : (
            form.projectName || '—'
          )
        }
      >
        {isEditable ? (
          <ProjectInformation form={form} steps={steps} onChange={edit} />
        ) : (
          <ProjectFacts form={form} />
        )}
      </Card>
      <Card title={t('workStepsTitle')} note={isEditable && t('workStepsHint')}>
        <WorkStepsEditor steps={steps} onChange={(workSteps) => edit({ workSteps })} canEdit={isEditable} />
      </Card>
      <Card
        title={t('form.siteArrangementsTitle')}
        folds={isEditable || !(form.assemblyPoint || form.emergencyContacts.length) ? 'closed' : 'open'}
        summary={isEditable && form.assemblyPoint}
      >
        {isEditable ? <SiteArrangements form={form} onChange={edit} /> : <SiteFacts form={form} />}
      </Card>
      {isEditable && (
        <ActionBar>
          <SaveButton
            isChanged={written.hasEdits}
            disabled={!written.hasEdits}
            loading={action.busy === 'save'}
            onClick={() => action.run('save', written.save, { failed: t('saveError') })}
          />
        </ActionBar>
      )}
      <LinkedAssets scope={{ methodStatementId: id }} readOnly={!canEdit} />
      <RecordSharingCard type="METHOD_STATEMENT" id={id} canShare={canEdit} onChanged={refresh} />
      <RecordTimelineCard type="METHOD_STATEMENT" id={id} reloadKey={changes} />
    </PageLayout>
  )
}
