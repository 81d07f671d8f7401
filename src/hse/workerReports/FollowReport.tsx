/*
 * Lets somebody type a tracking code and see how that report stands, without any profile being
 * consulted here. One stored service result drives everything below the button: a failure message,
 * a "not found" text, or the report's type, status, stop decision and feedback.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import type { ServiceResult } from '@/core/serviceResult'
import { Button } from '@/ui/Button'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { showWhole } from '@/ui/showWhole'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { type ReportTrackingStatus, workerReportRepository } from '../workerReportRepository'

/**
 * Maps a report status to one that sets the badge's look: CLOSED stays, DISMISSED becomes
 * CANCELLED, and NEW, TRIAGED and ACTION all fall back to PENDING. The badge's text still comes
 * from the report's own status.
 */
const tone = (status: string) => ({ CLOSED: 'CLOSED', DISMISSED: 'CANCELLED' })[status] ?? 'PENDING'

/** How a report stands, for whoever has its code. */
export function FollowReport() {
  const { t } = useTranslation('participation')
  const [code, setCode] = useState('')
  const [isChecking, setChecking] = useState(false)
  // Undefined until the first check, which keeps the result area empty. Afterwards a success with
  // null data means that no report has this code, and that must be told apart from a call that
  // failed.
  const [answer, setAnswer] = useState<ServiceResult<ReportTrackingStatus | null>>()
  const found = answer?.data

  // Looks up the trimmed code, the same form whose length the button tests: it stays disabled
  // below six characters, so spaces around a short code do not help. An earlier answer remains
  // visible until the new one replaces it.
  async function check() {
    setChecking(true)
    setAnswer(await workerReportRepository.status(code.trim()))
    setChecking(false)
  }

  return (
    <Card title={t('public.checkTitle')}>
      <Stack>
        <TextField
          name="code"
          label={t('public.code')}
          value={code}
          onChange={({ target }) => setCode(target.value)}
        />
        <Button size="sm" disabled={code.trim().length < 6} loading={isChecking} onClick={() => void check()}>
          {t('public.check')}
        </Button>
        {answer && !found && (
          <span ref={showWhole} role="status">
            {answer.success ? t('public.notFound') : <FailureText>{answer.message}</FailureText>}
          </span>
        )}
        {found && (
          <div ref={showWhole} role="status">
            <DotLine>
              {t(`type.${found.reportType}`)}
              <StatusBadge status={tone(found.status)}>{t(`status.${found.status}`)}</StatusBadge>
            </DotLine>
            {found.stopDecision && (
              <div>
                {t('public.stopDecision')}: {t(`stop.${found.stopDecision}`)}
              </div>
            )}
            <div>
              {found.feedback ? `${t('public.feedback')}: ${found.feedback}` : t('public.noFeedback')}
            </div>
          </div>
        )}
      </Stack>
    </Card>
  )
}
