/*
 * Lists the isolation plans linked to a permit and, while its status allows, lets them be unlinked
 * or others be added. Linked plans come from the permit and those on offer from the page. Both
 * changes go through the page's act to the same repository call, whose last argument is true to
 * link and false to unlink. Nothing is kept here between renders: the select is held at its empty
 * value, so choosing a plan is itself the action.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedParts } from '@/core/TranslatedParts'
import { Button } from '@/ui/Button'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { openList } from '@/ui/openList'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { ISOLATION_BADGES } from '../isolation/isolationBadges'
import { permitRepository } from '../permitRepository'
import type { PermitPart } from './PermitCard'

/**
 * In a status that is not listed here the links can be read but not changed. Work that is
 * suspended is among those that can.
 */
const OPEN_TO_CHANGE = ['DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'SUSPENDED']

/** The energies that are locked away for this work. */
export function IsolationOfPermit({ permit, page }: PermitPart) {
  const { t } = useTranslation('permits')
  const { id, isolations, policy, status } = permit
  const mayChange = page.canWrite && OPEN_TO_CHANGE.includes(status)
  // Hidden only if all three hold: isolation is not required, none is linked and none could be. A
  // draft that requires none still shows the fold, so that a plan can be added.
  if (!policy.requiresIsolation && isolations.length === 0 && !mayChange) return null
  // Of the plans A, B and C, with A linked already and C released, only B is offered.
  const offered = page.plans.filter(
    (plan) => plan.status !== 'RELEASED' && !isolations.some((linked) => linked.id === plan.id),
  )
  // Each unlink has a key with its plan's id, so only the pressed button shows as loading, while
  // linking has one key per permit and disables the select. Choosing the empty option sends
  // nothing, as its value is falsy.
  return (
    <Fold
      id={`isolation-${id}`}
      title={[t('iso.permitTitle'), policy.requiresIsolation && t('iso.required')].filter(Boolean).join(' ')}
      summary={isolations.length}
      startsOpen={permit.blockers.some(({ code }) => code.startsWith('ISOLATION'))}
    >
      <Lines>
        {isolations.map((plan) => (
          <Line
            key={plan.id}
            end={
              <>
                <StatusBadge status={ISOLATION_BADGES[plan.status]}>
                  {t(`iso.status.${plan.status}`)}
                </StatusBadge>
                {mayChange && (
                  <Button
                    size="sm"
                    variant="ghost"
                    loading={page.busy === `unlink-${plan.id}`}
                    onClick={() =>
                      page.act(`unlink-${plan.id}`, () => permitRepository.linkIsolation(id, plan.id, false))
                    }
                  >
                    {t('iso.unlink')}
                  </Button>
                )}
              </>
            }
          >
            <TranslatedParts text={plan.title} />
          </Line>
        ))}
      </Lines>
      {mayChange && (
        <SelectField
          name={`isolation-link-${id}`}
          label={t('iso.link')}
          value=""
          disabled={page.busy === `link-${id}`}
          options={[
            { value: '', label: '—' },
            ...offered.map((plan) => ({
              value: plan.id,
              label: `${plan.name} (${t(`iso.status.${plan.status}`)})`,
            })),
          ]}
          onKeyDown={openList}
          onChange={({ target }) =>
            target.value &&
            page.act(`link-${id}`, () => permitRepository.linkIsolation(id, target.value, true))
          }
        />
      )}
    </Fold>
  )
}
