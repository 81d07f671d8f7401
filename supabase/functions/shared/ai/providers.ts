/** A stored configuration, opened for one call. */
export interface Configuration {
  id: string
  provider: keyof typeof PROVIDERS
  model: string
  endpoint: string | null
  key: string
}

export interface Question {
  /** What the model is to do. */
  instructions: string
  /** What it is to do it with: never instructions, whatever stands in it. */
  material: string
  /** Lets providers that can look things up on the web. */
  web?: boolean
}

export interface Source {
  url: string
  title: string
}

export interface Said {
  text: string
  finishReason: string | null
  sources: Source[]
  isBlocked?: boolean
}

/** How one provider is asked. */
interface Provider {
  /** The public address of its service. */
  origin: string
  path: (configuration: Configuration) => string
  headers: (key: string) => Record<string, string>
  body: (model: string, question: Question) => object
  read: (answer: never) => Said
  searchesWeb?: boolean
}

interface ChatAnswer {
  choices?: {
    finish_reason?: string
    message?: { content?: string | null; annotations?: { url_citation?: Source }[] }
  }[]
}

/** The form of request that several providers share. */
const chat = (origin: string, path: Provider['path'], web?: object): Provider => ({
  origin,
  path,
  headers: (key) => ({ authorization: `Bearer ${key}` }),
  body: (model, question) => ({
    model,
    messages: [
      { role: 'system', content: question.instructions },
      { role: 'user', content: question.material },
    ],
    ...(question.web && web),
  }),
  read: ({ choices = [] }: ChatAnswer) => {
    const { message, finish_reason = null } = choices[0] ?? {}
    return {
      text: message?.content ?? '',
      finishReason: finish_reason,
      isBlocked: finish_reason === 'content_filter',
      sources: (message?.annotations ?? []).flatMap(({ url_citation }) => url_citation ?? []),
    }
  },
  searchesWeb: Boolean(web),
})

interface AnthropicAnswer {
  stop_reason?: string | null
  content?: { type: string; text?: string; citations?: Source[] | null }[]
}

const anthropic: Provider = {
  origin: 'https://api.anthropic.com',
  path: () => '/v1/messages',
  headers: (key) => ({ 'x-api-key': key, 'anthropic-version': '2023-06-01' }),
  body: (model, question) => ({
    model,
    max_tokens: 8192,
    system: question.instructions,
    messages: [{ role: 'user', content: question.material }],
    ...(question.web && { tools: [{ type: 'web_search_20250305', name: 'web_search', max_uses: 4 }] }),
  }),
  read: ({ content = [], stop_reason = null }: AnthropicAnswer) => ({
    text: content.map(({ text = '' }) => text).join(''),
    finishReason: stop_reason,
    isBlocked: stop_reason === 'refusal',
    sources: content.flatMap(({ citations }) => citations ?? []),
  }),
  searchesWeb: true,
}

interface GeminiAnswer {
  promptFeedback?: { blockReason?: string }
  candidates?: {
    finishReason?: string
    content?: { parts?: { text?: string; thought?: boolean }[] }
    groundingMetadata?: { groundingChunks?: { web?: { uri: string; title?: string } }[] }
  }[]
}

const google: Provider = {
  origin: 'https://generativelanguage.googleapis.com',
  path: ({ endpoint, model }) => {
    const path = endpoint ? new URL(endpoint).pathname.replace(/\/$/, '') : '/v1beta'
    return path.includes(':') ? path : `${path.replace(/\/models.*/, '')}/models/${model}:generateContent`
  },
  headers: (key) => ({ 'x-goog-api-key': key }),
  body: (_model, question) => ({
    system_instruction: { parts: [{ text: question.instructions }] },
    contents: [{ role: 'user', parts: [{ text: question.material }] }],
    ...(question.web && { tools: [{ google_search: {} }] }),
  }),
  read: ({ candidates = [], promptFeedback }: GeminiAnswer) => {
    const { finishReason = null, content, groundingMetadata } = candidates[0] ?? {}
    return {
      text: (content?.parts ?? []).map(({ text = '', thought }) => (thought ? '' : text)).join(''),
      finishReason,
      isBlocked: Boolean(promptFeedback?.blockReason) || /SAFETY|PROHIBITED|BLOCK/.test(finishReason ?? ''),
      sources: (groundingMetadata?.groundingChunks ?? []).flatMap(({ web }) =>
        web ? [{ url: web.uri, title: web.title ?? web.uri }] : [],
      ),
    }
  },
  searchesWeb: true,
}

/** By the code under which configurations name them. */
export const PROVIDERS = {
  ANTHROPIC: anthropic,
  OPENAI: chat('https://api.openai.com', () => '/v1/chat/completions'),
  GOOGLE: google,
  OPENROUTER: chat('https://openrouter.ai', () => '/api/v1/chat/completions', { plugins: [{ id: 'web' }] }),
  GROQ: chat('https://api.groq.com', () => '/openai/v1/chat/completions'),
  CLOUDFLARE: chat(
    'https://api.cloudflare.com',
    ({ endpoint }) => `/client/v4/accounts/${endpoint}/ai/v1/chat/completions`,
  ),
} satisfies Record<string, Provider>

/** Where a configuration's questions go. A Gemini address may name one of Google's regions. */
export function addressOf(configuration: Configuration, gateway?: string): string {
  const { provider, endpoint } = configuration
  const { origin, path }: Provider = PROVIDERS[provider]
  const own = provider === 'GOOGLE' && endpoint ? new URL(endpoint).origin : origin
  return (gateway ? `${gateway}/${provider.toLowerCase()}` : own) + path(configuration)
}
