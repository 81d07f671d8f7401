/*
 * Edits whether patrol reminders are on and at which two times. The stored settings are flattened
 * by asShown into three form values, over which useChanges lays the edits. Saving reads the
 * settings again, lays the same edits over the fresh ones and writes the whole back, so the edits
 * must survive until the write and the reload are done.
 */
import { useTranslation } from 'react-i18next'
import { useLoaded } from '@/core/useLoaded'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SaveButton } from '@/ui/SaveButton'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useChanges } from '@/ui/useChanges'
import { type PatrolSettings, permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'

/**
 * These are both the positions in times and the keys that asShown gives, so the two have to change
 * together.
 */
const TIMES = ['0', '1'] as const

/**
 * A missing time becomes an empty string: ['08:00'] gives '08:00' for '0' and '' for '1'.
 */
const asShown = ({ enabled, times }: Pick<PatrolSettings, 'enabled' | 'times'>) => ({
  on: enabled,
  '0': times[0] ?? '',
  '1': times[1] ?? '',
})

/** When people are sent round the sites on which permits are working. */
export function PatrolReminders({ page: { canManage, act, busy } }: { page: PermitPage }) {
  const { t } = useTranslation('permits')
  const { value: stored, reload } = useLoaded(() => permitRepository.patrolSettings())
  const { changes, isChanged, forget, field, tick } = useChanges(
    asShown(stored ?? { enabled: false, times: [] }),
    'patrol-',
  )
  // This has to stay below the hooks, which React needs in the same order at every render; the
  // defaults above serve until the settings arrive.
  if (!stored) return null

  /** All are stored together: what was not changed here may have been changed by a colleague. */
  async function save() {
    // If this read fails, its failure is handed back and nothing is written.
    const now = await permitRepository.patrolSettings()
    if (!now.success) return now
    // Edits win over the fresh values: with 08:00 and 14:00 stored and '1' changed to 15:30, the
    // result is 08:00 and 15:30.
    const { on, ...times } = { ...asShown(now.data), ...changes }
    // Spreading the fresh data carries along what the form does not show, such as roles. Blank
    // times are dropped, so clearing the first of two moves the second into its place.
    return permitRepository.setPatrolSettings({
      ...now.data,
      enabled: on,
      times: TIMES.map((place) => times[place]).filter(Boolean),
    })
  }

  return (
    <>
      <strong>{t('rules.patrolTitle')}</strong>
      <Note>{t('rules.patrolHint')}</Note>
      <FormGrid columns={3}>
        <TickField {...tick('on')} label={t('rules.patrolOn')} disabled={!canManage} />
        {TIMES.map((place) => (
          <TextField
            key={place}
            {...field(place)}
            type="time"
            label={t('rules.patrolTime', { n: Number(place) + 1 })}
            disabled={!canManage}
          />
        ))}
      </FormGrid>
      {canManage && (
        <ButtonRow>
          <SaveButton
            isChanged={isChanged}
            comesWithChanges
            loading={busy === 'patrol'}
            onClick={() =>
              act('patrol', save, async () => {
                await reload()
                forget()
              })
            }
          />
        </ButtonRow>
      )}
    </>
  )
}
