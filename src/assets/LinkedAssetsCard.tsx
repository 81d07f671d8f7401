/*
 * Shows the assets linked to a task or a method statement, with one verdict on whether the work
 * can go ahead. The verdict comes with the list from the service and is not worked out here. Lines
 * and the form for linking share one action and one reload, so their errors appear in a single
 * place and a change can bring in list and verdict together.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useInSight } from '@/core/useSeenAgain'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { StatusBadge } from '@/ui/StatusBadge'
import { assetLinksService, type LinkedAsset, type LinkedAssetsScope } from './assetLinksService'
import { LinkAssetForm } from './links/LinkAssetForm'
import { LinkedAssetLine } from './links/LinkedAssetLine'

interface LinkedAssetsCardProps {
  scope: LinkedAssetsScope
  readOnly?: boolean
}

/**
 * Turns the verdict into a status that the badge knows, which settles its look alone. The words
 * come from the verdict itself: NOT_READY uses the status BLOCKED but is labelled as not ready.
 */
const BADGES = {
  READY: 'READY',
  ATTENTION_REQUIRED: 'ATTENTION_REQUIRED',
  NOT_READY: 'BLOCKED',
  NO_ASSETS: 'PLANNED',
}

/** The machines and tools that a piece of work needs, and whether all of them may be used. */
export function LinkedAssetsCard({ scope, readOnly = false }: LinkedAssetsCardProps) {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const action = useAction()
  const [isLinking, setLinking] = useState(false)
  // Another piece of work or another language calls for a new read.
  const linked = useLoaded(() => assetLinksService.getLinkedAssets(scope), [scope, i18n.language])
  // Keeps an open card current, since an asset can be blocked by somebody else in the meantime.
  useInSight(linked.refresh)
  // Before the first answer there is no verdict, and so neither badge nor warning.
  const { readiness, assets = [] } = linked.value ?? {}
  // A link can be removed only from the kind of work that it hangs on. With a scope of just a
  // method statement, a link made via TASK is listed but stays; one made via METHOD_STATEMENT can
  // go. A read-only card allows neither.
  const isRemovable = ({ linkedVia }: LinkedAsset) =>
    !readOnly && Boolean(linkedVia === 'TASK' ? scope.taskId : scope.methodStatementId)

  // The line below the assets has two uses: it says that there are none, and it holds the button
  // for adding. A read-only card with assets needs neither, so the line is left out; while the
  // form is open, the form takes its place.
  return (
    <Card
      title={t('links.title')}
      summary={
        readiness && (
          <span>
            {t('links.readiness')}:{' '}
            <StatusBadge status={BADGES[readiness]}>{t(`links.readinessLabel.${readiness}`)}</StatusBadge>
          </span>
        )
      }
    >
      <ErrorMessage>{action.error || linked.failure}</ErrorMessage>
      {readiness === 'NOT_READY' && <Notice tone="danger">{t('links.notReadyHint')}</Notice>}
      <Lines>
        {assets.map((asset) => (
          <LinkedAssetLine
            key={asset.linkId}
            asset={asset}
            action={action}
            reload={linked.reload}
            isRemovable={isRemovable(asset)}
          />
        ))}
        {!isLinking && (assets.length === 0 || !readOnly) && (
          <Line
            end={
              !readOnly && (
                <Button size="sm" variant="ghost" onClick={() => setLinking(true)}>
                  {t('links.add')}
                </Button>
              )
            }
          >
            {assets.length === 0 && <Note>{t('links.none')}</Note>}
          </Line>
        )}
      </Lines>
      {isLinking && <LinkAssetForm scope={scope} linked={assets} action={action} reload={linked.reload} />}
    </Card>
  )
}
