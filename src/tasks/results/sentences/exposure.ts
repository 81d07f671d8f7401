import { fixed, plain } from '../words'
import type { Describers } from './describers'

export const exposure: Describers<'confinedSpaceDetermination' | 'noiseExposure' | 'silicaExposure'> = {
  confinedSpaceDetermination: (result, { judged, say }) => [
    judged(result.isPermitRequiredConfinedSpace, 'permitRequired', 'permitNotRequired'),
    result.atmosphereHazardous && say('atmosphereHazardous'),
    result.requiresMechanicalRetrievalDevice && say('mechanicalRetrievalDeviceRequired'),
  ],

  noiseExposure: (result, { t, onCard, measured, judged, say }) => {
    const fraction = fixed(result.exposureFraction, 2)
    const excluded = result.excludedHoursBelow90 ?? 0
    return [
      measured('noExposureFraction', fraction, { fraction }),
      judged(result.exposureCompliant, 'noExposureCompliant', 'noExposureNonCompliant'),
      result.exceedsHighestTableLevel && say('noAbove115'),
      onCard && excluded > 0 && `${plain(excluded)} ${t('noExcludedBelow90')}`,
      judged(result.impulsePeakCompliant, 'noPeakCompliant', 'noPeakNonCompliant'),
    ]
  },

  silicaExposure: (result, { measured, say, coded, judged }) => {
    const average = fixed(result.twaUgM3, 1)
    return [
      measured('sdTwa', `${average} µg/m³`, { average }),
      result.abovePel
        ? say('sdAbovePel')
        : say(result.atOrAboveActionLevel ? 'sdAtOrAboveActionLevel' : 'sdBelowActionLevel'),
      result.monitoringAction && coded(`sdMonitoring.${result.monitoringAction}`),
      judged(
        result.medicalSurveillanceRequired,
        'sdMedicalSurveillanceRequired',
        'sdMedicalSurveillanceNotRequired',
      ),
    ]
  },
}
