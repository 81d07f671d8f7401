/*
 * Shows the number of days in a fold and lets it be changed and saved. The field works on text,
 * which is turned into a number for comparing and for saving. The action comes from the parent,
 * and its busy key `days` drives the button.
 */
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { ButtonRow } from '@/ui/ButtonRow'
import { Fold } from '@/ui/Fold'
import { NumberField } from '@/ui/NumberField'
import { SaveButton } from '@/ui/SaveButton'
import { useChanges } from '@/ui/useChanges'
import { permitRepository } from '../permitRepository'

interface LibraryPeriodProps {
  days: number
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
}

/** How long finished permits stay in the library, for the owner to set. */
export function LibraryPeriod({ days, action, onSaved }: LibraryPeriodProps) {
  const { t } = useTranslation('permits')
  const { values, field, forget } = useChanges({ days: String(days) }, 'library-')
  // Compared as numbers, so "030" is no change from 30. An empty field becomes 0 and can look
  // changed, which is why the button tests for it separately.
  const isChanged = Number(values.days) !== days
  return (
    <Fold title={t('library.days')} summary={days}>
      <NumberField {...field('days')} label={t('library.days')} helperText={t('library.daysHint')} />
      <ButtonRow>
        <SaveButton
          isChanged={isChanged}
          disabled={values.days === '' || !isChanged}
          loading={action.busy === 'days'}
          onClick={() =>
            action.run('days', () => permitRepository.setLibraryDays(Number(values.days)), {
              failed: t('saveError'),
              // The parent's refresh is awaited before the typed text is dropped. In the other
              // order the field could fall back to the old number for a moment.
              done: async () => {
                await onSaved()
                forget()
              },
            })
          }
        />
      </ButtonRow>
    </Fold>
  )
}
