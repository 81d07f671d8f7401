/*
 * Lists the webhook endpoints and lets the organisation's owner add, change, test and remove them;
 * others get the same cards without actions. One `useAction` serves the page, so its error appears
 * at the top and its busy key reaches the cards and the form. Changes are followed by a reload,
 * which makes the loaded list the single source for what is shown. A secret from a new endpoint or
 * a rotation takes a separate path into the page's state.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { CodeBlock } from '@/ui/CodeBlock'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { CONTRACT_EXAMPLE } from './webhooks/contractExample'
import { EndpointCard } from './webhooks/EndpointCard'
import { NewEndpointForm } from './webhooks/NewEndpointForm'
import styles from './webhooks/webhooks.module.css'
import { webhookRepository, type WebhookEndpoint } from './webhookRepository'

/** The organisation's other systems, which are told what becomes of records. */
export function IntegrationsPage() {
  const { t } = useTranslation(['settings', 'common'])
  // A profile that is not there counts as no owner, so the actions stay hidden until it is known.
  const isOwner = useAuth().profile?.isOwner ?? false
  const webhooks = useLoaded(() => webhookRepository.listWebhooks())
  const action = useAction()
  const [isAdding, setAdding] = useState(false)
  // Held in this page's state alone until the button in the notice is pressed. A further secret
  // takes the place of the one shown.
  const [signing, setSigning] = useState<{ name: string; secret: string } | null>(null)
  const { recordTypes = [], endpoints = [] } = webhooks.value ?? {}

  // Serves both the form for new endpoints and the rotation. Without a secret it leaves a notice
  // that is already open as it is. The reload is returned so that the caller can wait for it.
  function showSecret(name: string, secret: string | null) {
    if (secret) setSigning({ name, secret })
    return webhooks.reload()
  }

  // Builds the actions of one endpoint. The keys join the action and the id, such as `toggle 7`,
  // so that a card can tell its own run from that of another endpoint and one button from the
  // next.
  function actionsFor({ id, name, status }: WebhookEndpoint) {
    const run = (key: string, operation: () => Promise<ServiceResult<unknown>>) =>
      void action.run(`${key} ${id}`, operation, { failed: t('common:genericError'), done: webhooks.reload })
    return {
      chooseTypes: (chosen: WebhookEndpoint['recordTypes']) =>
        run('types', () => webhookRepository.saveWebhook(id, { recordTypes: chosen })),
      test: (deliveryId?: string) => run('test', () => webhookRepository.testWebhook(id, deliveryId)),
      // Whatever is not ACTIVE becomes ACTIVE, not just what is PAUSED.
      toggle: () =>
        run('toggle', () =>
          webhookRepository.saveWebhook(id, { status: status === 'ACTIVE' ? 'PAUSED' : 'ACTIVE' }),
        ),
      // Does not use `run`, because that ends in a plain reload, and here the answer holds the new
      // secret, which has to be shown first.
      rotateSecret: () =>
        void action.run(`secret ${id}`, () => webhookRepository.saveWebhook(id, { rotateSecret: true }), {
          failed: t('common:genericError'),
          done: ({ secret }) => showSecret(name, secret),
        }),
      remove: () => run('remove', () => webhookRepository.deleteWebhook(id)),
    }
  }

  // The note about having no endpoints waits for `webhooks.value`: `endpoints` is an empty list
  // while loading and after a failure too, and would otherwise claim that there are none.
  return (
    <PageLayout title={t('integrations.title')} subtitle={t('integrations.subtitle')}>
      <ErrorMessage>{action.error || webhooks.failure}</ErrorMessage>
      <Card note={t('integrations.contract')}>
        <div className={styles.parts}>
          <CodeBlock>{CONTRACT_EXAMPLE}</CodeBlock>
          {!isOwner && <Note>{t('integrations.ownerOnly')}</Note>}
          {isOwner && !isAdding && (
            <ButtonRow>
              <Button onClick={() => setAdding(true)}>
                <Plus size={16} aria-hidden />
                {t('integrations.add')}
              </Button>
            </ButtonRow>
          )}
          {isAdding && (
            <NewEndpointForm
              offered={recordTypes}
              action={action}
              onSaved={showSecret}
              onClose={() => setAdding(false)}
            />
          )}
          {signing && (
            <Notice tone="warning" title={t('integrations.secretFor', { name: signing.name })}>
              {t('integrations.secretHint')}
              <CodeBlock>{signing.secret}</CodeBlock>
              <ButtonRow>
                <Button variant="ghost" size="sm" onClick={() => setSigning(null)}>
                  {t('integrations.secretSaved')}
                </Button>
              </ButtonRow>
            </Notice>
          )}
        </div>
      </Card>
      {webhooks.value && endpoints.length === 0 && (
        <Card>
          <Note>{t('integrations.none')}</Note>
        </Card>
      )}
      {endpoints.map((endpoint) => (
        <EndpointCard
          key={endpoint.id}
          endpoint={endpoint}
          offered={recordTypes}
          busy={action.busy}
          onAct={isOwner ? actionsFor(endpoint) : undefined}
        />
      ))}
    </PageLayout>
  )
}
