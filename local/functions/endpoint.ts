import { setTimeout as wait } from 'node:timers/promises'
import config from '../../supabase/config.toml?raw'
import type { Handler } from '../../supabase/functions/shared/settings.ts'
import { type Endpoint, json } from '../http.ts'
import { settingsFor, withoutSecrets } from './settings.ts'

/** How long a hosted project waits for an answer, in milliseconds. */
const TIME_LIMIT = 150_000

const FOLDER = '../../supabase/functions'

/** By the path of their file, each loaded at its first call. */
type Handlers = Record<string, () => Promise<{ handler: Handler }>>

/** Calls the handlers of `supabase/functions` as a hosted project calls them. */
export function serveFunctions(handlers: Handlers, rules: string, timeLimit = TIME_LIMIT): Endpoint {
  return async (request, path, caller, local) => {
    const name = path.split('/')[1] ?? ''
    const load = handlers[`${FOLDER}/${name}/handler.ts`]
    if (!load) return json({ code: 'NOT_FOUND', message: 'Requested function was not found' }, 404)
    if (caller.role === 'anon' && needsSession(name, rules)) {
      return json({ code: 401, message: 'Invalid JWT' }, 401)
    }
    const settings = settingsFor(local)
    try {
      const { handler } = await load()
      return await Promise.race([handler(request, settings), refuseAfter(timeLimit)])
    } catch (error) {
      const reason = error instanceof Error ? error.stack : String(error)
      console.error(`The function ${name} failed: ${withoutSecrets(reason ?? '', settings)}`)
      return json({ code: 'WORKER_ERROR', message: 'Internal Server Error' }, 500)
    }
  }
}

/** Serverless functions, `/functions/v1`. */
export const functions = serveFunctions(
  import.meta.glob<{ handler: Handler }>('../../supabase/functions/*/handler.ts'),
  config,
)

/** A function asks for a session unless its own section says `verify_jwt = false`. */
function needsSession(name: string, rules: string): boolean {
  const section = rules.split(/^\s*\[/m).find((text) => text.startsWith(`functions.${name}]`))
  return !/^\s*verify_jwt\s*=\s*false\b/m.test(section ?? '')
}

async function refuseAfter(milliseconds: number): Promise<Response> {
  await wait(milliseconds, undefined, { ref: false })
  return json({ code: 'TIMEOUT', message: 'The function did not answer in time' }, 504)
}
