/*
 * Lays out an asset's document package as a page that answers first whether the asset may be used,
 * then shows its papers and past inspections. What it shows comes from the passport prop; the
 * address of a stored file is asked for only when somebody opens it. The sections share one way to
 * write dates and one way to open files, which DueCard receives as well, so a file that fails to
 * open is reported in the same place at the top.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { entered } from '@/core/entered'
import { formatShortDate } from '@/core/formatShortDate'
import { openWhenReady } from '@/core/openWhenReady'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Line, Lines } from '@/ui/Lines'
import { LinkButton } from '@/ui/LinkButton'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { PageLayout } from '@/ui/PageLayout'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table } from '@/ui/Table'
import { assetPapersService } from '../assetPapersService'
import type { AssetDocumentPackage } from '../assetRecords'
import { BlockedNotice, isForbidden } from '../BlockedNotice'
import { DueCard } from './DueCard'

/** For whoever stands before the machine: may it be used, and what is known of it. */
export function AssetPassport({ passport }: { passport: AssetDocumentPackage }) {
  // Keys without a prefix are looked up in assetPages, the first namespace; names of statuses and
  // results need the "assets:" prefix.
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const navigate = useNavigate()
  // One action serves the whole page, so its error belongs to whichever file was opened last.
  const { run, error } = useAction()
  const { asset, defects, certificates, documents, inspections } = passport
  // Binds the reader's language, so that the dates written on this page have one format.
  const date = (value: string | null) => formatShortDate(value, i18n.language)
  // The path is both what is opened and the key of the run. openWhenReady gets a function and not
  // a finished address, so openUrl is not called while the page renders. The promise is dropped
  // with void because a failure shows through error.
  const open = (path: string) =>
    void run(path, () => openWhenReady(() => assetPapersService.openUrl(path)), { failed: t('actionError') })
  // Used for the badge and as the title of the notice, so that both say the same.
  const statusText = t(`assets:status.${asset.status}`)
  // Leaves out parts that are null or empty. With a department but no site one entry remains; with
  // neither the length is 0 and the location reads "—".
  const place = [asset.siteName, asset.departmentArea].filter(Boolean)

  // The order matters to somebody standing at the machine: the verdict comes before the papers.
  // The notice with the status appears only when the status does not forbid use, and is green only
  // for AVAILABLE without defects: AVAILABLE with one defect gives a warning, as does
  // INSPECTION_DUE with none. Further down, a document without a title is listed under the last
  // part of its path, so "a/b/report.pdf" reads "report.pdf".
  return (
    <PageLayout
      title={<TranslatedText text={asset.name} />}
      subtitle={
        <DotLine>
          {asset.assetCode}
          {textIn(i18n.language, asset.typeName, asset.typeNameAr)}
        </DotLine>
      }
      actions={
        <>
          <StatusBadge status={asset.status}>{statusText}</StatusBadge>
          <Button onClick={() => navigate(`/assets/${asset.id}/inspect`)}>
            {t('detail.startInspection')}
          </Button>
        </>
      }
    >
      <ErrorMessage>{error}</ErrorMessage>
      <BlockedNotice status={asset.status} reasons={asset.reasonsAgainstUse} />
      {!isForbidden(asset.status) && (
        <Notice
          tone={asset.status === 'AVAILABLE' && defects.length === 0 ? 'success' : 'warning'}
          title={statusText}
        >
          {defects.length > 0 && (
            <ul>
              {defects.map(({ id, name, nameAr, notes, repairBy }) => (
                <li key={id}>
                  {t('assets:result.FAIL')}: <TranslatedText text={textIn(i18n.language, name, nameAr)} />
                  <TranslatedText as="div" text={notes} />
                  <div>
                    {t('detail.dueDate')}: {date(repairBy)}
                  </div>
                </li>
              ))}
            </ul>
          )}
        </Notice>
      )}
      <Card title={t('qr.passportTitle')}>
        <Facts
          facts={[
            [t('qr.location'), place.length ? <DotLine>{place}</DotLine> : '—'],
            [t('fields.ownerContractor'), asset.ownerContractor ?? '—'],
            [t('columns.openFindings'), String(passport.openFindings)],
          ]}
        />
      </Card>
      <DueCard passport={passport} onOpen={open} />
      <Card title={t('detail.certificatesTitle')}>
        {certificates.length === 0 && <Note>{t('detail.noCertificates')}</Note>}
        <Lines>
          {certificates.map(({ id, certificateType, certificateNumber, expiresAt, expired }) => (
            <Line key={id} end={expired && <StatusBadge status="EXPIRED">{t('detail.expired')}</StatusBadge>}>
              <strong>{certificateType || '—'}</strong>
              <DotLine>
                {certificateNumber}
                {expiresAt ? `${t('detail.expires')} ${date(expiresAt)}` : t('detail.noExpiry')}
              </DotLine>
            </Line>
          ))}
        </Lines>
      </Card>
      <Card title={t('documents.title')}>
        {documents.length === 0 && <Note>{t('documents.none')}</Note>}
        <Lines>
          {documents.map(({ id, title, filePath, documentKind, createdAt }) => (
            <Line key={id}>
              <LinkButton onClick={() => open(filePath)}>{title || filePath.split('/').at(-1)}</LinkButton>
              <DotLine>
                {documentKind && t(`documentKind.${documentKind}`)}
                {date(createdAt)}
              </DotLine>
            </Line>
          ))}
        </Lines>
      </Card>
      <Card title={t('maintenance.inspectionLogTitle')}>
        {inspections.length === 0 ? (
          <Note>{t('detail.noInspections')}</Note>
        ) : (
          <Table
            data={inspections}
            getRowId={({ id }) => id}
            columns={[
              {
                key: 'inspector',
                header: t('maintenance.inspectorName'),
                // An inspection without a named inspector keeps its row and shows a dash.
                render: ({ inspectorName }) => inspectorName ?? '—',
              },
              {
                key: 'job',
                header: t('maintenance.inspectorJob'),
                onPhone: 'line',
                render: ({ inspectorJobTitle }) => inspectorJobTitle ?? '—',
              },
              {
                key: 'date',
                header: t('maintenance.inspectionDate'),
                onPhone: 'line',
                // A row knows two moments and two people: inspectedAt and inspectorName for the
                // inspection, recordedAt and recordedByName for its entry into the records. All
                // four go to entered, as the two can differ when an inspection is typed in later
                // or by somebody else.
                render: ({ inspectedAt, inspectorName, recordedByName, recordedAt }) => (
                  <DotLine>
                    {date(inspectedAt)}
                    {entered({ by: recordedByName, at: recordedAt, on: inspectedAt, person: inspectorName })}
                  </DotLine>
                ),
              },
              {
                key: 'result',
                header: t('maintenance.resultLabel'),
                onPhone: 'state',
                // Badge and wording both follow from result, so a new kind of result also needs a
                // text under "assets:result.".
                render: ({ result }) => (
                  <StatusBadge status={result}>{t(`assets:result.${result}`)}</StatusBadge>
                ),
              },
            ]}
          />
        )}
      </Card>
    </PageLayout>
  )
}
