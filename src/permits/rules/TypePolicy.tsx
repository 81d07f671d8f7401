/*
 * Shows the limits and switches of one permit type, with a summary of those in force on the closed
 * fold. Edits are collected in changes as an overlay on the policy, and every field shows its edit
 * if there is one and the stored value otherwise. Saving sends the overlay alone through act, then
 * has the parent reload and empties it.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { NumberField } from '@/ui/NumberField'
import { SaveButton } from '@/ui/SaveButton'
import { TickField } from '@/ui/TickField'
import { permitRepository, type PermitTypePolicy } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'

const NUMBERS = ['maxActiveHours', 'renewalHorizonHours', 'reminderMinutes', 'handoverGraceMinutes'] as const
const TICKS = ['requiresIsolation', 'closesDaily', 'requiresColdParent', 'requiresCso'] as const

interface TypePolicyProps {
  policy: PermitTypePolicy
  showsCso: boolean
  page: PermitPage
  onSaved: () => Promise<unknown>
}

/** The rules of one type. */
export function TypePolicy({ policy, showsCso, page, onSaved }: TypePolicyProps) {
  const { t } = useTranslation('permits')
  // Holds just the names that were touched, with numbers as the text typed: 12 hours is kept and
  // sent as { maxActiveHours: '12' }. A field set back to its stored value stays in here, so it
  // still counts as changed.
  const [changes, setChanges] = useState<Record<string, string | boolean>>({})
  const { permitType } = policy
  const { canManage, act, busy } = page
  // Several types stand on one page, so the type is part of the key that names the fields and
  // tells which save is busy.
  const key = `pol-${permitType}`
  // A switch that the policy does not hold as a boolean is left out. requiresCso also needs
  // showsCso, so a stored true is absent from both the summary and the ticks while that is false.
  const isShown = (name: (typeof TICKS)[number]) =>
    typeof policy[name] === 'boolean' && (name !== 'requiresCso' || showsCso)

  // The summary reads the stored policy, so it does not follow unsaved edits. The fields use ??
  // because an edit may be false or empty: unticking a stored true gives false, where || would
  // bring the true back, and a number that was cleared stays cleared.
  return (
    <Fold
      title={t(`type.${permitType}`)}
      summary={
        <DotLine>
          {t('life.hours', { hours: policy.maxActiveHours })}
          {TICKS.filter((name) => isShown(name) && policy[name]).map((name) => t(`rules.${name}`))}
        </DotLine>
      }
    >
      <FormGrid columns={4}>
        {NUMBERS.map((name) => (
          <NumberField
            key={name}
            name={`${key}-${name}`}
            label={t(`rules.${name}`)}
            value={String(changes[name] ?? policy[name])}
            disabled={!canManage}
            onChange={({ target }) => setChanges({ ...changes, [name]: target.value })}
          />
        ))}
      </FormGrid>
      <FormGrid columns={4}>
        {TICKS.filter(isShown).map((name) => (
          <TickField
            key={name}
            name={`${key}-${name}`}
            label={t(`rules.${name}`)}
            isTicked={Boolean(changes[name] ?? policy[name])}
            disabled={!canManage}
            onChange={(isTicked) => setChanges({ ...changes, [name]: isTicked })}
          />
        ))}
      </FormGrid>
      {canManage && (
        <ButtonRow>
          <SaveButton
            isChanged={Object.keys(changes).length > 0}
            comesWithChanges
            loading={busy === key}
            onClick={() =>
              act(
                key,
                () => permitRepository.setPolicy(permitType, changes),
                async () => {
                  // The parent's reload is awaited before the overlay is emptied; the other way
                  // round, the fields would show the old policy for a moment.
                  await onSaved()
                  setChanges({})
                },
              )
            }
          />
        </ButtonRow>
      )}
    </Fold>
  )
}
