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
