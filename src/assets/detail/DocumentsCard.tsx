/*
 * Lists an asset's documents, makes new ones from its records and takes uploads. Two actions are
 * at work: papers tells which report is being made, while action runs the opening, the publishing
 * and the upload. Each run goes under a key, and a control knows that it is busy by comparing busy
 * with its own key, so the keys must differ. Publishing and uploading end in reload, which brings
 * the new state back through the props.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { openWhenReady } from '@/core/openWhenReady'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { LinkButton } from '@/ui/LinkButton'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { TickField } from '@/ui/TickField'
import { assetPapersService } from '../assetPapersService'
import type { AssetDocument } from '../assetRecords'
import { DocumentUpload } from './DocumentUpload'
import type { AssetCardProps } from './LoadedAsset'
import { useAssetPapers } from './useAssetPapers'

/** Reports are made of so many inspections. */
const NEWEST = 10

/**
 * The tick runs under "public" and the id, the opening under the id alone; with one key for both,
 * opening a document would disable its tick as well. The tick shows the stored isPublicViaQr and
 * has no state here, so a change has to come back through reload.
 */
function DocumentLine({ document, action, reload }: AssetCardProps & { document: AssetDocument }) {
  const { t, i18n } = useTranslation('assetPages')
  const { id, title, filePath, documentKind, createdAt, isPublicViaQr } = document
  const failed = t('actionError')
  // A document without a title goes by the last part of its path, so a/b/scan.pdf reads as
  // scan.pdf.
  return (
    <Line
      end={
        <TickField
          name={`public ${id}`}
          label={t('documents.publicViaQr')}
          isTicked={isPublicViaQr}
          disabled={action.busy === `public ${id}`}
          onChange={(isPublic) =>
            action.run(`public ${id}`, () => assetPapersService.setPublic(id, isPublic), {
              failed,
              done: reload,
            })
          }
        />
      }
    >
      <LinkButton
        onClick={() =>
          action.run(id, () => openWhenReady(() => assetPapersService.openUrl(filePath)), { failed })
        }
      >
        {title || filePath.split('/').at(-1)}
      </LinkButton>
      <DotLine>
        {documentKind ? t(`documentKind.${documentKind}`) : '—'}
        {formatShortDate(createdAt, i18n.language)}
      </DotLine>
    </Line>
  )
}

/** The papers of an asset: those that were added, and reports made of its records. */
export function DocumentsCard(props: AssetCardProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { file, papers, reload } = props
  const { savePassport, saveInspectionReport } = useAssetPapers(props)
  // Photographs of defects stand with their findings.
  const documents = file.documents?.filter(({ relatedFindingId }) => !relatedFindingId)
  // The first ten are taken, so they are the newest only as long as the file lists its inspections
  // newest first. Of 25 inspections, 10 get a button; with none, or with a list that could not be
  // read, the whole group is left out.
  const inspections = (file.inspections ?? []).slice(0, NEWEST)
  // documents is undefined when they could not be read, which shows the retry, while an empty list
  // shows the note. The upload form is offered in either case.
  return (
    <Card
      folds="closed"
      title={t('documents.title')}
      summary={documents?.length}
      note={t('documents.explain')}
    >
      <ButtonRow>
        <Button loading={papers.busy === 'passport'} onClick={savePassport}>
          {t('documents.exportPassport')}
        </Button>
      </ButtonRow>
      {inspections.length > 0 && (
        <div role="group" aria-label={t('documents.inspectionReports')}>
          <Note>{t('documents.inspectionReports')}</Note>
          <ButtonRow>
            {inspections.map((inspection) => (
              <Button
                key={inspection.id}
                size="sm"
                variant="ghost"
                loading={papers.busy === `report ${inspection.id}`}
                onClick={() => saveInspectionReport(inspection)}
              >
                {`${formatShortDate(inspection.inspectedAt, i18n.language)} · ${t(`assets:result.${inspection.result}`)}`}
              </Button>
            ))}
          </ButtonRow>
        </div>
      )}
      {!documents && <NotLoaded onTryAgain={reload}>{t('unread')}</NotLoaded>}
      {documents?.length === 0 && <Note>{t('documents.none')}</Note>}
      {documents && documents.length > 0 && (
        <Lines>
          {documents.map((document) => (
            <DocumentLine key={document.id} {...props} document={document} />
          ))}
        </Lines>
      )}
      <DocumentUpload {...props} />
    </Card>
  )
}
