/**
 * Describes emergency plans, drills and chemicals as they are read from the backend, with the
 * fixed choices that some of their fields allow. The choices are constant arrays from which the
 * types are derived, so one list serves both the compiler and code that needs the values at run
 * time. Null marks what was not given.
 */
export const EMERGENCY_SCENARIOS = [
  'FIRE',
  'EVACUATION',
  'CHEMICAL_SPILL',
  'MEDICAL',
  'CONFINED_SPACE_RESCUE',
  'HEIGHT_RESCUE',
  'EARTHQUAKE',
  'OTHER',
] as const
export type EmergencyScenario = (typeof EMERGENCY_SCENARIOS)[number]

export interface EmergencyContact {
  role: string
  name: string
  phone: string
}

export interface EmergencyPlan {
  id: string
  title: string
  projectId: string | null
  scenarios: EmergencyScenario[]
  assemblyPoints: string | null
  contacts: EmergencyContact[]
  /** None or 0 for no reminders. */
  drillIntervalDays: number | null
  authorityNotifiedAt: string | null
  filePath: string | null
  status: 'ACTIVE' | 'SUPERSEDED'
  lastDrillAt: string | null
  /** From when the days to the next drill count. */
  lastBase: string | null
  nextDrillDue: string | null
}

export interface EmergencyDrill {
  id: string
  planId: string | null
  projectId: string | null
  scenario: EmergencyScenario
  conductedAt: string
  participants: number | null
  evacuationSeconds: number | null
  observations: string | null
  lessons: string | null
  /** How many corrective actions came of it. */
  actions: number
}

/**
 * Both lists come in one answer. `listEmergency` puts two empty lists in place of a null answer,
 * so readers need no check of their own.
 */
export interface EmergencyRegister {
  plans: EmergencyPlan[]
  drills: EmergencyDrill[]
}

export const GHS_PICTOGRAMS = [
  'GHS01',
  'GHS02',
  'GHS03',
  'GHS04',
  'GHS05',
  'GHS06',
  'GHS07',
  'GHS08',
  'GHS09',
] as const
export type GhsPictogram = (typeof GHS_PICTOGRAMS)[number]

/**
 * `NONE` is a choice of its own, while a chemical's null `signalWord` means that no choice is
 * recorded.
 */
export const SIGNAL_WORDS = ['DANGER', 'WARNING', 'NONE'] as const

export interface Chemical {
  id: string
  name: string
  tradeName: string | null
  casNumber: string | null
  supplier: string | null
  ghsPictograms: GhsPictogram[]
  signalWord: (typeof SIGNAL_WORDS)[number] | null
  hazardStatements: string | null
  storageLocation: string | null
  maxQuantity: number | null
  quantityUnit: string | null
  /** Whether the container says what it holds. */
  labelInPlace: boolean
  sdsRevisionDate: string | null
  authorityNotifiedAt: string | null
  projectId: string | null
  notes: string | null
  status: 'IN_USE' | 'DISCONTINUED'
  sdsPath: string | null
}
