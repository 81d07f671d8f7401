/*
 * Checks the search box of the register pages from both sides. One test fills a record with
 * distinct words and looks for each; another opens the form and demands that its one-line text
 * fields be listed as searched or deliberately not. The last compares the table of registers with
 * the source files, so that a new register page is not forgotten. A new text field thus needs an
 * entry in `searched` or `unsearched`.
 */
import { fireEvent, screen } from '@testing-library/react'
import type { ComponentType } from 'react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { ObservationsPage } from '@/hse/ObservationsPage'
import { ClientsPage } from '@/organisation/ClientsPage'
import { LiftPlansPage } from '@/permits/LiftPlansPage'
import { CriticalControlsPage } from '@/planning/CriticalControlsPage'
import { MocPage } from '@/planning/MocPage'
import { ChemicalsPage } from '@/site/ChemicalsPage'
import { showTo } from '@/testing/showTo'
import { ContractorsPage } from '@/workforce/ContractorsPage'
import { MedicalExamsPage } from '@/workforce/MedicalExamsPage'
import { PpeRegisterPage } from '@/workforce/PpeRegisterPage'
import { WorkersPage } from '@/workforce/WorkersPage'

afterEach(() => vi.unstubAllGlobals())

interface Register {
  Page: ComponentType
  /**
   * The part of the backend function's name after `list_norva_site_safety_`.
   */
  list: string
  /** The texts of a record by which people look for it. */
  searched: string
  /** What its form asks besides in one line. */
  unsearched?: string
  /** What else its page needs. */
  record?: object
}

/**
 * Kept in the alphabetical order of the component names, which the last test relies on.
 */
const REGISTERS: Register[] = [
  {
    Page: ChemicalsPage,
    list: 'chemicals',
    searched: 'name tradeName casNumber supplier storageLocation hazardStatements',
    unsearched: 'quantityUnit notes',
    record: { ghsPictograms: [] },
  },
  {
    Page: ClientsPage,
    list: 'clients',
    searched: 'name contactName phone email',
    unsearched: 'taxNumber address notes',
    record: { projects: [], sites: [] },
  },
  {
    Page: ContractorsPage,
    list: 'contractors',
    searched: 'name contractorNumber trade contactName',
    unsearched: 'phone email notes',
    record: { documents: [] },
  },
  {
    Page: CriticalControlsPage,
    list: 'critical_controls',
    searched: 'code titleAr titleEn',
    unsearched: 'verificationResponsibility',
    record: { permitTypes: [], verifications: [] },
  },
  {
    Page: LiftPlansPage,
    list: 'lift_plans',
    searched: 'planNumber title permitNumber',
    unsearched: `verifiedWeightSource loadDimensions cogDescription liftingPoints accessories craneModel craneConfiguration
      loadChartReference loadChartRevision radiusM liftHeightM slingAngleDeg groundConditions windLimit windLimitSource landingArea
      tagLines communications`,
    record: { gaps: [] },
  },
  {
    Page: MedicalExamsPage,
    list: 'medical_exams',
    searched: 'workerName workerCode',
    unsearched: 'physician facility notes',
  },
  { Page: MocPage, list: 'mocs', searched: 'mocNumber title area', record: { status: 'DRAFT' } },
  {
    Page: ObservationsPage,
    list: 'observations',
    searched: 'description location projectName contractorName permitNumber reportedByName',
    unsearched: 'immediateAction',
    record: { status: 'OPEN' },
  },
  {
    Page: PpeRegisterPage,
    list: 'ppe_issues',
    searched: 'workerName workerCode itemName',
    unsearched: 'size',
  },
  {
    Page: WorkersPage,
    list: 'workers',
    searched: 'fullName workerCode nationalId employerName jobTitle',
    unsearched: 'phone',
    record: { credentials: [], requirementGaps: [] },
  },
]

/**
 * Counts records shown as articles or as table rows, so that one helper serves both kinds of page.
 */
const countFound = () => document.querySelectorAll('article, tbody tr').length

/**
 * Each call replaces the text of the one before. `fireEvent` lets React finish rendering, so the
 * count can be read at once.
 */
const search = (text: string) => {
  fireEvent.change(screen.getByRole('searchbox'), { target: { value: text } })
  return countFound()
}

// The letters suffice for six fields, as chemicals and observations have: `name` of a chemical
// gets 'Worda' and `hazardStatements` 'Wordf'. A longer list needs more letters.
test.each(REGISTERS)('$list are found by their $searched', async ({ Page, list, searched, record }) => {
  // No two fields hold the same word.
  const words = Object.fromEntries(searched.split(' ').map((name, place) => [name, `Word${'abcdef'[place]}`]))
  const records = [{ id: 'r1', status: 'ACTIVE', ...record, ...words }]
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <Page />
    </MemoryRouter>,
    { [`list_norva_site_safety_${list}`]: list === 'lift_plans' ? { plans: records } : records },
  )
  await vi.waitFor(() => expect(countFound()).toBe(1))
  // Without this, a search that hid nothing would pass the next check.
  expect(search('Nothing')).toBe(0)
  // The names of the fields that were not found are compared, so a failure tells which they are.
  expect(Object.entries(words).filter(([, word]) => search(word) === 0)).toEqual([])
})

test.each(REGISTERS)(
  'no text in the form of $list is left out of the search by mistake',
  async (register) => {
    const { Page, list, searched, unsearched = '' } = register
    await showTo(
      { isOwner: true },
      <MemoryRouter>
        <Page />
      </MemoryRouter>,
      { [`list_norva_site_safety_${list}`]: list === 'lift_plans' ? { plans: [] } : [] },
    )
    // The form is opened by the last button whose label starts with one of these verbs and a
    // space.
    fireEvent.click(
      screen.getAllByRole('button', { name: /^(Add|New|Record|Register|Report|Issue) / }).at(-1)!,
    )
    // Number and date fields, checkboxes and text areas are passed over. Names lose a leading word
    // with its hyphen and a final '-0': 'client-phone-0' would become 'phone'.
    const typed = [...document.querySelectorAll<HTMLInputElement>('main input')]
      .filter(({ type, inputMode }) => /^(text|tel|email)$/.test(type) && !inputMode)
      .map(({ name }) => name.replace(/^\w+-|-0$/g, ''))
    const known = `${searched} ${unsearched}`.split(/\s+/)
    expect(typed.filter((name) => !known.includes(name))).toEqual([])
  },
)

test('no register is missing here', () => {
  const pages = import.meta.glob<string>('/src/**/*Page.tsx', {
    eager: true,
    query: '?raw',
    import: 'default',
  })
  // The sources are read as text and not run; a page counts as a register when `useRegister(`
  // stands in it.
  const registers = Object.keys(pages).filter((file) => /useRegister\(/.test(pages[file]!))
  // A component must be named like its file: '/src/hse/ObservationsPage.tsx' gives
  // 'ObservationsPage'. The found names are sorted here, the table is not.
  expect(registers.map((file) => file.match(/\w+(?=\.tsx)/)![0]).toSorted()).toEqual(
    REGISTERS.map(({ Page }) => Page.name),
  )
})
