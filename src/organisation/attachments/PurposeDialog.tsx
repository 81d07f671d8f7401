/*
 * Shows a dialog that asks for a purpose and a note before something sensitive is opened. It keeps
 * no state of its own: both values live in the caller's form, where the caller can read them when
 * onOpen runs. Opening needs a purpose, while the note may stay empty.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Modal } from '@/ui/Modal'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { useFields } from '@/ui/useFields'

/**
 * Offered in this order after a blank option. Each value is also the last part of its label's key,
 * so a new one needs a text under sensitive.purposes.
 */
export const SENSITIVE_ACCESS_PURPOSES = [
  'OPERATIONAL_REVIEW',
  'AUDIT',
  'INVESTIGATION',
  'LEGAL',
  'DATA_SUBJECT_REQUEST',
] as const

interface PurposeDialogProps {
  isOpen: boolean
  isOpening: boolean
  /**
   * Must hold both fields under these names, as the inputs are bound by name. An empty
   * accessPurpose selects the dash and keeps the open button disabled.
   */
  form: ReturnType<typeof useFields<{ accessPurpose: string; accessNote: string }>>
  onOpen: () => unknown
  onClose: () => void
}

/** Asks why somebody opens what is sensitive. */
export function PurposeDialog({ isOpen, isOpening, form, onOpen, onClose }: PurposeDialogProps) {
  const { t } = useTranslation('common')
  return (
    <Modal
      isOpen={isOpen}
      title={t('sensitive.title')}
      onClose={onClose}
      footer={
        <>
          <Button loading={isOpening} disabled={!form.values.accessPurpose} onClick={onOpen}>
            {t('sensitive.open')}
          </Button>
          <Button variant="ghost" onClick={onClose}>
            {t('cancel')}
          </Button>
        </>
      }
    >
      <p>{t('sensitive.hint')}</p>
      <SelectField
        {...form.field('accessPurpose')}
        label={t('sensitive.purpose')}
        options={[
          { value: '', label: '—' },
          ...SENSITIVE_ACCESS_PURPOSES.map((value) => ({ value, label: t(`sensitive.purposes.${value}`) })),
        ]}
      />
      <TextField {...form.field('accessNote')} label={t('sensitive.note')} />
    </Modal>
  )
}
