import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { isArabic } from '@/core/translations'
import { StatusBadge } from '@/ui/StatusBadge'
import { OpenLink } from './OpenLink'
import { PageLink } from './PageLink'
import styles from './sections.module.css'
import type { DashboardSectionsData, FailingControl } from './sectionsService'

function FailingControlLine({ control }: { control: FailingControl }) {
  const { t, i18n } = useTranslation('dashboard')
  const { controlId, code, titleEn, titleAr, permitId, permitNumber, response, owner, hasEvidence, result } =
    control
  return (
    <p>
      <StatusBadge status="FAIL">{result}</StatusBadge>{' '}
      <PageLink page="/critical-controls?focus=" id={controlId}>
        {code}
      </PageLink>{' '}
      · {isArabic(i18n.language) ? titleAr : titleEn}
      {permitNumber && (
        <>
          {' · '}
          <PageLink page="/permits?focus=" id={permitId ?? ''}>
            {permitNumber}
          </PageLink>
        </>
      )}
      {` · ${codeText('dashboard', 'sec.response', response)} · ${owner || '—'} · `}
      {t(hasEvidence ? 'sec.evidence' : 'sec.noEvidence')}
    </p>
  )
}

export function ControlsSection({ controls }: Pick<DashboardSectionsData, 'controls'>) {
  const { t } = useTranslation('dashboard')
  const { active, permitsBlocked, siteStates, failing } = controls
  const states = Object.entries(siteStates ?? {}).map(
    ([state, count]) => `${codeText('dashboard', 'sec.state', state)}: ${count}`,
  )
  return (
    <>
      <p className={styles.secondary}>
        {[
          t('sec.controlsActive', { count: active }),
          t('sec.permitsBlockedByControls', { count: permitsBlocked }),
          ...states,
        ].join(' · ')}
      </p>
      {failing.length === 0 && <p>{t('sec.noControlFailures')}</p>}
      {failing.map((control) => (
        <FailingControlLine key={`${control.controlId} ${control.permitId}`} control={control} />
      ))}
      <OpenLink page="/critical-controls" />
    </>
  )
}
