import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { BLOCKER_TEXTS, describeRefusal } from './blockerText'
import { stopCalls } from './urgentCalls'

/** Tells whoever stopped work without a network, and has gone on since, that their stop was refused, and leads to its permit. */
export function RefusedStop() {
  const { t } = useTranslation(BLOCKER_TEXTS)
  const { refused } = stopCalls.useCalls()
  if (!refused) return null
  return (
    <ErrorMessage>
      <Link to={`/permits?focus=${refused.content.permitId}`} onClick={stopCalls.forgetRefusal}>
        {t('stopRefused')}
      </Link>{' '}
      <FailureText>{describeRefusal(refused.why)}</FailureText>
    </ErrorMessage>
  )
}
