/*
 * Puts the translation switch, the form for a new key and the table of stored keys on one page.
 * The configurations are loaded here once and shared: both key cards get `reload`, so a key saved
 * in one card turns up in the other.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { isAutoTranslateEnabled, setAutoTranslateEnabled } from '@/core/autoTranslate'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { PageLayout } from '@/ui/PageLayout'
import { TickField } from '@/ui/TickField'
import { aiProviderService } from './aiProviderService'
import { AddKeyCard } from './aiKeys/AddKeyCard'
import { ConfiguredKeysCard } from './aiKeys/ConfiguredKeysCard'

/** Where people store the keys of AI providers, and decide whether texts are translated for them. */
export function AIProviderSettingsPage() {
  const { t } = useTranslation('settings')
  const configurations = useLoaded(() => aiProviderService.listConfigurations())
  // The function itself is passed, so React calls it for the first render alone.
  const [isTranslating, setIsTranslating] = useState(isAutoTranslateEnabled)

  // Stores the choice, then repeats it in the state so that the tick is redrawn.
  function handleTranslating(isEnabled: boolean) {
    setAutoTranslateEnabled(isEnabled)
    setIsTranslating(isEnabled)
  }

  // An empty list stands in until there is a value; `isLoading` tells that apart from having no
  // keys.
  return (
    <PageLayout title={t('aiProvider.title')} subtitle={t('aiProvider.subtitle')}>
      <ErrorMessage>{configurations.failure}</ErrorMessage>
      <Card title={t('aiProvider.autoTranslate.title')}>
        <TickField
          name="autoTranslate"
          label={t('aiProvider.autoTranslate.label')}
          isTicked={isTranslating}
          onChange={handleTranslating}
        />
      </Card>
      <AddKeyCard onSaved={configurations.reload} />
      <ConfiguredKeysCard
        configurations={configurations.value ?? []}
        isLoading={!configurations.hasAnswered}
        onChanged={configurations.reload}
      />
    </PageLayout>
  )
}
