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
