-- How a task moved from its draft to what others work by, and who moved it.
create table safety_reviews (
  id uuid primary key default gen_random_uuid(),
  task_id uuid not null references safety_tasks on delete cascade,
  kind text not null check (kind in ('SUBMISSION', 'REVIEW', 'PUBLICATION', 'WITHDRAWAL')),
  previous_status text not null,
  new_status text not null,
  comment text,
  reviewer_id uuid not null references users,
  created_at timestamptz not null default now()
);
create index on safety_reviews (task_id, created_at);
create index on safety_reviews (reviewer_id);
alter table safety_reviews enable row level security;
create policy "people read the reviews of their tasks" on safety_reviews for select to authenticated using (
  (select private.my_organization()) is not null and exists (select from safety_tasks where id = task_id)
);
grant select on safety_reviews to authenticated;

-- What it means to move a task from one status to another; nothing when that cannot be.
create function private.task_move(p_from text, p_to text) returns text
language sql immutable set search_path = public, pg_temp as $$
  select case
    when p_to = 'READY_FOR_REVIEW' and p_from in ('DRAFT', 'AI_ANALYZED', 'CHANGES_REQUESTED') then 'SUBMISSION'
    when p_to = 'REVIEW_IN_PROGRESS' and p_from = 'READY_FOR_REVIEW' then 'REVIEW'
    when p_to in ('CHANGES_REQUESTED', 'APPROVED') and p_from = 'REVIEW_IN_PROGRESS' then 'REVIEW'
    when p_to = 'PUBLISHED' and p_from = 'APPROVED' then 'PUBLICATION'
    when p_to = 'SUPERSEDED' and p_from in ('APPROVED', 'PUBLISHED') then 'WITHDRAWAL'
    when p_to = 'VOID' and p_from not in ('SUPERSEDED', 'VOID') then 'WITHDRAWAL'
  end
$$;

-- Whoever may edit a task submits it; the other moves are for those who may approve it.
create function transition_norva_site_safety_task_status(
  p_task_id uuid, p_new_status text, p_comment text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_comment text := private.typed(p_comment);
  v_before text;
  v_move text;
  v_planner uuid;
begin
  perform private.require_task_edit(p_task_id);
  -- Of two people who move it at once, the second finds it moved.
  select status into v_before from safety_tasks where id = p_task_id for update;
  v_move := private.task_move(v_before, p_new_status);
  if v_move is null then
    raise exception 'CANNOT TRANSITION FROM % TO %', v_before, p_new_status;
  elsif v_move <> 'SUBMISSION' and private.record_access('TASK', p_task_id) = 'EDIT' then
    raise exception 'YOU DO NOT HAVE ACCESS TO CHANGE THIS TASK';
  elsif p_new_status = 'CHANGES_REQUESTED' and v_comment is null then
    raise exception 'A COMMENT EXPLAINING THE REQUESTED CHANGES IS REQUIRED';
  end if;
  insert into safety_reviews (task_id, kind, previous_status, new_status, comment, reviewer_id)
  values (p_task_id, v_move, v_before, p_new_status, v_comment, me.id);
  update safety_tasks set status = p_new_status, updated_at = now()
  where id = p_task_id returning created_by into v_planner;
  perform private.log_event('TASK', p_task_id, 'STATUS_CHANGED', p_new_status, v_comment);
  if v_planner <> me.id and p_new_status in ('CHANGES_REQUESTED', 'PUBLISHED') then
    perform private.notify_of_record(v_planner, 'TASK_' || p_new_status, 'TASK', p_task_id);
  end if;
  return json_build_object('success', true, 'previousStatus', v_before, 'newStatus', p_new_status);
end
$$;

-- Approved work of the same activity that the caller may open, newest first. It runs with the caller's own rights, so
-- that the policies on tasks decide.
create function find_similar_approved_norva_site_safety_tasks(p_activity_key text) returns table (
  task_id uuid, title text, status text, updated_at timestamptz,
  hazard_count bigint, control_count bigint, calculation_count bigint
)
language plpgsql stable set search_path = public, pg_temp as $$
begin
  perform private.member();
  return query
  select task.id, task.title, task.status, task.updated_at,
    (select count(*) from safety_task_hazards hazard where hazard.task_id = task.id and applicable),
    (select count(*) from safety_task_controls control where control.task_id = task.id and applied),
    (select count(*) from safety_calculations calculation where calculation.task_id = task.id)
  from safety_tasks task
  where activity_key = p_activity_key and task.status in ('APPROVED', 'PUBLISHED')
  order by task.updated_at desc
  limit 10;
end
$$;

grant execute on function
  transition_norva_site_safety_task_status, find_similar_approved_norva_site_safety_tasks, private.member
to authenticated;
