/*
 * Shows and edits whose equipment an asset is and, for lifting equipment, what it may carry. The
 * outer card decides from the details whether there is anything to show and whether the
 * contractor's status calls for a warning, then hands them to the form. The form keeps what was
 * typed apart from what is stored, and handleSave builds its request from the differences. Once
 * the asset has been reloaded, the edits are dropped.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { isOwnerOrAdmin } from '@/core/roles'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { sent, textsOf } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { useChanges } from '@/ui/useChanges'
import { type AssetDetails, EXAMINATION_BASES } from '../assetRecords'
import { assetService } from '../assetService'
import type { AssetCardProps } from './LoadedAsset'
import { useAssetPapers } from './useAssetPapers'

/** What was mistyped stands on the machine's papers until somebody corrects it. */
const IDENTITY = ['name', 'assetCode', 'serialNumber'] as const

/**
 * Stands apart from the card so that its hooks start with details that exist; the card returns
 * before rendering it when there are none.
 */
function EquipmentDetailsForm({ details, ...card }: AssetCardProps & { details: AssetDetails }) {
  const { t } = useTranslation(['hseRegisters', 'assetPages'])
  const { file, action, papers, reload } = card
  const { profile } = useAuth()
  const { contractors } = useOrgLists({ contractors: true })
  const { saveExaminationReport } = useAssetPapers(card)
  // The inputs work with strings, so a missing load starts as an empty string and not as the text
  // "null". A missing unit starts as t.
  const { values, field, changes, isChanged, forget } = useChanges({
    contractorId: details.contractorId ?? '',
    safeWorkingLoad: String(details.safeWorkingLoad ?? ''),
    safeWorkingLoadUnit: (details.safeWorkingLoadUnit ?? 't') as string,
    examinationBasis: (details.examinationBasis ?? '') as string,
    ...textsOf(IDENTITY, file.asset),
  })
  // The family decides whether load, unit, basis and the examination report are offered. The
  // report also needs at least one inspection, but not the right to edit.
  const isLifting = details.familyCode === 'LIFTING_EQUIPMENT'
  // Those who may not edit still see the contractor and the load, disabled; the identity fields
  // and the save button are left out for them.
  const canEdit = isOwnerOrAdmin(profile) || profile?.roleKey === 'supervisor'

  function handleSave() {
    // Load and unit are sent together when either has changed: going from t to kg at a load of 5
    // sends "5" and "kg". Clearing the load makes changes.safeWorkingLoad an empty string, which
    // ?? keeps, where || would go on to the unit and could miss the change. load is then null, and
    // the && makes the unit null too.
    const load = values.safeWorkingLoad || null
    return action.run(
      'details',
      () =>
        assetService.setDetails(file.asset.id, {
          ...sent(changes, ['contractorId', 'examinationBasis']),
          // No load has no unit.
          ...((changes.safeWorkingLoad ?? changes.safeWorkingLoadUnit) !== undefined && {
            safeWorkingLoad: load,
            safeWorkingLoadUnit: load && values.safeWorkingLoadUnit,
          }),
        }),
      {
        failed: t('saveError'),
        done: async () => {
          // The edits are forgotten only after the reload has resolved; if it rejects, forget is
          // not reached and they stay.
          await reload()
          forget()
        },
      },
    )
  }

  return (
    <>
      <SelectField
        {...field('contractorId')}
        label={t('asset.contractor')}
        disabled={!canEdit}
        options={optionsOf(contractors, { none: t('asset.noContractor'), current: details.contractorId })}
      />
      {isLifting && (
        <FormGrid>
          <TextField {...field('safeWorkingLoad')} type="number" label={t('asset.swl')} disabled={!canEdit} />
          <SelectField
            {...field('safeWorkingLoadUnit')}
            label={t('asset.unit')}
            disabled={!canEdit}
            options={['t', 'kg'].map((unit) => ({ value: unit, label: unit }))}
          />
          <SelectField
            {...field('examinationBasis')}
            label={t('asset.basis')}
            disabled={!canEdit}
            options={[
              { value: '', label: '—' },
              ...EXAMINATION_BASES.map((basis) => ({ value: basis, label: t(`asset.bases.${basis}`) })),
            ]}
          />
        </FormGrid>
      )}
      {canEdit && (
        <FormGrid columns={4}>
          {IDENTITY.map((name) => (
            <TextField
              key={name}
              {...field(name)}
              label={t(`assetPages:fields.${name}`)}
              required={name === 'name'}
            />
          ))}
        </FormGrid>
      )}
      <ButtonRow>
        {canEdit && (
          <SaveButton
            size="sm"
            isChanged={isChanged}
            disabled={!values.name.trim()}
            saved={t('asset.saved')}
            loading={action.busy === 'details'}
            onClick={handleSave}
          />
        )}
        {isLifting && Boolean(file.inspections?.length) && (
          <Button
            size="sm"
            variant="ghost"
            loading={papers.busy === 'examination'}
            onClick={saveExaminationReport}
          >
            {t('asset.thoroughReport')}
          </Button>
        )}
      </ButtonRow>
    </>
  )
}

/** Whose the asset is, what lifting equipment may carry, and what it is called. */
export function EquipmentDetailsCard(props: AssetCardProps) {
  const { t } = useTranslation('hseRegisters')
  const { details } = props.file
  if (!details) return null
  const { contractorStatus, safeWorkingLoad, safeWorkingLoadUnit } = details
  // One that is restricted may do some work, and its assets may be used in that.
  const isSuspended = contractorStatus !== null && !['ACTIVE', 'RESTRICTED'].includes(contractorStatus)
  // A status other than ACTIVE or RESTRICTED opens the card, so the badge is seen without
  // unfolding it. A status of null raises no warning.
  return (
    <Card
      folds={isSuspended ? 'open' : 'closed'}
      title={t('asset.details')}
      summary={safeWorkingLoad && <span dir="ltr">{`${safeWorkingLoad} ${safeWorkingLoadUnit}`}</span>}
    >
      {isSuspended && <StatusBadge status="EXPIRED">{t('asset.contractorSuspended')}</StatusBadge>}
      <EquipmentDetailsForm {...props} details={details} />
    </Card>
  )
}
