// Opens the embedded Postgres: in the server from its own thread, which runs no TypeScript, and in tests from theirs.
import { randomBytes } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { PGlite } from '@electric-sql/pglite'
import { pgcrypto } from '@electric-sql/pglite/contrib/pgcrypto'

/**
 * Opens the records kept in `folder`, or some in memory, perhaps filled from a snapshot.
 *
 * @param {string} [folder]
 * @param {Blob} [snapshot]
 */
export async function openEngine(folder, snapshot) {
  const postgres = await PGlite.create({
    ...(folder && { dataDir: folder }),
    ...(snapshot && { loadDataDir: snapshot }),
    extensions: { pgcrypto },
    // As on a hosted project, wherever this machine stands.
    startParams: [...PGlite.defaultStartParams, '-c', 'timezone=UTC'],
  })
  keepStack(postgres)
  keepFilesOpen(postgres)
  rememberSizes(postgres)
  await postgres.query(`select set_config('vault.key', $1, false)`, [
    folder ? keyBeside(folder) : 'in memory',
  ])
  return postgres
}

/**
 * What the engine throws when it has ended, as on a full disk. The library would ask it again without end.
 *
 * @param {any} error
 */
const hasEnded = (error) =>
  error instanceof WebAssembly.RuntimeError || (error.name === 'ExitStatus' && error.status !== 100)

/**
 * The engine comes back from each error by an exception, and forgets to give back its stack: after some 10,000 errors it
 * would write over its own memory and never answer again.
 *
 * @param {PGlite} postgres
 */
function keepStack({ Module }) {
  /** @type {any} */
  const engine = Module
  const { ___stack_pointer: stack, _PostgresMainLoopOnce: run } = engine
  // oxlint-disable-next-line no-underscore-dangle -- the engine's own name
  engine._PostgresMainLoopOnce = () => {
    const place = stack.value
    try {
      run()
    } catch (error) {
      stack.value = place
      // In a thread this ends the thread alone.
      if (hasEnded(error)) process.exit(1)
      throw error
    }
  }
}

/**
 * How many files stay open beside the engine's own 48, of which each page reads hundreds. Some systems allow a process 1,024
 * in all, and the server needs one for each connection.
 */
const OPEN_FILES = 500

/** @param {PGlite} postgres */
function keepFilesOpen({ Module }) {
  /** @type {any} */
  const engine = Module
  // It believes that somebody else has one file less open, and takes its place.
  // oxlint-disable-next-line no-underscore-dangle -- the engine's own name
  for (let count = 0; count < OPEN_FILES; count += 1) engine._ReleaseExternalFD()
}

/** What the engine calls the end of a file. */
const END = 2

/**
 * Each plan and each scan asks how long its tables are. The engine alone changes them, so the system is asked only after
 * a change.
 *
 * @param {PGlite} postgres
 */
function rememberSizes({ Module }) {
  const { node_ops: files, stream_ops: streams } = Module.FS.filesystems.NODEFS
  const { setattr } = files
  const { llseek, write } = streams
  const sizes = new WeakMap()
  streams.llseek = (stream, offset, whence) => {
    if (offset !== 0 || whence !== END) return llseek(stream, offset, whence)
    if (!sizes.has(stream.node)) sizes.set(stream.node, llseek(stream, 0, END))
    return sizes.get(stream.node)
  }
  streams.write = (stream, ...given) => {
    sizes.delete(stream.node)
    return write(stream, ...given)
  }
  files.setattr = (file, change) => {
    sizes.delete(file)
    return setattr(file, change)
  }
}

/**
 * Opens the vault of the records in `folder`. Whoever copies the records alone cannot read their secrets.
 *
 * @param {string} folder
 */
function keyBeside(folder) {
  const file = `${folder}.key`
  if (!existsSync(file)) writeFileSync(file, randomBytes(32).toString('hex'), { mode: 0o600 })
  return readFileSync(file, 'utf8')
}
