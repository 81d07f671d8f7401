/*
 * Brings together the rules of the permit types, the officer policy, the patrol reminders and the
 * pairs of types that block each other. Rules loads the policies once and hands its reload to the
 * parts that change them, so a save in one of them refreshes what the others are given. The patrol
 * reminders load and reload their own settings. The history waits until the fold has been opened
 * by someone who can manage the rules.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { useLoaded } from '@/core/useLoaded'
import { RecordTimelineCard } from '@/organisation/endingCards'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { permitRepository } from '../permitRepository'
import { PERMIT_TYPES, type PermitType } from '@/work/permitTypes'
import type { PermitPage } from '../usePermitPage'
import { CsoPolicy } from './CsoPolicy'
import { PatrolReminders } from './PatrolReminders'
import { TypePolicy } from './TypePolicy'

/** What each type of permit is held to, and who may not work beside whom. */
export function PermitRules({ page }: { page: PermitPage }) {
  const { t } = useTranslation('permits')
  // This goes from false to true and not back, so the history stays in place once the fold has
  // been opened.
  const [isOpened, setOpened] = useState(false)
  return (
    <Fold heading="h2" title={t('rules.title')} onOpen={() => setOpened(true)}>
      <Rules page={page} showsHistory={isOpened && page.canManage} />
    </Fold>
  )
}

/**
 * Only the history depends on showsHistory; the policies are requested as soon as this is mounted.
 */
function Rules({ page, showsHistory }: { page: PermitPage; showsHistory: boolean }) {
  const { t } = useTranslation('permits')
  // It may be undefined while there is no profile, and the history is then left out.
  const organizationId = useAuth().profile?.organizationId
  const { value: policies, reload } = useLoaded(() => permitRepository.policies())
  // The pair to be added. Each select replaces its own half and keeps the other, and the add
  // button spreads both into setSimopsBlock with true. Removing a stored pair is the same call
  // with false.
  const [pair, setPair] = useState<[PermitType, PermitType]>(['HOT_WORK', 'CONFINED_SPACE'])
  const types = PERMIT_TYPES.map((value) => ({ value, label: t(`type.${value}`) }))
  // Nothing is drawn until the policies are there. The hooks stand above this line because React
  // needs them to run at every render.
  if (!policies) return null
  const { canManage, act, busy } = page

  // The tick for an officer is offered per type only under 'SELECTED_TYPES', since under the other
  // two policies the type makes no difference to showsCso. A null csoPolicy leaves its select out.
  // The history gets the policies as text for its reloadKey: a reload that brings equal policies
  // gives an equal string, although the object is a new one, and a changed rule gives another.
  return (
    <>
      <Note>{t('rules.hint')}</Note>
      {policies.types.map((policy) => (
        <TypePolicy
          key={policy.permitType}
          policy={policy}
          showsCso={policies.csoPolicy === 'SELECTED_TYPES'}
          page={page}
          onSaved={reload}
        />
      ))}
      {policies.csoPolicy && <CsoPolicy stored={policies.csoPolicy} page={page} onSaved={reload} />}
      <PatrolReminders page={page} />
      <strong>{t('rules.simopsTitle')}</strong>
      <Note>{t('rules.simopsHint')}</Note>
      <Lines areShort>
        {policies.simopsBlocks.map(({ id, typeA, typeB }) => (
          <Line
            key={id}
            end={
              canManage && (
                <Button
                  size="sm"
                  variant="ghost"
                  loading={busy === `sb-${id}`}
                  onClick={() =>
                    act(`sb-${id}`, () => permitRepository.setSimopsBlock(typeA, typeB, false), reload)
                  }
                >
                  {t('rules.remove')}
                </Button>
              )
            }
          >
            {`${t(`type.${typeA}`)} + ${t(`type.${typeB}`)}`}
          </Line>
        ))}
      </Lines>
      {canManage && (
        <>
          <FormGrid columns={2}>
            <SelectField
              name="simops-a"
              label={t('rules.typeA')}
              value={pair[0]}
              options={types}
              onChange={({ target }) => setPair([target.value as PermitType, pair[1]])}
            />
            <SelectField
              name="simops-b"
              label={t('rules.typeB')}
              value={pair[1]}
              options={types}
              onChange={({ target }) => setPair([pair[0], target.value as PermitType])}
            />
          </FormGrid>
          <ButtonRow>
            <Button
              loading={busy === 'sb-add'}
              onClick={() => act('sb-add', () => permitRepository.setSimopsBlock(...pair, true), reload)}
            >
              {t('rules.addBlock')}
            </Button>
          </ButtonRow>
        </>
      )}
      {showsHistory && organizationId && (
        <RecordTimelineCard type="PERMIT_RULE" id={organizationId} reloadKey={JSON.stringify(policies)} />
      )}
    </>
  )
}
