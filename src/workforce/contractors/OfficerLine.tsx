/*
 * Shows one safety officer of a contractor as a line with a status badge, the permit types and the
 * period covered, and lets a manager change the status. The typed reason lives in this component,
 * and the buttons made by the local button helper read it when clicked. Each click goes through
 * action.run, which is given the shared failure text and onSaved, so the new status comes back
 * through the officer prop and not from local state.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import { type ContractorSafetyOfficer, peopleIdentityService } from '@/organisation/peopleIdentityService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { FromTo } from '@/ui/FromTo'
import { Line } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import type { Acting } from '../acting'

/**
 * Maps an officer's status to the status name StatusBadge takes. The visible words come from the
 * translations, so a new officer status needs an entry here and a translated label.
 */
const BADGES = { ACTIVE: 'VALID', SUSPENDED: 'SUSPENDED', REVOKED: 'CLOSED' }

interface OfficerLineProps extends Acting {
  officer: ContractorSafetyOfficer
  canManage: boolean
}

export function OfficerLine({ officer, canManage, action, onSaved, failed }: OfficerLineProps) {
  const { t, i18n } = useTranslation(['registers', 'permits'])
  const [reason, setReason] = useState('')
  const { id, status, permitTypes, personNumber, validFrom, validTo, statusReason } = officer
  // Binds the current language, so both ends of the period are formatted alike. Null is accepted
  // because either end may be absent.
  const date = (day: string | null) => formatShortDate(day, i18n.language)

  // Builds a button that moves the officer to one status. The run key joins target and id, as in
  // "SUSPENDED 42", and the loading test must use the same text, or the wrong button on the wrong
  // line would spin. Going back to ACTIVE sends the status alone, while the other two targets send
  // the typed reason along.
  const button = (to: ContractorSafetyOfficer['status'], label: string, variant: 'ghost' | 'danger') => (
    <Button
      size="sm"
      variant={variant}
      loading={action.busy === `${to} ${id}`}
      onClick={() =>
        action.run(
          `${to} ${id}`,
          () =>
            peopleIdentityService.saveCso(
              id,
              to === 'ACTIVE' ? { status: to } : { status: to, statusReason: reason },
            ),
          { failed, done: onSaved },
        )
      }
    >
      {label}
    </Button>
  )

  // An empty permitTypes list is shown as all types, not as none. ACTIVE offers suspend and
  // revoke, SUSPENDED offers reinstate, and REVOKED is final here: neither the reason field nor a
  // button appears.
  return (
    <Line
      end={<StatusBadge status={BADGES[status]}>{t(`contractors.officers.statuses.${status}`)}</StatusBadge>}
    >
      <strong>
        <bdi>{officer.fullName}</bdi>
      </strong>{' '}
      {personNumber && <bdi>({personNumber})</bdi>}
      <DotLine>
        {permitTypes.length > 0
          ? permitTypes.map((type) => codeText('permits', 'type', type)).join('، ')
          : t('contractors.officers.allTypes')}
        <FromTo from={date(validFrom)} to={date(validTo)} />
      </DotLine>
      {statusReason && <Note>{statusReason}</Note>}
      {canManage && status !== 'REVOKED' && (
        <>
          <TextField
            name={`reason-${id}`}
            label={t('contractors.status.reason')}
            value={reason}
            onChange={({ target }) => setReason(target.value)}
          />
          <ButtonRow areApart>
            {status === 'ACTIVE' && button('SUSPENDED', t('contractors.officers.suspend'), 'ghost')}
            {status === 'ACTIVE' && button('REVOKED', t('contractors.officers.revoke'), 'danger')}
            {status === 'SUSPENDED' && button('ACTIVE', t('contractors.officers.reinstate'), 'ghost')}
          </ButtonRow>
        </>
      )}
    </Line>
  )
}
