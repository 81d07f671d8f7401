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
