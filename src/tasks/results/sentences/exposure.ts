/*
 * Describes confined space, noise and silica results as lists of statements. An entry that does
 * not apply evaluates to false or another empty value in its place in the list, so the order of
 * the list is the order of the sentences.
 */
import { as, fixed, plain, withMeasure } from '../words'
import type { Describers } from './describers'

export const exposure: Describers<'confinedSpaceDetermination' | 'noiseExposure' | 'silicaExposure'> = {
  // Hazardous air adds its own NOT_MET beside the permit statement, so 19 % oxygen ends as NOT_MET
  // and not merely as something to provide.
  confinedSpaceDetermination: (result, { needed, say }) => [
    needed(result.isPermitRequiredConfinedSpace, 'permitRequired', 'permitNotRequired'),
    result.atmosphereHazardous && as('NOT_MET', say('atmosphereHazardous')),
    result.requiresMechanicalRetrievalDevice && as('TO_PROVIDE', say('mechanicalRetrievalDeviceRequired')),
  ],

  noiseExposure: (result, { t, onCard, measured, judged, say }) => {
    const fraction = fixed(result.exposureFraction, 2)
    // A missing count becomes 0, which drops the line about excluded hours.
    const excluded = result.excludedHoursBelow90 ?? 0
    return [
      // The fraction leaves out what is louder than its table: an hour at 117 dBA would read as 0.00.
      !result.exceedsHighestTableLevel && measured('noExposureFraction', fraction, { fraction }),
      judged(result.exposureCompliant, 'noExposureCompliant', 'noExposureNonCompliant'),
      result.exceedsHighestTableLevel && as('NOT_MET', say('noAbove115')),
      onCard && excluded > 0 && `${plain(excluded)} ${t('noExcludedBelow90')}`,
      judged(result.impulsePeakCompliant, 'noPeakCompliant', 'noPeakNonCompliant'),
    ]
  },

  silicaExposure: (result, { measured, say, coded, needed }) => {
    const average = fixed(result.twaUgM3, 1)
    // Kept in a variable because an average above the limit needs it twice: as its own statement
    // and as the measure handed to `withMeasure`.
    const dust = measured('sdTwa', `${average} µg/m³`, { average })
    return [
      dust,
      result.abovePel
        ? withMeasure(dust, as('NOT_MET', say('sdAbovePel')))
        : as('MET', say(result.atOrAboveActionLevel ? 'sdAtOrAboveActionLevel' : 'sdBelowActionLevel')),
      // The work may go on until the next samples are due.
      result.monitoringAction && coded(`sdMonitoring.${result.monitoringAction}`),
      needed(
        result.medicalSurveillanceRequired,
        'sdMedicalSurveillanceRequired',
        'sdMedicalSurveillanceNotRequired',
      ),
    ]
  },
}
