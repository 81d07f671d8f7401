/*
 * Shows the form for a new or existing change and saves it through `mocRepository.save`. `textsOf`
 * turns the record into form text, `useEditor` holds that text together with the impact ticks, and
 * `field` binds each input to its value. On save, the edits go through `sent` before they reach
 * the repository. A change without an id is saved with null and also gets a note about attaching
 * after saving. The form counts as complete once the title holds more than spaces.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import type { Project } from '@/organisation/projectsRepository'
import { FormGrid } from '@/ui/FormGrid'
import { sent, textsOf } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { namesOf, optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import type { MethodStatementSummary } from '../methodStatementRecords'
import {
  MOC_CATEGORIES,
  MOC_CHANGE_TYPES,
  MOC_IMPACT_AREAS,
  MOC_RISK_LEVELS,
  type MocRecord,
  mocRepository,
} from '../mocRepository'

/**
 * Each of these may be null in `MocRecord`, while the form works on text, so `save` hands this
 * list to `sent` next to the edits.
 */
const CHOSEN = ['projectId', 'riskBefore', 'riskAfter', 'methodStatementId', 'startDate', 'endDate'] as const
/**
 * The type of `long` is built from this list, so a name must stand here before it can be drawn as
 * a text area.
 */
const LONG_FIELDS = [
  'description',
  'reason',
  'technicalBasis',
  'hazards',
  'proceduresToUpdate',
  'trainingRequired',
] as const
/**
 * `impact` is left out because it is an object of ticks and not text; it is added to the editor's
 * values on its own.
 */
const FIELDS = [...LONG_FIELDS, 'title', 'changeType', 'category', 'area', ...CHOSEN] as const

interface MocEditorProps extends EditorManner {
  /** A new one has no id yet. */
  change: Partial<MocRecord>
  projects: Project[]
  statements: MethodStatementSummary[]
}

/**
 * What remains in `manner` belongs to `EditorManner` and goes on to `EditorForm` as it came.
 */
export function MocEditor({ change, projects, statements, ...manner }: MocEditorProps) {
  const { t } = useTranslation('moc')
  // The defaults stand before `...change`, so a stored TEMPORARY replaces PERMANENT, while a new
  // change without a type starts as PERMANENT and OTHER. A key that is present but undefined would
  // replace the default too.
  const editor = useEditor(
    'moc',
    change.id,
    {
      ...textsOf(FIELDS, { changeType: 'PERMANENT', category: 'OTHER', ...change }),
      impact: change.impact ?? {},
    },
    'moc-',
  )
  const { values, field, changes } = editor
  // The key is needed because `long` is also used as a `map` callback, where React asks for one on
  // each element.
  const long = (name: (typeof LONG_FIELDS)[number]) => (
    <Textarea key={name} {...field(name)} label={t(`field.${name}`)} />
  )
  // The blank option comes first so that a level can stay open while drafting; the workflow shows
  // a message before submission as long as either level is missing.
  const risk = (name: 'riskBefore' | 'riskAfter') => (
    <SelectField
      {...field(name)}
      label={t(`field.${name}`)}
      options={[
        { value: '', label: '—' },
        ...MOC_RISK_LEVELS.map((value) => ({ value: value as string, label: t(`risk.${value}`) })),
      ]}
    />
  )

  // A rejected change is never passed on as unchanged, so it can be saved again without an edit.
  // Each impact tick copies the ticks held so far before it sets its own area: with PEOPLE ticked,
  // ticking LEGAL hands over both, whereas the new key alone would leave PEOPLE out of the object.
  return (
    <EditorForm
      {...manner}
      // A rejected one is a draft again as soon as it is saved.
      editor={{ ...editor, isUnchanged: editor.isUnchanged && change.status !== 'REJECTED' }}
      saveLabel={t('save')}
      isComplete={values.title.trim() !== ''}
      save={() => mocRepository.save(change.id ?? null, sent(changes, CHOSEN))}
      failed={t('saveError')}
    >
      <strong>{t('section.what')}</strong>
      <FormGrid columns={3}>
        <TextField {...field('title')} label={t('field.title')} required />
        <SelectField
          {...field('changeType')}
          label={t('field.changeType')}
          options={MOC_CHANGE_TYPES.map((value) => ({ value, label: t(`type.${value}`) }))}
        />
        <SelectField
          {...field('category')}
          label={t('field.category')}
          options={MOC_CATEGORIES.map((value) => ({ value, label: t(`category.${value}`) }))}
        />
        <SelectField
          {...field('projectId')}
          label={t('field.project')}
          options={optionsOf(projects, { none: t('noProject'), current: change.projectId })}
        />
        <TextField {...field('area')} label={t('field.area')} />
        <TextField {...field('startDate')} type="date" label={t('field.startDate')} />
        <TextField
          {...field('endDate')}
          type="date"
          label={t(values.changeType === 'TEMPORARY' ? 'field.endDateRequired' : 'field.endDate')}
        />
      </FormGrid>
      <FormGrid columns={2}>{(['description', 'reason', 'technicalBasis'] as const).map(long)}</FormGrid>
      <strong>{t('section.risk')}</strong>
      <FormGrid columns={2}>
        {long('hazards')}
        <FormGrid columns={3}>
          {risk('riskBefore')}
          {risk('riskAfter')}
        </FormGrid>
        <SelectField
          {...field('methodStatementId')}
          label={t('field.methodStatement')}
          options={[
            { value: '', label: '—' },
            ...namesOf(
              statements.map((statement) => ({
                ...statement,
                name: `${statement.title} · v${statement.version}`,
              })),
            ),
          ]}
        />
      </FormGrid>
      <div role="group" aria-label={t('section.impact')}>
        <strong>{t('section.impact')}</strong>
        <FormGrid columns={4}>
          {MOC_IMPACT_AREAS.map((area) => (
            <TickField
              key={area}
              name={`moc-impact-${area}`}
              label={t(`impact.${area}`)}
              isTicked={values.impact[area] ?? false}
              onChange={(isTicked) => editor.change({ impact: { ...values.impact, [area]: isTicked } })}
            />
          ))}
        </FormGrid>
      </div>
      <FormGrid columns={2}>{(['proceduresToUpdate', 'trainingRequired'] as const).map(long)}</FormGrid>
      {!change.id && <Note>{t('attachAfterSave')}</Note>}
      <Note>{t('basis')}</Note>
    </EditorForm>
  )
}
