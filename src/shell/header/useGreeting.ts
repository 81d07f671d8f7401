/*
 * Gives the current period of the day with its translated greeting, and keeps both up to date
 * while the component stays mounted.
 */
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { getGreetingPeriod } from './greetingPeriod'

const CHECK_EVERY_MS = 60_000

export function useGreeting() {
  const { t } = useTranslation('common')
  const [period, setPeriod] = useState(() => getGreetingPeriod())
  useEffect(() => {
    // Setting the same period again changes nothing on screen; when noon passes, the label follows
    // at the next check, about a minute later at most.
    const timer = setInterval(() => setPeriod(getGreetingPeriod()), CHECK_EVERY_MS)
    return () => clearInterval(timer)
  }, [])
  return { period, label: t(`greeting.${period}`) }
}
