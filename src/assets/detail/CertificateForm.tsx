import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { useFields } from '@/ui/useFields'
import { assetService } from '../assetService'
import type { AssetCardProps } from './LoadedAsset'

const NOTHING = {
  certificateType: '',
  certificateNumber: '',
  issuedBy: '',
  issuedAt: '',
  expiresAt: '',
}

export function CertificateForm({ file, action, reload, onClose }: AssetCardProps & { onClose: () => void }) {
  const { t } = useTranslation('assetPages')
  const { values, field } = useFields(NOTHING)
  const [hasExpiry, setExpiry] = useState(true)
  const [isAssetUseBlocking, setBlocking] = useState(false)
  const certificateType = values.certificateType.trim()
  return (
    <EditorForm
      action={action}
      subject="certificate"
      isComplete={certificateType !== '' && (!hasExpiry || values.expiresAt !== '')}
      saveLabel={t('detail.addCertificate')}
      save={() =>
        assetService.addCertificate(file.asset.id, {
          ...values,
          certificateType,
          hasExpiry,
          isAssetUseBlocking,
        })
      }
      failed={t('actionError')}
      onSaved={reload}
      onClose={onClose}
    >
      <FormGrid>
        <TextField {...field('certificateType')} label={t('detail.certType')} required />
        <TextField {...field('certificateNumber')} label={t('detail.certNumber')} />
        <TextField {...field('issuedBy')} label={t('detail.issuedBy')} />
        <TextField {...field('issuedAt')} type="date" label={t('detail.issuedAt')} />
        {hasExpiry && (
          <TextField {...field('expiresAt')} type="date" label={t('detail.expiresAt')} required />
        )}
      </FormGrid>
      <TickField name="hasExpiry" label={t('detail.hasExpiry')} isTicked={hasExpiry} onChange={setExpiry} />
      <TickField
        name="blocking"
        label={t('detail.blockingCertificateLabel')}
        isTicked={isAssetUseBlocking}
        onChange={setBlocking}
      />
    </EditorForm>
  )
}
