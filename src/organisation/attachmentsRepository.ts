import { backendService, listOf, nothing } from '@/core/backendService'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { sendOnce } from '@/core/sendOnce'
import { attach, attachedFile, attachFile } from '@/offline/attachFile'

export { attachmentObjectPath, sanitizeFileName } from '@/offline/objectPath'

/** What files are attached to. */
export const ATTACHMENT_ENTITY_TYPES = [
  'TASK',
  'CHEMICAL',
  'CORRECTIVE_ACTION',
  'EMERGENCY_PLAN',
  'EMERGENCY_DRILL',
  'INCIDENT',
  'LIFT_PLAN',
  'MEDICAL_EXAM',
  'MOC',
  'OBSERVATION',
  'PERMIT',
  'COMMITTEE_MEETING',
  'COMPLIANCE',
  'SHIFT_INSPECTION',
  'TOOLBOX_TALK',
  'WORKER',
  // Each item of the media centre has a new id of its own.
  'MEDIA',
] as const

export type AttachmentEntity = (typeof ATTACHMENT_ENTITY_TYPES)[number]
export type AttachmentFileKind = 'PHOTO' | 'DOCUMENT' | 'LINK'

export interface AttachmentItem {
  id: string
  title: string
  /** Where the file is stored, or a link's address. */
  path: string
  fileKind: AttachmentFileKind
  capturedBy: string | null
  capturedByName: string | null
  capturedAt: string
  /** Some files are part of their record for good. */
  removable: boolean
}

/** A file of any record, as the list of all files shows it. */
export interface LibraryFile {
  id: string
  /** The kind of record that it belongs to. */
  family: string
  group: string | null
  groupAr?: string | null
  record: string | null
  recordAr: string | null
  recordId: string | null
  title: string
  path: string | null
  url?: string | null
  fileKind: AttachmentFileKind
  bucket: string
  by: string | null
  /** The account that added it to a record. */
  capturedBy?: string | null
  at: string
}

export interface NewAttachment {
  organizationId: string
  entity: AttachmentEntity
  /** None for an item of the media centre, which is its own record. */
  entityId?: string
  title: string
  file?: File | null
  /** An address, in place of a file. */
  link?: string
  prefix?: string
  category?: string
}

/** How long an opened file's address works. */
export const SIGNED_LINK_SECONDS = 300

const EVIDENCE = 'task-evidence'

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class AttachmentsRepository {
  list(entity: AttachmentEntity, entityId: string) {
    return backend.call(
      'list_norva_site_safety_attachments',
      { p_entity_type: entity, p_entity_id: entityId },
      { gives: listOf<AttachmentItem> },
    )
  }

  add(attachment: NewAttachment) {
    // Several photos may fail at once.
    const name = ['attachment', attachment.file?.name, attachment.file?.lastModified].join(' ')
    return sendOnce(name, attachment, async (id): Promise<ServiceResult<unknown>> => {
      const request = { entityId: id, ...attachment }
      const { file, link } = request
      if (link) return attach({ ...request, id, path: link.trim(), fileKind: 'LINK' })
      if (!file) return fail('Choose a file.')
      return attachFile(file, attachedFile({ ...request, id, file }))
    })
  }

  async remove(id: string): Promise<ServiceResult> {
    const removed = await backend.call<{ path?: string } | null>('delete_norva_site_safety_attachment', {
      p_evidence_id: id,
    })
    if (!removed.success) return removed
    const path = removed.data?.path
    if (path) await this.removeStored([path])
    return ok()
  }

  /** Removes files that no record has any longer. Should that fail, they open to nobody else. */
  async removeStored(paths: string[]): Promise<void> {
    if (paths.length)
      await backend.ask(({ storage }) => storage.from(EVIDENCE).remove(paths), { gives: nothing })
  }

  /** The address under which a file opens for a short while; a link opens as it is. */
  async openUrl(path: string, kind: AttachmentFileKind, bucket = EVIDENCE): Promise<ServiceResult<string>> {
    if (kind === 'LINK' || /^https?:\/\//i.test(path)) return ok(path)
    return backend.ask(({ storage }) => storage.from(bucket).createSignedUrl(path, SIGNED_LINK_SECONDS), {
      gives: ({ signedUrl }: { signedUrl: string }) => signedUrl,
    })
  }

  /** The same for several stored files at once, by their paths. One that is not there has none. */
  async openUrls(paths: string[]): Promise<ServiceResult<Record<string, string>>> {
    if (!paths.length) return ok({})
    return backend.ask(({ storage }) => storage.from(EVIDENCE).createSignedUrls(paths, SIGNED_LINK_SECONDS), {
      gives: (signed: { path: string | null; signedUrl: string }[]) =>
        Object.fromEntries(
          signed.flatMap(({ path, signedUrl }) => (path && signedUrl ? [[path, signedUrl]] : [])),
        ),
    })
  }

  library() {
    return backend.call('list_norva_site_safety_library_files', {}, { gives: listOf<LibraryFile> })
  }
}

export const attachmentsRepository = new AttachmentsRepository()
