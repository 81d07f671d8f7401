/*
 * Asks who made the inspection and shows the fields that fit: a list of inspectors for a member,
 * name, company and qualification for somebody external, and a job title for each kind. The values
 * belong to the form, which passes its useFields result down, so its draft and its checks see the
 * same state. Changing the kind also resets the job title, since one person's title must not pass
 * to another.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { Choice } from '@/ui/Choice'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { useFields } from '@/ui/useFields'
import { myself, PERFORMER_KINDS, type NOBODY, type PerformerKind } from './performer'
import type { Checklist } from './readChecklist'

interface PerformerFieldsProps extends Pick<Checklist, 'inspectors'> {
  /**
   * Tied to the shape of NOBODY, so the form's performer fields must have the same keys.
   */
  fields: ReturnType<typeof useFields<typeof NOBODY>>
}

/** Who made the inspection, who need not be the one who enters it. */
export function PerformerFields({ fields: { values, field, change }, inspectors }: PerformerFieldsProps) {
  const { t } = useTranslation('assetPages')
  const { profile } = useAuth()
  const title = t('inspection.performer.title')
  // Choosing the present kind again is ignored, or it would overwrite a title just typed. Going
  // back to ME fetches the title from myself; the other kinds begin with an empty one.
  return (
    <>
      <FormField label={title}>
        <Choice
          label={title}
          size="sm"
          value={values.kind as PerformerKind}
          onChange={(kind) =>
            kind !== values.kind &&
            change({ kind, jobTitle: kind === 'ME' ? myself(profile?.id).jobTitle : '' })
          }
          options={PERFORMER_KINDS.map((kind) => ({
            value: kind,
            label: t(`inspection.performer.${kind}`),
            tone: 'neutral',
          }))}
        />
      </FormField>
      <FormGrid>
        {values.kind === 'MEMBER' && (
          <SelectField
            {...field('userId')}
            label={t('inspection.performer.member')}
            required
            options={optionsOf(inspectors, { none: '—' })}
          />
        )}
        {values.kind === 'EXTERNAL' && (
          <>
            <TextField {...field('name')} label={t('inspection.performer.name')} required />
            <TextField {...field('company')} label={t('inspection.performer.company')} />
            <TextField {...field('qualification')} label={t('inspection.performer.qualification')} />
          </>
        )}
        <TextField {...field('jobTitle')} label={t('inspection.performer.jobTitle')} required />
      </FormGrid>
      {values.kind !== 'ME' && <Note>{t('inspection.performer.note')}</Note>}
    </>
  )
}
