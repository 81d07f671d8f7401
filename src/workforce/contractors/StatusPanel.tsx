/*
 * Edits a contractor's status, together with a reason and, when restricted, the permit types still
 * allowed. The choices are drafts in local state, compared with the contractor prop to decide
 * whether the apply button appears. Applying sends the whole draft in one call and then runs
 * onSaved, after which the button goes once the prop carries the saved values.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { peopleIdentityService } from '@/organisation/peopleIdentityService'
import { CONTRACTOR_STATUSES, type Contractor, type ContractorStatus } from '@/registers/contractorRecords'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import type { Acting } from '../acting'
import { PermitTypeChecklist } from '@/work/PermitTypeChecklist'

interface StatusPanelProps extends Acting {
  contractor: Contractor
}

/** Decides what a contractor may do from now on. */
export function StatusPanel({ contractor, action, onSaved, failed }: StatusPanelProps) {
  const { t } = useTranslation('registers')
  // Null or absent means no stored types, and becomes an empty list so that the comparison and the
  // checklist can work with it.
  const stored = contractor.restrictedPermitTypes ?? []
  // The prop gives only the first value. The summary goes on showing the stored status, while the
  // hint and fields below follow this draft.
  const [status, setStatus] = useState<ContractorStatus>(contractor.status)
  // Kept when another status is picked, so going back to RESTRICTED brings the ticked types back.
  const [types, setTypes] = useState<string[]>(stored)
  const [reason, setReason] = useState('')
  const isRestricted = status === 'RESTRICTED'
  // A typed reason alone is no change. The types count only under RESTRICTED, and their order
  // matters: a stored "A,B" against a draft of "B,A" reads as changed, though the same types are
  // ticked.
  const hasChanged = status !== contractor.status || (isRestricted && types.join() !== stored.join())
  // Doubles as the run key and as the name of the select and the checklist.
  const subject = `status ${contractor.id}`

  // For any status but RESTRICTED an empty list is sent in place of the draft types, so ticks left
  // from an earlier choice don't reach the service.
  const handleApply = () =>
    action.run(
      subject,
      () =>
        peopleIdentityService.setContractorStatus(contractor.id, status, reason, isRestricted ? types : []),
      { failed, done: onSaved },
    )

  return (
    <Fold title={t('contractors.status.title')} summary={t(`contractors.statuses.${contractor.status}`)}>
      <Note>{t(`contractors.statusHints.${status}`)}</Note>
      {status === 'EXCLUDED' && <Note>{t('contractors.status.accountsStay')}</Note>}
      <FormGrid columns={2}>
        <SelectField
          name={subject}
          label={t('contractors.status.label')}
          value={status}
          options={CONTRACTOR_STATUSES.map((value) => ({ value, label: t(`contractors.statuses.${value}`) }))}
          onChange={({ target }) => setStatus(target.value as ContractorStatus)}
        />
        {status !== 'ACTIVE' && (
          <TextField
            name={`reason ${contractor.id}`}
            label={t('contractors.status.reason')}
            value={reason}
            onChange={({ target }) => setReason(target.value)}
          />
        )}
      </FormGrid>
      {isRestricted && (
        <PermitTypeChecklist
          name={subject}
          label={t('contractors.status.allowed')}
          value={types}
          onChange={setTypes}
        />
      )}
      {hasChanged && (
        <ButtonRow>
          <Button loading={action.busy === subject} onClick={handleApply}>
            {t('contractors.status.apply')}
          </Button>
        </ButtonRow>
      )}
    </Fold>
  )
}
