/*
 * Displays a finished engineering record and calculates nothing. The verdict comes from the whole
 * record through `resultBadge` and `resultText`; the numbers come from the entries of `result`,
 * and a notice takes their place when it is null. Warnings and the lists a result rests on appear
 * only when they hold something, joined into one line that is kept left to right whatever the
 * direction of the page.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { Emphasis } from '@/ui/Emphasis'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { EngineeringResult } from './record'
import { resultBadge, resultText } from './resultBadge'

/** What a result rests on, in the words of its calculator. */
const line = (lines: string[], heading?: ReactNode) =>
  lines.length > 0 && (
    <Note>
      {heading && <>{heading}: </>}
      <bdi dir="ltr">{lines.join(' · ')}</bdi>
    </Note>
  )

/** One run of a calculator: its verdict first, then its numbers, then what they rest on. */
export function ResultView({ result: record }: { result: EngineeringResult }) {
  const { t } = useTranslation('engineering')
  // A refused run has a null `result` and gives its reason in `warnings`, so these are shown
  // independently of the numbers.
  const { result, warnings, assumptions, formulaReferences, conditions, sourceReferences } = record
  return (
    <>
      <div>
        <StatusBadge status={resultBadge(record)}>{resultText(record)}</StatusBadge>{' '}
        <bdi>
          {record.calculatorId} v{record.calculatorVersion}
        </bdi>
        {record.reviewRequired && (
          <>
            {' · '}
            <strong>{t('reviewRequired')}</strong>
          </>
        )}
      </div>
      {result ? (
        <Facts
          facts={Object.entries(result).map(([key, value]) => [
            codeText('engineering', 'out', key),
            value === null ? null : <strong key={key}>{String(value)}</strong>,
          ])}
        />
      ) : (
        <Emphasis tone="danger">{t('noResult')}</Emphasis>
      )}
      {warnings.length > 0 && (
        <Emphasis tone="danger">
          {t('warnings')}: <bdi dir="ltr">{warnings.join(' · ')}</bdi>
        </Emphasis>
      )}
      {line(assumptions, t('assumptions'))}
      {line(formulaReferences, t('formulas'))}
      {line(conditions)}
      {line(sourceReferences, t('sources'))}
    </>
  )
}
