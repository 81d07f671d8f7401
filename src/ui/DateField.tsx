import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { DotLine } from './DotLine'
import { LabelledInput, type LabelledInputProps } from './LabelledInput'

export interface DateFieldProps extends LabelledInputProps {
  /** It is asked when something happened, so a day that lies ahead is pointed out. */
  isPast?: boolean
}

const isImpossible = (value: string) => value !== '' && !/^(19|20)\d\d-/.test(value)

/** The day in words, where it could be taken for another: 05/12 is 12 May to some browsers, and 5 December to others. */
function inWords(value: string, isArabic: boolean) {
  const date = value.slice(0, 10)
  const [, month, day] = date.split('-')
  if (isImpossible(value) || !(Number(day) <= 12) || day === month) return undefined
  return new Date(date).toLocaleDateString(isArabic ? 'ar-EG' : 'en-GB', {
    dateStyle: 'long',
    timeZone: 'UTC',
  })
}

/** Refuses a year that nobody means: who types 12/23/26 gets the year 26 from the browser. */
export function DateField({ onChange, onBlur, error, helperText, isPast, ...field }: DateFieldProps) {
  const { t, i18n } = useTranslation('common')
  const [isTyping, setTyping] = useState(false)
  const [typed, setTyped] = useState('')
  const [ahead, setAhead] = useState('')
  const value = String(field.value)
  // A year has zeros in front until its last digit is typed.
  const isUnfinished = isTyping && value.startsWith('0')
  const help = isPast && value && value === ahead ? t('date.ahead') : helperText
  const words = value === typed && inWords(value, i18n.dir() === 'rtl')
  return (
    <LabelledInput
      {...field}
      data-unclear={isImpossible(value) || undefined}
      error={error || (!isUnfinished && isImpossible(value) && t('date.impossible'))}
      helperText={
        words ? (
          <DotLine>
            {words}
            {help}
          </DotLine>
        ) : (
          help
        )
      }
      onChange={({ target }) => {
        setTyping(true)
        setTyped(target.value)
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
