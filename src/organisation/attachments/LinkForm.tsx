/*
 * Asks for a web address and a title, and hands both to onSave without spaces around them. The
 * button stays disabled until the address begins with http or https and has no space inside. What
 * was typed stays in the form's state until the parent takes the form away.
 */
import { useId, useState, type FormEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'

interface LinkFormProps {
  isSaving: boolean
  onSave: (link: string, title: string) => unknown
}

export function LinkForm({ isSaving, onSave }: LinkFormProps) {
  const { t } = useTranslation('common')
  // A page may show the files of several records.
  const id = useId()
  const [title, setTitle] = useState('')
  const [address, setAddress] = useState('')
  // Both the button's check and the save use the trimmed address, so spaces pasted around it do no
  // harm.
  const link = address.trim()

  function handleSubmit(event: FormEvent) {
    event.preventDefault()
    // A title of nothing but spaces trims to an empty one, and the address then serves as the
    // title.
    onSave(link, title.trim() || link)
  }

  return (
    <form onSubmit={handleSubmit}>
      <FormGrid columns={3} gap="sm" alignItems="end">
        <TextField
          name={`${id}title`}
          label={t('attachments.linkTitle')}
          value={title}
          onChange={(event) => setTitle(event.target.value)}
        />
        <TextField
          name={`${id}address`}
          label={t('attachments.linkUrl')}
          placeholder="https://"
          value={address}
          onChange={(event) => setAddress(event.target.value)}
        />
        <Button type="submit" loading={isSaving} disabled={!/^https?:\/\/\S+$/i.test(link)}>
          {t('attachments.addLink')}
        </Button>
      </FormGrid>
    </form>
  )
}
