import { useCallback, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { backendService } from '@/core/backendService'
import { openWhenReady } from '@/core/openWhenReady'
import { useFields } from '@/ui/useFields'
import { PurposeDialog } from './attachments/PurposeDialog'
import { attachmentsRepository } from './attachmentsRepository'

/** What the log of sensitive access tells apart. */
export const SENSITIVE_KINDS = [
  'SIGNATURE',
  'MEDICAL',
  'IDENTITY_DOCUMENT',
  'WORKER_REPORT_IDENTITY',
] as const

interface SensitiveFile {
  kind: (typeof SENSITIVE_KINDS)[number]
  path: string
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

const NOT_STATED = { accessPurpose: '', accessNote: '' }

/**
 * Opens signatures, health records and the like: only after somebody has said why, and only once that is on record.
 * The page places `modal`, and shows what `onError` is told: why a file did not open, and '' when somebody tries again.
 */
export function useSensitiveOpener(onError: (text: string) => void) {
  const { t } = useTranslation('common')
  const [file, setFile] = useState<SensitiveFile | null>(null)
  const [isOpening, setOpening] = useState(false)
  const form = useFields(NOT_STATED)

  const open = useCallback((kind: SensitiveFile['kind'], path: string) => setFile({ kind, path }), [])

  const log = ({ kind, path }: SensitiveFile) =>
    backend.act('log_norva_site_safety_sensitive_access', {
      p_kind: kind,
      p_ref: path,
      p_purpose: form.values.accessPurpose,
      p_note: form.values.accessNote,
    })

  async function handleOpen({ path, ...rest }: SensitiveFile) {
    setOpening(true)
    onError('')
    let isLogged = false
    const opened = await openWhenReady(async () => {
      const logged = await log({ path, ...rest })
      isLogged = logged.success
      return logged.success ? attachmentsRepository.openUrl(path, 'DOCUMENT') : logged
    })
    setOpening(false)
    if (isLogged) {
      setFile(null)
      form.change(NOT_STATED)
    }
    if (!opened.success) onError(opened.message || t('sensitive.openError'))
  }

  return {
    open,
    modal: (
      <PurposeDialog
        isOpen={file !== null}
        isOpening={isOpening}
        form={form}
        onOpen={() => file && handleOpen(file)}
        onClose={() => setFile(null)}
      />
    ),
  }
}
