/*
 * Collects the details of a new country source and saves it through the library service.
 * Submitting runs save inside useAction, which supplies the busy state and the error text; save
 * itself checks the required fields before it calls the service. The parent learns of the addition
 * through onAdded and decides what happens to the form.
 */
import type { FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { fail } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { SelectField, type SelectOption } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { codeOptions } from '../library/referenceTexts'
import { COUNTRY_SOURCE_TYPES, type CountrySourceType } from '../library/referenceCodes'
import { referenceLibraryService } from '../referenceLibraryService'

/**
 * An empty country is a valid choice and means an international source. The type starts with a
 * real value because its select is given no empty choice.
 */
const EMPTY = {
  countryCode: '',
  authority: '',
  sourceName: '',
  sourceUrl: '',
  sourceType: 'GOVERNMENT_PORTAL' as CountrySourceType,
}

interface SourceFormProps {
  countries: SelectOption[]
  /**
   * It returns a promise, so the action can wait for the parent's reloading.
   */
  onAdded: () => Promise<unknown>
}

export function SourceForm({ countries, onAdded }: SourceFormProps) {
  const { t } = useTranslation('references')
  const { values, field } = useFields(EMPTY)
  const { run, busy, error } = useAction()
  // busy holds null when nothing runs, so comparing with null turns it into the boolean that the
  // fields and the button take.
  const disabled = busy !== null

  // Missing input is returned as a failed result, not thrown, so it takes the same way to the
  // error message as a refusal by the service.
  async function save() {
    const [authority, sourceName, sourceUrl] = [values.authority, values.sourceName, values.sourceUrl].map(
      (text) => text.trim(),
    )
    // The check runs on trimmed text, so a field of spaces counts as empty. It is needed here
    // because noValidate switches off the browser's own check of required fields.
    if (!authority || !sourceName || !sourceUrl) return fail(t('countrySources.required'))
    // The trimmed texts must come after the spread, or the untrimmed ones in values would
    // overwrite them. The country and the type come from selects and pass unchanged.
    return referenceLibraryService.createCountrySource({ ...values, authority, sourceName, sourceUrl })
  }

  function handleSubmit(event: FormEvent) {
    event.preventDefault()
    // The promise is left unawaited, as the form reads the outcome from busy and error.
    void run('save', save, { done: onAdded })
  }

  return (
    <Card title={t('countrySources.addAction')}>
      <form noValidate onSubmit={handleSubmit}>
        <SelectField {...field('countryCode')} label={t('columns.country')} options={countries} />
        <TextField
          {...field('authority')}
          label={t('countrySources.authorityLabel')}
          required
          disabled={disabled}
        />
        <TextField
          {...field('sourceName')}
          label={t('countrySources.sourceNameLabel')}
          required
          disabled={disabled}
        />
        <TextField
          {...field('sourceUrl')}
          label={t('countrySources.sourceUrlLabel')}
          required
          disabled={disabled}
        />
        <SelectField
          {...field('sourceType')}
          label={t('countrySources.columns.type')}
          options={codeOptions('countrySources.type', COUNTRY_SOURCE_TYPES)}
        />
        <ErrorMessage>{error}</ErrorMessage>
        <Button type="submit" loading={disabled}>
          {t('countrySources.saveAction')}
        </Button>
      </form>
    </Card>
  )
}
