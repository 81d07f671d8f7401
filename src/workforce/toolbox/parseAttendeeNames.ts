import type { NamedAttendee } from '../workforceRepository'

/** Reads a list of people: one on each line or between commas, the employer after a dash with blanks around it. */
export const parseAttendeeNames = (text: string): NamedAttendee[] =>
  text
    .split(/[\n،,]/)
    .map((line) => line.trim())
    .filter(Boolean)
    .map((line) => {
      const [name, employer] = line.split(/\s+[-–—]\s+/).map((part) => part.trim())
      return employer ? { name: name!, employer } : { name: name! }
    })
