/*
 * Describes the sidebar as plain data: the order of its sections, and one entry for each page with
 * its label, path, icon and limits. The types are derived from the section list and the English
 * texts, so a misspelt section or a missing text fails when compiling. The limits are only stated
 * here; applying them is left to whoever reads the list.
 */
import {
  BadgeCheck,
  BookOpen,
  BrainCircuit,
  BriefcaseBusiness,
  Building2,
  Calculator,
  ChartNoAxesCombined,
  CircleQuestionMark,
  ClipboardCheck,
  ClipboardList,
  Clock,
  DoorOpen,
  Eye,
  FileChartColumn,
  FileCheck,
  FileWarning,
  FlaskConical,
  Forklift,
  GitCompareArrows,
  Handshake,
  HardHat,
  Images,
  Info,
  LibraryBig,
  LockKeyhole,
  MapPinned,
  Megaphone,
  MessagesSquare,
  NotebookPen,
  PackageCheck,
  Plug,
  Presentation,
  Scale,
  ScanEye,
  ScrollText,
  ShieldAlert,
  ShieldCheck,
  Siren,
  SlidersHorizontal,
  Stethoscope,
  Timer,
  TriangleAlert,
  UserCog,
  Users,
  Wrench,
  type LucideIcon,
} from 'lucide-react'
import type texts from '@/locales/en'

/** The sections of the sidebar, from top to bottom. */
export const NAV_SECTION_ORDER = [
  'business',
  'planning',
  'control',
  'field',
  'people',
  'incidents',
  'performance',
  'knowledge',
  'compliance',
  'settings',
  'help',
] as const

/**
 * Derived from the list above, whose 'as const' keeps the literal names; without it this would be
 * just string. A new section therefore starts with its place in the order.
 */
export type NavSection = (typeof NAV_SECTION_ORDER)[number]

/**
 * The texts are imported as a type, so they add nothing to what this module loads.
 */
type ItemId = keyof typeof texts.shell.items

/**
 * Readers get finished entries; entry below builds them, which keeps labelKey and id in step.
 */
export interface NavItem {
  /**
   * Not to be confused with the path or the section: 'equipment' leads to /assets, and the id
   * 'people' stands in the section 'settings' while a section is called 'people' too.
   */
  id: ItemId
  /** In the `shell` namespace. */
  labelKey: `items.${ItemId}`
  /**
   * Absolute, with a leading slash. One path can begin with another, as /permits and
   * /permits/library do, so a comparison by prefix would match both.
   */
  path: string
  /**
   * The component itself and not a drawn element, so that whoever shows it chooses the size.
   */
  icon: LucideIcon
  /**
   * Decides the group; the order of the entries within a group is that of NAV_ITEMS.
   */
  section: NavSection
  /** An owner sees the entry all the same. */
  hiddenForRoles?: readonly string[]
  /**
   * Left out on ordinary entries, so absent has to be read as false.
   */
  ownerOnly?: boolean
}

function entry(
  section: NavSection,
  id: ItemId,
  path: string,
  icon: LucideIcon,
  limits: Pick<NavItem, 'hiddenForRoles' | 'ownerOnly'> = {},
): NavItem {
  // Builds the label's key from the id: 'tasks' gives 'items.tasks'. The limits are spread last
  // and, when none are given, add no fields at all.
  return { id, labelKey: `items.${id}`, path, icon, section, ...limits }
}

/**
 * Lists who does not see the entry, not who does. A role that is added later is missing here until
 * someone enters it.
 */
const MANAGERS_ONLY = { hiddenForRoles: ['employee', 'supervisor', 'reviewer', 'viewer'] }

/** Every page that the sidebar leads to, and that the assistant finds by its name. */
export const NAV_ITEMS: readonly NavItem[] = [
  entry('business', 'clients', '/clients', Handshake),
  entry('business', 'projects', '/projects', Building2),
  entry('planning', 'tasks', '/tasks', ClipboardList),
  entry('planning', 'methodStatements', '/method-statements', ScrollText),
  entry('planning', 'riskAssessments', '/risk-assessments', TriangleAlert),
  entry('planning', 'criticalControls', '/critical-controls', ShieldAlert),
  entry('planning', 'moc', '/moc', GitCompareArrows),
  entry('control', 'permits', '/permits', FileCheck),
  entry('control', 'permitLibrary', '/permits/library', LibraryBig),
  entry('control', 'liftPlans', '/lift-plans', Forklift),
  entry('control', 'calculators', '/calculators', Calculator),
  entry('control', 'safetyMap', '/safety-map', MapPinned),
  entry('field', 'observations', '/observations', Eye),
  entry('field', 'workerReports', '/worker-reports', Megaphone, { hiddenForRoles: ['employee', 'viewer'] }),
  entry('field', 'shiftLogbook', '/shift-logbook', NotebookPen),
  entry('field', 'shiftRegister', '/shift-register', ClipboardCheck),
  entry('field', 'toolbox', '/toolbox-talks', Presentation),
  entry('field', 'equipment', '/assets', PackageCheck),
  entry('field', 'chemicals', '/chemicals', FlaskConical),
  entry('field', 'correctiveActions', '/corrective-actions', Wrench),
  entry('people', 'workers', '/workers', Users),
  entry('people', 'contractors', '/contractors', BriefcaseBusiness),
  entry('people', 'ppe', '/ppe', HardHat),
  entry('people', 'medical', '/medical-exams', Stethoscope),
  entry('people', 'committee', '/safety-committee', MessagesSquare),
  entry('incidents', 'emergency', '/emergency', Siren),
  entry('incidents', 'incidents', '/incidents', FileWarning),
  entry('incidents', 'preparedness', '/emergency-preparedness', DoorOpen),
  entry('performance', 'hse', '/hse', ChartNoAxesCombined),
  entry('performance', 'assurance', '/assurance', BadgeCheck, { hiddenForRoles: ['viewer'] }),
  entry('performance', 'reports', '/reports', FileChartColumn),
  entry('performance', 'manHours', '/man-hours', Clock, {
    hiddenForRoles: ['employee', 'reviewer', 'viewer'],
  }),
  entry('knowledge', 'references', '/references', BookOpen),
  entry('knowledge', 'media', '/media', Images),
  entry('compliance', 'compliance', '/settings/compliance', ShieldCheck, MANAGERS_ONLY),
  entry('compliance', 'privacy', '/privacy', LockKeyhole, { ownerOnly: true }),
  entry('compliance', 'privacyGovernance', '/privacy-governance', Scale, MANAGERS_ONLY),
  entry('compliance', 'aiProvenance', '/ai-provenance', ScanEye, { hiddenForRoles: ['viewer'] }),
  entry('settings', 'people', '/people', UserCog),
  entry('settings', 'policies', '/policies', SlidersHorizontal),
  entry('settings', 'timeLink', '/settings/norva-time', Timer),
  entry('settings', 'aiProvider', '/settings/ai-provider', BrainCircuit),
  entry('settings', 'integrations', '/settings/integrations', Plug),
  entry('help', 'help', '/help', CircleQuestionMark),
  entry('help', 'about', '/about', Info),
]
