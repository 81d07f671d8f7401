import type { Catalogue, DatabaseFunction } from './catalogue.ts'
import type { Values } from './source.ts'
import { refusal } from './refusal.ts'
import { quote } from './source.ts'

/** The function that takes exactly these arguments; those with a default may be missing. */
export function findFunction({ functions }: Catalogue, name: string, given: string[]): DatabaseFunction {
  const fits = ({ given: taken, needed }: DatabaseFunction) =>
    given.every((argument) => taken.some(([known]) => known === argument)) &&
    taken.slice(0, needed).every(([known]) => given.includes(known))
  const found = functions.filter((one) => one.name === name && fits(one))
  if (found.length === 1) return found[0]!
  const asked = `function public.${name}(${given.join(', ')})`
  throw found.length === 0
    ? refusal(404, 'PGRST202', `Could not find the ${asked} in the schema cache`)
    : refusal(300, 'PGRST203', `Could not choose the best candidate for the ${asked}`)
}

/** The call as SQL, with what must stand before it in the `from`. */
export function callOf(
  { name, given: taken }: DatabaseFunction,
  given: string[],
  json: string,
  values: Values,
) {
  const used = taken
    .filter(([argument]) => given.includes(argument))
    .map(([argument, type]) => [quote(argument), type])
  const call = `public.${quote(name)}(${used.map(([argument]) => `${argument} => given.${argument}`).join(', ')})`
  if (used.length === 0) return { call, from: '' }
  const columns = used.map((column) => column.join(' ')).join(', ')
  return { call, from: `json_to_record(${values.add(json)}::json) as given (${columns})` }
}
