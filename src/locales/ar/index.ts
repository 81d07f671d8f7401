/*
 * Gathers the JSON texts beside it, except `pageLoad.json`, by file name: `./auth.json` becomes
 * `auth`.
 */
import type english from '../en'

const files = import.meta.glob<object>(['./*.json', '!./pageLoad.json'], { eager: true, import: 'default' })

/** Every text, for tests. */
export default Object.fromEntries(
  Object.entries(files).map(([path, texts]) => [path.slice('./'.length, -'.json'.length), texts]),
) as typeof english
