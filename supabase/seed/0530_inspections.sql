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
