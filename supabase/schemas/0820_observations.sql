-- What people see on site, good or bad, before anybody is hurt by it.
create table safety_observations (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  observation_type text not null default 'UNSAFE_CONDITION' constraint "INVALID OBSERVATION TYPE" check (
    observation_type in ('UNSAFE_ACT', 'UNSAFE_CONDITION', 'HAZARD', 'GOOD_PRACTICE')
  ),
  category text not null default 'OTHER' constraint "INVALID OBSERVATION AREA" check (category in (
    'PPE', 'HOUSEKEEPING', 'WORK_AT_HEIGHT', 'LIFTING', 'EXCAVATION', 'ELECTRICAL', 'FIRE', 'TRAFFIC', 'CHEMICALS',
    'TOOLS_EQUIPMENT', 'SCAFFOLDING', 'ENVIRONMENT', 'OTHER'
  )),
  severity text not null default 'MEDIUM' constraint "INVALID SEVERITY" check (
    severity in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')
  ),
  description text not null constraint "DESCRIBE WHAT YOU OBSERVED" check (length(description) >= 3),
  location text,
  immediate_action text,
  -- Whether whoever saw it stopped the work.
  stop_work boolean not null default false,
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  contractor_id uuid references contractors,
  permit_id uuid references safety_permits,
  status text not null default 'OPEN' check (status in ('OPEN', 'ACTION_RAISED', 'CLOSED')),
  corrective_action_id uuid references safety_corrective_actions,
  closure_note text,
  closed_by uuid references users,
  closed_at timestamptz,
  -- Whoever wrote it down: for what a worker reported, that is who read the report.
  reported_by uuid not null references users,
  created_at timestamptz not null default now()
);
create index on safety_observations (organization_id, created_at desc);
create index on safety_observations (project_id);
create index on safety_observations (site_id);
create index on safety_observations (contractor_id);
create index on safety_observations (permit_id);
create index on safety_observations (corrective_action_id);
create index on safety_observations (closed_by);
create index on safety_observations (reported_by);
alter table safety_observations enable row level security;

insert into private.record_kinds (key, records, creator_column, name_column, readers) values (
  'OBSERVATION', 'safety_observations', 'reported_by', 'description',
  '{admin, employee, supervisor, reviewer, viewer}'
);

create function list_norva_site_safety_observations() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', observation.id, 'observationType', observation_type, 'category', category, 'severity', severity,
      'description', observation.description, 'location', observation.location, 'immediateAction', immediate_action,
      'stopWork', stop_work, 'status', observation.status, 'createdAt', observation.created_at,
      'projectId', observation.project_id, 'projectName', project.name, 'siteName', site.name,
      'permitNumber', permit_number, 'contractorName', contractor.name, 'reportedByName', reporter.name,
      'closureNote', observation.closure_note, 'closedByName', closer.name, 'closedAt', observation.closed_at,
      'correctiveActionId', corrective_action_id
    ) order by observation.created_at desc, observation.id), '[]')
    from safety_observations observation
    left join safety_projects project on project.id = observation.project_id
    left join safety_sites site on site.id = observation.site_id
    left join safety_permits permit on permit.id = observation.permit_id
    left join contractors contractor on contractor.id = observation.contractor_id
    left join private.people reporter on reporter.id = observation.reported_by
    left join private.people closer on closer.id = observation.closed_by
    where observation.organization_id = me.organization_id
  );
end
$$;

-- Those who have to act on an observation: supervisors and the manager of its project, or the owner and admins where nobody else
-- manages it. What is grave, or has stopped work, reaches all of them, and whoever leads by mail too.
create function private.tell_of_observation(me private.member, p_observation safety_observations) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_is_grave boolean := p_observation.stop_work or p_observation.severity in ('HIGH', 'CRITICAL');
  v_manager uuid := (select manager_user_id from safety_projects where id = p_observation.project_id);
  v_leaders uuid[] := array(
    select unnest(case
      when v_is_grave then private.people_with_role(me.organization_id, '{owner, admin}') || v_manager
      else private.who_acts(me.organization_id, nullif(v_manager, me.id))
    end)
    except
    select me.id
  );
  v_told uuid[] := array(
    select unnest(v_leaders || private.people_with_role(me.organization_id, '{supervisor}'))
    except
    select me.id
  );
begin
  -- To stop dangerous work is good practice, too.
  if p_observation.stop_work or v_is_grave and p_observation.observation_type <> 'GOOD_PRACTICE' then
    perform private.notify_of_record(
      person, 'SAFETY_OBSERVATION_CRITICAL', 'OBSERVATION', p_observation.id
    ) from unnest(v_told) person;
    perform private.mail_later(
      v_leaders, case when p_observation.stop_work then 'Work stopped on site - أُوقف العمل في الموقع' else 'Critical safety observation - ملاحظة سلامة حرجة' end,
      concat_ws(E'\n', p_observation.description, p_observation.location, p_observation.immediate_action),
      '/observations?focus=' || p_observation.id
    );
  else
    perform private.notify_of_record(person, 'SAFETY_OBSERVATION', 'OBSERVATION', p_observation.id) from unnest(v_told) person;
  end if;
end
$$;

-- Keeps an observation, also of what was reported otherwise, and tells people of it.
create function private.add_observation(me private.member, p_fields jsonb) returns safety_observations
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_observation safety_observations;
begin
  perform private.check_place(
    me, p_site => private.typed(p_fields ->> 'siteId')::uuid, p_project => private.typed(p_fields ->> 'projectId')::uuid
  );
  if private.typed(p_fields ->> 'contractorId') is not null then
    perform private.check_contractor(me, (p_fields ->> 'contractorId')::uuid);
  end if;
  if private.typed(p_fields ->> 'permitId') is not null
    and private.record_access('PERMIT', (p_fields ->> 'permitId')::uuid) is null then
    raise exception 'PERMIT NOT FOUND IN THIS ORGANIZATION';
  end if;
  v_observation.id := private.save_row(
    me, 'safety_observations', null, p_fields || jsonb_build_object(
      'reportedBy', me.id,
      'projectId', coalesce(private.typed(p_fields ->> 'projectId')::uuid, (
        select project_id from safety_permits where id = private.typed(p_fields ->> 'permitId')::uuid
      ))
    ), '{
      observation_type, category, severity, description, location, immediate_action, stop_work, project_id, site_id,
      contractor_id, permit_id, reported_by
    }'
  );
  select * into v_observation from safety_observations where id = v_observation.id;
  perform private.tell_of_observation(me, v_observation);
  return v_observation;
end
$$;

create function report_norva_site_safety_observation(p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_observation safety_observations;
begin
  v_observation.id := private.sent_before('safety_observations', p_fields ->> 'clientCaptureId');
  if v_observation.id is null then
    v_observation := private.add_observation(me, p_fields);
    -- Its holder hears of it, and nobody goes on before the safety officer lets them. Work under it has the permit's number
    -- before the reason, which needs its room.
    if v_observation.stop_work then
      perform private.stop_work(
        v_observation.permit_id, 'UNSAFE_OBSERVATION', left(v_observation.description, 19000), me.id
      );
    end if;
  end if;
  return json_build_object('observationId', v_observation.id);
end
$$;

-- Follows an observation up: with an action, which then names it, by closing it, or by opening it again.
create function update_norva_site_safety_observation(
  p_id uuid, p_action text, p_note text default null, p_assigned_user_id uuid default null, p_due_date date default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin, supervisor}', 'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY DO THIS'
  );
  v_observation safety_observations;
begin
  select * into v_observation from safety_observations
  where id = p_id and organization_id = me.organization_id for update;
  if v_observation.id is null then
    raise exception 'OBSERVATION NOT FOUND IN THIS ORGANIZATION';
  elsif (p_action in ('RAISE_ACTION', 'CLOSE', 'REOPEN')) is not true then
    raise exception 'INVALID ACTION';
  elsif p_action = 'REOPEN' then
    if v_observation.status <> 'CLOSED' then
      raise exception 'THE OBSERVATION IS NOT CLOSED';
    end if;
    -- What was done has not lasted.
    select id into v_observation.corrective_action_id from safety_corrective_actions
    where id = v_observation.corrective_action_id and status not in ('DONE', 'VERIFIED');
    update safety_observations set
      corrective_action_id = v_observation.corrective_action_id,
      status = case when v_observation.corrective_action_id is null then 'OPEN' else 'ACTION_RAISED' end,
      closed_by = null, closed_at = null, closure_note = null
    where id = p_id;
  elsif v_observation.status = 'CLOSED' then
    raise exception 'THE OBSERVATION IS CLOSED';
  elsif p_action = 'CLOSE' then
    if private.typed(p_note) is null then
      raise exception 'A CLOSURE NOTE IS REQUIRED';
    end if;
    update safety_observations set
      status = 'CLOSED', closure_note = private.typed(p_note), closed_by = me.id, closed_at = now()
    where id = p_id;
    perform private.log_event('OBSERVATION', p_id, 'CLOSE', 'CLOSED', p_note);
  elsif v_observation.corrective_action_id is not null then
    raise exception 'A CORRECTIVE ACTION WAS ALREADY RAISED';
  else
    update safety_observations set
      status = 'ACTION_RAISED',
      corrective_action_id = private.raise_action(me, jsonb_build_object(
        'sourceType', 'OBSERVATION', 'sourceId', p_id, 'title', left(v_observation.description, 200),
        'description', concat_ws(E'\n', nullif(v_observation.description, left(v_observation.description, 200)), p_note),
        'assignedUserId', p_assigned_user_id, 'dueDate', p_due_date, 'projectId', v_observation.project_id,
        'priority', v_observation.severity
      ))
    where id = p_id;
  end if;
  return json_build_object('success', true);
end
$$;

-- An observation whose action was cancelled is open again, and takes another.
create function private.reopen_observation() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_observations set
    corrective_action_id = null, status = case status when 'ACTION_RAISED' then 'OPEN' else status end
  where corrective_action_id = new.id;
  return null;
end
$$;
create trigger reopen_observation after update of status on safety_corrective_actions
for each row when (new.status = 'CANCELLED') execute function private.reopen_observation();

-- Where an action has not helped, its observation names the one that follows it, and is open again. One that was opened again before
-- that may name none.
create function private.follow_next_action() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_observations set
    corrective_action_id = new.id, status = 'ACTION_RAISED', closed_by = null, closed_at = null, closure_note = null
  where corrective_action_id = new.parent_action_id or id = new.source_id and corrective_action_id is null;
  return null;
end
$$;
create trigger follow_next_action after insert on safety_corrective_actions
for each row when (new.parent_action_id is not null) execute function private.follow_next_action();

grant execute on function
  list_norva_site_safety_observations, report_norva_site_safety_observation, update_norva_site_safety_observation
to authenticated;

create function private.dashboard_of_observations(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'kpis', jsonb_build_object('observationsOpen', count(*)),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'OBSERVATION_OPEN', 'id', id, 'title', description, 'due', null, 'sev', 2
      ) order by created_at desc) filter (
        where observation_type <> 'GOOD_PRACTICE' and (stop_work or severity in ('HIGH', 'CRITICAL'))
      ), '[]')
    )
    from safety_observations where organization_id = me.organization_id and status <> 'CLOSED'
  );
end
$$;

create function private.dashboard_sections_of_observations(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object('observationsOpen', count(*)))
    from safety_observations where organization_id = me.organization_id and status <> 'CLOSED'
  );
end
$$;

-- What was seen more than once, the most frequent first.
create function private.repeated_categories(p_categories text[]) returns jsonb
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  return (
    select coalesce(jsonb_agg(jsonb_build_object('category', category, 'count', count) order by count desc, category), '[]')
    from (
      select category, count(*) from unnest(p_categories) category group by category having count(*) > 1
      order by 2 desc, 1 limit 5
    ) repeated
  );
end
$$;

create function private.leading_indicators_of_observations(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object(
      'stopWorkEvents', count(*) filter (
        where stop_work and not private.was_stopped(permit_id, now() - p_days * interval '1 day')
      ),
      'hazardReports', count(*),
      'repeatHazards', private.repeated_categories(array_agg(category))
    ))
    from safety_observations
    where organization_id = me.organization_id and observation_type <> 'GOOD_PRACTICE'
      and created_at > now() - p_days * interval '1 day'
  );
end
$$;

create function private.contractor_record_of_observations(p_contractor uuid) returns jsonb
language sql stable set search_path = public, pg_temp as $$
  with observation as materialized (
    select *, observation_type = 'GOOD_PRACTICE' as is_good from safety_observations where contractor_id = p_contractor
  )
  select jsonb_build_object(
    'observations', jsonb_build_object(
      'total', count(*),
      'open', count(*) filter (where status <> 'CLOSED'),
      'stopWork', count(*) filter (where stop_work),
      'highOrCritical', count(*) filter (where severity in ('HIGH', 'CRITICAL') and not is_good),
      'goodPractice', count(*) filter (where is_good),
      'repeatCategories', private.repeated_categories(array_agg(category) filter (
        where not is_good and created_at > now() - interval '12 months'
      ))
    ),
    'bySite', (
      select coalesce(jsonb_agg(jsonb_build_object('projectId', project_id, 'observations', observations)), '[]')
      from (
        select project_id, count(*) as observations from observation where project_id is not null group by project_id
      ) counted
    )
  )
  from observation
$$;

-- What could kill and was not put right yet, and stopped work that no suspended permit tells of.
create function private.site_now_of_observations(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('openHazards', coalesce(jsonb_agg(jsonb_build_object(
    'id', id, 'severity', severity, 'location', location, 'description', description
  ) order by severity <> 'CRITICAL', created_at desc), '[]'))
  from safety_observations
  where organization_id = me.organization_id and status <> 'CLOSED' and (
    stop_work and not exists (
      select from safety_permits
      where status = 'SUSPENDED' and id in (select private.origins_of(permit_id) union select private.renewals_of(permit_id))
    ) or severity in ('HIGH', 'CRITICAL') and observation_type <> 'GOOD_PRACTICE'
  ) and (p_project is null or coalesce(project_id, p_project) = p_project)
$$;

-- What somebody has seen, until it is closed or its action is done. What is not grave matters to the work that it is about.
create function private.known_places_of_observations(p_organization uuid) returns setof private.known_place
language sql stable as $$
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
      when category in ('FIRE', 'CHEMICALS') then array[category, 'HOT_WORK', 'CONFINED_SPACE']
      when category = 'ENVIRONMENT' then '{CONFINED_SPACE}'
      when category = 'ELECTRICAL' then '{ELECTRICAL, ISOLATION}'
      when category in ('EXCAVATION', 'TRAFFIC') then array[category, 'GENERAL']
      -- Of the others some are called as the work is.
      else array[category]
    end as types
    union all
    -- General work may include any other.
    select 7, '{GENERAL}' where not is_grave and not is_act and category not in ('OTHER', 'WORK_AT_HEIGHT')
  ) concerned
$$;
