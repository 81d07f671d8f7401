/*
 * Keeps an asset's papers, with files going through the storage helper and their records through
 * the backend. An upload gets its id from sendOnce, builds the path from it, and gives
 * storeEvidenceFile both the file and the call that records it. That same path later comes back as
 * filePath in the list and is what openUrl takes.
 */
import { backendService } from '@/core/backendService'
import { sendOnce } from '@/core/sendOnce'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'
import { attachmentsRepository } from '@/organisation/attachmentsRepository'
import type { AssetDocument, AssetDocumentPackage, DocumentKind } from './assetRecords'

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

interface NewDocument {
  organizationId: string
  assetId: string
  file: Blob
  fileName: string
  documentKind: DocumentKind
  title: string
  /**
   * Left out for a paper that belongs to no inspection; it is then sent as null.
   */
  relatedInspectionId?: string
}

/** The documents and photographs of an asset, and what its label shows of them. */
class AssetPapersService {
  /** Newest first. */
  listDocuments(assetId: string) {
    // The select renames columns to the fields of AssetDocument. The type argument checks nothing
    // at run time, so a new field has to be added in both places.
    return backend.list<AssetDocument>((client) =>
      client
        .from('safety_evidence')
        .select(
          `id, documentKind:document_kind, title, filePath:file_url, createdAt:created_at,
           relatedInspectionId:related_inspection_id, relatedFindingId:related_finding_id,
           isPublicViaQr:is_public_via_qr`,
        )
        .eq('entity_type', 'EQUIPMENT')
        .eq('entity_id', assetId)
        .order('created_at', { ascending: false }),
    )
  }

  /**
   * Nothing in uploadAs is random, so the same id and document lead to the same path again.
   */
  upload(document: NewDocument) {
    return sendOnce('asset document', document, (id) => this.uploadAs(id, document))
  }

  /** The backend knows a paper that it has by its path, which begins with this id. */
  uploadAs(id: string, { organizationId, assetId, file, fileName, ...document }: NewDocument) {
    // Each run of characters other than Latin letters, digits, underscore, dot and hyphen becomes
    // one underscore: "Crane cert (2).pdf" ends as "Crane_cert_2_.pdf". A slash is replaced too,
    // so a file name cannot add a folder. Names in Arabic script may shrink to the same "_.pdf";
    // the id in front keeps them apart.
    const path = `${organizationId}/EQUIPMENT/${assetId}/${id}-${fileName.replace(/[^\w.-]+/g, '_')}`
    return storeEvidenceFile(path, file, () =>
      backend.call<{ documentId: string }>('record_norva_site_safety_asset_document', {
        p_equipment_id: assetId,
        p_file_path: path,
        p_document_kind: document.documentKind,
        p_title: document.title,
        p_related_inspection_id: document.relatedInspectionId ?? null,
      }),
    )
  }

  /**
   * A list loaded earlier keeps its old isPublicViaQr until listDocuments is asked again.
   */
  setPublic(documentId: string, isPublic: boolean) {
    return backend.act('set_norva_site_safety_document_public_access', {
      p_document_id: documentId,
      p_is_public: isPublic,
    })
  }

  /** An address that works for a few minutes. */
  openUrl(path: string) {
    return attachmentsRepository.openUrl(path, 'DOCUMENT')
  }

  getDocumentPackage(token: string) {
    return backend.call<AssetDocumentPackage>('get_norva_site_safety_asset_document_package', {
      p_token: token,
    })
  }
}

export const assetPapersService = new AssetPapersService()
