/*
 * Edits a zone, or adds one when the given zone has no id. The zone is turned into form values for
 * useEditor, the fields write to that editor, and saving hands its changes to the service together
 * with the id or null.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { liveSiteService, ZONE_TYPES, type SiteZone } from './liveSiteService'

/**
 * These fields are edited as text, numbers and coordinates included. The active flag is a boolean
 * and is therefore kept out of this list.
 */
const FIELDS = ['name', 'zoneType', 'projectId', 'latitude', 'longitude', 'radiusM', 'description'] as const

interface ZoneEditorProps extends EditorManner {
  /** A new one has no id yet. */
  zone: Partial<SiteZone>
  projects: { id: string; name: string; status: string }[]
}

export function ZoneEditor({ zone, projects, ...manner }: ZoneEditorProps) {
  const { t } = useTranslation('hseRegisters')
  // The default type stands before the spread, so the type of an existing zone replaces WORK_AREA.
  // For the flag, ?? keeps a stored false: with || a zone out of use would open as active.
  const editor = useEditor(
    'zone',
    zone.id,
    {
      ...textsOf(FIELDS, { zoneType: 'WORK_AREA', ...zone }),
      active: zone.active ?? true,
    },
    'zone-',
  )
  const { values, field, tick, changes } = editor
  // A name of spaces alone does not count as complete. The tick for active appears only once the
  // zone has an id, so a new zone starts as active and can be taken out of use later.
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.name.trim() !== ''}
      saveLabel={t('map.save')}
      save={() => liveSiteService.saveZone(zone.id ?? null, changes)}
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
        {zone.id && <TickField {...tick('active')} label={t('map.active')} />}
      </FormGrid>
    </EditorForm>
  )
}
