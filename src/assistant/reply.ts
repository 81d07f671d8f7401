import type { PageLink } from './matching/pages'

/** Something that the agent proposes to do. It happens only when a person confirms it. */
export interface AgentAction {
  type: string
  summary?: string
  fields: Record<string, unknown>
}

export interface WebSource {
  title: string
  url: string
}

/** What the assistant says. Texts are written in the light markup of `AssistantText`. */
export interface AssistantReply {
  text: string
  /** The text is the backend's own, and says why something failed. */
  isFailure?: boolean
  bullets?: string[]
  links?: PageLink[]
  /** The page that opens as soon as the reply arrives. */
  navigateTo?: string
  /** From the system's own sources, from an outside AI, or from both. */
  route?: 'INTERNAL' | 'HYBRID' | 'EXTERNAL'
  /** Nothing of the system's own backs what the outside AI said. */
  isUnchecked?: boolean
  confidence?: 'HIGH' | 'MEDIUM' | 'LOW'
  sources?: string[]
  officialSources?: WebSource[]
  webSources?: WebSource[]
  /** A person has to review it before it is used. */
  aiDraft?: boolean
  provider?: string
  note?: string
  needsAi?: boolean
  aiConnected?: boolean
  actions?: AgentAction[]
  /** The first rows of a file. */
  table?: { headers: string[]; rows: string[][] }
  /** The address of a picture that was just given. */
  image?: string
  /** Offers to send the file that was just given to the AI provider. */
  analyzeFile?: boolean
}

export interface AssistantTurn {
  role: 'user' | 'assistant'
  text: string
}

/** What is known when somebody asks. */
export interface AssistantContext {
  history: AssistantTurn[]
  /** Whether the internet may be searched for the answer. */
  web: boolean
  userName?: string | null
  userId?: string | null
}
