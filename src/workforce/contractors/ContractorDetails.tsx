/*
 * Puts together everything that is shown of one contractor: contact line, reason and limits of its
 * status, and the panels for officers, prequalification, documents, checks, profile and portal. It
 * loads only the document checks itself; contractor, links and accounts come from the parent. The
 * checks are held here because two siblings share them: Documents starts a check,
 * DocumentChecksPanel shows and decides it, and both call the same reload.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { TranslatedText } from '@/core/TranslatedText'
import { useLoaded } from '@/core/useLoaded'
import type { Contractor } from '@/registers/contractorRecords'
import type { ContractorLinks } from '@/registers/hseRegistersService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import type { Acting } from '../acting'
import { documentChecks } from './documentChecks'
import { DocumentChecksPanel } from './DocumentChecksPanel'
import { Documents } from './Documents'
import { type AccountChoice, OfficersPanel } from './OfficersPanel'
import { PortalAdminPanel } from './PortalAdminPanel'
import { PrequalificationPanel } from './PrequalificationPanel'
import { ProfilePanel } from './ProfilePanel'
import { StatusPanel } from './StatusPanel'

interface ContractorDetailsProps extends Acting {
  contractor: Contractor
  /**
   * Null is allowed: the prequalification panel then gets undefined links and an empty list of
   * questions.
   */
  links: ContractorLinks | null
  accounts: AccountChoice[]
  canWrite: boolean
  canManage: boolean
  canAssess: boolean
  onEdit: () => void
}

export function ContractorDetails(props: ContractorDetailsProps) {
  // What remains in `acting` is handed to the panels. Its onSaved is the parent's, except for
  // DocumentChecksPanel, where a later onSaved replaces it with the reload of the checks; put
  // before the spread, it would be overridden.
  const { contractor, links, accounts, canWrite, canManage, canAssess, onEdit, ...acting } = props
  // The permits texts are asked for as well, as codeText names the allowed permit types from them.
  const { t } = useTranslation(['registers', 'common', 'permits'])
  const { id, status, statusReason, restrictedPermitTypes } = contractor
  const checks = useLoaded(() => documentChecks.list(id), [id])
  // Types count only under RESTRICTED; any left over from an earlier restriction are ignored. They
  // are also part of StatusPanel's key: RESTRICTED with types a and b gives "RESTRICTED a,b", and
  // once a save changes either part, the panel remounts and drops its local state.
  const types = status === 'RESTRICTED' ? (restrictedPermitTypes ?? []) : []
  return (
    <>
      <DotLine>
        {contractor.contactName}
        {contractor.phone}
        {contractor.email}
        {t('contractors.workersCount', { count: contractor.workers })}
        {t('contractors.incidentsCount', { count: contractor.incidents })}
      </DotLine>
      <TranslatedText as="div" text={contractor.notes} />
      {status !== 'ACTIVE' && statusReason && (
        <div>{t('contractors.statusReason', { reason: statusReason })}</div>
      )}
      {types.length > 0 && (
        <div>
          {t('contractors.allowedTypes', {
            list: types.map((type) => codeText('permits', 'type', type)).join('، '),
          })}
        </div>
      )}
      <div>
        {canManage && <StatusPanel key={`${status} ${types.join()}`} {...acting} contractor={contractor} />}
        <OfficersPanel {...acting} contractorId={id} accounts={accounts} canManage={canManage} />
        <PrequalificationPanel
          {...acting}
          contractorId={id}
          links={links?.contractors.find((one) => one.id === id)}
          questions={links?.questions ?? []}
          canAssess={canAssess}
          canManage={canManage}
        />
        <Documents
          {...acting}
          contractor={contractor}
          canWrite={canWrite}
          canManage={canManage}
          onChecked={checks.reload}
        />
        <DocumentChecksPanel
          {...acting}
          checks={checks.value ?? []}
          canManage={canManage}
          onSaved={checks.reload}
        />
      </div>
      <div>
        <ProfilePanel action={acting.action} contractorId={id} />
      </div>
      <div>
        <PortalAdminPanel {...acting} contractorId={id} canManage={canManage} />
      </div>
      {canWrite && (
        <ButtonRow>
          <Button variant="ghost" onClick={onEdit}>
            {t('common:edit')}
          </Button>
        </ButtonRow>
      )}
    </>
  )
}
