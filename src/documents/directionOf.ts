/** How a text runs, by its first letter: the marks within an Arabic date would turn an English note behind it round. */
export function directionOf(text: string) {
  const [letter] = /\p{L}/u.exec(text) ?? []
  return letter && (/\p{Script=Arabic}/u.test(letter) ? 'rtl' : 'ltr')
}
