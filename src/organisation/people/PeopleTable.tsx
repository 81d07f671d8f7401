/*
 * Lays out the people as a table, one row each, and leaves the cells that can be changed to
 * components of their own. Those cells get the same `controls`, through which they learn whether
 * the viewer is an owner, what there is to choose from and how to carry a change out. The table
 * itself keeps no state.
 */
import { Fragment, memo } from 'react'
import { useTranslation } from 'react-i18next'
import { Table, type TableColumn } from '@/ui/Table'
import { AccountCell } from './AccountCell'
import { ContractorCell } from './ContractorCell'
import { JobFunctionCell } from './JobFunctionCell'
import type { PeopleControls } from './peopleControls'
import styles from './PeopleTable.module.css'
import { RoleCell } from './RoleCell'
import { SignatureBadge } from './SignatureBadge'
import type { Member } from './loadMembers'

interface PeopleTableProps {
  members: Member[]
  isLoading: boolean
  /**
   * Must stay the same object between renders if nothing in it has changed. memo compares props by
   * reference, so a fresh object or a fresh `members` array draws the whole table again.
   */
  controls: PeopleControls
}

/** Drawn anew only when the people change: an organisation can have thousands. */
export const PeopleTable = memo(function PeopleTable({ members, isLoading, controls }: PeopleTableProps) {
  const { t } = useTranslation('people')
  // The widths add up to 100%, so widening one column means narrowing another.
  const columns: TableColumn<Member>[] = [
    {
      key: 'name',
      header: t('columns.name'),
      width: '12%',
      // The name is isolated with bdi so that Arabic and Latin names do not disturb the direction
      // of what surrounds them. Without a known identity the number stays blank.
      render: ({ fullName, identity }) => (
        <>
          <bdi>{fullName}</bdi>
          <br />
          <small className={styles.number}>{identity?.personNumber}</small>
        </>
      ),
    },
    {
      key: 'email',
      header: t('columns.email'),
      width: '12%',
      onPhone: 'line',
      render: ({ email }) => <Email address={email} />,
    },
    {
      key: 'jobFunction',
      header: t('columns.jobFunction'),
      width: '17%',
      onPhone: 'folded',
      render: (member) => <JobFunctionCell member={member} controls={controls} />,
    },
    {
      key: 'contractor',
      header: t('columns.contractor'),
      width: '14%',
      onPhone: 'folded',
      // Depends on the job function beside it: only a contractor-side one gives the owner a select
      // here.
      render: (member) => <ContractorCell member={member} controls={controls} />,
    },
    {
      key: 'role',
      header: t('columns.role'),
      width: '18.5%',
      onPhone: controls.isOwner ? 'folded' : 'line',
      // What an owner sees here may be a select, so it is folded on a phone; for others it is
      // plain text and gets a line.
      render: (member) => <RoleCell member={member} controls={controls} />,
    },
    {
      key: 'signature',
      header: t('columns.signature'),
      width: '13%',
      onPhone: 'folded',
      // Read-only for owners too, so it takes no controls.
      render: ({ identity }) => <SignatureBadge identity={identity} />,
    },
    {
      key: 'status',
      header: t('columns.status'),
      width: '13.5%',
      onPhone: 'state',
      render: (member) => <AccountCell member={member} controls={controls} />,
    },
  ]
  return (
    <Table
      columns={columns}
      data={members}
      getRowId={({ id }) => id}
      loading={isLoading}
      emptyTitle={t('emptyTitle')}
      emptyMessage={t('emptyMessage')}
    />
  )
})

/** Breaks before an "@" or a point where the column is narrow. */
const Email = ({ address }: { address: string }) =>
  address.split(/(?=[@.])/).map((part, place) => (
    <Fragment key={place}>
      <wbr />
      {part}
    </Fragment>
  ))
