create type private.member as (
  id uuid,
  organization_id uuid,
  -- 'owner', or the key of the member's role
  role text
);

-- The active member who is calling; nobody for everyone else, however long their token still lives.
create function private.find_caller() returns private.member
language sql stable security definer set search_path = public, pg_temp as $$
  select users.id, organization_id, case when is_owner then 'owner' else role_key end
  from users join roles on roles.id = role_id
  where auth_user_id = auth.uid() and status = 'active'
$$;

-- The active member who is calling. Every function for staff begins here.
create function private.caller() returns private.member
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.find_caller();
begin
  if me.id is null then
    raise exception 'NOT AUTHENTICATED OR NO ORGANIZATION';
  end if;
  return me;
end
$$;

-- For policies, as `(select private.my_organization())`, which runs once per query.
create function private.my_organization() returns uuid
language sql stable security definer set search_path = public, pg_temp as $$
  select organization_id from private.find_caller()
$$;
grant execute on function private.my_organization to authenticated;

alter table roles enable row level security;
alter table organizations enable row level security;
alter table organization_settings enable row level security;
alter table users enable row level security;

create policy "members read the roles" on roles for select to authenticated
  using ((select private.my_organization()) is not null);
create policy "members read their organisation" on organizations for select to authenticated
  using (id = (select private.my_organization()));
create policy "members read their organisation's settings" on organization_settings for select to authenticated
  using (organization_id = (select private.my_organization()));
create policy "members read their colleagues" on users for select to authenticated
  using (organization_id = (select private.my_organization()));

grant select on roles, organizations, organization_settings, users to authenticated;
