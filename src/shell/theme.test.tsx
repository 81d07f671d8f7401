/*
 * Runs the real ThemeProvider against a stubbed colour preference and reads the outcome from the
 * data-theme attribute of the root element. Choices gives one button per theme, so a test picks a
 * theme by its text. startDevice has to come before start, because the provider asks for the
 * preference during its first render.
 */
import { act, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { ThemeProvider, THEMES, useTheme } from './theme'

const THEME_KEY = 'norva_site_safety_theme'

const shownTheme = () => document.documentElement.dataset.theme

/** A device whose colour preference can change while the page is open. */
function startDevice(dark: boolean) {
  // One object answers each matchMedia call, so the `change` event reaches the listener that the
  // provider added.
  const preference = Object.assign(new EventTarget(), { matches: dark })
  vi.stubGlobal('matchMedia', () => preference)
  return (nowDark: boolean) => {
    preference.matches = nowDark
    act(() => void preference.dispatchEvent(new Event('change')))
  }
}

function Choices() {
  const { setTheme } = useTheme()
  return THEMES.map((theme) => (
    <button key={theme} onClick={() => setTheme(theme)}>
      {theme}
    </button>
  ))
}

const start = () => render(<Choices />, { wrapper: ThemeProvider })

afterEach(() => void vi.unstubAllGlobals())

test.each([
  [null, 'dark'],
  ['blue', 'dark'],
  ['light', 'light'],
  ['system', 'light'],
])('on a light device, the stored choice "%s" shows %s', (stored, shown) => {
  startDevice(false)
  if (stored) localStorage.setItem(THEME_KEY, stored)
  start()
  expect(shownTheme()).toBe(shown)
  // Showing a theme stores nothing: "blue" stays as it was although dark is shown.
  expect(localStorage.getItem(THEME_KEY)).toBe(stored)
})

test('a choice holds from the next start on, and "system" follows the device at once', () => {
  const switchDevice = startDevice(false)
  const { unmount } = start()
  fireEvent.click(screen.getByText('system'))
  expect(shownTheme()).toBe('light')
  switchDevice(true)
  expect(shownTheme()).toBe('dark')
  fireEvent.click(screen.getByText('light'))
  unmount()
  start()
  expect(shownTheme()).toBe('light')
})
