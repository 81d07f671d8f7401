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
