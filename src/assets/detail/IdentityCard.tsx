/*
 * Lists what an asset is and who answers for it, and keeps the lifecycle form in a fold whose
 * heading gives the present status.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { Card } from '@/ui/Card'
import { Facts } from '@/ui/Facts'
import { Fold } from '@/ui/Fold'
import { nameIn } from './assetFile'
import { LifecycleForm } from './LifecycleForm'
import type { AssetCardProps } from './LoadedAsset'

export function IdentityCard(props: AssetCardProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { asset, details, people, types } = props.file
  // The asset refers to its type by id, so the name is looked up here. If the types could not be
  // read, or the id is not among them, type is undefined and so is the value of that fact.
  const type = types?.find(({ id }) => id === asset.typeId)
  // The owner comes from the asset first, then from the contractor in its details, and last is a
  // dash; || lets an empty string fall through as well as null.
  return (
    <Card title={t('detail.identityTitle')}>
      <Facts
        facts={[
          [t('fields.type'), type && textIn(i18n.language, type.name, type.nameAr)],
          [t('fields.manufacturer'), asset.manufacturer || '—'],
          [t('fields.model'), asset.model || '—'],
          [t('fields.departmentArea'), asset.departmentArea || '—'],
          [t('fields.ownerContractor'), asset.ownerContractor || details?.contractorName || '—'],
          [t('fields.installationDate'), formatShortDate(asset.installationDate, i18n.language)],
          [t('fields.responsibleUserId'), nameIn(people)(asset.responsibleUserId)],
          [t('fields.notes'), asset.notes && <TranslatedText text={asset.notes} />],
        ]}
      />
      <Fold title={t('detail.lifecycle')} summary={t(`assets:status.${asset.lifecycleStatus}`)}>
        <LifecycleForm {...props} />
      </Fold>
    </Card>
  )
}
