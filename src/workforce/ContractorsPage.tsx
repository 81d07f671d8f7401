/*
 * Shows the contractors as a searchable register, with totals above and the details of each inside
 * its entry. useRegister holds the list, the search, the form and the running action, and
 * RegisterPage draws from it. Links and people load separately, so the entries can appear before
 * either has answered. What is saved inside the details reloads both the contractors and their
 * links, while the add and edit form takes its handlers from the register.
 */
import { useTranslation } from 'react-i18next'
import { RegisterReportButtons } from '@/organisation/RegisterReportButtons'
import { useAuth } from '@/core/auth'
import { RegisterPage } from '@/core/RegisterPage'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { useLoaded } from '@/core/useLoaded'
import { useRegister } from '@/core/useRegister'
import { peopleRepository, withName } from '@/organisation/peopleRepository'
import type { Contractor } from '@/registers/contractorRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'
import { registersRepository } from '@/registers/registersRepository'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { RecordEntry } from '@/ui/RecordEntry'
import { ContractorBadges } from './contractors/ContractorBadges'
import { ContractorDetails } from './contractors/ContractorDetails'
import { ContractorEditor } from './contractors/ContractorEditor'
import { documentSummary } from './contractors/documentSummary'

/**
 * Counts contractors, not documents, and leaves out those who are not active. An active contractor
 * with two expired papers and one expiring adds one to each of the three figures; a restricted one
 * with the same papers adds nothing.
 */
function totalsOf(contractors: Contractor[]) {
  // map also passes the index and the array, so a second parameter added to documentSummary would
  // receive the index here.
  const active = contractors.filter(({ status }) => status === 'ACTIVE').map(documentSummary)
  return {
    total: active.length,
    expired: active.filter(({ expired }) => expired > 0).length,
    expiring: active.filter(({ expiring }) => expiring > 0).length,
  }
}

/** Who works for the organisation, and whether anything is against it. */
export function ContractorsPage() {
  const { t } = useTranslation(['registers', 'workforce', 'permits'])
  const { profile } = useAuth()
  // The second function lists the texts that the search goes through. The status is given as its
  // translated word, so people find a contractor by what they read on the screen and not by the
  // stored code.
  const contractors = useRegister(
    () => registersRepository.listContractors(),
    ({ name, contractorNumber, trade, contactName, status }) => [
      name,
      contractorNumber,
      trade,
      contactName,
      t(`contractors.statuses.${status}`),
    ],
  )
  const links = useLoaded(() => hseRegistersService.contractorLinks())
  const people = useLoaded(() => peopleRepository.listPeople())
  // Empty until the people have loaded, and without those whose account is not active.
  const accounts = (people.value ?? []).filter(({ status }) => status === 'active').map(withName)
  // The details are drawn from the contractor and from the links, so reloading one alone could
  // leave the other half of an entry as it was before saving.
  const reload = () => Promise.all([contractors.reload(), links.reload()])
  // Rights come in three steps here: writing goes by the role key, assessing is for those who
  // manage and for supervisors, and managing is for owners and administrators.
  const canManage = isOwnerOrAdmin(profile)

  return (
    <RegisterPage
      register={contractors}
      actions={
        <RegisterReportButtons reportId="contractors" registers={() => import('./workforceReports')} />
      }
      texts={{
        title: t('contractors.title'),
        subtitle: t('contractors.subtitle'),
        search: t('search'),
        add: t('contractors.add'),
        none: t('contractors.none'),
        notLoaded: t('loadError'),
      }}
      totals={<Note>{t('contractors.totals', totalsOf(contractors.items))}</Note>}
      canAdd={canWriteRecords(profile?.roleKey)}
      renderForm={(contractor) => (
        <ContractorEditor key={contractor.id} contractor={contractor} {...contractors.form} />
      )}
    >
      {(contractor) => {
        // The kinds are translated one by one before they are joined, and with none missing the
        // whole phrase is left out of the line.
        const missing = documentSummary(contractor).missing.map((kind) => t(`contractors.docs.kinds.${kind}`))
        return (
          <RecordEntry
            {...contractors.entry(contractor)}
            title={
              <>
                <bdi>{contractor.name}</bdi>{' '}
                {contractor.contractorNumber && <bdi>({contractor.contractorNumber})</bdi>}
              </>
            }
            state={<ContractorBadges contractor={contractor} />}
            details={
              <DotLine>
                {contractor.trade && <bdi>{contractor.trade}</bdi>}
                {missing.length > 0 && t('contractors.missing', { list: missing.join('، ') })}
              </DotLine>
            }
          >
            <ContractorDetails
              contractor={contractor}
              links={links.value}
              accounts={accounts}
              action={contractors.action}
              onSaved={reload}
              failed={t('saveError')}
              canWrite={canWriteRecords(profile?.roleKey)}
              canManage={canManage}
              canAssess={canManage || profile?.roleKey === 'supervisor'}
              onEdit={() => contractors.edit(contractor)}
            />
          </RecordEntry>
        )
      }}
    </RegisterPage>
  )
}
