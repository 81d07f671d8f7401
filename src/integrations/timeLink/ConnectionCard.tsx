/*
 * Shows whether the link to the time service is on, and lets managers test it, cut it or give it a
 * key. The card reads `status` and never changes it: each change goes through `act` of the shared
 * `linking`, and the card follows when new props arrive. The key given to `act` is the one that
 * `busy` is compared with, so the two must be changed together. Success texts appear in `Outcome`,
 * under the place 'connection'. `KeyForm` stands open while there is no link, and folded away once
 * there is one.
 */
import type { FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { timeLinkRepository, type TimeIntegrationStatus } from '../timeLinkRepository'
import type { Linking } from './linking'
import { Outcome } from './Outcome'

/**
 * The least length of the trimmed key, below which the save button stays disabled.
 */
const SHORTEST_KEY = 10

/** Keeps the dots before the key's last characters, in an Arabic sentence too. */
const LEFT_TO_RIGHT = '\u200e'

interface ConnectionCardProps {
  status: TimeIntegrationStatus
  linking: Linking
}

export function ConnectionCard({ status, linking }: ConnectionCardProps) {
  const { t, i18n } = useTranslation('timeLink')
  const { canManage, busy, act } = linking
  const { configured, enabled, keyHint, lastSyncedAt } = status
  // Both flags are needed. A link that is configured but not enabled shows as not connected,
  // without the test and disconnect buttons; its form still offers to replace the key, since
  // `isKnown` follows `configured` alone.
  const isConnected = configured && enabled

  // The text counts the sites that the service reported, and an answer without data reads as 0.
  const handleTest = () =>
    act('connection', 'test', () => timeLinkRepository.test(), {
      says: (data) => t('connection.testDone', { count: data?.sites ?? 0 }),
    })
  const handleDisconnect = () =>
    act('connection', 'disconnect', () => timeLinkRepository.disableTimeIntegration(), {
      says: () => t('connection.disconnected'),
    })

  return (
    <Card
      title={t('connection.title')}
      summary={isConnected && <StatusBadge status="ACTIVE">{t('connection.connected')}</StatusBadge>}
      note={
        isConnected ? (
          <DotLine>
            {t('connection.key', { hint: keyHint ? `${LEFT_TO_RIGHT}••••${keyHint}` : '—' })}
            {lastSyncedAt && t('connection.lastSync', { date: formatMoment(lastSyncedAt, i18n.language) })}
          </DotLine>
        ) : (
          t('connection.optional')
        )
      }
    >
      {isConnected && canManage && (
        <ButtonRow areApart>
          <Button variant="ghost" loading={busy === 'test'} onClick={handleTest}>
            {t('connection.test')}
          </Button>
          <Button variant="danger" loading={busy === 'disconnect'} onClick={handleDisconnect}>
            {t('connection.disconnect')}
          </Button>
        </ButtonRow>
      )}
      <Outcome of={linking} place="connection" />
      {!canManage && <Note>{t('connection.managersOnly')}</Note>}
      {canManage && !isConnected && <KeyForm isKnown={configured} linking={linking} />}
      {canManage && isConnected && (
        <Fold title={t('connection.apiKey')}>
          <KeyForm isKnown linking={linking} />
        </Fold>
      )}
    </Card>
  )
}

/**
 * `isKnown` changes nothing but the button's label, from connecting to replacing the key. Saving
 * works the same way in both cases.
 */
function KeyForm({ isKnown, linking: { busy, act } }: { isKnown: boolean; linking: Linking }) {
  const { t } = useTranslation(['timeLink', 'common'])
  const { values, change, field } = useFields({ apiKey: '', baseUrl: '' })
  // Trimmed once, for the length check and for saving alike. Four spaces followed by 'abc123' are
  // ten typed characters but only six that count, so the button stays disabled.
  const key = values.apiKey.trim()

  // Without `preventDefault` the browser would submit the form itself and leave the page. No
  // length check is needed here, because a disabled submit button also stops the Enter key from
  // submitting. An empty address is passed on as '', which the repository turns into null.
  function handleSave(event: FormEvent) {
    event.preventDefault()
    act('connection', 'save', () => timeLinkRepository.setTimeIntegration(key, values.baseUrl.trim()), {
      says: () => t('common:saved'),
      // While the link is on, this same form stays mounted inside the fold, so the key just saved
      // would otherwise remain in its field.
      done: () => change({ apiKey: '', baseUrl: '' }),
    })
  }

  return (
    <form noValidate onSubmit={handleSave}>
      <FormGrid>
        <TextField
          {...field('apiKey')}
          type="password"
          label={t('connection.apiKey')}
          helperText={t('connection.apiKeyHint')}
          autoComplete="off"
        />
        <TextField
          {...field('baseUrl')}
          type="url"
          label={t('connection.address')}
          placeholder="https://abcdefgh.supabase.co"
          helperText={t('connection.addressHint')}
        />
      </FormGrid>
      <ButtonRow>
        <Button type="submit" disabled={key.length < SHORTEST_KEY} loading={busy === 'save'}>
          {t(isKnown ? 'connection.replaceKey' : 'connection.connect')}
        </Button>
      </ButtonRow>
    </form>
  )
}
