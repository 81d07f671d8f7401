/*
 * Answers requests about accounts by looking up the method and path in a table of operations. The
 * endpoint turns the request into an `Asked`, in which a missing text is empty, and hands it to
 * the operation, whose result becomes JSON unless it is a `Response` already. Operations on the
 * caller's own account run through `asOwner`, which looks up the session in the same transaction
 * that does the work. Refusals are thrown, not returned.
 */
import { type Endpoint, json, readJson } from '../http.ts'
import type { Transaction } from '../postgres/database.ts'
import { describe, readAccount } from './account.ts'
import { saveAccount } from './admin.ts'
import { type Asked, refuseMore } from './asked.ts'
import { refuseOldPassword, setPassword } from './passwords.ts'
import { redeemReset, requestReset } from './recovery.ts'
import { refusal } from './refusal.ts'
import { endSessions, renewSession } from './sessions.ts'
import { signIn } from './signIn.ts'
import { takeTurn } from './turns.ts'

/** What is answered as JSON, or the whole answer. */
type Operation = (asked: Asked) => Promise<object>

const nothing = () => new Response(null, { status: 204 })

/** Does something for the account that calls, as long as its session has not ended. */
function asOwner<T>(
  { caller, local }: Asked,
  work: (transaction: Transaction, account: string, session: string) => Promise<T>,
) {
  const { sub, session_id } = caller.claims as { sub?: string; session_id?: string }
  if (!sub || !session_id) throw refusal(401, 'no_authorization', 'This endpoint requires a session')
  return local.database.asHost(async (transaction) => {
    // A token can outlive its session, since a sign-out does not change the `exp` it carries, so
    // the session itself is looked up. The query selects no columns; only the number of rows
    // counts.
    const { rows } = await transaction.query('select from auth.sessions where id = $1', [session_id])
    if (rows.length === 0) {
      throw refusal(403, 'session_not_found', 'Session from session_id claim in JWT does not exist')
    }
    return work(transaction, sub, session_id)
  })
}

const OPERATIONS: Record<string, Operation> = {
  'POST /token': async ({ local, query, text, address }) => {
    takeTurn(address)
    if (query.get('grant_type') === 'password') return signIn(local, address, text('email'), text('password'))
    const session = await local.database.asHost((transaction) =>
      renewSession(local, transaction, text('refresh_token')),
    )
    // Thrown after the database work is over and not within it, so that the refusal cannot undo
    // what `renewSession` stored.
    if (!session) throw refusal(400, 'refresh_token_not_found', 'Invalid Refresh Token')
    return session
  },

  'GET /user': (asked) =>
    asOwner(asked, async (transaction, account) => describe(await readAccount(transaction, account))),

  'PUT /user': (asked) =>
    asOwner(asked, async (transaction, account, session) => {
      refuseMore(asked, ['password'])
      // This has to come before `setPassword`, which replaces the hash that the new password is
      // compared with.
      await refuseOldPassword(transaction, account, asked.text('password'), session)
      // The session is passed on so that the person stays signed in here while their other
      // sessions end.
      await setPassword(transaction, account, asked.text('password'), session)
      return describe(await readAccount(transaction, account))
    }),

  'POST /logout': async (asked) => {
    const scope = asked.query.get('scope')
    await asOwner(asked, (transaction, account, session) =>
      endSessions(transaction, account, scope === 'local' || scope === 'others' ? scope : 'global', session),
    )
    return nothing()
  },

  'POST /recover': async (asked) => {
    await requestReset(asked)
    return {}
  },
  'POST /verify': ({ local, text }) => redeemReset(local, text('token_hash')),

  'POST /admin/users': (asked) => saveAccount(asked),
  'PUT /admin/users': (asked) => saveAccount(asked),
}

/** Accounts and their sessions, `/auth/v1`. */
export const accounts: Endpoint = async (request, path, caller, local) => {
  // `/admin/users/` followed by an id of 36 characters gives `/admin/users` and that id; any other
  // path stays whole, with an empty id.
  const [, start = path, id = ''] = /^(\/admin\/users)\/([\da-f-]{36})$/.exec(path) ?? []
  const operation = OPERATIONS[`${request.method} ${start}`]
  if (!operation) throw refusal(404, 'not_found', 'Nothing is offered at this address')
  const body = (request.method === 'GET' ? {} : await readJson(request)) as Record<string, unknown> | null
  const answer = await operation({
    query: new URL(request.url).searchParams,
    // The database takes no text with this character in it.
    text: (name) => String(body?.[name] ?? '').replaceAll('\0', ''),
    names: Object.keys(body ?? {}).filter((name) => body![name] != null),
    caller,
    local,
    address: request.headers.get('cf-connecting-ip') ?? '',
    id,
  })
  return answer instanceof Response ? answer : json(answer)
}
