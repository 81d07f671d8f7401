/*
 * Collects the answers of one shift inspection, has it signed and records it. Everything typed or
 * chosen lives in a draft of useEditor, except the signature, which useSignature holds. The save
 * button runs `save` through the parent's action: it demands all answers first, then the
 * signature, and only then builds the record. Both a finished save and the cancel button leave
 * through `end`, which drops the draft, so a failed save keeps what was answered.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { now } from '@/core/clock'
import { fail } from '@/core/serviceResult'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import { todayIsoDate, useOrgLists } from '@/organisation/useOrgLists'
import { useSignature } from '@/organisation/useSignature'
import { ActionBar } from '@/ui/ActionBar'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Choice } from '@/ui/Choice'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { Question, Questions } from '@/ui/Question'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import {
  SHIFT_ANSWERS,
  SHIFT_CHECKLIST_ITEMS,
  SHIFTS,
  type ShiftAnswer,
  type ShiftItemKey,
} from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'
import { defaultShiftForHour } from './defaultShiftForHour'

/**
 * The one source for the order of the questions, their numbers, the total in the action bar and
 * the items that are saved. A new entry in the checklist thus becomes a required question by
 * itself.
 */
const KEYS = Object.keys(SHIFT_CHECKLIST_ITEMS) as ShiftItemKey[]

interface InspectionFormProps {
  /**
   * Its `busy` is compared with `shift`, the name under which the save runs.
   */
  action: ReturnType<typeof useAction>
  /**
   * Runs after the form has been closed.
   */
  onSaved: () => Promise<void>
  onClose: () => void
}

/** The checklist that somebody walks the site with. What is answered outlives a reload. */
export function InspectionForm({ action, onSaved, onClose }: InspectionFormProps) {
  const { t } = useTranslation(['hseRegisters', 'common'])
  const { profile } = useAuth()
  const { projects, sites } = useOrgLists()
  // Taken once, when the form opens. Read anew on each render, the key of the draft would change
  // at 14:00, at 22:00 or at midnight, in the middle of a walk. Opened at 13:50, the form keeps
  // the MORNING draft; opened at 14:05, it looks for the EVENING one. Changing the date or shift
  // in the form does not move the draft either.
  const [begun] = useState(() => ({
    shiftDate: todayIsoDate(),
    shift: defaultShiftForHour(new Date(now()).getHours()),
  }))
  // The answers of another shift speak of another site.
  const editor = useEditor(
    `shift inspection ${begun.shiftDate} ${begun.shift}`,
    null,
    {
      ...begun,
      inspectorName: profile?.fullName ?? '',
      projectId: '',
      siteId: '',
      location: '',
      notes: '',
      answers: {} as Partial<Record<ShiftItemKey, ShiftAnswer>>,
      itemNotes: {} as Partial<Record<ShiftItemKey, string>>,
    },
    'shift-',
  )
  const { change, field, isResumed, forget } = editor
  // Answers and notes are split off because the record stores them joined as items; what remains
  // goes into it nearly as it is.
  const { answers, itemNotes, ...values } = editor.values
  // The signature counts as the user's own only while the inspector's name, without outer spaces,
  // equals the name in the profile. Entering somebody else's name ends that.
  const signature = useSignature('shift', { isMine: values.inspectorName.trim() === profile?.fullName })
  // Counts over KEYS and not over the answers, so it cannot exceed the total in the action bar.
  const answered = KEYS.filter((key) => answers[key]).length

  // Gives back a failure instead of throwing when something is still missing, and sends nothing in
  // that case.
  async function save() {
    // Finds the first gap in the order of the questions. With questions 3 and 7 open, it scrolls
    // to 3, and the next attempt leads to 7. The id has to match the one given to Question below;
    // if it does not, nothing scrolls but the message still comes.
    const open = KEYS.find((key) => !answers[key])
    if (open) {
      document.getElementById(`shift-${open}`)?.scrollIntoView({ block: 'center' })
      return fail(t('shift.answerAll'))
    }
    // Read only once all answers are there, so an incomplete checklist is reported before a
    // missing signature.
    const signed = await signature.read()
    if (!signed) return fail(t('signatureRequired'))
    // The label is stored beside the key, in the language of the moment, so that InspectionEntry
    // can still name an item whose key has left the checklist. An item without a note gets an
    // empty text.
    const items = KEYS.map((key) => ({
      key,
      label: t(`shift.items.${key}`),
      category: SHIFT_CHECKLIST_ITEMS[key],
      status: answers[key],
      note: itemNotes[key] ?? '',
    }))
    // A select without a choice holds an empty text, which is no id, so project and site become
    // null.
    const fields = { ...values, projectId: values.projectId || null, siteId: values.siteId || null, items }
    return hseRegistersService.recordShift(profile?.organizationId ?? '', fields, signed)
  }
  // Shared by cancelling and by a finished save. Without `forget`, the next form for the same day
  // and shift would come up with the old answers.
  const end = () => {
    forget()
    onClose()
  }

  return (
    <>
      {isResumed && <Note>{t('common:resumedNote')}</Note>}
      <FormGrid columns={3}>
        <TextField {...field('shiftDate')} type="date" label={t('shift.shiftDate')} />
        <SelectField
          {...field('shift')}
          label={t('shift.shiftLabel')}
          options={SHIFTS.map((shift) => ({ value: shift, label: t(`shift.shifts.${shift}`) }))}
        />
        <TextField {...field('inspectorName')} label={t('shift.inspectorName')} />
        <SelectField
          {...field('projectId')}
          label={t('project')}
          options={optionsOf(projects, { none: t('noProject') })}
        />
        <SelectField
          {...field('siteId')}
          label={t('site')}
          options={optionsOf(sites, { none: t('noSite') })}
        />
        <TextField {...field('location')} label={t('shift.location')} />
      </FormGrid>
      <Questions>
        {KEYS.map((key, place) => (
          <Question
            key={key}
            id={`shift-${key}`}
            number={place + 1}
            text={t(`shift.items.${key}`)}
            answer={
              <Choice
                label={t(`shift.items.${key}`)}
                value={answers[key] ?? null}
                options={SHIFT_ANSWERS.map((answer) => ({
                  value: answer,
                  label: t(`shift.status.${answer}`),
                  tone: answer === 'NOT_OK' ? 'danger' : undefined,
                }))}
                onChange={(answer) => change({ answers: { ...answers, [key]: answer } })}
              />
            }
          >
            {answers[key] === 'NOT_OK' && (
              <TextField
                name={`note-${key}`}
                label={t('shift.itemNote')}
                value={itemNotes[key] ?? ''}
                onChange={({ target }) => change({ itemNotes: { ...itemNotes, [key]: target.value } })}
              />
            )}
          </Question>
        ))}
      </Questions>
      <Textarea {...field('notes')} rows={2} label={t('notes')} />
      {signature.field(t('signHere'))}
      <ActionBar done={answered} total={KEYS.length}>
        <Button
          sends
          loading={action.busy === 'shift'}
          onClick={() =>
            action.run('shift', save, {
              failed: t('saveError'),
              // The draft goes before the parent is told, and the promise of onSaved is returned
              // so that the action can wait for it.
              done: () => {
                end()
                return onSaved()
              },
            })
          }
        >
          {t('save')}
        </Button>
      </ActionBar>
      {/* It throws all answers away, so it stands where no thumb rests. */}
      <ButtonRow>
        <Button size="sm" variant="ghost" onClick={end}>
          {t('cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
