/*
 * Changes what a permit covers. The status decides what can be edited: a draft shows description,
 * area and plans, a suspended permit shows these and also crew and assets, and any other status
 * shows crew and assets alone. Entries are strings, so a list is kept as ids with blanks between
 * them, and `before` as JSON text. Only entries that differ from those proposed at opening are
 * meant to be sent.
 */
import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { permitRepository } from '../permitRepository'
import { useAssetChoices } from '../useAssetChoices'
import { useWorkerChoices } from '../useWorkerChoices'
import { PickList } from '../wizard/PickList'
import { PlanFields } from '../wizard/PlanFields'
import { idsIn, type StepFields, type StepKind } from './stepKind'

/** Who does the work, and with which machines. */
function CrewAndAssets({ permit, entries, enter }: Pick<StepFields, 'permit' | 'entries' | 'enter'>) {
  const { t } = useTranslation('permits')
  const chosen = (name: 'workerIds' | 'assetIds') => {
    const before = idsIn(entries[name])
    return {
      chosen: before,
      // The earlier `before` is spread last, so the first value noted for a list wins and the
      // other list's is kept. Going from 'a b' to 'a' notes ["a","b"]; going on to 'b' would offer
      // ["a"], but the noted pair stays. Spread first, it would be overwritten at each click.
      onChange: (ids: string[]) =>
        enter({
          [name]: ids.join(' '),
          // What a colleague makes of the same list meanwhile stays.
          before: JSON.stringify({ [name]: before, ...JSON.parse(entries.before ?? '{}') }),
        }),
    }
  }
  return (
    <>
      <PickList
        label={t('field.workers')}
        items={useWorkerChoices(permit.workers)}
        {...chosen('workerIds')}
      />
      <PickList label={t('field.assets')} items={useAssetChoices(permit.assets)} {...chosen('assetIds')} />
    </>
  )
}

function ScopeFields({ permit, field, entries, enter }: StepFields) {
  const { t } = useTranslation('permits')
  const isStopped = permit.status === 'SUSPENDED'
  const isDraft = permit.status === 'DRAFT'
  // Both statuses get the note about approval, while a suspended permit gets the one about
  // revision.
  const isApproved = permit.status === 'APPROVED' || permit.status === 'READY'
  return (
    <>
      {/* What else a permit says stays as people signed it, until its work was stopped. */}
      {(isDraft || isStopped) && (
        <>
          <Textarea {...field('description')} label={t('field.description')} required />
          <TextField {...field('area')} label={t('field.area')} />
          <PlanFields field={field} permit={permit} />
        </>
      )}
      {/* A draft's own form has them. */}
      {!isDraft && (
        <>
          <CrewAndAssets permit={permit} entries={entries} enter={enter} />
          {isStopped && <Note>{t('form.scopeRevision')}</Note>}
          {isApproved && <Note>{t('form.scopeApproval')}</Note>}
        </>
      )}
    </>
  )
}

export const scope: StepKind = {
  title: 'form.scope',
  // These values are also what later entries are compared with. Ids are therefore joined with one
  // blank, just as `onChange` joins them, and missing values become '' like an emptied field.
  proposes: ({ permit }) => ({
    description: permit.description,
    area: permit.area ?? '',
    methodStatementId: permit.methodStatementId ?? '',
    riskAssessmentId: permit.riskAssessmentId ?? '',
    workerIds: permit.workers.map(({ id }) => id).join(' '),
    assetIds: permit.assets.map(({ id }) => id).join(' '),
  }),
  Fields: ScopeFields,
  sends: ['description', 'area', 'methodStatementId', 'riskAssessmentId', 'workerIds', 'assetIds', 'before'],
  sendsChanges: true,
  // Goes through the repository with a function of its own instead of naming a permit action, and
  // receives the entries as one object.
  action: (permitId, entries) => permitRepository.updateScope(permitId, entries),
}
