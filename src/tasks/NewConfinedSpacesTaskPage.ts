/*
 * Builds the confined space form and hands all six answers to one governed check. Bounds are put
 * on the readings and the depth on their way into the check, while the context takes the answers
 * unchanged.
 */
import { activityForm, check } from './forms/activityForm'
import { notNegative, upTo } from './forms/admitted'
import { box, number } from './forms/fields'

export const NewConfinedSpacesTaskPage = activityForm({
  activity: 'CONFINED_SPACES',
  title: 'newConfinedSpacesTaskTitle',
  subtitle: 'newConfinedSpacesTaskSubtitle',
  fields: {
    // Clean air is only hinted at: a reading that nobody took must not pass for one.
    measuredOxygenPercent: number('oxygenPercentLabel', 'oxygenPercentHelper', {
      name: 'oxygenPercent',
      placeholder: '20.9',
    }),
    measuredFlammablePercentOfLfl: number('flammablePercentLflLabel', 'flammablePercentLflHelper', {
      name: 'flammablePercentLfl',
      placeholder: '0',
    }),
    entryDepthM: number('entryDepthLabel'),
    hasEngulfmentPotential: box('engulfmentLabel'),
    hasConfigurationHazard: box('configurationHazardLabel'),
    hasOtherRecognizedHazard: box('otherRecognizedHazardLabel'),
  },
  context: (space) => space,
  // The three boxes travel together as hazards, so a box added to the form reaches the check
  // without being named. Oxygen is a share of the air and stops at 100, but a flammable reading is
  // relative to the LFL and can pass 100, so it gets no upper bound.
  checks: ({ measuredOxygenPercent, measuredFlammablePercentOfLfl, entryDepthM, ...hazards }) => [
    check({
      kind: 'confinedSpaceDetermination',
      needs: {
        measuredOxygenPercent: upTo(100)(measuredOxygenPercent),
        measuredFlammablePercentOfLfl: notNegative(measuredFlammablePercentOfLfl),
        entryDepthM: notNegative(entryDepthM),
        ...hazards,
      },
      isGoverned: true,
    }),
  ],
})
