import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import {
  LIFT_CATEGORIES,
  LIFT_EQUIPMENT_TYPES,
  LIFT_PLAN_ROLES,
  type LiftPlan,
  type LiftPlanCheck,
  type LiftPlanPerson,
  liftPlanService,
} from '../liftPlanService'
import { type PermitLine, permitName } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { isCraneLift, LIFT_PLAN_DETAIL_FIELDS } from './liftPlanFields'

interface LiftPlanEditorProps extends EditorManner {
  /** A new one has no id yet. */
  plan: Partial<LiftPlan>
}

/** One list with the entry at a place changed, or without it. */
const changed = <Item,>(list: Item[], place: number, changes: Partial<Item>) =>
  list.map((item, index) => (index === place ? { ...item, ...changes } : item))

const ENDED = ['CLOSED', 'CANCELLED', 'EXPIRED', 'REJECTED']

/** Permits to lift, with the plan's own, which may be in nobody's list any more. */
function liftingPermits(permits: PermitLine[], { permitId, permitNumber }: Partial<LiftPlan>) {
  const lifting = permits
    .filter(({ permitType }) => permitType === 'LIFTING')
    .map((permit) => ({ id: permit.id, name: permitName(permit), status: permit.status as string }))
  return !permitId || lifting.some(({ id }) => id === permitId)
    ? lifting
    : [...lifting, { id: permitId, name: permitNumber ?? '', status: '' }]
}

export function LiftPlanEditor({ plan, ...manner }: LiftPlanEditorProps) {
  const { t } = useTranslation('engineering')
  const { values, field } = useFields(
    { title: plan.title ?? '', permitId: plan.permitId ?? '', liftCategory: plan.liftCategory ?? '' },
    'plan-',
  )
  const permits = useLoaded(() => permitRepository.listCurrent())
  const [details, setDetails] = useState<Partial<Record<string, string>>>({
    equipmentType: 'CRANE',
    ...plan.details,
  })
  const [personnel, setPersonnel] = useState<LiftPlanPerson[]>(plan.personnel ?? [])
  const [checks, setChecks] = useState<LiftPlanCheck[]>(plan.prestartChecks ?? [])
  const detail = (key: string) => ({
    name: `detail-${key}`,
    label: codeText('engineering', 'field', key),
    value: details[key] ?? '',
    onChange: ({ target }: { target: { value: string } }) =>
      setDetails((before) => ({ ...before, [key]: target.value })),
  })

  return (
    <EditorForm
      {...manner}
      subject="plan"
      isComplete={values.title.trim() !== ''}
      saveLabel={t('plan.save')}
      save={() =>
        liftPlanService.save(plan.id ?? null, {
          ...values,
          details,
          personnel: personnel.filter(({ name }) => name.trim() !== ''),
          prestartChecks: checks.filter(({ item }) => item.trim() !== ''),
        })
      }
      failed=""
    >
      <FormGrid columns={3}>
        <TextField {...field('title')} label={t('plan.titleLabel')} required />
        <SelectField
          {...field('permitId')}
          label={t('plan.permit')}
          options={optionsOf(liftingPermits(permits.value ?? [], plan), {
            none: '—',
            current: plan.permitId,
            isOpen: ({ status }) => !ENDED.includes(status ?? ''),
          })}
        />
        <SelectField
          {...field('liftCategory')}
          label={t('plan.category')}
          options={[
            { value: '', label: '—' },
            ...LIFT_CATEGORIES.map((value) => ({ value: value as string, label: t(`plan.cat.${value}`) })),
          ]}
        />
        <SelectField
          {...detail('equipmentType')}
          options={LIFT_EQUIPMENT_TYPES.map((value) => ({ value, label: t(`plan.equip.${value}`) }))}
        />
      </FormGrid>
      <FormGrid columns={2}>
        {LIFT_PLAN_DETAIL_FIELDS.filter(({ craneOnly }) => !craneOnly || isCraneLift(details)).map(
          ({ key, isLong }) =>
            isLong ? <Textarea key={key} {...detail(key)} /> : <TextField key={key} {...detail(key)} />,
        )}
      </FormGrid>
      <strong>{t('plan.personnel')}</strong>
      {personnel.map(({ role, name }, place) => (
        <FormGrid key={place} columns={3}>
          <SelectField
            name={`role-${place}`}
            label={t('plan.role')}
            value={role}
            options={LIFT_PLAN_ROLES.map((value) => ({ value, label: t(`role.${value}`) }))}
            onChange={({ target }) =>
              setPersonnel(changed(personnel, place, { role: target.value as LiftPlanPerson['role'] }))
            }
          />
          <TextField
            name={`person-${place}`}
            label={t('plan.name')}
            value={name}
            onChange={({ target }) => setPersonnel(changed(personnel, place, { name: target.value }))}
          />
          <Button
            size="sm"
            variant="ghost"
            onClick={() => setPersonnel(personnel.filter((_, index) => index !== place))}
          >
            {t('plan.remove')}
          </Button>
        </FormGrid>
      ))}
      <ButtonRow>
        <Button
          size="sm"
          variant="ghost"
          onClick={() => setPersonnel([...personnel, { role: 'APPOINTED_PERSON', name: '' }])}
        >
          {t('plan.addPerson')}
        </Button>
      </ButtonRow>
      <strong>{t('plan.checks')}</strong>
      {checks.map(({ item, done }, place) => (
        <FormGrid key={place} columns={2}>
          <TextField
            name={`check-${place}`}
            label={t('plan.checkItem')}
            value={item}
            onChange={({ target }) => setChecks(changed(checks, place, { item: target.value }))}
          />
          <TickField
            name={`done-${place}`}
            label={t('plan.done')}
            isTicked={done}
            onChange={(isTicked) => setChecks(changed(checks, place, { done: isTicked }))}
          />
        </FormGrid>
      ))}
      <ButtonRow>
        <Button size="sm" variant="ghost" onClick={() => setChecks([...checks, { item: '', done: false }])}>
          {t('plan.addCheck')}
        </Button>
      </ButtonRow>
    </EditorForm>
  )
}
