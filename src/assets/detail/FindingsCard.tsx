/*
 * Shows an asset's findings, each with its photographs. These are the documents that name a
 * finding; their addresses are asked for in one call for the whole card, after which each line
 * gets its own photographs and the shared map of addresses.
 */
import { attachmentsRepository } from '@/organisation/attachmentsRepository'
import { useTranslation } from 'react-i18next'
import { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { StatusBadge } from '@/ui/StatusBadge'
import { FindingLine } from './FindingLine'
import type { AssetCardProps } from './LoadedAsset'

/**
 * The card's id in the page, exported so that other modules can refer to it without repeating the
 * text.
 */
export const FINDINGS = 'findings'

/** What inspections have found, the open defects first in sight. */
export function FindingsCard(props: AssetCardProps) {
  const { t } = useTranslation(['assetPages', 'assets'])
  const { findings, documents } = props.file
  const photos = (documents ?? []).filter(({ relatedFindingId }) => relatedFindingId)
  const paths = photos.map(({ filePath }) => filePath)
  const pictures = useLoaded(() => attachmentsRepository.openUrls(paths), paths)
  // Has three outcomes: undefined when the findings could not be read, which opens the card on the
  // retry; 0, which folds it with a plain 0 as its summary; and a count such as 2, which opens it
  // under an OPEN badge.
  const open = findings?.filter(({ status }) => status === 'OPEN').length
  return (
    <Card
      id={FINDINGS}
      folds={open || !findings ? 'open' : 'closed'}
      title={t('detail.findingsTitle')}
      summary={
        open ? <StatusBadge status="OPEN">{`${t('assets:findingStatus.OPEN')} ${open}`}</StatusBadge> : open
      }
    >
      {!findings && <NotLoaded onTryAgain={props.reload}>{t('unread')}</NotLoaded>}
      {findings?.length === 0 && <Note>{t('detail.noFindings')}</Note>}
      {findings && findings.length > 0 && (
        <Lines>
          {findings.map((finding) => (
            <FindingLine
              key={finding.id}
              {...props}
              finding={finding}
              photos={photos.filter(({ relatedFindingId }) => relatedFindingId === finding.id)}
              pictures={pictures.value ?? {}}
            />
          ))}
        </Lines>
      )}
    </Card>
  )
}
