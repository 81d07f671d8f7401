/*
 * Freezes the clock at noon UTC on 10 March 2025 and checks how distances in seconds, negative for
 * the past, read in English and Arabic.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { formatRelativeTime } from './times'

const NOW = Date.parse('2025-03-10T12:00:00Z')
const MINUTE = 60
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

beforeEach(() => void vi.useFakeTimers({ now: NOW }))
afterEach(() => void vi.useRealTimers())

// Halves round upwards: 90 seconds are 1.5 minutes and read as 2, while -90 are -1.5 and read as 1
// minute ago.
test.each([
  [0, 'now', 'الآن'],
  [-30, '30 seconds ago', 'قبل ٣٠ ثانية'],
  [-90, '1 minute ago', 'قبل دقيقة واحدة'],
  [90, 'in 2 minutes', 'خلال دقيقتين'],
  [-1.5 * HOUR, '1 hour ago', 'قبل ساعة واحدة'],
  [-36 * HOUR, 'yesterday', 'أمس'],
  [DAY, 'tomorrow', 'غدًا'],
  [-45 * DAY, 'last month', 'الشهر الماضي'],
  [-400 * DAY, 'last year', 'السنة الماضية'],
])('%d seconds from now reads "%s"', (seconds, english, arabic) => {
  const time = new Date(NOW + seconds * 1000).toISOString()
  expect(formatRelativeTime(time, 'en')).toBe(english)
  expect(formatRelativeTime(time, 'ar')).toBe(arabic)
})
