import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { LabelledInput, type LabelledInputProps } from './LabelledInput'
import { readTypedNumber } from './typedNumber'

interface NumberFieldProps extends LabelledInputProps {
  /** Its form says by itself that it is missing, so nothing waits until it can be read. */
  isMissedLater?: boolean
}

/**
 * Keeps a number as it was typed and tells the form what it means. A browser's own number field drops the comma of
 * "2,9" without a word.
 */
export function NumberField({ value, onChange, error, isMissedLater, ...field }: NumberFieldProps) {
  const { t } = useTranslation('common')
  const [typed, setTyped] = useState('')
  // What is in kilograms, litres or man-hours has its unit in its name.
  const isAmount = /Kg|L$|Quantity$|^hours$/.test(field.name)
  const { value: read, either } = readTypedNumber(typed, isAmount)
  // Otherwise the form has changed its mind since.
  const isAsTyped = read === String(value)
  const isUnclear = isAsTyped && !read && typed.trim() !== ''

  function complaint() {
    if (!isUnclear) return undefined
    return either ? t('number.either', { typed, one: either[0], other: either[1] }) : t('number.none')
  }

  return (
    <LabelledInput
      {...field}
      type="text"
      inputMode="decimal"
      value={isAsTyped ? typed : value}
      data-unclear={(isUnclear && !isMissedLater) || undefined}
      error={error || complaint()}
      onChange={({ target }) => {
        const number = readTypedNumber(target.value, isAmount).value
        setTyped(target.value)
        onChange({
          target: { value: number, validity: { badInput: !number && Boolean(target.value.trim()) } },
        })
      }}
    />
  )
}
