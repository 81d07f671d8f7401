/*
 * Starts from a space without hazards, changes a few inputs at a time and compares the outcome.
 * The tables put readings on a limit and just past it, so they pin down which side the limit
 * itself belongs to. Further cases replace the limits with a company's own, and the last ones fix
 * which error is reported for bad input.
 */
import { expect, test } from 'vitest'
import { confinedSpaceDetermination } from './confinedSpace'

/**
 * Each case overrides part of this, so a hazard in the result can come only from the override. The
 * depth of 1 m stays below the one that calls for a retrieval device.
 */
const HARMLESS = {
  measuredOxygenPercent: 20.9,
  measuredFlammablePercentOfLfl: 0,
  hasEngulfmentPotential: false,
  hasConfigurationHazard: false,
  hasOtherRecognizedHazard: false,
  entryDepthM: 1,
}

// Columns are the changed inputs, the company limits, the atmosphere codes and the permit reasons.
// The case with many hazards also fixes the order of the codes, because toEqual compares arrays
// place by place.
test.each([
  [{}, {}, [], []],
  [{ measuredOxygenPercent: 19.5 }, {}, [], []],
  [{ measuredOxygenPercent: 19.4 }, {}, ['OXYGEN_DEFICIENT'], ['HAZARDOUS_ATMOSPHERE']],
  [{ measuredOxygenPercent: 23.5 }, {}, [], []],
  [{ measuredOxygenPercent: 23.6 }, {}, ['OXYGEN_ENRICHED'], ['HAZARDOUS_ATMOSPHERE']],
  [{ measuredFlammablePercentOfLfl: 10 }, {}, [], []],
  [{ measuredFlammablePercentOfLfl: 10.1 }, {}, ['FLAMMABLE_EXCEEDS_LFL_TRIGGER'], ['HAZARDOUS_ATMOSPHERE']],
  [{ hasEngulfmentPotential: true }, {}, [], ['ENGULFMENT_POTENTIAL']],
  [
    {
      measuredOxygenPercent: 5,
      measuredFlammablePercentOfLfl: 80,
      hasEngulfmentPotential: true,
      hasConfigurationHazard: true,
      hasOtherRecognizedHazard: true,
    },
    {},
    ['OXYGEN_DEFICIENT', 'FLAMMABLE_EXCEEDS_LFL_TRIGGER'],
    ['HAZARDOUS_ATMOSPHERE', 'ENGULFMENT_POTENTIAL', 'CONFIGURATION_HAZARD', 'OTHER_RECOGNIZED_HAZARD'],
  ],
  [{ measuredOxygenPercent: 19.8 }, { oxygenMinPercent: 20 }, ['OXYGEN_DEFICIENT'], ['HAZARDOUS_ATMOSPHERE']],
  [{ measuredOxygenPercent: 23 }, { oxygenMaxPercent: 22 }, ['OXYGEN_ENRICHED'], ['HAZARDOUS_ATMOSPHERE']],
  [
    { measuredFlammablePercentOfLfl: 6 },
    { flammableLflTriggerPercent: 5 },
    ['FLAMMABLE_EXCEEDS_LFL_TRIGGER'],
    ['HAZARDOUS_ATMOSPHERE'],
  ],
])('a space with %o, company limits %o', (inputs, limits, atmosphereHazardReasons, reasons) => {
  // Both flags are worked out from the expected lists, so a flag that disagrees with its list
  // fails the test.
  expect(confinedSpaceDetermination({ ...HARMLESS, ...inputs }, limits)).toEqual({
    isPermitRequiredConfinedSpace: reasons.length > 0,
    reasons,
    atmosphereHazardous: atmosphereHazardReasons.length > 0,
    atmosphereHazardReasons,
    requiresMechanicalRetrievalDevice: false,
  })
})

// 1.524 m is 5 ft exactly and needs no device yet.
test.each([
  [1.524, false],
  [1.53, true],
])('%s m down, a device that pulls people out is needed: %s', (entryDepthM, needed) => {
  expect(confinedSpaceDetermination({ ...HARMLESS, entryDepthM })).toMatchObject({
    requiresMechanicalRetrievalDevice: needed,
  })
})

// In the first case two inputs are bad. The depth is named, because finiteness is checked for the
// three numbers before the range of the oxygen reading.
test.each([
  [{ entryDepthM: NaN, measuredOxygenPercent: -1 }, 'entryDepthM must be a finite number.'],
  [{ measuredOxygenPercent: 120 }, 'measuredOxygenPercent must be between 0 and 100.'],
  [{ measuredFlammablePercentOfLfl: -1 }, 'measuredFlammablePercentOfLfl must not be negative.'],
])('%o is refused', (inputs, message) => {
  expect(() => confinedSpaceDetermination({ ...HARMLESS, ...inputs })).toThrow(message)
})
