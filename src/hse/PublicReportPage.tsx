/*
 * Looks up the link behind the token in the address and shows, depending on the answer, a retry, a
 * notice that the link is inactive, the report form or the tracking code of a report just sent.
 * ReportForm hands over that code through onSent, and clearing it brings the form back. The notice
 * that no alarm is raised and the section for following a report don't depend on the link, so they
 * stand there even when it can't be loaded.
 */
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useParams } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { fetchLater } from '@/core/fetching'
import { fetchLanguage, isArabic, switchLanguage } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { NotLoaded } from '@/ui/NotLoaded'
import { Stack } from '@/ui/Stack'
import { nameWindow } from '@/ui/nameWindow'
import styles from './workerReports/PublicReportPage.module.css'
import { FollowReport } from './workerReports/FollowReport'
import { ReportForm } from './workerReports/ReportForm'
import { workerReportRepository } from './workerReportRepository'

/** The form that a code on site leads to. Whoever scans it needs no account. */
export function PublicReportPage() {
  // An address without a token yields an empty string, so linkInfo gets a string in any case.
  const { token = '' } = useParams()
  const { t, i18n } = useTranslation(['participation', 'common'])
  const {
    value: link,
    hasAnswered,
    failure,
    reload,
  } = useLoaded(() => workerReportRepository.linkInfo(token), [token])
  // Keeps a failed load apart from an answer without a link. The card for an inactive link needs
  // hasAnswered and no failure, so a lost connection is never presented as a dead code.
  const isMissing = failure !== ''
  // The signal comes back while somebody stands there: they need not press for it.
  useEffect(() => {
    if (!isMissing) return
    // Runs while there is a failure. Once a reload succeeds isMissing turns false and the cleanup
    // stops the timer, as it does when the page is left.
    const timer = setInterval(() => void reload(), 5000)
    return () => clearInterval(timer)
  }, [isMissing, reload])
  const action = useAction()
  // Empty means that the form is shown; a code replaces the form with the thanks until another
  // report is wanted.
  const [trackingCode, setTrackingCode] = useState('')
  const [languageError, setLanguageError] = useState('')
  const other = isArabic(i18n.language) ? 'en' : 'ar'
  // Fetches the language that isn't in use ahead of time. A failure is swallowed because nobody
  // asked for it yet; pressing the button reports its own.
  useEffect(() => {
    // Where the code hangs the signal may be gone before somebody finds the button.
    fetchLater(() => fetchLanguage(other)).catch(() => {})
  }, [other])

  // The old error goes first, so a second press doesn't show the failure of the first while it is
  // still trying.
  function handleLanguage() {
    setLanguageError('')
    switchLanguage(other).catch(() => setLanguageError(t('common:serverErrors.network')))
  }

  return (
    <div className={styles.page}>
      <ErrorMessage>{action.error || languageError}</ErrorMessage>
      <header className={styles.head}>
        <h1 ref={nameWindow}>{t('public.title')}</h1>
        <Button variant="ghost" size="sm" onClick={handleLanguage}>
          {other === 'en' ? 'English' : 'العربية'}
        </Button>
      </header>
      <Notice tone="danger" title={t('public.noAlarm')} />
      {isMissing && (
        <NotLoaded onTryAgain={reload}>
          <FailureText>{failure}</FailureText>
        </NotLoaded>
      )}
      {!isMissing && hasAnswered && !link && <Card>{t('public.inactive')}</Card>}
      {link && (
        <Card>
          <strong>{link.organization}</strong>
          <DotLine>
            {link.label}
            {link.project}
          </DotLine>
          <p>{t('public.intro')}</p>
        </Card>
      )}
      {link && trackingCode && (
        <Card>
          <Stack>
            <strong role="status">{t('public.thanks')}</strong>
            <span>{t('public.keepCode')}</span>
            <output dir="ltr" className={styles.code}>
              {trackingCode}
            </output>
            <Button variant="ghost" size="sm" onClick={() => setTrackingCode('')}>
              {t('public.another')}
            </Button>
          </Stack>
        </Card>
      )}
      {link && !trackingCode && (
        <ReportForm
          token={token}
          allowAnonymous={link.allowAnonymous}
          action={action}
          onSent={setTrackingCode}
        />
      )}
      <FollowReport />
    </div>
  )
}
