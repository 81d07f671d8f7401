import { askModel, chooseConfiguration } from '../shared/ai/askModel.ts'
import { answer } from '../shared/answer.ts'
import { Refusal } from '../shared/backend.ts'
import type { Handler } from '../shared/settings.ts'

interface Wish {
  mode: string
  provider: string
}

const GREETING = {
  instructions: 'This is a connection test. Answer with one short word.',
  material: 'Are you there?',
}

/** Tries whether the caller's configuration of a provider answers. */
export const handler: Handler = (request, settings) =>
  answer<Wish>(request, async ({ mode, provider }) => {
    if (mode !== 'test' || !provider) throw new Refusal('INVALID DATA')
    const configuration = await chooseConfiguration(request, settings, { provider })
    if (!configuration) throw new Refusal('CONFIGURATION NOT FOUND')
    const { text, attempts, latencyMs, finishReason } = await askModel(settings, configuration, GREETING)
    return { model: configuration.model, latencyMs, attempts, reply: text.trim(), finishReason }
  })
