/*
 * Lists the records that a change touches inside a fold, and connects each line to the repository.
 * The summary uses the counts on the change, while the lines come from the separately read
 * `impacts`. Decisions and the scan both run through `act`, under the same key that `isBusy` is
 * asked for, so only the control in use shows as busy.
 */
import { useTranslation } from 'react-i18next'
import type { ServiceResult } from '@/core/serviceResult'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Fold } from '@/ui/Fold'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { type MocImpact, type MocRecord, mocRepository } from '../mocRepository'
import { MocImpactLine } from './MocImpactLine'
import type { MocRights } from './mocSteps'

/** Runs one action of the opened request, and loads it again. */
export type Act = (
  key: string,
  operation: () => Promise<ServiceResult<unknown>>,
  done?: () => void,
) => Promise<boolean>

interface MocImpactsProps {
  change: MocRecord
  /** None before they were read. */
  impacts: MocImpact[] | null
  rights: MocRights
  act: Act
  /**
   * The key is an impact's id for a decision and `scan` for the new search, matching the keys
   * given to `act`.
   */
  isBusy: (key: string) => boolean
}

/** Every record that the change touches, with what is decided on it. */
export function MocImpacts({ change, impacts, rights, act, isBusy }: MocImpactsProps) {
  const { t } = useTranslation('moc')
  // Null means not read yet and draws nothing; an empty list still draws the fold with a note.
  if (!impacts) return null
  // With 5 open and 2 undecided the summary shows the undecided 2 in danger. With 5 open and 0
  // undecided, `||` passes over the zero and shows 5 as awaiting. With none open it is just the
  // length of the list.
  const { id, status, impactsOpen, impactsUndecided } = change
  return (
    <Fold
      title={t('impacts.title')}
      summary={
        impactsOpen > 0 ? (
          <StatusBadge status={impactsUndecided > 0 ? 'danger' : 'warning'}>
            {t(impactsUndecided > 0 ? 'impacts.undecided' : 'impacts.awaiting')}:{' '}
            {impactsUndecided || impactsOpen}
          </StatusBadge>
        ) : (
          impacts.length
        )
      }
      startsOpen={rights.decidesImpacts && impactsUndecided > 0 && status !== 'SUBMITTED'}
    >
      {impacts.length === 0 && <Note>{t(status === 'DRAFT' ? 'impacts.afterSubmit' : 'impacts.none')}</Note>}
      <Lines>
        {impacts.map((impact) => (
          <MocImpactLine
            key={impact.id}
            impact={impact}
            mayDecide={rights.decidesImpacts && status !== 'DRAFT' && impact.status === 'OPEN'}
            isBusy={isBusy(impact.id)}
            onDecide={(action, note, done) =>
              act(impact.id, () => mocRepository.decideImpact(impact.id, action, note), done)
            }
          />
        ))}
      </Lines>
      {impactsUndecided > 0 && <Note>{t('impacts.hint')}</Note>}
      {rights.scans && (
        <ButtonRow>
          <Button
            size="sm"
            variant="ghost"
            loading={isBusy('scan')}
            onClick={() => act('scan', () => mocRepository.scanImpacts(id))}
          >
            {t('impacts.rescan')}
          </Button>
        </ButtonRow>
      )}
    </Fold>
  )
}
