-- Records that were made, by the id of the request that made them: the answer may have been lost, and the request sent again.
create table private.sent_records (
  -- A member, or whatever else lets somebody send: a link, for instance.
  sent_by uuid,
  records regclass,
  capture_id text,
  record_id uuid not null,
  sent_at timestamptz not null default now(),
  primary key (sent_by, records, capture_id)
);
alter table private.sent_records enable row level security;

-- What this request has made before, unless it was deleted since. The same one, sent at this moment, is waited for. A request
-- without an id is always a new one.
create function private.sent_before(p_table regclass, p_capture text, p_sender uuid default (private.find_member()).id)
returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_id uuid;
begin
  perform pg_advisory_xact_lock(hashtextextended(p_sender || p_capture, 0));
  select record_id into v_id from private.sent_records
  where sent_by = p_sender and records = p_table and capture_id = p_capture;
  if found then
    execute format('select id from %s made where id = $1 and to_jsonb(made) ->> ''deleted_at'' is null', p_table)
    into v_id using v_id;
  end if;
  return v_id;
end
$$;

create function private.remember_sent(
  p_table regclass, p_capture text, p_record uuid, p_sender uuid default (private.find_member()).id
) returns void
language sql security definer set search_path = public, pg_temp as $$
  insert into private.sent_records (sent_by, records, capture_id, record_id)
  select p_sender, p_table, p_capture, p_record where p_capture is not null
  on conflict (sent_by, records, capture_id) do update set record_id = excluded.record_id
$$;

-- Nobody sends a request again after so long.
create function private.daily_work_of_sent_records(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from private.sent_records where sent_at < now() - interval '30 days'
$$;

-- Whether this is a list of lines, each of named texts. A page that draws all of them at once fails on anything else.
create function private.are_lines(p_value jsonb) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select jsonb_typeof(p_value) = 'array' and not jsonb_path_exists(
    p_value, 'strict $[*] ? (@.type() != "object" || exists (@.* ? (@.type() != "string" && @.type() != "null")))'
  )
$$;

-- What somebody made of p_before, a list or several values under their names, together with what others have made of it
-- since: what they added stays, what they took away does not return, and what they changed keeps its place. Without
-- p_before it is taken as it is.
create function private.merged(p_stored jsonb, p_before jsonb, p_mine jsonb) returns jsonb
language sql immutable set search_path = public, pg_temp as $$
  select case when jsonb_typeof(p_before) = 'array' and jsonb_typeof(p_stored) = 'array' then (
    select coalesce(jsonb_agg(one order by place, part), '[]')
    from (
      select 1 as part, place, one from jsonb_array_elements(p_mine) with ordinality mine (one, place)
      where one in (select jsonb_array_elements(p_stored)) or one not in (select jsonb_array_elements(p_before))
      union all
      select 2, place, one from jsonb_array_elements(p_stored) with ordinality stored (one, place)
      where one not in (select jsonb_array_elements(p_before)) and one not in (select jsonb_array_elements(p_mine))
    ) kept
  ) when jsonb_typeof(p_before) = 'object' and jsonb_typeof(p_stored) = 'object' then (
    select (p_stored - coalesce(array_agg(key) filter (where not p_mine ? key), '{}'))
      || coalesce(jsonb_object_agg(key, p_mine -> key) filter (where p_mine ? key), '{}')
    from jsonb_object_keys(p_before || p_mine) key where p_mine -> key is distinct from p_before -> key
  ) else p_mine end
$$;

-- Adds a row to one of the caller's organisation's registers, or changes the given fields of one, and returns its id.
-- `p_columns` are those that a caller may set. A field counts only by the browser's name, by which its caller checks it:
-- `siteId` is `site_id`. The table's own constraints refuse what is wrong: each is named with the sentence that says so. A
-- new row is remembered by the `clientCaptureId` among its fields: the same request sent again is answered with that row, and
-- changes nothing. Of a list among them, `before` can say what it was when the form opened: what others have added to it
-- since stays.
create function private.save_row(
  me private.member, p_table regclass, p_id uuid, p_fields jsonb, p_columns text[]
) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_stored jsonb;
  v_given jsonb;
  v_columns text;
  v_id uuid := private.sent_before(p_table, p_fields ->> 'clientCaptureId', me.id);
  v_refusal text;
begin
  if v_id is not null then
    return v_id;
  end if;
  if p_fields ? 'before' then
    execute format('select to_jsonb(one) from %s one where organization_id = $1 and id = $2 for no key update', p_table)
    into v_stored using me.organization_id, p_id;
  end if;
  select jsonb_object_agg(attname, coalesce(
    case when jsonb_typeof(value) = 'string' then to_jsonb(private.typed(value #>> '{}'))
      else nullif(private.merged(v_stored -> attname::text, p_fields -> 'before' -> key, value), 'null') end,
    case when attnotnull and atttypid = 'text'::regtype then to_jsonb(''::text) end
  )), string_agg(quote_ident(attname), ', ')
  into v_given, v_columns
  from pg_attribute left join jsonb_each(p_fields) field (key, value)
    on attname = lower(regexp_replace(key, '([A-Z])', '_\1', 'g')) and key ~ '^[a-zA-Z0-9]+$'
  where attrelid = p_table and attname = any (p_columns)
    and (key is not null or p_id is null and attnotnull and not atthasdef);
  if v_columns is null then
    return p_id;
  end if;
  execute format(case when p_id is null
    then 'insert into %1$s (organization_id, %2$s) select $1, %2$s from jsonb_populate_record(null::%1$s, $2) returning id'
    else 'update %1$s set (%2$s) = (select %2$s from jsonb_populate_record(null::%1$s, $2))
          where organization_id = $1 and id = $3 returning id' end, p_table, v_columns)
  into v_id using me.organization_id, v_given, p_id;
  if p_id is null then
    perform private.remember_sent(p_table, p_fields ->> 'clientCaptureId', v_id, me.id);
  end if;
  return v_id;
exception when check_violation or unique_violation or foreign_key_violation then
  get stacked diagnostics v_refusal = constraint_name;
  raise exception using message = coalesce((
    -- A sentence that does not fit into a name, or is another rule's name already, is the rule's comment.
    select obj_description(oid, 'pg_constraint') from pg_constraint where conrelid = p_table and conname = v_refusal
  ), obj_description(to_regclass(quote_ident(v_refusal)), 'pg_class'), v_refusal);
when data_exception or not_null_violation then
  raise exception 'INVALID DATA';
end
$$;
