import { useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { accountHere, authService } from '@/core/authService'
import { UNANSWERED } from '@/core/serviceResult'

/** What is left of a link once it has opened the page. */
interface Opened {
  /** Signs in as the link's account, once. */
  token?: string
  /** Who was signed in when it opened the page. On a shared device whoever signs in later can go back to it. */
  reader?: string
  /** The link's account, which has signed in. */
  account?: string
}

const signedInAccount = async () => (await authService.getSession())?.user.id

/**
 * Until an installation sends the mail of this version, the backend uses up the link and opens a session. An expired link
 * holds neither.
 */
async function openLink(fragment: string): Promise<Opened> {
  // Whoever asked for the mail may have chosen what stands before its last part.
  const link = new URLSearchParams(fragment.split('#').at(-1))
  const token = link.get('token_hash')
  if (token) return { token, reader: accountHere() }
  const accessToken = link.get('access_token')
  const refreshToken = link.get('refresh_token')
  if (!accessToken || !refreshToken) return {}
  const { success } = await authService.adoptSession(accessToken, refreshToken)
  return success ? { account: await signedInAccount() } : {}
}

/**
 * The link that opened the page. What is left of it is kept in the history entry, which outlives a reload: its account, too,
 * because on a shared device somebody else may sign in, in another window, before the new password is sent.
 */
export function useResetLink() {
  const { hash, pathname, state } = useLocation()
  const navigate = useNavigate()
  const { token, reader, account }: Opened = state ?? {}

  useEffect(() => {
    if (!hash) return
    let left = false
    // The tokens are as good as the password: they leave the address before anything else happens.
    window.history.replaceState(window.history.state, '', pathname)
    void openLink(hash).then((opened) => {
      if (!left) void navigate(pathname, { replace: true, state: opened })
    })
    return () => {
      left = true
    }
  }, [hash, pathname, navigate])

  /** Answers whether the link's account is signed in. This uses the link up, which a mail filter may have opened before. */
  async function signIn() {
    if (!token) return (await signedInAccount()) === account
    const here = accountHere()
    if (here && here !== reader) {
      // It may be the link's own reader, who has signed in meanwhile: the page then leads to a new one.
      await navigate(pathname, { replace: true, state: {} })
      return false
    }
    const { success, code } = await authService.redeemLink(token)
    if (code === UNANSWERED) return false
    await navigate(pathname, { replace: true, state: success ? { account: await signedInAccount() } : {} })
    return success
  }

  return { opening: hash !== '', refused: hash === '' && !token && !account, signIn }
}

export type ResetLink = ReturnType<typeof useResetLink>
