/*
 * Draws one proposed action with its name, summary and fields, and lets its status decide what
 * else is shown. It keeps no state: a press only calls back to the parent, and the card changes
 * when a new state is handed in. Without a summary or fields, those parts stay empty.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { FailureText } from '@/core/FailureText'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import type { ActionState } from '../conversations'
import type { AgentAction } from '../reply'
import styles from './ActionCard.module.css'
import { describeField } from './describeField'

interface ActionCardProps {
  action: AgentAction
  state: ActionState
  onConfirm: () => void
  onDismiss: () => void
  onOpen: (page: string) => void
}

/** Something that the agent would do, as a person has to see it before it happens. */
export function ActionCard({ action, state, onConfirm, onDismiss, onOpen }: ActionCardProps) {
  const { t } = useTranslation('assistant')
  const { type, summary, fields } = action
  // While "pending", the two buttons show; after that, the text for the status does. A message
  // shows in either case, by itself, which is why the translation gets an empty one. The button
  // that opens the result needs "done", a page in "to", and a type other than "navigate".
  const { status, to } = state
  const name = codeText('assistant', 'agent.task', type)
  return (
    <section className={styles.card} aria-label={name}>
      <b>{name}</b>
      {summary && <p>{summary}</p>}
      <dl>
        {Object.entries(fields ?? {}).map(([field, value]) => (
          <div key={field}>
            <dt>{codeText('assistant', 'agent.field', field)}: </dt>
            <dd>
              <bdi>{describeField(field, value)}</bdi>
            </dd>
          </div>
        ))}
      </dl>
      {status === 'pending' && (
        <ButtonRow>
          {/* An emergency sounds everybody's alarm. */}
          <Button size="sm" variant={type === 'report_emergency' ? 'danger' : 'primary'} onClick={onConfirm}>
            {t('agent.confirm')}
          </Button>
          <Button size="sm" variant="ghost" onClick={onDismiss}>
            {t('agent.notNow')}
          </Button>
        </ButtonRow>
      )}
      <p role="status">
        {status !== 'pending' && t(`agent.${status}`, { message: '' })}
        {state.message && <FailureText>{state.message}</FailureText>}
      </p>
      {status === 'done' && to && type !== 'navigate' && (
        <Button size="sm" variant="ghost" onClick={() => onOpen(to)}>
          {t('agent.open')}
        </Button>
      )}
    </section>
  )
}
