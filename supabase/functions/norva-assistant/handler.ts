/*
 * Turns a person's question, with the talk before it and perhaps a file, into an answer that rests
 * on what was found for it. The question itself is first looked up in the library; then the model
 * is asked in rounds, and may each time name something more to look up instead of answering. One
 * Search gathers the results of a request, and each round reads all of them again. The final reply
 * is compared with that material, kept through keepOutput, and only then returned with the sources
 * it cites.
 */
import { askModel, chooseConfiguration, mayBeTold, type Reply } from '../shared/ai/askModel.ts'
import { findCaller, keepOutput } from '../shared/ai/keepOutput.ts'
import { ProviderFailure } from '../shared/ai/providerFailure.ts'
import type { Configuration, Question, Turn } from '../shared/ai/providers.ts'
import { noProvider, readerOf, wordsIn } from '../shared/ai/reader.ts'
import { personalDetailsRemover } from '../shared/ai/withoutPersonalDetails.ts'
import { answer } from '../shared/answer.ts'
import { callForPerson, Refusal } from '../shared/backend.ts'
import type { Handler, Settings } from '../shared/settings.ts'
import { Findings, type Hit, type Knowledge } from './findings.ts'
import { forAnAgent, forAQuestion } from './instructions.ts'
import { answerIn, type LookUp, lookUpIn } from './saidIn.ts'

interface Wish {
  /** "agent" for a conversation, in which actions may be proposed. */
  mode: string
  question: string
  language: string
  /** The path of the page that the person has open. */
  page: string
  history: { role: string; text: string }[]
  web: boolean
  helpTopics: { name: string; body: string }[]
  attachment: { mime: string; data: string; name: string }
  fileText: string
  fileName: string
}

const LONGEST_QUESTION = 8000
const LONGEST_FILE = 100_000
const MOST_TURNS = 10
const MOST_TOPICS = 4
/**
 * Has to stay below ten: `figures.ts` strikes "lookUpsLeft" from the material with a single digit
 * behind it, and a second digit would stay and count as a given figure.
 */
const MOST_LOOK_UPS = 3

/** Answers a question from the organisation's library, in the words of its AI provider. What it proposes, people do. */
export const handler: Handler = (request, settings) =>
  answer<Wish>(request, async (wish) => {
    const reader = readerOf(wish.language)
    const question = wordsIn(wish.question).slice(0, LONGEST_QUESTION)
    const { attachment, fileName } = wish
    // One remover serves the whole request, and its count is read only at the end, after the last
    // text has gone through it.
    const details = personalDetailsRemover()
    const files = attachment
      ? [
          {
            name: details.remove(wordsIn(attachment.name)),
            type: wordsIn(attachment.mime),
            data: wordsIn(attachment.data),
          },
        ]
      : []
    if (!question) throw new Refusal('INVALID DATA')
    const configuration = await chooseConfiguration(request, settings, { category: 'USER_QUESTION', files })
    if (!configuration) throw noProvider(reader)

    const isAgent = wish.mode === 'agent'
    const fileText = wordsIn(wish.fileText).slice(0, LONGEST_FILE)
    // Of the page only the first part goes along: "/permits/12" becomes "/permits". A help topic's
    // `id` is written after the spread, so it replaces any that was sent.
    const context = {
      question: details.remove(question),
      today: (await findCaller(request, settings)).today,
      // Further parts may be the code of a printed label.
      page: /^\/[\w-]*/.exec(wordsIn(wish.page))?.[0],
      helpTopics: isAgent
        ? listIn(wish.helpTopics)
            .slice(0, MOST_TOPICS)
            .map((topic, place) => ({ ...topic, id: `H${place + 1}` }))
        : undefined,
      file: attachment?.name ?? fileName ?? undefined,
    }
    const asked = {
      instructions: isAgent ? forAnAgent(reader) : forAQuestion(reader),
      files,
      before: turnsIn(wish.history).map((turn) => ({ ...turn, text: details.remove(turn.text) })),
      web: wish.web === true,
    }
    const search = new Search(request, settings, configuration, new Findings(reader))
    // This look-up happens for every question and does not count among the three that the model
    // has.
    await search.lookUp({ tool: 'library', words: question })
    const { reply, given } = await converse(settings, search, asked, (found) =>
      details.toJson({ ...context, fileText, ...found }),
    )
    const webSources = reply.sources.filter(({ url }) => /^https?:\/\//.test(url))
    // Has to come before `cited` is read below, as each source starts out not cited. Of the
    // earlier turns only the person's are added to what was given, so that what the model said
    // before does not vouch for itself.
    const said = answerIn(reply, {
      findings: search.findings,
      given: given + JSON.stringify(asked.before.filter(({ by }) => by === 'person')),
      topics: context.helpTopics?.map(({ id }) => id) ?? [],
      hasReadWeb: webSources.length > 0,
      hasReadWork: Boolean(search.work && !('refused' in search.work)),
      isFile: Boolean(context.file),
    })
    const sources = search.findings.all

    await keepOutput(request, settings, configuration, {
      responseType: context.file ? 'ASSISTANT_FILE_ANALYSIS' : 'ASSISTANT_ANSWER',
      instructions: asked.instructions,
      context: { ...context, before: asked.before },
      sources: [
        ...sources.map(({ id, text: _text, title, ...source }) => ({ ...source, title: `[${id}] ${title}` })),
        ...webSources.map((page) => ({ kind: 'WEB', ...page, cited: true })),
      ],
      toolCalls: search.calls,
      validationNotes: said.notes,
      rawOutput: reply.text,
      excerpt: said.text.replaceAll('**', ''),
    })
    const cited = sources.filter((source) => source.cited)
    // A source's address decides where it goes: with "/" in front it becomes a page of the
    // application, with "http" it is also listed as an official source, and without one, as for a
    // hazard, only its label is shown.
    return {
      answer: said.text,
      confidence: said.confidence,
      outsideLibrary: said.outsideLibrary,
      isUnchecked: said.isUnchecked,
      sources: cited.map(({ id, title, url }) => ({
        id,
        label: title,
        // Where the application itself shows it.
        page: url?.startsWith('/') ? url : undefined,
      })),
      officialSources: cited.flatMap(({ title, url }) => (url?.startsWith('http') ? [{ title, url }] : [])),
      webSources,
      records: search.findings.records.filter(({ name }) => reply.text.includes(`[${name}]`)),
      actions: isAgent ? said.actions : [],
      provider: configuration.provider,
      model: configuration.model,
      redactions: details.count(),
    }
  })

const listIn = <Item>(value: Item[] | undefined): Item[] => (Array.isArray(value) ? value : [])

const turnsIn = (history: Wish['history'] | undefined): Turn[] =>
  listIn(history)
    .slice(-MOST_TURNS)
    .map((turn) => ({
      by: turn?.role === 'assistant' ? 'model' : 'person',
      text: wordsIn(turn?.text).slice(0, LONGEST_QUESTION),
    }))

/** Asks until the model has what it needs. */
async function converse(
  settings: Settings,
  search: Search,
  asked: Omit<Question, 'material'>,
  materialWith: (found: object) => string,
): Promise<{ reply: Reply; given: string }> {
  // Counts 3, 2, 1, 0, so the model is asked up to four times. If it wants another look-up even
  // when told that none is left, the loop runs out and the request ends in INVALID_OUTPUT.
  for (let left = MOST_LOOK_UPS; left >= 0; left--) {
    // Built anew each time, since the round before has added to the findings or replaced `work`.
    const given = materialWith({ ...search.findings.asMaterial(), work: search.work, lookUpsLeft: left })
    const reply = await askModel(settings, search.configuration, { ...asked, material: given })
    const wanted = lookUpIn(reply)
    if (!wanted) return { reply, given }
    await search.lookUp(wanted)
  }
  throw new ProviderFailure('INVALID_OUTPUT', '')
}

const MOST_FOUND = 8
const MOST_ITEMS = 30

/** Looks things up with the rights of the person who asks. */
class Search {
  /** The company's figures, and what waits for the person. */
  work?: object
  readonly calls: { tool: string; results: number }[] = []

  constructor(
    private readonly request: Request,
    private readonly settings: Settings,
    readonly configuration: Configuration,
    readonly findings: Findings,
  ) {}

  async lookUp({ tool, words }: LookUp) {
    // These are the arrays that the findings push into, not copies, so their lengths after the
    // look-up show what was added.
    const { all, records } = this.findings
    const before = all.length + records.length
    const mayBeKnown =
      tool === 'library' || (await mayBeTold(this.settings, this.configuration, 'ASSISTANT_WORK_CONTEXT'))
    // The refusal takes the place of the work: the next round tells the model why nothing came,
    // and `hasReadWork` stays false.
    if (!mayBeKnown) this.work = { refused: 'The organisation does not let records leave.' }
    else if (tool === 'library') {
      this.findings.addKnowledge(
        await this.ask<Knowledge>('retrieve_norva_site_safety_knowledge', {
          p_query: words,
          p_limit: MOST_FOUND,
        }),
      )
    } else if (tool === 'records') {
      this.findings.addRecords(
        await this.ask<Hit[]>('search_norva_site_safety', { p_query: words, p_limit: MOST_FOUND }),
      )
    } else {
      this.work = await this.askForWork()
    }
    // Only what is new counts: of 8 records found, 3 of them known already, 5 are noted. Work adds
    // to neither list and is noted as 0.
    this.calls.push({ tool, results: all.length + records.length - before })
  }

  /** Whoever works on permits only is told no figures, and the model why. */
  private async askForWork() {
    try {
      const { kpis, assetKpis, attention } = await this.ask<Record<string, unknown[]>>(
        'get_norva_site_safety_dashboard',
        {},
      )
      return { kpis, assetKpis, attention: attention?.slice(0, MOST_ITEMS) }
    } catch (error) {
      // A refusal becomes part of the material and the rounds go on; another failure ends the
      // request.
      if (error instanceof Refusal) return { refused: error.message }
      throw error
    }
  }

  private ask<T>(name: string, args: object) {
    return callForPerson<T>(this.request, this.settings, name, args)
  }
}
