/*
 * Shows an organisation's privacy settings next to its data subject requests, with a form that
 * files a new one. Settings and requests load separately, so either can be on screen while the
 * other is pending. Every write made here goes through one shared action, which the retention card
 * also receives: its error appears at the top of the page and its busy key tells which button is
 * working. After a write, only the data that it touched is loaded again.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { TranslatedText } from '@/core/TranslatedText'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { type DataSubjectRequest, safetyRecordsService } from '@/registers/safetyRecordsService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { SelectField } from '@/ui/SelectField'
import { Stack } from '@/ui/Stack'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table } from '@/ui/Table'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { RetentionCard } from './privacy/RetentionCard'

/** What everybody may know of the organisation's data, and where they ask about their own. */
export function PrivacySettingsPage() {
  const { t } = useTranslation('records')
  // With no profile at hand this is false, so the buttons that change a request and the owner's
  // note stay hidden until ownership is known.
  const isOwner = useAuth().profile?.isOwner ?? false
  const settings = useLoaded(() => safetyRecordsService.getPrivacySettings())
  // Until this has answered, the table gets an empty list together with its loading flag, so that
  // "no requests" is not claimed too early.
  const requests = useLoaded(() => safetyRecordsService.listDataSubjectRequests())
  const action = useAction()
  // busy is compared with the key given to run: a request's own id for the buttons in its row,
  // 'submit' for the form. The keys must stay distinct, or the wrong button would show as loading.
  const { run, busy, error } = action
  // The subject starts empty, which keeps the submit button disabled. Blanks alone do not enable
  // it either, because the check trims first; '  badge 12 ' is sent as 'badge 12'.
  const { values, change, field } = useFields({ requestType: 'ACCESS', subject: '' })

  // Builds the props of a button that takes one request to the given status. Both buttons of a row
  // use the request's id as their key, so they show as loading together, while other rows do not.
  const move = ({ id }: DataSubjectRequest, status: 'IN_PROGRESS' | 'COMPLETED') => ({
    size: 'sm' as const,
    variant: 'ghost' as const,
    loading: busy === id,
    // The void drops the promise of run on purpose: a click handler has no use for it, and a
    // failure is reported through the action's error.
    onClick: () =>
      void run(id, () => safetyRecordsService.resolveDataSubjectRequest(id, status), {
        failed: t('privacy.submitError'),
        done: requests.reload,
      }),
  })

  return (
    <PageLayout title={t('privacy.title')} subtitle={t('privacy.subtitle')}>
      <ErrorMessage>{error || settings.failure}</ErrorMessage>
      <Card title={t('privacy.dataInventoryTitle')}>
        <p>{t('privacy.dataInventoryBody')}</p>
      </Card>
      <RetentionCard settings={settings.value} isOwner={isOwner} action={action} onSaved={settings.reload} />
      <Card title={t('privacy.requestsTitle')}>
        <Stack>
          <FormGrid columns={3} alignItems="end">
            <SelectField
              {...field('requestType')}
              label={t('privacy.requestTypeLabel')}
              options={(['ACCESS', 'DELETION', 'CORRECTION'] as const).map((type) => ({
                value: type,
                label: t(`privacy.requestType.${type}`),
              }))}
            />
            <TextField {...field('subject')} label={t('privacy.subjectLabel')} />
            <Button
              variant="ghost"
              disabled={!values.subject.trim()}
              loading={busy === 'submit'}
              onClick={() =>
                void run(
                  'submit',
                  () =>
                    safetyRecordsService.submitDataSubjectRequest(values.subject.trim(), values.requestType),
                  {
                    failed: t('privacy.submitError'),
                    done: () => {
                      // Only the subject is emptied. The chosen request type stays, ready for
                      // another request of the same type.
                      change({ subject: '' })
                      return requests.reload()
                    },
                  },
                )
              }
            >
              {t('privacy.submitRequestAction')}
            </Button>
          </FormGrid>
          {isOwner && (
            <Note>
              {t('privacy.erasureElsewhere')} <Link to="/privacy-governance">{t('privacy.governance')}</Link>
            </Note>
          )}
          <Table
            data={requests.value ?? []}
            getRowId={({ id }) => id}
            loading={!requests.hasAnswered}
            emptyMessage={t('privacy.noRequests')}
            columns={[
              {
                key: 'type',
                header: t('privacy.columns.type'),
                // The translation key is put together from the stored code, so a new request type
                // needs a text under privacy.requestType as well as an entry in the form's
                // options.
                render: ({ requestType }) => t(`privacy.requestType.${requestType}`),
              },
              {
                key: 'subject',
                header: t('privacy.columns.subject'),
                onPhone: 'line',
                render: ({ subjectDescription }) => <TranslatedText text={subjectDescription} />,
              },
              {
                key: 'status',
                header: t('privacy.columns.status'),
                onPhone: 'state',
                // The raw status picks the look of the badge and also completes the translation
                // key of its text.
                render: ({ status }) => (
                  <StatusBadge status={status}>{t(`privacy.requestStatus.${status}`)}</StatusBadge>
                ),
              },
              {
                key: 'next',
                header: '',
                onPhone: 'field',
                // An open request offers both start and complete, so it may be completed without
                // ever being started. One in progress offers only complete, and a completed one
                // offers nothing. For anyone but the owner the cell is false, which React renders
                // as empty.
                render: (request) =>
                  isOwner &&
                  request.status !== 'COMPLETED' && (
                    <ButtonRow>
                      {request.status === 'OPEN' && (
                        <Button {...move(request, 'IN_PROGRESS')}>{t('privacy.startAction')}</Button>
                      )}
                      <Button {...move(request, 'COMPLETED')}>{t('privacy.completeAction')}</Button>
                    </ButtonRow>
                  ),
              },
            ]}
          />
        </Stack>
      </Card>
    </PageLayout>
  )
}
