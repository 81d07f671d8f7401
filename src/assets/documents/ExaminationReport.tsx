/*
 * Lays out the report of a thorough examination for one inspection: the overall result, facts
 * about the equipment, defects grouped by danger, a declaration and a signature. The defects are
 * first narrowed to those of this inspection, then sorted into categories by dangerOf, and each
 * group is printed by Defects. Everything comes in through the props, already read.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentSection } from '@/documents/DocumentSection'
import { DocumentSignatures } from '@/documents/DocumentSignatures'
import { DocumentVerdict } from '@/documents/DocumentVerdict'
import { JoinedTexts } from '@/documents/JoinedTexts'
import type { AssetFinding, InspectionRecord } from '../assetRecords'
import { InspectorLine } from '../InspectorLine'
import { nameIn, type CompleteAssetFile } from '../detail/assetFile'
import { headOf, type Issuer } from './paperTexts'
import styles from './papers.module.css'
import { RESULT_TONES } from './resultTones'

/**
 * The inspection is given apart from the file, which holds all inspections of the asset, so the
 * caller chooses which one is reported.
 */
export interface ExaminationReportProps {
  file: CompleteAssetFile
  issuer: Issuer
  inspection: InspectionRecord
  /** The address of the inspector's signature, if it was kept. */
  signature: string | null
}

/** What forbids the use is an immediate danger, unless the inspector has judged otherwise. */
const dangerOf = ({ defectCategory, impact }: AssetFinding) =>
  defectCategory ?? (impact === 'ASSET_USE_BLOCKING' ? 'A' : null)

/**
 * One category as a numbered list. An empty one prints a dash, so the reader sees that the
 * category was considered and nothing was found.
 */
function Defects({ findings }: { findings: AssetFinding[] }) {
  const { t, i18n } = useTranslation('hseRegisters')
  if (!findings.length) return <p>—</p>
  return (
    <ol>
      {findings.map(({ id, description, notes, dueDate }) => (
        <li key={id}>
          <JoinedTexts
            between=" — "
            parts={[
              description,
              notes,
              dueDate && `${t('inspection.repairBy')} ${formatShortDate(dueDate, i18n.language)}`,
            ]}
          />
        </li>
      ))}
    </ol>
  )
}

/** What the law asks of the latest examination of lifting equipment: its defects by their danger, and who declares it. */
export function ExaminationReport({ file, issuer, inspection, signature }: ExaminationReportProps) {
  // hseRegisters comes first and is the default, so here the keys of the asset pages need their
  // prefix, unlike in the other two papers.
  const { t, i18n } = useTranslation(['hseRegisters', 'assetPages', 'assets'])
  const { asset, details, people } = file
  const { safeWorkingLoad, safeWorkingLoadUnit, examinationBasis } = details
  // Defects from other inspections stay out, even those that are still open.
  const findings = file.findings.filter(({ inspectionId }) => inspectionId === inspection.id)
  // Every defect lands in exactly one group. Without a category of its own, a defect that blocks
  // the use counts as A; the same defect judged C by the inspector stays in C; one with neither a
  // category nor a blocking impact falls under null.
  const ofCategory = (category: AssetFinding['defectCategory']) =>
    findings.filter((finding) => dangerOf(finding) === category)
  // Used twice, among the facts and beside the signature, so both name the inspector alike.
  const inspector = <InspectorLine inspection={inspection} nameOf={nameIn(people)} />
  const result = t(`assets:result.${inspection.result}`)
  // The sections A, B and C are always printed, even when empty, while the one for defects without
  // a category appears only if there are such defects; leaving it out altogether would hide them
  // from the report. The title drops a trailing "(PDF)", which suits a button but not a heading.
  // Name, date and picture are filled in together and only when a signature was kept; otherwise
  // the place stays open for signing by hand.
  return (
    <article>
      <DocumentHeader
        {...headOf(asset, issuer)}
        title={t('asset.thoroughReport').replace(/\s*\(PDF\)/, '')}
      />
      <DocumentVerdict
        tone={RESULT_TONES[inspection.result]}
        title={`${t('assetPages:pdf.overallResult')}: ${result}`}
      />
      <DocumentFacts
        facts={[
          { name: t('assetPages:fields.name'), value: asset.name },
          { name: t('assetPages:fields.assetCode'), value: asset.assetCode, isShort: true },
          { name: t('assetPages:fields.serialNumber'), value: asset.serialNumber, isShort: true },
          {
            name: t('assetPages:fields.manufacturer'),
            value: [asset.manufacturer, asset.model].filter(Boolean).join(' · '),
          },
          {
            name: t('asset.swl'),
            value: safeWorkingLoad && `${safeWorkingLoad} ${safeWorkingLoadUnit}`,
            isShort: true,
          },
          {
            name: t('asset.basis'),
            value: examinationBasis && t(`asset.bases.${examinationBasis}`),
            isShort: true,
          },
          {
            name: t('assetPages:pdf.date'),
            value: formatShortDate(inspection.inspectedAt, i18n.language),
            isShort: true,
          },
          {
            name: t('assetPages:columns.nextDue'),
            value: formatShortDate(inspection.nextDueAt, i18n.language),
            isShort: true,
          },
          { name: t('assetPages:pdf.inspector'), value: inspector },
        ]}
      />
      {(['A', 'B', 'C'] as const).map((category) => (
        <DocumentSection key={category} title={t(`inspection.categories.${category}`)}>
          <Defects findings={ofCategory(category)} />
        </DocumentSection>
      ))}
      {ofCategory(null).length > 0 && (
        <DocumentSection title={t('inspection.categoryNone')}>
          <Defects findings={ofCategory(null)} />
        </DocumentSection>
      )}
      <p className={styles.declaration} data-keep>
        {t('inspection.declaration')}
      </p>
      <DocumentSignatures
        signatures={[
          {
            role: t('inspection.signature'),
            name: signature && inspector,
            note: signature ? formatShortDate(inspection.inspectedAt, i18n.language) : undefined,
            picture: signature,
          },
        ]}
      />
    </article>
  )
}
