import { useTranslation } from 'react-i18next'
import { ActivitySection } from './ActivitySection'
import { AssistantSection } from './AssistantSection'
import { CollapsibleSection } from './CollapsibleSection'
import { ControlsSection } from './ControlsSection'
import { EvidenceGapsSection } from './EvidenceGapsSection'
import { IndicatorsSection } from './IndicatorsSection'
import { LogbookSection } from './LogbookSection'
import { ReadinessSection } from './ReadinessSection'
import styles from './sections.module.css'
import { fetchSections } from './sectionsService'
import { useAnswer } from './useAnswer'
import { useLeadingIndicators } from './useLeadingIndicators'
import { WorkQueueSection } from './WorkQueueSection'

/** What waits, what is missing and what happened, in the order in which work on site needs it. */
export function DashboardSections({ reloadKey }: { reloadKey: number }) {
  const { t } = useTranslation('dashboard')
  const sections = useAnswer(fetchSections, reloadKey)
  const indicators = useLeadingIndicators(30)
  if (!sections) return null
  return (
    <div className={styles.sections}>
      <CollapsibleSection id="F" title={t('sec.controls')}>
        <ControlsSection controls={sections.controls} />
      </CollapsibleSection>
      <CollapsibleSection id="H" title={t('sec.workQueue')}>
        <WorkQueueSection queue={sections.queue} />
      </CollapsibleSection>
      <CollapsibleSection id="K" title={t('sec.gaps')}>
        <EvidenceGapsSection evidenceGaps={sections.evidenceGaps} />
      </CollapsibleSection>
      <CollapsibleSection id="I" title={t('sec.logbook')}>
        <LogbookSection logbook={sections.logbook} />
      </CollapsibleSection>
      <CollapsibleSection id="G" title={t('sec.readiness')}>
        <ReadinessSection readiness={sections.readiness} />
      </CollapsibleSection>
      <CollapsibleSection id="J" title={t('sec.leading')} defaultOpen={false}>
        <IndicatorsSection values={indicators} />
      </CollapsibleSection>
      <CollapsibleSection id="L" title={t('sec.activity')} defaultOpen={false}>
        <ActivitySection activity={sections.activity} />
      </CollapsibleSection>
      <CollapsibleSection id="M" title={t('sec.assistant')} defaultOpen={false}>
        <AssistantSection ai={sections.ai} />
      </CollapsibleSection>
    </div>
  )
}
