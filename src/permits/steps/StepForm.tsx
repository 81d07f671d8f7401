/*
 * Draws the form for one step of a permit and sends what was entered. stepKind supplies what
 * differs between steps: the fields, whether a signature is needed, which entries are sent and by
 * which action. Entries are a proposal made at opening with the reader's own laid over it; the
 * latter are kept under form and permit id until the step is done or cancelled. Confirming turns
 * them into a payload, signs where needed and hands the sending to page.act. Above the fields
 * stands what the reader must know first, which the button also names as its description.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { toMoment } from '@/core/localMoment'
import { fail, OVERTAKEN } from '@/core/serviceResult'
import { signRecord } from '@/core/storeSignature'
import { useTyped } from '@/core/useTyped'
import { useSignature } from '@/organisation/useSignature'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { LinkButton } from '@/ui/LinkButton'
import { Notice } from '@/ui/Notice'
import { Dangers } from '../card/Checks'
import { GasReadings, GasVerdictNow } from '../card/GasTest'
import { OverlapsAhead } from '../card/Overlaps'
import type { PermitPart } from '../card/PermitCard'
import { Warnings } from '../card/Warnings'
import { permitRepository } from '../permitRepository'
import { warningText } from '../warningText'
import { TypeData } from '../typeData/TypeDataCard'
import { PERMIT_TYPE_FIELDS } from '../typeData/typeFields'
import { Conditions } from './Conditions'
import { Isolations } from './Isolations'
import { Outstanding } from './Outstanding'
import { type Entries, idsIn, type PermitForm, THE_OWNER } from './stepKind'
import { STATEMENT } from './Statement'
import styles from './StepForm.module.css'
import { namesConditions, stepKind, warnsFirst } from './stepKinds'
import { TurnedDown } from './TurnedDown'
import { useSeen } from './useSeen'
import { WhoMay } from './WhoMay'

/** What was entered, as the backend takes it. */
const sentAs: Partial<Record<string, (value: string) => unknown>> = {
  // Both the owner and an empty choice go out as null, so the two cannot be told apart in what is
  // sent.
  nextUserId: (id) => (id === THE_OWNER ? null : id || null),
  responsibleUntil: toMoment,
  windowEnd: toMoment,
  // A tick is kept as the text "1"; anything else, the empty text included, is sent as false.
  areaSafe: (ticked) => ticked === '1',
  workerIds: idsIn,
  assetIds: idsIn,
  before: JSON.parse,
}

/** What is known to be dangerous, above the form. */
const DANGERS = 'permit-step-dangers'

interface StepFormProps extends PermitPart {
  form: PermitForm
  /** Not where the form around it is left by a button of its own. */
  canCancel?: boolean
  /** Leaves for the form that sends the permit back. */
  onReturn?: () => void
  /**
   * Called when the step is done or cancelled, and also when the permit was overtaken by another
   * change.
   */
  onClose: () => void
}

/** What somebody reads, enters and signs to take a permit to its next step. */
export function StepForm({ form, permit, page, canCancel = true, onReturn, onClose }: StepFormProps) {
  const { t, i18n } = useTranslation(['permits', 'common', 'people', 'hseRegisters'])
  const { id, gasTests } = permit
  const typeFields = PERMIT_TYPE_FIELDS[permit.permitType]
  const kind = stepKind(form, permit)
  const { Fields, signAs, action } = kind
  // Worked out once, at opening: handleConfirm compares with it to find what was changed, so it
  // must not move with the permit.
  const [proposed] = useState(() => kind.proposes?.({ permit, page }))
  const [typed, change] = useTyped<Entries>(`${form} ${id}`)
  // The form itself chooses the next person where only one can be.
  const [isResumed] = useState(() => Object.keys(typed ?? {}).some((name) => name !== 'nextUserId'))
  // What was typed wins over the proposal, even an empty text, so a proposed value can be cleared.
  const entries = { ...proposed, ...typed }
  // When an answer was lost on its way, pressing again asks for the same step and not for another.
  const [request] = useState(() => crypto.randomUUID())
  const seen = useSeen({ permit, page })
  const signature = useSignature(id, { height: 120 })

  // Builds on the latest entries and not on those of this render, so two calls in one event both
  // last. Before the first entry there is null, which spreads to nothing.
  const enter = (entered: Entries) => change((before) => ({ ...before, ...entered }))
  const field = (name: string) => ({
    name: `${form}-${name}-${id}`,
    value: entries[name] ?? '',
    onChange: ({ target }: { target: { value: string } }) => enter({ [name]: target.value }),
  })

  function handleClose() {
    // Forgets the entries, so the next opening starts from the proposal again.
    change(() => null)
    onClose()
  }

  // Set when a step that lets work go on meets a signature given for something else; the button
  // then asks before it sends.
  const outdated = kind.letsWorkGoOn && permit.warnings.find(({ code }) => code === 'SIGNED_OTHERWISE')

  function handleConfirm() {
    // Takes the names the step sends and no others, so a stray entry never leaves the form.
    const payload = Object.fromEntries(
      kind.sends.flatMap((name) => {
        const value = entries[name]
        // With sendsChanges, a proposed "4" left at "4" is dropped, while "5" or a cleared field
        // is sent.
        const isOld = kind.sendsChanges && value === proposed?.[name]
        return value === undefined || isOld ? [] : [[name, (sentAs[name] ?? String)(value)]]
      }),
    )
    // A named transition gets the signature, what was seen and the request id. An action that is a
    // function gets the payload alone.
    const send = (signed: object) =>
      typeof action === 'string'
        ? permitRepository.transition(id, action, { ...payload, ...signed }, request)
        : action(id, payload)
    // Without a signature this returns a failure before anything is sent, and the entries stay.
    async function sign() {
      const signed = await signature.read()
      if (!signed) return fail(t('hseRegisters:signatureRequired'))
      // The step is sent from within signRecord: with the path of the signature where there is
      // one, otherwise asking for the one the reader has on file.
      return signRecord<unknown>(page.me?.organizationId ?? '', 'PERMIT_SIGN', id, signed, (signaturePath) =>
        send({ seen, ...(signaturePath ? { signaturePath } : { useMySignature: true }) }),
      )
    }
    // The name has to equal the one page.busy is compared with at the button, or the button would
    // not show that it is sending.
    return page.act<unknown>(
      `form-${id}`,
      async () => {
        const sent = await (signAs ? sign() : send({}))
        // The card has to be read again. What was typed here stays.
        if (sent.code === OVERTAKEN) onClose()
        // Handed back even when overtaken, so that page.act learns how the sending went.
        return sent
      },
      handleClose,
    )
  }

  return (
    <Card title={t(kind.title)} note={isResumed && t('common:resumedNote')}>
      <div id={DANGERS} data-read className={styles.ahead}>
        <WhoMay form={form} permit={permit} />
        <TurnedDown permit={permit} />
        {permit.fireWatchUntil && (
          <Notice tone="warning">
            {t('details.fireWatchUntil', { time: formatMoment(permit.fireWatchUntil, i18n.language) })}
          </Notice>
        )}
        {signAs && <Outstanding permit={permit} />}
        {warnsFirst(form, permit) && (
          <Warnings
            isSigned
            permit={permit}
            page={page}
            onOutdated={onReturn && <LinkButton onClick={onReturn}>{t('route.act.RETURN')}</LinkButton>}
          />
        )}
        {namesConditions(form, permit) && <Conditions permit={permit} />}
        {kind.letsWorkGoOn && (
          <>
            <OverlapsAhead permit={permit} page={page} />
            {gasTests[0] && (
              <Notice tone={gasTests[0].result === 'FAIL' ? 'danger' : 'info'} title={t('gas.title')}>
                <div>
                  <GasReadings test={gasTests[0]} page={page} /> <GasVerdictNow permit={permit} />
                </div>
              </Notice>
            )}
            <Isolations permit={permit} page={page} />
            {typeFields && <TypeData fields={typeFields} details={permit.details} />}
            <Dangers permit={permit} />
          </>
        )}
      </div>
      <Fields permit={permit} page={page} entries={entries} enter={enter} field={field} />
      {signAs && signature.field(t(signAs))}
      <ButtonRow areApart>
        <AskingButton
          sends
          aria-describedby={`${DANGERS} ${STATEMENT}`}
          asks={outdated && warningText(outdated)}
          variant={kind.variant}
          disabled={kind.needsNext && !entries.nextUserId}
          loading={page.busy === `form-${id}`}
          onClick={handleConfirm}
        >
          {t(kind.confirm ?? 'form.confirm')}
        </AskingButton>
        {canCancel && (
          <Button variant="ghost" onClick={handleClose}>
            {t('common:cancel')}
          </Button>
        )}
      </ButtonRow>
    </Card>
  )
}
