// Measures what the application costs whoever uses it, and fails when a budget is not kept. Arguments name parts of it.
import { installBrowser, installPackages, root } from './ready.mjs'

installPackages()
process.env.CHROMIUM_PATH = installBrowser()
const { runnerImport } = await import('vite')
const { module } = await runnerImport('/bench/main.ts', {
  root,
  resolve: { alias: { '@': `${root}/src` } },
})
process.exitCode = (await module.keepsBudgets(process.argv.slice(2))) ? 0 : 1
