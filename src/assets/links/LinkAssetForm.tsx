/*
 * Offers the assets that can still be linked to a scope and sends the chosen one with its trimmed
 * purpose. The choices are worked out on each render from the loaded assets and the linked ones
 * that the parent passes in, so it is the parent's reload that takes a newly linked asset out of
 * them. Busy state and failures live in the parent's action.
 */
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { assetLinksService, type LinkedAsset, type LinkedAssetsScope } from '../assetLinksService'
import { assetService } from '../assetService'

interface LinkAssetFormProps {
  scope: LinkedAssetsScope
  linked: LinkedAsset[]
  action: ReturnType<typeof useAction>
  reload: () => Promise<void>
}

const NOTHING = { linkedAsset: '', purpose: '' }

/** Says that the work needs another asset. */
export function LinkAssetForm({ scope, linked, action, reload }: LinkAssetFormProps) {
  const { t } = useTranslation(['assetPages', 'assets'])
  const assets = useLoaded(() => assetService.listAssets())
  const { values, field, change } = useFields(NOTHING)
  const taken = new Set(linked.map(({ equipmentId }) => equipmentId))
  // Empty until the assets have loaded, which leaves the "—" option alone in the list. Of three
  // assets where one is retired and one is in taken, one is offered.
  const offered = (assets.value ?? []).filter(
    ({ id, lifecycleStatus }) => lifecycleStatus !== 'RETIRED' && !taken.has(id),
  )

  const handleLink = () =>
    action.run('link', () => assetLinksService.link(values.linkedAsset, scope, values.purpose.trim()), {
      failed: t('actionError'),
      // The fields are cleared before the reload, because the asset just linked is about to leave
      // the options and the select would otherwise hold an id that none of them has.
      done: () => {
        change(NOTHING)
        return reload()
      },
      reread: reload,
    })

  return (
    <>
      <FormGrid>
        <SelectField
          {...field('linkedAsset')}
          label={t('links.asset')}
          options={[
            { value: '', label: '—' },
            ...offered.map(({ id, name, assetCode, status }) => ({
              value: id,
              label: `${assetCode ? `${name} (${assetCode})` : name} · ${t(`assets:status.${status}`)}`,
            })),
          ]}
        />
        <TextField {...field('purpose')} label={t('links.purpose')} />
      </FormGrid>
      <div>
        <Button
          variant="ghost"
          disabled={!values.linkedAsset}
          loading={action.busy === 'link'}
          onClick={handleLink}
        >
          {t('links.add')}
        </Button>
      </div>
    </>
  )
}
