import { Siren } from 'lucide-react'
import { useEffect, useId, useRef, useState } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedParts } from '@/core/TranslatedParts'
import { Button } from '@/ui/Button'
import { Emphasis } from '@/ui/Emphasis'
import { isTyping } from '@/ui/moveFocusTo'
import { useFocusTrap } from '@/ui/useFocusTrap'
import styles from './AlarmLayer.module.css'
import type { EmergencyAlarmItem } from './useEmergencies'
import { useSiren } from './useSiren'

interface AlarmLayerProps {
  newest: EmergencyAlarmItem
  others: number
  acknowledge: () => Promise<void>
}

export function AlarmLayer({ newest, others, acknowledge }: AlarmLayerProps) {
  const { t, i18n } = useTranslation('shell')
  const navigate = useNavigate()
  const titleId = useId()
  const eventId = useId()
  const card = useRef<HTMLDivElement>(null)
  const { isMuted, soundBlocked, setMuted, unlock } = useSiren(newest.id)
  // Escape is pressed too easily to end an alarm with it.
  useFocusTrap(card, true, () => {})
  const openButton = useRef<HTMLButtonElement>(null)
  // Whoever is typing would press it unseen, with the next blank.
  const [wasTyping] = useState(isTyping)
  useEffect(() => {
    if (!wasTyping) openButton.current?.focus({ preventScroll: true })
  }, [wasTyping])

  const time = formatMoment(newest.at, i18n.language)

  function handleOpen() {
    void acknowledge()
    void navigate('/emergency')
  }

  return createPortal(
    <div role="presentation" className={styles.layer} onClickCapture={soundBlocked ? unlock : undefined}>
      <div
        ref={card}
        role="alertdialog"
        aria-modal="true"
        aria-labelledby={titleId}
        aria-describedby={eventId}
        tabIndex={-1}
        className={styles.card}
      >
        <div className={styles.beacon} aria-hidden>
          <span className={styles.ray} />
          <span className={styles.lamp}>
            <Siren size={40} />
          </span>
        </div>
        <h1 id={titleId}>{t('emergencyAlarm.title')}</h1>
        <div id={eventId} className={styles.event}>
          {newest.isAlone && (
            <p>
              <strong>{t('notifications.types.LONE_WORKER_HELP.title')}</strong>
            </p>
          )}
          <p className={styles.body}>
            <TranslatedParts text={newest.body} />
          </p>
          <p>
            {newest.reporter && (
              <>
                <bdi>{t('emergencyAlarm.by', { name: newest.reporter })}</bdi> ·{' '}
              </>
            )}
            {time}
          </p>
          {/* Most who die in a tank went in to help. */}
          <p>
            <Emphasis tone="danger">{t('emergencyAlarm.neverFollow')}</Emphasis>
          </p>
        </div>
        {others > 0 && <p>{t('emergencyAlarm.more', { count: others })}</p>}
        {soundBlocked && <Button fullWidth>{t('emergencyAlarm.enableSound')}</Button>}
        <Button ref={openButton} fullWidth variant="danger" onClick={handleOpen}>
          {t('emergencyAlarm.acknowledge')}
        </Button>
        <div className={styles.others}>
          <Button variant="ghost" onClick={() => setMuted(!isMuted)}>
            {isMuted ? t('emergencyAlarm.unmute') : t('emergencyAlarm.mute')}
          </Button>
          <Button variant="ghost" onClick={acknowledge}>
            {t('emergencyAlarm.dismiss')}
          </Button>
        </div>
      </div>
    </div>,
    document.body,
  )
}
