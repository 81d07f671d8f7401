/*
 * Draws the first step's fields over state that the caller owns: form fields go up as partial
 * changes through `onChange`, type details through `onChangeDetails`. Without a permit the whole
 * form is open. Once one exists, type, cold permit, project, period, contractor, company and plans
 * are locked, while area, description, details, workers and assets stay editable. The choice of
 * type steers the rest: it decides whether a cold permit is asked for, which type fields appear,
 * and whether the end is moved.
 */
import { useTranslation } from 'react-i18next'
import { apart } from '@/core/apart'
import { FailureText } from '@/core/FailureText'
import { toDateTimeLocalValue } from '@/core/localMoment'
import { OfferedTexts } from '@/core/OfferedTexts'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { endOnItsDay } from '../dailyEnd'
import type { Permit, PermitDetails } from '../permitRecords'
import { PERMIT_TYPES, type PermitType } from '@/work/permitTypes'
import { TypeDataFields } from '../typeData/TypeDataFields'
import { COMMON_PERMIT_FIELDS } from '../typeData/typeFields'
import { PickList } from './PickList'
import { PlanFields } from './PlanFields'
import type { WizardLists } from './useWizardLists'
import type { WorkForm } from './workForm'

interface WorkStepProps {
  /** None until the draft exists. Then only what may still change can be changed. */
  permit: Permit | undefined
  form: WorkForm
  /**
   * Takes only the keys that changed, to be merged over the rest of the form.
   */
  onChange: (changes: Partial<WorkForm>) => void
  details: PermitDetails
  /**
   * Takes the complete details, not a part of them as `onChange` does.
   */
  onChangeDetails: (details: PermitDetails) => void
  lists: WizardLists
}

/** What the work is, where, when and by whom. */
export function WorkStep({ permit, form, onChange, details, onChangeDetails, lists }: WorkStepProps) {
  const { t } = useTranslation('permits')
  const isNew = permit === undefined
  // Builds the props that a text or select input shares, so `field('area')` gives the name
  // `permit-area`, the text and a handler. It suits string fields only: an array would be shown
  // joined by commas, which is why workers, assets and the tick have handlers of their own.
  const field = (name: keyof WorkForm & string) => ({
    name: `permit-${name}`,
    value: String(form[name] ?? ''),
    // The computed key is widened by TypeScript, so the compiler would not object to a string
    // written into `workerIds` or `ackRequired`.
    onChange: ({ target }: { target: { value: string } }) => onChange({ [name]: target.value }),
  })
  // Changes the label only. The cold permit field is there for each type but GENERAL, and until
  // the policies are known this is true for all of those.
  const needsCold = lists.needsColdPermit(form.permitType)
  // With no cold permits the field still has its one empty option, whose label then says that
  // there are none.
  const hasColdPermits = lists.coldPermits.length > 0

  return (
    <>
      <FormGrid columns={3}>
        <SelectField
          {...field('permitType')}
          label={t('field.type')}
          disabled={!isNew || lists.arePoliciesAwaited}
          options={PERMIT_TYPES.map((value) => ({ value, label: t(`type.${value}`) }))}
          onChange={({ target }) => {
            // The cast holds because the options are built from `PERMIT_TYPES`. This handler
            // stands after the spread of `field` and so replaces the plain one.
            const permitType = target.value as PermitType
            const { fromLocal, toLocal } = form
            // Both ends must be filled in, as an empty string would make an invalid Date. The
            // answer depends on the policies, which is why the field is disabled while they are
            // awaited. When this is false or an empty string, the spread below adds nothing and
            // the end stays as it was.
            const endsWithDay = lists.closesDaily(permitType) && fromLocal && toLocal
            // Type and end go up in one call, so the form is not left for a moment with the new
            // type and the old end. A cold permit chosen earlier is not cleared here: `newPermit`
            // drops it when the type is GENERAL.
            onChange({
              permitType,
              ...(endsWithDay && {
                toLocal: toDateTimeLocalValue(endOnItsDay(new Date(fromLocal), new Date(toLocal))),
              }),
            })
          }}
        />
        {form.permitType !== 'GENERAL' && (
          <SelectField
            {...field('parentPermitId')}
            label={t(needsCold ? 'wizard.coldPermitRequired' : 'wizard.coldPermit')}
            disabled={!isNew}
            options={[
              { value: '', label: hasColdPermits ? '—' : t('wizard.noColdPermit') },
              ...lists.coldPermits.map((cold) => ({
                value: cold.id,
                // Each apart, or a narrow field cuts off the number where the page runs from the right.
                label: [cold.permitNumber, cold.area, cold.project, t(`status.${cold.status as 'ACTIVE'}`)]
                  .map((part) => apart(part ?? ''))
                  .filter(Boolean)
                  .join(' · '),
              })),
            ]}
          />
        )}
        <SelectField
          {...field('projectId')}
          label={t('field.project')}
          disabled={!isNew}
          options={optionsOf(lists.projects, { none: '—', current: form.projectId })}
        />
        <TextField {...field('area')} label={t('field.area')} list="permit-areas" />
        <OfferedTexts id="permit-areas" texts={lists.areas} />
        <TextField
          {...field('fromLocal')}
          type="datetime-local"
          label={t('field.from')}
          disabled={!isNew}
          required
        />
        <TextField
          {...field('toLocal')}
          type="datetime-local"
          label={t('field.to')}
          error={
            form.toLocal &&
            form.toLocal <= form.fromLocal && <FailureText>A VALID PERIOD IS REQUIRED</FailureText>
          }
          disabled={!isNew}
          required
        />
        <SelectField
          {...field('contractorId')}
          label={t('field.contractor')}
          disabled={!isNew}
          options={optionsOf(lists.contractors, {
            none: t('field.noContractor'),
            current: form.contractorId,
            // Runs on the contractor's own status, while the id that the form already holds is
            // passed separately as `current`.
            isOpen: ({ status }) => status === 'ACTIVE',
          })}
        />
        {!form.contractorId && (
          <TextField {...field('performerCompany')} label={t('field.company')} disabled={!isNew} />
        )}
        <PlanFields field={field} disabled={!isNew} permit={permit} />
      </FormGrid>
      <Textarea {...field('description')} label={t('field.description')} required />
      <TypeDataFields
        type={form.permitType}
        fields={COMMON_PERMIT_FIELDS}
        value={details}
        onChange={onChangeDetails}
        prefix="permit-details"
      />
      <PickList
        label={t('field.workers')}
        items={lists.workers}
        chosen={form.workerIds}
        onChange={(workerIds) => onChange({ workerIds })}
      />
      <PickList
        label={t('field.assets')}
        items={lists.assets}
        chosen={form.assetIds}
        onChange={(assetIds) => onChange({ assetIds })}
      />
      {isNew && (
        <TickField
          name="permit-ackRequired"
          label={t('ack.requireOnCreate')}
          isTicked={form.ackRequired}
          onChange={(ackRequired) => onChange({ ackRequired })}
        />
      )}
    </>
  )
}
