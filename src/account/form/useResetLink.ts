import { useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { authService } from '@/core/authService'

const signedInAccount = async () => (await authService.getSession())?.user.id

/** Signs in as the account that a mailed link belongs to and answers which it is; an expired link has no tokens. */
async function openLink(fragment: string) {
  const link = new URLSearchParams(fragment.slice(1))
  const accessToken = link.get('access_token')
  const refreshToken = link.get('refresh_token')
  if (!accessToken || !refreshToken) return undefined
  const { success } = await authService.adoptSession(accessToken, refreshToken)
  return success ? signedInAccount() : undefined
}

/**
 * The link that opened the page. Its account is kept in the history entry, which outlives a reload, because on
 * a shared device somebody else may sign in, in another window, before the new password is sent.
 */
export function useResetLink() {
  const { hash, pathname, state } = useLocation()
  const navigate = useNavigate()
  const account: string | undefined = state?.account

  useEffect(() => {
    if (!hash) return
    let left = false
    // The tokens are as good as the password: they leave the address before anything else happens.
    window.history.replaceState(window.history.state, '', pathname)
    void openLink(hash).then((opened) => {
      if (!left) void navigate(pathname, { replace: true, state: { account: opened } })
    })
    return () => {
      left = true
    }
  }, [hash, pathname, navigate])

  return {
    opening: hash !== '',
    refused: hash === '' && !account,
    isStillSignedIn: async () => (await signedInAccount()) === account,
  }
}

export type ResetLink = ReturnType<typeof useResetLink>
