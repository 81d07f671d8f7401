import { exceedOneDay } from './calculators/dayOfWork'
import { noiseExposure } from './calculators/noise'
import { check } from './forms/activityForm'
import { notNegative, someOf } from './forms/admitted'
import { duty, number } from './forms/fields'
import { measuredPeriods } from './forms/measuredPeriods'
import { newTaskPage } from './forms/newTaskPage'

export const NewNoiseTaskPage = newTaskPage({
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
  context: ({ segments, impulsePeakDb, hearingProtectionFitted }) => ({
    hearingProtectionFitted,
    noiseSegments: someOf(segments),
    impulsePeakDb: notNegative(impulsePeakDb),
  }),
  checks: ({ segments, impulsePeakDb }) => [
    check({
      kind: 'noiseExposure',
      needs: { segments: someOf(segments) },
      alsoTakes: [{ impulsePeakDb: notNegative(impulsePeakDb) }],
      calculate: noiseExposure,
    }),
  ],
})
