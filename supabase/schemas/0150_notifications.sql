-- What people are told. Each row is for one person, who alone reads it.
create table notifications (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  recipient_user_id uuid not null references users,
  type text not null,
  priority text not null default 'NORMAL' check (priority in ('LOW', 'NORMAL', 'HIGH', 'CRITICAL')),
  -- For pages that have no text for the type.
  title text not null,
  body text not null default '',
  -- What the browser builds the sentence of the reader's language from.
  data jsonb not null default '{}',
  related_entity_type text,
  related_entity_id uuid,
  read_at timestamptz,
  created_at timestamptz not null default now()
);
create index on notifications (recipient_user_id, created_at desc);

alter table notifications enable row level security;
create policy "people read their own notifications" on notifications for select to authenticated
  using (recipient_user_id = (select id from private.find_member()));
grant select on notifications to authenticated;

-- Tells one person; nobody else's rows change. Whoever was deactivated is told nothing.
create function private.notify(
  p_recipient uuid,
  p_type text,
  p_body text default '',
  p_data jsonb default '{}',
  p_entity_type text default null,
  p_entity_id uuid default null,
  p_priority text default 'NORMAL'
) returns void
language sql security definer set search_path = public, pg_temp as $$
  insert into notifications (
    organization_id, recipient_user_id, type, priority, title, body, data, related_entity_type, related_entity_id
  )
  -- Everybody's browser asks for the newest again and again.
  select organization_id, id, p_type, case
    -- Whoever reads one of these may have to stop at once.
    when p_type in (
      'PERMIT_SUSPENDED', 'PERMIT_MATERIAL_CHANGE', 'PERMIT_ISOLATION_LOST', 'LONE_WORKER_MISSED_CHECKIN', 'DANGEROUS_DEFECT',
      'CRITICAL_CONTROL_FAILED', 'SAFETY_OBSERVATION_CRITICAL'
    ) then 'CRITICAL'
    else p_priority
  end, initcap(replace(p_type, '_', ' ')), left(p_body, 1000), (
    select coalesce(jsonb_object_agg(
      key, case jsonb_typeof(value) when 'string' then to_jsonb(left(value #>> '{}', 1000)) else value end
    ), '{}') from jsonb_each(p_data)
  ), p_entity_type, p_entity_id
  from users where id = p_recipient and status = 'active'
$$;

-- What is no longer true or no longer waits counts as read, and so does each alarm before a new one: the list of
-- notifications is short. `p_types` may be a pattern: 'CALIBRATION_.*'. Without a moment, all of them do. `p_about` is for a
-- record with several such things: of a worker's credentials the one that was renewed.
create index on notifications (related_entity_id, type) where read_at is null;

create function private.settle_notices(
  p_types text, p_entity_id uuid, p_before timestamptz default 'infinity', p_about jsonb default '{}'
) returns void
language sql security definer set search_path = public, pg_temp as $$
  update notifications set read_at = now()
  where related_entity_id = p_entity_id and type ~ ('^(' || p_types || ')$') and read_at is null and created_at < p_before
    and data @> p_about
$$;

-- Browsers are told of new rows at once, each of its own reader's.
alter publication supabase_realtime add table notifications;

create function mark_notification_read(p_notification_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  update notifications set read_at = coalesce(read_at, now())
  where id = p_notification_id and recipient_user_id = me.id;
  if not found then
    raise exception 'NOTIFICATION NOT FOUND';
  end if;
  return json_build_object('success', true);
end
$$;
grant execute on function mark_notification_read to authenticated;
