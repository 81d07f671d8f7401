import { Siren } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { accountHere } from '@/core/authService'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { afterPage } from '@/core/fetchedParts'
import { callsForHelp, stopCalls } from '@/permits/urgentCalls'
import { emergencyCalls } from '@/site/emergencyCalls'
import { Banner } from './banners/Banner'

const RefusedStop = afterPage(async () => (await import('@/permits/RefusedStop')).RefusedStop)

/** Stands above every page while a call for help, a stop of work or an emergency has not arrived. */
export function UnheardCalls() {
  const { t } = useTranslation('shell')
  const help = callsForHelp.useCalls()
  const stops = stopCalls.useCalls()
  const emergencies = emergencyCalls.useCalls()
  const refusal = help.refused?.why || emergencies.refused?.why
  const waits = [
    help.waiting.length > 0 && t('offline.helpWaits'),
    stops.waiting.some(({ isLate }) => isLate) && t('offline.stopWaits'),
    emergencies.waiting.some(({ isLate }) => isLate) && t('emergencyQuick.waits'),
  ].filter((text) => text !== false)
  // Nothing is sent while its author is signed out.
  const unheard = accountHere() || waits.length === 0 ? waits : [t('offline.notHeard')]
  return (
    <>
      <ErrorMessage>
        {refusal && (
          <>
            {t('offline.notHeard')} <FailureText>{refusal}</FailureText>
          </>
        )}
      </ErrorMessage>
      {/* Before, its form says so itself. */}
      {stops.refused?.isLate && <RefusedStop />}
      {unheard.map((text) => (
        <Banner key={text} tone="danger" icon={Siren}>
          {text}
        </Banner>
      ))}
    </>
  )
}
