/*
 * Turns power line, receptacle and tool results into ordered lists of statements. The wording
 * helpers arrive as the second argument, bound to either card or report, so one describer serves
 * both. describeResult drops false or missing entries and joins the rest in the order given here.
 */
import { as, fixed, plain } from '../words'
import type { Describers } from './describers'

export const electricalAndTools: Describers<'powerLineClearance' | 'gfciCompliance' | 'toolSetupCompliance'> =
  {
    powerLineClearance: (result, { measured, say, judged }) => {
      // Returns early so that no clearance figures stand beside a decision left to someone else.
      if (result.requiresUtilityOrEngineerDetermination) return [as('DECIDE', say('plUtilityDetermination'))]
      const distance = (key: 'plTableAClearance' | 'plPlanningTrigger', ft?: number, m?: number) => {
        // Metres are cut to two decimals, so 35 ft with 10.668000000000001 m reads '35 ft (10.67
        // m)'.
        const [feet, metres] = [plain(ft), fixed(m, 2)]
        return measured(key, `${feet} ft (${metres} m)`, { feet, metres })
      }
      return [
        distance('plTableAClearance', result.tableAClearanceFt, result.tableAClearanceM),
        distance('plPlanningTrigger', result.planningTriggerFt, result.planningTriggerM),
        // A company's own distance takes the place of the 20 ft, and never of the 50 ft above 350 kV.
        result.withinPlanningTrigger &&
          as('TO_PROVIDE', say('plWithinTrigger', { feet: result.planningTriggerFt === 50 ? '50' : '20' })),
        judged(result.clearanceCompliant, 'plClearanceCompliant', 'plClearanceNonCompliant'),
      ]
    },

    gfciCompliance: ({ ruleApplies, compliant }, { titled, say }) => {
      const judgement = compliant ? 'gfciCompliant' : 'gfciNonCompliant'
      // Just an explicit false exempts the receptacle; if ruleApplies is missing, a null compliant
      // counts as NOT_MET.
      const isBad = ruleApplies !== false && !compliant
      return [
        as(
          isBad ? 'NOT_MET' : 'MET',
          titled('gfciCompliance', say(ruleApplies === false ? 'gfciRuleNotApplicable' : judgement)),
        ),
      ]
    },

    toolSetupCompliance: (result, { judged, needed }) => [
      judged(result.cleaningAirCompliant, 'tlCleaningAirCompliant', 'tlCleaningAirNonCompliant'),
      needed(result.nailerMuzzleSafetyDeviceRequired, 'tlNailerDeviceRequired', 'tlNailerDeviceNotRequired'),
      needed(result.hoseFailureSafetyDeviceRequired, 'tlHoseDeviceRequired', 'tlHoseDeviceNotRequired'),
      needed(result.sprayGunSafetyDeviceRequired, 'tlSprayDeviceRequired', 'tlSprayDeviceNotRequired'),
      judged(result.wheelExposureCompliant, 'tlWheelExposureCompliant', 'tlWheelExposureNonCompliant'),
      judged(result.workRestCompliant, 'tlWorkRestCompliant', 'tlWorkRestNonCompliant'),
    ],
  }
