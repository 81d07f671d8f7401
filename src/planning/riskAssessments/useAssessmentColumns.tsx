/*
 * Builds the columns of a table of risk assessment summaries: the heads come from the
 * translations, and a cell is drawn from the one summary it is given. Words, dates and the origin
 * follow the language of the reader.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import { ButtonRow } from '@/ui/ButtonRow'
import type { TableColumn } from '@/ui/Table'
import type { RiskAssessmentSummary } from '../riskAssessmentRecords'
import { AssessmentBadges } from './AssessmentActions'

export function useAssessmentColumns() {
  const { t, i18n } = useTranslation('methodStatements')
  // The same array is handed out until `t` or the language changes. A cell that comes to read
  // anything else from outside its summary needs that among the dependencies, or it goes on
  // showing the old value.
  return useMemo(
    (): TableColumn<RiskAssessmentSummary>[] => [
      {
        key: 'statement',
        header: t('raSection.methodStatement'),
        render: ({ methodStatementTitle, methodStatementVersion }) => (
          <>
            <TranslatedText text={methodStatementTitle} /> (v{methodStatementVersion})
          </>
        ),
      },
      {
        key: 'project',
        header: t('projectNameLabel'),
        width: '18%',
        onPhone: 'line',
        render: ({ project }) => project || '—',
      },
      {
        key: 'generatedBy',
        header: t('raSection.generatedBy'),
        width: '18%',
        // Whatever is not 'AI' is shown as made by the library, so a further kind of origin needs
        // a case of its own.
        render: ({ generatedBy, aiProvider }) =>
          generatedBy === 'AI'
            ? `${t('raSection.byAi')} · ${codeText('methodStatements', 'raSection.provider', aiProvider ?? '')}`
            : t('raSection.byLibrary'),
      },
      {
        key: 'status',
        header: t('columns.status'),
        width: '18%',
        onPhone: 'state',
        render: (assessment) => (
          <ButtonRow>
            <AssessmentBadges {...assessment} />
          </ButtonRow>
        ),
      },
      {
        key: 'createdAt',
        header: t('columns.createdAt'),
        width: '12%',
        onPhone: 'line',
        render: ({ createdAt }) => formatShortDate(createdAt, i18n.language),
      },
    ],
    [t, i18n.language],
  )
}
