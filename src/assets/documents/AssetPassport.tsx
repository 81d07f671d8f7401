/*
 * Lays out the passport of an asset: a header with its status and perhaps a QR code, the facts
 * about it, then registers of certificates, inspections, defects, corrective actions and
 * documents. All of it comes from a file that was read completely beforehand; nothing is loaded
 * here. The ids in that file are turned into names with its own lists of people, types and
 * families, and dates and translated names follow the current language.
 */
import { useTranslation } from 'react-i18next'
import { entered } from '@/core/entered'
import { formatShortDate } from '@/core/formatShortDate'
import { textIn } from '@/core/translations'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentRegister } from '@/documents/DocumentRegister'
import { DocumentSection } from '@/documents/DocumentSection'
import { JoinedTexts } from '@/documents/JoinedTexts'
import { QrCode } from '@/documents/QrCode'
import { outcomeOf } from '@/registers/correctiveActionService'
import { currentCertificates, isExpired } from '../certificates'
import { InspectorLine } from '../InspectorLine'
import { nameIn, type CompleteAssetFile } from '../detail/assetFile'
import { labelToneForStatus } from '../labelTone'
import { headOf, type Issuer } from './paperTexts'
import styles from './papers.module.css'

/**
 * The caller reads everything in advance, because the component is rendered once into a paper and
 * has no state for loading or failure.
 */
export interface AssetPassportProps {
  /**
   * It has to be the complete file: an empty list is printed as nothing on record, which would be
   * false for a list that merely could not be read.
   */
  file: CompleteAssetFile
  issuer: Issuer
  /** What the asset's code opens, if it has one. */
  address: string | null
}

/** Everything that is on record of an asset, for whoever asks for it on paper. */
export function AssetPassport({ file, issuer, address }: AssetPassportProps) {
  // The first namespace is the default one, so keys without a prefix belong to assetPages, and
  // those of the other need "assets:" in front.
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { asset, status, details, certificates, inspections, findings, documents, people } = file
  // Photographs belong to the defects that they show.
  const ownDocuments = documents.filter(({ relatedFindingId }) => !relatedFindingId)
  // Undefined when the list has no such type. The family is found through the type, so it is then
  // missing too, and both facts are left without a value instead of breaking the paper.
  const type = file.types.find(({ id }) => id === asset.typeId)
  const family = file.families.find(({ id }) => id === type?.familyId)
  // Gives "—" for a null id and for one that is not in the list. The list holds former members
  // too, so an old certificate or inspection still names whoever entered it.
  const nameOf = nameIn(people)
  // Decides how an expired certificate is worded. One that is still current is printed in bold as
  // expired; one that is no longer current counts as renewed and is not stressed; one that has not
  // expired shows its date alone. The rows ask with the certificate object itself and not with its
  // id, so build them from this same list and not from copies.
  const current = currentCertificates(certificates)
  // Takes null as well, because an inspection may have no next due date and an action no due date.
  const date = (value: string | null) => formatShortDate(value, i18n.language)
  // Every register below gets this text for when it has no rows, so an empty section says so
  // instead of looking forgotten.
  const none = t('pdf.none')
  // The corrective actions have no list of their own in the file: they hang on the defects and are
  // flattened here in the order of those defects, so two defects with 2 and 1 actions give three
  // rows. What is left of an action after its four printed fields goes to outcomeOf, which derives
  // the status shown, so a field taken out by name there no longer reaches it. The owner falls
  // back to the contractor in the details when the record names none.
  return (
    <article>
      <DocumentHeader
        {...headOf(asset, issuer)}
        title={t('pdf.passportTitle')}
        state={{ text: t(`assets:status.${status}`), tone: labelToneForStatus(status) }}
        code={
          address && (
            <figure className={styles.code}>
              <QrCode text={address} size={110} />
              <figcaption>{t('pdf.scanForDocuments')}</figcaption>
            </figure>
          )
        }
      />
      <DocumentFacts
        facts={[
          { name: t('fields.assetCode'), value: asset.assetCode, isShort: true },
          { name: t('fields.serialNumber'), value: asset.serialNumber, isShort: true },
          {
            name: t('pdf.family'),
            value: family && textIn(i18n.language, family.name, family.nameAr),
            isShort: true,
          },
          {
            name: t('fields.type'),
            value: type && textIn(i18n.language, type.name, type.nameAr),
            isShort: true,
          },
          { name: t('fields.manufacturer'), value: asset.manufacturer, isShort: true },
          { name: t('fields.model'), value: asset.model, isShort: true },
          { name: t('fields.departmentArea'), value: asset.departmentArea },
          { name: t('fields.ownerContractor'), value: asset.ownerContractor || details.contractorName },
          { name: t('fields.responsibleUserId'), value: nameOf(asset.responsibleUserId) },
          { name: t('columns.status'), value: <b>{t(`assets:status.${status}`)}</b> },
        ]}
      />
      <DocumentSection title={t('detail.certificatesTitle')}>
        <DocumentRegister
          none={none}
          columns={[
            t('detail.certType'),
            t('detail.certNumber'),
            t('detail.issuedBy'),
            t('detail.expiresAt'),
            t('pdf.blocksUse'),
          ]}
          rows={certificates.map((certificate) => ({
            id: certificate.id,
            cells: [
              certificate.certificateType,
              certificate.certificateNumber ?? '—',
              <JoinedTexts
                key="issuer"
                between=" · "
                parts={[
                  certificate.issuedBy ?? '—',
                  entered({
                    by: nameOf(certificate.createdBy),
                    at: certificate.createdAt,
                    on: certificate.issuedAt,
                  }),
                ]}
              />,
              <>
                {certificate.expiresAt ? date(certificate.expiresAt) : t('detail.noExpiry')}
                {isExpired(certificate) && ' · '}
                {isExpired(certificate) &&
                  (current.has(certificate) ? (
                    <b className={styles.bad}>{t('detail.expired')}</b>
                  ) : (
                    t('detail.renewed')
                  ))}
              </>,
              certificate.isAssetUseBlocking ? t('pdf.yes') : '—',
            ],
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('detail.inspectionsTitle')}>
        <DocumentRegister
          none={none}
          columns={[t('pdf.date'), t('pdf.result'), t('pdf.inspector'), t('columns.nextDue')]}
          rows={inspections.map((inspection) => ({
            id: inspection.id,
            cells: [
              date(inspection.inspectedAt),
              t(`assets:result.${inspection.result}`),
              <InspectorLine key={inspection.id} inspection={inspection} nameOf={nameOf} />,
              date(inspection.nextDueAt),
            ],
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('detail.findingsTitle')}>
        <DocumentRegister
          none={none}
          columns={[t('pdf.date'), t('pdf.severity'), t('columns.status'), t('pdf.description')]}
          rows={findings.map((finding) => ({
            id: finding.id,
            cells: [
              date(finding.createdAt),
              t(`assets:severity.${finding.severity}`),
              <JoinedTexts
                key="status"
                between=" · "
                parts={[
                  t(`assets:findingStatus.${finding.status}`),
                  finding.closedAt &&
                    entered({ by: nameOf(finding.closedBy), at: finding.closedAt, on: null }),
                ]}
              />,
              <JoinedTexts key="found" between=" — " parts={[finding.description, finding.notes]} />,
            ],
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('capa.title')}>
        <DocumentRegister
          none={none}
          columns={[t('detail.capaTitle'), t('columns.status'), t('detail.assignTo'), t('detail.dueDate')]}
          rows={findings
            .flatMap(({ actions }) => actions)
            .map(({ id, title, assignedUserId, dueDate, ...state }) => ({
              id,
              cells: [
                title,
                t(`assets:capaStatus.${outcomeOf(state)}`),
                nameOf(assignedUserId),
                date(dueDate),
              ],
            }))}
        />
      </DocumentSection>
      <DocumentSection title={t('pdf.documentsTitle')}>
        <DocumentRegister
          none={none}
          columns={[t('pdf.documentKind'), t('pdf.documentTitle'), t('pdf.date')]}
          rows={ownDocuments.map(({ id, documentKind, title, createdAt }) => ({
            id,
            cells: [documentKind ? t(`documentKind.${documentKind}`) : '—', title ?? '—', date(createdAt)],
          }))}
        />
      </DocumentSection>
      <p className={styles.small}>{t('pdf.statusDisclaimer')}</p>
    </article>
  )
}
