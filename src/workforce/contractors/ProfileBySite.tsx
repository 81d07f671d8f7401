/*
 * Lays out a contractor's permits, incidents and observations as a table with one row per project.
 * The rows come ready from the profile, and nothing is added up or sorted here.
 */
import { useTranslation } from 'react-i18next'
import type { ContractorProfile } from '@/registers/contractorRecords'
import { Table } from '@/ui/Table'

/**
 * Taken from the profile type itself, so a change to the shape of its bySite entries shows up here
 * as a type error.
 */
type SiteRow = ContractorProfile['bySite'][number]

/** The same, project by project. */
export function ProfileBySite({ rows }: { rows: SiteRow[] }) {
  const { t } = useTranslation('registers')
  return (
    <>
      <h4>{t('contractors.profile.bySite')}</h4>
      <Table
        data={rows}
        getRowId={({ projectId }) => projectId}
        columns={[
          {
            key: 'project',
            header: t('contractors.profile.project'),
            // The name is for display; rows are identified by projectId, so two projects may share
            // a name.
            render: ({ projectName }) => projectName,
          },
          { key: 'permits', header: t('contractors.profile.permits'), render: ({ permits }) => permits },
          {
            key: 'incidents',
            header: t('contractors.profile.incidents'),
            render: ({ incidents }) => incidents,
          },
          {
            key: 'observations',
            header: t('contractors.profile.observations'),
            render: ({ observations }) => observations,
          },
        ]}
      />
    </>
  )
}
