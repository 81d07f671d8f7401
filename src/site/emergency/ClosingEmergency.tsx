import { useTranslation } from 'react-i18next'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Emphasis } from '@/ui/Emphasis'
import { countPeople, rollCallService } from './rollCallService'

interface ClosingEmergencyProps {
  emergencyId: string
  isBusy: boolean
  onResolve: () => void
  onCancel: () => void
}

/** Nobody opens an emergency again: before its siren and its roll call end, say who is still missing. */
export function ClosingEmergency({ emergencyId, isBusy, onResolve, onCancel }: ClosingEmergencyProps) {
  const { t } = useTranslation(['records', 'common'])
  const { value } = useLoaded(() => rollCallService.read(emergencyId), [emergencyId])
  const people = value && countPeople(value)
  return (
    <>
      <p>{t('emergency.resolveNote')}</p>
      {people && people.missing + people.unknown > 0 && (
        <Emphasis tone="danger">{t('rollcall.summary', people)}</Emphasis>
      )}
      <ButtonRow areApart>
        <Button variant="danger" loading={isBusy} onClick={onResolve}>
          {t('emergency.resolveAction')}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
