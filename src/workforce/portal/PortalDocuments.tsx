/*
 * Lists the company's documents with their state and expiry, and lets the contractor send another
 * one. A button and the form take turns in the same place, switched by local state. The form
 * collects the fields and the file, and the page's send function gets them together with the
 * storage prefix of this contractor; its result goes back to the form, which closes on success.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import type { PortalIdentity, PortalOverview } from '@/core/portalService'
import { CONTRACTOR_DOCUMENT_KINDS } from '@/registers/contractorRecords'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Send } from '../ContractorPortalPage'
import { PaperForm } from './PaperForm'
import { paperBadge } from './paperBadge'
import styles from './portal.module.css'

interface PortalDocumentsProps {
  identity: PortalIdentity
  documents: PortalOverview['documents']
  /**
   * Names the kind of submission under way, or null. The form shows itself as sending just when it
   * is DOCUMENT, so sending a worker does not affect it.
   */
  busy: string | null
  send: Send
}

/**
 * Used for both the list and the select, so a kind reads the same in the two places.
 */
const kindText = (kind: string) => codeText('registers', 'contractors.docs.kinds', kind)

export function PortalDocuments({ identity, documents, busy, send }: PortalDocumentsProps) {
  const { t, i18n } = useTranslation(['portal', 'registers'])
  // Closing removes the form from the tree, so whatever was typed or attached is gone when it is
  // opened again.
  const [isOpen, setOpen] = useState(false)
  // Organisation org and contractor delta give org/CONTRACTOR/delta. Workers' certificates go
  // under WORKER instead, which keeps the two apart.
  const prefix = `${identity.organizationId}/CONTRACTOR/${identity.contractorId}`
  // The rows are keyed by their position, which suits rows that hold no state of their own. No
  // issuer label is passed, so the shared form leaves that field out, and INSURANCE has to remain
  // one of the document kinds because the select starts on it.
  return (
    <Card title={t('documents.title')}>
      <div className={styles.parts}>
        {documents.length === 0 && <Note>{t('none')}</Note>}
        <Lines>
          {documents.map(({ kind, name, expiresAt, state }, place) => (
            <Line
              key={place}
              end={<StatusBadge status={paperBadge(state)}>{t(`documents.states.${state}`)}</StatusBadge>}
            >
              <DotLine>
                {kindText(kind)}
                <bdi>{name}</bdi>
                {expiresAt
                  ? t('documents.expires', { date: formatShortDate(expiresAt, i18n.language) })
                  : t('documents.noExpiry')}
              </DotLine>
            </Line>
          ))}
        </Lines>
        {isOpen ? (
          <PaperForm
            name="document"
            kinds={CONTRACTOR_DOCUMENT_KINDS.map((kind) => ({ value: kind, label: kindText(kind) }))}
            firstKind="INSURANCE"
            labels={{ kind: t('documents.type'), name: t('documents.name') }}
            isSending={busy === 'DOCUMENT'}
            onSend={(fields, file) => send('DOCUMENT', fields, { prefix, file })}
            onClose={() => setOpen(false)}
          />
        ) : (
          <ButtonRow>
            <Button variant="ghost" onClick={() => setOpen(true)}>
              {t('documents.send')}
            </Button>
          </ButtonRow>
        )}
      </div>
    </Card>
  )
}
