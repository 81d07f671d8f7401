import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { Chips } from '@/ui/Chips'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import {
  ASSURANCE_OBJECT_TYPES,
  ASSURANCE_WEIGHT_FACTORS,
  type AssuranceObjectType,
  type AssurancePlan,
  assuranceService,
  type WeightFactor,
} from '../assuranceService'

const numberText = (value: number | null | undefined) => (value ? String(value) : '')

interface PlanEditorProps extends EditorManner {
  /** A new one has no id yet. */
  plan: Partial<AssurancePlan>
}

export function PlanEditor({ plan, ...manner }: PlanEditorProps) {
  const { t } = useTranslation('assurance')
  const { values, field } = useFields({
    titleAr: plan.titleAr ?? '',
    titleEn: plan.titleEn ?? '',
    sampleSize: numberText(plan.sampleSize),
    frequencyDays: numberText(plan.frequencyDays),
    skipRecentDays: numberText(plan.skipRecentDays),
  })
  const weights = useFields(
    Object.fromEntries(
      ASSURANCE_WEIGHT_FACTORS.map((factor) => [factor, String(plan.weights?.[factor] ?? '')]),
    ) as Record<WeightFactor, string>,
  )
  const [objectTypes, setObjectTypes] = useState<AssuranceObjectType[]>(plan.objectTypes ?? [])
  const [active, setActive] = useState(plan.active ?? true)

  const save = () =>
    assuranceService.savePlan(plan.id ?? null, {
      ...values,
      objectTypes,
      active,
      weights: Object.fromEntries(
        Object.entries(weights.values)
          .filter(([, weight]) => weight !== '')
          .map(([factor, weight]) => [factor, Number(weight)]),
      ),
    })

  return (
    <EditorForm
      {...manner}
      subject="assurance plan"
      saveLabel={t('plans.save')}
      isComplete={
        values.titleAr.trim() !== '' &&
        values.titleEn.trim() !== '' &&
        objectTypes.length > 0 &&
        values.sampleSize !== ''
      }
      save={save}
      failed={t('saveError')}
    >
      <FormGrid>
        <TextField {...field('titleAr')} label={t('plans.titleAr')} required />
        <TextField {...field('titleEn')} label={t('plans.titleEn')} required />
      </FormGrid>
      <strong>{t('plans.covers')}</strong>
      <Chips
        name="covers"
        label={t('plans.covers')}
        options={ASSURANCE_OBJECT_TYPES.map((type) => ({ value: type, label: t(`object.${type}`) }))}
        chosen={objectTypes}
        onToggle={(type) =>
          setObjectTypes(
            objectTypes.includes(type as AssuranceObjectType)
              ? objectTypes.filter((one) => one !== type)
              : [...objectTypes, type as AssuranceObjectType],
          )
        }
      />
      <FormGrid columns={3} alignItems="end">
        <TextField {...field('sampleSize')} type="number" label={t('plans.sampleSize')} required />
        <TextField {...field('frequencyDays')} type="number" label={t('plans.frequencyDays')} />
        <TextField {...field('skipRecentDays')} type="number" label={t('plans.skipRecentDays')} />
      </FormGrid>
      <Note>{t('plans.weightsHint')}</Note>
      <FormGrid columns={3} alignItems="end">
        {ASSURANCE_WEIGHT_FACTORS.map((factor) => (
          <TextField key={factor} {...weights.field(factor)} type="number" label={t(`weight.${factor}`)} />
        ))}
      </FormGrid>
      {plan.id && (
        <TickField name="plan-active" label={t('plans.active')} isTicked={active} onChange={setActive} />
      )}
    </EditorForm>
  )
}
