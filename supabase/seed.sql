-- The demonstration: an organisation with an account for each position, and a neighbour who must see nothing of it.
-- All accounts share one password, chosen by whoever runs this:
--   psql "$DATABASE_URL" -c "set demo.password = '…'" -f supabase/seed.sql
-- Its files lie in `seed/<bucket>/`, under the names that they are to be stored by. These names hold ids, which are
-- therefore made from an organisation's code and a person's e-mail.
do $$
declare
  v_password text := coalesce(nullif(current_setting('demo.password', true), ''), gen_random_uuid()::text);
begin
  perform set_config('demo.hash', extensions.crypt(v_password, extensions.gen_salt('bf', 10)), false);
end
$$;

-- An account as sign-in wants it: it reads the empty texts, and fails on nulls.
create function pg_temp.add_account(p_email text) returns uuid language sql as $$
  with account as (
    insert into auth.users (
      instance_id, id, aud, role, email, encrypted_password, email_confirmed_at, created_at, updated_at,
      raw_app_meta_data, raw_user_meta_data, confirmation_token, recovery_token, email_change_token_new, email_change
    ) values (
      '00000000-0000-0000-0000-000000000000', gen_random_uuid(), 'authenticated', 'authenticated', p_email,
      current_setting('demo.hash'), now(), now(), now(),
      '{"provider": "email", "providers": ["email"]}', '{}', '', '', '', ''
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
select md5(email)::uuid, organizations.id, pg_temp.add_account(email), email, full_name, 'active', is_owner, roles.id, job_function,
  now() - interval '1 day' * (20 - position)
from (values
  (1, 'NILE-GATE', 'owner@demo.example', 'Hala Mansour', true, 'admin', null),
  (2, 'NILE-GATE', 'admin@demo.example', 'Karim Abdelrahman', false, 'admin', 'SAFETY_MANAGER'),
  (3, 'NILE-GATE', 'employee@demo.example', 'سارة فؤاد', false, 'employee', 'HSE_ENGINEER'),
  (4, 'NILE-GATE', 'supervisor@demo.example', 'محمود السيد', false, 'supervisor', 'SITE_SUPERVISOR'),
  (5, 'NILE-GATE', 'reviewer@demo.example', 'Helen Carter', false, 'reviewer', 'CONSULTANT'),
  (6, 'NILE-GATE', 'viewer@demo.example', 'طارق زكي', false, 'viewer', 'CLIENT_REPRESENTATIVE'),
  (7, 'NILE-GATE', 'work.supervisor@demo.example', 'Amr Hegazy', false, 'work_supervisor', 'AREA_RESPONSIBLE'),
  (8, 'WAHA', 'owner@neighbour.example', 'ليلى الشريف', true, 'admin', null),
  (9, 'WAHA', 'employee@neighbour.example', 'Omar Nassar', false, 'employee', 'SITE_ENGINEER')
) person (position, organization_code, email, full_name, is_owner, role_key, job_function)
join organizations using (organization_code)
join roles using (role_key);

with contractor as (
  insert into contractors (organization_id, name)
  select id, 'Delta Scaffolding' from organizations where organization_code = 'NILE-GATE'
  returning id
)
insert into contractor_users (contractor_id, auth_user_id, email, full_name, status, activated_at)
select id, pg_temp.add_account('portal@demo.example'), 'portal@demo.example', 'يوسف حداد', 'active', now()
from contractor;

-- Everybody who works has signed once. Of two more people, one has not come yet, and one has left.
insert into user_signatures (user_id, version, file_path)
select id, 1, concat_ws('/', organization_id, 'SIGNATURE_CREDENTIAL', id, 'signature.png') from users;

insert into users (organization_id, email, full_name, status, role_id, job_function, contractor_id)
select organizations.id, email, full_name, person.status, roles.id, job_function, contractors.id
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
select site.organization_id, project.name, code, client_id, site.id, current_date - 60, current_date + 240, project.status,
  users.id
from site join (values
  ('Safaga quay', 'Quay wall extension', 'NG-014', 'ACTIVE', 'admin@demo.example'),
  ('مصنع الأمونيا', 'توسعة وحدة الأمونيا', 'NG-017', 'PLANNED', 'employee@demo.example')
) project (site, name, code, status, manager) on site.name = site
join users on users.email = manager;

-- Planned work, planned as people do: the backend adds what the activity brings. Nobody but its author and the owner
-- sees it, apart from what is shared below.
create function pg_temp.plan(
  p_email text, p_days_ago int, p_activity text, p_title text, p_description text, p_context json, p_results jsonb
) returns uuid language plpgsql as $$
declare
  v_id uuid;
begin
  perform set_config(
    'request.jwt.claims', (select json_build_object('sub', auth_user_id) from users where email = p_email)::text, true
  );
  v_id := create_norva_site_safety_task(
    p_activity, p_title, p_description => p_description, p_context => p_context
  ) ->> 'taskId';
  perform record_norva_site_safety_calculation(v_id, result ->> 0, '1.0.0', result -> 1, result -> 2)
  from jsonb_array_elements(p_results) result;
  update safety_tasks set created_at = now() - p_days_ago * interval '1 day' where id = v_id;
  perform set_config('request.jwt.claims', '', true);
  return v_id;
end
$$;

-- A limit that no company rule makes stricter, as it is kept with what was checked against it.
create function pg_temp.legal_limit(p_key text, p_value numeric, p_source text) returns jsonb language sql as $$
  select jsonb_build_object(
    'key', p_key, 'baseline', p_value, 'effective', p_value, 'baselineSource', p_source, 'governedBy', 'BASELINE',
    'ruleId', null, 'referenceTitle', null, 'clause', null
  )
$$;

with limits as (
  select jsonb_build_object('governingLimits', jsonb_build_array(
    pg_temp.legal_limit('protectiveSystemDepthM', 1.5, '29 CFR 1926.652(a)(1) - 5 ft (1.5 m)'),
    pg_temp.legal_limit('egressDepthTriggerM', 1.22, '29 CFR 1926.651(c)(2) - 4 ft'),
    pg_temp.legal_limit('egressMaxTravelM', 7.62, '29 CFR 1926.651(c)(2) - 25 ft'),
    pg_temp.legal_limit('spoilSetbackMinM', 0.61, '29 CFR 1926.651(j)(2) - 2 ft')
  )) as excavation
), trench as (
  select pg_temp.plan(
    'employee@demo.example', 1, 'EXCAVATION', 'حفر خندق خط مياه الحريق عند البوابة 3',
    'خندق بطول 40 م بجوار طريق الشاحنات، والتربة رملية مفككة.',
    '{"soilType": "C", "madeEntirelyInStableRock": false, "lengthM": 40, "widthM": 1.2, "depthM": 1.8}',
    jsonb_build_array(
      '["excavation-core", {"lengthM": 40, "widthM": 1.2, "depthM": 1.8},
        {"kind": "volume", "bankVolumeM3": 86.4, "floorAreaM2": 48, "wallAreaM2": 148.32}]'::jsonb,
      jsonb_build_array('excavation-core', '{"depthM": 1.8, "madeEntirelyInStableRock": false}'::jsonb, excavation || '{
        "kind": "protectiveSystem", "depthM": 1.8, "madeEntirelyInStableRock": false,
        "requirement": "REQUIRED_STANDARD_DESIGN",
        "notes": "A protective system (sloping, benching, shoring, or shield/trench box) is required (1926.652(a))."
      }'),
      jsonb_build_array('excavation-core', '{"depthM": 1.8}'::jsonb, excavation || '{
        "kind": "egress", "depthM": 1.8, "egressRequired": true, "maxLateralTravelM": 7.62
      }'),
      '["excavation-core", {"depthM": 1.8}, {"kind": "atmosphere", "depthM": 1.8, "depthTriggersEvaluation": true}]'::jsonb,
      '["excavation-core", {"soilType": "C"},
        {"kind": "maxSlope", "soilType": "C", "maxSlopeRatioHtoV": 1.5, "maxSlopeDegrees": 34}]'::jsonb
    )
  ) as id
  from limits
)
select save_norva_site_safety_task_analysis(id, '[{
  "title": "Excavation - 29 CFR 1926 Subpart P", "similarity": 0.94,
  "rationale": "عمق الخندق 1.8 م يتجاوز الحد الذي يلزم بعده نظام حماية للجوانب ووسيلة خروج آمنة."
}]')
from trench;

select
  pg_temp.plan(
    'supervisor@demo.example', 2, 'LIFTING', 'Lift the standby generator onto the roof of block C',
    'Mobile crane on the east road, which is closed from 6 to 9.',
    '{"loadKg": 2400, "legs": 4, "legAngleFromHorizontalDeg": 60, "ratedCapacityPerLegKg": 1000}',
    jsonb_build_array(jsonb_build_array(
      'lifting-sling-tension',
      '{"loadKg": 2400, "legs": 4, "legAngleFromHorizontalDeg": 60, "ratedCapacityPerLegKg": 1000}'::jsonb,
      jsonb_build_object('governingLimits', jsonb_build_array(pg_temp.legal_limit(
        'minSlingAngleDeg', 30, 'ASME B30.9-2021 - below 30 degrees from horizontal requires engineering approval'
      ))) || '{
        "kind": "slingTension", "tensionPerLegKg": 923.76, "requiresEngineeringApproval": false, "compliant": true,
        "minimumRecommendedCapacityPerLegKg": 4618.8
      }'
    ))
  ),
  pg_temp.plan(
    'admin@demo.example', 9, 'VEHICLES', 'Move spoil past the site offices with two dumpers', null,
    '{"preShiftInspectionCompleted": true, "reverseAlarmOrObserverInPlace": true, "seatBeltsFittedAndWorn": true,
      "ropsFitted": true, "pedestrianSeparationInPlace": true, "nearExcavationEdge": true,
      "nearOverheadPowerLines": false}',
    '[]'
  );

update safety_tasks set status = 'APPROVED' where activity_key = 'VEHICLES';

insert into safety_record_shares (record_type, record_id, user_id, permission, shared_by)
select 'TASK', task.id, users.id, permission, created_by
from (values
  ('EXCAVATION', 'supervisor@demo.example', 'EDIT'),
  ('VEHICLES', 'employee@demo.example', 'VIEW')
) share (activity_key, email, permission)
join safety_tasks task using (activity_key)
join users using (email);

-- The organisation's own documents, of which one has been read and another has just run out, and the rules that people
-- took from them.
insert into safety_requirements (
  id, organization_id, reference_type, title, issuing_organization, status, version, binding_level, activity_key,
  expiry_date, created_by, created_at
)
select
  md5(title)::uuid, organization_id, reference_type, title, issuer, document.status, version, 'BINDING', activity_key,
  current_date + days_left, users.id, now() - position * interval '1 day'
from (values
  (1, 'COMPANY_PROCEDURE', 'إجراء الأعمال الساخنة', 'Nile Gate Construction', 'UNDER_REVIEW', 'الإصدار الثاني', 'HOT_WORK', null),
  (5, 'CLIENT_REQUIREMENT', 'Contractor safety requirements', 'Capital Metro', 'APPROVED_ACTIVE', '2026', null, -4),
  (30, 'COMPANY_PROCEDURE', 'Work at height procedure', 'Nile Gate Construction', 'APPROVED_ACTIVE', 'Rev. 3', 'WORKING_AT_HEIGHT', 320)
) document (position, reference_type, title, issuer, status, version, activity_key, days_left)
join users on email = 'owner@demo.example';

insert into safety_reference_source_files (
  organization_id, reference_id, storage_path, file_type, file_size, uploaded_by, extraction_status, extracted_text,
  extracted_at
)
select
  organization_id, reference.id, concat_ws('/', organization_id, reference.id, file_name), 'application/pdf',
  file_size, created_by, case when text is null then 'NOT_ATTEMPTED' else 'SUCCEEDED' end, text,
  case when text is not null then now() end
from (values
  ('إجراء الأعمال الساخنة', 'hot-work-procedure.pdf', 40204, null),
  ('Work at height procedure', 'work-at-height-procedure.pdf', 29643, $$Work at height procedure
1 Purpose
This procedure keeps people from falling on all sites of Nile Gate Construction. It applies to our own staff and to everyone who works for us.
2 Responsibilities
The site manager makes sure that work at height is planned, that equipment is available and that nobody works at height without training. The HSE engineer checks the work every day and stops it when it is not safe.
3 Fall protection
3.1 Everyone who works 1.5 m or more above a lower level is protected by guardrails or wears a full body harness that is connected to an anchor point at all times.
3.2 Guardrails have a top rail at 1.1 m, a mid rail at 0.55 m and a toe board.
3.3 Lanyards are connected above the shoulders so that a free fall is never longer than 1.2 m.
3.4 Harnesses are inspected before each use and by a competent person every 6 months.
4 Ladders
4.1 Ladders are for access and for light work of up to 30 minutes.
4.2 The side rails of a ladder extend at least 1 m above the landing, and the ladder is tied at the top.
5 Scaffolds
5.1 Scaffold platforms that are higher than 2 m have guardrails on all open sides.
5.2 A green tag shows that a competent person has inspected the scaffold within the last 7 days.
6 Weather
Work at height outdoors stops when the wind is stronger than 38 km/h, in thunderstorms and when surfaces are wet.
7 Rescue
A rescue plan and trained people are on site before the work begins. Someone who hangs in a harness is brought down within 10 minutes.$$)
) file (title, file_name, file_size, text)
join safety_requirements reference using (title);

insert into safety_policy_rules (
  organization_id, reference_id, kind, parameter_key, value, activity_key, requirement_text, clause_ref, quote, origin,
  status, proposed_by, decided_by, decided_at, created_at
)
select
  reference.organization_id, reference.id, kind, parameter_key, value, rule.activity_key, requirement_text, clause_ref,
  quote, origin, rule.status, proposer.id, decider.id, case when decider.id is not null then now() end,
  now() - position * interval '1 hour'
from (values
  (9, 'Work at height procedure', 'LIMIT', 'fallProtectionTriggerM', 1.5, null, null, '3.1',
    '3.1 Everyone who works 1.5 m or more above a lower level is protected by guardrails or wears a full body harness that is connected to an anchor point at all times.', 'RULE_FINDER', 'APPROVED_ACTIVE', 'employee@demo.example', 'admin@demo.example'),
  (8, 'Contractor safety requirements', 'LIMIT', 'hotWorkClearanceRadiusM', 10, null, null, '12.4',
    'Combustible materials are kept 10 m away from hot work.', 'MANUAL', 'APPROVED_ACTIVE',
    'employee@demo.example', 'owner@demo.example'),
  (7, 'Contractor safety requirements', 'CLAUSE', null, null, 'LIFTING',
    'A lift plan signed by the client''s engineer is on site before every lift with two cranes.', '9.2',
    null, 'MANUAL', 'APPROVED_ACTIVE', 'admin@demo.example', 'owner@demo.example'),
  (6, 'Contractor safety requirements', 'LIMIT', 'minSlingAngleDeg', 45, null, null, '9.5',
    'Slings are never used at less than 45 degrees to the horizontal.', 'MANUAL', 'UNDER_REVIEW',
    'employee@demo.example', null),
  (5, 'إجراء الأعمال الساخنة', 'CLAUSE', null, null, 'HOT_WORK',
    'لا يبدأ أي عمل ساخن إلا بتصريح ساري المفعول موقّع من مسؤول السلامة بالموقع.', '٢-١',
    null, 'MANUAL', 'UNDER_REVIEW', 'owner@demo.example', null)
) rule (
  position, title, kind, parameter_key, value, activity_key, requirement_text, clause_ref, quote, origin, status, proposed_by,
  decided_by
)
join safety_requirements reference using (title)
join users proposer on proposer.email = proposed_by
left join users decider on decider.email = decided_by;

-- What else is in their library: what a newer edition replaced, what the owner sent back, what is still being written,
-- and where they look official texts up.
insert into safety_requirements (
  organization_id, reference_type, title, issuing_organization, status, version, effective_date, rejection_reason,
  created_by, created_at
)
select organization_id, reference_type, title, issuer, document.status, version, effective_date::date, reason, users.id,
  now() - position * interval '1 day'
from (values
  (2, 'COMPANY_PROCEDURE', 'إجراء أعمال الرفع بالأوناش', 'Nile Gate Construction', 'DRAFT', null, null, null),
  (12, 'APPROVED_BEST_PRACTICE', 'Stretching before the shift', 'Nile Gate Construction', 'REJECTED', null, null,
    'Say who leads the exercises, and have the site doctor read it.'),
  (400, 'COMPANY_PROCEDURE', 'Work at height procedure of 2024', 'Nile Gate Construction', 'SUPERSEDED', 'Rev. 2',
    '2024-02-01', null)
) document (position, reference_type, title, issuer, status, version, effective_date, reason)
join users on email = 'owner@demo.example';

with pair as (
  select older.id as older, newer.id as newer from safety_requirements older, safety_requirements newer
  where older.title = 'Work at height procedure of 2024' and newer.title = 'Work at height procedure'
)
update safety_requirements set
  superseded_by_id = case id when older then newer end, supersedes_id = case id when newer then older end
from pair where id in (older, newer);

insert into safety_country_source_registry (
  organization_id, country_code, authority, authority_ar, source_name, source_url, source_type, is_active, notes, created_by
)
select organization_id, country_code, authority, authority_ar, source_name, source_url, source_type, is_active, notes, id
from (values
  ('US', 'Occupational Safety and Health Administration', 'إدارة السلامة والصحة المهنية الأمريكية',
    'Safety and health regulations for construction (29 CFR 1926)', 'https://www.osha.gov/laws-regs', 'GOVERNMENT_PORTAL',
    true, null),
  ('EG', 'Arab Republic of Egypt', 'جمهورية مصر العربية', 'الجريدة الرسمية', 'مكتبة الإدارة القانونية، الدور الثالث',
    'MINISTRY_DOCUMENT', true, 'النسخ المطبوعة منذ عام 2003'),
  (null, 'Capital Metro', null, 'Old client portal', 'http://portal.example', 'THIRD_PARTY_MIRROR', false,
    'Closed in 2025')
) source (country_code, authority, authority_ar, source_name, source_url, source_type, is_active, notes)
join users on email = 'owner@demo.example';

reset demo.hash;
