/*
 * Lists the company's workers with their certificates, and lets the contractor send a certificate
 * for one of them or put forward a new worker. Two independent pieces of local state decide which
 * forms are open, so a certificate form and the worker form may be open together. All sending goes
 * through the page's send function, whose result goes back to the form. A certificate needs the id
 * of a listed worker, so a new worker has to appear in the list before his papers can be sent.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import type { PortalIdentity, PortalOverview } from '@/core/portalService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Send } from '../ContractorPortalPage'
import { CREDENTIAL_KINDS } from '../workerRecords'
import { paperBadge } from './paperBadge'
import { PaperForm } from './PaperForm'
import { WorkerForm } from './WorkerForm'
import styles from './portal.module.css'

interface PortalWorkersProps {
  identity: PortalIdentity
  workers: PortalOverview['workers']
  /**
   * Holds the kind of submission under way, not the worker concerned. That is enough because no
   * more than one certificate form is open at a time.
   */
  busy: string | null
  send: Send
}

export function PortalWorkers({ identity, workers, busy, send }: PortalWorkersProps) {
  const { t, i18n } = useTranslation(['portal', 'workforce'])
  // The id of the worker whose certificate form is open, or null. Choosing another worker closes
  // the first form and drops what was typed there. Holding a single id also keeps two forms named
  // certificate from being on the page at once.
  const [certified, setCertified] = useState<string | null>(null)
  const [isAdding, setAdding] = useState(false)
  // Organisation org and a worker with the id w1 give org/WORKER/w1, so each worker's files have a
  // prefix of their own.
  const prefixOf = (workerId: string) => `${identity.organizationId}/WORKER/${workerId}`
  // The worker's id is added after the form's fields are spread, so no field could replace it. An
  // issuer label is passed here, which makes the shared form ask for the issuer, and TRAINING has
  // to stay among the credential kinds as the first choice. A credential without an expiry date
  // shows its name alone. A new worker is sent without a prefix, as there is no file to store.
  return (
    <Card title={t('workers.title', { count: workers.length })}>
      <div className={styles.parts}>
        {workers.length === 0 && <Note>{t('none')}</Note>}
        <Lines>
          {workers.map(({ id, fullName, jobTitle, workerCode, credentials }) => (
            <Line key={id} name={fullName}>
              <div className={styles.parts}>
                <DotLine>
                  <strong>
                    <bdi>{fullName}</bdi>
                  </strong>
                  {jobTitle && <bdi>{jobTitle}</bdi>}
                  {workerCode && <bdi>{workerCode}</bdi>}
                </DotLine>
                <ButtonRow>
                  {credentials.map(({ name, expiresAt, state }, place) => (
                    <StatusBadge key={place} status={paperBadge(state)}>
                      <bdi>{name}</bdi> {expiresAt && formatShortDate(expiresAt, i18n.language)}
                    </StatusBadge>
                  ))}
                </ButtonRow>
                {certified === id ? (
                  <PaperForm
                    name="certificate"
                    kinds={CREDENTIAL_KINDS.map((kind) => ({
                      value: kind,
                      label: t(`workforce:cred.kinds.${kind}`),
                    }))}
                    firstKind="TRAINING"
                    labels={{
                      kind: t('certificate.type'),
                      name: t('certificate.name'),
                      issuer: t('certificate.issuer'),
                    }}
                    isSending={busy === 'CREDENTIAL'}
                    onSend={(fields, file) =>
                      send('CREDENTIAL', { ...fields, workerId: id }, { prefix: prefixOf(id), file })
                    }
                    onClose={() => setCertified(null)}
                  />
                ) : (
                  <Button size="sm" variant="ghost" onClick={() => setCertified(id)}>
                    {t('workers.sendCertificate')}
                  </Button>
                )}
              </div>
            </Line>
          ))}
        </Lines>
        {isAdding ? (
          <WorkerForm
            isSending={busy === 'WORKER'}
            onSend={(fields) => send('WORKER', fields)}
            onClose={() => setAdding(false)}
          />
        ) : (
          <ButtonRow>
            <Button variant="ghost" onClick={() => setAdding(true)}>
              {t('workers.add')}
            </Button>
          </ButtonRow>
        )}
      </div>
    </Card>
  )
}
