import { withLatinDigits } from './typedNumber'

/** An area's code may stand apart as two numbers do: "02 - 2345 6789", "02/23456789". */
const AFTER_AREA = /(?<=(?:^|[^\d ()-]) *(?:\+\d{1,3}|\(?0\d{1,2}\)?))(?: - | ?\/ ?)/g
const NUMBERS = /[*#]\d[\d*#]*|(?:\+? ?\d{0,3} ?\(\d+\) ?|\+ ?)?\d+(?:[ .-]\d+)*/g
/** "122-123", and the 3 of "Hospital 3 0100 555 0110". */
const TWO_SHORT = /^([1-9]\d\d)[ -][1-9]\d\d$/
const TWO_WHOLE = /^(\+?(?:\D?\d){9,14})[ .-]0(?:\D?\d){8,}$/
const BEFORE_WHOLE = /^[1-9]\d{0,2} (?=0(?:\D?\d){9})/

/**
 * What a phone dials for a text in which somebody has written whom to call: of two numbers the first, without an extension.
 * None where the text has no number that a phone could dial.
 */
export function dialled(text: string): string | undefined {
  const [number] =
    withLatinDigits(text)
      .replace(/\p{Cf}|\(0\)|(?:ext(?:ension)?|داخلي|تحويلة)[ .:]*\d+/giu, '')
      .replace(/\p{Pd}/gu, '-')
      .replace(/[^\S\n]+/g, ' ')
      .replace(/\((\+\d{1,3})\)[ -]*/g, '$1 ')
      .replace(AFTER_AREA, '-')
      .replaceAll(' - ', ', ')
      .match(NUMBERS)
      ?.map((found) =>
        found
          .replace(TWO_SHORT, '$1')
          .replace(TWO_WHOLE, '$1')
          .replace(BEFORE_WHOLE, '')
          .replace(/[^+\d*#]/g, ''),
      )
      .filter((found) => found.length > 2) ?? []
  return number
}

const MARK = '\u200e'
const GROUPS = /(?<![\p{N}-])[+(]?\p{Nd}+\)?(?:[ \u00a0-]\p{Nd}+)+/gu
/** A list of rooms is none, nor is a date. */
const LIKE_PHONE = /^(?=(?:\P{Nd}*\p{Nd}){9})(?:[+(0٠۰]|.*\p{Nd}{4}$)|^\p{Nd}{4} \p{Nd}{4}$/u

/**
 * A text in which the groups of each phone number stay on one line, and in their order: among Arabic letters and digits they
 * would change places. Ranges and dates stay as they are.
 */
export function wholeNumbers(text: string) {
  const isArabic = /\p{Script_Extensions=Arabic}/u.test(text)
  const between = isArabic ? `${MARK}$&${MARK}` : '$&'
  const around = isArabic ? MARK : ''
  return text.replace(GROUPS, (groups) =>
    LIKE_PHONE.test(groups)
      ? around + groups.replaceAll(' ', '\u00a0').replace(/\P{Nd}/gu, between) + around
      : groups,
  )
}
