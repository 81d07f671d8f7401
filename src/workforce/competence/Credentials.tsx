/*
 * Lists what a worker lacks and what they hold, with a form for adding more. Requirements the
 * worker misses come first as notes, then the credentials, each as a CredentialLine that gets the
 * shared action and the rights. Writers can open CredentialForm below, which closes through the
 * state kept here.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import type { Acting } from '../acting'
import type { CompetencyRequirement, Worker } from '../workerRecords'
import styles from './competence.module.css'
import { CredentialForm } from './CredentialForm'
import { CredentialLine } from './CredentialLine'
import { criteriaOf } from './criteriaOf'

/**
 * Handed down from the page and passed on to each line. The two flags are tested apart, so
 * canManage alone does not bring the button for adding.
 */
export interface CredentialRights {
  canWrite: boolean
  /** Also suspends, revokes and reinstates. */
  canManage: boolean
}

interface CredentialsProps extends Acting, CredentialRights {
  worker: Worker
  requirements: CompetencyRequirement[]
}

/** What a worker can show for their competence. */
export function Credentials({ worker, requirements, ...acting }: CredentialsProps) {
  const { t, i18n } = useTranslation(['workforce', 'policies'])
  const [isAdding, setAdding] = useState(false)
  // Joins the worker's gaps to the full requirements by id, because the notes need criteria and
  // renewal months. The order is that of the requirements, and two gaps with the same id still
  // give one note. Until the requirements are loaded the list is empty and no note shows.
  const missed = requirements.filter(({ id }) =>
    worker.requirementGaps.some(({ requirementId }) => requirementId === id),
  )
  // CredentialForm gets the action and onSaved by name instead of the whole of acting, since it
  // spreads what it does not use itself into EditorForm.
  return (
    <section className={styles.parts}>
      {missed.map((requirement) => (
        <Note key={requirement.id}>
          <DotLine>
            {`${textIn(i18n.language, requirement.titleEn, requirement.titleAr)}: ${criteriaOf(requirement)}`}
            {requirement.renewalMonths && t('req.renew', { count: requirement.renewalMonths })}
          </DotLine>
        </Note>
      ))}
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
          worker={worker}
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
