/*
 * Lays permits out as a table of seven columns, some of which stack several facts in one cell. It
 * keeps no state and neither filters nor sorts: the caller passes the rows and a function that
 * draws the last cell of each. Headers and the names of types and statuses come from the `permits`
 * translations, and moments go through one formatter bound to the current language.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table } from '@/ui/Table'
import { PERMIT_BADGES } from '../permitBadges'
import type { LibraryPermit } from '../permitRepository'

interface LibraryTableProps {
  permits: LibraryPermit[]
  /**
   * Becomes the `render` of the actions column as it stands, so it gets the whole permit of its
   * row.
   */
  renderActions: (permit: LibraryPermit) => ReactNode
}

export function LibraryTable({ permits, renderActions }: LibraryTableProps) {
  const { t, i18n } = useTranslation('permits')
  // Reads the language on each render, so the cells below need not pass it on.
  const when = (at: string | null) => formatMoment(at, i18n.language)
  return (
    <Table
      data={permits}
      getRowId={({ id }) => id}
      columns={[
        {
          key: 'number',
          header: `${t('library.col.number')} · ${t('library.col.type')}`,
          width: '12%',
          // The translation key is built from the type's code, so a new type needs its own text
          // under `type.`.
          render: ({ permitNumber, permitType }) => (
            <>
              <strong>{permitNumber}</strong>
              <div>{t(`type.${permitType}`)}</div>
            </>
          ),
        },
        {
          key: 'status',
          header: t('library.col.status'),
          // The longest status has to fit.
          width: '18%',
          onPhone: 'state',
          // A finished permit gets the badge of a closed one whatever its status, while the words
          // still name its own status.
          render: ({ status, finished }) => (
            <StatusBadge status={finished ? 'CLOSED' : PERMIT_BADGES[status]}>
              {t(`status.${status}`)}
            </StatusBadge>
          ),
        },
        {
          key: 'description',
          header: t('library.col.description'),
          width: '12%',
          onPhone: 'line',
          render: ({ description, contractor }) => (
            <>
              <TranslatedText text={description} />
              {contractor && <Note>{contractor}</Note>}
            </>
          ),
        },
        {
          key: 'requestedBy',
          header: `${t('library.col.requestedBy')} · ${t('library.col.created')}`,
          width: '13%',
          onPhone: 'field',
          // `bdi` keeps a name written in the other direction from reordering the text around it.
          // The dash stands in for null, not for an empty name.
          render: ({ requestedBy, createdAt }) => (
            <>
              <bdi>{requestedBy ?? '—'}</bdi>
              <div>{when(createdAt)}</div>
            </>
          ),
        },
        {
          key: 'closed',
          header: `${t('library.col.approved')} · ${t('library.col.closed')}`,
          width: '13%',
          // A closing moment and a reason are left out where there are none, so an open permit
          // shows its approval alone.
          render: ({ approvedAt, closedAt, closureReason }) => (
            <>
              <div>{when(approvedAt)}</div>
              {closedAt && <div>{when(closedAt)}</div>}
              {closureReason && <Note>{codeText('permits', 'closure', closureReason)}</Note>}
            </>
          ),
        },
        {
          key: 'links',
          header: t('library.col.links'),
          width: '12%',
          // The parent comes first, then the children. Without a parent, children A and B give "A،
          // B"; with neither, the joined text is empty and the dash takes its place.
          render: ({ parentNumber, children }) =>
            [parentNumber, ...children].filter(Boolean).join('، ') || '—',
        },
        { key: 'actions', header: '', width: '20%', onPhone: 'field', render: renderActions },
      ]}
    />
  )
}
