import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { liveSiteService, ZONE_TYPES, type SiteZone } from './liveSiteService'

const FIELDS = ['name', 'zoneType', 'projectId', 'latitude', 'longitude', 'radiusM', 'description'] as const

interface ZoneEditorProps extends EditorManner {
  /** A new one has no id yet. */
  zone: Partial<SiteZone>
  projects: { id: string; name: string; status: string }[]
}

export function ZoneEditor({ zone, projects, ...manner }: ZoneEditorProps) {
  const { t } = useTranslation('hseRegisters')
  const { values, field } = useFields(textsOf(FIELDS, { zoneType: 'WORK_AREA', ...zone }), 'zone-')
  const [isActive, setActive] = useState(zone.active ?? true)
  return (
    <EditorForm
      {...manner}
      subject="zone"
      isComplete={values.name.trim() !== ''}
      saveLabel={t('map.save')}
      save={() => liveSiteService.saveZone(zone.id ?? null, { ...values, active: isActive })}
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('name')} label={t('map.name')} required />
        <SelectField
          {...field('zoneType')}
          label={t('map.type')}
          options={ZONE_TYPES.map((type) => ({ value: type, label: t(`map.types.${type}`) }))}
        />
        <SelectField
          {...field('projectId')}
          label={t('map.project')}
          options={optionsOf(projects, { none: '—', current: zone.projectId })}
        />
        <TextField {...field('latitude')} type="number" label={t('map.latitude')} />
        <TextField {...field('longitude')} type="number" label={t('map.longitude')} />
        <TextField {...field('radiusM')} type="number" label={t('map.radius')} />
        <TextField {...field('description')} label={t('map.description')} />
        {zone.id && (
          <TickField name="zone-active" label={t('map.active')} isTicked={isActive} onChange={setActive} />
        )}
      </FormGrid>
    </EditorForm>
  )
}
