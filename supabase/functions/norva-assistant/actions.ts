/*
 * Decides which of a model's proposals are put before a person, and with what in them. The tables
 * say which actions there are, which fields each has, and which codes or pages a field takes;
 * actionsIn holds the proposals against them and drops what does not fit, field by field, instead
 * of refusing the whole. A new action needs an entry in FIELDS, and a new field with fixed values
 * one in CODES too.
 */
import { wordsIn } from '../shared/ai/reader.ts'

// What a model may propose to do. Nothing of it happens before a person confirms it.

/** The codes that a field takes, where it takes no free text. `actions.test.ts` compares them with the registers'. */
export const CODES: Record<string, readonly string[]> = {
  observationType: ['UNSAFE_ACT', 'UNSAFE_CONDITION', 'HAZARD', 'GOOD_PRACTICE'],
  category: [
    'PPE',
    'HOUSEKEEPING',
    'WORK_AT_HEIGHT',
    'LIFTING',
    'EXCAVATION',
    'ELECTRICAL',
    'FIRE',
    'TRAFFIC',
    'CHEMICALS',
    'TOOLS_EQUIPMENT',
    'SCAFFOLDING',
    'ENVIRONMENT',
    'OTHER',
  ],
  severity: ['LOW', 'MEDIUM', 'HIGH', 'CRITICAL'],
  permitType: [
    'GENERAL',
    'HOT_WORK',
    'WORK_AT_HEIGHT',
    'CONFINED_SPACE',
    'EXCAVATION',
    'LIFTING',
    'ISOLATION',
    'ELECTRICAL',
    'CHEMICALS',
    'PRESSURE_SYSTEMS',
    'LONE_WORK',
  ],
  classification: [
    'FATALITY',
    'LOST_TIME',
    'RESTRICTED_WORK',
    'MEDICAL_TREATMENT',
    'FIRST_AID',
    'NEAR_MISS',
    'DANGEROUS_OCCURRENCE',
    'OCCUPATIONAL_ILLNESS',
    'PROPERTY_DAMAGE',
    'ENVIRONMENTAL',
    'OTHER',
  ],
}

/**
 * Also the list of the actions themselves: a type that is no key here is dropped. The check goes
 * by the field's name alone, so the same name takes the same codes in every action.
 */
export const FIELDS: Record<string, readonly string[]> = {
  navigate: ['path'],
  create_observation: [
    'description',
    'location',
    'observationType',
    'category',
    'severity',
    'immediateAction',
  ],
  create_corrective_action: ['title', 'description', 'dueDate'],
  create_permit_draft: ['permitType', 'description', 'area', 'hours', 'coldPermitNumber'],
  report_incident: ['classification', 'description'],
  create_toolbox_talk: ['topic', 'notes'],
  create_moc: ['title', 'description'],
  create_method_statement: ['title', 'projectName', 'workAreas', 'description'],
  report_emergency: ['description'],
}

/** Pages that a model may offer to open. */
export const PAGES: Record<string, string> = {
  '/dashboard': 'figures and what needs attention',
  '/tasks/new': 'plan a task with its calculator',
  '/permits': 'permits to work',
  '/permits/library': 'what each permit type asks for',
  '/method-statements': 'method statements',
  '/risk-assessments': 'risk assessments',
  '/critical-controls': 'critical controls',
  '/moc': 'change requests',
  '/lift-plans': 'lift plans',
  '/calculators': 'engineering calculators',
  '/incidents': 'incidents',
  '/observations': 'safety observations',
  '/corrective-actions': 'corrective actions',
  '/emergency': 'report an emergency',
  '/emergency-preparedness': 'emergency plans and drills',
  '/assets': 'machines and equipment, their inspections and certificates',
  '/workers': 'workers and their certificates',
  '/toolbox-talks': 'toolbox talks',
  '/contractors': 'contractors',
  '/chemicals': 'chemicals and their data sheets',
  '/ppe': 'protective equipment issued',
  '/references': 'laws, standards and company documents',
  '/policies': 'company limits',
  '/reports': 'reports',
  '/hse': 'safety performance',
  '/help': 'help centre',
}

interface Action {
  type: string
  summary: string
  fields: Record<string, string>
}

const MOST_ACTIONS = 5
const LONGEST_FIELD = 4000

/** Those among the proposals that can be put before a person, with the fields that they have. */
export function actionsIn(proposed: unknown): Action[] {
  // Cut before the check, so proposals that turn out unusable still take one of the five places.
  return (Array.isArray(proposed) ? proposed : []).slice(0, MOST_ACTIONS).flatMap((one) => {
    const { type, summary, fields } = (one ?? {}) as Record<string, unknown>
    // Without hasOwn, a type like "constructor" would find what objects inherit, which is no list
    // of fields.
    const known = typeof type === 'string' && Object.hasOwn(FIELDS, type) ? FIELDS[type]! : []
    const given = known.flatMap((field) => {
      const value = fieldIn(field, (fields as Record<string, unknown> | undefined)?.[field])
      return value ? [[field, value]] : []
    })
    // This also drops unknown types, since they have no known fields, and is why `type` is surely
    // a string below. No single field is required: one that fits is enough.
    if (given.length === 0) return []
    return [{ type: type as string, summary: wordsIn(summary), fields: Object.fromEntries(given) }]
  })
}

function fieldIn(field: string, value: unknown): string {
  // Hours may come as the number 8 and become "8"; 0 becomes "0", which is not empty and so is
  // kept.
  const words = (typeof value === 'number' ? String(value) : wordsIn(value)).slice(0, LONGEST_FIELD)
  // "/permits" passes; "/permits/12" becomes empty, and the caller leaves it out.
  if (field === 'path') return Object.hasOwn(PAGES, words) ? words : ''
  const codes = CODES[field]
  // Codes have to match to the letter: "high" is no severity.
  return !codes || codes.includes(words) ? words : ''
}
