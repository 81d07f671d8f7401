/*
 * Draws Back, a link to the dashboard and Forward side by side. useInAppHistory says which steps
 * are possible and carries them out, while StepButton turns that answer into a button that can or
 * can't be pressed.
 */
import { ChevronLeft, ChevronRight, House } from 'lucide-react'
import { memo } from 'react'
import { useTranslation } from 'react-i18next'
import { NavLink } from 'react-router'
import styles from './HistoryBar.module.css'
import directions from '@/ui/directions.module.css'
import { useInAppHistory } from './useInAppHistory'

interface StepButtonProps {
  label: string
  icon: typeof ChevronLeft
  enabled: boolean
  onClick: () => void
}

/**
 * The icon is renamed to Icon because JSX takes a lower-case tag for an HTML element. It is hidden
 * from screen readers, so the label has to name the button.
 */
function StepButton({ label, icon: Icon, enabled, onClick }: StepButtonProps) {
  return (
    <button
      type="button"
      className={styles.step}
      aria-label={label}
      title={label}
      disabled={!enabled}
      onClick={onClick}
    >
      <Icon size={20} aria-hidden className={directions.mirrored} />
    </button>
  )
}

/**
 * Takes no props, so a redraw comes from the language or the history hook and not from the header
 * around it.
 */
export const HistoryBar = memo(function HistoryBar() {
  const { t } = useTranslation('shell')
  const { canGoBack, canGoForward, goBack, goForward } = useInAppHistory()
  return (
    <div className={styles.bar}>
      <StepButton label={t('nav.back')} icon={ChevronLeft} enabled={canGoBack} onClick={goBack} />
      <NavLink
        to="/dashboard"
        className={styles.dashboard}
        aria-label={t('items.dashboard')}
        title={t('items.dashboard')}
      >
        <House size={20} aria-hidden />
      </NavLink>
      <StepButton label={t('nav.forward')} icon={ChevronRight} enabled={canGoForward} onClick={goForward} />
    </div>
  )
})
