/*
 * Edits a conversion that is kept by the caller: a change is handed up as a whole new object, and
 * nothing is converted here. Both unit lists come from the table of the chosen dimension, so a
 * length cannot be paired with a mass.
 */
import { useTranslation } from 'react-i18next'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { DIMENSIONS, type Dimension, UNIT_TABLES } from './units'

export interface Conversion {
  /**
   * Kept as typed, so an empty or half-typed number survives a render.
   */
  value: string
  dimension: Dimension
  from: string
  to: string
}

export const FIRST_CONVERSION: Conversion = { value: '1', dimension: 'length', from: 'm', to: 'ft' }

interface ConversionFormProps {
  conversion: Conversion
  onChange: (conversion: Conversion) => void
}

export function ConversionForm({ conversion, onChange }: ConversionFormProps) {
  const { t } = useTranslation('engineering')
  const { value, dimension, from, to } = conversion
  const units = Object.keys(UNIT_TABLES[dimension])
  const unitOptions = units.map((unit) => ({ value: unit, label: unit }))

  function handleDimension(chosen: Dimension) {
    // The old units mean nothing in the new table, so they change in the same call as the
    // dimension; separate calls would spread the same old `conversion` and undo each other. A
    // table with a single unit gives it to both sides.
    const [first = '', second = first] = Object.keys(UNIT_TABLES[chosen])
    onChange({ ...conversion, dimension: chosen, from: first, to: second })
  }

  return (
    <FormGrid columns={4}>
      <TextField
        name="value"
        type="number"
        label={t('in.value')}
        value={value}
        onChange={({ target }) => onChange({ ...conversion, value: target.value })}
      />
      <SelectField
        name="dimension"
        label={t('in.dimension')}
        value={dimension}
        options={DIMENSIONS.map((name) => ({ value: name, label: t(`dim.${name}`) }))}
        onChange={({ target }) => handleDimension(target.value as Dimension)}
      />
      <SelectField
        name="from"
        label={t('in.from')}
        value={from}
        options={unitOptions}
        onChange={({ target }) => onChange({ ...conversion, from: target.value })}
      />
      <SelectField
        name="to"
        label={t('in.to')}
        value={to}
        options={unitOptions}
        onChange={({ target }) => onChange({ ...conversion, to: target.value })}
      />
    </FormGrid>
  )
}
