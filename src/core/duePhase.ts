import { now } from './clock'

export type DuePhase = 'NONE' | 'OVERDUE' | 'TODAY' | 'WEEK' | 'MONTH' | 'NORMAL'

export interface DueState {
  phase: DuePhase
  /** Below 0 when overdue. */
  daysRemaining?: number
  /** How much is left of the time between the last date and the next. */
  percentRemaining?: number
  periodDays?: number
}

export type DateValue = string | Date | null | undefined

const DAY = 24 * 60 * 60 * 1000

/** The day that a date begins with, as it is written: what time it was there, and where, does not count. */
export function writtenDay(value: DateValue): string | undefined {
  const text = value instanceof Date ? value.toISOString() : value
  return text?.match(/^\d{4}-\d{2}-\d{2}/)?.[0]
}

function dayNumber(value: DateValue): number | undefined {
  const day = writtenDay(value)
  const time = day ? Date.parse(day) : NaN
  return Number.isNaN(time) ? undefined : time / DAY
}

const localDay = (today = new Date(now())) =>
  Date.UTC(today.getFullYear(), today.getMonth(), today.getDate()) / DAY

function phaseOf(daysRemaining: number): DuePhase {
  if (daysRemaining < 0) return 'OVERDUE'
  if (daysRemaining === 0) return 'TODAY'
  if (daysRemaining < 7) return 'WEEK'
  return daysRemaining < 30 ? 'MONTH' : 'NORMAL'
}

/** How near a due date is, in whole days of the calendar. `today` is a day on this device. */
export function computeDuePhase(last: DateValue, due: DateValue, today?: Date): DueState {
  const dueDay = dayNumber(due)
  if (dueDay === undefined) return { phase: 'NONE' }
  const lastDay = dayNumber(last)
  const daysRemaining = dueDay - localDay(today)
  const periodDays = lastDay !== undefined && dueDay > lastDay ? dueDay - lastDay : undefined
  const phase = phaseOf(daysRemaining)
  return { phase, daysRemaining, periodDays, percentRemaining: percentOf(phase, daysRemaining, periodDays) }
}

function percentOf(phase: DuePhase, daysRemaining: number, periodDays?: number): number | undefined {
  if (phase === 'NORMAL') return undefined
  if (daysRemaining <= 0) return 0
  return periodDays && Math.min(100, Math.round((daysRemaining / periodDays) * 100))
}
