import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { type PatrolSettings, permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'

/** When people are sent round the sites on which permits are working. */
export function PatrolReminders({ page: { canManage, act, busy } }: { page: PermitPage }) {
  const { t } = useTranslation('permits')
  const { value: stored, reload } = useLoaded(() => permitRepository.patrolSettings())
  const [edited, setEdited] = useState<PatrolSettings | null>(null)
  const settings = edited ?? stored
  if (!settings) return null
  const { enabled, times } = settings
  return (
    <>
      <strong>{t('rules.patrolTitle')}</strong>
      <Note>{t('rules.patrolHint')}</Note>
      <FormGrid columns={3}>
        <TickField
          name="patrol-on"
          label={t('rules.patrolOn')}
          isTicked={enabled}
          disabled={!canManage}
          onChange={(isTicked) => setEdited({ ...settings, enabled: isTicked })}
        />
        {[0, 1].map((place) => (
          <TextField
            key={place}
            name={`patrol-${place}`}
            type="time"
            label={t('rules.patrolTime', { n: place + 1 })}
            value={times[place] ?? ''}
            disabled={!canManage}
            onChange={({ target }) => {
              const changed = [times[0] ?? '', times[1] ?? '']
              changed[place] = target.value
              setEdited({ ...settings, times: changed })
            }}
          />
        ))}
      </FormGrid>
      {canManage && edited && (
        <ButtonRow>
          <Button
            sends
            loading={busy === 'patrol'}
            onClick={() =>
              act(
                'patrol',
                () => permitRepository.setPatrolSettings({ ...edited, times: times.filter(Boolean) }),
                async () => {
                  await reload()
                  setEdited(null)
                },
              )
            }
          >
            {t('rules.save')}
          </Button>
        </ButtonRow>
      )}
    </>
  )
}
