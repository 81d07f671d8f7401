import { callForPerson, callForProject } from '../backend.ts'
import type { Settings } from '../settings.ts'
import type { Configuration } from './providers.ts'

/** Something that a model was given, or found by itself. */
export interface GivenSource {
  kind: string
  title: string
  id?: string
  code?: string
  url?: string | null
  /** Whether the output rests on it. */
  cited: boolean
}

/** What a model wrote, with what it was based on. */
interface Output {
  responseType:
    | 'RISK_ASSESSMENT_DRAFT'
    | 'TASK_REQUIREMENT_ANALYSIS'
    | 'ASSISTANT_ANSWER'
    | 'ASSISTANT_FILE_ANALYSIS'
    | 'CONTRACTOR_DOCUMENT_CHECK'
  instructions: string
  context: object
  sources: GivenSource[]
  toolCalls?: { tool: string; results: number }[]
  /** What is wrong with it, in sentences that have their Arabic in the application. */
  validationNotes: string[]
  rawOutput: string
  /** What it says, as people read it. Its beginning stands in lists. */
  excerpt: string
  /** The record that it was written for. */
  recordType?: 'RISK_ASSESSMENT' | 'TASK' | 'CONTRACTOR'
  recordId?: string
}

/** Who is asking, and which day it is there. */
export const findCaller = (request: Request, settings: Settings) =>
  callForPerson<{ id: string; today: string }>(request, settings, 'get_norva_site_safety_caller', {})

/** Keeps an output, and answers its id. Nobody is shown one before it is kept. */
export async function keepOutput(
  request: Request,
  settings: Settings,
  { provider, model }: Configuration,
  { instructions, ...output }: Output,
): Promise<string> {
  const { id } = await findCaller(request, settings)
  return callForProject(settings, 'keep_norva_site_safety_ai_output', {
    p_person_id: id,
    p_output: { provider, model, promptVersion: await versionOf(instructions), ...output },
  })
}

/** Other instructions have another version, whoever forgets to count. */
async function versionOf(instructions: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(instructions))
  return [...new Uint8Array(digest).slice(0, 4)].map((byte) => byte.toString(16).padStart(2, '0')).join('')
}

/** Says how much of what a model proposed could not be used. */
export const leftOut = (count: number) =>
  count > 0 ? [`PROPOSALS LEFT OUT BECAUSE THEY COULD NOT BE CHECKED: ${count}`] : []
