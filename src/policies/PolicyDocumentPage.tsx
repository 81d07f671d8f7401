/*
 * Shows one policy document with its files and rules, and the forms that propose new rules from
 * it. Three requests run side by side, keyed by the id in the address, and the page waits for all
 * of them. Actions taken in the cards go through the shared context and end in a reload of all
 * three.
 */
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ReadersNotice } from '@/core/ReadersNotice'
import { useLoaded } from '@/core/useLoaded'
import { TranslatedText } from '@/core/TranslatedText'
import { referenceLibraryService } from '@/references/referenceLibraryService'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { ClauseForm } from './document/ClauseForm'
import { DocumentCard, hasEnded } from './document/DocumentCard'
import { DocumentRulesCard } from './document/DocumentRulesCard'
import { FilesCard } from './document/FilesCard'
import { FoundLimitsCard } from './document/FoundLimitsCard'
import { ManualLimitForm } from './document/ManualLimitForm'
import { policyService } from '@/limits/policyService'
import { PolicyActionsContext, usePolicyActions } from './rules/policyActions'

/** Turns what a document says into rules: found in its text or typed, and each decided by somebody else. */
export function PolicyDocumentPage() {
  const { t } = useTranslation('policies')
  const { referenceId = '' } = useParams()
  // The id is listed as a dependency in all three loads, so moving to another document fetches its
  // own data.
  const reference = useLoaded(() => referenceLibraryService.getReference(referenceId), [referenceId])
  const files = useLoaded(() => referenceLibraryService.getSourceFiles(referenceId), [referenceId])
  const rules = useLoaded(() => policyService.listRules(referenceId), [referenceId])
  const all = [reference, files, rules]
  const actions = usePolicyActions(() => Promise.all(all.map(({ reload }) => reload())))
  if (!all.every(({ hasAnswered }) => hasAnswered)) return <LoadingState fullHeight />

  // The one part the page cannot do without: if it is missing, the title and the error are shown
  // alone.
  const document = reference.value
  const error = <ErrorMessage>{actions.error || reference.failure}</ErrorMessage>
  if (!document) return <PageLayout title={t('document.title')}>{error}</PageLayout>
  const listed = rules.value ?? []
  // The key makes React build the page anew for another document, so that text typed into the
  // forms for one is not proposed for the next. A document that has ended loses the forms but
  // keeps its list of rules.
  return (
    <PolicyActionsContext value={actions}>
      <PageLayout
        key={referenceId}
        title={<TranslatedText text={document.title} />}
        subtitle={t('document.subtitle')}
      >
        {error}
        <ReadersNotice />
        <DocumentCard document={document} />
        <FilesCard files={files.value ?? []} />
        {!hasEnded(document) && (
          <>
            <FoundLimitsCard referenceId={referenceId} files={files.value ?? []} rules={listed} />
            <ManualLimitForm referenceId={referenceId} />
            <ClauseForm referenceId={referenceId} />
          </>
        )}
        <DocumentRulesCard rules={listed} />
      </PageLayout>
    </PolicyActionsContext>
  )
}
