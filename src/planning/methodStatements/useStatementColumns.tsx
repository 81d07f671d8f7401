/*
 * Builds the column definitions of a table of method statements, with translated headers and a
 * renderer for each cell. The hook reads the current language, so headers and dates change with
 * it.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import type { TableColumn } from '@/ui/Table'
import type { MethodStatementSummary } from '../methodStatementRecords'
import { StatementBadge } from './StatementBadge'

export function useStatementColumns() {
  const { t, i18n } = useTranslation('methodStatements')
  // Keeps the same array between renders until the translation function or the language changes.
  return useMemo(
    (): TableColumn<MethodStatementSummary>[] => [
      { key: 'title', header: t('columns.title'), render: ({ title }) => <TranslatedText text={title} /> },
      {
        key: 'project',
        header: t('projectNameLabel'),
        width: '22%',
        onPhone: 'line',
        // An empty text gets the dash as well as null, which ?? would not do.
        render: ({ projectName }) => projectName || '—',
      },
      {
        key: 'version',
        header: t('columns.version'),
        width: '10%',
        onPhone: 'line',
        render: ({ version }) => `v${version}`,
      },
      {
        key: 'status',
        header: t('columns.status'),
        width: '18%',
        onPhone: 'state',
        // The badge receives the whole summary, not just its status.
        render: (statement) => <StatementBadge statement={statement} />,
      },
      {
        key: 'createdAt',
        header: t('columns.createdAt'),
        width: '14%',
        onPhone: 'line',
        // The date depends on the language directly, which is why i18n.language is among the
        // dependencies below.
        render: ({ createdAt }) => formatShortDate(createdAt, i18n.language),
      },
    ],
    [t, i18n.language],
  )
}
