/*
 * Renders the weather details in a popup panel anchored to a trigger element. Status, snapshot and
 * refresh arrive as props, so the card holds no state and loads nothing by itself. With a snapshot
 * it shows a header, a list of values and the time of fetching; without one, an error text and a
 * button that calls the same refresh. Figures that are null turn into dashes on the way.
 */
import { RefreshCw } from 'lucide-react'
import type { HTMLAttributes, RefObject } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { IconButton } from '@/ui/IconButton'
import { PopupPanel } from '@/ui/PopupPanel'
import { formatTime } from '../times'
import type { useWeather } from './useWeather'
import { compassPoint, formatTemperature, weatherCategory, WEATHER_ICONS } from './weatherSnapshot'
import styles from './WeatherWidget.module.css'

/**
 * Built on the return type of the hook, so the card must be given whatever useWeather returns;
 * WeatherWidget spreads its whole result here.
 */
interface WeatherCardProps extends ReturnType<typeof useWeather> {
  trigger: RefObject<HTMLElement | null>
  /**
   * Spread on the root of the card, so that moving the mouse from the trigger onto the card
   * cancels the pending close in useHoverCard.
   */
  hoverHandlers: HTMLAttributes<HTMLElement>
  onClose: () => void
}

export function WeatherCard({ status, data, refresh, trigger, hoverHandlers, onClose }: WeatherCardProps) {
  const { t, i18n } = useTranslation('shell')
  // A failed load leaves the older snapshot in the state, so it is the status that hides it here
  // and brings up the retry branch. While the status is 'loading', an older snapshot stays
  // visible.
  const shown = status === 'error' ? null : data
  const timeOf = (value: string | null) => (value ? formatTime(value, i18n.language) : '—')
  // Without a snapshot or a code this is 'unknown', which has an icon too, so Icon is defined in
  // both branches.
  const category = weatherCategory(shown?.weatherCode ?? null)
  const Icon = WEATHER_ICONS[category]
  return (
    <PopupPanel
      trigger={trigger}
      side="below"
      width={300}
      minHeight={120}
      label={t('weather.detailsLabel')}
      onClose={onClose}
    >
      <div className={styles.card} {...hoverHandlers}>
        {shown ? (
          <>
            <header className={styles.header}>
              <Icon size={32} aria-hidden />
              <div>
                <strong>{formatTemperature(shown.temperature)}</strong> {t(`weather.categories.${category}`)}
                <span className={styles.place}>
                  <bdi>{shown.cityName ?? t('weather.yourLocation')}</bdi>
                </span>
              </div>
              <IconButton small label={t('weather.refresh')} onClick={refresh}>
                <RefreshCw size={16} aria-hidden />
              </IconButton>
            </header>
            <dl className={styles.values}>
              {(
                [
                  ['feelsLike', formatTemperature(shown.feelsLike)],
                  ['humidity', `${shown.humidity ?? '—'}%`],
                  [
                    'wind',
                    t('weather.windSpeed', {
                      speed: shown.windSpeed ?? '—',
                      direction: compassPoint(shown.windDirection),
                    }),
                  ],
                  ['uvIndex', shown.uvIndex ?? '—'],
                  ['dailyHigh', formatTemperature(shown.tempMax)],
                  ['dailyLow', formatTemperature(shown.tempMin)],
                  ['sunrise', timeOf(shown.sunrise)],
                  ['sunset', timeOf(shown.sunset)],
                ] as const
              ).map(([name, value]) => (
                <div key={name}>
                  <dt>{t(`weather.${name}`)}</dt>
                  <dd>
                    <bdi>{value}</bdi>
                  </dd>
                </div>
              ))}
            </dl>
            <footer className={styles.place}>
              {t('weather.lastUpdated', { time: timeOf(shown.fetchedAt) })}
            </footer>
          </>
        ) : (
          <>
            <p>{t('weather.genericError')}</p>
            <Button size="sm" onClick={refresh}>
              <RefreshCw size={16} aria-hidden />
              {t('weather.tryAgain')}
            </Button>
          </>
        )}
      </div>
    </PopupPanel>
  )
}
