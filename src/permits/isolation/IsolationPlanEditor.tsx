/*
 * Edits an isolation plan, new or existing, as a form with a title, an area and a list of points.
 * `useEditor` holds the values, and the helpers here turn each edit of a point into a new `points`
 * array handed to `editor.change`. Saving sends the editor's `changes` with the plan's id, or null
 * for a new plan. The page's `act` runs the save, so the form shares its busy state.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { AddButton } from '@/ui/AddButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { ISOLATION_TYPES, type IsolationPlan, type IsolationPoint } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'

/**
 * The same object may stand in the list several times. That works because edits copy a point and
 * never write into it.
 */
const NEW_POINT: IsolationPoint = {
  tag: '',
  isolationType: 'ELECTRICAL',
  method: '',
  location: '',
  lockRef: '',
}

/**
 * The point's texts that may stay empty. The tag is left out because it is required and is drawn
 * before the type.
 */
const TEXTS = [
  ['method', 'iso.method'],
  ['location', 'iso.location'],
  ['lockRef', 'iso.lock'],
] as const

interface IsolationPlanEditorProps {
  /** A new one has no id yet. */
  plan: Partial<IsolationPlan>
  page: PermitPage
  onClose: () => void
}

export function IsolationPlanEditor({ plan, page, onClose }: IsolationPlanEditorProps) {
  const { t } = useTranslation('permits')
  // A plan without points of its own starts with one blank row. An existing empty list is kept as
  // it is.
  const editor = useEditor(
    'isolation',
    plan.id,
    {
      title: plan.title ?? '',
      area: plan.area ?? '',
      points: plan.points ?? [NEW_POINT],
    },
    'iso-',
  )
  const { field, changes } = editor
  const { title, points } = editor.values
  const setPoints = (changed: IsolationPoint[]) => editor.change({ points: changed })
  // Replaces one point by a copy and keeps the others and their order. `with` throws for a place
  // outside the list. The copy starts from this render's `points`, so a second call in the same
  // event would undo the first.
  const change = (place: number, changed: Partial<IsolationPoint>) =>
    setPoints(points.with(place, { ...points[place]!, ...changed }))
  // Props for one text of one point. The place is part of the field's name, which keeps names
  // apart between rows.
  const text = (place: number, name: 'tag' | (typeof TEXTS)[number][0]) => ({
    name: `iso-${name}-${place}`,
    value: points[place]![name],
    onChange: ({ target }: { target: { value: string } }) => change(place, { [name]: target.value }),
  })
  // Spaces alone do not count as a title or a tag. `every` is also true for an empty list.
  const isComplete = title.trim() !== '' && points.every(({ tag }) => tag.trim() !== '')

  // Rows are keyed by place, because the tag changes with each keystroke and as a key would
  // rebuild the row and lose the focus. The remove button needs more than one point, so the last
  // row cannot be taken away.
  return (
    <EditorForm
      action={{ busy: page.busy, run: (key, operation, manner) => page.act(key, operation, manner?.done) }}
      editor={editor}
      isComplete={isComplete}
      saveLabel={t('iso.save')}
      save={() => permitRepository.saveIsolationPlan(plan.id ?? null, changes)}
      failed=""
      onSaved={async () => {}}
      onClose={onClose}
    >
      <FormGrid columns={2}>
        <TextField {...field('title')} label={t('iso.planTitle')} required />
        <TextField {...field('area')} label={t('field.area')} />
      </FormGrid>
      {points.map((point, place) => (
        <FormGrid key={place} columns={3} name={point.tag || String(place + 1)}>
          <TextField {...text(place, 'tag')} label={t('iso.tag')} required />
          <SelectField
            name={`iso-type-${place}`}
            label={t('iso.type')}
            value={point.isolationType}
            options={ISOLATION_TYPES.map((value) => ({ value, label: t(`iso.types.${value}`) }))}
            onChange={({ target }) =>
              change(place, { isolationType: target.value as IsolationPoint['isolationType'] })
            }
          />
          {TEXTS.map(([name, label]) => (
            <TextField key={name} {...text(place, name)} label={t(label)} />
          ))}
          {points.length > 1 && (
            <ButtonRow>
              <Button
                size="sm"
                variant="ghost"
                onClick={() => setPoints(points.filter((_, index) => index !== place))}
              >
                {t('iso.removePoint')}
              </Button>
            </ButtonRow>
          )}
        </FormGrid>
      ))}
      <ButtonRow>
        <AddButton onClick={() => setPoints([...points, NEW_POINT])}>{t('iso.addPoint')}</AddButton>
      </ButtonRow>
    </EditorForm>
  )
}
