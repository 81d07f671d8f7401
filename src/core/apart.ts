/** Sets a name, a date or a code apart, so that the sentence around it keeps the direction of its own language. */
export const apart = (text: string) => text && `\u2068${text}\u2069`
