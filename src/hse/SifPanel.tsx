/*
 * Loads the classification of one source record and decides from its status, the reader's role and
 * who proposed it whether to show a review form, a proposal form or just the facts. Both forms run
 * through one action, whose error stands at the top of the panel. Saving a proposal or deciding on
 * one loads the classification again, and the rights are then worked out from the fresh value.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Fold } from '@/ui/Fold'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { StatusBadge } from '@/ui/StatusBadge'
import { ProposalForm } from './sif/ProposalForm'
import { ReviewForm } from './sif/ReviewForm'
import styles from './sif/sif.module.css'
import { SifFacts } from './sif/SifFacts'
import { type SifClassification, sifRepository, type SifSource } from './sif/sifRepository'

/**
 * Borrows status names from StatusBadge for their tone. A confirmed classification with
 * sifPotential gets REJECTED as a warning look, though nobody rejected it, while one without it
 * gets VALID. A classification that was itself rejected looks CLOSED, and any other status
 * PENDING.
 */
function badgeOf({ status, sifPotential }: SifClassification) {
  if (status === 'CONFIRMED') return sifPotential ? 'REJECTED' : 'VALID'
  return status === 'REJECTED' ? 'CLOSED' : 'PENDING'
}

interface SifPanelProps {
  sourceType: SifSource
  sourceId: string
  /**
   * Lets the surrounding record refresh itself after a decision; it runs alongside the panel's own
   * reload and may be left out.
   */
  onDecided?: () => Promise<unknown>
}

/** How bad an incident or an observation could have been: proposed by one person, decided by another. */
export function SifPanel({ sourceType, sourceId, onDecided }: SifPanelProps) {
  const { t } = useTranslation(['sif', 'hsePages'])
  const { profile } = useAuth()
  // The two keys make the panel load again when it is given another record.
  const { value, failure, hasAnswered, reload } = useLoaded(
    () => sifRepository.get(sourceType, sourceId),
    [sourceType, sourceId],
  )
  const action = useAction()
  const [isProposing, setProposing] = useState(false)
  const isManager = isOwnerOrAdmin(profile)
  const isProposed = value?.status === 'PROPOSED'
  // Means something only together with isProposed: without a value and a profile both sides are
  // undefined and so equal.
  const isMine = value?.proposedBy === profile?.id
  // Nobody decides on their own proposal, not even a manager. A supervisor who proposed sees the
  // note about waiting for somebody else instead of the form.
  const mayDecide = isProposed && !isMine && (isManager || profile?.roleKey === 'supervisor')
  // Waits for an answer without failure, since otherwise a classification that merely didn't load
  // would look like none. Once confirmed, revising is left to managers; before that, whoever may
  // write records can propose, also after a rejection.
  const mayPropose =
    hasAnswered &&
    !failure &&
    canWriteRecords(profile?.roleKey) &&
    (value?.status !== 'CONFIRMED' || isManager)

  return (
    <Fold
      title={t('title')}
      summary={
        value && (
          <StatusBadge status={badgeOf(value)} isCall={mayDecide}>
            {t(`status.${value.status}`)}
          </StatusBadge>
        )
      }
    >
      <div className={styles.panel}>
        <ErrorMessage>{action.error}</ErrorMessage>
        {failure && <NotLoaded onTryAgain={reload}>{t('hsePages:loadError')}</NotLoaded>}
        {hasAnswered && !failure && !value && <Note>{t('none')}</Note>}
        {value && <SifFacts sif={value} />}
        {value && mayDecide && (
          <ReviewForm sif={value} action={action} onDecided={() => Promise.all([reload(), onDecided?.()])} />
        )}
        {isProposed && isMine && <Note>{t('awaitingOther')}</Note>}
        {isProposing ? (
          <ProposalForm
            sourceType={sourceType}
            sourceId={sourceId}
            sif={value}
            action={action}
            onSaved={reload}
            onClose={() => setProposing(false)}
          />
        ) : (
          mayPropose && (
            <div>
              <Button variant="ghost" onClick={() => setProposing(true)}>
                {t(value ? 'revise' : 'classify')}
              </Button>
            </div>
          )
        )}
      </div>
    </Fold>
  )
}
