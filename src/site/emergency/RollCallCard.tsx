import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { dateLocaleFor } from '@/core/translations'
import { Card } from '@/ui/Card'
import { SelectField } from '@/ui/SelectField'
import type { EmergencyReport } from '@/registers/safetyRecordsService'
import { RollCallList } from './RollCallList'

const NAME_LENGTH = 60

/** The roll call of one open emergency: the newest, until somebody picks another or has begun to mark people. */
export function RollCallCard({ reports }: { reports: EmergencyReport[] }) {
  const { t, i18n } = useTranslation('records')
  const timeOf = (at: string) =>
    new Date(at).toLocaleTimeString(dateLocaleFor(i18n.language), { timeStyle: 'short' })
  const [pickedId, pick] = useState('')
  const open = reports.filter(({ status }) => status !== 'RESOLVED')
  const current = open.find(({ id }) => id === pickedId) ?? open[0]
  if (!current) return null
  return (
    <Card title={t('rollcall.title')}>
      {open.length > 1 && (
        <SelectField
          name="roll-call-emergency"
          label={t('rollcall.emergency')}
          value={current.id}
          options={open.map(({ id, description, createdAt }) => ({
            value: id,
            // One fire is often reported twice, in the same words.
            label: `${description.slice(0, NAME_LENGTH)} · ${timeOf(createdAt)}`,
          }))}
          onChange={({ target }) => pick(target.value)}
        />
      )}
      <RollCallList key={current.id} emergencyId={current.id} onMark={() => pick(current.id)} />
    </Card>
  )
}
