import { backendClient } from './backendClient'
import type { DatabaseFunctions } from './databaseFunctions'

/** Functions of the database, each with what it takes. */
export type Questions = { [Name in keyof DatabaseFunctions]?: DatabaseFunctions[Name] }

const answers = new Map<string, ReturnType<typeof ask>>()

const keyOf = (name: string, args: object = {}) => JSON.stringify([name, args])

async function ask(name: string, args: object) {
  try {
    const { data, error, status } = await backendClient.getClient().rpc(name, args)
    return error ? undefined : { data: data as unknown, error, status }
  } catch {
    return undefined
  }
}

/** Asks what a page will ask for, while its code is still on its way. */
export function askAhead(questions: Questions) {
  for (const [name, args] of Object.entries(questions)) {
    const key = keyOf(name, args)
    if (!answers.has(key)) answers.set(key, ask(name, args))
  }
}

/** What a page did not ask for after all would be old by the next time, or somebody else's. */
export const forgetAnswers = () => answers.clear()

/** The answer to a question that was asked ahead, once. There is none when it failed. */
export function takeAnswer(name: string, args?: object) {
  const key = keyOf(name, args)
  const answer = answers.get(key)
  answers.delete(key)
  return answer
}
