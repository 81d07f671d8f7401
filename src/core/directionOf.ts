/**
 * How a text runs, by its first letter: the marks within an Arabic date would turn an English note behind it round. A code
 * before it, such as "PTW-00004", belongs to no language.
 */
export function directionOf(text: string) {
  const [letter] = /\p{L}/u.exec(text.replace(/^[A-Z]+(-\d+)+/, '')) ?? []
  return letter && (/\p{Script=Arabic}/u.test(letter) ? 'rtl' : 'ltr')
}
