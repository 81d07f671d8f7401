/*
 * Turns a contractor profile into titled groups of figures, from permits to workers and equipment.
 * The section helper gives each group its heading and facts, and the bad helper marks figures that
 * ought to be zero. Lists inside the profile are first made into short texts, which appear between
 * the groups only when they have entries. Nothing is loaded or stored, so the result depends on
 * the profile and the language alone.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import type { ContractorProfile } from '@/registers/contractorRecords'
import { Emphasis } from '@/ui/Emphasis'
import { type Fact, Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'

/** A figure that should be none. */
const bad = (value: number, shown: ReactNode = value) =>
  value > 0 ? <Emphasis tone="danger">{shown}</Emphasis> : shown

/**
 * A plain function and not a component, called while rendering. Each fact is a pair of label and
 * value, shown in the order given.
 */
const section = (title: string, facts: Fact[]) => (
  <>
    <h4>{title}</h4>
    <Facts facts={facts} />
  </>
)

/** What each area knows of a contractor, in numbers. */
export function ProfileFigures({ profile }: { profile: ContractorProfile }) {
  const { t } = useTranslation(['registers', 'hse', 'hseRegisters'])
  // The corrective actions are renamed to match the short name used in their section below.
  const { permits, incidents, observations, correctiveActions: actions, workers, equipment } = profile
  // Makes one text per classification code, the translated code followed by its count, as in
  // "name: 3". With no classifications the list is empty and its note is left out.
  const classes = Object.entries(incidents.byClassification).map(
    ([code, count]) => `${codeText('hse', 'class', code)}: ${count}`,
  )
  // Categories that came up repeatedly, each with its count in brackets. They are shown as a
  // warning, a milder tone than the danger used by bad.
  const repeated = observations.repeatCategories.map(
    ({ category, count }) => `${codeText('hseRegisters', 'observations.categories', category)} (${count})`,
  )
  // Zero stays plain and anything above it turns to the danger tone, but only for figures wrapped
  // in bad; totals and open counts are neutral. The findings row tests one number and shows two: 5
  // open findings with 2 high ones read "5 (2)" in danger, while 5 with none high read "5 (0)" in
  // plain text. The on-time row is a fraction of completed actions, not of all: 7 on time out of 9
  // completed reads "7/9", whatever the total is.
  return (
    <>
      {section(t('contractors.profile.permits'), [
        [t('contractors.profile.total'), permits.total],
        [t('contractors.profile.last12'), permits.last12Months],
        [t('contractors.profile.active'), permits.active],
        [t('contractors.profile.suspensions'), bad(permits.suspensions)],
        [t('contractors.profile.gasFailures'), bad(permits.gasTestFailures)],
        [t('contractors.profile.cancelled'), permits.cancelled],
      ])}
      {section(t('contractors.profile.incidents'), [
        [t('contractors.profile.total'), incidents.total],
        [t('contractors.profile.last12'), incidents.last12Months],
        [t('contractors.profile.nearMisses'), incidents.nearMisses],
        [t('contractors.profile.highPotential'), bad(incidents.highPotential)],
        [t('contractors.profile.lostDays'), bad(incidents.lostDays)],
        [t('contractors.profile.openNow'), incidents.open],
      ])}
      {classes.length > 0 && <Note>{classes.join(' · ')}</Note>}
      {section(t('contractors.profile.observations'), [
        [t('contractors.profile.total'), observations.total],
        [t('contractors.profile.openNow'), observations.open],
        [t('contractors.profile.stopWork'), bad(observations.stopWork)],
        [t('contractors.profile.highOrCritical'), bad(observations.highOrCritical)],
        [t('contractors.profile.goodPractice'), observations.goodPractice],
      ])}
      {repeated.length > 0 && (
        <Emphasis tone="warning">
          {t('contractors.profile.repeat')}: {repeated.join('، ')}
        </Emphasis>
      )}
      {section(t('contractors.profile.actions'), [
        [t('contractors.profile.total'), actions.total],
        [t('contractors.profile.openNow'), actions.open],
        [t('contractors.profile.overdue'), bad(actions.overdue)],
        [t('contractors.profile.onTime'), `${actions.completedOnTime}/${actions.completed}`],
      ])}
      {section(t('contractors.profile.people'), [
        [t('contractors.profile.activeWorkers'), workers.total],
        [t('contractors.profile.expiredCredentials'), bad(workers.withExpiredCredentials)],
        [t('contractors.profile.unfit'), bad(workers.medicallyUnfit)],
        [t('contractors.profile.medicalOverdue'), bad(workers.medicalOverdue)],
        [t('contractors.profile.equipment'), equipment.total],
        [t('contractors.profile.notAvailable'), bad(equipment.notAvailable)],
        [
          t('contractors.profile.findings'),
          bad(equipment.openHighFindings, `${equipment.openFindings} (${equipment.openHighFindings})`),
        ],
      ])}
    </>
  )
}
