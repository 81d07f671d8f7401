import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { ISOLATION_TYPES, type IsolationPlan, type IsolationPoint } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'

const NEW_POINT: IsolationPoint = {
  tag: '',
  isolationType: 'ELECTRICAL',
  method: '',
  location: '',
  lockRef: '',
}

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
  const [title, setTitle] = useState(plan.title ?? '')
  const [area, setArea] = useState(plan.area ?? '')
  const [points, setPoints] = useState(plan.points ?? [NEW_POINT])
  const change = (place: number, changes: Partial<IsolationPoint>) =>
    setPoints(points.map((point, index) => (index === place ? { ...point, ...changes } : point)))
  const text = (place: number, name: 'tag' | (typeof TEXTS)[number][0]) => ({
    name: `iso-${name}-${place}`,
    value: points[place]![name],
    onChange: ({ target }: { target: { value: string } }) => change(place, { [name]: target.value }),
  })
  const isComplete = title.trim() !== '' && points.every(({ tag }) => tag.trim() !== '')

  return (
    <>
      <FormGrid columns={2}>
        <TextField
          name="iso-title"
          label={t('iso.planTitle')}
          value={title}
          required
          onChange={({ target }) => setTitle(target.value)}
        />
        <TextField
          name="iso-area"
          label={t('field.area')}
          value={area}
          onChange={({ target }) => setArea(target.value)}
        />
      </FormGrid>
      {points.map((point, place) => (
        <FormGrid key={place} columns={3}>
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
            <Button
              size="sm"
              variant="ghost"
              onClick={() => setPoints(points.filter((_, index) => index !== place))}
            >
              {t('iso.removePoint')}
            </Button>
          )}
        </FormGrid>
      ))}
      <ButtonRow>
        <Button size="sm" variant="ghost" onClick={() => setPoints([...points, NEW_POINT])}>
          {t('iso.addPoint')}
        </Button>
      </ButtonRow>
      <ButtonRow>
        <Button
          disabled={!isComplete}
          loading={page.busy === 'iso-save'}
          onClick={() =>
            page.act(
              'iso-save',
              () => permitRepository.saveIsolationPlan(plan.id ?? null, { title, area, points }),
              onClose,
            )
          }
        >
          {t('iso.save')}
        </Button>
        <Button variant="ghost" onClick={onClose}>
          {t('iso.cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
