import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import { recordPage } from '@/core/recordPages'
import { TranslatedParts } from '@/core/TranslatedParts'
import { textIn } from '@/core/translations'
import type { AttentionItem, DashboardData } from '../fetchDashboard'
import { attentionKind } from './attentionKinds'
import { DashboardCard } from './DashboardCard'
import styles from './dashboard.module.css'
import { ICONS } from './icons'
import { PageButton } from './PageButton'

function AttentionButton({ item }: { item: AttentionItem }) {
  const { i18n } = useTranslation('dashboard')
  const { record, tone, icon } = attentionKind(item.kind)
  const Icon = ICONS[icon]
  const isSevere = item.sev ? item.sev === 1 : tone === 'danger'
  return (
    <PageButton
      page={recordPage(record, item.id) ?? '/dashboard'}
      id={item.id}
      className={isSevere ? styles.severeEntry : styles.entry}
    >
      <Icon size={18} aria-hidden color={isSevere ? '#dc2626' : '#d97706'} />
      <span className={styles.lines}>
        <b>{codeText('dashboard', 'attention.kind', item.kind)}</b>
        <TranslatedParts text={textIn(i18n.language, item.title, item.titleAr)} />
        {item.due && <small>{formatShortDate(item.due, i18n.language)}</small>}
      </span>
    </PageButton>
  )
}

/** What somebody has to see to, the most serious first. */
export function AttentionCard({ data }: { data: DashboardData | null }) {
  const { t } = useTranslation('dashboard')
  const { attention: items = [], attentionCount: count = items.length } = data ?? {}
  const title = count > 0 ? `${t('attention.title')} (${count})` : t('attention.title')
  return (
    <DashboardCard title={title} loading={!data}>
      {items.length === 0 ? (
        <p className={styles.allWell}>{t('attention.none')}</p>
      ) : (
        <ul className={styles.entries}>
          {items.map((item, place) => (
            // One record can need attention twice, for the same reason.
            <li key={place}>
              <AttentionButton item={item} />
            </li>
          ))}
        </ul>
      )}
    </DashboardCard>
  )
}
