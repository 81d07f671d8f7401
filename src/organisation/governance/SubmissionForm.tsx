import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { byName } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { showWhole } from '@/ui/showWhole'
import { TextField } from '@/ui/TextField'
import type { FinalApprover } from '../governanceRepository'
import { PeopleLink } from '../PeopleLink'
import styles from './approval.module.css'

interface SubmissionFormProps {
  approvers: FinalApprover[]
  note: string
  isSending: boolean
  onNote: (note: string) => void
  onSend: (approverId: string) => void
  onCancel: () => void
}

/** Chooses who gives the final approval. */
export function SubmissionForm(props: SubmissionFormProps) {
  const { approvers, note, isSending, onNote, onSend, onCancel } = props
  const { t } = useTranslation('governance')
  const [approver, setApprover] = useState('')
  const options = approvers.map(({ id, name, role }) => ({
    value: id,
    label: `${name} · ${t(`role.${role}`)}`,
  }))
  return (
    <div ref={showWhole} className={styles.form}>
      <SelectField
        name="finalApprover"
        label={t('approval.approver')}
        value={approver}
        options={[{ value: '', label: '—' }, ...byName(options)]}
        onChange={(event) => setApprover(event.target.value)}
      />
      <TextField
        name="approvalNote"
        label={t('approval.note')}
        value={note}
        onChange={(event) => onNote(event.target.value)}
      />
      {approvers.length === 0 && (
        <p className={styles.warning}>
          {t('approval.noApprovers')} <PeopleLink />
        </p>
      )}
      <ButtonRow>
        <Button size="sm" loading={isSending} disabled={!approver} onClick={() => onSend(approver)}>
          {t('approval.send')}
        </Button>
        <Button size="sm" variant="ghost" onClick={onCancel}>
          {t('cancel')}
        </Button>
      </ButtonRow>
    </div>
  )
}
