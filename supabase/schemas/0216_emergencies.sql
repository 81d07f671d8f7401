create table safety_emergency_reports (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  description text not null check (description ~ '\S'),
  status text not null default 'OPEN' check (status in ('OPEN', 'ACKNOWLEDGED', 'RESOLVED')),
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  reported_by uuid not null references users,
  created_at timestamptz not null default now(),
  received_by uuid references users,
  received_at timestamptz,
  resolved_by uuid references users,
  resolved_at timestamptz
);
create index on safety_emergency_reports (organization_id, created_at desc);
create index on safety_emergency_reports (project_id);
create index on safety_emergency_reports (site_id);
create index on safety_emergency_reports (reported_by);
create index on safety_emergency_reports (received_by);
create index on safety_emergency_reports (resolved_by);

alter table safety_emergency_reports enable row level security;
create policy "members read their emergencies" on safety_emergency_reports for select to authenticated
  using (organization_id = (select private.my_workplace()));
grant select on safety_emergency_reports to authenticated;

insert into private.record_kinds (key, records, creator_column, name_column, readers) values (
  'EMERGENCY', 'safety_emergency_reports', 'reported_by', 'description',
  '{admin, employee, supervisor, reviewer, viewer, work_supervisor}'
);

-- Sounds the alarm of an emergency with everybody but the caller, and says whether somebody is alone in it. An earlier alarm
-- of the same emergency counts as read. Where no screen is on, a mail may still be heard.
create function private.sound_alarm(me private.member, p_report_id uuid, p_text text, p_is_alone boolean) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_reporter text := (select name from private.people where id = me.id);
  v_others uuid[] := array(
    select id from users where organization_id = me.organization_id and status = 'active' and id <> me.id
  );
begin
  perform private.settle_notices('EMERGENCY_REPORTED', p_report_id);
  perform private.notify(
    person, 'EMERGENCY_REPORTED', p_text, jsonb_build_object('reporter', v_reporter, 'isAlone', p_is_alone),
    'safety_emergency_reports', p_report_id, 'CRITICAL'
  )
  from unnest(v_others) person;
  perform private.mail_later(
    v_others, 'Emergency reported - بلاغ حالة طوارئ', concat_ws(E'\n', p_text, v_reporter), '/emergency'
  );
end
$$;

create function private.raise_emergency(
  me private.member, p_description text, p_site_id uuid default null, p_is_alone boolean default false
) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  -- An alarm is never refused for its length, and never hides the one below it.
  v_description text := left(p_description, 1000);
  v_id uuid;
begin
  insert into safety_emergency_reports (organization_id, description, site_id, reported_by)
  values (me.organization_id, v_description, p_site_id, me.id)
  returning id into v_id;
  perform private.sound_alarm(me, v_id, v_description, p_is_alone);
  -- Whoever clocked in since the last reading belongs on the roll call.
  perform private.read_time_later(me.organization_id, 'attendance');
  return v_id;
end
$$;

-- What has become of it since. Of a long story the end is kept.
create function private.add_to_emergency(p_report_id uuid, p_text text) returns void
language sql security definer set search_path = public, pg_temp as $$
  update safety_emergency_reports
  set description = left(description, greatest(997 - length(p_text), 0)) || ' · ' || left(p_text, 997)
  where id = p_report_id
$$;

-- Raises the alarm with everybody else. Whoever works here may, whatever their role. The same `p_capture_id`, as after an
-- answer that was lost, is answered with the report that is there, and alarms nobody again.
create function report_norva_site_safety_emergency(
  p_description text, p_site_id uuid default null, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_description text := private.typed(p_description);
  v_id uuid := private.sent_before('safety_emergency_reports', p_capture_id);
begin
  if v_description is null then
    raise exception 'DESCRIPTION IS REQUIRED';
  end if;
  perform private.check_place(me, p_site => p_site_id);
  if v_id is null then
    v_id := private.raise_emergency(me, v_description, p_site_id);
    perform private.remember_sent('safety_emergency_reports', p_capture_id, v_id);
  end if;
  return json_build_object('success', true, 'reportId', v_id);
end
$$;

-- Takes note of an emergency, or closes it, which also ends its alarm with everybody. Of two people who do so at once, the
-- second is refused; so is whoever closes it and has not read its last words, or does not know of somebody who is missing in
-- its roll call: `p_missing` has the keys of those whom they have read of.
create function update_norva_site_safety_emergency_status(
  p_report_id uuid, p_status text, p_last_words text default null, p_missing text[] default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := case p_status when 'RESOLVED' then private.writer() else private.any_member() end;
  v_emergency safety_emergency_reports;
begin
  if (p_status in ('ACKNOWLEDGED', 'RESOLVED')) is not true then
    raise exception 'INVALID STATUS';
  end if;
  select * into v_emergency from safety_emergency_reports
  where id = p_report_id and organization_id = me.organization_id for no key update;
  if not found then
    raise exception 'EMERGENCY REPORT NOT FOUND IN THIS ORGANIZATION';
  elsif p_status = 'RESOLVED' and (
    v_emergency.description <> p_last_words
    or exists (select from private.roll_call(v_emergency) where status = 'MISSING' and person_key <> all (p_missing))
  ) then
    raise exception 'SOMEONE ELSE HAS JUST CHANGED THIS; READ IT AGAIN BEFORE YOU DECIDE' using hint = 'OVERTAKEN';
  end if;
  if p_status = 'ACKNOWLEDGED' then
    update safety_emergency_reports set status = p_status, received_by = me.id, received_at = now()
    where id = p_report_id and status = 'OPEN';
  else
    update safety_emergency_reports set status = p_status, resolved_by = me.id, resolved_at = now()
    where id = p_report_id and status <> 'RESOLVED';
  end if;
  if not found then
    raise exception 'THE EMERGENCY IS NOT OPEN';
  end if;
  if p_status = 'RESOLVED' then
    perform private.settle_notices('EMERGENCY_REPORTED', p_report_id);
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function report_norva_site_safety_emergency, update_norva_site_safety_emergency_status
to authenticated;

-- Emergencies count until they are resolved.
create index on safety_emergency_reports (organization_id) where status <> 'RESOLVED';

create function private.dashboard_of_emergencies(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'kpis', jsonb_build_object('emergenciesOpen', count(*)),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'EMERGENCY_OPEN', 'id', id, 'title', description, 'sev', 1
      ) order by created_at desc), '[]')
    )
    from safety_emergency_reports where organization_id = me.organization_id and status <> 'RESOLVED'
  );
end
$$;

create function private.site_now_of_emergencies(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('emergenciesOpen', coalesce(jsonb_agg(jsonb_build_object(
    'id', id, 'description', description
  ) order by created_at desc), '[]'))
  from safety_emergency_reports report where organization_id = me.organization_id and status <> 'RESOLVED'
    and (p_project is null or coalesce(project_id, p_project) = p_project)
$$;
