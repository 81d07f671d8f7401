import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { AuditTrailCard } from './detail/AuditTrailCard'
import { MetadataCard } from './detail/MetadataCard'
import { RelationshipsCard } from './detail/RelationshipsCard'
import { SourceCard } from './detail/SourceCard'
import { StatusCard } from './detail/StatusCard'
import { useReference } from './detail/useReference'
import { BackToLibrary } from './library/BackToLibrary'
import { localizeReference } from './referenceLibraryService'

export function ReferenceDetailPage() {
  const { referenceId = '' } = useParams()
  // What was typed for one reference must not stay for the next.
  return <ReferenceDetail key={referenceId} referenceId={referenceId} />
}

function ReferenceDetail({ referenceId }: { referenceId: string }) {
  const { t, i18n } = useTranslation('references')
  const { reference, files, audit, failed, reload } = useReference(referenceId)
  if (failed || !reference) {
    return (
      <PageLayout title={t('detailTitle')}>
        {failed ? <ErrorMessage>{t('loadError')}</ErrorMessage> : <LoadingState />}
      </PageLayout>
    )
  }
  const { title, issuingOrganization } = localizeReference(reference, i18n.language)
  return (
    <PageLayout title={title} subtitle={issuingOrganization} actions={<BackToLibrary />}>
      <StatusCard reference={reference} onChanged={reload} />
      <MetadataCard reference={reference} />
      <SourceCard reference={reference} files={files} onChanged={reload} />
      <RelationshipsCard reference={reference} onChanged={reload} />
      <AuditTrailCard entries={audit} />
    </PageLayout>
  )
}
