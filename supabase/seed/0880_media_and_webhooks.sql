-- The company's shelf of pictures and links. The files lie in `task-evidence/`.
insert into safety_evidence (
  organization_id, entity_type, entity_id, file_url, file_kind, title, category, captured_by, captured_at
)
select
  organization_id, 'MEDIA', md5(name)::uuid,
  case kind when 'LINK' then name else concat_ws('/', organization_id, 'MEDIA', md5(name)::uuid, name || '.png') end,
  kind, title, category, users.id, now() - interval '1 day' * age
from (values
  ('site-plan', 'PHOTO', 'Assembly points, quay site', 'Site plans', 'admin@demo.example', 40),
  ('helmet', 'PHOTO', 'لافتة البوابة: الخوذة', 'لافتات', 'supervisor@demo.example', 12),
  ('https://www.who.int/news-room/fact-sheets/detail/climate-change-heat-and-health', 'LINK', 'Heat: signs of heat stroke', null, 'employee@demo.example', 3)
) item (name, kind, title, category, email, age)
join users using (email);

-- The maintenance system is told of permits and inspections. It is being moved, so its events wait.
with endpoint as (
  insert into webhook_endpoints (organization_id, name, url, record_types, status, created_by, created_at)
  select
    organization_id, 'Maintenance planning', 'https://maintenance.nilegate.example/norva', '{PERMIT, INSPECTION}', 'PAUSED',
    id, now() - interval '60 days'
  from users where email = 'owner@demo.example'
  returning id
)
insert into webhook_deliveries (
  endpoint_id, event_type, body, status, attempts, attempted_at, next_attempt_at, response_status, created_at
)
select
  endpoint.id, type || '.' || state, private.webhook_event(type, gen_random_uuid(), null, state), status, attempts,
  now() - interval '1 hour' * (age - lasted), null, response, now() - interval '1 hour' * age
from endpoint, (values
  ('PERMIT', 'ACTIVE', 'DELIVERED', 1, 200, 30, 0),
  ('INSPECTION', 'FAIL', 'DELIVERED', 1, 200, 29, 0),
  ('PERMIT', 'SUSPENDED', 'FAILED', 6, 503, 27, 13)
) delivery (type, state, status, attempts, response, age, lasted);
