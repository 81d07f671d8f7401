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
