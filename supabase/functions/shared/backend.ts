import { asProject } from './projectKey.ts'
import { need, type Settings } from './settings.ts'

/** Why something is refused, in words meant for whoever asked; the code is for a screen that has more to say. */
export class Refusal extends Error {
  constructor(
    message: string,
    readonly code?: string,
  ) {
    super(message)
  }
}

interface Question {
  method?: 'POST' | 'PUT'
  path: string
  body: object
  /** The `authorization` of the person we ask for; without it the project's own rights apply. */
  person?: string
}

async function ask<T>(settings: Settings, { method = 'POST', path, body, person }: Question): Promise<T> {
  const response = await fetch(need(settings, 'SUPABASE_URL') + path, {
    method,
    headers: {
      ...asProject(settings),
      ...(person && { authorization: person }),
      'content-type': 'application/json',
    },
    // The database finds a function by the names of all its arguments, so none may be left out.
    body: JSON.stringify(body, (_, value) => value ?? null),
  })
  const answer = await response.json().catch(() => null)
  if (response.ok) return answer
  if (person && (response.status === 401 || response.status === 403)) throw notSignedIn()
  if (answer?.code === 'P0001' || response.status === 422) throw new Refusal(answer.message ?? answer.msg)
  throw new Error(`${path} answered ${response.status}: ${answer?.message ?? answer?.msg}`)
}

const notSignedIn = () => new Refusal('NOT AUTHENTICATED OR NO ORGANIZATION')

/** Calls a function of the database with the rights of the person whose request this is. */
export function callForPerson<T>(
  request: Request,
  settings: Settings,
  name: string,
  args: object,
): Promise<T> {
  const person = request.headers.get('authorization')
  if (!person) throw notSignedIn()
  return ask(settings, { path: `/rest/v1/rpc/${name}`, body: args, person })
}

/** Calls a function of the database that only serverless functions may call. */
export const callForProject = <T>(settings: Settings, name: string, args: object) =>
  ask<T>(settings, { path: `/rest/v1/rpc/${name}`, body: args })

/** Gives an e-mail address an account with this password, or its known account a new one. Answers the account's id. */
export async function saveAccount(
  settings: Settings,
  id: string | null,
  account: { email: string; password: string },
): Promise<string> {
  const saved = await ask<{ id: string }>(settings, {
    method: id ? 'PUT' : 'POST',
    path: `/auth/v1/admin/users${id ? `/${id}` : ''}`,
    body: { ...account, email_confirm: true },
  })
  return saved.id
}
