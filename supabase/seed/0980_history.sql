-- Everything above came into being in one step. Its history tells of each change once, and of a day's work.
delete from safety_record_events where action = 'UPDATED' or id in (
  select id from (
    select id, to_status = lag(to_status) over (partition by record_id order by id) as is_repeated
    from safety_record_events where action in ('CREATED', 'STATUS_CHANGED')
  ) change
  where is_repeated
);
update safety_record_events event set created_at = now() - place * interval '20 minutes'
from (
  select id, row_number() over (order by id desc) as place from safety_record_events
  where created_at > now() - interval '10 minutes'
) latest
where latest.id = event.id;

-- Actions begin open, and were taken further by whoever has them.
update safety_record_events set to_status = 'OPEN' where record_type = 'CORRECTIVE_ACTION' and action = 'CREATED';
insert into safety_record_events (
  organization_id, record_type, record_id, action, from_status, to_status, actor_user_id, note, created_at
)
select organization_id, 'CORRECTIVE_ACTION', action.id, 'STATUS_CHANGED', earlier, later, actor, note, at
from safety_corrective_actions action cross join lateral (values
  ('OPEN', 'IN_PROGRESS', assigned_user_id, null, case status when 'IN_PROGRESS' then created_at + interval '1 hour' end),
  ('OPEN', 'DONE', completed_by, completion_note, completed_at),
  ('DONE', 'VERIFIED', verified_by, null, verified_at)
) step (earlier, later, actor, note, at)
where at is not null
order by at;
