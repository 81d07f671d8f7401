import { BrowserRouter } from 'react-router'
import { AuthProvider } from '@/core/auth'
import { ThemeProvider } from '@/shell/theme'
import { AppRoutes } from './AppRoutes'

export function AppRoot() {
  return (
    <BrowserRouter>
      <ThemeProvider>
        <AuthProvider>
          <AppRoutes />
        </AuthProvider>
      </ThemeProvider>
    </BrowserRouter>
  )
}
