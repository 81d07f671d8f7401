/*
 * Lists the library sources and saves changes to their visibility or archiving. A line hands its
 * wanted state to change, which updates the source and then has the parent load the list again.
 * The busy key of the action is the id of the source, so only the line being saved shows as busy.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { Lines } from '@/ui/Lines'
import { type LibrarySource, type LibraryVisibility, raLibraryRepository } from '../raLibraryRepository'
import { SourceLine } from './SourceLine'

interface SourcesCardProps {
  sources: LibrarySource[]
  onChanged: () => Promise<unknown>
}

export function SourcesCard({ sources, onChanged }: SourcesCardProps) {
  const { t } = useTranslation('methodStatements')
  // A source can be changed by whoever created it and by an owner. The comparison with true turns
  // a profile that is not there into a plain no.
  const { profile } = useAuth()
  const { run, busy, error } = useAction()

  async function change({ id }: LibrarySource, visibility: LibraryVisibility, isArchived: boolean) {
    await run(id, () => raLibraryRepository.updateSource(id, visibility, isArchived), {
      failed: t('saveError'),
    })
    // A colleague may have changed it first.
    await onChanged()
  }

  return (
    <Card title={t('pastLib.sourcesTitle')} note={t('pastLib.approvedIncluded')}>
      <ErrorMessage>{error}</ErrorMessage>
      {sources.length === 0 && <EmptyState title={t('pastLib.empty')} />}
      <Lines>
        {sources.map((source) => (
          <SourceLine
            key={source.id}
            source={source}
            isMine={source.createdBy === profile?.id || profile?.isOwner === true}
            isBusy={busy === source.id}
            onChange={(visibility, isArchived) => void change(source, visibility, isArchived)}
          />
        ))}
      </Lines>
    </Card>
  )
}
