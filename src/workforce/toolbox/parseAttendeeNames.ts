import type { NamedAttendee } from '../workforceRepository'

/**
 * Reads a list of people: one on each line or between commas, the employer after a dash with blanks around it. What stands before
 * the first letter numbers the list.
 */
export const parseAttendeeNames = (text: string): NamedAttendee[] =>
  text
    .split(/[\n،,]/)
    .map((line) => line.replace(/^\P{L}+/u, '').trim())
    .filter(Boolean)
    .map((line) => {
      const [name, employer] = line.split(/\s+[-–—]\s+/).map((part) => part.trim())
      return employer ? { name: name!, employer } : { name: name! }
    })
