import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { apart } from '@/core/apart'
import { formatShortDate } from '@/core/formatShortDate'
import { isPermitsOnlyRole } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { useTranslatedText } from '@/core/useTranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Notice } from '@/ui/Notice'
import { isOver, isWorking, outdatedSigners } from '../permitRecords'
import { sandSlides } from '../typeData/typeFields'
import { doubtsAboutLift } from './doubtsAboutLift'
import { doubtsAboutPeople } from './doubtsAboutPeople'
import { gasesToMeasure } from './gasesToMeasure'
import type { PermitPart } from './PermitCard'
import { StopReason } from './StopReason'

interface WarningsProps extends PermitPart {
  /** What can be done about signatures under something else. */
  onOutdated?: ReactNode
}

/** What stops no permit, and must not be overlooked: on its card, and before somebody signs that work may go on. */
export function Warnings({ permit, page, onOutdated }: WarningsProps) {
  const { t, i18n } = useTranslation(['permits', 'assetPages', 'assets', 'methodStatements', 'people'])
  const { status, freeFallLimit, fireWatchMinutes, newerStatement } = permit
  const otherWork = useTranslatedText(permit.plans.find(({ isOfOtherWork }) => isOfOtherWork)?.title)
  if (isOver(status)) return null
  const signers = outdatedSigners(permit)
  const { parent } = permit.links
  const isApproved = isWorking(status) || status === 'APPROVED' || status === 'READY'
  // The worst comes first: a phone shows no more of a long list.
  const warnings = [
    permit.stoppedBefore && (
      <DotLine>
        {t('life.stopped')}
        <StopReason reason={permit.stoppedBefore} />
      </DotLine>
    ),
    ...gasesToMeasure(permit.gasTests).map((reading) => t('gas.again', reading)),
    ...doubtsAboutLift(permit),
    permit.permitType === 'EXCAVATION' && sandSlides(permit.details) && t('details.sandSlides'),
    freeFallLimit && t('details.freeFall', { name: freeFallLimit }),
    fireWatchMinutes && t('details.fireWatch', { minutes: fireWatchMinutes }),
    ...doubtsAboutPeople(permit),
    ...permit.assets
      .filter(({ awaitsInspection }) => awaitsInspection)
      .map(({ id, name, awaitsInspection }) => (
        <DotLine key={id}>
          <TranslatedText text={name} />
          {awaitsInspection === 'BEFORE_USE'
            ? t('assets:status.INSPECTION_DUE')
            : t('assetPages:maintenance.inspectionStatus.NOT_INSPECTED')}
        </DotLine>
      )),
    otherWork && t('warnings.otherWork', { name: apart(otherWork) }),
    newerStatement && (
      <>
        {t('methodStatements:superseded')}{' '}
        {!isPermitsOnlyRole(page.me?.roleKey, page.me?.isOwner) && (
          <Link to={`/method-statements/${newerStatement.id}`}>{t('methodStatements:nextVersionLink')}</Link>
        )}
      </>
    ),
    isApproved && permit.approvedHash !== permit.seen.text && t('warnings.notApproved'),
    signers.length > 0 && (
      <>
        {t('people:identity.integrity.CHANGED')}: <bdi>{signers.join('، ')}</bdi> {onOutdated}
      </>
    ),
    ...permit.checks
      .filter(({ textEn, nowEn = textEn }) => nowEn !== textEn)
      .map(({ id, textEn, textAr, nowEn = '', nowAr }) => (
        <span key={id}>
          {textIn(i18n.language, textEn, textAr)}
          <br />
          <Emphasis tone="danger">
            {t('warnings.limitNow', { text: textIn(i18n.language, nowEn, nowAr) })}
          </Emphasis>
        </span>
      )),
    parent?.otherProject && (
      <DotLine>
        {t('warnings.otherProject', { number: parent.permitNumber })}
        {parent.otherProject}
      </DotLine>
    ),
    ...[
      ...permit.assets.map(({ id, name, code, expiresAt }) => ({
        id,
        expiresAt,
        whose: [<TranslatedText key="name" text={name} />, code],
      })),
      ...permit.workers.map(({ id, fullName, expiresAt }) => ({ id, expiresAt, whose: fullName })),
    ]
      .filter(({ expiresAt }) => expiresAt)
      .map(({ id, whose, expiresAt }) => (
        <DotLine key={id}>
          {whose}
          {`${t('assetPages:documentKind.CERTIFICATE')} ${t('assetPages:detail.expires')} ${formatShortDate(expiresAt, i18n.language)}`}
        </DotLine>
      )),
  ].filter(Boolean)
  if (warnings.length === 0) return null
  return (
    <Notice tone="danger" title={t('warnings.title')}>
      <ul>
        {warnings.map((warning, place) => (
          // Nothing but its place tells one from another.
          <li key={place}>{warning}</li>
        ))}
      </ul>
    </Notice>
  )
}
