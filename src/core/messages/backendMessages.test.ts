/*
 * Holds the table of Arabic sentences against the database's own SQL and against the functions
 * that word a failure. The first tests go through the table and the schemas, so a new refusal in
 * the SQL needs an entry in the JSON. The later ones feed single messages to arabicMessageFor,
 * normalizeBackendMessage and errorKindOf, with cases chosen where their patterns compete or stop.
 */
import { expect, test } from 'vitest'
import { arabicMessageFor, formOf } from './arabicMessageFor'
import backendMessages from './backendMessages.ar.json'
import { errorKindOf } from './errorKindOf'
import { normalizeBackendMessage } from './normalizeBackendMessage'

const ENTRIES = Object.entries(backendMessages)

/**
 * The SQL is loaded as plain text, and eagerly, so that the tests can read it without waiting.
 */
const SCHEMAS = import.meta.glob<string>('/supabase/schemas/*.sql', {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** What the backend would send for a key: its variable parts filled in. */
function sentenceFor(key: string) {
  // Two values serve two variable parts, in order. A third "%" would be filled with the word
  // "undefined".
  const values = ['DRAFT', 'CLOSED']
  return key.replaceAll('%', () => values.shift()!)
}

test('every sentence of the backend has its own Arabic, with every variable part in its place', () => {
  // The lookup ignores case, so two keys that differ only in case would overwrite each other.
  expect(new Set(ENTRIES.map(([key]) => key.toUpperCase())).size).toBe(ENTRIES.length)
  for (const [key, arabic] of ENTRIES) {
    // Each replacement takes the first occurrence only, so a repeated or higher placeholder leaves
    // its braces behind and fails the next check.
    const expected = arabic.replace('{1}', 'DRAFT').replace('{2}', 'CLOSED')
    // Asks for an Arabic letter, no braces and no full stop at the end.
    expect(expected).toMatch(/^[^{}]*[\u0600-\u06FF][^{}]*[^.{}]$/)
    // This also tests the order of the patterns: a wider one tried too early would answer with
    // another entry's Arabic. Soft, so that one run lists every key that fails.
    expect.soft(arabicMessageFor(sentenceFor(key)), key).toBe(expected)
  }
})

/** Some refusals insert the kind of record, and the table has a sentence for each kind. */
const isWorded = (refusal: string) =>
  arabicMessageFor(refusal) || (refusal.includes('%') && ENTRIES.some(([key]) => formOf(refusal).test(key)))

/** A sentence that a function raises or has raised, and one that a table's rule is named or commented with. */
const REFUSALS =
  /(?:raise exception|member_with_role\(\s*'[^']+',)\s*'((?:[^']|'')+)'|constraint "([^"]+)" check|comment on (?:constraint \w+ on|index) \w+ is\s+'([^']+)'/g

test('whatever the database refuses with has its Arabic', () => {
  const found = Object.values(SCHEMAS).flatMap((sql) => [...sql.matchAll(REFUSALS)])
  // A match fills one of the three groups. SQL writes a quote inside a string as two, which become
  // one again here.
  const refusals = found.map(([, raised, name, comment]) =>
    (raised ?? name ?? comment)!.replaceAll("''", "'").trim(),
  )
  // Without a known sentence among them, an expression that matched nothing would let the next
  // check pass on an empty list.
  expect(refusals).toContain('NOT AUTHORIZED')
  expect(refusals.filter((sentence) => !isWorded(sentence))).toEqual([])
  // Postgres cuts a longer name off.
  expect(found.map(([, , name = '']) => name).filter((name) => name.length > 63)).toEqual([])
})

test.each([
  [/NOT FOUND/, /غير موجود/],
  [/^INVALID/, /غير صالح/],
  [/ (IS|ARE) REQUIRED$/, /مطلوب|يلزم/],
  [/^ONLY/, /^لا .*إلا/],
  [/CANNOT BE/, /لا يمكن/],
  [/^SOMEONE .*MUST/, /^يجب أن .*شخص آخر/],
])('sentences with %s say the same in Arabic', (family, wording) => {
  // Gathers the keys of a family whose Arabic lacks its wording, so a failure names the entries to
  // mend.
  const others = ENTRIES.filter(([key, arabic]) => family.test(key) && !wording.test(arabic))
  expect(others).toEqual([])
})

// The prefix runs to the last "FAILED:" of the first line, so "A FAILED: B FAILED:" goes as a
// whole, but a "FAILED:" on the second line stays and nothing matches. Inserted values do not
// cross a line break either. "$&" must come out as typed, and "constructor" must not find a
// built-in property.
test.each([
  ['SAVE_PERMIT FAILED: PERMIT NOT FOUND', 'التصريح غير موجود'],
  ['A FAILED: B FAILED:\n PERMIT NOT FOUND', 'التصريح غير موجود'],
  ['permit not found.', 'التصريح غير موجود'],
  ['X FAILED: A SUSPENDED CREDENTIAL CANNOT BE REVOKED', 'لا يمكن REVOKED شهادة حالتها SUSPENDED'],
  [
    'CALCULATOR VERSION NOT FOUND OR NOT ACTIVE: excavation 1.0.0 beta.',
    'إصدار الحاسبة غير موجود أو غير فعّال: excavation 1.0.0 beta',
  ],
  ['THIS PERSON CANNOT TAKE THIS STEP: NEW_CODE', 'لا يمكن لهذا الشخص أخذ هذه الخطوة: NEW_CODE'],
  ['THE FIELD $& IS REQUIRED', 'الحقل $& مطلوب'],
  ['INVALID NUMBER FOR %', 'الرقم غير صالح في %'],
  ['PERMIT NOT FOUND IN THE ARCHIVE', undefined],
  ['THE PERMIT CANNOT START: ONE\nTWO', undefined],
  ['PERMIT NOT FOUND\nX FAILED: Y', undefined],
  ['constructor', undefined],
])('%s reads in Arabic: %s', (message, arabic) => {
  expect(arabicMessageFor(message)).toBe(arabic)
})

// In "API_KEY" the underscore belongs to the word, so API is not restored there, while the API
// standing alone is. Text with small letters counts as shouted only if it starts with a word in
// capitals or digits and has two neighbouring words in capitals; "PDF files" has one.
test.each([
  ['SOMEONE OTHER THAN THE REQUESTER MUST DECIDE', 'Someone other than the requester must decide.'],
  ['STEP FAILED: INVALID NATIONAL ID NUMBER', 'Invalid national ID number.'],
  ['QR CODE HAS BEEN REVOKED', 'QR code has been revoked.'],
  ['IS THE API_KEY OF THE API OK?', 'Is the api_key of the API OK?'],
  ['3 PERMITS ARE OPEN', '3 permits are open.'],
  [
    'ONLY AN APPROVED_ACTIVE REFERENCE CAN BE SUPERSEDED (current status: DRAFT)',
    'Only an APPROVED_ACTIVE reference can be superseded (current status: DRAFT).',
  ],
  [
    'CLOSE THE PERMITS UNDER THIS COLD WORK PERMIT FIRST: PTW-00025, PTW-00031',
    'Close the permits under this cold work permit first: PTW-00025, PTW-00031.',
  ],
  ['A LINK MUST START WITH http:// OR https://', 'A link must start with http:// or https://.'],
  ['THE FIELD siteName IS REQUIRED', 'The field siteName is required.'],
  ['PDF files are not supported', 'PDF files are not supported'],
  ['Save failed: no name', 'Save failed: no name'],
  ['الإشعار غير موجود', 'الإشعار غير موجود'],
  ['ضابط غير متحقق منه: CC-01', 'ضابط غير متحقق منه: CC-01'],
  ['X FAILED: ', ''],
])('%s reads in English: %s', (message, english) => {
  expect(normalizeBackendMessage(message)).toBe(english)
})

// The first value leaves a sentence in capitals wholly so. The second brings small letters into
// it, which takes the other way through the normalizer.
test.each(['DRAFT', 'noise-exposure 1.0.0'])(
  'no sentence of the backend is shouted at an English reader, whatever it names: %s',
  (value) => {
    // A leading "%" becomes a number, because a sentence that starts with a small letter is not
    // recognised as shouted.
    const shown = ENTRIES.map(([key]) =>
      normalizeBackendMessage(key.replace(/^%/, '3').replaceAll('%', value)),
    )
    expect(shown.filter((sentence) => /[A-Z]{3,} [A-Z]{3,}/.test(sentence))).toEqual([])
  },
)

// Several messages fit two kinds, and the earlier kind must win: "Invalid Refresh Token: Already
// Used" also fits duplicate, and "file type exe not allowed" also fits permission.
test.each([
  ['Invalid login credentials', 'invalidCredentials'],
  ['User is banned', 'deactivated'],
  ['Email not confirmed', 'emailNotConfirmed'],
  ['TypeError: Failed to fetch', 'network'],
  ['NetworkError when attempting to fetch resource.', 'network'],
  ['Network request failed', 'network'],
  ['Sign-in service unavailable.', 'network'],
  ['Invalid Refresh Token: Already Used', 'session'],
  ['invalid JWT: unable to parse or verify signature, token has invalid claims: token is expired', 'session'],
  ['Session from session_id claim in JWT does not exist', 'session'],
  ['"exp" claim timestamp check failed', 'session'],
  ['New password should be different from the old password.', 'samePassword'],
  ['canceling statement due to statement timeout', 'tookTooLong'],
  ['For security purposes, you can only request this after 42 seconds.', 'rateLimit'],
  ['Password should be at least 10 characters.', 'weakPassword'],
  ['User already registered', 'userExists'],
  ['A user with this email already exists in this organization.', 'userExists'],
  ['Only the owner or an admin may approve a permit.', 'permission'],
  ['This project code is already used.', 'duplicate'],
  ['mime type text/html is not supported', 'fileType'],
  ['file type exe not allowed', 'fileType'],
  ['File type not allowed.', 'fileType'],
  ['The object exceeded the maximum allowed size', 'fileTooLarge'],
  ['Permit not found.', undefined],
])('%s is a failure of the kind %s', (message, kind) => {
  expect(errorKindOf(message)).toBe(kind)
})
