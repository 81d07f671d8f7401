/*
 * Builds the form for work near power lines and utilities. The voltage and the planned approach go
 * to one governed clearance check, and the confirmations go to the context alone.
 */
import { activityForm, check } from './forms/activityForm'
import { notNegative, positive } from './forms/admitted'
import { box, duty, number, textsOf } from './forms/fields'

export const NewPowerLinesUtilitiesTaskPage = activityForm({
  activity: 'POWER_LINES_UTILITIES',
  title: 'newPowerLinesUtilitiesTaskTitle',
  subtitle: 'newPowerLinesUtilitiesTaskSubtitle',
  fields: {
    voltageKv: number('plVoltageLabel', 'plVoltageHelper'),
    plannedClosestApproachM: number('plClosestApproachLabel', 'plClosestApproachHelper', {
      above: [100, 'inMetres'],
    }),
    workZoneIdentified: duty(...textsOf('pl.workZoneIdentified')),
    // No duty: there may be no line, and beside a live one the check of the clearance judges.
    lineDeenergizedAndGroundedConfirmed: box(...textsOf('pl.lineDeenergizedAndGroundedConfirmed')),
    utilitiesLocatedBeforeExcavation: duty(...textsOf('pl.utilitiesLocatedBeforeExcavation')),
    exposedUtilitiesProtected: duty(...textsOf('pl.exposedUtilitiesProtected')),
  },
  // The rest holds the three duties and the box for a dead line, all passed on untouched.
  context: ({ voltageKv, plannedClosestApproachM, ...confirmed }) => ({
    ...confirmed,
    voltageKv: positive(voltageKv),
    plannedClosestApproachM: notNegative(plannedClosestApproachM),
  }),
  // The voltage alone is needed, so the approach may still be open. An approach of 0 is contact
  // with the line and has to be judged, so it is admitted, while the voltage has to be above 0.
  checks: ({ voltageKv, plannedClosestApproachM }) => [
    check({
      kind: 'powerLineClearance',
      needs: { voltageKv: positive(voltageKv) },
      alsoTakes: [{ plannedClosestApproachM: notNegative(plannedClosestApproachM) }],
      isGoverned: true,
    }),
  ],
})
