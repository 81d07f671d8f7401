interface Claims {
  /** When the token ends, in seconds since 1970. An API key has no end. */
  exp?: number
  /** The same in each token of a session. */
  session_id?: string
}

/** What a token says of itself. */
export function claimsOf(token = ''): Claims {
  try {
    const content = token.split('.')[1]!.replaceAll('-', '+').replaceAll('_', '/')
    return JSON.parse(atob(content)) as Claims
  } catch {
    return {}
  }
}
