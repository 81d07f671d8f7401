/*
 * Asks the review questions and saves each answer by itself, or shows the stored answers once the
 * review is no longer under way. An answer is first put into `sending`, then sent, then followed
 * by `onAnswered`, and only after that removed from `sending`. The count in the summary comes from
 * the stored answers, so one still on its way is not included.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { Choice } from '@/ui/Choice'
import { Fold } from '@/ui/Fold'
import { Note } from '@/ui/Note'
import { Question, Questions } from '@/ui/Question'
import { StatusBadge } from '@/ui/StatusBadge'
import {
  MOC_REVIEW_ANSWERS,
  MOC_REVIEW_ITEMS,
  type MocRecord,
  mocRepository,
  type ReviewAnswer,
  type ReviewItem,
} from '../mocRepository'
import { isInReview, type MocRights, reviewed } from './mocSteps'

/**
 * Keyed by answer, so each value in `MOC_REVIEW_ANSWERS` needs an entry here; YES sets no tone of
 * its own.
 */
const TONES = { YES: undefined, NA: 'neutral', NO: 'danger' } as const

interface MocReviewProps {
  change: MocRecord
  rights: MocRights
  action: ReturnType<typeof useAction>
  onAnswered: () => Promise<unknown>
}

/** The review before start-up: asked once the change may be done, and kept with its answers. */
export function MocReview({ change, rights, action, onAnswered }: MocReviewProps) {
  const { t } = useTranslation('moc')
  // Six answers are given faster than a site's network takes them: each shows at once and is sent by itself.
  const [sending, setSending] = useState<Partial<Record<ReviewItem, ReviewAnswer>>>({})
  const isNow = isInReview(change)
  const count = MOC_REVIEW_ITEMS.length
  // Outside the review period the fold appears only if at least one answer was stored.
  if (!isNow && Object.keys(change.pssr).length === 0) return null

  async function handleAnswer(item: ReviewItem, answer: ReviewAnswer) {
    // The updater form matters because several answers can be on their way together; spreading a
    // captured `sending` could lose one of them.
    setSending((before) => ({ ...before, [item]: answer }))
    const { success, message } = await mocRepository.answerReview(change.id, item, answer)
    // Waiting here keeps the new answer on screen until the refresh is over. Without the wait, the
    // entry would be cleared early and the question could flip back to its old answer for a
    // moment.
    if (success) await onAnswered()
    else action.setError(message || t('saveError'))
    // Runs after a refusal too, so the question becomes usable again and falls back to the stored
    // answer.
    setSending((before) => ({ ...before, [item]: undefined }))
  }

  return (
    <Fold
      title={t('section.review')}
      summary={`${reviewed(change)}/${count}`}
      startsOpen={isNow && rights.isWriter && reviewed(change) < count}
    >
      {isNow && <Note>{t('reviewHint')}</Note>}
      <Questions>
        {MOC_REVIEW_ITEMS.map((item, index) => {
          // The answer being sent wins over the stored one. An entry set back to undefined counts
          // as absent for `??`, so clearing it needs no deletion of the key.
          const answer = sending[item] ?? change.pssr[item]?.answer ?? null
          return (
            <Question
              key={item}
              number={index + 1}
              text={t(`review.${item}`)}
              answer={
                rights.isWriter && isNow ? (
                  <Choice
                    label={t(`review.${item}`)}
                    value={answer}
                    disabled={sending[item] !== undefined}
                    options={MOC_REVIEW_ANSWERS.map((value) => ({
                      value,
                      label: t(`answer.${value}`),
                      tone: TONES[value],
                    }))}
                    onChange={(value) => void handleAnswer(item, value)}
                  />
                ) : (
                  answer && (
                    <StatusBadge status={answer === 'NO' ? 'danger' : 'success'}>
                      {t(`answer.${answer}`)}
                    </StatusBadge>
                  )
                )
              }
            />
          )
        })}
      </Questions>
    </Fold>
  )
}
