/*
 * Lays out one emergency plan as a paper: a header, then its scenarios, assembly points, contacts
 * and drills. It draws on its props and the current language alone and fetches nothing, so whoever
 * renders it decides which drills appear. Codes are turned into translated words, while assembly
 * points, names and phone numbers, which people typed, pass through inOwnDirection. Where the plan
 * names no scenario or assembly point, a dash is printed, so that the heading does not stand over
 * nothing.
 */
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentRegister } from '@/documents/DocumentRegister'
import { DocumentSection } from '@/documents/DocumentSection'
import { DocumentTable } from '@/documents/DocumentTable'
import { inOwnDirection } from '@/documents/inOwnDirection'
import type { EmergencyDrill, EmergencyPlan } from '@/registers/siteRecords'
import { formatEvacuationTime } from '../evacuationTime'
import styles from './preparedness.module.css'

/**
 * In the table of drills an evacuation time of 0 counts as not measured, just like null. The last
 * column prints the lessons and falls back to the observations only when the lessons are null or
 * undefined; an empty text stays empty.
 */
interface EvacuationPlanDocumentProps {
  /**
   * Its status decides whether the header carries the stop mark, and an interval of 0 or null
   * leaves out the sentence about how often to drill.
   */
  plan: EmergencyPlan
  /** Of this plan. */
  drills: EmergencyDrill[]
  /**
   * PlanCard hands over an empty text when the profile has no organization name.
   */
  organization: string
  /**
   * Comes from the caller's clock, so a test can fix the date that the header note prints.
   */
  madeAt: Date
}

/** What hangs at the gate: where to go, whom to call, and how the drills went. */
export function EvacuationPlanDocument({ plan, drills, organization, madeAt }: EvacuationPlanDocumentProps) {
  // Keys without a prefix are looked up in hseRegisters, the first namespace; the others need
  // `registers:` in front. The language also picks the separator of the scenarios: '، ' in Arabic,
  // ', ' otherwise.
  const { t, i18n } = useTranslation(['hseRegisters', 'registers'])
  // Serves the plan's own scenarios and the rows of drills, so one code reads the same in both.
  const scenario = (code: EmergencyDrill['scenario']) => t(`registers:emergency.scenario_.${code}`)
  return (
    <article className={styles.urgent}>
      <DocumentHeader
        notes={[t('evacuation.generatedBy', { date: formatShortDate(madeAt, i18n.language) })]}
        title={t('evacuation.planTitle')}
        subject={plan.title}
        organization={organization}
        // An old plan that still hangs at a gate sends people the wrong way.
        state={
          plan.status === 'SUPERSEDED'
            ? { text: t('registers:emergency.status.SUPERSEDED'), tone: 'stop' }
            : undefined
        }
      />
      <DocumentSection title={t('evacuation.scenarios')}>
        <p>{plan.scenarios.map(scenario).join(i18n.language === 'ar' ? '، ' : ', ') || '—'}</p>
      </DocumentSection>
      <DocumentSection title={t('evacuation.assemblyPoints')} isWhole>
        <p className={styles.asTyped}>{inOwnDirection(plan.assemblyPoints || '—')}</p>
      </DocumentSection>
      <DocumentSection title={t('evacuation.contacts')} isWhole>
        <DocumentTable
          none="—"
          rows={plan.contacts.map(({ role, name, phone }, place) => ({
            id: String(place),
            name: role,
            content: (
              <span className={styles.reached}>
                {inOwnDirection(name)}
                <strong>{inOwnDirection(phone)}</strong>
              </span>
            ),
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('evacuation.drills')}>
        {Boolean(plan.drillIntervalDays) && (
          <p>{t('evacuation.drillInterval', { days: plan.drillIntervalDays })}</p>
        )}
        <DocumentRegister
          none="—"
          columns={[
            t('registers:emergency.conductedAt'),
            t('registers:emergency.scenario'),
            t('registers:emergency.participants'),
            t('registers:emergency.evacuation'),
            t('registers:emergency.lessons'),
          ]}
          rows={drills.map((drill) => ({
            id: drill.id,
            cells: [
              formatShortDate(drill.conductedAt, i18n.language),
              scenario(drill.scenario),
              drill.participants ?? '—',
              formatEvacuationTime(drill.evacuationSeconds || null),
              drill.lessons ?? drill.observations ?? '',
            ],
          }))}
        />
      </DocumentSection>
    </article>
  )
}
