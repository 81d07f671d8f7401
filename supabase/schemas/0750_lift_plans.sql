-- How one lift will be made, by whom, and the calculations that it rests on. Somebody else reviews and approves it.
create table safety_lift_plans (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  plan_number text not null,
  -- A new revision supersedes the one before.
  revision int not null default 1,
  title text not null constraint "THE PLAN TITLE IS REQUIRED" check (title <> ''),
  -- The permit under which the lift is made. It starts only with an approved plan.
  permit_id uuid references safety_permits,
  status text not null default 'DRAFT' check (
    status in ('DRAFT', 'SUBMITTED', 'REVIEWED', 'APPROVED', 'REJECTED', 'SUPERSEDED')
  ),
  lift_category text constraint "INVALID LIFT CATEGORY" check (lift_category in ('ROUTINE', 'COMPLEX', 'CRITICAL')),
  details jsonb not null default '{}',
  personnel jsonb not null default '[]',
  prestart_checks jsonb not null default '[]',
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  -- Who has written in this revision, each with the moment of their last change.
  edits jsonb not null default '{}',
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  review_note text,
  approved_by uuid references users,
  approved_at timestamptz,
  -- On which conditions it was approved, also for other machines.
  approval_note text,
  -- It holds for these alone, whatever its status is by now. Null where nobody has approved what it says.
  approved_machines uuid[],
  rejection_note text,
  revision_reason text,
  deleted_at timestamptz,
  unique (organization_id, plan_number, revision),
  constraint "INVALID LIFT PLAN" check (
    jsonb_typeof(details) = 'object' and jsonb_typeof(personnel) = 'array' and jsonb_typeof(prestart_checks) = 'array'
  )
);
create index on safety_lift_plans (permit_id);
create index on safety_lift_plans (created_by);
create index on safety_lift_plans (reviewed_by);
create index on safety_lift_plans (approved_by);
alter table safety_lift_plans enable row level security;

insert into private.record_kinds (key, records, readers) values
  ('LIFT_PLAN', 'safety_lift_plans', '{admin, employee, supervisor, reviewer, viewer}');

-- Results of the engineering calculators, as they were. None is ever changed.
create table safety_engineering_calculations (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  lift_plan_id uuid references safety_lift_plans,
  calculator_key text not null,
  calculator_version text not null,
  inputs jsonb not null,
  -- The whole record, with its status and warnings. Its results stay in their order, the most important first.
  result json not null,
  label text,
  created_by uuid not null references users,
  created_at timestamptz not null default now()
);
create index on safety_engineering_calculations (organization_id);
create index on safety_engineering_calculations (lift_plan_id, created_at);
create index on safety_engineering_calculations (created_by);
alter table safety_engineering_calculations enable row level security;

-- A permit's gate asks it. Of several plans, none that was approved may be under revision: work that goes on was stopped for that.
create function private.lift_plan_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select permit.id, 2, 'LIFT_PLAN_NOT_APPROVED', '{}'::jsonb
  from safety_permits permit join private.permit_policies(p_organization) using (permit_type)
  cross join lateral (select array(select private.lift_plans_of(permit.id)) as plans where requires_lift_plan offset 0) lift
  where permit.id = any (p_permits) and (
    plans = '{}' or not private.is_working(permit.status) and exists (
      select from private.origins_of(permit.id) origin join safety_lift_plans plan on plan.permit_id = origin
      join safety_lift_plans earlier on earlier.organization_id = p_organization and earlier.plan_number = plan.plan_number
        and earlier.revision < plan.revision
      where plan.status <> 'SUPERSEDED' and plan.deleted_at is null and earlier.approved_at is not null and plan.id <> all (plans)
    )
  )
$$;

-- What the cranes of a lift bear together in tonnes, and the plans of its lifts: how heavy a load they were made for, how heavy it
-- may be, and how far out it may be carried. Of several plans, the one that reaches furthest and those for the heaviest loads.
create function private.lift_of(
  p_permit uuid, out bears numeric, out planned numeric, out heaviest numeric, out reach numeric
)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  -- Nothing where what one of them bears is not known.
  select case when count(*) = count(private.lifts_kg(crane)) then sum(private.lifts_kg(crane)) / 1000 end into bears
  from safety_permit_assets join safety_equipment crane on crane.id = equipment_id
  join safety_asset_types type on type.id = asset_type_id
  where permit_id = p_permit and type.code ~ 'CRANE|LORRY_LOADER';
  select max(load) / 1000, max(most) / 1000, max(radius) into planned, heaviest, reach
  from (
    select
      min(((run).inputs -> 'loadMassKg' ->> 'value')::numeric) as load, min(private.heaviest_load(run))::numeric as most,
      max(((run).inputs -> 'radiusM' ->> 'value')::numeric) filter (where (run).calculator_key = 'crane-capacity') as radius
    from (
      select distinct on (lift_plan_id, calculator_key) run from safety_engineering_calculations run
      where lift_plan_id in (select private.lift_plans_of(p_permit)) order by lift_plan_id, calculator_key, created_at desc
    ) latest
    group by (run).lift_plan_id
  ) plan;
end
$$;

-- Whether a permit's crane and the plans of its lifts are made for the load that it names.
create function private.lift_warnings(p_permits uuid[]) returns setof private.warning
language sql stable as $$
  select id, code, jsonb_build_object('planned', rule.planned, 'stated', rule.stated)
  from safety_permits cross join lateral private.lift_of(id) lift cross join lateral (
    select private.measure(details, 'loadWeightTonnes') as load, private.measure(details, 'radiusM') as radius
  ) typed
  cross join lateral (values
    ('LIFT_BEYOND_CRANE', bears, load, load > bears),
    ('LIFT_BEYOND_PLAN', heaviest, load, load > heaviest),
    -- Plans reckon with up to a tenth more than a load weighs.
    ('LIFT_LIGHTER_THAN_PLAN', lift.planned, load, load > 0 and lift.planned > load * 1.1),
    ('LIFT_FURTHER_THAN_PLAN', reach, radius, radius > reach)
  ) rule (code, planned, stated, is_broken)
  where id = any (p_permits) and permit_type = 'LIFTING' and is_broken
$$;

create function private.keep_calculation() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  raise exception 'A SAVED CALCULATION CANNOT BE CHANGED; SAVE A NEW ONE';
end
$$;
create trigger keep_calculation before update on safety_engineering_calculations
  for each row execute function private.keep_calculation();

-- Whether a result's verdict is what its own numbers say: nobody carries a plan with a verdict that was made up.
create function private.verdict_fits(p_key text, p_result jsonb) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select case p_key
    when 'sling-tension' then
      p_result ->> 'check' = case
        when (p_result ->> 'maxLegTensionKg')::numeric <= (p_result ->> 'availableWllKg')::numeric then 'PASS' else 'FAIL'
      end
    when 'crane-capacity' then
      p_result ->> 'check' = case
        when (p_result ->> 'grossLoadKg')::numeric <= (p_result ->> 'ratedCapacityKg')::numeric then 'PASS' else 'FAIL'
      end
    when 'wll-check' then p_result ->> 'check' <> 'PASS' or (p_result ->> 'marginKg')::numeric >= 0
    when 'wind' then
      p_result ->> 'check' is null
      or (p_result ->> 'check' = 'WITHIN_LIMIT') = ((p_result ->> 'm/s')::numeric <= (p_result ->> 'limitMs')::numeric)
    else true
  end
$$;

-- Whether the numbers behind a verdict came from the inputs. Where there are no inputs, it is null.
create function private.result_fits(p_key text, p_inputs jsonb, p_result jsonb) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select case p_key
    when 'sling-tension' then
      (p_result ->> 'availableWllKg')::float = least((given ->> 'slingWllKg')::float, (given ->> 'hardwareWllKg')::float)
      and abs((p_result ->> 'maxLegTensionKg')::float - case given ->> 'distribution'
        when 'EQUAL' then load / ((given ->> 'legsCarrying')::float * sind(each_leg))
        else load * cosd(least(leg1, leg2)) / sind(leg1 + leg2)
      end) < 0.01
    when 'crane-capacity' then
      p_result -> 'ratedCapacityKg' = given -> 'ratedCapacityKg'
      and abs((p_result ->> 'grossLoadKg')::float
        - load - (given ->> 'riggingMassKg')::float - (given ->> 'hookBlockMassKg')::float) < 0.01
    when 'wll-check' then
      abs((p_result ->> 'marginKg')::float - (given ->> 'availableKg')::float + (given ->> 'requiredKg')::float) < 0.01
    when 'wind' then
      abs((p_result ->> 'm/s')::float - (given ->> 'measured')::float * (speeds ->> (given ->> 'unit'))::float) < 0.01
      and abs((p_result ->> 'limitMs')::float - (given ->> 'limit')::float * (speeds ->> (given ->> 'limitUnit'))::float) < 0.01
  end
  from (
    -- A number comes as its `value`, with how far it can be trusted.
    select jsonb_object_agg(key, coalesce(value -> 'value', value)) as given,
      '{"m/s": 1, "km/h": 0.2777777778, "mph": 0.44704, "knot": 0.5144444444}'::jsonb as speeds
    from jsonb_each(p_inputs)
  ) inputs, lateral (
    select (given ->> 'loadMassKg')::float as load, case given ->> 'angleConvention' when 'FROM_VERTICAL' then 90 else 0 end as turn
  ) said, lateral (
    select abs(turn - (given ->> 'angleDeg')::float) as each_leg, abs(turn - (given ->> 'angle1Deg')::float) as leg1,
      abs(turn - (given ->> 'angle2Deg')::float) as leg2
  ) from_horizontal
$$;

-- The heaviest load with which a calculation would still pass, to the kilogram. A load that hangs within the usual reserve
-- of another one's is no other lift.
create function private.heaviest_load(p_run safety_engineering_calculations) returns float
language sql immutable as $$
  select round(case
    when p_run.result ->> 'result' is null then null
    when p_run.calculator_key = 'sling-tension' then
      (p_run.inputs -> 'loadMassKg' ->> 'value')::float * (p_run.result -> 'result' ->> 'availableWllKg')::float
        / nullif((p_run.result -> 'result' ->> 'maxLegTensionKg')::float, 0)
    when p_run.calculator_key = 'crane-capacity' then
      (p_run.inputs -> 'loadMassKg' ->> 'value')::float + (p_run.result -> 'result' ->> 'ratedCapacityKg')::float
        - (p_run.result -> 'result' ->> 'grossLoadKg')::float
  end)
$$;

create function record_norva_site_safety_engineering_calculation(
  p_calculator_key text, p_version text, p_inputs jsonb, p_result json, p_label text, p_lift_plan_id uuid, p_permit_id uuid,
  p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_id uuid := private.sent_before('safety_engineering_calculations', p_capture_id);
  v_fits boolean;
begin
  if v_id is not null then
    return json_build_object('calculationId', v_id);
  elsif p_version is distinct from '1.0.0' or (p_calculator_key in (
    'pipe', 'material-weight', 'tank-volume', 'centre-of-gravity', 'sling-tension', 'wll-check', 'load-distribution',
    'working-radius', 'crane-capacity', 'wind'
  )) is not true then
    raise exception 'CALCULATOR VERSION NOT FOUND OR NOT ACTIVE: % %', p_calculator_key, p_version;
  end if;
  begin
    v_fits := p_result ->> 'calculatorId' = p_calculator_key and (p_result -> 'inputs')::jsonb = p_inputs
      and p_result -> 'result' is not null and p_result ->> 'status' in (
        'VALID', 'REVIEW_REQUIRED', 'INCOMPLETE', 'INVALID_INPUT', 'OUT_OF_RANGE', 'CONTRADICTORY_INPUT', 'SOURCE_REQUIRED'
      )
      and (p_result ->> 'result' is null
        or private.verdict_fits(p_calculator_key, (p_result -> 'result')::jsonb)
          and private.result_fits(p_calculator_key, p_inputs, (p_result -> 'result')::jsonb) is not false);
    -- Lists reckon with these numbers, and would fail for everybody.
    perform
      private.heaviest_load(run), (p_inputs -> 'radiusM' ->> 'value')::float, (p_result -> 'result' ->> 'marginKg')::numeric
    from jsonb_populate_record(null::safety_engineering_calculations, jsonb_build_object(
      'calculator_key', p_calculator_key, 'inputs', p_inputs, 'result', p_result
    )) run;
  exception when others then
    v_fits := false;
  end;
  if v_fits is not true then
    raise exception 'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT';
  elsif p_lift_plan_id is not null then
    update safety_lift_plans set edits = private.with_edit(edits)
    where id = p_lift_plan_id and organization_id = me.organization_id and status in ('DRAFT', 'REJECTED');
    if not found then
      raise exception 'THE LIFT PLAN IS NOT OPEN FOR CHANGES';
    end if;
  end if;
  insert into safety_engineering_calculations (
    organization_id, lift_plan_id, calculator_key, calculator_version, inputs, result, label, created_by
  ) values (
    me.organization_id, p_lift_plan_id, p_calculator_key, p_version, p_inputs, p_result, private.typed(p_label), me.id
  ) returning id into v_id;
  perform private.remember_sent('safety_engineering_calculations', p_capture_id, v_id);
  return json_build_object('calculationId', v_id);
end
$$;

-- What still keeps a plan from being sent: what every lift must say, what a crane needs besides, and calculations that
-- hold. Of several runs of one calculator the latest counts.
create function private.lift_plan_gaps(p_plan safety_lift_plans) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with plan as (
    select coalesce(p_plan.details ->> 'equipmentType', 'CRANE') = 'CRANE' as has_crane
  ), field as (
    select name, place from plan, unnest('{
      loadDescription, verifiedWeightSource, liftingPoints, riggingDescription, liftHeightM, exclusionZone, landingArea,
      communications, sequence, emergency
    }'::text[] || case when has_crane then '{craneModel, craneConfiguration, loadChartReference, loadChartRevision, radiusM,
      groundConditions, windLimit, windLimitSource}'::text[] else '{}' end) with ordinality needed (name, place)
  ), calculation as (
    select distinct on (calculator_key) calculator_key, result ->> 'status' as status,
      -- What carries more than it may has failed, also where an assumed value asks for a review.
      case when (result -> 'result' ->> 'marginKg')::numeric < 0 then 'FAIL' else result -> 'result' ->> 'check' end as verdict
    from safety_engineering_calculations where lift_plan_id = p_plan.id
    order by calculator_key, created_at desc
  ), gap as (
    select 1 as rank, place, jsonb_build_object('code', 'FIELD_MISSING', 'field', name) as what
    from field where private.typed(p_plan.details ->> name) is null
    union all
    select 2, 0, jsonb_build_object('code', 'CALCULATION_MISSING', 'calculator', needed)
    from plan, unnest(case when has_crane then '{sling-tension, crane-capacity}' else '{sling-tension}'::text[] end) needed
    where needed not in (select calculator_key from calculation)
    union all
    select 3, 0, jsonb_build_object(
      'code', 'CALCULATION_NOT_VALID', 'calculator', calculator_key, 'check', verdict, 'status', status
    )
    from calculation
    where status not in ('VALID', 'REVIEW_REQUIRED') or verdict in ('FAIL', 'ABOVE_LIMIT', 'INSUFFICIENT_DATA')
    union all
    select 4, 0, jsonb_build_object('code', 'PERSONNEL_MISSING') where p_plan.personnel = '[]'
    union all
    select 5, 0, jsonb_build_object('code', 'PRESTART_CHECKS_MISSING') where p_plan.prestart_checks = '[]'
  )
  select coalesce(jsonb_agg(what order by rank, place, what ->> 'calculator'), '[]') from gap
$$;

-- Whether an approved plan can still be given another permit: the one that it names, if any, is not approved, and no work
-- has begun under it. It may wait for the approval of that permit's crane.
create function private.lacks_permit(p_plan safety_lift_plans) returns boolean
language sql stable security definer set search_path = public, pg_temp as $$
  select p_plan.approved_machines is not null and not exists (
    select from private.renewals_of(p_plan.permit_id) renewal join safety_permits on id = renewal
    where effective_start is not null or status in ('APPROVED', 'READY')
  )
$$;

-- What lifts under a permit, or will under those that take over from it. A rejected one may be sent again, and one whose time is over
-- renewed.
create function private.machines_to_lift(p_permit uuid) returns setof uuid
language sql stable as $$
  select equipment_id from private.renewals_of(p_permit) renewal join safety_permits permit on permit.id = renewal
  join safety_permit_assets on permit_id = renewal
  where private.is_open(status) or status in ('REJECTED', 'EXPIRED')
$$;

-- Called once a permit has other machines, or a lift plan another permit. A plan that holds for them remembers them. Any other one waits
-- for its approval again; work with the machines that it was approved for goes on by it.
create function private.have_lifts_planned(p_permit uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  update safety_lift_plans set approved_machines = approved_machines || machines
  from (select array_agg(equipment_id) as machines from safety_permit_assets where permit_id = p_permit) chosen
  where id in (select private.lift_plans_of(p_permit)) and not machines <@ approved_machines;
  update safety_lift_plans set status = 'REVIEWED', approved_by = null
  where status = 'APPROVED' and deleted_at is null and permit_id in (select private.origins_of(p_permit))
    and id not in (select private.lift_plans_of(p_permit));
$$;

-- Work for which a plan didn't hold is about to be made by it: its crew reads again how it lifts, and whoever answers for it hears of
-- that.
create function private.have_lift_plan_read(p_plan uuid, p_actor uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_plan safety_lift_plans;
  v_permit safety_permits;
begin
  select * into v_plan from safety_lift_plans where id = p_plan;
  for v_permit in
    select permit.* from private.renewals_of(v_plan.permit_id) renewal join safety_permits permit on permit.id = renewal
    where (private.is_working(status) or status in ('APPROVED', 'READY', 'SUSPENDED'))
      and p_plan not in (select private.lift_plans_of(permit.id))
  loop
    perform private.revise_suspended(v_permit);
    update safety_permit_workers set acknowledged_revision = null
    where permit_id = v_permit.id and v_permit.status in ('APPROVED', 'READY');
    perform private.tell_of_permit(v_permit.id, 'PERMIT_MOC_WARNING', concat(v_plan.plan_number, ' r', v_plan.revision), p_actor);
  end loop;
end
$$;

create function list_norva_site_safety_lift_plans() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object('plans', (
    select coalesce(json_agg(json_build_object(
      'id', plan.id, 'planNumber', plan_number, 'revision', revision, 'title', title, 'status', plan.status,
      'permitId', permit_id, 'permitNumber', (select permit_number from safety_permits where id = plan.permit_id),
      'machines', array(
        select distinct name from private.machines_to_lift(plan.permit_id) machine join safety_equipment on id = machine order by name
      ),
      'workingPermits', (
        select coalesce(json_agg(permit_number order by permit_number), '[]')
        from private.renewals_of(plan.permit_id) renewal join safety_permits permit on permit.id = renewal
        where private.is_working(permit.status) and plan.id in (select private.lift_plans_of(permit.id))
      ),
      'lacksPermit', private.lacks_permit(plan),
      'liftCategory', lift_category, 'details', details, 'personnel', personnel,
      'prestartChecks', (
        select coalesce(json_agg(json_build_object('item', one ->> 'item', 'done', one -> 'done' = 'true')), '[]')
        from jsonb_array_elements(prestart_checks) one
      ),
      'calculations', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'calculatorKey', calculator_key, 'label', label, 'status', result ->> 'status',
          'result', result -> 'result', 'computedAt', created_at,
          'slingInputs', case when calculator_key = 'sling-tension' then inputs end,
          'radiusM', case when calculator_key = 'crane-capacity' then inputs -> 'radiusM' -> 'value' end,
          'loadKg', inputs -> 'loadMassKg' -> 'value', 'heaviestLoadKg', private.heaviest_load(run)
        ) order by created_at, id), '[]')
        from safety_engineering_calculations run where lift_plan_id = plan.id
      ),
      'minSlingAngleDeg', (
        select (private.limit_in_force(me.organization_id, 'minSlingAngleDeg', project_id)).value
        from (select) one left join safety_permits on id = plan.permit_id
      ),
      'gaps', case when plan.status in ('DRAFT', 'REJECTED') then private.lift_plan_gaps(plan) else '[]' end,
      'createdBy', plan.created_by, 'createdByName', (
        -- All who wrote it: somebody may have filled a colleague's empty plan.
        select string_agg(name, ', ' order by id <> plan.created_by, name)
        from jsonb_object_keys(plan.edits || jsonb_build_object(plan.created_by, null)) writer
        join private.people on id = nullif(writer, 'SYSTEM')::uuid
      ), 'reviewedByName', reviewer.name,
      'reviewedAt', reviewed_at, 'reviewNote', review_note, 'approvedByName', approver.name, 'approvedAt', approved_at,
      'approvalNote', approval_note, 'rejectionNote', rejection_note, 'revisionReason', revision_reason, 'seen', edits
    ) order by plan.status = 'SUPERSEDED', plan.created_at desc, plan.id), '[]')
    from safety_lift_plans plan
    left join private.people reviewer on reviewer.id = reviewed_by
    left join private.people approver on approver.id = approved_by
    where plan.organization_id = me.organization_id and deleted_at is null
  ));
end
$$;

create function save_norva_site_safety_lift_plan(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_columns text[] := '{title, permit_id, lift_category, details, personnel, prestart_checks}';
  v_names_only_permit boolean := p_fields ? 'permitId'
    and p_fields - '{permitId, clientCaptureId}'::text[] in ('{}', '{"changedDetails": {}}');
  v_sent uuid := private.sent_before('safety_lift_plans', p_fields ->> 'clientCaptureId');
begin
  if v_sent is not null then
    return json_build_object('liftPlanId', v_sent);
  elsif private.typed(p_fields ->> 'permitId') is not null and not exists (
    select from safety_permits
    where id = (p_fields ->> 'permitId')::uuid and organization_id = me.organization_id and permit_type = 'LIFTING'
  ) then
    raise exception 'LINK A LIFTING PERMIT OF THIS ORGANIZATION';
  end if;
  if p_id is null then
    p_fields := p_fields || jsonb_build_object('createdBy', me.id, 'planNumber',
      'LP-' || private.padded(private.next_number(me.organization_id, 'LIFT PLAN'), 4));
    v_columns := v_columns || '{created_by, plan_number}'::text[];
  else
    update safety_lift_plans set edits = private.with_edit(edits)
    where id = p_id and organization_id = me.organization_id and deleted_at is null and (
      status in ('DRAFT', 'REJECTED')
      or v_names_only_permit and private.lacks_permit(safety_lift_plans)
    );
    if not found then
      raise exception 'A SUBMITTED OR APPROVED PLAN CANNOT BE EDITED; CREATE A REVISION';
    end if;
  end if;
  -- Only what somebody has changed in the details, so that a colleague's other ones stay.
  if p_fields ? 'changedDetails' then
    p_fields := p_fields || jsonb_build_object('details',
      coalesce((select details from safety_lift_plans where id = p_id), '{}') || (p_fields -> 'changedDetails'));
  end if;
  p_id := private.save_row(me, 'safety_lift_plans', p_id, p_fields, v_columns);
  -- Its permit is approved already, or work has begun under it: nobody has approved the plan for that.
  update safety_lift_plans set status = 'REVIEWED', approved_by = null, approved_at = null, approved_machines = null
  where id = p_id and approved_machines is not null and not private.lacks_permit(safety_lift_plans);
  perform private.have_lifts_planned(private.typed(p_fields ->> 'permitId')::uuid);
  return json_build_object('liftPlanId', p_id);
end
$$;

-- Who may take which step, and from where. The author takes none of those that judge.
create function private.check_lift_plan_step(me private.member, p_plan safety_lift_plans, p_action text, p_note text)
returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_is_review boolean := p_action = 'REVIEW' or p_action = 'REJECT' and p_plan.status = 'SUBMITTED';
begin
  if (case p_action
    when 'SUBMIT' then p_plan.status in ('DRAFT', 'REJECTED')
    when 'REVIEW' then p_plan.status = 'SUBMITTED'
    when 'APPROVE' then p_plan.status = 'REVIEWED'
    when 'REJECT' then p_plan.status in ('SUBMITTED', 'REVIEWED')
    when 'REVISE' then p_plan.status in ('SUBMITTED', 'REVIEWED', 'APPROVED')
  end) is not true then
    if p_action = 'REVISE' then
      raise exception 'ONLY A SUBMITTED, REVIEWED OR APPROVED PLAN IS REVISED';
    end if;
    raise exception 'A % LIFT PLAN CANNOT BE %', p_plan.status, case p_action
      when 'SUBMIT' then 'SUBMITTED' when 'REVIEW' then 'REVIEWED' when 'APPROVE' then 'APPROVED' else 'REJECTED'
    end;
  elsif p_action = 'SUBMIT' then
    if private.lift_plan_gaps(p_plan) <> '[]' then
      raise exception 'THE LIFT PLAN IS NOT COMPLETE: %', private.lift_plan_gaps(p_plan);
    end if;
  elsif p_action = 'REVISE' then
    if private.typed(p_note) is null then
      raise exception 'SAY WHY THE PLAN IS REVISED';
    end if;
  elsif v_is_review then
    if me.role not in ('owner', 'admin', 'supervisor') then
      raise exception 'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY REVIEW A LIFT PLAN';
    elsif me.id = p_plan.created_by then
      raise exception 'SOMEONE OTHER THAN THE AUTHOR MUST REVIEW THE LIFT PLAN';
    elsif private.typed(p_note) is null then
      raise exception '%', case p_action when 'REVIEW' then 'A REVIEW NOTE IS REQUIRED' else 'GIVE THE REASON FOR THE REJECTION' end;
    end if;
  elsif me.role not in ('owner', 'admin') then
    raise exception 'ONLY THE OWNER OR AN ADMIN MAY APPROVE A LIFT PLAN';
  elsif me.id = p_plan.created_by then
    raise exception 'THE AUTHOR CANNOT APPROVE THE LIFT PLAN';
  elsif p_action = 'REJECT' and private.typed(p_note) is null then
    raise exception 'GIVE THE REASON FOR THE REJECTION';
  end if;
end
$$;

create function transition_norva_site_safety_lift_plan(
  p_id uuid, p_action text, p_note text, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_plan safety_lift_plans;
  v_note text := private.typed(p_note);
  v_revision uuid;
begin
  select * into v_plan from safety_lift_plans
  where id = p_id and organization_id = me.organization_id and deleted_at is null for update;
  if v_plan.id is null then
    raise exception 'LIFT PLAN NOT FOUND';
  elsif (p_action in ('SUBMIT', 'REVIEW', 'REJECT', 'APPROVE', 'REVISE')) is not true then
    raise exception 'INVALID ACTION';
  end if;
  perform private.refuse_unseen(v_plan.edits, p_seen - 'machines');
  perform private.check_lift_plan_step(me, v_plan, p_action, p_note);
  case p_action
    when 'SUBMIT' then
      update safety_lift_plans set status = 'SUBMITTED' where id = p_id;
    when 'REVIEW' then
      update safety_lift_plans set status = 'REVIEWED', reviewed_by = me.id, reviewed_at = now(), review_note = v_note
      where id = p_id;
    when 'APPROVE' then
      -- The crew may have named another crane since. That keeps nobody from stopping a lift.
      perform private.refuse_unseen(jsonb_build_array(name), p_seen -> 'machines')
      from private.machines_to_lift(v_plan.permit_id) machine join safety_equipment on id = machine
      where not p_seen -> 'machines' ? name;
      perform private.have_lift_plan_read(p_id, me.id);
      update safety_lift_plans set status = 'APPROVED', approved_by = me.id, approved_at = now(), rejection_note = null,
        -- What was noted for one crane counts when that is back.
        approval_note = case
          when private.only_agrees(approval_note) then coalesce(v_note, approval_note)
          when private.only_agrees(v_note) or string_to_array(v_note, ' · ') <@ string_to_array(approval_note, ' · ') then approval_note
          else approval_note || ' · ' || v_note
        end,
        approved_machines = array(select unnest(approved_machines) union select private.machines_to_lift(permit_id))
      where id = p_id;
    when 'REJECT' then
      update safety_lift_plans set status = 'REJECTED', rejection_note = v_note, reviewed_by = null, reviewed_at = null,
        review_note = null, approval_note = null, approved_machines = null
      where id = p_id;
    when 'REVISE' then
      -- The old one may not be lifted by any more. The new one takes its words along with who wrote them, and calculates and checks
      -- anew.
      perform private.suspend_permits(array(
        select renewal from private.renewals_of(v_plan.permit_id) renewal where p_id in (select private.lift_plans_of(renewal))
      ), 'CHANGED_CONDITIONS', v_plan.plan_number || ' · ' || v_note, me.id);
      update safety_lift_plans set status = 'SUPERSEDED', approved_machines = null where id = p_id;
      insert into safety_lift_plans (
        organization_id, plan_number, revision, title, permit_id, lift_category, details, personnel, prestart_checks, created_by,
        edits, rejection_note, revision_reason
      ) values (
        v_plan.organization_id, v_plan.plan_number, v_plan.revision + 1, v_plan.title, v_plan.permit_id, v_plan.lift_category, v_plan.details,
        v_plan.personnel, (
          select coalesce(jsonb_agg(listed || '{"done": false}' order by place), '[]')
          from jsonb_array_elements(v_plan.prestart_checks) with ordinality given (listed, place)
        ), me.id,
        jsonb_build_object(v_plan.created_by, v_plan.created_at) || v_plan.edits, v_plan.rejection_note, v_note
      ) returning id into v_revision;
  end case;
  return json_build_object('success', true, 'revisionId', v_revision);
end
$$;

grant execute on function
  record_norva_site_safety_engineering_calculation, list_norva_site_safety_lift_plans, save_norva_site_safety_lift_plan,
  transition_norva_site_safety_lift_plan
to authenticated;

create function private.search_of_lift_plans() returns setof private.findable
language sql stable as $$
  select 'LIFT_PLAN', id, title, plan_number, null from safety_lift_plans
  where id in (select private.my_records('LIFT_PLAN')) and status <> 'SUPERSEDED'
$$;

create function private.dashboard_sections_of_lift_plans(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object('liftPlansToReview', count(*)))
    from safety_lift_plans
    where organization_id = me.organization_id and status in ('SUBMITTED', 'REVIEWED') and deleted_at is null
  );
end
$$;
