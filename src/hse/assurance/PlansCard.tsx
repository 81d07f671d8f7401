/*
 * Lists the assurance plans with their settings and last run, and lets an owner or admin run, edit
 * or add one. The state `edited` steers the editor below the list: null means closed, an empty
 * object a new plan, and a listed plan that plan. Running and editing are handed the same `action`
 * and `onChanged`.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatShortDate } from '@/core/formatShortDate'
import { isOwnerOrAdmin } from '@/core/roles'
import { textIn } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { ASSURANCE_WEIGHT_FACTORS, type AssurancePlan, assuranceService } from '../assuranceService'
import { PlanEditor } from './PlanEditor'

interface PlansCardProps {
  plans: AssurancePlan[]
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

export function PlansCard({ plans, action, onChanged }: PlansCardProps) {
  const { t, i18n } = useTranslation('assurance')
  // Decides what is shown: without it the list stays readable, but the buttons to run, edit and
  // add are left out.
  const mayManage = isOwnerOrAdmin(useAuth().profile)
  // The editor is keyed by the id of this plan. The edit buttons stay while an editor is open, so
  // a user can go straight from one plan to another, and the new key then mounts a fresh editor
  // instead of keeping the hooks of the first.
  const [edited, setEdited] = useState<Partial<AssurancePlan> | null>(null)

  // Names the factors that count, in the order of ASSURANCE_WEIGHT_FACTORS. A missing weight is
  // treated as 0 and left out like a stored 0, so { sif: 3, recentChange: 0 } gives just the label
  // of sif with ×3. If no factor remains, the join yields an empty text, which is falsy, and the
  // fallback wording takes over.
  const weightsOf = ({ weights }: AssurancePlan) =>
    ASSURANCE_WEIGHT_FACTORS.filter((factor) => (weights[factor] ?? 0) > 0)
      .map((factor) => `${t(`weight.${factor}`)} ×${weights[factor]}`)
      .join('، ') || t('plans.noWeights')

  // An inactive plan stays in the list, faded and with its run button disabled, but can still be
  // edited, which is where it can be made active again. The busy key holds the plan's id, so
  // running one plan does not show the others as loading. A frequency of null or 0 reads as
  // manual.
  return (
    <Card title={t('plans.title')}>
      <Stack>
        {plans.length === 0 && <Note>{t('plans.empty')}</Note>}
        <Lines>
          {plans.map((plan) => (
            <Line
              key={plan.id}
              end={
                mayManage && (
                  <ButtonRow>
                    <Button
                      size="sm"
                      variant="ghost"
                      disabled={!plan.active}
                      loading={action.busy === `run ${plan.id}`}
                      onClick={() =>
                        void action.run(`run ${plan.id}`, () => assuranceService.runPlan(plan.id), {
                          failed: t('saveError'),
                          done: onChanged,
                        })
                      }
                    >
                      {t('plans.run')}
                    </Button>
                    <Button size="sm" variant="ghost" onClick={() => setEdited(plan)}>
                      {t('plans.edit')}
                    </Button>
                  </ButtonRow>
                )
              }
            >
              <strong style={{ opacity: plan.active ? undefined : 0.55 }}>
                {textIn(i18n.language, plan.titleEn, plan.titleAr)}
              </strong>
              <DotLine>
                {plan.objectTypes.map((type) => t(`object.${type}`)).join('، ')}
                {t('plans.sample', { count: plan.sampleSize })}
                {plan.frequencyDays ? t('plans.every', { count: plan.frequencyDays }) : t('plans.manual')}
                {`${t('plans.lastRun')}: ${formatShortDate(plan.lastRunAt, i18n.language)}`}
                {t('plans.openFindings', { open: plan.open, findings: plan.findings })}
              </DotLine>
              <Note>
                {t('plans.weights')}: {weightsOf(plan)}
              </Note>
            </Line>
          ))}
        </Lines>
        {mayManage && !edited && (
          <ButtonRow>
            <Button variant="ghost" onClick={() => setEdited({})}>
              {t('plans.new')}
            </Button>
          </ButtonRow>
        )}
        {edited && (
          <PlanEditor
            key={edited.id}
            plan={edited}
            action={action}
            onSaved={onChanged}
            onClose={() => setEdited(null)}
          />
        )}
      </Stack>
    </Card>
  )
}
