/*
 * Takes a task from the database, asks the configured model which references apply, and stores
 * what `suggestionsIn` accepts. The order matters: the task is begun for the caller before a
 * provider is chosen, and the model's raw output is kept before the suggestions are saved, so if
 * `keepOutput` throws, no suggestions are saved.
 */
import { askModel, chooseConfiguration } from '../shared/ai/askModel.ts'
import { keepOutput, leftOut } from '../shared/ai/keepOutput.ts'
import { noProvider, readerOf } from '../shared/ai/reader.ts'
import { answer } from '../shared/answer.ts'
import { callForPerson, callForProject } from '../shared/backend.ts'
import type { Handler } from '../shared/settings.ts'
import { instructionsFor, suggestionsIn, type Task } from './suggestions.ts'

interface Wish {
  taskId: string
  language: string
  web: boolean
}

interface Saved {
  suggestionsCreated: number
  externalAdded: number
}

/** Has the caller's AI provider suggest which laws and standards apply to a task. People decide on each. */
export const handler: Handler = (request, settings) =>
  answer<Wish>(request, async ({ taskId, language, web }) => {
    const reader = readerOf(language)
    const task = await callForPerson<Task>(request, settings, 'begin_norva_site_safety_task_analysis', {
      p_task_id: taskId,
    })
    const configuration = await chooseConfiguration(request, settings, { category: 'TASK_TEXT' })
    if (!configuration) throw noProvider(reader)
    const instructions = instructionsFor(reader)
    // The replacer visits nested properties too, so anything called `id` inside `context` is left
    // out along with the candidates' ids.
    const reply = await askModel(settings, configuration, {
      instructions,
      // A model names a candidate by its place: ids would be copied wrongly.
      material: JSON.stringify(task, (name, value) => (name === 'id' ? undefined : value)),
      web,
    })
    // The places in the reply are looked up in `task.candidates`, so that list must not be
    // reordered or filtered once the model has been asked.
    const { suggestions, unsound } = suggestionsIn(reply, task)
    const webPages = reply.sources.filter(({ url }) => /^https?:\/\//.test(url))
    const { candidates, ...context } = task
    // Every candidate is kept as a source, with `cited` telling whether it was suggested. The
    // lookup of a title in the excerpt finds one: a suggestion without a title carries an id taken
    // from these candidates.
    await keepOutput(request, settings, configuration, {
      responseType: 'TASK_REQUIREMENT_ANALYSIS',
      instructions,
      context,
      sources: [
        ...candidates.map(({ id, title }) => ({
          kind: 'REQUIREMENT',
          id,
          title,
          url: `/references/${id}`,
          cited: suggestions.some((suggested) => suggested.id === id),
        })),
        ...webPages.map((page) => ({ kind: 'WEB', ...page, cited: true })),
      ],
      validationNotes: leftOut(unsound),
      rawOutput: reply.text,
      excerpt: suggestions
        .map(
          ({ id, title, rationale }) =>
            `${title ?? candidates.find((one) => one.id === id)!.title}: ${rationale}`,
        )
        .join('\n'),
      recordType: 'TASK',
      recordId: taskId,
    })
    const saved = await callForProject<Saved>(settings, 'save_norva_site_safety_task_analysis', {
      p_task_id: taskId,
      p_suggestions: suggestions,
    })
    return {
      ...saved,
      candidatesRetrieved: task.candidates.length,
      web: reply.searchedWeb,
      provider: configuration.provider,
      sources: webPages,
    }
  })
