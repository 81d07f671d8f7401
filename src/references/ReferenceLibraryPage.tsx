/*
 * Shows the reference library in two tabs: a filterable table of references and a tree of the
 * organisation's files. The two filter values are sent to the service, so a new choice loads a new
 * list instead of narrowing the old one. The buttons at the top lead to the country pack, the
 * review queue and, for an owner, the form for a new reference.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { PageLayout } from '@/ui/PageLayout'
import { SelectField } from '@/ui/SelectField'
import { useFields } from '@/ui/useFields'
import { LibraryTabs, type LibraryTab } from './library/LibraryTabs'
import { OrganisationFilesTree } from './library/OrganisationFilesTree'
import { ReferenceTable } from './library/ReferenceTable'
import { codeOptions } from './library/referenceTexts'
import { REFERENCE_STATUSES, REFERENCE_TYPES } from './library/referenceCodes'
import { referenceLibraryService } from './referenceLibraryService'

/**
 * With "as const" the entries keep their literal types instead of widening to string, so the table
 * can check them as column names. Standing outside the component, the array also stays the same
 * one on every render.
 */
const COLUMNS = ['title', 'type', 'country', 'scope', 'version', 'status'] as const

export function ReferenceLibraryPage() {
  const { t } = useTranslation(['references', 'common'])
  const [tab, setTab] = useState<LibraryTab>('REFERENCES')
  // The filter is held here and not in the table's branch, so it outlasts a visit to the files
  // tab. An empty string stands for all values.
  const { values: filter, field } = useFields({ referenceType: '', status: '' })
  // The filter is listed as a dependency because the request is built from it; without that, a new
  // choice would leave the old list on screen.
  const { value, failure, loading } = useLoaded(
    () => referenceLibraryService.listReferences(filter),
    [filter],
  )
  const all = t('common:allValues')
  // After a failure the empty message is blank, so that the table does not claim the library is
  // empty beneath the error. Otherwise a filter on company policies gets a message of its own, and
  // any other filter gets the general one.
  return (
    <PageLayout title={t('title')} subtitle={t('subtitle')} actions={<LibraryActions />}>
      <LibraryTabs selected={tab} onSelect={setTab} />
      {tab === 'FILES' ? (
        <OrganisationFilesTree />
      ) : (
        <>
          <FormGrid>
            <SelectField
              {...field('referenceType')}
              label={t('columns.type')}
              options={codeOptions('type', REFERENCE_TYPES, all)}
            />
            <SelectField
              {...field('status')}
              label={t('columns.status')}
              options={codeOptions('status', REFERENCE_STATUSES, all)}
            />
          </FormGrid>
          <ErrorMessage>{failure && t('loadError')}</ErrorMessage>
          <ReferenceTable
            columns={COLUMNS}
            references={value ?? []}
            loading={loading}
            emptyMessage={
              failure ? '' : t(filter.referenceType === 'COMPANY_POLICY' ? 'noCompanyPoliciesYet' : 'empty')
            }
          />
        </>
      )}
    </PageLayout>
  )
}

/**
 * Only the last button depends on the profile. While the profile is missing it is left out, and
 * the two links that everyone gets are already usable.
 */
function LibraryActions() {
  const { t } = useTranslation('references')
  const { profile } = useAuth()
  const navigate = useNavigate()
  return (
    <>
      <Button variant="ghost" onClick={() => navigate('/references/country-pack')}>
        {t('countryPack.title')}
      </Button>
      <Button variant="ghost" onClick={() => navigate('/references/review-queue')}>
        {t('reviewQueueAction')}
      </Button>
      {profile?.isOwner && (
        <Button onClick={() => navigate('/references/new')}>
          <Plus size={16} aria-hidden />
          {t('addAction')}
        </Button>
      )}
    </>
  )
}
