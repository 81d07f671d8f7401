/*
 * Offers a lifecycle status and a reason, and sends both to assetService together with the status
 * that the page has read. The save runs through the page's shared action under the key
 * 'lifecycle', which is also how the button knows that it is busy.
 */
import { useTranslation } from 'react-i18next'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useChanges } from '@/ui/useChanges'
import { LIFECYCLE_STATUSES, type LifecycleStatus } from '../assetRecords'
import { assetService } from '../assetService'
import type { AssetCardProps } from './LoadedAsset'

/** Takes an asset out of service, or brings it back. */
export function LifecycleForm({ file: { asset }, action, reload }: AssetCardProps) {
  const { t } = useTranslation(['assetPages', 'assets'])
  const { values, field, forget } = useChanges({ lifecycle: asset.lifecycleStatus as string, reason: '' })
  // The last argument is the status as it was read, not the one picked: from UNDER_MAINTENANCE to
  // IN_SERVICE, the call gets both. The server can then refuse when someone else has changed it in
  // between, and reread brings in what they set.
  const handleSave = () =>
    action.run(
      'lifecycle',
      () =>
        assetService.setLifecycleStatus(
          asset.id,
          values.lifecycle as LifecycleStatus,
          values.reason,
          asset.lifecycleStatus,
        ),
      {
        failed: t('actionError'),
        // The new status has to be in the file before the entries are dropped, or the select would
        // go back to the old one meanwhile.
        done: async () => {
          await reload()
          forget()
        },
        reread: reload,
      },
    )
  // A reason alone does not make the form savable: only a status other than the asset's does.
  return (
    <FormGrid columns={3} alignItems="end">
      <SelectField
        {...field('lifecycle')}
        label={t('detail.lifecycle')}
        options={LIFECYCLE_STATUSES.map((status) => ({ value: status, label: t(`assets:status.${status}`) }))}
      />
      <TextField {...field('reason')} label={t('detail.reason')} />
      <ButtonRow>
        <SaveButton
          variant="ghost"
          isChanged={values.lifecycle !== asset.lifecycleStatus}
          disabled={values.lifecycle === asset.lifecycleStatus}
          loading={action.busy === 'lifecycle'}
          onClick={handleSave}
        >
          {t('detail.saveLifecycle')}
        </SaveButton>
      </ButtonRow>
    </FormGrid>
  )
}
