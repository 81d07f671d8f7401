import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { DonutChart } from '@/ui/DonutChart'
import type { Counts } from '../fetchDashboard'
import { OTHER_COLOR } from './chartColors'

interface CodesDonutProps {
  counts: Counts
  /** Where the codes are named: a namespace, and the group in it. */
  texts: readonly ['hse' | 'assets' | 'moc', string]
  colors: Record<string, string | undefined>
  otherColor?: string
}

/** How many records there are of each class or status. The names are fetched when there is something to name. */
export function CodesDonut({
  counts,
  texts: [namespace, group],
  colors,
  otherColor = OTHER_COLOR,
}: CodesDonutProps) {
  const codes = Object.entries(counts)
  const { t } = useTranslation(codes.length > 0 ? ['dashboard', namespace] : ['dashboard'])
  const total = codes.reduce((sum, [, value]) => sum + value, 0)
  return (
    <DonutChart
      data={codes.map(([code, value]) => ({
        label: codeText(namespace, group, code),
        value,
        color: colors[code] ?? otherColor,
      }))}
      total={String(total)}
      size={120}
      emptyMessage={t('chart.none')}
    />
  )
}
