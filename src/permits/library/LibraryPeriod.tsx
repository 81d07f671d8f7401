import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { NumberField } from '@/ui/NumberField'
import { permitRepository } from '../permitRepository'

interface LibraryPeriodProps {
  days: number
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<unknown>
}

/** How long finished permits stay in the library, for the owner to set. */
export function LibraryPeriod({ days, action, onSaved }: LibraryPeriodProps) {
  const { t } = useTranslation('permits')
  const [value, setValue] = useState(String(days))
  return (
    <>
      <NumberField
        name="library-days"
        label={t('library.days')}
        helperText={t('library.daysHint')}
        value={value}
        onChange={({ target }) => setValue(target.value)}
      />
      <ButtonRow>
        <Button
          sends
          disabled={value === '' || Number(value) === days}
          loading={action.busy === 'days'}
          onClick={() =>
            action.run('days', () => permitRepository.setLibraryDays(Number(value)), {
              failed: t('saveError'),
              done: onSaved,
            })
          }
        >
          {t('library.save')}
        </Button>
      </ButtonRow>
    </>
  )
}
