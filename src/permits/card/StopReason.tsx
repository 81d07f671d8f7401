import { useTranslation } from 'react-i18next'
import { TranslatedParts } from '@/core/TranslatedParts'
import { STOP_TRIGGERS } from '../permitRecords'

/** Why work was stopped. Of several who stopped it, some may only have chosen a reason: its code stands among the words. */
export function StopReason({ reason }: { reason: string }) {
  const { t } = useTranslation('permits')
  const inWords = (part: string) => {
    const chosen = STOP_TRIGGERS.find((trigger) => trigger === part)
    return chosen ? t(`trigger.${chosen}`) : part
  }
  return <TranslatedParts text={reason.split(' · ').map(inWords).join(' · ')} />
}
