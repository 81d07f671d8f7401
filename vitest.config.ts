import { availableParallelism } from 'node:os'
import { defineConfig, mergeConfig } from 'vitest/config'
import vite from './vite.config.ts'

/** Units run in a simulated browser, backend tests in Node against the real SQL, journeys in Chromium. */
export default mergeConfig(
  vite,
  defineConfig({
    test: {
      silent: 'passed-only',
      // Only what fails waits so long; a busy machine may need it.
      testTimeout: 600_000,
      hookTimeout: 600_000,
      expect: { poll: { timeout: 60_000 } },
      projects: [
        {
          extends: true,
          test: {
            name: 'units',
            environment: 'jsdom',
            // Newer versions of Node have a store of their own, which would take the place of the simulated browser's.
            execArgv: 'localStorage' in globalThis ? ['--no-webstorage'] : [],
            include: ['src/**/*.test.{ts,tsx}'],
            setupFiles: ['tests/units.setup.ts'],
          },
        },
        {
          extends: true,
          test: {
            name: 'backend',
            include: ['{supabase,local,scripts}/**/*.test.ts'],
            globalSetup: 'supabase/tests/snapshot.setup.ts',
            // One copy of the database serves all files of a worker.
            isolate: false,
          },
        },
        {
          extends: true,
          test: {
            name: 'journeys',
            include: ['tests/**/*.test.ts'],
            // Browsers wait until the other tests have left them the machine.
            sequence: { groupOrder: 1 },
            // Each file has an application and several browsers, which take a core and a gigabyte.
            maxWorkers: Math.min(4, availableParallelism()),
            globalSetup: 'tests/application.setup.ts',
          },
        },
      ],
    },
  }),
)
