import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { isLive, isWorking, outdatedSigners, type Permit } from '../permitRecords'
import { gasesToMeasure } from './gasesToMeasure'

interface WarningsProps {
  permit: Permit
  /** What can be done about signatures under something else. */
  onOutdated?: ReactNode
}

/** What stops no permit, and must not be overlooked: on its card, and before somebody signs that work may go on. */
export function Warnings({ permit, onOutdated }: WarningsProps) {
  const { t, i18n } = useTranslation(['permits', 'assetPages', 'methodStatements', 'people'])
  const { status, freeFallLimit, newerStatement } = permit
  if (!isLive(status) || status === 'HANDED_BACK') return null
  const signers = outdatedSigners(permit)
  const isApproved = isWorking(status) || status === 'APPROVED' || status === 'READY'
  const warnings = [
    ...gasesToMeasure(permit.gasTests).map((reading) => t('gas.again', reading)),
    ...permit.assets
      .filter(({ inspectionStatus }) => inspectionStatus === 'NOT_INSPECTED')
      .map(({ id, name }) => (
        <DotLine key={id}>
          <TranslatedText text={name} />
          {t('assetPages:maintenance.inspectionStatus.NOT_INSPECTED')}
        </DotLine>
      )),
    freeFallLimit && t('details.freeFall', { name: freeFallLimit }),
    newerStatement && (
      <>
        {t('methodStatements:superseded')}{' '}
        <Link to={`/method-statements/${newerStatement.id}`}>{t('methodStatements:nextVersionLink')}</Link>
      </>
    ),
    ...permit.checks
      .filter(({ textEn, nowEn = textEn }) => nowEn !== textEn)
      .map(({ id, textEn, textAr, nowEn = '', nowAr }) => (
        <span key={id}>
          {textIn(i18n.language, textEn, textAr)}
          <br />
          {t('warnings.limitNow', { text: textIn(i18n.language, nowEn, nowAr) })}
        </span>
      )),
    isApproved && permit.approvedHash !== permit.known.text && t('warnings.notApproved'),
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
