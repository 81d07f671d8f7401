/**
 * How a text runs, by its first letter: the marks within an Arabic date would turn an English note behind it round. A code
 * before it, such as "PTW-00004", belongs to no language. A sentence of ours that begins with somebody's word says it by a
 * mark; one before a digit belongs to the number.
 */
export function directionOf(text: string) {
  const [mark] = /^[\u200e\u200f](?!\d)/.exec(text) ?? []
  if (mark) return mark === '\u200f' ? 'rtl' : 'ltr'
  const [letter] = /\p{L}/u.exec(text.replace(/^[A-Z]+(-\d+)+/, '')) ?? []
  return letter && (/\p{Script=Arabic}/u.test(letter) ? 'rtl' : 'ltr')
}
