import { backendService } from '@/core/backendService'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'
import { attachmentObjectPath } from './objectPath'

/** What is listed among a record's files. */
export interface Attached {
  /** By which the backend knows a repeat. */
  id: string
  entity: string
  entityId: string
  /** Where the file is stored, or a link's address. */
  path: string
  title: string
  fileKind: 'PHOTO' | 'DOCUMENT' | 'LINK'
  category?: string
}

export interface NewFile extends Omit<Attached, 'path' | 'fileKind'> {
  organizationId: string
  /** What people call the record. */
  prefix?: string
  file: File
}

/** How a file will be listed that is to be stored under its record. */
export const attachedFile = ({ file, organizationId, prefix, ...listed }: NewFile): Attached => ({
  ...listed,
  path: attachmentObjectPath({ ...listed, organizationId, prefix, fileName: file.name }),
  fileKind: file.type.startsWith('image/') ? 'PHOTO' : 'DOCUMENT',
})

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

export const attach = ({ id, entity, entityId, path, title, fileKind, category }: Attached) =>
  backend.call('attach_norva_site_safety_file', {
    p_entity_type: entity,
    p_entity_id: entityId,
    p_path: path,
    p_title: title,
    p_file_kind: fileKind,
    p_category: category ?? null,
    p_capture_id: id,
  })

/** Stores a record's file, from a page and from the device's queue alike. */
export const attachFile = (file: Blob, attached: Attached) =>
  storeEvidenceFile(attached.path, file, () => attach(attached))
