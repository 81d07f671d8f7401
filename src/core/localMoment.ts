import { now } from './clock'

/** A moment as a date-and-time field holds it, in the reader's own time. */
export function toDateTimeLocalValue(moment: Date | string): string {
  const date = new Date(moment)
  return new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString().slice(0, 16)
}

/** The date on the reader's calendar, which is what "today" means to them. */
export const localDay = (moment: Date | string | number) =>
  toDateTimeLocalValue(new Date(moment)).slice(0, 10)

/** What somebody entered there, as the backend takes it. */
export const toMoment = (local: string) => (local ? new Date(local).toISOString() : null)

export const inHours = (hours: number) => new Date(now() + hours * 3_600_000)
