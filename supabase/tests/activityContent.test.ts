import { expect } from 'vitest'
import { GOVERNED_PARAMETERS } from '../../src/limits/governedParameters.ts'
import { test } from './demonstration.ts'

/** What people read on site: each text with its language and the room that a phone has for it. */
const TEXTS = `
  with content as (
    select code, title, title_ar, description, description_ar from safety_hazards where organization_id is null
    union all
    select code, title, title_ar, description, description_ar from safety_controls where organization_id is null
    union all
    select code, title, title_ar, description, description_ar from safety_factor_hazards
    union all
    select code, control ->> 'title', control ->> 'titleAr', null, null
    from safety_factor_hazards, jsonb_array_elements(controls) control
  ), texts as (
    select code, text.* from content, lateral (values
      ('en', title, 48), ('ar', title_ar, 48), ('en', description, 170), ('ar', description_ar, 170)
    ) text (language, words, room)
    where words is not null
  )
`

test.for([
  [
    'an activity or a factor without hazards',
    `select activity_key as found from safety_activities activity where is_available and not exists (
       select from safety_hazards hazard where hazard.activity_key = activity.activity_key and organization_id is null
     )
     union all
     select key from safety_context_factors where key not in (select factor_key from safety_factor_hazards)`,
  ],
  [
    'a hazard with fewer than three controls',
    `select hazard.code as found from safety_hazards hazard left join safety_controls control on hazard_id = hazard.id
     group by hazard.id having count(control) < 3
     union all
     select code from safety_factor_hazards where jsonb_array_length(controls) < 3`,
  ],
  [
    'a control above one that protects better',
    `select code as found from (
       select code, level, lag(level, 1, 1) over (partition by hazard order by position) as above
       from (
         select code, hazard_id::text as hazard, position, type from safety_controls
         union all
         select code, code, place, control ->> 'type'
         from safety_factor_hazards, jsonb_array_elements(controls) with ordinality listed (control, place)
       ) control, array_position(
         array['ELIMINATION', 'SUBSTITUTION', 'ENGINEERING', 'ADMINISTRATIVE', 'PPE'], type
       ) level
     ) control where (level >= above) is not true`,
  ],
  [
    'a text that is missing or strays into the other script',
    `${TEXTS} select code as found from texts
     where (words ~ '[ء-ي]') is distinct from (language = 'ar') or (words ~ '[A-Za-z]{2}') is distinct from (language = 'en')`,
  ],
  [
    'a text longer than a phone shows well',
    `${TEXTS} select words as found from texts where length(words) > room`,
  ],
  [
    'a text that is said twice',
    `${TEXTS} select words as found from texts group by words having count(*) > 1`,
  ],
] as const)('people on site never meet %s', async ([, query], { database }) => {
  const { rows } = await database.postgres.query<{ found: string }>(query)
  expect(rows.map(({ found }) => found)).toEqual([])
})

/** How texts write a value of each unit, in both languages. */
const WRITTEN = {
  m: /([\d.]+) (?:m|م)(?![\wء-ي²³/])/g,
  percent: /([\d.]+)%/g,
  minutes: /([\d.]+) (?:min|دقيقة|دقائق)/g,
  degrees: /([\d.]+) (?:degree|درجة)/g,
  ug_m3: /([\d.]+) (?:µg|ميكرو)/g,
}
const POWER_LINE = /\b(power )?lines?\b|خط/

type Parameter = (typeof GOVERNED_PARAMETERS)[number]

/** Lengths mean many things, so those of another activity are no limits, except the distance from power lines. */
const concerns = ({ key, unit, activityKey }: Parameter, activity: string, words: string) =>
  unit !== 'm' || activityKey === activity || (key === 'powerLinePlanningTriggerM' && POWER_LINE.test(words))

/** The limit itself, or how people round it to be on the safe side. */
function isBaseline({ baseline, direction }: Parameter, value: number) {
  const lax = (value / baseline - 1) * (direction === 'LOWER_IS_STRICTER' ? 1 : -1)
  return lax > -0.02 && lax < 0.005
}

test('people on site never read a number that their company may have tightened', async ({ database }) => {
  const { rows } = await database.postgres.query<{ activity: string; words: string }>(
    `select activity_key as activity, concat_ws(' ', control.title, control.description, control.title_ar, control.description_ar) as words
     from safety_controls control join safety_hazards hazard on hazard.id = hazard_id
     union all
     select factor_key, control ->> 'title' || ' ' || (control ->> 'titleAr')
     from safety_factor_hazards, jsonb_array_elements(controls) control`,
  )
  const found = rows.flatMap(({ activity, words }) =>
    GOVERNED_PARAMETERS.filter(
      (parameter) =>
        concerns(parameter, activity, words) &&
        [...words.matchAll(WRITTEN[parameter.unit])].some(([, value]) =>
          isBaseline(parameter, Number(value)),
        ),
    ).map(({ key }) => `${key}: ${words}`),
  )
  expect(found).toEqual([])
})

test('a corrected hazard comes with new work, and changes nothing that was planned before', async ({
  as,
  database: { postgres },
}) => {
  const plan = async () => {
    const { taskId } = await as('employee').call<{ taskId: string }>('create_norva_site_safety_task', {
      p_activity_key: 'NOISE',
      p_title: 'Breaking out the pad',
    })
    const { rows } = await postgres.query<{ code: string; title: string; controls: string[] }>(
      `select hazard.code, title, array(
         select control.code from safety_task_controls join safety_controls control on control.id = control_id
         where task_id = $1 and hazard_id = hazard.id order by control.code
       ) as controls
       from safety_task_hazards task join safety_hazards hazard on hazard.id = hazard_id
       where task_id = $1 order by task.position`,
      [taskId],
    )
    return rows
  }
  const before = await plan()
  const control = { type: 'ENGINEERING', title: 'Put up a screen', title_ar: 'ضع حاجزًا' }
  const corrected = {
    code: 'NOI-02',
    title: 'One bang too loud',
    controls: [{ ...control, code: 'NOI-02-9' }],
  }
  await postgres.query(`select private.add_hazards('NOISE', $1)`, [
    JSON.stringify([{ ...corrected, severity: 4 }]),
  ])
  const { rows: kept } = await postgres.query(
    `select distinct title from safety_task_hazards join safety_hazards hazard on hazard.id = hazard_id where code = 'NOI-02'`,
  )
  expect(kept).toEqual([{ title: before[1]!.title }])
  expect(await plan()).toEqual(
    before.with(1, { code: 'NOI-02', title: 'One bang too loud', controls: ['NOI-02-9'] }),
  )
})
