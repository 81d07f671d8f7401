import { FunctionsFetchError, FunctionsHttpError, type SupabaseClient } from '@supabase/supabase-js'
import { backendClient } from './backendClient'
import { fail, ok, type ServiceResult } from './serviceResult'

interface Manner {
  /** What to say when something failed without a word of its own. */
  unavailable: string
  /** Backend texts may begin with a technical stage ending in "FAILED: ", which is left out. */
  dropsStage?: boolean
}

interface Confirmation {
  /** What to say when the answer's `success` is false. Without it the flag is not read. */
  refused?: string
  /** The answer has to say `success` itself; silence counts as a refusal. */
  mustConfirm?: boolean
}

interface Answer {
  data: unknown
  error: { message: string } | null
}

/** What serverless functions answer, whether they did it or refused. */
interface Reply<T> {
  success?: boolean
  data?: T
  error?: { message?: string }
}

const withoutStage = (text: string) => text.replace(/^.*FAILED: /, '')

/**
 * A service's way to the backend. Whatever happens, each of these answers a `ServiceResult`, so that an operation is a
 * line or two: `call` runs a database function, `read` a table query, `invoke` a serverless function.
 */
export function backendService({ unavailable, dropsStage = false }: Manner) {
  const refuse = (text: string) => fail(dropsStage ? withoutStage(text) : text)

  /** For work of several steps: what it throws becomes a failure too. */
  async function attempt<T>(
    work: (client: SupabaseClient) => PromiseLike<ServiceResult<T>>,
  ): Promise<ServiceResult<T>> {
    try {
      return await work(backendClient.getClient())
    } catch (error) {
      return refuse(error instanceof Error ? error.message : unavailable)
    }
  }

  const read = <T>(query: (client: SupabaseClient) => PromiseLike<Answer>) =>
    attempt<T>(async (client) => {
      const { data, error } = await query(client)
      return error ? refuse(error.message) : ok(data as T)
    })

  async function call<T = unknown>(
    name: string,
    args: object = {},
    { refused, mustConfirm = false }: Confirmation = {},
  ): Promise<ServiceResult<T>> {
    const result = await read<T>((client) => client.rpc(name, args))
    if (!result.success || refused === undefined) return result
    const { success } = (result.data ?? {}) as Reply<T>
    return success === false || (mustConfirm && success !== true) ? fail(refused) : result
  }

  const invoke = <T = unknown>(name: string, body: object, refused: string) =>
    attempt<T | null>(async (client) => {
      const { data, error } = await client.functions.invoke<Reply<T>>(name, { body })
      if (error) return refuse((await explain(error)) || refused)
      if (data?.success === false) return refuse(data.error?.message || refused)
      return ok(data?.data ?? null)
    })

  return { attempt, read, call, invoke }
}

/** Why a serverless function failed: its own words, or the network's, before the client's. */
async function explain(error: Error): Promise<string> {
  if (error instanceof FunctionsHttpError) {
    const reply: Reply<never> | null = await error.context.json().catch(() => null)
    return reply?.error?.message ?? error.message
  }
  const cause: unknown = error instanceof FunctionsFetchError && error.context
  return cause instanceof Error ? cause.message : error.message
}
