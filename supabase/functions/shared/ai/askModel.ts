import { callForPerson, callForProject, Refusal } from '../backend.ts'
import { fetchOutside } from '../fetchOutside.ts'
import type { Settings } from '../settings.ts'
import { kindOfFailure, ProviderFailure } from './providerFailure.ts'
import {
  addressOf,
  canRead,
  isOwnAddress,
  PROVIDERS,
  type AttachedFile,
  type Configuration,
  type Question,
  type Said,
  type Turn,
} from './providers.ts'

export interface Reply extends Said {
  attempts: number
  /** How long the last attempt took, in milliseconds. */
  latencyMs: number
  searchedWeb: boolean
}

const ATTEMPTS = 3
const PAUSE_MS = 1000
/** For all attempts together: somebody waits, and each attempt costs. */
const GIVE_UP_MS = 45_000

/** What a provider is told of. The organisation decides for each whether it may leave, and where to. */
export type DataCategory =
  | 'RECORD_TEXT'
  | 'TASK_TEXT'
  | 'METHOD_STATEMENT'
  | 'CONTRACTOR_DOCUMENT'
  | 'USER_QUESTION'
  | 'ASSISTANT_WORK_CONTEXT'
  | 'NONE'

interface Wish {
  category: DataCategory
  /** Only this one will do. */
  provider?: string
  configurationId?: string
  /** What the provider has to be able to read. */
  files?: readonly AttachedFile[]
  /** For what the whole organisation will see: its own provider comes before the caller's. */
  isForAll?: boolean
}

interface Usable {
  id: string
  scope: 'PERSONAL' | 'ORGANIZATION'
  provider: Configuration['provider']
  status: string
}

/** The configuration that serves the caller: their own before the organisation's. None when nobody has set one up. */
export async function chooseConfiguration(
  request: Request,
  settings: Settings,
  { category, provider, configurationId, files = [], isForAll = false }: Wish,
): Promise<Configuration | null> {
  const all = await callForPerson<Usable[]>(
    request,
    settings,
    'list_norva_site_safety_ai_provider_configurations',
    {},
  )
  const usable = all.filter(
    (one) =>
      one.status === 'active' &&
      (!provider || one.provider === provider) &&
      (!configurationId || one.id === configurationId),
  )
  if (usable.length === 0) return null
  const able = usable.filter((one) => canRead(one.provider, files))
  const chosen = (isForAll && able.find(({ scope }) => scope === 'ORGANIZATION')) || able[0]
  if (!chosen) {
    throw new Refusal('None of the AI providers can read this kind of file.', 'AI_CANNOT_READ_FILE')
  }
  const opened = await callForProject<(Configuration & { isBlocked?: boolean }) | null>(
    settings,
    'open_norva_site_safety_ai_provider',
    { p_configuration_id: chosen.id, p_category: category },
  )
  if (opened?.isBlocked) {
    throw new Refusal(
      'YOUR ORGANIZATION DOES NOT ALLOW THIS DATA TO BE SENT TO THE AI PROVIDER',
      'AI_BLOCKED',
    )
  }
  return opened
}

/** Whether a provider that serves the caller may also be told this. */
export async function mayBeTold(
  settings: Settings,
  { id }: Configuration,
  category: DataCategory,
): Promise<boolean> {
  const opened = await callForProject<{ isBlocked?: boolean } | null>(
    settings,
    'open_norva_site_safety_ai_provider',
    { p_configuration_id: id, p_category: category },
  )
  return Boolean(opened && !opened.isBlocked)
}

/** Every question to an AI provider goes through here. Passing troubles are waited out; others are a `ProviderFailure`. */
export async function askModel(
  settings: Settings,
  configuration: Configuration,
  question: Question,
): Promise<Reply> {
  const { searchesWeb = false } = PROVIDERS[configuration.provider]
  const asked = {
    ...question,
    web: question.web && searchesWeb,
    before: fromAPersonOn(question.before),
  }
  const deadline = AbortSignal.timeout(GIVE_UP_MS)
  for (let attempts = 1; ; attempts++) {
    const started = Date.now()
    try {
      const said = await askOnce(settings, configuration, asked, deadline)
      return { ...said, attempts, latencyMs: Date.now() - started, searchedWeb: Boolean(asked.web) }
    } catch (error) {
      const mayPass = error instanceof ProviderFailure && error.isPassing && !deadline.aborted
      if (!mayPass || attempts === ATTEMPTS) throw error
      await new Promise((resolve) => setTimeout(resolve, PAUSE_MS * attempts))
    }
  }
}

/** Providers take no conversation that a model begins, and no empty words. */
function fromAPersonOn(turns: readonly Turn[] = []): Turn[] {
  const said = turns.filter(({ text }) => text.trim())
  const first = said.findIndex(({ by }) => by === 'person')
  return first < 0 ? [] : said.slice(first)
}

async function askOnce(
  settings: Settings,
  configuration: Configuration,
  question: Question,
  signal: AbortSignal,
): Promise<Said> {
  const { headers, body, read } = PROVIDERS[configuration.provider]
  const gateway = settings.AI_GATEWAY_URL
  const ask = !gateway && isOwnAddress(configuration) ? fetchOutside : fetch
  const asking = ask(addressOf(configuration, gateway), {
    method: 'POST',
    // Would take the key along.
    redirect: 'manual',
    headers: { 'content-type': 'application/json', ...headers(configuration.key) },
    body: JSON.stringify(body(configuration.model, question)),
    signal,
  })
  const [response, answer] = await asking
    .then(async (begun) => [begun, await begun.text()] as const)
    .catch((error: Error) => {
      throw error instanceof Refusal ? error : new ProviderFailure('NETWORK', error.message)
    })
  if (!response.ok) {
    const words = explanationIn(answer).replaceAll(configuration.key, '…')
    throw new ProviderFailure(kindOfFailure(response.status, answer), words || `HTTP ${response.status}`)
  }
  const said = read((parse(answer) ?? {}) as never)
  if (said.isBlocked) throw new ProviderFailure('BLOCKED', said.finishReason ?? '')
  if (!said.text.trim()) throw new ProviderFailure('EMPTY_RESPONSE', said.finishReason ?? '')
  return said
}

/** Nothing for what is no JSON. */
function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

const LONGEST_EXPLANATION = 500

/** Providers wrap their words in different ways. */
function explanationIn(answer: string): string {
  const { error, errors } = (parse(answer) ?? {}) as { error?: unknown; errors?: unknown[] }
  const found = error ?? errors?.[0]
  const words = typeof found === 'string' ? found : (found as { message?: unknown } | undefined)?.message
  return typeof words === 'string' ? words.slice(0, LONGEST_EXPLANATION) : ''
}

/** Reads the JSON that a model was asked for: some wrap it in a fence, or in a friendly sentence. */
export function jsonIn<T extends object>({ text }: Said): T {
  const value = parse(/[[{][\s\S]*[\]}]/.exec(text)?.[0] ?? '')
  if (!value) throw new ProviderFailure('INVALID_OUTPUT', text.slice(0, LONGEST_EXPLANATION))
  return value as T
}
