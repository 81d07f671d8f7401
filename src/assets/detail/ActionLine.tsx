/*
 * Shows one corrective action of a defect with a button for each move that CAPA_TRANSITIONS allows
 * from its status. An ordinary move is sent at once; a final one first opens EndForm, which
 * collects a note. Both paths send the move through correctiveActionService and reload the asset
 * after success. They share the action state passed in by the card, whose busy key tells which
 * button is loading.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import { formatShortDate } from '@/core/formatShortDate'
import { OVERTAKEN } from '@/core/serviceResult'
import { TranslatedText } from '@/core/TranslatedText'
import { useEditor } from '@/core/useEditor'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import {
  CAPA_TRANSITIONS,
  correctiveActionService,
  type CorrectiveAction,
  outcomeOf,
} from '@/registers/correctiveActionService'
import { nameIn } from './assetFile'
import type { AssetCardProps } from './LoadedAsset'

/** With these an action ends for good, so one press must not be enough. */
const LAST_MOVES = ['VERIFIED', 'CANCELLED'] as const
type LastMove = (typeof LAST_MOVES)[number]

/**
 * Besides testing the move, this narrows its type, so handleMove can pass it to setEnding without
 * a cast.
 */
const isLast = (move: string): move is LastMove => LAST_MOVES.some((last) => last === move)

interface ActionLineProps extends AssetCardProps {
  done: CorrectiveAction
}

/** Says why an action is given up, or what was seen of its result. */
function EndForm({
  done,
  move,
  onClose,
  ...card
}: ActionLineProps & { move: LastMove; onClose: () => void }) {
  // Only giving up an action demands a note; verifying may be saved without one.
  const { t } = useTranslation('assetPages')
  // The page behind the form loads anew by itself.
  const [read] = useState(done)
  // The key holds both the move and the action's id, so the forms for cancelling and verifying the
  // same action have different keys.
  const editor = useEditor(`${move}-${done.id}`, null, { endNote: '' })
  // Trimmed, so a reason made of spaces alone does not make the form complete.
  const note = editor.values.endNote.trim()
  return (
    <EditorForm
      action={card.action}
      editor={editor}
      isComplete={move === 'VERIFIED' || note !== ''}
      saveLabel={t(`capaEnd.${move}`)}
      save={async () => {
        // Sends the action as it stood when the form opened, not the latest props. useState keeps
        // its first value, so a reload behind the form cannot swap in a state that the user has
        // not seen.
        const sent = await correctiveActionService.move(read, move, note)
        // Somebody else was quicker, so the form rests on an old state. The asset is reloaded
        // before the form closes, and the line then offers the moves of the new status.
        if (sent.code === OVERTAKEN) {
          await card.reload()
          onClose()
        }
        return sent
      }}
      failed={t('actionError')}
      onSaved={card.reload}
      onClose={onClose}
    >
      <TextField
        {...editor.field('endNote')}
        label={t(move === 'VERIFIED' ? 'inspection.itemNotes' : 'detail.reason')}
        required={move === 'CANCELLED'}
      />
    </EditorForm>
  )
}

/** What is done about a defect, with the moves that are open to it. */
export function ActionLine(props: ActionLineProps) {
  const { file, action: running, reload, done } = props
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  // Null means that no form is open. While a move is set, the buttons are hidden, so no second
  // move can be started beside the form.
  const [ending, setEnding] = useState<LastMove | null>(null)
  const { id, title, status, assignedUserId, dueDate } = done
  const outcome = outcomeOf(done)
  // The key joins id and move, and the button compares busy with the same text. Change both
  // together, or the loading mark no longer appears.
  const handleMove = (next: CorrectiveAction['status']) =>
    isLast(next)
      ? setEnding(next)
      : running.run(`${id} ${next}`, () => correctiveActionService.move(done, next), {
          failed: t('actionError'),
          done: reload,
        })
  return (
    <Line
      end={
        !ending &&
        CAPA_TRANSITIONS[status].map((next) => (
          <Button
            key={next}
            size="xs"
            variant="ghost"
            loading={running.busy === `${id} ${next}`}
            onClick={() => void handleMove(next)}
          >
            {t(`capaAction.${next}`)}
          </Button>
        ))
      }
    >
      {t('detail.capa')}:{' '}
      <strong>
        <TranslatedText text={title} />
      </strong>
      <DotLine>
        <StatusBadge status={outcome}>{t(`assets:capaStatus.${outcome}`)}</StatusBadge>
        {nameIn(file.people)(assignedUserId)}
        {dueDate && formatShortDate(dueDate, i18n.language)}
      </DotLine>
      {ending && <EndForm {...props} move={ending} onClose={() => setEnding(null)} />}
    </Line>
  )
}
