import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { isUnderWay, sendFiles, type SentFiles } from '@/offline/offlineQueue'
import { useWaitingFiles } from '@/offline/useWaiting'
import { type AttachmentEntity, attachmentsRepository } from '../attachmentsRepository'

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
  const { organizationId = '' } = useAuth().profile ?? {}
  const { value, reload } = useLoaded(() => attachmentsRepository.list(entity, entityId), [entity, entityId])
  const waiting = useWaitingFiles(entityId)
  const waitingBefore = useRef(0)
  const { run, busy, error } = useAction()
  const [refused, setRefused] = useState<SentFiles['refused']>([])
  const failed = t('attachments.error')

  const refresh = () => Promise.all([reload(), onChanged?.()])

  // They have arrived by themselves.
  useEffect(() => {
    if (waiting.length < waitingBefore.current) void reload()
    waitingBefore.current = waiting.length
  }, [waiting.length, reload])

  /** A file that is refused is named and stops none of the others. */
  async function upload(files: File[]) {
    const sent = await sendFiles(
      entityId,
      files.map((file) => {
        const title = prefix ? `${prefix} - ${file.name}` : file.name
        return { id: crypto.randomUUID(), organizationId, entity, entityId, prefix, title, file }
      }),
    )
    if (sent.synced) await refresh()
    setRefused(sent.refused)
    return sent.refused.length > 0 ? fail(sent.refused[0]!.error ?? '') : ok()
  }

  async function removeItem(id: string) {
    const removed = await attachmentsRepository.remove(id)
    await refresh()
    return removed
  }

  function act(key: string, operation: () => Promise<ServiceResult<unknown>>) {
    setRefused([])
    return run(key, operation, { failed })
  }

  return {
    items: value ?? [],
    busy,
    error,
    /** Files that were not taken, each with the reason. */
    refused,
    /** The names of files that wait for the network, or are on their way. They are sent with the next ones, or alone. */
    unsent: busy === 'upload' ? [] : waiting.map(({ fileName }) => fileName),
    isSending: waiting.some(isUnderWay),
    upload: (files: File[]) => act('upload', () => upload(files)),
    remove: (id: string) => act(id, () => removeItem(id)),
    /** Answers whether it was added. */
    addLink: async (link: string, title: string) => {
      const isAdded = await act('link', () =>
        attachmentsRepository.add({ organizationId, entity, entityId, title, link }),
      )
      if (isAdded) await refresh()
      return isAdded
    },
  }
}
