/*
 * Offers the form with which an owner adds a reference, optionally with a source file. The page
 * decides between the form and a notice of refusal; the form keeps its text in useFields and its
 * file in separate state. On submit the trimmed text and the file go together to
 * useReferenceCreation, whose busy and error values then steer the form.
 */
import { useState, type FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ACTIVITY_KEYS } from '@/work/activities'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { PickFileButton } from '@/ui/PickFileButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { BackToLibrary } from './library/BackToLibrary'
import { codeOptions } from './library/referenceTexts'
import { useReferenceCreation } from './library/useReferenceCreation'
import { BINDING_LEVELS, REFERENCE_TYPES, type ReferenceType } from './library/referenceCodes'
import { SOURCE_FILE_TYPES } from './sourceFileName'

/**
 * These are the starting values, and their keys are the names given to field. An empty string
 * means that nothing was chosen or typed. The type starts with a real value because its select,
 * unlike those of country and activity, adds no empty choice.
 */
const EMPTY = {
  referenceType: 'COMPANY_POLICY' as ReferenceType,
  title: '',
  issuingOrganization: '',
  countryCode: '',
  activityKey: '',
  version: '',
  effectiveDate: '',
  bindingLevel: '',
  sourceFileUrl: '',
}

const COUNTRIES = [
  { value: 'EG', label: 'Egypt' },
  { value: 'SA', label: 'Saudi Arabia' },
]

const ACTIVITIES = ACTIVITY_KEYS.map((key) => ({ value: key, label: key }))

/**
 * Trims each value and keeps the keys, so " Labour law " becomes "Labour law" and a value of
 * spaces alone becomes empty. Each value must be a string, since trim is called on it without a
 * check. The cast restores the type that Object.fromEntries loses.
 */
const trimmed = <Values extends typeof EMPTY>(values: Values) =>
  Object.fromEntries(Object.entries(values).map(([name, value]) => [name, value.trim()])) as Values

export function NewReferencePage() {
  const { t } = useTranslation('references')
  const { profile } = useAuth()
  // A profile of null is not a refusal: the form is shown until a profile says that the reader is
  // not the owner. Testing only for isOwner would show the notice to an owner whose profile is not
  // there yet.
  const isRefused = profile !== null && !profile.isOwner
  return (
    <PageLayout
      title={t('addReferenceTitle')}
      subtitle={t('addReferenceSubtitle')}
      actions={isRefused && <BackToLibrary />}
    >
      {isRefused ? <Notice tone="info" title={t('onlyOwnerAdds')} /> : <NewReferenceForm />}
    </PageLayout>
  )
}

/**
 * Being a component of its own, it runs its hooks only when the form is shown, so a refused reader
 * never sets up the creation.
 */
function NewReferenceForm() {
  const { t } = useTranslation(['references', 'common'])
  const { values, field } = useFields(EMPTY)
  // The file stays out of useFields because trimmed expects strings only. It is null until one is
  // picked, and a reference can be submitted without it.
  const [file, setFile] = useState<File | null>(null)
  const { create, busy, error } = useReferenceCreation()
  const handleSubmit = (event: FormEvent) => {
    // Without this the browser would submit the form itself and load the page anew, losing what
    // was typed.
    event.preventDefault()
    // The promise is deliberately not awaited; the outcome reaches the form through busy and
    // error. As the form is noValidate, the browser does not stop an empty required field, so
    // create receives it as an empty string.
    void create(trimmed(values), file)
  }
  return (
    <Card>
      <form noValidate onSubmit={handleSubmit}>
        <fieldset disabled={busy}>
          <SelectField
            {...field('referenceType')}
            label={t('columns.type')}
            options={codeOptions('type', REFERENCE_TYPES)}
          />
          <TextField {...field('title')} label={t('titleLabel')} required />
          <TextField {...field('issuingOrganization')} label={t('issuingOrganizationLabel')} required />
          <SelectField
            {...field('countryCode')}
            label={t('columns.country')}
            options={[{ value: '', label: t('notCountrySpecific') }, ...COUNTRIES]}
          />
          <SelectField
            {...field('activityKey')}
            label={t('common:activity')}
            options={[{ value: '', label: t('notActivitySpecific') }, ...ACTIVITIES]}
          />
          <TextField {...field('version')} label={t('columns.version')} />
          <TextField {...field('effectiveDate')} type="date" label={t('effectiveDateLabel')} />
          <SelectField
            {...field('bindingLevel')}
            label={t('bindingLevelLabel')}
            options={codeOptions('binding', BINDING_LEVELS, t('common:notSpecified'))}
          />
          <TextField {...field('sourceFileUrl')} label={t('sourceUrlLabel')} />
          <PickFileButton
            accept={SOURCE_FILE_TYPES}
            label={t('uploadSourceAction')}
            file={file}
            onPick={setFile}
          />
        </fieldset>
        <ErrorMessage>{error}</ErrorMessage>
        <Button type="submit" fullWidth loading={busy}>
          {t('submitAction')}
        </Button>
      </form>
    </Card>
  )
}
