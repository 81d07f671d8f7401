import { useCallback, useEffect, useRef, useState } from 'react'
import { useAuth } from '@/core/auth'
import { conversations, type PanelMessage } from '../conversations'

/** Without what belongs to this visit only. */
const asSaved = (messages: PanelMessage[]): PanelMessage[] =>
  messages.map(({ reply, ...message }) => ({
    ...message,
    ...(reply && { reply: { ...reply, image: undefined, analyzeFile: undefined } }),
  }))

const titleOf = (messages: PanelMessage[]) => {
  const first = messages.find(({ from, text, fileName }) => from === 'user' && (text || fileName))
  return first?.text || first?.fileName || '…'
}

/** Keeps the conversation after every reply: one save after another, and of those that wait only the newest. */
export function useSaving(messages: PanelMessage[], isBusy: boolean) {
  const { profile } = useAuth()
  const [conversationId, setConversationId] = useState<string>(() => crypto.randomUUID())
  const queue = useRef<Promise<unknown>>(Promise.resolve())
  const newest = useRef(new Map<string, PanelMessage[]>())

  const isAnswered = !isBusy && messages.at(-1)?.from === 'bot'
  useEffect(() => {
    if (!isAnswered || !profile) return
    newest.current.set(conversationId, messages)
    queue.current = queue.current.then(() => {
      if (newest.current.get(conversationId) !== messages) return null
      return conversations.save(conversationId, titleOf(messages), asSaved(messages), profile)
    })
  }, [isAnswered, profile, conversationId, messages])

  /** Nothing that waits to be saved brings it back. */
  const remove = useCallback(async (id: string) => {
    newest.current.delete(id)
    const removed = queue.current.then(() => conversations.delete(id))
    queue.current = removed
    return (await removed).success
  }, [])

  return { conversationId, setConversationId, remove }
}
