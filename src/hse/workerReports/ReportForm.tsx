/*
 * Takes a report from somebody who opened a report link and sends it with the link's token. The
 * report is kept as a draft per token through useInTab, while the reporter's details sit in plain
 * component state. Both are bound by controlsOf and come together only in submit, which hands back
 * the tracking code that the action's done callback, onSent, receives. Choosing a stop-work
 * request turns the buttons to the danger look and adds a hint.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { fail, ok, UNANSWERED } from '@/core/serviceResult'
import { isArabic } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import { useInTab } from '@/core/useInTab'
import { Button } from '@/ui/Button'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { controlsOf } from '@/ui/controlsOf'
import { Note } from '@/ui/Note'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { WORKER_REPORT_TYPES, workerReportRepository, type WorkerReportType } from '../workerReportRepository'
import styles from './PublicReportPage.module.css'

/**
 * Serves twice: as the blank start of the reporter's details, and as what an anonymous report
 * sends in their place.
 */
const NOBODY = { workerCode: '', reporterName: '', reporterContact: '' }
const EMPTY = {
  type: null as WorkerReportType | null,
  anonymous: false,
  description: '',
  location: '',
}

interface ReportFormProps {
  token: string
  allowAnonymous: boolean
  action: ReturnType<typeof useAction>
  onSent: (trackingCode: string) => void
}

/**
 * What somebody saw, and who they are if they want to say so. What they saw stays until it was sent, whatever else the phone
 * does; who they are goes with the page, which the next person may read.
 */
export function ReportForm({ token, allowAnonymous, action, onSent }: ReportFormProps) {
  const { t, i18n } = useTranslation('participation')
  const [typed, change] = useInTab<typeof EMPTY>(`report ${token}`)
  const report = typed ?? EMPTY
  // Splits off type and anonymous, which submit sends separately, leaving description and location
  // in values. A field added to EMPTY therefore goes into the request by itself.
  const { type, anonymous, ...values } = report
  // Merges into the latest draft and falls back to EMPTY, because there is no draft before the
  // first change; without that, picking a type first would store a draft with no description or
  // location.
  const set = (changes: Partial<typeof EMPTY>) => change((before) => ({ ...(before ?? EMPTY), ...changes }))
  const { field, tick } = controlsOf('', report, set)
  const [reporter, setReporter] = useState(NOBODY)
  const own = controlsOf('', reporter, (changes) => setReporter({ ...reporter, ...changes }))
  const isStop = type === 'STOP_WORK_REQUEST'

  // Returns a result instead of throwing, so that action.run can tell a failure from a tracking
  // code.
  async function submit() {
    // Ticking anonymous hides the reporter's inputs but keeps their contents in state, so the
    // blanks of NOBODY are sent instead of what was typed. Unticking brings the details back.
    const result = await workerReportRepository.submit(token, {
      ...values,
      ...(anonymous ? NOBODY : reporter),
      reportType: type ?? '',
      anonymous,
      language: isArabic(i18n.language) ? 'ar' : 'en',
    })
    // A request that got no answer is reworded as a network problem; other failures pass through
    // with their own message.
    if (!result.success) return result.code === UNANSWERED ? fail(t('public.noNetwork')) : result
    // The call can succeed and still bring no data. Without a tracking code there is nothing to
    // give the reporter, so it counts as a failure and the draft stays.
    if (!result.data) return fail(t('public.sendError'))
    // Reached only with a tracking code in hand, so every failure above leaves the draft in place
    // for another try.
    change(() => null)
    return ok(result.data.trackingCode)
  }

  return (
    <Card title={t('public.what')}>
      <Stack>
        <div className={styles.types}>
          {WORKER_REPORT_TYPES.map((one) => (
            <Button
              key={one}
              size="sm"
              variant={one !== type ? 'ghost' : isStop ? 'danger' : 'primary'}
              aria-pressed={one === type}
              onClick={() => set({ type: one })}
            >
              {t(`type.${one}`)}
            </Button>
          ))}
        </div>
        {isStop && <p className={styles.danger}>{t('public.stopHint')}</p>}
        <Textarea {...field('description')} label={t('public.description')} />
        <TextField {...field('location')} label={t('public.location')} />
        {allowAnonymous && <TickField {...tick('anonymous')} label={t('public.anonymous')} />}
        {anonymous ? (
          <Note>{t('public.anonymousHint')}</Note>
        ) : (
          <>
            <TextField {...own.field('workerCode')} label={t('public.workerCode')} />
            <TextField {...own.field('reporterName')} label={t('public.name')} />
            <TextField {...own.field('reporterContact')} type="tel" label={t('public.contact')} />
            <Note>{t('public.privacy')}</Note>
          </>
        )}
        <Button
          variant={isStop ? 'danger' : 'primary'}
          disabled={type === null || values.description.trim().length < 5}
          loading={action.busy === 'send'}
          onClick={() => void action.run('send', submit, { failed: t('public.sendError'), done: onSent })}
        >
          {t('public.send')}
        </Button>
      </Stack>
    </Card>
  )
}
