-- What stops no permit, and must not be overlooked by whoever lets its work go on.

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
    where v_watch is not null and organization_id = p_permit.organization_id and id <> p_permit.id
      and private.is_open(status) and status <> 'DRAFT' and private.watch_of(other) = v_watch
      and tstzrange(valid_from, valid_to) && tstzrange(p_permit.valid_from, p_permit.valid_to)
      -- Nobody watches two floors of a building.
      and ((project_id <> p_permit.project_id) is not true and private.is_same_place(place, v_place)) is not true
      -- The shifts before and after.
      and renewed_from_id is distinct from p_permit.id and id is distinct from p_permit.renewed_from_id
    order by permit_number
  );
end
$$;

-- A certificate that ends before this day stops the work at midnight.
create function private.last_day_of(p_permit safety_permits) returns date
language sql stable as $$
  select (p_permit.valid_to at time zone private.time_zone(p_permit.organization_id))::date
$$;

-- What the cranes of a lift bear together in tonnes, and the plans of its lifts: how heavy a load they were made for, how heavy it
-- may be, and how far out it may be carried. Of several plans, the one that reaches furthest and those for the heaviest loads.
create function private.lift_of(
  p_permit uuid, out bears numeric, out planned numeric, out heaviest numeric, out reach numeric
)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  -- Nothing where what one of them bears is not known.
  select case when count(*) = count(private.lifts_kg(crane)) then sum(private.lifts_kg(crane)) / 1000 end into bears
  from safety_permit_assets join safety_equipment crane on crane.id = equipment_id
  join safety_asset_types type on type.id = asset_type_id
  where permit_id = p_permit and type.code ~ 'CRANE|LORRY_LOADER';
  select max(load) / 1000, max(most) / 1000, max(radius) into planned, heaviest, reach
  from (
    select
      min(((run).inputs -> 'loadMassKg' ->> 'value')::numeric) as load, min(private.heaviest_load(run))::numeric as most,
      max(((run).inputs -> 'radiusM' ->> 'value')::numeric) filter (where (run).calculator_key = 'crane-capacity') as radius
    from (
      select distinct on (lift_plan_id, calculator_key) run from safety_engineering_calculations run
      where lift_plan_id in (select private.lift_plans_of(p_permit)) order by lift_plan_id, calculator_key, created_at desc
    ) latest
    group by (run).lift_plan_id
  ) plan;
end
$$;

-- The machines and devices by whose codes people typed what they work with, or with what the air that counts was tested, and that
-- nobody may use. What else a permit says may name what is repaired.
create function private.barred_assets_typed(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, name text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with named as materialized (
    select typed.id as permit_id, asset.id, concat_ws(' · ', asset.name, asset_code) as name
    from (
      select id, private.words(concat_ws(
        ' / ', details ->> 'toolsUsed', details ->> 'craneType', details ->> 'slings', details ->> 'shackles',
        details ->> 'rescueEquipment', (
          select instrument from safety_permit_gas_tests test
          where test.permit_id = permit.id and result <> 'RECORDED' order by tested_at desc limit 1
        )
      )) as words
      from safety_permits permit where id = any (p_permits)
    ) typed
    -- A number alone may be anything.
    join safety_equipment asset on organization_id = p_organization and deleted_at is null and words ~ '\d'
      and asset_code ~ '\d' and private.words(asset_code) ~ '[[:alpha:]]' and strpos(words, private.words(asset_code)) > 0
    where asset.id not in (select equipment_id from safety_permit_assets chosen where chosen.permit_id = typed.id)
  )
  select named.permit_id, named.name
  from named join private.asset_states(p_organization, array(select id from named)) state on state.id = named.id
  where not private.may_be_used(state.status);
end
$$;

-- What the given permits have to be warned of while their work may still begin or go on. Each rule has its place in the list, the
-- worst first, its code, and what its text names: `typed` is what people wrote, which is translated for its reader.
create function private.permit_warnings(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, list jsonb)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with work as materialized (
    select
      permit, permit.*, private.permit_fingerprint(permit) as says, private.last_day_of(permit) as last_day,
      coalesce(private.typed(details ->> 'hotWorkPerformer'), private.typed(performer_name)) as performer,
      details ->> case permit_type when 'HOT_WORK' then 'fireWatchName' else 'standbyName' end as watch,
      array(select worker_id from safety_permit_workers where permit_id = permit.id) as workers,
      private.place_of(private.words(area)) as work_place
    from safety_permits permit where organization_id = p_organization and id = any (p_permits) and private.is_open(status)
  ), machine as materialized (
    select permit_id, concat_ws(' · ', name, asset_code) as name, state.*
    from work join safety_permit_assets on permit_id = work.id join safety_equipment equipment on equipment.id = equipment_id
    join private.asset_states(p_organization, array(
      select equipment_id from safety_permit_assets where permit_id = any (p_permits)
    )) state on state.id = equipment_id
  )
  select found.permit_id, jsonb_agg(
    jsonb_strip_nulls(jsonb_build_object('code', code) || more) order by place, code, more ->> 'typed', more ->> 'name'
  )
  from (
    -- There, or without a known place.
    select work.id as permit_id, 1 as place, 'EMERGENCY' as code, jsonb_build_object('typed', left(report.description, 300)) as more
    from work join safety_emergency_reports report on report.organization_id = p_organization
    where report.status <> 'RESOLVED' and (report.project_id = work.project_id) is not false
    union all
    -- Once a renewal begins, the work belongs to that.
    select work.id, 2, 'COLD_PERMIT_ENDS', jsonb_build_object('name', parent.permit_number, 'at', ends_at)
    from work join safety_permits parent on parent.id = work.parent_permit_id cross join lateral (
      select max(least(valid_to, max_active_until)) as ends_at
      from private.renewals_of(parent.id) renewal join safety_permits on id = renewal where private.is_live(status)
    ) period
    where ends_at < work.valid_from
    union all
    select work.id, 3, 'EXCLUSION_ZONE', jsonb_build_object('typed', concat_ws(' · ', zone.name, zone.description))
    from work join safety_zones zone on zone.organization_id = p_organization and zone_type = 'EXCLUSION' and active and (
      zone.id = zone_id or (zone.project_id <> work.project_id) is not true
        and private.may_lie_in(private.place_of(private.words(zone.name)), work_place)
    )
    union all
    select work.id, 3, 'FLAMMABLE_STORES', jsonb_build_object(
      'typed', left(concat_ws(' · ', storage_location, string_agg(chemical.name, ' · ' order by chemical.name)), 300)
    )
    from work join safety_chemicals chemical on chemical.organization_id = p_organization and chemical.status = 'IN_USE'
      and 'GHS02' = any (ghs_pictograms) and (chemical.project_id <> work.project_id) is not true
      and private.may_lie_in(private.place_of(private.words(storage_location)), work_place)
    where permit_type = 'HOT_WORK'
    group by work.id, storage_location
    union all
    select id, 3, 'KNOWN_PLACES', jsonb_build_object('places', places, 'count', count)
    from private.known_to(p_organization, array(
      select (
        id, permit_type, work_place, project_id, zone_id, plans, private.lock_points(plans),
        array(select equipment_id from safety_permit_assets where permit_id = work.id), array[id, renewed_from_id],
        case status when 'SUSPENDED' then array[id, parent_permit_id] else '{}' end
      )::private.place_reader
      from work cross join lateral (
        select array(select plan_id from safety_permit_isolations where permit_id = work.id) as plans
      ) locked
    ))
    union all
    -- It was too high when it was last measured, and the newest test has left it out.
    select id, 4, 'GAS_TO_MEASURE', jsonb_build_object('name', gas, 'stated', ppm)
    from work cross join lateral (
      select distinct on (gas) gas, ppm, most, test.id as test_id
      from safety_permit_gas_tests test cross join lateral (values
        ('H₂S', h2s_ppm, limits -> 'h2s' ->> 'value'), ('CO', co_ppm, limits -> 'co' ->> 'value')
      ) measured (gas, ppm, most)
      where test.permit_id = work.id and ppm is not null
      order by gas, tested_at desc
    ) last_reading
    where ppm > most::numeric and test_id <> (
      select test.id from safety_permit_gas_tests test where test.permit_id = work.id order by tested_at desc limit 1
    )
    union all
    -- Whoever assessed the risks left it to those who are there. A step of which the library knows nothing names no hazard.
    select work.id, 4, 'TO_VERIFY_ON_SITE', jsonb_build_object(
      'typed', string_agg(distinct hazard_identification, ' · '),
      'typedAr', string_agg(distinct coalesce(hazard_title_ar, hazard_identification), ' · ')
    )
    from work join safety_risk_assessment_rows hazard on hazard.risk_assessment_id = work.risk_assessment_id
    where applicability = 'REQUIRES_FIELD_VERIFICATION' and effective_start is null
      and (hazard_id is not null or factor_hazard_code is not null or ai_not_in_library)
    group by work.id
    union all
    select id, 5, code, jsonb_build_object('planned', rule.planned, 'stated', rule.stated)
    from work cross join lateral private.lift_of(id) lift cross join lateral (
      select private.measure(details, 'loadWeightTonnes') as load, private.measure(details, 'radiusM') as radius
    ) typed
    cross join lateral (values
      ('LIFT_BEYOND_CRANE', bears, load, load > bears),
      ('LIFT_BEYOND_PLAN', heaviest, load, load > heaviest),
      -- Plans reckon with up to a tenth more than a load weighs.
      ('LIFT_LIGHTER_THAN_PLAN', lift.planned, load, load > 0 and lift.planned > load * 1.1),
      ('LIFT_FURTHER_THAN_PLAN', reach, radius, radius > reach)
    ) rule (code, planned, stated, is_broken)
    where permit_type = 'LIFTING' and is_broken
    union all
    -- Nobody may do such work unknown to others. Whoever takes over a permit for a tank stays outside.
    select id, 6, 'NOT_NAMED', jsonb_build_object('fields', missing)
    from work join (values
      ('CONFINED_SPACE', '{standbyName, emergencyPlan}'::text[]), ('HOT_WORK', '{fireWatchName}'), ('WORK_AT_HEIGHT', '{}'),
      ('ELECTRICAL', '{}'), ('LONE_WORK', '{}')
    ) asked (type, keys) on type = permit_type
    cross join lateral (
      select case when workers = '{}' and (performer is null or type = 'CONFINED_SPACE') then '{workers}'::text[] else '{}' end || array(
        select key from unnest(keys) key where private.typed(details ->> key) is null
      ) as missing
    ) gap
    where missing <> '{}'
    union all
    select id, 6, 'OWN_FIRE_WATCH', jsonb_build_object('name', welder)
    from work cross join lateral (
      select coalesce(private.typed(details ->> 'hotWorkPerformer'), (
        select full_name from safety_workers worker where array[worker.id] = workers
      )) as welder
    ) named
    where permit_type = 'HOT_WORK' and private.words(welder) = private.words(watch)
    union all
    select id, 6, 'WATCHES_ELSEWHERE', jsonb_build_object('name', watch, 'names', numbers)
    from work cross join lateral private.other_watches(permit) numbers where watch is not null and numbers <> '{}'
    union all
    -- Nobody has ever inspected it, or not for today's use.
    select permit_id, 7, code, jsonb_build_object('typed', name)
    from machine cross join lateral (values
      ('ASSET_NEVER_INSPECTED', inspection_status = 'NOT_INSPECTED'),
      ('ASSET_TO_INSPECT', inspection_status = 'DUE_TODAY' and next_due_at is null)
    ) rule (code, is_broken)
    where is_broken
    union all
    select work.id, 8, 'ASSESSMENT_OF_OTHER_WORK', jsonb_build_object('typed', title)
    from work join safety_risk_assessments assessment on assessment.id = work.risk_assessment_id
    where assessment.method_statement_id not in (select private.versions_of_statement(work.method_statement_id))
      and work.method_statement_id is not null
    union all
    select id, 9, 'STATEMENT_REPLACED', jsonb_build_object('id', newer)
    from work cross join lateral private.version_in_force(method_statement_id) newer
    where method_statement_id is not null and newer <> method_statement_id
    union all
    select id, 10, 'CHANGED_SINCE_APPROVAL', '{}'
    from work where (private.is_working(status) or status in ('APPROVED', 'READY')) and approved_hash is distinct from says
    union all
    select work.id, 11, 'SIGNED_OTHERWISE', jsonb_build_object('names', jsonb_agg(distinct name))
    from work join safety_permit_signoffs signoff on signoff.permit_id = work.id and signoff.revision = work.revision
    join private.people on people.id = signer_id
    where approved_hash is distinct from says and content_hash <> says
    group by work.id
    union all
    select work.id, 12, 'LIMIT_CHANGED', jsonb_build_object('textEn', text_en, 'textAr', text_ar, 'nowEn', now_en, 'nowAr', (
      private.with_limits(form_ar, p_organization, project_id)
    ))
    from work join safety_permit_checks on safety_permit_checks.permit_id = work.id
    cross join lateral private.with_limits(form_en, p_organization, project_id) now_en
    where status in ('SUBMITTED', 'UNDER_REVIEW') and now_en <> text_en
    union all
    -- Whoever stops the work there does not think of this one.
    select work.id, 13, 'COLD_PERMIT_ELSEWHERE', jsonb_build_object('number', parent.permit_number, 'typed', project.name)
    from work join safety_permits parent on parent.id = work.parent_permit_id and parent.project_id <> work.project_id
    join safety_projects project on project.id = parent.project_id
    union all
    select permit_id, 14, 'CERTIFICATE_ENDS', jsonb_build_object('typed', name, 'day', next_certificate_expiry)
    from machine join work on work.id = permit_id where next_certificate_expiry < last_day
    union all
    select permit_id, 14, 'CERTIFICATE_ENDS', jsonb_build_object('name', name, 'day', competent_until)
    from private.competence_on_permits(p_organization, p_permits) join work on work.id = permit_id
    join private.crews_by_name(p_permits) crew on crew.id = worker_id where competent_until < last_day
    union all
    select permit_id, 7, 'BARRED_ASSET_TYPED', jsonb_build_object('typed', name)
    from private.barred_assets_typed(p_organization, array(select id from work))
    union all
    select id, 6, 'NO_WORKER_CHOSEN', '{}' from work
    where workers = '{}' and exists (select from safety_workers where organization_id = p_organization and deleted_at is null)
    union all
    -- A flame is to begin there, or to go on.
    select id, 4, 'FLAME_WITHOUT_GAS_TEST', '{}' from work
    where permit_type = 'HOT_WORK' and status in ('READY', 'SUSPENDED') and exists (
      select from safety_permit_checks
      where permit_id = work.id and section = 'HAZARD' and answer = 'YES' and text_en ~* 'held something flammable'
    ) and not exists (
      select from safety_permit_gas_tests test
      where test.permit_id = work.id and lel_percent is not null and private.gas_test_counts(work.id, tested_at)
    )
    union all
    select id, 4, 'FLAME_IN_GAS', jsonb_build_object('stated', lel_percent)
    from work cross join lateral (
      select lel_percent from safety_permit_gas_tests test
      where test.permit_id = work.id and lel_percent is not null order by tested_at desc limit 1
    ) last_reading
    where permit_type = 'HOT_WORK' and lel_percent > 0
    union all
    -- Nothing that a project asks for stops such work.
    select id, 6, 'NO_PROJECT_CHOSEN', '{}' from work
    where project_id is null and exists (
      select from safety_projects project where organization_id = p_organization and status <> 'CLOSED' and (
        exists (
          select from safety_critical_controls control
          where control.project_id = project.id and control.status = 'ACTIVE' and permit_type = any (permit_types)
            and coalesce(effective_to, 'infinity') >= (select private.today(p_organization))
        ) or exists (
          select from safety_competency_requirements
          where organization_id = p_organization and active and effect = 'BLOCK'
            and (scope_type, scope_key) in (('PROJECT', project.id::text), ('SITE', site_id::text))
        )
      )
    )
    union all
    -- The form asks for one, and goes on without it.
    select id, 6, 'CHANGE_NOT_REQUESTED', '{}' from work
    where status in ('SUBMITTED', 'UNDER_REVIEW') and exists (
      select from safety_permit_checks
      where permit_id = work.id and requires_link = 'MOC' and answer = 'YES' and linked_id is null
    )
    union all
    select work.id, 6, 'PROJECT_ON_HOLD', jsonb_build_object('typed', name)
    from work join safety_projects project on project.id = work.project_id where project.status = 'ON_HOLD'
    union all
    -- Of what somebody was given several times, the last counts.
    select permit_id, 7, concat(item, '_WORN'), jsonb_build_object('name', name, 'day', replacement_due)
    from private.crews_by_name(p_permits) crew join safety_permit_workers on worker_id = crew.id
    join work on work.id = permit_id cross join lateral (
      select distinct on (item) item, replacement_due from safety_ppe_issues
      where worker_id = crew.id and returned_at is null order by item, issued_at desc, created_at desc
    ) given
    where replacement_due <= (select private.today(p_organization)) and (
      item = 'RESPIRATOR' or item = 'HARNESS' and permit_type in ('WORK_AT_HEIGHT', 'CONFINED_SPACE')
    )
    union all
    select work.id, 7, 'CHEMICAL_DISCONTINUED', jsonb_build_object('typed', name)
    from work join safety_permit_chemicals on permit_id = work.id
    join safety_chemicals chemical on chemical.id = chemical_id where chemical.status = 'DISCONTINUED'
    union all
    -- The task behind the statement said so; the statement's next version is to answer it.
    select work.id, 7, code, jsonb_build_object('stated', round((outputs -> 'twaUgM3')::numeric, 1))
    from work join safety_method_statements statement on statement.id = work.method_statement_id cross join lateral (
      select distinct on (outputs ->> 'kind') outputs, created_at as measured_at from safety_calculations
      where task_id = statement.task_id order by outputs ->> 'kind', created_at desc
    ) latest
    cross join lateral (values
      ('SILICA_ABOVE_LIMIT', outputs -> 'abovePel' = 'true'),
      ('NOISE_ABOVE_LIMIT', 'false' in (outputs -> 'exposureCompliant', outputs -> 'impulsePeakCompliant'))
    ) rule (code, is_broken)
    where is_broken and (previous_version_id is null or measured_at > statement.created_at)
  ) found
  group by found.permit_id;
end
$$;
