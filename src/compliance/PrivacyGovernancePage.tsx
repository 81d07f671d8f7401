/*
 * Loads one privacy snapshot and deals its parts out to the cards, which write through a shared
 * `act`. Each successful write loads the snapshot again, so a change made in one card reaches the
 * others through their props. Workers and people come from separate loads that the cards do not
 * wait for.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { FailureText } from '@/core/FailureText'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOrgLists } from '@/organisation/useOrgLists'
import { withCode } from '@/workforce/useWorkerOptions'
import { workforceRepository } from '@/workforce/workforceRepository'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { ActivitiesCard } from './privacy/ActivitiesCard'
import { BreachesCard } from './privacy/BreachesCard'
import { ClassificationCard } from './privacy/ClassificationCard'
import { DpoCard } from './privacy/DpoCard'
import { GateCard } from './privacy/GateCard'
import { HoldsCard } from './privacy/HoldsCard'
import type { PrivacyPage } from './privacy/privacyPage'
import { RequestsCard } from './privacy/RequestsCard'
import { TransfersCard } from './privacy/TransfersCard'
import { privacyService } from './privacyService'

/** How an organisation protects what it knows about people. */
export function PrivacyGovernancePage() {
  const { t } = useTranslation('privacy')
  const { value, failure, hasAnswered, reload } = useLoaded(() => privacyService.snapshot())
  const workers = useLoaded(() => workforceRepository.listWorkers())
  const { people } = useOrgLists({ people: true })
  // One action serves the whole page: its error stands at the top, whichever card caused it, and
  // `busy` goes to the cards that can write.
  const { run, busy, error } = useAction()

  // Cards pass a key, the operation and, if they need it, a follow-up.
  const act: PrivacyPage['act'] = (key, operation, after) =>
    run(key, operation, {
      failed: t('saveError'),
      done: async (data) => {
        // Awaited before `after`, so a card's follow-up, which gets the result of the operation,
        // runs when the reload is over.
        await reload()
        after?.(data)
      },
    })

  // Spread into each card that writes; the gate and the classification are given data alone.
  const page = { act, busy }
  // An empty list until the workers have arrived, so the cards can already be drawn.
  const everybody = (workers.value ?? []).map(withCode)

  return (
    <PageLayout wide title={t('title')} subtitle={t('subtitle')}>
      <ErrorMessage>{error}</ErrorMessage>
      {!hasAnswered && <LoadingState />}
      {failure !== '' && (
        <NotLoaded onTryAgain={reload}>
          <FailureText>{failure}</FailureText>
        </NotLoaded>
      )}
      {value && (
        <>
          <GateCard gate={value.gate} />
          <DpoCard settings={value.settings} people={people} {...page} />
          <ActivitiesCard snapshot={value} people={people} {...page} />
          <TransfersCard policies={value.policies} transfers={value.transfers} {...page} />
          <RequestsCard requests={value.requests} workers={everybody} {...page} />
          <HoldsCard snapshot={value} workers={everybody} {...page} />
          <BreachesCard breaches={value.breaches} hours={value.settings.breachNotificationHours} {...page} />
          <ClassificationCard {...value} />
        </>
      )}
    </PageLayout>
  )
}
