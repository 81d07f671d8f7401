/*
 * Loads the configured AI providers, lets the user pick one with an active key and hands its code
 * to `onCreate`. Until the configurations have arrived the card shows only its title and text.
 * After that it shows either a link to the settings or the choice and the button. The generation
 * itself, and the busy state that goes with it, belong to the parent.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { AI_PROVIDER_LABELS } from '@/integrations/aiProviders'
import { aiProviderService } from '@/integrations/aiProviderService'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'

interface AiCardProps {
  isBusy: boolean
  isDisabled: boolean
  onCreate: (provider: string) => unknown
}

/** Has one of the company's AI providers judge each step. */
export function AiCard({ isBusy, isDisabled, onCreate }: AiCardProps) {
  const { t } = useTranslation(['methodStatements', 'settings'])
  const { value: configurations, hasAnswered } = useLoaded(() => aiProviderService.listConfigurations())
  // Stays null until the user picks something, so the default can follow from configurations that
  // load later.
  const [chosen, setChosen] = useState<string | null>(null)
  // Of a provider that has several keys, the last one's model is named.
  const models = new Map(
    (configurations ?? [])
      .filter(({ status }) => status === 'active')
      .map(({ provider, model }) => [provider, model]),
  )
  // The user's own choice comes first, then the preferred provider if it is active, then the first
  // active one. With none active this is an empty string, but then the button is not shown, so it
  // is not sent.
  const provider = chosen ?? (models.has('ANTHROPIC') ? 'ANTHROPIC' : (models.keys().next().value ?? ''))

  return (
    <Card title={t('raSection.aiCardTitle')} note={t('raSection.aiCardBody')}>
      {hasAnswered && models.size === 0 && (
        <Note>
          {t('raSection.noProvider')} <Link to="/settings/ai-provider">{t('raSection.openAiSettings')}</Link>
        </Note>
      )}
      {models.size > 0 && (
        <>
          <SelectField
            name="ai-provider"
            label={t('settings:aiProvider.addKey.provider')}
            value={provider}
            options={[...models].map(([value, model]) => ({
              value,
              label: `${AI_PROVIDER_LABELS[value] ?? value} · ${model}`,
            }))}
            onChange={(event) => setChosen(event.target.value)}
          />
          <Button variant="ghost" loading={isBusy} disabled={isDisabled} onClick={() => onCreate(provider)}>
            {t('raSection.generateAi')}
          </Button>
          {isBusy && <Note>{t('raSection.aiWorking')}</Note>}
        </>
      )}
    </Card>
  )
}
