/*
 * Reads, saves, tests and deactivates the AI provider configurations through the backend. Listing,
 * saving and deactivating are calls with p_ parameters, while the test invokes a function by name.
 * Rows arrive in snake case and leave `listConfigurations` in camel case by way of
 * `toConfiguration`. The class keeps no state, so the single exported instance serves all callers.
 */
import { backendService } from '@/core/backendService'
import type { AiProvider } from './aiProviders'

export type AiProviderScope = 'PERSONAL' | 'ORGANIZATION'

export interface AiProviderConfiguration {
  id: string
  scope: AiProviderScope
  /**
   * A plain string, not `AiProvider`: a stored row may name a provider that the settings do not
   * offer, so a lookup by it can find nothing.
   */
  provider: string
  model: string
  /** The last characters of the key, which itself never leaves the backend. */
  keyDisplayHint: string
  status: 'active' | 'inactive'
  ownerUserId: string | null
  createdBy: string
  createdAt: string
  updatedAt: string
  endpointUrl: string | null
}

/**
 * The row as the backend sends it. A new column has to be added here, in `AiProviderConfiguration`
 * and in `toConfiguration`.
 */
interface ConfigurationRow {
  id: string
  scope: AiProviderScope
  provider: string
  model: string
  key_display_hint: string
  status: 'active' | 'inactive'
  owner_user_id: string | null
  created_by: string
  created_at: string
  updated_at: string
  endpoint_url?: string | null
}

/**
 * An absent `endpoint_url` becomes null, so readers have one empty case to check instead of two.
 */
const toConfiguration = (row: ConfigurationRow): AiProviderConfiguration => ({
  id: row.id,
  scope: row.scope,
  provider: row.provider,
  model: row.model,
  keyDisplayHint: row.key_display_hint,
  status: row.status,
  ownerUserId: row.owner_user_id,
  createdBy: row.created_by,
  createdAt: row.created_at,
  updatedAt: row.updated_at,
  endpointUrl: row.endpoint_url ?? null,
})

export interface ProviderKey {
  scope: AiProviderScope
  provider: AiProvider
  model: string
  apiKey: string
  endpointUrl?: string
}

export interface ConnectionTestReport {
  model: string
  latencyMs: number
  attempts: number
  reply: string
  finishReason?: string | null
}

const backend = backendService({ unavailable: 'AI provider service unavailable.' })

class AiProviderService {
  /**
   * A null answer gives an empty list, so callers can map over the data of a success without a
   * check.
   */
  listConfigurations() {
    return backend.call<ConfigurationRow[] | null, AiProviderConfiguration[]>(
      'list_norva_site_safety_ai_provider_configurations',
      {},
      { gives: (rows) => (rows ?? []).map(toConfiguration) },
    )
  }

  /**
   * Only the address is trimmed: an absent one, '' and '  ' all go out as null. Key and model are
   * sent just as they were given.
   */
  setKey({ scope, provider, model, apiKey, endpointUrl }: ProviderKey) {
    return backend.call<{ configurationId: string; keyDisplayHint: string }>(
      'set_norva_site_safety_ai_provider_key',
      {
        p_scope: scope,
        p_provider: provider,
        p_model: model,
        p_api_key: apiKey,
        p_endpoint_url: endpointUrl?.trim() || null,
      },
      { unconfirmed: 'Unable to save this AI provider key.' },
    )
  }

  /**
   * Sends the configuration's id and no key, so only a configuration that was saved before can be
   * tested.
   */
  testConnection(provider: string, configurationId: string) {
    return backend.invoke<ConnectionTestReport>(
      'ai-risk-assessment',
      { mode: 'test', provider, configurationId },
      { unconfirmed: 'The connection test failed.' },
    )
  }

  /**
   * `gives` drops whatever the backend answers, so a success carries null and the list has to be
   * loaded again to show the change.
   */
  deactivate(configurationId: string) {
    return backend.call(
      'deactivate_norva_site_safety_ai_provider_configuration',
      { p_configuration_id: configurationId },
      { unconfirmed: 'Unable to deactivate this configuration.', gives: () => null },
    )
  }
}

export const aiProviderService = new AiProviderService()
