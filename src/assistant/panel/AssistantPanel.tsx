/*
 * Shows the assistant beside the page and joins the conversation hook to what is drawn: messages
 * or the list of saved conversations, the emergency button and the text box. Questions reach the
 * hook's "ask" from the text box, from a suggestion or from the initial query. The draft, the web
 * choice and the list switch live here, while messages and their actions live in the hook. Closing
 * draws nothing but keeps all of it, as long as the parent leaves the component mounted.
 */
import { History, Paperclip, Sparkles, SquarePen } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'
import { IconButton } from '@/ui/IconButton'
import { Overlay } from '@/ui/Overlay'
import { conversations } from '../conversations'
import { EmergencyButton } from '../EmergencyButton'
import styles from './AssistantPanel.module.css'
import { Composer } from './Composer'
import { ConversationList } from './ConversationList'
import { ReplyBubble } from './ReplyBubble'
import { useConversation } from './useConversation'

const WEB_KEY = 'norva_assistant_web'
/**
 * A window of exactly 640 pixels still counts as narrow.
 */
const NARROW = '(max-width: 640px)'

interface AssistantPanelProps {
  open: boolean
  onClose: () => void
  onEmergency: () => void
  /** Asked when the panel opens with it. */
  initialQuery: string
}

/** Of an answer that is longer than the panel, the beginning shows. */
const showNewest = (message: HTMLElement | null) =>
  message?.scrollIntoView({ block: 'nearest', behavior: 'smooth' })

/** The conversation with the assistant. It stays while the panel is closed. */
export function AssistantPanel({ open, onClose, onEmergency, initialQuery }: AssistantPanelProps) {
  // Whatever an answer names is at hand when it comes.
  const { t } = useTranslation([
    'assistant',
    'common',
    'help',
    'shell',
    'dashboard',
    'permits',
    'policies',
    'limits',
    'hse',
    'hseRegisters',
  ])
  const navigate = useNavigate()
  // Storage is read on the first render only. Anything but "1", also nothing stored, means off.
  const [web, setWeb] = useState(() => readFromDevice(WEB_KEY) === '1')
  const [text, setText] = useState('')
  const [isListShown, setListShown] = useState(false)
  const input = useRef<HTMLTextAreaElement>(null)

  // The width is measured at the moment of opening, so a resized window is judged as it is then.
  // In a wide one the panel stays open next to the new page.
  function handleOpen(page: string) {
    void navigate(page)
    // There the panel would hide the page.
    if (window.matchMedia(NARROW).matches) onClose()
  }
  const conversation = useConversation(web, handleOpen, () => setListShown(false))
  // Two different locks: "isBusy" holds back sending and the initial query, "isSettled" the start
  // of a new conversation.
  const { messages, isBusy, isSettled, conversationId, ask } = conversation

  // What is handed over while an answer is awaited is asked afterwards.
  const handled = useRef('')
  useEffect(() => {
    // A query that comes during an answer is not marked as handled, so the effect asks it once
    // "isBusy" turns false. Without the mark, the same query would be asked again after every
    // answer.
    if (!open || isBusy || !initialQuery || handled.current === initialQuery) return
    handled.current = initialQuery
    ask(initialQuery)
  }, [open, isBusy, initialQuery, ask])

  useEffect(() => {
    // Effects run after the panel is drawn, so the text box is there by now. While closed there is
    // none.
    if (open) input.current?.focus()
  }, [open])

  function handleWeb(isOn: boolean) {
    setWeb(isOn)
    keepOnDevice(WEB_KEY, isOn ? '1' : '0')
  }

  function handleSend() {
    // During an answer the draft stays in the box instead of being lost. Blank text is not sent.
    if (isBusy || !text.trim()) return
    ask(text)
    setText('')
  }

  // The draft goes along as what is asked about the file, and unlike in sending it may be empty.
  function handleAnalyze(id: number) {
    conversation.analyze(id, text)
    setText('')
  }

  function handleNew() {
    conversation.show(null)
    setListShown(false)
  }

  async function handleConversation(id: string) {
    const saved = await conversations.load(id)
    // If nothing was loaded, the list stays open and the current conversation is left as it was.
    if (!saved) return
    conversation.show(id, saved)
    setListShown(false)
  }

  async function handleDelete(id: string) {
    const isGone = await conversation.remove(id)
    // The screen is emptied only when the removal succeeded and concerned the conversation on
    // show. The result goes back to the list, which asked for it.
    if (isGone && id === conversationId) conversation.show(null)
    return isGone
  }

  // This has to stay below all hooks, as React needs the same ones on every render, open or
  // closed.
  if (!open) return null
  return (
    <Overlay label={t('title')} place="side" onClose={onClose}>
      <div className={styles.head}>
        <Sparkles size={20} aria-hidden className={styles.avatar} />
        <div className={styles.titles}>
          <h2>{t('title')}</h2>
          <p>{t('subtitle')}</p>
        </div>
        <IconButton
          label={t('conversations.show')}
          aria-pressed={isListShown}
          onClick={() => setListShown(!isListShown)}
        >
          <History size={20} aria-hidden />
        </IconButton>
        <IconButton label={t('conversations.new')} disabled={!isSettled} onClick={handleNew}>
          <SquarePen size={20} aria-hidden />
        </IconButton>
        <IconButton label={t('common:actions.close')} onClick={onClose}>
          ×
        </IconButton>
      </div>
      {isListShown ? (
        <ConversationList
          currentId={conversationId}
          isSettled={isSettled}
          onNew={handleNew}
          onOpen={(id) => void handleConversation(id)}
          onDelete={handleDelete}
        />
      ) : (
        <div className={styles.messages} role="log" aria-label={t('title')}>
          {messages.length === 0 && <Welcome onAsk={ask} />}
          {messages.map(({ id, text: said, fileName, reply, actionStates }) =>
            reply ? (
              <ReplyBubble
                key={id}
                ref={showNewest}
                reply={reply}
                actionStates={actionStates}
                isBusy={isBusy}
                onAnalyze={() => handleAnalyze(id)}
                onConfirm={(place) => void conversation.confirm(id, place)}
                onDismiss={(place) => conversation.dismiss(id, place)}
                onOpen={handleOpen}
              />
            ) : (
              <p key={id} ref={showNewest} className={styles.said} dir="auto">
                {fileName && <Paperclip size={16} aria-hidden />}
                {said || fileName}
              </p>
            ),
          )}
          {isBusy && (
            <p ref={showNewest} role="status" className={styles.waiting}>
              {t(web ? 'searchingWeb' : 'working')}
            </p>
          )}
        </div>
      )}
      <EmergencyButton onPress={onEmergency} />
      <Composer
        ref={input}
        text={text}
        onText={setText}
        onSend={handleSend}
        onFile={(file) => void conversation.giveFile(file)}
        isBusy={isBusy}
        web={web}
        onWeb={handleWeb}
      />
    </Overlay>
  )
}

/**
 * Stands in for the messages while there are none. A pressed suggestion is asked at once and
 * leaves the draft alone.
 */
function Welcome({ onAsk }: { onAsk: (question: string) => void }) {
  const { t } = useTranslation('assistant')
  // The translation holds a list here, not one text. Each suggestion is its own key, so no two may
  // be alike.
  const suggestions: readonly string[] = t('suggestions', { returnObjects: true })
  return (
    <>
      <p>{t('welcome')}</p>
      <div className={styles.suggestions}>
        {suggestions.map((suggestion) => (
          <button key={suggestion} type="button" onClick={() => onAsk(suggestion)}>
            {suggestion}
          </button>
        ))}
      </div>
    </>
  )
}
