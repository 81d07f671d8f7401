-- Records that people author are private: to their creator, the organisation's owner, and whom they are shared with.
-- What that means is decided here, for every kind of record. A kind joins by its row in `record_kinds`.

create table private.record_kinds (
  key text primary key,
  -- Has the columns id, organization_id, created_by and deleted_at.
  records regclass not null unique
);
alter table private.record_kinds enable row level security;

create table safety_record_shares (
  record_type text not null references private.record_kinds,
  record_id uuid not null,
  user_id uuid not null references users,
  permission text not null check (permission in ('VIEW', 'EDIT', 'APPROVE')),
  shared_by uuid not null references users,
  created_at timestamptz not null default now(),
  primary key (record_type, record_id, user_id)
);
create index on safety_record_shares (user_id, record_type);
create index on safety_record_shares (shared_by);
alter table safety_record_shares enable row level security;

create table safety_record_events (
  id bigint generated always as identity primary key,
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
create index on safety_record_events (actor_user_id);
alter table safety_record_events enable row level security;

-- How the caller may treat a record: 'OWN', 'APPROVE' (which includes editing), 'EDIT', 'VIEW', or null when it is not
-- theirs to see.
create function private.record_access(p_type text, p_id uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.find_member();
  v_records regclass := (select records from private.record_kinds where key = p_type);
  v_creator uuid;
begin
  if v_records is null then
    raise exception 'INVALID RECORD TYPE';
  end if;
  execute format(
    'select created_by from %s where id = $1 and organization_id = $2 and deleted_at is null', v_records
  ) into v_creator using p_id, me.organization_id;
  return case
    when v_creator is null then null
    when v_creator = me.id or me.role = 'owner' then 'OWN'
    else (
      select permission from safety_record_shares
      where record_type = p_type and record_id = p_id and user_id = me.id
    )
  end;
end
$$;

-- For the policies of tables with thousands of records: `id in (select private.records_shared_with_me('TASK'))`.
create function private.records_shared_with_me(p_type text) returns setof uuid
language sql stable security definer set search_path = public, pg_temp as $$
  select record_id from safety_record_shares
  where record_type = p_type and user_id = (select id from private.find_member())
$$;
grant execute on function private.records_shared_with_me to authenticated;

-- Adds a line to a record's activity log, in the caller's name.
create function private.log_event(
  p_type text,
  p_id uuid,
  p_action text,
  p_to_status text default null,
  p_note text default null,
  p_level text default null
) returns void
language sql security definer set search_path = public, pg_temp as $$
  insert into safety_record_events (record_type, record_id, action, to_status, note, approval_level, actor_user_id)
  values (p_type, p_id, p_action, p_to_status, nullif(p_note, ''), p_level, (select id from private.find_member()))
$$;
