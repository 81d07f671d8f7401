set check_function_bodies = off;

alter type "private"."known_place" drop attribute "points" cascade;

create or replace function private.known_places (
  p_organization uuid
)
  returns SETOF private.known_place
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  -- For 30 days, and 20 on which permits were written: where a site stands still, nobody mends anything.
  v_since timestamptz := least(now() - interval '30 days', coalesce((
    with recursive day as (
      select max(created_at) as written_at from safety_permits where organization_id = p_organization
      union all
      select (
        select max(created_at) from safety_permits
        where organization_id = p_organization and created_at < date_trunc('day', written_at)
      ) from day where written_at is not null
    )
    select written_at from day offset 19 limit 1
  ), '-infinity'));
begin
  return query
  select
    rank, since, area, coalesce(place, private.place_of(private.words(
      case when record_type = 'PERMIT' then area else coalesce(area, typed) end
    ))), project_id, zone_id, plans, machine_id, types, kind, typed, typed_ar, is_private, record_type, record_id
  from (
    select * from private.known_places_of_crews(p_organization, v_since)
    union all select * from private.known_places_of_locks(p_organization)
    union all select * from private.known_places_of_air(p_organization, v_since)
    union all select * from private.known_places_of_refusals(p_organization)
    union all select * from private.known_places_of_observations(p_organization)
    union all select * from private.known_places_of_worker_reports(p_organization)
    union all select * from private.known_places_of_incidents(p_organization)
    union all select * from private.known_places_of_changes(p_organization)
    union all select * from private.known_places_of_defects(p_organization)
  ) known;
end
$function$;

create or replace function private.known_places_of_air (
  p_organization uuid,
  p_since        timestamp with time zone
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with test as materialized (
    select
      test.*, permit_type, project_id, zone_id, area, private.place_of(private.words(area)) as place,
      h2s_ppm > (limits #>> '{h2s,value}')::numeric as has_h2s, co_ppm > (limits #>> '{co,value}')::numeric as has_co
    from safety_permit_gas_tests test join safety_permits permit on permit.id = permit_id
    where test.organization_id = p_organization and tested_at > p_since and made_under is null
      and result <> 'RECORDED'
  )
  select
    1, tested_at, area, place, project_id, zone_id, null::uuid[], null::uuid, null::text[], 'GAS_TEST_FAILED', concat_ws(
      ' · ', 'O₂ ' || oxygen_percent || ' %', 'LEL ' || lel_percent || ' %', 'H₂S ' || h2s_ppm || ' ppm', 'CO ' || co_ppm || ' ppm'
    ), null, false, 'PERMIT', permit_id
  from test where result = 'FAIL' and not exists (
    select from test newer
    where newer.tested_at > test.tested_at and newer.permit_type = test.permit_type and (
      newer.permit_id = test.permit_id
      or (newer.project_id <> test.project_id) is not true and private.is_same_place(newer.place, test.place)
        and (test.has_h2s and newer.h2s_ppm is null or test.has_co and newer.co_ppm is null) is not true
    )
  )
$function$;

create or replace function private.known_places_of_changes (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, coalesce(start_date, created_at), nullif(area, ''), null::private.place, project_id, null::uuid, null::uuid[], null::uuid,
    null::text[], null, title, null, false, 'MOC', id
  from safety_moc change
  where organization_id = p_organization and private.is_made(change)
    and (change_type <> 'PERMANENT' or implemented_before_approval) and risk_after is distinct from 'LOW'
$function$;

create or replace function private.known_places_of_crews (
  p_organization uuid,
  p_since        timestamp with time zone
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with recent as materialized (
    -- Of what was renewed its renewal tells.
    select permit, private.place_of(private.words(area)) as place from safety_permits permit
    where organization_id = p_organization and (suspended_reason is not null or handback is not null) and status <> 'EXTENDED'
      and (valid_to > p_since or private.holds_area(permit))
  ), done as materialized (
    -- General work may be anything: it ends nothing.
    select (permit).permit_type, (permit).project_id, (permit).effective_start, place
    from recent where (permit).handback ->> 'proposedReason' = 'WORK_COMPLETED' and (permit).permit_type <> 'GENERAL'
  )
  select
    rank, since, (permit).area, place, (permit).project_id, (permit).zone_id, case when types is null then array(
      select plan_id from safety_permit_isolations where permit_id = (permit).id
    ) end, null::uuid, types, null, typed, null, false, 'PERMIT', (permit).id
  from (
    -- A person stopped it. How the air is, tests tell, and whether a plan is approved, the gate.
    select permit, place, 1 as rank, since, null::text[] as types, said as typed
    from recent cross join lateral (
      select max(at) as since, coalesce(reason, trigger) as said from private.stops_by_people(permit) stop where not exists (
        -- With the permit for cold work above it, which tells why.
        select from safety_permit_transitions above
        where above.permit_id in (select private.origins_of((permit).parent_permit_id)) and above.at = stop.at
          and above.to_status = 'SUSPENDED'
      )
      group by said
    ) own
    where (permit).suspended_reason is not null
      and said !~ '^((MS|RA)_NOT_APPROVED · |GAS_TEST_FAILED( · (O₂|LEL|H₂S|CO) [\d.]+ (%|ppm))+$)'
    union all
    select permit, place, 1, (permit).handed_back_at, null, concat_ws(' · ', said, nullif((permit).closure_note, said))
    from recent cross join lateral (
      select max(reason) as said from safety_permit_transitions
      where permit_id = (permit).id and to_status = 'HANDED_BACK'
    ) note
    where 'UNSAFE_CONDITION' in ((permit).handback ->> 'proposedReason', (permit).closure_reason)
    union all
    select
      permit, place, case
        when ((permit).handback ->> 'workStatus', (permit).handback ->> 'proposedReason') = ('COMPLETED', 'WORK_COMPLETED') then 8
        else 5
      end, (permit).handed_back_at, array[(permit).permit_type, 'GENERAL'], (permit).handback ->> 'outstandingActions'
    from recent where (permit).handback ->> 'outstandingActions' is not null
  ) left_behind
  where since > p_since and not exists (
    select from done
    where done.permit_type = (permit).permit_type and effective_start > since
      and (done.project_id <> (permit).project_id) is not true and private.is_same_place(done.place, left_behind.place)
  )
$function$;

create or replace function private.known_places_of_defects (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with defect as (
    select
      finding, asset, concat_ws(' · ', sign || finding.description, finding.notes) as typed,
      concat_ws(' · ', sign || item.name_ar, finding.notes) as typed_ar
    from safety_findings finding join safety_equipment asset on asset.id = equipment_id
    left join safety_inspection_template_items item on item.id = template_item_id
    -- The checklist says what should be; the sign says that it is not.
    cross join lateral (select case when item.id is null then '' else '✗ ' end as sign) judged
    where finding.organization_id = p_organization and finding.status = 'OPEN'
  )
  -- It has to be repaired, and may be used until then. Where the inspector has not judged it, its checklist does.
  select
    6, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code), null::private.place, null::uuid, null::uuid,
    null::uuid[], (asset).id, '{}'::text[], null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
  from defect where (finding).defect_category = 'B'
    or (finding).defect_category is null and (finding).impact in ('CORRECTIVE_ACTION_REQUIRED', 'PERMIT_BLOCKING')
  union all
  -- Nobody may use such a scaffold, and it still stands there. One of its defects says so: five would hide all else.
  (select distinct on ((asset).id)
    3, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code),
    private.place_of(private.words((asset).department_area)), (asset).project_id, null, null, null,
    '{WORK_AT_HEIGHT}', null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
  from defect join safety_asset_types type on type.id = (asset).asset_type_id
  where code in ('SCAFFOLD', 'MOBILE_TOWER') and (asset).lifecycle_status <> 'RETIRED' and (asset).deleted_at is null
    and private.forbids_use(finding, (select private.today(p_organization)))
  order by (asset).id, (finding).created_at desc, (finding).id)
$function$;

create or replace function private.known_places_of_incidents (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, occurred_at, location, null::private.place, project_id, null::uuid, null::uuid[], null::uuid, null::text[], classification,
    description, null,
    private.is_recordable(classification) or classification = 'FIRST_AID'
      or exists (select from safety_incident_injuries where incident_id = incident.id),
    'INCIDENT', id
  from safety_incidents incident
  where organization_id = p_organization and (classification <> 'OCCUPATIONAL_ILLNESS' or is_hipo) and (
    status <> 'CLOSED' and occurred_at > now() - interval '3 days'
    or is_hipo and exists (
      select from safety_corrective_actions action where source_id = incident.id and action.status in ('OPEN', 'IN_PROGRESS')
    )
  )
$function$;

create or replace function private.known_places_of_locks (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, handed_back_at, permit.area, null::private.place, project_id, null::uuid, array_agg(plan.id), null::uuid, '{}'::text[], null,
    concat_ws(' · ', coalesce(handback ->> 'outstandingActions', handback ->> 'equipmentState'), handback ->> 'isolationHandling'),
    null, false, 'PERMIT', permit.id
  from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
  join safety_permits permit on permit.id = permit_id
  where plan.organization_id = p_organization and plan.status <> 'RELEASED'
    and (handback ->> 'workStatus' = 'STOPPED' or handback ->> 'outstandingActions' is not null)
  group by permit.id
$function$;

create or replace function private.known_places_of_observations (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with seen as materialized (
    -- Apart, so that each text is looked through once.
    select
      observation.*, coalesce(location, chosen.area) as area, is_grave, observation_type = 'UNSAFE_ACT' as is_act,
      private.place_of(private.words(coalesce(location, chosen.area, observation.description))) as place
    from safety_observations observation
    left join safety_corrective_actions action on action.id = corrective_action_id
    left join safety_permits chosen on chosen.id = permit_id
    cross join lateral (select severity in ('HIGH', 'CRITICAL') or stop_work and permit_id is null as is_grave) judged
    where observation.organization_id = p_organization and observation.status <> 'CLOSED'
      and observation_type <> 'GOOD_PRACTICE' and (is_grave or severity = 'MEDIUM')
      and (action.status in ('DONE', 'VERIFIED')) is not true
  )
  select
    case when severity = 'CRITICAL' then 2 when is_grave then 3 else rank end, observation.created_at,
    observation.area, observation.place, observation.project_id, null::uuid, null::uuid[], null::uuid, types, null,
    observation.description, null, false, 'OBSERVATION', observation.id
  from seen observation
  cross join lateral (
    select case when category = 'OTHER' and is_act then 7 else 4 end as rank, case
      -- It may be a hole in the floor.
      when is_grave or category = 'OTHER' or category = 'WORK_AT_HEIGHT' and not is_act then null
      when category = 'SCAFFOLDING' then '{WORK_AT_HEIGHT}'
      when category in ('FIRE', 'CHEMICALS') then array[category, 'HOT_WORK']
      when category = 'ELECTRICAL' then '{ELECTRICAL, ISOLATION}'
      when category in ('EXCAVATION', 'TRAFFIC') then array[category, 'GENERAL']
      -- Of the others some are called as the work is.
      else array[category]
    end as types
    union all
    -- General work may include any other.
    select 7, '{GENERAL}' where not is_grave and not is_act and category not in ('OTHER', 'WORK_AT_HEIGHT')
  ) concerned
$function$;

create or replace function private.known_places_of_refusals (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, decided_at, area, null::private.place, project_id, zone_id, null::uuid[], null::uuid, array[permit_type], 'REJECTED', note, null,
    false, 'PERMIT', permit.id
  from safety_permits permit join safety_permit_route refused on permit_id = permit.id
  where organization_id = p_organization and valid_to > now() - interval '7 days' and decision = 'REJECTED'
    and decided_at > now() - interval '7 days' and (approved_at >= decided_at) is not true
$function$;

create or replace function private.known_places_of_worker_reports (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    case risk when 'CRITICAL' then 2 when 'MEDIUM' then 7 else 3 end, action.created_at, location,
    private.place_of(private.words(coalesce(location, report.description))), action.project_id, null::uuid, null::uuid[],
    null::uuid, null::text[], null, title, null, false, 'CORRECTIVE_ACTION', action.id
  from safety_corrective_actions action join safety_worker_reports report on report.id = source_id
  where action.organization_id = p_organization and report_type not in ('SUGGESTION', 'FEEDBACK')
    and risk is distinct from 'LOW' and (stop_permit_id is null or stop_decision = 'CONTINUE') and (
      action.status in ('OPEN', 'IN_PROGRESS')
      -- Nobody does it, nor anything else, and no other record tells of the danger.
      or action.status = 'CANCELLED' and report.status <> 'CLOSED' and report.outcome is null and not exists (
        select from safety_corrective_actions other where other.source_id = report.id and other.status <> 'CANCELLED'
      )
    )
$function$;

create or replace function private.known_to (
  p_organization uuid,
  p_readers      private.place_reader[]
)
  returns table (
    id     uuid,
    count  integer,
    places jsonb
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  with known as materialized (
    select
      *, case when plans <> '{}' then private.lock_points(plans) end as points,
      -- Two tanks may have the same bad air, and two machines the same defect.
      case when kind = 'GAS_TEST_FAILED' or record_type = 'EQUIPMENT' then area end as own_area
    from private.known_places(p_organization)
  ), met as (
    -- The same words are read once.
    select distinct on (reader.id, coalesce(typed, record_id::text), own_area) reader.id as reader_id, known.*
    from unnest(p_readers) reader join known on (
      (known.project_id <> reader.project_id) is not true and (
        (
          known.types is null or reader.permit_type = any (known.types)
          -- Energy is also isolated for other work.
          or 'ISOLATION' = any (known.types) and reader.plans <> '{}'
        ) and (
          known.zone_id = reader.zone_id
          -- "Inside" alone names no place.
          or (known.zone_id <> reader.zone_id) is not true and case
            -- Where no place was filled in, somebody's words may name the reader's.
            when known.area is null then (reader.place).numbers <@ (known.place).numbers and (reader.place).words <@ (known.place).words
            else private.may_lie_in(known.place, reader.place)
          end
            and '{}' not in ((known.place).words, (reader.place).words)
        )
        or known.points && reader.points
      )
      or known.plans && reader.plans or known.machine_id = any (reader.machines) or known.record_id = any (reader.shifts)
    )
    where (record_id = any (told)) is not true and (kind in ('GAS_TEST_FAILED', 'REJECTED') and record_id = reader.id) is not true
    order by reader.id, coalesce(typed, record_id::text), own_area, rank, since desc
  ), ranked as materialized (
    select
      *, row_number() over (partition by reader_id order by rank, since desc) as nth, count(*) over (partition by reader_id) as total
    from met
    -- What is left to do under locks stands with them.
    where (rank in (5, 8) and (reader_id, record_id) in (select reader_id, record_id from met where rank = 3)) is not true
  ), openable as materialized (
    select record.id
    from (select record_type, array_agg(record_id) as ids from ranked where nth <= 5 group by record_type) shown
    cross join lateral private.visible_records(record_type, ids) record
  )
  select reader_id, max(total)::int, jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
    'area', area, 'since', since, 'kind', kind, 'recordType', record_type, 'id', openable.id,
    'typed', case when not is_private or openable.id is not null then typed end, 'typedAr', typed_ar,
    'isPrivate', nullif(is_private, false), 'isMinor', nullif(rank > 5, false)
  )) order by nth)
  from ranked left join openable on openable.id = record_id
  where nth <= 5
  group by reader_id;
end
$function$;

revoke all on function "private"."known_places_of_air"(uuid, timestamp with time zone) from public;

revoke all on function "private"."known_places_of_changes"(uuid) from public;

revoke all on function "private"."known_places_of_crews"(uuid, timestamp with time zone) from public;

revoke all on function "private"."known_places_of_defects"(uuid) from public;

revoke all on function "private"."known_places_of_incidents"(uuid) from public;

revoke all on function "private"."known_places_of_locks"(uuid) from public;

revoke all on function "private"."known_places_of_observations"(uuid) from public;

revoke all on function "private"."known_places_of_refusals"(uuid) from public;

revoke all on function "private"."known_places_of_worker_reports"(uuid) from public;
