-- What people have written of a place. Whoever plans, signs or begins work there reads it, and so does whoever locks energy away
-- for it or lets it in again. It asks nothing of them, and stops nothing.

create type private.known_place as (
  -- The gravest have the lowest. From 6 on nothing is known to be dangerous.
  rank int,
  since timestamptz,
  -- Where it is, as somebody wrote it.
  area text,
  place private.place,
  project_id uuid,
  zone_id uuid,
  -- The isolations that it is about, with their lock points, and the machine.
  plans uuid[],
  points text[],
  machine_id uuid,
  -- The types of work that have to know of it there; null for any.
  types text[],
  -- What happened, where their words do not say it: an accident's classification, GAS_TEST_FAILED or REJECTED.
  kind text,
  typed text,
  typed_ar text,
  -- Whether its words are only for whoever may open the record.
  is_private boolean,
  record_type text,
  record_id uuid
);

-- Where somebody is to work, or to lock energy away.
create type private.place_reader as (
  id uuid,
  permit_type text,
  place private.place,
  project_id uuid,
  zone_id uuid,
  plans uuid[],
  points text[],
  machines uuid[],
  -- The permit itself and the one of the shift before, which have other words for the same place.
  shifts uuid[],
  -- Permits whose stop they read elsewhere.
  told uuid[]
);

-- The lock points of isolations in one spelling: "V-17" is "v17". One without a number, as "Main breaker", may be another one, and so
-- may a number alone.
create function private.lock_points(p_plans uuid[]) returns text[]
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return array(
    select distinct private.words(point ->> 'tag') from safety_isolation_plans, jsonb_array_elements(points) point
    where id = any (p_plans) and point ->> 'tag' ~ '\d' and point ->> 'tag' ~ '[[:alpha:]]'
  );
end
$$;

-- All that is known of an organisation's places now. Each source is a `select` that says when it ends.
create function private.known_places(p_organization uuid) returns setof private.known_place
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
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
  with recent as materialized (
    -- Of what was renewed its renewal tells.
    select permit, private.place_of(private.words(area)) as place from safety_permits permit
    where organization_id = p_organization and (suspended_reason is not null or handback is not null) and status <> 'EXTENDED'
      and (valid_to > v_since or private.holds_area(permit))
  ), done as materialized (
    -- General work may be anything: it ends nothing.
    select (permit).permit_type, (permit).project_id, (permit).effective_start, place
    from recent where (permit).handback ->> 'proposedReason' = 'WORK_COMPLETED' and (permit).permit_type <> 'GENERAL'
  ), test as materialized (
    select
      test.*, permit_type, project_id, zone_id, area, private.place_of(private.words(area)) as place,
      h2s_ppm > (limits #>> '{h2s,value}')::numeric as has_h2s, co_ppm > (limits #>> '{co,value}')::numeric as has_co
    from safety_permit_gas_tests test join safety_permits permit on permit.id = permit_id
    where test.organization_id = p_organization and tested_at > v_since and made_under is null
      and result <> 'RECORDED'
  ), defect as (
    select
      finding, asset, concat_ws(' · ', sign || finding.description, finding.notes) as typed,
      concat_ws(' · ', sign || item.name_ar, finding.notes) as typed_ar
    from safety_findings finding join safety_equipment asset on asset.id = equipment_id
    left join safety_inspection_template_items item on item.id = template_item_id
    -- The checklist says what should be; the sign says that it is not.
    cross join lateral (select case when item.id is null then '' else '✗ ' end as sign) judged
    where finding.organization_id = p_organization and finding.status = 'OPEN'
  ), seen as materialized (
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
  ), known as (
    -- What a crew has left behind, until such work was completed there by another that could read it.
    select
      rank, since, (permit).area, place, (permit).project_id, (permit).zone_id, case when types is null then array(
        select plan_id from safety_permit_isolations where permit_id = (permit).id
      ) end as plans, null::uuid as machine_id, types, null as kind, typed, null as typed_ar, false as is_private,
      'PERMIT' as record_type, (permit).id as record_id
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
    where since > v_since and not exists (
      select from done
      where done.permit_type = (permit).permit_type and effective_start > since
        and (done.project_id <> (permit).project_id) is not true and private.is_same_place(done.place, left_behind.place)
    )
    union all
    -- Unfinished work under locks, until they are released. It matters to those locks, wherever somebody works.
    select
      3, handed_back_at, permit.area, null, project_id, null, array_agg(plan.id), null, '{}', null, concat_ws(
        ' · ', coalesce(handback ->> 'outstandingActions', handback ->> 'equipmentState'), handback ->> 'isolationHandling'
      ), null, false, 'PERMIT', permit.id
    from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
    join safety_permits permit on permit.id = permit_id
    where plan.organization_id = p_organization and plan.status <> 'RELEASED'
      and (handback ->> 'workStatus' = 'STOPPED' or handback ->> 'outstandingActions' is not null)
    group by permit.id
    union all
    -- Bad air, until it was measured anew for such work: outside a tank it says nothing of the air inside. Nor does a test of
    -- oxygen say anything of H₂S.
    select
      1, tested_at, area, place, project_id, zone_id, null, null, null, 'GAS_TEST_FAILED', concat_ws(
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
    union all
    -- Why such work was refused there, for a week or until it is approved after all.
    select
      3, decided_at, area, null, project_id, zone_id, null, null, array[permit_type], 'REJECTED', note, null, false, 'PERMIT', permit.id
    from safety_permits permit join safety_permit_route refused on permit_id = permit.id
    where organization_id = p_organization and valid_to > now() - interval '7 days' and decision = 'REJECTED'
      and decided_at > now() - interval '7 days' and (approved_at >= decided_at) is not true
    union all
    -- What somebody has seen, until it is closed or its action is done. What is not grave matters to the work that it is about.
    select
      case when severity = 'CRITICAL' then 2 when is_grave then 3 else rank end, observation.created_at,
      observation.area, observation.place, observation.project_id, null, null, null, types, null, observation.description, null,
      false, 'OBSERVATION', observation.id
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
    union all
    -- What has to be done about a danger that a worker has reported, until it is: the worker's own words may name somebody. Of work that
    -- was stopped for it the permit tells, which knows when that is over.
    select
      case risk when 'CRITICAL' then 2 when 'MEDIUM' then 7 else 3 end, action.created_at, location,
      private.place_of(private.words(coalesce(location, report.description))), action.project_id, null, null, null, null, null,
      title, null, false, 'CORRECTIVE_ACTION', action.id
    from safety_corrective_actions action join safety_worker_reports report on report.id = source_id
    where action.organization_id = p_organization and report_type not in ('SUGGESTION', 'FEEDBACK')
      and risk is distinct from 'LOW' and (stop_permit_id is null or stop_decision = 'CONTINUE') and (
        action.status in ('OPEN', 'IN_PROGRESS')
        -- Nobody does it, nor anything else, and no other record tells of the danger.
        or action.status = 'CANCELLED' and report.status <> 'CLOSED' and report.outcome is null and not exists (
          select from safety_corrective_actions other where other.source_id = report.id and other.status <> 'CANCELLED'
        )
      )
    union all
    -- Nobody closes a near miss soon. One that could have killed is known until what has to be done about it is.
    select
      3, occurred_at, location, null, project_id, null, null, null, null, classification, description, null,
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
    union all
    -- What is bridged or taken out for a while, or was before anybody had approved it.
    select
      3, coalesce(start_date, created_at), nullif(area, ''), null, project_id, null, null, null, null, null, title, null, false, 'MOC', id
    from safety_moc change
    where organization_id = p_organization and private.is_made(change)
      and (change_type <> 'PERMANENT' or implemented_before_approval) and risk_after is distinct from 'LOW'
    union all
    -- It has to be repaired, and may be used until then. Where the inspector has not judged it, its checklist does.
    select
      6, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code), null, null, null, null, (asset).id, '{}', null,
      typed, typed_ar, false, 'EQUIPMENT', (asset).id
    from defect where (finding).defect_category = 'B'
      or (finding).defect_category is null and (finding).impact in ('CORRECTIVE_ACTION_REQUIRED', 'PERMIT_BLOCKING')
    union all
    -- Nobody may use such a scaffold, and it still stands there. One of its defects says so: five would hide all else.
    (select distinct on ((asset).id)
      3, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code),
      private.place_of(private.words((asset).department_area)), (asset).project_id, null::uuid, null::uuid[], null::uuid,
      '{WORK_AT_HEIGHT}'::text[], null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
    from defect join safety_asset_types type on type.id = (asset).asset_type_id
    where code in ('SCAFFOLD', 'MOBILE_TOWER') and (asset).lifecycle_status <> 'RETIRED' and (asset).deleted_at is null
      and private.forbids_use(finding, (select private.today(p_organization)))
    order by (asset).id, (finding).created_at desc, (finding).id)
  )
  select
    rank, since, area, coalesce(place, private.place_of(private.words(
      case when record_type = 'PERMIT' then area else coalesce(area, typed) end
    ))), project_id, zone_id, plans,
    case when plans <> '{}' then private.lock_points(plans) end, machine_id, types, kind, typed, typed_ar, is_private,
    record_type, record_id
  from known;
end
$$;

-- What each of these readers has to know: the five gravest, and how many there are.
create function private.known_to(p_organization uuid, p_readers private.place_reader[])
returns table (id uuid, count int, places jsonb)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with known as materialized (
    -- Two tanks may have the same bad air, and two machines the same defect.
    select *, case when kind = 'GAS_TEST_FAILED' or record_type = 'EQUIPMENT' then area end as own_area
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
$$;

-- What whoever lets the work of a permit go on has to know of its place: what may be dangerous, and, further down, all else.
create function private.place_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  select known.id, 'KNOWN_PLACES', jsonb_build_object(
    'isMinor', is_minor, 'places', part.places,
    -- Those that are not shown come after the last.
    'count', case when last < jsonb_array_length(known.places) then last else known.count end - first + 1
  )
  from private.known_to(p_organization, array(
    select (
      id, permit_type, private.place_of(private.words(area)), project_id, zone_id, plans, private.lock_points(plans),
      array(select equipment_id from safety_permit_assets where permit_id = permit.id), array[id, renewed_from_id],
      case status when 'SUSPENDED' then array[id, parent_permit_id] else '{}' end
    )::private.place_reader
    from safety_permits permit cross join lateral (
      select array(select plan_id from safety_permit_isolations where permit_id = permit.id) as plans
    ) locked
    where id = any (p_permits)
  )) known cross join lateral (
    select place -> 'isMinor' as is_minor, jsonb_agg(place order by nth) as places, min(nth) as first, max(nth) as last
    from jsonb_array_elements(known.places) with ordinality one (place, nth) group by 1
  ) part
$$;

-- What crews have left behind. All else has a heading of its own there.
create function private.site_now_of_known_places(me private.member, p_project uuid) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('knownPlaces', coalesce(jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
      'id', known.record_id, 'area', known.area, 'since', since, 'kind', kind, 'typed', typed
    )) order by rank, since desc), '[]'))
    from private.known_places(me.organization_id) known join safety_permits permit on permit.id = record_id
    where (p_project is null or coalesce(known.project_id, p_project) = p_project) and permit.status <> 'SUSPENDED'
      and kind is distinct from 'REJECTED'
      -- What is left to do under locks stands with them.
      and (rank in (5, 8) and exists (
        select from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id = permit.id and plan.status <> 'RELEASED'
      )) is not true
  );
end
$$;
