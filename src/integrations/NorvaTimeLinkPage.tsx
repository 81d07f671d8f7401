/*
 * Loads the state of the link and today's attendance, and shows the cards that fit the state. The
 * cards share `linking`: they start their operations through its `act` and read back who may
 * manage, what is busy and the latest outcome.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { isOwnerOrAdmin } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Card } from '@/ui/Card'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { ConnectionCard } from './timeLink/ConnectionCard'
import type { Act, Linking } from './timeLink/linking'
import { OnSiteCard } from './timeLink/OnSiteCard'
import { SitesCard } from './timeLink/SitesCard'
import { SyncCard } from './timeLink/SyncCard'
import { timeLinkRepository } from './timeLinkRepository'

/** The link to NORVA Time, and who is on site today. */
export function NorvaTimeLinkPage() {
  const { t } = useTranslation(['timeLink', 'common'])
  const canManage = isOwnerOrAdmin(useAuth().profile)
  const status = useLoaded(() => timeLinkRepository.getTimeIntegration())
  const attendance = useLoaded(() => timeLinkRepository.onSite())
  const { projects } = useOrgLists()
  const { run, busy, error } = useAction()
  const [outcome, setOutcome] = useState<Linking['outcome']>(null)

  // Runs an operation for a card. The old outcome goes first, so that it cannot be taken for the
  // result of the new run. After a success the card's own `done` comes first, then both reloads,
  // and the message last, so that it appears once the reloads have finished. `place` says where
  // the message belongs.
  const act: Act = (place, key, operation, { says, done } = {}) => {
    setOutcome(null)
    void run(key, operation, {
      failed: t('common:genericError'),
      done: async (data) => {
        done?.(data)
        await Promise.all([status.reload(), attendance.reload()])
        if (says) setOutcome({ place, text: says(data) })
      },
    })
  }
  const linking = { canManage, busy, act, outcome }
  // A link that is configured but not enabled still gets its connection card, without the three
  // cards below it.
  const isConnected = status.value?.configured && status.value.enabled

  // The offer to try again needs a failure and no value, so a status that is there is not replaced
  // by it.
  return (
    <PageLayout title={t('title')} subtitle={t('subtitle')}>
      <ErrorMessage>{error}</ErrorMessage>
      {!status.hasAnswered && (
        <Card>
          <LoadingState />
        </Card>
      )}
      {status.failure && !status.value && <NotLoaded onTryAgain={status.reload}>{t('notLoaded')}</NotLoaded>}
      {status.value && <ConnectionCard status={status.value} linking={linking} />}
      {status.value && isConnected && (
        <>
          <SyncCard summary={status.value.lastSummary} linking={linking} />
          <SitesCard projects={projects} linking={linking} />
          <OnSiteCard attendance={attendance} />
        </>
      )}
    </PageLayout>
  )
}
