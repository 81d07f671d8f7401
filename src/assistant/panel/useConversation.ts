/*
 * Holds the messages on the screen and runs what a person starts from them: questions, files,
 * analyses and proposed actions. A question or a file adds a user message, then awaitReply waits
 * for the answer and adds it as a bot message with a pending state for each action. Refs hold what
 * must be known at once, before the next render: whether a reply is awaited, which actions were
 * confirmed and which files may still be analyzed. The messages also go to useSaving, which stores
 * them after a reply.
 */
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { analyzeFileWithAi } from '../ai/agentTurn'
import { runAgentAction } from '../ai/runAgentAction'
import type { ActionState, PanelMessage } from '../conversations'
import { replyToFile } from '../files/replyToFile'
import type { AssistantContext, AssistantReply, AssistantTurn } from '../reply'
import { askAssistant } from '../router/askAssistant'
import { useSaving } from './useSaving'

const MOST_TURNS = 10

/**
 * Turns the messages into what a model is told of the past. A user message with only a file has no
 * text and is dropped before the cut, so it uses up none of the ten turns.
 */
const historyOf = (messages: PanelMessage[]): AssistantTurn[] =>
  messages
    .flatMap(({ from, text, reply }): AssistantTurn[] => {
      const said = from === 'user' ? text : reply?.text
      return said ? [{ role: from === 'user' ? 'user' : 'assistant', text: said }] : []
    })
    .slice(-MOST_TURNS)

/** Nobody hears the end of what runs while the page is closed. */
const afterInterruption = (messages: PanelMessage[], message: string): PanelMessage[] =>
  messages.map((one) => ({
    ...one,
    actionStates: one.actionStates?.map((state) =>
      state.status === 'running' ? { status: 'failed', message } : state,
    ),
  }))

/** The conversation on the screen, and what a person may ask, give and confirm in it. */
export function useConversation(web: boolean, onOpen: (page: string) => void, onAsked: () => void) {
  const { t } = useTranslation('assistant')
  const { profile } = useAuth()
  const [messages, setMessages] = useState<PanelMessage[]>([])
  const [isBusy, setBusy] = useState(false)
  // A second press can come before the first one shows.
  const isAwaiting = useRef(false)
  // Holds "id place" of each action that was started, as "4 0" for the first action of message 4,
  // so that a second press does not run it again.
  const confirmed = useRef(new Set<string>())
  const files = useRef(new Map<number, File>())
  const lastId = useRef(0)
  const { conversationId, setConversationId, remove } = useSaving(messages, isBusy)
  usePicturesUntilLeft(messages)

  function add(message: Omit<PanelMessage, 'id'>) {
    const id = ++lastId.current
    setMessages((before) => [...before, { id, ...message }])
    return id
  }

  const change = (id: number, changes: (message: PanelMessage) => Partial<PanelMessage>) =>
    setMessages((before) => before.map((one) => (one.id === id ? { ...one, ...changes(one) } : one)))

  /** One reply is awaited at a time. Answers its id. */
  async function awaitReply(answer: () => Promise<AssistantReply>) {
    onAsked()
    isAwaiting.current = true
    setBusy(true)
    // A failure becomes a reply too, so the lines that end the waiting are always reached.
    const reply = await answer().catch((): AssistantReply => ({ text: t('dataError') }))
    const actionStates = reply.actions?.map((): ActionState => ({ status: 'pending' }))
    const id = add({ from: 'bot', reply, actionStates })
    isAwaiting.current = false
    setBusy(false)
    if (reply.navigateTo) onOpen(reply.navigateTo)
    return id
  }

  // Reads the messages of the current render. A question that was just added is therefore not in
  // the history, and goes to the assistant beside it.
  const contextNow = (): AssistantContext => ({
    history: historyOf(messages),
    web,
    userName: profile?.fullName,
    userId: profile?.id,
  })

  function ask(text: string) {
    const question = text.trim()
    if (!question || isAwaiting.current) return
    add({ from: 'user', text: question })
    void awaitReply(() => askAssistant(question, contextNow()))
  }

  async function giveFile(file: File) {
    if (isAwaiting.current) return
    add({ from: 'user', fileName: file.name })
    // The file is kept under the id of the reply, not of the user's message, because the button to
    // analyze it stands in the reply.
    files.current.set(await awaitReply(() => replyToFile(file)), file)
  }

  function analyze(id: number, question: string) {
    const file = files.current.get(id)
    if (!file || isAwaiting.current) return
    files.current.delete(id)
    change(id, ({ reply }) => ({ reply: { ...reply!, analyzeFile: false } }))
    void awaitReply(() => analyzeFileWithAi(file, question, contextNow()))
  }

  // with() copies the array and throws for a place outside it, so the place must belong to an
  // action that has a state.
  const setActionState = (id: number, place: number, state: ActionState) =>
    change(id, ({ actionStates = [] }) => ({ actionStates: actionStates.with(place, state) }))

  async function confirm(id: number, place: number) {
    const action = messages.find((message) => message.id === id)?.reply?.actions?.[place]
    const key = `${id} ${place}`
    if (!action || confirmed.current.has(key)) return
    confirmed.current.add(key)
    setActionState(id, place, { status: 'running' })
    const { success, data, message } = await runAgentAction(action)
    setActionState(id, place, success ? { status: 'done', to: data } : { status: 'failed', message })
    if (success && action.type === 'navigate') onOpen(data)
  }

  /** Shows a saved conversation, or an empty one. */
  function show(id: string | null, saved: PanelMessage[] = []) {
    files.current.clear()
    confirmed.current.clear()
    // Ids only grow. After saved messages up to 6 the next is 7, but if 9 was already given it is
    // 10, so an id is not used twice.
    lastId.current = Math.max(lastId.current, ...saved.map((message) => message.id))
    setConversationId(id ?? crypto.randomUUID())
    setMessages(afterInterruption(saved, t('agent.interrupted')))
  }

  const isRunning = messages.some(({ actionStates }) =>
    actionStates?.some(({ status }) => status === 'running'),
  )
  return {
    messages,
    isBusy,
    conversationId,
    /** Until then another conversation would get what belongs to this one. */
    isSettled: !isBusy && !isRunning,
    ask,
    giveFile,
    analyze,
    confirm,
    dismiss: (id: number, place: number) => setActionState(id, place, { status: 'dismissed' }),
    show,
    remove,
  }
}

/** A picture's address takes memory until it is given back. */
function usePicturesUntilLeft(messages: PanelMessage[]) {
  const pictures = useRef(new Set<string>())
  useEffect(() => {
    const shown = new Set(messages.flatMap(({ reply }) => reply?.image ?? []))
    // Compares the last pictures with those still in the messages, and gives back the addresses
    // that are gone.
    for (const address of pictures.current) if (!shown.has(address)) URL.revokeObjectURL(address)
    pictures.current = shown
  }, [messages])
}
