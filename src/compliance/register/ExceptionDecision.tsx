/*
 * Lets the owner approve, reject or close a compliance exception, with one note shared by the
 * buttons. A proposed exception can be approved or rejected; one that is approved or requires
 * review can be closed. The props of each button come from decide, so all of them wait for a note
 * that is not blank and run through the parent's action.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { TextField } from '@/ui/TextField'
import { type ComplianceRecord, complianceRepository } from '../complianceRepository'

interface ExceptionDecisionProps {
  exception: ComplianceRecord
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** The owner's decisions on an exception; nothing for others. */
export function ExceptionDecision({ exception, action, onChanged }: ExceptionDecisionProps) {
  const { t } = useTranslation('compliance')
  const { profile } = useAuth()
  const [note, setNote] = useState('')
  const { id, status } = exception
  // This return must stay below the hooks, which React needs in the same order on every render.
  if (!profile?.isOwner || !['PROPOSED', 'APPROVED', 'REQUIRES_REVIEW'].includes(String(status))) return null

  // The busy key joins decision and id: approving exception 'e1' gives 'APPROVEe1', so neither the
  // button beside it nor those of other exceptions show as loading.
  const decide = (decision: 'APPROVE' | 'REJECT' | 'CLOSE') => ({
    size: 'sm' as const,
    disabled: !note.trim(),
    loading: action.busy === decision + id,
    onClick: () =>
      void action.run(decision + id, () => complianceRepository.decideException(exception, decision, note), {
        failed: t('saveError'),
        done: () => {
          // Cleared only on success, so a failed attempt keeps its text and an approval's note is
          // not left over for closing.
          setNote('')
          return onChanged()
        },
        reread: onChanged,
      }),
  })
  return (
    <>
      <TextField
        name={`note-${id}`}
        label={t('note')}
        value={note}
        onChange={({ target }) => setNote(target.value)}
      />
      <ButtonRow>
        {status === 'PROPOSED' ? (
          <>
            <Button {...decide('APPROVE')}>{t('approve')}</Button>
            <Button variant="danger" {...decide('REJECT')}>
              {t('reject')}
            </Button>
          </>
        ) : (
          <Button variant="ghost" {...decide('CLOSE')}>
            {t('closeException')}
          </Button>
        )}
      </ButtonRow>
    </>
  )
}
