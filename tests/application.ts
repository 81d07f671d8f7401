import { afterAll, beforeAll, inject } from 'vitest'
import { startApplication, type StartedApplication } from './startApplication'

/** Serves the journeys of one file alone, so that none meets what another one did. */
export let application: StartedApplication

beforeAll(async () => {
  application = await startApplication(undefined, inject('records'))
})

afterAll(() => application.end())
