/*
 * Turns the people and past events of a permit into read-only text, in two components that take
 * the same permit and page. One pairs each responsibility with its holder and joins the milestones
 * that apply into one line; the other folds away the approval route, signatures, handovers and
 * status changes, leaving out a fold whose list is empty. Neither keeps state of its own: dates go
 * through page.when, and a PDF download runs through page.show, whose key page.busy is compared
 * with. The signature fold also holds the check of those signatures, which does its own loading.
 */
import { Fragment } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { TranslatedText } from '@/core/TranslatedText'
import { typedText } from '@/core/typedText'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Fold } from '@/ui/Fold'
import { FromTo } from '@/ui/FromTo'
import { Line, Lines } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { downloadPermitPdf } from '../document/makePermitDocument'
import { SignatureCheck } from './SignatureCheck'
import type { PermitPart } from './PermitCard'
import { StopReason } from './StopReason'

/** Who answers for a permit, and what became of it. */
export function PermitLife({ permit, page }: PermitPart) {
  // The first namespace is the default one, so plain keys are looked up in permits, while keys
  // from people need their prefix, as in people:status.suspended.
  const { t } = useTranslation(['permits', 'people'])
  const { responsibilities, policy } = permit
  // Entries stand in the order in which they are read. An entry whose data is missing becomes a
  // falsy value, which filter(Boolean) drops, so a permit with a start and an earlier number but
  // nothing else gives two entries. The latest end needs the start as well as maxActiveUntil. The
  // rejection is a Fragment because its reason is rendered by a component, which a translated
  // string cannot hold; as an element in an array it needs a key, which the strings beside it do
  // not.
  const life = [
    permit.effectiveStart && t('life.started', { date: page.when(permit.effectiveStart) }),
    permit.effectiveStart &&
      permit.maxActiveUntil &&
      t('life.maxUntil', { date: page.when(permit.maxActiveUntil), hours: policy.maxActiveHours }),
    permit.renewedFromNumber && t('life.renewedFrom', { number: permit.renewedFromNumber }),
    permit.renewedTo && t('life.renewedTo', { number: permit.renewedTo.permitNumber }),
    permit.rejectedReason && (
      <Fragment key="rejected">
        {t('life.rejected', { reason: '' })}
        <TranslatedText text={permit.rejectedReason} />
      </Fragment>
    ),
    permit.closureReason &&
      t('life.closure', { reason: codeText('permits', 'closure', permit.closureReason) }),
  ].filter(Boolean)
  // Facts takes pairs of label and content, one for each responsibility. The paragraph is tied to
  // life.length, so a permit without milestones leaves no empty paragraph behind.
  return (
    <>
      <Facts
        facts={responsibilities.map((held) => [
          t(`route.role.${held.role}`),
          <DotLine key={held.role}>
            {held.name}
            {held.isDeactivated && (
              <StatusBadge status="deactivated">{t('people:status.suspended')}</StatusBadge>
            )}
            {held.windowEnd && t('route.until', { date: page.when(held.windowEnd) })}
            {held.nomineeName && t('route.nominee', { name: held.nomineeName })}
          </DotLine>,
        ])}
      />
      {life.length > 0 && (
        <p>
          <DotLine>{life}</DotLine>
        </p>
      )}
    </>
  )
}

/** Who signed a permit, and what was done with it. */
export function PermitHistory({ permit, page }: PermitPart) {
  const { t } = useTranslation(['permits', 'people'])
  const { signoffs, handovers, transitions, revision } = permit
  // Steps of other revisions are left out, and both the fold and its count rest on what remains.
  // With revision 3 and steps of revisions 2, 3 and 3, the summary is 2; with steps of revision 2
  // alone there is no route fold.
  const route = permit.route.filter((step) => step.revision === revision)
  // A step without a decision reads as pending and shows no date. The download button depends on
  // copyId not being null, and its pdf- key has to be spelled alike in loading and in page.show,
  // or the button would not show its own progress. A handover without an outgoing person shows a
  // dash, a transition without a target status reads as a change, and one without an actor is put
  // down to the system.
  return (
    <>
      {route.length > 0 && (
        <Fold title={t('route.title', { revision })} summary={route.length}>
          <ol>
            {route.map((step) => (
              <li key={`${step.stage} ${step.decidedAt}`}>
                <DotLine>
                  {`${t(`route.stage.${step.stage}`)}: ${step.assigneeName}`}
                  {step.decision
                    ? `${codeText('permits', 'route.decision', step.decision)} ${page.when(step.decidedAt)}`
                    : t('route.pending')}
                  {typedText(step.note)}
                </DotLine>
              </li>
            ))}
          </ol>
        </Fold>
      )}
      {signoffs.length > 0 && (
        <Fold title={t('life.signoffs')} summary={signoffs.length}>
          <Lines>
            {signoffs.map((signoff) => (
              <Line
                key={`${signoff.role} ${signoff.signedAt}`}
                end={
                  signoff.copyId !== null && (
                    <Button
                      size="sm"
                      variant="ghost"
                      loading={page.busy === `pdf-${signoff.copyId}`}
                      onClick={() =>
                        page.show(`pdf-${signoff.copyId}`, () => downloadPermitPdf(permit, signoff))
                      }
                    >
                      {t('route.downloadPdf')}
                    </Button>
                  )
                }
              >
                <DotLine>
                  {`${t(`signoff.${signoff.role}`)} (${t(`signoffStage.${signoff.stage}`)}): ${signoff.signerName}`}
                  {page.when(signoff.signedAt)}
                </DotLine>
              </Line>
            ))}
          </Lines>
          <SignatureCheck permitId={permit.id} />
        </Fold>
      )}
      {handovers.length > 0 && (
        <Fold title={t('life.handovers')} summary={handovers.length}>
          <ul>
            {handovers.map((handover) => (
              <li key={handover.acceptedAt}>
                <DotLine>
                  {page.when(handover.acceptedAt)}
                  <FromTo from={handover.outgoing ?? '—'} to={handover.incoming} />
                  {typedText(handover.workState)}
                  {typedText(handover.hazards)}
                  {typedText(handover.controlsState)}
                  {typedText(handover.isolationState)}
                  {typedText(handover.outstandingActions)}
                </DotLine>
              </li>
            ))}
          </ul>
        </Fold>
      )}
      {transitions.length > 0 && (
        <Fold title={t('life.history', { count: transitions.length })}>
          <ol>
            {transitions.map((step) => (
              <li key={`${step.at} ${step.to}`}>
                <DotLine>
                  {page.when(step.at)}
                  {step.to ? t(`status.${step.to}`) : t('people:identity.integrity.CHANGED')}
                  {step.actorName ?? t('life.system')}
                  {step.reason && <StopReason reason={step.reason} />}
                </DotLine>
              </li>
            ))}
          </ol>
        </Fold>
      )}
    </>
  )
}
