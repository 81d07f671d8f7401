import { backendService } from '@/core/backendService'
import { now } from '@/core/clock'
import type { UserProfile } from '@/core/currentUserService'
import type { AssistantReply } from './reply'

export interface ActionState {
  status: 'pending' | 'running' | 'done' | 'failed' | 'dismissed'
  /** The page that shows what was done. */
  to?: string
  /** Why it failed. */
  message?: string
}

export interface PanelMessage {
  id: number
  from: 'user' | 'bot'
  /** What a person typed. */
  text?: string
  /** The file that a person gave. */
  fileName?: string
  reply?: AssistantReply
  /** How each of the reply's actions stands. */
  actionStates?: ActionState[]
}

export interface ConversationSummary {
  id: string
  title: string
  updatedAt: string
}

const backend = backendService({ unavailable: 'Service unavailable.' })

const MOST_LISTED = 60
const LONGEST_TITLE = 120

/** What people asked the assistant before, on any device. */
class Conversations {
  /** The latest first. */
  list() {
    return backend.ask<ConversationSummary[]>((client) =>
      client
        .from('safety_assistant_conversations')
        .select('id, title, updatedAt:updated_at')
        .order('updated_at', { ascending: false })
        .limit(MOST_LISTED),
    )
  }

  async load(id: string): Promise<PanelMessage[] | null> {
    const { data } = await backend.ask<{ messages: unknown }[]>((client) =>
      client.from('safety_assistant_conversations').select('messages').eq('id', id).limit(1),
    )
    return data?.[0] ? ((data[0].messages as PanelMessage[] | null) ?? []) : null
  }

  /** Under the id that its panel chose: a later save takes the place of this one. */
  save(
    id: string,
    title: string,
    messages: PanelMessage[],
    owner: Pick<UserProfile, 'id' | 'organizationId'>,
  ) {
    return backend.ask((client) =>
      client.from('safety_assistant_conversations').upsert({
        id,
        title: title.trim().slice(0, LONGEST_TITLE) || '…',
        messages,
        organization_id: owner.organizationId,
        user_id: owner.id,
        updated_at: new Date(now()).toISOString(),
      }),
    )
  }

  delete(id: string) {
    return backend.ask((client) => client.from('safety_assistant_conversations').delete().eq('id', id))
  }
}

export const conversations = new Conversations()
