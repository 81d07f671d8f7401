import { Refusal } from './http.ts'
import { RefusedToken } from './tokens.ts'

/** How each service of a hosted project says that it takes a token no more, or never did. */
const WORDS: Record<string, (hasEnded: boolean) => [status: number, body: object]> = {
  '/auth/v1': (hasEnded) => {
    const reason = hasEnded ? 'token has invalid claims: token is expired' : 'token signature is invalid'
    const msg = `invalid JWT: unable to parse or verify signature, ${reason}`
    return [403, { code: 403, error_code: 'bad_jwt', msg }]
  },
  '/storage/v1': (hasEnded) => {
    const message = hasEnded ? '"exp" claim timestamp check failed' : 'signature verification failed'
    return [400, { statusCode: '403', error: 'Unauthorized', message }]
  },
  '/rest/v1': (hasEnded) => {
    const [code, message] = hasEnded ? ['PGRST303', 'JWT expired'] : ['PGRST301', 'No suitable key was found']
    return [401, { code, message, details: null, hint: null }]
  },
}

/** Puts it into the words of the service that was asked; any other error passes. */
export function refusedBy(path: string, error: unknown): unknown {
  if (!(error instanceof RefusedToken)) return error
  const service = Object.keys(WORDS).find((prefix) => path.startsWith(prefix)) ?? '/rest/v1'
  return new Refusal(...WORDS[service]!(error.hasEnded))
}
