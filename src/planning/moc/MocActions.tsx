/*
 * Lists the actions of a change with their outcome, assignee and due date, and lets those with the
 * right add another one. The new action lives in local fields until the parent's onAdd takes it. A
 * single button first opens these fields and then sends them, and the parent calls back when they
 * may be emptied and closed.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { outcomeOf } from '@/registers/correctiveActionService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import type { MocAction } from '../mocRepository'

/**
 * Both the empty start of the fields and the type that onAdd receives. Nothing chosen is an empty
 * text here, not null.
 */
const NEW_ACTION = { title: '', assignedUserId: '', dueDate: '' }

interface MocActionsProps {
  actions: MocAction[]
  people: { id: string; name: string }[]
  nameOf: (id: string | null) => string
  mayAdd: boolean
  isBusy: boolean
  /**
   * Gets the values as typed; trimming the title and turning empty texts into null is up to the
   * caller. Calling done clears the fields, so it belongs after a successful save.
   */
  onAdd: (action: typeof NEW_ACTION, done: () => void) => Promise<boolean>
}

/** What has to be done for the change. */
export function MocActions({ actions, people, nameOf, mayAdd, isBusy, onAdd }: MocActionsProps) {
  const { t, i18n } = useTranslation(['moc', 'assets'])
  const { values, change, field } = useFields(NEW_ACTION, 'moc-action-')
  // Starts closed, so the first click on the button shows the fields and sends nothing.
  const [isAdding, setAdding] = useState(false)
  // Cancelled actions count as settled too: one VERIFIED, one CANCELLED and one in another state
  // give the summary 2/3.
  const settled = actions.filter(({ status }) => status === 'VERIFIED' || status === 'CANCELLED').length
  return (
    <Fold title={t('section.actions')} summary={`${settled}/${actions.length}`}>
      {actions.length === 0 && <Note>{t('noActions')}</Note>}
      <Lines>
        {actions.map(({ id, title, assignedUserId, dueDate, ...state }) => (
          <Line
            key={id}
            end={
              <StatusBadge status={outcomeOf(state)}>
                {t(`assets:capaStatus.${outcomeOf(state)}`)}
              </StatusBadge>
            }
          >
            <TranslatedText text={title} />
            <DotLine>
              {assignedUserId && nameOf(assignedUserId)}
              {dueDate && formatShortDate(dueDate, i18n.language)}
            </DotLine>
          </Line>
        ))}
      </Lines>
      {mayAdd && isAdding && (
        <FormGrid columns={3}>
          <TextField {...field('title')} autoFocus label={t('actionTitle')} />
          <SelectField
            {...field('assignedUserId')}
            label={t('actionAssignee')}
            options={optionsOf(people, { none: '—' })}
          />
          <TextField {...field('dueDate')} type="date" label={t('actionDue')} />
        </FormGrid>
      )}
      {mayAdd && (
        <ButtonRow>
          <Button
            sends
            size="sm"
            variant={isAdding ? 'primary' : 'ghost'}
            disabled={isAdding && values.title.trim() === ''}
            loading={isBusy}
            onClick={() => {
              // The button is disabled for a blank title only while the fields are open; otherwise
              // the untouched, empty title would keep them from ever opening.
              if (!isAdding) return setAdding(true)
              // The fields are reset in the callback rather than right after the call, so what was
              // typed stays there if done is not called.
              void onAdd(values, () => {
                change(NEW_ACTION)
                setAdding(false)
              })
            }}
          >
            {t('addAction')}
          </Button>
        </ButtonRow>
      )}
    </Fold>
  )
}
