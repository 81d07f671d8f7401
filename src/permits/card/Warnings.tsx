import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatShortDate } from '@/core/formatShortDate'
import { isPermitsOnlyRole } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Notice } from '@/ui/Notice'
import { isOver, isWorking, outdatedSigners } from '../permitRecords'
import { sandSlides } from '../typeData/typeFields'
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
  if (isOver(status)) return null
  const signers = outdatedSigners(permit)
  // Of several lifts, the one that reaches furthest and the one that carries most.
  const reach = Math.max(...permit.plans.map(({ radiusM }) => radiusM ?? 0))
  const tonnes = Math.max(...permit.plans.map(({ heaviestLoadKg }) => heaviestLoadKg ?? 0)) / 1000
  const { radiusM, loadWeightTonnes } = permit.details
  const { parent } = permit.links
  const isApproved = isWorking(status) || status === 'APPROVED' || status === 'READY'
  const warnings = [
    permit.stoppedBefore && (
      <DotLine>
        {t('life.stopped')}
        <StopReason reason={permit.stoppedBefore} />
      </DotLine>
    ),
    parent?.otherProject && (
      <DotLine>
        {t('warnings.otherProject', { number: parent.permitNumber })}
        {parent.otherProject}
      </DotLine>
    ),
    ...gasesToMeasure(permit.gasTests).map((reading) => t('gas.again', reading)),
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
    freeFallLimit && t('details.freeFall', { name: freeFallLimit }),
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
    reach > 0 && Number(radiusM) > reach && t('warnings.radius', { planned: reach, stated: radiusM }),
    tonnes > 0 &&
      Number(loadWeightTonnes) > tonnes &&
      t('warnings.load', { planned: tonnes, stated: loadWeightTonnes }),
    permit.permitType === 'EXCAVATION' && sandSlides(permit.details) && t('details.sandSlides'),
    fireWatchMinutes && t('details.fireWatch', { minutes: fireWatchMinutes }),
    newerStatement && (
      <>
        {t('methodStatements:superseded')}{' '}
        {!isPermitsOnlyRole(page.me?.roleKey, page.me?.isOwner) && (
          <Link to={`/method-statements/${newerStatement.id}`}>{t('methodStatements:nextVersionLink')}</Link>
        )}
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
    isApproved && permit.approvedHash !== permit.seen.text && t('warnings.notApproved'),
    signers.length > 0 && (
      <>
        {t('people:identity.integrity.CHANGED')}: <bdi>{signers.join('، ')}</bdi> {onOutdated}
      </>
    ),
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
