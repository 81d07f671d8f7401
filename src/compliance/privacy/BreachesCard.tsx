/*
 * Lists personal data breaches, marks those whose deadline has passed without a notification, and
 * lets the decision and notification of each be recorded. Every line keeps its own unsaved
 * changes, so work on one breach does not disturb another. Saving goes through the page's act with
 * the breach's id as the key, which also decides whose button shows as loading.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { formatMoment } from '@/core/formatMoment'
import { toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Stack } from '@/ui/Stack'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { FormGrid } from '@/ui/FormGrid'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useChanges } from '@/ui/useChanges'
import { BREACH_DECISIONS, type PersonalDataBreach, privacyService } from '../privacyService'
import type { PrivacyPage } from './privacyPage'

interface BreachesCardProps extends PrivacyPage {
  breaches: PersonalDataBreach[]
  /**
   * Null, and likewise zero, leads to the note that no deadline is set.
   */
  hours: number | null
}

/**
 * Late means that a deadline exists, lies strictly before now, no notification is recorded and the
 * decision is not NOT_REQUIRED. With a deadline an hour ago, a breach that has no decision yet
 * counts as late, just like one still pending.
 */
const isLate = ({ deadline, notifiedAt, decision }: PersonalDataBreach) =>
  deadline !== null && !notifiedAt && decision !== 'NOT_REQUIRED' && new Date(deadline).getTime() < now()

/** Security incidents that touch personal data, and by when an authority has to hear of them. */
export function BreachesCard({ breaches, hours, ...page }: BreachesCardProps) {
  const { t } = useTranslation('privacy')
  return (
    <Card
      title={t('breaches.title')}
      note={hours ? t('breaches.deadline', { hours }) : t('breaches.noDeadline')}
      summary={breaches.length}
    >
      {breaches.length === 0 && <Note>{t('breaches.none')}</Note>}
      <Lines>
        {breaches.map((breach) => (
          <BreachLine key={breach.id} breach={breach} {...page} />
        ))}
      </Lines>
    </Card>
  )
}

/**
 * The text at the top, including the late mark, reads the stored breach and not the form. Entering
 * a notification time therefore does not remove the mark until the saved breach comes back.
 */
function BreachLine({ breach, act, busy }: PrivacyPage & { breach: PersonalDataBreach }) {
  const { t, i18n } = useTranslation('privacy')
  // Shows a moment in the language of the page; the type admits null because the deadline may be
  // absent.
  const moment = (at: string | null) => formatMoment(at, i18n.language, 'short')
  // Form values are text, so an unknown number of subjects becomes '' while 0 stays '0'. A breach
  // without a decision starts as PENDING. The stored time is converted to the local form that a
  // datetime-local input takes. Since several of these forms stand on one page, each passes its
  // breach id as a prefix.
  const { values, changes, isChanged, field, forget } = useChanges(
    {
      decision: breach.decision ?? 'PENDING',
      decisionBasis: breach.decisionBasis ?? '',
      affectedSubjects: String(breach.affectedSubjects ?? ''),
      notifiedAt: breach.notifiedAt ? toDateTimeLocalValue(breach.notifiedAt) : '',
      communicationEvidence: breach.evidence ?? '',
    },
    `${breach.id}-`,
  )
  const { decision, decisionBasis } = values
  // Sends the changed fields, with two corrections. A changed time is converted back from its
  // local form to a moment. Decision and basis travel together if either was touched: editing only
  // the basis of an undecided breach also sends PENDING. The test is against undefined, so a basis
  // emptied to '' still counts as a change.
  const save = () =>
    privacyService.saveBreach(breach.id, {
      ...changes,
      ...(changes.notifiedAt !== undefined && { notifiedAt: toMoment(changes.notifiedAt) }),
      // One is the reason for the other.
      ...((changes.decision ?? changes.decisionBasis) !== undefined && { decision, decisionBasis }),
    })

  // The form stays on the line at all times. forget is handed to act together with save, so that
  // the local changes can be dropped once they are stored.
  return (
    <Line name={breach.title}>
      <Stack>
        <strong>
          <bdi>{breach.title}</bdi>
        </strong>
        <DotLine>
          {`${t('breaches.discovered')} ${moment(breach.discoveredAt ?? breach.detectedAt)}`}
          {`${t('breaches.notifyBy')}: ${moment(breach.deadline)}`}
          {breach.notifiedAt
            ? `${t('breaches.notified')} ${moment(breach.notifiedAt)}`
            : t('breaches.notNotified')}
          {isLate(breach) && <Emphasis tone="danger">{t('breaches.late')}</Emphasis>}
        </DotLine>
        <FormGrid columns={3} alignItems="end">
          <SelectField
            {...field('decision')}
            label={t('breaches.decision')}
            options={BREACH_DECISIONS.map((code) => ({
              value: code,
              label: t(`breaches.decisions.${code}`),
            }))}
          />
          <TextField {...field('decisionBasis')} label={t('breaches.basis')} />
          <TextField {...field('affectedSubjects')} type="number" label={t('breaches.affected')} />
          <TextField {...field('notifiedAt')} type="datetime-local" isPast label={t('breaches.notifiedAt')} />
          <TextField {...field('communicationEvidence')} label={t('breaches.evidence')} />
          <ButtonRow>
            <SaveButton
              isChanged={isChanged}
              loading={busy === breach.id}
              onClick={() => act(breach.id, save, forget)}
            />
          </ButtonRow>
        </FormGrid>
      </Stack>
    </Line>
  )
}
