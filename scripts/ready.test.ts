/*
 * Checks `installPackages` for real, in a temporary project with one development dependency that
 * is packed on the spot. The steps depend on their order: pack the tool, lock the project,
 * install, install again, prune, install once more.
 */
import { execFile } from 'node:child_process'
import { cp, mkdtemp, readdir, rm, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { expect, onTestFinished, test } from 'vitest'

/** Like what builds the application. */
const TOOL = { name: 'tool', version: '1.0.0' }

test('a server that says NODE_ENV=production gets what builds the application, also after it was removed', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'ready-'))
  onTestFinished(() => rm(folder, { recursive: true }))
  const run = async (program: string, ...args: string[]) => {
    const env = { ...process.env, NODE_ENV: 'production' }
    return (await promisify(execFile)(program, args, { cwd: folder, env })).stdout
  }
  // The copied script takes the folder above its own as the project, so this fills the temporary
  // folder and not ours.
  const install = () =>
    run(process.execPath, '--eval', "import('./scripts/ready.mjs').then((ready) => ready.installPackages())")
  const installed = async () => (await readdir(join(folder, 'node_modules'))).includes(TOOL.name)

  await cp('scripts/ready.mjs', join(folder, 'scripts/ready.mjs'))
  await writeFile(join(folder, 'package.json'), JSON.stringify(TOOL))
  await run('npm', 'pack')
  const project = { name: 'project', devDependencies: { tool: 'file:tool-1.0.0.tgz' } }
  await writeFile(join(folder, 'package.json'), JSON.stringify(project))
  await run('npm', 'install', '--package-lock-only', '--offline')

  await install()
  expect(await installed()).toBe(true)
  // Silence shows that the stamp matched: an install would have printed that it is installing.
  expect(await install()).toBe('')
  // In production, prune removes development dependencies and updates npm's own note in
  // `node_modules`, so the stamp no longer matches.
  await run('npm', 'prune')
  expect(await installed()).toBe(false)
  await install()
  expect(await installed()).toBe(true)
})
