/*
 * Takes a new AI key, saves it through the service and shows the hint that comes back in place of
 * the key. The form's values live in `useFields`, and choosing a provider also sets its default
 * model. After a save the key is wiped from the form and `onSaved` lets the parent load the list
 * again.
 */
import { useState, type ChangeEvent, type FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import {
  AI_PROVIDER_DEFAULT_MODELS,
  AI_PROVIDER_LABELS,
  AI_PROVIDERS,
  AI_PROVIDERS_WITH_ENDPOINT,
  type AiProvider,
} from '../aiProviders'
import { aiProviderService, type AiProviderScope } from '../aiProviderService'
import { EndpointField } from './EndpointField'
import styles from './settings.module.css'

/**
 * Provider and model have to fit together, so the model is looked up for the same provider. The
 * values are plain strings here, which is why scope and provider are cast further down.
 */
const START = {
  scope: 'PERSONAL',
  provider: 'ANTHROPIC',
  model: AI_PROVIDER_DEFAULT_MODELS.ANTHROPIC,
  apiKey: '',
  endpointUrl: '',
}

const PROVIDER_OPTIONS = AI_PROVIDERS.map((value) => ({ value, label: AI_PROVIDER_LABELS[value] ?? value }))

export function AddKeyCard({ onSaved }: { onSaved: () => Promise<void> }) {
  const { t } = useTranslation('settings', { keyPrefix: 'aiProvider' })
  const isOwner = useAuth().profile?.isOwner ?? false
  const { values, change, field } = useFields(START)
  const { run, busy, error } = useAction()
  const [savedHint, setSavedHint] = useState('')
  const provider = values.provider as AiProvider
  // CLOUDFLARE is the one provider that cannot be saved without an endpoint. Others that take one
  // may leave it blank.
  const isComplete = values.apiKey.trim() && (provider !== 'CLOUDFLARE' || values.endpointUrl.trim())

  // Changes both in one go and overwrites a model that was typed by hand, since it belonged to the
  // provider before. The key and the endpoint stay as they are.
  function handleProvider({ target }: ChangeEvent<HTMLSelectElement>) {
    change({ provider: target.value, model: AI_PROVIDER_DEFAULT_MODELS[target.value as AiProvider] })
  }

  // Does not check for completeness itself: while the submit button is disabled, the browser does
  // not submit on Enter either.
  function handleSave(event: FormEvent) {
    event.preventDefault()
    setSavedHint('')
    // An endpoint typed for one provider stays in the values after switching to another. It is
    // sent only if the chosen provider takes one; otherwise false is spread, which adds nothing.
    const key = {
      scope: values.scope as AiProviderScope,
      provider,
      model: values.model.trim(),
      apiKey: values.apiKey.trim(),
      ...(AI_PROVIDERS_WITH_ENDPOINT.includes(provider) && { endpointUrl: values.endpointUrl }),
    }
    void run('save', () => aiProviderService.setKey(key), {
      failed: t('addKey.saveError'),
      // Runs after a success, so a failed save leaves the key in the field for another try. Scope,
      // provider and model stay chosen.
      done: ({ keyDisplayHint }) => {
        setSavedHint(keyDisplayHint)
        change({ apiKey: '' })
        return onSaved()
      },
    })
  }

  // Without ownership PERSONAL is the single scope on offer, and a line below the form explains
  // it. `handleProvider` has to stand after the spread of `field('provider')`, because the later
  // `onChange` wins; the other way round the model would not follow the provider.
  return (
    <Card title={t('addKey.title')} note={t('addKey.hint')}>
      <form noValidate onSubmit={handleSave}>
        <FormGrid columns={3}>
          <SelectField
            {...field('scope')}
            label={t('addKey.scope')}
            options={(['PERSONAL', 'ORGANIZATION'] as const)
              .filter((scope) => isOwner || scope === 'PERSONAL')
              .map((scope) => ({ value: scope, label: t(`scope.${scope}`) }))}
          />
          <SelectField
            {...field('provider')}
            label={t('addKey.provider')}
            options={PROVIDER_OPTIONS}
            onChange={handleProvider}
          />
          <TextField
            {...field('model')}
            label={t('addKey.model')}
            placeholder={provider === 'GOOGLE' ? t('addKey.modelPlaceholder') : ''}
            helperText={t(`addKey.modelHelp.${provider}`)}
          />
          <EndpointField provider={provider} field={field('endpointUrl')} />
          <TextField
            {...field('apiKey')}
            type="password"
            label={t('addKey.apiKey')}
            helperText={t('addKey.apiKeyHelp')}
            autoComplete="off"
          />
        </FormGrid>
        <Button type="submit" disabled={!isComplete} loading={busy === 'save'}>
          {t('addKey.save')}
        </Button>
      </form>
      {!isOwner && <p className={styles.note}>{t('addKey.ownerOnly')}</p>}
      {savedHint && (
        <p role="status" className={styles.success}>
          {t('addKey.saved', { hint: savedHint })}
        </p>
      )}
      <ErrorMessage>{error}</ErrorMessage>
    </Card>
  )
}
