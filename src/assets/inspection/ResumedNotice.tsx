import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { useAction } from '@/core/useAction'
import { ok } from '@/core/serviceResult'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import type { BegunInspection } from './beginInspection'

interface ResumedNoticeProps {
  begun: BegunInspection
  onStartAgain: () => Promise<void>
}

/** Says that the answers below are from an earlier visit: a machine's condition changes. */
export function ResumedNotice({ begun, onStartAgain }: ResumedNoticeProps) {
  const { t, i18n } = useTranslation('assetPages')
  const { run, busy } = useAction()
  return (
    <Notice
      tone="info"
      title={t('inspection.resumed', { date: formatMoment(begun.startedAt, i18n.language) })}
    >
      {t('inspection.resumedNote')}
      <div>
        <Button
          variant="ghost"
          size="sm"
          loading={busy !== null}
          onClick={() => run('again', () => onStartAgain().then(() => ok()))}
        >
          {t('inspection.startAgain')}
        </Button>
      </div>
    </Notice>
  )
}
