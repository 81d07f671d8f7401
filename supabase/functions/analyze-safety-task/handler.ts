import { askModel, chooseConfiguration } from '../shared/ai/askModel.ts'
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
    const reply = await askModel(settings, configuration, {
      instructions: instructionsFor(reader),
      // A model names a candidate by its place: ids would be copied wrongly.
      material: JSON.stringify(task, (name, value) => (name === 'id' ? undefined : value)),
      web,
    })
    const saved = await callForProject<Saved>(settings, 'save_norva_site_safety_task_analysis', {
      p_task_id: taskId,
      p_suggestions: suggestionsIn(reply, task),
    })
    return {
      ...saved,
      candidatesRetrieved: task.candidates.length,
      web: reply.searchedWeb,
      provider: configuration.provider,
      sources: reply.sources.filter(({ url }) => /^https?:\/\//.test(url)),
    }
  })
