import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { useEditor } from '@/core/useEditor'
import { Choice } from '@/ui/Choice'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { attachmentsRepository } from '../attachmentsRepository'
import { FILE_TYPES, FilePicker } from '../attachments/FilePicker'

const KINDS = ['FILE', 'PHOTO', 'LINK'] as const
type Kind = (typeof KINDS)[number]

/** Stands for a category that does not exist yet. */
const NEW = '+'

const isWebAddress = (text: string) => /^https?:\/\/\S+$/i.test(text)

interface MediaFormProps extends EditorManner {
  organizationId: string
  categories: string[]
}

/** Adds photos, files or a link to the organisation's shelf. */
export function MediaForm({ organizationId, categories, ...manner }: MediaFormProps) {
  const { t } = useTranslation(['media', 'common'])
  const [kind, setKind] = useState<Kind>('FILE')
  const [files, setFiles] = useState<File[]>([])
  const editor = useEditor('media', null, { Title: '', Cat: '', NewCat: '', Url: '' }, 'm')
  const { values, field } = editor
  const title = values.Title.trim()
  const link = values.Url.trim()
  const category = (values.Cat === NEW ? values.NewCat : values.Cat).trim()

  const add = (item: { title: string; link?: string; file?: File }) =>
    attachmentsRepository.add({
      organizationId,
      entity: 'MEDIA',
      category: category || undefined,
      prefix: category || undefined,
      ...item,
    })

  /** One after the other. Those that fail stay chosen, and stop none of the others. */
  async function saveFiles() {
    let result: ServiceResult<unknown> = ok()
    const left = []
    for (const file of files) {
      const added = await add({ title: (files.length === 1 && title) || file.name, file })
      if (added.success) continue
      result = added
      left.push(file)
    }
    setFiles(left)
    if (left.length && left.length < files.length) await manner.onSaved(null)
    return result
  }

  return (
    <EditorForm
      {...manner}
      editor={editor}
      outlivesCancel
      isComplete={kind === 'LINK' ? isWebAddress(link) : files.length > 0}
      save={() => (kind === 'LINK' ? add({ title: title || link, link }) : saveFiles())}
      failed={t('saveError')}
    >
      <Choice
        label={t('kind')}
        value={kind}
        options={KINDS.map((value) => ({ value, label: t(`kinds.${value}`), tone: 'neutral' }))}
        onChange={(chosen) => {
          setKind(chosen)
          setFiles([])
        }}
      />
      {kind === 'LINK' ? (
        <TextField {...field('Url')} type="url" label={t('link')} placeholder="https://" required />
      ) : (
        <FormField label={t(kind === 'PHOTO' ? 'takePhotos' : 'chooseFiles')}>
          <FilePicker
            accept={kind === 'PHOTO' ? 'image/*' : FILE_TYPES}
            takesPhoto={kind === 'PHOTO'}
            // A camera gives one photo at a time.
            onPick={(picked) => setFiles((before) => (kind === 'PHOTO' ? [...before, ...picked] : picked))}
          >
            {t(kind === 'PHOTO' ? 'common:fileInput.takePhotoAction' : 'common:fileInput.chooseAction')}
          </FilePicker>
          {files.length > 0 && <Note>{files.map(({ name }) => name).join(' · ')}</Note>}
        </FormField>
      )}
      <FormGrid>
        <TextField {...field('Title')} label={t('itemTitle')} />
        <SelectField
          {...field('Cat')}
          label={t('category')}
          options={[
            { value: '', label: t('noCategory') },
            ...categories.map((name) => ({ value: name, label: name })),
            { value: NEW, label: t('newCategory') },
          ]}
        />
        {values.Cat === NEW && <TextField {...field('NewCat')} label={t('newCategoryName')} />}
      </FormGrid>
    </EditorForm>
  )
}
