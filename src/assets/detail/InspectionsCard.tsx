/*
 * Lists an asset's inspections as entries that unfold to show their answers. The card holds the id
 * of the open entry, and each entry is told whether that id is its own. The records themselves
 * come with the asset, while InspectionAnswers loads the answers of the inspection it is given.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { RecordEntry } from '@/ui/RecordEntry'
import { RecordList } from '@/ui/RecordList'
import { StatusBadge } from '@/ui/StatusBadge'
import { InspectorLine } from '../InspectorLine'
import { nameIn } from './assetFile'
import { InspectionAnswers } from './InspectionAnswers'
import type { AssetCardProps } from './LoadedAsset'

/** Every inspection that was made, each with its answers. */
export function InspectionsCard({ file: { inspections, people }, reload }: AssetCardProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  // One id serves the whole list, so opening a second entry closes the first: with i1 open, a
  // toggle on i2 sets i2, and another toggle on i2 sets null.
  const [openId, setOpenId] = useState<string | null>(null)
  // The three bodies exclude one another: the retry for inspections that could not be read, the
  // note for an empty list, the entries for a filled one. In the first case the summary is
  // undefined, so an unread list is not passed off as a count of 0.
  return (
    <Card folds="closed" title={t('detail.inspectionsTitle')} summary={inspections?.length}>
      {!inspections && <NotLoaded onTryAgain={reload}>{t('unread')}</NotLoaded>}
      {inspections?.length === 0 && <Note>{t('detail.noInspections')}</Note>}
      {inspections && inspections.length > 0 && (
        <RecordList>
          {inspections.map((inspection) => (
            <RecordEntry
              key={inspection.id}
              title={formatMoment(inspection.inspectedAt, i18n.language)}
              state={
                <StatusBadge status={inspection.result}>
                  {t(`assets:result.${inspection.result}`)}
                </StatusBadge>
              }
              about={inspection.notes && <TranslatedText text={inspection.notes} />}
              details={
                <DotLine>
                  <InspectorLine inspection={inspection} nameOf={nameIn(people)} />
                  {inspection.nextDueAt &&
                    `${t('columns.nextDue')}: ${formatShortDate(inspection.nextDueAt, i18n.language)}`}
                </DotLine>
              }
              isOpen={inspection.id === openId}
              onToggle={() => setOpenId(inspection.id === openId ? null : inspection.id)}
            >
              <InspectionAnswers inspection={inspection} />
            </RecordEntry>
          ))}
        </RecordList>
      )}
    </Card>
  )
}
