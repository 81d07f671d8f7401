-- Who may sign a permit as a contractor's safety officer. Whether somebody must is decided with the permits.
create table safety_contractor_officers (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  contractor_id uuid not null references contractors,
  -- None for people without an account.
  user_id uuid references users,
  full_name text not null constraint "THE NAME IS REQUIRED" check (full_name <> ''),
  -- All, when none is named.
  permit_types text[] not null default '{}' constraint "INVALID PERMIT TYPE" check (private.are_permit_types(permit_types)),
  valid_from date constraint "THE DATE IS REQUIRED" check (valid_from is not null),
  valid_to date,
  status text not null default 'ACTIVE' constraint "INVALID STATUS" check (status in ('ACTIVE', 'SUSPENDED', 'REVOKED')),
  status_reason text,
  created_by uuid references users,
  created_at timestamptz not null default now(),
  constraint "THE END DATE IS BEFORE THE START DATE" check (valid_from <= valid_to)
);
create index on safety_contractor_officers (organization_id);
create index on safety_contractor_officers (contractor_id);
create index on safety_contractor_officers (user_id);
create index on safety_contractor_officers (created_by);
alter table safety_contractor_officers enable row level security;

-- The officers of a contractor. Permits ask for those of a permit's.
create function list_norva_site_safety_csos(p_contractor_id uuid, p_permit_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', officer.id, 'fullName', officer.full_name, 'personNumber', person_number, 'permitTypes', permit_types,
      'validFrom', valid_from, 'validTo', valid_to, 'status', officer.status, 'statusReason', status_reason
    ) order by officer.status, lower(officer.full_name), officer.id), '[]')
    from safety_contractor_officers officer left join users on users.id = user_id
    where officer.organization_id = me.organization_id and officer.contractor_id = p_contractor_id
      and p_permit_id is null
  );
end
$$;

-- Designates an officer, or suspends, reinstates or revokes one. What was revoked stays so.
create function save_norva_site_safety_cso(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY DESIGNATE CONTRACTOR SAFETY OFFICERS'
  );
  v_user uuid := private.typed(p_fields ->> 'userId')::uuid;
begin
  if p_id is not null then
    if not exists (
      select from safety_contractor_officers
      where id = p_id and organization_id = me.organization_id and status <> 'REVOKED'
    ) then
      raise exception 'CONTRACTOR SAFETY OFFICER NOT FOUND';
    end if;
    return json_build_object('id', private.save_row(
      me, 'safety_contractor_officers', p_id,
      p_fields || case when p_fields ->> 'status' = 'ACTIVE' then '{"statusReason": null}'::jsonb else '{}' end,
      '{full_name, permit_types, valid_from, valid_to, status, status_reason}'
    ));
  end if;
  perform private.check_contractor(me, (p_fields ->> 'contractorId')::uuid);
  if v_user is not null and not exists (
    select from users where id = v_user and organization_id = me.organization_id and status = 'active'
  ) then
    raise exception 'USER NOT FOUND IN THIS ORGANIZATION';
  end if;
  return json_build_object('id', private.save_row(
    me, 'safety_contractor_officers', null,
    jsonb_build_object('validFrom', private.today(me.organization_id)) || jsonb_strip_nulls(p_fields)
      || jsonb_build_object('createdBy', me.id),
    '{contractor_id, user_id, full_name, permit_types, valid_from, valid_to, created_by}'
  ));
end
$$;

-- Whoever loses the account signs for nobody any more.
create function private.suspend_officer() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_contractor_officers set status = 'SUSPENDED', status_reason = 'ACCOUNT DEACTIVATED'
  where user_id = new.id and status = 'ACTIVE';
  return null;
end
$$;
create trigger suspend_officer after update of status on users
  for each row when (new.status = 'suspended' and old.status <> 'suspended') execute function private.suspend_officer();

grant execute on function list_norva_site_safety_csos, save_norva_site_safety_cso to authenticated;
