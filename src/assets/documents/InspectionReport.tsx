/*
 * Lays out the report of one inspection: facts, the overall result, the checklist with its
 * answers, the defects found, notes and places for two signatures. The answers and the template
 * are passed in beside the file, because the file does not contain them. From the file come the
 * asset, its type, the names of people and the defects, of which only those of this inspection are
 * printed.
 */
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { formatShortDate } from '@/core/formatShortDate'
import { textIn } from '@/core/translations'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentRegister } from '@/documents/DocumentRegister'
import { DocumentSection } from '@/documents/DocumentSection'
import { DocumentSignatures } from '@/documents/DocumentSignatures'
import { DocumentVerdict } from '@/documents/DocumentVerdict'
import type { InspectionRecord, InspectionTemplate } from '../assetRecords'
import { InspectorLine } from '../InspectorLine'
import { nameIn, type CompleteAssetFile } from '../detail/assetFile'
import { answerText, type AnsweredItem } from '../inspectionAnswers'
import { headOf, type Issuer } from './paperTexts'
import styles from './papers.module.css'
import { RESULT_TONES } from './resultTones'

/**
 * All of it must be read before rendering, since the component loads nothing and shows no failure.
 */
export interface InspectionReportProps {
  file: CompleteAssetFile
  issuer: Issuer
  inspection: InspectionRecord
  /**
   * Undefined when no template in the list has the id that the inspection names. Only the fact
   * about the template then lacks a value; the checklist is printed from the answers.
   */
  template: InspectionTemplate | undefined
  /**
   * One entry for each row of the checklist. The result in it may be missing, and the item is
   * printed all the same, so a gap in the answers stays visible.
   */
  answers: AnsweredItem[]
  /** The address of the inspector's signature, if it was kept. */
  signature: string | null
}

/** One inspection: every item of the checklist with its answer, and who signs for it. */
export function InspectionReport(props: InspectionReportProps) {
  const { file, issuer, inspection, template, answers, signature } = props
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { asset, findings, people } = file
  // May be undefined if the type is not in the list; the fact is then passed without a value.
  const type = file.types.find(({ id }) => id === asset.typeId)
  // Serves both the facts and the signature. A person who is not in the list appears as "—".
  const inspector = <InspectorLine inspection={inspection} nameOf={nameIn(people)} />
  // Printed with the version behind it, for example "Crane v3", because a template can change
  // after the inspection was made.
  const nameOfTemplate = template && textIn(i18n.language, template.name, template.nameAr)
  // A failed item has its answer in bold, so it stands out among the rows. The notes of the whole
  // inspection get a section only if there are some, and bdi keeps their writing direction from
  // disturbing the text around them. The inspector's name is printed only together with a kept
  // signature; without one the place stays open. The reviewer's place gets nothing but its role.
  return (
    <article>
      <DocumentHeader {...headOf(asset, issuer)} title={t('pdf.inspectionReportTitle')} />
      <DocumentFacts
        facts={[
          { name: t('fields.name'), value: asset.name },
          { name: t('fields.assetCode'), value: asset.assetCode, isShort: true },
          {
            name: t('fields.type'),
            value: type && textIn(i18n.language, type.name, type.nameAr),
            isShort: true,
          },
          { name: t('pdf.template'), value: template && `${nameOfTemplate} v${template.version}` },
          { name: t('pdf.inspector'), value: inspector },
          { name: t('pdf.date'), value: formatMoment(inspection.inspectedAt, i18n.language), isShort: true },
          {
            name: t('columns.nextDue'),
            value: formatShortDate(inspection.nextDueAt, i18n.language),
            isShort: true,
          },
        ]}
      />
      <DocumentVerdict
        tone={RESULT_TONES[inspection.result]}
        title={`${t('pdf.overallResult')}: ${t(`assets:result.${inspection.result}`)}`}
      />
      <DocumentSection title={t('pdf.checklist')}>
        <DocumentRegister
          columns={['#', t('pdf.item'), t('pdf.answer'), t('templates.impact'), t('inspection.itemNotes')]}
          rows={answers.map(({ item, result }) => ({
            id: item.id,
            cells: [
              item.position,
              textIn(i18n.language, item.name, item.nameAr),
              result?.outcome === 'FAIL' ? (
                <b className={styles.bad}>{answerText(result)}</b>
              ) : (
                answerText(result)
              ),
              t(`impact.${item.impact}`),
              result?.notes ?? '',
            ],
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('detail.findingsTitle')}>
        <DocumentRegister
          none={t('pdf.none')}
          columns={[t('pdf.severity'), t('pdf.description'), t('columns.status')]}
          rows={findings
            .filter(({ inspectionId }) => inspectionId === inspection.id)
            .map(({ id, severity, description, status }) => ({
              id,
              cells: [t(`assets:severity.${severity}`), description, t(`assets:findingStatus.${status}`)],
            }))}
        />
      </DocumentSection>
      {inspection.notes && (
        <DocumentSection title={t('inspection.overallNotes')}>
          <p>
            <bdi>{inspection.notes}</bdi>
          </p>
        </DocumentSection>
      )}
      <DocumentSignatures
        signatures={[
          { role: t('pdf.inspectorSignature'), name: signature && inspector, picture: signature },
          { role: t('pdf.reviewerSignature') },
        ]}
      />
    </article>
  )
}
