/*
 * Opens a page on one stored record, changes a single field in its edit form, saves, and compares
 * the fields that reach the backend with the one that was changed. The table holds what differs
 * between the registers and one test body runs through it, so a form that sent its untouched
 * fields too would fail here by name.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import type { ComponentType } from 'react'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ClientsPage } from '@/organisation/ClientsPage'
import { LiftPlansPage } from '@/permits/LiftPlansPage'
import { CriticalControlsPage } from '@/planning/CriticalControlsPage'
import { MocPage } from '@/planning/MocPage'
import { ChemicalsPage } from '@/site/ChemicalsPage'
import { EmergencyPreparednessPage } from '@/site/EmergencyPreparednessPage'
import { showTo } from '@/testing/showTo'
import { ContractorsPage } from '@/workforce/ContractorsPage'
import { WorkersPage } from '@/workforce/WorkersPage'

beforeEach(() => sessionStorage.clear())
afterEach(() => vi.unstubAllGlobals())

/**
 * One case of the test: a page, the backend functions it reads and saves with, and the field to
 * change.
 */
interface Register {
  Page: ComponentType
  /**
   * Like `save`, the full name of a backend function; both become keys of the answers that the
   * page gets.
   */
  list: string
  save: string
  record: Record<string, unknown>
  /** What the list's answer holds the records in. */
  within?: string
  label: string
  /**
   * Gives the fields expected in the request for what was typed, under the backend's name, which
   * can differ from the label: 'Location / scope' is sent as `area`.
   */
  sent: (typed: string) => object
}

const REGISTERS: Record<string, Register> = {
  client: {
    Page: ClientsPage,
    list: 'list_norva_site_safety_clients',
    save: 'save_norva_site_safety_client',
    record: { name: 'Harbour', clientType: 'COMPANY', projects: [], sites: [] },
    label: 'Notes',
    sent: (notes) => ({ notes }),
  },
  contractor: {
    Page: ContractorsPage,
    list: 'list_norva_site_safety_contractors',
    save: 'save_norva_site_safety_contractor',
    record: { name: 'Gulf Piling', trade: 'Piling', documents: [] },
    label: 'Phone',
    sent: (phone) => ({ phone }),
  },
  worker: {
    Page: WorkersPage,
    list: 'list_norva_site_safety_workers',
    save: 'save_norva_site_safety_worker',
    record: {
      fullName: 'Omar',
      jobTitle: 'Rigger',
      employerType: 'OWN',
      credentials: [],
      requirementGaps: [],
    },
    label: 'Phone',
    sent: (phone) => ({ phone }),
  },
  'lift plan': {
    Page: LiftPlansPage,
    list: 'list_norva_site_safety_lift_plans',
    save: 'save_norva_site_safety_lift_plan',
    within: 'plans',
    record: {
      title: 'Boiler',
      status: 'DRAFT',
      details: { windLimit: '9' },
      personnel: [],
      prestartChecks: [],
      calculations: [],
      gaps: [],
      workingPermits: [],
      seen: {},
    },
    label: 'Obstacles',
    // The details of a lift plan go out as changes of their own: `windLimit` is '9' in the record
    // and must not be sent along with `obstacles`.
    sent: (obstacles) => ({ changedDetails: { obstacles } }),
  },
  'change request': {
    Page: MocPage,
    list: 'list_norva_site_safety_mocs',
    save: 'save_norva_site_safety_moc',
    record: {
      title: 'New pump',
      status: 'DRAFT',
      description: 'Dig by hand',
      createdBy: 'me',
      impact: {},
      pssr: {},
    },
    label: 'Location / scope',
    sent: (area) => ({ area }),
  },
  'critical control': {
    Page: CriticalControlsPage,
    list: 'list_norva_site_safety_critical_controls',
    save: 'save_norva_site_safety_critical_control',
    record: { code: 'CC-1', titleEn: 'Air', titleAr: 'هواء', permitTypes: ['HOT_WORK'], verifications: [] },
    label: 'Hazard',
    sent: (hazard) => ({ hazard }),
  },
  chemical: {
    Page: ChemicalsPage,
    list: 'list_norva_site_safety_chemicals',
    save: 'save_norva_site_safety_chemical',
    record: { name: 'Acetone', hazardStatements: 'H225', ghsPictograms: ['GHS02'] },
    label: 'Notes',
    sent: (notes) => ({ notes }),
  },
  'emergency plan': {
    Page: EmergencyPreparednessPage,
    list: 'list_norva_site_safety_emergency',
    save: 'save_norva_site_safety_emergency_plan',
    within: 'plans',
    record: { title: 'Quay', assemblyPoints: 'Gate 2', scenarios: ['FIRE'], contacts: [] },
    label: 'Drill every (days)',
    // The number of days is expected as the text '7', just as it was typed.
    sent: (drillIntervalDays) => ({ drillIntervalDays }),
  },
}

test.each(Object.entries(REGISTERS))(
  'a form sends what was changed in a record that is there: %s',
  async (_, { Page, list, save, record, within, label, sent }) => {
    // The record is laid over the defaults, so its own status wins: a lift plan is 'DRAFT', a
    // client 'ACTIVE'.
    const item = { id: 'r1', status: 'ACTIVE', ...record }
    const saved = vi.fn()
    await showTo(
      { isOwner: true },
      <MemoryRouter initialEntries={['/?focus=r1']}>
        <Page />
      </MemoryRouter>,
      {
        [list]: within ? { drills: [], [within]: [item] } : [item],
        [save]: ({ body: { p_fields } }: { body: { p_fields: { clientCaptureId?: string } } }) => {
          // `clientCaptureId` is not what the test changed, so it is set aside; whether it was
          // sent makes no difference here.
          const { clientCaptureId: _id, ...fields } = p_fields
          saved(fields)
        },
      },
    )
    fireEvent.click(await screen.findByRole('button', { name: 'Edit' }))
    // '7' suits the text fields and the number of days alike.
    fireEvent.change(screen.getByLabelText(label), { target: { value: '7' } })
    fireEvent.click(screen.getByRole('button', { name: /^Save/ }))
    // Exactly one save is expected. For the client it holds `notes` with '7' and nothing more; a
    // `name` sent along would fail the comparison.
    await waitFor(() => expect(saved.mock.calls).toEqual([[sent('7')]]))
  },
)
