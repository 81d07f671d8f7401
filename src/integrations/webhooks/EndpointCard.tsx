/*
 * Shows one webhook endpoint with its state, its address, the record types it is told of and its
 * recent deliveries. The card calls no service: each change goes out through `onAct`, and the
 * result comes back as a new `endpoint`. Without `onAct` the same card is read-only, with disabled
 * chips, no buttons and no retry on the deliveries. The only state held here is whether the
 * removal is being confirmed.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { CodeBlock } from '@/ui/CodeBlock'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { WebhookEndpoint, WebhookRecordType } from '../webhookRepository'
import { DeliveryLine } from './DeliveryLine'
import { RecordTypeChips } from './RecordTypeChips'
import styles from './webhooks.module.css'

interface EndpointCardProps {
  endpoint: WebhookEndpoint
  /**
   * The record types to choose from, whereas `endpoint.recordTypes` holds those chosen.
   */
  offered: WebhookRecordType[]
  /** Which of these runs; any other has to wait for it. */
  busy: string | null
  /** None for who only looks at it. */
  onAct?: {
    chooseTypes: (recordTypes: WebhookRecordType[]) => void
    /**
     * The test button calls this without an id, the retry button of a delivery with that
     * delivery's id. The test button must keep its arrow function: handed over directly, `test`
     * would get the click event as its `deliveryId`.
     */
    test: (deliveryId?: string) => void
    /**
     * Serves both ways; the button reads pause while the status is ACTIVE and resume otherwise.
     */
    toggle: () => void
    rotateSecret: () => void
    remove: () => void
  }
}

/** A system that is told of events, with what was sent to it. */
export function EndpointCard({ endpoint, offered, busy, onAct }: EndpointCardProps) {
  const { t } = useTranslation(['settings', 'common'])
  // Removing takes two clicks. The first only sets this flag, which swaps the row of buttons for a
  // warning with its own two; the second calls `onAct.remove`. Cancelling brings the row back
  // without calling anything.
  const [isRemoving, setRemoving] = useState(false)
  // The id is part of what `busy` is compared with, so that one value can serve several cards.
  // With 'toggle 7' only the pause button of endpoint 7 shows as loading, while the chips of every
  // card given that value are disabled. Whoever sets `busy` has to use the same words: test,
  // toggle, secret and remove, each followed by a space and the id.
  const { id, name, url, status, recordTypes, delivered24h, failed24h, pending, recent } = endpoint
  return (
    <Card
      title={<bdi>{name}</bdi>}
      summary={
        <StatusBadge status={status === 'ACTIVE' ? 'VALID' : 'CLOSED'}>
          {t(`integrations.status.${status}`)}
        </StatusBadge>
      }
      note={
        <DotLine>
          {t('integrations.last24h', { delivered: delivered24h, failed: failed24h, pending })}
          <bdi>API {endpoint.apiVersion}</bdi>
        </DotLine>
      }
    >
      <div className={styles.parts}>
        <CodeBlock>{url}</CodeBlock>
        <RecordTypeChips
          name={id}
          offered={offered}
          chosen={recordTypes}
          disabled={!onAct || busy !== null}
          onChange={(chosen) => onAct?.chooseTypes(chosen)}
        />
        {onAct && !isRemoving && (
          <ButtonRow>
            <Button size="sm" variant="ghost" loading={busy === `test ${id}`} onClick={() => onAct.test()}>
              {t('integrations.test')}
            </Button>
            <Button size="sm" variant="ghost" loading={busy === `toggle ${id}`} onClick={onAct.toggle}>
              {t(status === 'ACTIVE' ? 'integrations.pause' : 'integrations.resume')}
            </Button>
            <Button size="sm" variant="ghost" loading={busy === `secret ${id}`} onClick={onAct.rotateSecret}>
              {t('integrations.newSecret')}
            </Button>
            <Button size="sm" variant="ghost" onClick={() => setRemoving(true)}>
              {t('integrations.remove')}
            </Button>
          </ButtonRow>
        )}
        {onAct && isRemoving && (
          <>
            <Note>{t('integrations.confirmRemove')}</Note>
            <ButtonRow areApart>
              <Button size="sm" variant="danger" loading={busy === `remove ${id}`} onClick={onAct.remove}>
                {t('integrations.remove')}
              </Button>
              <Button size="sm" variant="ghost" onClick={() => setRemoving(false)}>
                {t('common:cancel')}
              </Button>
            </ButtonRow>
          </>
        )}
        {recent.length > 0 && (
          <Fold title={t('integrations.recent', { count: recent.length })}>
            <Lines>
              {recent.map((delivery) => (
                <DeliveryLine
                  key={delivery.id}
                  delivery={delivery}
                  onRetry={onAct && (() => onAct.test(delivery.id))}
                />
              ))}
            </Lines>
          </Fold>
        )}
      </div>
    </Card>
  )
}
