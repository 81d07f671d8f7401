-- Records that people author are private: to their creator, the organisation's owner, whom they are shared with, and
-- the final approver chosen for them. Others are open to everyone whose role reads them. What that means is decided
-- here, for every kind of record. A kind joins by its row in `record_kinds`.

create table private.record_kinds (
  key text primary key,
  -- The table, with the columns id, organization_id, created_by and deleted_at; private ones that are written, sent and
  -- approved also have a status. None for files that belong to no record.
  records regclass,
  -- The roles that see every record of the kind. A private kind has none.
  readers text[] not null default '{}',
  -- The roles that may be given more than view access.
  writers text[] not null default '{admin, employee, supervisor}',
  -- For kinds that a chosen person approves in the end: where a return leads. Their table also has the columns
  -- approval_level, final_approver_id, approved_by and approved_at.
  returned_status text,
  -- The kind whose records take these along when they are deleted, and the column that names them.
  part_of text references private.record_kinds,
  part_of_column name,
  -- What notifications call a record of this kind, when it is not the table's name.
  notified_as text,
  -- The columns from which the list of all files takes a record's name, and a heading above it.
  name_column name not null default 'title',
  group_column name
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

-- Members as records speak of them: with a name, and 'owner' or the key of their role.
create view private.people with (security_invoker = true) as
  select
    users.id, organization_id, status, coalesce(nullif(full_name, ''), email) as name,
    case when is_owner then 'owner' else role_key end as role
  from users join roles on roles.id = role_id;

create function private.record_kind(p_type text) returns private.record_kinds
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_kind private.record_kinds;
begin
  select * into v_kind from private.record_kinds where key = p_type;
  if v_kind.key is null then
    raise exception 'INVALID RECORD TYPE';
  end if;
  return v_kind;
end
$$;

create function private.writes(p_role text, p_kind private.record_kinds) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select p_role = 'owner' or p_role = any (p_kind.writers)
$$;

-- Who is calling, as someone who writes records of this kind.
create function private.author(p_type text) returns private.member
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  if not private.writes(me.role, private.record_kind(p_type)) then
    perform private.writer();
    raise exception 'SITE SUPERVISORS DO NOT AUTHOR OR APPROVE METHOD STATEMENTS OR RISK ASSESSMENTS';
  end if;
  return me;
end
$$;

-- The records of a kind that the caller sees, perhaps only those among `p_ids`, and how they may treat each: 'OWN',
-- 'APPROVE' (which includes editing), 'EDIT' or 'VIEW'. Whoever's role does not write such records only views them,
-- whatever they once wrote or were given.
create function private.visible_records(p_type text, p_ids uuid[] default null)
returns table (id uuid, access text, record jsonb)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.find_member();
  v_kind private.record_kinds := private.record_kind(p_type);
  v_reads boolean := me.role = 'owner' or me.role = any (v_kind.readers);
  v_writes boolean := private.writes(me.role, v_kind);
begin
  if v_kind.records is null then
    return query select file_id, case when v_writes then 'EDIT' else 'VIEW' end, '{}'::jsonb
    from unnest(p_ids) file_id where v_reads and file_id is not null;
    return;
  end if;
  return query execute format(
    $query$
      select id, case when $6 then access else 'VIEW' end, record
      from (
        select id, to_jsonb(record) as record, case
          when $3 = 'owner' or created_by = $1 then 'OWN'
          when $5 then 'EDIT'
          when permission is not null then permission
          when to_jsonb(record) ->> 'final_approver_id' = $1::text then 'VIEW'
        end as access
        from %s record
        left join safety_record_shares on record_type = $4 and record_id = id and user_id = $1
        where organization_id = $2 and deleted_at is null and ($7 is null or id = any ($7))
      ) record
      where access is not null
    $query$, v_kind.records
  ) using me.id, me.organization_id, me.role, p_type, v_reads, v_writes, p_ids;
end
$$;

-- How the caller may treat a record; null when it is not theirs to see.
create function private.record_access(p_type text, p_id uuid) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select access from private.visible_records(p_type, array[p_id])
$$;
-- Policies of what belongs to a record ask for it.
grant execute on function private.record_access to authenticated;

create function private.find_record(p_type text, p_id uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select record from private.visible_records(p_type, array[p_id])
$$;

-- The same for a record that the caller names: it must be theirs to see.
create function private.access_to(p_type text, p_id uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_access text := private.record_access(p_type, p_id);
begin
  if v_access is null then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  end if;
  return v_access;
end
$$;

-- Refuses whoever may not change a record.
create function private.require_edit(p_type text, p_id uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if private.access_to(p_type, p_id) = 'VIEW' then
    raise exception 'YOU DO NOT HAVE ACCESS TO CHANGE THIS %', replace(p_type, '_', ' ');
  end if;
end
$$;

-- The kind of a private record, which alone is shared, and deleted by those who may edit it.
create function private.private_kind(p_type text) returns private.record_kinds
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_kind private.record_kinds := private.record_kind(p_type);
begin
  if v_kind.readers <> '{}' then
    raise exception 'INVALID RECORD TYPE';
  end if;
  return v_kind;
end
$$;

-- For the policies of tables with thousands of records: `id in (select private.records_shared_with_me('TASK'))`.
create function private.records_shared_with_me(p_type text) returns setof uuid
language sql stable security definer set search_path = public, pg_temp as $$
  select record_id from safety_record_shares
  where record_type = p_type and user_id = (select id from private.find_member())
$$;
grant execute on function private.records_shared_with_me to authenticated;

-- Whether a record is still being written, rather than sent to somebody or approved.
create function private.is_draft(p_status text) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select p_status in ('DRAFT', 'AI_ANALYZED', 'CHANGES_REQUESTED', 'REVISION_REQUIRED')
$$;

-- Tells one person of a record, which the notification names and opens. Timed work tells of it without a caller.
create function private.notify_of_record(
  p_recipient uuid,
  p_notice text,
  p_title text,
  p_type text,
  p_id uuid,
  p_data jsonb default '{}'
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_kind private.record_kinds := private.record_kind(p_type);
  v_name text;
begin
  execute format('select %I from %s where id = $1', v_kind.name_column, v_kind.records) into v_name using p_id;
  perform private.notify(
    p_recipient, p_notice, p_title, coalesce(v_name, ''),
    jsonb_build_object('recordType', p_type, 'subject', v_name) || p_data,
    coalesce(v_kind.notified_as, v_kind.records::text), p_id
  );
end
$$;
