/*
 * Shows one corrective action in full and offers the moves its status allows. The moves come from
 * CAPA_TRANSITIONS, so the order of statuses is not decided here. Moving and editing exclude each
 * other: while `isEditing` is set, EditForm is shown and the note and move buttons are hidden.
 * Both ways write through `correctiveActionService`, using the shared `action`, and are given
 * `onChanged` for afterwards.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import {
  CAPA_TRANSITIONS,
  type CorrectiveAction,
  correctiveActionService,
} from '@/registers/correctiveActionService'
import { useAuth } from '@/core/auth'
import { EditorForm } from '@/core/EditorForm'
import { formatShortDate } from '@/core/formatShortDate'
import { RefusalAhead } from '@/core/RefusalAhead'
import { isOwnerOrAdmin } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { useTranslatedText } from '@/core/useTranslatedText'
import { useTyped } from '@/core/useTyped'
import { AttachmentsCard, RecordTimelineCard } from '@/organisation/endingCards'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { sent, textsOf } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { ACTION_FIELDS, CHOSEN } from './actionFields'
import { type ActionChoices, ActionFormFields } from './ActionFormFields'
import { sourceLink } from './sourceLink'

export interface ActionDetailsProps extends ActionChoices {
  /**
   * The action itself, whatever its status. It is not a flag, and it is unrelated to the `done`
   * callback handed to `action.run`.
   */
  done: CorrectiveAction
  /** Whose defect raised it. */
  assetId: string | undefined
  /** Everybody's, by their ids. */
  names: Record<string, string>
  canWrite: boolean
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/**
 * Looked up by the status a button leads to, so a status newly reachable through CAPA_TRANSITIONS
 * needs an entry here too.
 */
const MOVE_VARIANTS = {
  IN_PROGRESS: 'ghost',
  DONE: 'primary',
  VERIFIED: 'primary',
  CANCELLED: 'danger',
} as const

/** All that is known of an action, and where it may go next. */
export function ActionDetails(props: ActionDetailsProps) {
  // What is left in `choices` is `people` and `projects`, which go on to EditForm untouched.
  const { done, assetId, names, canWrite, action, onChanged, ...choices } = props
  const { id, status, completionNote } = done
  const { t, i18n } = useTranslation('assetPages')
  // Kept per action, so a half-written note belongs to that action and not to whichever one is
  // open.
  const [note, changeNote] = useTyped<string>(`corrective action note ${id}`)
  const [isEditing, setEditing] = useState(false)
  const title = useTranslatedText(done.title)
  const source = sourceLink(done, assetId)
  // An empty list hides the note and the edit button as well as the moves. That is the case for
  // somebody who may not write and for a status that leads nowhere.
  const moves = canWrite ? CAPA_TRANSITIONS[status] : []
  // Falls back to '—' both when there is no person and when `names` lacks the id. The creator is
  // passed with a null date.
  const who = (person: string | null, at: string | null) => ({
    name: (person && names[person]) ?? '—',
    date: formatShortDate(at, i18n.language),
  })
  // Returns the click handler for one target status. The key joins id and target, such as 'a1
  // DONE', so just the pressed button shows as loading. A note that was never typed is sent as an
  // empty text.
  const move = (next: (typeof moves)[number]) => () =>
    action.run(`${id} ${next}`, () => correctiveActionService.move(done, next, note ?? ''), {
      failed: t('actionError'),
      // The note is keyed by the action and not by its status. Without this reset, the text
      // written on completing the action would still be in the field when it is to be verified.
      done: () => {
        changeNote(() => null)
        return onChanged()
      },
      reread: onChanged,
    })

  // Completing and cancelling need a note that is not blank; the other moves work without one.
  // Cancelling also asks first, naming the action by its title. The timeline's `reloadKey` is the
  // whole action as JSON, so a change to a field of it gives a new key.
  return (
    <>
      <TranslatedText as="p" text={done.description} />
      <Note>
        <DotLine>
          {t('capa.people.createdBy', who(done.createdBy, null))}
          {done.completedBy && t('capa.people.completedBy', who(done.completedBy, done.completedAt))}
          {done.verifiedBy && t('capa.people.verifiedBy', who(done.verifiedBy, done.verifiedAt))}
        </DotLine>
      </Note>
      {completionNote && (
        <p>
          <strong>{t('capa.whatWasDone')}:</strong> <TranslatedText text={completionNote} />
        </p>
      )}
      {source && (
        <p>
          <Link to={source} state={{ record: done.sourceId }}>
            {t(`capa.openSource.${done.sourceType}`)}
          </Link>
        </p>
      )}
      {isEditing && (
        <EditForm
          done={done}
          action={action}
          onSaved={onChanged}
          onClose={() => setEditing(false)}
          {...choices}
        />
      )}
      <AttachmentsCard folds entity="CORRECTIVE_ACTION" entityId={id} title={t('capa.evidence')} />
      {moves.length > 0 && !isEditing && (
        <>
          <TextField
            name={`note-${id}`}
            label={t(status === 'DONE' ? 'capa.verifyNote' : 'capa.doneNote')}
            value={note ?? ''}
            onChange={({ target }) => changeNote(() => target.value)}
          />
          <ButtonRow areApart>
            {moves.map((next) => (
              <AskingButton
                key={next}
                asks={next === 'CANCELLED' && `${t('capaAction.CANCELLED')}: ${title}`}
                variant={MOVE_VARIANTS[next]}
                disabled={(next === 'DONE' || next === 'CANCELLED') && !note?.trim()}
                loading={action.busy === `${id} ${next}`}
                onClick={move(next)}
              >
                {t(`capaAction.${next}`)}
              </AskingButton>
            ))}
            <Button variant="ghost" onClick={() => setEditing(true)}>
              {t('capa.edit')}
            </Button>
          </ButtonRow>
        </>
      )}
      <RecordTimelineCard type="CORRECTIVE_ACTION" id={id} reloadKey={JSON.stringify(done)} />
    </>
  )
}

/**
 * Naming the keys of ActionChoices instead of listing them lets a choice added there reach this
 * form's props as well.
 */
type EditFormProps = Pick<ActionDetailsProps, 'done' | 'action' | keyof ActionChoices> & {
  onSaved: () => Promise<unknown>
  onClose: () => void
}

function EditForm({ done, people, projects, ...manner }: EditFormProps) {
  const { t } = useTranslation('assetPages')
  const { profile } = useAuth()
  // True for an owner or admin, the creator and the assignee. It decides whether the notice
  // appears above the fields; it does not disable them. Without a profile the search is for an
  // empty text, which matches neither a null nor a real id.
  const mayEdit = isOwnerOrAdmin(profile) || [done.createdBy, done.assignedUserId].includes(profile?.id ?? '')
  // Starts from the action's fields named in ACTION_FIELDS, as texts. Saving passes on the
  // editor's changes, not all its values.
  const editor = useEditor(`action-${done.id}`, done.id, textsOf(ACTION_FIELDS, done), `${done.id}-`)
  return (
    <EditorForm
      {...manner}
      editor={editor}
      saveLabel={t('capa.save')}
      isComplete={editor.values.title.trim() !== ''}
      save={() => correctiveActionService.changeDetails(done.id, sent(editor.changes, CHOSEN))}
      failed={t('actionError')}
    >
      {!mayEdit && (
        <RefusalAhead>ONLY THE CREATOR, THE ASSIGNEE, THE OWNER OR AN ADMIN MAY EDIT IT</RefusalAhead>
      )}
      <ActionFormFields field={editor.field} people={people} projects={projects} />
    </EditorForm>
  )
}
