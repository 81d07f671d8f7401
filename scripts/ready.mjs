// Makes a fresh clone ready to run. Nothing here may need a package.
import { spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { accessSync, constants, existsSync, lstatSync, readFileSync, writeFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

export const root = fileURLToPath(new URL('..', import.meta.url))

/** Runs a command in the project and shows what it prints; ends this process when it fails. */
export function run(command, args, options = {}) {
  const { status, error } = spawnSync(command, args, { cwd: root, stdio: 'inherit', ...options })
  if (error) console.error(`${command} could not be started: ${error.message}`)
  if (status !== 0) process.exit(status ?? 1)
}

/** Changes with what the lock file names, and with what npm last noted as installed. */
function fingerprint() {
  const notes = ['package-lock.json', 'node_modules/.package-lock.json'].map((name) => join(root, name))
  const hash = createHash('sha256')
  for (const note of notes.filter((file) => existsSync(file))) hash.update(readFileSync(note))
  return hash.digest('hex')
}

/** Installs the packages when they are not those of the lock file, or when anything was added or removed since. */
export function installPackages() {
  const packages = join(root, 'node_modules')
  // Linked from another copy of the project, which looks after them: two copies would take them from each other.
  if (lstatSync(packages, { throwIfNoEntry: false })?.isSymbolicLink()) return
  const stamp = join(packages, '.installed-from')
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === fingerprint()) return
  console.log('Installing packages…')
  // With NODE_ENV=production npm would leave out what builds the application.
  run('npm', ['ci', '--include=dev', '--no-audit', '--no-fund'])
  writeFileSync(stamp, fingerprint())
}

function findOnPath(names) {
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of names) {
      const file = join(folder, name)
      try {
        accessSync(file, constants.X_OK)
        return file
      } catch {
        // Not here; look on.
      }
    }
  }
}

const findChromium = () =>
  process.env.CHROMIUM_PATH ??
  findOnPath(['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'])

const hasArabicFont = () => spawnSync('fc-list', [':lang=ar', 'family']).stdout?.length > 0

/** The browser for the journeys. On a Debian machine where we may, it is installed, with an Arabic font. */
export function installBrowser() {
  const mayInstall = process.getuid?.() === 0 && findOnPath(['apt-get'])
  if (mayInstall && !(findChromium() && hasArabicFont())) {
    console.log('Installing a browser and an Arabic font…')
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' }
    run('apt-get', ['update', '-qq'], { env })
    run('apt-get', ['install', '-qq', '-y', 'chromium', 'fontconfig', 'fonts-noto-core'], { env })
  }
  const chromium = findChromium()
  if (chromium) return chromium
  console.error('The tests need Chromium or Chrome: install it, or name its program in CHROMIUM_PATH.')
  process.exit(1)
}
