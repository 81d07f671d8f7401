/*
 * Shows what the library holds for one country at a time. The countries are loaded and turned into
 * the options of a select, and the code picked there goes to CountrySummary, which loads that
 * country's figures by itself. A failure to load the countries is reported here, apart from a
 * failure of the summary.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { SelectField } from '@/ui/SelectField'
import { countryOptions } from './countries/countryName'
import { CountrySummary } from './countries/CountrySummary'
import { referenceLibraryService } from './referenceLibraryService'

export function CountryPackPage() {
  const { t, i18n } = useTranslation('references')
  const navigate = useNavigate()
  const { value: countries, failure, loading } = useLoaded(referenceLibraryService.listCountries)
  const [chosen, setChosen] = useState('')
  const options = countryOptions(countries ?? [], i18n.language)
  // Nothing is stored until the reader picks, so the first option stands in for the empty choice.
  // While the countries load, or if there are none, options is empty, country is undefined and no
  // summary is rendered.
  const country = chosen || options[0]?.value
  return (
    <PageLayout
      title={t('countryPack.title')}
      subtitle={t('countryPack.subtitle')}
      actions={
        <Button variant="ghost" onClick={() => navigate('/references/country-sources')}>
          {t('countrySources.title')}
        </Button>
      }
    >
      {loading && <LoadingState />}
      <ErrorMessage>{failure && t('loadError')}</ErrorMessage>
      {countries && (
        <SelectField
          name="country"
          label={t('columns.country')}
          value={country ?? ''}
          options={options}
          onChange={({ target }) => setChosen(target.value)}
        />
      )}
      {country && <CountrySummary countryCode={country} />}
    </PageLayout>
  )
}
