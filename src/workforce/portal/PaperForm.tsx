/*
 * Draws the form for one paper and its file, and leaves the sending to the parent. The text fields
 * and the file are held in separate state and meet when the button is pressed. The parent's
 * promise tells whether the sending succeeded: on true the form asks to be closed, on false it
 * stays open with its contents for another try.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { SelectOption } from '@/ui/SelectField'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FileInput } from '@/ui/FileInput'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { closeSent } from './closeSent'

interface PaperFormProps {
  /** Which of the page's forms it is. */
  name: string
  kinds: SelectOption[]
  /**
   * Has to be the value of one of the kinds, since the select starts on it.
   */
  firstKind: string
  /**
   * Without an issuer label the issuer field is not drawn, though its empty value stays among the
   * fields handed to onSend.
   */
  labels: { kind: string; name: string; issuer?: string }
  isSending: boolean
  onSend: (fields: Record<string, string>, file: File) => Promise<boolean>
  onClose: () => void
}

/**
 * Dates left blank are empty strings here, not null, and reach onSend in that form.
 */
const NOTHING_YET = { kind: '', name: '', issuer: '', referenceNumber: '', issuedAt: '', expiresAt: '' }

/** A paper with its file: a document of the company, or a worker's certificate. */
export function PaperForm({ name, kinds, firstKind, labels, isSending, onSend, onClose }: PaperFormProps) {
  const { t } = useTranslation(['portal', 'common'])
  const [file, setFile] = useState<File | null>(null)
  const { values, field } = useFields({ ...NOTHING_YET, kind: firstKind }, `${name}-`)
  // The element passed in is the button row around the pressed button. It is read from the event
  // before anything is awaited, because React resets currentTarget once the handler has returned.
  const handleSend = async (sending: Element) => {
    // The button is disabled without a file, but the state's type still allows null, so the check
    // is needed before onSend.
    if (file && (await onSend(values, file))) closeSent(sending, onClose)
  }
  return (
    <>
      <FormGrid columns={3}>
        <SelectField {...field('kind')} label={labels.kind} options={kinds} />
        <TextField {...field('name')} label={labels.name} required />
        {labels.issuer && <TextField {...field('issuer')} label={labels.issuer} />}
        <TextField {...field('referenceNumber')} label={t('number')} />
        <TextField {...field('issuedAt')} type="date" label={t('issued')} />
        <TextField {...field('expiresAt')} type="date" label={t('expires')} />
      </FormGrid>
      <FileInput
        name={`${name}-file`}
        label={t('file')}
        accept="application/pdf,image/*"
        allowCamera
        value={file}
        onChange={setFile}
      />
      <ButtonRow>
        <Button
          sends
          disabled={!values.name.trim() || !file}
          loading={isSending}
          onClick={({ currentTarget }) => handleSend(currentTarget.parentElement!)}
        >
          {t('submit')}
        </Button>
        <Button variant="ghost" onClick={onClose}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </>
  )
}
