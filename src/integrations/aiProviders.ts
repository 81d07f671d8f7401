/** Outside AI providers, in the order in which the settings offer them. */
export const AI_PROVIDERS = ['ANTHROPIC', 'OPENAI', 'GOOGLE', 'OPENROUTER', 'GROQ', 'CLOUDFLARE'] as const

export type AiProvider = (typeof AI_PROVIDERS)[number]

export const AI_PROVIDER_LABELS: Record<string, string | undefined> = {
  ANTHROPIC: 'Claude (Anthropic)',
  OPENAI: 'OpenAI',
  GOOGLE: 'Gemini (Google)',
  OPENROUTER: 'OpenRouter',
  GROQ: 'Groq',
  CLOUDFLARE: 'Cloudflare Workers AI',
} satisfies Record<AiProvider, string>

/** Google's models change names too often for one to be proposed. */
export const AI_PROVIDER_DEFAULT_MODELS: Record<AiProvider, string> = {
  ANTHROPIC: 'claude-sonnet-5',
  OPENAI: 'gpt-4o-mini',
  GOOGLE: '',
  OPENROUTER: 'openai/gpt-4o-mini',
  GROQ: 'llama-3.3-70b-versatile',
  CLOUDFLARE: '@cf/meta/llama-3.3-70b-instruct-fp8-fast',
}

/** Google takes an address of its own service, Cloudflare needs the account's id. */
export const AI_PROVIDERS_WITH_ENDPOINT: readonly AiProvider[] = ['GOOGLE', 'CLOUDFLARE']
