import { useTranslation } from 'react-i18next'
import { apart } from '@/core/apart'
import { FailureText } from '@/core/FailureText'
import { ok } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { PeopleLink } from '@/organisation/PeopleLink'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { SelectField } from '@/ui/SelectField'
import type { PermitRole } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { type StepFields, THE_OWNER } from './stepKind'

interface CandidatePickerProps extends Pick<StepFields, 'permit' | 'entries' | 'enter'> {
  forRole: PermitRole
  label: string
  /** Somebody has to be chosen. */
  isRequired?: boolean
  /** Who has it already. */
  except?: string | null
  /** Where nobody may take it, the owner closes the permit. */
  closes?: boolean
}

/** Whoever may take a role on a permit, or its next step. */
export function CandidatePicker({
  permit: { id: permitId },
  entries: { nextUserId = '' },
  enter,
  forRole,
  label,
  isRequired,
  except,
  closes,
}: CandidatePickerProps) {
  const { t, i18n } = useTranslation('permits')
  const candidates = useLoaded(async () => {
    const found = await permitRepository.candidates(permitId, forRole)
    if (!found.success) return found
    const others = found.data.filter(({ userId }) => userId !== except)
    const ownerCloses = closes && found.data.length === 0
    const choices = ownerCloses ? [THE_OWNER] : others.map(({ userId }) => userId)
    // Whoever was proposed may have left. Where only one person can take it, nobody has to look for them.
    if (isRequired && !choices.includes(nextUserId))
      enter({ nextUserId: choices.length === 1 ? choices[0]! : '' })
    return ok({ others, ownerCloses })
  }, [permitId, forRole, except])
  if (candidates.failure) return <Notice tone="danger">{candidates.failure}</Notice>
  const { others, ownerCloses } = candidates.value ?? {}
  if (ownerCloses)
    return (
      <FormField label={label}>
        <Notice tone="info">{t('route.ownerCloses')}</Notice>
      </FormField>
    )
  if (others?.length === 0)
    return (
      <FormField label={label}>
        <Notice tone="danger">
          {t(`route.noCandidates.${forRole}`)}
          {(forRole === 'AREA_OWNER' || forRole === 'SAFETY_OFFICER') && <PeopleLink />}
          <FailureText>THE SAME PERSON CANNOT TAKE TWO ROLES ON ONE PERMIT</FailureText>
        </Notice>
      </FormField>
    )
  return (
    <SelectField
      name={`next-${forRole}-${permitId}`}
      label={label}
      required={isRequired}
      value={nextUserId}
      options={[
        { value: '', label: t(others ? 'route.choose' : 'route.loading') },
        ...(others ?? []).map((person) => ({
          value: person.userId,
          label: [
            // A phone cuts the end of the line, which is not to be the beginning of an English name.
            apart(person.name),
            person.personNumber,
            textIn(i18n.language, person.jobFunctionEn, person.jobFunctionAr),
            person.contractorName,
          ]
            .filter(Boolean)
            .join(' · '),
        })),
      ]}
      onChange={({ target }) => enter({ nextUserId: target.value })}
    />
  )
}
