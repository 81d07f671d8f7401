import { Siren } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useCallsForHelp } from '@/permits/callForHelp'
import { Banner } from './Banner'

/** Stands above every page while a call for help has not arrived. */
export function CallForHelpBanner() {
  const { t } = useTranslation('shell')
  const { waiting, refusal } = useCallsForHelp()
  return (
    <>
      <ErrorMessage>{refusal}</ErrorMessage>
      {Object.keys(waiting).length > 0 && (
        <Banner tone="danger" icon={Siren}>
          {t('offline.helpWaits')}
        </Banner>
      )}
    </>
  )
}
