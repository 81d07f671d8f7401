/*
 * Shows one credential of a worker with its badge, dates, origin and paper, and opens the form for
 * changing its status. The badge and the wording of the expiry follow the state, while the right
 * to change follows the status together with the reader's rights. What the line gets for acting
 * goes on unchanged to CredentialStatusForm.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { entered } from '@/core/entered'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { OpenFile } from '@/organisation/OpenFile'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { LinkButton } from '@/ui/LinkButton'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Acting } from '../acting'
import type { WorkerCredential } from '../workerRecords'
import styles from './competence.module.css'
import type { CredentialRights } from './Credentials'
import { CredentialStatusForm } from './CredentialStatusForm'

/**
 * Maps each state of a credential to the status StatusBadge is given. SUSPENDED and REVOKED share
 * one, so the label beside it is what tells them apart. A new state needs an entry here.
 */
const TONES = {
  VALID: 'VALID',
  EXPIRING: 'EXPIRING_SOON',
  EXPIRED: 'EXPIRED',
  SUSPENDED: 'REJECTED',
  REVOKED: 'REJECTED',
  WITHDRAWN: 'CLOSED',
}

interface CredentialLineProps extends Acting, CredentialRights {
  credential: WorkerCredential
}

export function CredentialLine({ credential, ...acting }: CredentialLineProps) {
  const { t, i18n } = useTranslation(['workforce', 'policies'])
  const [isChanging, setChanging] = useState(false)
  // Two vocabularies: status knows ACTIVE, where state has VALID, EXPIRING and EXPIRED. Comparing
  // one with a word of the other would never match.
  const { status, state, expiresAt, issuedAt, activityKey, filePath } = credential
  const date = (day: string) => ({ date: formatShortDate(day, i18n.language) })
  // Writers may change an active credential, but a suspended one takes canManage. In other
  // statuses, such as WITHDRAWN, the line offers no change to anyone, and a form left open
  // disappears as well.
  const mayChange = status === 'ACTIVE' ? acting.canWrite : status === 'SUSPENDED' && acting.canManage
  return (
    <Line end={<StatusBadge status={TONES[state]}>{t(`cred.states.${state}`)}</StatusBadge>}>
      <div className={status === 'WITHDRAWN' ? styles.over : undefined}>
        <TranslatedText as="strong" text={credential.name} />
        <br />
        <DotLine>
          {t(`cred.kinds.${credential.kind}`)}
          {activityKey && codeText('policies', 'activity', activityKey)}
          {credential.issuer}
          {credential.referenceNumber}
          {issuedAt && t('cred.issuedOn', date(issuedAt))}
          {expiresAt && t(state === 'EXPIRED' ? 'cred.expiredOn' : 'cred.expiresOn', date(expiresAt))}
          {entered({ by: credential.recordedByName, at: credential.recordedAt, on: issuedAt, person: null })}
          {filePath && <OpenFile path={filePath}>{t('open')}</OpenFile>}
          {mayChange && !isChanging && (
            <LinkButton onClick={() => setChanging(true)}>{t('cred.change')}</LinkButton>
          )}
        </DotLine>
        <TranslatedText as="p" text={credential.statusReason} className={styles.reason} />
      </div>
      {mayChange && isChanging && (
        <CredentialStatusForm credential={credential} onClose={() => setChanging(false)} {...acting} />
      )}
    </Line>
  )
}
