/*
 * Puts a file picker, a camera picker and a button for links in one row, and passes what they give
 * to upload and addLink. The link form unfolds below the row and is removed again once its link
 * was added. The busy key tells which control is at work.
 */
import { Camera, Link, Upload } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FILE_TYPES, FilePicker } from './FilePicker'
import { LinkForm } from './LinkForm'
import type { useAttachments } from './useAttachments'

/**
 * Taken from the hook's own result, so its signatures and these props cannot drift apart.
 */
type Adding = Pick<ReturnType<typeof useAttachments>, 'busy' | 'upload' | 'addLink'>

/** The three ways to add to a record. */
export function AttachmentControls({ busy, upload, addLink }: Adding) {
  const { t } = useTranslation('common')
  const [isLinking, setLinking] = useState(false)

  async function handleLink(link: string, title: string) {
    // When the link was not added the form stays mounted, and with it the typed title and address,
    // which live in its state.
    if (await addLink(link, title)) setLinking(false)
  }

  return (
    <>
      <ButtonRow>
        <FilePicker accept={FILE_TYPES} loading={busy === 'upload'} onPick={upload}>
          <Upload size={14} aria-hidden />
          {t('attachments.file')}
        </FilePicker>
        <FilePicker accept="image/*" takesPhoto disabled={busy !== null} onPick={upload}>
          <Camera size={14} aria-hidden />
          {t('attachments.photo')}
        </FilePicker>
        <Button size="sm" variant="ghost" aria-expanded={isLinking} onClick={() => setLinking(!isLinking)}>
          <Link size={14} aria-hidden />
          {t('attachments.link')}
        </Button>
      </ButtonRow>
      {isLinking && <LinkForm isSaving={busy === 'link'} onSave={handleLink} />}
    </>
  )
}
