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

-- An alarm that was answered and closed.
insert into safety_emergency_reports (organization_id, description, site_id, reported_by, created_at)
select users.organization_id, 'حريق صغير في حاوية مخلفات الخشب، وأُخليت المنطقة', site.id, users.id,
  now() - interval '12 days'
from users join safety_sites site on site.name = 'Safaga quay'
where email = 'supervisor@demo.example';

update safety_emergency_reports report set
  status = 'RESOLVED', received_by = users.id, received_at = report.created_at + interval '2 minutes',
  resolved_by = users.id, resolved_at = report.created_at + interval '35 minutes'
from users where email = 'admin@demo.example';

update safety_record_events set created_at = resolved_at, actor_user_id = resolved_by
from safety_emergency_reports report where report.id = record_id and to_status = 'RESOLVED';

-- The organisation's own documents, of which one has been read and another has just run out, and the rules that people
-- took from them.
insert into safety_requirements (
  id, organization_id, reference_type, title, issuing_organization, status, version, binding_level, activity_key,
  expiry_date, created_by, created_at
)
select
  md5(title)::uuid, organization_id, reference_type, title, issuer, document.status, version, 'BINDING', activity_key,
  private.today(organization_id) + days_left, users.id, now() - position * interval '1 day'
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

-- The owner approved what counts, or did once, on the day it came.
update safety_requirements set
  reviewed_by = created_by, reviewed_at = created_at, approved_by = created_by, approved_at = created_at
where organization_id is not null and status in ('APPROVED_ACTIVE', 'SUPERSEDED');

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
  perform set_norva_site_safety_record_scope('TASK', v_id, (select id from safety_projects where code = 'NG-014'), null);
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
update safety_record_events event set created_at = task.created_at, actor_user_id = created_by
from safety_tasks task where task.id = record_id;

insert into safety_record_shares (record_type, record_id, user_id, permission, shared_by)
select 'TASK', task.id, users.id, permission, created_by
from (values
  ('EXCAVATION', 'supervisor@demo.example', 'EDIT'),
  ('VEHICLES', 'employee@demo.example', 'VIEW')
) share (activity_key, email, permission)
join safety_tasks task using (activity_key)
join users using (email);

-- Who works on the quay and at the plant. One licence has just run out, one certificate is about to, a welder was never
-- trained as a fire watch, and one electrician's licence is suspended.
insert into safety_workers (
  id, organization_id, full_name, worker_code, national_id, job_title, employer_type, employer_name, contractor_id,
  project_id, phone, hazardous_work, status, created_by, created_at
)
select
  md5(worker_code)::uuid, users.organization_id, worker.full_name, worker_code, national_id, job_title,
  case when contractors.id is null then 'OWN' else 'CONTRACTOR' end, contractors.name, contractors.id, project.id, worker.phone,
  is_hazardous, worker.status, users.id, now() - interval '60 days'
from (values
  ('W-101', 'رامي فتحي', '28905142103457', 'لحّام', 'NG-014', false, '+20 100 555 0141', true, 'ACTIVE'),
  ('W-102', 'مصطفى النجار', '29311082501236', 'لحّام', 'NG-014', false, '+20 100 555 0142', true, 'ACTIVE'),
  ('W-103', 'Ahmed Mostafa', '28507221600893', 'Crane operator', 'NG-014', false, '+20 100 555 0143', true, 'ACTIVE'),
  ('W-104', 'هاني صبري', '29102151301578', 'كهربائي', 'NG-017', false, null, false, 'ACTIVE'),
  ('W-105', 'Khaled Ibrahim', '29804301702214', 'Rigger', 'NG-014', false, '+20 100 555 0145', true, 'ACTIVE'),
  ('D-201', 'سعيد عبد العال', null, 'عامل سقالات', 'NG-014', true, '+20 100 555 0201', true, 'ACTIVE'),
  ('D-202', 'Joseph Mathew', 'N4471820', 'Scaffolder', 'NG-014', true, null, true, 'ACTIVE'),
  ('W-098', 'Nabil Rashad', null, 'Carpenter', null, false, null, false, 'INACTIVE')
) worker (worker_code, full_name, national_id, job_title, project_code, is_contracted, phone, is_hazardous, status)
join users on email = 'admin@demo.example'
left join safety_projects project on code = project_code
left join contractors on is_contracted and contractors.name = 'Delta Scaffolding';

insert into safety_competency_requirements (
  id, organization_id, title_en, title_ar, scope_type, scope_key, credential_kind, activity_key, name_match,
  renewal_months, effect, basis, created_by
)
select
  md5(title_en)::uuid, users.organization_id, title_en, title_ar, scope_type, coalesce(project.id::text, scope_key),
  credential_kind, activity_key, name_match, renewal_months, effect, basis, users.id
from (values
  ('Fire watch training', 'تدريب مراقبة الحريق', 'JOB_TITLE', 'لحّام', 'TRAINING', null, 'حريق', 12, 'BLOCK', 'إجراء الأعمال الساخنة'),
  ('Crane operator''s licence', 'رخصة تشغيل ونش', 'JOB_TITLE', 'Crane operator', 'LICENSE', 'LIFTING', null, null, 'BLOCK', null),
  ('Electrician''s licence', 'رخصة فني كهرباء', 'JOB_TITLE', 'كهربائي', 'LICENSE', 'ELECTRICAL', null, null, 'BLOCK', null),
  ('Confined space entry', 'دخول الأماكن المحصورة', 'PERMIT_TYPE', 'CONFINED_SPACE', 'TRAINING', 'CONFINED_SPACES', null, 24, 'BLOCK', null),
  ('Site induction for the quay', 'التعريف بموقع الرصيف', 'PROJECT', 'NG-014', 'INDUCTION', null, null, null, 'ATTENTION', null)
) requirement (title_en, title_ar, scope_type, scope_key, credential_kind, activity_key, name_match, renewal_months, effect, basis)
join users on email = 'admin@demo.example'
left join safety_projects project on scope_type = 'PROJECT' and code = scope_key;

insert into safety_training_records (
  id, organization_id, worker_id, title, method, attended_on, provider, instructor, language, assessment, score,
  requirement_id, created_by
)
select
  md5('fire watch')::uuid, users.organization_id, md5('W-101')::uuid, 'مراقبة الحريق للأعمال الساخنة', 'CLASSROOM',
  private.today(users.organization_id) - 40, 'الحماية المدنية', 'م. أيمن رزق', 'العربية', 'PASS', '92%',
  md5('Fire watch training')::uuid, users.id
from users where email = 'employee@demo.example';

insert into safety_worker_credentials (
  organization_id, worker_id, kind, name, activity_key, reference_number, issuer, issued_at, expires_at, status,
  status_reason, training_id, created_by
)
select
  users.organization_id, md5(worker_code)::uuid, kind, name, activity_key, reference_number, issuer, today - age,
  today + days_left, credential.status, reason, training.id, users.id
from (values
  ('W-101', 'TRAINING', 'مراقبة الحريق للأعمال الساخنة', 'HOT_WORK', null, 'الحماية المدنية', 40, 325, 'ACTIVE', null),
  ('W-101', 'CERTIFICATE', 'لحام أنابيب 6G', 'HOT_WORK', 'WQ-2231', 'معهد الدلتا للحام', 700, 12, 'ACTIVE', null),
  ('W-101', 'INDUCTION', 'التعريف بموقع الرصيف', null, null, 'Nile Gate Construction', 55, null, 'ACTIVE', null),
  ('W-102', 'TRAINING', 'الإسعافات الأولية', null, null, 'الهلال الأحمر المصري', 200, 530, 'ACTIVE', null),
  ('W-102', 'INDUCTION', 'التعريف بموقع الرصيف', null, null, 'Nile Gate Construction', 55, null, 'ACTIVE', null),
  ('W-103', 'LICENSE', 'Mobile crane up to 60 t', 'LIFTING', 'CR-58814', 'Traffic Authority', 1101, -6, 'ACTIVE', null),
  ('W-103', 'MEDICAL_FITNESS', 'Fit to operate cranes', null, null, 'Safaga General Hospital', 90, 275, 'ACTIVE', null),
  ('W-103', 'INDUCTION', 'Quay site induction', null, null, 'Nile Gate Construction', 58, null, 'ACTIVE', null),
  ('W-104', 'LICENSE', 'رخصة فني كهرباء جهد متوسط', 'ELECTRICAL', 'EL-9034', 'وزارة الكهرباء', 400, 695, 'SUSPENDED', 'عمل على لوحة دون عزل'),
  ('W-105', 'CERTIFICATE', 'Rigging and slinging, level 2', 'LIFTING', 'RS-7720', 'Gulf Lifting School', 300, 430, 'ACTIVE', null),
  ('W-105', 'INDUCTION', 'Quay site induction', null, null, 'Nile Gate Construction', 58, null, 'ACTIVE', null),
  ('D-201', 'CERTIFICATE', 'تركيب السقالات', 'SCAFFOLDING', 'SC-1180', 'Delta Scaffolding', 150, 580, 'ACTIVE', null),
  ('D-201', 'INDUCTION', 'التعريف بموقع الرصيف', null, null, 'Nile Gate Construction', 30, null, 'ACTIVE', null),
  ('D-202', 'CERTIFICATE', 'Scaffolder, basic', 'SCAFFOLDING', 'SC-1191', 'Gulf Scaffold School', 120, 975, 'ACTIVE', null)
) credential (worker_code, kind, name, activity_key, reference_number, issuer, age, days_left, status, reason)
join users on email = 'admin@demo.example'
cross join lateral private.today(users.organization_id) today
left join safety_training_records training on training.title = name and training.worker_id = md5(worker_code)::uuid;

-- A talk of yesterday, and this morning's, which still takes names.
insert into safety_toolbox_talks (
  id, organization_id, project_id, topic, notes, conducted_at, conducted_by, status, closed_by, closed_at
)
select
  md5(topic)::uuid, users.organization_id, project.id, topic, notes, now() - ago, users.id, talk.status,
  case when talk.status = 'CLOSED' then users.id end, case when talk.status = 'CLOSED' then now() - ago + interval '20 minutes' end
from (values
  ('العمل بجوار الماء: سترة نجاة وزميل يراك', 'اربط السترة قبل أن تقترب من الحافة. طوق النجاة عند كل 50 مترًا. لا أحد وحده بعد الغروب.', interval '1 hour', 'OPEN'),
  ('Nobody under the load', 'The lifting area is fenced off. Only the signaller talks to the operator.', interval '25 hours', 'CLOSED')
) talk (topic, notes, ago, status)
join users on email = 'supervisor@demo.example'
join safety_projects project on code = 'NG-014';

insert into safety_toolbox_attendance (
  organization_id, talk_id, worker_id, attendee_name, employer_name, method, recorded_by, recorded_at
)
select
  talk.organization_id, talk.id, worker.id, coalesce(full_name, name), coalesce(worker.employer_name, attendee.employer_name),
  method, conducted_by, conducted_at + place * interval '20 seconds'
from (values
  (1, 'العمل بجوار الماء: سترة نجاة وزميل يراك', 'W-101', null, null, 'QR'),
  (2, 'العمل بجوار الماء: سترة نجاة وزميل يراك', 'D-201', null, null, 'QR'),
  (1, 'Nobody under the load', 'W-103', null, null, 'QR'),
  (2, 'Nobody under the load', 'W-105', null, null, 'QR'),
  (3, 'Nobody under the load', 'D-201', null, null, 'QR'),
  (4, 'Nobody under the load', 'D-202', null, null, 'NAME'),
  (5, 'Nobody under the load', null, 'Samir Gaber', 'Red Sea Ports Authority', 'NAME')
) attendee (place, topic, worker_code, name, employer_name, method)
join safety_toolbox_talks talk using (topic)
left join safety_workers worker using (worker_code);

-- One has been scanned; the file lies in `task-evidence/`.
update safety_worker_credentials
set file_path = concat_ws('/', organization_id, 'WORKER', worker_id, 'certificate.png')
where reference_number = 'WQ-2231';

-- Who works for the company: one in good order whose tax card is about to end, one whose insurance has lapsed, one that may
-- only lift, and one that was stopped. Something waits for a decision in the portal.
update contractors set
  trade = 'Scaffolding', contact_name = 'يوسف حداد', phone = '+20 100 555 0200', email = 'office@delta.example',
  created_at = now() - interval '300 days'
where name = 'Delta Scaffolding';

insert into contractors (
  organization_id, name, trade, contact_name, phone, status, status_reason, restricted_permit_types, created_by, created_at
)
select
  organization_id, name, trade, contact_name, phone, contractor.status, reason, permit_types, users.id,
  now() - interval '1 day' * age
from (values
  (1, 'البحر الأحمر للأوناش', 'رفع ونقل معدات ثقيلة', 'م. كريم شوقي', '+20 100 555 0310', 'RESTRICTED', 'لا يعمل إلا في الرفع حتى يجتاز التأهيل لغيره', '{LIFTING}'::text[], 210),
  (2, 'Gulf Piling', 'Piling and sheet piles', 'Peter Hahn', '+20 100 555 0322', 'ACTIVE', null, '{}', 150),
  (3, 'النور للكهرباء', 'لوحات وتمديدات كهربائية', 'أيمن نصار', '+20 100 555 0331', 'SUSPENDED', 'عمل على لوحة دون عزل', '{}', 400)
) contractor (position, name, trade, contact_name, phone, status, reason, permit_types, age)
join users on users.email = 'admin@demo.example'
order by position;

insert into safety_contractor_documents (
  organization_id, contractor_id, kind, name, reference_number, issued_at, expires_at, created_by, created_at
)
select
  contractors.organization_id, contractors.id, kind, document.name, reference, today - age, today + days_left, users.id,
  now() - interval '1 day' * least(age, 100)
from (values
  ('Delta Scaffolding', 'INSURANCE', 'Public liability, 10 million', 'PL-88120', 200, 165),
  ('Delta Scaffolding', 'COMMERCIAL_REGISTER', 'سجل تجاري الإسكندرية', '55120', 900, 926),
  ('Delta Scaffolding', 'TAX_CARD', 'بطاقة ضريبية', '204-118-330', 1815, 11),
  ('Delta Scaffolding', 'HSE_PLAN', 'Scaffolding safety plan, quay extension', 'Rev. 2', 120, null),
  ('البحر الأحمر للأوناش', 'INSURANCE', 'تأمين المسؤولية عن أعمال الرفع', '٧٧١-٢٠', 100, 265),
  ('البحر الأحمر للأوناش', 'COMMERCIAL_REGISTER', 'سجل تجاري البحر الأحمر', '10882', 500, 1300),
  ('Gulf Piling', 'INSURANCE', 'Contractor''s all risks', 'CAR-2207', 369, -4),
  ('Gulf Piling', 'COMMERCIAL_REGISTER', 'Commercial register', '77310', 400, 1400),
  ('Gulf Piling', 'HSE_PLAN', 'Piling safety plan', null, 60, null)
) document (contractor, kind, name, reference, age, days_left)
join contractors on contractors.name = contractor
join users on users.email = 'admin@demo.example'
cross join lateral private.today(contractors.organization_id) today;

-- Delta answered well and was approved. Gulf Piling's answers wait for a decision.
insert into safety_prequalifications (
  organization_id, contractor_id, answers, score, max_score, status, valid_until, decided_by, decided_at, created_by,
  created_at
)
select
  contractors.organization_id, contractors.id,
  (select jsonb_object_agg(key, case when key = any (partial) then 'PARTIAL' else 'YES' end) from safety_prequalification_questions),
  (select sum(case when key = any (partial) then weight / 2 else weight end) from safety_prequalification_questions),
  (select sum(weight) from safety_prequalification_questions),
  assessment.status, private.today(contractors.organization_id) + days_left, decider.id, now() - decided_before,
  users.id, now() - sent_before
from (values
  ('Delta Scaffolding', '{EMERGENCY}'::text[], 'APPROVED', 215, 'owner@demo.example', interval '150 days', interval '152 days'),
  ('Gulf Piling', '{SAFETY_OFFICER, TRAINING, SUBCONTRACTORS}', 'SUBMITTED', null, null, null, interval '2 days')
) assessment (contractor, partial, status, days_left, decided_by, decided_before, sent_before)
join contractors on contractors.name = contractor
join users on users.email = 'supervisor@demo.example'
left join users decider on decider.email = assessment.decided_by;

insert into safety_contractor_officers (
  organization_id, contractor_id, user_id, full_name, permit_types, valid_from, created_by
)
select
  users.organization_id, contractors.id, users.id, users.full_name, '{WORK_AT_HEIGHT}',
  private.today(users.organization_id) - 90, (select id from users where email = 'owner@demo.example')
from users join contractors on contractors.id = contractor_id where users.email = 'nadia@delta.example';

insert into safety_portal_submissions (organization_id, contractor_id, kind, payload, submitted_by, created_at)
select contractors.organization_id, contractors.id, 'WORKER', jsonb_build_object(
  'fullName', 'محمد رجب', 'jobTitle', 'عامل سقالات', 'workerCode', 'D-203', 'phone', '+20 100 555 0203', 'nationalId', ''
), contractor_users.id, now() - interval '5 hours'
from contractors join contractor_users on contractor_id = contractors.id where contractors.name = 'Delta Scaffolding';

-- Who clocked in today: most are at work, one went home early, and somebody of the night shift is still there. The link
-- was read a few minutes ago. One of its sites counts for no project yet.
insert into safety_time_links (
  organization_id, sealed_key, key_hint, last_synced_at, last_summary, attendance_until, next_reading_at
)
select
  id, private.seal('demonstration-only-4F7K'), '4F7K', now() - interval '6 minutes',
  '{"workers": {"fetched": 8, "created": 0, "linked": 7, "updated": 0}, "attendance": {"people": 14, "days": 2}}',
  now() - interval '6 minutes', 'infinity'
from organizations where organization_code = 'NILE-GATE';

insert into safety_time_sites (organization_id, time_site_name, project_id)
select organization_id, site.name, id
from (values ('بوابة الرصيف', 'NG-014'), ('Ammonia plant', 'NG-017')) site (name, code)
join safety_projects using (code);

with person as (
  insert into safety_time_people (
    organization_id, person_key, name, worker_type, worker_code, job_title, employer_name, site, is_listed, worker_id
  )
  select
    organizations.id, 'NT-' || place, coalesce(full_name, person.name), type, worker.worker_code, worker.job_title,
    employer_name, site, true, worker.id
  from (values
    (1, 'W-101', null, 'EMPLOYEE', 'بوابة الرصيف'),
    (2, 'W-102', null, 'EMPLOYEE', 'بوابة الرصيف'),
    (3, 'W-103', null, 'EMPLOYEE', 'بوابة الرصيف'),
    (4, 'W-104', null, 'EMPLOYEE', 'Ammonia plant'),
    (5, 'W-105', null, 'EMPLOYEE', 'بوابة الرصيف'),
    (6, 'D-201', null, 'SITE_WORKER', 'بوابة الرصيف'),
    (7, 'D-202', null, 'SITE_WORKER', 'بوابة الرصيف'),
    (8, null, 'Samir Gaber', 'SITE_WORKER', 'Site office')
  ) person (place, worker_code, name, type, site)
  join organizations on organization_code = 'NILE-GATE'
  left join safety_workers worker on worker.worker_code = person.worker_code
  returning *
)
insert into safety_time_attendance (organization_id, clocking_key, person_id, site, clocked_in_at, clocked_out_at)
select organization_id, person_key || ' ' || came, person.id, site, now() - came, now() - went
from person join (values
  ('NT-1', interval '185 minutes', null::interval),
  ('NT-2', '191 minutes', null),
  ('NT-3', '202 minutes', null),
  ('NT-4', '178 minutes', null),
  ('NT-5', '188 minutes', '35 minutes'),
  ('NT-6', '166 minutes', null),
  ('NT-7', '11 hours', null),
  ('NT-8', '95 minutes', null),
  ('NT-1', '27 hours', '18 hours'),
  ('NT-2', '27 hours', '18 hours'),
  ('NT-3', '26 hours', '18 hours'),
  ('NT-4', '27 hours', '19 hours'),
  ('NT-6', '27 hours', '18 hours'),
  ('NT-7', '35 hours', '25 hours')
) clocking (person_key, came, went) using (person_key);

-- Machines and devices in every state that somebody has to deal with. Days count from today.
with asset (code, type, name, manufacturer, model, project, area, owner, responsible, load, lifecycle) as (values
  ('CR-0002', 'MOBILE_CRANE', 'Mobile crane 50 t', 'Nordhaven', 'NH-50T', 'NG-014', 'Berth 4', null, 'supervisor@demo.example', 50, 'IN_SERVICE'),
  ('SL-0148', 'CHAIN_SLING', 'Chain sling, 2 legs, 13 mm', 'Kessler', 'G80-2', 'NG-014', 'Rigging store', null, 'supervisor@demo.example', 7.5, 'IN_SERVICE'),
  ('SC-0019', 'SCISSOR_LIFT', 'Scissor lift 12 m', 'Altora', 'SL-12E', 'NG-014', 'Warehouse 2', 'Delta Scaffolding', 'employee@demo.example', 0.32, 'IN_SERVICE'),
  ('EX-0007', 'EXCAVATOR', 'Excavator 21 t', 'Nordhaven', 'EX-210', 'NG-014', 'Quay wall, north end', null, 'supervisor@demo.example', null, 'IN_SERVICE'),
  ('GD-0004', 'GAS_DETECTOR', 'Gas detector, 4 gases', 'Sensa', 'Q4', 'NG-014', 'Safety office', null, 'employee@demo.example', null, 'IN_SERVICE'),
  ('TW-0002', 'TORQUE_WRENCH', 'Torque wrench 200-1000 Nm', 'Kessler', 'TW-1000', 'NG-014', 'Workshop', null, 'admin@demo.example', null, 'IN_SERVICE'),
  ('FL-0003', 'FORKLIFT', 'رافعة شوكية 3 طن', 'Altora', 'F-30', 'NG-017', 'المخزن الرئيسي', null, 'employee@demo.example', 3, 'IN_SERVICE'),
  ('SF-0012', 'SCAFFOLD', 'سقالة واجهة المبنى الإداري', null, null, 'NG-017', 'المبنى الإداري', 'Delta Scaffolding', 'supervisor@demo.example', null, 'IN_SERVICE'),
  ('PV-0001', 'PRESSURE_VESSEL', 'خزان هواء مضغوط 500 لتر', 'Kessler', 'AR-500', 'NG-017', 'غرفة الضواغط', null, 'admin@demo.example', null, 'IN_SERVICE'),
  ('GN-0001', 'GENERATOR', 'مولد كهرباء 250 كيلو فولت أمبير', 'Nordhaven', 'GS-250', 'NG-017', 'ساحة المعدات', null, 'admin@demo.example', null, 'UNDER_MAINTENANCE'),
  ('FE-0031', 'FIRE_EXTINGUISHER', 'طفاية حريق بودرة 6 كجم', null, null, 'NG-017', 'البوابة 3', null, 'employee@demo.example', null, 'IN_SERVICE'),
  ('GR-0009', 'ANGLE_GRINDER', 'Angle grinder 230 mm', 'Kessler', 'AG-230', null, 'Workshop', null, null, null, 'IN_SERVICE'),
  ('WM-0006', 'WELDING_MACHINE', 'Welding machine 400 A', 'Kessler', 'WM-400', 'NG-014', 'Workshop', null, 'supervisor@demo.example', null, 'IN_SERVICE'),
  ('HR-0020', 'HARNESS', 'Full-body harness, size L', 'Altora', 'FB-2', null, null, null, null, null, 'RETIRED')
)
insert into safety_equipment (
  organization_id, asset_type_id, asset_code, serial_number, name, manufacturer, model, project_id, site_id,
  department_area, owner_contractor, contractor_id, responsible_user_id, safe_working_load, safe_working_load_unit,
  examination_basis, lifecycle_status, installation_date, created_by, created_at
)
select
  organization.id, type.id, asset.code, 'SN' || abs(hashtext(asset.code)) % 100000, asset.name, manufacturer, model,
  project.id, site_id, area, owner, contractor.id, person.id, load, case when load is not null then 't' end,
  case when load is not null then 'TWELVE_MONTHS' end, lifecycle, private.today(organization.id) - 400, admin.id,
  now() - interval '200 days'
from asset
join organizations organization on organization_code = 'NILE-GATE'
join safety_asset_types type on type.code = asset.type
join users admin on admin.email = 'admin@demo.example'
left join safety_projects project on project.code = asset.project
left join contractors contractor on contractor.name = owner
left join users person on person.email = responsible;

-- `ago` is when each was inspected last. Those that are inspected every month were inspected in the months before, too.
with last (code, ago, due, result, notes) as (values
  ('CR-0002', 12, 18, 'PASS', null),
  ('SL-0148', 40, 50, 'PASS', null),
  ('SC-0019', 0, 30, 'FAIL', 'Taken out of use and locked.'),
  ('EX-0007', 36, -6, 'CONDITIONAL', null),
  ('GD-0004', 20, 10, 'PASS', null),
  ('WM-0006', 4, 26, 'FAIL', 'Cable replaced since. It has to be inspected again before use.'),
  ('FL-0003', 2, 28, 'CONDITIONAL', null),
  ('SF-0012', 7, 0, 'PASS', null),
  ('PV-0001', 90, 275, 'PASS', null),
  ('GN-0001', 15, 15, 'PASS', null),
  ('FE-0031', 9, 21, 'PASS', null)
)
insert into safety_equipment_inspections (
  organization_id, equipment_id, template_id, result, notes, inspected_at, next_due_at, inspected_by, performed_by_user_id,
  performed_by_name, performed_by_company, performed_by_qualification, performed_by_job_title, created_at
)
select
  asset.organization_id, asset.id, template.id, case when months = 0 then result else 'PASS' end,
  case when months = 0 then last.notes end, made_at,
  private.today(asset.organization_id) + due - months * 30, inspector.id,
  case when code not in ('CR-0002', 'PV-0001') then inspector.id end,
  case when code in ('CR-0002', 'PV-0001') then 'م. هشام رشدي' end,
  case when code in ('CR-0002', 'PV-0001') then 'Red Sea Inspection' end,
  case when code in ('CR-0002', 'PV-0001') then 'LEEA 4471' end,
  case when code in ('CR-0002', 'PV-0001') then 'Lifting equipment examiner' else 'HSE engineer' end, made_at
from last
join safety_equipment asset on asset_code = code
join safety_inspection_templates template using (asset_type_id)
join users inspector on inspector.email = 'employee@demo.example'
cross join generate_series(0, 4) months
cross join lateral (select now() - interval '2 hours' - (ago + months * 30) * interval '1 day' as made_at) made
where months = 0 or ago + due = 30;

-- What was found at the last inspection of each. The welding machine's was put right: it waits to be inspected again.
with found (code, item, severity, category, due, notes, closed) as (values
  ('SC-0019', 'Emergency lowering works from the ground', 'CRITICAL', 'A', null::int, 'The valve opens, but the platform stays up.', null),
  ('WM-0006', 'Cable, plug and casing have no cuts, taped repairs or bare wires', 'CRITICAL', 'A', null, 'Bare copper beside the plug.', 'New cable fitted and tested.'),
  ('FL-0003', 'Hydraulic hoses and cylinders neither leak nor chafe', 'HIGH', 'B', 5, 'خرطوم ميل الصاري يرشح عند الوصلة.', null),
  ('EX-0007', 'Mirrors, cameras, windows and lights are clean and whole', 'LOW', 'C', null, 'Right-hand mirror is cracked at its edge.', null)
), defect as (
  select inspection.*, item.id as item_id, item.name, impact, severity, category, due, found.notes as item_notes, closed
  from found
  join safety_equipment asset on asset_code = code
  join lateral (
    select * from safety_equipment_inspections where equipment_id = asset.id order by inspected_at desc limit 1
  ) inspection on true
  join safety_inspection_template_items item on item.template_id = inspection.template_id and item.name = found.item
), answer as (
  insert into safety_inspection_item_results (
    organization_id, inspection_id, template_item_id, outcome, numeric_value, notes
  )
  select
    inspection.organization_id, inspection.id, item.id,
    case when answer_type = 'PASS_FAIL' then case when defect.id is null then 'PASS' else 'FAIL' end end,
    -- The meter runs six hours a day.
    case when answer_type = 'NUMERIC' then 4180 - extract(day from now() - inspection.inspected_at) * 6 end, item_notes
  from safety_equipment_inspections inspection
  join safety_inspection_template_items item using (template_id)
  left join defect on defect.id = inspection.id and item_id = item.id
)
insert into safety_findings (
  organization_id, equipment_id, inspection_id, template_item_id, severity, impact, defect_category, description,
  notes, responsible_user_id, due_date, status, closure_note, closed_by, closed_at, created_at
)
select
  defect.organization_id, equipment_id, defect.id, item_id, severity, impact, category, defect.name, item_notes, responsible_user_id,
  private.today(defect.organization_id) + due, case when closed is null then 'OPEN' else 'CLOSED' end, closed,
  case when closed is not null then responsible_user_id end, case when closed is not null then now() - interval '1 day' end,
  inspected_at
from defect join safety_equipment asset on asset.id = equipment_id;

-- The crane's was renewed: its old one no longer counts.
insert into safety_equipment_certificates (
  organization_id, equipment_id, certificate_type, certificate_number, issued_by, issued_at, expires_at,
  is_asset_use_blocking, created_by
)
select
  organization_id, asset.id, type, number, issuer, private.today(organization_id) + expires - 365,
  private.today(organization_id) + expires, blocks, asset.created_by
from (values
  ('CR-0002', 'Thorough examination', 'TE-1907', 'Red Sea Inspection', -12, true),
  ('CR-0002', 'Thorough examination', 'TE-2231', 'Red Sea Inspection', 353, true),
  ('SL-0148', 'Proof load test', 'PL-0312', 'Red Sea Inspection', 6, true),
  ('PV-0001', 'اختبار ضغط هيدروستاتيكي', 'HT-118', 'مكتب التفتيش الصناعي', -3, false)
) certificate (code, type, number, issuer, expires, blocks)
join safety_equipment asset on asset_code = code;

insert into safety_asset_calibrations (
  organization_id, equipment_id, calibrated_at, result, next_due_at, provider_name, certificate_number, recorded_by
)
select
  organization_id, asset.id, private.today(organization_id) + due - days, 'PASS', private.today(organization_id) + due,
  'Canal Metrology Laboratory', number, asset.created_by
from (values ('GD-0004', 180, 9, 'CAL-8841'), ('TW-0002', 365, -4, 'CAL-7702')) calibration (code, days, due, number)
join safety_equipment asset on asset_code = code;

-- Labels hang on whatever somebody has to be able to ask about on site.
insert into safety_qr_tokens (organization_id, entity_type, entity_id, created_by)
select organization_id, 'EQUIPMENT', id, created_by from safety_equipment
where asset_code in ('CR-0002', 'SL-0148', 'SC-0019', 'EX-0007', 'FL-0003', 'SF-0012');

-- What is being done about the defects that inspections found. Days count from today.
insert into safety_corrective_actions (
  organization_id, source_type, source_id, title, priority, project_id, assigned_user_id, due_date, status,
  completion_note, completed_by, completed_at, created_by, created_at
)
select
  finding.organization_id, 'FINDING', finding.id, action.title, severity, project_id, assignee.id,
  private.today(finding.organization_id) + due, action.status, note, case when note is not null then assignee.id end,
  case when note is not null then now() - interval '3 hours' end, inspected_by, finding.created_at
from (values
  ('SC-0019', 'Replace the emergency lowering valve and test it under load', 'supervisor@demo.example', 2, 'IN_PROGRESS', null),
  ('FL-0003', 'استبدال خرطوم ميل الصاري واختباره بالحمل الكامل', 'employee@demo.example', -1, 'OPEN', null),
  ('EX-0007', 'Replace the right-hand mirror', 'supervisor@demo.example', 4, 'DONE', 'New mirror fitted and adjusted.')
) action (code, title, assignee, due, status, note)
join safety_equipment asset on asset_code = code
join safety_findings finding on finding.equipment_id = asset.id
join safety_equipment_inspections inspection on inspection.id = inspection_id
join users assignee on assignee.email = action.assignee;

-- One that nobody has inspected for: somebody thought of it.
insert into safety_corrective_actions (
  organization_id, source_type, title, description, priority, action_type, assigned_user_id, due_date, created_by
)
select
  organization_id, 'OTHER', 'Mark the crane''s slewing radius at Berth 4',
  'Delivery drivers walk through it on their way to the store.', 'HIGH', 'PREVENTIVE', id,
  private.today(organization_id) + 1, id
from users where email = 'supervisor@demo.example';

-- Jobs planned step by step: one approved, one on its second version, one that waits for its approver, one that was sent
-- back, and a draft.
create function pg_temp.speak_as(p_email text) returns void language sql as $$
  select set_config('request.jwt.claims', coalesce(
    (select json_build_object('sub', auth_user_id) from users where email = p_email)::text, ''
  ), false)
$$;

-- `p_starts` is a day from today, `p_form` whatever else is written besides the steps.
create function pg_temp.describe(
  p_email text, p_title text, p_areas text, p_description text, p_steps jsonb, p_starts int default null, p_form jsonb default '{}'
) returns uuid language plpgsql as $$
declare
  v_id uuid;
  v_project safety_projects;
begin
  perform pg_temp.speak_as(p_email);
  select * into v_project from safety_projects where code = 'NG-014';
  v_id := create_norva_site_safety_method_statement(p_title, v_project.name, p_areas, p_description) ->> 'methodStatementId';
  perform set_norva_site_safety_record_scope('METHOD_STATEMENT', v_id, v_project.id, null);
  perform save_norva_site_safety_method_statement_steps(v_id, (
    select jsonb_agg(jsonb_build_object(
      'description', step ->> 0, 'activityKeys', step -> 1, 'contextFactors', step -> 2, 'equipment', step ->> 3
    )) from jsonb_array_elements(p_steps) step
  ));
  perform update_norva_site_safety_method_statement(v_id, p_form || jsonb_build_object('formDetails', jsonb_build_object(
    'startDate', current_date + p_starts, 'endDate', current_date + p_starts + 2
  ) || coalesce(p_form -> 'formDetails', '{}')));
  return v_id;
end
$$;

-- All that has become of it so far lies some days back.
create function pg_temp.begun(p_id uuid, p_days_ago int) returns void language sql as $$
  update safety_method_statements set
    created_at = created_at - p_days_ago * interval '1 day', approved_at = approved_at - (p_days_ago - 1) * interval '1 day'
  where id = p_id;
  delete from safety_record_events where record_id = p_id and action = 'UPDATED';
  update safety_record_events set
    created_at = created_at - (case action when 'CREATED' then p_days_ago else p_days_ago - 1 end) * interval '1 day'
  where record_id = p_id;
$$;

do $$
declare
  v_id uuid;
begin
  v_id := pg_temp.describe(
    'employee@demo.example', 'استبدال مضخة محطة الصرف رقم 2', 'محطة الصرف رقم 2، خلف المبنى ب',
    'المضخة القديمة تالفة. تعمل المحطة بالمضخة الاحتياطية حتى نهاية العمل.',
    '[
      ["تسوير المنطقة وتحويل مسار الشاحنات", [], ["VEHICLES"], "حواجز ولافتات"],
      ["فصل المضخة ووضع القفل والبطاقة", ["ISOLATION"], [], "أقفال وبطاقات وجهاز اختبار"],
      ["سحب مياه البيارة وغسلها من الأعلى", [], ["BIOLOGICAL", "SLIPS_TRIPS"], "مضخة غاطسة وخراطيم"],
      ["النزول إلى البيارة وفك مسامير المضخة", ["CONFINED_SPACES"], ["LIGHTING"], "حامل ثلاثي وجهاز غازات ومروحة"],
      ["رفع المضخة القديمة وإنزال الجديدة", ["LIFTING"], [], "ونش 25 طنًا"],
      ["تجربة التشغيل وتسليم المنطقة", [], ["ELECTRICITY", "NOISE"], null]
    ]', 0, '{
      "department": "المرافق", "accessEgressMethod": "من البوابة 2، ثم السلم الثابت خلف المبنى ب",
      "emergencyProcedures": "لا ينزل أحد خلف مصاب. أوقف العمل، واتصل بفريق الإنقاذ، وارفع المصاب بالحامل الثلاثي.",
      "vehicleTrafficRequirements": "مراقب مرور أثناء وقوف الونش",
      "responsiblePersons": {
        "siteSupervisor": {"name": "عمرو حجازي", "role": "مشرف أعمال", "phone": "+20 100 555 0107"},
        "safetyOfficer": {"name": "كريم عبد الرحمن", "role": "مدير السلامة", "phone": "+20 100 555 0102"}
      },
      "workTeam": [{"name": "خالد إبراهيم", "job": "عامل ربط"}, {"name": "أحمد مصطفى", "job": "سائق ونش"}],
      "equipmentPpe": ["حامل ثلاثي وحزام كامل", "جهاز قياس أربعة غازات", "مروحة تهوية", "ونش 25 طنًا"],
      "formDetails": {
        "workTypes": ["ISOLATION", "CONFINED_SPACE", "LIFTING"], "assemblyPoint": "ساحة الانتظار أمام المبنى ب",
        "emergencyContacts": [
          {"name": "فريق الإنقاذ", "phone": "+20 100 555 0190"}, {"name": "عيادة الموقع", "phone": "+20 100 555 0191"}
        ]
      }
    }'
  );
  perform transition_norva_site_safety_method_statement_status(v_id, 'APPROVED', null);
  perform pg_temp.begun(v_id, 4);

  v_id := pg_temp.describe(
    'admin@demo.example', 'Pressure test of the fire water main', 'East road, gate 3 to block C',
    'Test at 14 bar for two hours, witnessed by the client.',
    '[
      ["Fill the main slowly and let the air out", [], ["SLIPS_TRIPS", "WEATHER"], "Filling pump, hoses"],
      ["Raise the pressure to 14 bar and hold it", [], ["PRESSURE"], "Test pump, two gauges"],
      ["Release the pressure and drain the main", [], ["PRESSURE", "SLIPS_TRIPS"], null]
    ]'
  );
  perform transition_norva_site_safety_method_statement_status(v_id, 'APPROVED', null);
  perform pg_temp.begun(v_id, 16);

  v_id := pg_temp.describe(
    'admin@demo.example', 'Take down the scaffold on the east facade', 'Block C, east facade',
    'Six lifts, from the top down. The pavement below stays closed.',
    '[
      ["Close the pavement and the doors below", [], ["FALLING_OBJECTS"], "Barriers, signs"],
      ["Take down boards, tubes and ties, lift by lift", ["SCAFFOLDING"], ["FALLING_OBJECTS", "WEATHER"], "Gin wheel, harnesses"],
      ["Stack the parts and load them onto the truck", [], ["MANUAL_LOADS", "VEHICLES"], "Forklift"]
    ]', 4, '{
      "contractorData": {"name": "Delta Scaffolding", "responsible": "Joseph Mathew", "phone": "+20 100 555 0321"},
      "responsiblePersons": {
        "siteSupervisor": {"name": "Amr Hegazy", "role": "Work supervisor", "phone": "+20 100 555 0107"}
      },
      "workTeam": [{"name": "Joseph Mathew", "job": "Scaffolder"}],
      "equipmentPpe": ["Harnesses with double lanyards", "Gin wheel, checked this month", "Barriers and signs"],
      "emergencyProcedures": "Somebody who hangs in a harness comes down within ten minutes: the rescue kit lies at the foot of the ladder.",
      "formDetails": {
        "workTypes": ["HEIGHT"], "assemblyPoint": "Car park at gate 3",
        "emergencyContacts": [{"name": "Site clinic", "phone": "+20 100 555 0191"}]
      }
    }'
  );
  perform submit_norva_site_safety_for_final_approval(
    'METHOD_STATEMENT', v_id, (select id from users where email = 'reviewer@demo.example'), 'The truck is booked for Sunday.'
  );
  perform pg_temp.begun(v_id, 1);

  v_id := pg_temp.describe(
    'employee@demo.example', 'خندق ماسورة الصرف خلف حائط الرصيف', 'حائط الرصيف، القطاع 6', 'خندق بعمق 1.1 م وطول 14 م، يُحفر يدويًا.',
    '[
      ["تحديد المسار على الأرض وتسويره", [], ["VEHICLES"], "حواجز"],
      ["الحفر اليدوي ووضع ناتج الحفر بعيدًا عن الحافة", ["EXCAVATION"], ["MANUAL_LOADS"], "معاول وجواريف"],
      ["إنزال الماسورة والردم", [], ["MANUAL_LOADS"], null]
    ]', 1
  );
  perform submit_norva_site_safety_for_final_approval(
    'METHOD_STATEMENT', v_id, (select id from users where email = 'admin@demo.example'), null
  );
  perform pg_temp.speak_as('admin@demo.example');
  perform transition_norva_site_safety_method_statement_status(
    v_id, 'REVISION_REQUIRED', 'The drawing shows no cables. Add a scan of the ground before the first spade.'
  );
  perform pg_temp.begun(v_id, 2);

  perform pg_temp.describe(
    'employee@demo.example', 'لحام حوامل المواسير في غرفة المضخات', 'غرفة المضخات، البدروم', null,
    '[["إخلاء الغرفة من المواد القابلة للاحتراق", [], ["FIRE"], null], ["لحام الحوامل في السقف", ["HOT_WORK"], ["WELDING_FUMES"], "ماكينة لحام"]]'
  );
  perform pg_temp.speak_as(null);
end
$$;

-- What can go wrong in these jobs: one assessment that is being rated, with a danger that stays high, and one that its
-- statement has left behind.

-- Lets it have been made, and approved if it is, so many days ago.
create function pg_temp.assessed(p_id uuid, p_days_ago int) returns void language sql as $$
  update safety_risk_assessments set
    created_at = created_at - p_days_ago * interval '1 day', approved_at = approved_at - p_days_ago * interval '1 day',
    assessment_date = assessment_date - p_days_ago
  where id = p_id;
  update safety_record_events set created_at = created_at - p_days_ago * interval '1 day' where record_id = p_id;
$$;

do $$
declare
  v_statement uuid;
  v_id uuid;
  v_row safety_risk_assessment_rows;
begin
  perform pg_temp.speak_as('employee@demo.example');
  v_statement := (select id from safety_method_statements where title = 'استبدال مضخة محطة الصرف رقم 2');
  v_id := generate_norva_site_safety_risk_assessment(v_statement) ->> 'riskAssessmentId';
  -- Half of the job is rated.
  for v_row in
    select * from safety_risk_assessment_rows where risk_assessment_id = v_id and step_sequence_no <= 3 order by sequence_no
  loop
    perform rate_norva_site_safety_risk_row(
      v_row.id, v_row.initial_severity, v_row.initial_likelihood, v_row.final_severity,
      case v_row.factor_hazard_code when 'F-VEH-1' then 2 else v_row.final_likelihood end,
      (select jsonb_agg(control -> 'titleAr') from jsonb_array_elements(v_row.control_suggestions) control),
      case v_row.factor_hazard_code when 'F-VEH-1' then 'طريق الشاحنات ضيق ولا يمكن فصله عن المشاة بالكامل' end
    );
    perform set_norva_site_safety_risk_row_applicability(v_row.id, 'APPLICABLE', null);
  end loop;
  perform pg_temp.assessed(v_id, 3);

  perform pg_temp.speak_as('admin@demo.example');
  v_statement := (select id from safety_method_statements where title = 'Pressure test of the fire water main');
  v_id := generate_norva_site_safety_risk_assessment(v_statement) ->> 'riskAssessmentId';
  perform apply_norva_site_safety_library_controls(v_id, 'en');
  perform accept_all_norva_site_safety_ra_candidates(v_id);
  perform transition_norva_site_safety_risk_assessment_status(v_id, 'APPROVED');
  perform pg_temp.assessed(v_id, 15);
  perform revise_norva_site_safety_method_statement(v_statement, 'The client asks for 16 bar instead of 14.');
  perform pg_temp.speak_as(null);
end
$$;

-- Risk assessments of past jobs, brought in from files: what they knew is offered to the steps of new ones.
create function pg_temp.past(p_title text, p_file text, p_visibility text, p_days int, p_lines jsonb) returns uuid
language plpgsql as $$
declare
  v_id uuid := import_norva_site_safety_ra_library(p_title, null, p_file, p_visibility, (
    select jsonb_agg(jsonb_build_object(
      'stepText', line ->> 0, 'hazardText', line ->> 1, 'initialSeverity', line -> 2, 'initialLikelihood', line -> 3,
      'finalSeverity', line -> 2, 'finalLikelihood', line -> 4, 'controls', line -> 5
    )) from jsonb_array_elements(p_lines) line
  )) ->> 'sourceId';
begin
  update safety_ra_library_sources set created_at = now() - make_interval(days => p_days) where id = v_id;
  return v_id;
end
$$;

do $$
begin
  perform pg_temp.speak_as('employee@demo.example');
  perform pg_temp.past('إحلال طلمبات محطة الصرف رقم 1', 'تقييم مخاطر محطة 1.xlsx', 'ORGANIZATION', 40, '[
    ["النزول إلى البيارة وفك المضخة القديمة", "غازات سامة أو نقص الأكسجين في البيارة", 5, 4, 1, ["قياس الغازات قبل النزول وأثناءه", "مروحة تهوية تعمل طوال الوقت", "مراقب عند الفتحة لا يغادرها"]],
    ["النزول إلى البيارة وفك المضخة القديمة", "عودة المياه إلى البيارة أثناء العمل", 5, 3, 1, ["سدادة هوائية على ماسورة الدخول مع مراقبة ضغطها", "إيقاف محطة الرفع السابقة بالاتفاق مع المشغل"]],
    ["رفع المضخة بالونش وتركيب الجديدة", "سقوط المضخة من الخطاف", 5, 3, 1, ["لا أحد تحت الحمل", "فحص حبال الرفع قبل كل رفعة"]],
    ["رفع المضخة بالونش وتركيب الجديدة", "ملامسة ذراع الونش لخط الكهرباء الهوائي", 5, 2, 1, ["مرشد يراقب الذراع وحده", "فصل الخط بالاتفاق مع شركة الكهرباء"]],
    ["سحب المياه من البيارة", "انزلاق على الأرضية المبللة", 2, 4, 2, ["حذاء أمان بنعل مانع للانزلاق"]]
  ]');
  perform pg_temp.speak_as('admin@demo.example');
  perform pg_temp.past('Scaffold and hydrotest, tank farm 3', 'RA tank farm 3 rev 2.xlsx', 'ORGANIZATION', 75, '[
    ["Dismantling the tank scaffold", "Fall of a scaffolder from an open lift", 5, 4, 1, ["Harness clipped on above shoulder height", "Guard rails come off last"]],
    ["Dismantling the tank scaffold", "Tubes dropped on people below", 4, 4, 1, ["Gin wheel for every tube, nothing is thrown", "A banksman keeps the drop zone clear"]],
    ["Hydrotest: raise the pressure and hold it", "A blind flange or hose bursts under pressure", 5, 3, 1, ["Nobody within 15 m while the pressure rises", "Relief valve set to 110% of the test pressure"]],
    ["Drain the line after the test", "Water jet from the drain valve", 3, 3, 1, ["Open the vent first, then the drain, slowly"]]
  ]');
  perform pg_temp.speak_as(null);
end
$$;

-- Barriers of a company that builds on a quay: most hold, one has failed, and one is late.
insert into safety_critical_controls (
  id, organization_id, code, title_en, title_ar, hazard, unwanted_event, objective, performance_requirement,
  owner_user_id, implementation_responsibility, verification_responsibility, verification_method, frequency_days,
  evidence_required, failure_response, scope, permit_types, levels_required, independent, effective_from, created_by,
  created_at
)
select
  md5(code)::uuid, owner.organization_id, code, title_en, title_ar, hazard, event, objective, requirement, keeper.id,
  implements, verifies, method, days, evidence, response, scope, types::text[], levels, levels > 1,
  private.today(owner.organization_id) - 90, owner.id, now() - interval '90 days'
from (values
  (
    'CC-01', 'Gas test before and during entry', 'اختبار الغازات قبل الدخول وأثناءه',
    'هواء المكان المحصور قد يخلو من الأكسجين أو يحمل غازًا سامًا أو قابلًا للاشتعال', 'اختناق الداخلين أو تسممهم أو انفجار',
    'لا يدخل أحد هواءً لم يُقَس', 'أكسجين 19.5 إلى 23.5%، وغاز قابل للاشتعال أقل من 10% من الحد الأدنى للانفجار، وقياس مستمر ما دام أحد في الداخل',
    'المراقب عند المدخل', 'مشرف العمل', 'اقرأ الجهاز بنفسك في أعلى المكان ووسطه وأسفله، وتأكد من تاريخ معايرته',
    1, true, 'STOP_WORK', 'PERMIT', '{CONFINED_SPACE}', 1, 'supervisor@demo.example'
  ),
  (
    'CC-02', 'Every energy source locked, and proved dead', 'قفل كل مصدر طاقة وإثبات أنه مفصول',
    'Stored and live energy: electricity, pressure, springs, weight', 'The machine or line starts, or lets go, with somebody at it',
    'Nobody works on anything that can move or carry energy', 'A lock and tag of each worker at each point; tried to start; tested dead with a proved tester',
    'Whoever isolates', 'The area owner, then the safety officer', 'Count the locks against the isolation plan, then watch the test',
    1, false, 'SUSPEND', 'PERMIT', '{ISOLATION, ELECTRICAL, PRESSURE_SYSTEMS}', 2, 'admin@demo.example'
  ),
  (
    'CC-03', 'Tied to an anchor that holds', 'الربط بنقطة تثبيت تتحمل',
    'العمل على ارتفاع قرب حافة أو فتحة', 'سقوط عامل من ارتفاع', 'لا يسقط أحد مهما انزلق',
    'نقطة تثبيت تتحمل 12 كيلونيوتن لكل عامل، وفوق مستوى الكتف، ومسافة سقوط خالية', 'كل عامل على ارتفاع', 'مشرف العمل',
    'انظر إلى الحزام وحبل الأمان ونقطة التثبيت لكل عامل قبل أن يصعد', 1, false, 'STOP_WORK', 'PERMIT', '{WORK_AT_HEIGHT}', 1,
    'supervisor@demo.example'
  ),
  (
    'CC-04', 'Nobody under the load', 'لا أحد تحت الحمل',
    'Loads in the air', 'The load falls, or swings, onto somebody', 'The path of the load is empty of people',
    'Barriers around the path and the radius of the crane; a banksman at each way in', 'The lift supervisor', 'The work supervisor',
    'Walk along the barriers before the first lift', 1, false, 'SUSPEND', 'PERMIT', '{LIFTING}', 1, 'admin@demo.example'
  ),
  (
    'CC-05', 'Wind gauge of the tower crane works', 'مقياس الرياح في الونش البرجي يعمل',
    'Wind on the boom and on loads with a large face', 'The crane overturns, or the load cannot be held', 'Lifting stops before the wind decides',
    'Shows the wind at the top of the crane, with an alarm at the limit', 'The crane operator', 'The safety officer',
    'Read the display in the cab and compare it with a hand-held gauge', 7, false, 'ATTENTION', 'SITE', '{LIFTING}', 1, 'admin@demo.example'
  ),
  (
    'CC-06', 'Extinguishers and fire water are where the plan says', 'الطفايات ومياه الحريق في أماكنها',
    'أعمال ساخنة قرب أخشاب وعوازل', 'حريق لا يجد من يطفئه في دقيقته الأولى', 'كل نقطة عمل ساخن على بعد 10 أمتار من طفاية صالحة',
    'المؤشر في الأخضر، وختم الفحص لم ينتهِ، والخرطوم يصل', 'أمين المخزن', 'مسؤول السلامة',
    'مر على كل نقطة في الخريطة وافتح محبسًا واحدًا على الأقل', 7, false, 'SUSPEND', 'SITE', '{HOT_WORK}', 1, 'supervisor@demo.example'
  )
) control (
  code, title_en, title_ar, hazard, event, objective, requirement, implements, verifies, method, days, evidence, response, scope,
  types, levels, keeper
)
join users owner on owner.email = 'owner@demo.example'
join users keeper on keeper.email = keeper;

insert into safety_control_verifications (
  organization_id, control_id, version, level, result, note, verified_by, verified_at
)
select organization_id, md5(code)::uuid, 1, level, result, note, users.id, now() - age
from (values
  ('CC-05', 2, 'VERIFIED', null, interval '8 days', 'supervisor@demo.example'),
  ('CC-05', 2, 'FAILED', 'The display stays at 0 m/s. The hand-held gauge shows 7.', interval '20 hours', 'supervisor@demo.example'),
  ('CC-06', 2, 'VERIFIED', 'استُبدلت طفاية عند البوابة 2', interval '9 days', 'employee@demo.example')
) verification (code, level, result, note, age, verifier)
join users on email = verifier;

-- Permits of a company in the middle of its week: work goes on, one crew was stopped, one waits for whoever takes over,
-- and each account has something to sign. People take the steps themselves, by the functions that their pages call.

create function pg_temp.act_as(p_email text) returns void language sql as $$
  select set_config('request.jwt.claims', jsonb_build_object('role', 'authenticated', 'sub', auth_user_id)::text, false)
  from users where email = p_email || '@demo.example'
$$;

create function pg_temp.take(p_permit uuid, p_email text, p_action text, p_payload jsonb default '{}') returns void
language sql as $$
  select pg_temp.act_as(p_email);
  select transition_norva_site_safety_permit(
    p_permit, p_action, jsonb_build_object('useMySignature', true) || p_payload, gen_random_uuid()
  );
$$;

-- A draft with all its answers: hazards are there, but none that another permit is for.
create function pg_temp.write(p_email text, p_type text, p_project text, p_area text, p_description text, p_fields jsonb)
returns uuid language plpgsql as $$
declare
  v_id uuid;
begin
  perform pg_temp.act_as(p_email);
  v_id := create_norva_site_safety_permit(jsonb_build_object(
    'permitType', p_type, 'projectId', (select id from safety_projects where code = p_project), 'area', p_area,
    'description', p_description, 'validFrom', date_trunc('hour', now()) - interval '6 hours', 'validTo', date_trunc('hour', now()) + interval '16 hours',
    'ackRequired', p_fields ? 'workerIds'
  ) || p_fields || jsonb_build_object('workerIds', (
    select coalesce(jsonb_agg(md5(code)), '[]') from jsonb_array_elements_text(p_fields -> 'workerIds') code
  ), 'assetIds', (
    select coalesce(jsonb_agg(id), '[]') from safety_equipment
    where asset_code in (select jsonb_array_elements_text(p_fields -> 'assetIds'))
  ))) ->> 'permitId';
  update safety_permit_checks set answer = case
    when section = 'CONTROL' then 'DONE'
    when section = 'HAZARD' and (requires_link is not null or position % 3 = 0) then 'NO'
    else 'YES'
  end
  where permit_id = v_id;
  return v_id;
end
$$;

create function pg_temp.approve(p_permit uuid, p_email text) returns void language plpgsql as $$
begin
  perform pg_temp.take(p_permit, p_email, 'SUBMIT', jsonb_build_object('nextUserId', md5('work.supervisor@demo.example')::uuid));
  perform pg_temp.take(p_permit, 'work.supervisor', 'AREA_SIGN', jsonb_build_object('nextUserId', md5('admin@demo.example')::uuid));
  perform pg_temp.take(p_permit, 'admin', 'APPROVE');
end
$$;

create function pg_temp.begin_work(p_permit uuid, p_email text) returns void language plpgsql as $$
begin
  perform pg_temp.approve(p_permit, p_email);
  update safety_permit_workers set
    acknowledged_at = now(), acknowledged_revision = 1, acknowledgement_by = md5(p_email || '@demo.example')::uuid
  where permit_id = p_permit;
  perform pg_temp.take(p_permit, p_email, 'START');
end
$$;

-- Lets it have happened before: its steps one after the other, the last one so long ago.
create function pg_temp.place(p_permit uuid, p_ago interval, p_every interval default '25 minutes') returns void
language plpgsql as $$
begin
  update safety_permit_transitions step set at = now() - p_ago - p_every * later
  from (select id, count(*) over (order by id desc) - 1 as later from safety_permit_transitions where permit_id = p_permit) known
  where step.id = known.id;
  update private.blocked_stops set at = now() - p_ago where permit_id = p_permit;
  update safety_permit_signoffs signoff set signed_at = step.at
  from (
    select id, row_number() over (order by id) as place from safety_permit_signoffs where permit_id = p_permit
  ) signed
  join (
    select at, row_number() over (order by id) as place from safety_permit_transitions
    where permit_id = p_permit and to_status in ('SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'ACTIVE', 'HANDED_BACK', 'CLOSED')
  ) step using (place)
  where signoff.id = signed.id;
  update safety_permit_route step set decided_at = (
    select signed_at from safety_permit_signoffs where permit_id = p_permit and signer_id = assignee_id order by id limit 1
  ) where permit_id = p_permit and decision is not null;
  update safety_permits permit set
    created_at = coalesce(first, now() - p_ago) - interval '40 minutes', approved_at = approved, issued_at = approved,
    accepted_at = started, effective_start = started,
    max_active_until = case when max_active_until = valid_to then valid_to else max_active_until - (effective_start - started) end,
    handed_back_at = case when handed_back_at is not null then handed_back end,
    closed_at = case when closed_at is not null then now() - p_ago end
  from (
    select
      min(at) as first, max(at) filter (where to_status = 'APPROVED') as approved,
      max(at) filter (where to_status = 'ACTIVE') as started, max(at) filter (where to_status = 'HANDED_BACK') as handed_back
    from safety_permit_transitions where permit_id = p_permit
  ) step
  where id = p_permit;
  update safety_permit_workers set acknowledged_at = (select effective_start from safety_permits where id = p_permit) - interval '9 minutes'
  where permit_id = p_permit and acknowledged_at is not null;
  update safety_control_verifications set verified_at = (select effective_start from safety_permits where id = p_permit) - interval '12 minutes'
  where permit_id = p_permit;
  update notifications set created_at = now() - p_ago where related_entity_id = p_permit;
  update safety_record_events event set created_at = now() - p_ago - p_every * later
  from (select id, count(*) over (order by id desc) - 1 as later from safety_record_events where record_id = p_permit) known
  where event.id = known.id;
end
$$;

-- A scaffolder, a rigger and a welder have learnt what their work this week needs. A handover may take long, for crews change sites.
insert into safety_worker_credentials (
  organization_id, worker_id, kind, name, activity_key, issuer, issued_at, expires_at, created_by
)
select organization_id, md5(worker_code)::uuid, 'TRAINING', name, activity_key, issuer, today - 90, today + 640, users.id
from (values
  ('D-201', 'العمل الآمن على ارتفاع', 'WORKING_AT_HEIGHT', 'Delta Scaffolding'),
  ('W-105', 'Confined space entry and rescue', 'CONFINED_SPACES', 'Gulf Lifting School'),
  ('W-105', 'Trenches and shoring', 'EXCAVATION', 'Nile Gate Construction'),
  ('W-101', 'العمل الآمن على ارتفاع', 'WORKING_AT_HEIGHT', 'Nile Gate Construction')
) credential (worker_code, name, activity_key, issuer)
join users on email = 'admin@demo.example'
cross join lateral private.today(organization_id) today;

insert into safety_permit_policies
select (jsonb_populate_record(policy, jsonb_build_object('organization_id', id, 'handover_grace_minutes', 300))).*
from organizations cross join lateral private.permit_policies(id) policy
where organization_code = 'NILE-GATE' and permit_type = 'WORK_AT_HEIGHT';

do $$
declare
  v_id uuid;
  v_quay uuid;
  v_plant uuid;
  v_plan uuid;
  v_day_begins timestamptz;
  v_day_ends timestamptz;
  v_morning timestamptz;
  v_ended constant timestamptz := date_trunc('hour', now()) - interval '13 hours';
  v_tomorrow jsonb;
  v_signer constant jsonb := jsonb_build_object('nextUserId', md5('work.supervisor@demo.example')::uuid);
  v_officer constant jsonb := jsonb_build_object('nextUserId', md5('admin@demo.example')::uuid);
  v_back constant jsonb := '{"workStatus": "COMPLETED", "areaSafe": true, "closureReason": "WORK_COMPLETED"}';
begin
  select
    today::timestamp at time zone zone, (today + 1)::timestamp at time zone zone - interval '1 millisecond',
    (today + 1 + time '08:00') at time zone zone
  into v_day_begins, v_day_ends, v_morning
  from organizations cross join private.today(id) today cross join private.time_zone(id) zone
  where organization_code = 'NILE-GATE';
  v_tomorrow := jsonb_build_object('validFrom', v_morning, 'validTo', v_morning + interval '8 hours');

  -- Yesterday: one was closed as it should be, and of another nobody has handed the area back.
  v_id := pg_temp.write('employee', 'GENERAL', 'NG-014', 'Warehouse 2', 'Fix the roller door', '{"workerIds": ["W-105"]}');
  perform pg_temp.begin_work(v_id, 'employee');
  perform pg_temp.take(v_id, 'employee', 'HAND_BACK', v_back || '{"equipmentState": "The door runs; the barrier is gone"}');
  perform pg_temp.take(v_id, 'admin', 'CLOSE', '{"closureReason": "WORK_COMPLETED"}');
  update safety_permits set valid_from = valid_from - interval '1 day', valid_to = valid_to - interval '1 day' where id = v_id;
  perform pg_temp.place(v_id, interval '19 hours', interval '50 minutes');

  v_id := pg_temp.write('supervisor', 'GENERAL', 'NG-014', 'ساحة التشوين', 'ترتيب حزم حديد التسليح وإخلاء الممر', '{"workerIds": ["D-202"]}');
  perform pg_temp.begin_work(v_id, 'supervisor');
  update safety_permits set valid_from = valid_from - interval '1 day', valid_to = v_ended where id = v_id;
  perform private.let_time_act(v_id);
  perform pg_temp.place(v_id, now() - v_ended, interval '2 hours');

  -- The quay: a wall is built, a ditch beside it has been stopped, and tomorrow somebody wants to weld there.
  v_quay := pg_temp.write(
    'supervisor', 'GENERAL', 'NG-014', 'Quay wall, bay 6', 'Formwork and reinforcement of the quay wall',
    '{"workerIds": ["W-105", "D-202"], "details": {"assemblyPoint": "Gate 2", "toolsUsed": "Circular saw, rebar cutter"}}'
  );
  perform pg_temp.begin_work(v_quay, 'supervisor');

  v_id := pg_temp.write(
    'employee', 'EXCAVATION', 'NG-014', 'Quay wall, bay 6', 'خندق لماسورة الصرف خلف الحائط', jsonb_build_object(
      'parentPermitId', v_quay, 'workerIds', '["W-105"]'::jsonb,
      'details', '{"method": "MANUAL", "depthM": "1.1", "lengthM": "14", "widthM": "0.8", "soilType": "SAND", "electricCables": "لا يوجد"}'::jsonb
    )
  );
  perform pg_temp.begin_work(v_id, 'employee');
  perform pg_temp.take(v_id, 'supervisor', 'SUSPEND', '{"trigger": "NEW_HAZARD", "reason": "كابل غير مبين في الرسم على عمق 0.8 م"}');
  perform pg_temp.place(v_id, interval '35 minutes', interval '20 minutes');
  perform pg_temp.place(v_quay, interval '150 minutes');

  v_id := pg_temp.write(
    'employee', 'HOT_WORK', 'NG-014', 'Quay wall, bay 6', 'لحام رؤوس الستائر المعدنية', v_tomorrow || jsonb_build_object(
      'parentPermitId', v_quay, 'workerIds', '["W-101"]'::jsonb,
      'details', '{"workKind": "WELDING", "hotWorkPerformer": "رامي فتحي", "fireWatchName": "محمد عبد الله", "fireWatchHoursAfter": "1"}'::jsonb
    )
  );
  perform pg_temp.take(v_id, 'employee', 'SUBMIT', v_signer);
  perform pg_temp.take(v_id, 'work.supervisor', 'AREA_SIGN', v_officer || '{"reason": "الطفايات في مكانها منذ الصباح"}');
  perform pg_temp.place(v_id, interval '55 minutes');

  -- The plant: scaffolders wait for whoever takes over, a tank is to be entered, and a generator is to be lifted.
  v_plant := pg_temp.write(
    'employee', 'GENERAL', 'NG-017', 'وحدة الأمونيا 2', 'أعمال مدنية حول قواعد المضخات', '{"details": {"assemblyPoint": "البوابة 3"}}'
  );
  perform pg_temp.begin_work(v_plant, 'employee');

  v_id := pg_temp.write(
    'supervisor', 'WORK_AT_HEIGHT', 'NG-017', 'المبنى الإداري', 'فك سقالة الواجهة من الدور الرابع', jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["D-201"]'::jsonb,
      'contractorId', (select id from contractors where name = 'Delta Scaffolding'),
      'details', '{"accessMeans": "SCAFFOLD", "anchorPoint": "APPROVED", "freeFallM": "1.2", "decelerationM": "1.05", "dRingToFeetM": "1.5", "clearanceM": "0.45", "actualHeightM": "12"}'::jsonb
    )
  );
  insert into safety_control_verifications (organization_id, control_id, permit_id, version, level, result, note, verified_by)
  select organization_id, control.id, v_id, 1, 1, 'VERIFIED', 'حبلان لكل عامل، ونقاط التثبيت في عمود خرساني', md5('supervisor@demo.example')::uuid
  from safety_critical_controls control where code = 'CC-03';
  perform pg_temp.begin_work(v_id, 'supervisor');
  perform pg_temp.place(v_id, interval '5 hours');
  update safety_permit_responsibilities set window_end = now() - interval '12 minutes' where permit_id = v_id and role = 'PERMIT_HOLDER';
  perform private.let_time_act(v_id);
  perform pg_temp.place(v_plant, interval '330 minutes');

  v_id := pg_temp.write(
    'employee', 'CONFINED_SPACE', 'NG-017', 'خزان المياه T-12', 'تنظيف الرواسب وفحص الجدار الداخلي', v_tomorrow || jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["W-105"]'::jsonb, 'assetIds', '["GD-0004"]'::jsonb,
      'details', '{"standbyName": "هاني رزق", "communicationMeans": "لاسلكي قناة 2", "workSteps": "تهوية ساعة، قياس، دخول فردين", "emergencyPlan": "حامل ثلاثي وونش عند الفتحة"}'::jsonb
    )
  );
  perform pg_temp.approve(v_id, 'employee');
  perform pg_temp.place(v_id, interval '80 minutes');

  v_id := pg_temp.write(
    'employee', 'LIFTING', 'NG-017', 'المبنى C', 'رفع مولد 2.4 طن إلى سطح المبنى C', v_tomorrow || jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["W-105"]'::jsonb, 'assetIds', '["CR-0002", "SL-0148"]'::jsonb,
      'details', '{"craneType": "Liebherr LTM 1050", "craneCapacityTonnes": "5.2", "loadWeightTonnes": "2.4", "radiusM": "14", "operatorName": "Hossam Lotfy"}'::jsonb
    )
  );
  perform pg_temp.take(v_id, 'employee', 'SUBMIT', v_signer);
  perform pg_temp.place(v_id, interval '20 minutes');

  -- A conveyor was locked, and is to be given back.
  insert into safety_isolation_plans (
    organization_id, title, area, status, points, verified_by, verified_at, verification_note, created_by, created_at
  )
  select
    organization_id, title, area, plan.status, points::jsonb, case when plan.status = 'VERIFIED' then id end,
    case when plan.status = 'VERIFIED' then now() - interval '8 hours' end, note, id, now() - interval '2 days'
  from (values
    (
      'سير الكبريت C-3', 'وحدة الأمونيا 2', 'VERIFIED', 'جُرّب التشغيل من اللوحة ومن الميدان ولم يعمل',
      '[{"tag": "MCC-3 / 14", "isolationType": "ELECTRICAL", "method": "فصل القاطع وقفله", "location": "غرفة الكهرباء 2", "lockRef": "L-031"}, {"tag": "ثقل الشد", "isolationType": "MECHANICAL", "method": "مسمار تثبيت", "location": "أسفل السير", "lockRef": "L-032"}]'
    ),
    (
      'Ballast pump P-7', 'Berth 4', 'PLANNED', null,
      '[{"tag": "P-7 breaker", "isolationType": "LOTO", "method": "Lock and tag", "location": "Pump house", "lockRef": ""}]'
    )
  ) plan (title, area, status, note, points)
  join users on email = 'admin@demo.example';
  select id into v_plan from safety_isolation_plans where status = 'VERIFIED';

  v_id := pg_temp.write('supervisor', 'ISOLATION', 'NG-017', 'وحدة الأمونيا 2 - السير C-3', 'تغيير رولمان بلي بكرة الشد', jsonb_build_object(
    'details', '{"equipment": "سير الكبريت C-3", "purpose": "تغيير رولمان بلي", "energySources": "كهرباء، وثقل الشد", "isolationMethod": "POSITIVE"}'::jsonb
  ));
  insert into safety_permit_isolations values (v_id, v_plan);
  insert into safety_control_verifications (organization_id, control_id, permit_id, version, level, result, verified_by)
  select organization_id, control.id, v_id, 1, level, 'VERIFIED', md5(email)::uuid
  from safety_critical_controls control, (values (1, 'supervisor@demo.example'), (2, 'admin@demo.example')) person (level, email)
  where code = 'CC-02';
  perform pg_temp.begin_work(v_id, 'supervisor');
  perform pg_temp.take(v_id, 'supervisor', 'HAND_BACK', v_officer || v_back
    || '{"equipmentState": "الغطاء مركب والعدد خارج السير", "isolationHandling": "الأقفال باقية حتى التشغيل التجريبي"}');
  perform pg_temp.place(v_id, interval '45 minutes', interval '70 minutes');

  -- What does not come far: an electrician without a licence, and paint beside welding.
  v_id := pg_temp.write(
    'employee', 'ELECTRICAL', 'NG-017', 'لوحة التوزيع 4', 'قياسات على لوحة مكهربة', jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["W-104"]'::jsonb, 'details', '{"voltage": "380V_AC", "canIsolate": "NO"}'::jsonb
    )
  );
  update safety_permit_checks set answer = null where permit_id = v_id and section in ('PPE', 'CHECK');
  perform pg_temp.place(v_id, interval '15 minutes');

  v_id := pg_temp.write('employee', 'GENERAL', 'NG-014', 'Workshop', 'Spray painting of handrails', '{}');
  perform pg_temp.take(v_id, 'employee', 'SUBMIT', v_signer);
  perform pg_temp.take(v_id, 'work.supervisor', 'REJECT', '{"reason": "The welders are in the same hall until Thursday"}');
  perform pg_temp.place(v_id, interval '26 hours');

  -- The lift from which floodlights were being fitted failed its inspection, and somebody reads gauges alone.
  v_id := pg_temp.write(
    'supervisor', 'WORK_AT_HEIGHT', 'NG-014', 'Berth 4', 'Fit two floodlights from the scissor lift', jsonb_build_object(
      'parentPermitId', v_quay, 'workerIds', '["W-101"]'::jsonb,
      'details', '{"accessMeans": "SCISSOR_LIFT", "anchorPoint": "APPROVED", "freeFallM": "0.6", "decelerationM": "1.05", "dRingToFeetM": "1.5", "clearanceM": "0.45", "actualHeightM": "9"}'::jsonb
    )
  );
  insert into safety_control_verifications (organization_id, control_id, permit_id, version, level, result, verified_by)
  select organization_id, control.id, v_id, 1, 1, 'VERIFIED', md5('supervisor@demo.example')::uuid
  from safety_critical_controls control where code = 'CC-03';
  perform pg_temp.begin_work(v_id, 'supervisor');
  insert into safety_permit_assets select v_id, id from safety_equipment where asset_code = 'SC-0019';
  perform pg_temp.act_as('employee');
  perform private.stop_blocked(organization_id, array[v_id]) from safety_permits where id = v_id;
  perform pg_temp.place(v_id, interval '2 hours', interval '20 minutes');

  v_id := pg_temp.write(
    'supervisor', 'LONE_WORK', 'NG-014', 'Pump house', 'قراءة عدادات طلمبات نزح المياه',
    -- Such a permit ends with its day.
    jsonb_build_object(
      'validFrom', greatest(v_day_begins, date_trunc('hour', now()) - interval '2 hours'),
      'validTo', least(v_day_ends, date_trunc('hour', now()) + interval '8 hours'),
      'performerName', 'Hany Rizk', 'details', '{"checkInIntervalMinutes": "120"}'::jsonb
    )
  );
  perform pg_temp.begin_work(v_id, 'supervisor');
  perform pg_temp.place(v_id, interval '70 minutes', interval '15 minutes');
  perform check_in_norva_site_safety_lone_worker(v_id, 'OK', 'الطلمبة 2 تعمل، والمنسوب ثابت');
  update safety_permit_checkins set at = now() - interval '10 minutes' where permit_id = v_id;

  -- What was signed was signed on its own day.
  update safety_permits permit set approved_hash = private.permit_fingerprint(permit) where approved_hash is not null;
  update safety_permit_signoffs signoff set content_hash = private.permit_fingerprint(permit)
  from safety_permits permit where permit.id = permit_id;
  perform set_config('request.jwt.claims', '', false);
end
$$;

-- Two lifts on the quay: one is approved, and the next one still lacks what it says it lacks.
insert into safety_lift_plans (
  id, organization_id, plan_number, title, status, lift_category, details, personnel, prestart_checks, created_by,
  created_at, reviewed_by, reviewed_at, review_note, approved_by, approved_at
)
select
  md5(number)::uuid, author.organization_id, number, title, plan.status, category, details::jsonb, personnel::jsonb,
  checks::jsonb, author.id, now() - age, reviewer.id, case when reviewer.id is not null then now() - age / 2 end, review_note,
  approver.id, case when approver.id is not null then now() - age / 3 end
from (values
  (
    'LP-0001', 'رفع مولد 2.4 طن إلى سطح المبنى C', 'APPROVED', 'ROUTINE', interval '6 days',
    '{"equipmentType": "CRANE", "loadDescription": "مولد كهرباء احتياطي على قاعدة فولاذية", "verifiedWeightSource": "2400 كجم، لوحة المصنع", "liftingPoints": "أربع حلقات في القاعدة", "riggingDescription": "طقم جنزير أربع أرجل درجة 80، أربعة شواكل 4.75 طن", "craneModel": "Liebherr LTM 1050", "craneConfiguration": "ثقل موازن 9 طن، ذراع 30 م", "loadChartReference": "LTM1050-3.1", "loadChartRevision": "C", "radiusM": "14", "liftHeightM": "18", "slingAngleDeg": "60", "groundConditions": "أسفلت، ألواح توزيع 1×1 م تحت كل ساق", "windLimit": "9 م/ث", "windLimitSource": "دليل الونش", "exclusionZone": "20 م حول الونش وتحت المسار، بحواجز", "landingArea": "سطح المبنى C، قاعدة خرسانية", "communications": "لاسلكي قناة 4، وإشارات اليد", "sequence": "رفع تجريبي 20 سم، ثم الرفع والدوران والإنزال", "emergency": "إنزال الحمل في الساحة عند توقف الاتصال"}',
    '[{"role": "APPOINTED_PERSON", "name": "م. كريم شوقي"}, {"role": "CRANE_OPERATOR", "name": "Hossam Lotfy"}, {"role": "SLINGER_SIGNALLER", "name": "Khaled Ibrahim"}]',
    '[{"item": "شهادة فحص الونش سارية", "done": true}, {"item": "قياس الرياح قبل الرفع", "done": true}]',
    'supervisor@demo.example', 'admin@demo.example', 'راجعت الحسابات والمسار على الطبيعة', 'owner@demo.example'
  ),
  (
    'LP-0002', 'Sheet piles onto the quay, 1.8 t bundles', 'DRAFT', null, interval '1 day',
    '{"equipmentType": "CRANE", "loadDescription": "Bundle of four sheet piles, 12 m", "radiusM": "9"}', '[]', '[]',
    'employee@demo.example', null, null, null
  )
) plan (number, title, status, category, age, details, personnel, checks, author, reviewer, review_note, approver)
join users author on author.email = plan.author
left join users reviewer on reviewer.email = plan.reviewer
left join users approver on approver.email = plan.approver;

-- The next plan gets the next number.
select private.next_number(id, 'LIFT PLAN') from organizations, generate_series(1, 2) where organization_code = 'NILE-GATE';

insert into safety_engineering_calculations (
  organization_id, lift_plan_id, calculator_key, calculator_version, inputs, result, label, created_by, created_at
)
select
  organization_id, md5('LP-0001')::uuid, key, '1.0.0', '{}',
  json_build_object('calculatorId', key, 'calculatorVersion', '1.0.0', 'inputs', '{}'::json, 'status', 'VALID', 'result', result::json),
  label, users.id, now() - interval '7 days'
from (values
  ('sling-tension', 'ثلاث أرجل حاملة', '{"maxLegTensionKg": 923.76, "requiredWllKg": 923.76, "availableWllKg": 3150, "utilization": 0.2933, "check": "PASS", "method": "EN 818-4"}'),
  ('crane-capacity', 'نصف قطر 14 م', '{"grossLoadKg": 2780, "ratedCapacityKg": 5200, "utilization": 0.5346, "remainingCapacityKg": 2420, "check": "PASS"}')
) calculation (key, label, result)
join users on email = 'supervisor@demo.example';

-- The approved one is for tomorrow's permit.
update safety_lift_plans plan set permit_id = permit.id from safety_permits permit
where plan_number = 'LP-0001' and permit_type = 'LIFTING' and permit.organization_id = plan.organization_id;

-- Changes of a company in the middle of its month: one waits for its approver, one for its review, a temporary one should be
-- gone by now, and one was done at night before anybody could approve it. `pg_temp.act_as` comes from the permits' file.
create function pg_temp.change(p_email text, p_project text, p_days_ago int, p_fields jsonb) returns uuid
language plpgsql as $$
declare
  v_id uuid;
begin
  perform pg_temp.act_as(p_email);
  v_id := save_norva_site_safety_moc(null, p_fields || jsonb_build_object(
    'projectId', (select id from safety_projects where code = p_project),
    'startDate', current_date + (p_fields ->> 'starts')::int, 'endDate', current_date + (p_fields ->> 'ends')::int
  )) ->> 'mocId';
  update safety_moc set created_at = now() - p_days_ago * interval '1 day' where id = v_id;
  update safety_record_events set created_at = now() - p_days_ago * interval '1 day' where record_id = v_id;
  return v_id;
end
$$;

create function pg_temp.step(p_change uuid, p_email text, p_action text, p_note text, p_ago interval, p_approver text default null)
returns void language plpgsql as $$
begin
  perform pg_temp.act_as(p_email);
  perform transition_norva_site_safety_moc(
    p_change, p_action, p_note, (select id from users where email = p_approver || '@demo.example'), null
  );
  update safety_moc set decided_at = now() - p_ago where id = p_change and decided_at = now();
  update safety_record_events set created_at = now() - p_ago where record_id = p_change and created_at = now();
end
$$;

create function pg_temp.review(p_change uuid, p_email text, p_items text[]) returns void language plpgsql as $$
begin
  perform pg_temp.act_as(p_email);
  perform answer_norva_site_safety_moc_review(p_change, item, 'YES', null) from unnest(p_items) item;
end
$$;

do $$
declare
  v_id uuid;
  v_all text[] := '{SPEC, PROCEDURES, HAZARD_ANALYSIS, TRAINING, DOCUMENTS, COMMUNICATED}';
begin
  -- It touches the work that goes on beside the conveyor.
  v_id := pg_temp.change('employee', 'NG-017', 2, '{
    "title": "شفط رواسب الخزان T-12 بسيارة تفريغ بدل الجرف اليدوي", "category": "PROCEDURE", "area": "خزان المياه T-12",
    "description": "تقف سيارة التفريغ خارج الحاجز، ويمتد خرطوم 4 بوصة من فتحة الدخول. يبقى عامل واحد في الداخل لتوجيه الفوهة.",
    "reason": "الجرف اليدوي يُبقي أربعة عمال في مكان محصور يومين", "technicalBasis": "كتيب السيارة VT-9: شفط حتى 8 أمتار، ومفتاح إيقاف في يد العامل",
    "hazards": "شفط اليد أو الملابس: مقبض يفصل عند تركه. عادم السيارة عند الفتحة: توقف تحت الريح ويستمر قياس الغاز.",
    "riskBefore": "HIGH", "riskAfter": "MEDIUM", "impact": {"PEOPLE": true, "PROCEDURES": true, "TRAINING": true, "PERMITS": true},
    "proceduresToUpdate": "بيان طريقة العمل لتنظيف الخزانات", "trainingRequired": "شرح مقبض الإيقاف لطاقم الخزان قبل الدخول",
    "starts": 1
  }');
  perform pg_temp.step(v_id, 'employee', 'SUBMIT', null, interval '26 hours', 'admin');

  v_id := pg_temp.change('supervisor', 'NG-014', 9, '{
    "title": "Second gate for trucks on the north side", "category": "WORKPLACE", "area": "North fence",
    "description": "Concrete trucks come in by a gate of their own. People keep the old one.",
    "reason": "Two near misses between trucks and people at the gate in one week",
    "technicalBasis": "Traffic plan TP-3, turning circle of 11 m checked with the largest truck",
    "hazards": "Trucks cross the cycle path outside: flagman from 06:00 to 16:00, mirror and signs",
    "riskBefore": "HIGH", "riskAfter": "LOW", "impact": {"PEOPLE": true, "DOCUMENTS": true, "EMERGENCY": true, "CONTRACTORS": true},
    "proceduresToUpdate": "Traffic plan; evacuation plan: the fire brigade may use both gates",
    "trainingRequired": "Flagmen; a toolbox talk for all drivers", "starts": 2
  }');
  perform pg_temp.step(v_id, 'supervisor', 'SUBMIT', null, interval '8 days', 'owner');
  perform pg_temp.step(v_id, 'owner', 'APPROVE', 'Good. Put the flagman''s hut where he sees both ways.', interval '7 days');
  perform pg_temp.review(v_id, 'supervisor', v_all[1:4]);
  perform create_norva_site_safety_corrective_action('MOC', v_id, title, null, md5(person)::uuid, current_date + days)
  from (values
    ('Draw both gates into the evacuation plan', 'employee@demo.example', 3),
    ('Order the mirror and the signs', 'supervisor@demo.example', -1)
  ) action (title, person, days);

  v_id := pg_temp.change('employee', 'NG-014', 40, '{
    "title": "Generator in place of the grid for the workshop", "changeType": "TEMPORARY", "category": "EQUIPMENT", "area": "Workshop",
    "description": "A rented 150 kVA generator feeds the workshop until the transformer is repaired.",
    "reason": "The transformer failed its oil test", "technicalBasis": "Load list E-11: 118 kVA at most; earth rod 6 ohm",
    "hazards": "Back-feed into the grid: interlocked changeover switch. Exhaust: 8 m from the doors. Diesel: bunded tank.",
    "riskBefore": "MEDIUM", "riskAfter": "LOW", "impact": {"EQUIPMENT": true, "EMERGENCY": true}, "starts": -38, "ends": -4
  }');
  perform pg_temp.step(v_id, 'employee', 'SUBMIT', null, interval '40 days', 'admin');
  perform pg_temp.step(v_id, 'admin', 'APPROVE', null, interval '39 days');
  perform pg_temp.review(v_id, 'employee', v_all);
  perform pg_temp.act_as('admin');
  perform decide_norva_site_safety_moc_impact(id, 'NO_IMPACT', 'Feeds the same sockets')
  from safety_moc_impacts where moc_id = v_id;
  perform pg_temp.step(v_id, 'employee', 'IMPLEMENT', null, interval '38 days');

  -- Nobody could wait for a signature while the water rose.
  v_id := pg_temp.change('supervisor', 'NG-017', 1, '{
    "title": "مضخة إضافية لحفرة محطة الرفع", "changeType": "EMERGENCY", "category": "EQUIPMENT", "area": "محطة الرفع",
    "description": "رُكّبت مضخة غاطسة 7.5 كيلووات ليلًا بعد تسرب المياه إلى الحفرة", "reason": "منسوب المياه ارتفع 40 سم في ساعة وهدد جوانب الحفرة",
    "technicalBasis": "قاطع تسريب أرضي 30 مللي أمبير، وكابل مرفوع على حوامل", "hazards": "كهرباء في مكان مبلل: لا يدخل أحد الحفرة والمضخة تعمل",
    "riskBefore": "HIGH", "riskAfter": "MEDIUM", "impact": {"EQUIPMENT": true, "PEOPLE": true}, "starts": -1
  }');
  perform pg_temp.step(v_id, 'supervisor', 'SUBMIT', null, interval '11 hours', 'admin');
  perform pg_temp.review(v_id, 'supervisor', v_all);
  perform pg_temp.act_as('owner');
  perform decide_norva_site_safety_moc_impact(id, 'WARNING', 'المضخة في الحفرة: لا نزول قبل فصلها') from safety_moc_impacts where moc_id = v_id;
  perform pg_temp.step(v_id, 'supervisor', 'IMPLEMENT', null, interval '10 hours');

  perform pg_temp.change('employee', null, 0, '{
    "title": "قفازات مقاومة للقطع بدل الجلد في ورشة الحديد", "category": "MATERIALS", "reason": "ثلاث إصابات سطحية في الأصابع هذا الشهر"
  }');
  perform set_config('request.jwt.claims', '', false);
end
$$;

-- A few months of incidents: one whose 24 hours for the authority are nearly over, one being investigated, and those that
-- are closed.
insert into safety_incidents (
  organization_id, classification, description, occurred_at, occurred_local, status, project_id, site_id, location,
  contractor_name, contractor_id, lost_days, immediate_actions, is_hipo, is_serious, reported_by,
  created_at, investigator_id, investigation_started_at, authority_notified_at, authority_reference, closed_by, closed_at,
  closure_note
)
select
  reporter.organization_id, classification, incident.description, at, at at time zone private.time_zone(reporter.organization_id),
  incident.status, project.id, site_id, incident.location, contractors.name, contractors.id, lost_days, actions, is_hipo,
  is_serious, reporter.id, at + interval '35 minutes', investigator.id,
  case when investigator.id is not null then at + interval '5 hours' end,
  case when reference is not null then at + interval '7 hours' end, reference,
  case when closed is not null then admin.id end, case when closed is not null then at + interval '9 days' end, closed
from (values
  (interval '20 hours', 'DANGEROUS_OCCURRENCE', 'A bundle of rebar slipped out of its sling above the quay wall and fell 6 m. Nobody was below.',
    'REPORTED', 'Berth 4, crane side', null, null::int, 'Lifting stopped, area closed, slings set aside.', true, true,
    'supervisor@demo.example', null, null, null),
  ('2 days', 'NEAR_MISS', 'رجعت شاحنة خلاطة دون مرشد وتوقفت على بعد متر واحد من عامل مسح.', 'REPORTED', 'مدخل الرصيف', null,
    null, 'أُوقفت الشاحنة وعُيّن مرشد للمدخل.', false, false, 'supervisor@demo.example', null, null, null),
  ('11 days', 'LOST_TIME', 'سقط عامل سقالات من ارتفاع مترين أثناء الفك وأصيب بكسر في الرسغ.', 'UNDER_INVESTIGATION',
    'السقالة الشرقية', 'Delta Scaffolding', 9, 'إسعاف أولي ثم نقل إلى مستشفى سفاجا، وأُوقف الفك.', true, true,
    'supervisor@demo.example', 'employee@demo.example', 'MOL-2291', null),
  ('26 days', 'FIRST_AID', 'Cut finger while changing a grinder disc.', 'CLOSED', 'Workshop', null, null, 'Cleaned and dressed.',
    false, false, 'employee@demo.example', null, null, 'Gloves for disc changes are kept at the machine.'),
  ('39 days', 'PROPERTY_DAMAGE', 'اصطدم ذراع الحفار بكابل اتصالات غير مبيّن على المخطط.', 'CLOSED', 'خندق الصرف', null, null,
    'أُوقف الحفر وأُبلغ المالك.', false, false, 'supervisor@demo.example', null, null, 'كُشف عن المسار كاملًا قبل استئناف الحفر.'),
  ('68 days', 'MEDICAL_TREATMENT', 'Splash of cement slurry in the eye while connecting a pump hose.', 'CLOSED', 'Berth 4', null, null,
    'Eye rinsed for 20 minutes, seen by a doctor.', false, false,
    'employee@demo.example', 'employee@demo.example', null, 'Hoses are relieved of pressure before they are opened.'),
  ('75 days', 'NEAR_MISS', 'A spanner fell from the formwork platform into the barrier below.', 'CLOSED', 'Quay wall, pour 3', null, null,
    null, false, false, 'supervisor@demo.example', null, null, 'Tools at height are tethered.'),
  ('102 days', 'NEAR_MISS', 'تحرك لوح سقالة غير مثبت تحت قدم عامل.', 'CLOSED', 'السقالة الغربية', 'Delta Scaffolding', null, null, false,
    false, 'employee@demo.example', null, null, 'فُحصت كل الألواح وثُبّتت.')
) incident (
  ago, classification, description, status, location, contractor, lost_days, actions, is_hipo, is_serious, reporter,
  investigator, reference, closed
)
cross join lateral (select date_trunc('minute', now() - ago) as at) moment
join users reporter on reporter.email = reporter
join users admin on admin.email = 'admin@demo.example'
left join users investigator on investigator.email = investigator
left join contractors on contractors.name = contractor
left join safety_projects project on project.code = 'NG-014';

insert into safety_incident_injuries
select id, organization_id, injured::jsonb
from (values
  ('LOST_TIME', '[{"name": "حسن رجب", "company": "Delta Scaffolding", "jobTitle": "عامل سقالات", "injury": "كسر في الرسغ الأيمن"}]'),
  ('FIRST_AID', '[{"name": "Samir Gaber", "company": "", "jobTitle": "Fitter", "injury": "Cut finger"}]'),
  ('MEDICAL_TREATMENT', '[{"name": "Adel Samy", "company": "", "jobTitle": "Concrete worker", "injury": "Eye irritation"}]')
) injury (class, injured)
join safety_incidents on classification = class;

insert into safety_incident_investigations (
  organization_id, incident_id, problem_statement, whys, root_cause, contributing_factors, updated_by, updated_at
)
select organization_id, id, problem, whys::jsonb, cause, factors, investigator_id, created_at + interval '2 days'
from (values
  ('LOST_TIME', 'سقوط من مترين أثناء فك الدور الثاني دون ارتباط بنقطة تثبيت.',
    '["لم يكن العامل مرتبطًا", "أُزيلت نقطة التثبيت قبل اللوح الأخير"]', null, null),
  ('MEDICAL_TREATMENT', 'Slurry under pressure left the hose when its coupling was opened.',
    '["The line was still under pressure", "Nobody reversed the pump first", "The step is missing in the method statement"]',
    'The method statement does not say to relieve the pressure.', 'New crew, end of the shift.')
) investigation (class, problem, whys, cause, factors)
join safety_incidents on classification = class and investigator_id is not null;

-- What follows from the fall, and how bad it could have been: that waits for somebody else to decide.
insert into safety_corrective_actions (
  organization_id, source_type, source_id, title, priority, project_id, assigned_user_id, due_date, status, created_by, created_at
)
select incident.organization_id, 'INCIDENT', incident.id, action.title, 'HIGH', project_id, users.id,
  private.today(incident.organization_id) + due, action.status, investigator_id, occurred_at + interval '1 day'
from (values
  ('إعادة تدريب طاقم السقالات على تسلسل الفك ونقاط التثبيت', 'supervisor@demo.example', -2, 'IN_PROGRESS'),
  ('Add a hold point to the dismantling checklist: last board, last anchor', 'admin@demo.example', 5, 'OPEN')
) action (title, assignee, due, status)
join users on email = assignee
join safety_incidents incident on classification = 'LOST_TIME';

insert into safety_sif_classifications (
  organization_id, source_type, source_id, actual_severity, potential_severity, sif_potential, material_unwanted_event,
  control_involvement, rationale, proposed_by, proposed_at
)
select organization_id, 'INCIDENT', id, 3, 5, true, 'سقوط من ارتفاع', 'ABSENT',
  'كان الدور العلوي على ارتفاع 8 أمتار بالطريقة نفسها.', investigator_id, occurred_at + interval '1 day'
from safety_incidents where classification = 'LOST_TIME';

-- Hours of the last months, accepted; those of the last days still wait for a manager.
insert into safety_man_hours (
  organization_id, project_id, work_date, period_end, workforce, contractor_name, headcount, hours, source, time_site_name,
  status, note, created_by, reviewed_by, reviewed_at
)
select
  users.organization_id, project.id, today + starts, today + ends, workforce, contractor, headcount, hours, source, site,
  entry.status, note, case source when 'MANUAL' then users.id end, case entry.status when 'ACCEPTED' then users.id end,
  case entry.status when 'ACCEPTED' then now() - interval '1 day' end
from (values
  (-150, -121, 'EMPLOYEE', null, 46, 9460, 'MANUAL', null, 'ACCEPTED', null),
  (-120, -91, 'EMPLOYEE', null, 48, 9890, 'MANUAL', null, 'ACCEPTED', null),
  (-90, -61, 'EMPLOYEE', null, 51, 10420, 'MANUAL', null, 'ACCEPTED', null),
  (-60, -31, 'EMPLOYEE', null, 52, 10710, 'MANUAL', null, 'ACCEPTED', null),
  (-30, -4, 'EMPLOYEE', null, 52, 9640, 'MANUAL', null, 'ACCEPTED', null),
  (-90, -31, 'CONTRACTOR', 'Delta Scaffolding', 14, 5380, 'MANUAL', null, 'ACCEPTED', 'من كشوف حضور المقاول'),
  (-30, -4, 'CONTRACTOR', 'Delta Scaffolding', 16, 2960, 'MANUAL', null, 'ACCEPTED', null),
  (-3, null::int, 'CONTRACTOR', 'Delta Scaffolding', 15, 128, 'MANUAL', null, 'PENDING_REVIEW', 'Signed sheet of the foreman'),
  (-2, null, 'EMPLOYEE', null, 4, 33.5, 'NORVA_TIME', 'بوابة الرصيف', 'PENDING_REVIEW', null),
  (-1, null, 'EMPLOYEE', null, 3, 26.25, 'NORVA_TIME', 'بوابة الرصيف', 'PENDING_REVIEW', null),
  (-1, null, 'EMPLOYEE', null, 1, 8, 'NORVA_TIME', 'Ammonia plant', 'PENDING_REVIEW', null)
) entry (starts, ends, workforce, contractor, headcount, hours, source, site, status, note)
join users on email = 'admin@demo.example'
cross join lateral private.today(users.organization_id) today
left join safety_projects project on project.code = case site when 'Ammonia plant' then 'NG-017' else 'NG-014' end;

-- What people saw on site in the last weeks: one is grave and still open, one waits for its action, one was settled.
insert into safety_observations (
  organization_id, observation_type, category, severity, description, location, immediate_action, stop_work, project_id,
  contractor_id, status, closure_note, closed_by, closed_at, reported_by, created_at
)
select
  reporter.organization_id, type, category, severity, seen.description, location, immediate_action, stop_work, project.id,
  contractor.id, seen.status, closure_note, closer.id, case when closer.id is not null then now() - ago + interval '26 hours' end,
  reporter.id, now() - ago
from (values
  ('employee', 'UNSAFE_CONDITION', 'SCAFFOLDING', 'HIGH',
    'Two toe boards are missing on the third lift, above the walkway to the canteen.', 'Quay wall, grid C4',
    'Walkway closed with barriers until they are back.', true, 'NG-014', 'Delta Scaffolding', interval '5 hours', 'OPEN', null, null),
  ('supervisor', 'UNSAFE_ACT', 'LIFTING', 'MEDIUM',
    'عامل وقف تحت الحمولة أثناء توجيهها بيده بدل حبل التوجيه.', 'رصيف 4، بجوار الونش', 'أُوقف الرفع دقيقتين وشُرح له استخدام حبل التوجيه.',
    false, 'NG-014', 'البحر الأحمر للأوناش', interval '2 days', 'OPEN', null, null),
  ('employee', 'HAZARD', 'ELECTRICAL', 'MEDIUM',
    'Extension cable runs through standing water beside the pump.', 'Dewatering pit 2', 'Cable lifted onto hooks.', false,
    'NG-014', null, interval '6 days', 'CLOSED', 'Permanent cable hooks fitted along the pit; checked by the electrician.', 'supervisor'),
  ('admin', 'GOOD_PRACTICE', 'HOUSEKEEPING', 'LOW',
    'طاقم السقالات نظّف مساره وصنّف المواسير في نهاية الوردية دون أن يُطلب منه.', 'ساحة التشوين', null, false,
    'NG-014', 'Delta Scaffolding', interval '9 days', 'CLOSED', 'شُكر الطاقم في حديث السلامة.', 'admin')
) seen (
  reporter, type, category, severity, description, location, immediate_action, stop_work, project, contractor, ago, status,
  closure_note, closer
)
join users reporter on reporter.email = seen.reporter || '@demo.example'
left join users closer on closer.email = seen.closer || '@demo.example'
left join safety_projects project on project.code = seen.project
left join contractors contractor on contractor.name = seen.contractor;

-- Codes that hang on site, and what came in by them: a request to stop work waits for its review.
insert into safety_report_links (organization_id, label, project_id, allow_anonymous, created_by)
select author.organization_id, link.label, project.id, allow_anonymous, author.id
from (values ('Main gate, berth 4', 'NG-014', true), ('كانتين العمال', null, true)) link (label, project, allow_anonymous)
join users author on author.email = 'admin@demo.example'
left join safety_projects project on project.code = link.project;

insert into safety_worker_reports (
  organization_id, link_id, link_label, project_id, report_type, status, description, location, language, anonymous,
  reporter_name, reporter_contact, risk, triaged_by, triaged_at, internal_note, feedback_public, created_at
)
select
  link.organization_id, link.id, link.label, link.project_id, type, report.status, description, location, language, anonymous,
  name, contact, risk, triager.id, case when triager.id is not null then now() - ago + interval '3 hours' end, note, feedback,
  now() - ago
from (values
  ('Main gate, berth 4', 'STOP_WORK_REQUEST', 'NEW',
    'الحفرة بجوار الرصيف بدأت جوانبها تتشقق بعد مرور الشاحنة، والناس ما زالوا يعملون بداخلها.', 'حفرة الأساسات رقم 2', 'ar',
    true, null, null, null, null, null, null, interval '35 minutes'),
  ('Main gate, berth 4', 'NEAR_MISS', 'TRIAGED',
    'A spanner fell from the scaffold and landed where we had just been standing.', 'Grid C3', 'en', false, 'Ramesh Patel',
    '+20 100 555 0417', 'HIGH', 'supervisor', 'Tool lanyards were not in use. Talk with the crew tomorrow.', null, interval '20 hours'),
  ('كانتين العمال', 'SUGGESTION', 'CLOSED',
    'نحتاج مظلة وماء بارد قرب منطقة الحدادة وقت الظهر.', 'منطقة الحدادة', 'ar', true, null, null, 'LOW', 'admin',
    'رُكبت مظلة وبراد ماء.', 'شكرًا لك. رُكبت المظلة وبراد الماء يوم الأحد.', interval '8 days')
) report (
  link, type, status, description, location, language, anonymous, name, contact, risk, triager, note, feedback, ago
)
join safety_report_links link on link.label = report.link
left join users triager on triager.email = report.triager || '@demo.example';

-- A plan that picks samples each week: some were verified, one finding led to an action, and others wait.
insert into safety_assurance_plans (
  organization_id, title_ar, title_en, object_types, sample_size, weights, frequency_days, skip_recent_days, created_by,
  created_at
)
select
  organization_id, 'التحقق الأسبوعي من الأعمال الخطرة', 'Weekly check of hazardous work', '{PERMIT, CRITICAL_CONTROL, CONTRACTOR}',
  5, '{"sif": 5, "controlFailures": 3, "contractorBlocks": 2, "repeatObservations": 1, "previousFindings": 2}', 7, 14, id,
  now() - interval '30 days'
from users where email = 'owner@demo.example';

select private.run_assurance_plan(plan) from safety_assurance_plans plan;

update safety_assurance_checks one set
  status = result, result_note = note, verified_by = verifier.id, verified_at = now() - interval '1 day' * days,
  created_at = now() - interval '7 days'
from (
  select id, row_number() over (order by score desc, label) as place from safety_assurance_checks
) picked
join (values
  (2, 'OK', 'Walked the area with the permit in hand: precautions in place, crew could name them.', 'supervisor', 2),
  (4, 'FINDING', 'المراقب لم يعرف رقم الطوارئ ولا مكان نقطة التجمع.', 'employee', 1)
) answer (place, result, note, email, days) using (place)
join users verifier on verifier.email = answer.email || '@demo.example'
where one.id = picked.id;

-- What the finding led to, and an older action that was done and verified: somebody else says whether it has helped.
with raised as (
  insert into safety_corrective_actions (
    organization_id, source_type, source_id, title, assigned_user_id, due_date, created_by, created_at
  )
  select
    finding.organization_id, 'ASSURANCE', finding.id, 'تعليق بطاقة بأرقام الطوارئ ونقطة التجمع عند كل عمل في مكان محصور',
    users.id, private.today(finding.organization_id) + 6, verified_by, verified_at
  from safety_assurance_checks finding join users on email = 'supervisor@demo.example' where finding.status = 'FINDING'
  returning id, source_id
)
update safety_assurance_checks set corrective_action_id = raised.id from raised where safety_assurance_checks.id = source_id;

insert into safety_corrective_actions (
  organization_id, source_type, source_id, title, project_id, assigned_user_id, due_date, status, completion_note,
  created_by, created_at, completed_by, completed_at, verified_by, verified_at
)
select
  organization_id, 'INCIDENT', incident.id, 'Tether every tool that is used above the quay', project_id, doer.id,
  occurred_on + 14, 'VERIFIED', 'Forty tether kits handed out; the store gives no tool for heights without one.',
  reported_by, occurred_at + interval '1 day', doer.id, occurred_at + interval '12 days', reported_by,
  occurred_at + interval '15 days'
from safety_incidents incident join users doer using (organization_id)
where doer.email = 'employee@demo.example' and closure_note = 'Tools at height are tethered.';

-- Zones of the quay and the plant with their work, and how the last two shifts were handed over.
insert into safety_zones (organization_id, name, zone_type, project_id, description, latitude, longitude, radius_m)
select organization_id, zone.name, zone_type, id, zone.description, latitude, longitude, radius_m
from (values
  ('NG-014', 'Quay wall, bays 4 to 8', 'WORK_AREA', 'Crane 2 swings over bay 7', 26.7351, 33.9402, 70),
  ('NG-014', 'ساحة التشوين', 'WORK_AREA', null, 26.7344, 33.9391, 50),
  ('NG-014', 'Cofferdam edge', 'EXCLUSION', 'Nobody without a life jacket', 26.7357, 33.9409, 30),
  ('NG-014', 'نقطة التجمع - البوابة 2', 'ASSEMBLY_POINT', null, 26.7339, 33.9398, 30),
  ('NG-017', 'وحدة الأمونيا 2', 'CONTROLLED', 'جهاز كشف الأمونيا إلزامي', null, null, null)
) zone (code, name, zone_type, description, latitude, longitude, radius_m)
join safety_projects using (code);

update safety_permits permit set zone_id = zone.id
from safety_zones zone
where permit.project_id = zone.project_id and private.is_live(status) and case zone_type
  when 'WORK_AREA' then area = 'Quay wall, bay 6' and zone.name like 'Quay%'
  when 'CONTROLLED' then starts_with(area, zone.name)
end;

do $$
declare
  v_night uuid;
  v_morning uuid;
  v_today constant date := private.today(md5('NILE-GATE')::uuid);
begin
  perform set_config('request.jwt.claims', json_build_object('sub', auth_user_id)::text, true)
  from users where email = 'supervisor@demo.example';
  v_night := prepare_norva_site_safety_shift_handover(
    null, (v_today - 1)::text, 'NIGHT', 'الإضاءة عند الرصيف 4 ضعيفة، وطُلب كشافان. لا أحد خلف الحائط بعد الثامنة.'
  ) ->> 'handoverId';
  v_morning := prepare_norva_site_safety_shift_handover(
    null, v_today::text, 'DAY',
    'The trench behind bay 6 stays closed until the cable is traced. The scaffold at the office building is half down: nobody on it.'
  ) ->> 'handoverId';
  perform set_config('request.jwt.claims', json_build_object('sub', auth_user_id)::text, true)
  from users where email = 'admin@demo.example';
  perform acknowledge_norva_site_safety_shift_handover(v_night, 'وصل الكشافان في السادسة');
  perform set_config('request.jwt.claims', '', true);
  update safety_shift_handovers set prepared_at = now() - interval '13 hours', acknowledged_at = now() - interval '12 hours 40 minutes'
  where id = v_night;
  update safety_shift_handovers set prepared_at = now() - interval '25 minutes' where id = v_morning;
end
$$;

-- Plans of which one is due for a drill, chemicals of which one has no data sheet, protective equipment that has to be
-- replaced, examinations, walks over the site, and the committee that looks at all of it.
do $$
declare
  v_organization constant uuid := md5('NILE-GATE')::uuid;
  v_admin constant uuid := md5('admin@demo.example')::uuid;
  v_today constant date := private.today(v_organization);
  v_quay constant uuid := (select id from safety_projects where code = 'NG-014');
  v_plant constant uuid := (select id from safety_projects where code = 'NG-017');
begin
  insert into safety_emergency_plans (
    id, organization_id, title, project_id, scenarios, assembly_points, contacts, drill_interval_days,
    authority_notified_at, status, created_by, created_at
  ) values
    (
      md5('quay plan')::uuid, v_organization, 'Safaga quay: fire and man overboard', v_quay, '{FIRE, EVACUATION, MEDICAL, OTHER}',
      'Gate 2, beside the water tank', '[
        {"role": "Incident commander", "name": "Karim Abdelrahman", "phone": "+20 100 555 0110"},
        {"role": "Port fire station", "name": "", "phone": "180"},
        {"role": "Ambulance", "name": "", "phone": "123"}
      ]', 90, v_today - 180, 'ACTIVE', v_admin, now() - interval '190 days'
    ),
    (
      md5('plant plan')::uuid, v_organization, 'وحدة الأمونيا: تسرب غاز', v_plant, '{CHEMICAL_SPILL, EVACUATION, CONFINED_SPACE_RESCUE}',
      'البوابة 3 إذا كانت الريح شمالية، والبوابة 1 في غير ذلك', '[
        {"role": "قائد الطوارئ", "name": "سارة فؤاد", "phone": "+20 100 555 0117"},
        {"role": "غرفة تحكم المصنع", "name": "", "phone": "داخلي 444"},
        {"role": "الحماية المدنية", "name": "", "phone": "180"}
      ]', 60, null, 'ACTIVE', v_admin, now() - interval '70 days'
    ),
    (
      md5('old plan')::uuid, v_organization, 'Safaga quay: mobilisation phase', v_quay, '{FIRE}', 'Site office', '[]', null, v_today - 240,
      'SUPERSEDED', v_admin, now() - interval '245 days'
    );
  insert into safety_emergency_drills (
    organization_id, plan_id, project_id, scenario, conducted_at, participants, evacuation_seconds, observations, lessons, created_by
  ) values
    (
      v_organization, md5('quay plan')::uuid, v_quay, 'EVACUATION', now() - interval '86 days', 64, 245,
      'The crane operator could not hear the horn', 'A radio call to every crane goes with the horn', v_admin
    ),
    (
      v_organization, md5('quay plan')::uuid, v_quay, 'FIRE', now() - interval '178 days', 41, 390,
      'توقفت المجموعة عند البوابة المغلقة', 'تبقى البوابة 2 بلا قفل في أوقات العمل', v_admin
    );

  insert into safety_chemicals (
    id, organization_id, name, trade_name, cas_number, supplier, ghs_pictograms, signal_word, hazard_statements,
    storage_location, max_quantity, quantity_unit, label_in_place, sds_revision_date, sds_path, authority_notified_at,
    project_id, notes, status, created_by, created_at
  )
  select
    md5(chemical.name)::uuid, v_organization, chemical.name, trade_name, cas_number, supplier, pictograms::text[], signal_word,
    statements, place, quantity, unit, has_label, v_today - sds_age, case when sds_age is not null then concat_ws(
      '/', v_organization, 'CHEMICAL', md5(chemical.name)::uuid, 'safety-data-sheet.pdf'
    ) end, v_today - notified, project, notes, status, v_admin, now() - interval '100 days'
  from (values
    (
      'Acetone', 'Cleaner AC-5', '67-64-1', 'Delta Chemicals', '{GHS02, GHS07}', 'DANGER', 'H225, H319, H336',
      'Paint store, cabinet 2', 40, 'L', true, 210, 95, v_quay, null, 'IN_USE'
    ),
    (
      'أمونيا لا مائية', null, '7664-41-7', 'شركة الدلتا للأسمدة', '{GHS04, GHS05, GHS06, GHS09}', 'DANGER', 'H221, H280, H314, H331, H400',
      'خزانات المصنع، خارج حدود العمل', null, null, true, 320, 60, v_plant, 'تخص العميل، وعمالنا قريبون منها', 'IN_USE'
    ),
    (
      'راتنج إيبوكسي', 'Grout EP 30', '25068-38-6', 'Nile Coatings', '{GHS07, GHS09}', 'WARNING', 'H315, H317, H319, H411',
      'حاوية 4', 120, 'kg', false, null::int, null::int, v_quay, null, 'IN_USE'
    ),
    (
      'Diesel', null, '68334-30-5', 'Misr Petroleum', '{GHS02, GHS07, GHS08, GHS09}', 'DANGER', 'H226, H304, H332, H351, H411',
      'Bunded tank, gate 1', 3000, 'L', true, 400, 95, v_quay, null, 'IN_USE'
    ),
    (
      'Xylene thinner', 'TH-12', '1330-20-7', 'Delta Chemicals', '{GHS02, GHS07}', 'WARNING', 'H226, H312, H332, H315',
      null, null, null, false, null, null, v_quay, 'Replaced by a water-based paint', 'DISCONTINUED'
    )
  ) chemical (
    name, trade_name, cas_number, supplier, pictograms, signal_word, statements, place, quantity, unit, has_label, sds_age,
    notified, project, notes, status
  );
  insert into safety_permit_chemicals
  select id, md5('Diesel')::uuid from safety_permits
  where project_id = v_quay and permit_type = 'GENERAL' and private.is_working(status) limit 1;

  insert into safety_ppe_issues (
    organization_id, worker_id, item, item_name, quantity, size, issued_at, replacement_due, returned_at, signature_path, issued_by
  )
  select
    v_organization, md5(worker)::uuid, item, item_name, quantity, size, v_today - age, v_today + days_left, v_today - returned,
    concat_ws('/', v_organization, 'PPE_ISSUE', md5(worker)::uuid, 'receipt.png'), md5('supervisor@demo.example')::uuid
  from (values
    ('D-201', 'HARNESS', null, 1, null, 350, -3, null::int),
    ('D-201', 'HELMET', null, 1, null, 350, 400, null),
    ('D-201', 'GLOVES', null, 2, 'L', 20, 10, null),
    ('W-101', 'FACE_SHIELD', null, 1, null, 60, 300, null),
    ('W-101', 'OTHER', 'مئزر لحام جلدي', 1, 'XL', 60, null::int, null),
    ('W-101', 'SAFETY_SHOES', null, 1, '43', 200, 160, 60)
  ) issue (worker, item, item_name, quantity, size, age, days_left, returned);
  insert into private.placed_signatures
  select distinct on (signature_path) signature_path, 'PPE_ISSUE', id from safety_ppe_issues order by signature_path, id;

  insert into safety_medical_exams (
    organization_id, worker_id, exam_type, exam_date, result, restrictions, next_due_at, physician, facility, recorded_by
  )
  select
    v_organization, md5(worker)::uuid, type, v_today - age, result, restrictions, v_today + days_left, physician,
    'مستشفى سفاجا المركزي', md5('supervisor@demo.example')::uuid
  from (values
    ('W-101', 'PERIODIC', 363, 'FIT', null, 2, 'د. منى عبد العزيز'),
    ('W-103', 'PERIODIC', 380, 'FIT', null, -15, 'Dr. Hany Wadie'),
    ('W-105', 'PRE_EMPLOYMENT', 45, 'FIT', null, 320, 'Dr. Hany Wadie'),
    ('D-201', 'PERIODIC', 120, 'FIT', null, 245, 'د. منى عبد العزيز'),
    ('W-102', 'RETURN_TO_WORK', 9, 'FIT_WITH_RESTRICTIONS', 'لا يرفع أكثر من 10 كجم حتى الفحص القادم', 21, 'د. منى عبد العزيز')
  ) exam (worker, type, age, result, restrictions, days_left, physician);

  insert into safety_committee_members (organization_id, person_name, user_id, committee_role, qualification, appointed_at, active)
  select v_organization, person.name, users.id, role, qualification, v_today - age, is_active
  from (values
    ('Hala Mansour', 'owner', 'CHAIR', null, 400, true),
    ('Karim Abdelrahman', 'admin', 'SAFETY_OFFICER', 'NEBOSH IGC', 400, true),
    ('سارة فؤاد', 'employee', 'SECRETARY', 'دبلوم السلامة والصحة المهنية', 200, true),
    ('رامي فتحي', null, 'WORKER_REPRESENTATIVE', null, 200, true),
    ('Nabil Rashad', null, 'WORKER_REPRESENTATIVE', null, 400, false)
  ) person (name, account, role, qualification, age, is_active)
  left join users on email = account || '@demo.example';
  insert into safety_committee_meetings (
    organization_id, held_at, attendees, agenda, minutes, decisions, next_meeting_at, created_by
  ) values
    (
      v_organization, v_today - 24, '{Hala Mansour, Karim Abdelrahman, سارة فؤاد, رامي فتحي}', 'حوادث الشهر، مهمات الوقاية للصيف',
      'عُرضت ثلاثة حوادث وشيكة عند ونش الرصيف، كلها في تبديل الوردية. طلب ممثل العمال مظلات عند الحائط.',
      E'إشارة واحدة للونش في كل وردية.\nمظلتان قبل نهاية الأسبوع.', v_today + 6, v_admin
    ),
    (
      v_organization, v_today - 55, '{Hala Mansour, Karim Abdelrahman}', null,
      'The drill of last month was discussed. Horn and radio are to be tested every Sunday.', null, v_today - 24, v_admin
    );

  insert into safety_shift_inspections (
    organization_id, shift_date, shift, inspector_name, project_id, site_id, location, notes, items, issues, signature_path, recorded_by, created_at
  )
  select
    v_organization, v_today - ago, shift, 'محمود السيد', v_quay, (select site_id from safety_projects where id = v_quay), null, notes, (
      select jsonb_agg(jsonb_build_object(
        'key', key, 'label', key, 'category', category, 'status', case when key = wrong then 'NOT_OK' when key = 'EXCAVATIONS' and ago > 3 then 'NA' else 'OK' end,
        'note', case when key = wrong then note else '' end
      ) order by place)
      from (values
        (1, 'HOUSEKEEPING', 'HOUSEKEEPING'), (2, 'ACCESS_EGRESS', 'HOUSEKEEPING'), (3, 'PPE_COMPLIANCE', 'PPE'),
        (4, 'BARRIERS_SIGNAGE', 'OTHER'), (5, 'WORK_AT_HEIGHT', 'WORK_AT_HEIGHT'), (6, 'SCAFFOLD_TAGS', 'SCAFFOLDING'),
        (7, 'EXCAVATIONS', 'EXCAVATION'), (8, 'LIFTING_OPERATIONS', 'LIFTING'), (9, 'ELECTRICAL', 'ELECTRICAL'),
        (10, 'FIRE_EXTINGUISHERS', 'FIRE'), (11, 'FIRST_AID', 'OTHER'), (12, 'VEHICLES_TRAFFIC', 'TRAFFIC'),
        (13, 'CHEMICAL_STORAGE', 'CHEMICALS'), (14, 'WELFARE', 'OTHER')
      ) item (place, key, category)
    ), case when wrong is null then 0 else 1 end,
    concat_ws('/', v_organization, 'SIGNATURE_CREDENTIAL', md5('supervisor@demo.example')::uuid, 'signature.png'),
    md5('supervisor@demo.example')::uuid, now() - ago * interval '1 day'
  from (values
    (1, 'MORNING', null, null, null),
    (1, 'EVENING', 'FIRE_EXTINGUISHERS', 'طفاية ورشة النجارة فارغة', null),
    (2, 'MORNING', 'SCAFFOLD_TAGS', 'بطاقة السقالة عند الحائط 5 ممزقة', 'ريح قوية بعد الظهر'),
    (4, 'MORNING', null, null, null)
  ) inspection (ago, shift, wrong, note, notes);
  insert into private.placed_signatures select signature_path, 'SHIFT_INSPECTION', id from safety_shift_inspections;
end
$$;

-- An organisation that has begun: NIS2 is being looked at, one incident is being handled, one vulnerability is late.
select set_config('request.jwt.claims', jsonb_build_object('role', 'authenticated', 'sub', auth_user_id)::text, false)
from users where email = 'admin@demo.example';

select save_norva_site_safety_compliance_record(kind, null, fields) from (values
  ('ASSESSMENT', jsonb_build_object(
    'status', 'LEGAL_REVIEW_REQUIRED', 'earlyWarningHours', 24, 'notificationHours', 72, 'finalReportDays', 30,
    'details', '{"entityType": "Contractor", "sector": "Construction", "memberState": "DE", "entityStatus": "UNKNOWN"}'::jsonb
  )),
  ('CONTROL', jsonb_build_object(
    'regulation', 'قانون حماية البيانات الشخصية 151/2020', 'requirementRef', 'م. 7', 'requirementSummary', 'إبلاغ المركز بأي خرق للبيانات الشخصية',
    'norvaControl', 'سجل حوادث الأمن مع مواعيد الإخطار', 'status', 'IMPLEMENTED', 'legalReview', false
  )),
  ('INCIDENT', jsonb_build_object(
    'title', 'Site tablet lost at berth 4', 'detectedAt', now() - interval '20 hours', 'severity', 'MEDIUM',
    'stage', 'CONTAINED', 'reportability', 'REPORTABLE', 'personalDataInvolved', true,
    'description', 'A tablet with worker cards was left in a delivery van.', 'containment', 'Account signed out everywhere, tablet locked.'
  )),
  ('VULNERABILITY', jsonb_build_object(
    'asset', 'Site office router', 'title', 'Firmware two years old', 'severity', 'HIGH', 'status', 'ASSIGNED',
    'deadline', current_date - 3, 'ownerUserId', md5('admin@demo.example')::uuid
  )),
  ('SUPPLIER', jsonb_build_object(
    'name', 'Red Sea Telecom', 'service', 'Site internet', 'criticality', 'MEDIUM', 'reviewDate', current_date + 40,
    'incidentNotificationDuty', true
  )),
  ('EXCEPTION', jsonb_build_object(
    'requirement', 'Two-factor sign-in on the gate kiosk', 'reason', 'Guards wear gloves and carry no phones.',
    'compensatingControl', 'The kiosk opens only the roll call, and a guard is always beside it.',
    'ownerUserId', md5('admin@demo.example')::uuid, 'expiresOn', current_date + 90
  ))
) record (kind, fields);
select set_config('request.jwt.claims', '', false);

-- What the organisation has decided about personal data so far, and what people have asked for.
update organization_privacy_settings settings set
  evidence_retention_days = 1095, worker_notice_acknowledged = true, dpo_user_id = users.id, dpo_contact = 'privacy@demo.example',
  dpo_scope = 'All sites', dpo_effective_from = private.today(settings.organization_id) - 200, dsr_response_days = 30
from users where users.organization_id = settings.organization_id and email = 'admin@demo.example';

insert into privacy_processing_activities (
  organization_id, name_ar, name_en, purpose_ar, purpose_en, data_categories, data_subjects, lawful_basis, recipients,
  retention, rights_mechanism, complaint_route
)
select id, 'كفاءات العاملين', 'Workers'' competence', 'إثبات أن من يعمل مؤهل لعمله', 'To show that whoever works is competent for it.',
  '{الاسم, رقم العامل, الشهادات}', 'العاملون والمقاولون', 'التزام قانوني: قانون العمل', 'جهات التفتيش والعملاء عند الطلب',
  'خمس سنوات بعد انتهاء العمل', 'طلب إلى مسؤول حماية البيانات', 'مركز حماية البيانات الشخصية'
from organizations where organization_code = 'NILE-GATE';

insert into data_subject_requests (organization_id, subject_description, request_type, status, created_by, created_at)
select organization_id, subject, type, request.status, users.id, now() - ago
from (values
  ('employee', 'يطلب عامل اللحام السابق محو بياناته بعد انتهاء عقده.', 'DELETION', 'OPEN', interval '12 days'),
  ('supervisor', 'Copy of all training records of Ramesh Patel', 'ACCESS', 'IN_PROGRESS', interval '4 days')
) request (who, subject, type, status, ago)
join users on email = who || '@demo.example';

-- The company's shelf of pictures and links. The files lie in `task-evidence/`.
insert into safety_evidence (
  organization_id, entity_type, entity_id, file_url, file_kind, title, category, captured_by, captured_at
)
select
  organization_id, 'MEDIA', md5(name)::uuid,
  case kind when 'LINK' then name else concat_ws('/', organization_id, 'MEDIA', md5(name)::uuid, name || '.png') end,
  kind, title, category, users.id, now() - interval '1 day' * age
from (values
  ('site-plan', 'PHOTO', 'Assembly points, quay site', 'Site plans', 'admin@demo.example', 40),
  ('helmet', 'PHOTO', 'لافتة البوابة: الخوذة', 'لافتات', 'supervisor@demo.example', 12),
  ('https://www.who.int/news-room/fact-sheets/detail/climate-change-heat-and-health', 'LINK', 'Heat: signs of heat stroke', null, 'employee@demo.example', 3)
) item (name, kind, title, category, email, age)
join users using (email);

-- The maintenance system is told of permits and inspections. It is being moved, so its events wait.
with endpoint as (
  insert into webhook_endpoints (organization_id, name, url, record_types, status, created_by, created_at)
  select
    organization_id, 'Maintenance planning', 'https://maintenance.nilegate.example/norva', '{PERMIT, INSPECTION}', 'PAUSED',
    id, now() - interval '60 days'
  from users where email = 'owner@demo.example'
  returning id
)
insert into webhook_deliveries (
  endpoint_id, event_type, body, status, attempts, attempted_at, next_attempt_at, response_status, created_at
)
select
  endpoint.id, type || '.' || state, private.webhook_event(type, gen_random_uuid(), null, state), status, attempts,
  now() - interval '1 hour' * (age - lasted), null, response, now() - interval '1 hour' * age
from endpoint, (values
  ('PERMIT', 'ACTIVE', 'DELIVERED', 1, 200, 30, 0),
  ('INSPECTION', 'FAIL', 'DELIVERED', 1, 200, 29, 0),
  ('PERMIT', 'SUSPENDED', 'FAILED', 6, 503, 27, 13)
) delivery (type, state, status, attempts, response, age, lasted);

-- What people asked the assistant, and what it read in a contractor's insurance: two wait for somebody to answer for them.
create function pg_temp.answered(p_who text, p_ago interval, p_question text, p_hazards text[], p_output jsonb) returns uuid
language plpgsql as $$
declare
  v_id uuid := keep_norva_site_safety_ai_output((select id from users where email = p_who || '@demo.example'), jsonb_build_object(
    'responseType', 'ASSISTANT_ANSWER', 'provider', 'ANTHROPIC', 'model', 'claude-sonnet-5', 'promptVersion', 'b41c07e2',
    'validationNotes', '[]'::jsonb, 'context', jsonb_build_object('question', p_question, 'page', '/permits'),
    'toolCalls', jsonb_build_array(jsonb_build_object('tool', 'library', 'results', cardinality(p_hazards))),
    'sources', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'HAZARD', 'code', code, 'title', concat('[S', place, '] ', case when p_question ~ '[ء-ي]' then title_ar else title end),
        'cited', true
      ) order by place), '[]')
      from unnest(p_hazards) with ordinality given (code, place) join safety_hazards using (code) where is_current
    )
  ) || p_output || jsonb_build_object('rawOutput', p_output ->> 'excerpt'));
begin
  update safety_ai_outputs set created_at = now() - p_ago where id = v_id;
  return v_id;
end
$$;

select pg_temp.answered('supervisor', interval '3 hours', 'هل ننزل البيارة اليوم بعد ضخ المياه؟', '{CSE-01, CSE-02}', '{
  "excerpt": "لا تنزل قبل قياس الهواء [S1].\n- قِس الأكسجين والغازات من الخارج، ثم كل ساعة أثناء العمل.\n- الحمأة تطلق غازًا سامًا عند تحريكها [S2]: شغّل التهوية قبل النزول وأثناءه."
}');
select pg_temp.answered('employee', interval '1 day', 'How far do people stay from the lift tomorrow?', '{LFT-01}', '{
  "excerpt": "Nobody stands under the load or in its path [S1]. Close the area that the load can reach when it swings, 7 m on each side.",
  "validationNotes": ["FIGURES THAT STAND IN NO SOURCE: 7 m"]
}');

with reviewed as (
  select pg_temp.answered('employee', interval '6 days', 'Summarise the scaffold inspection report', '{}', '{
    "responseType": "ASSISTANT_FILE_ANALYSIS",
    "excerpt": "Two toe boards are missing on the third lift, and one tie is loose. The scaffold may not be used before both are put right."
  }') as id
), opened as (
  insert into safety_ai_source_openings (output_id, user_id, opened_at)
  select reviewed.id, users.id, now() - interval '5 days' from reviewed, users where email = 'admin@demo.example'
)
insert into safety_ai_output_reviews (output_id, decision, note, reviewed_by, reviewed_at)
select reviewed.id, 'APPROVED', 'Compared with the report.', users.id, now() - interval '5 days'
from reviewed, users where email = 'admin@demo.example';

with document as (
  select document.*, contractors.name as contractor, users.id as person_id
  from safety_contractor_documents document join contractors on contractors.id = contractor_id, users
  where contractors.name = 'Delta Scaffolding' and kind = 'INSURANCE' and users.email = 'admin@demo.example'
), read as (
  select document.*, jsonb_build_object(
    'holderName', 'Delta Scaffolding LLC', 'issuer', 'Nile Insurance', 'referenceNumber', reference_number,
    'issueDate', issued_at, 'expiryDate', expires_at - 30
  ) as extracted
  from document
)
select save_norva_site_safety_document_check(id, keep_norva_site_safety_ai_output(person_id, jsonb_build_object(
  'responseType', 'CONTRACTOR_DOCUMENT_CHECK', 'provider', 'ANTHROPIC', 'model', 'claude-sonnet-5', 'promptVersion', '90d2a6f1',
  'validationNotes', '[]'::jsonb, 'context', jsonb_build_object('contractor', contractor),
  'sources', jsonb_build_array(jsonb_build_object('kind', 'DOCUMENT', 'title', name, 'cited', true)),
  'rawOutput', extracted::text, 'excerpt', concat_ws(' · ', name, extracted ->> 'holderName', extracted ->> 'expiryDate'),
  'recordType', 'CONTRACTOR', 'recordId', contractor_id
)), extracted, jsonb_build_array(jsonb_build_object(
  'rule', 'EXPIRY_MISMATCH', 'document', expires_at - 30, 'registered', expires_at
)))
from read;

-- Everything above came into being in one step. Its history tells of each change once, and of a day's work.
delete from safety_record_events where action = 'UPDATED' or id in (
  select id from (
    select id, to_status = lag(to_status) over (partition by record_id order by id) as is_repeated
    from safety_record_events where action in ('CREATED', 'STATUS_CHANGED')
  ) change
  where is_repeated
);
update safety_record_events event set created_at = now() - place * interval '20 minutes'
from (
  select id, row_number() over (order by id desc) as place from safety_record_events
  where created_at > now() - interval '10 minutes'
) latest
where latest.id = event.id;

-- Actions begin open, and were taken further by whoever has them.
update safety_record_events set to_status = 'OPEN' where record_type = 'CORRECTIVE_ACTION' and action = 'CREATED';
insert into safety_record_events (
  organization_id, record_type, record_id, action, from_status, to_status, actor_user_id, note, created_at
)
select organization_id, 'CORRECTIVE_ACTION', action.id, 'STATUS_CHANGED', earlier, later, actor, note, at
from safety_corrective_actions action cross join lateral (values
  ('OPEN', 'IN_PROGRESS', assigned_user_id, null, case status when 'IN_PROGRESS' then created_at + interval '1 hour' end),
  ('OPEN', 'DONE', completed_by, completion_note, completed_at),
  ('DONE', 'VERIFIED', verified_by, null, verified_at)
) step (earlier, later, actor, note, at)
where at is not null
order by at;

-- What people wrote above, in the other language, as a provider of translations would have left it.
insert into learned_translations (organization_id, target, source_hash, translation)
select organizations.id, target, sha256(convert_to(source, 'UTF8')), translation
from organizations, (values
  (
    'ar',
    'The trench behind bay 6 stays closed until the cable is traced. The scaffold at the office building is half down: nobody on it.',
    'يبقى الخندق خلف القطاع 6 مغلقًا حتى يُعرف مسار الكابل. سقالة المبنى الإداري مفكوكة إلى نصفها: لا يصعد عليها أحد.'
  ),
  ('ar', 'Scissor lift 12 m', 'رافعة مقصية 12 م'),
  ('ar', 'Scissor lift 12 m · SC-0019', 'رافعة مقصية 12 م · SC-0019'),
  ('ar', 'Fit two floodlights from the scissor lift', 'تركيب كشافين من الرافعة المقصية'),
  ('ar', 'Berth 4', 'الرصيف 4'),
  ('ar', 'PTW-00013 · Berth 4', 'PTW-00013 · الرصيف 4'),
  ('ar', 'Pump house', 'غرفة الطلمبات'),
  ('ar', 'North fence', 'السور الشمالي'),
  ('ar', 'Quay wall, grid C4', 'حائط الرصيف، المحور C4'),
  ('ar', 'Berth 4, crane side', 'الرصيف 4، جهة الونش'),
  ('ar', 'Quay wall, pour 3', 'حائط الرصيف، الصبة 3'),
  ('ar', 'Dewatering pit 2', 'حفرة نزح المياه 2'),
  ('ar', 'Grid C3', 'المحور C3'),
  (
    'ar', 'The drawing shows no cables. Add a scan of the ground before the first spade.',
    'الرسم لا يبين الكابلات. أضف كشفًا على باطن الأرض قبل بدء الحفر.'
  ),
  ('ar', 'Sheet piles onto the quay, 1.8 t bundles', 'إنزال الستائر المعدنية على الرصيف في حزم 1.8 طن'),
  ('ar', 'Tether every tool that is used above the quay', 'ربط كل أداة تُستعمل فوق الرصيف بحبل'),
  ('ar', 'Safaga quay: mobilisation phase', 'رصيف سفاجا: مرحلة التجهيز'),
  ('ar', 'Welding machine 400 A', 'ماكينة لحام 400 أمبير'),
  ('ar', 'CC-05 · Wind gauge of the tower crane works', 'CC-05 · مقياس الرياح في الونش البرجي يعمل'),
  ('ar', 'PTW-00004 · Quay wall, bay 6', 'PTW-00004 · حائط الرصيف، القطاع 6'),
  ('ar', 'PTW-00005 · Quay wall, bay 6', 'PTW-00005 · حائط الرصيف، القطاع 6'),
  (
    'ar',
    'A bundle of rebar slipped out of its sling above the quay wall and fell 6 m. Nobody was below.',
    'انزلقت حزمة حديد تسليح من حبل الرفع فوق حائط الرصيف وسقطت من ارتفاع 6 أمتار. لم يكن أحد تحتها.'
  ),
  ('ar', 'Contractor safety requirements · 9.5', 'اشتراطات السلامة للمقاولين · 9.5'),
  (
    'ar',
    'Two toe boards are missing on the third lift, above the walkway to the canteen.',
    'لوحا حافة ناقصان في الدور الثالث من السقالة، فوق الممر إلى المطعم.'
  ),
  ('ar', 'Ahmed Mostafa', 'أحمد مصطفى'),
  ('ar', 'Excavator 21 t', 'حفار 21 طن'),
  ('ar', 'Torque wrench 200-1000 Nm', 'مفتاح عزم 200-1000 نيوتن متر'),
  ('ar', 'Gulf Piling · Contractor''s all risks', 'Gulf Piling · تأمين جميع أخطار المقاولين'),
  ('ar', 'Contractor safety requirements', 'اشتراطات السلامة للمقاولين'),
  ('ar', 'Order the mirror and the signs', 'طلب المرآة واللافتات'),
  ('ar', 'Angle grinder 230 mm', 'صاروخ تجليخ 230 مم'),
  ('ar', 'Safaga quay: fire and man overboard', 'رصيف سفاجا: حريق وسقوط شخص في الماء'),
  ('ar', 'Incident commander', 'قائد الطوارئ'),
  ('ar', 'Port fire station', 'إطفاء الميناء'),
  ('ar', 'Ambulance', 'الإسعاف'),
  ('ar', 'Contractor''s all risks', 'تأمين جميع أخطار المقاولين'),
  ('ar', 'Mobile crane up to 60 t', 'ونش متحرك حتى 60 طن'),
  ('ar', 'Proof load test', 'اختبار حمل الإثبات'),
  ('ar', 'Site tablet lost at berth 4', 'فقد جهاز لوحي للموقع عند الرصيف 4'),
  ('ar', 'The welders are in the same hall until Thursday', 'اللحامون في الصالة نفسها حتى الخميس'),
  (
    'ar',
    'MOC-2026-0002 - Second gate for trucks on the north side',
    'MOC-2026-0002 - بوابة ثانية للشاحنات في الجهة الشمالية'
  ),
  ('ar', 'MOC-2026-0003 - Generator in place of the grid for the workshop', 'MOC-2026-0003 - مولد بدل كهرباء الشبكة للورشة'),
  ('ar', 'Ahmed Mostafa · Mobile crane up to 60 t', 'Ahmed Mostafa · ونش متحرك حتى 60 طن'),
  ('ar', 'Ahmed Mostafa · Fit to operate cranes', 'Ahmed Mostafa · لائق لتشغيل الأوناش'),
  ('ar', 'Khaled Ibrahim · Rigging and slinging, level 2', 'Khaled Ibrahim · ربط الأحمال، المستوى 2'),
  ('ar', 'Joseph Mathew · Scaffolder, basic', 'Joseph Mathew · عامل سقالات، المستوى الأساسي'),
  (
    'ar',
    'Gulf Piling · Commercial register، Contractor''s all risks، Piling safety plan',
    'Gulf Piling · سجل تجاري، تأمين جميع أخطار المقاولين، خطة سلامة الخوازيق'
  ),
  (
    'ar',
    'Delta Scaffolding · Public liability, 10 million، Scaffolding safety plan, quay extension، بطاقة ضريبية، سجل تجاري الإسكندرية',
    'Delta Scaffolding · تأمين المسؤولية المدنية بعشرة ملايين، خطة سلامة السقالات لتوسعة الرصيف، بطاقة ضريبية، سجل تجاري الإسكندرية'
  ),
  ('ar', 'Ballast pump P-7', 'طلمبة الصابورة P-7'),
  ('ar', 'Quay wall, bays 4 to 8', 'حائط الرصيف، القطاعات 4 إلى 8'),
  ('ar', 'Cofferdam edge', 'حافة سد الحفرة'),
  ('ar', 'Full-body harness, size L', 'حزام أمان كامل، مقاس L'),
  ('ar', 'Stretching before the shift', 'تمارين الإطالة قبل الوردية'),
  ('ar', 'Work at height procedure', 'إجراء العمل على ارتفاع'),
  ('ar', 'Work at height procedure of 2024', 'إجراء العمل على ارتفاع لعام 2024'),
  ('ar', 'Chain sling, 2 legs, 13 mm', 'جنزير رفع برجلين، 13 مم'),
  ('ar', 'Cut finger while changing a grinder disc.', 'جرح في الإصبع أثناء تغيير قرص الصاروخ.'),
  ('ar', 'Move spoil past the site offices with two dumpers', 'نقل ناتج الحفر بقلابين أمام مكاتب الموقع'),
  ('ar', 'Pressure test of the fire water main', 'اختبار ضغط الخط الرئيسي لمياه الحريق'),
  ('ar', 'Take down the scaffold on the east facade', 'فك سقالة الواجهة الشرقية'),
  ('ar', 'Second gate for trucks on the north side', 'بوابة ثانية للشاحنات في الجهة الشمالية'),
  ('ar', 'Generator in place of the grid for the workshop', 'مولد بدل كهرباء الشبكة للورشة'),
  (
    'ar',
    'A rented 150 kVA generator feeds the workshop until the transformer is repaired.',
    'يغذي الورشةَ مولدٌ مستأجر بقدرة 150 ك.ف.أ حتى يُصلح المحول.'
  ),
  ('ar', 'The transformer failed its oil test', 'لم يجتز المحول اختبار الزيت'),
  (
    'ar',
    'Load list E-11: 118 kVA at most; earth rod 6 ohm',
    'قائمة الأحمال E-11: 118 ك.ف.أ على الأكثر؛ قضيب التأريض 6 أوم'
  ),
  (
    'ar',
    'Back-feed into the grid: interlocked changeover switch. Exhaust: 8 m from the doors. Diesel: bunded tank.',
    'رجوع التيار إلى الشبكة: مفتاح تحويل بقفل متبادل. العادم: على بعد 8 أمتار من الأبواب. الديزل: خزان داخل حوض احتواء.'
  ),
  ('ar', 'Workshop', 'الورشة'),
  (
    'ar',
    'A spanner fell from the scaffold and landed where we had just been standing.',
    'سقط مفتاح ربط من السقالة حيث كنا واقفين قبل لحظة.'
  ),
  (
    'ar',
    'Tool lanyards were not in use. Talk with the crew tomorrow.',
    'لم تكن حبال تثبيت العدد مستخدمة. الحديث مع الطاقم غدًا.'
  ),
  ('ar', 'Quay wall, bay 6', 'حائط الرصيف، القطاع 6'),
  ('ar', 'Nobody under the load', 'لا أحد تحت الحمولة'),
  (
    'ar',
    'The lifting area is fenced off. Only the signaller talks to the operator.',
    'منطقة الرفع محاطة بحواجز. لا يتحدث إلى السائق إلا عامل الإشارة.'
  ),
  ('ar', 'Draw both gates into the evacuation plan', 'رسم البوابتين في خطة الإخلاء'),
  ('ar', 'Mark the crane''s slewing radius at Berth 4', 'تحديد نطاق دوران الونش على الأرض عند الرصيف 4'),
  (
    'ar',
    'Replace the emergency lowering valve and test it under load',
    'تغيير صمام الإنزال الطارئ واختباره تحت الحمل'
  ),
  (
    'ar',
    'Add a hold point to the dismantling checklist: last board, last anchor',
    'إضافة نقطة توقف إلى قائمة فحص الفك: آخر لوح وآخر مثبت'
  ),
  ('ar', 'Replace the right-hand mirror', 'تغيير المرآة اليمنى'),
  ('ar', 'New mirror fitted and adjusted.', 'رُكبت مرآة جديدة وضُبطت.'),
  (
    'ar',
    'The drill of last month was discussed. Horn and radio are to be tested every Sunday.',
    'نوقش تمرين الشهر الماضي. يُختبر البوق واللاسلكي كل يوم أحد.'
  ),
  ('ar', 'Gate 2, beside the water tank', 'البوابة 2، بجوار خزان المياه'),
  ('ar', 'Site office', 'مكتب الموقع'),
  ('ar', 'A radio call to every crane goes with the horn', 'مع البوق نداء باللاسلكي إلى كل ونش'),
  ('ar', 'The crane operator could not hear the horn', 'لم يسمع سائق الونش البوق'),
  ('ar', 'Copy of all training records of Ramesh Patel', 'نسخة من كل سجلات تدريب راميش باتيل'),
  (
    'ar',
    'Nobody stands under the load or in its path [S1]. Close the area that the load can reach when it swings, 7 m on each side.',
    'لا يقف أحد تحت الحمولة ولا في مسارها [S1]. أغلق المنطقة التي قد تصل إليها الحمولة إذا تأرجحت، 7 أمتار من كل جانب.'
  ),
  ('ar', 'Wind on the boom and on loads with a large face', 'الريح على الذراع وعلى الأحمال ذات السطح الكبير'),
  ('ar', 'The crane overturns, or the load cannot be held', 'ينقلب الونش أو تخرج الحمولة عن السيطرة'),
  ('ar', 'Lifting stops before the wind decides', 'يتوقف الرفع قبل أن تفرض الريح نفسها'),
  (
    'ar',
    'Shows the wind at the top of the crane, with an alarm at the limit',
    'يعرض سرعة الريح عند قمة الونش، وينذر عند الحد'
  ),
  (
    'ar',
    'Read the display in the cab and compare it with a hand-held gauge',
    'اقرأ الشاشة في الكابينة وقارنها بمقياس يدوي'
  ),
  ('ar', 'The crane operator', 'سائق الونش'),
  ('ar', 'The safety officer', 'مسؤول السلامة'),
  ('ar', 'Loads in the air', 'أحمال معلقة'),
  ('ar', 'The load falls, or swings, onto somebody', 'تسقط الحمولة على أحد أو تصدمه وهي تتأرجح'),
  ('ar', 'The path of the load is empty of people', 'مسار الحمولة خالٍ من الناس'),
  (
    'ar',
    'Barriers around the path and the radius of the crane; a banksman at each way in',
    'حواجز حول المسار ونطاق دوران الونش؛ ومرشد عند كل مدخل'
  ),
  ('ar', 'The lift supervisor', 'مشرف الرفع'),
  ('ar', 'The work supervisor', 'مشرف العمل'),
  (
    'ar',
    'Count the locks against the isolation plan, then watch the test',
    'طابق عدد الأقفال مع خطة العزل، ثم شاهد الاختبار'
  ),
  ('ar', 'Walk along the barriers before the first lift', 'مر بجانب الحواجز كلها قبل أول رفعة'),
  ('ar', 'Walkway closed with barriers until they are back.', 'أُغلق الممر بحواجز حتى يعود اللوحان إلى مكانهما.'),
  ('ar', 'Right-hand mirror is cracked at its edge.', 'المرآة اليمنى مشروخة عند حافتها.'),
  ('ar', 'Formwork and reinforcement of the quay wall', 'شدة وتسليح حائط الرصيف'),
  ('ar', 'Fix the roller door', 'إصلاح الباب الصاج المتحرك'),
  ('ar', 'Warehouse 2', 'المخزن 2'),
  ('ar', 'Spray painting of handrails', 'دهان الدرابزين بالرش'),
  ('ar', 'Mobile crane 50 t', 'ونش متحرك 50 طن'),
  ('ar', 'Gas detector, 4 gases', 'جهاز كشف أربعة غازات'),
  ('ar', 'Lift the standby generator onto the roof of block C', 'رفع المولد الاحتياطي إلى سطح المبنى C'),
  ('en', 'قراءة عدادات طلمبات نزح المياه', 'Read the gauges of the dewatering pumps'),
  ('en', 'الطلمبة 2 تعمل، والمنسوب ثابت', 'Pump 2 runs, and the level is steady'),
  ('en', 'خندق ماسورة الصرف خلف حائط الرصيف', 'Trench for the drain pipe behind the quay wall'),
  ('en', 'مدخل الرصيف', 'Quay entrance'),
  ('en', 'السقالة الشرقية', 'East scaffold'),
  ('en', 'خندق الصرف', 'Drainage trench'),
  ('en', 'السقالة الغربية', 'West scaffold'),
  ('en', 'رصيف 4، بجوار الونش', 'Berth 4, beside the crane'),
  ('en', 'منطقة الحدادة', 'Steel-fixing yard'),
  ('en', 'حفرة الأساسات رقم 2', 'Foundation pit 2'),
  ('en', 'حائط الرصيف، القطاع 6', 'Quay wall, bay 6'),
  ('en', 'خندق بعمق 1.1 م وطول 14 م، يُحفر يدويًا.', 'A trench 1.1 m deep and 14 m long, dug by hand.'),
  ('en', 'تحديد المسار على الأرض وتسويره', 'Mark the line on the ground and fence it off'),
  ('en', 'الحفر اليدوي ووضع ناتج الحفر بعيدًا عن الحافة', 'Dig by hand, and keep the spoil away from the edge'),
  ('en', 'إنزال الماسورة والردم', 'Lower the pipe and backfill'),
  ('en', 'فك سقالة الواجهة من الدور الرابع', 'Take down the front scaffold from the fourth floor'),
  ('en', 'قياسات على لوحة مكهربة', 'Measurements on a live panel'),
  ('en', 'لوحة التوزيع 4', 'Distribution board 4'),
  ('en', 'رفع مولد 2.4 طن إلى سطح المبنى C', 'Lift a 2.4 t generator onto the roof of block C'),
  ('en', 'المبنى C', 'Block C'),
  ('en', 'لحام رؤوس الستائر المعدنية', 'Weld the heads of the sheet piles'),
  ('en', 'تنظيف الرواسب وفحص الجدار الداخلي', 'Clear out sludge and inspect the inner wall'),
  ('en', 'خزان المياه T-12', 'Water tank T-12'),
  ('en', 'خندق لماسورة الصرف خلف الحائط', 'Trench for the drain pipe behind the wall'),
  ('en', 'تغيير رولمان بلي بكرة الشد', 'Change the bearing of the tension pulley'),
  ('en', 'وحدة الأمونيا 2 - السير C-3', 'Ammonia unit 2 - conveyor C-3'),
  ('en', 'أعمال مدنية حول قواعد المضخات', 'Civil works around the pump bases'),
  ('en', 'ترتيب حزم حديد التسليح وإخلاء الممر', 'Stack the rebar bundles and clear the walkway'),
  ('en', 'ساحة التشوين', 'Laydown area'),
  ('en', 'العمل على ارتفاع قرب حافة أو فتحة', 'Work at height near an edge or an opening'),
  ('en', 'سقوط عامل من ارتفاع', 'A worker falls from a height'),
  ('en', 'لا يسقط أحد مهما انزلق', 'Nobody falls, however he slips'),
  (
    'en',
    'نقطة تثبيت تتحمل 12 كيلونيوتن لكل عامل، وفوق مستوى الكتف، ومسافة سقوط خالية',
    'An anchor for each worker that holds 12 kN, above shoulder height, with a clear fall distance'
  ),
  ('en', 'كل عامل على ارتفاع', 'Everybody who works at height'),
  ('en', 'مشرف العمل', 'The work supervisor'),
  ('en', 'PTW-00007 · المبنى الإداري', 'PTW-00007 · Office building'),
  ('en', 'PTW-00010 · وحدة الأمونيا 2 - السير C-3', 'PTW-00010 · Ammonia unit 2 - conveyor C-3'),
  ('en', 'إجراء الأعمال الساخنة · ٢-١', 'Hot work procedure · 2-1'),
  (
    'en', 'MOC-2026-0001 - شفط رواسب الخزان T-12 بسيارة تفريغ بدل الجرف اليدوي',
    'MOC-2026-0001 - Empty the sludge of tank T-12 with a vacuum truck, not with shovels'
  ),
  (
    'en', 'MOC-2026-0004 - مضخة إضافية لحفرة محطة الرفع',
    'MOC-2026-0004 - Another pump for the pit of the lifting station'
  ),
  ('en', 'إجراء الأعمال الساخنة', 'Hot work procedure'),
  ('en', 'وحدة الأمونيا: تسرب غاز', 'Ammonia unit: gas leak'),
  ('en', 'رافعة شوكية 3 طن', 'Forklift 3 t'),
  ('en', 'طفاية حريق بودرة 6 كجم', 'Powder fire extinguisher, 6 kg'),
  ('en', 'مولد كهرباء 250 كيلو فولت أمبير', 'Generator 250 kVA'),
  ('en', 'خزان هواء مضغوط 500 لتر', 'Compressed air receiver, 500 l'),
  (
    'en',
    'إعادة تدريب طاقم السقالات على تسلسل الفك ونقاط التثبيت',
    'Train the scaffolding crew again in the order of dismantling and in anchor points'
  ),
  ('en', 'استبدال خرطوم ميل الصاري واختباره بالحمل الكامل', 'Replace the mast''s tilt hose and test it at full load'),
  ('en', 'سقالة واجهة المبنى الإداري', 'Scaffold on the front of the office building'),
  ('en', 'رامي فتحي', 'Ramy Fathy'),
  (
    'en',
    'رجعت شاحنة خلاطة دون مرشد وتوقفت على بعد متر واحد من عامل مسح.',
    'A concrete truck reversed without a banksman and stopped one metre from a surveyor.'
  ),
  (
    'en',
    'سقط عامل سقالات من ارتفاع مترين أثناء الفك وأصيب بكسر في الرسغ.',
    'A scaffolder fell two metres while dismantling and broke his wrist.'
  ),
  (
    'en',
    'اصطدم ذراع الحفار بكابل اتصالات غير مبيّن على المخطط.',
    'The excavator''s arm hit a telephone cable that the drawing does not show.'
  ),
  (
    'en',
    'الحفرة بجوار الرصيف بدأت جوانبها تتشقق بعد مرور الشاحنة، والناس ما زالوا يعملون بداخلها.',
    'The sides of the pit beside the quay began to crack after the truck had passed, and people are still working in it.'
  ),
  (
    'en',
    'PTW-00004: كابل غير مبين في الرسم على عمق 0.8 م',
    'PTW-00004: Cable at 0.8 m that the drawing does not show'
  ),
  ('en', 'كابل غير مبين في الرسم على عمق 0.8 م', 'Cable at 0.8 m that the drawing does not show'),
  (
    'en',
    'PTW-00005: الطفايات في مكانها منذ الصباح',
    'PTW-00005: The extinguishers have been in place since this morning'
  ),
  ('en', 'حفر خندق خط مياه الحريق عند البوابة 3', 'Dig the trench for the fire water line at gate 3'),
  ('en', 'لحام حوامل المواسير في غرفة المضخات', 'Weld pipe supports in the pump room'),
  ('en', 'استبدال مضخة محطة الصرف رقم 2', 'Replace the pump of drainage station 2'),
  ('en', 'أعمال ساخنة قرب أخشاب وعوازل', 'Hot work near timber and insulation'),
  ('en', 'حريق لا يجد من يطفئه في دقيقته الأولى', 'A fire that nobody puts out in its first minute'),
  (
    'en',
    'كل نقطة عمل ساخن على بعد 10 أمتار من طفاية صالحة',
    'A working extinguisher within 10 m of every place of hot work'
  ),
  (
    'en',
    'المؤشر في الأخضر، وختم الفحص لم ينتهِ، والخرطوم يصل',
    'The gauge is in the green, the inspection seal is in date, and the hose reaches'
  ),
  (
    'en',
    'مر على كل نقطة في الخريطة وافتح محبسًا واحدًا على الأقل',
    'Go to every point on the map and open at least one valve'
  ),
  ('en', 'أمين المخزن', 'The storekeeper'),
  ('en', 'مسؤول السلامة', 'The safety officer'),
  (
    'en',
    'قفازات مقاومة للقطع بدل الجلد في ورشة الحديد',
    'Cut-resistant gloves in place of leather ones in the steel workshop'
  ),
  ('en', 'مضخة إضافية لحفرة محطة الرفع', 'Another pump for the pit of the lifting station'),
  (
    'en',
    'شفط رواسب الخزان T-12 بسيارة تفريغ بدل الجرف اليدوي',
    'Empty the sludge of tank T-12 with a vacuum truck, not with shovels'
  ),
  ('en', 'مولد كهرباء احتياطي على قاعدة فولاذية', 'Standby generator on a steel skid'),
  ('en', '2400 كجم، لوحة المصنع', '2400 kg, from the maker''s plate'),
  ('en', 'أربع حلقات في القاعدة', 'Four lifting eyes on the skid'),
  (
    'en',
    'طقم جنزير أربع أرجل درجة 80، أربعة شواكل 4.75 طن',
    'Four-leg chain sling, grade 80, with four 4.75 t shackles'
  ),
  ('en', 'ثقل موازن 9 طن، ذراع 30 م', 'Counterweight 9 t, boom 30 m'),
  ('en', 'أسفلت، ألواح توزيع 1×1 م تحت كل ساق', 'Asphalt, with 1×1 m spreader plates under each outrigger'),
  ('en', 'دليل الونش', 'The crane''s manual'),
  ('en', '20 م حول الونش وتحت المسار، بحواجز', '20 m around the crane and below the path, behind barriers'),
  ('en', 'سطح المبنى C، قاعدة خرسانية', 'Roof of block C, on a concrete base'),
  ('en', 'لاسلكي قناة 4، وإشارات اليد', 'Radio on channel 4, and hand signals'),
  ('en', 'رفع تجريبي 20 سم، ثم الرفع والدوران والإنزال', 'Trial lift of 20 cm, then hoist, slew and lower'),
  ('en', 'إنزال الحمل في الساحة عند توقف الاتصال', 'Lower the load in the yard when contact is lost'),
  (
    'en',
    'عامل وقف تحت الحمولة أثناء توجيهها بيده بدل حبل التوجيه.',
    'A worker stood under the load and guided it by hand, without a tag line.'
  ),
  (
    'en',
    'أُوقف الرفع دقيقتين وشُرح له استخدام حبل التوجيه.',
    'The lift was stopped for two minutes, and he was shown how to use a tag line.'
  ),
  ('en', 'وحدة الأمونيا 2', 'Ammonia unit 2'),
  ('en', 'المبنى الإداري', 'Office building'),
  ('en', 'سير الكبريت C-3', 'Sulphur conveyor C-3'),
  (
    'en',
    'الإضاءة عند الرصيف 4 ضعيفة، وطُلب كشافان. لا أحد خلف الحائط بعد الثامنة.',
    'The light at berth 4 is poor, and two floodlights are on order. Nobody behind the wall after eight.'
  ),
  ('en', 'وصل الكشافان في السادسة', 'Both floodlights came at six'),
  ('en', 'طفاية ورشة النجارة فارغة', 'The extinguisher in the carpentry shop is empty'),
  ('en', 'بطاقة السقالة عند الحائط 5 ممزقة', 'The scaffold tag at wall 5 is torn'),
  ('en', 'ريح قوية بعد الظهر', 'Strong wind in the afternoon'),
  ('en', 'العمل بجوار الماء: سترة نجاة وزميل يراك', 'Work beside the water: a life jacket, and a colleague who sees you'),
  (
    'en',
    'تعليق بطاقة بأرقام الطوارئ ونقطة التجمع عند كل عمل في مكان محصور',
    'Hang a card with the emergency numbers and the assembly point at each confined-space job'
  ),
  ('en', 'لا يرفع أكثر من 10 كجم حتى الفحص القادم', 'Lifts no more than 10 kg until the next examination'),
  (
    'en',
    'عُرضت ثلاثة حوادث وشيكة عند ونش الرصيف، كلها في تبديل الوردية. طلب ممثل العمال مظلات عند الحائط.',
    'Three near misses at the quay crane were presented, all at the change of shifts. The workers'' representative asked for sunshades at the wall.'
  ),
  ('en', 'حوادث الشهر، مهمات الوقاية للصيف', 'The month''s incidents, protective equipment for the summer'),
  (
    'en',
    E'إشارة واحدة للونش في كل وردية.\nمظلتان قبل نهاية الأسبوع.',
    E'One signaller for the crane in each shift.\nTwo sunshades before the end of the week.'
  ),
  (
    'en',
    'حريق صغير في حاوية مخلفات الخشب، وأُخليت المنطقة',
    'Small fire in the wood waste container; the area was cleared'
  ),
  (
    'en',
    'إسعاف أولي ثم نقل إلى مستشفى سفاجا، وأُوقف الفك.',
    'First aid, then taken to Safaga hospital; dismantling was stopped.'
  ),
  ('en', 'سقوط من ارتفاع', 'Fall from height'),
  (
    'en',
    'كان الدور العلوي على ارتفاع 8 أمتار بالطريقة نفسها.',
    'The top level, 8 m up, was being taken down in the same way.'
  ),
  ('en', 'البوابة 3 إذا كانت الريح شمالية، والبوابة 1 في غير ذلك', 'Gate 3 in a north wind, gate 1 otherwise'),
  ('en', 'قائد الطوارئ', 'Incident commander'),
  ('en', 'غرفة تحكم المصنع', 'Plant control room'),
  ('en', 'الحماية المدنية', 'Civil protection'),
  ('en', 'راتنج إيبوكسي', 'Epoxy resin'),
  ('en', 'اختبار ضغط هيدروستاتيكي', 'Hydrostatic pressure test'),
  ('en', 'لحام أنابيب 6G', 'Pipe welding 6G'),
  ('en', 'بطاقة ضريبية', 'Tax card'),
  ('en', 'سعيد عبد العال · تركيب السقالات', 'سعيد عبد العال · Scaffold erection'),
  (
    'en',
    'البحر الأحمر للأوناش · تأمين المسؤولية عن أعمال الرفع، سجل تجاري البحر الأحمر',
    'البحر الأحمر للأوناش · Liability insurance for lifting, Red Sea commercial register'
  ),
  ('en', 'محطة الرفع', 'Lifting station'),
  ('en', 'نقطة التجمع - البوابة 2', 'Assembly point - gate 2'),
  ('en', 'إجراء أعمال الرفع بالأوناش', 'Crane lifting procedure'),
  ('en', 'تبقى البوابة 2 بلا قفل في أوقات العمل', 'Gate 2 stays unlocked during working hours'),
  ('en', 'توقفت المجموعة عند البوابة المغلقة', 'The group stopped at the locked gate'),
  (
    'en',
    'يطلب عامل اللحام السابق محو بياناته بعد انتهاء عقده.',
    'The former welder asks for his data to be erased now that his contract has ended.'
  ),
  (
    'en',
    E'لا تنزل قبل قياس الهواء [S1].\n- قِس الأكسجين والغازات من الخارج، ثم كل ساعة أثناء العمل.\n- الحمأة تطلق غازًا سامًا عند تحريكها [S2]: شغّل التهوية قبل النزول وأثناءه.',
    E'Do not go in before the air has been measured [S1].\n- Measure oxygen and gases from outside, then every hour during the work.\n- Sludge gives off a toxic gas when it is moved [S2]: ventilate before and during the entry.'
  ),
  (
    'en',
    'اقرأ الجهاز بنفسك في أعلى المكان ووسطه وأسفله، وتأكد من تاريخ معايرته',
    'Read the instrument yourself at the top, in the middle and at the bottom, and check its calibration date'
  ),
  (
    'en',
    'انظر إلى الحزام وحبل الأمان ونقطة التثبيت لكل عامل قبل أن يصعد',
    'Look at each worker''s harness, lanyard and anchor point before he goes up'
  )
) text (target, source, translation)
where organization_code = 'NILE-GATE';
