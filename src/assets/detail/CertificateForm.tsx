/*
 * Form for adding a certificate to an asset. The types already on file are offered as suggestions,
 * though a new type can be typed as well. The editor holds all values, the type is trimmed before
 * it is checked and sent, and a successful save reloads the asset.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import { OfferedTexts } from '@/core/OfferedTexts'
import { useEditor } from '@/core/useEditor'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { assetService } from '../assetService'
import type { AssetCardProps } from './LoadedAsset'

/**
 * With hasExpiry ticked from the start, an end date is demanded until the user says that there is
 * none.
 */
const NOTHING = {
  certificateType: '',
  certificateNumber: '',
  issuedBy: '',
  issuedAt: '',
  expiresAt: '',
  hasExpiry: true,
  isAssetUseBlocking: false,
}

export function CertificateForm({ file, action, reload, onClose }: AssetCardProps & { onClose: () => void }) {
  const { t } = useTranslation(['assetPages', 'common'])
  const editor = useEditor(`certificate-${file.asset.id}`, null, NOTHING)
  const { values, field, tick } = editor
  // The trimmed type replaces the typed one on saving, and spaces alone leave the form incomplete.
  const certificateType = values.certificateType.trim()
  // A certificate is renewed by one of the same type.
  const types = new Set(file.certificates?.map((certificate) => certificate.certificateType))
  // Unticking hasExpiry hides the date field but does not clear its value. A date typed before is
  // still passed on, and addCertificate then sends null in its place. If the certificates are
  // absent, the set is empty and nothing is suggested.
  return (
    <EditorForm
      action={action}
      editor={editor}
      isComplete={certificateType !== '' && (!values.hasExpiry || values.expiresAt !== '')}
      saveLabel={t('detail.addCertificate')}
      save={() => assetService.addCertificate(file.asset.id, { ...values, certificateType })}
      failed={t('actionError')}
      onSaved={reload}
      onClose={onClose}
    >
      <FormGrid>
        <TextField
          {...field('certificateType')}
          label={t('detail.certType')}
          required
          list="certificate-types"
        />
        <TextField {...field('certificateNumber')} label={t('detail.certNumber')} />
        <TextField {...field('issuedBy')} label={t('detail.issuedBy')} />
        <TextField {...field('issuedAt')} type="date" label={t('detail.issuedAt')} />
        {values.hasExpiry && (
          <TextField {...field('expiresAt')} type="date" label={t('detail.expiresAt')} required />
        )}
      </FormGrid>
      <OfferedTexts id="certificate-types" texts={[...types]} />
      <TickField {...tick('hasExpiry')} label={t('detail.hasExpiry')} />
      <TickField
        {...tick('isAssetUseBlocking')}
        name="blocking"
        label={t('detail.blockingCertificateLabel')}
      />
      <Note>{t('common:wrongEntry.paper')}</Note>
    </EditorForm>
  )
}
