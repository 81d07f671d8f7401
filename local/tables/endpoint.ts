import { type Endpoint, readText } from '../http.ts'
import { askingAs } from './ask.ts'
import { callFunction } from './calling.ts'
import { catalogueOf } from './catalogue.ts'
import { explain, refusal } from './refusal.ts'
import { changeTable, readTable } from './table.ts'
import { CHANGES } from './writing.ts'

/** What the client library can ask for and we do not do; done otherwise it would go unnoticed. */
const UNKNOWN_PREFERENCES = /missing=default|max-affected|tx=rollback/

/** JSON as it is, or one bare object: no `csv()`, `stripNulls()` or `explain()`. */
const MEDIA_TYPES =
  /^(\*\/\*|application\/json|application\/vnd\.pgrst\.(object|array)(\+json)?)(, ?\*\/\*)?$/

function operationFor(method: string, isFunction: boolean) {
  if (method === 'GET' || method === 'HEAD') return isFunction ? callFunction : readTable
  if (isFunction) return method === 'POST' ? callFunction : undefined
  return method in CHANGES ? changeTable : undefined
}

/** Tables and functions, `/rest/v1`. Who may do what is decided by the database, under the caller's own role. */
export const tables: Endpoint = async (request, path, caller, { database }) => {
  const { method, headers, url } = request
  const preferences = headers.get('prefer') ?? ''
  const [, start, name = ''] = /^\/(rpc\/)?([^/]+)$/.exec(decodeURIComponent(path)) ?? []
  const operation = operationFor(method, start !== undefined)
  const schema = headers.get('accept-profile') ?? headers.get('content-profile') ?? 'public'
  const unknown = UNKNOWN_PREFERENCES.exec(preferences)
  if (!operation || !name) throw refusal(405, 'PGRST117', `Unsupported HTTP method: ${method}`)
  const accepted = headers.get('accept') ?? '*/*'
  if (!MEDIA_TYPES.test(accepted)) {
    throw refusal(406, 'PGRST107', `None of these media types are available: ${accepted}`)
  }
  if (schema !== 'public') throw refusal(406, 'PGRST106', `Invalid schema: ${schema}`)
  // The database reads no further than this character.
  if (url.includes('%00')) throw refusal(400, '22021', 'invalid byte sequence for encoding "UTF8": 0x00')
  if (unknown) throw refusal(400, 'PGRST122', `Invalid preferences given: ${unknown[0]}`)

  const asked = {
    asking: askingAs(database, caller),
    method,
    name,
    preferences,
    query: new URL(url).searchParams,
    body: await readText(request),
    catalogue: await catalogueOf(database),
    isSingle: headers.get('accept')?.startsWith('application/vnd.pgrst.object') ?? false,
    isCounted: preferences.includes('count='),
    isHead: method === 'HEAD',
  }
  try {
    return await operation(asked)
  } catch (error) {
    throw explain(error, caller)
  }
}
