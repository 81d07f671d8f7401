// Writes what installations still have to run once `supabase/schemas/` has changed: `npm run migration permits_close_daily`.
import { writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { installPackages, root } from './ready.mjs'

const [name = ''] = process.argv.slice(2)
// The name becomes part of a file name, so it may hold only letters, digits and underscores. A
// missing name is '' and fails here as well, before any package is installed.
if (!/^\w+$/.test(name)) {
  console.error('Say what changes, as in: npm run migration permits_close_daily')
  process.exit(1)
}
installPackages()
const { runnerImport } = await import('vite')
const { module } = await runnerImport('/local/postgres/difference.ts', { root })
const sql = await module.findMissing(root).catch(({ message }) => {
  console.error(message)
  process.exit(1)
})
if (sql) {
  // Keeps the first 14 digits of the UTC time, from year to second, so that file names sort by
  // when they were written.
  const file = `supabase/migrations/${new Date().toISOString().replaceAll(/\D/g, '').slice(0, 14)}_${name}.sql`
  writeFileSync(join(root, file), sql)
  console.log(`Read ${file}${sql.includes('\nDECIDE') ? ', and decide where it says DECIDE' : ''}.`)
} else console.log('Installations have all that supabase/schemas/ describes.')
