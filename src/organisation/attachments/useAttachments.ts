import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { isUnheard } from '@/core/isUnheard'
import { withPatience } from '@/core/patience'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { type AttachmentEntity, attachmentsRepository, type NewAttachment } from '../attachmentsRepository'

/**
 * What has not arrived yet, by its sender and its record: also while another one is open. A phone keeps no photo that was
 * taken for a page, and what it shows may be gone by now.
 */
const unsent = new Map<string, File[]>()

/** What is being sent, by the same. */
const underWay = new Map<string, Promise<unknown>>()

const ANSWER_MS = 60_000
/** What the slowest network that is worth waiting for carries: 40 kbit/s. */
const BYTES_PER_MS = 5

window.addEventListener('beforeunload', (event) => {
  if ([...unsent.values()].some((files) => files.length > 0)) event.preventDefault()
})

export interface RecordFiles {
  entity: AttachmentEntity
  entityId: string
  /** What people call the record: its files' titles begin with it. */
  prefix?: string
  onChanged?: () => unknown
}

/** A record's files, and what can be done with them. */
export function useAttachments({ entity, entityId, prefix, onChanged }: RecordFiles) {
  const { t } = useTranslation('common')
  const { id: sender, organizationId = '' } = useAuth().profile ?? {}
  const place = `${sender} ${entityId}`
  const { value, reload } = useLoaded(() => attachmentsRepository.list(entity, entityId), [entity, entityId])
  const { run, busy, error } = useAction()
  const [failedFile, setFailedFile] = useState('')
  const failed = t('attachments.error')

  const waiting = () => unsent.get(place) ?? []
  const refresh = () => Promise.all([reload(), onChanged?.()])

  // The card that sends them was closed, and this is the next one.
  useEffect(() => void underWay.get(place)?.then(reload), [place, reload])

  const add = (attachment: Pick<NewAttachment, 'title' | 'file' | 'link' | 'prefix'>) =>
    attachmentsRepository.add({ organizationId, entity, entityId, ...attachment })

  /** One after the other. A file that fails is named and stops none of the others. */
  async function uploadEach(files: File[]) {
    let result: ServiceResult<unknown> = ok()
    unsent.set(place, files)
    for (const file of files) {
      // The record was opened twice, and the other one has sent it.
      if (!waiting().includes(file)) continue
      const title = prefix ? `${prefix} - ${file.name}` : file.name
      const added = await add({ title, file, prefix })
      if (!(await isUnheard(added, sender)))
        unsent.set(
          place,
          waiting().filter((one) => one !== file),
        )
      if (added.success) continue
      result = added
      setFailedFile(file.name)
    }
    await refresh()
    return result
  }

  function upload(files: File[]) {
    const all = [...waiting(), ...files]
    const sending = uploadEach(all)
    // A request can hang for ever. Then the files are offered again.
    const patience = all.reduce((time, { size }) => time + size / BYTES_PER_MS, ANSWER_MS)
    const awaited = withPatience(sending, patience).finally(() => {
      if (underWay.get(place) === awaited) underWay.delete(place)
    })
    underWay.set(place, awaited)
    return sending
  }

  async function removeItem(id: string) {
    const removed = await attachmentsRepository.remove(id)
    await refresh()
    return removed
  }

  function act(key: string, operation: () => Promise<ServiceResult<unknown>>) {
    setFailedFile('')
    return run(key, operation, { failed })
  }

  return {
    items: value ?? [],
    busy,
    error,
    failedFile,
    /** The names of files that wait for the network, or are on their way. They are sent with the next ones, or alone. */
    unsent: busy === 'upload' ? [] : waiting().map(({ name }) => name),
    isSending: underWay.has(place),
    upload: (files: File[]) => act('upload', () => upload(files)),
    remove: (id: string) => act(id, () => removeItem(id)),
    /** Answers whether it was added. */
    addLink: async (link: string, title: string) => {
      const isAdded = await act('link', () => add({ title, link }))
      if (isAdded) await refresh()
      return isAdded
    },
  }
}
