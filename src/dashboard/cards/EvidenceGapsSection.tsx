import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { codeText } from '@/core/codeText'
import { recordPage } from '@/core/recordPages'
import { canWriteRecords } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { textIn } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { StatusBadge } from '@/ui/StatusBadge'
import { PageLink } from './PageLink'
import styles from './sections.module.css'
import type { DashboardSectionsData } from './sectionsService'

export function EvidenceGapsSection({ evidenceGaps }: Pick<DashboardSectionsData, 'evidenceGaps'>) {
  const { t, i18n } = useTranslation('dashboard')
  const { profile } = useAuth()
  if (evidenceGaps.length === 0) return <p>{t('sec.noGaps')}</p>
  return evidenceGaps.map(({ kind, id, title, titleAr }, place) => (
    <p key={place} className={styles.badged}>
      <StatusBadge status="PENDING">{codeText('dashboard', 'sec.gap', kind)}</StatusBadge>{' '}
      <DotLine>
        <PageLink page={recordPage(kind, id) ?? '/'} id={id}>
          <TranslatedText text={textIn(i18n.language, title, titleAr)} />
        </PageLink>
        {canWriteRecords(profile?.roleKey) && t('sec.uploadHint')}
      </DotLine>
    </p>
  ))
}
