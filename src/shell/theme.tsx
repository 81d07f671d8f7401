/*
 * Holds the chosen theme and the one actually shown, which differ only for "system". The choice is
 * read from the device when the provider first renders, and a listener follows the device's own
 * preference. Together they give the resolved theme, which is written to the root element's
 * data-theme attribute.
 */
import { createContext, useCallback, useContext, useEffect, useLayoutEffect, useMemo, useState } from 'react'
import type { ReactNode } from 'react'
import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'

/** In the order in which the user menu offers them. */
export const THEMES = ['dark', 'light', 'system'] as const

export type Theme = (typeof THEMES)[number]
type ResolvedTheme = Exclude<Theme, 'system'>

export const DEFAULT_THEME: Theme = 'dark'

const THEME_KEY = 'norva_site_safety_theme'

const darkPreference = () => window.matchMedia?.('(prefers-color-scheme: dark)')

/**
 * Stored text counts only if it equals one of THEMES; "blue" or nothing at all gives "dark".
 */
const readStoredTheme = () => THEMES.find((theme) => theme === readFromDevice(THEME_KEY)) ?? DEFAULT_THEME

/**
 * Where matchMedia does not exist, `?? true` makes the answer dark.
 */
const detectSystemTheme = (): ResolvedTheme => ((darkPreference()?.matches ?? true) ? 'dark' : 'light')

function useSystemTheme() {
  const [systemTheme, setSystemTheme] = useState(detectSystemTheme)
  // The listener stays on whatever the choice, so the value is current when "system" is picked.
  useEffect(() => {
    const preference = darkPreference()
    const follow = () => setSystemTheme(detectSystemTheme())
    preference?.addEventListener('change', follow)
    return () => preference?.removeEventListener('change', follow)
  }, [])
  return systemTheme
}

interface ThemeState {
  theme: Theme
  resolvedTheme: ResolvedTheme
  setTheme: (theme: Theme) => void
}

const ThemeContext = createContext<ThemeState | null>(null)

export function ThemeProvider({ children }: { children: ReactNode }) {
  const [theme, chooseTheme] = useState(readStoredTheme)
  const systemTheme = useSystemTheme()
  const resolvedTheme = theme === 'system' ? systemTheme : theme

  // A layout effect runs before the browser paints, so a new choice is not first painted in the
  // old theme.
  useLayoutEffect(() => {
    document.documentElement.dataset.theme = resolvedTheme
  }, [resolvedTheme])

  const setTheme = useCallback((choice: Theme) => {
    chooseTheme(choice)
    keepOnDevice(THEME_KEY, choice)
  }, [])
  const state = useMemo(() => ({ theme, resolvedTheme, setTheme }), [theme, resolvedTheme, setTheme])
  return <ThemeContext value={state}>{children}</ThemeContext>
}

export function useTheme() {
  const state = useContext(ThemeContext)
  if (!state) throw new Error('useTheme must be used within a ThemeProvider.')
  return state
}
