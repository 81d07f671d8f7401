import type { GovernedParameterKey } from './limits'

/** What the Arabic interface shows for `baselineSource`. Invisible marks keep numerals where they belong. */
export const BASELINE_SOURCES_AR: Partial<Record<GovernedParameterKey, string>> = {
  fallProtectionTriggerM: '29 CFR 1926.501(b)(1) - \u200F6 أقدام (1.8 م)',
  maxFreeFallM: '29 CFR 1926.502(d) - سقوط حر 6 أقدام',
  maxDecelerationDistanceM: '29 CFR 1926.502(d) - مسافة تباطؤ 3.5 قدم',
  scaffoldFallProtectionTriggerM: '29 CFR 1926.451(g)(1) - \u200F10 أقدام',
  steelFallProtectionTriggerM: '29 CFR 1926.760 - \u200F15 قدمًا',
  protectiveSystemDepthM: '29 CFR 1926.652(a)(1) - \u200F5 أقدام (1.5 م)',
  egressDepthTriggerM: '29 CFR 1926.651(c)(2) - \u200F4 أقدام',
  egressMaxTravelM: '29 CFR 1926.651(c)(2) - \u200F25 قدمًا',
  spoilSetbackMinM: '29 CFR 1926.651(j)(2) - قدمان',
  ladderLandingExtensionM: '29 CFR 1926.1053(b)(1) - \u200F3 أقدام',
  hotWorkClearanceRadiusM: '29 CFR 1910.252(a) و NFPA 51B - \u200F35 قدمًا',
  fireWatchAfterWorkMinutes:
    'NFPA 51B 5.6.1.1 - \u200F60 دقيقة (أشد من 30 دقيقة في \u200E29 CFR 1910.252(a))',
  oxygenMinPercent: '29 CFR 1926.1202 (جو خطر) - \u200F19.5 %',
  oxygenMaxPercent: '29 CFR 1926.1202 (جو خطر) - \u200F23.5 %',
  flammableLflTriggerPercent: '29 CFR 1926.1202 (جو خطر) - \u200F10 % من الحد الأدنى للاشتعال',
  gasOxyFuelSeparationM: '29 CFR 1926.350(a)(10) - \u200F20 قدمًا',
  flammableIgnitionClearanceM: '29 CFR 1926.152(f)(3) - \u200F50 قدمًا',
  minSlingAngleDeg: 'ASME B30.9-2021 - أقل من 30 درجة مع الأفقي يتطلب موافقة هندسية',
  chuteDropTriggerM: '29 CFR 1926.252(a) - \u200F20 قدمًا',
  powerLinePlanningTriggerM: '29 CFR 1926.1408(a)(2) - \u200F20 قدمًا',
  silicaActionLevelUgM3: '29 CFR 1926.1153(b) - \u200F25 ميكروجرام/م³',
  silicaPelUgM3: '29 CFR 1926.1153(d)(1) - \u200F50 ميكروجرام/م³',
}
