import type { Handler, Settings } from '../../supabase/functions/shared/settings.ts'
import { type Endpoint, json } from '../http.ts'
import { settingsFor, withoutSecrets } from './settings.ts'

/** How long a hosted project waits for an answer. */
const TIME_LIMIT = 150_000

/** By the path of their file, each loaded at its first call. */
export type Handlers = Record<string, () => Promise<{ handler: Handler }>>

const FOLDER = '../../supabase/functions'

/** Serverless functions, `/functions/v1`: the handlers of `supabase/functions`, called as a hosted project calls them. */
export function serveFunctions(handlers: Handlers, config: string): Endpoint {
  return async (request, path, caller, local) => {
    const name = path.split('/')[1] ?? ''
    const load = handlers[`${FOLDER}/${name}/handler.ts`]
    if (!load) return json({ code: 'NOT_FOUND', message: 'Requested function was not found' }, 404)
    if (caller.role === 'anon' && needsSession(config, name)) {
      return json({ code: 401, message: 'Missing or invalid session' }, 401)
    }
    const { handler } = await load()
    return answerInTime(name, handler, request, settingsFor(local))
  }
}

export const functions = serveFunctions(
  import.meta.glob<{ handler: Handler }>('../../supabase/functions/*/handler.ts'),
  Object.values(
    import.meta.glob<string>('../../supabase/config.toml', { query: '?raw', import: 'default', eager: true }),
  ).join(''),
)

/** A hosted project asks for a session unless the function's own section says `verify_jwt = false`. */
function needsSession(config: string, name: string): boolean {
  const section = config.split(/^\s*\[/m).find((text) => text.startsWith(`functions.${name}]`))
  return !/^\s*verify_jwt\s*=\s*false\b/m.test(section ?? '')
}

async function answerInTime(name: string, handler: Handler, request: Request, settings: Settings) {
  let timer: NodeJS.Timeout | undefined
  const late = new Promise<Response>((resolve) => {
    timer = setTimeout(
      () => resolve(json({ code: 'TIMEOUT', message: 'The function did not answer in time' }, 504)),
      TIME_LIMIT,
    )
  })
  try {
    return await Promise.race([handler(request, settings), late])
  } catch (error) {
    const reason = error instanceof Error ? error.stack : String(error)
    console.error(`The function ${name} failed: ${withoutSecrets(reason ?? '', settings)}`)
    return json({ code: 'WORKER_ERROR', message: 'Internal Server Error' }, 500)
  } finally {
    clearTimeout(timer)
  }
}
