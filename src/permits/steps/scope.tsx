import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import type { Permit } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { useAssetChoices } from '../useAssetChoices'
import { useWorkerChoices } from '../useWorkerChoices'
import { PickList } from '../wizard/PickList'
import { PlanFields } from '../wizard/PlanFields'
import type { StepFields, StepKind } from './stepKind'

/** Another machine takes the place of one that may not be used. */
const needsOtherAssets = ({ blockers }: Permit) => blockers.some(({ code }) => code.includes('ASSET'))

/** A crew goes on without a worker who may not. */
const needsOtherWorkers = ({ blockers }: Permit) =>
  blockers.some(({ code }) => /^(WORKER|COMPETENCY)/.test(code))

/** The plans in force take the place of those that were replaced or withdrawn. */
const needsOtherPlans = ({ blockers, newerStatement }: Permit) =>
  Boolean(newerStatement) ||
  blockers.some(({ code }) => code === 'MS_NOT_APPROVED' || code === 'RA_NOT_APPROVED')

const idsIn = (entry: string | undefined) => entry?.split(' ').filter(Boolean) ?? []

function OtherAssets({ entries, enter }: Pick<StepFields, 'entries' | 'enter'>) {
  const { t } = useTranslation('permits')
  return (
    <PickList
      label={t('field.assets')}
      items={useAssetChoices()}
      chosen={idsIn(entries.assetIds)}
      onChange={(ids) => enter({ assetIds: ids.join(' ') })}
    />
  )
}

function OtherWorkers({ permit, entries, enter }: Pick<StepFields, 'permit' | 'entries' | 'enter'>) {
  const { t } = useTranslation('permits')
  return (
    <PickList
      label={t('field.workers')}
      items={useWorkerChoices(permit.workers)}
      chosen={idsIn(entries.workerIds)}
      onChange={(ids) => enter({ workerIds: ids.join(' ') })}
    />
  )
}

function ScopeFields({ permit, field, entries, enter }: StepFields) {
  const { t } = useTranslation('permits')
  return (
    <>
      <Textarea {...field('description')} label={t('field.description')} required />
      <TextField {...field('area')} label={t('field.area')} />
      {needsOtherPlans(permit) && <PlanFields field={field} />}
      {needsOtherWorkers(permit) && <OtherWorkers permit={permit} entries={entries} enter={enter} />}
      {needsOtherAssets(permit) && <OtherAssets entries={entries} enter={enter} />}
      {permit.status === 'SUSPENDED' && <Note>{t('form.scopeRevision')}</Note>}
    </>
  )
}

export const scope: StepKind = {
  title: 'form.scope',
  proposes: ({ permit }) => ({
    description: permit.description,
    area: permit.area ?? '',
    ...(needsOtherPlans(permit) && {
      methodStatementId: permit.methodStatementId ?? '',
      riskAssessmentId: permit.riskAssessmentId ?? '',
    }),
    ...(needsOtherWorkers(permit) && { workerIds: permit.workers.map(({ id }) => id).join(' ') }),
    ...(needsOtherAssets(permit) && { assetIds: permit.assets.map(({ id }) => id).join(' ') }),
  }),
  Fields: ScopeFields,
  sends: ['description', 'area', 'methodStatementId', 'riskAssessmentId', 'workerIds', 'assetIds'],
  sendsChanges: true,
  action: (permitId, entries) => permitRepository.updateScope(permitId, entries),
}
