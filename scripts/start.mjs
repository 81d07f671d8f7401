// Installs and builds what is missing or out of date, then starts the application with its backend.
import { createHash } from 'node:crypto'
import {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs'
import { join } from 'node:path'
import { installPackages, root, run } from './ready.mjs'

// Migrations are no part of what is built: they are read when it starts.
const SOURCES = [
  'index.html',
  'scripts/build.mjs',
  'vite.config.ts',
  'package-lock.json',
  '.env',
  '.env.local',
  'public',
  'src',
  'local',
  'supabase/config.toml',
  'supabase/functions',
  'supabase/templates',
]
const dist = join(root, 'dist')
const built = join(dist, 'local')

/** Changes with every source file and with the settings that are built in. */
function fingerprint() {
  const hash = createHash('sha256')
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('VITE_'))
  hash.update(JSON.stringify(settings.toSorted()))
  for (const source of SOURCES.map((name) => join(root, name)).filter((path) => existsSync(path))) {
    const files = statSync(source).isFile() ? [''] : readdirSync(source, { recursive: true })
    for (const file of files.toSorted()) {
      const path = join(source, file)
      if (!file.includes('.test.') && statSync(path).isFile()) hash.update(path).update(readFileSync(path))
    }
  }
  return hash.digest('hex')
}

function buildWhenChanged() {
  const stamp = join(built, 'built-from')
  const wanted = fingerprint()
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === wanted) return
  console.log('Building the application…')
  mkdirSync(dist, { recursive: true })
  const fresh = mkdtempSync(join(dist, 'building-'))
  process.once('exit', () => rmSync(fresh, { recursive: true, force: true }))
  run(process.execPath, ['scripts/build.mjs', fresh])
  writeFileSync(join(fresh, 'built-from'), wanted)
  rmSync(built, { recursive: true, force: true })
  try {
    renameSync(fresh, built)
  } catch (error) {
    // Another start was a moment faster with the same.
    if (!existsSync(stamp)) throw error
  }
}

installPackages()
buildWhenChanged()
const { start } = await import('../dist/local/server/main.js')
await start(root, join(built, 'app'))
