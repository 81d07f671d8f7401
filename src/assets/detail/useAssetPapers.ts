/*
 * Makes the three papers of an asset and hands them over as downloads. Each one passes through
 * run, which reads the asset afresh and completes it before anything is rendered, so a paper is
 * never made from the possibly partial file on the page. The passport and the inspection report
 * then go through saveAndKeep, which may also upload them; the examination report is only
 * downloaded.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { canWriteRecords } from '@/core/roles'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'
import { organizationService } from '@/organisation/organizationService'
import { assetPapersService } from '../assetPapersService'
import type { InspectionRecord } from '../assetRecords'
import { assetService } from '../assetService'
import { baseNameOf, todayInUtc } from '../documents/paperTexts'
import { readAnswers } from '../inspectionAnswers'
import { buildQrUrl, qrCodeService } from '../qrCodes'
import { completeAssetFile, readAssetFile, type CompleteAssetFile } from './assetFile'
import type { AssetCardProps } from './LoadedAsset'

/** The address of a signature that was kept; none when it cannot be read, and the paper is signed by hand. */
const readSignature = async ({ signaturePath }: InspectionRecord) =>
  signaturePath ? (await assetPapersService.openUrl(signaturePath)).data : null

/** The papers about an asset. Nothing is printed as missing only because it could not be read. */
export function useAssetPapers({ file, papers, reload }: AssetCardProps) {
  const { t } = useTranslation(['assetPages', 'assets', 'hseRegisters'])
  const { profile } = useAuth()
  const { asset } = file
  const baseName = baseNameOf(asset)

  // Calls make only with a file that has all its parts. A failure of either step ends here, with
  // its own message or, if it has none, a general one.
  async function withEverything(
    make: (complete: CompleteAssetFile) => Promise<ServiceResult<unknown>>,
  ): Promise<ServiceResult<unknown>> {
    // A paper says when it was made, and the page may have been open for hours.
    const now = await readAssetFile(asset.id)
    const complete = now.success ? await completeAssetFile(now.data) : now
    return complete.success ? make(complete.data) : fail(complete.message || t('unreadForReport'))
  }

  // An organization that cannot be read does not stop the paper: the logo is then null.
  const readIssuer = async () => ({
    name: profile?.organizationName ?? '',
    logo: (await organizationService.getCurrentOrganization()).data?.logoUrl ?? null,
  })

  // The key tells the papers apart, which is why a report carries the id of its inspection: two
  // reports of one asset are two different runs.
  const run = (key: string, make: (complete: CompleteAssetFile) => Promise<ServiceResult<unknown>>) =>
    papers.run(key, () => withEverything(make), { failed: t('actionError'), done: reload })

  /** Gives the paper to whoever asked for it. Those who write records also keep it among the asset's documents. */
  async function saveAndKeep(
    paper: ServiceResult<Blob>,
    fileName: string,
    document: Pick<
      Parameters<typeof assetPapersService.upload>[0],
      'documentKind' | 'title' | 'relatedInspectionId'
    >,
  ) {
    // A paper that could not be made is neither downloaded nor uploaded.
    if (!paper.success) return paper
    downloadBlob(paper.data, fileName)
    // The download has already started here, so whoever may not write records is done, and a
    // failing upload further down does not take the file away from the others. Its failure is
    // still the result that is returned.
    if (!canWriteRecords(profile?.roleKey)) return ok()
    return assetPapersService.upload({
      ...document,
      organizationId: profile?.organizationId ?? '',
      assetId: asset.id,
      file: paper.data,
      fileName,
    })
  }

  const savePassport = () =>
    run('passport', async (complete) => {
      // A failed reading stops the passport, while an asset that simply has no active code goes on
      // and is printed without an address.
      const code = await qrCodeService.getActive('EQUIPMENT', asset.id)
      if (!code.success) return code
      const paper = await whileMaking(async () => {
        // The renderer is loaded only when a paper is made, and within whileMaking, as is the
        // rendering itself.
        const { renderAssetPassportPdf } = await import('../documents/makePapers')
        const address = code.data && buildQrUrl(code.data.token)
        return renderAssetPassportPdf({ file: complete, issuer: await readIssuer(), address })
      })
      // Taken once, so that the file name and the title carry the same day.
      const day = todayInUtc()
      return saveAndKeep(paper, `${baseName}-passport-${day}.pdf`, {
        documentKind: 'ASSET_PASSPORT',
        title: `${t('pdf.passportTitle')} ${day}`,
      })
    })

  const saveInspectionReport = (inspection: InspectionRecord) =>
    run(`report ${inspection.id}`, async (complete) => {
      const [answers, templates] = await Promise.all([
        readAnswers(inspection),
        assetService.listTemplates(asset.typeId),
      ])
      // Either failure ends the report before rendering; if both readings fail, the message about
      // the answers is the one that is returned.
      if (!answers.success) return answers
      if (!templates.success) return templates
      const paper = await whileMaking(async () => {
        const { renderInspectionReportPdf } = await import('../documents/makePapers')
        return renderInspectionReportPdf({
          file: complete,
          issuer: await readIssuer(),
          inspection,
          template: templates.data.find(({ id }) => id === inspection.templateId),
          answers: answers.data,
          signature: await readSignature(inspection),
        })
      })
      // The day of the inspection, not of printing: the first ten characters of an ISO time are
      // its date. Making the report again therefore gives the same file name and title, unlike the
      // passport, which carries today's day.
      const day = inspection.inspectedAt.slice(0, 10)
      return saveAndKeep(paper, `${baseName}-inspection-${day}.pdf`, {
        documentKind: 'INSPECTION_REPORT',
        title: `${t('pdf.inspectionReportTitle')} ${day}`,
        relatedInspectionId: inspection.id,
      })
    })

  /** Of the latest inspection. */
  const saveExaminationReport = () =>
    run('examination', async (complete) => {
      // Takes the first of the list for the latest, so this relies on the inspections arriving
      // newest first. Without an inspection the run ends well and no paper appears.
      const inspection = complete.inspections[0]
      if (!inspection) return ok()
      return whileMaking(async () => {
        const { renderExaminationReportPdf } = await import('../documents/makePapers')
        const signature = await readSignature(inspection)
        const paper = await renderExaminationReportPdf({
          file: complete,
          issuer: await readIssuer(),
          inspection,
          signature,
        })
        // The name carries no day, and nothing is kept among the asset's documents.
        downloadBlob(paper, `thorough-examination-${baseName}.pdf`)
      })
    })

  return { savePassport, saveInspectionReport, saveExaminationReport }
}
