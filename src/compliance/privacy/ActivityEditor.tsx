import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { privacyService, type ProcessingActivity } from '../privacyService'
import type { PrivacyPage } from './privacyPage'

interface ActivityEditorProps extends PrivacyPage {
  /** A new one has no id yet. */
  activity: Partial<ProcessingActivity>
  onClose: () => void
}

export function ActivityEditor({ activity, act, busy, onClose }: ActivityEditorProps) {
  const { t } = useTranslation(['privacy', 'common'])
  const [crossBorder, setCrossBorder] = useState(activity.cross_border ?? false)
  const { values, field } = useFields({
    nameAr: activity.name_ar ?? '',
    nameEn: activity.name_en ?? '',
    purposeAr: activity.purpose_ar ?? '',
    purposeEn: activity.purpose_en ?? '',
    dataCategories: (activity.data_categories ?? []).join(', '),
    dataSubjects: activity.data_subjects ?? '',
    lawfulBasis: activity.lawful_basis ?? '',
    recipients: activity.recipients ?? '',
    retention: activity.retention ?? '',
    rightsMechanism: activity.rights_mechanism ?? '',
    complaintRoute: activity.complaint_route ?? '',
    destination: activity.destination ?? '',
    transferBasis: activity.transfer_basis ?? '',
  })
  const input = (name: keyof typeof values) => {
    const Field = name.startsWith('purpose') ? Textarea : TextField
    return <Field key={name} {...field(name)} label={t(`activities.field.${name}`)} />
  }
  const save = () =>
    privacyService.saveActivity(activity.id ?? null, {
      ...values,
      crossBorder,
      dataCategories: values.dataCategories
        .split(/[,،]/)
        .map((category) => category.trim())
        .filter(Boolean),
    })

  return (
    <section>
      <Note>{t('activities.legalHint')}</Note>
      <FormGrid>
        {(
          [
            'nameAr',
            'nameEn',
            'purposeAr',
            'purposeEn',
            'dataCategories',
            'dataSubjects',
            'lawfulBasis',
            'recipients',
            'retention',
            'rightsMechanism',
            'complaintRoute',
          ] as const
        ).map(input)}
      </FormGrid>
      <TickField
        name="crossBorder"
        label={t('activities.field.crossBorder')}
        isTicked={crossBorder}
        onChange={setCrossBorder}
      />
      {crossBorder && (
        <FormGrid>
          {input('destination')}
          {input('transferBasis')}
        </FormGrid>
      )}
      <ButtonRow>
        <Button loading={busy === 'activity'} onClick={() => void act('activity', save, onClose)}>
          {t('common:save')}
        </Button>
        <Button variant="ghost" onClick={onClose}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </section>
  )
}
