/*
 * Lets people report an emergency and follow those that are still open, which stand above the
 * form. Reports and member names are loaded together, and that one result feeds the open
 * emergencies, the roll call and the table. It is loaded again on each visit, every ten seconds,
 * when an open emergency calls for it and after a report has been made. The text and the progress
 * of a new report are held by useEmergencyReport.
 */
import { TriangleAlert } from 'lucide-react'
import { useEffect, useLayoutEffect, useRef, type FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { useLocation } from 'react-router'
import { useAuth } from '@/core/auth'
import { authService } from '@/core/authService'
import { FailureText } from '@/core/FailureText'
import { fail, ok } from '@/core/serviceResult'
import { useEvery } from '@/core/useEvery'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Notice } from '@/ui/Notice'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { TextField } from '@/ui/TextField'
import styles from './emergency/emergency.module.css'
import { EmergencyReportsTable } from './emergency/EmergencyReportsTable'
import { OpenEmergency } from './emergency/OpenEmergency'
import { RollCallCard } from './emergency/RollCallCard'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { useEmergencyReport } from './useEmergencyReport'

/** Others receive and close what this page shows. */
const FRESH_MS = 10_000

/** What arrives pushes the form away, and has its buttons where somebody was about to press in it. */
const SETTLING_MS = 600

/**
 * Failed reports are passed on as they are. An empty set of names alone is no failure: it only
 * leads to the question whether the session has ended, and that is not asked while names arrive.
 * If the session still stands, the reports are returned with no names.
 */
async function loadReports() {
  const [reports, names] = await Promise.all([
    safetyRecordsService.listEmergencyReports(),
    safetyRecordsService.memberNames(),
  ])
  if (!reports.success) return reports
  // Whoever's session has ended elsewhere is answered with nothing, and not even with their own name.
  if (Object.keys(names).length === 0 && (await authService.hasEnded()))
    return fail('No authenticated session.')
  return ok({ reports: reports.data, names })
}

/** Where an emergency is reported and followed up. */
export function EmergencyPage() {
  const { t } = useTranslation(['records', 'shell'])
  const { profile } = useAuth()
  // The alarm leads here, and this page may be the one that is open.
  const { key: visit } = useLocation()
  // The location key changes with each navigation, even to the same address, so following the
  // alarm while the page is open loads again.
  const { value, failure, hasAnswered, reload } = useLoaded(loadReports, [visit])
  const { text, description, setDescription, isSending, isUnheard, isReported, report } = useEmergencyReport()
  // Until something has loaded, both are empty, so the form can be used without waiting for the
  // reports.
  const { reports = [], names = {} } = value ?? {}
  const open = reports.filter(({ status }) => status !== 'RESOLVED')
  // A string, because each reload builds new arrays. The ids a and b give "a,b" every time, so the
  // effect below runs only when the set or order of open emergencies changes.
  const openIds = open.map(({ id }) => id).join()
  const emergencies = useRef<HTMLDivElement>(null)

  useEvery(FRESH_MS, reload)

  // A layout effect runs before the browser paints, so new buttons ignore the pointer from the
  // moment they are visible. Both keyframes are 'none', which holds for the whole 600 ms; then the
  // animation lapses by itself and needs no cleanup.
  useLayoutEffect(() => {
    // The keyboard works at once.
    if (openIds) emergencies.current!.animate({ pointerEvents: ['none', 'none'] }, SETTLING_MS)
  }, [openIds])

  useEffect(() => {
    // Clears the field only once the report has been made, so the text is still there after a
    // failed attempt. The reload shows the new report without waiting for the next ten-second
    // turn.
    if (!isReported) return
    setDescription('')
    void reload()
  }, [isReported, setDescription, reload])

  function handleReport(event: FormEvent) {
    // Otherwise the browser would submit the form itself and load the page anew.
    event.preventDefault()
    void report()
  }

  return (
    <PageLayout wide title={t('emergency.title')} subtitle={t('emergency.subtitle')}>
      <div ref={emergencies} className={styles.open}>
        {open.map((emergency) => (
          <OpenEmergency key={emergency.id} report={emergency} names={names} onChange={reload} />
        ))}
      </div>
      <Card title={profile?.organizationName}>
        <form noValidate onSubmit={handleReport} className={styles.report} data-align="end">
          <TextField
            name="description"
            label={t('emergency.descriptionLabel')}
            value={description}
            onChange={({ target }) => setDescription(target.value)}
          />
          <Button type="submit" variant="danger" disabled={!text} loading={isSending}>
            <TriangleAlert size={18} aria-hidden />
            {t('emergency.reportAction')}
          </Button>
          {isUnheard && <Notice tone="danger" title={t('shell:emergencyQuick.submitError')} />}
        </form>
      </Card>
      <RollCallCard reports={reports} />
      {hasAnswered && !value ? (
        <NotLoaded onTryAgain={reload}>
          <FailureText>{failure}</FailureText>
        </NotLoaded>
      ) : (
        <Card>
          <EmergencyReportsTable reports={reports} names={names} isLoading={!hasAnswered} />
        </Card>
      )}
    </PageLayout>
  )
}
