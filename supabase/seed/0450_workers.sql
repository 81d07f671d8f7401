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
  status_reason, training_id, created_by, created_at
)
select
  users.organization_id, md5(worker_code)::uuid, kind, name, activity_key, reference_number, issuer, today - age,
  today + days_left, credential.status, reason, training.id, users.id, now() - least(age, 59) * interval '1 day'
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
  id, organization_id, project_id, topic, notes, conducted_at, conducted_by, status, closed_by, closed_at, created_at
)
select
  md5(topic)::uuid, users.organization_id, project.id, topic, notes, now() - ago, users.id, talk.status,
  case when talk.status = 'CLOSED' then users.id end, case when talk.status = 'CLOSED' then now() - ago + interval '20 minutes' end,
  now() - ago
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
