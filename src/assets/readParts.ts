import { fail, ok, type ServiceResult } from '@/core/serviceResult'

/** What could not be read is null. */
export type Partly<Parts> = { [Part in keyof Parts]: Parts[Part] | null }

type Sources<Parts> = { [Part in keyof Parts]: () => Promise<ServiceResult<Parts[Part]>> }

async function readMissing<Parts extends object>(sources: Sources<Parts>, known: Partial<Partly<Parts>>) {
  const missing = (Object.keys(sources) as (keyof Parts)[]).filter((part) => (known[part] ?? null) === null)
  const answers = await Promise.all(missing.map((part) => sources[part]()))
  const read = Object.fromEntries(missing.map((part, place) => [part, answers[place]!.data]))
  return { parts: { ...known, ...read } as Partly<Parts>, failed: answers.find(({ success }) => !success) }
}

/** Reads several things at once, for a page that shows what there is. */
export const readParts = async <Parts extends object>(sources: Sources<Parts>): Promise<Partly<Parts>> =>
  (await readMissing(sources, {})).parts

/**
 * The same without gaps, for papers that somebody signs: reads again what could not be read, and fails when that fails
 * again.
 */
export async function completeParts<Parts extends object>(
  sources: Sources<Parts>,
  known: Partly<Parts>,
): Promise<ServiceResult<Parts>> {
  const { parts, failed } = await readMissing(sources, known)
  return failed ? fail(failed.message ?? '') : ok(parts as Parts)
}
