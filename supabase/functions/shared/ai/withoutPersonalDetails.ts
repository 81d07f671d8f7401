/** A provider needs none of these to answer a question about safety. */
const PERSONAL_DETAILS = [
  /[\w.+-]+@[\w-]+(\.[\w-]+)+/g,
  // National numbers of Egypt, the Gulf and the United States.
  /(?<![\w/.-])[23]\d{10}(\d{3})?(?![\w/-])/g,
  /(?<![\w/.-])[12]\d{9}(?![\w/-])/g,
  /(?<![\w/.-])784-?\d{4}-?\d{7}-?\d(?![\w/-])/g,
  /(?<![\w/.-])\d{3}-\d{2}-\d{4}(?![\w/-])/g,
  // Telephones, as they are dialled from abroad and there.
  /(?<![\w/.-])(\+|00)\d{1,3}[\s-]?\d{2,4}[\s-]?\d{3,4}[\s-]?\d{3,4}(?![\w/-])/g,
  /(?<![\w/.-])0\d{2,3}[\s-]?\d{3,4}[\s-]?\d{3,4}(?![\w/-])/g,
  /(?<![\w/.-])(\(\d{3}\) ?|\d{3}-)\d{3}-\d{4}(?![\w/-])/g,
]

/** Writes Arabic digits as providers' own models and these patterns read them. */
const withLatinDigits = (text: string) =>
  text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))

/** Takes personal details out of texts that leave for a provider, and counts them, those of a text that leaves again once. */
export function personalDetailsRemover() {
  let count = 0
  const sent = new Map<string, string>()
  function remove(text: string): string {
    const known = sent.get(text)
    if (known !== undefined) return known
    const rest = PERSONAL_DETAILS.reduce(
      (left, detail) =>
        left.replace(detail, () => {
          count++
          return '[removed]'
        }),
      withLatinDigits(text),
    )
    sent.set(text, rest)
    return rest
  }
  return {
    remove,
    /** Each text by itself: in JSON, a line begins with the letter of its "\n". */
    toJson: (material: object) =>
      JSON.stringify(material, (_, value: unknown) => (typeof value === 'string' ? remove(value) : value)),
    count: () => count,
  }
}
