-- Records that people author are private: to their creator, the organisation's owner, whom they are shared with, and
-- the final approver chosen for them. Others are open to everyone whose role reads them. What that means is decided
-- here, for every kind of record. A kind joins by its row in `record_kinds`.

create table private.record_kinds (
  key text primary key,
  -- Other names that requests and the folders of files give to the kind: an asset is also equipment.
  other_names text[] not null default '{}',
  -- The table, with the columns id and organization_id, and deleted_at where records can be deleted; private ones that
  -- are written, sent and approved also have a status. None for files that belong to no record.
  records regclass,
  -- The column that names who made a record. None where nobody may know.
  creator_column name default 'created_by',
  -- The roles that see every record of the kind. A private kind has none.
  readers text[] not null default '{}',
  -- The roles that may be given more than view access.
  writers text[] not null default '{admin, employee, supervisor}',
  -- Who else sees a record and works on it, as a condition on `record` and on the member `me`:
  -- 'me.id in (record.area_owner_id, record.work_supervisor_id)'.
  taking_part text not null default 'false',
  -- Who else reads a record, as such a condition.
  read_by text not null default 'false',
  -- For kinds that a chosen person decides: the column that names them, and the status in which a record waits for them.
  approver_column name not null default 'final_approver_id',
  awaiting_status text not null default 'UNDER_REVIEW',
  -- For kinds that are approved in the end as `0212_record_approvals.sql` has it: where a return leads. Their table also
  -- has the columns approval_level, approved_by and approved_at.
  returned_status text,
  -- The kind whose records take these along when they are deleted, and the column that names them.
  part_of text references private.record_kinds,
  part_of_column name,
  -- What notifications call a record of this kind, when it is not the table's name.
  notified_as text,
  -- The column that names a record.
  name_column name not null default 'title',
  -- What tells a record from others of its name, as an expression on `record`: 'asset_code'.
  mark text not null default 'null',
  -- What the list of all files sorts a record's files under, as an expression on `record`, in English and in Arabic:
  -- 'activity_key', or '(select name from safety_asset_types where id = record.asset_type_id)'.
  heading text not null default 'null',
  heading_ar text not null default 'null',
  -- What the list of projects and sites counts the records as, such as 'openCorrectiveActions', and a condition on
  -- `record` for those that count.
  counted_as text,
  counted_when text not null default 'true',
  -- The column that names the contractor whose portal accounts add files to a record.
  contractor_column name,
  -- Their files open only to whoever is told people's national numbers and health, for both stand in them.
  files_are_personal boolean not null default false,
  -- Signatures on these records open only to whoever has said why; others are shown with their record.
  signatures_need_purpose boolean not null default false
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
  select * into v_kind from private.record_kinds where key = p_type or p_type = any (other_names);
  if v_kind.key is null then
    raise exception 'INVALID RECORD TYPE';
  end if;
  return v_kind;
end
$$;

create function private.writes(p_role text, p_kind private.record_kinds) returns boolean
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  return p_role = 'owner' or p_role = any (p_kind.writers);
end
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

create function private.has_column(p_table regclass, p_column name) returns boolean
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return exists (select from pg_attribute where attrelid = p_table and attname = p_column and not attisdropped);
end
$$;

-- The records of a kind that the caller sees, perhaps only those among `p_ids`, and how they may treat each: 'OWN',
-- 'APPROVE' (which includes editing), 'EDIT' or 'VIEW'. Whoever's role does not write such records only views them,
-- whatever they once wrote or were given. For many records ask once, with all their ids.
create function private.visible_records(p_type text, p_ids uuid[] default null) returns table (id uuid, access text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.find_member();
  v_kind private.record_kinds := private.record_kind(p_type);
  v_reads boolean := me.role = 'owner' or me.role = any (v_kind.readers);
  v_writes boolean := private.writes(me.role, v_kind);
begin
  -- Who works on permits only sees nothing else, also where they had another role before.
  if me.role = 'work_supervisor' and not v_reads and not v_writes then
    return;
  end if;
  if v_kind.records is null then
    return query select file_id, case when v_writes then 'EDIT' else 'VIEW' end
    from unnest(p_ids) file_id where v_reads and file_id is not null;
    return;
  end if;
  return query execute format(
    $query$
      select id, case when $3 then access else 'VIEW' end
      from (
        select record.id, case
          when me.role = 'owner' or %s = me.id then 'OWN'
          when $2 then 'EDIT'
          when permission is not null then permission
          when %s then 'EDIT'
          when %s = me.id or %s then 'VIEW'
        end as access
        from %s record
        cross join (select ($1).id, ($1).organization_id, ($1).role) me
        left join safety_record_shares on record_type = $4 and record_id = record.id and user_id = me.id
        where record.organization_id = me.organization_id and %s and ($5 is null or record.id = any ($5))
      ) record
      where access is not null
    $query$,
    coalesce('record.' || quote_ident(v_kind.creator_column), 'null'),
    v_kind.taking_part,
    case when private.has_column(v_kind.records, v_kind.approver_column)
      then 'record.' || quote_ident(v_kind.approver_column) else 'null' end,
    v_kind.read_by,
    v_kind.records,
    case when private.has_column(v_kind.records, 'deleted_at') then 'record.deleted_at is null' else 'true' end
  ) using me, v_reads, v_writes, v_kind.key, p_ids;
end
$$;

-- For policies, which then ask once per query: `id in (select private.my_records('PERMIT'))`.
create function private.my_records(p_type text) returns setof uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query select id from private.visible_records(p_type);
end
$$;
grant execute on function private.my_records to authenticated;

-- How the caller may treat a record; null when it is not theirs to see.
create function private.record_access(p_type text, p_id uuid) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select access from private.visible_records(p_type, array[p_id])
$$;
-- Policies of what belongs to a record ask for it.
grant execute on function private.record_access to authenticated;

-- The row of a record, whoever asks.
create function private.find_record(p_type text, p_id uuid) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_record jsonb;
begin
  execute format('select to_jsonb(record) from %s record where id = $1', (private.record_kind(p_type)).records)
  into v_record using p_id;
  return v_record;
end
$$;

-- What records are called, and what their files are sorted under, whoever asks. A name that the organisation has twice is
-- followed by the record's mark.
create function private.titles_of(p_type text, p_ids uuid[])
returns table (id uuid, name text, name_ar text, heading text, heading_ar text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_kind private.record_kinds := private.record_kind(p_type);
begin
  if v_kind.records is not null then
    return query execute format(
      $query$
        select id, %1$I || coalesce(' · ' || case when %2$s is not null and exists (
          select from %3$s twin
          where twin.organization_id = record.organization_id and twin.%1$I = record.%1$I and twin.id <> record.id
        ) then %2$s end, ''), to_jsonb(record) ->> %4$L, (%5$s)::text, (%6$s)::text
        from %3$s record where id = any ($1)
      $query$,
      v_kind.name_column, v_kind.mark, v_kind.records, v_kind.name_column || '_ar', v_kind.heading, v_kind.heading_ar
    ) using p_ids;
  end if;
end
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

-- Whether the caller may change a record, whatever its status: pages offer it by that.
create function norva_site_safety_can_edit_record(p_type text, p_id uuid) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  perform private.member();
  return coalesce(private.record_access(p_type, p_id) <> 'VIEW', false);
end
$$;
grant execute on function norva_site_safety_can_edit_record to authenticated;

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

-- For the policies of private kinds with thousands of records, which say the rest themselves.
create function private.records_shared_with_me(p_type text) returns setof uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select record_id from safety_record_shares
  where record_type = p_type and user_id = (select id from private.find_member());
end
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
  p_type text,
  p_id uuid,
  p_data jsonb default '{}',
  p_priority text default 'NORMAL'
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_kind private.record_kinds := private.record_kind(p_type);
  v_name text := (select name from private.titles_of(p_type, array[p_id]));
begin
  perform private.notify(
    p_recipient, p_notice, coalesce(v_name, ''),
    jsonb_build_object('recordType', v_kind.key, 'subject', v_name) || p_data,
    coalesce(v_kind.notified_as, v_kind.records::text), p_id, p_priority
  );
end
$$;
