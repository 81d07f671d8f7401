import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { FailureText } from '@/core/FailureText'
import { isOwnerOrAdmin } from '@/core/roles'
import { Notice } from '@/ui/Notice'
import type { Permit } from '../permitRecords'
import { formOf, type PermitForm } from './stepKind'

/** Says before somebody fills in a form that it would be refused, and who may take the step. */
export function WhoMay({ form, permit }: { form: PermitForm; permit: Permit }) {
  const { t } = useTranslation('permits')
  const { profile } = useAuth()
  // The card of a permit that cannot be read has none.
  const offer = permit.steps?.find(({ step }) => formOf(step) === form)
  if (!offer?.refusal) return null
  return (
    <Notice tone="danger" title={<FailureText>{offer.refusal}</FailureText>}>
      {offer.waitsFor && <bdi>{t('route.waitingFor', { name: offer.waitsFor })}</bdi>}
      {offer.waitsFor && !isOwnerOrAdmin(profile) && <div>{t('route.away')}</div>}
    </Notice>
  )
}
