/*
 * Builds the excavation form and turns its answers into five or six checks, four of which use the
 * depth. Ticking stable rock locks the choice of soil and drops the slope check.
 */
import { activityForm, check } from './forms/activityForm'
import { notNegative, positive } from './forms/admitted'
import { box, choice, number } from './forms/fields'

/** Excavation, the first activity there was. */
export const NewTaskPage = activityForm({
  activity: 'EXCAVATION',
  title: 'newTaskTitle',
  subtitle: 'newTaskSubtitle',
  fields: {
    lengthM: number('lengthLabel'),
    widthM: number('widthLabel'),
    depthM: number('depthLabel'),
    soilType: choice('soilTypeLabel', { A: 'soilTypeA', B: 'soilTypeB', C: 'soilTypeC' }, 'C', {
      lockedWhile: 'madeEntirelyInStableRock',
    }),
    madeEntirelyInStableRock: box('stableRockLabel', 'soilTypeHelper'),
    actualSetbackM: number('spoilDistanceLabel', 'spoilDistanceHelper', { above: [10, 'inMetres'] }),
  },
  // The setback is left out, as it serves its own check alone.
  context: ({ soilType, madeEntirelyInStableRock, lengthM, widthM, depthM }) => ({
    soilType,
    madeEntirelyInStableRock,
    lengthM,
    widthM,
    depthM: positive(depthM),
  }),
  // The list depends on the answers: in stable rock an empty array is spread and five checks
  // remain, otherwise maxSlope makes six. That check goes by the soil type, which has no bearing
  // in solid rock.
  checks: ({ lengthM, widthM, soilType, madeEntirelyInStableRock, actualSetbackM, ...sizes }) => {
    // Bounded once for the four checks that share it. It is read through sizes so that the bounded
    // value can take the name depthM without clashing with a parameter.
    const depthM = positive(sizes.depthM)
    return [
      check({
        kind: 'volume',
        needs: { lengthM: positive(lengthM), widthM: positive(widthM), depthM },
      }),
      check({
        kind: 'protectiveSystem',
        needs: { depthM, madeEntirelyInStableRock },
        isGoverned: true,
      }),
      check({ kind: 'egress', needs: { depthM }, isGoverned: true }),
      check({ kind: 'atmosphere', needs: { depthM } }),
      ...(madeEntirelyInStableRock ? [] : [check({ kind: 'maxSlope', needs: { soilType } })]),
      check({
        kind: 'spoilSetback',
        needs: { actualSetbackM: notNegative(actualSetbackM) },
        isGoverned: true,
      }),
    ]
  },
})
