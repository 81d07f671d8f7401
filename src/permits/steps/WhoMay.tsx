import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { Notice } from '@/ui/Notice'
import type { PermitPart } from '../card/PermitCard'
import { permitRepository } from '../permitRepository'
import { type PermitForm, refusalOf } from './permitSteps'

/** Says before somebody fills in a form that it would be refused, and whose it is. */
export function WhoMay({ form, permit, page }: PermitPart & { form: PermitForm }) {
  const { t } = useTranslation('permits')
  const refusal = refusalOf(form, permit, page)
  const role = refusal?.role
  const candidates = useLoaded(
    async () => (role ? permitRepository.candidates(permit.id, role) : ok([])),
    [permit.id, role],
  )
  const people = candidates.value ?? []
  // Where the one whose step it is has left, another one may take it.
  const named = people.filter(({ userId }) => userId === refusal?.whose)
  const others = named.length > 0 ? named : people
  // An officer who is the owner or an admin may let work go on in place of the one whose step it is.
  const able = form === 'resume' && page.canManage ? people : others
  if (!refusal || !candidates.hasAnswered || able.some(({ userId }) => userId === page.me?.id)) return null
  const name =
    others.length > 0
      ? others
          .slice(0, 3)
          .map((person) => person.name)
          .join('، ')
      : refusal.name
  return (
    <Notice tone="danger" title={<FailureText>{refusal.sentence}</FailureText>}>
      {name && <bdi>{t('route.waitingFor', { name })}</bdi>}
    </Notice>
  )
}
