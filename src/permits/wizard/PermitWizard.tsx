/*
 * Leads through a permit's form in five steps, from the work to the signature. The current step
 * belongs to the parent; the entries belong to usePermitForm, which also knows what is not stored
 * yet. Without a permit only the first step can be reached, and its button creates the draft. From
 * then on each move forward stores whatever is unsaved through page.act, and the step changes only
 * if that succeeded.
 */
import { useTranslation } from 'react-i18next'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { ActionBar } from '@/ui/ActionBar'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { Stack } from '@/ui/Stack'
import { Steps } from '@/ui/Steps'
import { BLOCKER_TEXTS } from '../blockerText'
import type { CheckSection, Permit } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { TypeDataFields } from '../typeData/TypeDataFields'
import { PERMIT_TYPE_FIELDS } from '../typeData/typeFields'
import type { PermitPage } from '../usePermitPage'
import { CheckQuestions } from './CheckQuestions'
import { SubmitStep } from './SubmitStep'
import { usePermitForm } from './usePermitForm'
import { useWizardLists } from './useWizardLists'
import { newPermit } from './workForm'
import { WorkStep } from './WorkStep'

const PERMIT_WIZARD_STEPS = ['work', 'hazards', 'precautions', 'data', 'sign'] as const
/**
 * These are the places of the names in PERMIT_WIZARD_STEPS, so a step that is added or moved there
 * must be changed here as well.
 */
const [WORK, HAZARDS, PRECAUTIONS, DATA, SIGN] = [0, 1, 2, 3, 4]

/**
 * A step that is not listed here has no questions, and none of its fields can hold up the button
 * through the count of answers.
 */
const SECTIONS: Partial<Record<number, readonly CheckSection[]>> = {
  [HAZARDS!]: ['QUESTION', 'HAZARD'],
  [PRECAUTIONS!]: ['PRECAUTION', 'PPE', 'CHECK', 'CONTROL'],
}
/**
 * Answers can still be changed after sending, up to and including APPROVED, whereas the scope of
 * the work is fixed once the permit is no longer a DRAFT.
 */
const OPEN_TO_ANSWERS = ['DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED']
const GAS_TEST_TYPES = ['CONFINED_SPACE', 'HOT_WORK', 'PRESSURE_SYSTEMS']

/** Nobody begins a step at its end, where the button of the last one was. */
const scrollToTop = (step: HTMLElement | null) => step?.closest('main')?.scrollTo({ top: 0 })

interface PermitWizardProps {
  /** None for a new one. */
  permit: Permit | undefined
  page: PermitPage
  step: number
  onStep: (step: number) => void
  onCreated: (permitId: string) => void
  onClose: () => void
}

/** A permit's form in five steps. Each is stored before the next one opens. */
export function PermitWizard({ permit, page, step, onStep, onCreated, onClose }: PermitWizardProps) {
  const { t } = useTranslation([...BLOCKER_TEXTS, 'common'])
  const form = usePermitForm(permit)
  const { work, details } = form
  const lists = useWizardLists(permit)
  const sections = SECTIONS[step]
  const answered = sections && form.count(sections)
  const mayAnswer = permit !== undefined && OPEN_TO_ANSWERS.includes(permit.status)
  const typeFields = PERMIT_TYPE_FIELDS[work.permitType] ?? []

  // The cold permit is asked for only before the draft exists. An existing permit passes without
  // one, whatever its type.
  const isWorkComplete =
    work.description.trim() !== '' &&
    work.fromLocal !== '' &&
    work.toLocal !== '' &&
    (permit !== undefined || work.parentPermitId !== '' || !lists.needsColdPermit(work.permitType))
  // On the question steps all shown questions must be answered, for instance 7 of 7. On the data
  // step there is no count, so empty fields do not stop anybody from going on.
  const isComplete = step === WORK ? isWorkComplete : !answered || answered.done === answered.total

  /** Stores all that is not stored yet, whichever step it was entered on. */
  async function save(draft: Permit): Promise<ServiceResult<unknown>> {
    // Answers, scope and details go out one after the other, and the first refusal ends the run.
    // What went before it is stored by then, but the form is not told so, and the next attempt
    // starts again from what it holds as unsaved.
    if (form.unsavedAnswers.length > 0) {
      const stored = await permitRepository.answerChecks(draft.id, form.unsavedAnswers)
      if (!stored.success) return stored
    }
    const { work: changed, detailsBefore } = form.unsaved ?? {}
    // After sending, a changed scope is left out rather than sent and refused, so that answers and
    // details can still be stored.
    if (changed && draft.status === 'DRAFT') {
      const { description, area, workerIds, assetIds } = changed
      const stored = await permitRepository.updateScope(draft.id, { description, area, workerIds, assetIds })
      if (!stored.success) return stored
    }
    // Without changed details there is nothing to call, and ok() lets the step go on.
    return detailsBefore ? permitRepository.setDetails(draft.id, details, detailsBefore) : ok()
  }

  /** What is sent in the end is what the form shows: going on stores it all. Going back needs no network. */
  async function handleStep(target: number) {
    if (!permit) return
    // Only a higher step stores. Going back leaves the entries unsaved in the form, and the next
    // move forward takes them along.
    if (target > step) {
      // What is sent is noted before the call and settled only after it succeeded. If the call
      // fails, the function returns first: the step stays, and the form still knows that something
      // went out without being confirmed.
      const sent = form.send()
      if (sent && !(await page.act('wizard', () => save(permit)))) return
      form.settle(sent)
    }
    onStep(target)
  }

  function handleCreate() {
    // The proposed times are sent too: a repeat after a reload must say the same.
    form.changeWork(work)
    return page.act(
      'wizard',
      () => permitRepository.create(newPermit(work, details)),
      ({ permitId }) => {
        // The entries of the new permit are dropped once it exists, or the next new permit would
        // resume them.
        form.forget()
        onCreated(permitId)
      },
    )
  }

  function handleAllYes() {
    for (const check of permit?.checks ?? []) {
      const section = check.section ?? 'CONTROL'
      // Only open questions are filled in. A precaution that was answered "NO" keeps its answer
      // and its note, while an open one becomes "YES" and an open control "DONE". Hazards and
      // questions are not touched, because they must be answered one by one.
      if (!SECTIONS[PRECAUTIONS!]!.includes(section) || form.answerOf(check).answer) continue
      form.answer(check, { answer: section === 'CONTROL' ? 'DONE' : 'YES' })
    }
  }

  function handleCancel() {
    // Cancelling a new permit discards its entries. Closing an existing one keeps them, which is
    // why the button is then labelled differently.
    if (!permit) form.forget()
    onClose()
  }

  const back = (
    <Button sends variant="ghost" onClick={() => handleStep(step - 1)}>
      {t('wizard.back')}
    </Button>
  )
  const leave = (
    <Button size="sm" variant="ghost" onClick={handleCancel}>
      {t(permit ? 'wizard.closeKeep' : 'common:cancel')}
    </Button>
  )

  // The empty span has the step as its key, so React mounts a new one for each step and calls
  // scrollToTop with it. That function must stay outside the component: with a new function on
  // each render, React would call the ref again and the page would jump up at every keystroke.
  return (
    <Card
      title={permit ? `${permit.permitNumber} · ${t(`type.${permit.permitType}`)}` : t('wizard.newTitle')}
      note={!permit && form.isResumed && t('common:resumedNote')}
    >
      <span key={step} ref={scrollToTop} />
      <Steps
        steps={PERMIT_WIZARD_STEPS.map((name) => t(`wizard.steps.${name}`))}
        current={step}
        reachable={permit ? SIGN! : WORK!}
        onChange={handleStep}
      />
      {step === WORK && (
        // The backend would refuse another scope once it was sent.
        <fieldset disabled={permit !== undefined && permit.status !== 'DRAFT'}>
          <WorkStep
            permit={permit}
            form={work}
            onChange={form.changeWork}
            details={details}
            onChangeDetails={form.changeDetails}
            lists={lists}
          />
        </fieldset>
      )}
      {permit && sections && (
        <Stack>
          <Note>{t(step === HAZARDS ? 'wizard.hazardsHint' : 'wizard.precautionsHint')}</Note>
          <CheckQuestions
            permit={permit}
            sections={sections}
            form={form}
            page={page}
            changes={lists.changes}
            disabled={!mayAnswer}
          />
          {step === PRECAUTIONS && mayAnswer && (
            <Button variant="ghost" onClick={handleAllYes}>
              {t('wizard.allYes')}
            </Button>
          )}
        </Stack>
      )}
      {step === DATA && (
        <>
          {typeFields.length === 0 && <Note>{t('wizard.noData')}</Note>}
          <TypeDataFields
            type={work.permitType}
            fields={typeFields}
            value={details}
            onChange={form.changeDetails}
            projectId={work.projectId}
            prefix="permit-details"
          />
          {GAS_TEST_TYPES.includes(work.permitType) && <Note>{t('wizard.gasHint')}</Note>}
        </>
      )}
      {step === SIGN ? (
        // A bar within reach would cover the button that sends the permit.
        <Stack>
          {permit && <SubmitStep permit={permit} page={page} onStep={onStep} onClose={onClose} />}
          <ButtonRow>
            {back}
            {leave}
          </ButtonRow>
        </Stack>
      ) : (
        <>
          <ActionBar {...answered}>
            {step > WORK! && back}
            <Button
              sends
              disabled={!isComplete}
              loading={page.busy === 'wizard'}
              onClick={() => (permit ? handleStep(step + 1) : handleCreate())}
            >
              {t(permit ? 'wizard.saveAndNext' : 'wizard.createAndNext')}
            </Button>
          </ActionBar>
          {leave}
        </>
      )}
    </Card>
  )
}
