-- What people have written of a place. Whoever plans, signs or begins work there reads it, and so does whoever locks energy away
-- for it or lets it in again. It asks nothing of them, and stops nothing.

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

-- What a crew has left behind, until such work was completed there by another that could read it.
create function private.known_places_of_crews(p_organization uuid, p_since timestamptz) returns setof private.known_place
language sql stable as $$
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
$$;

-- Unfinished work under locks, until they are released. It matters to those locks, wherever somebody works.
create function private.known_places_of_locks(p_organization uuid) returns setof private.known_place
language sql stable as $$
  select
    3, handed_back_at, permit.area, null::private.place, project_id, null::uuid, array_agg(plan.id), null::uuid, '{}'::text[], null,
    concat_ws(' · ', coalesce(handback ->> 'outstandingActions', handback ->> 'equipmentState'), handback ->> 'isolationHandling'),
    null, false, 'PERMIT', permit.id
  from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
  join safety_permits permit on permit.id = permit_id
  where plan.organization_id = p_organization and plan.status <> 'RELEASED'
    and (handback ->> 'workStatus' = 'STOPPED' or handback ->> 'outstandingActions' is not null)
  group by permit.id
$$;

-- Bad air, until it was measured anew for such work: outside a tank it says nothing of the air inside. Nor does a test of
-- oxygen say anything of H₂S.
create function private.known_places_of_air(p_organization uuid, p_since timestamptz) returns setof private.known_place
language sql stable as $$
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
$$;

-- Why such work was refused there, for a week or until it is approved after all.
create function private.known_places_of_refusals(p_organization uuid) returns setof private.known_place
language sql stable as $$
  select
    3, decided_at, area, null::private.place, project_id, zone_id, null::uuid[], null::uuid, array[permit_type], 'REJECTED', note, null,
    false, 'PERMIT', permit.id
  from safety_permits permit join safety_permit_route refused on permit_id = permit.id
  where organization_id = p_organization and valid_to > now() - interval '7 days' and decision = 'REJECTED'
    and decided_at > now() - interval '7 days' and (approved_at >= decided_at) is not true
$$;

-- Why approved work was cancelled, for three days: whoever finds a place dangerous before the work has begun has no other button.
create function private.known_places_of_cancellations(p_organization uuid) returns setof private.known_place
language sql stable as $$
  select
    7, closed_at, area, null::private.place, project_id, zone_id, null::uuid[], null::uuid, array[permit_type], null, closure_note, null,
    false, 'PERMIT', id
  from safety_permits
  where organization_id = p_organization and status = 'CANCELLED' and approved_at is not null and closed_at > now() - interval '3 days'
$$;

-- All that is known of an organisation's places now. Each source is a function beside its records, which says when it ends. None
-- has a search path of its own, so that all become one query.
create function private.known_places(p_organization uuid) returns setof private.known_place
language plpgsql stable security definer set search_path = public, pg_temp as $$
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
    union all select * from private.known_places_of_cancellations(p_organization)
    union all select * from private.known_places_of_observations(p_organization)
    union all select * from private.known_places_of_worker_reports(p_organization)
    union all select * from private.known_places_of_incidents(p_organization)
    union all select * from private.known_places_of_changes(p_organization)
    union all select * from private.known_places_of_defects(p_organization)
  ) known;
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
    select
      *, case when plans <> '{}' then private.lock_points(plans) end as points,
      -- Two tanks may have the same bad air, two machines the same defect, and two edges the same line of a checklist.
      case
        when kind = 'GAS_TEST_FAILED' or record_type = 'EQUIPMENT' then area
        when starts_with(typed, '✗') then array_to_string((place).words, ' ')
      end as own_area
    from private.known_places(p_organization)
  ), met as (
    -- The same words are read once.
    select distinct on (reader.id, coalesce(typed, record_id::text), own_area) reader.id as reader_id, known.*
    from unnest(p_readers) reader join known on (
      (known.project_id <> reader.project_id) is not true and (
        (
          known.types is null or reader.permit_type = any (known.types)
          -- No permit above it tells whoever works alone.
          or reader.permit_type = 'LONE_WORK' and 'GENERAL' = any (known.types)
          -- Energy is also isolated for other work.
          or 'ISOLATION' = any (known.types) and reader.plans <> '{}'
        ) and (
          known.zone_id = reader.zone_id
          -- "Inside" alone names no place.
          or (known.zone_id <> reader.zone_id) is not true and case
            -- Where no place was filled in, somebody's words may name the reader's. There "a" is an article, but not in "Tank 5 A", nor
            -- where they say "area A" as the reader's place does.
            when known.area is null then (reader.place).numbers <@ (known.place).numbers and (reader.place).words <@ (known.place).words
              and ('a' <> all ((reader.place).words) or (reader.place).numbers <> '{}' or array_to_string((known.place).words, ' ')
                ~ (substring(array_to_string((reader.place).words, ' ') from '\w+ a\M') || '\M'))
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
      *, row_number() over (partition by reader_id order by case when is_told then 5 else rank end, since desc) as nth,
      count(*) over (partition by reader_id) as total
    from (
      -- Of several scaffolds that nobody may use, and of several places with one fault, the others come after what people have seen.
      select *, rank < 5 and (record_type = 'EQUIPMENT' or starts_with(typed, '✗')) and row_number() over (
        partition by reader_id, rank, record_type, case when record_type <> 'EQUIPMENT' then typed end order by since desc
      ) > 1 as is_told
      from met
    ) told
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
      -- Whoever asks for such work reads why it was refused or cancelled.
      and kind is distinct from 'REJECTED' and rank <> 7
      -- What is left to do under locks stands with them.
      and (rank in (5, 8) and exists (
        select from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id = permit.id and plan.status <> 'RELEASED'
      )) is not true
  );
end
$$;
