/*
 * Lists the references that wait for review, in the table that the library also uses but with a
 * shorter set of columns. The queue comes from the service in one request and has no filter. A
 * failed request shows an error and blanks the empty message, so that the queue is not reported as
 * empty.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { BackToLibrary } from './library/BackToLibrary'
import { ReferenceTable } from './library/ReferenceTable'
import { referenceLibraryService } from './referenceLibraryService'

const COLUMNS = ['title', 'type', 'submitted'] as const

export function ReferenceReviewQueuePage() {
  const { t, i18n } = useTranslation('references')
  // The language is a dependency, so switching it loads the queue again.
  const { value, failure, loading } = useLoaded(referenceLibraryService.listReviewQueue, [i18n.language])
  return (
    <PageLayout title={t('reviewQueueTitle')} subtitle={t('reviewQueueSubtitle')} actions={<BackToLibrary />}>
      <ErrorMessage>{failure && t('loadError')}</ErrorMessage>
      <ReferenceTable
        columns={COLUMNS}
        references={value ?? []}
        loading={loading}
        emptyMessage={failure ? '' : t('reviewQueueEmpty')}
      />
    </PageLayout>
  )
}
