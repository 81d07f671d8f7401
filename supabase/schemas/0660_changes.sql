-- Changes to plant, methods, materials, people or places. Each is assessed before it happens, approved by somebody else,
-- checked before it starts, and closed when everything that it touches is settled.

create function private.are_flags(p_value jsonb, p_keys text[]) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select jsonb_typeof(p_value) = 'object' and not exists (
    select from jsonb_each(p_value) flag (key, value) where key <> all (p_keys) or jsonb_typeof(value) <> 'boolean'
  )
$$;

create table safety_moc (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  moc_number text not null,
  title text not null constraint "A TITLE IS REQUIRED" check (title <> ''),
  -- What lists and notifications call it.
  name text not null generated always as (moc_number || ' - ' || title) stored,
  change_type text not null default 'PERMANENT'
    constraint "INVALID CHANGE TYPE" check (change_type in ('PERMANENT', 'TEMPORARY', 'EMERGENCY')),
  category text not null default 'OTHER' constraint "INVALID CATEGORY" check (category in (
    'WORKPLACE', 'WORK_ORGANIZATION', 'WORKING_CONDITIONS', 'EQUIPMENT', 'PROCESS_TECHNOLOGY', 'PROCEDURE', 'MATERIALS',
    'PERSONNEL', 'LEGAL', 'HAZARD_KNOWLEDGE', 'DESIGN', 'OTHER'
  )),
  status text not null default 'DRAFT' check (
    status in ('DRAFT', 'SUBMITTED', 'APPROVED', 'REJECTED', 'IMPLEMENTED', 'CLOSED', 'CANCELLED')
  ),
  description text not null default '',
  reason text not null default '',
  technical_basis text not null default '',
  hazards text not null default '',
  risk_before text,
  risk_after text,
  -- What it affects, as {"TRAINING": true}.
  impact jsonb not null default '{}' constraint "INVALID ANSWERS" check (private.are_flags(impact, '{
    PEOPLE, PROCEDURES, DOCUMENTS, TRAINING, EQUIPMENT, EMERGENCY, PERMITS, LEGAL, ENVIRONMENT, CONTRACTORS
  }')),
  procedures_to_update text not null default '',
  training_required text not null default '',
  -- None for the head office.
  project_id uuid references safety_projects,
  area text not null default '',
  method_statement_id uuid references safety_method_statements,
  start_date date,
  end_date date,
  -- The review before start-up: by its question, the answer with its note, who gave it and when.
  pssr jsonb not null default '{}',
  approver_id uuid references users,
  decided_at timestamptz,
  decision_note text,
  -- An emergency that could not wait; it is decided afterwards.
  implemented_before_approval boolean not null default false,
  temporary_outcome text check (temporary_outcome in ('REVERTED', 'MADE_PERMANENT')),
  closure_note text,
  cancel_note text,
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  -- Who has written in it, each with the moment of their last change.
  edits jsonb not null default '{}',
  unique (organization_id, moc_number),
  constraint "CHOOSE THE RISK LEVEL" check (
    risk_before in ('LOW', 'MEDIUM', 'HIGH') and risk_after in ('LOW', 'MEDIUM', 'HIGH')
  ),
  constraint "A TEMPORARY CHANGE NEEDS AN END DATE" check (change_type <> 'TEMPORARY' or end_date is not null),
  constraint "THE END DATE IS BEFORE THE START DATE" check (end_date >= start_date)
);
create index on safety_moc (project_id);
create index on safety_moc (method_statement_id);
create index on safety_moc (approver_id);
create index on safety_moc (created_by);
alter table safety_moc enable row level security;

insert into private.record_kinds (key, records, name_column, readers, approver_column, awaiting_status) values (
  'MOC', 'safety_moc', 'name', '{admin, employee, supervisor, reviewer, viewer, work_supervisor}', 'approver_id', 'SUBMITTED'
);

-- It is past its draft, and not finished.
create function private.is_under_way(p_change safety_moc) returns boolean
language sql immutable as $$ select p_change.status in ('SUBMITTED', 'APPROVED', 'IMPLEMENTED') $$;

-- It was made, and counts until it is closed, or cancelled as undone: also where it was refused since, or is sent again.
create function private.is_made(p_change safety_moc) returns boolean
language sql immutable as $$
  select p_change.status = 'IMPLEMENTED'
    or p_change.implemented_before_approval and p_change.status not in ('CLOSED', 'CANCELLED')
$$;

-- Somebody has to decide it, be it that it was done already.
create function private.awaits_decision(p_change safety_moc) returns boolean
language sql immutable as $$
  select p_change.status = 'SUBMITTED'
    or p_change.status = 'IMPLEMENTED' and p_change.implemented_before_approval and p_change.decided_at is null
$$;

-- Whoever decides a change reads the plan of work that it names.
update private.record_kinds set read_by = $read_by$
  exists (
    select from safety_moc change
    where method_statement_id = record.id and approver_id = me.id and private.awaits_decision(change)
  )
$read_by$ where key = 'METHOD_STATEMENT';

-- Was to be undone by now.
create function private.is_overdue(p_change safety_moc, p_today date) returns boolean
language sql immutable as $$
  select coalesce(
    p_change.change_type = 'TEMPORARY' and p_change.status = 'IMPLEMENTED' and p_change.end_date < p_today, false
  )
$$;

-- The change that the caller names, of their organisation and not finished, which nobody else moves meanwhile.
create function private.change_to_move(me private.member, p_id uuid) returns safety_moc
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_change safety_moc;
begin
  select * into v_change from safety_moc where id = p_id and organization_id = me.organization_id for update;
  if v_change.id is null then
    raise exception 'CHANGE REQUEST NOT FOUND IN THIS ORGANIZATION';
  elsif v_change.status in ('CLOSED', 'CANCELLED') then
    raise exception 'THIS CHANGE REQUEST IS FINISHED';
  end if;
  return v_change;
end
$$;

-- Required actions that are not settled.
create function private.open_actions_of(p_change uuid) returns bigint
language sql stable security definer set search_path = public, pg_temp as $$
  select count(*) from safety_corrective_actions
  where source_type = 'MOC' and source_id = p_change and status not in ('VERIFIED', 'CANCELLED')
$$;

create function save_norva_site_safety_moc(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_before safety_moc;
  v_statement uuid := private.typed(p_fields ->> 'methodStatementId')::uuid;
  v_columns text[] := '{
    title, change_type, category, description, reason, technical_basis, area, project_id, hazards, risk_before, risk_after,
    impact, procedures_to_update, training_required, method_statement_id, start_date, end_date, updated_at
  }';
  v_year text := to_char(private.today(me.organization_id), 'YYYY');
  v_sent uuid := private.sent_before('safety_moc', p_fields ->> 'clientCaptureId');
begin
  if v_sent is not null then
    return json_build_object('mocId', v_sent);
  elsif p_id is not null then
    v_before := private.change_to_move(me, p_id);
    if v_before.status not in ('DRAFT', 'REJECTED') then
      raise exception 'ONLY A DRAFT OR REJECTED CHANGE REQUEST CAN BE EDITED';
    elsif me.id <> v_before.created_by and me.role not in ('owner', 'admin') then
      raise exception 'ONLY THE REQUESTER, THE OWNER OR AN ADMIN MAY EDIT IT';
    end if;
    -- Whoever revises a rejected one sends it again.
    update safety_moc set status = 'DRAFT', edits = private.with_edit(edits) where id = p_id;
  end if;
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  if v_statement is distinct from v_before.method_statement_id and v_statement is not null then
    perform private.access_to('METHOD_STATEMENT', v_statement);
  end if;
  p_fields := coalesce(p_fields, '{}') || jsonb_build_object('updatedAt', clock_timestamp());
  if p_id is null then
    v_columns := v_columns || '{moc_number, created_by}'::text[];
    p_fields := p_fields || jsonb_build_object('createdBy', me.id, 'mocNumber', concat_ws(
      '-', 'MOC', v_year, private.padded(private.next_number(me.organization_id, 'MOC ' || v_year), 4)
    ));
  end if;
  return json_build_object('mocId', private.save_row(me, 'safety_moc', p_id, p_fields, v_columns));
end
$$;

create function answer_norva_site_safety_moc_review(p_id uuid, p_key text, p_answer text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_change safety_moc := private.change_to_move(me, p_id);
begin
  if (v_change.status = 'APPROVED' or v_change.status = 'SUBMITTED' and v_change.change_type = 'EMERGENCY') is not true then
    raise exception 'THE PRE-START REVIEW IS DONE AFTER APPROVAL';
  elsif (p_key in ('SPEC', 'PROCEDURES', 'HAZARD_ANALYSIS', 'TRAINING', 'DOCUMENTS', 'COMMUNICATED')) is not true then
    raise exception 'INVALID REVIEW ITEM';
  elsif (p_answer in ('YES', 'NO', 'NA')) is not true then
    raise exception 'INVALID ANSWER';
  end if;
  update safety_moc set updated_at = clock_timestamp(), pssr = pssr || jsonb_build_object(p_key, jsonb_build_object(
    'answer', p_answer, 'note', private.typed(p_note), 'by', me.id, 'at', now()
  ))
  where id = p_id;
  return json_build_object('success', true);
end
$$;

grant execute on function save_norva_site_safety_moc, answer_norva_site_safety_moc_review to authenticated;

-- A required action belongs to a change that is still open. What follows one that did not help may come later.
create function private.check_change_of_action() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.change_to_move((null, new.organization_id, null)::private.member, new.source_id);
  return new;
end
$$;
create trigger check_change_of_action before insert on safety_corrective_actions
  for each row when (new.source_type = 'MOC' and new.parent_action_id is null)
  execute function private.check_change_of_action();

create function private.site_now_of_changes(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object(
    'changesInProgress', coalesce(jsonb_agg(jsonb_build_object('number', moc_number, 'title', title) order by moc_number)
      filter (where status = 'APPROVED' or private.is_made(change)), '[]'),
    'counts', jsonb_build_object('pendingApprovals', count(*) filter (where status = 'SUBMITTED'))
  )
  from safety_moc change
  where organization_id = me.organization_id and (p_project is null or coalesce(project_id, p_project) = p_project)
$$;

create function private.search_of_changes() returns setof private.findable
language sql stable as $$
  select 'MOC', id, name, status, concat_ws(' ', description, area) from safety_moc
  where id in (select private.my_records('MOC'))
$$;

-- What is bridged or taken out for a while, or was before anybody had approved it. Whoever makes such a change seldom comes back to
-- say so: a temporary one counts from its first day to its last, and an emergency from when it was sent to its last day, if it has one.
create function private.known_places_of_changes(p_organization uuid) returns setof private.known_place
language sql stable as $$
  select
    3, coalesce(start_date, created_at), nullif(area, ''), null::private.place, project_id, null::uuid, null::uuid[], null::uuid,
    null::text[], null, title, null, false, 'MOC', id
  from safety_moc change
  where organization_id = p_organization and risk_after is distinct from 'LOW' and (
    private.is_made(change) and (change_type <> 'PERMANENT' or implemented_before_approval)
    or change_type = 'TEMPORARY' and status = 'APPROVED'
      and (select private.today(p_organization)) between coalesce(start_date, '-infinity') and end_date
    or change_type = 'EMERGENCY' and private.is_under_way(change)
      and (end_date < (select private.today(p_organization))) is not true
  )
$$;
