/*
 * Lists outputs of AI models and lets a user open the evidence of each and record a review. Every
 * operation goes through act, which runs it under a key, stores its answer if wanted and reloads
 * the register, so the list shows the new state. Opened evidence and unfinished reviews are kept
 * here by output id, apart from the register, and so outlast its reloads. Owners and admins can
 * also choose the competency asked of reviewers.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import type { ServiceResult } from '@/core/serviceResult'
import { textIn } from '@/core/translations'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { taskRepository } from '@/tasks/taskRepository'
import { Card } from '@/ui/Card'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { openList } from '@/ui/openList'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { SelectField } from '@/ui/SelectField'
import { TickField } from '@/ui/TickField'
import { type AiOutputEvidence, aiProvenanceService, type AiReview } from './aiProvenanceService'
import { Evidence } from './provenance/Evidence'
import { OutputEntry } from './provenance/OutputEntry'
import { ReviewForm } from './provenance/ReviewForm'

/**
 * Used until the first edit stores a review under the output's id.
 */
const NO_REVIEW: AiReview = { decision: '', final: '', note: '' }

/** What AI models wrote, what each output was based on, and who answers for it. */
export function AiProvenancePage() {
  const { t, i18n } = useTranslation(['aiProvenance', 'common'])
  const { profile } = useAuth()
  const register = useLoaded(() => aiProvenanceService.list())
  const activities = useLoaded(() => taskRepository.listAvailableActivities())
  const { run, busy, error } = useAction()
  // Starts ticked, so the page opens on the outputs that still wait for a review.
  const [isOnlyOpen, setOnlyOpen] = useState(true)
  // Filled only by a successful open; an id without an entry shows no evidence.
  const [opened, setOpened] = useState<Record<string, AiOutputEvidence>>({})
  // Kept for each output, so several reviews can be in progress, and one hidden by the filter is
  // not lost.
  const [reviews, setReviews] = useState<Record<string, AiReview>>({})

  // The defaults cover the time before the first answer, when value is still empty.
  const { records = [], reviewerCompetency } = register.value ?? {}
  // With the tick, only safety-critical outputs without a decision remain. A critical output
  // therefore leaves the list once its review is recorded and the register has been reloaded.
  const shown = records.filter((one) => !isOnlyOpen || (one.safetyCritical && !one.reviewDecision))

  // The key comes back as busy and marks the one control that is working. The comma in <Answer,>
  // is needed in a TSX file, where the type parameter would otherwise be read as a tag.
  const act = <Answer,>(
    key: string,
    operation: () => Promise<ServiceResult<Answer>>,
    take?: (answer: Answer) => void,
  ) =>
    void run(key, operation, {
      // Runs after a success only. The answer is stored before the reload starts, so evidence does
      // not wait for the list.
      done: (answer) => {
        take?.(answer)
        return register.reload()
      },
    })

  // An error from an operation is shown before a failure to load the register. The note for an
  // empty list needs register.value, so it does not appear while the register is still loading.
  return (
    <PageLayout wide title={t('title')} subtitle={t('subtitle')}>
      <ErrorMessage>{error || register.failure}</ErrorMessage>
      <Note>{t('basis')}</Note>
      <Card>
        <TickField name="apvOpen" label={t('onlyOpen')} isTicked={isOnlyOpen} onChange={setOnlyOpen} />
        {isOwnerOrAdmin(profile) && (
          <SelectField
            name="apvComp"
            label={t('competency')}
            value={reviewerCompetency ?? ''}
            options={[
              { value: '', label: t('noCompetency') },
              ...(activities.value ?? []).map(({ activityKey, name, nameAr }) => ({
                value: activityKey,
                label: textIn(i18n.language, name, nameAr),
              })),
            ]}
            onKeyDown={openList}
            onChange={({ target }) =>
              act('competency', () => aiProvenanceService.setReviewerCompetency(target.value))
            }
          />
        )}
      </Card>
      {!register.hasAnswered && <LoadingState />}
      {register.value && shown.length === 0 && (
        <Card>
          <Note>{t('empty')}</Note>
        </Card>
      )}
      <RecordList>
        {shown.map((output) => {
          const { id } = output
          const evidence = opened[id]
          const review = reviews[id] ?? NO_REVIEW
          // The waiting condition of the filter plus the right to write records. It is checked
          // again here because without the filter, reviewed and uncritical outputs are listed too.
          const isOpenToReview =
            output.safetyCritical && !output.reviewDecision && canWriteRecords(profile?.roleKey)
          // The prefixes 'open' and 'review' keep the two busy marks of one output apart. The
          // review form sits inside the evidence, so it can be reached only after the output has
          // been opened.
          return (
            <OutputEntry
              key={id}
              output={output}
              isOpening={busy === `open ${id}`}
              onOpen={() =>
                act(
                  `open ${id}`,
                  () => aiProvenanceService.open(id),
                  (answer) => setOpened((before) => ({ ...before, [id]: answer })),
                )
              }
            >
              {evidence && (
                <Evidence evidence={evidence}>
                  {isOpenToReview && (
                    <ReviewForm
                      id={id}
                      review={review}
                      rawOutput={evidence.rawOutput}
                      isSaving={busy === `review ${id}`}
                      onChange={(changed) => setReviews((before) => ({ ...before, [id]: changed }))}
                      onRecord={() => act(`review ${id}`, () => aiProvenanceService.review(id, review))}
                    />
                  )}
                </Evidence>
              )}
            </OutputEntry>
          )
        })}
      </RecordList>
    </PageLayout>
  )
}
