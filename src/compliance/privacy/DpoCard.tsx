import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { privacyService, type PrivacySettings } from '../privacyService'
import type { Named, PrivacyPage } from './privacyPage'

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

interface DpoCardProps extends PrivacyPage {
  settings: PrivacySettings
  people: Named[]
}

export function DpoCard({ settings, people, act, busy }: DpoCardProps) {
  const { t } = useTranslation(['privacy', 'common'])
  const isOwner = useAuth().profile?.isOwner
  // Only what was changed is kept over the stored settings, and sent.
  const [changes, setChanges] = useState<Record<string, string | boolean>>({})
  const names = ['dpoUserId', ...FIELDS.map(([name]) => name)] as const
  const values = { ...textsOf(names, settings), ...changes } as Record<(typeof names)[number], string>
  const field = (name: (typeof names)[number]) => ({
    name,
    label: t(`dpo.field.${name}`),
    value: values[name],
    onChange: ({ target }: { target: { value: string } }) =>
      setChanges((before) => ({ ...before, [name]: target.value })),
  })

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
          name="crossTenantLearning"
          label={t('dpo.field.crossTenantLearning')}
          disabled={!isOwner}
          isTicked={Boolean(changes.crossTenantLearning ?? settings.crossTenantLearning)}
          onChange={(isTicked) => setChanges((before) => ({ ...before, crossTenantLearning: isTicked }))}
        />
        <Note>{t('dpo.hint')}</Note>
        {isOwner && (
          <ButtonRow>
            <Button
              loading={busy === 'settings'}
              onClick={() =>
                void act(
                  'settings',
                  () => privacyService.saveSettings(changes),
                  () => setChanges({}),
                )
              }
            >
              {t('common:save')}
            </Button>
          </ButtonRow>
        )}
      </Stack>
    </Card>
  )
}
