/** Both rows of Arabic digits begin at a multiple of 16. */
export const withLatinDigits = (text: string) =>
  text.replace(/[٠-٩۰-۹]/g, (digit) => String(digit.charCodeAt(0) % 16))

/** An Arabic keyboard has a comma of its own, and a point that looks like one. */
const inWesternSigns = (typed: string) =>
  withLatinDigits(typed.trim())
    .replace('٫', '.')
    .replace('،', ',')
    .replace(/^-?[1-9][\d٬]*/, (whole) => whole.replace(/٬(?=\d{3})/g, ''))

/** "1,500" is 1500 to some and 1.5 to others, and so is "12.000". No thousands begin with 0. */
const COULD_BE_EITHER = /^-?[1-9]\d*(?:,\d{3}|\.000)$/
/** Lengths are given to the millimetre. In kilograms and litres "4.175" is 4175 to some. Calculators write "707.107". */
const AMOUNT_COULD_BE_EITHER = /^-?[1-9](?:\d*(?:,\d{3}|\.\d\d0)|\d?\.\d{3})$/
/** In "1,250.50" the comma can only part thousands. */
const THOUSANDS_BEFORE_POINT = /^(-?[1-9]\d{0,2}),(?=\d{3}\.\d+$)/
const ONE_NUMBER = /^-?(?:\d+[.,]?\d*|[.,]\d+)$/

interface TypedNumber {
  /** As computers write it; empty when it is none, or could be two. */
  value: string
  /** The two that it could be. */
  either?: [string, string]
}

/** Reads a number as people type it; `isAmount` where it is in kilograms, litres or man-hours. */
export function readTypedNumber(typed: string, isAmount = false): TypedNumber {
  const text = inWesternSigns(typed)
  const couldBeEither = isAmount ? AMOUNT_COULD_BE_EITHER : COULD_BE_EITHER
  if (couldBeEither.test(text)) {
    const smaller = String(Number(text.replace(',', '.')))
    // Whoever writes what is offered is not asked again: "4.1750" parts no thousands.
    const offered = couldBeEither.test(smaller) ? `${smaller}0` : smaller
    return { value: '', either: [offered, String(Number(text.replace(/[,.]/, '')))] }
  }
  const number = text.replace(THOUSANDS_BEFORE_POINT, '$1')
  return { value: ONE_NUMBER.test(number) ? number.replace(',', '.').replace(/\.$/, '') : '' }
}
