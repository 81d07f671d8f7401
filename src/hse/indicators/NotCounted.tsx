import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import type { HseKpis } from '../indicatorRecords'

const KINDS = ['incidents', 'assets', 'openActions'] as const

/** What a project's figures leave out. A yard's machines never have a project, but an accident happened somewhere. */
export function NotCounted({ withoutProject }: Pick<HseKpis, 'withoutProject'>) {
  const { t } = useTranslation('hsePages')
  const left = KINDS.filter((kind) => withoutProject?.[kind])
  if (!withoutProject || left.length === 0) return null
  const what = left.map((kind) => t(`report.without.${kind}`, { n: withoutProject[kind] })).join(' · ')
  const text = t('report.notCounted', { what })
  return withoutProject.incidents > 0 ? <Notice tone="warning">{text}</Notice> : <Note>{text}</Note>
}
