import type { DashboardData } from '../fetchDashboard'
import type { LeadingIndicatorValues } from './leadingIndicators'
import type { DashboardSectionsData } from './sectionsService'

// What the backend answers on a busy day, for tests.

export const BUSY_DAY: DashboardData = {
  kpis: {
    daysSinceLti: 1234,
    onSiteNow: 212,
    permitsActive: 18,
    permitsHandoverRequired: 1,
    permitsNearExpiry: 2,
    emergenciesOpen: 1,
    capaOpen: 9,
    capaOverdue: 3,
    capaClosed90: 21,
    capaTotal90: 30,
    chemicalsInUse: 10,
    chemicalsCompliant: 7,
    workersActive: 180,
    workersFullyValid: 171,
    plansWithDrillInterval: 0,
  },
  assetKpis: { totalActiveAssets: 40, blockedAssets: 2, overdueInspections: 4, expiredCertificates: 1 },
  monthly: ['2025-01', '2025-02', '2025-03', '2025-04', '2025-05', '2025-06'].map((month, place) => ({
    month,
    incidents: [2, 1, 0, 3, 1, 1][place]!,
    nearMisses: [5, 7, 4, 9, 12, 8][place]!,
    capaOpened: [6, 9, 5, 11, 8, 7][place]!,
    capaClosed: [4, 7, 8, 6, 9, 10][place]!,
    inspections: [31, 28, 40, 38, 44, 47][place]!,
    toolboxAttendees: [120, 140, 90, 160, 171, 188][place]!,
  })),
  incidentsByClass: { NEAR_MISS: 45, FIRST_AID: 6, LOST_TIME: 1, SOMETHING_NEW: 1 },
  assetsByStatus: { AVAILABLE: 34, BLOCKED: 2, INSPECTION_DUE: 4 },
  capaByStatus: { OPEN: 5, IN_PROGRESS: 4, VERIFIED: 21 },
  mocByStatus: {},
  attention: [
    { kind: 'EMERGENCY_OPEN', id: 'e1', title: 'Gas leak at gate 3', sev: 1 },
    { kind: 'PERMIT_HANDOVER', id: 'p1', title: 'PTW-0217 Hot work, block C', sev: 2 },
    { kind: 'REFERENCE_EXPIRED', id: 'r1', title: 'إجراء الأعمال الساخنة', due: '2025-03-31', sev: 2 },
    { kind: 'SOMETHING_NEW', id: 'x1', title: 'Look at this' },
  ],
  attentionCount: 104,
  recentIncidents: [
    {
      id: 'i1',
      classification: 'FIRST_AID',
      description: 'Cut hand while unpacking formwork ties',
      occurredAt: '2025-06-03T09:20:00Z',
      status: 'UNDER_INVESTIGATION',
    },
  ],
}

export const BUSY_SECTIONS: DashboardSectionsData = {
  controls: {
    active: 14,
    permitsBlocked: 1,
    siteStates: { VERIFIED: 11, FAILED: 1 },
    failing: [
      {
        controlId: 'c1',
        code: 'CC-04',
        titleEn: 'Edge protection',
        titleAr: 'حماية الحواف',
        permitId: null,
        permitNumber: null,
        response: 'STOP_WORK',
        owner: null,
        hasEvidence: false,
        result: 'FAIL',
      },
    ],
  },
  queue: { capaOverdue: 3, myActions: 0, workerReportsNew: 2, somethingNew: 1 },
  evidenceGaps: [{ kind: 'CHEMICAL_NO_SDS', id: 'ch1', title: 'Epoxy primer' }],
  logbook: {
    status: 'PREPARED',
    shiftDate: '2025-06-11',
    outgoing: 'Karim Abdelrahman',
    incoming: null,
    permitsWorking: 5,
    controlFailures: 1,
    notes: 'Crane 2 stays down until the wind drops.',
  },
  readiness: {
    credentialsExpiring: 4,
    credentialsExpired: 1,
    credentialsSuspended: 0,
    workersWithGaps: 2,
    contractorDocsExpiring: 3,
    contractorsBlocked: [
      { id: 'k1', name: 'Delta Scaffolding', issues: [{ code: 'INSURANCE' }, { code: 'LICENCE' }] },
    ],
  },
  activity: [
    {
      at: '2025-06-11T07:10:00Z',
      type: 'PERMIT',
      id: 'p1',
      action: 'STATUS_CHANGED',
      to: 'SUSPENDED',
      actor: 'سارة فؤاد',
      note: 'PTW-00019: WORKER_NOT_COMPETENT · Ahmed Ali',
    },
    {
      at: '2025-06-11T07:00:00Z',
      type: 'TASK',
      id: 't1',
      action: 'SHARED',
      to: 'محمود السيد',
      actor: 'سارة فؤاد',
    },
  ],
  ai: { awaitingReview: 1, latest: [] },
}

export const INDICATORS: LeadingIndicatorValues = {
  criticalControlVerificationRate: 96,
  criticalControlFailures: 1,
  permitDeviations: 2,
  contractorCompliance: 85,
  competencyExpiring30: 4,
  competencyExpired: 0,
  overdueMoc: 0,
  overdueCapa: 3,
  stopWorkEvents: 4,
  nearMissReports: 8,
  hazardReports: 11,
  inspectionsCompleted: 47,
  inspectionsOverdue: 4,
  capaEffectivenessRate: null,
  sifConfirmed: 1,
  repeatHazards: [
    { category: 'HOUSEKEEPING', count: 5 },
    { category: 'LIFTING', count: 3 },
  ],
}
