import { assets, certificates, findings, inspections } from '@/assets/assetReports'
import { capa, incidents, manHours, observations } from '@/hse/hseReports'
import { projects } from '@/organisation/projectReports'
import type { LoadReport, ReportId } from '@/organisation/reportTable'
import { permits } from '@/permits/permitReports'
import { contractors, toolbox, workers } from '@/workforce/workforceReports'
import { methodStatements, moc } from '@/planning/planningReports'
import { chemicals, drills, emergencyPlans } from '@/site/siteReports'

/** The sections of the report centre, in their order. */
export const REPORT_FAMILIES = [
  'INCIDENTS',
  'CONTROL',
  'ASSETS',
  'PEOPLE',
  'RISK',
  'EMERGENCY',
  'PERFORMANCE',
] as const
export type ReportFamily = (typeof REPORT_FAMILIES)[number]

export interface ReportDefinition {
  id: ReportId
  family: ReportFamily
  load?: LoadReport
  /** The page that makes it, for one that is more than a register. */
  route?: string
}

/** Everything that leaves the application as a file, in the order in which its section shows it. */
export const REPORT_DEFINITIONS: ReportDefinition[] = [
  { id: 'incidents', family: 'INCIDENTS', load: incidents },
  { id: 'capa', family: 'INCIDENTS', load: capa },
  { id: 'observations', family: 'INCIDENTS', load: observations },
  { id: 'permits', family: 'CONTROL', load: permits },
  { id: 'findings', family: 'INCIDENTS', load: findings },
  { id: 'assets', family: 'ASSETS', load: assets },
  { id: 'inspections', family: 'ASSETS', load: inspections },
  { id: 'certificates', family: 'ASSETS', load: certificates },
  { id: 'workers', family: 'PEOPLE', load: workers },
  { id: 'toolbox', family: 'PEOPLE', load: toolbox },
  { id: 'contractors', family: 'PEOPLE', load: contractors },
  { id: 'chemicals', family: 'RISK', load: chemicals },
  { id: 'moc', family: 'RISK', load: moc },
  { id: 'methodStatements', family: 'RISK', load: methodStatements },
  { id: 'drills', family: 'EMERGENCY', load: drills },
  { id: 'emergencyPlans', family: 'EMERGENCY', load: emergencyPlans },
  { id: 'manHours', family: 'PERFORMANCE', load: manHours },
  { id: 'hseMonthly', family: 'PERFORMANCE', route: '/hse' },
  { id: 'art260', family: 'PERFORMANCE', route: '/hse' },
  { id: 'projects', family: 'PERFORMANCE', load: projects },
]
