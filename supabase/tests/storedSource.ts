import { test as base } from './demonstration.ts'
import { DRAFT } from './draftReference.ts'
import { deviceOf } from './signedInDevice.ts'

const BUCKET = 'reference-library-sources'

/** The demonstration, where the owner adds a source file to a reference: `storeSource('law.pdf', bytes)`. */
export const test = base.extend(
  'storeSource',
  ({ as, server }) =>
    async (name: string, bytes: Uint8Array) => {
      const { referenceId } = await as('owner').call<{ referenceId: string }>(
        'create_norva_site_safety_reference',
        DRAFT,
      )
      const [organization] = await as('owner').read<{ id: string }>('id from organizations')
      const path = `${organization!.id}/${referenceId}/${name}`
      const { storage } = await deviceOf(server, 'owner')
      const { error } = await storage.from(BUCKET).upload(path, bytes, { contentType: 'application/pdf' })
      if (error) throw error
      await as('owner').call('record_norva_site_safety_reference_source_file', {
        p_reference_id: referenceId,
        p_storage_path: path,
        p_file_type: 'application/pdf',
        p_file_size: bytes.length,
        p_checksum_sha256: null,
        p_source_url: null,
      })
      const read = async () => {
        const [file] = await as('viewer').read<{ id: string; text: string | null }>(
          'id, extracted_text as text from safety_reference_source_files where storage_path = $1',
          [path],
        )
        return file!
      }
      return { sourceFileId: (await read()).id, readText: async () => (await read()).text }
    },
)
