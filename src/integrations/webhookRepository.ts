import { backendService } from '@/core/backendService'
import type { ServiceResult } from '@/core/serviceResult'

export const WEBHOOK_RECORD_TYPES = [
  'PERMIT',
  'INCIDENT',
  'MOC',
  'EMERGENCY',
  'METHOD_STATEMENT',
  'RISK_ASSESSMENT',
  'INSPECTION',
  'CONTRACTOR',
  'CRITICAL_CONTROL',
  'ISOLATION_PLAN',
  'LIFT_PLAN',
  'WORKER_REPORT',
  'ASSURANCE_CHECK',
] as const
export type WebhookRecordType = (typeof WEBHOOK_RECORD_TYPES)[number]

export interface WebhookDeliveryRecord {
  id: string
  createdAt: string
  /** Such as PERMIT.SUSPENDED. */
  eventType: string
  attempts: number
  responseStatus: number | null
  lastError: string | null
  status: 'PENDING' | 'IN_FLIGHT' | 'DELIVERED' | 'FAILED'
}

/** An address of another system that is told what becomes of records. */
export interface WebhookEndpoint {
  id: string
  name: string
  url: string
  status: 'ACTIVE' | 'PAUSED'
  recordTypes: WebhookRecordType[]
  delivered24h: number
  failed24h: number
  pending: number
  apiVersion: string
  recent: WebhookDeliveryRecord[]
}

interface WebhookFields extends Partial<Pick<WebhookEndpoint, 'name' | 'url' | 'status' | 'recordTypes'>> {
  rotateSecret?: true
}

const backend = backendService({ unavailable: 'Service unavailable.' })

class WebhookRepository {
  listWebhooks() {
    return backend.call<{ recordTypes: WebhookRecordType[]; endpoints: WebhookEndpoint[] }>(
      'list_norva_site_safety_webhooks',
    )
  }

  /** Changes only the given fields. A new address, or one that gets a new secret, answers with it, and never again. */
  saveWebhook(id: string | null, fields: WebhookFields) {
    return backend.callOnce<{ secret: string | null }>('save_norva_site_safety_webhook', {
      p_id: id,
      p_fields: fields,
    })
  }

  deleteWebhook(id: string) {
    return backend.act('delete_norva_site_safety_webhook', { p_id: id })
  }

  /** Sends an event that means nothing, or once more a delivery that failed. */
  async testWebhook(id: string, deliveryId: string | null = null): Promise<ServiceResult> {
    const left = await backend.act('test_norva_site_safety_webhook', {
      p_id: id,
      p_retry_delivery_id: deliveryId,
    })
    // Otherwise it would leave with the next minute, and whoever waits for it would see nothing.
    if (left.success) await backend.invoke('deliver-webhooks', {})
    return left
  }
}

export const webhookRepository = new WebhookRepository()
