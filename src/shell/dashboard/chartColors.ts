type Colors = Record<string, string | undefined>

export const INCIDENT_CLASS_COLORS: Colors = {
  FATALITY: '#7f1d1d',
  LOST_TIME: '#dc2626',
  RESTRICTED_WORK: '#ea580c',
  MEDICAL_TREATMENT: '#d97706',
  OCCUPATIONAL_ILLNESS: '#b45309',
  FIRST_AID: '#ca8a04',
  NEAR_MISS: '#64748b',
  PROPERTY_DAMAGE: '#0891b2',
  ENVIRONMENTAL: '#16a34a',
  DANGEROUS_OCCURRENCE: '#9333ea',
  UNSAFE_CONDITION: '#475569',
}

/** Every other status of equipment is a bad one. */
export const ASSET_STATUS_COLORS: Colors = {
  AVAILABLE: '#16a34a',
  INSPECTION_DUE: '#d97706',
  CALIBRATION_DUE: '#ca8a04',
  UNDER_MAINTENANCE: '#0891b2',
  RETIRED: '#94a3b8',
}

export const CAPA_STATUS_COLORS: Colors = {
  OPEN: '#d97706',
  IN_PROGRESS: '#2563eb',
  DONE: '#7c3aed',
  VERIFIED: '#16a34a',
  CANCELLED: '#94a3b8',
}

export const MOC_STATUS_COLORS: Colors = {
  DRAFT: '#94a3b8',
  SUBMITTED: '#d97706',
  APPROVED: '#2563eb',
  IMPLEMENTED: '#7c3aed',
  CLOSED: '#16a34a',
  REJECTED: '#dc2626',
  CANCELLED: '#64748b',
}

export const OTHER_COLOR = '#94a3b8'
export const BAD_COLOR = '#dc2626'
