/*
 * Tells the inspector that the answers come from an earlier visit and when that began, and offers
 * to start again. Throwing away takes two presses on different buttons: the first reveals the
 * second, and pressing the first again hides it. The work itself is left to onStartAgain.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { useAction } from '@/core/useAction'
import { ok } from '@/core/serviceResult'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Notice } from '@/ui/Notice'
import type { BegunInspection } from './beginInspection'

interface ResumedNoticeProps {
  begun: BegunInspection
  /**
   * Brings no result of its own, so the press turns its completion into ok() for run.
   */
  onStartAgain: () => Promise<void>
}

/** Says that the answers below are from an earlier visit: a machine's condition changes. */
export function ResumedNotice({ begun, onStartAgain }: ResumedNoticeProps) {
  const { t, i18n } = useTranslation(['assetPages', 'common'])
  const { run, busy } = useAction()
  // Nothing is lost while this changes: it just shows or hides the button that throws the entries
  // away.
  const [isAsked, setAsked] = useState(false)
  return (
    <Notice
      tone="info"
      title={t('inspection.resumed', { date: formatMoment(begun.startedAt, i18n.language) })}
    >
      {t('common:resumedNote')}
      <ButtonRow>
        {/* What throws it away does not stand where the first press was. */}
        <Button variant="ghost" size="sm" onClick={() => setAsked(!isAsked)}>
          {t(isAsked ? 'inspection.keepEntered' : 'inspection.startAgain')}
        </Button>
        {isAsked && (
          <Button
            variant="danger"
            size="sm"
            loading={busy !== null}
            onClick={() => run('again', () => onStartAgain().then(() => ok()))}
          >
            {t('inspection.throwAway')}
          </Button>
        )}
      </ButtonRow>
    </Notice>
  )
}
