/*
 * Shows an icon and a greeting for the time of day, followed by the name when the profile has one;
 * bdi keeps the name's writing direction from disturbing the label.
 */
import { Moon, Sun, Sunrise, Sunset } from 'lucide-react'
import { memo } from 'react'
import { useAuth } from '@/core/auth'
import styles from './Greeting.module.css'
import { useGreeting } from './useGreeting'

const PERIOD_ICONS = { morning: Sunrise, afternoon: Sun, evening: Sunset, night: Moon }

/**
 * Without props, memo spares it its parent's renders; a new profile or period still arrives
 * through the hooks.
 */
export const Greeting = memo(function Greeting() {
  const { profile } = useAuth()
  const { period, label } = useGreeting()
  const Icon = PERIOD_ICONS[period]
  return (
    <div className={styles.greeting} data-period={period}>
      <Icon size={16} aria-hidden />
      <span className={styles.text}>
        {profile?.fullName ? `${label}, ` : label}
        <bdi>{profile?.fullName}</bdi>
      </span>
    </div>
  )
})
