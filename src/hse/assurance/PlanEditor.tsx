/*
 * Edits an assurance plan, new or existing, in one form. The plan's numbers become texts for the
 * inputs, `useEditor` holds them and reports the changes, and saving turns the weights back into
 * numbers for `assuranceService.savePlan`. A plan without an id starts from defaults, is saved
 * with null as its id and gets no tick for being active.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { Chips } from '@/ui/Chips'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { toggled } from '@/ui/toggled'
import {
  ASSURANCE_OBJECT_TYPES,
  ASSURANCE_WEIGHT_FACTORS,
  type AssuranceObjectType,
  type AssurancePlan,
  assuranceService,
} from '../assuranceService'

/**
 * Turns the weight texts into numbers. Empty texts are dropped first because `Number('')` is 0,
 * which would turn a factor left blank into an explicit zero: { sif: '3', recentChange: '' }
 * becomes { sif: 3 }.
 */
const numbersIn = (texts: Record<string, string>) =>
  Object.fromEntries(
    Object.entries(texts)
      .filter(([, text]) => text !== '')
      .map(([name, text]) => [name, Number(text)]),
  )

/**
 * Tests for truthiness, so 0 gives an empty text just as null and undefined do, while 30 gives
 * '30'.
 */
const numberText = (value: number | null | undefined) => (value ? String(value) : '')

interface PlanEditorProps extends EditorManner {
  /** A new one has no id yet. */
  plan: Partial<AssurancePlan>
}

export function PlanEditor({ plan, ...manner }: PlanEditorProps) {
  const { t } = useTranslation('assurance')
  // A new plan is an empty object, so each field needs a fallback here: blank texts, no object
  // types, and active from the start.
  const editor = useEditor('assurance-plan', plan.id, {
    titleAr: plan.titleAr ?? '',
    titleEn: plan.titleEn ?? '',
    sampleSize: numberText(plan.sampleSize),
    frequencyDays: numberText(plan.frequencyDays),
    skipRecentDays: numberText(plan.skipRecentDays),
    weights: textsOf(ASSURANCE_WEIGHT_FACTORS, plan.weights ?? {}),
    objectTypes: plan.objectTypes ?? [],
    active: plan.active ?? true,
  })
  // `field` and `tick` supply the props of inputs that hold a single value. `objectTypes` is a
  // list and `weights` a record, so these go through `change`, which is given a whole new list or
  // record each time.
  const { values, change, field, tick, changes } = editor
  const { objectTypes, weights } = values

  // Titles of nothing but spaces do not count as complete, and at least one object type must be
  // chosen. In `save`, changed weights are still the editor's texts, so they are replaced by
  // numbers, and `before.weights` by the plan's own record; old and new can then be compared in
  // the same form. If the weights were not touched, `changes` goes out as it is.
  return (
    <EditorForm
      {...manner}
      editor={editor}
      saveLabel={t('plans.save')}
      isComplete={
        values.titleAr.trim() !== '' &&
        values.titleEn.trim() !== '' &&
        objectTypes.length > 0 &&
        values.sampleSize !== ''
      }
      save={() =>
        assuranceService.savePlan(plan.id ?? null, {
          ...changes,
          ...(changes.weights && {
            weights: numbersIn(changes.weights),
            before: { ...changes.before, weights: plan.weights },
          }),
        })
      }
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
        onToggle={(type) => change({ objectTypes: toggled(objectTypes, type as AssuranceObjectType) })}
      />
      <FormGrid columns={3} alignItems="end">
        <TextField {...field('sampleSize')} type="number" label={t('plans.sampleSize')} required />
        <TextField {...field('frequencyDays')} type="number" label={t('plans.frequencyDays')} />
        <TextField {...field('skipRecentDays')} type="number" label={t('plans.skipRecentDays')} />
      </FormGrid>
      <Note>{t('plans.weightsHint')}</Note>
      <FormGrid columns={3} alignItems="end">
        {ASSURANCE_WEIGHT_FACTORS.map((factor) => (
          <TextField
            key={factor}
            name={`weight-${factor}`}
            type="number"
            label={t(`weight.${factor}`)}
            value={weights[factor]}
            onChange={({ target }) => change({ weights: { ...weights, [factor]: target.value } })}
          />
        ))}
      </FormGrid>
      {plan.id && <TickField {...tick('active')} label={t('plans.active')} />}
    </EditorForm>
  )
}
