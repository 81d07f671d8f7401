import { useTranslation } from 'react-i18next'
import { SelectField, type SelectFieldProps } from '@/ui/SelectField'
import { INCIDENT_CLASSIFICATIONS } from '../incidentRecords'

/** How bad an incident was, which decides in which figures it counts. */
export function ClassificationField(control: Omit<SelectFieldProps, 'label' | 'options'>) {
  const { t } = useTranslation(['hsePages', 'hse'])
  return (
    <SelectField
      {...control}
      label={t('incidents.classificationLabel')}
      options={INCIDENT_CLASSIFICATIONS.map((value) => ({ value, label: t(`hse:class.${value}`) }))}
    />
  )
}
