/*
 * Shows one reference with its status, metadata, source files, relationships and audit trail. The
 * id comes from the address, useReference loads everything for it, and the cards receive their
 * share. The cards that can change the reference get reload as onChanged, so that a change made in
 * one of them can refresh what the others show.
 */
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { useAuth } from '@/core/auth'
import { now } from '@/core/clock'
import { ErrorMessage } from '@/core/ErrorMessage'
import { TranslatedText } from '@/core/TranslatedText'
import { LoadingState } from '@/ui/LoadingState'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { AuditTrailCard } from './detail/AuditTrailCard'
import { MetadataCard } from './detail/MetadataCard'
import { RelationshipsCard } from './detail/RelationshipsCard'
import { SourceCard } from './detail/SourceCard'
import { StatusCard } from './detail/StatusCard'
import { useReference } from './detail/useReference'
import { BackToLibrary } from './library/BackToLibrary'
import { localizeReference, type ReferenceRecord } from './referenceLibraryService'

/** It goes on to count: ended by its date alone, it would take the company's limits with it. */
const hasExpired = ({ status, expiryDate }: ReferenceRecord) =>
  status === 'APPROVED_ACTIVE' &&
  expiryDate !== null &&
  expiryDate < new Date(now()).toISOString().slice(0, 10)

export function ReferenceDetailPage() {
  // The fallback keeps referenceId a string, as a route parameter may be undefined.
  const { referenceId = '' } = useParams()
  // What was typed for one reference must not stay for the next.
  return <ReferenceDetail key={referenceId} referenceId={referenceId} />
}

/**
 * The key given by the page mounts this component anew for each id, so state held here or in the
 * cards starts afresh when a link leads from one reference to another.
 */
function ReferenceDetail({ referenceId }: { referenceId: string }) {
  const { t, i18n } = useTranslation('references')
  const { profile } = useAuth()
  const { reference, files, audit, failed, reload } = useReference(referenceId)
  // Failure is tested first, so an error is shown even if a reference is present; with neither,
  // loading is still going on. Below this return the reference is known to exist.
  if (failed || !reference) {
    return (
      <PageLayout title={t('detailTitle')}>
        {failed ? <ErrorMessage>{t('loadError')}</ErrorMessage> : <LoadingState />}
      </PageLayout>
    )
  }
  const { title, issuingOrganization } = localizeReference(reference, i18n.language)
  // The expiry notice compares dates as text, which works because year, month and day stand in
  // that order. Today is taken in UTC, and a reference whose expiry date is today does not count
  // as expired yet.
  return (
    <PageLayout
      title={<TranslatedText text={title} />}
      subtitle={issuingOrganization}
      actions={<BackToLibrary />}
    >
      {hasExpired(reference) && (
        <Notice tone="warning" title={t('expired')}>
          {!profile?.isOwner && t('onlyOwnerAdds')}
        </Notice>
      )}
      <StatusCard reference={reference} onChanged={reload} />
      <MetadataCard reference={reference} />
      <SourceCard reference={reference} files={files} onChanged={reload} />
      <RelationshipsCard reference={reference} onChanged={reload} />
      <AuditTrailCard entries={audit} />
    </PageLayout>
  )
}
