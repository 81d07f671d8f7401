import { backendService, nothing } from '@/core/backendService'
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

  save(id: string, title: string, messages: PanelMessage[]) {
    return backend.call(
      'save_norva_site_safety_conversation',
      { p_id: id, p_title: title.trim().slice(0, LONGEST_TITLE), p_messages: messages },
      { gives: nothing },
    )
  }

  delete(id: string) {
    return backend.call('delete_norva_site_safety_conversation', { p_id: id }, { gives: nothing })
  }
}

export const conversations = new Conversations()
