-- The demonstration: an organisation with an account for each position, and a neighbour who must see nothing of it.
-- All accounts share one password, chosen by whoever runs this:
--   psql "$DATABASE_URL" -c "set demo.password = '…'" -f supabase/seed.sql $(printf ' -f %s' supabase/seed/*.sql)
-- Each area adds its records in `seed/`. Their files lie in `seed/<bucket>/`, under the names that they are to be stored by. These names hold ids, which are
-- therefore made from an organisation's code and a person's e-mail.
do $$
declare
  v_password text := coalesce(nullif(current_setting('demo.password', true), ''), gen_random_uuid()::text);
begin
  perform set_config('demo.hash', extensions.crypt(v_password, extensions.gen_salt('bf', 10)), false);
end
$$;

-- An account as sign-in wants it: it reads the empty texts, and fails on nulls. `npm start` lists them in their order.
create function pg_temp.add_account(p_email text, p_about text) returns uuid language sql as $$
  with account as (
    insert into auth.users (
      instance_id, id, aud, role, email, encrypted_password, email_confirmed_at, created_at, updated_at,
      raw_app_meta_data, raw_user_meta_data, confirmation_token, recovery_token, email_change_token_new, email_change
    ) values (
      '00000000-0000-0000-0000-000000000000', gen_random_uuid(), 'authenticated', 'authenticated', p_email,
      current_setting('demo.hash'), now(), clock_timestamp(), now(),
      '{"provider": "email", "providers": ["email"]}', jsonb_build_object('about', p_about), '', '', '', ''
    ) returning id
  )
  insert into auth.identities (user_id, provider_id, provider, identity_data, last_sign_in_at, created_at, updated_at)
  select id, id::text, 'email', jsonb_build_object('sub', id, 'email', p_email, 'email_verified', true), now(), now(), now()
  from account
  returning user_id
$$;

insert into organizations (id, organization_code, name)
select md5(code)::uuid, code, name
from (values
  ('NILE-GATE', 'Nile Gate Construction'),
  ('WAHA', 'الواحة للمقاولات')
) organization (code, name);

insert into organization_settings (organization_id) select id from organizations;

insert into users (id, organization_id, auth_user_id, email, full_name, status, is_owner, role_id, job_function, created_at)
select md5(email)::uuid, organizations.id, pg_temp.add_account(email, about), email, full_name, 'active', is_owner, roles.id, job_function,
  now() - interval '1 day' * (20 - position)
from (values
  (1, 'NILE-GATE', 'owner@demo.example', 'Hala Mansour', true, 'admin', null, 'owner'),
  (2, 'NILE-GATE', 'admin@demo.example', 'Karim Abdelrahman', false, 'admin', 'SAFETY_MANAGER', 'HSE manager'),
  (3, 'NILE-GATE', 'employee@demo.example', 'سارة فؤاد', false, 'employee', 'HSE_ENGINEER', 'HSE engineer'),
  (4, 'NILE-GATE', 'supervisor@demo.example', 'محمود السيد', false, 'supervisor', 'SITE_SUPERVISOR', 'site supervisor'),
  (5, 'NILE-GATE', 'reviewer@demo.example', 'Helen Carter', false, 'reviewer', 'CONSULTANT', 'reviewer'),
  (6, 'NILE-GATE', 'viewer@demo.example', 'طارق زكي', false, 'viewer', 'CLIENT_REPRESENTATIVE', 'client, who only reads'),
  (7, 'NILE-GATE', 'work.supervisor@demo.example', 'Amr Hegazy', false, 'work_supervisor', 'AREA_RESPONSIBLE', 'area owner, who sees only permits'),
  (8, 'WAHA', 'owner@neighbour.example', 'ليلى الشريف', true, 'admin', null, 'owner of another organisation'),
  (9, 'WAHA', 'employee@neighbour.example', 'Omar Nassar', false, 'employee', 'SITE_ENGINEER', 'engineer there')
) person (position, organization_code, email, full_name, is_owner, role_key, job_function, about)
join organizations using (organization_code)
join roles using (role_key)
order by position;

with contractor as (
  insert into contractors (organization_id, name)
  select id, 'Delta Scaffolding' from organizations where organization_code = 'NILE-GATE'
  returning id
)
insert into contractor_users (contractor_id, auth_user_id, email, full_name, status, activated_at)
select id, pg_temp.add_account('portal@demo.example', 'contractor''s portal'), 'portal@demo.example', 'يوسف حداد', 'active', now()
from contractor;

-- Everybody who works has signed once. Of two more people, one has not come yet, and one has left.
insert into user_signatures (user_id, version, file_path)
select id, 1, concat_ws('/', organization_id, 'SIGNATURE_CREDENTIAL', id, 'signature.png') from users;

insert into users (organization_id, email, full_name, status, role_id, job_function, contractor_id)
select organizations.id, person.email, full_name, person.status, roles.id, job_function, contractors.id
from (values
  ('nadia@delta.example', 'نادية سليم', 'invited', 'work_supervisor', 'CONTRACTOR_SAFETY_OFFICER', 'Delta Scaffolding'),
  ('sherif@demo.example', 'Sherif Adel', 'suspended', 'employee', 'SITE_ENGINEER', null)
) person (email, full_name, status, role_key, job_function, contractor)
join organizations on organization_code = 'NILE-GATE'
join roles using (role_key)
left join contractors on contractors.name = contractor;

-- The version that everybody runs.
insert into safety_releases (version, release_type, summary_en, summary_ar, notes_en, notes_ar) values (
  '2.4.1', 'MINOR', 'Plan tasks against the limits that govern them.', 'خطّط المهام وفق الحدود الحاكمة لها.',
  E'Plan any of 21 activities and have every check made.\nRecord results without a network: they are sent later.',
  E'خطّط أيًّا من 21 نشاطًا مع إجراء كل فحوصاته.\nسجّل النتائج دون شبكة، وتُرسل لاحقًا.'
);

-- For whom and where they work.
with client as (
  insert into safety_clients (organization_id, name, client_type, contact_name, phone, email, address, tax_number)
  select id, client.name, client_type, contact_name, phone, email, address, tax_number
  from organizations, (values
    ('Red Sea Ports Authority', 'GOVERNMENT', 'م. عادل فهمي', '+20 65 355 0100', 'projects@ports.example', 'Safaga', null),
    ('شركة الدلتا للأسمدة', 'COMPANY', 'نهى سالم', '+20 40 331 2200', 'hse@fertilizer.example', 'طلخا، الدقهلية', '204-118-765')
  ) client (name, client_type, contact_name, phone, email, address, tax_number)
  where organization_code = 'NILE-GATE'
  returning id, organization_id, name
), site as (
  insert into safety_sites (organization_id, name, location, client_id)
  select organization_id, site.name, location, client.id
  from client join (values
    ('Red Sea Ports Authority', 'Safaga quay', 'Safaga, berth 4'),
    ('شركة الدلتا للأسمدة', 'مصنع الأمونيا', 'طلخا، البوابة 3')
  ) site (client, name, location) on client.name = client
  returning id, organization_id, name, client_id
)
insert into safety_projects (
  organization_id, name, code, client_id, site_id, start_date, end_date, status, manager_user_id
)
select site.organization_id, project.name, code, client_id, site.id, private.today(site.organization_id) - 60,
  private.today(site.organization_id) + 240, project.status, users.id
from site join (values
  ('Safaga quay', 'Quay wall extension', 'NG-014', 'ACTIVE', 'admin@demo.example'),
  ('مصنع الأمونيا', 'توسعة وحدة الأمونيا', 'NG-017', 'ACTIVE', 'employee@demo.example')
) project (site, name, code, status, manager) on site.name = site
join users on users.email = manager;

reset demo.hash;
