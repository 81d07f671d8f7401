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
