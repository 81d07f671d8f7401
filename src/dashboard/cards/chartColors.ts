type Colors = Record<string, string | undefined>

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
