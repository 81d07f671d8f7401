/*
 * Lays out the page of one asset from a file that its parent has loaded: notices first, then the
 * cards. The cards share one set of props, so a change made in one of them runs through the common
 * action and ends in the parent's reload, which hands a new file to all of them. Reports have a
 * runner of their own, so that a slow one does not hold up a change.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ReadersNotice } from '@/core/ReadersNotice'
import { canWriteRecords } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { useAction } from '@/core/useAction'
import { RecordTimelineCard, ScopeCard } from '@/organisation/endingCards'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { CardRow } from '@/ui/CardRow'
import { DotLine } from '@/ui/DotLine'
import { openFold } from '@/ui/openFold'
import { PageLayout } from '@/ui/PageLayout'
import { StatusBadge } from '@/ui/StatusBadge'
import { BlockedNotice } from '../BlockedNotice'
import { awaitsCalibration, type AssetFile } from './assetFile'
import { CertificatesCard } from './CertificatesCard'
import { DocumentsCard } from './DocumentsCard'
import { EquipmentDetailsCard } from './EquipmentDetailsCard'
import { FINDINGS, FindingsCard } from './FindingsCard'
import { IdentityCard } from './IdentityCard'
import { InspectionSavedNotice } from './InspectionSavedNotice'
import { InspectionsCard } from './InspectionsCard'
import { MaintenanceCard } from './MaintenanceCard'
import { QrCodeCard } from './QrCodeCard'
import { ScheduleCard } from './ScheduleCard'
import { WaitingInspections } from './WaitingInspections'

interface LoadedAssetProps {
  file: AssetFile
  /** Why it could not be read again after a change. */
  failure: string
  /**
   * Reads the file again; cards wait for it before they drop what was entered, so it must settle
   * only after the reading.
   */
  reload: () => Promise<void>
}

/** What every card of the page gets. */
export interface AssetCardProps {
  file: AssetFile
  /**
   * Runs the changes of all cards. A button finds out whether it is the busy one by comparing
   * action.busy with the key that it passed to run, such as 'lifecycle' or 'schedule', so keys
   * must differ between cards.
   */
  action: ReturnType<typeof useAction>
  /** Makes reports, which takes a while: whatever else is pressed meanwhile counts. */
  papers: ReturnType<typeof useAction>
  reload: () => Promise<void>
}

export function LoadedAsset({ file, failure, reload }: LoadedAssetProps) {
  const { t } = useTranslation(['assetPages', 'assets'])
  const navigate = useNavigate()
  const { profile } = useAuth()
  const action = useAction()
  const papers = useAction()
  // Two statuses are in play: the badge and the notices use the file's status, which may be
  // missing, while the inspection button looks at asset.lifecycleStatus and is disabled for
  // RETIRED.
  const { asset, status, details } = file
  const card: AssetCardProps = { file, action, papers, reload }
  // Without details there are no reasons, and so no button that leads to the findings.
  const reasons = details?.reasonsAgainstUse ?? []

  // An action's error takes the place of a failed reading, while a report's error has its own line
  // and hides neither. The timeline's reloadKey is the file as JSON, so a reading that brings the
  // same content gives the same key, and any changed field gives another.
  return (
    <PageLayout
      wide
      title={<TranslatedText text={asset.name} />}
      subtitle={
        <DotLine>
          {asset.assetCode}
          {asset.serialNumber}
        </DotLine>
      }
      actions={
        <>
          {status && <StatusBadge status={status}>{t(`assets:status.${status}`)}</StatusBadge>}
          <Button
            variant={awaitsCalibration(file) ? 'ghost' : 'primary'}
            disabled={asset.lifecycleStatus === 'RETIRED'}
            onClick={() => navigate(`/assets/${asset.id}/inspect`)}
          >
            {t('detail.startInspection')}
          </Button>
        </>
      }
    >
      <ErrorMessage>{action.error || failure}</ErrorMessage>
      <ErrorMessage>{papers.error}</ErrorMessage>
      <ReadersNotice />
      <InspectionSavedNotice statusNow={status} />
      <WaitingInspections id={asset.id} reload={reload} />
      <BlockedNotice status={status} reasons={reasons}>
        {/* A passed inspection alone closes none. */}
        {reasons.some(({ kind }) => kind === 'FINDING') && (
          <ButtonRow>
            <Button size="sm" variant="ghost" onClick={() => openFold(FINDINGS)}>
              {t('detail.findingsTitle')}
            </Button>
          </ButtonRow>
        )}
      </BlockedNotice>
      <IdentityCard {...card} />
      <CardRow>
        <ScopeCard type="ASSET" id={asset.id} canEdit={canWriteRecords(profile?.roleKey)} folds />
        <EquipmentDetailsCard {...card} />
        <QrCodeCard {...card} />
      </CardRow>
      <CardRow>
        <DocumentsCard {...card} />
        <ScheduleCard {...card} />
      </CardRow>
      <MaintenanceCard {...card} />
      <CertificatesCard {...card} />
      <FindingsCard {...card} />
      <InspectionsCard {...card} />
      <RecordTimelineCard type="EQUIPMENT" id={asset.id} reloadKey={JSON.stringify(file)} />
    </PageLayout>
  )
}
