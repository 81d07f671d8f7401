-- What went wrong or nearly did, from the report to the closed investigation.

create table safety_incidents (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  classification text not null constraint "INVALID INCIDENT CLASSIFICATION" check (classification in (
    'FATALITY', 'LOST_TIME', 'RESTRICTED_WORK', 'MEDICAL_TREATMENT', 'FIRST_AID', 'NEAR_MISS', 'DANGEROUS_OCCURRENCE',
    'OCCUPATIONAL_ILLNESS', 'PROPERTY_DAMAGE', 'ENVIRONMENTAL', 'OTHER'
  )),
  description text not null constraint "DESCRIPTION IS REQUIRED" check (description <> ''),
  occurred_at timestamptz not null,
  -- As the clock on site showed it. Its day decides in which month and half-year the incident counts.
  occurred_local timestamp not null,
  occurred_on date not null generated always as (occurred_local::date) stored,
  status text not null default 'REPORTED' check (status in ('REPORTED', 'UNDER_INVESTIGATION', 'CLOSED')),
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  task_id uuid references safety_tasks,
  location text,
  contractor_name text,
  -- Whose it is, when the name is a registered contractor's.
  contractor_id uuid references contractors,
  lost_days numeric constraint "A VALUE IS OUT OF RANGE" check (lost_days between 0 and 36500)
    constraint "LOST WORK DAYS ARE COUNTED WHOLE" check (lost_days = trunc(lost_days)),
  immediate_actions text,
  -- Could have killed or maimed.
  is_hipo boolean not null default false,
  -- The authority has to hear of it within 24 hours.
  is_serious boolean not null default false,
  -- Given by the form, which may send the same report again when an answer was lost.
  reported_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  investigator_id uuid references users,
  investigation_started_at timestamptz,
  authority_notified_at timestamptz,
  authority_reference text,
  closed_by uuid references users,
  closed_at timestamptz,
  closure_note text
);
create index on safety_incidents (organization_id, occurred_at desc);
create index on safety_incidents (organization_id, occurred_on);
create index on safety_incidents (organization_id) where status <> 'CLOSED';
create index on safety_incidents (occurred_at) where is_serious and authority_notified_at is null;
create index on safety_incidents (project_id);
create index on safety_incidents (site_id);
create index on safety_incidents (task_id);
create index on safety_incidents (contractor_id);
create index on safety_incidents (reported_by);
create index on safety_incidents (investigator_id);
create index on safety_incidents (closed_by);

-- Who was hurt, and how. It stands apart because outside parties read the register, too.
create table safety_incident_injuries (
  incident_id uuid primary key references safety_incidents,
  organization_id uuid not null references organizations,
  -- A list of {name, company, jobTitle, injury}.
  injured_persons jsonb not null
);
create index on safety_incident_injuries (organization_id);

create table safety_incident_investigations (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  incident_id uuid not null unique references safety_incidents,
  problem_statement text,
  whys jsonb not null default '[]' constraint "UP TO FIVE WHYS ARE RECORDED" check (
    jsonb_typeof(whys) = 'array' and jsonb_array_length(whys) <= 5
  ),
  root_cause text,
  contributing_factors text,
  updated_by uuid references users,
  updated_at timestamptz not null default now()
);
create index on safety_incident_investigations (organization_id);
create index on safety_incident_investigations (updated_by);

alter table safety_incidents enable row level security;
alter table safety_incident_injuries enable row level security;
alter table safety_incident_investigations enable row level security;
create policy "members read their incidents" on safety_incidents for select to authenticated
  using (organization_id = (select private.my_organization()));
create policy "colleagues read who was hurt" on safety_incident_injuries for select to authenticated
  using (organization_id = (select private.my_employer()));
create policy "members read their investigations" on safety_incident_investigations for select to authenticated
  using (organization_id = (select private.my_organization()));
grant select on safety_incidents, safety_incident_injuries, safety_incident_investigations to authenticated;

-- Among its files are medical reports and what witnesses said.
insert into private.record_kinds (
  key, records, creator_column, name_column, heading, heading_ar, counted_as, readers, files_are_personal
) values (
  'INCIDENT', 'safety_incidents', 'reported_by', 'description', 'classification', 'classification', 'incidents',
  '{admin, employee, supervisor, reviewer, viewer}', true
);

-- Somebody died, or could not come back to work.
create function private.is_lost_time(p_class text) returns boolean
language sql immutable as $$ select p_class in ('FATALITY', 'LOST_TIME') $$;

-- What every company's statistics count, however small it may seem.
create function private.is_recordable(p_class text) returns boolean
language sql immutable as $$
  select p_class in ('FATALITY', 'LOST_TIME', 'RESTRICTED_WORK', 'MEDICAL_TREATMENT', 'OCCUPATIONAL_ILLNESS')
$$;

-- The authority has to hear of it, whatever its reporter thinks.
create function private.is_always_serious(p_class text) returns boolean
language sql immutable as $$ select coalesce(p_class in ('FATALITY', 'OCCUPATIONAL_ILLNESS'), false) $$;

-- May not be closed before its cause is known.
create function private.needs_root_cause(p_incident safety_incidents) returns boolean
language sql immutable as $$
  select private.is_recordable(p_incident.classification) or p_incident.classification = 'DANGEROUS_OCCURRENCE'
    or p_incident.is_hipo or p_incident.is_serious
$$;

-- Those who are named in a report, without the lines that were left empty. Somebody whose name is not known yet counts.
create function private.injured_persons(p_list jsonb) returns jsonb
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  if jsonb_typeof(p_list) <> 'array' then
    raise exception 'INJURED PERSONS MUST BE A LIST';
  end if;
  return (
    select coalesce(jsonb_agg(person order by place), '[]')
    from jsonb_array_elements(p_list) with ordinality entry (given, place)
    cross join lateral (select jsonb_build_object(
      'name', coalesce(private.typed(given ->> 'name'), ''), 'company', coalesce(private.typed(given ->> 'company'), ''),
      'jobTitle', coalesce(private.typed(given ->> 'jobTitle'), ''), 'injury', coalesce(private.typed(given ->> 'injury'), '')
    ) as person) known
    where person <> '{"name": "", "company": "", "jobTitle": "", "injury": ""}'
  );
end
$$;

-- Adds an incident to the register in a member's name, for other areas too, and tells those who answer for it.
create function private.add_incident(me private.member, p_fields jsonb) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_at timestamptz;
  v_local timestamp;
  v_project uuid;
  v_site uuid;
  v_incident uuid := private.sent_before('safety_incidents', p_fields ->> 'clientCaptureId', me.id);
begin
  if v_incident is not null then
    return v_incident;
  end if;
  v_at := coalesce(private.typed(p_fields ->> 'occurredAt')::timestamptz, now());
  v_local := private.typed(p_fields ->> 'occurredLocal')::timestamp;
  v_project := private.typed(p_fields ->> 'projectId')::uuid;
  v_site := private.typed(p_fields ->> 'siteId')::uuid;
  -- A phone's clock may be some minutes fast.
  if v_at > now() + interval '10 minutes' then
    raise exception 'THE INCIDENT TIME CANNOT BE IN THE FUTURE';
  end if;
  perform private.check_place(me, p_project => v_project, p_site => v_site);
  if private.typed(p_fields ->> 'taskId') is not null then
    perform private.access_to('TASK', (p_fields ->> 'taskId')::uuid);
  end if;
  -- No place on earth is further from UTC.
  if (abs(extract(epoch from v_local - v_at at time zone 'UTC')) <= 15 * 3600) is not true then
    v_local := v_at at time zone private.time_zone(me.organization_id);
  end if;
  v_incident := private.save_row(me, 'safety_incidents', null, p_fields || jsonb_build_object(
    'occurredAt', least(v_at, now()),
    'occurredLocal', v_local,
    'siteId', coalesce((select site_id from safety_projects where id = v_project), v_site),
    'contractorId', private.contractor_called(me.organization_id, p_fields ->> 'contractorName'),
    'isHipo', coalesce((p_fields ->> 'isHipo')::boolean, false),
    'isSerious', coalesce((p_fields ->> 'isSerious')::boolean, false)
      or private.is_always_serious(p_fields ->> 'classification')
  ), '{
    classification, description, occurred_at, occurred_local, project_id, site_id, task_id, location, contractor_name,
    contractor_id, lost_days, immediate_actions, is_hipo, is_serious
  }');
  insert into safety_incident_injuries
  select v_incident, me.organization_id, persons
  from private.injured_persons(coalesce(nullif(p_fields -> 'injuredPersons', 'null'), '[]')) persons where persons <> '[]';
  perform private.notify_of_record(person, 'INCIDENT_REPORTED', 'INCIDENT', v_incident)
  from unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person where person <> me.id;
  return v_incident;
exception when data_exception then
  raise exception 'INVALID DATA';
end
$$;

create function report_norva_site_safety_incident_details(p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  return json_build_object('success', true, 'incidentId', private.add_incident(me, p_fields));
end
$$;

-- The same in few words, as somebody dictates it.
create function report_norva_site_safety_incident(
  p_classification text, p_description text, p_site_id uuid default null, p_task_id uuid default null,
  p_occurred_at timestamptz default null, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  return json_build_object('success', true, 'incidentId', private.add_incident(me, jsonb_build_object(
    'classification', p_classification, 'description', p_description, 'siteId', p_site_id, 'taskId', p_task_id,
    'occurredAt', p_occurred_at, 'clientCaptureId', p_capture_id
  )));
end
$$;

-- The incident that the caller names, of their organisation, which nobody else changes meanwhile.
create function private.incident_to_change(me private.member, p_id uuid) returns safety_incidents
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_incident safety_incidents;
begin
  select * into v_incident from safety_incidents where id = p_id and organization_id = me.organization_id for update;
  if not found then
    raise exception 'INCIDENT NOT FOUND IN THIS ORGANIZATION';
  end if;
  return v_incident;
end
$$;

create function private.check_incident_handler(me private.member, p_incident safety_incidents) returns void
language plpgsql stable set search_path = public, pg_temp as $$
begin
  if me.role not in ('owner', 'admin') and me.id not in (p_incident.reported_by, p_incident.investigator_id) is not false
  then
    raise exception 'ONLY THE REPORTER, THE INVESTIGATOR, THE OWNER OR AN ADMIN MAY CHANGE THIS INCIDENT';
  end if;
end
$$;

-- An incident that is not closed, for those who may change it.
create function private.open_incident(me private.member, p_id uuid) returns safety_incidents
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_incident safety_incidents := private.incident_to_change(me, p_id);
begin
  perform private.check_incident_handler(me, v_incident);
  if v_incident.status = 'CLOSED' then
    raise exception 'A CLOSED INCIDENT CANNOT BE CHANGED';
  end if;
  return v_incident;
end
$$;

-- Begins an investigation, or closes an incident once all that it needs is there.
create function update_norva_site_safety_incident_status(
  p_incident_id uuid, p_status text, p_note text default null, p_investigator_id uuid default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_incident safety_incidents := private.open_incident(me, p_incident_id);
  v_investigator uuid := coalesce(p_investigator_id, me.id);
begin
  if (p_status = 'CLOSED' or p_status = 'UNDER_INVESTIGATION' and v_incident.status = 'REPORTED') is not true then
    raise exception 'CANNOT CHANGE THE INCIDENT FROM % TO %', v_incident.status, p_status;
  elsif p_status = 'UNDER_INVESTIGATION' then
    if not exists (
      select from users where id = v_investigator and organization_id = me.organization_id and status = 'active'
    ) then
      raise exception 'THE INVESTIGATOR MUST BE AN ACTIVE MEMBER OF THIS ORGANIZATION';
    end if;
    update safety_incidents
    set status = p_status, investigator_id = v_investigator, investigation_started_at = now()
    where id = p_incident_id;
    if v_investigator <> me.id then
      perform private.notify_of_record(v_investigator, 'INVESTIGATION_ASSIGNED', 'INCIDENT', p_incident_id);
    end if;
  else
    if private.typed(p_note) is null then
      raise exception 'A CLOSURE NOTE IS REQUIRED';
    elsif v_incident.is_serious and v_incident.authority_notified_at is null then
      raise exception 'RECORD THE NOTIFICATION TO THE AUTHORITY (ART. 260) BEFORE CLOSING THIS SERIOUS INCIDENT';
    elsif private.needs_root_cause(v_incident) and not exists (
      select from safety_incident_investigations where incident_id = p_incident_id and root_cause <> ''
    ) then
      raise exception 'THIS INCIDENT NEEDS AN INVESTIGATION WITH A ROOT CAUSE BEFORE IT IS CLOSED';
    end if;
    update safety_incidents
    set status = p_status, closed_by = me.id, closed_at = now(), closure_note = private.typed(p_note)
    where id = p_incident_id;
    perform private.settle_notices('INVESTIGATION_ASSIGNED', p_incident_id);
  end if;
  perform private.log_event('INCIDENT', p_incident_id, 'STATUS_CHANGED', p_status, p_note);
  return json_build_object('success', true);
end
$$;

-- Notes, once, when the authority was told, also after the incident was closed.
create function record_norva_site_safety_authority_notification(
  p_incident_id uuid, p_notified_at timestamptz, p_reference text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_incident safety_incidents := private.incident_to_change(me, p_incident_id);
begin
  perform private.check_incident_handler(me, v_incident);
  if not v_incident.is_serious then
    raise exception 'ONLY A SERIOUS INCIDENT IS NOTIFIED TO THE AUTHORITY';
  elsif v_incident.authority_notified_at is not null then
    raise exception 'THE NOTIFICATION TO THE AUTHORITY IS ALREADY RECORDED';
  elsif (p_notified_at <= now() + interval '10 minutes') is not true then
    raise exception 'A VALID NOTIFICATION TIME IS REQUIRED';
  elsif p_notified_at < v_incident.occurred_at then
    raise exception 'THE NOTIFICATION CANNOT BE BEFORE THE INCIDENT';
  end if;
  update safety_incidents
  set authority_notified_at = p_notified_at, authority_reference = private.typed(p_reference)
  where id = p_incident_id;
  perform private.settle_notices('AUTHORITY_NOTIFICATION_.*', p_incident_id);
  return json_build_object('success', true);
end
$$;

-- How bad an incident was, when it happened and whose people they were, in words, which are translated as those of people are.
create function private.facts_of_incident(p_incident safety_incidents) returns jsonb
language sql stable as $$
  select jsonb_build_object(
    'classification', translate(lower(p_incident.classification), '_', ' '),
    'occurredLocal', to_char(p_incident.occurred_local, 'YYYY-MM-DD HH24:MI'), 'contractorName', p_incident.contractor_name
  )
$$;

-- Puts right when an incident happened: its day decides where it counts, and its hour until when the authority is to be told.
create function private.correct_incident_time(p_incident safety_incidents, p_at timestamptz) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_zone text := private.time_zone(p_incident.organization_id);
begin
  if (p_at <= now() + interval '10 minutes') is not true then
    raise exception 'THE INCIDENT TIME CANNOT BE IN THE FUTURE';
  elsif p_at > p_incident.authority_notified_at then
    raise exception 'THE NOTIFICATION CANNOT BE BEFORE THE INCIDENT';
  end if;
  update safety_incidents set
    occurred_at = least(p_at, now()),
    occurred_local = occurred_local + (least(p_at, now()) at time zone v_zone - occurred_at at time zone v_zone)
  where id = p_incident.id;
end
$$;

-- Keeps the given fields of an investigation; a first one begins with them.
create function save_norva_site_safety_investigation(p_incident_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_incident safety_incidents := private.incident_to_change(me, p_incident_id);
  v_id uuid := (select id from safety_incident_investigations where incident_id = p_incident_id);
begin
  if private.sent_before('safety_incident_investigations', p_fields ->> 'clientCaptureId') is not null then
    return json_build_object('success', true);
  elsif me.role not in ('owner', 'admin') and me.id is distinct from v_incident.investigator_id then
    raise exception 'ONLY THE INVESTIGATOR, THE OWNER OR AN ADMIN MAY RECORD THE INVESTIGATION';
  elsif v_incident.status = 'CLOSED' then
    raise exception 'THIS INCIDENT IS CLOSED';
  end if;
  v_id := private.save_row(
    me, 'safety_incident_investigations', v_id, p_fields || jsonb_build_object('incidentId', p_incident_id),
    '{incident_id, problem_statement, whys, root_cause, contributing_factors}'
  );
  update safety_incident_investigations set updated_by = me.id, updated_at = now() where id = v_id;
  -- On the day of the accident nobody knows how bad it is, nor who else was hurt.
  if p_fields ? 'occurredAt' then
    perform private.correct_incident_time(v_incident, private.typed(p_fields ->> 'occurredAt')::timestamptz);
  end if;
  perform private.save_row(me, 'safety_incidents', p_incident_id, p_fields || jsonb_build_object(
    'contractorId', case when p_fields ? 'contractorName'
      then private.contractor_called(me.organization_id, p_fields ->> 'contractorName') else v_incident.contractor_id end
  ), '{lost_days, classification, contractor_name, contractor_id}');
  perform private.log_difference('INCIDENT', p_incident_id, private.facts_of_incident(v_incident), (
    select private.facts_of_incident(incident) from safety_incidents incident where id = p_incident_id
  ));
  if p_fields ? 'injuredPersons' then
    insert into safety_incident_injuries as known
    values (p_incident_id, me.organization_id, private.injured_persons(p_fields -> 'injuredPersons'))
    on conflict (incident_id) do update set injured_persons = private.merged(
      known.injured_persons, p_fields -> 'before' -> 'injuredPersons', excluded.injured_persons
    );
  end if;
  -- A milder class alone does not end the duty to tell the authority.
  if v_incident.is_serious and me.role in ('owner', 'admin') and p_fields @> '{"isSerious": false}' then
    update safety_incidents set is_serious = false
    where id = p_incident_id and authority_notified_at is null and not private.is_always_serious(classification);
    if found then
      perform private.log_event('INCIDENT', p_incident_id, 'UPDATED', null, 'serious accident → no serious accident');
      perform private.settle_notices('AUTHORITY_NOTIFICATION_.*', p_incident_id);
    end if;
  end if;
  update safety_incidents set is_serious = true
  where id = p_incident_id and (p_fields @> '{"isSerious": true}' or private.is_always_serious(classification));
  return json_build_object('success', true);
end
$$;

grant execute on function
  report_norva_site_safety_incident_details, report_norva_site_safety_incident,
  update_norva_site_safety_incident_status, record_norva_site_safety_authority_notification,
  save_norva_site_safety_investigation
to authenticated;

-- Reminds those who can tell the authority, from 6 hours before the 24 have passed, and those who run the organisation of
-- an investigation whose investigator has left.
create function private.timed_work_of_incidents(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.remind(
    private.people_with_role(organization_id, '{owner, admin}') || reported_by || investigator_id,
    case when now() <= due then 'AUTHORITY_NOTIFICATION_DUE_6H' else 'AUTHORITY_NOTIFICATION_OVERDUE' end,
    'INCIDENT', id, due
  )
  from safety_incidents cross join lateral (select occurred_at + interval '24 hours' as due) deadline
  where organization_id = p_organization and is_serious and authority_notified_at is null
    and occurred_at <= now() - interval '18 hours';
  select private.remind(
    private.who_acts(organization_id, investigator_id), 'INVESTIGATION_ASSIGNED', 'INCIDENT', id, investigation_started_at
  )
  from safety_incidents
  where organization_id = p_organization and status = 'UNDER_INVESTIGATION' and not private.can_act(investigator_id)
$$;

-- The last time that somebody could not come back to work, up to a day.
create function private.last_lost_time(p_organization uuid, p_project uuid, p_until date) returns safety_incidents
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select incident from safety_incidents incident
    where organization_id = p_organization and (p_project is null or project_id = p_project)
      and private.is_lost_time(classification) and occurred_on <= p_until
    order by occurred_on desc, occurred_at desc limit 1
  );
end
$$;

create function private.dashboard_of_incidents(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with incident as (
      select incident.*, today, is_serious and authority_notified_at is null as is_awaiting
      from safety_incidents incident cross join (select private.today(me.organization_id) as today offset 0) clock
      where organization_id = me.organization_id
    ), month as (
      select to_char(occurred_on, 'YYYY-MM') as month,
        count(*) filter (where classification <> 'NEAR_MISS') as incidents,
        count(*) filter (where classification = 'NEAR_MISS') as near_misses
      from incident where occurred_on > today - 190 group by 1
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'daysSinceLti', (
          select today - (private.last_lost_time(me.organization_id, null, today)).occurred_on
          from private.today(me.organization_id) today
        ),
        'incidentsOpen', count(*) filter (where status <> 'CLOSED'),
        'incidents30', count(*) filter (where occurred_on > today - 30),
        'awaitingAuthority', count(*) filter (where is_awaiting)
      ),
      'incidents', (select coalesce(jsonb_object_agg(month, incidents), '{}') from month),
      'nearMisses', (select coalesce(jsonb_object_agg(month, near_misses), '{}') from month),
      'incidentsByClass', (
        select coalesce(jsonb_object_agg(classification, count), '{}') from (
          select classification, count(*) from incident where occurred_on > today - interval '12 months' group by 1
        ) counted
      ),
      'attention', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'kind', 'AUTHORITY_NOTICE', 'id', id, 'title', description, 'due', occurred_at + interval '24 hours', 'sev', 1
        )), '[]')
        from incident where is_awaiting
      ),
      'recentIncidents', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'id', id, 'classification', classification, 'description', left(description, 300), 'occurredAt', occurred_at,
          'status', status
        ) order by occurred_at desc), '[]')
        from (select * from incident order by occurred_at desc limit 5) latest
      )
    )
    from incident
  );
end
$$;

create function private.dashboard_sections_of_incidents(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object('incidentsOpen', count(*)))
    from safety_incidents where organization_id = me.organization_id and status <> 'CLOSED'
  );
end
$$;

create function private.leading_indicators_of_incidents(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object('nearMissReports', count(*)))
    from safety_incidents
    where organization_id = me.organization_id and classification = 'NEAR_MISS'
      and occurred_on > (select private.today(me.organization_id)) - p_days
  );
end
$$;

-- Whoever is registered after their first accident gets the incidents that name them.
create function private.find_earlier_incidents() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_incidents set contractor_id = new.id
  where organization_id = new.organization_id and contractor_id is null
    and private.words(contractor_name) = private.words(new.name);
  -- Nobody has changed anything in them.
  delete from safety_record_events
  where record_type = 'INCIDENT' and action = 'UPDATED' and transaction_id = pg_current_xact_id()
    and record_id in (select id from safety_incidents where contractor_id = new.id);
  return null;
end
$$;
create trigger find_earlier_incidents after insert on contractors
for each row execute function private.find_earlier_incidents();

create view private.contractor_incidents with (security_invoker = true) as
  select contractor_id, count(*) as count from safety_incidents where contractor_id is not null group by contractor_id;

create function private.contractor_record_of_incidents(p_contractor uuid) returns jsonb
language sql stable set search_path = public, pg_temp as $$
  with incident as materialized (select * from safety_incidents where contractor_id = p_contractor)
  select jsonb_build_object(
    'incidents', jsonb_build_object(
      'total', count(*),
      'last12Months', count(*) filter (where occurred_at > now() - interval '12 months'),
      'nearMisses', count(*) filter (where classification = 'NEAR_MISS'),
      'highPotential', count(*) filter (where is_hipo),
      'lostDays', coalesce(sum(lost_days), 0),
      'open', count(*) filter (where status <> 'CLOSED'),
      'byClassification', (
        select coalesce(jsonb_object_agg(classification, count), '{}')
        from (select classification, count(*) from incident group by 1) counted
      )
    ),
    'bySite', (
      select coalesce(jsonb_agg(jsonb_build_object('projectId', project_id, 'incidents', count)), '[]')
      from (select project_id, count(*) from incident where project_id is not null group by 1) counted
    )
  )
  from incident
$$;

create function private.site_now_of_incidents(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('incidents24h', coalesce(jsonb_agg(jsonb_build_object(
    'classification', classification, 'description', description
  ) order by is_serious desc, occurred_at desc), '[]'))
  from safety_incidents
  where organization_id = me.organization_id and occurred_at > now() - interval '24 hours'
    and (p_project is null or coalesce(project_id, p_project) = p_project)
$$;

create function private.search_of_incidents() returns setof private.findable
language sql stable as $$
  select 'INCIDENT', id, description, location, concat_ws(' ', contractor_name, authority_reference) from safety_incidents
  where id in (select private.my_records('INCIDENT'))
$$;

-- Nobody closes a near miss soon. One that could have killed is known until what has to be done about it is, or until it is closed
-- where all of that was cancelled.
create function private.known_places_of_incidents(p_organization uuid) returns setof private.known_place
language sql stable as $$
  select
    3, occurred_at, location, null::private.place, project_id, null::uuid, null::uuid[], null::uuid, null::text[], classification,
    description, null,
    private.is_recordable(classification) or classification = 'FIRST_AID'
      or exists (select from safety_incident_injuries where incident_id = incident.id),
    'INCIDENT', id
  from safety_incidents incident
  where organization_id = p_organization and (classification <> 'OCCUPATIONAL_ILLNESS' or is_hipo) and (
    status <> 'CLOSED' and occurred_at > now() - interval '3 days'
    or is_hipo and (
      select bool_or(action.status in ('OPEN', 'IN_PROGRESS')) or incident.status <> 'CLOSED' and bool_and(action.status = 'CANCELLED')
      from safety_corrective_actions action where source_id = incident.id and effectiveness is distinct from 'INEFFECTIVE'
    )
  )
$$;
