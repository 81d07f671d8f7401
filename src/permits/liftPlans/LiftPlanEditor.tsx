/*
 * Edits a new or a stored lift plan in one form. `useEditor` holds flat values, in which the
 * title, permit and category lie beside the details, while the service takes the details apart
 * from the rest: `DETAILS` decides which name belongs where when the plan is saved. Personnel and
 * checks are lists in the same values, and each edit replaces the whole list with a changed copy.
 * A plan that lacks its permit gets a form with the permit alone.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { useLoaded } from '@/core/useLoaded'
import { AddButton } from '@/ui/AddButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import {
  LIFT_CATEGORIES,
  LIFT_EQUIPMENT_TYPES,
  LIFT_PLAN_ROLES,
  type LiftPlan,
  type LiftPlanPerson,
  liftPlanService,
} from '../liftPlanService'
import { usePermitChoices } from '../usePermitChoices'
import { permitRepository } from '../permitRepository'
import { isCraneLift, LIFT_PLAN_DETAIL_FIELDS } from './liftPlanFields'

/**
 * Whatever comes besides `plan` goes on to `EditorForm` as it is.
 */
interface LiftPlanEditorProps extends EditorManner {
  /** A new one has no id yet. */
  plan: Partial<LiftPlan>
}

/**
 * The names that are stored in `plan.details`. The equipment type is added by hand because it has
 * a select of its own and is not among the text fields. A detail missing here would be saved as if
 * it belonged to the plan itself.
 */
const DETAILS = ['equipmentType', ...LIFT_PLAN_DETAIL_FIELDS.map(({ key }) => key)] as const
/**
 * Compares one by one because `includes` on this tuple accepts only its own literal names, not
 * just any string.
 */
const isDetail = (name: string) => DETAILS.some((detail) => detail === name)

/** One list with the entry at a place changed. */
const changed = <Item,>(list: Item[], place: number, changes: Partial<Item>) =>
  list.with(place, { ...list[place]!, ...changes })

const ENDED = ['CLOSED', 'CANCELLED', 'EXPIRED', 'REJECTED']

/** Permits to lift, with the plan's own, which may be in nobody's list any more. */
function useLiftingPermits({ permitId, permitNumber }: Partial<LiftPlan>) {
  // Nothing is there until the list has loaded, so the code below starts from an empty list.
  const permits = useLoaded(() => permitRepository.listCurrent())
  const lifting: { id: string; name: string; status: string }[] = usePermitChoices(
    (permits.value ?? []).filter(({ permitType }) => permitType === 'LIFTING'),
  )
  // The plan's own permit is added where the list does not hold it, also while that is still
  // loading. Otherwise the select would have a value without an option. The entry is built from
  // the plan, which knows the number but not the status, hence the empty one.
  return !permitId || lifting.some(({ id }) => id === permitId)
    ? lifting
    : [...lifting, { id: permitId, name: permitNumber ?? '', status: '' }]
}

export function LiftPlanEditor({ plan, ...manner }: LiftPlanEditorProps) {
  const { t } = useTranslation('engineering')
  // The order of the details matters: 'CRANE' comes first, so that a stored equipment type
  // overrides it. A new plan has no details, and spreading undefined adds nothing.
  const editor = useEditor(
    'lift-plan',
    plan.id,
    {
      ...textsOf(['title', 'permitId', 'liftCategory'], plan),
      ...textsOf(DETAILS, { equipmentType: 'CRANE', ...plan.details }),
      personnel: plan.personnel ?? [],
      prestartChecks: plan.prestartChecks ?? [],
    },
    'plan-',
  )
  const { values, change, field, changes } = editor
  const { personnel, prestartChecks } = values
  const permits = useLiftingPermits(plan)
  // The label comes from the same texts that the printed document and `PlanWords` use, so a detail
  // has one name everywhere.
  const detail = (key: (typeof DETAILS)[number]) => ({
    ...field(key),
    label: codeText('engineering', 'field', key),
  })

  // True gives the changed details, false all other changes. After edits to `title` and
  // `windLimit`, `changesIn(false)` holds `title` and `changesIn(true)` holds `windLimit`.
  const changesIn = (details: boolean) =>
    Object.fromEntries(Object.entries(changes).filter(([name]) => isDetail(name) === details))
  // `changesIn(false)` also contains the two lists with their blank rows, so the filtered lists
  // have to come after it to replace them. A list that was not changed is left out. One that was
  // emptied is still sent, since an empty array is truthy: that is how the last person is removed.
  const save = () =>
    liftPlanService.save(plan.id ?? null, {
      ...changesIn(false),
      changedDetails: changesIn(true),
      ...(changes.personnel && { personnel: personnel.filter(({ name }) => name.trim() !== '') }),
      ...(changes.prestartChecks && {
        prestartChecks: prestartChecks.filter(({ item }) => item.trim() !== ''),
      }),
    })

  // Both forms below share this. The title is the only thing required, and spaces alone do not
  // count. The form with the permit alone does not show the title, but its value still comes from
  // the plan.
  const form = {
    ...manner,
    editor,
    isComplete: values.title.trim() !== '',
    saveLabel: t('plan.save'),
    save,
    failed: '',
  }
  const permitField = (
    <SelectField
      {...field('permitId')}
      label={t('plan.permit')}
      options={optionsOf(permits, {
        none: '—',
        current: plan.permitId,
        // The empty status of an entry that was built from the plan is in no list of ended ones,
        // so it counts as open.
        isOpen: ({ status }) => !ENDED.includes(status ?? ''),
      })}
    />
  )
  // Such a plan may be edited even when it is approved (see `mayEdit`), so nothing but the permit
  // is offered here. The return has to stay below all hooks, which React needs in the same order
  // at each render.
  if (plan.lacksPermit) return <EditorForm {...form}>{permitField}</EditorForm>

  // Crane fields follow the equipment type as it is in the form now, not as it was stored, and
  // hiding them does not clear what they hold. Rows are keyed by their place because a key made
  // from the name would change with each letter typed, and the input would lose its focus.
  return (
    <EditorForm {...form}>
      <FormGrid columns={3}>
        <TextField {...field('title')} label={t('plan.titleLabel')} required />
        {permitField}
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
        {LIFT_PLAN_DETAIL_FIELDS.filter(({ craneOnly }) => !craneOnly || isCraneLift(values)).map(
          ({ key, isLong }) =>
            isLong ? <Textarea key={key} {...detail(key)} /> : <TextField key={key} {...detail(key)} />,
        )}
      </FormGrid>
      <strong>{t('plan.personnel')}</strong>
      {personnel.map(({ role, name }, place) => (
        <FormGrid key={place} columns={3} name={name || String(place + 1)}>
          <SelectField
            name={`role-${place}`}
            label={t('plan.role')}
            value={role}
            options={LIFT_PLAN_ROLES.map((value) => ({ value, label: t(`role.${value}`) }))}
            onChange={({ target }) =>
              change({
                personnel: changed(personnel, place, { role: target.value as LiftPlanPerson['role'] }),
              })
            }
          />
          <TextField
            name={`person-${place}`}
            label={t('plan.name')}
            value={name}
            onChange={({ target }) =>
              change({ personnel: changed(personnel, place, { name: target.value }) })
            }
          />
          <ButtonRow>
            <Button
              size="sm"
              variant="ghost"
              onClick={() => change({ personnel: personnel.toSpliced(place, 1) })}
            >
              {t('plan.remove')}
            </Button>
          </ButtonRow>
        </FormGrid>
      ))}
      <ButtonRow>
        <AddButton
          onClick={() => change({ personnel: [...personnel, { role: 'APPOINTED_PERSON', name: '' }] })}
        >
          {t('plan.addPerson')}
        </AddButton>
      </ButtonRow>
      <strong>{t('plan.checks')}</strong>
      {prestartChecks.map(({ item, done }, place) => (
        <FormGrid key={place} columns={2} name={item || String(place + 1)}>
          <TextField
            name={`check-${place}`}
            label={t('plan.checkItem')}
            value={item}
            onChange={({ target }) =>
              change({ prestartChecks: changed(prestartChecks, place, { item: target.value }) })
            }
          />
          <TickField
            name={`done-${place}`}
            label={t('plan.done')}
            isTicked={done}
            onChange={(isTicked) =>
              change({ prestartChecks: changed(prestartChecks, place, { done: isTicked }) })
            }
          />
        </FormGrid>
      ))}
      <ButtonRow>
        <AddButton onClick={() => change({ prestartChecks: [...prestartChecks, { item: '', done: false }] })}>
          {t('plan.addCheck')}
        </AddButton>
      </ButtonRow>
    </EditorForm>
  )
}
