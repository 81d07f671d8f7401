-- The activity log that every record has.
create table safety_record_events (
  id bigint generated always as identity primary key,
  organization_id uuid not null references organizations,
  record_type text not null references private.record_kinds,
  record_id uuid not null,
  action text not null,
  to_status text,
  approval_level text check (approval_level in ('SELF', 'FINAL')),
  -- None for what the system did by itself.
  actor_user_id uuid references users,
  note text,
  created_at timestamptz not null default now()
);
create index on safety_record_events (record_type, record_id, id);
create index on safety_record_events (organization_id, id);
create index on safety_record_events (actor_user_id);
alter table safety_record_events enable row level security;

-- Adds a line to a record's activity log, in the caller's name.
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
  v_organization uuid;
begin
  execute format('select organization_id from %s where id = $1', (private.record_kind(p_type)).records)
  into v_organization using p_id;
  insert into safety_record_events (
    organization_id, record_type, record_id, action, to_status, note, approval_level, actor_user_id
  ) values (
    v_organization, p_type, p_id, p_action, p_to_status, private.typed(p_note), p_level,
    (select id from private.find_member())
  );
end
$$;

-- Who did what to a record, from its beginning.
create function list_norva_site_safety_record_events(p_type text, p_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  perform private.member();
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
    where record_type = p_type and record_id = p_id
  );
end
$$;
grant execute on function list_norva_site_safety_record_events to authenticated;

-- What became of the records that the caller sees, among the newest events of the organisation: looking through all of
-- them would take the longer, the less somebody sees.
create function private.dashboard_sections_of_records(me private.member) returns jsonb
language sql stable set search_path = public, pg_temp as $$
  with event as materialized (
    select * from safety_record_events where organization_id = me.organization_id order by id desc limit 200
  ), visible as materialized (
    select key, id from private.record_kinds kind cross join lateral private.visible_records(
      key, array(select distinct record_id from event where record_type = key)
    )
  )
  select jsonb_build_object('activity', coalesce(jsonb_agg(jsonb_build_object(
    'at', created_at, 'type', record_type, 'id', record_id, 'action', action, 'actor', name
  ) || case
    -- Their note names the person.
    when action in ('SHARED', 'UNSHARED') then jsonb_build_object('to', note)
    else jsonb_build_object('to', to_status, 'note', note)
  end), '[]'))
  from (
    select * from event where (record_type, record_id) in (select key, id from visible) order by id desc limit 20
  ) event
  left join private.people on people.id = actor_user_id
$$;
