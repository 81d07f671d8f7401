/*
 * Creates or changes a competency requirement: whom or what it applies to, which credential
 * satisfies it and what happens when that is missing. Values start from the given requirement over
 * a few defaults, and the save sends what useEditor reports as changed. The scope type steers the
 * form, as it decides whether the scope key is picked from a list or typed as a job title.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { EditorForm } from '@/core/EditorForm'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import type { Project, Site } from '@/organisation/projectsRepository'
import { PERMIT_TYPES } from '@/work/permitTypes'
import { textsOf } from '@/ui/formTexts'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { activityOptions } from '@/work/activityOptions'
import { CREDENTIAL_KINDS, REQUIREMENT_SCOPE_TYPES, type CompetencyRequirement } from '../workerRecords'
import { JOB_TITLES } from '../workers/JobTitles'
import { workforceRepository } from '../workforceRepository'

/**
 * The values that are edited as text, among them renewalMonths, though it is a number field. The
 * tick for active is a boolean and is added apart. Being const, the list keeps the exact names as
 * types.
 */
const FIELDS = [
  'titleAr',
  'titleEn',
  'scopeType',
  'scopeKey',
  'credentialKind',
  'activityKey',
  'nameMatch',
  'renewalMonths',
  'effect',
  'basis',
] as const

/**
 * An absent id is what marks a requirement as new: the save then passes null, and the tick for
 * active is not shown.
 */
interface RequirementFormProps {
  /** A new one has no id yet. */
  requirement: Partial<CompetencyRequirement>
  projects: Project[]
  sites: Site[]
  /** How many workers have this job title. */
  countWithTitle: (title: string) => number
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
  onClose: () => void
}

export function RequirementForm({
  requirement,
  projects,
  sites,
  countWithTitle,
  ...form
}: RequirementFormProps) {
  const { t } = useTranslation(['workforce', 'permits', 'policies'])
  // The requirement is spread last, so what it holds wins over the defaults: { scopeType: 'SITE' }
  // starts with SITE and still blocks. A new one is active, as nothing was said otherwise.
  const editor = useEditor(
    'requirement',
    requirement.id,
    {
      ...textsOf(FIELDS, { scopeType: 'PERMIT_TYPE', effect: 'BLOCK', ...requirement }),
      active: requirement.active ?? true,
    },
    'requirement-',
  )
  const { values, change, field, tick, changes } = editor
  const { scopeType, scopeKey } = values
  // Shared by projects and sites. The place already set is passed as the current one, and isOpen
  // answers true for whichever place it is asked about.
  const places = { none: '—', current: requirement.scopeKey, isOpen: () => true }
  // Options by scope type, each list headed by '—' for nothing chosen.
  const choices: Record<string, { value: string; label: string }[]> = {
    PERMIT_TYPE: [
      { value: '', label: '—' },
      ...PERMIT_TYPES.map((type) => ({ value: type as string, label: codeText('permits', 'type', type) })),
    ],
    ACTIVITY: activityOptions('—'),
    PROJECT: optionsOf(projects, places),
    SITE: optionsOf(sites, places),
  }
  // Undefined for a scope type without a list, and the form then shows the job title field. A new
  // scope type that needs a list must be added to choices, or it would be typed as a job title.
  const scopes = choices[values.scopeType]
  // Both titles and the scope key must be filled, and at least one of kind, activity and name must
  // narrow the credential. With all three left at 'any' the form is incomplete; a nameMatch of
  // 'first aid' alone is enough.
  const isComplete =
    [values.titleAr, values.titleEn, values.scopeKey].every((text) => text.trim() !== '') &&
    [values.credentialKind, values.activityKey, values.nameMatch].some((text) => text.trim() !== '')

  // Scope type and key are saved as a pair. If just the key changes from one site to another,
  // changes lacks scopeType, the ?? falls through to scopeKey, and both are sent; if neither
  // changed, nothing is added. Choosing another scope type empties the key, because a site's key
  // means nothing among permit types, and the form stays incomplete until a new key is given.
  return (
    <EditorForm
      {...form}
      editor={editor}
      isComplete={isComplete}
      save={() =>
        workforceRepository.saveRequirement(requirement.id ?? null, {
          ...changes,
          // One says what the other means.
          ...((changes.scopeType ?? changes.scopeKey) !== undefined && { scopeType, scopeKey }),
        })
      }
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('titleAr')} label={t('req.titleAr')} required />
        <TextField {...field('titleEn')} label={t('req.titleEn')} required />
        <SelectField
          {...field('scopeType')}
          label={t('req.scopeType')}
          options={REQUIREMENT_SCOPE_TYPES.map((type) => ({ value: type, label: t(`req.scope.${type}`) }))}
          onChange={({ target }) => change({ scopeType: target.value, scopeKey: '' })}
        />
        {scopes ? (
          <SelectField
            {...field('scopeKey')}
            label={t(values.scopeType === 'SITE' ? 'req.scope.SITE' : 'req.scopeKey')}
            options={scopes}
            required
          />
        ) : (
          <TextField
            {...field('scopeKey')}
            label={t('req.jobTitle')}
            list={JOB_TITLES}
            // Of a title that nobody has, nobody would ever hear that something is missing.
            helperText={values.scopeKey && t('req.withTitle', { count: countWithTitle(values.scopeKey) })}
            required
          />
        )}
        <SelectField
          {...field('credentialKind')}
          label={t('req.kind')}
          options={[
            { value: '', label: t('req.any') },
            ...CREDENTIAL_KINDS.map((kind) => ({ value: kind as string, label: t(`cred.kinds.${kind}`) })),
          ]}
        />
        <SelectField
          {...field('activityKey')}
          label={t('req.activity')}
          options={activityOptions(t('req.any'))}
        />
        <TextField {...field('nameMatch')} label={t('req.nameMatch')} />
        <TextField {...field('renewalMonths')} type="number" label={t('req.renewal')} />
        <SelectField
          {...field('effect')}
          label={t('req.ifMissing')}
          options={(['BLOCK', 'ATTENTION'] as const).map((effect) => ({
            value: effect,
            label: t(`req.effect.${effect}`),
          }))}
        />
      </FormGrid>
      <TextField {...field('basis')} label={t('req.basis')} />
      {requirement.id && <TickField {...tick('active')} label={t('req.active')} />}
    </EditorForm>
  )
}
