/*
 * Draws a select of three policies and a save button over one edited value. The choice stays in
 * useChanges until act, under the key 'cso-policy', has written it and run the callback that
 * reloads and then drops the edit. The select is disabled unless me is present and an owner.
 */
import { useTranslation } from 'react-i18next'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { useChanges } from '@/ui/useChanges'
import { permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'

const CSO_POLICIES = ['NOT_REQUIRED', 'SELECTED_TYPES', 'ALL_CONTRACTOR_PERMITS'] as const

interface CsoPolicyProps {
  stored: (typeof CSO_POLICIES)[number]
  page: PermitPage
  onSaved: () => Promise<unknown>
}

/** Whether a contractor's own safety officer signs its permits, for the owner to say. */
export function CsoPolicy({ stored, page: { me, act, busy }, onSaved }: CsoPolicyProps) {
  const { t } = useTranslation('people')
  // The cast widens the policy to string, which is what a select hands back, so the type does not
  // hold it to CSO_POLICIES.
  const { values, field, forget } = useChanges({ policy: stored as string }, 'cso-')
  return (
    <>
      <strong>{t('identity.cso.policyTitle')}</strong>
      <Note>{t('identity.cso.policyHint')}</Note>
      <SelectField
        {...field('policy')}
        label={t('identity.cso.policyLabel')}
        disabled={!me?.isOwner}
        options={CSO_POLICIES.map((value) => ({ value, label: t(`identity.cso.policy.${value}`) }))}
      />
      <ButtonRow>
        <SaveButton
          isChanged={values.policy !== stored}
          comesWithChanges
          loading={busy === 'cso-policy'}
          onClick={() =>
            act(
              'cso-policy',
              () => permitRepository.setCsoPolicy(values.policy),
              async () => {
                // The reload comes first: were the edit dropped before it, the select would fall
                // back to the old value until the new one arrived.
                await onSaved()
                forget()
              },
            )
          }
        />
      </ButtonRow>
    </>
  )
}
