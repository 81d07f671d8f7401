/** What a model read in a document. What is not printed there is missing. */
export type Extracted = Partial<
  Record<'holderName' | 'issuer' | 'referenceNumber' | 'issueDate' | 'expiryDate', string>
>

/** What the register says of the same document, and which day it is there. */
export interface Registered {
  contractor: string
  referenceNumber: string | null
  issueDate: string | null
  expiryDate: string | null
  today: string
}

interface Finding {
  rule: string
  document: string | null
  registered: string | null
}

const withLatinDigits = (text: string) =>
  text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))

/** As a calendar day, also when it is written with the day first. Other dates stay as they are printed. */
export function dayIn(text: string): string {
  const printed = withLatinDigits(text).trim()
  const [, day, month, year] = /^(\d{1,2})[/.\s-](\d{1,2})[/.\s-](\d{4})$/.exec(printed) ?? []
  return year ? `${year}-${month!.padStart(2, '0')}-${day!.padStart(2, '0')}` : printed
}

const isDay = (text: string) =>
  /^\d{4}-\d{2}-\d{2}$/.test(text) && new Date(`${text}T00:00Z`).toJSON()?.startsWith(text) === true

const lettersOf = (text: string) =>
  withLatinDigits(text)
    .toLowerCase()
    .replace(/[أإآ]/g, 'ا')
    .replace(/ة/g, 'ه')
    .replace(/ى/g, 'ي')
    .replace(/[^\p{L}\p{N}\s]/gu, '')

const sameCode = (one: string, other: string) =>
  lettersOf(one).replace(/\s/g, '') === lettersOf(other).replace(/\s/g, '')

/** Written before or behind a company's name, or left out. */
const FORMS_OF_COMPANY =
  /^(the|co|company|ltd|limited|llc|inc|est|establishment|group|sae|and|for|شركه|موسسه|مجموعه|ش|م|ذ|و)$/

const namesIn = (text: string) =>
  lettersOf(text)
    .split(/\s+/)
    .filter((word) => word && !FORMS_OF_COMPANY.test(word))

/** One of two names may be shorter than the other. */
function areSame(one: string, other: string) {
  const [shorter, longer] = [namesIn(one), namesIn(other)].toSorted((a, b) => a.length - b.length)
  return shorter!.length > 0 && shorter!.every((word) => longer!.includes(word))
}

/** Where a document and the register differ, or the document itself is in doubt. */
export function compare(read: Extracted, register: Registered): Finding[] {
  const { holderName, referenceNumber, issueDate, expiryDate } = read
  const findings: Finding[] = []
  const note = (
    rule: string,
    isSo: unknown,
    document: string | null = null,
    registered: string | null = null,
  ) => {
    if (isSo) findings.push({ rule, document, registered })
  }
  const expires = expiryDate && isDay(expiryDate) ? expiryDate : null
  const issued = issueDate && isDay(issueDate) ? issueDate : null

  note('EXPIRY_NOT_FOUND', !expiryDate)
  note('EXPIRY_UNREADABLE', expiryDate && !expires, expiryDate)
  note('ISSUE_UNREADABLE', issueDate && !issued, issueDate)
  // A document without an expiry in the register would count for ever.
  note('EXPIRY_MISMATCH', expires && expires !== register.expiryDate, expires, register.expiryDate)
  note('DOCUMENT_EXPIRED', expires && expires < register.today, expires)
  note('ISSUE_AFTER_EXPIRY', issued && expires && issued > expires, issued)
  note(
    'ISSUE_MISMATCH',
    issued && register.issueDate && issued !== register.issueDate,
    issued,
    register.issueDate,
  )
  note(
    'REFERENCE_MISMATCH',
    referenceNumber && register.referenceNumber && !sameCode(referenceNumber, register.referenceNumber),
    referenceNumber,
    register.referenceNumber,
  )
  note('HOLDER_NOT_FOUND', !holderName)
  note(
    'HOLDER_MISMATCH',
    holderName && !areSame(holderName, register.contractor),
    holderName,
    register.contractor,
  )
  return findings
}
