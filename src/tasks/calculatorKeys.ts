/** The results that each calculator records, by their kind. The backend takes no others. */
export const CALCULATOR_KINDS = {
  'excavation-core': ['volume', 'protectiveSystem', 'egress', 'atmosphere', 'maxSlope', 'spoilSetback'],
  'manual-handling-niosh-rwl': ['nioshLift'],
  'lifting-sling-tension': ['slingTension'],
  'working-at-height-fall-clearance': ['fallProtectionTrigger', 'fallClearance'],
  'hot-work-fire-watch': ['hotWorkFireWatch'],
  'chemicals-storage-segregation': ['storageCompatibility'],
  'confined-spaces-permit-determination': ['confinedSpaceDetermination'],
  'scaffolding-compliance-check': ['scaffoldCompliance'],
  'electrical-gfci-compliance': ['gfciCompliance'],
  'concrete-masonry-limited-access-zone': ['masonryAccessZone'],
  'steel-erection-fall-protection-tier': ['steelErectionFallProtection'],
  'steel-erection-connection-bolt-check': ['steelErectionBoltCheck'],
  'demolition-chute-safety': ['demolitionChuteSafety'],
  'ladder-setup-compliance': ['ladderSetupCompliance'],
  'power-line-clearance': ['powerLineClearance'],
  'gas-cylinder-compliance': ['gasCylinderCompliance'],
  'tool-setup-compliance': ['toolSetupCompliance'],
  'noise-exposure': ['noiseExposure'],
  'flammable-liquids-compliance': ['flammableLiquidsCompliance'],
  'silica-exposure': ['silicaExposure'],
} as const

export type TaskCalculatorKey = keyof typeof CALCULATOR_KINDS

export type CalculationOutputKind = (typeof CALCULATOR_KINDS)[TaskCalculatorKey][number]

const TASK_CALCULATOR_KEYS = Object.keys(CALCULATOR_KINDS) as TaskCalculatorKey[]

/**
 * What a result is recorded under. A calculator that answers otherwise than before takes a new version, which the backend
 * has to know as well.
 */
export const calculatorOf = (kind: CalculationOutputKind) => ({
  calculatorKey: TASK_CALCULATOR_KEYS.find((key) => CALCULATOR_KINDS[key].some((known) => known === kind))!,
  calculatorVersion: '1.0.0',
})
