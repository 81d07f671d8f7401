import { useId } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useEvery } from '@/core/useEvery'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { moveFocusTo } from '@/ui/moveFocusTo'
import { countPeople, rollCallService } from './rollCallService'

const FRESH_MS = 10_000

interface ClosingEmergencyProps {
  emergencyId: string
  isBusy: boolean
  /** Gets the keys of those who are shown as missing. */
  onResolve: (missing: string[]) => Promise<unknown>
  onCancel: () => void
}

/** Nobody opens an emergency again: before its siren and its roll call end, say who is still missing. */
export function ClosingEmergency({ emergencyId, isBusy, onResolve, onCancel }: ClosingEmergencyProps) {
  const { t } = useTranslation(['records', 'common'])
  const { value, failure, hasAnswered, reload } = useLoaded(
    () => rollCallService.read(emergencyId),
    [emergencyId],
  )
  const questionId = useId()
  useEvery(FRESH_MS, reload)
  const counted = value && countPeople(value)
  const missing = value?.people.filter(({ status }) => status === 'MISSING') ?? []

  async function handleResolve() {
    await onResolve(missing.map(({ personKey }) => personKey))
    // It is refused over somebody who was marked as missing since.
    await reload()
  }

  return (
    <>
      {/* Whoever only hears the page would press the next button without it. */}
      <div ref={moveFocusTo} id={questionId} tabIndex={-1}>
        <p>{t('emergency.resolveNote')}</p>
        {counted?.total === 0 && <Emphasis tone="danger">{t('rollcall.noAttendance')}</Emphasis>}
        {counted && counted.missing + counted.unknown > 0 && (
          <Emphasis tone="danger">
            <DotLine>
              {t('rollcall.summary', counted)}
              {missing.map(({ name }) => name)}
            </DotLine>
          </Emphasis>
        )}
      </div>
      <ErrorMessage>{failure}</ErrorMessage>
      <ButtonRow areApart>
        <Button
          variant="danger"
          aria-describedby={questionId}
          loading={isBusy || !hasAnswered}
          onClick={handleResolve}
        >
          {t('emergency.resolveAction')}
        </Button>
        <Button variant="ghost" onClick={onCancel}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
