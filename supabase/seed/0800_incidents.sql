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
