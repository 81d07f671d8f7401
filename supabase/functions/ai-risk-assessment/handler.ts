/*
 * Answers two kinds of request: a connection test of a provider, and the drafting of a risk
 * assessment from a method statement. For a draft it begins the job, asks the model about each
 * step, generates the assessment, keeps the model's output with its sources, and adds the
 * proposals as suggestions. The order matters, since the later calls need the assessment's id and
 * the judged steps. A refusal or error on the way ends the request before the calls that follow.
 */
import { askModel, chooseConfiguration } from '../shared/ai/askModel.ts'
import type { Configuration } from '../shared/ai/providers.ts'
import { keepOutput, leftOut } from '../shared/ai/keepOutput.ts'
import { noProvider, readerOf } from '../shared/ai/reader.ts'
import { answer } from '../shared/answer.ts'
import { callForPerson, callForProject, Refusal } from '../shared/backend.ts'
import type { Handler, Settings } from '../shared/settings.ts'
import { instructionsFor, proposalsIn, type Step } from './proposals.ts'

interface Wish {
  /** "test" only tries whether the provider answers. */
  mode: string
  provider: string
  /** The one to test, of several for a provider. */
  configurationId: string
  methodStatementId: string
  language: string
}

const GREETING = {
  instructions: 'This is a connection test. Answer with one short word.',
  material: 'Are you there?',
}

/** Has the caller's AI provider judge what can go wrong in each step of a method statement. People decide on each row. */
export const handler: Handler = (request, settings) =>
  answer<Wish>(request, async ({ mode, provider, configurationId, methodStatementId, language }) => {
    // A provider is needed in both modes, a method statement only outside the test.
    if (!provider || !(mode === 'test' || methodStatementId)) throw new Refusal('INVALID DATA')
    if (mode === 'test') {
      const configuration = await chooseConfiguration(request, settings, {
        category: 'NONE',
        provider,
        configurationId,
      })
      // A test names one configuration, so finding none gets a plain refusal; a draft asks by
      // category instead and refuses in the reader's language.
      if (!configuration) throw new Refusal('CONFIGURATION NOT FOUND')
      return tryConnection(settings, configuration)
    }
    const reader = readerOf(language)
    const { steps, ...job } = await callForPerson<{ steps: Step[] }>(
      request,
      settings,
      'begin_norva_site_safety_ai_risk_assessment',
      { p_method_statement_id: methodStatementId, p_language: reader },
    )
    const configuration = await chooseConfiguration(request, settings, {
      category: 'METHOD_STATEMENT',
      provider,
    })
    if (!configuration) throw noProvider(reader)
    const instructions = instructionsFor(reader)
    // The answers come back in the order of the steps, however long each took, so the proposals
    // and the kept raw output follow the method statement.
    const judged = await inTurns(steps, async (step) => {
      const reply = await askModel(settings, configuration, {
        instructions,
        // A model names a candidate by its place: ids would be copied wrongly.
        material: JSON.stringify({ job, step }, (name, value) => (name === 'id' ? undefined : value)),
      })
      // The step stays beside its reply because the raw output is headed by the step's
      // description.
      return { step, reply, ...proposalsIn(reply, step) }
    })
    const proposals = judged.flatMap((one) => one.proposals)
    // Generated only after the model has answered for all the steps: if one call throws, no
    // assessment is made.
    const { riskAssessmentId } = await callForPerson<{ riskAssessmentId: string }>(
      request,
      settings,
      'generate_norva_site_safety_risk_assessment',
      { p_method_statement_id: methodStatementId },
    )
    const chosen = new Set(proposals.map(({ id }) => id))
    // Keyed by id, so a hazard that is a candidate in three steps is listed once as a source. It
    // also gives the excerpt its wording when a proposal carries no hazard text of its own, which
    // relies on that proposal's id being a candidate's.
    const known = new Map(steps.flatMap(({ candidates }) => candidates.map((one) => [one.id, one])))
    await keepOutput(request, settings, configuration, {
      responseType: 'RISK_ASSESSMENT_DRAFT',
      instructions,
      context: { job, steps: steps.map(({ description }) => description) },
      sources: [...known.values()].map(({ id, hazard }) => ({
        kind: 'HAZARD',
        id,
        title: hazard,
        cited: chosen.has(id),
      })),
      validationNotes: leftOut(judged.reduce((sum, { unsound }) => sum + unsound, 0)),
      rawOutput: judged.map(({ step, reply }) => `${step.description}\n${reply.text}`).join('\n\n'),
      excerpt: proposals
        .map(({ id, hazard, rationale }) => `${hazard ?? known.get(id!)!.hazard}: ${rationale}`)
        .join('\n'),
      recordType: 'RISK_ASSESSMENT',
      recordId: riskAssessmentId,
    })
    // Comes after the output is kept, so no suggestion is added if keeping it fails.
    const added = await callForProject<{ rowsGenerated: number }>(
      settings,
      'add_norva_site_safety_ai_suggestions',
      {
        p_risk_assessment_id: riskAssessmentId,
        p_provider: configuration.provider,
        p_model: configuration.model,
        p_suggestions: proposals,
      },
    )
    return { riskAssessmentId, ...added }
  })

/**
 * Sends the fixed greeting through the same askModel call as a real job, then reports how the
 * provider answered.
 */
async function tryConnection(settings: Settings, configuration: Configuration) {
  const { text, attempts, latencyMs, finishReason } = await askModel(settings, configuration, GREETING)
  return { model: configuration.model, latencyMs, attempts, reply: text.trim(), finishReason }
}

/** Steps are judged on their own. Providers refuse whoever asks too much at once. */
const AT_ONCE = 4

async function inTurns<Item, Result>(items: Item[], work: (item: Item) => Promise<Result>) {
  const results: Result[] = []
  // One iterator shared by all the loops, so that each item is handed out once. With six items the
  // loops take places 0 to 3, and whichever is done first takes 4.
  const waiting = items.entries()
  const workOn = async () => {
    // Stored by place and not pushed, because later items may finish earlier.
    for (const [place, item] of waiting) results[place] = await work(item)
  }
  // Starts four loops at once. With fewer items the spare ones find nothing and end, and an empty
  // list gives an empty result. The first failure rejects the whole.
  await Promise.all(Array.from({ length: AT_ONCE }, workOn))
  return results
}
