/*
 * Shows one library source with its visibility, its number of entries and whether it is archived.
 * Two buttons, shown only when isMine is set, ask the parent to change it. Nothing is kept here:
 * the new state appears once the parent passes a changed source.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import type { LibrarySource, LibraryVisibility } from '../raLibraryRepository'
import styles from './pastAssessments.module.css'

interface SourceLineProps {
  source: LibrarySource
  /** To change: whose it is, or who owns the organisation. */
  isMine: boolean
  isBusy: boolean
  /**
   * Takes the whole wanted state, not just the part that changes, so each button must pass the
   * other value on untouched. Sharing a private, archived source sends 'ORGANIZATION' and true,
   * and it stays archived.
   */
  onChange: (visibility: LibraryVisibility, isArchived: boolean) => void
}

export function SourceLine({ source, isMine, isBusy, onChange }: SourceLineProps) {
  const { t } = useTranslation('methodStatements')
  const { title, projectName, entryCount, visibility } = source
  const isShared = visibility === 'ORGANIZATION'
  // Archiving is told by a date, so null alone means that the source is in use.
  const isArchived = source.archivedAt !== null
  return (
    <Line
      end={
        isMine && (
          <ButtonRow>
            <Button
              variant="ghost"
              size="sm"
              loading={isBusy}
              onClick={() => onChange(isShared ? 'PRIVATE' : 'ORGANIZATION', isArchived)}
            >
              {t(isShared ? 'pastLib.makePrivate' : 'pastLib.shareOrg')}
            </Button>
            <Button
              variant="ghost"
              size="sm"
              disabled={isBusy}
              onClick={() => onChange(visibility, !isArchived)}
            >
              {t(isArchived ? 'pastLib.restore' : 'pastLib.archive')}
            </Button>
          </ButtonRow>
        )
      }
    >
      <div className={isArchived ? styles.archived : undefined}>
        <strong>
          <bdi>{title}</bdi>
        </strong>{' '}
        <StatusBadge status={isShared ? 'info' : 'neutral'}>
          {t(isShared ? 'pastLib.organization' : 'pastLib.private')}
        </StatusBadge>
        <br />
        <DotLine>
          {projectName}
          {t('pastLib.entries', { count: entryCount })}
          {isArchived && t('pastLib.archived')}
        </DotLine>
      </div>
    </Line>
  )
}
