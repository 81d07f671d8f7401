/*
 * Lists a contractor's documents with their state and dates, and offers two actions: adding a
 * document, and having a stored file read by a machine check. Adding goes through DocumentForm and
 * the parent's onSaved. A check goes through the shared action and then onChecked, since its
 * result is shown in another panel and not in this list. The check is offered only for documents
 * that have a file, and only to those who may manage.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { OpenFile } from '@/organisation/OpenFile'
import type { Contractor } from '@/registers/contractorRecords'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Acting } from '../acting'
import { documentChecks } from './documentChecks'
import { DocumentForm } from './DocumentForm'
import { stateBadge } from './documentSummary'

interface DocumentsProps extends Acting {
  contractor: Contractor
  /**
   * Allows adding a document; starting a check depends on canManage instead.
   */
  canWrite: boolean
  canManage: boolean
  /** After an AI provider was to read a document, be it in vain. */
  onChecked: () => Promise<unknown>
}

/** Every paper of a contractor, those that were renewed included. */
export function Documents({ contractor, canWrite, canManage, action, onSaved, onChecked }: DocumentsProps) {
  const { t, i18n } = useTranslation('registers')
  // Swaps the button for the form, so only one of them is on the page at a time.
  const [isAdding, setAdding] = useState(false)
  const { documents } = contractor
  // Gives a label with its day, or null without a day; React draws nothing for null, so a missing
  // date leaves no lone label behind.
  const date = (label: string, day: string | null) => day && `${label} ${formatShortDate(day, i18n.language)}`
  // `then` runs onChecked whatever the action's outcome, as a failure is reported through the
  // `failed` text and does not reject. The id in the label lets only the button of this document
  // show as loading, although all share one action.
  const check = (id: string) =>
    action
      .run(`check ${id}`, () => documentChecks.run(id), { failed: t('contractors.checks.failed') })
      .then(onChecked)
  return (
    <Fold title={t('contractors.docs.title')} summary={documents.length} startsOpen>
      <Lines>
        {documents.map(({ id, kind, name, referenceNumber, issuedAt, expiresAt, filePath, state }) => (
          <Line
            key={id}
            end={
              <StatusBadge status={stateBadge(state)}>{t(`contractors.docs.states.${state}`)}</StatusBadge>
            }
          >
            <strong>{t(`contractors.docs.kinds.${kind}`)}</strong>
            <DotLine>
              <bdi>{name}</bdi>
              {referenceNumber && <bdi>{referenceNumber}</bdi>}
              {date(t('contractors.docs.issued'), issuedAt)}
              {date(t('contractors.docs.expires'), expiresAt)}
              {filePath && <OpenFile path={filePath}>{t('open')}</OpenFile>}
            </DotLine>
            {filePath && canManage && (
              <div>
                <Button
                  size="xs"
                  variant="ghost"
                  loading={action.busy === `check ${id}`}
                  onClick={() => void check(id)}
                >
                  {t('contractors.checks.run')}
                </Button>
              </div>
            )}
          </Line>
        ))}
      </Lines>
      {isAdding && (
        <DocumentForm
          contractorId={contractor.id}
          action={action}
          onSaved={onSaved}
          onClose={() => setAdding(false)}
        />
      )}
      {canWrite && !isAdding && (
        <ButtonRow>
          <Button size="sm" variant="ghost" onClick={() => setAdding(true)}>
            {t('contractors.docs.add')}
          </Button>
        </ButtonRow>
      )}
    </Fold>
  )
}
