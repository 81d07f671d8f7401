/*
 * Starts a reading of workers, attendance or both, and shows what the last one brought. The
 * figures come from `summary`, not from the answer to the click, so they change only when the
 * caller passes a new status.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Line, Lines } from '@/ui/Lines'
import { timeLinkRepository, type TimeIntegrationStatus } from '../timeLinkRepository'
import type { Linking } from './linking'
import { Outcome } from './Outcome'

interface SyncCardProps {
  summary: TimeIntegrationStatus['lastSummary']
  linking: Linking
}

/**
 * Each mode serves as the argument of `sync`, as the key that `busy` is compared with and as the
 * name of the button's translation. A new one therefore needs an entry in `SyncMode` and a text
 * under sync.
 */
export function SyncCard({ summary, linking }: SyncCardProps) {
  const { t } = useTranslation('timeLink')
  const { canManage, busy, act } = linking
  // The summary is null before there is one, and either half may be absent; a line is shown just
  // for the halves that are there.
  const { workers, attendance } = summary ?? {}
  return (
    <Card title={t('sync.title')} note={t('sync.hint')}>
      <ButtonRow>
        {(['all', 'workers', 'attendance'] as const).map((mode) => (
          <Button
            key={mode}
            variant={mode === 'all' ? 'primary' : 'ghost'}
            disabled={!canManage}
            loading={busy === mode}
            onClick={() =>
              act('sync', mode, () => timeLinkRepository.sync(mode), { says: () => t('sync.done') })
            }
          >
            {t(`sync.${mode}`)}
          </Button>
        ))}
      </ButtonRow>
      <Outcome of={linking} place="sync" />
      {(workers || attendance) && (
        <Lines>
          {workers && <Line>{t('sync.workersSummary', workers)}</Line>}
          {attendance && <Line>{t('sync.attendanceSummary', attendance)}</Line>}
        </Lines>
      )}
    </Card>
  )
}
