/*
 * Shows the review status of a reference and offers the steps that fit it: a draft can be
 * submitted, and an owner can approve or reject one that is under review. Every step goes through
 * act, which shares one busy state and one error message and ends with onChanged. Rejecting takes
 * two stages, because a reason has to be entered before the request is sent.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Emphasis } from '@/ui/Emphasis'
import { StatusBadge } from '@/ui/StatusBadge'
import { Textarea } from '@/ui/Textarea'
import { referenceLibraryService, type ReferenceRecord } from '../referenceLibraryService'
import styles from './detail.module.css'

interface StatusCardProps {
  reference: ReferenceRecord
  onChanged: () => Promise<unknown>
}

export function StatusCard({ reference, onChanged }: StatusCardProps) {
  // A reference that has an organizationId but no createdBy is marked as proposed by a model;
  // without an organizationId that mark is left out.
  const { id, status, rejectionReason, organizationId, createdBy } = reference
  const { t } = useTranslation('references')
  const { profile } = useAuth()
  const { run, busy, error } = useAction()
  const [isRejecting, setRejecting] = useState(false)
  const [reason, setReason] = useState('')
  // Spaces and line breaks alone are no reason. The trimming serves this test only; the text is
  // sent as it was typed.
  const hasReason = reason.trim() !== ''
  // One flag for all buttons, so approving also shows the reject button as loading.
  const loading = busy !== null

  const act = (operation: () => Promise<ServiceResult<unknown>>, done = onChanged) =>
    run('act', operation, { failed: t('actionError'), done })

  // Serves both reject buttons. The first press opens the reason field; once that is open, a press
  // on either button sends the rejection, or does nothing while the reason is blank.
  function handleReject() {
    if (!isRejecting) return setRejecting(true)
    if (!hasReason) return
    void act(
      () => referenceLibraryService.review(id, 'REJECTED', reason),
      () => {
        // Takes the place of the plain onChanged: the form is closed and emptied as the done step,
        // so a rejection that fails leaves the typed reason in place. The promise of onChanged is
        // returned so that it can be awaited.
        setRejecting(false)
        setReason('')
        return onChanged()
      },
    )
  }

  return (
    <Card>
      <div className={styles.row}>
        <StatusBadge status={status}>{t(`status.${status}`)}</StatusBadge>
        {status === 'DRAFT' && (
          <Button loading={loading} onClick={() => act(() => referenceLibraryService.submitForReview(id))}>
            {t('submitForReviewAction')}
          </Button>
        )}
        {status === 'UNDER_REVIEW' && profile?.isOwner && (
          <ButtonRow areApart>
            <Button
              loading={loading}
              onClick={() => act(() => referenceLibraryService.review(id, 'APPROVED'))}
            >
              {t('approveAction')}
            </Button>
            <Button variant="danger" loading={loading} onClick={handleReject}>
              {t('rejectAction')}
            </Button>
          </ButtonRow>
        )}
      </div>
      {organizationId && !createdBy && <Emphasis tone="warning">{t('proposedByModel')}</Emphasis>}
      <ErrorMessage>{error}</ErrorMessage>
      {isRejecting && (
        <>
          <Textarea
            name="rejectionReason"
            label={t('rejectionReasonLabel')}
            rows={2}
            value={reason}
            onChange={({ target }) => setReason(target.value)}
          />
          <Button variant="danger" loading={loading} disabled={!hasReason} onClick={handleReject}>
            {t('confirmRejectAction')}
          </Button>
        </>
      )}
      {status === 'REJECTED' && rejectionReason && (
        <p className={styles.secondary}>
          {t('rejectionReasonLabel')}: <bdi>{rejectionReason}</bdi>
        </p>
      )}
    </Card>
  )
}
