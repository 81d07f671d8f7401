/** A name that every storage accepts, and that still says what the file is. */
export const sanitizeFileName = (name: string) => name.replace(/[^A-Za-z0-9.-]+/g, '_').slice(-80) || 'file'

interface StoredFile {
  organizationId: string
  entity: string
  entityId: string
  fileName: string
  /** What people call the record, such as a permit's number. */
  prefix?: string
  /** By which its name is unlike all others; the same for each attempt to store it. */
  id?: string
}

/** Where a record's file is stored: in the record's own folder, under a name that no other file has. */
export function attachmentObjectPath({
  organizationId,
  entity,
  entityId,
  fileName,
  prefix,
  id = crypto.randomUUID(),
}: StoredFile) {
  const day = new Date().toISOString().slice(0, 10)
  const parts = [day, id.slice(0, 8), sanitizeFileName(fileName)]
  if (prefix) parts.unshift(sanitizeFileName(prefix))
  return [organizationId, entity, entityId, parts.join('-')].join('/')
}
