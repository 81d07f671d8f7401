/*
 * Puts a whole permit together from its parts, with what stops the work and the next step above
 * the facts, and the longer sections below them. The same permit and page are handed down to the
 * parts, which do their own reading and acting. The card itself works out where each blocker can
 * be met: in a section that it unfolds, among the isolation plans, or on the parent permit.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { AttachmentsCard } from '@/organisation/endingCards'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Fold } from '@/ui/Fold'
import { openFold } from '@/ui/openFold'
import { TranslatedText } from '@/core/TranslatedText'
import { typedText } from '@/core/typedText'
import { BLOCKER_TEXTS } from '../blockerText'
import { type Permit, realBlockers } from '../permitRecords'
import { ISOLATION_PLANS } from '../isolation/IsolationPlans'
import { NextStep } from '../steps/NextStep'
import { TypeDataCard } from '../typeData/TypeDataCard'
import type { PermitPage } from '../usePermitPage'
import { Acknowledgements } from './Acknowledgements'
import { Blockers } from './Blockers'
import { Checks } from './Checks'
import { ControlsOnPermit } from './ControlsOnPermit'
import { Crew } from './Crew'
import { GasTests } from './GasTests'
import { IsolationOfPermit } from './IsolationOfPermit'
import { LinkedPermits } from './LinkedPermits'
import { LoneWorker } from './LoneWorker'
import { Overlaps } from './Overlaps'
import { PaperOfPermit } from './PaperOfPermit'
import { PermitHistory, PermitLife } from './PermitHistory'
import { plansOfWork } from './plansOfWork'
import { RiskAcceptances } from './RiskAcceptances'
import { Simops } from './Simops'
import { Stopped } from './Stopped'
import { StopReason } from './StopReason'
import { ZoneAndChemicals } from './ZoneAndChemicals'

/**
 * What a part of the card is given: the permit to draw and the page that acts, names people and
 * writes dates. Parts such as LoneWorker and LinkedPermits take it with import type, which leaves
 * no import at run time, so the card and its parts do not load each other in a circle.
 */
export interface PermitPart {
  permit: Permit
  page: PermitPage
}

/** The part of the card where a blocker can be met. */
const MET_IN = { GAS_TEST: 'gas', CRITICAL_CONTROL: 'controls', ACK_MISSING: 'ack', ISOLATION: 'isolation' }

/**
 * Other types of permit get no section for gas tests, whatever their list of tests holds.
 */
const GAS_TEST_TYPES = ['CONFINED_SPACE', 'HOT_WORK']

interface PermitCardProps extends PermitPart {
  /**
   * Passed on to NextStep; the card does not call it itself.
   */
  onFillIn: () => void
}

/** A whole permit: first what stands in its way and what the reader can do, then what it is about. */
export function PermitCard({ permit, page, onFillIn }: PermitCardProps) {
  const { t } = useTranslation(BLOCKER_TEXTS)
  const navigate = useNavigate()
  const { overlaps, handback } = permit
  // Null for a permit without one above it. A COLD_PERMIT blocker then matches no start in MET_IN
  // either, and so gets no way to follow.
  const { parent } = permit.links
  const blockers = realBlockers(permit)
  // Where nobody has signed, this gives the empty value itself and not a line, so Facts does not
  // receive an element with nothing in it.
  const signed = (by: string | null, at: string | null) =>
    by && (
      <DotLine>
        {page.nameOf(by)}
        {page.when(at)}
      </DotLine>
    )
  // Some parts are held back here: Stopped needs a suspended permit, LoneWorker needs LONE_WORK,
  // and the fold of overlaps needs at least one. Others are drawn in any case and decide for
  // themselves, as LinkedPermits does when it returns null.
  return (
    <>
      {permit.status === 'SUSPENDED' && <Stopped permit={permit} />}
      {blockers.length > 0 && (
        <Blockers
          title={t('blockersTitle')}
          blockers={blockers}
          wayTo={(code) => {
            // It is verified there, and only linked here.
            if (code === 'ISOLATION_NOT_VERIFIED') return () => openFold(ISOLATION_PLANS)
            // It can be renewed or started there.
            if (code.startsWith('COLD_PERMIT') && parent) return () => navigate(`/permits?focus=${parent.id}`)
            // The code is matched by its start. The two returns above have to come first:
            // ISOLATION_NOT_VERIFIED also starts with ISOLATION and would otherwise open this
            // permit's own section, where the plan is not verified.
            const part = Object.entries(MET_IN).find(([start]) => code.startsWith(start))?.[1]
            // For ACK_MISSING on a permit with the id p1 this opens the fold ack-p1, so the
            // sections must keep ids of this form. A code without a match gives undefined, which
            // leaves the blocker without a way.
            return part ? () => openFold(`${part}-${permit.id}`) : undefined
          }}
        />
      )}
      {permit.permitType === 'LONE_WORK' && <LoneWorker permit={permit} page={page} />}
      <NextStep permit={permit} page={page} onFillIn={onFillIn} />
      <Simops permit={permit} page={page} />
      <TranslatedText as="p" text={permit.description} isRepeated />
      <Facts
        facts={[
          [
            t('form.handback'),
            handback && (
              <DotLine>
                <>
                  {t('life.handback', {
                    date: page.when(permit.handedBackAt),
                    work: t(`form.work.${handback.workStatus}`),
                    equipment: '',
                  })}
                  <TranslatedText text={handback.equipmentState} />
                </>
                {typedText(handback.isolationHandling)}
              </DotLine>
            ),
            true,
          ],
          ...plansOfWork(permit).map(([name, links]) => [t(name), links] as const),
          [t('field.company'), permit.performerCompany],
          [t('field.performer'), permit.performerName],
          [t('field.requestedBy'), page.nameOf(permit.requestedBy)],
          [t('field.issuedBy'), signed(permit.issuedBy, permit.issuedAt)],
          [t('field.acceptedBy'), signed(permit.acceptedBy, permit.acceptedAt)],
          [
            t('field.suspendedReason'),
            // While the work stands still, its card begins with it.
            permit.status !== 'SUSPENDED' && permit.suspendedReason && (
              <StopReason reason={permit.suspendedReason} />
            ),
          ],
          [t('field.closedBy'), signed(permit.closedBy, permit.closedAt)],
          [t('form.note'), typedText(permit.closureNote)],
        ]}
      />
      <PermitLife permit={permit} page={page} />
      <Crew permit={permit} />
      <div>
        {GAS_TEST_TYPES.includes(permit.permitType) && <GasTests permit={permit} page={page} />}
        <Acknowledgements permit={permit} page={page} />
        <ControlsOnPermit permit={permit} page={page} />
        <RiskAcceptances permit={permit} page={page} />
        <IsolationOfPermit permit={permit} page={page} />
        <ZoneAndChemicals permit={permit} page={page} />
        <Checks permit={permit} />
        <TypeDataCard permit={permit} page={page} />
        <LinkedPermits permit={permit} page={page} />
        {overlaps.length > 0 && (
          <Fold title={t('overlapsTitle')} summary={overlaps.length}>
            <Overlaps overlaps={overlaps} page={page} />
          </Fold>
        )}
        <PermitHistory permit={permit} page={page} />
        <AttachmentsCard folds entity="PERMIT" entityId={permit.id} prefix={permit.permitNumber} />
      </div>
      <PaperOfPermit permit={permit} page={page} />
    </>
  )
}
