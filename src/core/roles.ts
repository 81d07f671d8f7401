/** Every member has one of these. The owner has one too, and `isOwner` besides. */
export const ROLE_KEYS = ['admin', 'employee', 'supervisor', 'reviewer', 'viewer', 'work_supervisor'] as const

export type RoleKey = (typeof ROLE_KEYS)[number]

type Role = string | null | undefined

const oneOf =
  (...roles: RoleKey[]) =>
  (role: Role) =>
    (roles as Role[]).includes(role)

// These only shape what the interface offers. The backend decides every write by itself.

/** Creates operational records and acts on them. */
export const canWriteRecords = oneOf('admin', 'employee', 'supervisor')

/** Creates permits and works on them. */
export const canWritePermits = oneOf('admin', 'employee', 'supervisor', 'work_supervisor')

/** Writes method statements and risk assessments. */
export const canAuthorRecords = oneOf('admin', 'employee')

/** Keeps in order what the organisation shares, such as its places, and what others have added. */
export const isOwnerOrAdmin = (person: { isOwner: boolean; roleKey: string } | null) =>
  person !== null && (person.isOwner || person.roleKey === 'admin')

/** Answers for workers, and follows up what others report. */
export const isSupervising = (person: { isOwner: boolean; roleKey: string } | null) =>
  isOwnerOrAdmin(person) || person?.roleKey === 'supervisor'

/** Works on permits, reads change requests, sees emergencies, and does nothing else here. */
export const isPermitsOnlyRole = (role: Role, isOwner: boolean | undefined) =>
  role === 'work_supervisor' && !isOwner

/** Where such a person may go: their permits, the changes that these rest on, and where an alarm leads everybody. */
export const PERMITS_ONLY_PATHS = ['/permits', '/moc', '/emergency']

export const isForPermitsOnly = (path: string) =>
  PERMITS_ONLY_PATHS.some((allowed) => path === allowed || path.startsWith(`${allowed}/`))
