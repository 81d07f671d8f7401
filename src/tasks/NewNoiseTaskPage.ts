/*
 * Builds the noise form, whose measured periods of level and hours feed one exposure check.
 * Periods that add up to more than a day refuse the form.
 */
import { exceedOneDay } from './calculators/dayOfWork'
import { activityForm, check } from './forms/activityForm'
import { notNegative, someOf } from './forms/admitted'
import { duty, number } from './forms/fields'
import { measuredPeriods } from './forms/measuredPeriods'

export const NewNoiseTaskPage = activityForm({
  activity: 'NOISE',
  title: 'newNoiseTaskTitle',
  subtitle: 'newNoiseTaskSubtitle',
  fields: {
    segments: measuredPeriods(
      'noSegmentsLabel',
      'noSegmentsHelper',
      {
        levelDba: 'noLevelLabel',
        hours: 'noHoursLabel',
      },
      'noiseSegments',
    ),
    impulsePeakDb: number('noPeakLabel', 'noPeakHelper'),
    hearingProtectionFitted: duty('noProtectionLabel', 'noProtectionHelper', 'noiseExposure'),
  },
  refusal: ({ segments }) => (exceedOneDay(segments) ? 'noHoursTooMany' : undefined),
  // What the form and the check call segments is noiseSegments in the context, so code that reads
  // the context has to use that name.
  context: ({ segments, impulsePeakDb, hearingProtectionFitted }) => ({
    hearingProtectionFitted,
    noiseSegments: someOf(segments),
    impulsePeakDb: notNegative(impulsePeakDb),
  }),
  // The check rests on the periods; the peak is an extra, so a blank peak does not hold it back.
  checks: ({ segments, impulsePeakDb }) => [
    check({
      kind: 'noiseExposure',
      needs: { segments: someOf(segments) },
      alsoTakes: [{ impulsePeakDb: notNegative(impulsePeakDb) }],
    }),
  ],
})
