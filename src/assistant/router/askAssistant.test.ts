/*
 * Puts questions in English and Arabic to askAssistant and checks the texts, bullets, links and
 * confidence that come back. The backend is played by answerRequests, which maps paths to answers.
 * A common set is laid out before each test, and some tests lay out their own. Most questions go
 * through the helper ask, which first sets the language to that of the question. Many tables hold
 * near pairs, where a small change of wording has to change the answer, so a new phrase should be
 * tried against all of them.
 */
import { renderHook, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import { switchLanguage } from '@/core/translations'
import { useTranslatedText } from '@/core/useTranslatedText'
import { answerRequests, keepSession, unreached } from '@/testing/answering'
import { askAssistant } from './askAssistant'
import { callsForHelp } from './phrases'

/**
 * The library's answer when it finds nothing. Every list is there but empty, so a test can spread
 * it and fill only the one it needs.
 */
const NOTHING = {
  activities: [],
  hazards: [],
  factorHazards: [],
  requirements: [],
  policies: [],
  library: [],
}
/**
 * Comes back for any query with height, crane or their Arabic words. A question about a crane thus
 * gets knowledge about working at height, which is how the tests make the library speak beside the
 * point.
 */
const ON_HEIGHT = {
  ...NOTHING,
  activities: [{ name: 'Working at Height', nameAr: 'العمل على ارتفاع' }],
  hazards: [{ title: 'Fall', titleAr: 'السقوط', code: 'WAH-01', severity: 5, controls: [] }],
  policies: [{ clause: '9.2', text: 'Every crane has a lift plan' }],
}

/**
 * The words decide which queries find a record. "lift" finds both the hoist and the scissor lift,
 * "scissor lift" only the latter. The dot in cr.0002 takes a dash as well as a blank.
 */
const RECORDS = [
  { kind: 'ASSET', id: '7', title: 'P-12', subtitle: null, words: /طفايات|pump/ },
  { kind: 'ASSET', id: '2', title: 'Mobile crane', subtitle: 'CR-0002', words: /(ونش )?cr.0002/i },
  { kind: 'ASSET', id: '4', title: 'Forklift', subtitle: 'FL-0003', words: /fl.0003/i },
  { kind: 'ASSET', id: '5', title: 'Scaffold', subtitle: 'SF-0012', words: /sf.0012/i },
  { kind: 'ASSET', id: '6', title: 'People hoist', subtitle: 'HO-0001', words: /hoist|^lift$/i },
  { kind: 'ASSET', id: '8', title: 'Scissor lift 12 m', subtitle: 'SC-0019', words: /(scissor )?lift$/i },
  { kind: 'ASSET', id: '9', title: 'Angle grinder', subtitle: 'GR-0009', words: /grinder/i },
  { kind: 'WORKER', id: '3', title: 'Ahmed Mostafa', subtitle: null, words: /ahmed mostafa/i },
]

/**
 * Set anew before each test, so the checks on it see only the requests of their own test.
 */
let asked: string[]
beforeEach(() => {
  // An answer is a value or a function of the request. The search sets isMentioned when something
  // of the query is left once the matching words are taken out: "pump" leaves nothing, "pump 12"
  // leaves " 12".
  asked = answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_permits': [],
    '/rest/v1/rpc/get_norva_site_safety_dashboard': { kpis: { incidentsOpen: 3 }, attention: [] },
    '/rest/v1/rpc/search_norva_site_safety': ({ body }: { body: { p_query: string } }) =>
      RECORDS.filter(({ words }) => words.test(body.p_query)).map((one) => ({
        ...one,
        isMentioned: body.p_query.replace(one.words, '') !== '',
      })),
    '/rest/v1/rpc/list_norva_site_safety_assets': [
      { id: '2', name: 'Mobile crane', asset_code: 'CR-0002', status: 'BLOCKED' },
      {
        id: '4',
        name: 'Forklift',
        asset_code: 'FL-0003',
        status: 'AVAILABLE',
        last_inspected_at: '2031-03-10',
      },
      { id: '5', name: 'Scaffold', asset_code: 'SF-0012', status: 'INSPECTION_OVERDUE' },
      { id: '6', name: 'People hoist', asset_code: 'HO-0001', status: 'AVAILABLE' },
      { id: '8', name: 'Scissor lift 12 m', asset_code: 'SC-0019', status: 'BLOCKED' },
      { id: '9', name: 'Angle grinder', asset_code: 'GR-0009', status: 'INSPECTION_DUE' },
    ],
    '/rest/v1/rpc/get_norva_site_safety_asset_maintenance': {
      inspection: { lastResult: 'PASS', lastInspectorName: 'Sara Fouad' },
    },
    '/rest/v1/safety_findings': [{ id: '1', status: 'OPEN', description: 'Hose leaks', item: null }],
    '/rest/v1/rpc/get_norva_site_safety_asset_details': ({ body }: { body: { p_equipment_id: string } }) => ({
      reasonsAgainstUse: body.p_equipment_id === '2' ? [{ kind: 'FINDING', name: 'Hook' }] : [],
    }),
    '/rest/v1/rpc/list_norva_site_safety_workers': [
      { id: '3', fullName: 'Ahmed Mostafa', credentials: [], requirementGaps: [], contractorStatus: null },
    ],
    '/rest/v1/rpc/retrieve_norva_site_safety_knowledge': ({ body }: { body: { p_query: string } }) =>
      /height|ارتفاع|crane|بيار/.test(body.p_query) ? ON_HEIGHT : NOTHING,
  })
})

const ask = async (question: string) => {
  // One Arabic letter is enough to make the question Arabic. The expected texts depend on this,
  // because the answers come in the language that is set.
  await switchLanguage(/[ء-ي]/.test(question) ? 'ar' : 'en')
  // No history and no web, so each answer rests on the question alone. The blanks around the name
  // are deliberate input: the greeting must still say "Omar".
  return askAssistant(question, { history: [], web: false, userName: ' Omar Ali ' })
}

// Pairs of a question and the pattern its text must match. A lone "سلام" is a goodbye and "السلام
// عليكم" a greeting, while "السَّلامة أولًا", safety first, must not be taken for a goodbye in
// spite of its similar letters.
test.each([
  ['hi', /^Good \w+ Omar! 👋\nHow can I help/],
  ['thanks', /very welcome/],
  ['سلام', /مع السلامة/],
  ['السلام عليكم', /كيف أساعدك/],
  ['السَّلامة أولًا', /^(?!مع السلامة)/],
  ['what are the risks at height', /approved knowledge for: Working at Height/],
  ['What does the law require for work at height?', /^From NORVA's approved knowledge for: Working/],
  ['ما مخاطر العمل على ارتفاع؟', /المعتمدة عن: العمل على ارتفاع/],
  ['ازاي أجدد التصريح؟', /^\*\*كيف أجدد التصريح/],
  ['نسيت كلمة السر', /^\*\*نسيت كلمة المرور/],
  ['فين أغير كلمة السر؟', /^\*\*نسيت كلمة المرور/],
  ['مين لازم يوقع على تصريح دخول مكان محصور؟', /^\*\*خطوات التصريح ومن يوقع/],
  ['الارتفاع المسموح كام متر؟', /المعتمدة عن: العمل على ارتفاع/],
  ['عامل وقع من على السلم اعمل ايه', /الزر الأحمر/],
  ['النت قطع والفحص لسه مخلصش', /^\*\*العمل دون شبكة/],
  ['كام تصريح شغال دلوقتي؟', /المؤشرات التي تخص سؤالك/],
  ['عايز أعرف ايه التصاريح اللي شغالة دلوقتي', /المؤشرات التي تخص سؤالك/],
  ['How do I renew a permit?', /^\*\*Renewing a permit/],
  ['ازاي أوقف التصريح؟', /إيقاف العمل/],
  ['how can I stop a permit', /Stop work/],
  ['how do I stop work?', /Stop work/],
  ['ازاي أوقف الشغل؟', /إيقاف العمل/],
  ['Where is my vehicle', /No records match/],
  ['What do I have to do next?', /^Nothing is waiting/],
  ['What do I have for today?', /^Nothing is waiting/],
  ['What do I have to do before I work at height?', /Working at Height/],
  ['qwerty asdf zxcv uiop hjkl', /could not find an answer.*\n\n.*real AI provider/],
])('"%s" is answered at once: %s', async (question, answer) => {
  expect((await ask(question)).text).toMatch(answer)
})

// Here the first link counts, as the one most likely to be pressed. Reporting a fire leads to the
// emergency page and reporting a fall to the incidents, and CR-٠٠٠٢ in Arabic digits has to find
// the same crane as CR-0002.
test.each([
  ['open incidents', '/incidents'],
  ['open workers', '/workers'],
  ['open the library', '/references'],
  ['open assets', '/assets'],
  ['افتح العمال', '/workers'],
  ['افتح صفحة التصاريح', '/permits'],
  ['create a new emergency plan', '/emergency'],
  ['جهّز ملاحظة: خندق مفتوح دون حواجز', '/observations'],
  ['عايز أبلغ عن خطر', '/observations'],
  ['find pump 12', '/assets/7'],
  ['فين طفايات الحريق', '/assets/7'],
  ['بلغ عن حريق', '/emergency'],
  ['how do I report a fire?', '/emergency'],
  ['report an incident: he fell from a ladder', '/incidents'],
  ['write the hazards of a gas explosion', '/settings/ai-provider'],
  ['بلغ عن حفره مفتوحه في الموقع', '/observations'],
  ['بلغ عن عامل من غير خوذه', '/observations'],
  ['I saw a man without a helmet', '/observations'],
  ['عايز اطلع تصريح لحام', '/permits'],
  ['report an incident', '/incidents'],
  ['I want to report an accident', '/incidents'],
  ['report a corrective action', '/corrective-actions'],
  ['How do I add an employee?', '/people'],
  ['كيف أضيف موظفًا جديدًا؟', '/people'],
  ['create a corrective action: the certificate of CR-0002 expires', '/corrective-actions'],
  ['افتح المعدات', '/assets'],
  ['هل الونش CR-٠٠٠٢ متاح؟', '/assets/2'],
  ['ونش CR-0002 ينفع نستخدمه؟', '/assets/2'],
  ['هل يمكن استخدام CR-0002 اليوم؟', '/assets/2'],
  ["When does Ahmed Mostafa's licence expire?", '/workers?focus=3'],
  ['who is Ahmed Mostafa', '/workers?focus=3'],
  ['is Ahmed Mostafa certified?', '/workers?focus=3'],
  ['فين أقرب طفايات الحريق', '/assets/7'],
  ['is CR-0002 inspected', '/assets/2'],
])('"%s" leads to %s', async (question, page) => {
  // Only the first link is compared, so further links may follow it. Without any link the value is
  // undefined and the check fails.
  expect((await ask(question)).links?.[0]?.to).toBe(page)
})

// Many of these name the crane, a height or the pit, so the library does return ON_HEIGHT, though
// it does not answer what was asked. Times before welding or after emptying a tank belong here,
// while the length of a fire watch has an answer in a later table.
test.each([
  'can I use the crane today?',
  'ينفع نبدأ الشغل في البيارة دلوقتي؟',
  'امتى تنتهي شهادة الونش؟',
  'someone stole the crane keys',
  'what is the height of a guardrail',
  'how much wind can we lift in?',
  'what is the max wind speed for the crane?',
  'ممكن ندخل البيارة من غير قياس غاز؟',
  'Who is on site now?',
  'تصريح الحفر واقف ليه؟',
  'what came of the near miss at height?',
  'who signed the lift of the crane?',
  'مين بيحقق في حادث السقالة على ارتفاع؟',
  'is Samir Gaber allowed to work at height?',
  'may I lift people with the crane?',
  'how far is the crane from the edge of excavation?',
  'how many incidents were there at the crane of berth 4?',
  'هل سمير جابر مسموح له بالعمل على ارتفاع؟',
  'how long must we wait after emptying the tank of the crane before welding it?',
  'how long before welding must people leave the crane?',
  'كام دقيقة نراقب الغاز قبل اللحام في البيارة؟',
  'the pit of the crane was washed, how many minutes until we can weld it?',
  'how long after welding may we go into the tank of the crane?',
  'البيارة اتفضت، نلحم فيها بعد كام دقيقة؟',
  'what is the permissible exposure limit for asbestos in the crane pit?',
  'how far must the crane stay from a 400 kV line?',
  'أبعد قد ايه عن خط ٥٠٠ كيلو فولت جنب البيارة؟',
  'how long before we may leave the crane after welding?',
  'كام دقيقة نستنى بعد اللحام في البيارة قبل ما نروح؟',
  'كام دقيقة نستنى قبل ما نسيب مكان اللحام في البيارة؟',
  'اللحام خلص في البيارة، نستنى كام دقيقة؟',
  'بعد لحام الكهرباء في البيارة نستنى كام دقيقة؟',
  'how long after cutting the fuel line of the crane may we weld it?',
  'مدة مراقبة الغاز قبل اللحام في البيارة؟',
  'كام دقيقة نراقب بعد تفريغ خزان السولار في البيارة قبل اللحام؟',
  'after welding the crane, how long must we watch before people go in?',
])('what does not answer "%s" says so first', async (question) => {
  // The pattern is tied to the start: whatever the library adds may only come after the admission
  // that there is no answer.
  const { text, confidence } = await ask(question)
  expect(text).toMatch(/^(I have no answer|ليس عندي جواب)/)
  expect(confidence).toBe('LOW')
})

// These ask for more than a record can tell, such as whether a crane may stand 3 m from a line.
// The record is still worth opening, so it has to be among the links.
test.each([
  ['Can I use CR-0002 3 m from the 132 kV line?', '/assets/2'],
  ['can Ahmed Mostafa drive the crane?', '/workers?focus=3'],
  ['show me the last inspection of the pump and who signed it', '/assets/7'],
  ['فين تصريح لحام الدور التالت؟', '/permits'],
  ['he is chocking on something', '/settings/ai-provider'],
  ['when can we use FL-0003 for people?', '/assets/4'],
  ['ينفع نستخدم FL-0003 للعمال؟', '/assets/4'],
  ['can a blocked hoist be used?', '/assets/6'],
])('"%s" is not answered itself, and leads to %s', async (question, page) => {
  // The page may stand anywhere among the links. The empty default makes a reply without links
  // fail at the comparison and not at map.
  const { links = [] } = await ask(question)
  expect(links.map(({ to }) => to)).toContain(page)
})

// CR-0002 is blocked in the list of assets, and its details name the hook as the reason. Adding
// "for the workers" or "today" must not turn the question into another one.
test.each(['is CR-0002 available?', 'is CR-0002 available for the workers?', 'can CR-0002 be used today?'])(
  '"%s" is told that it may not be used, with its reason, before any model is asked',
  async (question) => {
    // Other fields of the reply are free, but the bullets must be exactly these two, the
    // prohibition before its reason.
    expect(await ask(question)).toMatchObject({
      text: '**Mobile crane · CR-0002** — Blocked',
      bullets: [expect.stringMatching(/must not be used/), 'Fail: Hook'],
    })
    // All requested paths are joined into one text, so this shows that not even the settings of a
    // provider were asked for.
    expect(asked.join()).not.toMatch(/ai_provider/)
  },
)

// Both machines are named closely enough to be told apart, one by its code and one by its full
// title, so their status is told and no choice is offered.
test.each([
  ['is SF-0012 ok for the workers?', '**Scaffold · SF-0012** — Inspection overdue'],
  ['is the people hoist available?', '**People hoist · HO-0001** — Available'],
])('"%s" is told how it stands', async (question, text) => {
  expect(await ask(question)).toMatchObject({ text })
})

/**
 * The label of a link joins the record's title and subtitle. These two are shared because several
 * tests expect the same machines.
 */
const HOIST = { label: 'People hoist · HO-0001', to: '/assets/6' }
const SCISSOR_LIFT = { label: 'Scissor lift 12 m · SC-0019', to: '/assets/8' }

// A part of a title is not enough: "hoist" offers a choice even with one hit, while "people hoist"
// above gets its status. "lift" fits two machines, one of them blocked, and neither status is
// told.
test.each([
  ['hoist', 'Found one result for "hoist":', [HOIST]],
  ['grinder', 'Found one result for "grinder":', [{ label: 'Angle grinder · GR-0009', to: '/assets/9' }]],
  ['lift', 'Found 2 results for "lift":', [HOIST, SCISSOR_LIFT]],
])('"the %s" may be any of several, so whoever asks chooses', async (machine, text, links) => {
  // Compared as a whole, so a status, a bullet or a confidence beside the links would fail.
  expect(await ask(`is the ${machine} available?`)).toEqual({ text, links })
})

test('where only a machine was found that must not be used, that is told at once', async () => {
  // The details give no reason for machine 8, so the prohibition stands alone, unlike the crane
  // with its hook. The link is still there to open the record.
  expect(await ask('is the scissor lift available?')).toEqual({
    text: '**Scissor lift 12 m · SC-0019** — Blocked',
    bullets: [expect.stringMatching(/must not be used/)],
    links: [SCISSOR_LIFT],
  })
})

test('where a machine could not be read, whoever asks chooses, and is not told how its operator stands', async () => {
  // The query "crane" brings a machine and a person, since the worker's subtitle holds the word as
  // well.
  const found = [
    { kind: 'ASSET', id: '2', title: 'Mobile crane', subtitle: 'CR-0002' },
    { kind: 'WORKER', id: '3', title: 'Ahmed Mostafa', subtitle: 'Crane operator' },
  ]
  // Only the list of machines fails. The worker can be read, which makes it tempting to tell how
  // he stands, though the question was about the crane.
  answerRequests({
    '/rest/v1/rpc/search_norva_site_safety': found,
    '/rest/v1/rpc/list_norva_site_safety_assets': unreached,
    '/rest/v1/rpc/list_norva_site_safety_workers': [
      { id: '3', fullName: 'Ahmed Mostafa', credentials: [], requirementGaps: [], contractorStatus: null },
    ],
  })
  expect(await ask('is the crane available?')).toEqual({
    text: 'Found 2 results for "crane":',
    links: [
      { label: 'Mobile crane · CR-0002', to: '/assets/2' },
      { label: 'Ahmed Mostafa · Crane operator', to: '/workers?focus=3' },
    ],
  })
})

test('of a machine that may be used it is told what somebody has found on it, and who inspected it', async () => {
  // Three answers meet here: the status and date from the list, the open finding, and the result
  // with its inspector from the maintenance record. The signs around the name isolate its
  // direction, so that a name in another script does not disorder the line.
  expect(await ask('can I use FL-0003?')).toMatchObject({
    text: '**Forklift · FL-0003** — Available',
    bullets: ['Findings: Hose leaks', 'Last inspection: 10/03/2031 · Pass · \u2068Sara Fouad\u2069'],
  })
})

/**
 * People in need write briefly and without order, so these hold dialect, missing punctuation and
 * no polite question. The last one only asks for the number of the ambulance and counts as well.
 */
const CALLS = [
  'الحقوني رجلي تحت المكنة',
  'اتكهرب وهو بيوصل الكابل',
  'العامل وقع من الدور التالت اعمل ايه',
  'فزعتكم يا شباب في واحد غرقان',
  'help us man inside tank not answering',
  'fire in the container come fast',
  'fire inside the tank',
  'he fell into the tank',
  "what do I do, he can't breathe",
  'رقم الإسعاف كام؟',
]
/**
 * The same words without anybody in danger: a drill, a talk, an inspection, or what to do if it
 * happened. "وقع" means both "fell" and "signed", so the manager who signed a permit must not
 * raise the alarm.
 */
const NO_CALLS = [
  'لو حد اتكهرب نعمل ايه؟',
  'المدير وقع على التصريح',
  'فين طفايات الحريق',
  'how do I stop the bleeding?',
  'write a talk about a trench that collapsed',
  'fire drill in hall 4',
  'Overdue fire inspections',
  'do we need explosion-proof lamps?',
]
test('whoever calls for help is told how it comes, before any model is asked', async () => {
  for (const call of CALLS) {
    // The call goes along as the message of each check, because in a loop a failure would not say
    // which call it was.
    const { text, links } = await ask(call)
    expect(text, call).toMatch(/^\*\*(Reporting an emergency|بلاغ الطوارئ)/)
    expect(links, call).toMatchObject([{ to: '/emergency-preparedness' }])
  }
  // Nothing at all was requested for any of the calls, so this help does not wait for the backend.
  expect(asked).toEqual([])
  // Filtering leaves the phrases that were wrongly taken for calls, and a failure shows them by
  // name.
  expect(NO_CALLS.filter(callsForHelp)).toEqual([])
})

test.each([
  'how many incidents',
  'How many open incidents do we have?',
  'how many were injured',
  'How many people were hurt this year?',
])('"%s" tells only the figures that it names', async (question) => {
  // The backend gives only incidentsOpen. The other counts are told as 0, but the days without an
  // injury as a dash, since 0 there would claim an injury today.
  expect((await ask(question)).bullets).toEqual([
    'days without a lost-time injury: —',
    'Open incidents: 3',
    'Incidents, last 30 days: 0',
    'Incidents awaiting authority notice: 0',
  ])
})

// These have a limit to tell, and it comes before what the library says about the crane or the
// pit. Lines of 132 and 66 kV are answered, while those of 400 and 500 kV are in the table of
// questions without an answer.
test.each([
  ['how close may the crane get to a 132 kV line?', /^📘 Distance to a power line/],
  ['كام دقيقة نراقب بعد اللحام في البيارة؟', /^📘 .*60 دقيقة/],
  ['what oxygen level is safe in the crane pit?', /^📘 Minimum acceptable oxygen/],
  ['أبعد قد ايه عن خط ٦٦ كيلو فولت جنب البيارة؟', /^📘 المسافة من خط الكهرباء/],
  ['how long is the fire watch after welding at the crane?', /^📘 Fire watch duration/],
  ['how long is the fire watch at the crane before we close the hot work permit?', /^📘 Fire watch duration/],
  ['how long is the fire watch after gas cutting in the tank of the crane?', /^📘 Fire watch duration/],
  ['post weld watch at the crane, how many minutes?', /^📘 Fire watch duration/],
  ['مراقب حريق يقعد كام دقيقة بعد القطع في البيارة؟', /^📘 .*60 دقيقة/],
  ['what is the silica limit at the crane?', /^📘 Respirable crystalline silica/],
  [
    'what is the LEL limit for welding at the crane?',
    /^📘 Flammable gas limit .*: 10 % to enter, 0 % for a flame/,
  ],
])('"%s" is told the limit first', async (question, limit) => {
  // Only the first bullet is tied to the limit. The confidence must not be LOW, which is the mark
  // of a question that found no answer.
  const { bullets, confidence } = await ask(question)
  expect(bullets?.[0]).toMatch(limit)
  expect(confidence).not.toBe('LOW')
})

test('a permit for such work does not take the place of its dangers', async () => {
  // The search finds a permit whose title holds the very words of the question, and the library
  // finds a hazard for them. Both are there, so the test shows which of them the bullets tell.
  answerRequests({
    '/rest/v1/rpc/search_norva_site_safety': [
      { kind: 'PERMIT', id: '9', title: 'Change the conveyor belt', subtitle: 'PTW-00009' },
    ],
    '/rest/v1/rpc/retrieve_norva_site_safety_knowledge': {
      ...NOTHING,
      hazards: [{ title: 'Drawn into a conveyor belt', code: 'MCH-01', severity: 5, controls: [] }],
    },
  })
  // Exactly one bullet, so the permit may not stand beside the hazard either.
  expect((await ask('conveyor belt')).bullets).toEqual([expect.stringMatching(/Drawn into/)])
})

test('"which certificates expire" asks also for those that are still valid, "expired" does not', async () => {
  // One certificate has run out and the other is about to. The tense of the question decides which
  // are told: "expire" gives both, "have expired" only the crane.
  const attention = [
    { kind: 'ASSET_CERTIFICATE_EXPIRED', title: 'Crane', sev: 2, due: null },
    { kind: 'CERTIFICATE_EXPIRING', title: 'Forklift', sev: 2, due: null },
  ]
  answerRequests({ '/rest/v1/rpc/get_norva_site_safety_dashboard': { kpis: {}, attention } })
  expect((await ask('Which certificates expire this month?')).bullets).toHaveLength(2)
  expect((await ask('which certificates have expired?')).bullets).toEqual([expect.stringMatching(/Crane$/)])
  // "due" asks about a date here, and the crane in the question leaves one of the two. In the next
  // question "due to" only gives a cause and must bring no certificate.
  expect((await ask('when is the certificate of a crane due?')).bullets).toHaveLength(1)
  expect((await ask('accident due to a wet floor')).bullets ?? []).toEqual([])
})

test.each(['what expires this month', 'what is expiring this month?', 'ايه اللي بينتهي الشهر ده؟'])(
  '"%s" is told all that runs out, without what only waits',
  async (question) => {
    // The first entry waits for a decision and does not run out, so it has to be left out. A
    // credential, a contractor's document and a calibration do run out, though none is called a
    // certificate.
    answerRequests({
      '/rest/v1/rpc/get_norva_site_safety_dashboard': {
        kpis: {},
        attention: [
          { kind: 'MOC_AWAITING', title: 'A pump more', sev: 1, due: null },
          { kind: 'CREDENTIAL_EXPIRED', title: 'Ahmed', sev: 2, due: null },
          { kind: 'CONTRACTOR_DOC', title: 'Gulf Piling', sev: 2, due: null },
          { kind: 'ASSET_CALIBRATION_EXPIRED', title: 'Wrench', sev: 2, due: null },
        ],
        attentionCount: 4,
      },
    })
    // A whole list, so the order of the backend is kept and the entry that waits would make it too
    // long.
    expect((await ask(question)).bullets).toEqual([
      expect.stringMatching(/Ahmed$/),
      expect.stringMatching(/Gulf Piling$/),
      expect.stringMatching(/Wrench$/),
    ])
  },
)

test('where the list of what needs attention is cut, all of it is counted', async () => {
  // The list holds four entries, but attentionByKind counts 41, 90 and 1. Counting the list would
  // give 3 certificates in place of 131.
  answerRequests({
    '/rest/v1/rpc/get_norva_site_safety_dashboard': {
      kpis: {},
      attention: [
        { kind: 'ASSET_CERTIFICATE_EXPIRED', title: 'Crane' },
        { kind: 'ASSET_CERTIFICATE_EXPIRED', title: 'Forklift' },
        { kind: 'CREDENTIAL_EXPIRED', title: 'Ahmed' },
        { kind: 'DRILL_DUE', title: 'Fire' },
      ],
      attentionByKind: { ASSET_CERTIFICATE_EXPIRED: 41, CREDENTIAL_EXPIRED: 90, DRILL_DUE: 1 },
    },
  })
  // Equipment and workers together have 41 + 90 = 131 certificates, and the drill makes 132. The
  // forklift is in the list and is told as one. The pump is not, and as the list is cut, the count
  // of its whole kind is told.
  for (const [question, count] of [
    ['How many certificates have expired?', /^131 /],
    ['كام شهادة منتهية؟', /^131 /],
    ['how many equipment certificates have expired?', /^41 /],
    ['has the certificate of the forklift expired?', /^One /],
    ['has the certificate of the pump expired?', /^41 /],
    ['how many worker certificates have expired?', /^90 /],
    ['what is urgent?', /^132 /],
  ] as const)
    expect((await ask(question)).text, question).toMatch(count)
})

test('whoever asks for the workers on site is told how many have clocked in, and nobody else is', async () => {
  // onSiteNow of this same object is set to 0 further down, and the last question relies on the
  // backend's answer showing that.
  const kpis = { workersActive: 137, credentialsExpired: 14, onSiteNow: 7 }
  answerRequests({ '/rest/v1/rpc/get_norva_site_safety_dashboard': { kpis, attention: [] } })
  const [told, toldInArabic] = [/^On site now.*: 7$/, /^الموجودون بالموقع الآن.*: 7$/]
  // Words that seem alike ask for different figures: workers on site are the 7 who clocked in,
  // workers we have are the 137 active ones, and credentials stay 14 even with "on site" in the
  // question.
  for (const [question, answer] of [
    ['How many workers are on site now?', told],
    ['كم عدد العمال الموجودين في الموقع؟', toldInArabic],
    ['how many workers do we have?', /^Active workers: 137$/],
    ['how many worker credentials have we on site?', /^Expired worker credentials: 14$/],
  ] as const)
    expect(await ask(question), question).toMatchObject({
      text: expect.not.stringMatching(/no answer|ليس عندي/),
      bullets: expect.arrayContaining([expect.stringMatching(answer)]),
    })
  // The 7 counts people, so it must not answer for cranes. Nor may it answer for the workers of
  // one contractor, which the figure does not tell apart.
  expect((await ask('how many cranes are on site now?')).bullets?.join()).not.toMatch(/: 7/)
  expect((await ask('how many workers of Delta are on site?')).confidence).toBe('LOW')
  // Perhaps nobody clocks in.
  kpis.onSiteNow = 0
  // With 0 the figure cannot tell an empty site from one where clocking in is not used, so the
  // answer has to be LOW.
  expect((await ask('How many workers are on site now?')).confidence).toBe('LOW')
})

test('a summary tells all figures', async () => {
  // The backend gives one figure only, yet all 21 have their line. Whoever adds a figure to the
  // summary or takes one away has to change this number.
  expect((await ask('summary')).bullets).toHaveLength(21)
})

test('a question that needs writing gets what the library says, and what is missing', async () => {
  const reply = await ask('write the risks of work at height')
  // No provider is connected here, so the reply comes from the library and says with needsAi that
  // the writing itself is missing.
  expect(reply).toMatchObject({ route: 'INTERNAL', needsAi: true })
  // The way to the provider's settings comes last, after the links that belong to the subject.
  expect(reply.links?.at(-1)?.to).toBe('/settings/ai-provider')
  expect(asked).not.toContain('/functions/v1/norva-assistant')
})

test('each reason for which work was stopped is told in the reader’s language', async () => {
  // suspendedReason joins free text and a code with a dot. The text needs a translation and the
  // code has a name of its own, so each part has to be handled alone.
  const permit = {
    id: '8',
    permitNumber: 'PTW-00008',
    suspendedReason: 'رائحة غاز · NEW_HAZARD',
    blockers: [],
  }
  answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_permits': [permit],
    '/functions/v1/translate-texts': { data: { translations: { 'رائحة غاز': 'Smell of gas' } } },
  })
  keepSession('Omar')
  // The language is set by hand, because the hook below runs before ask has set any.
  await switchLanguage('en')
  // The list of permits has shown it.
  const { result } = renderHook(() => useTranslatedText('رائحة غاز'))
  // The translation arrives later. Asking before it is there would show the Arabic text, so the
  // test waits for it.
  await waitFor(() => expect(result.current).toBe('Smell of gas'))
  // The bare number 8 has to find PTW-00008 as well as the full number does.
  for (const question of [
    'What is the status of permit 8?',
    'Where is permit PTW-00008?',
    'Why is work stopped at PTW-00008?',
  ])
    expect((await ask(question)).bullets?.[0], question).toBe('Smell of gas · New hazard')
})

test('a "why" is told how the permit stands, before what the library says', async () => {
  const [number, reason] = ['PTW-00008', 'Cable in the trench']
  answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_permits': [
      { id: '8', permitNumber: number, suspendedReason: reason, blockers: [] },
    ],
    '/rest/v1/rpc/retrieve_norva_site_safety_knowledge': ON_HEIGHT,
  })
  // The question holds a permit's number and the word crane, so the permit and the library both
  // have something to say.
  const { bullets } = await ask(`Why does nobody answer from the crane at ${number}?`)
  // The reason on the permit comes first, and the hazard from the library may stand anywhere after
  // it.
  expect(bullets?.[0]).toBe(reason)
  expect(bullets).toContainEqual(expect.stringMatching(/Fall/))
  // Nothing on the permit answers this.
  expect((await ask(`Is it safe to enter the crane at ${number}?`)).bullets).not.toContain(reason)
})

test('without a network nobody is told that nothing waits for them', async () => {
  // map gives an array of unknown length, so the cast says that there are two paths, which then
  // serve as keys below.
  const [PERMITS, DASHBOARD] = ['list_norva_site_safety_permits', 'get_norva_site_safety_dashboard'].map(
    (name) => `/rest/v1/rpc/${name}`,
  ) as [string, string]
  const nothing = { kpis: {}, attention: [] }
  // "Nothing is waiting" may be said only when both requests were answered. In the third case the
  // permits are known to be empty, but one failed request is enough to tell of the failure.
  for (const [answers, told] of [
    [{ [PERMITS]: [], [DASHBOARD]: nothing }, /^Nothing is waiting/],
    [{ [PERMITS]: unreached, [DASHBOARD]: unreached }, /Failed to fetch/],
    [{ [PERMITS]: [], [DASHBOARD]: unreached }, /Failed to fetch/],
  ] as const) {
    answerRequests(answers)
    expect((await ask('what is waiting for me?')).text).toMatch(told)
  }
})

test('all that protects from a danger is told: what saves somebody may come last', async () => {
  // Rinsing stands last of five on purpose: an answer that keeps only the first few controls would
  // lose it.
  const controls = ['Closed pump', 'Goggles', 'Apron', 'Eyewash beside the work', 'Rinse for 15 minutes']
  // The library gives this hazard whatever is asked. Without Arabic titles, the controls are told
  // by their English ones.
  answerRequests({
    '/rest/v1/rpc/retrieve_norva_site_safety_knowledge': {
      ...ON_HEIGHT,
      hazards: [{ ...ON_HEIGHT.hazards[0], controls: controls.map((title) => ({ title, titleAr: null })) }],
    },
  })
  const { bullets } = await ask('acid in the eye')
  // All five must stand in one bullet, in their order and with the Arabic semicolon between them.
  expect(bullets?.[0]).toContain(controls.join('؛ '))
})

test('a "why" leads to a permit whose card could not be read', async () => {
  const list = [{ id: '8', permitNumber: 'PTW-00008' }]
  // The list and the card of a single permit share one path. Only a request for the card has
  // p_permit_id, so the list answers and the card fails.
  answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_permits': ({ body }: { body: object }) =>
      'p_permit_id' in body ? unreached : list,
    '/rest/v1/rpc/retrieve_norva_site_safety_knowledge': ON_HEIGHT,
  })
  // One question is about the permit alone, the other also draws on the library. In both the link
  // has to be built from the list, as the card cannot give it.
  for (const question of [
    'Why is work stopped at PTW-00008?',
    'Why does nobody answer from the crane at PTW-00008?',
  ])
    expect((await ask(question)).links, question).toContainEqual({
      label: 'PTW-00008',
      to: '/permits?focus=8',
    })
})

test('whatever is to be written reaches the model that is connected', async () => {
  // An active configuration makes the provider count as connected, and its function gives a fixed
  // text that can be told from anything the system would say.
  answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_ai_provider_configurations': [{ status: 'active' }],
    '/functions/v1/norva-assistant': { success: true, data: { answer: 'Written.' } },
  })
  // Whether there is one was asked a while ago.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 61_000)
  // Each question holds something that has an answer without a model: a blocked crane, a thanks,
  // an open trench. The wish for a text to be written has to outweigh it.
  for (const question of [
    'write a toolbox talk about working with CR-0002',
    'write thanks to the crew',
    'draft a toolbox talk about open trenches',
  ]) {
    // The exact text, so nothing is put before or after what the model wrote.
    expect((await ask(question)).text, question).toBe('Written.')
  }
})
