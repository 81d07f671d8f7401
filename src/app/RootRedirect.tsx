/*
 * Sends "/" onwards once the session is known, without leaving it in the history.
 */
import { Navigate } from 'react-router'
import { useAuth } from '@/core/auth'

export function RootRedirect() {
  const { loading, isAuthenticated } = useAuth()
  if (loading) return null
  return <Navigate to={isAuthenticated ? '/dashboard' : '/welcome'} replace />
}
