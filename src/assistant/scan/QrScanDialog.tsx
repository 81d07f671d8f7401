/*
 * Turns what the camera reads into a move to another page. Each text goes through `pageIn`; one
 * that yields a page closes the dialog and navigates, any other leaves it open with a remark. The
 * `hint` state picks both the line of text shown and whether the camera is there at all.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { QrCamera } from '@/core/QrCamera'
import { IconButton } from '@/ui/IconButton'
import { Overlay } from '@/ui/Overlay'
import styles from './QrScanDialog.module.css'
import { pageIn } from './pageIn'

/** Reads the code on a machine, a worker's card or a printed permit, and opens its record. */
export function QrScanDialog({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation(['assistant', 'common'])
  const navigate = useNavigate()
  // Nothing sets this back to 'hint'. After 'cameraError' the camera is no longer rendered, so
  // another try needs the dialog opened anew.
  const [hint, setHint] = useState<'hint' | 'unknown' | 'cameraError'>('hint')

  function handleRead(text: string) {
    const page = pageIn(text)
    if (!page) {
      setHint('unknown')
      return false
    }
    onClose()
    void navigate(page)
    return true
  }

  return (
    <Overlay label={t('scan.title')} place="top" onClose={onClose}>
      <div className={styles.head}>
        <h2 className={styles.title}>{t('scan.title')}</h2>
        <IconButton small label={t('common:actions.close')} onClick={onClose}>
          ×
        </IconButton>
      </div>
      {hint !== 'cameraError' && (
        <div className={styles.view}>
          <QrCamera onRead={handleRead} onFailure={() => setHint('cameraError')} />
        </div>
      )}
      <p role="status" className={styles.hint} data-trouble={hint !== 'hint' || undefined}>
        {t(`scan.${hint}`)}
      </p>
    </Overlay>
  )
}
