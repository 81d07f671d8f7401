import { BrowserRouter } from 'react-router'
import { AuthProvider } from '@/core/auth'
import { ThemeProvider } from '@/shell/theme'
import { AppRoutes } from './AppRoutes'

export function AppRoot() {
  return (
    // Every press counts at once: as a transition, the old page would stay until the next one's code has come.
    <BrowserRouter useTransitions={false}>
      <ThemeProvider>
        <AuthProvider>
          <AppRoutes />
        </AuthProvider>
      </ThemeProvider>
    </BrowserRouter>
  )
}
