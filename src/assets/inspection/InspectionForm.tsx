/*
 * Takes one inspection from its first answer to its sending. Changes from the checklist are merged
 * into the entries, and an effect writes them to a draft on the device together with the notes,
 * date and performer; photos are written separately. Finishing reads the signature, looks for the
 * first thing that is lacking, puts the inspection in the offline queue and then tries to send it
 * from there. The result goes to onQueued or onRecorded, but only while the form is still on the
 * screen.
 */
import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { now } from '@/core/clock'
import { ErrorMessage } from '@/core/ErrorMessage'
import { formatShortDate } from '@/core/formatShortDate'
import type { InspectionOutcome } from '@/offline/inspectionService'
import {
  queuePendingInspection,
  sendFinishedInspection,
  type PendingInspection,
} from '@/offline/offlineQueue'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import type { Signature } from '@/core/storeSignature'
import { useAction } from '@/core/useAction'
import { useAskingBeforeLeaving } from '@/core/useAskingBeforeLeaving'
import { useSignature } from '@/organisation/useSignature'
import { ActionBar } from '@/ui/ActionBar'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { Questions } from '@/ui/Question'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { inDays } from '../certificates'
import { keepEntered, keepPhotos, type BegunInspection } from './beginInspection'
import { ChecklistItem } from './ChecklistItem'
import {
  answersIn,
  forbidsUse,
  isAnswered,
  lacksPhoto,
  lacksRepairDate,
  missingItems,
  photosIn,
  type Entries,
  type Entry,
} from './entries'
import { PerformerFields } from './PerformerFields'
import { myself, performerIn, performerProblem, rememberTitle } from './performer'
import type { Checklist } from './readChecklist'

interface InspectionFormProps extends Checklist {
  /**
   * The form needs a template, so the caller has to deal with a checklist that has none.
   */
  template: NonNullable<Checklist['template']>
  /**
   * Fills the fields when the form mounts. Another object given later does not replace the
   * entries; it takes a fresh mount to do that.
   */
  begun: BegunInspection
  /** It waits on this device. */
  onQueued: (inspection: PendingInspection) => void
  /**
   * Not called when the form has gone before the answer comes.
   */
  onRecorded: (outcome: InspectionOutcome | null) => void
}

export function InspectionForm({
  asset,
  template,
  items,
  inspectors,
  suggestedNextDue,
  isInspectionRequired,
  isScheduled,
  begun,
  onQueued,
  onRecorded,
}: InspectionFormProps) {
  const { t, i18n } = useTranslation(['assetPages', 'hseRegisters'])
  const { profile } = useAuth()
  const { run, busy, error } = useAction()
  const before = begun.entered
  const [entries, setEntries] = useState<Entries>(before?.entries ?? {})
  const [isChecked, setChecked] = useState(false)
  const [isDeclared, setDeclared] = useState(false)
  // A draft stores '' for a date that was not chosen, hence || and not ??: the present suggestion
  // then fills the field.
  const { values, field } = useFields({
    notes: before?.notes ?? '',
    nextDueAt: before?.nextDueAt || suggestedNextDue,
  })
  // The initialiser runs once, so this stays the day on which the form was opened, even past
  // midnight.
  const [suggestedOn] = useState(() => inDays(0))
  const performer = useFields(before?.performer ?? myself(profile?.id))
  // The inspector's own approved signature is offered only when they made the inspection
  // themselves.
  const signature = useSignature('inspection', { isMine: performer.values.kind === 'ME' })
  const form = useRef<HTMLDivElement>(null)
  // React empties the ref on unmounting, so this tells the truth even when called after an await.
  const isOpen = () => form.current !== null
  // True when the device could not keep the draft: leaving would then lose what was entered, so
  // the inspector is asked first.
  const [isUnkept, setUnkept] = useState(false)
  useAskingBeforeLeaving(isUnkept)

  const { notes, nextDueAt } = values
  // Merely opening the form leaves no draft behind.
  const hasBegun = Object.keys(entries).length > 0
  // An untouched suggestion counts as no choice. With 2030-05-07 suggested, that date becomes ''
  // and 2030-05-09 stays, so a draft resumed later takes the suggestion of its own day.
  const chosenNextDue = nextDueAt === suggestedNextDue ? '' : nextDueAt
  useEffect(() => {
    if (!hasBegun) return
    const entered = { entries, notes, nextDueAt: chosenNextDue, performer: performer.values }
    keepEntered(asset.id, begun, entered).then(
      () => setUnkept(false),
      () => setUnkept(true),
    )
  }, [asset.id, begun, hasBegun, entries, notes, chosenNextDue, performer.values])

  function change(id: string, changes: Entry) {
    // Built on the current state, because a reading of photos reports back after an await: merging
    // into the entries of an older render would undo answers given meanwhile.
    setEntries((current) => ({ ...current, [id]: { ...current[id], ...changes } }))
    // The draft of the entries leaves photos out, so they are written here, when they change. An
    // empty list is truthy, so taking away the last photo is kept as well.
    if (changes.photos) keepPhotos(begun, id, changes.photos).catch(() => setUnkept(true))
  }

  /** Whoever goes on after midnight inspects on another day: then the schedule says when it is due again. */
  const nextDueNow = () => (inDays(0) === suggestedOn ? nextDueAt : chosenNextDue)

  const nextDueHint = !isInspectionRequired
    ? 'inspection.nextDueNotRequired'
    : suggestedNextDue
      ? 'inspection.nextDueHint'
      : isScheduled
        ? 'inspection.nextDueFollows'
        : 'inspection.nextDueUnscheduled'

  /** What still stands in the way of finishing, or ''. */
  function problem(signed: Signature | null) {
    // Gives one reason at a time, beginning with the checklist and going down the form. The
    // signature comes in as an argument because reading it is asynchronous.
    const missing = missingItems(items, entries)
    if (missing.length > 0) return t('inspection.missingRequired', { count: missing.length })
    if (items.some((item) => lacksPhoto(item, entries))) return t('hseRegisters:inspection.photoMissing')
    if (items.some((item) => lacksRepairDate(item, entries)))
      return t('hseRegisters:inspection.repairRequired')
    if (!isDeclared || !signed) return t('hseRegisters:inspection.declarationRequired')
    const unnamed = performerProblem(performer.values)
    if (unnamed) return t(`inspection.performer.${unnamed}`)
    const nextDue = nextDueNow()
    // Both are dates written year first, so comparing them as strings compares the days. Today is
    // refused too; an empty date passes and is sent as null.
    if (nextDue && nextDue <= inDays(0)) return t('inspection.nextDueInvalid')
    return ''
  }

  async function finish(): Promise<ServiceResult> {
    const signed = await signature.read()
    const reason = problem(signed)
    if (reason) {
      // The marks for what is missing appear with the next render, so the search for the first one
      // waits for a frame. When the reason lies outside the checklist, such as the declaration,
      // there may be no mark and nothing scrolls.
      setChecked(true)
      requestAnimationFrame(() =>
        form.current?.querySelector('[data-missing]')?.scrollIntoView({ block: 'center' }),
      )
      return fail(reason)
    }
    // Reached only when nothing stands in the way, so a refused attempt does not store a title.
    rememberTitle(profile?.id, performer.values)
    // Queued before it is sent, so the inspection is on the device whatever happens to the
    // connection. If queuing rejects, handleFinish turns that into an error and the entries stay.
    // The id of the draft goes along as clientCaptureId.
    const queued = await queuePendingInspection({
      organizationId: profile?.organizationId ?? '',
      assetId: asset.id,
      assetName: asset.name,
      templateId: template.id,
      answers: answersIn(items, entries),
      notes: values.notes.trim(),
      performer: {
        ...performerIn(performer.values),
        capturedAt: new Date(now()).toISOString(),
        clientCaptureId: begun.id,
      },
      nextDueAt: nextDueNow() || null,
      photos: photosIn(items, entries),
      signature: signed,
      forbidsUse: items.some((item) => forbidsUse(item, entries[item.id])),
    })
    // Passed as a function, because the inspector may leave while the answer is on its way. A
    // refusal that comes after that stays in the queue with its reason.
    const { became, outcome, refusal } = await sendFinishedInspection(queued.id, isOpen)
    // Whoever has gone on meanwhile is not taken back.
    if (!isOpen()) return ok()
    // The form is still open, so the refusal is shown in it with the entries intact.
    if (refusal) return fail(refusal)
    if (became === 'waiting') onQueued(queued)
    else onRecorded(outcome)
    return ok()
  }

  const handleFinish = () =>
    run(
      'finish',
      // A device without room for it says so, and the form stays as it is.
      () => finish().catch((reason: unknown) => fail(reason instanceof Error ? reason.message : '')),
      { failed: t('inspection.saveError') },
    )

  // The ref on this element serves two ends: it bounds the search for missing answers, and it
  // shows whether the form is still mounted.
  return (
    <div ref={form}>
      <Card>
        <Questions>
          {items.map((item) => (
            <ChecklistItem
              key={item.id}
              item={item}
              entry={entries[item.id] ?? {}}
              entries={entries}
              isChecked={isChecked}
              onChange={(changes) => change(item.id, changes)}
            />
          ))}
        </Questions>
        <Textarea {...field('notes')} label={t('inspection.overallNotes')} />
        <PerformerFields fields={performer} inspectors={inspectors} />
        <TextField
          {...field('nextDueAt')}
          type="date"
          label={t('inspection.nextDueLabel')}
          helperText={t(nextDueHint)}
        />
        <Note>
          {t('inspection.inspectedToday', { date: formatShortDate(new Date(now()), i18n.language) })}
        </Note>
        <TickField
          name="declaration"
          label={t('hseRegisters:inspection.declaration')}
          isTicked={isDeclared}
          onChange={setDeclared}
        />
        {signature.field(t('hseRegisters:inspection.signature'))}
        <ErrorMessage>{error}</ErrorMessage>
        <ActionBar
          done={items.filter((item) => isAnswered(item, entries[item.id])).length}
          total={items.length}
        >
          <Button
            sends
            loading={busy !== null || Object.values(entries).some(({ isReadingPhotos }) => isReadingPhotos)}
            onClick={handleFinish}
          >
            {t('inspection.submitAction')}
          </Button>
        </ActionBar>
      </Card>
    </div>
  )
}
