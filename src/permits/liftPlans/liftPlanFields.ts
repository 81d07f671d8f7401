interface DetailField {
  key: string
  /** Takes several lines. */
  isLong?: true
  craneOnly?: true
}

/** What a plan says of a lift, in the order in which it is edited and printed. */
export const LIFT_PLAN_DETAIL_FIELDS: DetailField[] = [
  { key: 'loadDescription', isLong: true },
  { key: 'verifiedWeightSource' },
  { key: 'loadDimensions' },
  { key: 'cogDescription' },
  { key: 'liftingPoints' },
  { key: 'riggingDescription', isLong: true },
  { key: 'accessories' },
  { key: 'craneModel', craneOnly: true },
  { key: 'craneConfiguration', craneOnly: true },
  { key: 'loadChartReference', craneOnly: true },
  { key: 'loadChartRevision', craneOnly: true },
  { key: 'radiusM' },
  { key: 'liftHeightM' },
  { key: 'slingAngleDeg' },
  { key: 'groundConditions' },
  { key: 'windLimit' },
  { key: 'windLimitSource' },
  { key: 'exclusionZone', isLong: true },
  { key: 'liftPath', isLong: true },
  { key: 'landingArea' },
  { key: 'tagLines' },
  { key: 'obstacles', isLong: true },
  { key: 'communications' },
  { key: 'sequence', isLong: true },
  { key: 'emergency', isLong: true },
  { key: 'assumptions', isLong: true },
]

export const isCraneLift = (details: Partial<Record<string, string>>) =>
  (details.equipmentType || 'CRANE') === 'CRANE'
