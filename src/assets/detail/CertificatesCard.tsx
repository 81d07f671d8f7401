/*
 * Shows an asset's certificates on a folding card and lets the reader add another. The card works
 * out which certificates are current, and that one set feeds both the heading, which gives a count
 * or a warning, and the lines, where a certificate outside the set is marked as renewed. Adding is
 * a local switch between a button and the form, which gets the card's own props.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import { formatShortDate } from '@/core/formatShortDate'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { StatusBadge } from '@/ui/StatusBadge'
import type { AssetCertificate } from '../assetRecords'
import { currentCertificates, isExpired } from '../certificates'
import { nameIn } from './assetFile'
import { CertificateForm } from './CertificateForm'
import type { AssetCardProps } from './LoadedAsset'

interface CertificateLineProps {
  /** Who filed it. */
  filedBy: string
  certificate: AssetCertificate
  wasRenewed: boolean
}

function CertificateLine({ filedBy, certificate, wasRenewed }: CertificateLineProps) {
  const { t, i18n } = useTranslation('assetPages')
  const { certificateType, certificateNumber, issuedBy, issuedAt, expiresAt, isAssetUseBlocking } =
    certificate
  // A certificate past its date is flagged only while nothing has replaced it, so a renewed one
  // keeps its line but goes without the badge.
  const isMissed = !wasRenewed && isExpired(certificate)
  return (
    <Line end={isMissed && <StatusBadge status="EXPIRED">{t('detail.expired')}</StatusBadge>}>
      <strong>{certificateType || '—'}</strong>
      <DotLine>
        {certificateNumber}
        {issuedBy}
        {issuedAt && `${t('detail.issuedAt')} ${formatShortDate(issuedAt, i18n.language)}`}
        {expiresAt
          ? `${t('detail.expires')} ${formatShortDate(expiresAt, i18n.language)}`
          : t('detail.noExpiry')}
        {wasRenewed ? t('detail.renewed') : isAssetUseBlocking && t('detail.blockingCertificate')}
        {entered({ by: filedBy, at: certificate.createdAt, on: issuedAt })}
      </DotLine>
    </Line>
  )
}

export function CertificatesCard(props: AssetCardProps) {
  const { t } = useTranslation('assetPages')
  const [isAdding, setAdding] = useState(false)
  const { certificates } = props.file
  // The result is used as a Set, and has() below compares by reference, so it must hold the very
  // objects of this list; copies would make each line read as renewed. With three certificates of
  // which one was replaced, size is 2, and only those two can bring the expired badge into the
  // heading.
  const current = currentCertificates(certificates ?? [])
  // Only an empty list folds the card. Certificates that could not be read leave length undefined,
  // so the card stands open with the retry in sight.
  return (
    <Card
      folds={certificates?.length === 0 ? 'closed' : 'open'}
      title={t('detail.certificatesTitle')}
      summary={
        [...current].some(isExpired) ? (
          <StatusBadge status="EXPIRED">{t('detail.expired')}</StatusBadge>
        ) : (
          current.size
        )
      }
    >
      {!certificates && <NotLoaded onTryAgain={props.reload}>{t('unread')}</NotLoaded>}
      {certificates?.length === 0 && <Note>{t('detail.noCertificates')}</Note>}
      {certificates && certificates.length > 0 && (
        <Lines>
          {certificates.map((certificate) => (
            <CertificateLine
              key={certificate.id}
              filedBy={nameIn(props.file.people)(certificate.createdBy)}
              certificate={certificate}
              wasRenewed={!current.has(certificate)}
            />
          ))}
        </Lines>
      )}
      {isAdding ? (
        <CertificateForm {...props} onClose={() => setAdding(false)} />
      ) : (
        <div>
          <Button size="sm" variant="ghost" onClick={() => setAdding(true)}>
            {t('detail.addCertificate')}
          </Button>
        </div>
      )}
    </Card>
  )
}
