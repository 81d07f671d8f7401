/*
 * Draws the row where a message is written: a file picker, a switch for the web, the text area and
 * the send button. It keeps none of the message itself: what is typed goes up through onText and
 * comes back as text, and the web switch works alike through onWeb and web. Enter and the send
 * button both end in onSend, which takes nothing, so the parent sends the text that it already
 * holds.
 */
import { Globe, Paperclip, SendHorizontal } from 'lucide-react'
import { useRef, type ChangeEvent, type KeyboardEvent, type Ref } from 'react'
import { useTranslation } from 'react-i18next'
import { IconButton } from '@/ui/IconButton'
import styles from './Composer.module.css'

interface ComposerProps {
  ref: Ref<HTMLTextAreaElement>
  text: string
  onText: (text: string) => void
  onSend: () => void
  onFile: (file: File) => void
  isBusy: boolean
  web: boolean
  onWeb: (isOn: boolean) => void
}

/** Where people write, with what they give beside their words. */
export function Composer({ ref, text, onText, onSend, onFile, isBusy, web, onWeb }: ComposerProps) {
  const { t } = useTranslation('assistant')
  const picker = useRef<HTMLInputElement>(null)

  // Shift+Enter is left to the browser, which breaks the line. Enter does not look at isBusy or at
  // blank text as the send button does, so onSend is also called then.
  function handleKey(event: KeyboardEvent) {
    // While a word is composed, Enter ends the word.
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
    // Otherwise the browser would put a line break into the text as it is sent.
    event.preventDefault()
    onSend()
  }

  function handleFile({ target }: ChangeEvent<HTMLInputElement>) {
    // Taken before the value is emptied, because emptying it also empties target.files.
    const file = target.files?.[0]
    // The same file can be chosen again.
    target.value = ''
    if (file) onFile(file)
  }

  return (
    <div className={styles.composer}>
      <input
        ref={picker}
        type="file"
        hidden
        accept=".xlsx,.csv,text/csv,image/*,.pdf,.docx,.txt,.md"
        onChange={handleFile}
      />
      <IconButton label={t('attach')} disabled={isBusy} onClick={() => picker.current?.click()}>
        <Paperclip size={20} aria-hidden />
      </IconButton>
      <IconButton
        label={t(web ? 'webOn' : 'webOff')}
        aria-pressed={web}
        className={web ? styles.on : undefined}
        onClick={() => onWeb(!web)}
      >
        <Globe size={20} aria-hidden />
      </IconButton>
      <textarea
        ref={ref}
        rows={1}
        // Without words it would lay its hint out from the left.
        dir={text ? 'auto' : undefined}
        enterKeyHint="send"
        aria-label={t('placeholder')}
        placeholder={t('placeholder')}
        value={text}
        onChange={({ target }) => onText(target.value)}
        onKeyDown={handleKey}
      />
      <IconButton
        label={t('send')}
        className={styles.send}
        disabled={isBusy || !text.trim()}
        onClick={onSend}
      >
        <SendHorizontal size={20} aria-hidden />
      </IconButton>
    </div>
  )
}
