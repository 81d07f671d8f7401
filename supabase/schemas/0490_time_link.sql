-- The link to NORVA Time, where people clock in and out: its key, its sites, its people and when they were there. The
-- serverless function `sync-norva-time` reads it; what it hands over here may come again and again.

create table safety_time_links (
  organization_id uuid primary key references organizations,
  -- Forgotten when the link is disconnected.
  sealed_key bytea,
  key_hint text,
  -- None means the address that the project's settings name.
  base_url text,
  last_synced_at timestamptz,
  last_summary jsonb not null default '{}',
  -- Whoever came later is not known here.
  attendance_until timestamptz,
  -- When attendance is read again by itself.
  next_reading_at timestamptz not null default now()
);

-- To which project the hours of a site there belong.
create table safety_time_sites (
  organization_id uuid not null references organizations,
  time_site_name text not null,
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  primary key (organization_id, time_site_name)
);
create index on safety_time_sites (project_id);
create index on safety_time_sites (site_id);

-- Everybody who is known there, as last read.
create table safety_time_people (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  person_key text not null,
  name text not null,
  worker_type text not null check (worker_type in ('EMPLOYEE', 'SITE_WORKER')),
  worker_code text,
  job_title text,
  employer_name text,
  site text,
  -- Whether they are among the people there, and not only in old attendance.
  is_listed boolean not null default false,
  -- Who it is in the register; nobody while two could be meant. Of those who are listed, each is another worker.
  worker_id uuid references safety_workers,
  unique (organization_id, person_key)
);
create index on safety_time_people (worker_id);
create index on safety_time_people (organization_id, lower(worker_code));

-- From one clock-in to its clock-out.
create table safety_time_attendance (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  clocking_key text not null,
  person_id uuid not null references safety_time_people,
  site text,
  clocked_in_at timestamptz not null,
  clocked_out_at timestamptz,
  unique (organization_id, clocking_key)
);
create index on safety_time_attendance (organization_id, clocked_in_at);
create index on safety_time_attendance (person_id, clocked_in_at);

alter table safety_time_links enable row level security;
alter table safety_time_sites enable row level security;
alter table safety_time_people enable row level security;
alter table safety_time_attendance enable row level security;

create function get_norva_site_safety_time_integration() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_link safety_time_links;
begin
  select * into v_link from safety_time_links where organization_id = me.organization_id;
  return json_build_object(
    'configured', v_link.sealed_key is not null,
    'enabled', v_link.sealed_key is not null,
    'keyHint', v_link.key_hint,
    'baseUrl', v_link.base_url,
    'lastSyncedAt', v_link.last_synced_at,
    'lastSummary', v_link.last_summary,
    'siteMap', (
      select coalesce(json_agg(json_build_object('timeSiteName', time_site_name, 'projectId', project_id)
        order by time_site_name), '[]')
      from safety_time_sites where organization_id = me.organization_id
    )
  );
end
$$;

create function private.time_link_manager() returns private.member
language sql stable security definer set search_path = public, pg_temp as $$
  select private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE THE NORVA TIME LINK')
$$;

-- The key goes to no other address than one of the product's own projects.
create function set_norva_site_safety_time_integration(p_api_key text, p_base_url text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.time_link_manager();
  v_key text := private.typed(p_api_key);
  v_address text := rtrim(lower(private.typed(p_base_url)), '/');
begin
  if (v_key ~ '^[!-~]+$' and length(v_key) between 10 and 500) is not true then
    raise exception 'A VALID API KEY IS REQUIRED';
  elsif v_address !~ '^https://[a-z0-9-]+\.supabase\.co$' then
    raise exception 'THE NORVA TIME ADDRESS MUST BE ITS PROJECT ADDRESS (HTTPS://<PROJECT>.SUPABASE.CO)';
  end if;
  insert into safety_time_links (organization_id, sealed_key, key_hint, base_url)
  values (me.organization_id, private.seal(v_key), right(v_key, 4), v_address)
  on conflict (organization_id) do update set
    sealed_key = excluded.sealed_key, key_hint = excluded.key_hint, base_url = excluded.base_url, next_reading_at = now();
  return json_build_object('success', true);
end
$$;

-- What was read stays.
create function disable_norva_site_safety_time_integration() returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.time_link_manager();
begin
  update safety_time_links set sealed_key = null, key_hint = null where organization_id = me.organization_id;
  return json_build_object('success', true);
end
$$;

create function map_norva_site_safety_time_site(p_time_site_name text, p_project_id uuid, p_site_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.time_link_manager();
  v_name text := private.typed(p_time_site_name);
begin
  if v_name is null then
    raise exception 'THE NORVA TIME SITE NAME IS REQUIRED';
  end if;
  perform private.check_place(me, p_project => p_project_id, p_site => p_site_id);
  insert into safety_time_sites values (me.organization_id, v_name, p_project_id, p_site_id)
  on conflict (organization_id, time_site_name) do update
  set project_id = excluded.project_id, site_id = excluded.site_id;
  return json_build_object('success', true);
end
$$;

-- Whether this member may have the link asked for this; answers for which organisation.
create function begin_norva_site_safety_time_reading(p_mode text) returns uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  if p_mode is distinct from 'sites' then
    me := private.time_link_manager();
  end if;
  if not exists (
    select from safety_time_links where organization_id = me.organization_id and sealed_key is not null
  ) then
    raise exception 'NORVA TIME IS NOT CONNECTED';
  end if;
  return me.organization_id;
end
$$;

-- What a question to the product needs. For serverless functions only: the key is never sent to a browser.
create function open_norva_site_safety_time_link(p_organization_id uuid) returns json
language sql stable security definer set search_path = public, pg_temp as $$
  select json_build_object('key', private.unseal(sealed_key), 'address', base_url)
  from safety_time_links where organization_id = p_organization_id and sealed_key is not null
$$;

-- Two readings at once would each add the same people. The link may have been disconnected since the reading began.
create function private.begin_keeping_time(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select from safety_time_links where organization_id = p_organization for update
$$;

create function private.note_time_reading(p_organization uuid, p_summary jsonb) returns void
language sql security definer set search_path = public, pg_temp as $$
  update safety_time_links set last_synced_at = now(), last_summary = last_summary || p_summary
  where organization_id = p_organization
$$;

-- The workers in the register who may be this person, and are nobody else there. After another project was linked its people
-- have new keys; somebody who had another code before is somebody else. Whoever was deactivated here is the same man by his
-- name and code, and stays inactive. A name that was corrected there is known with its code, too: here he has the old one.
create function private.workers_who_may_be(p_person safety_time_people) returns setof uuid
language sql stable security definer set search_path = public, pg_temp as $$
  select worker from (
    select private.workers_called(p_person.organization_id, p_person.name, case
      when p_person.worker_type = 'EMPLOYEE' then (select name from organizations where id = p_person.organization_id)
      else p_person.employer_name
    end)
    union
    select id from safety_workers
    where organization_id = p_person.organization_id and status = 'INACTIVE' and deleted_at is null
      and lower(worker_code) = lower(p_person.worker_code) and private.words(full_name) = private.words(p_person.name)
    union
    select worker.id from safety_time_people known join safety_workers worker on worker.id = worker_id
    where known.organization_id = p_person.organization_id and deleted_at is null
      and lower(known.worker_code) = lower(p_person.worker_code) and private.words(known.name) = private.words(p_person.name)
  ) candidate (worker)
  where not exists (
    select from safety_time_people known
    where worker_id = worker and (is_listed or lower(known.worker_code) <> lower(p_person.worker_code))
  )
$$;

-- Adds somebody who is known there to the register.
create function private.register_time_person(p_person safety_time_people) returns uuid
language sql security definer set search_path = public, pg_temp as $$
  select private.save_worker(row(null, p_person.organization_id, 'owner'), null, jsonb_build_object(
    'fullName', p_person.name,
    'jobTitle', p_person.job_title,
    'workerCode', (
      select p_person.worker_code where not exists (
        select from safety_workers
        where organization_id = p_person.organization_id and lower(worker_code) = lower(p_person.worker_code)
      )
    ),
    'employerType', case when is_own then 'OWN' else 'CONTRACTOR' end,
    'employerName', case when not is_own then p_person.employer_name end,
    'projectId', (
      select project_id from safety_time_sites
      where organization_id = p_person.organization_id and time_site_name = p_person.site
    )
  ))
  from organizations cross join lateral (
    select p_person.worker_type = 'EMPLOYEE' or private.words(p_person.employer_name) is not distinct from private.words(name)
  ) employed (is_own)
  where id = p_person.organization_id
$$;

-- Takes over all people who are known there. Each is linked to the one worker of that name, or added where there is none;
-- of several, the worker's code tells who it is.
create function keep_norva_site_safety_time_people(p_organization_id uuid, p_people jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_told safety_time_people[];
  v_person safety_time_people;
  v_updated int;
  v_linked int;
  v_created int := 0;
begin
  perform private.begin_keeping_time(p_organization_id);
  select array_agg(told) into v_told from (
    select distinct on (person_key) told
    from jsonb_populate_recordset(null::safety_time_people, p_people) told
    order by person_key
  ) each_once (told);

  -- A job that changed there since the last reading changes here, unless somebody has put it right here. A name does not: it may
  -- be another man's, who would have the certificates of the one before.
  update safety_workers worker set job_title = told.job_title
  from unnest(v_told) told
  join safety_time_people known on known.organization_id = p_organization_id and known.person_key = told.person_key
  where worker.id = known.worker_id and deleted_at is null and coalesce(worker.job_title = known.job_title, true)
    and told.job_title <> coalesce(worker.job_title, '');
  get diagnostics v_updated = row_count;

  update safety_time_people set is_listed = false where organization_id = p_organization_id and is_listed;
  insert into safety_time_people (
    organization_id, person_key, name, worker_type, worker_code, job_title, employer_name, site, is_listed
  )
  select p_organization_id, person_key, name, worker_type, worker_code, job_title, employer_name, site, true
  from unnest(v_told)
  on conflict (organization_id, person_key) do update set
    name = excluded.name, worker_type = excluded.worker_type, worker_code = excluded.worker_code,
    job_title = excluded.job_title, employer_name = excluded.employer_name, site = excluded.site, is_listed = true;
  -- Somebody has come back whose worker is another person there by now.
  update safety_time_people person set worker_id = null
  where organization_id = p_organization_id and is_listed and exists (
    select from safety_time_people other where other.worker_id = person.worker_id and other.id <> person.id and other.is_listed
  );

  with fitting as (
    select person.id as person_id, worker.id as worker_id,
      coalesce(lower(worker.worker_code) = lower(person.worker_code), false) as has_code
    from safety_time_people person
    cross join lateral private.workers_who_may_be(person) as candidate
    join safety_workers worker on worker.id = candidate
    where person.organization_id = p_organization_id and is_listed and person.worker_id is null
  ), judged as (
    select *, bool_or(has_code) over (partition by person_id) or bool_or(has_code) over (partition by worker_id) as is_coded
    from fitting
  ), pair as (
    select person_id, worker_id, count(*) over (partition by person_id) as workers,
      count(*) over (partition by worker_id) as people
    from judged where has_code or not is_coded
  )
  update safety_time_people person set worker_id = pair.worker_id from pair
  where person.id = person_id and workers = 1 and people = 1;
  get diagnostics v_linked = row_count;

  for v_person in
    select * from safety_time_people person
    where organization_id = p_organization_id and is_listed and worker_id is null
      and not exists (select from private.workers_who_may_be(person))
  loop
    update safety_time_people set worker_id = private.register_time_person(v_person) where id = v_person.id;
    v_created := v_created + 1;
  end loop;

  perform private.note_time_reading(p_organization_id, jsonb_build_object('workers', jsonb_build_object(
    'fetched', coalesce(cardinality(v_told), 0), 'created', v_created, 'linked', v_linked, 'updated', v_updated
  )));
end
$$;

-- Takes over when people were there, as it was asked for up to `p_until`, which may be the end of today. A clock-in that came
-- before is only brought up to date. An end that has not come yet is only planned.
create function keep_norva_site_safety_time_attendance(
  p_organization_id uuid, p_clockings jsonb, p_until timestamptz default now()
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.begin_keeping_time(p_organization_id);
  insert into safety_time_people (organization_id, person_key, name, worker_type)
  select p_organization_id, person_key, name, worker_type
  from jsonb_populate_recordset(null::safety_time_people, p_clockings)
  on conflict do nothing;

  insert into safety_time_attendance as known (
    organization_id, clocking_key, person_id, site, clocked_in_at, clocked_out_at
  )
  select distinct on (clocking_key)
    p_organization_id, clocking_key, person.id, clocking.site, clocked_in_at,
    case when clocked_out_at <= now() then clocked_out_at end
  from jsonb_to_recordset(p_clockings) as clocking (
    clocking_key text, person_key text, site text, clocked_in_at timestamptz, clocked_out_at timestamptz
  )
  join safety_time_people person on organization_id = p_organization_id and person.person_key = clocking.person_key
  order by clocking_key, clocked_out_at
  on conflict (organization_id, clocking_key) do update set
    person_id = excluded.person_id, site = excluded.site, clocked_in_at = excluded.clocked_in_at,
    clocked_out_at = excluded.clocked_out_at
  where (known.person_id, known.site, known.clocked_in_at, known.clocked_out_at)
    is distinct from (excluded.person_id, excluded.site, excluded.clocked_in_at, excluded.clocked_out_at);

  perform private.note_time_reading(p_organization_id, (
    select jsonb_build_object('attendance', jsonb_build_object(
      'people', count(distinct clocking_key),
      'days', count(distinct (clocked_in_at at time zone (select private.time_zone(p_organization_id)))::date)
    ))
    from jsonb_to_recordset(p_clockings) as clocking (clocking_key text, clocked_in_at timestamptz)
  ));
  update safety_time_links set attendance_until = greatest(attendance_until, least(p_until, now()))
  where organization_id = p_organization_id;
  perform private.settle_notices('ROLLCALL_OUTDATED', p_organization_id);
end
$$;

-- For how long somebody may be at work who came once. One who clocked out later, or never, forgot it.
create function private.longest_shift() returns interval
language sql immutable as $$ select interval '24 hours' $$;

-- Who was there on a day, once for each site. Whoever came before midnight and is still there is there today as well. Nobody is
-- still where they were before their latest clock-in. `p_at` is for who was there at an earlier moment.
create function private.attendance_on(p_organization uuid, p_day date, p_at timestamptz default now())
returns table (
  person_key text, name text, worker_type text, site text, project_id uuid, first_in timestamptz, last_out timestamptz,
  is_on_site boolean
)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with day as (
    select p_day::timestamp at time zone zone as begins, (p_day + 1)::timestamp at time zone zone as ends
    from private.time_zone(p_organization) zone
  ), clocking as (
    select *, clocked_out_at is null and clocked_in_at > p_at - private.longest_shift() and not exists (
      select from safety_time_attendance later
      where later.person_id = attendance.person_id and later.clocked_in_at > attendance.clocked_in_at
    ) as is_open
    from safety_time_attendance attendance cross join day
    where organization_id = p_organization and clocked_in_at >= begins - private.longest_shift() and clocked_in_at < ends
  )
  select
    person.person_key, person.name, person.worker_type, clocking.site, project_id, min(clocked_in_at), max(clocked_out_at),
    bool_or(is_open)
  from clocking join safety_time_people person on person.id = person_id
  left join safety_time_sites place on place.organization_id = p_organization and time_site_name = clocking.site
  where clocked_in_at >= begins or is_open and p_at < ends
  group by person.id, clocking.site, project_id;
end
$$;

create function list_norva_site_safety_time_attendance(p_date date, p_project_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  perform private.check_place(me, p_project => p_project_id);
  return json_build_object('people', (
    select coalesce(json_agg(json_build_object(
      'personKey', person_key, 'name', name, 'workerType', worker_type, 'site', site, 'firstIn', first_in,
      'lastOut', last_out, 'onSiteNow', is_on_site
    ) order by is_on_site desc, name, person_key, site), '[]')
    from private.attendance_on(me.organization_id, coalesce(p_date, private.today(me.organization_id)))
    where p_project_id is null or project_id = p_project_id
  ));
end
$$;

create function private.dashboard_of_time_link(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('kpis', jsonb_build_object('onSiteNow', count(distinct person_key) filter (where is_on_site)))
    from private.attendance_on(me.organization_id, private.today(me.organization_id))
  );
end
$$;

-- Has the link read soon, where there is one. A reading that still waits, because the product did not answer, makes room, and leaves
-- the reason.
create function private.read_time_later(p_organization uuid, p_mode text) returns void
language sql security definer set search_path = public, pg_temp as $$
  with message as (
    select jsonb_build_object('organization', p_organization, 'mode', p_mode) as wanted
    from safety_time_links where organization_id = p_organization and sealed_key is not null
  ), outdated as (
    delete from private.outbox using message where channel = 'TIME_LINK' and outbox.message = wanted returning last_error
  )
  insert into private.outbox (channel, message, last_error)
  select 'TIME_LINK', wanted, (select max(last_error) from outdated) from message
$$;

-- Attendance every 10 minutes, so that an alarm finds who is there.
create function private.timed_work_of_time_link(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  with due as (
    update safety_time_links set next_reading_at = now() + interval '10 minutes'
    where organization_id = p_organization and sealed_key is not null and next_reading_at <= now()
    returning organization_id
  )
  select private.read_time_later(organization_id, 'attendance') from due
$$;

-- Owner and admins are told, too, where attendance was not read for hours: a roll call would not know who came.
create function private.daily_work_of_time_link(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.read_time_later(p_organization, 'workers');
  select private.settle_notices('ROLLCALL_OUTDATED', p_organization);
  select private.notify(
    person, 'ROLLCALL_OUTDATED', coalesce(last_error, ''),
    jsonb_build_object('subject', 'NORVA Time', 'reason', last_error), 'safety_time_links', organization_id
  )
  from safety_time_links
  cross join unnest(private.people_with_role(p_organization, '{owner, admin}')) person
  left join private.outbox
    on channel = 'TIME_LINK' and message = jsonb_build_object('organization', p_organization, 'mode', 'attendance')
  where organization_id = p_organization and sealed_key is not null and isfinite(next_reading_at)
    and coalesce(attendance_until, '-infinity') < now() - interval '6 hours'
$$;

grant execute on function
  get_norva_site_safety_time_integration, set_norva_site_safety_time_integration,
  disable_norva_site_safety_time_integration, map_norva_site_safety_time_site, begin_norva_site_safety_time_reading,
  list_norva_site_safety_time_attendance
to authenticated;
grant execute on function
  open_norva_site_safety_time_link, keep_norva_site_safety_time_people, keep_norva_site_safety_time_attendance
to service_role;
