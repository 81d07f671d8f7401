/*
 * Uploads a file to an asset, with a kind and a title set beside it. The file sits in a state of
 * its own and the two other fields in useFields; handleUpload puts them together with the asset's
 * id and runs the upload through the action that the card was given. The done step empties the
 * form for the next file and reloads the asset.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { Button } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { assetPapersService } from '../assetPapersService'
import { type DocumentKind, UPLOADABLE_DOCUMENT_KINDS } from '../assetRecords'
import type { AssetCardProps } from './LoadedAsset'

/** Adds a paper that somebody has as a file. */
export function DocumentUpload({ file: { asset }, action, reload }: AssetCardProps) {
  const { t } = useTranslation('assetPages')
  const { profile } = useAuth()
  const [chosen, setChosen] = useState<File | null>(null)
  // The first uploadable kind is chosen from the start, so the field needs no blank option.
  const { values, field, change } = useFields({
    documentKind: UPLOADABLE_DOCUMENT_KINDS[0] as string,
    documentTitle: '',
  })

  // Does nothing without a file. A title made of spaces trims to an empty string, so scan.pdf is
  // then filed under its own name.
  const handleUpload = () =>
    chosen &&
    action.run(
      'upload',
      () =>
        assetPapersService.upload({
          organizationId: profile?.organizationId ?? '',
          assetId: asset.id,
          file: chosen,
          fileName: chosen.name,
          documentKind: values.documentKind as DocumentKind,
          title: values.documentTitle.trim() || chosen.name,
        }),
      {
        failed: t('actionError'),
        // The kind is kept, so several papers of one kind can follow each other. The result of
        // reload is returned to the action rather than dropped.
        done: () => {
          setChosen(null)
          change({ documentTitle: '' })
          return reload()
        },
      },
    )

  return (
    <>
      <FormGrid columns={3}>
        <SelectField
          {...field('documentKind')}
          label={t('documents.kind')}
          options={UPLOADABLE_DOCUMENT_KINDS.map((kind) => ({
            value: kind,
            label: t(`documentKind.${kind}`),
          }))}
        />
        <TextField {...field('documentTitle')} label={t('pdf.documentTitle')} />
        <FileInput
          name="documentFile"
          label={t('documents.file')}
          value={chosen}
          accept="application/pdf,image/png,image/jpeg,image/webp"
          onChange={setChosen}
        />
      </FormGrid>
      <div>
        <Button variant="ghost" disabled={!chosen} loading={action.busy === 'upload'} onClick={handleUpload}>
          {t('documents.upload')}
        </Button>
      </div>
    </>
  )
}
