/*
 * Defines three reports: chemicals, emergency drills and emergency plans. Each names how its rows
 * are read, which project a row belongs to, and how each column draws its text from a row.
 * `requireData` stands between the repository and the rows. Translations are looked up inside the
 * column functions, so they follow the language in use when a report is made, not the one at
 * loading.
 */
import i18next from 'i18next'
import { formatEvacuationTime } from './evacuationTime'
import { registersRepository } from '@/registers/registersRepository'
import type { Chemical } from '@/registers/siteRecords'
import { day, joined, moment, report, requireData } from '@/organisation/reportTable'

/**
 * Three outcomes: missing without a file, the revision date with one, and a plain yes when there
 * is a file but no date to show.
 */
const dataSheet = ({ sdsPath, sdsRevisionDate }: Chemical) =>
  sdsPath ? day(sdsRevisionDate) || i18next.t('reports:yes') : i18next.t('reports:missing')

export const chemicals = report({
  read: () => requireData(registersRepository.listChemicals()),
  project: ({ projectId }) => projectId,
  columns: {
    chemical: ({ name }) => name,
    cas: ({ casNumber }) => casNumber,
    supplier: ({ supplier }) => supplier,
    ghs: ({ ghsPictograms }) => ghsPictograms.join(', '),
    // Without a signal word the value itself is passed on, so no translation is sought for a key
    // that ends in nothing.
    signal: ({ signalWord }) => signalWord && i18next.t(`registers:chemicals.signal.${signalWord}`),
    storage: ({ storageLocation }) => storageLocation,
    // Null leaves the cell without a value and drops the unit too, as a lone `kg` would say
    // nothing. A quantity of 0 is kept: with `kg` it joins `0` and `kg`.
    maxQuantity: ({ maxQuantity, quantityUnit }) =>
      maxQuantity === null ? null : joined([String(maxQuantity), quantityUnit]),
    label: ({ labelInPlace }) => i18next.t(labelInPlace ? 'reports:yes' : 'reports:no'),
    sds: dataSheet,
    authority: ({ authorityNotifiedAt }) => day(authorityNotifiedAt),
    status: ({ status }) => i18next.t(`registers:chemicals.status.${status}`),
  },
})

export const drills = report({
  read: async () => {
    const { plans, drills: conducted } = await requireData(registersRepository.listEmergency())
    // Drills carry only the id of their plan, so the titles are looked up by id. One map spares a
    // search through all plans for every drill.
    const titles = new Map(plans.map(({ id, title }) => [id, title]))
    // A drill without a plan, or with one that is not in the list, stays in the report with an
    // undefined title.
    return conducted.map((drill) => ({ ...drill, planTitle: titles.get(drill.planId ?? '') }))
  },
  // The bare value for the report itself; the column of the same name formats it for reading.
  date: ({ conductedAt }) => conductedAt,
  project: ({ projectId }) => projectId,
  columns: {
    date: ({ conductedAt }) => moment(conductedAt),
    scenario: ({ scenario }) => i18next.t(`registers:emergency.scenario_.${scenario}`),
    plan: ({ planTitle }) => planTitle,
    participants: ({ participants }) => participants,
    // Null means that no time was recorded and stays null instead of being formatted.
    evacuation: ({ evacuationSeconds }) =>
      evacuationSeconds === null ? null : formatEvacuationTime(evacuationSeconds),
    observations: ({ observations }) => observations,
    lessons: ({ lessons }) => lessons,
    actions: ({ actions }) => actions,
  },
})

export const emergencyPlans = report({
  // The same call as for the drills, of which only the plans are kept.
  read: async () => (await requireData(registersRepository.listEmergency())).plans,
  project: ({ projectId }) => projectId,
  columns: {
    plan: ({ title }) => title,
    // The row holds just an id; the lookup in the second argument turns it into what is shown.
    project: ({ projectId }, { project }) => project(projectId),
    scenarios: ({ scenarios }) =>
      joined(
        scenarios.map((scenario) => i18next.t(`registers:emergency.scenario_.${scenario}`)),
        '، ',
      ),
    assembly: ({ assemblyPoints }) => assemblyPoints,
    interval: ({ drillIntervalDays }) => drillIntervalDays,
    lastDrill: ({ lastDrillAt }) => day(lastDrillAt),
    nextDrill: ({ nextDrillDue }) => day(nextDrillDue),
    authority: ({ authorityNotifiedAt }) => day(authorityNotifiedAt),
    status: ({ status }) => i18next.t(`registers:emergency.status.${status}`),
  },
})
