-- Whether controls and actions work, apart from whether they were inspected. A plan picks samples by risk, people verify
-- them on site, and somebody else than who did it judges whether an action has helped.

-- What may count for an object, each as often as it happened.
create function private.are_weights(p_weights jsonb) returns boolean
language sql immutable as $$
  select jsonb_typeof(p_weights) = 'object' and not exists (
    select from jsonb_each(p_weights) factor (key, weight)
    where key <> all ('{sif, controlFailures, contractorBlocks, repeatObservations, recentChange, previousFindings}'::text[])
      or jsonb_typeof(weight) <> 'number' or weight::text::numeric not between 0 and 1000
  )
$$;

create table safety_assurance_plans (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  title_ar text not null,
  title_en text not null,
  object_types text[] not null,
  sample_size int not null,
  -- By factor; one that is missing weighs nothing.
  weights jsonb not null default '{}' constraint "INVALID WEIGHTS" check (private.are_weights(weights)),
  -- None for a plan that runs only when somebody says so.
  frequency_days int,
  -- For how long an object that was checked is left alone.
  skip_recent_days int,
  active boolean not null default true,
  last_run_at timestamptz,
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  constraint "THE TITLE IS REQUIRED IN BOTH LANGUAGES" check (title_ar <> '' and title_en <> ''),
  constraint "CHOOSE WHAT THE PLAN COVERS" check (cardinality(object_types) > 0),
  constraint "CHECK THE COVERED OBJECTS AND THE NUMBERS" check (
    object_types <@ '{PERMIT, CONTRACTOR, CRITICAL_CONTROL, COMPETENCY, MOC, EMERGENCY, CAPA}'
    and sample_size between 1 and 500
    and coalesce(frequency_days, 0) between 0 and 3650 and coalesce(skip_recent_days, 0) between 0 and 3650
  )
);
create index on safety_assurance_plans (organization_id);
create index on safety_assurance_plans (created_by);
alter table safety_assurance_plans enable row level security;

create table safety_assurance_checks (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  plan_id uuid not null references safety_assurance_plans,
  object_type text not null,
  object_id uuid not null,
  -- As they were when it was picked.
  label text not null,
  score numeric not null,
  reasons jsonb not null default '{}',
  status text not null default 'PLANNED' constraint "INVALID RESULT" check (
    status in ('PLANNED', 'OK', 'FINDING', 'NOT_APPLICABLE')
  ),
  result_note text,
  verified_by uuid references users,
  verified_at timestamptz,
  corrective_action_id uuid references safety_corrective_actions,
  created_at timestamptz not null default now()
);
create unique index on safety_assurance_checks (plan_id, object_id) where status = 'PLANNED';
create index on safety_assurance_checks (organization_id, status);
create index on safety_assurance_checks (object_id);
create index on safety_assurance_checks (verified_by);
create index on safety_assurance_checks (corrective_action_id);
alter table safety_assurance_checks enable row level security;

-- What can be checked. An area joins with `private.assured_of_<area>(p_organization uuid)`, which answers its objects as a
-- list of {type, id, label, reasons}: `reasons` says how often each factor applies.
create function private.assured_objects(p_organization uuid)
returns table (object_type text, object_id uuid, label text, reasons jsonb)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_area regproc;
  v_objects jsonb;
begin
  for v_area in select private.areas_that('assured') loop
    execute format('select %s($1)', v_area) into v_objects using p_organization;
    return query
    select object ->> 'type', (object ->> 'id')::uuid, left(object ->> 'label', 300), (
      select coalesce(jsonb_object_agg(key, value), '{}') from jsonb_each(object -> 'reasons') where value <> '0'
    )
    from jsonb_array_elements(v_objects) object;
  end loop;
end
$$;

-- What counted against whom in the last year: events that could have killed, failed controls, observations and changes.
create function private.counted_against(p_organization uuid)
returns table (factor text, permit_id uuid, contractor_id uuid, control_id uuid)
language sql stable security definer set search_path = public, pg_temp as $$
  with event as (
    select 'OBSERVATION' as type, id, permit_id, contractor_id from safety_observations where organization_id = p_organization
    union all
    select 'INCIDENT', id, null, contractor_id from safety_incidents where organization_id = p_organization
  )
  select 'sif', event.permit_id, event.contractor_id, critical_control_id
  from safety_sif_classifications sif join event on event.type = source_type and event.id = source_id
  where organization_id = p_organization and status = 'CONFIRMED' and sif_potential and superseded_at is null
    and proposed_at > now() - interval '1 year'
  union all
  select 'controlFailures', failure.permit_id, permit.contractor_id, failure.control_id
  from safety_control_verifications failure left join safety_permits permit on permit.id = failure.permit_id
  where failure.organization_id = p_organization and result in ('FAILED', 'UNKNOWN')
    and verified_at > now() - interval '1 year'
  union all
  select 'repeatObservations', observation.permit_id, observation.contractor_id, null
  from safety_observations observation
  where organization_id = p_organization and observation_type <> 'GOOD_PRACTICE' and created_at > now() - interval '1 year'
  union all
  select 'recentChange', case object_type when 'PERMIT' then object_id end, case object_type when 'CONTRACTOR' then object_id end,
    case object_type when 'CRITICAL_CONTROL' then object_id end
  from safety_moc_impacts impact join safety_moc change on change.id = moc_id
  where impact.organization_id = p_organization and change.created_at > now() - interval '90 days'
$$;

create function private.assured_of_permits(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with counted as (
    select permit_id as id, jsonb_object_agg(factor, count) as reasons
    from (select permit_id, factor, count(*) from private.counted_against(p_organization) group by 1, 2) factors
    where permit_id is not null group by permit_id
  ), blocked as (
    select contractor_id as id, count(*) as issues from private.contractor_issues(p_organization) group by contractor_id
  )
  select coalesce(jsonb_agg(jsonb_build_object(
    'type', 'PERMIT', 'id', permit.id, 'label', concat_ws(' · ', permit_number, area),
    'reasons', coalesce(reasons, '{}') || jsonb_build_object('contractorBlocks', coalesce(issues, 0))
  )), '[]')
  from safety_permits permit left join counted on counted.id = permit.id left join blocked on blocked.id = contractor_id
  where organization_id = p_organization and private.is_live(status) and status <> 'DRAFT'
$$;

create function private.assured_of_contractors(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with counted as (
    select contractor_id as id, jsonb_object_agg(factor, count) as reasons
    from (select contractor_id, factor, count(*) from private.counted_against(p_organization) group by 1, 2) factors
    where contractor_id is not null group by contractor_id
  ), blocked as (
    select contractor_id as id, count(*) as issues from private.contractor_issues(p_organization) group by contractor_id
  )
  select coalesce(jsonb_agg(jsonb_build_object(
    'type', 'CONTRACTOR', 'id', contractor.id, 'label', name,
    'reasons', coalesce(reasons, '{}') || jsonb_build_object('contractorBlocks', coalesce(issues, 0))
  )), '[]')
  from contractors contractor
  left join counted on counted.id = contractor.id left join blocked on blocked.id = contractor.id
  where organization_id = p_organization and status in ('ACTIVE', 'RESTRICTED')
$$;

create function private.assured_of_critical_controls(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with counted as (
    select control_id as id, jsonb_object_agg(factor, count) as reasons
    from (select control_id, factor, count(*) from private.counted_against(p_organization) group by 1, 2) factors
    where control_id is not null group by control_id
  )
  select coalesce(jsonb_agg(jsonb_build_object(
    'type', 'CRITICAL_CONTROL', 'id', control.id, 'label', code || ' · ' || title_en, 'reasons', coalesce(reasons, '{}')
  )), '[]')
  from safety_critical_controls control left join counted on counted.id = control.id
  where organization_id = p_organization and status = 'ACTIVE'
$$;

create function private.assured_of_workers(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with gap as (
    select worker_id as id, count(*) as gaps from private.worker_requirement_gaps(p_organization) group by worker_id
  ), blocked as (
    select contractor_id as id, count(*) as issues from private.contractor_issues(p_organization) group by contractor_id
  )
  select coalesce(jsonb_agg(jsonb_build_object(
    'type', 'COMPETENCY', 'id', worker.id, 'label', concat_ws(' · ', worker_code, full_name),
    'reasons', jsonb_build_object('repeatObservations', coalesce(gaps, 0), 'contractorBlocks', coalesce(issues, 0))
  )), '[]')
  from safety_workers worker left join gap on gap.id = worker.id left join blocked on blocked.id = contractor_id
  where organization_id = p_organization and status = 'ACTIVE' and deleted_at is null
$$;

-- Changes that are said to be made.
create function private.assured_of_changes(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce(jsonb_agg(jsonb_build_object('type', 'MOC', 'id', change.id, 'label', name, 'reasons', jsonb_build_object(
    'recentChange', 1,
    'repeatObservations', (select count(*) from safety_moc_impacts where moc_id = change.id and status = 'OPEN')
  ))), '[]')
  from safety_moc change
  where organization_id = p_organization and (
    status = 'IMPLEMENTED' or status = 'CLOSED' and updated_at > now() - interval '90 days'
  )
$$;

-- Actions that are said to be done.
create function private.assured_of_corrective_actions(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce(jsonb_agg(jsonb_build_object('type', 'CAPA', 'id', action.id, 'label', title, 'reasons', jsonb_build_object(
    'sif', (
      select count(*) from safety_sif_classifications sif
      where sif.source_id = action.source_id and sif.status = 'CONFIRMED' and sif_potential and superseded_at is null
    )
  ))), '[]')
  from safety_corrective_actions action
  where organization_id = p_organization and status in ('DONE', 'VERIFIED') and completed_at > now() - interval '1 year'
$$;

-- Picks the samples of a plan: the riskiest first, and among equal ones by chance, so that each has its turn.
create function private.run_assurance_plan(p_plan safety_assurance_plans) returns void
language sql security definer set search_path = public, pg_temp as $$
  with candidate as (
    select object_type, object_id, label, reasons || case when findings > 0
      then jsonb_build_object('previousFindings', findings) else '{}' end as reasons
    from private.assured_objects(p_plan.organization_id) object
    cross join lateral (
      select
        count(*) filter (where status = 'FINDING') as findings,
        coalesce(bool_or(status = 'PLANNED' and plan_id = p_plan.id), false) as is_open,
        max(verified_at) as checked_at
      from safety_assurance_checks earlier where earlier.object_id = object.object_id
    ) earlier
    where object_type = any (p_plan.object_types) and not is_open
      and coalesce(checked_at < now() - p_plan.skip_recent_days * interval '1 day', true)
  ), scored as (
    select *, 1 + (
      select coalesce(sum(count::numeric * coalesce((p_plan.weights ->> factor)::numeric, 0)), 0)
      from jsonb_each_text(reasons) reason (factor, count)
    ) as score
    from candidate
  )
  insert into safety_assurance_checks (organization_id, plan_id, object_type, object_id, label, score, reasons)
  select p_plan.organization_id, p_plan.id, object_type, object_id, label, score, reasons
  from scored order by score desc, random() limit p_plan.sample_size;
  update safety_assurance_plans set last_run_at = now() where id = p_plan.id;
$$;

create function private.daily_work_of_assurance(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.run_assurance_plan(plan) from safety_assurance_plans plan
  where organization_id = p_organization and active and frequency_days > 0
    and (coalesce(last_run_at, created_at) at time zone (select private.time_zone(p_organization)))::date + frequency_days
      <= (select private.today(p_organization))
$$;

-- A sample's name for readers of Arabic, where it has one.
create function private.assured_in_arabic(p_object uuid) returns text
language sql stable set search_path = public, pg_temp as $$
  select code || ' · ' || title_ar from safety_critical_controls where id = p_object
$$;

create function list_norva_site_safety_assurance() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object(
    'plans', (
      select coalesce(json_agg(json_build_object(
        'id', plan.id, 'titleAr', title_ar, 'titleEn', title_en, 'objectTypes', object_types, 'sampleSize', sample_size,
        'weights', weights, 'frequencyDays', frequency_days, 'skipRecentDays', skip_recent_days, 'active', active,
        'lastRunAt', last_run_at, 'open', open, 'findings', findings
      ) order by active desc, plan.created_at), '[]')
      from safety_assurance_plans plan
      cross join lateral (
        select count(*) filter (where status = 'PLANNED') as open, count(*) filter (where status = 'FINDING') as findings
        from safety_assurance_checks where plan_id = plan.id
      ) counted
      where organization_id = me.organization_id
    ),
    'checks', (
      select coalesce(json_agg(json_build_object(
        'id', recent.id, 'planId', plan_id, 'objectType', object_type, 'objectId', object_id, 'label', label,
        'labelAr', private.assured_in_arabic(object_id), 'score', score, 'reasons', reasons, 'status', recent.status, 'resultNote', result_note,
        'verifiedByName', verifier.name, 'verifiedAt', verified_at, 'correctiveActionId', corrective_action_id
      ) order by verified_at desc nulls first, score desc, label), '[]')
      from (
        select * from safety_assurance_checks where organization_id = me.organization_id
        order by verified_at desc nulls first, score desc limit 500
      ) recent left join private.people verifier on verifier.id = verified_by
    ),
    'effectiveness', (
      select coalesce(json_agg(json_build_object(
        'id', action.id, 'title', action.title, 'verifiedAt', action.verified_at, 'parentTitle', parent.title,
        'completedBy', action.completed_by
      ) order by action.verified_at), '[]')
      from safety_corrective_actions action left join safety_corrective_actions parent on parent.id = action.parent_action_id
      where action.organization_id = me.organization_id and action.status = 'VERIFIED' and action.effectiveness is null
    ),
    'repeated', (
      select coalesce(json_agg(json_build_object(
        'objectType', object_type, 'objectId', object_id, 'label', label,
        'labelAr', private.assured_in_arabic(object_id), 'findings', findings
      ) order by findings desc, label), '[]')
      from (
        select object_type, object_id, (array_agg(label order by created_at desc))[1] as label, count(*) as findings
        from safety_assurance_checks where organization_id = me.organization_id and status = 'FINDING'
        group by object_type, object_id having count(*) > 1
      ) repeated
    )
  )::jsonb || (
    select jsonb_build_object(
      'ineffective90', count(*) filter (where effectiveness = 'INEFFECTIVE'),
      'effective90', count(*) filter (where effectiveness = 'EFFECTIVE')
    )
    from safety_corrective_actions
    where organization_id = me.organization_id and effectiveness_at > now() - interval '90 days'
  );
end
$$;

-- Adds a plan, or changes the given fields of one.
create function save_norva_site_safety_assurance_plan(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE ASSURANCE PLANS'
  );
begin
  if p_id is not null and not exists (
    select from safety_assurance_plans where id = p_id and organization_id = me.organization_id
  ) then
    raise exception 'PLAN NOT FOUND OR INACTIVE';
  elsif p_id is null and private.typed(p_fields ->> 'sampleSize') is null or p_fields ->> 'sampleSize' = '' then
    raise exception 'SET THE SAMPLE SIZE PER RUN';
  elsif exists (
    select from unnest(array[p_fields ->> 'sampleSize', p_fields ->> 'frequencyDays', p_fields ->> 'skipRecentDays']) value
    where btrim(value) !~ '^[0-9]{0,4}$'
  ) then
    raise exception 'CHECK THE COVERED OBJECTS AND THE NUMBERS';
  end if;
  return json_build_object('planId', private.save_row(
    me, 'safety_assurance_plans', p_id, p_fields,
    '{title_ar, title_en, object_types, sample_size, weights, frequency_days, skip_recent_days, active}'
  ));
end
$$;

create function run_norva_site_safety_assurance_plan(p_plan_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY RUN AN ASSURANCE PLAN');
  v_plan safety_assurance_plans;
begin
  select * into v_plan from safety_assurance_plans
  where id = p_plan_id and organization_id = me.organization_id and active for update;
  if v_plan.id is null then
    raise exception 'PLAN NOT FOUND OR INACTIVE';
  end if;
  perform private.run_assurance_plan(v_plan);
  return json_build_object('success', true);
end
$$;

create function record_norva_site_safety_assurance_check(p_check_id uuid, p_status text, p_note text, p_capa jsonb)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_check safety_assurance_checks;
begin
  select * into v_check from safety_assurance_checks
  where id = p_check_id and organization_id = me.organization_id for update;
  if v_check.id is null then
    raise exception 'CHECK NOT FOUND';
  elsif v_check.status <> 'PLANNED' then
    raise exception 'THIS CHECK IS ALREADY RECORDED';
  elsif (p_status in ('OK', 'FINDING', 'NOT_APPLICABLE')) is not true then
    raise exception 'INVALID RESULT';
  elsif private.typed(p_note) is null then
    raise exception 'DESCRIBE WHAT WAS VERIFIED';
  end if;
  update safety_assurance_checks set
    status = p_status, result_note = private.typed(p_note), verified_by = me.id, verified_at = now(),
    corrective_action_id = case when p_status = 'FINDING' and private.typed(p_capa ->> 'title') is not null then
      private.raise_action(me, jsonb_build_object(
        'sourceType', 'ASSURANCE', 'sourceId', p_check_id, 'title', p_capa -> 'title',
        'description', concat_ws(E'\n', v_check.label, private.typed(p_note)),
        'assignedUserId', p_capa -> 'assigneeId', 'dueDate', p_capa -> 'dueDate'
      ))
    end
  where id = p_check_id;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_assurance, save_norva_site_safety_assurance_plan, run_norva_site_safety_assurance_plan,
  record_norva_site_safety_assurance_check
to authenticated;

create function private.dashboard_sections_of_assurance(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with checked as (
      select * from safety_assurance_checks where organization_id = me.organization_id and verified_at is not null
      order by verified_at desc limit 20
    )
    select jsonb_build_object(
      'queue', jsonb_build_object('assuranceChecks', (
        select count(*) from safety_assurance_checks where organization_id = me.organization_id and status = 'PLANNED'
      )),
      'activity', coalesce(jsonb_agg(jsonb_build_object(
        'at', verified_at, 'type', 'ASSURANCE_CHECK', 'id', checked.id, 'action', 'VERIFY', 'actor', verifier.name,
        'to', checked.status, 'note', label || ': ' || result_note
      )), '[]')
    )
    from checked join private.people verifier on verifier.id = verified_by
  );
end
$$;
