/*
 * Shows the past assessments that have been imported, with a card for uploading more above them.
 * The page owns the one loaded list, and both cards call its reload, so that an import or a change
 * shows up at once.
 */
import { useTranslation } from 'react-i18next'
import { useLoaded } from '@/core/useLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { SourcesCard } from './pastAssessments/SourcesCard'
import { UploadCard } from './pastAssessments/UploadCard'
import { raLibraryRepository } from './raLibraryRepository'

/** Assessments of past jobs, which new ones take over from. */
export function PastAssessmentsLibraryPage() {
  const { t } = useTranslation('methodStatements')
  const sources = useLoaded(() => raLibraryRepository.listSources())
  return (
    <PageLayout wide title={t('pastLib.title')} subtitle={t('pastLib.subtitle')}>
      <UploadCard onImported={sources.reload} />
      <SourcesCard sources={sources.value ?? []} onChanged={sources.reload} />
    </PageLayout>
  )
}
