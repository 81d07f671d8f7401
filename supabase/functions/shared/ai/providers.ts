/** A stored configuration, opened for one call. */
export interface Configuration {
  id: string
  provider: keyof typeof PROVIDERS
  model: string
  /**
   * Its meaning depends on the provider: for GOOGLE a full URL, for CLOUDFLARE the account's
   * segment in the path. The others ignore it.
   */
  endpoint: string | null
  key: string
}

/** A photograph or a document that somebody gives to be read. */
export interface AttachedFile {
  name: string
  /** Its media type. */
  type: string
  /** Its bytes in base64. */
  data: string
}

/** What was said in a conversation before. */
export interface Turn {
  by: 'person' | 'model'
  text: string
}

export interface Question {
  /** What the model is to do. */
  instructions: string
  /** What it is to do it with: never instructions, whatever stands in it. */
  material: string
  /**
   * They go with the material, as part of the last message; earlier turns are sent without files.
   */
  files?: readonly AttachedFile[]
  /** The conversation so far, oldest first. */
  before?: readonly Turn[]
  /** Lets providers that can look things up on the web. */
  web?: boolean
}

export interface Source {
  url: string
  title: string
}

export interface Said {
  text: string
  /**
   * The provider's own word for why it stopped, or null. askOnce uses it as the message when the
   * answer is blocked or empty.
   */
  finishReason: string | null
  sources: Source[]
  isBlocked?: boolean
}

/** How one provider is asked. */
interface Provider {
  /** The public address of its service. */
  origin: string
  /**
   * Takes the whole configuration, because Google's path holds the model and Cloudflare's the
   * endpoint.
   */
  path: (configuration: Configuration) => string
  headers: (key: string) => Record<string, string>
  body: (model: string, question: Question) => object
  /**
   * Has to cope with an empty object, which askOnce passes when the answer is no JSON. Missing
   * fields must end as empty text, so that the caller reports EMPTY_RESPONSE instead of failing on
   * undefined. The parameter is never so that each provider can declare its own form of answer;
   * the caller has to cast.
   */
  read: (answer: never) => Said
  searchesWeb?: boolean
  /** Whether it can be given photographs and PDF files. */
  readsFiles?: boolean
}

/** All that is said to a model, oldest first. */
const conversation = ({ before = [], material, files = [] }: Question) => [
  ...before.map((turn) => ({ ...turn, files: [] })),
  { by: 'person', text: material, files },
]

const addressWithin = ({ type, data }: AttachedFile) => `data:${type};base64,${data}`

/**
 * Anything that is no image goes as a file with its name. canRead is what keeps other kinds than
 * PDF away; nothing is checked here.
 */
const inChat = (file: AttachedFile) =>
  file.type.startsWith('image/')
    ? { type: 'image_url', image_url: { url: addressWithin(file) } }
    : { type: 'file', file: { filename: file.name, file_data: addressWithin(file) } }

interface ChatAnswer {
  choices?: {
    finish_reason?: string
    message?: { content?: string | null; annotations?: { url_citation?: Source }[] }
  }[]
}

/** The form of request that several providers share. */
const chat = (
  origin: string,
  path: Provider['path'],
  { web, readsFiles }: { web?: object; readsFiles?: boolean } = {},
): Provider => ({
  origin,
  path,
  headers: (key) => ({ authorization: `Bearer ${key}` }),
  // The instructions become the first message, as this form has no separate field for them.
  // Content is a plain string unless the turn has files; then it is a list, with the files before
  // the text. The web part is added only if the question asks for it and the provider was set up
  // with one.
  body: (model, question) => ({
    model,
    messages: [
      { role: 'system', content: question.instructions },
      ...conversation(question).map(({ by, text, files }) => ({
        role: by === 'model' ? 'assistant' : 'user',
        content: files.length > 0 ? [...files.map(inChat), { type: 'text', text }] : text,
      })),
    ],
    ...(question.web && web),
  }),
  read: ({ choices = [] }: ChatAnswer) => {
    // Only the first choice is read. With no choices at all, the empty object leaves the text
    // empty and the reason null.
    const { message, finish_reason = null } = choices[0] ?? {}
    return {
      text: message?.content ?? '',
      finishReason: finish_reason,
      isBlocked: finish_reason === 'content_filter',
      sources: (message?.annotations ?? []).flatMap(({ url_citation }) => url_citation ?? []),
    }
  },
  searchesWeb: Boolean(web),
  readsFiles,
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
    messages: conversation(question).map(({ by, text, files }) => ({
      role: by === 'model' ? 'assistant' : 'user',
      content: [
        ...files.map(({ type, data }) => ({
          type: type.startsWith('image/') ? 'image' : 'document',
          source: { type: 'base64', media_type: type, data },
        })),
        { type: 'text', text },
      ],
    })),
    ...(question.web && { tools: [{ type: 'web_search_20250305', name: 'web_search', max_uses: 4 }] }),
  }),
  // An answer may come in several blocks, and those without text, such as the steps of a web
  // search, add nothing. They are joined without a separator, since one sentence may be split
  // across blocks where a citation begins. A page cited twice is listed twice.
  read: ({ content = [], stop_reason = null }: AnthropicAnswer) => ({
    text: content.map(({ text = '' }) => text).join(''),
    finishReason: stop_reason,
    isBlocked: stop_reason === 'refusal',
    sources: content.flatMap(({ citations }) => citations ?? []),
  }),
  searchesWeb: true,
  readsFiles: true,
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
    // Only the path of the endpoint counts here, so a query in it is dropped; addressOf takes care
    // of the origin.
    const path = endpoint ? new URL(endpoint).pathname.replace(/\/$/, '') : '/v1beta'
    // A path with a colon already names its model and method. It is used as it stands, and the
    // configured model has no effect on it.
    if (path.includes(':')) return path
    // Whatever follows /models is replaced: /v1/models/abc with the model m becomes
    // /v1/models/m:generateContent. The name is encoded so that it can add neither segments nor a
    // query.
    return `${path.replace(/\/models.*/, '')}/models/${encodeURIComponent(model)}:generateContent`
  },
  headers: (key) => ({ 'x-goog-api-key': key }),
  // The model is not needed in the body, as the path names it.
  body: (_model, question) => ({
    system_instruction: { parts: [{ text: question.instructions }] },
    contents: conversation(question).map(({ by, text, files }) => ({
      role: by === 'model' ? 'model' : 'user',
      parts: [...files.map(({ type, data }) => ({ inline_data: { mime_type: type, data } })), { text }],
    })),
    ...(question.web && { tools: [{ google_search: {} }] }),
  }),
  read: ({ candidates = [], promptFeedback }: GeminiAnswer) => {
    const { finishReason = null, content, groundingMetadata } = candidates[0] ?? {}
    // Parts marked as thoughts are the model's reasoning and are left out of what people read. A
    // refused prompt may bring no candidate at all, which is why promptFeedback is looked at as
    // well as the finish reason.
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
  readsFiles: true,
}

/** By the code under which configurations name them. */
export const PROVIDERS = {
  ANTHROPIC: anthropic,
  OPENAI: chat('https://api.openai.com', () => '/v1/chat/completions', { readsFiles: true }),
  GOOGLE: google,
  OPENROUTER: chat('https://openrouter.ai', () => '/api/v1/chat/completions', {
    web: { plugins: [{ id: 'web' }] },
  }),
  GROQ: chat('https://api.groq.com', () => '/openai/v1/chat/completions'),
  CLOUDFLARE: chat(
    'https://api.cloudflare.com',
    ({ endpoint }) => `/client/v4/accounts/${endpoint}/ai/v1/chat/completions`,
  ),
} satisfies Record<string, Provider>

/**
 * Anchored at both ends and sensitive to case: image/gif, or image/png with a parameter behind it,
 * does not match.
 */
const READABLE = /^(image\/(png|jpeg|webp)|application\/pdf)$/

/** Whether a provider can be given these files. */
export const canRead = (provider: Configuration['provider'], files: readonly AttachedFile[]) => {
  const { readsFiles = false }: Provider = PROVIDERS[provider]
  // With no files this is true for each provider, so one that reads none can still serve a
  // question in words.
  return files.every(({ type }) => readsFiles && READABLE.test(type))
}

/** Where a configuration's questions go. */
export function addressOf(configuration: Configuration, gateway?: string): string {
  const { provider, endpoint } = configuration
  const { origin, path }: Provider = PROVIDERS[provider]
  // The endpoint is certain to be there, because isOwnAddress is true only when it is not empty.
  const own = isOwnAddress(configuration) ? new URL(endpoint!).origin : origin
  // A gateway replaces even an address of one's own, though the path still follows the endpoint.
  // For OPENAI it gives the gateway, then /openai, then /v1/chat/completions.
  return (gateway ? `${gateway}/${provider.toLowerCase()}` : own) + path(configuration)
}

/** Whether somebody entered the address themselves: one of Google's regions. */
export const isOwnAddress = ({ provider, endpoint }: Configuration) =>
  provider === 'GOOGLE' && Boolean(endpoint)
