-- The activity log that every record has. A trigger writes it for every kind, from its row in `record_kinds` on, so that
-- no function can forget it.
create table safety_record_events (
  id bigint generated always as identity primary key,
  organization_id uuid not null references organizations,
  record_type text not null references private.record_kinds,
  record_id uuid not null,
  action text not null,
  from_status text,
  to_status text,
  approval_level text check (approval_level in ('SELF', 'FINAL')),
  -- None for what the system did by itself, and for whoever may not be known.
  actor_user_id uuid references users,
  note text,
  created_at timestamptz not null default now(),
  transaction_id xid8 not null default pg_current_xact_id()
);
create index on safety_record_events (record_type, record_id, id);
create index on safety_record_events (organization_id, created_at desc, id desc);
create index on safety_record_events (actor_user_id);
alter table safety_record_events enable row level security;

-- Notes that a record was made, changed, moved to another status or deleted. Of one person's changes in a row the first
-- is noted, and what changes together with a decision is no change of its own.
create function private.log_change() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  -- A record says the same when these change: a crane may be hired after its lift plan was approved.
  v_silent text[] := '{updated_at, approved_machines}';
  v_record jsonb := to_jsonb(new);
  v_before jsonb := case tg_op when 'UPDATE' then to_jsonb(old) end;
  v_status text := v_record ->> 'status';
  v_action text := case
    when v_before is null then 'CREATED'
    when v_record ->> 'deleted_at' is distinct from v_before ->> 'deleted_at' then 'DELETED'
    when v_status is distinct from v_before ->> 'status' then 'STATUS_CHANGED'
    when v_record - v_silent <> v_before - v_silent then 'UPDATED'
  end;
  -- Somebody signed in may have reported without a name.
  v_actor uuid := case v_action when 'CREATED' then v_record ->> tg_argv[1] else (private.find_member()).id::text end;
  v_latest safety_record_events;
begin
  if v_action is null then
    return null;
  elsif v_action = 'UPDATED' then
    select * into v_latest from safety_record_events
    where record_type = tg_argv[0] and record_id = new.id order by id desc limit 1;
    if v_latest.transaction_id = pg_current_xact_id()
      or v_latest.action in ('CREATED', 'UPDATED') and v_latest.actor_user_id is not distinct from v_actor
      and v_latest.created_at > now() - interval '1 hour' then
      return null;
    end if;
  elsif v_action = 'STATUS_CHANGED' then
    delete from safety_record_events
    where record_type = tg_argv[0] and record_id = new.id and transaction_id = pg_current_xact_id() and action = 'UPDATED';
  end if;
  insert into safety_record_events (
    organization_id, record_type, record_id, action, from_status, to_status, actor_user_id, created_at
  ) values (
    new.organization_id, tg_argv[0], new.id, v_action, v_before ->> 'status',
    case when v_action in ('CREATED', 'STATUS_CHANGED') then v_status end, v_actor,
    coalesce(case v_action when 'CREATED' then (v_record ->> 'created_at')::timestamptz end, now())
  );
  return null;
end
$$;

create function private.log_changes_of_kind() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  -- Another kind, of other files on the same records, has no history of its own.
  if exists (select from pg_trigger where tgrelid = new.records and tgname = 'log_change') then
    return null;
  end if;
  execute format(
    'create trigger log_change after insert or update on %s for each row execute function private.log_change(%L, %L)',
    new.records, new.key, new.creator_column
  );
  return null;
end
$$;
create trigger log_changes_of_kind after insert on private.record_kinds
for each row when (new.records is not null) execute function private.log_changes_of_kind();

-- Adds a line to a record's activity log, in the caller's name. When the caller has just changed the record, moved it to
-- `p_to_status` or deleted it, this says how and why, in place of the line that is there already.
create function private.log_event(
  p_type text,
  p_id uuid,
  p_action text,
  p_to_status text default null,
  p_note text default null,
  p_level text default null
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_kind private.record_kinds := private.record_kind(p_type);
  -- Whatever has no records of its own is the organisation's.
  v_organization uuid := p_id;
begin
  update safety_record_events
  set action = p_action, to_status = coalesce(p_to_status, to_status), note = private.typed(p_note), approval_level = p_level
  where record_type = v_kind.key and record_id = p_id and transaction_id = pg_current_xact_id() and (
    action = 'STATUS_CHANGED' and to_status = p_to_status
    or action = 'DELETED' and p_action = 'DELETED'
    -- What the trigger does not know: a status of the kind's own, a decision that leaves the status as it is, or what has changed.
    or action = 'UPDATED' and (p_to_status is not null or note is null)
  );
  if found then
    return;
  end if;
  if v_kind.records is not null then
    execute format('select organization_id from %s where id = $1', v_kind.records) into v_organization using p_id;
  end if;
  insert into safety_record_events (
    organization_id, record_type, record_id, action, to_status, note, approval_level, actor_user_id
  ) values (
    v_organization, v_kind.key, p_id, p_action, p_to_status, private.typed(p_note), p_level,
    (private.find_member()).id
  );
end
$$;

-- Says in a record's activity log what somebody has changed, a line each: "2030-01-15 → 2030-02-15". What people read of the
-- record stands under the same names in both. Where many have one log, each line begins with the name of `p_rule`:
-- "pressure systems · requires isolation: true → false".
create function private.log_difference(p_type text, p_id uuid, p_before jsonb, p_now jsonb, p_rule text default null)
returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.log_event(p_type, p_id, 'UPDATED', null, left(string_agg(regexp_replace(concat(
    p_rule || ' · ' || replace(name, '_', ' ') || ': ', coalesce(p_before ->> name, '—'), ' → ', coalesce(value, '—')
  ), '\s+', ' ', 'g'), E'\n' order by name), 20000))
  from jsonb_each_text(p_now) now (name, value) where value is distinct from p_before ->> name
  having count(*) > 0
$$;

-- Who did what to a record, from its beginning.
create function list_norva_site_safety_record_events(p_type text, p_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  perform private.access_to(p_type, p_id);
  return (
    select coalesce(json_agg(json_build_object(
      'action', action,
      'toStatus', to_status,
      'approvalLevel', approval_level,
      'actorName', name,
      'actorRole', role,
      'at', created_at,
      'note', note
    ) order by event.id), '[]')
    from safety_record_events event left join private.people actor on actor.id = actor_user_id
    where record_type = (private.record_kind(p_type)).key and record_id = p_id
      and event.organization_id = me.organization_id
  );
end
$$;
grant execute on function list_norva_site_safety_record_events to authenticated;

-- What became of the records that the caller sees, among the newest events of the organisation: looking through all of
-- them would take the longer, the less somebody sees. Plain registers, such as medical examinations, are not told of.
create function private.dashboard_sections_of_records(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with event as materialized (
      select * from safety_record_events where organization_id = me.organization_id and record_type = any(
        '{TASK, METHOD_STATEMENT, RISK_ASSESSMENT, PERMIT, CRITICAL_CONTROL, MOC, INCIDENT, OBSERVATION, WORKER_REPORT,
          LIFT_PLAN, SHIFT_LOGBOOK, EMERGENCY, TOOLBOX_TALK, WORKER, CONTRACTOR, ASSURANCE_CHECK, EQUIPMENT, PERMIT_RULE}'
      )
      order by created_at desc, id desc limit 200
    ), visible as materialized (
      select record_type, id from (select record_type, array_agg(distinct record_id) as ids from event group by 1) kind
      cross join lateral private.visible_records(record_type, ids)
    ), shown as materialized (
      select * from event where (record_type, record_id) in (select * from visible)
      order by created_at desc, id desc limit 20
    ), title as (
      select record_type, title.id, name from (select record_type, array_agg(record_id) as ids from shown group by 1) kind
      cross join lateral private.titles_of(record_type, ids) title
    )
    select jsonb_build_object('activity', coalesce(jsonb_agg(jsonb_build_object(
      'at', created_at, 'type', shown.record_type, 'id', record_id, 'action', action, 'actor', actor.name
    ) || case
      -- Their note names the person.
      when action in ('SHARED', 'UNSHARED') then jsonb_build_object('to', note, 'note', title.name)
      else jsonb_build_object('to', to_status, 'note', concat_ws(': ', title.name, note))
    end order by created_at desc, shown.id desc), '[]'))
    from shown
    left join title on title.record_type = shown.record_type and title.id = record_id
    left join private.people actor on actor.id = actor_user_id
  );
end
$$;
