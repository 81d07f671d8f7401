/*
 * Shows one delivery to a webhook: when it was made, which event it carried, how often it was
 * tried, and the response status and error if there are any. It holds no state and sends nothing
 * itself. The retry button needs both a FAILED status and an `onRetry` from the caller.
 */
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { formatMoment } from '@/core/formatMoment'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import type { WebhookDeliveryRecord } from '../webhookRepository'

/**
 * Maps delivery states to the badge's own set of styles. PENDING and IN_FLIGHT look alike, but the
 * text beside them is translated from the real status and still tells them apart.
 */
const BADGES = { PENDING: 'PENDING', IN_FLIGHT: 'PENDING', DELIVERED: 'VALID', FAILED: 'EXPIRED' }

interface DeliveryLineProps {
  delivery: WebhookDeliveryRecord
  /** None for who may not send it again. */
  onRetry?: () => void
}

export function DeliveryLine({ delivery, onRetry }: DeliveryLineProps) {
  const { t, i18n } = useTranslation('settings')
  const { createdAt, eventType, attempts, responseStatus, lastError, status } = delivery
  return (
    <Line
      end={
        <>
          <StatusBadge status={BADGES[status]}>{t(`integrations.delivery.${status}`)}</StatusBadge>
          {onRetry && status === 'FAILED' && (
            <Button size="sm" variant="ghost" onClick={onRetry}>
              {t('integrations.retry')}
            </Button>
          )}
        </>
      }
    >
      <DotLine>
        {formatMoment(createdAt, i18n.language)}
        <bdi>{eventType}</bdi>
        {t('integrations.attempts', { count: attempts })}
        {responseStatus && <bdi>HTTP {responseStatus}</bdi>}
        {lastError && <FailureText>{lastError}</FailureText>}
      </DotLine>
    </Line>
  )
}
