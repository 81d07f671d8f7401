-- What has to be done so that something does not happen again: one register for all that raises such actions.

create table safety_corrective_actions (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  -- The defect, the incident or whatever else raised it; none when somebody thought of it.
  source_type text not null constraint "INVALID SOURCE TYPE" check (source_type in (
    'FINDING', 'INCIDENT', 'OTHER', 'DRILL', 'MOC', 'WORKER_REPORT', 'ASSURANCE', 'OBSERVATION', 'SHIFT_INSPECTION'
  )),
  source_id uuid,
  title text not null constraint "THE ACTION TITLE IS REQUIRED" check (title <> ''),
  description text,
  priority text not null default 'MEDIUM'
    constraint "INVALID PRIORITY" check (priority in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')),
  action_type text not null default 'CORRECTIVE'
    constraint "INVALID ACTION TYPE" check (action_type in ('CORRECTIVE', 'PREVENTIVE')),
  project_id uuid references safety_projects,
  assigned_user_id uuid references users,
  due_date date,
  status text not null default 'OPEN' constraint "INVALID STATUS" check (
    status in ('OPEN', 'IN_PROGRESS', 'DONE', 'VERIFIED', 'CANCELLED')
  ),
  -- What was done, or why it was cancelled.
  completion_note text,
  completed_by uuid references users,
  completed_at timestamptz,
  verified_by uuid references users,
  verified_at timestamptz,
  -- Whether it helped, which somebody else than who did it judges later. One that did not is followed by another.
  effectiveness text check (effectiveness in ('EFFECTIVE', 'INEFFECTIVE')),
  effectiveness_note text,
  effectiveness_by uuid references users,
  effectiveness_at timestamptz,
  parent_action_id uuid references safety_corrective_actions,
  created_by uuid references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  -- Who has said what is to be done or what was done, each with the moment of their last change.
  edits jsonb not null default '{}'
);
create index on safety_corrective_actions (organization_id, created_at desc);
create index on safety_corrective_actions (source_id);
create index on safety_corrective_actions (project_id);
create index on safety_corrective_actions (assigned_user_id);
create index on safety_corrective_actions (completed_by);
create index on safety_corrective_actions (verified_by);
create index on safety_corrective_actions (effectiveness_by);
create index on safety_corrective_actions (parent_action_id);
create index on safety_corrective_actions (created_by);
alter table safety_corrective_actions enable row level security;
create policy "members read their corrective actions" on safety_corrective_actions for select to authenticated
  using (
    organization_id = (select private.my_organization())
    -- Whoever reads a change sees what has to be done for it.
    or source_type = 'MOC' and organization_id = (select private.my_workplace())
  );
grant select on safety_corrective_actions to authenticated;

insert into private.record_kinds (key, records, counted_as, counted_when, readers) values (
  'CORRECTIVE_ACTION', 'safety_corrective_actions', 'openCorrectiveActions', 'status in (''OPEN'', ''IN_PROGRESS'')',
  '{admin, employee, supervisor, reviewer, viewer}'
);

-- Still to be done, and its day has passed.
create function private.is_overdue(p_action safety_corrective_actions, p_today date) returns boolean
language sql immutable as $$
  select coalesce(p_action.status in ('OPEN', 'IN_PROGRESS') and p_action.due_date < p_today, false)
$$;

-- Refuses an assignee or a project that is not the caller's organisation's.
create function private.check_action_fields(me private.member, p_fields jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if private.typed(p_fields ->> 'assignedUserId') is not null and not exists (
    select from users
    where id::text = p_fields ->> 'assignedUserId' and organization_id = me.organization_id and status = 'active'
  ) then
    raise exception 'ASSIGNED USER NOT FOUND IN THIS ORGANIZATION';
  elsif private.typed(p_fields ->> 'projectId') is not null and not exists (
    select from safety_projects where id::text = p_fields ->> 'projectId' and organization_id = me.organization_id
  ) then
    raise exception 'PROJECT NOT FOUND IN THIS ORGANIZATION';
  end if;
end
$$;

create function private.tell_assignee(me private.member, p_action safety_corrective_actions) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify_of_record(
    p_action.assigned_user_id, 'CORRECTIVE_ACTION_ASSIGNED', 'CORRECTIVE_ACTION',
    p_action.id, jsonb_build_object('dueDate', p_action.due_date)
  )
  where p_action.assigned_user_id <> me.id
$$;

-- Raises an action, for other areas too, and tells whoever is to do it.
create function private.raise_action(me private.member, p_fields jsonb) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_action safety_corrective_actions;
begin
  perform private.check_action_fields(me, p_fields);
  v_action.id := private.save_row(
    me, 'safety_corrective_actions', null, p_fields,
    '{source_type, source_id, title, description, assigned_user_id, due_date, project_id, priority}'
  );
  select * into v_action from safety_corrective_actions where id = v_action.id;
  perform private.tell_assignee(me, v_action);
  return v_action.id;
end
$$;

-- An action belongs to the project of what raised it.
create function create_norva_site_safety_corrective_action(
  p_source_type text, p_source_id uuid, p_title text, p_description text default null,
  p_assigned_user_id uuid default null, p_due_date date default null, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_fields jsonb := jsonb_build_object(
    'sourceType', p_source_type, 'title', p_title, 'description', p_description,
    'assignedUserId', p_assigned_user_id, 'dueDate', p_due_date,
    'clientCaptureId', p_capture_id
  );
  v_kind record;
  v_source jsonb;
  v_id uuid := private.sent_before('safety_corrective_actions', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'correctiveActionId', v_id);
  end if;
  select * into v_kind
  from (values
    ('FINDING', 'safety_findings', true, 'FINDING NOT FOUND IN THIS ORGANIZATION'),
    ('DRILL', 'safety_emergency_drills', true, 'DRILL NOT FOUND IN THIS ORGANIZATION'),
    ('INCIDENT', 'safety_incidents', true, 'INCIDENT NOT FOUND IN THIS ORGANIZATION'),
    ('MOC', 'safety_moc', true, 'CHANGE REQUEST NOT FOUND IN THIS ORGANIZATION'),
    ('OBSERVATION', 'safety_observations', false, 'OBSERVATION NOT FOUND IN THIS ORGANIZATION'),
    ('WORKER_REPORT', 'safety_worker_reports', false, 'REPORT NOT FOUND'),
    ('ASSURANCE', 'safety_assurance_checks', false, 'CHECK NOT FOUND'),
    ('SHIFT_INSPECTION', 'safety_shift_inspections', false, 'SHIFT INSPECTION NOT FOUND IN THIS ORGANIZATION')
  ) kind (source_type, sources, is_needed, refusal)
  where source_type = p_source_type and (is_needed or p_source_id is not null);
  if found then
    execute format('select to_jsonb(source) from %I source where id = $1 and organization_id = $2', v_kind.sources)
    into v_source using p_source_id, me.organization_id;
    if v_source is null then
      raise exception '%', v_kind.refusal;
    end if;
    v_fields := v_fields || jsonb_build_object('sourceId', p_source_id, 'projectId', coalesce(
      v_source ->> 'project_id', (select project_id::text from safety_equipment where id::text = v_source ->> 'equipment_id')
    )) || jsonb_strip_nulls(jsonb_build_object('priority', v_source -> 'severity'));
  end if;
  return json_build_object('success', true, 'correctiveActionId', private.raise_action(me, v_fields));
end
$$;

-- The action that the caller names, of their organisation, which nobody else changes meanwhile.
create function private.action_to_change(me private.member, p_id uuid) returns safety_corrective_actions
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_action safety_corrective_actions;
begin
  select * into v_action from safety_corrective_actions
  where id = p_id and organization_id = me.organization_id for update;
  if not found then
    raise exception 'CORRECTIVE ACTION NOT FOUND IN THIS ORGANIZATION';
  end if;
  return v_action;
end
$$;

-- What is to be done, by whom and until when.
create function private.task_of_action(p_action safety_corrective_actions) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object(
    'title', p_action.title, 'description', p_action.description, 'dueDate', p_action.due_date,
    'assignee', (select name from private.people where id = p_action.assigned_user_id)
  )
$$;

create function update_norva_site_safety_corrective_action_details(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_before safety_corrective_actions := private.action_to_change(me, p_id);
  v_action safety_corrective_actions;
begin
  if v_before.status in ('VERIFIED', 'CANCELLED') then
    raise exception 'A CLOSED ACTION CANNOT BE CHANGED';
  elsif me.role not in ('owner', 'admin') and me.id not in (v_before.created_by, v_before.assigned_user_id) is not false
  then
    raise exception 'ONLY THE CREATOR, THE ASSIGNEE, THE OWNER OR AN ADMIN MAY EDIT IT';
  end if;
  perform private.check_action_fields(me, p_fields);
  perform private.save_row(
    me, 'safety_corrective_actions', p_id, p_fields,
    '{title, description, assigned_user_id, due_date, priority, action_type, project_id}'
  );
  update safety_corrective_actions set edits = private.with_edit(edits) where id = p_id returning * into v_action;
  perform private.log_difference(
    'CORRECTIVE_ACTION', p_id, private.task_of_action(v_before), private.task_of_action(v_action)
  );
  if v_action.assigned_user_id is distinct from v_before.assigned_user_id then
    -- It waits for the one before no longer.
    perform private.settle_notices('CORRECTIVE_ACTION_.*', p_id);
    perform private.tell_assignee(me, v_action);
  end if;
  return json_build_object('success', true);
end
$$;

-- Moves an action on. A done one is verified, or goes back to whoever did it; then it ends.
create function update_norva_site_safety_corrective_action_status(
  p_id uuid, p_status text, p_note text default null, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_action safety_corrective_actions := private.action_to_change(me, p_id);
begin
  if (p_status in ('IN_PROGRESS', 'DONE', 'VERIFIED', 'CANCELLED')) is not true then
    raise exception 'INVALID STATUS';
  elsif v_action.status in ('VERIFIED', 'CANCELLED', p_status) then
    raise exception 'CORRECTIVE ACTION IS ALREADY %', v_action.status;
  elsif p_status = 'VERIFIED' and v_action.status <> 'DONE' then
    raise exception 'ONLY A DONE ACTION CAN BE VERIFIED';
  elsif p_status = 'CANCELLED' and v_action.status = 'DONE' then
    raise exception 'CORRECTIVE ACTION IS ALREADY %', v_action.status;
  elsif p_status = 'VERIFIED' then
    perform private.refuse_unseen(v_action.edits, p_seen);
  end if;
  update safety_corrective_actions set
    status = p_status, edits = case p_status when 'DONE' then private.with_edit(edits) else edits end,
    completion_note = case
      when p_status in ('DONE', 'CANCELLED') then private.typed(p_note) else completion_note
    end,
    completed_by = case p_status when 'DONE' then me.id when 'IN_PROGRESS' then null else completed_by end,
    completed_at = case p_status when 'DONE' then now() when 'IN_PROGRESS' then null else completed_at end,
    verified_by = case when p_status = 'VERIFIED' then me.id end,
    verified_at = case when p_status = 'VERIFIED' then now() end
  where id = p_id;
  perform private.log_event('CORRECTIVE_ACTION', p_id, 'STATUS_CHANGED', p_status, p_note);
  if p_status <> 'IN_PROGRESS' then
    perform private.settle_notices('CORRECTIVE_ACTION_.*', p_id);
  elsif v_action.status = 'DONE' then
    -- Whoever did it believes that it is over.
    perform private.tell_assignee(me, v_action);
  end if;
  return json_build_object('success', true);
end
$$;

-- Opens a defect again whose repair has not helped, unless the same was found on that machine since. One that may wait has the
-- days that were left when it was closed. The machine's log keeps how.
create function private.reopen_finding(p_finding uuid, p_reason text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_closed safety_findings;
begin
  select * into v_closed from safety_findings closed
  where id = p_finding and status = 'CLOSED' and not exists (
    select from safety_findings newer
    where newer.equipment_id = closed.equipment_id and newer.description = closed.description
      and newer.created_at > closed.created_at
  );
  if found then
    update safety_findings set
      status = 'OPEN', closure_note = null, closed_by = null, closed_at = null,
      due_date = private.today(organization_id) + (
        due_date - (closed_at at time zone private.time_zone(organization_id))::date
      )
    where id = p_finding;
    perform private.log_event('EQUIPMENT', v_closed.equipment_id, 'UPDATED', null, concat(
      v_closed.description, ': ', v_closed.closure_note, ' → ', p_reason
    ));
  end if;
end
$$;

-- Says whether a verified action has helped. One that has not is followed by a new one for the same cause, with as many days.
create function verify_norva_site_safety_capa_effectiveness(p_id uuid, p_result text, p_note text default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_action safety_corrective_actions := private.action_to_change(me, p_id);
begin
  if (p_result in ('EFFECTIVE', 'INEFFECTIVE')) is not true then
    raise exception 'INVALID ANSWER';
  elsif v_action.status <> 'VERIFIED' then
    raise exception 'EFFECTIVENESS IS CHECKED AFTER THE ACTION IS VERIFIED CLOSED';
  elsif v_action.effectiveness is not null then
    raise exception 'EFFECTIVENESS IS ALREADY RECORDED';
  elsif private.typed(p_note) is null then
    raise exception 'SAY WHAT SHOWS THE RISK OUTCOME WAS (OR WAS NOT) ACHIEVED';
  elsif v_action.completed_by = me.id then
    raise exception 'SOMEONE OTHER THAN THE PERSON WHO DID THE ACTION MUST JUDGE ITS EFFECTIVENESS';
  end if;
  update safety_corrective_actions set
    effectiveness = p_result, effectiveness_note = private.typed(p_note), effectiveness_by = me.id,
    effectiveness_at = now()
  where id = p_id;
  perform private.log_event('CORRECTIVE_ACTION', p_id, 'STATUS_CHANGED', p_result, p_note);
  if p_result = 'INEFFECTIVE' then
    insert into safety_corrective_actions (
      organization_id, source_type, source_id, title, description, priority, action_type, project_id, assigned_user_id,
      parent_action_id, due_date
    ) values (
      me.organization_id, v_action.source_type, v_action.source_id, v_action.title, private.typed(p_note),
      v_action.priority, v_action.action_type, v_action.project_id, (
        select id from users where id = v_action.assigned_user_id and status = 'active'
      ), p_id, private.today(me.organization_id) + greatest(
        v_action.due_date - (v_action.created_at at time zone private.time_zone(me.organization_id))::date, 0
      )
    ) returning * into v_action;
    perform private.tell_assignee(me, v_action);
    perform private.reopen_finding(v_action.source_id, v_action.description);
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  create_norva_site_safety_corrective_action, update_norva_site_safety_corrective_action_details,
  update_norva_site_safety_corrective_action_status, verify_norva_site_safety_capa_effectiveness
to authenticated;

create function private.dashboard_of_corrective_actions(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with action as (
      select action.*, private.is_overdue(action, today) as is_overdue, time_zone
      from safety_corrective_actions action
      cross join (
        select private.today(me.organization_id) as today, private.time_zone(me.organization_id) as time_zone offset 0
      ) clock
      where organization_id = me.organization_id
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'capaOpen', count(*) filter (where status in ('OPEN', 'IN_PROGRESS')),
        'capaOverdue', count(*) filter (where is_overdue),
        'capaClosed90', count(*) filter (
          where status in ('DONE', 'VERIFIED') and created_at > now() - interval '90 days'
        ),
        'capaTotal90', count(*) filter (where status <> 'CANCELLED' and created_at > now() - interval '90 days')
      ),
      'assetKpis', jsonb_build_object(
        'openCorrectiveActions', count(*) filter (where status in ('OPEN', 'IN_PROGRESS'))
      ),
      'capaByStatus', (
        select coalesce(jsonb_object_agg(status, count), '{}')
        from (select status, count(*) from action group by status) counted
      ),
      'capaOpened', (
        select coalesce(jsonb_object_agg(month, count), '{}')
        from (select to_char(created_at at time zone time_zone, 'YYYY-MM') as month, count(*) from action group by 1) counted
      ),
      'capaClosed', (
        select coalesce(jsonb_object_agg(month, count), '{}')
        from (
          select to_char(completed_at at time zone time_zone, 'YYYY-MM') as month, count(*)
          from action where status in ('DONE', 'VERIFIED') group by 1
        ) counted
      ),
      'attention', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'kind', 'CAPA_OVERDUE', 'id', id, 'title', title, 'due', due_date,
          'sev', case when priority = 'CRITICAL' then 1 else 2 end
        )), '[]')
        from action where is_overdue
      )
    )
    from action
  );
end
$$;

create function private.dashboard_sections_of_corrective_actions(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object(
      'capaOverdue', count(*) filter (where private.is_overdue(action, (select private.today(me.organization_id)))),
      'myActions', count(*) filter (where assigned_user_id = me.id and status in ('OPEN', 'IN_PROGRESS')),
      'effectivenessPending', count(*) filter (where status = 'VERIFIED' and effectiveness is null)
    ))
    from safety_corrective_actions action where organization_id = me.organization_id
  );
end
$$;

create function private.leading_indicators_of_corrective_actions(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object(
      'overdueCapa', count(*) filter (where private.is_overdue(action, (select private.today(me.organization_id)))),
      'capaEffectivenessRate', round(100.0
        * count(*) filter (where effectiveness = 'EFFECTIVE' and effectiveness_at > now() - p_days * interval '1 day')
        / nullif(count(*) filter (where effectiveness_at > now() - p_days * interval '1 day'), 0))
    ))
    from safety_corrective_actions action where organization_id = me.organization_id
  );
end
$$;

-- What had to be done about a contractor's accidents, people and machines.
create function private.contractor_record_of_corrective_actions(p_contractor uuid) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('correctiveActions', jsonb_build_object(
      'total', count(*),
      'open', count(*) filter (where status in ('OPEN', 'IN_PROGRESS')),
      'overdue', count(*) filter (where private.is_overdue(action, private.today(organization_id))),
      'completed', count(*) filter (where status in ('DONE', 'VERIFIED')),
      -- One without a due date is never late.
      'completedOnTime', count(*) filter (
        where status in ('DONE', 'VERIFIED')
          and ((completed_at at time zone private.time_zone(organization_id))::date > due_date) is not true
      )
    ))
    from safety_corrective_actions action
    where status <> 'CANCELLED' and source_id in (
      select id from safety_incidents where contractor_id = p_contractor
      union all
      select id from safety_observations where contractor_id = p_contractor
      union all
      select finding.id from safety_findings finding join safety_equipment asset on asset.id = equipment_id
      where contractor_id = p_contractor
    )
  );
end
$$;

-- Reminds whoever has to do it. Where that is nobody, or somebody who works on permits only, those who can give it to another
-- are reminded, too.
create function private.timed_work_of_corrective_actions(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.remind_of_date(
    private.who_acts(p_organization, assigned_user_id) || assigned_user_id, 'CORRECTIVE_ACTION_DUE',
    'CORRECTIVE_ACTION_OVERDUE', 'CORRECTIVE_ACTION', id, due_date, '{D3, DUE_TODAY}'
  )
  from safety_corrective_actions
  where organization_id = p_organization and status in ('OPEN', 'IN_PROGRESS') and due_date <= (select private.today(p_organization)) + 3
$$;

create function private.site_now_of_corrective_actions(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('counts', jsonb_build_object('overdueActions', count(*)))
  from safety_corrective_actions action
  where organization_id = me.organization_id and (p_project is null or coalesce(project_id, p_project) = p_project)
    and private.is_overdue(action, (select private.today(me.organization_id)))
$$;

create function private.search_of_corrective_actions() returns setof private.findable
language sql stable as $$
  select 'CORRECTIVE_ACTION', id, title, status, description from safety_corrective_actions
  where id in (select private.my_records('CORRECTIVE_ACTION'))
$$;
