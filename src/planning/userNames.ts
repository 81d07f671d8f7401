import type { backendService } from '@/core/backendService'
import { personName } from '@/core/personName'

/** People's names by their ids. Where they cannot be read, a record is shown without them. */
export async function userNames(
  backend: ReturnType<typeof backendService>,
  ids: (string | null)[],
): Promise<Map<string | null, string>> {
  const wanted = [...new Set(ids)].filter((id) => id !== null)
  if (wanted.length === 0) return new Map()
  const people = await backend.ask<{ id: string; fullName: string; email: string }[]>((client) =>
    client.from('users').select('id, fullName:full_name, email').in('id', wanted),
  )
  return new Map(people.data?.map((person) => [person.id, personName(person)]))
}
