/*
 * Lists data subject requests with their due moments and what has to be kept, and gives each
 * undecided one a form to link a worker, choose a decision and state its basis. The linked worker
 * is not form state: it comes from the request, so choosing another calls the service at once, and
 * the new choice shows when the request is handed down again. Linking and deciding have separate
 * busy keys, such as 'link r1' and 'decide r1', and deciding is blocked while a link is being
 * saved.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { AskingButton } from '@/ui/AskingButton'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Stack } from '@/ui/Stack'
import { DotLine } from '@/ui/DotLine'
import { FormGrid } from '@/ui/FormGrid'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { openList } from '@/ui/openList'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { type DataSubjectRequestCase, privacyService, REQUEST_DECISIONS } from '../privacyService'
import type { Named, PrivacyPage } from './privacyPage'

interface RequestsCardProps extends PrivacyPage {
  requests: DataSubjectRequestCase[]
  workers: Named[]
}

/** What people have asked for about their data, until each has its decision. */
export function RequestsCard({ requests, workers, ...page }: RequestsCardProps) {
  // The list shows decided requests too, but the summary counts only those without a decision: 5
  // requests of which 3 are decided give 2.
  const { t, i18n } = useTranslation('privacy')
  const moment = (at: string) => formatMoment(at, i18n.language, 'short')
  return (
    <Card
      title={t('requests.title')}
      note={t('requests.hint')}
      summary={requests.filter(({ decision }) => !decision).length}
    >
      {requests.length === 0 && <Note>{t('requests.none')}</Note>}
      <Lines>
        {requests.map((request) => (
          <Line key={request.id} name={`${t(`requests.type.${request.type}`)} ${request.subject}`}>
            <Stack>
              <div>
                <strong>{t(`requests.type.${request.type}`)}</strong>
                <DotLine>
                  {request.subject}
                  {moment(request.createdAt)}
                  {`${t('requests.due')}: ${request.dueAt ? moment(request.dueAt) : t('requests.noPeriod')}`}
                  {request.decision &&
                    `${t(`requests.decisions.${request.decision}`)}: ${request.decisionBasis}`}
                </DotLine>
                {request.retentionConflict && (
                  <Note>
                    {t('requests.kept')}:{' '}
                    {Object.entries(request.retentionConflict)
                      .map(([kind, count]) => `${codeText('privacy', 'requests.conflict', kind)} ${count}`)
                      .join('، ')}
                  </Note>
                )}
              </div>
              {!request.decision && <RequestDecision request={request} workers={workers} {...page} />}
            </Stack>
          </Line>
        ))}
      </Lines>
    </Card>
  )
}

type RequestDecisionProps = PrivacyPage & { request: DataSubjectRequestCase; workers: Named[] }

/**
 * Drawn only while the request has no decision, so the form and its state go away once the request
 * comes back decided.
 */
function RequestDecision({ request: { id, type, workerId }, workers, act, busy }: RequestDecisionProps) {
  const { t } = useTranslation('privacy')
  const { values, field } = useFields({ decision: '', basis: '' }, id)
  // This holds only what was clicked. Whether the tick counts depends on the request's type, its
  // worker and the chosen decision.
  const [anonymize, setAnonymize] = useState(false)
  // While another worker is being chosen, nobody can tell whom a decision would be about.
  const isLinking = busy === `link ${id}`
  // Anonymising needs somebody to act on, so the box is offered just for a DELETION with a linked
  // worker. The same condition guards the flag sent with the decision, so a tick cannot be sent
  // while the box is hidden.
  const mayAnonymize = type === 'DELETION' && workerId !== null
  const erases = anonymize && values.decision !== 'REFUSED'
  // The question to put before deciding, or false for none. Erasing takes precedence: a ticked box
  // with FULFILLED asks about the stopped work, not about the name that stays. Without a tick,
  // only a DELETION that is FULFILLED asks; PARTIAL, REFUSED and the other request types go
  // straight to act.
  const asks = erases
    ? t('requests.stopsWork')
    : type === 'DELETION' && values.decision === 'FULFILLED' && t('requests.nameStays')

  return (
    <Stack>
      <FormGrid columns={3} alignItems="end">
        <SelectField
          name={`worker-${id}`}
          label={t('requests.worker')}
          value={workerId ?? ''}
          disabled={isLinking}
          options={optionsOf(workers, { none: '—', isOpen: () => true })}
          onKeyDown={openList}
          onChange={({ target }) => {
            // The tick was meant for the worker linked so far. Clearing it before the link changes
            // keeps it from carrying over to the person chosen now.
            setAnonymize(false)
            // The blank choice is sent as null, so a link can also be taken away.
            void act(`link ${id}`, () => privacyService.linkWorker(id, target.value || null))
          }}
        />
        <SelectField
          {...field('decision')}
          label={t('requests.decision')}
          options={[
            { value: '', label: '—' },
            ...REQUEST_DECISIONS.map((code) => ({ value: code, label: t(`requests.decisions.${code}`) })),
          ]}
        />
        <TextField {...field('basis')} label={t('requests.basis')} />
      </FormGrid>
      {mayAnonymize && (
        <TickField
          name={`anonymize-${id}`}
          label={t('requests.anonymize')}
          isTicked={anonymize}
          onChange={setAnonymize}
        />
      )}
      <ButtonRow>
        <AskingButton
          size="sm"
          asks={asks}
          variant={erases ? 'danger' : 'primary'}
          disabled={isLinking || !values.decision || !values.basis.trim()}
          loading={busy === `decide ${id}`}
          onClick={() =>
            void act(`decide ${id}`, () =>
              privacyService.decide(id, values.decision, values.basis, mayAnonymize && anonymize),
            )
          }
        >
          {t('requests.decide')}
        </AskingButton>
      </ButtonRow>
    </Stack>
  )
}
