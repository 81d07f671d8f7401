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
