/*
 * Brings the machines and workers of a permit into one common shape, then sorts and draws both
 * through the same helper, each under its own title. Those who are not ready come first, and their
 * badges are left out once the work is over.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { TranslatedText } from '@/core/TranslatedText'
import { Line, Lines } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { isOver, type Permit } from '../permitRecords'

/**
 * The order depends on isReady alone and the badge on state alone, so a worker can count as ready
 * and still show no badge.
 */
interface Member {
  id: string
  name: ReactNode
  state: ReactNode
  isReady: boolean
}

/** With whom and with what the work is done: first who or what is not ready for it. */
export function Crew({ permit: { status, assets, workers } }: { permit: Permit }) {
  const { t } = useTranslation(['permits', 'assets'])
  // Of work that is over it would tell how people and machines stand now, and not how they stood then.
  const standsToday = !isOver(status)
  // Without members there is no title either. False counts as 0 and true as 1, so ready, not
  // ready, ready becomes not ready first and the other two as they were. The sort makes a copy and
  // leaves the permit's arrays alone.
  const list = (title: string, members: Member[]) =>
    members.length > 0 && (
      <section>
        <strong>{title}</strong>
        <Lines areShort>
          {members
            .toSorted((one, other) => Number(one.isReady) - Number(other.isReady))
            .map(({ id, name, state }) => (
              <Line key={id} end={standsToday && state}>
                {name}
              </Line>
            ))}
        </Lines>
      </section>
    )
  // A machine is ready only when AVAILABLE. A worker is unless competent is false: null gives no
  // badge and does not move them to the front.
  return (
    <>
      {list(
        t('field.assets'),
        assets.map((asset) => ({
          id: asset.id,
          name: (
            <>
              <TranslatedText text={asset.name} /> <bdi style={{ whiteSpace: 'nowrap' }}>{asset.code}</bdi>
            </>
          ),
          state: (
            <StatusBadge status={asset.status}>{codeText('assets', 'status', asset.status)}</StatusBadge>
          ),
          isReady: asset.status === 'AVAILABLE',
        })),
      )}
      {list(
        t('field.workers'),
        workers.map(({ id, fullName, competent }) => ({
          id,
          name: <bdi>{fullName}</bdi>,
          state: competent !== null && (
            <StatusBadge status={competent ? 'VALID' : 'EXPIRED'}>
              {t(competent ? 'competent' : 'notCompetent')}
            </StatusBadge>
          ),
          isReady: competent !== false,
        })),
      )}
    </>
  )
}
