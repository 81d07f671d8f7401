/*
 * Draws a card from the state of `useGoverningLimits`: a failure notice first, then a line per
 * limit, then the written clauses.
 */
import { useTranslation } from 'react-i18next'
import { Card } from '@/ui/Card'
import { NotLoaded } from '@/ui/NotLoaded'
import { ClauseList } from './panel/ClauseList'
import { LimitLine } from './panel/LimitLine'
import type { GoverningLimitsState } from './useGoverningLimits'

/** Tells whoever plans a task which limits apply to it, and who set them. */
export function GoverningLimitsPanel({ state }: { state: GoverningLimitsState }) {
  const { t } = useTranslation(['limits', 'common'])
  const { limits, clauses, failed, tryAgain } = state
  // A failure alone keeps the card open, because an activity without limits may still have clauses
  // that did not load, and the button to try again sits here.
  if (!limits.length && !clauses.length && !failed) return null
  return (
    <Card title={t('panel.title')} note={t('panel.subtitle')}>
      {failed && <NotLoaded onTryAgain={tryAgain}>{t('common:limitsNotLoaded')}</NotLoaded>}
      {limits.map((limit) => (
        <LimitLine key={limit.parameter.key} limit={limit} />
      ))}
      {clauses.length > 0 && <ClauseList clauses={clauses} />}
    </Card>
  )
}
