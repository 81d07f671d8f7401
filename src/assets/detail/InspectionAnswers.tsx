/*
 * Loads the answers of one inspection and lists each item with its result and notes.
 */
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { Line, Lines } from '@/ui/Lines'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { StatusBadge } from '@/ui/StatusBadge'
import type { InspectionRecord } from '../assetRecords'
import { answerText, readAnswers } from '../inspectionAnswers'

export function InspectionAnswers({ inspection }: { inspection: InspectionRecord }) {
  const { t, i18n } = useTranslation('assetPages')
  const { value, loading, reload } = useLoaded(() => readAnswers(inspection), [inspection.id])
  // loading matters only while there is no value. With neither, the answers could not be read, and
  // the retry is shown.
  if (!value) {
    return loading ? <LoadingState size="sm" /> : <NotLoaded onTryAgain={reload}>{t('unread')}</NotLoaded>
  }
  // An empty array is truthy and gets past the check above, so it needs one of its own.
  if (!value.length) return <Note>{t('pdf.none')}</Note>
  // An item may come without a result, so answerText has to accept undefined. Only a result with
  // an outcome gets a badge; others are shown as plain text.
  return (
    <Lines>
      {value.map(({ item, result }) => (
        <Line
          key={item.id}
          end={
            result?.outcome ? (
              <StatusBadge status={result.outcome}>{answerText(result)}</StatusBadge>
            ) : (
              answerText(result)
            )
          }
        >
          {item.position}. {textIn(i18n.language, item.name, item.nameAr)}
          {result?.notes && <TranslatedText as="div" text={result.notes} />}
        </Line>
      ))}
    </Lines>
  )
}
