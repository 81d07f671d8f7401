/*
 * Shows one linked asset with its state and what may speak against it, and lets the link be
 * removed where that is allowed. The component keeps no state: removal runs through the parent's
 * action, and the line goes away once the parent has reloaded and renders its list without it.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import { assetLinksService, type LinkedAsset } from '../assetLinksService'

interface LinkedAssetLineProps {
  asset: LinkedAsset
  /**
   * Its busy value is the key of the running call. Each line uses its linkId as that key, so with
   * one action behind several lines only the pressed button shows as loading.
   */
  action: ReturnType<typeof useAction>
  reload: () => Promise<void>
  /**
   * When false, the button is not rendered at all and the line can only be read.
   */
  isRemovable: boolean
}

export function LinkedAssetLine({ asset, action, reload, isRemovable }: LinkedAssetLineProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  // Two ids are in play: linkId names the link and is what unlink takes, while equipmentId names
  // the asset itself and goes into the address of its page. Swapping them would unlink or open the
  // wrong thing.
  const { linkId, name, assetCode, status, expiredCertificates, criticalFindings, purpose } = asset
  return (
    <Line
      end={
        isRemovable && (
          <Button
            size="xs"
            variant="ghost"
            loading={action.busy === linkId}
            onClick={() =>
              action.run(linkId, () => assetLinksService.unlink(linkId), {
                failed: t('actionError'),
                done: reload,
                reread: reload,
              })
            }
          >
            {t('links.remove')}
          </Button>
        )
      }
    >
      <Link to={`/assets/${asset.equipmentId}`}>
        <strong>
          <bdi>{name}</bdi>
        </strong>
        {assetCode && <bdi> · {assetCode}</bdi>}
      </Link>
      <DotLine>
        {textIn(i18n.language, asset.typeName, asset.typeNameAr)}
        <StatusBadge status={status}>{t(`assets:status.${status}`)}</StatusBadge>
        {expiredCertificates > 0 && (
          <Emphasis tone="danger">{t('links.expiredCertificates', { count: expiredCertificates })}</Emphasis>
        )}
        {criticalFindings > 0 && (
          <Emphasis tone="danger">{t('links.criticalFindings', { count: criticalFindings })}</Emphasis>
        )}
        {`${t('columns.lastInspection')}: ${formatShortDate(asset.lastInspectedAt, i18n.language)}`}
        {purpose && <TranslatedText text={purpose} />}
      </DotLine>
    </Line>
  )
}
