/*
 * Renders the paper of a permit from a small fixture and checks its text, its tone and its order
 * of names, then checks when making the PDF must fail. Most tests go through paperOf, which merges
 * their changes over the defaults and returns the plain text of the paper. The last test leaves
 * the component aside and calls downloadPermitPdf with answered requests.
 */
import { render } from '@testing-library/react'
import type { ComponentProps } from 'react'
import { expect, test, vi } from 'vitest'
import { answerRequests, unreached } from '@/testing/answering'
import type { PermitStatus } from '../permitRecords'
import type { PermitDocument as Content } from '../permitRepository'
import { downloadPermitPdf } from './makePermitDocument'
import { PermitDocument, type PrintedPermit } from './PermitDocument'

// Neither a real PDF nor a download is made, so in the last test success depends on the requests.
vi.mock('@/documents/pdf', () => ({ makePdf: async () => new Blob() }))
vi.mock('@/documents/downloadBlob', () => ({ downloadBlob: () => {} }))

/**
 * Months count from 0, so 2 is March. Hours above 23 roll over: at(28) is 4:00 on 11 March.
 */
const at = (hour: number) => new Date(Date.UTC(2031, 2, 10, hour)).toISOString()

const signed = { role: 'EXECUTOR', signerName: 'Sara', signature: 'kept from the reader', revision: 1 }

interface Otherwise {
  content?: Partial<Content['content']>
  card?: Partial<PrintedPermit>
  signed?: ComponentProps<typeof PermitDocument>['signed']
}

/** What the paper of a permit says that was asked for from 6:00 on, and started at 8:00. */
function paperOf(hours: number, hasStarted: boolean, { content, card, signed: copy }: Otherwise = {}) {
  // The fixture has no details, which works only while PERMIT_TYPE_FIELDS holds no fields for
  // GENERAL. It has no hash either, so the verification paragraph stays away.
  const permit = {
    content: {
      permitType: 'GENERAL',
      revision: 1,
      validFrom: at(6),
      validTo: at(6 + hours),
      workers: [],
      assets: [],
      isolations: [],
      neighbours: [],
      checks: [],
      signoffs: [signed],
      ...content,
    },
    approved: true,
    intact: true,
    closure: { signoffs: [] },
    links: { children: [], mocs: [] },
    warnings: [
      {
        code: 'KNOWN_PLACES',
        places: [
          { area: 'Hall 4', since: at(5), typed: 'The wall cracks' },
          { area: 'Hall 4', since: at(4), kind: 'FIRST_AID', typed: 'Amr cut his hand', isPrivate: true },
        ],
        count: 6,
      },
    ],
  }
  // The limit is twelve hours from the start at 8:00, hence 20:00, unless the period that was
  // asked for ends before that.
  const started = { effectiveStart: at(8), maxActiveUntil: at(Math.min(6 + hours, 20)) }
  const { container } = render(
    <PermitDocument
      permit={permit as unknown as Content}
      card={{
        id: 'p1',
        projectId: null,
        currentStage: null,
        blockers: [],
        suspendedReason: null,
        status: hasStarted ? 'ACTIVE' : 'APPROVED',
        policy: { maxActiveHours: 12, requiresIsolation: false, closesDaily: false },
        ...(hasStarted ? started : { effectiveStart: null, maxActiveUntil: null }),
        ...card,
      }}
      signed={copy}
      organization=""
      address={null}
      pictures={{}}
      doubts={[]}
    />,
  )
  return container.textContent
}

// Asked for 22 hours, the work would end at 4:00 the next day. Once started it must stop at 20:00,
// and before the start only the limit of 12 hours can be named. Ten hours end at 16:00, within the
// limit, so nothing is said.
test.each([
  [22, true, 'Maximum'],
  [22, false, 'Max hours: 12 h'],
  [10, true, undefined],
  [10, false, undefined],
])('the paper of %d hours of work, started: %s, says when they end earlier', (hours, hasStarted, end) => {
  expect(/Maximum|Max hours: \d+ h/.exec(paperOf(hours, hasStarted)!)?.[0]).toBe(end)
})

// A clock time followed by a colon marks the paragraph of reasons. The optional character in the
// third pattern leaves room for what apart may put before the text.
test.each<[PermitStatus, string[], string | null, RegExp | null]>([
  ['APPROVED', ['GAS_TEST_REQUIRED'], null, /\d\d:\d\d: A passing gas test/],
  ['APPROVED', [], null, /\d\d:\d\d: Do not start yet/],
  ['READY', [], 'The wall cracks', /\d\d:\d\d: \S?The wall cracks/],
  ['READY', [], null, null],
])(
  'the paper of %s work, %j, "%s", is green only if it may begin',
  (status, codes, suspendedReason, reason) => {
    const blockers = codes.map((code) => ({ code }))
    const paper = paperOf(10, false, { card: { status, blockers, suspendedReason } })
    expect(document.querySelector('header [class*=_ok_]') !== null).toBe(reason === null)
    expect(paper).toMatch(reason ?? /^(?!.*\d\d:\d\d: )/)
  },
)

test('where nobody has asked for cables, the paper does not say that there are none', () => {
  const paper = paperOf(10, true, {
    content: { permitType: 'EXCAVATION', details: { telecomCables: 'none' } },
  })
  // Only the telecom question has an answer in details. The electrical one has none and therefore
  // shows a question mark.
  expect(paper).toMatch(/Electrical cables \(depth or none\)\?Telecom cables \(depth or none\)none/)
})

test('no number slips to the next name on the paper, which may be in other letters', () => {
  const read = { acknowledgedAt: null, acknowledgementRecordedBy: null }
  const names = ['Ahmed', 'رامي']
  const workers = names.map((name, place) => ({ name, number: `W-${place}`, ...read }))
  paperOf(10, true, { content: { workers } })
  // The browser orders what stands in one `bdi` by its letters.
  const apart = [...document.querySelectorAll('bdi')].map((part) => part.textContent)
  expect(apart.join(' ')).toContain('Ahmed W-0 رامي W-1')
})

// The place with the injury is private, so its kind is printed without the typed words. Two of six
// places are listed, which leaves 4 more.
test('the paper says what is known of the place, and not who was hurt', () => {
  expect(paperOf(10, true)).toMatch(/The wall cracks.*Hall 4.*First aid(?!.*Amr).*and 4 more/i)
})

// The pictures are empty, so the stored signature finds no address and the word stands in its
// place.
test('a signature that the reader may not see does not look like a line that still waits for one', () => {
  expect(paperOf(10, true)).toMatch(/Sara.*signed/)
})

test('nobody takes the copy of a signature for the permit that is in force', () => {
  // Without the signed copy, these 22 hours would print a maximum, so its absence below comes from
  // the copy alone.
  const paper = paperOf(22, true, {
    signed: { role: 'EXECUTOR', stage: 'APPROVAL', signerName: 'Sara', signedAt: at(5), copyId: 7 },
  })
  expect(paper).toMatch(/not for work/)
  expect(paper).not.toMatch(/Maximum|Approved copy|Closure/)
})

test('no paper is made while a stricter limit of the company may be missing', async () => {
  const answers: Record<string, unknown> = {
    '/rest/v1/rpc/get_norva_site_safety_permit_document': {
      content: { permitType: 'HOT_WORK', details: { fireWatchHoursAfter: '1' }, signoffs: [] },
      closure: { signoffs: [] },
    },
    '/rest/v1/rpc/list_norva_site_safety_policy_rules': unreached,
  }
  const asked = answerRequests(answers)
  const card = { id: 'p1', projectId: null, status: 'APPROVED' } as PrintedPermit
  expect((await downloadPermitPdf(card)).success).toBe(false)
  // The answers are changed in place after answerRequests has received them, so the second try
  // meets the new one.
  answers['/rest/v1/rpc/list_norva_site_safety_policy_rules'] = []
  expect((await downloadPermitPdf(card)).success).toBe(true)

  // Limits that came later say nothing about work that is over.
  asked.length = 0
  // The list of requests was emptied just before, so it holds only what this expired permit asked
  // for.
  expect((await downloadPermitPdf({ ...card, status: 'EXPIRED' })).success).toBe(true)
  expect(asked).not.toContain('/rest/v1/rpc/list_norva_site_safety_policy_rules')
})
