/*
 * Shows one notice for each inspection of an asset that still waits on this device, and one for a
 * draft that was begun but not finished. The number of waiting inspections drives the rest: each
 * change of it looks for the draft again, and a fall in it also reads the asset again through
 * reload.
 */
import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { FailureText } from '@/core/FailureText'
import { formatMoment } from '@/core/formatMoment'
import { correctInspection, findInspectionDraft } from '@/offline/inspectionDrafts'
import { useWaitingInspections } from '@/offline/useWaiting'
import { fail, ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'

interface WaitingInspectionsProps {
  /** The asset's. */
  id: string
  /** Reads the asset again. */
  reload: () => Promise<unknown>
}

/** The asset's inspections that are still on this device, whole or in part: nobody else sees them yet. */
export function WaitingInspections({ id, reload }: WaitingInspectionsProps) {
  const { t, i18n } = useTranslation('assetPages')
  const navigate = useNavigate()
  const waiting = useWaitingInspections(id)
  const count = waiting.length
  const before = useRef(0)
  useEffect(() => {
    // What has arrived changes the asset's state.
    if (count < before.current) void reload()
    // Stored after the comparison, so the next run compares with this count. Going from 2 to 1
    // reloads, going from 1 to 2 does not, and the start at 0 keeps the first run from counting as
    // a fall.
    before.current = count
  }, [count, reload])
  // No draft becomes null, and a rejected lookup becomes a failed result instead of a rejected
  // promise.
  const { value: draft } = useLoaded(
    () =>
      findInspectionDraft(id).then(
        (found) => ok(found ?? null),
        () => fail(''),
      ),
    [id, count],
  )
  const handleCorrect = async (inspection: string) => {
    // The form opens only after this has finished; if it rejects, the user stays on this page.
    await correctInspection(inspection)
    await navigate(`/assets/${id}/inspect`)
  }
  return (
    <>
      {draft && (
        <Notice
          tone="warning"
          title={t('waitingInspection.unfinished', { date: formatMoment(draft.startedAt, i18n.language) })}
        >
          {t('waitingInspection.unfinishedNote')}
        </Notice>
      )}
      {waiting.some(({ forbidsUse, serverInspectionId }) => forbidsUse && !serverInspectionId) && (
        <Notice tone="danger" title={t('detail.blockedNotice')} />
      )}
      {waiting.map(({ id: key, createdAt, serverInspectionId, status, error, photos }) => {
        // Why a photo was refused stands above every page.
        const failure = status === 'failed' && !photos.some(({ refusal }) => refusal) && error
        // A refused photo leaves failure false, so the notice keeps its warning tone and usual
        // text. The button to correct does not depend on failure: it needs the failed status and
        // no inspection on the server yet.
        return (
          <Notice
            key={key}
            tone={failure ? 'danger' : 'warning'}
            title={t('waitingInspection.title', { date: formatMoment(createdAt, i18n.language) })}
          >
            {failure ? (
              <FailureText>{failure}</FailureText>
            ) : (
              t(serverInspectionId ? 'waitingInspection.files' : 'waitingInspection.whole')
            )}
            {status === 'failed' && !serverInspectionId && (
              <div>
                <Button size="sm" variant="ghost" onClick={() => void handleCorrect(key)}>
                  {t('waitingInspection.correct')}
                </Button>
              </div>
            )}
          </Notice>
        )
      })}
    </>
  )
}
