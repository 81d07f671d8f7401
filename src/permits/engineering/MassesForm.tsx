/*
 * Collects the masses of a load with their positions and, through `weigh`, turns them into a
 * centre of gravity. The form keeps no state: an edit passes a new `Masses` to `onChange`. The
 * entries stay text until `weigh` parses them.
 */
import { useTranslation } from 'react-i18next'
import { AddButton } from '@/ui/AddButton'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { calculateCentreOfGravity } from './centreOfGravity'
import styles from './engineering.module.css'
import type { StatedValue } from './statedValues'

interface Mass {
  massKg: string
  x: string
  y: string
}

export interface Masses {
  axes: 1 | 2
  coordinateSystem: string
  rows: Mass[]
}

/**
 * Several rows share this one object, so a row has to be replaced and not written to, or its
 * neighbours would change with it.
 */
const NO_MASS: Mass = { massKg: '', x: '', y: '' }

export const FIRST_MASSES: Masses = { axes: 1, coordinateSystem: '', rows: [NO_MASS, NO_MASS] }

/**
 * `Number('')` is 0, so empty text is caught first; otherwise a forgotten mass would count as a
 * known 0. "12.5" becomes 12.5 and KNOWN.
 */
const stated = (text: string): StatedValue =>
  text === '' ? { value: null, state: 'MISSING' } : { value: Number(text), state: 'KNOWN' }

export const weigh = ({ axes, coordinateSystem, rows }: Masses) =>
  calculateCentreOfGravity(
    rows.map(({ massKg, x, y }) => ({ massKg: stated(massKg), x: stated(x), y: stated(y) })),
    axes,
    coordinateSystem,
  )

interface MassesFormProps {
  masses: Masses
  onChange: (masses: Masses) => void
}

/** The parts of a load, each with its place. */
export function MassesForm({ masses, onChange }: MassesFormProps) {
  const { t } = useTranslation('engineering')
  const { axes, coordinateSystem, rows } = masses
  const labels = { massKg: t('in.massKg'), x: t('out.x'), y: t('out.y') }
  // With one axis the y inputs disappear, but their texts stay in `rows`, are still handed on by
  // `weigh`, and show again when two axes are chosen.
  const names = axes === 2 ? (['massKg', 'x', 'y'] as const) : (['massKg', 'x'] as const)
  // Rows are told apart by their index alone. That holds because new ones are only appended, so
  // existing rows keep their place.
  const change = (place: number, changes: Partial<Mass>) =>
    onChange({ ...masses, rows: rows.map((row, index) => (index === place ? { ...row, ...changes } : row)) })
  return (
    <div className={styles.masses}>
      <FormGrid columns={2}>
        <SelectField
          name="axes"
          label={t('in.axes')}
          value={String(axes)}
          options={[
            { value: '1', label: 'x' },
            { value: '2', label: 'x, y' },
          ]}
          onChange={({ target }) => onChange({ ...masses, axes: target.value === '2' ? 2 : 1 })}
        />
        <TextField
          name="coordinateSystem"
          label={t('in.coordinateSystem')}
          value={coordinateSystem}
          onChange={({ target }) => onChange({ ...masses, coordinateSystem: target.value })}
        />
      </FormGrid>
      {rows.map((row, place) => (
        <FormGrid key={place} columns={3} name={String(place + 1)}>
          {names.map((name) => (
            <TextField
              key={name}
              name={`${name}-${place}`}
              type="number"
              label={name === 'massKg' ? `${labels[name]} ${place + 1}` : labels[name]}
              value={row[name]}
              onChange={({ target }) => change(place, { [name]: target.value })}
            />
          ))}
        </FormGrid>
      ))}
      <ButtonRow>
        <AddButton onClick={() => onChange({ ...masses, rows: [...rows, NO_MASS] })}>
          {t('addMass')}
        </AddButton>
      </ButtonRow>
    </div>
  )
}
