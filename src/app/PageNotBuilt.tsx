import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { EmptyState } from '@/ui/EmptyState'
import { PageLayout } from '@/ui/PageLayout'

/** Stands in for a page that is still to come. */
export function PageNotBuilt({ action }: { action?: ReactNode }) {
  const { t } = useTranslation('common')
  return (
    <PageLayout>
      <EmptyState message={t('pageNotBuilt')} action={action} />
    </PageLayout>
  )
}
