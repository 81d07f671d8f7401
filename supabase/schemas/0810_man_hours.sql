-- The hours that people worked. Injuries are counted against them, so each entry counts only once a manager has accepted
-- it.

create table safety_man_hours (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  -- A day, or the first one of a period whose hours are spread over its days.
  work_date date constraint "THE DATE IS REQUIRED" check (work_date is not null),
  period_end date,
  workforce text not null default 'EMPLOYEE'
    constraint "INVALID WORKFORCE" check (workforce in ('EMPLOYEE', 'CONTRACTOR')),
  contractor_name text,
  headcount int constraint "A VALUE IS OUT OF RANGE" check (headcount between 0 and 1000000),
  hours numeric constraint "VALID HOURS ARE REQUIRED" check ((hours between 0 and 100000000) is true),
  source text not null default 'MANUAL' check (source in ('MANUAL', 'NORVA_TIME')),
  time_site_name text,
  status text not null default 'PENDING_REVIEW' check (status in ('PENDING_REVIEW', 'ACCEPTED', 'REJECTED')),
  note text,
  created_by uuid references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  edits jsonb not null default '{}',
  constraint "A VALID PERIOD IS REQUIRED" check (period_end between work_date and work_date + 366)
);
create index on safety_man_hours (organization_id, work_date desc);
create index on safety_man_hours (organization_id) where status = 'PENDING_REVIEW';
create unique index on safety_man_hours (organization_id, work_date, time_site_name, workforce, contractor_name)
  nulls not distinct where source = 'NORVA_TIME';
create index on safety_man_hours (project_id);
create index on safety_man_hours (site_id);
create index on safety_man_hours (created_by);
create index on safety_man_hours (reviewed_by);
alter table safety_man_hours enable row level security;
create policy "members read their man-hours" on safety_man_hours for select to authenticated
  using (organization_id = (select private.my_organization()));
grant select on safety_man_hours to authenticated;

create function private.man_hours_manager() returns private.member
language sql stable security definer set search_path = public, pg_temp as $$
  select private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE MAN-HOURS')
$$;

-- Adds an entry, or changes the given fields of one that was typed in, which then waits for review again.
create function save_norva_site_safety_man_hours(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.man_hours_manager();
  v_id uuid := private.sent_before('safety_man_hours', p_fields ->> 'clientCaptureId');
begin
  if v_id is not null then
    return json_build_object('success', true, 'id', v_id);
  elsif p_id is not null and not exists (
    select from safety_man_hours where id = p_id and organization_id = me.organization_id and source = 'MANUAL'
  ) then
    raise exception 'ONLY A MANUAL ENTRY OF THIS ORGANIZATION CAN BE EDITED';
  end if;
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  v_id := private.save_row(
    me, 'safety_man_hours', p_id, p_fields,
    '{project_id, work_date, period_end, workforce, contractor_name, headcount, hours, note}'
  );
  update safety_man_hours set
    status = 'PENDING_REVIEW', reviewed_by = null, reviewed_at = null, edits = private.with_edit(edits),
    contractor_name = case workforce when 'CONTRACTOR' then contractor_name end
  where id = v_id;
  return json_build_object('success', true, 'id', v_id);
end
$$;

-- Decides on those entries that still wait, unless somebody has decided otherwise on one of them. `p_seen` has the `edits`
-- of each under its id.
create function review_norva_site_safety_man_hours(
  p_ids uuid[], p_decision text, p_note text default null, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.man_hours_manager();
begin
  if (p_decision in ('ACCEPTED', 'REJECTED')) is not true then
    raise exception 'INVALID DECISION';
  elsif p_decision = 'REJECTED' and private.typed(p_note) is null then
    raise exception 'A REASON IS REQUIRED TO REJECT';
  end if;
  perform private.refuse_unseen(edits, p_seen -> id::text) from (
    select id, edits from safety_man_hours
    where id = any (p_ids) and organization_id = me.organization_id and status = 'PENDING_REVIEW'
    for update
  ) waiting;
  if exists (
    select from safety_man_hours
    where id = any (p_ids) and organization_id = me.organization_id and status not in ('PENDING_REVIEW', p_decision)
  ) then
    raise exception 'SOMEONE ELSE HAS JUST CHANGED THIS; READ IT AGAIN BEFORE YOU DECIDE' using hint = 'OVERTAKEN';
  end if;
  update safety_man_hours set
    status = p_decision, reviewed_by = me.id, reviewed_at = now(),
    note = nullif(concat_ws(' · ', note, private.typed(p_note)), '')
  where id = any (p_ids) and organization_id = me.organization_id and status = 'PENDING_REVIEW';
  return json_build_object('success', true);
end
$$;

grant execute on function save_norva_site_safety_man_hours, review_norva_site_safety_man_hours to authenticated;

-- Sums what was read of NORVA Time, by day and site. Only what has changed waits for review again. A day counts when it
-- is over, and a shift on the day on which it began.
create function keep_norva_site_safety_time_hours(
  p_organization_id uuid, p_since timestamptz, p_until timestamptz
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_zone text := private.time_zone(p_organization_id);
  v_from date := (p_since at time zone v_zone)::date;
  v_to date := least((p_until at time zone v_zone)::date, private.today(p_organization_id) - 1);
  v_answer jsonb;
begin
  perform private.begin_keeping_time(p_organization_id);
  with shift as (
    select
      (clocked_in_at at time zone v_zone)::date as work_date, attendance.site as time_site_name,
      case worker_type when 'EMPLOYEE' then 'EMPLOYEE' else 'CONTRACTOR' end as workforce,
      case when worker_type <> 'EMPLOYEE' then employer_name end as contractor_name,
      person_id, extract(epoch from clocked_out_at - clocked_in_at) / 3600 as hours
    from safety_time_attendance attendance join safety_time_people person on person.id = person_id
    where attendance.organization_id = p_organization_id and clocked_out_at > clocked_in_at
      and clocked_out_at <= clocked_in_at + private.longest_shift()
      and clocked_in_at >= v_from::timestamp at time zone v_zone
      and clocked_in_at < (v_to + 1)::timestamp at time zone v_zone
  ), day as (
    select work_date, time_site_name, workforce, contractor_name, count(distinct person_id)::int as headcount,
      round(sum(hours), 2) as hours
    from shift group by 1, 2, 3, 4
  ), outdated as (
    -- Moved to another site or employer there.
    update safety_man_hours known set
      headcount = 0, hours = 0, status = 'PENDING_REVIEW', edits = private.with_edit(edits)
    where organization_id = p_organization_id and source = 'NORVA_TIME' and work_date between v_from and v_to and hours > 0
      and not exists (
        select from day
        where (day.work_date, day.workforce) = (known.work_date, known.workforce)
          and (day.time_site_name, day.contractor_name) is not distinct from (known.time_site_name, known.contractor_name)
      )
    returning false as is_new
  ), kept as (
    insert into safety_man_hours as known (
      organization_id, project_id, site_id, work_date, workforce, contractor_name, headcount, hours, source, time_site_name,
      created_by
    )
    select p_organization_id, project_id, site_id, work_date, workforce, contractor_name, headcount, hours, 'NORVA_TIME',
      day.time_site_name, null
    from day left join safety_time_sites place
      on place.organization_id = p_organization_id and place.time_site_name = day.time_site_name
    on conflict (organization_id, work_date, time_site_name, workforce, contractor_name) where source = 'NORVA_TIME'
    do update set
      headcount = excluded.headcount, hours = excluded.hours, status = 'PENDING_REVIEW', edits = private.with_edit(known.edits)
    where (known.headcount, known.hours) is distinct from (excluded.headcount, excluded.hours)
    returning xmax = 0 as is_new
  )
  select jsonb_build_object(
    'employeesFetched', (select count(*) from shift where workforce = 'EMPLOYEE'),
    'workersFetched', (select count(*) from shift where workforce = 'CONTRACTOR'),
    'created', count(*) filter (where is_new),
    'updated', count(*) filter (where not is_new)
  ) into v_answer
  from (select * from kept union all select * from outdated) changed;
  perform private.note_time_reading(
    p_organization_id, jsonb_build_object('created', v_answer -> 'created', 'updated', v_answer -> 'updated')
  );
  return v_answer;
end
$$;
grant execute on function keep_norva_site_safety_time_hours to service_role;

-- A site's hours belong to the project that it is mapped to, also those that came before. A project that is closed keeps those
-- that were accepted: the next one begins on the same site.
create function private.place_hours_of_time_site() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_man_hours set project_id = new.project_id, site_id = new.site_id
  where organization_id = new.organization_id and source = 'NORVA_TIME' and time_site_name = new.time_site_name and not (
    status = 'ACCEPTED' and exists (select from safety_projects where id = safety_man_hours.project_id and status = 'CLOSED')
  );
  return null;
end
$$;
create trigger place_hours after insert or update on safety_time_sites
  for each row execute function private.place_hours_of_time_site();

-- An organisation's hours between two days, of one project or of all, by month and by who worked. Of a period that
-- reaches further, the share of its days counts.
create function private.hours_worked(p_organization uuid, p_project uuid, p_from date, p_to date)
returns table (month date, status text, workforce text, contractor_name text, hours numeric)
language sql stable set search_path = public, pg_temp as $$
  select month::date, status, workforce, contractor_name,
    entry.hours * (least(ends, p_to, (month + interval '1 month')::date - 1) - greatest(work_date, p_from, month::date) + 1)
      / (ends - work_date + 1)
  from safety_man_hours entry
  cross join lateral (select coalesce(period_end, work_date) as ends) period
  cross join lateral generate_series(
    date_trunc('month', greatest(work_date, p_from)::timestamp), least(ends, p_to)::timestamp, interval '1 month'
  ) month
  where organization_id = p_organization and (p_project is null or project_id = p_project) and status <> 'REJECTED'
    and work_date <= p_to and ends >= p_from
$$;

-- The most people at work on one day, by who worked, of accepted entries.
create function private.most_at_work(p_organization uuid, p_project uuid, p_from date, p_to date)
returns table (workforce text, contractor_name text, headcount bigint)
language sql stable set search_path = public, pg_temp as $$
  with day as (
    select day, workforce, contractor_name, sum(headcount) as headcount
    from safety_man_hours cross join lateral generate_series(
      greatest(work_date, p_from)::timestamp, least(coalesce(period_end, work_date), p_to)::timestamp, interval '1 day'
    ) day
    where organization_id = p_organization and (p_project is null or project_id = p_project) and status = 'ACCEPTED'
      and work_date <= p_to and coalesce(period_end, work_date) >= p_from
    group by grouping sets ((day, workforce, contractor_name), (day))
  )
  -- Without a workforce it is the one of everybody together.
  select workforce, contractor_name, max(headcount) from day group by 1, 2
$$;
