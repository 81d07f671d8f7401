import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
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
  const { t } = useTranslation(['people', 'permits'])
  const [chosen, setChosen] = useState<string>(stored)
  return (
    <>
      <strong>{t('identity.cso.policyTitle')}</strong>
      <Note>{t('identity.cso.policyHint')}</Note>
      <SelectField
        name="cso-policy"
        label={t('identity.cso.policyLabel')}
        value={chosen}
        disabled={!me?.isOwner}
        options={CSO_POLICIES.map((value) => ({ value, label: t(`identity.cso.policy.${value}`) }))}
        onChange={({ target }) => setChosen(target.value)}
      />
      {chosen !== stored && (
        <ButtonRow>
          <Button
            loading={busy === 'cso-policy'}
            onClick={() => act('cso-policy', () => permitRepository.setCsoPolicy(chosen), onSaved)}
          >
            {t('permits:rules.save')}
          </Button>
        </ButtonRow>
      )}
    </>
  )
}
