-- Who was found safe, who is missing and who had left, while an emergency lasts. Only ever added to: the latest mark holds,
-- and those before it tell who said what.
create table safety_roll_call_marks (
  id bigint generated always as identity primary key,
  emergency_id uuid not null references safety_emergency_reports,
  person_id uuid not null references safety_time_people,
  status text not null check (status in ('SAFE', 'MISSING', 'NOT_ON_SITE')),
  marked_by uuid not null references users,
  marked_at timestamptz not null default now()
);
create index on safety_roll_call_marks (emergency_id, person_id, id desc);
create index on safety_roll_call_marks (person_id);
create index on safety_roll_call_marks (marked_by);
alter table safety_roll_call_marks enable row level security;

-- Everybody on the attendance of today, and of the day on which it began, each once, where they clocked in last: whoever
-- nobody has found yet stays on the list after midnight. One fire is often reported twice, and people are marked under either:
-- a mark counts for each emergency that lasts. Whoever was safe before this one began has to be found again; whoever was
-- missing still is. Behind a name that several have stands what tells them apart.
create function private.roll_call(p_emergency safety_emergency_reports)
returns table (person_id uuid, person_key text, name text, site text, left_at timestamptz, status text)
language sql stable security definer set search_path = public, pg_temp as $$
  with present as (
    select
      person_key, (array_agg(site order by is_on_site desc, coalesce(last_out, first_in) desc))[1] as site,
      case when not bool_or(is_on_site) then max(last_out) end as left_at
    from private.time_zone(p_emergency.organization_id) zone
    cross join unnest(array[p_emergency.created_at, now()]) moment
    cross join private.attendance_on(p_emergency.organization_id, (moment at time zone zone)::date, moment)
    where p_emergency.status <> 'RESOLVED'
    group by person_key
  ), last_mark as (
    select distinct on (person_id) person_id, mark.status, marked_at
    from safety_roll_call_marks mark join safety_emergency_reports marked on marked.id = emergency_id
    where marked.organization_id = p_emergency.organization_id
      and coalesce(marked.resolved_at, 'infinity') > p_emergency.created_at
      and marked_at < coalesce(p_emergency.resolved_at, 'infinity')
    order by person_id, marked_at desc, mark.id desc
  ), mark as (
    select person_id, status from last_mark where status = 'MISSING' or marked_at >= p_emergency.created_at
  )
  select
    person.id, person_key, case when count(*) over (partition by private.words(person.name)) = 1 then person.name
      else concat_ws(' · ', person.name, worker_code, job_title, employer_name) end,
    coalesce(present.site, person.site), present.left_at, mark.status
  from safety_time_people person left join present using (person_key) left join mark on person_id = person.id
  where organization_id = p_emergency.organization_id and (present.person_key is not null or mark.person_id is not null)
$$;

create function private.emergency(me private.member, p_id uuid) returns safety_emergency_reports
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_emergency safety_emergency_reports;
begin
  select * into v_emergency from safety_emergency_reports where id = p_id and organization_id = me.organization_id;
  if not found then
    raise exception 'EMERGENCY NOT FOUND';
  end if;
  return v_emergency;
end
$$;

-- Work at which people may be who never clocked in. Half a day after its time it was only forgotten. Where its area was handed back
-- before the emergency, only whoever looks out for fire is still there. Most whom the form names are in the crew, too.
create function private.works_at(p_emergency safety_emergency_reports) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', permit.id, 'permit', permit_number, 'place', private.whereabouts(permit), 'people', array(
        with crew as (
          select full_name, worker_code, job_title, employer_name from safety_permit_workers join safety_workers on id = worker_id
          where permit_id = permit.id and watched_until is null
        )
        select case when count(*) over (partition by private.words(full_name)) = 1 then full_name
          else concat_ws(', ', full_name, worker_code, job_title, employer_name) end
        from crew
        union all
        select distinct name from unnest(array[details ->> 'fireWatchName'] || case when watched_until is null then array[
          performer_name, details ->> 'hotWorkPerformer', details ->> 'standbyName', details ->> 'operatorName'
        ] end) name
        where name ~ '\S' and not exists (select from crew where private.words(full_name) = private.words(name))
        order by 1
      ), 'air', (
        select json_build_object('isBad', result = 'FAIL', 'testedAt', tested_at, 'readings', array_remove(array[
          'O₂ ' || oxygen_percent || ' %', 'LEL ' || lel_percent || ' %', 'H₂S ' || h2s_ppm || ' ppm', 'CO ' || co_ppm || ' ppm'
        ], null))
        from safety_permit_gas_tests where permit_id = permit.id and result <> 'RECORDED' order by tested_at desc limit 1
      ), 'rescue', nullif(jsonb_strip_nulls(jsonb_build_object(
        'plan', private.typed(details ->> 'emergencyPlan'), 'equipment', private.typed(details ->> 'rescueEquipment'),
        'contact', private.typed(details ->> 'rescueContactName'), 'phone', private.typed(details ->> 'rescueContactPhone')
      )), '{}')
    ) order by permit_number), '[]')
    from safety_permits permit
    cross join lateral (select private.fire_watch_until(permit, p_emergency.created_at) as watched_until) watch
    where organization_id = p_emergency.organization_id and (watched_until is not null or private.holds_area(permit))
      and least(valid_to, max_active_until) > p_emergency.created_at - interval '12 hours'
  );
end
$$;

-- The order does not depend on the marks: nobody's line may move from under the finger that marks it.
create function get_norva_site_safety_rollcall(p_emergency_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_emergency safety_emergency_reports := private.emergency(me, p_emergency_id);
begin
  return (
    select json_build_object(
      -- Whoever came later is not on the list.
      'readAt', (select attendance_until from safety_time_links where organization_id = me.organization_id),
      'works', private.works_at(v_emergency),
      'plans', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'title', title, 'project', (select name from safety_projects where id = project_id),
          'assemblyPoints', assembly_points, 'contacts', contacts
        ) order by lower(title), id), '[]')
        from safety_emergency_plans
        where organization_id = me.organization_id and status = 'ACTIVE'
      ),
      'counts', json_build_object(
        'safe', count(*) filter (where status = 'SAFE'),
        'missing', count(*) filter (where status = 'MISSING'),
        'notOnSite', count(*) filter (where status = 'NOT_ON_SITE')
      ),
      'people', coalesce(json_agg(json_build_object(
        'personKey', person_key, 'name', name, 'site', site, 'leftAt', left_at, 'status', status
      ) order by site, name, person_key), '[]')
    )
    from private.roll_call(v_emergency)
  );
end
$$;

-- Whoever stands at the assembly point may mark people, whatever their role. A phone without a network sends a mark again and
-- again: `p_seconds_ago` is when it was made, and what somebody has said since holds.
create function mark_norva_site_safety_rollcall(
  p_emergency_id uuid, p_person_key text, p_status text, p_seconds_ago int default 0
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_emergency safety_emergency_reports;
  v_marked_at timestamptz;
  v_person record;
  v_status text;
begin
  -- Whoever closes it at this moment ends the roll call, or reads this mark first.
  perform from safety_emergency_reports
  where id = p_emergency_id and organization_id = me.organization_id for share;
  v_emergency := private.emergency(me, p_emergency_id);
  v_marked_at := greatest(v_emergency.created_at, now() - greatest(p_seconds_ago, 0) * interval '1 second');
  if (p_status in ('SAFE', 'MISSING', 'NOT_ON_SITE')) is not true then
    raise exception 'INVALID STATUS';
  elsif v_marked_at >= v_emergency.resolved_at then
    raise exception 'THE EMERGENCY IS NOT OPEN';
  end if;
  -- Whoever closed it did not know of this mark: it is judged as if it had arrived at its time.
  v_emergency.status := 'OPEN';
  -- Of two who report somebody missing at once, one alerts.
  perform from safety_time_people
  where organization_id = me.organization_id and person_key = p_person_key for update;
  select * into v_person from private.roll_call(v_emergency) where person_key = p_person_key;
  if not found then
    raise exception 'PERSON NOT IN TODAY''S ATTENDANCE';
  end if;
  -- Also what is known already: an earlier mark may still be on its way.
  insert into safety_roll_call_marks (emergency_id, person_id, status, marked_by, marked_at)
  values (p_emergency_id, v_person.person_id, p_status, me.id, v_marked_at);
  select status into v_status from private.roll_call(v_emergency) where person_key = p_person_key;
  if v_status is not distinct from v_person.status then
    return json_build_object('success', true);
  elsif v_status = 'MISSING' then
    perform private.notify(
      person, 'ROLLCALL_MISSING', concat_ws(' · ', v_person.name, v_person.site),
      jsonb_build_object('subject', concat_ws(' · ', v_person.name, v_person.site), 'personKey', p_person_key),
      'safety_emergency_reports', p_emergency_id, 'CRITICAL'
    )
    from unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) person;
  else
    -- Nobody searches on for whoever was found, also where an emergency was over in which they were missing.
    update notifications set read_at = now()
    where type = 'ROLLCALL_MISSING' and data ->> 'personKey' = p_person_key and read_at is null
      and related_entity_id in (select id from safety_emergency_reports where organization_id = me.organization_id);
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function get_norva_site_safety_rollcall, mark_norva_site_safety_rollcall to authenticated;
