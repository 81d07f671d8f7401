/*
 * Runs one inspection from reading the checklist to leaving for the asset's page. The checklist
 * and the begun inspection load separately, and the form appears only when both are there, a
 * template exists and the user may write records. The form ends in one of two ways: onRecorded
 * navigates at once and passes the result on as navigation state, while onQueued keeps the user
 * here until the entry has left the queue.
 */
import { useCallback, useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate, useParams } from 'react-router'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { listPendingInspections, subscribeToQueue, type PendingInspection } from '@/offline/offlineQueue'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { LoadingState } from '@/ui/LoadingState'
import { Notice } from '@/ui/Notice'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { beginInspection, throwAway } from './inspection/beginInspection'
import { InspectionForm } from './inspection/InspectionForm'
import { readChecklist, type Checklist } from './inspection/readChecklist'
import { ResumedNotice } from './inspection/ResumedNotice'

/**
 * Takes the place of the form when an asset has no template. Both ids travel in the address, where
 * NewTemplatePage reads them: typeId for the editor's start, assetId for the editor itself.
 */
function NoTemplate({ asset }: Checklist) {
  const { t } = useTranslation('assetPages')
  const navigate = useNavigate()
  return (
    <Card>
      <p>{t('inspection.noTemplate')}</p>
      <div>
        <Button onClick={() => navigate(`/assets/templates/new?typeId=${asset.typeId}&assetId=${asset.id}`)}>
          {t('inspection.createTemplateAction')}
        </Button>
      </div>
    </Card>
  )
}

/** Goes through an asset's checklist where the asset stands, with or without a network. */
export function RunInspectionPage() {
  const { assetId = '' } = useParams()
  const { t, i18n } = useTranslation('assetPages')
  const navigate = useNavigate()
  const { profile } = useAuth()
  const [queued, setQueued] = useState<PendingInspection | null>(null)
  // The stable identity matters because the effect below depends on leave: a new function on every
  // render would subscribe again each time. With replace, going back does not return to an
  // inspection that is over.
  const leave = useCallback(() => navigate(`/assets/${assetId}`, { replace: true }), [navigate, assetId])
  // Once it has been sent, the asset's page says what came of it.
  useEffect(() => {
    if (!queued) return
    // What subscribeToQueue returns is handed to React as the cleanup, so it runs when the page
    // closes or another inspection is queued.
    return subscribeToQueue(async () => {
      const waiting = await listPendingInspections()
      // Only this inspection's own id counts. With a and b waiting and a queued here, a list of
      // just a keeps the page open, and a list of just b leaves it.
      if (!waiting.some(({ id }) => id === queued.id)) void leave()
    })
  }, [queued, leave])
  const {
    value: checklist,
    failure,
    hasAnswered,
    reload,
  } = useLoaded(() => readChecklist(assetId), [assetId])
  const { value: begun, reload: beginAnew } = useLoaded(() => beginInspection(assetId), [assetId])
  if (!hasAnswered || !begun || !profile) return <LoadingState fullHeight />
  // Stands before the check for a missing checklist, so a confirmed entry is still shown if the
  // checklist could not be read.
  if (queued) {
    return (
      <PageLayout title={t('inspection.title')}>
        <Card>
          {queued.forbidsUse && <Notice tone="danger" title={t('detail.blockedNotice')} />}
          <p role="status">{t('detail.inspectionQueued')}</p>
          <div>
            <Button onClick={leave}>{t('inspection.backToAsset')}</Button>
          </div>
        </Card>
      </PageLayout>
    )
  }
  // An empty failure text falls back to the general message, so the error is not left blank.
  if (!checklist) {
    return (
      <PageLayout title={t('inspection.title')}>
        <ErrorMessage>{failure || t('loadError')}</ErrorMessage>
        <NotLoaded onTryAgain={reload}>{t('inspection.notLoaded')}</NotLoaded>
      </PageLayout>
    )
  }
  const { asset, template } = checklist
  // Decides between three outcomes below: without the right to write there is only the warning,
  // with it but no template there is NoTemplate, and with both there is the form.
  const isInspector = profile.isOwner || canWriteRecords(profile.roleKey)
  return (
    <PageLayout
      title={t('inspection.title')}
      subtitle={
        <DotLine>
          <TranslatedText text={asset.name} />
          {asset.assetCode}
          {template && `${textIn(i18n.language, template.name, template.nameAr)} v${template.version}`}
        </DotLine>
      }
    >
      {template && isInspector && begun.entered && (
        <ResumedNotice
          begun={begun}
          onStartAgain={async () => {
            // The order matters: beginInspection runs again only after throwAway has finished.
            // When the new inspection has another id, the form's key changes and React mounts it
            // afresh, without the earlier answers in its state.
            await throwAway(begun)
            await beginAnew()
          }}
        />
      )}
      {!isInspector && <Notice tone="warning" title={t('inspection.readOnly')} />}
      {isInspector && !template && <NoTemplate {...checklist} />}
      {isInspector && template && (
        <InspectionForm
          key={begun.id}
          {...checklist}
          template={template}
          begun={begun}
          onQueued={setQueued}
          onRecorded={(inspectionResult) =>
            navigate(`/assets/${asset.id}`, {
              replace: true,
              state: inspectionResult ? { inspectionResult } : null,
            })
          }
        />
      )}
    </PageLayout>
  )
}
