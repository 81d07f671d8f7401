/*
 * Builds the columns of the chemicals table from a translator and a language. Each render function
 * works from the one chemical it is given, so a cell needs no state. What counts as missing
 * depends on the status: a label or a safety data sheet is called for only while the chemical is
 * IN_USE.
 */
import type { TFunction } from 'i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { typedText } from '@/core/typedText'
import { OpenFile } from '@/organisation/OpenFile'
import { DotLine } from '@/ui/DotLine'
import { StatusBadge } from '@/ui/StatusBadge'
import type { TableColumn } from '@/ui/Table'
import type { Chemical } from '@/registers/siteRecords'

/**
 * Borrows statuses of StatusBadge for how they look; the words on the badge are those of the
 * signal word. NONE is a signal word too and gets a badge, unlike a null, which gets a dash.
 */
const SIGNAL_TONES = { DANGER: 'REJECTED', WARNING: 'PENDING', NONE: 'CLOSED' } as const

/** What is known of a chemical, and first what is missing. */
export function chemicalColumns(t: TFunction<'registers'>, language: string): TableColumn<Chemical>[] {
  const date = (day: string | null) => formatShortDate(day, language)
  return [
    {
      key: 'name',
      width: '17%',
      header: t('chemicals.name'),
      // The explicit spaces matter: JSX drops the line breaks between elements, and the name would
      // run into what follows.
      render: ({ name, tradeName, casNumber, supplier, notes, status }) => (
        <>
          <TranslatedText as="strong" text={name} />{' '}
          <DotLine>
            {tradeName}
            {casNumber}
            {supplier}
          </DotLine>{' '}
          {status === 'DISCONTINUED' && (
            <StatusBadge status="CLOSED">{t('chemicals.status.DISCONTINUED')}</StatusBadge>
          )}
          <TranslatedText as="div" text={notes} />
        </>
      ),
    },
    {
      key: 'signalWord',
      width: '13%',
      header: t('chemicals.signalWord'),
      onPhone: 'state',
      render: ({ signalWord, hazardStatements }) => (
        <>
          {signalWord ? (
            <StatusBadge status={SIGNAL_TONES[signalWord]}>{t(`chemicals.signal.${signalWord}`)}</StatusBadge>
          ) : (
            '—'
          )}{' '}
          {hazardStatements}
        </>
      ),
    },
    {
      key: 'pictograms',
      width: '17%',
      header: t('chemicals.pictograms'),
      onPhone: 'line',
      render: ({ ghsPictograms }) =>
        ghsPictograms.length > 0 ? (
          <DotLine>{ghsPictograms.map((code) => `${code} ${t(`chemicals.ghs.${code}`)}`)}</DotLine>
        ) : (
          '—'
        ),
    },
    {
      key: 'storage',
      width: '13%',
      header: t('chemicals.storage'),
      onPhone: 'field',
      // The dash stands only where both place and quantity are missing. Without a place, 20 L
      // gives false and "20 L"; without a quantity, the place stands alone. The quantity is
      // compared with null, so a quantity of 0 is still shown.
      render: ({ storageLocation, maxQuantity, quantityUnit, status, labelInPlace }) => (
        <>
          <DotLine>
            {typedText(storageLocation) ?? (maxQuantity === null && '—')}
            {maxQuantity !== null && `${maxQuantity} ${quantityUnit ?? ''}`}
          </DotLine>{' '}
          {status === 'IN_USE' && !labelInPlace && (
            <StatusBadge status="EXPIRED">{t('chemicals.labelMissing')}</StatusBadge>
          )}
        </>
      ),
    },
    {
      key: 'sds',
      width: '11%',
      header: t('chemicals.sds'),
      onPhone: 'field',
      // A path gives a link, no path while IN_USE gives the warning, and no path otherwise gives a
      // dash. The revision date follows in all three cases, so it can stand there without a file.
      render: ({ sdsPath, status, sdsRevisionDate }) => (
        <>
          {sdsPath && <OpenFile path={sdsPath}>{t('open')}</OpenFile>}
          {!sdsPath && status === 'IN_USE' && (
            <StatusBadge status="EXPIRED">{t('chemicals.sdsMissing')}</StatusBadge>
          )}
          {!sdsPath && status !== 'IN_USE' && '—'} {sdsRevisionDate && date(sdsRevisionDate)}
        </>
      ),
    },
    {
      key: 'authority',
      width: '12%',
      header: t('chemicals.authorityNotified'),
      onPhone: 'folded',
      // A missing day goes on to formatShortDate as null, which is why the helper above accepts
      // it.
      render: ({ authorityNotifiedAt }) => date(authorityNotifiedAt),
    },
  ]
}
