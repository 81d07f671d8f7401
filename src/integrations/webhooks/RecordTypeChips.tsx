/*
 * Shows one chip per offered record type and turns each toggle into a complete new selection. That
 * selection is filtered from `offered`, so it keeps that order.
 */
import { useTranslation } from 'react-i18next'
import { Chips } from '@/ui/Chips'
import type { WebhookRecordType } from '../webhookRepository'

interface RecordTypeChipsProps {
  name: string
  offered: WebhookRecordType[]
  chosen: WebhookRecordType[]
  disabled?: boolean
  /**
   * Gets the whole selection: with A, B, C offered and C chosen, toggling A gives A, C.
   */
  onChange: (chosen: WebhookRecordType[]) => void
}

/** Which records' events go to an address. */
export function RecordTypeChips({ name, offered, chosen, disabled, onChange }: RecordTypeChipsProps) {
  const { t } = useTranslation('settings')
  return (
    <Chips
      name={name}
      label={t('integrations.events')}
      options={offered.map((type) => ({ value: type, label: t(`integrations.types.${type}`) }))}
      chosen={chosen}
      disabled={disabled}
      onToggle={(toggled) => onChange(offered.filter((type) => chosen.includes(type) !== (type === toggled)))}
    />
  )
}
