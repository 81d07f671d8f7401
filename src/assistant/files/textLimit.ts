/** The most text, in characters, that is taken from a file. */
export const ASSISTANT_TEXT_LIMIT = 30_000
