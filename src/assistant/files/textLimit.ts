/** The most text, in characters, that is taken from a file. */
const LONGEST_TEXT = 30_000

const REST_LEFT_OUT = '\n[…]'

/** As much of a file's text as is sent, with a sign where more of it follows. */
export const beginningOf = (text: string, hasMore = false) =>
  text.slice(0, LONGEST_TEXT) + (hasMore || text.length > LONGEST_TEXT ? REST_LEFT_OUT : '')

export const isCut = (text: string) => text.endsWith(REST_LEFT_OUT)
