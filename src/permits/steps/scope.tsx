import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { permitRepository } from '../permitRepository'
import type { StepFields, StepKind } from './stepKind'

function ScopeFields({ permit, field }: StepFields) {
  const { t } = useTranslation('permits')
  return (
    <>
      <Textarea {...field('description')} label={t('field.description')} required />
      <TextField {...field('area')} label={t('field.area')} />
      {permit.status === 'SUSPENDED' && <Note>{t('form.scopeRevision')}</Note>}
    </>
  )
}

export const scope: StepKind = {
  title: 'form.scope',
  proposes: ({ permit: { description, area } }) => ({ description, area: area ?? '' }),
  Fields: ScopeFields,
  sends: ['description', 'area'],
  action: (permitId, entries) => permitRepository.updateScope(permitId, entries),
}
