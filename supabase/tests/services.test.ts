import { inBrowser } from './browser.ts'
import { expect } from 'vitest'
import { backendClient } from '@/core/backendClient'
import type { ServiceResult } from '@/core/serviceResult'
import { test } from './demonstration.ts'
import { deviceOf } from './signedInDevice.ts'

inBrowser()

// Asks the real SQL whatever a service can ask, so that no misspelt table, column or function escapes it.

const FILES = import.meta.glob<Record<string, unknown>>('../../src/**/*{Service,Repository}.ts')

type Service = Record<string, (...args: unknown[]) => Promise<ServiceResult<unknown>>>

const isService = (offered: unknown): offered is Service =>
  typeof offered === 'object' && offered !== null && !Array.isArray(offered)

const READING = /^(list|get|find|read|load|search|count|preview)/

/** Each operation that only reads, by the service that offers it. */
async function findOperations() {
  const modules = await Promise.all(Object.values(FILES).map((load) => load()))
  return modules.flatMap(Object.entries<unknown>).flatMap(([name, service]) => {
    if (!isService(service)) return []
    const own = [...Object.keys(service), ...Object.getOwnPropertyNames(Object.getPrototypeOf(service))]
    return own
      .filter((operation) => READING.test(operation) && typeof service[operation] === 'function')
      .map((operation) => ({ name: `${name}.${operation}`, ask: service[operation]!.bind(service) }))
  })
}

const UNKNOWN = /does not exist|could not find|schema cache|relationship/i

/** Fields that an answer should have and has not: what the backend does not know is null. */
function missingIn(answer: unknown, path = ''): string[] {
  if (answer === undefined) return [path]
  if (typeof answer !== 'object' || answer === null) return []
  if (Array.isArray(answer)) return answer.slice(0, 5).flatMap((item) => missingIn(item, path))
  return Object.entries(answer).flatMap(([name, value]) => missingIn(value, `${path}.${name}`))
}

test('services ask for tables, columns and functions that are there', async ({ server }) => {
  const operations = await findOperations()
  backendClient.client = await deviceOf(server, 'owner')
  const id = crypto.randomUUID()
  const wrong = []
  for (const { name, ask } of operations) {
    const answer = await ask(id, id, id).catch((error: Error) => error)
    if (UNKNOWN.test(answer?.message ?? '')) wrong.push(`${name}: ${answer.message}`)
    if (answer && 'data' in answer)
      for (const field of new Set(missingIn(answer.data))) wrong.push(`${name} answers no ${field}`)
  }
  backendClient.reset()
  expect(operations.length).toBeGreaterThan(20)
  expect(wrong).toEqual([])
})
