/** How charts tell the classes of incidents from each other. */
export const INCIDENT_CLASS_COLORS: Record<string, string | undefined> = {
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

/** For a class without a colour of its own. */
export const OTHER_CLASS_COLOR = '#94a3b8'
