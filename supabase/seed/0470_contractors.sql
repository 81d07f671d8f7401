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
