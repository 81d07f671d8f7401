/*
 * Shows either the list of permits with its folds or the wizard that fills in one permit. A
 * remembered form target says which permit and which step the wizard is at, and it counts only on
 * the visit that set it. Both views work on the one page object from usePermitPage, so a permit
 * created in the wizard is also the one that stands open in the list afterwards.
 */
import { useTranslation } from 'react-i18next'
import { flushSync } from 'react-dom'
import { useLocation } from 'react-router'
import { afterPage, beforeOpened } from '@/core/fetchedParts'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useTyped } from '@/core/useTyped'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { PermitList } from './PermitList'
import { isWhole } from './permitRecords'
import { showPermit } from './showPermit'
import { usePermitPage } from './usePermitPage'

const PermitWizard = beforeOpened(async () => (await import('./wizard/PermitWizard')).PermitWizard)
const PermitFolds = afterPage(async () => (await import('./PermitFolds')).PermitFolds)

interface WizardTarget {
  /** None for a new permit. */
  permitId: string | null
  /**
   * Counted from 0. A permit that has just been created goes on at 1.
   */
  step: number
  /** When it was opened. Whoever comes to the page again, perhaps to stop other work, finds the list. */
  visit: string
}

/** Permits to work: asked for, approved, followed and closed. */
export function PermitsPage() {
  const { key, search } = useLocation()
  // The key alone is not enough: the first location of a session has the key "default" whatever
  // its address, so the search part tells two such visits apart.
  const visit = `${key}${search}`
  // A changed key mounts Permits afresh, so its local state does not carry over from one visit to
  // the next.
  return <Permits key={visit} visit={visit} />
}

function Permits({ visit }: { visit: string }) {
  const { t } = useTranslation('permits')
  const [form, setForm] = useTyped<WizardTarget>('permit form')
  const page = usePermitPage(form?.visit === visit ? form.permitId : null)
  const draft = page.permits.find(({ id }) => id === form?.permitId)
  // A permit counts as gone only when nothing is under way and the list has answered without it.
  // Before that it may merely not have arrived, and closing the wizard would be too early.
  const isGone = form?.permitId && page.busy === null && page.hasAnswered && !page.isMissing && !draft
  const wizard = isGone || form?.visit !== visit ? null : form

  const fillIn = (permitId: string | null, step = 0) => setForm(() => ({ permitId, step, visit }))

  function handleClose() {
    // The list has to be there.
    flushSync(() => {
      setForm(() => null)
      if (wizard?.permitId) page.setOpenId(wizard.permitId)
    })
    // Still the target from before the close, because wizard belongs to the render in which this
    // function was made.
    if (wizard?.permitId) showPermit(wizard.permitId)
  }

  return (
    <PageLayout
      wide
      title={t('title')}
      subtitle={wizard ? undefined : t('subtitle')}
      actions={
        !wizard && <RegisterReportButtons reportId="permits" registers={() => import('./permitReports')} />
      }
    >
      <ErrorMessage>{page.error}</ErrorMessage>
      {wizard ? (
        wizard.permitId && !(draft && isWhole(draft)) ? (
          <LoadingState />
        ) : (
          <PermitWizard
            key={wizard.permitId}
            permit={draft && isWhole(draft) ? draft : undefined}
            page={page}
            step={wizard.step}
            onStep={(step) => fillIn(wizard.permitId, step)}
            onCreated={(permitId) => {
              page.setOpenId(permitId)
              // The new id changes the wizard's key, so it mounts afresh at step 1. Until the
              // permit is found whole in page.permits, the loading state stands in its place.
              fillIn(permitId, 1)
            }}
            onClose={handleClose}
          />
        )
      ) : (
        <>
          <PermitList page={page} onFillIn={fillIn} />
          <PermitFolds page={page} />
        </>
      )}
    </PageLayout>
  )
}
