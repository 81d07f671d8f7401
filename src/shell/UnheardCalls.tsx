import { Siren } from 'lucide-react'
import { useTranslation } from 'react-i18next'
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
  const unheard = [
    help.waiting.length > 0 && t('offline.helpWaits'),
    stops.waiting.some(({ isLate }) => isLate) && t('offline.stopWaits'),
    emergencies.waiting.some(({ isLate }) => isLate) && t('emergencyQuick.waits'),
  ]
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
      {unheard.map(
        (text) =>
          text && (
            <Banner key={text} tone="danger" icon={Siren}>
              {text}
            </Banner>
          ),
      )}
    </>
  )
}
