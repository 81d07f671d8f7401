-- The demonstration: two organisations, and one account for each position.
-- `select set_config('demo.password', '…', false)` first chooses the password of them all.

create function pg_temp.member(p_organization text, p_email text, p_name text, p_role text) returns void
language plpgsql as $$
declare
  v_account uuid := gen_random_uuid();
begin
  insert into auth.users (
    instance_id, id, aud, role, email, encrypted_password, email_confirmed_at, raw_app_meta_data, raw_user_meta_data,
    confirmation_token, recovery_token, email_change_token_new, email_change, created_at, updated_at
  ) values (
    '00000000-0000-0000-0000-000000000000', v_account, 'authenticated', 'authenticated', p_email,
    extensions.crypt(current_setting('demo.password'), extensions.gen_salt('bf')), now(),
    '{"provider": "email", "providers": ["email"]}', '{}', '', '', '', '', now(), now()
  );
  insert into auth.identities (provider_id, user_id, identity_data, provider, last_sign_in_at, created_at, updated_at)
  values (
    v_account::text, v_account, jsonb_build_object('sub', v_account, 'email', p_email, 'email_verified', true), 'email',
    now(), now(), now()
  );
  insert into public.users (organization_id, auth_user_id, email, full_name, status, is_owner, role_id)
  select organizations.id, v_account, p_email, p_name, 'active', p_role = 'owner', roles.id
  from public.organizations, public.roles
  where organization_code = p_organization and role_key = case p_role when 'owner' then 'admin' else p_role end;
end
$$;

select set_config('demo.password', coalesce(nullif(current_setting('demo.password', true), ''), gen_random_uuid()::text), false);

insert into organizations (organization_code, name) values
  ('NGC', 'Nile Gate Construction'),
  ('WAHA', 'الواحة للمقاولات');
insert into organization_settings (organization_id) select id from organizations;

select pg_temp.member('NGC', 'owner@demo.example', 'Hala Mansour', 'owner');
select pg_temp.member('NGC', 'admin@demo.example', 'Karim Abdelrahman', 'admin');
select pg_temp.member('NGC', 'employee@demo.example', 'سارة فؤاد', 'employee');
select pg_temp.member('NGC', 'supervisor@demo.example', 'محمود السيد', 'supervisor');
select pg_temp.member('NGC', 'reviewer@demo.example', 'Helen Carter', 'reviewer');
select pg_temp.member('NGC', 'viewer@demo.example', 'Tarek Zaki', 'viewer');
select pg_temp.member('NGC', 'work.supervisor@demo.example', 'عمرو حجازي', 'work_supervisor');
select pg_temp.member('WAHA', 'owner@neighbour.example', 'ليلى الشريف', 'owner');
select pg_temp.member('WAHA', 'employee@neighbour.example', 'Omar Nassar', 'employee');
