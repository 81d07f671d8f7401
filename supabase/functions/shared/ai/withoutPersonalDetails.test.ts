import { expect, test } from 'vitest'
import { personalDetailsRemover } from './withoutPersonalDetails.ts'

test.each([
  ['Call Samir on 0101 234 5678 or +20 100 123 4567', 2],
  ['سمير ٢٩٠٠١٠١١٢٣٤٥٦٧، samir@site.example', 2],
  ['Workers 28463401234 and 123-45-6789, (713) 555-0123 or 713-555-0123', 4],
  ['Permit PTW-2026-0012 from 01-02-2026 08:00 to 2026-02-03, 2.5 m deep, 12500 kg, 29 CFR 1926.501', 0],
])('from "%s" %i personal details are removed', (text, count) => {
  const details = personalDetailsRemover()
  const rest = details.remove(text)
  expect(details.count()).toBe(count)
  if (count === 0) expect(rest).toBe(text)
  else expect(rest).not.toMatch(/\d{3}|@/)
})
