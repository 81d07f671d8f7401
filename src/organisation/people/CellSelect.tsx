import { useState, type ChangeEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { inputClasses } from '@/ui/inputClasses'
import { openList } from '@/ui/openList'

interface Choice {
  value: string
  label: string
  disabled?: boolean
}

interface CellSelectProps {
  /** What is chosen and for whom, since a table's cell shows no label. */
  label: string
  value: string
  choices: Choice[]
  /** Settles when `value` tells what has become of the choice. */
  onChoose: (value: string) => Promise<unknown>
}

export function CellSelect({ label, value, choices, onChoose }: CellSelectProps) {
  const { i18n } = useTranslation()
  const [chosen, setChosen] = useState<string | null>(null)

  async function handleChange({ target }: ChangeEvent<HTMLSelectElement>) {
    setChosen(target.value)
    await onChoose(target.value)
    setChosen(null)
  }

  return (
    <select
      aria-label={label}
      // The cell takes its direction from what is written in it.
      dir={i18n.dir()}
      value={chosen ?? value}
      className={inputClasses.input}
      onKeyDown={openList}
      onChange={handleChange}
    >
      {choices.map((choice) => (
        <option key={choice.value} value={choice.value} disabled={choice.disabled}>
          {choice.label}
        </option>
      ))}
    </select>
  )
}
