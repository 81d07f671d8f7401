/*
 * Turns a stored method statement into the plain texts and lists that inputs can hold, and turns
 * such a form back into the fields to save. Reading is tolerant: values of an unexpected type
 * inside the JSON-like parts become empty texts, objects or lists instead of throwing. Saving is
 * where blanks are cleaned away, so half-typed rows and trailing spaces survive as long as
 * somebody is editing. Apart from the persons, whose entries go out as typed, free texts are
 * trimmed on the way out.
 */
import type { MethodStatement } from '../methodStatementRecords'
import { METHOD_STATEMENT_WORK_TYPES, type WorkType } from './workTypes'

export interface ResponsiblePerson {
  name: string
  role: string
  phone: string
}

/** All that is written in a method statement besides its title and its steps, as its inputs hold it. */
export interface MethodStatementForm {
  projectName: string
  workAreas: string
  department: string
  projectDescription: string
  /**
   * An empty text stands for no date here; toMethodStatementFields stores it as null.
   */
  startDate: string
  endDate: string
  responsibleManager: string
  workTypes: WorkType[]
  otherPermits: string
  contractor: { name: string; responsible: string; phone: string }
  siteSupervisor: ResponsiblePerson
  safetyOfficer: ResponsiblePerson
  projectManager: ResponsiblePerson
  team: { name: string; job: string }[]
  equipment: string[]
  accessEgress: string
  emergencyProcedures: string
  emergencyContacts: { name: string; phone: string }[]
  assemblyPoint: string
  emergencyShower: string
  vehicleTraffic: string
}

/**
 * These names are keys both of the stored responsiblePersons object and of the form, so all places
 * have to change together.
 */
export const RESPONSIBLE_PERSONS = ['siteSupervisor', 'safetyOfficer', 'projectManager'] as const

// The stored values are read whatever earlier versions or other programs have put there.

const asText = (value: unknown) =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : ''

/**
 * Arrays and null also have the typeof 'object', hence the two extra tests. Details stored as [],
 * 'text' or null therefore all read as an object without entries.
 */
const asObject = (value: unknown) =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
    ? (value as Record<string, unknown>)
    : {}

/**
 * Anything but an array counts as an empty list, so callers can map without checking first.
 */
const asList = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

/** These texts of a stored value, whichever of them it has. */
function textsOf<Name extends string>(value: unknown, ...names: Name[]) {
  // Every requested name gets an entry, '' where nothing usable is stored: { phone: 20100 } read
  // for name and phone gives { name: '', phone: '20100' }.
  const stored = asObject(value)
  return Object.fromEntries(names.map((name) => [name, asText(stored[name])])) as Record<Name, string>
}

/**
 * Trims each value and keeps the keys. All values must be texts, so it suits rows such as team
 * members but not the whole form.
 */
const trimmed = <Texts extends Record<string, string>>(texts: Texts) =>
  Object.fromEntries(Object.entries(texts).map(([name, text]) => [name, text.trim()])) as Texts

/**
 * Columns of the record only need a fallback for null, whereas whatever lies inside formDetails,
 * the persons and the lists goes through the tolerant readers. A team member stored as the bare
 * text 'Ali' becomes { name: 'Ali', job: '' }.
 */
export function toMethodStatementForm(statement: MethodStatement): MethodStatementForm {
  const details = asObject(statement.formDetails)
  const people = asObject(statement.responsiblePersons)
  // A person who is missing from the stored object still yields three empty texts.
  const person = (name: (typeof RESPONSIBLE_PERSONS)[number]) =>
    textsOf(people[name], 'name', 'role', 'phone')
  // Unknown types are filtered out below, and since the form is what gets saved, the next save no
  // longer contains them.
  const workTypes = asList(details.workTypes)
  return {
    projectName: statement.projectName ?? '',
    workAreas: statement.workAreas ?? '',
    department: statement.department ?? '',
    projectDescription: statement.projectDescription ?? '',
    ...textsOf(details, 'startDate', 'endDate', 'responsibleManager', 'otherPermits'),
    workTypes: workTypes.filter((type): type is WorkType =>
      (METHOD_STATEMENT_WORK_TYPES as readonly unknown[]).includes(type),
    ),
    contractor: textsOf(statement.contractorData, 'name', 'responsible', 'phone'),
    siteSupervisor: person('siteSupervisor'),
    safetyOfficer: person('safetyOfficer'),
    projectManager: person('projectManager'),
    team: asList(statement.workTeam).map((member) =>
      typeof member === 'string' ? { name: member, job: '' } : textsOf(member, 'name', 'job'),
    ),
    equipment: asList(statement.equipmentPpe)
      .map((item) => (typeof item === 'string' ? item : asText(asObject(item).name)))
      .filter((item) => item !== ''),
    accessEgress: statement.accessEgressMethod ?? '',
    emergencyProcedures: statement.emergencyProcedures ?? '',
    emergencyContacts: asList(details.emergencyContacts).map((contact) => textsOf(contact, 'name', 'phone')),
    ...textsOf(details, 'assemblyPoint', 'emergencyShower'),
    vehicleTraffic: statement.vehicleTrafficRequirements ?? '',
  }
}

/**
 * Rows without content are dropped after trimming: a team member needs a name, equipment needs
 * some text, and a contact needs a name or a phone. A contact with only the phone '123' is kept
 * with an empty name.
 */
export function toMethodStatementFields(form: MethodStatementForm) {
  const { siteSupervisor, safetyOfficer, projectManager } = form
  return {
    projectName: form.projectName.trim(),
    workAreas: form.workAreas.trim(),
    department: form.department.trim(),
    projectDescription: form.projectDescription.trim(),
    contractorData: trimmed(form.contractor),
    responsiblePersons: { siteSupervisor, safetyOfficer, projectManager },
    workTeam: form.team.map(trimmed).filter(({ name }) => name !== ''),
    equipmentPpe: form.equipment.map((item) => item.trim()).filter((item) => item !== ''),
    accessEgressMethod: form.accessEgress.trim(),
    emergencyProcedures: form.emergencyProcedures.trim(),
    vehicleTrafficRequirements: form.vehicleTraffic.trim(),
    formDetails: {
      startDate: form.startDate || null,
      endDate: form.endDate || null,
      responsibleManager: form.responsibleManager.trim(),
      workTypes: form.workTypes,
      otherPermits: form.otherPermits.trim(),
      emergencyContacts: form.emergencyContacts.map(trimmed).filter(({ name, phone }) => name || phone),
      assemblyPoint: form.assemblyPoint.trim(),
      emergencyShower: form.emergencyShower.trim(),
    },
  }
}

/**
 * Derived from the function, so a field added to its result is part of this type at once.
 */
export type MethodStatementFields = ReturnType<typeof toMethodStatementFields>
