import { expect } from 'vitest'
import type { Caller, Database } from '../../local/postgres/database.ts'
import { callFunction } from './calling.ts'
import { MEMBERS, type Position, test } from './demonstration.ts'
import { functionsOf, type Known, withNothing } from './knownFunctions.ts'

/** What a function says to this caller when it is given nothing to work with. Nothing of the call stays. */
async function answerTo(database: Database, caller: Caller, known: Known): Promise<string> {
  try {
    await database.as(caller, async (transaction) => {
      await callFunction(transaction, known.name, withNothing(known))
      await transaction.rollback()
    })
    return 'answered'
  } catch (error) {
    const { code, message } = error as Error & { code?: string }
    if (code === '42501') return 'not open'
    return code === 'P0001' ? message : `FAULT ${code}`
  }
}

/** How `private.writer` refuses each of those who only read. */
const READERS = {
  reviewer: 'REVIEWERS ONLY DECIDE ON RECORDS SENT TO THEM FOR FINAL APPROVAL',
  viewer: 'VIEWERS HAVE READ-ONLY ACCESS',
  workSupervisor: 'WORK SUPERVISORS WORK ON PERMITS ONLY',
}

/** Each answer with whom it is given to, such as `owner, admin: answered | the others: NOT AUTHORIZED`. */
function describe(answers: [Position, string][]): string {
  const writing = answers.filter(([position, answer]) => READERS[position as keyof typeof READERS] !== answer)
  if (answers.length - writing.length === 3) return `writers only - ${describe(writing)}`
  const groups = new Map<string, Position[]>()
  for (const [position, answer] of answers) groups.set(answer, [...(groups.get(answer) ?? []), position])
  if (groups.size === 1) return `all: ${answers[0]![1]}`
  const said = [...groups].toSorted(([, some], [, others]) => some.length - others.length)
  const [commonest] = said.pop()!
  return [
    ...said.map(([answer, positions]) => `${positions.join(', ')}: ${answer}`),
    `others: ${commonest}`,
  ].join(' | ')
}

const NO_MEMBER = 'NOT AUTHENTICATED OR NO ORGANIZATION'

test('each function answers each role as it is written down', async ({ database, callers }) => {
  const lines = []
  for (const known of await functionsOf(database)) {
    const answers: [Position, string][] = []
    for (const position of [...MEMBERS, 'portal'] as const) {
      const answer = await answerTo(database, callers.known[position], known)
      if (answer !== NO_MEMBER) answers.push([position, answer])
    }
    lines.push(`${known.name.replace('norva_site_safety', '…')}: ${describe(answers)}\n`)
  }
  // Such as a column that two tables have since another area added one: no caller can mend it. Nor does anybody read what
  // the database says of its own tables.
  expect(lines.filter((line) => line.includes('FAULT'))).toEqual([])
  await expect(lines.join('')).toMatchFileSnapshot('roles.txt')
})

test('a new role writes nothing and is told no personal data until it is let in', async ({
  as,
  database,
}) => {
  const hurt = () => as('employee').read('incident_id from safety_incident_injuries')
  expect(await hurt()).not.toEqual([])
  await database.postgres.exec(`
    with auditor as (insert into roles (role_key, name) values ('auditor', 'Auditor') returning id)
    update users set role_id = auditor.id from auditor where email = 'employee@demo.example'`)
  const worker = { p_worker_id: null, p_fields: { fullName: 'Amr' } }
  expect(await as('employee').refusal('save_norva_site_safety_worker', worker)).toBe('NOT AUTHORIZED')
  expect(await hurt()).toEqual([])
})
