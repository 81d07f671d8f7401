// Every check there is: types, lint, format, then units, backend and journeys.
// With arguments only the tests that they name: `npm test -- src/ui`.
import { installBrowser, installPackages, run } from './ready.mjs'

installPackages()
const CHROMIUM_PATH = installBrowser()

const named = process.argv.slice(2)
if (named.length === 0) {
  run('npx', ['tsc', '--noEmit'])
  run('npm', ['run', 'lint'])
  run('npx', ['oxfmt', '--check'])
}
run('npx', ['vitest', 'run', ...named], { env: { ...process.env, CHROMIUM_PATH } })
