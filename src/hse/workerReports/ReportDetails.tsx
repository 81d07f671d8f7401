import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'
import { formatMoment } from '@/core/formatMoment'
import { isSupervising } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { usePermitChoices } from '@/permits/usePermitChoices'
import { OBSERVATION_CATEGORIES, OBSERVATION_SEVERITIES } from '@/registers/hseRegistersService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { Stack } from '@/ui/Stack'
import { TextField } from '@/ui/TextField'
import {
  STOP_DECISIONS,
  type StopDecision,
  type TriageAction,
  type WorkerReport,
  workerReportRepository,
} from '../workerReportRepository'

const NOTHING = {
  risk: '',
  note: '',
  decision: '',
  permitId: '',
  category: 'OTHER',
  title: '',
  assigneeId: '',
  dueDate: '',
  feedback: '',
}
type Entries = typeof NOTHING

interface ReportDetailsProps {
  report: WorkerReport
  projectName: string | undefined
  people: ReturnType<typeof useOrgLists>['people']
  /** Null while they are not known. */
  workingPermits: { id: string; permitNumber: string; area: string | null }[] | null
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** A report with what was decided on it, and the next decisions. */
export function ReportDetails(props: ReportDetailsProps) {
  const { report, projectName, people, workingPermits, action, onChanged } = props
  const { t, i18n } = useTranslation(['participation', 'hseRegisters'])
  const { profile } = useAuth()
  const permitChoices = usePermitChoices(workingPermits ?? [])
  const { id, reportType, stopDecision, outcome, correctiveActionId, feedbackPublic } = report
  const [typed, setTyped] = useTyped<Entries>(`worker report ${id}`)
  const entries = typed ?? { ...NOTHING, risk: report.risk ?? '', feedback: feedbackPublic ?? '' }

  const field = (name: keyof Entries) => ({
    name: `${name}-${id}`,
    value: entries[name],
    onChange: ({ target }: { target: { value: string } }) =>
      setTyped(() => ({ ...entries, [name]: target.value })),
  })
  const triage = (step: TriageAction, ...names: (keyof Entries)[]) => ({
    loading: action.busy === step + id,
    onClick: () =>
      action.run(
        step + id,
        () =>
          workerReportRepository.triage(
            id,
            step,
            Object.fromEntries(names.map((name) => [name, entries[name] || null])),
          ),
        {
          failed: t('saveError'),
          done: () => {
            setTyped(() => null)
            return onChanged()
          },
        },
      ),
  })

  const moment = (at: string | null) => formatMoment(at, i18n.language, 'short')
  const who = report.anonymous
    ? t('anonymous')
    : report.identityHidden
      ? t('identityHidden')
      : report.reporter || report.reporterContact
        ? `${t('reporter')}: ${[report.reporter, report.reporterContact && `(${report.reporterContact})`].filter(Boolean).join(' ')}`
        : t('noName')
  const mayTriage = isSupervising(profile)
  const isOpen = report.status !== 'CLOSED' && report.status !== 'DISMISSED'
  const awaitsReview = reportType === 'STOP_WORK_REQUEST' && stopDecision === null

  return (
    <Stack>
      <TranslatedText as="div" text={report.description} isRepeated />
      <DotLine>
        {report.linkLabel}
        {projectName}
        {who}
        {report.language === 'ar' ? 'AR' : 'EN'}
      </DotLine>
      <Facts
        facts={[
          [
            t('stopReview'),
            stopDecision && (
              <DotLine>
                {t(`stop.${stopDecision}`)}
                {report.stopPermitId && (
                  <Link to={`/permits?focus=${report.stopPermitId}`}>{report.stopPermitNumber}</Link>
                )}
                {`${report.stopDecidedByName ?? ''} ${moment(report.stopDecidedAt)}`}
              </DotLine>
            ),
          ],
          [
            t('triagedBy', { name: report.triagedByName, at: moment(report.triagedAt) }),
            report.triagedAt && (report.internalNote ? <TranslatedText text={report.internalNote} /> : '—'),
          ],
          [
            t('outcomeLabel'),
            outcome && (
              <DotLine>
                {t(`outcome.${outcome}`)}
                {report.observationId && (
                  <Link to={`/observations?focus=${report.observationId}`}>{t('open')}</Link>
                )}
                {report.incidentId && <Link to={`/incidents?focus=${report.incidentId}`}>{t('open')}</Link>}
                {correctiveActionId && (
                  <Link to={`/corrective-actions?focus=${correctiveActionId}`}>{t('capaTitle')}</Link>
                )}
              </DotLine>
            ),
          ],
          [t('feedbackSent'), feedbackPublic && <TranslatedText text={feedbackPublic} />],
        ]}
      />
      {mayTriage && isOpen && awaitsReview && (
        <section>
          <FormGrid columns={3}>
            <SelectField
              {...field('decision')}
              label={t('stopReview')}
              options={[
                { value: '', label: '—' },
                // Without the permits nobody could say which of them stops.
                ...STOP_DECISIONS.filter((decision) => decision === 'CONTINUE' || workingPermits).map(
                  (decision: StopDecision) => ({ value: decision, label: t(`stop.${decision}`) }),
                ),
              ]}
            />
            <SelectField
              {...field('permitId')}
              label={t('permit')}
              disabled={!workingPermits}
              options={optionsOf(permitChoices, {
                none: workingPermits ? t('noPermit') : t('permitsNotLoaded'),
              })}
            />
            <TextField {...field('note')} label={t('note')} required />
          </FormGrid>
          <ButtonRow>
            <Button
              variant={entries.decision === 'CONTINUE' ? 'primary' : 'danger'}
              disabled={!entries.decision || !entries.note.trim()}
              {...triage('STOP_REVIEW', 'decision', 'permitId', 'note')}
            >
              {t('decide')}
            </Button>
          </ButtonRow>
        </section>
      )}
      {mayTriage && isOpen && (
        <>
          <FormGrid columns={3} alignItems="end">
            <SelectField
              {...field('risk')}
              label={t('riskLabel')}
              options={[
                { value: '', label: '—' },
                ...OBSERVATION_SEVERITIES.map((risk) => ({ value: risk, label: t(`risk.${risk}`) })),
              ]}
            />
            <ButtonRow>
              <SaveButton
                size="sm"
                variant="ghost"
                isChanged={entries.risk !== (report.risk ?? '')}
                disabled={!entries.risk}
                {...triage('TRIAGE', 'risk', 'note')}
              >
                {t('saveRisk')}
              </SaveButton>
            </ButtonRow>
          </FormGrid>
          {!outcome && (
            <FormGrid columns={3} alignItems="end">
              <SelectField
                {...field('category')}
                label={t('category')}
                options={OBSERVATION_CATEGORIES.map((category) => ({
                  value: category,
                  label: t(`hseRegisters:observations.categories.${category}`),
                }))}
              />
              <ButtonRow>
                <Button size="sm" variant="ghost" {...triage('TO_OBSERVATION', 'category')}>
                  {t('toObservation')}
                </Button>
                {reportType === 'NEAR_MISS' && (
                  <Button size="sm" variant="ghost" {...triage('TO_INCIDENT')}>
                    {t('toIncident')}
                  </Button>
                )}
              </ButtonRow>
            </FormGrid>
          )}
          {!correctiveActionId && (
            <FormGrid columns={4} alignItems="end">
              <TextField {...field('title')} label={t('capaTitle')} />
              <SelectField
                {...field('assigneeId')}
                label={t('assignee')}
                options={optionsOf(people, { none: '—' })}
              />
              <TextField {...field('dueDate')} type="date" label={t('due')} />
              <ButtonRow>
                <Button
                  sends
                  size="sm"
                  variant="ghost"
                  disabled={!entries.title.trim()}
                  {...triage('TO_CAPA', 'title', 'assigneeId', 'dueDate')}
                >
                  {t('toCapa')}
                </Button>
              </ButtonRow>
            </FormGrid>
          )}
        </>
      )}
      {mayTriage && (
        <>
          <Textarea {...field('feedback')} rows={2} label={t('feedbackLabel')} />
          <ButtonRow>
            <Button
              size="sm"
              variant="ghost"
              disabled={!entries.feedback.trim()}
              {...triage('FEEDBACK', 'feedback')}
            >
              {t('sendFeedback')}
            </Button>
          </ButtonRow>
        </>
      )}
      {mayTriage && isOpen && awaitsReview && <Note>{t('reviewFirst')}</Note>}
      {mayTriage && isOpen && !awaitsReview && (
        <>
          <TextField {...field('note')} label={t('closeNote')} />
          <ButtonRow>
            <Button size="sm" disabled={!entries.note.trim()} {...triage('CLOSE', 'note')}>
              {t('close')}
            </Button>
            <Button size="sm" variant="ghost" disabled={!entries.note.trim()} {...triage('DISMISS', 'note')}>
              {t('dismiss')}
            </Button>
          </ButtonRow>
        </>
      )}
    </Stack>
  )
}
