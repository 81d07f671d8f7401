import { Trash2 } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { beforeOpened } from '@/core/fetchedParts'
import { Button } from '@/ui/Button'
import type { Deletion } from './governance/ConfirmDeletion'

const ConfirmDeletion = beforeOpened(
  async () => (await import('./governance/ConfirmDeletion')).ConfirmDeletion,
)

/** Deletes a record in two steps. */
export function DeleteRecordButton(deletion: Deletion) {
  const { t } = useTranslation()
  const [isConfirming, setConfirming] = useState(false)
  const [reason, setReason] = useState('')
  if (isConfirming) {
    return (
      <ConfirmDeletion
        {...deletion}
        reason={reason}
        onChange={setReason}
        onCancel={() => setConfirming(false)}
      />
    )
  }
  return (
    <Button variant="ghost" size="sm" onClick={() => setConfirming(true)}>
      <Trash2 size={14} aria-hidden />
      {t('delete')}
    </Button>
  )
}
