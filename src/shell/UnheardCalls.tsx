import { Siren } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { callsForHelp, stopCalls } from '@/permits/urgentCalls'
import { emergencyCalls } from '@/site/emergencyCalls'
import { Banner } from './banners/Banner'

/** Stands above every page while a call for help, a stop of work or an emergency has not arrived. */
export function UnheardCalls() {
  const { t } = useTranslation('shell')
  const help = callsForHelp.useCalls()
  const stops = stopCalls.useCalls()
  const emergencies = emergencyCalls.useCalls()
  // The form of a stop says itself why it was refused, while it is there.
  const refusal = help.refusal || emergencies.refusal || (stops.isRefusedLate && stops.refusal)
  return (
    <>
      <ErrorMessage>
        {refusal && (
          <>
            {t('offline.notHeard')} <FailureText>{refusal}</FailureText>
          </>
        )}
      </ErrorMessage>
      {help.waiting.length > 0 && (
        <Banner tone="danger" icon={Siren}>
          {t('offline.helpWaits')}
        </Banner>
      )}
      {stops.waiting.some(({ isLate }) => isLate) && (
        <Banner tone="danger" icon={Siren}>
          {t('offline.stopWaits')}
        </Banner>
      )}
      {emergencies.waiting.some(({ isLate }) => isLate) && (
        <Banner tone="danger" icon={Siren}>
          {t('emergencyQuick.waits')}
        </Banner>
      )}
    </>
  )
}
