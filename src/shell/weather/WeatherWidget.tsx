/*
 * Shows a pill with an icon and the temperature, and opens a WeatherCard from it. The loaded
 * weather comes from useWeather and is shared with the card, while the open state lives here and
 * is changed by hovering, clicking and the card's onClose.
 */
import { Cloud } from 'lucide-react'
import { useRef, useState, type MouseEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { useHoverCard } from './useHoverCard'
import { useWeather } from './useWeather'
import { WeatherCard } from './WeatherCard'
import { formatTemperature, weatherCategory, WEATHER_ICONS } from './weatherSnapshot'
import styles from './WeatherWidget.module.css'

/** The temperature where the device is, with more in a card beside it. */
export function WeatherWidget() {
  const { t } = useTranslation('shell')
  const weather = useWeather()
  const { status, data, refresh } = weather
  const trigger = useRef<HTMLButtonElement>(null)
  const [isOpen, setOpen] = useState(false)
  const hover = useHoverCard(setOpen)

  // Only a load without earlier data shows the placeholder. A refresh with older data keeps the
  // button mounted, and with it the element the open card is anchored to.
  if (status === 'loading' && !data) {
    return <span className={styles.loading} role="status" aria-label={t('weather.loading')} />
  }
  const isLost = status === 'no-location'
  const Icon = status === 'ready' && data ? WEATHER_ICONS[weatherCategory(data.weatherCode)] : Cloud
  // 'loading' gets this far only with an older snapshot, whose temperature stays on the pill.
  const text = {
    'no-location': t('weather.locationUnavailable'),
    error: t('weather.unavailable'),
    ready: formatTemperature(data?.temperature ?? null),
    loading: formatTemperature(data?.temperature ?? null),
  }[status]

  function handleClick(event: MouseEvent) {
    // Without a location there is no card to open, so a click asks the device for its position
    // again.
    if (isLost) refresh()
    // With a mouse, resting on it has opened the card already; a key press tells itself by having no position.
    else if (!hover.isUsed || event.detail === 0) setOpen(!isOpen)
  }

  return (
    <>
      <button
        ref={trigger}
        type="button"
        className={styles.pill}
        title={isLost ? t('weather.retryLocation') : undefined}
        aria-haspopup={isLost ? undefined : 'dialog'}
        aria-expanded={isLost ? undefined : isOpen}
        onClick={handleClick}
        {...(!isLost && hover.handlers)}
      >
        <Icon size={18} aria-hidden />
        <span className={status === 'ready' ? undefined : styles.words}>{text}</span>
      </button>
      {isOpen && !isLost && (
        <WeatherCard
          {...weather}
          trigger={trigger}
          hoverHandlers={hover.handlers}
          onClose={() => setOpen(false)}
        />
      )}
    </>
  )
}
