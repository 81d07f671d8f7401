/*
 * Stores a result under a label and, if one is chosen, with a lift plan. Label, plan and the last
 * saved record are state here, while the action that runs the save belongs to the caller and its
 * `busy` drives the button.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { liftPlanService } from '../liftPlanService'
import type { EngineeringResult } from './record'

interface SaveCalculationProps {
  record: EngineeringResult
  action: ReturnType<typeof useAction>
}

/** Keeps a result, perhaps with the lift plan that rests on it. */
export function SaveCalculation({ record, action }: SaveCalculationProps) {
  const { t } = useTranslation('engineering')
  const plans = useLoaded(() => liftPlanService.list())
  const [label, setLabel] = useState('')
  // Empty stands for no plan and is turned into null on saving.
  const [planId, setPlanId] = useState('')
  // Holds the record and not a flag: the confirmation compares it with the present `record` by
  // identity, so it vanishes once another result is passed in.
  const [saved, setSaved] = useState<EngineeringResult | null>(null)
  // Until the plans are loaded, "no plan" is the only choice.
  const open = (plans.value ?? []).filter(({ status }) => status === 'DRAFT' || status === 'REJECTED')
  return (
    <>
      <FormGrid columns={2}>
        <TextField
          name="label"
          label={t('label')}
          value={label}
          onChange={({ target }) => setLabel(target.value)}
        />
        <div>
          <SelectField
            name="liftPlan"
            label={t('liftPlan')}
            value={planId}
            options={[
              { value: '', label: t('noPlan') },
              ...open.map(({ id, planNumber, revision, title }) => ({
                value: id,
                label: `${planNumber} r${revision} · ${title}`,
              })),
            ]}
            onChange={({ target }) => setPlanId(target.value)}
          />
          {!planId && <Note>{t('noPlanHint')}</Note>}
        </div>
      </FormGrid>
      <ButtonRow>
        <Button
          loading={action.busy === 'save'}
          onClick={() =>
            action.run('save', () => liftPlanService.recordCalculation(record, label, planId || null), {
              // This closure keeps the record of the press, so a result that arrives during the
              // save is not reported as saved.
              done: () => setSaved(record),
            })
          }
        >
          {t('save')}
        </Button>
      </ButtonRow>
      {saved === record && <p role="status">{t('saved')}</p>}
    </>
  )
}
