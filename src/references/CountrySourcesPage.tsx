/*
 * Lists the registered sources of law with a country filter and a text search, and lets an owner
 * add one. Sources and countries are loaded separately; the countries serve both the filter and
 * the form, while filterSources narrows the loaded sources before SourceTable shows them. After a
 * source is added, both lists are loaded again.
 */
import { Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { PageLayout } from '@/ui/PageLayout'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { countryOptions } from './countries/countryName'
import { filterSources, INTERNATIONAL } from './countries/filterSources'
import { SourceForm } from './countries/SourceForm'
import { SourceTable } from './countries/SourceTable'
import { BackToLibrary } from './library/BackToLibrary'
import { referenceLibraryService } from './referenceLibraryService'

export function CountrySourcesPage() {
  const { t, i18n } = useTranslation('references')
  const { profile } = useAuth()
  const { value, failure, loading, reload } = useLoaded(() => referenceLibraryService.listCountrySources())
  const countries = useLoaded(referenceLibraryService.listCountries)
  const { values: filter, field } = useFields({ sourceCountry: '', sourceSearch: '' })
  const [isFormOpen, setFormOpen] = useState(false)
  // The filter works on the rows already loaded. An empty country keeps the sources of all
  // countries, and INTERNATIONAL keeps only those whose countryCode is null.
  const sources = useMemo(
    () => filterSources(value ?? [], filter.sourceCountry, filter.sourceSearch),
    [value, filter],
  )
  const options = countryOptions(countries.value ?? [], i18n.language)
  // This label stands beside two different values. In the form it belongs to the empty value,
  // which is saved as no country; in the filter the empty value already means all countries, so it
  // belongs to INTERNATIONAL.
  const international = t('countrySources.internationalLabel')

  // Without a profile, or for someone who is not the owner, this is falsy and nothing is rendered.
  // The form below repeats the ownership check, so an open form also goes away if the profile
  // stops being an owner's.
  const addButton = profile?.isOwner && (
    <Button aria-expanded={isFormOpen} onClick={() => setFormOpen(!isFormOpen)}>
      <Plus size={16} aria-hidden />
      {t('countrySources.addAction')}
    </Button>
  )

  return (
    <PageLayout
      title={t('countrySources.title')}
      subtitle={t('countrySources.subtitle')}
      actions={
        <>
          <BackToLibrary />
          {addButton}
        </>
      }
    >
      {profile?.isOwner && isFormOpen && (
        <SourceForm
          countries={[{ value: '', label: international }, ...options]}
          onAdded={async () => {
            // Closing comes first and unmounts the form, so the next opening starts with empty
            // fields and the reader does not wait for the lists.
            setFormOpen(false)
            // The two lists do not depend on each other, so they are reloaded together.
            await Promise.all([reload(), countries.reload()])
          }}
        />
      )}
      <ErrorMessage>{failure && t('loadError')}</ErrorMessage>
      <FormGrid>
        <SelectField
          {...field('sourceCountry')}
          label={t('columns.country')}
          options={[
            { value: '', label: t('countrySources.allCountries') },
            { value: INTERNATIONAL, label: international },
            ...options,
          ]}
        />
        <TextField {...field('sourceSearch')} label={t('countrySources.search')} />
      </FormGrid>
      <SourceTable sources={sources} loading={loading} failed={failure !== ''} />
    </PageLayout>
  )
}
