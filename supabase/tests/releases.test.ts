import { expect } from 'vitest'
import { test } from './demonstration.ts'

const STATUS = 'get_norva_site_safety_update_status'
const on = (version: unknown, platform = 'WEB') => ({ p_installed_version: version, p_platform: platform })

test('a newer version is offered, and one that passed over a mandatory version is required', async ({
  as,
  database,
}) => {
  await database.postgres.exec(`
    delete from safety_releases;
    insert into safety_releases (version, release_type, mandatory, summary_en, summary_ar, notes_en, notes_ar)
    select version, 'PATCH', mandatory, '', '', '', ''
    from (values ('2.9', false), ('2.10.1', false), ('2.4.2', true)) release (version, mandatory);
    insert into safety_release_downloads values ('2.10.1', 'ANDROID', 'https://download.example/app')`)
  const answers = []
  for (const [version, platform] of [
    ['2.4.1', 'ANDROID'],
    ['v2.9.0', 'WEB'],
    ['2.10.1', 'WEB'],
    ['3', 'WEB'],
  ]) {
    const { updateAvailable, mandatory, latest, downloadUrl } = await as('viewer').call<
      Record<string, unknown>
    >(STATUS, on(version, platform))
    answers.push([updateAvailable, mandatory, (latest as { version: string }).version, downloadUrl])
  }
  expect(answers).toEqual([
    [true, true, '2.10.1', 'https://download.example/app'],
    [true, false, '2.10.1', null],
    [false, false, '2.10.1', null],
    [false, false, '2.10.1', null],
  ])
})

test.for([
  [on('beta'), 'INVALID INSTALLED VERSION'],
  [on(null), 'INVALID INSTALLED VERSION'],
  [on('2.4', 'IOS'), 'INVALID PLATFORM'],
] as const)('%o is refused: %s', async ([args, sentence], { as }) => {
  expect(await as('viewer').refusal(STATUS, args)).toBe(sentence)
})
