/*
 * Builds the silica dust form from three duties, measured samples, the kind of monitoring and the
 * days in a respirator. Samples lead to the exposure check; while there are none, asksFor speaks
 * up about the respirator days instead. Samples that add up to more than a day refuse the form.
 */
import { exceedOneDay, SURVEILLANCE_DAYS_PER_YEAR } from './calculators/dayOfWork'
import { activityForm, check, wholeOf } from './forms/activityForm'
import { notNegative, someOf } from './forms/admitted'
import { box, duty, number, shownWhile, textsOf, tickedBox } from './forms/fields'
import { measuredPeriods } from './forms/measuredPeriods'

/**
 * The earlier result is asked for only while initial monitoring is unticked, since a first
 * measurement has none before it.
 */
export const NewSilicaDustTaskPage = activityForm({
  activity: 'SILICA_DUST',
  title: 'newSilicaDustTaskTitle',
  subtitle: 'newSilicaDustTaskSubtitle',
  fields: {
    table1ControlsFullyImplemented: duty(...textsOf('sd.table1ControlsFullyImplemented'), 'silicaExposure'),
    noDrySweepingOrCompressedAir: duty(...textsOf('sd.noDrySweepingOrCompressedAir')),
    writtenControlPlanInPlace: duty(...textsOf('sd.writtenControlPlanInPlace')),
    samples: measuredPeriods(
      'sdSamplesLabel',
      'sdSamplesHelper',
      {
        concentrationUgM3: 'sdConcentrationLabel',
        hours: 'sdHoursLabel',
      },
      'silicaSamples',
      'concentration',
    ),
    isInitialMonitoring: tickedBox(...textsOf('sd.isInitialMonitoring')),
    previousResultBelowActionLevel7DaysApart: shownWhile(
      'isInitialMonitoring',
      false,
      box(...textsOf('sd.previousBelowActionLevel')),
    ),
    respiratorDaysPerYear: number(...textsOf('sd.respiratorDaysPerYear')),
  },
  refusal: ({ samples }) => (exceedOneDay(samples) ? 'sdHoursTooMany' : undefined),
  // The samples and the kind of monitoring form one group, as the second describes the first,
  // while the respirator days stand outside it and so do not depend on samples. asksFor reads the
  // samples as silicaSamples, the name they get here. Blank days become NaN there and ask for
  // nothing.
  context: (dust) => ({
    table1ControlsFullyImplemented: dust.table1ControlsFullyImplemented,
    noDrySweepingOrCompressedAir: dust.noDrySweepingOrCompressedAir,
    writtenControlPlanInPlace: dust.writtenControlPlanInPlace,
    ...wholeOf([{ silicaSamples: someOf(dust.samples), isInitialMonitoring: dust.isInitialMonitoring }]),
    respiratorDaysPerYear: notNegative(dust.respiratorDaysPerYear),
  }),
  // Where there are samples, their result says so.
  asksFor: ({ silicaSamples, respiratorDaysPerYear }) => ({
    respiratorDaysPerYear:
      !silicaSamples && Number(respiratorDaysPerYear) >= SURVEILLANCE_DAYS_PER_YEAR && 'needsSurveillance',
  }),
  // The earlier result and the respirator days are separate extras, so either can be missing
  // without the other.
  checks: ({ samples, isInitialMonitoring, respiratorDaysPerYear, ...dust }) => [
    check({
      kind: 'silicaExposure',
      needs: { samples: someOf(samples), isInitialMonitoring },
      alsoTakes: [
        { previousResultBelowActionLevel7DaysApart: dust.previousResultBelowActionLevel7DaysApart },
        { respiratorDaysPerYear: notNegative(respiratorDaysPerYear) },
      ],
      isGoverned: true,
    }),
  ],
})
