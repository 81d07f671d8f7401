-- What stops no permit, and must not be overlooked by whoever lets its work go on: a function for each subject, and at the end
-- the one that asks them all.
--
-- A new rule is a `select` in the function of its subject. Its code has its place in `private.warning_codes`, its text in
-- `src/locales/…/permits.json`, and its row in `supabase/tests/permitGate.test.ts`. A new subject is a function more, and its line
-- in `private.permit_warnings`. One whose tables come later stands in their file, as that of lifts does.
create type private.warning as (
  permit_id uuid,
  code text,
  -- What the text of its code mentions. `typed` is what people wrote, which is translated for its reader.
  more jsonb
);

-- All of them in the order in which they are read, the worst first. After MINOR nothing is known to be dangerous.
create function private.warning_codes() returns text[]
language sql immutable as $$
  select '{
    EMERGENCY, FLAME_IN_GAS, FLAME_WITHOUT_GAS_TEST, GAS_TO_MEASURE, EXCLUSION_ZONE, FLAMMABLE_STORES, FIRE_WATCH_LASTS,
    KNOWN_PLACES, LIFT_BEYOND_CRANE, LIFT_BEYOND_PLAN, LIFT_FURTHER_THAN_PLAN, LIFT_LIGHTER_THAN_PLAN, NOT_NAMED,
    OWN_FIRE_WATCH, WATCHES_ELSEWHERE, BARRED_ASSET_TYPED, TO_VERIFY_ON_SITE, CHANGE_NOT_REQUESTED, PROJECT_ON_HOLD,
    ASSET_NEVER_INSPECTED, ASSET_TO_INSPECT, CHEMICAL_DISCONTINUED, HARNESS_WORN, NOISE_ABOVE_LIMIT, RESPIRATOR_WORN,
    SILICA_ABOVE_LIMIT, ASSESSMENT_OF_OTHER_WORK, STATEMENT_REPLACED, CHANGED_SINCE_APPROVAL, SIGNED_OTHERWISE,
    LIMIT_CHANGED,
    MINOR,
    COLD_PERMIT_ENDS, COLD_PERMIT_ELSEWHERE, CERTIFICATE_ENDS, NO_PROJECT_CHOSEN, NO_WORKER_CHOSEN
  }'::text[]
$$;

-- None of these has a search path of its own, so that all become one query, whose plan is kept.

-- There, or without a known place.
create function private.emergency_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  select permit.id, 'EMERGENCY', jsonb_build_object('typed', left(report.description, 300))
  from safety_permits permit join safety_emergency_reports report on report.organization_id = p_organization
  where permit.id = any (p_permits) and report.status <> 'RESOLVED' and (report.project_id = permit.project_id) is not false
$$;

-- The permit for cold work under which this work goes on.
create function private.cold_work_warnings(p_permits uuid[]) returns setof private.warning
language sql stable as $$
  -- Once a renewal begins, the work belongs to that.
  select permit.id, 'COLD_PERMIT_ENDS', jsonb_build_object('name', parent.permit_number, 'at', ends_at)
  from safety_permits permit join safety_permits parent on parent.id = permit.parent_permit_id cross join lateral (
    select max(least(valid_to, max_active_until)) as ends_at
    from private.renewals_of(parent.id) renewal join safety_permits on id = renewal where private.is_live(status)
  ) period
  where permit.id = any (p_permits) and ends_at < permit.valid_from
  union all
  -- Whoever stops the work there does not think of this one.
  select permit.id, 'COLD_PERMIT_ELSEWHERE', jsonb_build_object('number', parent.permit_number, 'typed', project.name)
  from safety_permits permit join safety_permits parent on parent.id = permit.parent_permit_id
    and parent.project_id <> permit.project_id
  join safety_projects project on project.id = parent.project_id
  where permit.id = any (p_permits)
$$;

create function private.project_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  -- Nothing that a project asks for stops such work.
  select permit.id, 'NO_PROJECT_CHOSEN', '{}'::jsonb from safety_permits permit
  where permit.id = any (p_permits) and permit.project_id is null and exists (
    select from safety_projects project where project.organization_id = p_organization and project.status <> 'CLOSED' and (
      exists (
        select from safety_critical_controls control
        where control.project_id = project.id and control.status = 'ACTIVE' and permit_type = any (permit_types)
          and coalesce(effective_to, 'infinity') >= (select private.today(p_organization))
      ) or exists (
        select from safety_competency_requirements requirement
        where requirement.organization_id = p_organization and active and effect = 'BLOCK'
          and (scope_type, scope_key) in (('PROJECT', project.id::text), ('SITE', site_id::text))
      )
    )
  )
  union all
  select permit.id, 'PROJECT_ON_HOLD', jsonb_build_object('typed', name)
  from safety_permits permit join safety_projects project on project.id = permit.project_id
  where permit.id = any (p_permits) and project.status = 'ON_HOLD'
$$;

-- What people answered, and what they were asked.
create function private.form_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  select permit.id, 'LIMIT_CHANGED', jsonb_build_object('textEn', text_en, 'textAr', text_ar, 'nowEn', now_en, 'nowAr', (
    private.with_limits(form_ar, p_organization, project_id)
  ))
  from safety_permits permit join safety_permit_checks on permit_id = permit.id
  cross join lateral private.with_limits(form_en, p_organization, project_id) now_en
  where permit.id = any (p_permits) and status in ('SUBMITTED', 'UNDER_REVIEW') and now_en <> text_en
  union all
  -- The form asks for one, and goes on without it.
  select id, 'CHANGE_NOT_REQUESTED', '{}' from safety_permits permit
  where id = any (p_permits) and status in ('SUBMITTED', 'UNDER_REVIEW') and exists (
    select from safety_permit_checks
    where permit_id = permit.id and requires_link = 'MOC' and answer = 'YES' and linked_id is null
  )
$$;

-- How the work is done, and what it may do to people.
create function private.plan_warnings(p_permits uuid[]) returns setof private.warning
language sql stable as $$
  -- Whoever assessed the risks left it to those who are there. A step of which the library knows nothing names no hazard.
  select permit.id, 'TO_VERIFY_ON_SITE', jsonb_build_object(
    'typed', string_agg(distinct hazard_identification, ' · '),
    'typedAr', string_agg(distinct coalesce(hazard_title_ar, hazard_identification), ' · ')
  )
  from safety_permits permit join safety_risk_assessment_rows hazard on hazard.risk_assessment_id = permit.risk_assessment_id
  where permit.id = any (p_permits) and applicability = 'REQUIRES_FIELD_VERIFICATION' and effective_start is null
    and (hazard_id is not null or factor_hazard_code is not null or ai_not_in_library)
  group by permit.id
  union all
  select permit.id, 'ASSESSMENT_OF_OTHER_WORK', jsonb_build_object('typed', title)
  from safety_permits permit join safety_risk_assessments assessment on assessment.id = permit.risk_assessment_id
  where permit.id = any (p_permits) and permit.method_statement_id is not null
    and assessment.method_statement_id not in (select private.versions_of_statement(permit.method_statement_id))
  union all
  select id, 'STATEMENT_REPLACED', jsonb_build_object('id', newer)
  from safety_permits cross join lateral private.version_in_force(method_statement_id) newer
  where id = any (p_permits) and method_statement_id is not null and newer <> method_statement_id
  union all
  -- The task behind the statement said so; the statement's next version is to answer it.
  select permit.id, code, jsonb_build_object('stated', round((outputs -> 'twaUgM3')::numeric, 1))
  from safety_permits permit join safety_method_statements statement on statement.id = permit.method_statement_id
  cross join lateral (
    select distinct on (outputs ->> 'kind') outputs, created_at as measured_at from safety_calculations
    where task_id = statement.task_id order by outputs ->> 'kind', created_at desc
  ) latest
  cross join lateral (values
    ('SILICA_ABOVE_LIMIT', outputs -> 'abovePel' = 'true'),
    ('NOISE_ABOVE_LIMIT', 'false' in (outputs -> 'exposureCompliant', outputs -> 'impulsePeakCompliant'))
  ) rule (code, is_broken)
  where permit.id = any (p_permits) and is_broken and (previous_version_id is null or measured_at > statement.created_at)
$$;

create function private.air_warnings(p_permits uuid[]) returns setof private.warning
language sql stable as $$
  -- It was too high when it was last measured, and the newest test has left it out.
  select permit_id, 'GAS_TO_MEASURE', jsonb_build_object('name', gas, 'stated', ppm)
  from (
    select distinct on (permit_id, gas) permit_id, gas, ppm, most, test.id as test_id
    from safety_permit_gas_tests test cross join lateral (values
      ('H₂S', h2s_ppm, limits -> 'h2s' ->> 'value'), ('CO', co_ppm, limits -> 'co' ->> 'value')
    ) measured (gas, ppm, most)
    where permit_id = any (p_permits) and ppm is not null
    order by permit_id, gas, tested_at desc
  ) last_reading
  where ppm > most::numeric and test_id <> (
    select id from safety_permit_gas_tests test where test.permit_id = last_reading.permit_id order by tested_at desc limit 1
  )
  union all
  -- A flame is to begin there, or to go on.
  select id, 'FLAME_WITHOUT_GAS_TEST', '{}' from safety_permits permit
  where id = any (p_permits) and permit_type = 'HOT_WORK' and status in ('READY', 'SUSPENDED') and exists (
    select from safety_permit_checks
    where permit_id = permit.id and section = 'HAZARD' and answer = 'YES' and text_en ~* 'held something flammable'
  ) and not exists (
    select from safety_permit_gas_tests test
    where test.permit_id = permit.id and lel_percent is not null and private.gas_test_counts(permit.id, tested_at)
  )
  union all
  select permit.id, 'FLAME_IN_GAS', jsonb_build_object('stated', lel_percent)
  from safety_permits permit cross join lateral (
    select lel_percent from safety_permit_gas_tests test
    where test.permit_id = permit.id and lel_percent is not null order by tested_at desc limit 1
  ) last_reading
  where permit.id = any (p_permits) and permit_type = 'HOT_WORK' and lel_percent > 0
$$;

-- Whoever keeps watch by a permit, in one spelling.
create function private.watch_of(p_permit safety_permits) returns text
language sql immutable as $$
  select private.words(p_permit.details ->> case p_permit.permit_type
    when 'CONFINED_SPACE' then 'standbyName'
    when 'HOT_WORK' then 'fireWatchName'
  end)
$$;

-- The permits by which whoever keeps watch at this one is to keep watch in another place at the same time.
create function private.other_watches(p_permit safety_permits) returns text[]
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_watch text := private.watch_of(p_permit);
  v_place private.place := private.place_of(private.words(p_permit.area));
begin
  return array(
    select permit_number
    from safety_permits other cross join lateral private.place_of(private.words(area)) place
    cross join lateral (
      select case when private.is_open(status) then valid_to else private.fire_watch_until(other) end as watched_until
    ) watch
    where v_watch is not null and organization_id = p_permit.organization_id and id <> p_permit.id
      -- The fire watch stays after the work.
      and (private.is_open(status) or handed_back_at > now() - interval '1 day')
      and status <> 'DRAFT' and valid_from < p_permit.valid_to and watched_until > p_permit.valid_from
      and private.watch_of(other) = v_watch
      -- Nobody watches two floors of a building.
      and ((project_id <> p_permit.project_id) is not true and private.is_same_place(place, v_place)) is not true
      -- The shifts before and after.
      and renewed_from_id is distinct from p_permit.id and id is distinct from p_permit.renewed_from_id
    order by permit_number
  );
end
$$;

-- Who does the work, and who keeps watch over it.
create function private.crew_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  with work as materialized (
    select
      permit, id, permit_type, details,
      coalesce(private.typed(details ->> 'hotWorkPerformer'), private.typed(performer_name)) as performer,
      details ->> case permit_type when 'HOT_WORK' then 'fireWatchName' else 'standbyName' end as watch,
      array(select worker_id from safety_permit_workers where permit_id = permit.id) as workers
    from safety_permits permit where id = any (p_permits)
  ), unnamed as materialized (
    -- Nobody may do such work unknown to others. Whoever takes over a permit for a tank stays outside.
    select id, missing
    from work join (values
      ('CONFINED_SPACE', '{standbyName, emergencyPlan}'::text[]), ('HOT_WORK', '{fireWatchName}'), ('WORK_AT_HEIGHT', '{}'),
      ('ELECTRICAL', '{}'), ('LONE_WORK', '{}')
    ) asked (type, keys) on type = permit_type
    cross join lateral (
      select case
        when workers = '{}' and (performer is null or type = 'CONFINED_SPACE') then '{workers}'::text[] else '{}'
      end || array(
        select key from unnest(keys) key where private.typed(details ->> key) is null
      ) as missing
    ) gap
    where missing <> '{}'
  )
  select id, 'NOT_NAMED', jsonb_build_object('fields', missing) from unnamed
  union all
  -- The same, where it is not said above.
  select id, 'NO_WORKER_CHOSEN', '{}' from work
  where workers = '{}' and exists (select from safety_workers where organization_id = p_organization and deleted_at is null)
    and id not in (select id from unnamed where 'workers' = any (missing))
  union all
  select id, 'OWN_FIRE_WATCH', jsonb_build_object('name', welder)
  from work cross join lateral (
    select coalesce(private.typed(details ->> 'hotWorkPerformer'), (
      select full_name from safety_workers worker where array[worker.id] = workers
    )) as welder
  ) named
  where permit_type = 'HOT_WORK' and private.words(welder) = private.words(watch)
  union all
  select id, 'WATCHES_ELSEWHERE', jsonb_build_object('name', watch, 'names', numbers)
  from work cross join lateral private.other_watches(permit) numbers where watch is not null and numbers <> '{}'
$$;

-- A certificate that ends before this day stops the work at midnight.
create function private.last_day_of(p_permit safety_permits) returns date
language sql stable as $$
  select (p_permit.valid_to at time zone private.time_zone(p_permit.organization_id))::date
$$;

-- The machines and devices that nobody may use, and by whose codes or makers' numbers people typed what they work with, or with
-- what the air that counts was tested. What else a permit says may name what is repaired.
create function private.barred_assets_typed(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, name text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with typed as materialized (
    select id, words
    from safety_permits permit cross join lateral private.words(concat_ws(
      ' / ', details ->> 'toolsUsed', details ->> 'craneType', details ->> 'slings', details ->> 'shackles',
      details ->> 'rescueEquipment', (
        select instrument from safety_permit_gas_tests test
        where test.permit_id = permit.id and result <> 'RECORDED' order by tested_at desc limit 1
      )
    )) words
    where id = any (p_permits) and words ~ '\d'
  ), asset as materialized (
    select id, concat_ws(' · ', name, asset_code) as name, private.words(code) as code
    from safety_equipment cross join lateral unnest(array[asset_code, serial_number]) code
    where organization_id = p_organization and deleted_at is null and code ~ '\d' and exists (select from typed)
  ), named as materialized (
    select distinct typed.id as permit_id, asset.id, name
    -- A short number alone may be anything.
    from typed join asset on code ~ '[[:alpha:]]|\d{5}' and strpos(words, code) > 0
    where asset.id not in (select equipment_id from safety_permit_assets chosen where chosen.permit_id = typed.id)
  )
  select named.permit_id, named.name
  from named join private.asset_states(p_organization, array(select id from named)) state on state.id = named.id
  where not private.may_be_used(state.status);
end
$$;

-- Machines, and what they may be used for.
create function private.asset_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  select permit.id, code, more
  from safety_permits permit join safety_permit_assets on permit_id = permit.id
  join safety_equipment equipment on equipment.id = equipment_id
  join private.asset_states(p_organization, array(
    select equipment_id from safety_permit_assets where permit_id = any (p_permits)
  )) state on state.id = equipment_id
  cross join lateral (select jsonb_build_object('typed', concat_ws(' · ', name, asset_code)) as named) machine
  cross join lateral (values
    -- Nobody has ever inspected it, or not for today's use.
    ('ASSET_NEVER_INSPECTED', inspection_status = 'NOT_INSPECTED', named),
    ('ASSET_TO_INSPECT', inspection_status = 'DUE_TODAY' and next_due_at is null, named),
    (
      'CERTIFICATE_ENDS', next_certificate_expiry < private.last_day_of(permit),
      named || jsonb_build_object('day', next_certificate_expiry)
    )
  ) rule (code, is_broken, more)
  where permit.id = any (p_permits) and is_broken
  union all
  select permit_id, 'BARRED_ASSET_TYPED', jsonb_build_object('typed', name)
  from private.barred_assets_typed(p_organization, p_permits)
$$;

create function private.competence_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  select permit_id, 'CERTIFICATE_ENDS', jsonb_build_object('name', name, 'day', competent_until)
  from private.competence_on_permits(p_organization, p_permits) join safety_permits permit on permit.id = permit_id
  join private.crews_by_name(p_permits) crew on crew.id = worker_id where competent_until < private.last_day_of(permit)
$$;

-- What the given permits have to be warned of while their work may still begin or go on. One card takes less time to ask for than
-- this query takes to plan: its plan is kept.
create function private.permit_warnings(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, list jsonb)
language plpgsql stable security definer set search_path = public, pg_temp set plan_cache_mode = force_generic_plan as $$
#variable_conflict use_column
declare
  v_permits uuid[] := array(
    select id from safety_permits where organization_id = p_organization and id = any (p_permits) and private.is_open(status)
  );
  v_codes text[] := private.warning_codes();
begin
  return query
  select found.permit_id, jsonb_agg(
    jsonb_strip_nulls(jsonb_build_object('code', code, 'isMinor', is_minor) || more)
    order by is_minor nulls first, array_position(v_codes, code), more ->> 'typed', more ->> 'name'
  )
  from (
    select * from private.emergency_warnings(p_organization, v_permits)
    union all select * from private.cold_work_warnings(v_permits)
    union all select * from private.zone_warnings(p_organization, v_permits)
    union all select * from private.chemical_warnings(p_organization, v_permits)
    union all select * from private.place_warnings(p_organization, v_permits)
    union all select * from private.air_warnings(v_permits)
    union all select * from private.plan_warnings(v_permits)
    union all select * from private.lift_warnings(v_permits)
    union all select * from private.crew_warnings(p_organization, v_permits)
    union all select * from private.asset_warnings(p_organization, v_permits)
    union all select * from private.protective_equipment_warnings(p_organization, v_permits)
    union all select * from private.competence_warnings(p_organization, v_permits)
    union all select * from private.project_warnings(p_organization, v_permits)
    union all select * from private.form_warnings(p_organization, v_permits)
    union all select * from private.signature_warnings(v_permits)
  ) found
  left join lateral (
    select true as is_minor where array_position(v_codes, code) > array_position(v_codes, 'MINOR') or more ->> 'isMinor' = 'true'
  ) judged on true
  group by found.permit_id;
end
$$;
