import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { type PortalSubmissionKind, portalService } from '@/core/portalService'
import { sendOnce } from '@/core/sendOnce'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useInSight } from '@/core/useSeenAgain'
import { LoadingState } from '@/ui/LoadingState'
import { focusOn } from '@/ui/moveFocusTo'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { useState } from 'react'
import { PortalCompany } from './portal/PortalCompany'
import { PortalDocuments } from './portal/PortalDocuments'
import { PortalHeader } from './portal/PortalHeader'
import styles from './portal/portal.module.css'
import { PortalPermits } from './portal/PortalPermits'
import { PortalQuestionnaire } from './portal/PortalQuestionnaire'
import { PortalSubmissions } from './portal/PortalSubmissions'
import { PortalWorkers } from './portal/PortalWorkers'

export interface PortalPaper {
  /** The folder of the record that the file belongs to. */
  prefix: string
  file: File
}

/** Sends something for review, its file first, and says whether it arrived. */
export type Send = (kind: PortalSubmissionKind, payload: object, paper?: PortalPaper) => Promise<boolean>

/** The keyboard begins in the page, and not where the sign-in form was. */
const begin = (page: HTMLElement | null) => {
  if (page) focusOn(page)
}

/** All that a contractor's own people see: their company, and what is still wanted of it. */
export function ContractorPortalPage() {
  const { t } = useTranslation('portal')
  const { portal } = useAuth()
  const overview = useLoaded(() => portalService.overview())
  useInSight(overview.refresh)
  const action = useAction()
  const [isSent, setSent] = useState(false)
  if (!portal) return null

  const send: Send = (kind, payload, paper) => {
    setSent(false)
    return action.run(
      kind,
      () =>
        sendOnce<unknown>(kind, [payload, paper], async (id) => {
          const stored = paper && (await portalService.upload(paper.prefix, paper.file, id))
          if (stored && !stored.success) return { ...stored, message: stored.message || t('uploadError') }
          return portalService.submit(kind, payload, stored?.data ?? null, id)
        }),
      {
        failed: t('sendError'),
        done: () => {
          setSent(true)
          return overview.reload()
        },
      },
    )
  }
  const manner = { busy: action.busy, send }
  const known = overview.value
  return (
    <main ref={begin} className={styles.page}>
      <PortalHeader identity={portal} />
      <ErrorMessage>
        {action.error || (overview.failure && (overview.failure || t('loadError')))}
      </ErrorMessage>
      {isSent && (
        <div className={styles.sent}>
          <Notice isNews tone="success" title={t('sent')} />
        </div>
      )}
      <Note>{t('note', { org: portal.organizationName })}</Note>
      {!overview.hasAnswered && <LoadingState />}
      {known && (
        <>
          <PortalCompany overview={known} />
          <PortalDocuments {...manner} identity={portal} documents={known.documents} />
          <PortalWorkers {...manner} identity={portal} workers={known.workers} />
          <PortalQuestionnaire {...manner} questions={known.prequalQuestions} />
          <PortalPermits permits={known.permits} />
          <PortalSubmissions submissions={known.submissions} />
        </>
      )}
    </main>
  )
}
