import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { LabelledInput, type LabelledInputProps } from './LabelledInput'

export interface DateFieldProps extends LabelledInputProps {
  /** It is asked when something happened, so a day that lies ahead is pointed out. */
  isPast?: boolean
}

const isImpossible = (value: string) => value !== '' && !/^(19|20)\d\d-/.test(value)

/** Refuses a year that nobody means: who types 12/23/26 gets the year 26 from the browser. */
export function DateField({ onChange, onBlur, error, helperText, isPast, ...field }: DateFieldProps) {
  const { t } = useTranslation('common')
  const [isTyping, setTyping] = useState(false)
  const [ahead, setAhead] = useState('')
  const value = String(field.value)
  // A year has zeros in front until its last digit is typed.
  const isUnfinished = isTyping && value.startsWith('0')
  return (
    <LabelledInput
      {...field}
      data-unclear={isImpossible(value) || undefined}
      error={error || (!isUnfinished && isImpossible(value) && t('date.impossible'))}
      helperText={isPast && value && value === ahead ? t('date.ahead') : helperText}
      onChange={({ target }) => {
        setTyping(true)
        setAhead(new Date(target.value) > new Date() ? target.value : '')
        onChange({ target })
      }}
      onBlur={(event) => {
        setTyping(false)
        onBlur?.(event)
      }}
    />
  )
}
