import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { FormGrid } from '@/ui/FormGrid'
import { Lines } from '@/ui/Lines'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { attachmentsRepository } from './attachmentsRepository'
import { MediaForm } from './media/MediaForm'
import { categoriesOf, groupItems } from './media/mediaItems'
import { MediaLine } from './media/MediaLine'

/** Photos, files and links of the organisation that belong to no single record. */
export function MediaCenterPage() {
  const { t } = useTranslation('media')
  const { profile } = useAuth()
  const canWrite = canWriteRecords(profile?.roleKey)
  const files = useLoaded(() => attachmentsRepository.library())
  const action = useAction()
  const [isAdding, setAdding] = useState(false)
  const { values, field } = useFields({ Search: '', Filter: '' }, 'm')

  const items = (files.value ?? []).filter(({ family }) => family === 'MEDIA')
  const categories = categoriesOf(items)
  // The last item of a category takes it along.
  const category = categories.includes(values.Filter) ? values.Filter : ''
  const { count, groups } = groupItems(items, { search: values.Search, category })

  return (
    <PageLayout
      title={t('title')}
      subtitle={t('subtitle')}
      actions={
        canWrite &&
        !isAdding && (
          <Button onClick={() => setAdding(true)}>
            <Plus size={16} aria-hidden />
            {t('add')}
          </Button>
        )
      }
    >
      <ErrorMessage>{action.error || files.failure}</ErrorMessage>
      {isAdding && (
        <Card title={t('addTitle')}>
          <MediaForm
            organizationId={profile?.organizationId ?? ''}
            categories={categories}
            action={action}
            onSaved={files.reload}
            onClose={() => setAdding(false)}
          />
        </Card>
      )}
      <Card>
        <FormGrid>
          <TextField {...field('Search')} type="search" label={t('search')} />
          <SelectField
            {...field('Filter')}
            value={category}
            label={t('category')}
            options={[
              { value: '', label: t('allCategories') },
              ...categories.map((name) => ({ value: name, label: name })),
            ]}
          />
        </FormGrid>
        <Note>{t('count', { count })}</Note>
      </Card>
      {!files.hasAnswered && <LoadingState />}
      {files.value && groups.length === 0 && <EmptyState message={t('empty')} />}
      {groups.map(({ name, items: found }) => (
        <Card key={name} title={<bdi>{name || t('noCategory')}</bdi>}>
          <Lines>
            {found.map((item) => (
              <MediaLine
                key={item.id}
                item={item}
                isRemoving={action.busy === item.id}
                onRemove={
                  canWrite && (item.capturedBy === profile?.id || isOwnerOrAdmin(profile))
                    ? () =>
                        void action.run(item.id, () => attachmentsRepository.remove(item.id), {
                          done: files.reload,
                        })
                    : undefined
                }
              />
            ))}
          </Lines>
        </Card>
      ))}
    </PageLayout>
  )
}
