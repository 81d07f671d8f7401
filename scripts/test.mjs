// Every check there is: types, lint, format, then units, backend and journeys.
// Arguments go to the test runner: `npm test -- src/ui`.
import { installBrowser, installPackages, run } from './ready.mjs'

installPackages()
const CHROMIUM_PATH = installBrowser()

run('npx', ['tsc', '--noEmit'])
run('npx', ['oxlint', '--deny-warnings'])
run('npx', ['oxfmt', '--check'])
run('npx', ['vitest', 'run', ...process.argv.slice(2)], { env: { ...process.env, CHROMIUM_PATH } })
