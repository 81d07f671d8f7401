/*
 * Edits the data protection settings: the officer, the breach and response periods, and the tick
 * for learning across tenants. The table of field names drives both the initial values and the
 * inputs, and only changes are sent when saving. The save button exists for the owner alone,
 * though others see the same values.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useChanges } from '@/ui/useChanges'
import { privacyService, type PrivacySettings } from '../privacyService'
import type { Named, PrivacyPage } from './privacyPage'

/**
 * Pairs each setting with its input type, in the order of display. An entry added here gets its
 * value, change tracking and input by itself, but also needs a label under dpo.field.
 */
const FIELDS = [
  ['dpoName', 'text'],
  ['dpoContact', 'text'],
  ['dpoScope', 'text'],
  ['dpoEffectiveFrom', 'date'],
  ['dpoEffectiveTo', 'date'],
  ['breachNotificationHours', 'number'],
  ['breachNotificationBasis', 'text'],
  ['dsrResponseDays', 'number'],
] as const
/**
 * dpoUserId is set apart because it is chosen from a list of people and not typed, yet its value
 * is tracked like the others.
 */
const NAMES = ['dpoUserId', ...FIELDS.map(([name]) => name)] as const

interface DpoCardProps extends PrivacyPage {
  settings: PrivacySettings
  people: Named[]
}

export function DpoCard({ settings, people, act, busy }: DpoCardProps) {
  const { t } = useTranslation('privacy')
  // Undefined without a profile, which counts as not being the owner: the tick is disabled and the
  // save button is absent.
  const isOwner = useAuth().profile?.isOwner
  // textsOf covers the named fields; the tick is added by itself because it is a boolean, not
  // text. The rest is kept as card so that its field function can be wrapped under the same name
  // below.
  const { changes, isChanged, forget, tick, ...card } = useChanges({
    ...textsOf(NAMES, settings),
    crossTenantLearning: settings.crossTenantLearning,
  })
  // Adds the label to the props of a field, so the select and the inputs take theirs from the same
  // name.
  const field = (name: (typeof NAMES)[number]) => ({ ...card.field(name), label: t(`dpo.field.${name}`) })

  return (
    <Card title={t('dpo.title')}>
      <Stack>
        <FormGrid columns={3} alignItems="end">
          <SelectField
            {...field('dpoUserId')}
            options={optionsOf(people, { none: '—', current: settings.dpoUserId })}
          />
          {FIELDS.map(([name, type]) => (
            <TextField key={name} {...field(name)} type={type} />
          ))}
        </FormGrid>
        <TickField
          {...tick('crossTenantLearning')}
          label={t('dpo.field.crossTenantLearning')}
          disabled={!isOwner}
        />
        <Note>{t('dpo.hint')}</Note>
        {isOwner && (
          <ButtonRow>
            <SaveButton
              isChanged={isChanged}
              loading={busy === 'settings'}
              onClick={() => act('settings', () => privacyService.saveSettings(changes), forget)}
            />
          </ButtonRow>
        )}
      </Stack>
    </Card>
  )
}
