-- What to do when something happens, and the drills that test it.
create function private.are_scenarios(p_scenarios text[]) returns boolean
language sql immutable as $$
  select p_scenarios <@ '{
    FIRE, EVACUATION, CHEMICAL_SPILL, MEDICAL, CONFINED_SPACE_RESCUE, HEIGHT_RESCUE, EARTHQUAKE, OTHER
  }'
$$;

create table safety_emergency_plans (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  title text not null constraint "THE PLAN TITLE IS REQUIRED" check (title <> ''),
  project_id uuid references safety_projects,
  scenarios text[] not null default '{}' constraint "INVALID SCENARIO" check (private.are_scenarios(scenarios)),
  assembly_points text,
  -- [{"role", "name", "phone"}]
  contacts jsonb not null default '[]' constraint "INVALID ANSWERS" check (private.are_lines(contacts)),
  -- None or 0 for no reminders.
  drill_interval_days int constraint "A VALUE IS OUT OF RANGE" check (drill_interval_days between 0 and 3650),
  authority_notified_at date,
  file_path text,
  status text not null default 'ACTIVE' constraint "INVALID STATUS" check (status in ('ACTIVE', 'SUPERSEDED')),
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on safety_emergency_plans (organization_id);
create index on safety_emergency_plans (project_id);
create index on safety_emergency_plans (created_by);
alter table safety_emergency_plans enable row level security;

create table safety_emergency_drills (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  plan_id uuid references safety_emergency_plans,
  project_id uuid references safety_projects,
  scenario text not null constraint "INVALID SCENARIO" check (private.are_scenarios(array[scenario])),
  conducted_at timestamptz not null,
  participants int,
  evacuation_seconds int,
  observations text,
  lessons text,
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  constraint "A VALUE IS OUT OF RANGE" check (participants >= 0 and evacuation_seconds >= 0)
);
create index on safety_emergency_drills (organization_id, conducted_at desc);
create index on safety_emergency_drills (plan_id);
create index on safety_emergency_drills (project_id);
create index on safety_emergency_drills (created_by);
alter table safety_emergency_drills enable row level security;

insert into private.record_kinds (key, records, name_column, readers) values
  ('EMERGENCY_PLAN', 'safety_emergency_plans', 'title', '{admin, employee, supervisor, reviewer, viewer}'),
  ('EMERGENCY_DRILL', 'safety_emergency_drills', 'scenario', '{admin, employee, supervisor, reviewer, viewer}');

-- When each plan was tried last, and when it is to be tried again. A plan that was never tried counts from its beginning.
create function private.drills_due(p_organization uuid)
returns table (plan_id uuid, last_drill date, last_base date, next_due date)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  select plan.id, last_drill, last_base, case when status = 'ACTIVE' then last_base + nullif(drill_interval_days, 0) end
  from safety_emergency_plans plan
  cross join private.time_zone(p_organization) time_zone
  left join lateral (
    select (max(conducted_at) at time zone time_zone)::date as last_drill
    from safety_emergency_drills where plan_id = plan.id
  ) drill on true
  cross join lateral (select coalesce(last_drill, (created_at at time zone time_zone)::date) as last_base) base
  where organization_id = p_organization;
end
$$;

create function list_norva_site_safety_emergency() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object(
    'plans', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'title', title, 'projectId', project_id, 'scenarios', scenarios, 'assemblyPoints', assembly_points,
        'contacts', contacts, 'drillIntervalDays', drill_interval_days, 'authorityNotifiedAt', authority_notified_at,
        'filePath', file_path, 'status', status, 'lastDrillAt', last_drill, 'lastBase', last_base, 'nextDrillDue', next_due
      ) order by status, next_due, lower(title), id), '[]')
      from safety_emergency_plans join private.drills_due(me.organization_id) on plan_id = id
    ),
    'drills', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'planId', plan_id, 'projectId', project_id, 'scenario', scenario, 'conductedAt', conducted_at,
        'participants', participants, 'evacuationSeconds', evacuation_seconds, 'observations', observations,
        'lessons', lessons, 'actions', (
          select count(*) from safety_corrective_actions where source_id = drill.id and source_type = 'DRILL'
        )
      ) order by conducted_at desc, id), '[]')
      from safety_emergency_drills drill where organization_id = me.organization_id
    )
  );
end
$$;

create function save_norva_site_safety_emergency_plan(p_id uuid, p_fields jsonb, p_file_path text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  return json_build_object('planId', private.save_with_file(
    me, 'EMERGENCY_PLAN', p_id, p_fields,
    '{title, project_id, scenarios, assembly_points, contacts, drill_interval_days, authority_notified_at, status}',
    'file_path', p_file_path
  ));
end
$$;

create function record_norva_site_safety_drill(p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_plan safety_emergency_plans;
  v_id uuid;
begin
  -- A phone's clock may be ahead.
  if (private.typed(p_fields ->> 'conductedAt')::timestamptz < now() + interval '1 hour') is not true then
    raise exception 'A VALID DRILL TIME IS REQUIRED';
  elsif private.typed(p_fields ->> 'planId') is not null then
    select * into v_plan from safety_emergency_plans
    where id = (p_fields ->> 'planId')::uuid and organization_id = me.organization_id;
    if not found then
      raise exception 'PLAN NOT FOUND';
    end if;
  end if;
  v_id := private.save_row(
    me, 'safety_emergency_drills', null, p_fields || jsonb_build_object('projectId', v_plan.project_id),
    '{plan_id, project_id, scenario, conducted_at, participants, evacuation_seconds, observations, lessons}'
  );
  perform private.settle_notices('DRILL_.*', plan_id)
  from private.drills_due(me.organization_id)
  where plan_id = v_plan.id and next_due > private.today(me.organization_id);
  return json_build_object('drillId', v_id);
end
$$;

grant execute on function
  list_norva_site_safety_emergency, save_norva_site_safety_emergency_plan, record_norva_site_safety_drill
to authenticated;

create function private.daily_work_of_emergency_plans(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.remind_of_date(
    private.people_with_role(p_organization, '{owner, admin, supervisor}'), 'DRILL_DUE', 'DRILL_OVERDUE',
    'EMERGENCY_PLAN', plan_id, next_due, '{D7, D1, DUE_TODAY}'
  )
  from private.drills_due(p_organization) where next_due <= (select private.today(p_organization)) + 7
$$;

create function private.dashboard_of_emergency_plans(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with plan as (
      select plan_id, title, next_due, (select private.today(me.organization_id)) as today
      from private.drills_due(me.organization_id) join safety_emergency_plans on id = plan_id
      where next_due is not null
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'plansWithDrillInterval', count(*), 'drillsOverdue', count(*) filter (where next_due < today)
      ),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'DRILL_DUE', 'id', plan_id, 'title', title, 'due', next_due, 'sev', 2
      )) filter (where next_due <= today + 7), '[]')
    )
    from plan
  );
end
$$;

-- The plans by which people would call somebody who leaves.
create function private.held_of_emergency_plans(me private.member) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('plans', coalesce(jsonb_agg(title order by title), '[]'))
  from safety_emergency_plans plan join private.people on people.id = me.id
  where plan.organization_id = me.organization_id and plan.status = 'ACTIVE' and exists (
    select from jsonb_array_elements(contacts) contact
    where strpos(private.words(contact ->> 'name'), private.words(people.name)) > 0
  )
$$;

-- What a plan lacks: a drill in time, somewhere to go, somebody to call, and that the authority knows of it.
create function private.assured_of_emergency_plans(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce(jsonb_agg(jsonb_build_object('type', 'EMERGENCY', 'id', id, 'label', title, 'reasons', jsonb_build_object(
    'repeatObservations', (next_due < (select private.today(p_organization)) is true)::int + (assembly_points is null)::int
      + (contacts = '[]')::int + (authority_notified_at is null)::int
  ))), '[]')
  from safety_emergency_plans join private.drills_due(p_organization) on plan_id = id
  where status = 'ACTIVE'
$$;

-- Whoever looks for the place to gather finds the plans that name it.
create function private.search_of_emergency_plans() returns setof private.findable
language sql stable as $$
  select
    'EMERGENCY_PLAN', id, title, assembly_points,
    case when assembly_points is not null and status = 'ACTIVE' then 'assembly point muster نقطة التجمع' end
  from safety_emergency_plans
  where id in (select private.my_records('EMERGENCY_PLAN'))
$$;
