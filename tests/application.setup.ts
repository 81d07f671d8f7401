import type { TestProject } from 'vitest/node'
import { startApplication } from './startApplication'

declare module 'vitest' {
  interface ProvidedContext {
    address: string
    dataFolder: string
    password: string
  }
}

/** One application for all journeys. */
export default async function provideApplication(project: TestProject) {
  const { address, dataFolder, password, end } = await startApplication()
  project.provide('address', address)
  project.provide('dataFolder', dataFolder)
  project.provide('password', password)
  return end
}
