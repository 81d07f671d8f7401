import { Siren } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { Banner } from './Banner'
import { useCallsForHelp } from '@/permits/callForHelp'

/** Stands above every page while a call for help has not arrived. */
export function CallForHelpBanner() {
  const { t } = useTranslation('permits')
  const { waiting, refusal } = useCallsForHelp()
  return (
    <>
      <ErrorMessage>{refusal}</ErrorMessage>
      {Object.keys(waiting).length > 0 && (
        <Banner tone="danger" icon={Siren}>
          {t('extras.helpWaits')}
        </Banner>
      )}
    </>
  )
}
