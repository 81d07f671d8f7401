/*
 * Maps each address to its page. The account pages, the portal and the public report stand outside
 * `SignedInGuard`; the routes nested in it pass the guard first. An unknown address goes to "/",
 * where `RootRedirect` chooses between welcome and dashboard.
 */
import { Suspense, useState, type ComponentType } from 'react'
import { Navigate, Route, Routes, useLocation } from 'react-router'
import { AcceptInvitationPage } from '@/account/AcceptInvitationPage'
import { ForgotPasswordPage } from '@/account/ForgotPasswordPage'
import { LoginPage } from '@/account/LoginPage'
import { ResetPasswordPage } from '@/account/ResetPasswordPage'
import { WelcomePage } from '@/account/WelcomePage'
import { PageErrorBoundary } from '@/core/PageErrorBoundary'
import { useFocusedRecord } from '@/core/useFocusedRecord'
import { lazyPage } from './lazyPage'
import { PortalGate } from './PortalGate'
import { RootRedirect } from './RootRedirect'
import { SignedInGuard } from './SignedInGuard'
import { fetchPageAt, SIGNED_IN_ROUTES } from './signedInRoutes'
import { StandalonePage } from './StandalonePage'

/**
 * Made once, outside any component: made during a render, it would be a new component each time
 * and lose its state.
 */
const PublicReportPage = lazyPage({ load: () => import('@/hse/PublicReportPage'), texts: ['participation'] })

export function AppRoutes() {
  // The boundary stands outside `Suspense`, so it also catches a page whose code fails to load.
  return (
    <PageErrorBoundary>
      <Suspense fallback={null}>
        <Routes>
          <Route path="/" element={<RootRedirect />} />
          <Route path="/welcome" element={<WelcomePage />} />
          <Route path="/login" element={<LoginPage onBegin={() => fetchPageAt('/dashboard')} />} />
          <Route path="/forgot-password" element={<ForgotPasswordPage />} />
          <Route path="/reset-password" element={<ResetPasswordPage />} />
          <Route path="/accept-invitation" element={<AcceptInvitationPage />} />
          <Route path="/portal" element={<PortalGate />} />
          <Route
            path="/report/:token"
            element={
              <StandalonePage>
                <PublicReportPage />
              </StandalonePage>
            }
          />
          <Route element={<SignedInGuard />}>
            {SIGNED_IN_ROUTES.map(({ path, Page }) => (
              <Route key={path} path={path} element={<FocusedPage page={Page} />} />
            ))}
            <Route path="/equipment" element={<Navigate to="/assets" replace />} />
          </Route>
          <Route path="*" element={<Navigate to="/" replace />} />
        </Routes>
      </Suspense>
    </PageErrorBoundary>
  )
}

/** A page that is open already opens the next record that is asked for, and reads its own anew for a notification of it. */
function FocusedPage({ page: Page }: { page: ComponentType }) {
  const { key, state } = useLocation()
  const [notified, setNotified] = useState('')
  // Setting state while rendering makes React start over at once, and the comparison ends the
  // loop. A later move without `isNotified` leaves the old key in place.
  if (state?.isNotified && key !== notified) setNotified(key)
  // A changed key mounts the page anew. With record 7 focused, a notification whose location key
  // is k2 turns "7," into "7,k2", so even the same record is read again.
  return <Page key={[useFocusedRecord(), notified].join()} />
}
