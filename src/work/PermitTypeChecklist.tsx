import { useTranslation } from 'react-i18next'
import { PERMIT_TYPES } from './permitTypes'
import { FormGrid } from '@/ui/FormGrid'
import { TickField } from '@/ui/TickField'

interface PermitTypeChecklistProps {
  /** Tells the boxes of two lists apart. */
  name: string
  label: string
  /** In the order in which they were ticked. */
  value: string[]
  onChange: (types: string[]) => void
}

export function PermitTypeChecklist({ name, label, value, onChange }: PermitTypeChecklistProps) {
  const { t } = useTranslation('permits')
  return (
    <div role="group" aria-label={label}>
      <strong>{label}</strong>
      <FormGrid columns={3}>
        {PERMIT_TYPES.map((type) => (
          <TickField
            key={type}
            name={`${name}-${type}`}
            label={t(`type.${type}`)}
            isTicked={value.includes(type)}
            onChange={(isTicked) =>
              onChange(isTicked ? [...value, type] : value.filter((one) => one !== type))
            }
          />
        ))}
      </FormGrid>
    </div>
  )
}
