-- What leaves the system, and whether it may. Whatever sends data to an AI provider or a mail service asks here first, and
-- each answer is kept.

-- What the owner decided for a destination, such as 'AI:OPENAI', and a kind of data, or '*' for all.
create table privacy_transfer_policies (
  organization_id uuid references organizations,
  destination text constraint "CHOOSE THE DESTINATION" check (destination ~ '^(AI|TRANSLATION|EMAIL):[A-Z]+$'),
  data_category text,
  decision text not null constraint "INVALID DECISION" check (decision in ('ALLOW', 'WARNING', 'BLOCK', 'ESCALATE')),
  basis text not null constraint "RECORD THE BASIS OF THE DECISION" check (basis <> ''),
  decided_by uuid not null references users,
  decided_at timestamptz not null default now(),
  primary key (organization_id, destination, data_category)
);
create index on privacy_transfer_policies (decided_by);
alter table privacy_transfer_policies enable row level security;

create table privacy_transfer_log (
  id bigint generated always as identity primary key,
  organization_id uuid not null references organizations,
  destination text not null,
  data_category text not null,
  decision text not null,
  created_at timestamptz not null default now()
);
create index on privacy_transfer_log (organization_id, created_at);
alter table privacy_transfer_log enable row level security;

-- What the owner decided for these data. Where nothing was decided they may leave, and the privacy gate says so.
create function private.transfer_decision(p_organization uuid, p_destination text, p_category text) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce((
    select decision from privacy_transfer_policies
    where organization_id = p_organization and destination = p_destination and data_category in (p_category, '*')
    order by data_category = '*' limit 1
  ), 'WARNING')
$$;

-- Whether data may go there now.
create function private.may_leave(p_organization uuid, p_destination text, p_category text) returns boolean
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_decision text := private.transfer_decision(p_organization, p_destination, p_category);
begin
  insert into privacy_transfer_log (organization_id, destination, data_category, decision)
  values (p_organization, p_destination, p_category, v_decision);
  return v_decision in ('ALLOW', 'WARNING');
end
$$;

-- For serverless functions that send something themselves.
create function ask_norva_site_safety_transfer(p_organization_id uuid, p_destination text, p_category text)
returns boolean
language sql security definer set search_path = public, pg_temp as $$
  select private.may_leave(p_organization_id, p_destination, p_category)
$$;
grant execute on function ask_norva_site_safety_transfer to service_role;

create function private.daily_work_of_transfers(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from privacy_transfer_log
  where organization_id = p_organization and created_at < now() - interval '400 days'
$$;
