import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { ActionBar } from '@/ui/ActionBar'
import { Button } from '@/ui/Button'
import { Note } from '@/ui/Note'
import { Steps } from '@/ui/Steps'
import type { CheckSection, Permit } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { TypeDataFields } from '../typeData/TypeDataFields'
import { PERMIT_TYPE_FIELDS } from '../typeData/typeFields'
import type { PermitPage } from '../usePermitPage'
import { CheckQuestions } from './CheckQuestions'
import { SubmitStep } from './SubmitStep'
import { useAnswers } from './useAnswers'
import { useWizardLists } from './useWizardLists'
import { newPermit, workFormOf } from './workForm'
import { WorkStep } from './WorkStep'

const PERMIT_WIZARD_STEPS = ['work', 'hazards', 'precautions', 'data', 'sign'] as const
const [WORK, HAZARDS, PRECAUTIONS, DATA, SIGN] = [0, 1, 2, 3, 4]

const SECTIONS: Partial<Record<number, readonly CheckSection[]>> = {
  [HAZARDS!]: ['QUESTION', 'HAZARD'],
  [PRECAUTIONS!]: ['PRECAUTION', 'PPE', 'CHECK', 'CONTROL'],
}
const OPEN_TO_ANSWERS = ['DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED']
const GAS_TEST_TYPES = ['CONFINED_SPACE', 'HOT_WORK', 'PRESSURE_SYSTEMS']

interface PermitWizardProps {
  /** None for a new one. */
  permit: Permit | undefined
  page: PermitPage
  startStep: number
  onCreated: (permitId: string) => void
  onClose: () => void
}

/** A permit's form in five steps. Each is stored before the next one opens. */
export function PermitWizard({ permit, page, startStep, onCreated, onClose }: PermitWizardProps) {
  const { t } = useTranslation(['permits', 'common'])
  const [step, setStep] = useState(startStep)
  const [form, setForm] = useState(() => workFormOf(permit))
  const [details, setDetails] = useState(permit?.details ?? {})
  const answers = useAnswers(permit?.checks ?? [])
  const lists = useWizardLists()
  const sections = SECTIONS[step]
  const mayAnswer = permit !== undefined && OPEN_TO_ANSWERS.includes(permit.status)
  const typeFields = PERMIT_TYPE_FIELDS[form.permitType] ?? []

  const isWorkComplete =
    form.description.trim() !== '' &&
    form.fromLocal !== '' &&
    form.toLocal !== '' &&
    (permit !== undefined || form.parentPermitId !== '' || !lists.needsColdPermit(form.permitType)) &&
    // It can only be named here, and a lift without it is never let go on.
    (permit !== undefined || form.permitType !== 'LIFTING' || form.assetIds.length > 0)
  const isComplete = step === WORK ? isWorkComplete : !sections || !answers.isOpen(sections)

  /** Stores all that is not stored yet, whichever step it was entered on. */
  async function save(draft: Permit): Promise<ServiceResult<unknown>> {
    const unsaved = answers.unsaved()
    if (unsaved.length > 0) {
      const answered = await permitRepository.answerChecks(draft.id, unsaved)
      if (!answered.success) return answered
    }
    if (draft.status !== 'DRAFT') return ok()
    const { description, area, workerIds } = form
    const scoped = await permitRepository.updateScope(draft.id, { description, area, workerIds })
    return scoped.success ? permitRepository.setDetails(draft.id, details) : scoped
  }

  /** What is sent in the end is what the form shows: nothing entered is left behind on another step. */
  const handleStep = (target: number) =>
    permit &&
    page.act(
      'wizard',
      () => save(permit),
      () => setStep(target),
    )

  const handleNext = () =>
    permit
      ? handleStep(step + 1)
      : page.act(
          'wizard',
          () => permitRepository.create(newPermit(form, details)),
          ({ permitId }) => onCreated(permitId),
        )

  function handleAllYes() {
    for (const check of permit?.checks ?? []) {
      const section = check.section ?? 'CONTROL'
      if (!SECTIONS[PRECAUTIONS!]!.includes(section) || answers.answerOf(check).answer) continue
      answers.change(check, { answer: section === 'CONTROL' ? 'DONE' : 'YES' })
    }
  }

  return (
    <>
      <h2>{permit ? `${permit.permitNumber} · ${t(`type.${permit.permitType}`)}` : t('wizard.newTitle')}</h2>
      <Steps
        steps={PERMIT_WIZARD_STEPS.map((name) => t(`wizard.steps.${name}`))}
        current={step}
        reachable={permit ? SIGN! : WORK!}
        onChange={handleStep}
      />
      {step === WORK && (
        <WorkStep
          permit={permit}
          form={form}
          onChange={(changes) => setForm((before) => ({ ...before, ...changes }))}
          details={details}
          onChangeDetails={setDetails}
          lists={lists}
        />
      )}
      {permit && sections && (
        <>
          <Note>{t(step === HAZARDS ? 'wizard.hazardsHint' : 'wizard.precautionsHint')}</Note>
          <CheckQuestions
            permit={permit}
            sections={sections}
            answers={answers}
            page={page}
            disabled={!mayAnswer}
          />
          {step === PRECAUTIONS && mayAnswer && (
            <Button variant="ghost" onClick={handleAllYes}>
              {t('wizard.allYes')}
            </Button>
          )}
        </>
      )}
      {step === DATA && (
        <>
          {typeFields.length === 0 && <Note>{t('wizard.noData')}</Note>}
          <TypeDataFields
            type={form.permitType}
            fields={typeFields}
            value={details}
            onChange={setDetails}
            prefix="permit-details"
          />
          {GAS_TEST_TYPES.includes(form.permitType) && <Note>{t('wizard.gasHint')}</Note>}
        </>
      )}
      {step === SIGN && permit && <SubmitStep permit={permit} page={page} onClose={onClose} />}
      <ActionBar>
        <Button variant="ghost" onClick={onClose}>
          {t(permit ? 'wizard.closeKeep' : 'common:cancel')}
        </Button>
        {step > 0 && (
          <Button variant="ghost" onClick={() => handleStep(step - 1)}>
            {t('wizard.back')}
          </Button>
        )}
        {step < SIGN! && (
          <Button disabled={!isComplete} loading={page.busy === 'wizard'} onClick={handleNext}>
            {t(permit ? 'wizard.saveAndNext' : 'wizard.createAndNext')}
          </Button>
        )}
      </ActionBar>
    </>
  )
}
