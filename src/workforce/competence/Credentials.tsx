import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import type { Acting } from '../acting'
import type { Worker } from '../workerRecords'
import styles from './competence.module.css'
import { CredentialForm } from './CredentialForm'
import { CredentialLine } from './CredentialLine'

export interface CredentialRights {
  canWrite: boolean
  /** Also suspends, revokes and reinstates. */
  canManage: boolean
}

interface CredentialsProps extends Acting, CredentialRights {
  worker: Worker
}

/** What a worker can show for their competence. */
export function Credentials({ worker, ...acting }: CredentialsProps) {
  const { t } = useTranslation('workforce')
  const [isAdding, setAdding] = useState(false)
  return (
    <section className={styles.parts}>
      {worker.credentials.length === 0 && <Note>{t('cred.none')}</Note>}
      <Lines>
        {worker.credentials.map((credential) => (
          <CredentialLine key={credential.id} credential={credential} {...acting} />
        ))}
      </Lines>
      {isAdding && (
        <CredentialForm
          action={acting.action}
          onSaved={acting.onSaved}
          workerId={worker.id}
          onClose={() => setAdding(false)}
        />
      )}
      {acting.canWrite && !isAdding && (
        <ButtonRow>
          <Button variant="ghost" size="sm" onClick={() => setAdding(true)}>
            {t('cred.add')}
          </Button>
        </ButtonRow>
      )}
    </section>
  )
}
