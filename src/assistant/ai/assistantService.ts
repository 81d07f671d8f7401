import i18next from 'i18next'
import { backendService } from '@/core/backendService'
import { isArabic } from '@/core/translations'
import { AI_PROVIDER_LABELS } from '@/integrations/aiProviders'
import type { SearchHit } from '../recordSearch'
import type { AgentAction, AssistantReply, AssistantTurn, WebSource } from '../reply'

interface Answer {
  answer: string
  confidence: AssistantReply['confidence']
  /** `page` is where the library shows it. */
  sources?: { id: string; label: string; page?: string }[]
  provider: string
  model: string
  /** How many personal details were removed before sending. */
  redactions?: number
  /** Part of it is not backed by the library. */
  outsideLibrary?: boolean
  /** It rests on no source, or on what the model saw in a file. */
  isUnchecked?: boolean
}

interface AgentAnswer extends Answer {
  actions?: AgentAction[]
  webSources?: WebSource[]
  officialSources?: WebSource[]
  /** Those of the company's records that the answer speaks of. */
  records?: SearchHit[]
}

/** A file that is sent whole. */
export interface AssistantAttachment {
  mime: string
  /** In base64. */
  data: string
  name: string
}

export interface AgentRequest {
  question: string
  history: AssistantTurn[]
  web: boolean
  helpTopics: { name: string; body: string }[]
  attachment?: AssistantAttachment
  fileText?: string
  fileName?: string
}

const backend = backendService({ unavailable: '' })

const language = () => (isArabic(i18next.language) ? 'ar' : 'en')

const MOST_TURNS = 10

export const askAssistantQuestion = (question: string) =>
  backend.invoke<Answer, Answer>(
    'norva-assistant',
    { question, language: language() },
    { unconfirmed: '', gives: (answer) => answer! },
  )

export const askAssistantAgent = ({ history, ...request }: AgentRequest) =>
  backend.invoke<AgentAnswer, AgentAnswer>(
    'norva-assistant',
    {
      mode: 'agent',
      language: language(),
      page: window.location.pathname,
      history: history.slice(-MOST_TURNS),
      ...request,
    },
    { unconfirmed: '', gives: (answer) => answer! },
  )

/** Why there is no AI answer, for people. */
export function failureReason(code = ''): string {
  const t = i18next.getFixedT(null, 'assistant')
  if (/QUOTA|RATE/.test(code)) return t('router.failQuota')
  if (/OVERLOADED|SERVER|NETWORK|UNANSWERED/.test(code)) return t('router.failDown')
  if (/NOT_CONFIGURED|AUTH/.test(code)) return t('router.failKey')
  return t('router.failOther')
}

/** What a reader of an AI answer has to know: that details were left out, and that part of it is the model's own. */
export function remarksOn({ redactions, outsideLibrary }: Answer): string {
  const t = i18next.getFixedT(null, 'assistant')
  return [redactions && t('router.redacted', { count: redactions }), outsideLibrary && t('router.outside')]
    .filter(Boolean)
    .join(' ')
}

export const sourceLines = ({ sources = [] }: Answer) => sources.map(({ id, label }) => `[${id}] ${label}`)

/** Who answered, as people know them. */
export const writerOf = ({ provider, model }: Answer) =>
  `${AI_PROVIDER_LABELS[provider] ?? provider} · ${model}`
