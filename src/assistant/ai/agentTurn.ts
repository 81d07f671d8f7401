/*
 * Puts a question, and a file where there is one, to the AI agent and turns the raw answer into an
 * assistant reply. The file is prepared first, then sent with the history and the help topics that
 * match the question. An unreadable file or a failed request comes back as a reason, which
 * analyzeFileWithAi turns into a reply that links to the AI settings.
 */
import i18next from 'i18next'
import { prepareFileForAgent } from '../files/prepareFileForAgent'
import { isCut } from '../files/textLimit'
import { searchHelp } from '../matching/help'
import { recordPath } from '../recordSearch'
import type { AssistantContext, AssistantReply, WebSource } from '../reply'
import { aiSettingsLink } from './aiAvailability'
import { askAssistantAgent, failureReason, remarksOn, sourceLines, writerOf } from './assistantService'

const t = i18next.getFixedT(null, 'assistant')

/** An answer, or why there is none. */
type AgentOutcome = { reply: AssistantReply } | { reason: string }

/** A model proposes these, so only addresses of web pages are shown as links. */
const webPages = (sources: WebSource[] = []) => sources.filter(({ url }) => /^https?:\/\//i.test(url))

/** Has the connected AI provider answer, with the conversation so far. It may propose actions, which wait for a person. */
export async function agentTurn(
  question: string,
  { history, web }: AssistantContext,
  file?: File,
): Promise<AgentOutcome> {
  // A rejection becomes null, so a file that cannot be prepared ends the turn before the agent is
  // asked. Without a file this is undefined, and spreading it below adds nothing.
  const prepared = file && (await prepareFileForAgent(file).catch(() => null))
  if (file && !prepared) return { reason: t('agent.fileUnreadable') }
  const answered = await askAssistantAgent({
    question,
    history,
    web,
    helpTopics: searchHelp(question),
    ...prepared,
    ...(prepared && 'fileText' in prepared && { fileName: file?.name }),
  })
  if (!answered.success) return { reason: agentFailure(answered.code) }
  const { data } = answered
  // One source line is enough for the route HYBRID. With none it is EXTERNAL, and the answer is
  // marked as a draft only when `outsideLibrary` is set.
  const sources = sourceLines(data)
  return {
    reply: {
      text: data.answer,
      route: sources.length > 0 ? 'HYBRID' : 'EXTERNAL',
      isUnchecked: data.isUnchecked,
      confidence: data.confidence,
      sources,
      aiDraft: sources.length > 0 || Boolean(data.outsideLibrary),
      provider: writerOf(data),
      links: [
        ...(data.sources ?? []).flatMap(({ label, page }) => (page ? [{ label, to: page }] : [])),
        ...(data.records ?? []).map((hit) => ({ label: hit.title, to: recordPath(hit) })),
      ],
      actions: data.actions ?? [],
      webSources: webPages(data.webSources),
      officialSources: webPages(data.officialSources),
      note:
        [prepared && 'fileText' in prepared && isCut(prepared.fileText) && t('router.cut'), remarksOn(data)]
          .filter(Boolean)
          .join(' ') || undefined,
    },
  }
}

/**
 * The codes with a text of their own come first, since failureReason would give
 * AI_CANNOT_READ_FILE its general one. BLOCKED may stand anywhere in a code.
 */
function agentFailure(code?: string) {
  if (code === 'AI_CANNOT_READ_FILE') return t('router.cannotReadFile')
  if (code?.includes('BLOCKED')) return t('agent.blocked')
  return failureReason(code)
}

function defaultQuestion({ type }: File) {
  if (type.startsWith('image/')) return t('defaultImageQuestion')
  return type === 'application/pdf' ? t('defaultPdfQuestion') : t('agent.defaultFileQuestion')
}

/** Sends a file that somebody gave earlier, with what they ask about it. */
export async function analyzeFileWithAi(
  file: File,
  question: string,
  context: AssistantContext,
): Promise<AssistantReply> {
  // A question of spaces trims to an empty string and gives way to the default for the type of
  // file.
  const outcome = await agentTurn(question.trim() || defaultQuestion(file), context, file)
  return 'reply' in outcome
    ? outcome.reply
    : { text: outcome.reason, needsAi: true, links: [aiSettingsLink()] }
}
