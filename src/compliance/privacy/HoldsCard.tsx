/*
 * Lists the legal holds of a snapshot, lets a new one be placed on a worker, and tells how much is
 * due for a retention review. Placing and releasing both go through the page's act, each under its
 * own key, and comparing busy with that key makes only the button concerned show as loading.
 * Neither alters the list here: the holds come from the snapshot prop, so the change shows when
 * the parent hands down a new one.
 */
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { FormGrid } from '@/ui/FormGrid'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { type LegalHold, privacyService, type PrivacySnapshot } from '../privacyService'
import type { Named, PrivacyPage } from './privacyPage'

interface HoldsCardProps extends PrivacyPage {
  snapshot: PrivacySnapshot
  workers: Named[]
}

/** What must not be erased, and what is older than it needs to be. */
export function HoldsCard({ snapshot, workers, ...page }: HoldsCardProps) {
  const { t } = useTranslation('privacy')
  // A retentionReview of null and one of 0 are told apart: null gives the text for no retention,
  // while 0 still gives the counted text with the days from the settings.
  const { holds, retentionReview, settings } = snapshot
  // The reason alone decides whether the form counts as changed, but saving also needs a worker
  // and a reason that is more than blanks: two spaces count as changed and still leave the button
  // disabled.
  const { values, change, field } = useFields({ holdWorker: '', holdReason: '' })
  return (
    <Card title={t('holds.title')} summary={holds.length}>
      <Stack>
        {holds.length === 0 && <Note>{t('holds.none')}</Note>}
        <Lines>
          {holds.map((hold) => (
            <HoldLine key={hold.id} hold={hold} {...page} />
          ))}
        </Lines>
        <FormGrid columns={3} alignItems="end">
          <SelectField
            {...field('holdWorker')}
            label={t('holds.worker')}
            options={optionsOf(workers, { none: '—', isOpen: () => true })}
          />
          <TextField {...field('holdReason')} label={t('holds.reason')} />
          <ButtonRow>
            <SaveButton
              isChanged={values.holdReason !== ''}
              disabled={!values.holdWorker || !values.holdReason.trim()}
              loading={page.busy === 'hold'}
              onClick={() =>
                page.act(
                  'hold',
                  () => privacyService.placeHold(values.holdWorker, values.holdReason),
                  () => change({ holdWorker: '', holdReason: '' }),
                )
              }
            >
              {t('holds.place')}
            </SaveButton>
          </ButtonRow>
        </FormGrid>
        <Note>
          {retentionReview === null
            ? t('holds.noRetention')
            : t('holds.retention', { count: retentionReview, days: settings.evidenceRetentionDays })}
        </Note>
      </Stack>
    </Card>
  )
}

/**
 * Releasing needs a note, which is sent as the reason of the release. The hold's id is the busy
 * key, so among several holds only the one being released shows as loading.
 */
function HoldLine({ hold, act, busy }: PrivacyPage & { hold: LegalHold }) {
  const { t, i18n } = useTranslation('privacy')
  const { values, field } = useFields({ note: '' }, hold.id)
  return (
    <Line name={hold.label}>
      <DotLine>
        {t(`holds.type.${hold.subjectType}`)}
        <bdi>{hold.label}</bdi>
        <bdi>{hold.reason}</bdi>
        {formatMoment(hold.placedAt, i18n.language, 'short')}
      </DotLine>
      <FormGrid alignItems="end">
        <TextField {...field('note')} label={t('holds.releaseNote')} />
        <Button
          variant="ghost"
          disabled={!values.note.trim()}
          loading={busy === hold.id}
          onClick={() => void act(hold.id, () => privacyService.releaseHold(hold, values.note))}
        >
          {t('holds.release')}
        </Button>
      </FormGrid>
    </Line>
  )
}
