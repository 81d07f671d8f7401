-- Tells an organisation's other systems what becomes of its records. What is sent names records and their states, never
-- people: whoever receives it may ask for the rest with a right of their own.

create function private.webhook_record_types() returns text[]
language sql immutable set search_path = public, pg_temp as $$
  select '{
    PERMIT, INCIDENT, MOC, EMERGENCY, METHOD_STATEMENT, RISK_ASSESSMENT, INSPECTION, CONTRACTOR, CRITICAL_CONTROL,
    ISOLATION_PLAN, LIFT_PLAN, WORKER_REPORT, ASSURANCE_CHECK
  }'::text[]
$$;

-- Whether an address may be anybody's, judged by its name. Where that leads is looked at whenever something is sent.
create function private.is_outside(p_address text) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select p_address ~* '^https://([a-z0-9-]+\.)+[a-z][a-z0-9-]+(:\d+)?([/?]\S*)?$'
    and p_address !~* '^https://[^/:?]+\.(arpa|corp|home|internal|intranet|lan|local|localdomain|localhost|private)([/:?]|$)'
$$;

create table webhook_endpoints (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  name text not null constraint "THE NAME IS REQUIRED" check (name <> ''),
  url text not null constraint "THE ADDRESS MUST BE A PUBLIC HTTPS ADDRESS" check (private.is_outside(url)),
  record_types text[] not null,
  status text not null default 'ACTIVE' constraint "INVALID STATUS" check (status in ('ACTIVE', 'PAUSED')),
  -- Signs what is sent. Its owner sees it once.
  sealed_secret bytea not null default private.seal(encode(extensions.gen_random_bytes(32), 'hex')),
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  constraint "CHOOSE AT LEAST ONE EVENT TYPE" check (cardinality(record_types) > 0),
  constraint "UNKNOWN EVENT TYPE" check (record_types <@ private.webhook_record_types())
);
create index on webhook_endpoints (organization_id);
create index on webhook_endpoints (created_by);
alter table webhook_endpoints enable row level security;

-- An event on its way to one address, which knows a repeat by the id.
create table webhook_deliveries (
  id uuid primary key default gen_random_uuid(),
  endpoint_id uuid not null references webhook_endpoints on delete cascade,
  event_type text not null,
  -- As it is signed and sent, letter by letter.
  body text not null,
  status text not null default 'PENDING' check (status in ('PENDING', 'IN_FLIGHT', 'DELIVERED', 'FAILED')),
  attempts int not null default 0,
  attempted_at timestamptz,
  -- None once nothing more is tried.
  next_attempt_at timestamptz default now(),
  response_status int,
  last_error text,
  created_at timestamptz not null default now()
);
create index on webhook_deliveries (endpoint_id, created_at desc);
create index on webhook_deliveries (endpoint_id, attempted_at);
create index on webhook_deliveries (next_attempt_at);
alter table webhook_deliveries enable row level security;

create function private.webhook_event(
  p_type text, p_id uuid, p_from text, p_to text, p_event uuid default gen_random_uuid()
) returns text
language sql volatile set search_path = public, pg_temp as $$
  select json_build_object(
    'apiVersion', 'v1', 'eventId', p_event, 'type', p_type || '.' || p_to, 'occurredAt', now(),
    'record', json_build_object('type', p_type, 'id', p_id), 'fromStatus', p_from, 'toStatus', p_to
  )
$$;

-- Has an event sent to every address that wants those of its kind. One that is paused gets them when it is resumed.
create function private.tell_webhooks(p_organization uuid, p_type text, p_id uuid, p_from text, p_to text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_body text := private.webhook_event(p_type, p_id, p_from, p_to);
begin
  insert into webhook_deliveries (endpoint_id, event_type, body)
  select id, p_type || '.' || p_to, v_body from webhook_endpoints
  where organization_id = p_organization and p_type = any (record_types);
end
$$;

-- Every change of a record's state stands in its activity log.
create function private.tell_of_record_event() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  -- What made the change may have said more of it since.
  v_event safety_record_events := (select event from safety_record_events event where id = new.id);
begin
  if v_event.to_status is not null then
    perform private.tell_webhooks(
      v_event.organization_id, v_event.record_type, v_event.record_id, v_event.from_status, v_event.to_status
    );
  end if;
  return null;
end
$$;
create constraint trigger tell_webhooks after insert on safety_record_events deferrable initially deferred
for each row when (new.record_type = any (private.webhook_record_types())) execute function private.tell_of_record_event();

-- The same for what has no activity log: the trigger names the kind, and the column with its state.
create function private.tell_of_state() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_from text := to_jsonb(old) ->> tg_argv[1];
  v_to text := to_jsonb(new) ->> tg_argv[1];
begin
  if v_to is distinct from v_from then
    perform private.tell_webhooks(new.organization_id, tg_argv[0], new.id, v_from, v_to);
  end if;
  return null;
end
$$;
create trigger tell_webhooks after insert or update on safety_isolation_plans
for each row execute function private.tell_of_state('ISOLATION_PLAN', 'status');
create trigger tell_webhooks after insert on safety_equipment_inspections
for each row execute function private.tell_of_state('INSPECTION', 'result');
create trigger tell_webhooks after insert or update on safety_assurance_checks
for each row execute function private.tell_of_state('ASSURANCE_CHECK', 'status');

create function list_norva_site_safety_webhooks() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY VIEW INTEGRATIONS');
begin
  return json_build_object('recordTypes', private.webhook_record_types(), 'endpoints', (
    select coalesce(json_agg(json_build_object(
      'id', endpoint.id, 'name', name, 'url', url, 'status', endpoint.status, 'recordTypes', record_types,
      'apiVersion', 'v1', 'delivered24h', delivered, 'failed24h', failed, 'pending', pending, 'recent', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'createdAt', created_at, 'eventType', event_type, 'attempts', attempts,
          'responseStatus', response_status, 'lastError', last_error, 'status', status
        ) order by created_at desc, id), '[]')
        from (
          select * from webhook_deliveries where endpoint_id = endpoint.id order by created_at desc, id limit 20
        ) recent
      )
    ) order by endpoint.created_at, endpoint.id), '[]')
    from webhook_endpoints endpoint cross join lateral (
      select
        count(*) filter (where status = 'DELIVERED' and attempted_at > now() - interval '1 day') as delivered,
        count(*) filter (where status = 'FAILED' and attempted_at > now() - interval '1 day') as failed,
        count(*) filter (where status in ('PENDING', 'IN_FLIGHT')) as pending
      from webhook_deliveries where endpoint_id = endpoint.id
    ) figures
    where organization_id = me.organization_id
  ));
end
$$;

create function private.integrator() returns private.member
language sql stable security definer set search_path = public, pg_temp as $$
  select private.member_with_role('{owner}', 'ONLY THE OWNER CAN MANAGE INTEGRATIONS')
$$;

-- The caller's own address; refuses any other.
create function private.check_webhook(me private.member, p_id uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if not exists (select from webhook_endpoints where id = p_id and organization_id = me.organization_id) then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  end if;
end
$$;

-- Changes only the given fields. Answers the secret of a new address, and one that takes the place of another.
create function save_norva_site_safety_webhook(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.integrator();
  v_rotates boolean := p_id is null or coalesce((p_fields ->> 'rotateSecret')::boolean, false);
  v_id uuid;
begin
  if p_id is not null then
    perform private.check_webhook(me, p_id);
  end if;
  v_id := private.save_row(me, 'webhook_endpoints', p_id, p_fields, '{name, url, record_types, status}');
  if v_rotates and p_id is not null then
    update webhook_endpoints set sealed_secret = default where id = v_id;
  end if;
  return (
    select json_build_object('id', id, 'secret', case when v_rotates then private.unseal(sealed_secret) end)
    from webhook_endpoints where id = v_id
  );
end
$$;

-- With all that was sent there.
create function delete_norva_site_safety_webhook(p_id uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.integrator();
begin
  perform private.check_webhook(me, p_id);
  delete from webhook_endpoints where id = p_id;
end
$$;

-- Sends an event that means nothing, or once more one that failed.
create function test_norva_site_safety_webhook(p_id uuid, p_retry_delivery_id uuid default null) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.integrator();
begin
  perform private.check_webhook(me, p_id);
  if p_retry_delivery_id is null then
    insert into webhook_deliveries (endpoint_id, event_type, body)
    values (p_id, 'TEST.SENT', private.webhook_event('TEST', p_id, null, 'SENT'));
  else
    update webhook_deliveries set status = 'PENDING', next_attempt_at = now()
    where id = p_retry_delivery_id and endpoint_id = p_id and status = 'FAILED';
  end if;
end
$$;

grant execute on function
  list_norva_site_safety_webhooks, save_norva_site_safety_webhook, delete_norva_site_safety_webhook,
  test_norva_site_safety_webhook
to authenticated;

-- What is to be sent now, at most 60 within a minute to one address. Nobody else is given the same until its next
-- attempt: after 1, 5, 25, 125 and 625 minutes.
create function take_norva_site_safety_webhook_deliveries() returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  -- Who else sends at the same time does so to other addresses.
  v_endpoints uuid[] := array(
    select id from webhook_endpoints endpoint where status = 'ACTIVE' and exists (
      select from webhook_deliveries where endpoint_id = endpoint.id and next_attempt_at <= now()
    ) for update skip locked
  );
  v_taken json;
begin
  with due as (
    select delivery.id from unnest(v_endpoints) endpoint (id) cross join lateral (
      select id from webhook_deliveries where endpoint_id = endpoint.id and next_attempt_at <= now()
      order by next_attempt_at, created_at limit greatest(0, 60 - (
        select count(*) from webhook_deliveries
        where endpoint_id = endpoint.id and attempted_at > now() - interval '1 minute'
      ))
    ) delivery
  ), taken as (
    update webhook_deliveries delivery
    set status = 'IN_FLIGHT', attempts = attempts + 1, attempted_at = now(),
      next_attempt_at = now() + interval '1 minute' * 5 ^ least(attempts, 4)
    from due where delivery.id = due.id
    returning delivery.*
  )
  select coalesce(json_agg(json_build_object(
    'id', taken.id, 'url', url, 'secret', private.unseal(sealed_secret), 'eventType', event_type, 'body', body
  )), '[]') into v_taken
  from taken join webhook_endpoints endpoint on endpoint.id = endpoint_id;
  return v_taken;
end
$$;

-- Notes what the receiver answered, or why there was no answer. The sixth failure is the last.
create function settle_norva_site_safety_webhook_delivery(p_id uuid, p_response_status int, p_error text) returns void
language sql security definer set search_path = public, pg_temp as $$
  update webhook_deliveries set
    (status, next_attempt_at) = (
      select case when is_taken then 'DELIVERED' when attempts < 6 then 'PENDING' else 'FAILED' end,
        case when not is_taken and attempts < 6 then next_attempt_at end
      from (select coalesce(p_response_status between 200 and 299, false) as is_taken) answer
    ),
    response_status = p_response_status, last_error = left(p_error, 500)
  where id = p_id
$$;

grant execute on function
  take_norva_site_safety_webhook_deliveries, settle_norva_site_safety_webhook_delivery
to service_role;

create function private.daily_work_of_webhooks(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from webhook_deliveries delivery using webhook_endpoints endpoint
  where endpoint.id = endpoint_id and organization_id = p_organization and delivery.created_at < now() - interval '30 days'
$$;

select private.call_each_minute('deliver-webhooks', $$
  exists (select from public.webhook_deliveries where next_attempt_at <= now())
$$);
