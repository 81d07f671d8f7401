import type { TestProject } from 'vitest/node'
import { type Records, startApplication } from './startApplication'

declare module 'vitest' {
  interface ProvidedContext {
    records: Records
  }
}

/** Builds the application and makes its first records, of which each file of journeys opens a copy. */
export default async function makeRecords(project: TestProject) {
  const { dataFolder, password, stop, end } = await startApplication()
  await stop()
  project.provide('records', { dataFolder, password })
  return end
}
