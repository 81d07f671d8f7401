/*
 * Draws one reply from top to bottom: its origin, picture, text, bullets, table, proposed actions,
 * sources, notes and links. What a reply does not have is left out, so one bubble serves a bare
 * sentence as well as a full answer. Nothing is remembered here: presses go up through the
 * callbacks, and what became of an action comes back through actionStates.
 */
import { BrainCircuit } from 'lucide-react'
import type { Ref } from 'react'
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { OutsideLink } from '@/ui/OutsideLink'
import { AI_SETTINGS } from '../ai/aiAvailability'
import type { PanelMessage } from '../conversations'
import type { AssistantReply, WebSource } from '../reply'
import { ActionCard } from './ActionCard'
import { AssistantText } from './AssistantText'
import styles from './ReplyBubble.module.css'

interface ReplyBubbleProps {
  ref: Ref<HTMLDivElement>
  reply: AssistantReply
  /**
   * Runs beside reply.actions: the state at place 1 belongs to the second action. Where no state
   * is found, the card is shown as pending.
   */
  actionStates: PanelMessage['actionStates']
  /**
   * Disables only the button that analyzes a file. The action cards are not given it, and the
   * links stay open to a press.
   */
  isBusy: boolean
  onAnalyze: () => void
  /**
   * The place is the index in reply.actions. Together with the message's id it is how
   * useConversation finds the action again, so the actions must not be filtered or sorted before
   * they are drawn.
   */
  onConfirm: (place: number) => void
  onDismiss: (place: number) => void
  onOpen: (page: string) => void
}

/** What the assistant said, with where it comes from and what can be done next. */
export function ReplyBubble({
  ref,
  reply,
  actionStates,
  isBusy,
  onAnalyze,
  onConfirm,
  onDismiss,
  onOpen,
}: ReplyBubbleProps) {
  const { t } = useTranslation('assistant')
  // The defaults let every list below be measured and mapped without a check. They stand in for
  // undefined only, not for null.
  const {
    bullets = [],
    sources = [],
    webSources = [],
    officialSources = [],
    actions = [],
    links = [],
  } = reply
  // React would write a false data attribute as the word "false", which a selector for the bare
  // attribute would still match. With undefined the attribute is left out.
  return (
    <div ref={ref} className={styles.bubble} data-needs-ai={reply.needsAi || undefined}>
      <Origin reply={reply} />
      {reply.image && <img src={reply.image} alt="" className={styles.image} />}
      <p className={styles.text}>
        {reply.isFailure ? <FailureText>{reply.text}</FailureText> : <AssistantText text={reply.text} />}
      </p>
      {bullets.length > 0 && (
        <ul className={styles.text}>
          {bullets.map((bullet) => (
            <li key={bullet}>
              <AssistantText text={bullet} />
            </li>
          ))}
        </ul>
      )}
      {reply.table && <Preview {...reply.table} />}
      {actions.map((action, place) => (
        <ActionCard
          // They keep their order, and two may be alike.
          // oxlint-disable-next-line react/no-array-index-key
          key={place}
          action={action}
          state={actionStates?.[place] ?? { status: 'pending' }}
          onConfirm={() => onConfirm(place)}
          onDismiss={() => onDismiss(place)}
          onOpen={onOpen}
        />
      ))}
      {sources.length > 0 && (
        <div className={styles.sources}>
          <b>{t('sourcesTitle')}</b>
          <ul>
            {sources.map((source) => (
              <li key={source}>{source}</li>
            ))}
          </ul>
        </div>
      )}
      <Pages title={t('webSourcesTitle')} pages={webSources} />
      <Pages title={t('officialSourcesTitle')} pages={officialSources} />
      {reply.aiDraft && <p className={styles.draft}>{t('aiDraft')}</p>}
      {reply.note && <p className={styles.note}>{reply.note}</p>}
      {reply.analyzeFile && (
        <Button size="sm" disabled={isBusy} onClick={onAnalyze}>
          {t('analyzeButton')}
        </Button>
      )}
      {links.length > 0 && (
        <ButtonRow>
          {links.map((page) => (
            <Button
              key={`${page.to} ${page.label}`}
              size="sm"
              variant="ghost"
              onClick={() => onOpen(page.to)}
            >
              {page.to === AI_SETTINGS && <BrainCircuit size={16} aria-hidden />}
              {page.label}
            </Button>
          ))}
        </ButtonRow>
      )}
    </div>
  )
}

/** From which side an answer comes, and how sure it is. */
function Origin({ reply: { route, isUnchecked, confidence, provider } }: { reply: AssistantReply }) {
  const { t } = useTranslation('assistant')
  // A reply without a route has no origin to tell, such as the bare text that useConversation
  // gives when an answer fails.
  if (!route) return null
  // Stays undefined without a confidence, and the filter below then drops it. With a route and a
  // provider but no confidence, the line has two parts and one dot between them.
  const sure = confidence && `${t('confidence.label')}: ${t(`confidence.${confidence}`)}`
  return (
    <p className={styles.origin} data-route={route}>
      {[t(isUnchecked ? 'unchecked' : `route.${route}`), sure, provider].filter(Boolean).join(' · ')}
    </p>
  )
}

function Pages({ title, pages }: { title: string; pages: WebSource[] }) {
  // ReplyBubble hands over both lists unasked, so the title has to disappear here together with an
  // empty list.
  if (pages.length === 0) return null
  return (
    <div className={styles.sources}>
      <b>{title}</b>
      <ul>
        {pages.map((page) => (
          <li key={page.url}>
            <OutsideLink address={page.url}>{page.title || page.url}</OutsideLink>
          </li>
        ))}
      </ul>
    </div>
  )
}

/**
 * The caller draws this only where there is a table, hence the type without undefined. Headers and
 * cells may repeat, so their places are the keys. That holds because the rows are never sorted
 * here.
 */
function Preview({ headers, rows }: NonNullable<AssistantReply['table']>) {
  const { t } = useTranslation('assistant')
  return (
    <div className={styles.preview}>
      <b>{t('previewTitle')}</b>
      <table>
        <thead>
          <tr>
            {headers.map((header, place) => (
              // oxlint-disable-next-line react/no-array-index-key
              <th key={place} scope="col">
                {header}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row, line) => (
            // oxlint-disable-next-line react/no-array-index-key
            <tr key={line}>
              {row.map((cell, place) => (
                // oxlint-disable-next-line react/no-array-index-key
                <td key={place}>{cell}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  )
}
