/*
 * Asks for the details of a new asset and tells the parent when to register it. Nothing is sent or
 * kept here: onRegister takes no arguments, because the parent owns the fields object and already
 * has the values. The name is the one entry that must be filled in.
 */
import { useTranslation } from 'react-i18next'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import type { useFields } from '@/ui/useFields'

/** What may be known of an asset besides its name, in the order in which it is asked for. */
const ASSET_DETAIL_FIELDS = [
  'assetCode',
  'serialNumber',
  'manufacturer',
  'model',
  'departmentArea',
  'ownerContractor',
  'installationDate',
] as const

/**
 * The starting values, whose keys also serve as field names and, after "fields.", as translation
 * keys. A name added to ASSET_DETAIL_FIELDS therefore needs an entry here and a text of its own.
 */
export const NO_DETAILS = {
  name: '',
  assetCode: '',
  serialNumber: '',
  manufacturer: '',
  model: '',
  departmentArea: '',
  ownerContractor: '',
  installationDate: '',
  responsibleUserId: '',
  notes: '',
}

interface AssetDetailsFormProps {
  /** Kept by the page, so that a step back loses nothing. */
  fields: ReturnType<typeof useFields<typeof NO_DETAILS>>
  isBusy: boolean
  onRegister: () => void
}

export function AssetDetailsForm({ fields, isBusy, onRegister }: AssetDetailsFormProps) {
  const { t } = useTranslation('assetPages')
  const { people } = useOrgLists({ people: true })
  const { values, field } = fields
  // Spaces alone do not count, so "  " leaves the button disabled just as an empty name does.
  const isNamed = values.name.trim() !== ''
  return (
    <form
      noValidate
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew, losing
        // what was entered.
        event.preventDefault()
        // noValidate switches off the browser's check of required fields, so this condition is
        // what holds back a blank name.
        if (isNamed) onRegister()
      }}
    >
      <FormGrid>
        <TextField {...field('name')} label={t('fields.name')} required />
        {ASSET_DETAIL_FIELDS.map((name) => (
          <TextField
            key={name}
            {...field(name)}
            type={name === 'installationDate' ? 'date' : 'text'}
            label={t(`fields.${name}`)}
          />
        ))}
        <SelectField
          {...field('responsibleUserId')}
          label={t('fields.responsibleUserId')}
          options={optionsOf(people, { none: '—' })}
        />
      </FormGrid>
      <Textarea {...field('notes')} label={t('fields.notes')} />
      <Button type="submit" fullWidth disabled={!isNamed} loading={isBusy}>
        {t('newAsset.createAction')}
      </Button>
    </form>
  )
}
