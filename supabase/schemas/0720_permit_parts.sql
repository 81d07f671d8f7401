-- What stands beside a permit: isolations, gas tests, people who work alone, and risks that somebody takes upon them.

create function list_norva_site_safety_isolation_plans() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return (
    with reader as materialized (
      -- Locks matter to any work. Where they are, their permits say.
      select (
        id, 'GENERAL', private.place_of(private.words(area)), (
          select case when count(distinct project_id) = 1 then (array_agg(project_id))[1] end
          from safety_permit_isolations join safety_permits permit on permit.id = permit_id where plan_id = plan.id
        ), null, array[id], private.lock_points(array[id]), null, null, '{}'
      )::private.place_reader as reader
      from safety_isolation_plans plan where organization_id = me.organization_id and status <> 'RELEASED'
    )
    select coalesce(json_agg(json_build_object(
      'id', plan.id, 'name', private.isolation_name(plan), 'title', title, 'area', area, 'status', plan.status, 'points', points,
      'permits', (
        select coalesce(json_agg(json_build_object('id', permit.id, 'permitNumber', permit_number, 'status', permit.status)
          order by permit.created_at), '[]')
        from safety_permit_isolations join safety_permits permit on permit.id = permit_id where plan_id = plan.id
          and (me.role <> 'work_supervisor' or permit.id in (select private.my_records('PERMIT')))
      ),
      'verifiedAt', verified_at, 'verifiedByName', name, 'verificationNote', verification_note, 'lostReason', lost_reason,
      'seen', edits, 'known', known
    ) order by plan.status = 'RELEASED', plan.created_at desc), '[]')
    from safety_isolation_plans plan left join private.people on people.id = verified_by
    left join (
      select id, jsonb_build_object('places', places, 'count', count) as known
      from private.known_to(me.organization_id, array(select reader from reader))
    ) place on place.id = plan.id
    where plan.organization_id = me.organization_id
  );
end
$$;

create function private.check_points(p_points jsonb) returns void
language plpgsql immutable set search_path = public, pg_temp as $$
declare
  v_point jsonb;
begin
  if jsonb_typeof(p_points) is distinct from 'array' or p_points = '[]' then
    raise exception 'ADD AT LEAST ONE ISOLATION POINT';
  end if;
  for v_point in select value from jsonb_array_elements(p_points) loop
    if private.typed(v_point ->> 'tag') is null then
      raise exception 'EVERY POINT NEEDS A TAG OR NAME';
    elsif (v_point ->> 'isolationType' in (
      'ELECTRICAL', 'MECHANICAL', 'HYDRAULIC', 'PNEUMATIC', 'PROCESS', 'VALVE', 'DRAINING', 'DEPRESSURIZATION', 'FLUSHING', 'LOTO'
    )) is not true then
      raise exception 'INVALID ISOLATION TYPE';
    end if;
  end loop;
end
$$;

create function private.isolation_plan(me private.member, p_id uuid) returns safety_isolation_plans
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_plan safety_isolation_plans;
begin
  select * into v_plan from safety_isolation_plans where id = p_id and organization_id = me.organization_id for no key update;
  if not found then
    raise exception 'ISOLATION CERTIFICATE NOT FOUND';
  end if;
  return v_plan;
end
$$;

create function save_norva_site_safety_isolation_plan(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.permit_writer();
  v_before safety_isolation_plans;
  v_id uuid;
begin
  if p_id is null or p_fields ? 'points' then
    perform private.check_points(p_fields -> 'points');
  end if;
  if p_id is not null then
    v_before := private.isolation_plan(me, p_id);
    if v_before.status not in ('PLANNED', 'LOST') then
      raise exception 'ONLY A PLANNED OR LOST ISOLATION CAN BE CHANGED; REPORT THE CHANGE FIRST';
    end if;
  end if;
  update safety_isolation_plans set edits = private.with_edit(edits) where id = p_id;
  v_id := private.save_row(
    me, 'safety_isolation_plans', p_id, p_fields || jsonb_build_object('createdBy', me.id),
    '{title, area, points}'::text[] || case when p_id is null then '{created_by}'::text[] end
  );
  -- Their crews have read which points are locked, and need not read the number of each lock.
  perform private.revise_suspended(permit), case
    when array(select point - 'lockRef' from jsonb_array_elements(plan.points) point)
      <> array(select point - 'lockRef' from jsonb_array_elements(v_before.points) point) then private.have_read_again(permit.id)
  end
  from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
  join safety_permits permit on permit.id = permit_id
  where plan.id = v_id and plan.points <> v_before.points and private.is_open(permit.status);
  return json_build_object('isolationPlanId', v_id);
end
$$;

-- Tells other crews of the same project of a danger to a lock point that theirs has, too: "V-17 leaks" stops one, and concerns all
-- that are isolated by V-17. `p_stopped` are the permits whose people have heard of it.
create function private.tell_of_lock_points(p_stopped uuid[], p_reason text, p_actor uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  -- «الـV-17» is V-17 with the Arabic article.
  v_words text := private.words(regexp_replace(p_reason, '\u0640+(?=[a-z])', ' ', 'gi'));
begin
  perform private.tell_crews(array(
    select other.id
    from safety_permits stopped join safety_permits other on other.organization_id = stopped.organization_id
      and (other.project_id <> stopped.project_id) is not true and private.holds_area(other)
    where stopped.id = any (p_stopped) and other.id <> all (p_stopped)
      and (other.parent_permit_id = any (p_stopped)) is not true and exists (
        select from safety_permit_isolations cross join unnest(private.lock_points(array[plan_id])) point
        where permit_id in (other.id, other.parent_permit_id) and strpos(v_words, point) > 0
      )
  ), jsonb_build_object('reason', p_reason), array[p_actor], 'CRITICAL');
end
$$;

-- A lost isolation stops the work that leans on it. One is released only when none does, nor will.
create function transition_norva_site_safety_isolation(
  p_plan_id uuid, p_action text, p_note text, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.permit_writer();
  v_plan safety_isolation_plans := private.isolation_plan(me, p_plan_id);
  v_note text := private.typed(p_note);
begin
  if p_action = 'RELEASE' then
    -- Somebody may be naming it in a permit.
    perform from safety_isolation_plans where id = p_plan_id for update;
  end if;
  if (case p_action
    when 'APPLY' then v_plan.status in ('PLANNED', 'LOST')
    when 'VERIFY' then v_plan.status = 'APPLIED'
    when 'REPORT_LOSS' then v_plan.status in ('APPLIED', 'VERIFIED')
    when 'RELEASE' then v_plan.status <> 'RELEASED'
  end) is not true then
    raise exception 'A % ISOLATION CANNOT BE MOVED BY %', v_plan.status, p_action;
  elsif p_action = 'VERIFY' and v_note is null then
    raise exception 'DESCRIBE HOW THE ISOLATION WAS VERIFIED';
  elsif p_action = 'REPORT_LOSS' and v_note is null then
    raise exception 'DESCRIBE WHAT CHANGED';
  elsif p_action = 'RELEASE' and exists (
    -- People may still be at work under a permit for cold work that was handed back.
    select from safety_permit_isolations join safety_permits on permit_id in (id, parent_permit_id)
    where plan_id = p_plan_id and private.holds_area(safety_permits)
  ) then
    raise exception 'PERMITS THAT DEPEND ON THIS ISOLATION ARE STILL IN PROGRESS';
  elsif p_action = 'RELEASE' and exists (
    select from safety_permit_isolations join safety_permits on id = permit_id
    where plan_id = p_plan_id and issued_at is not null and private.is_open(status)
  ) then
    -- A released one is never applied again.
    raise exception 'AN APPROVED PERMIT NEEDS THIS ISOLATION: PRESS "REPORT LOSS OR CHANGE", AND LATER "APPLIED" AND "VERIFIED"';
  elsif p_action in ('APPLY', 'VERIFY') then
    perform private.refuse_unseen(v_plan.edits, p_seen);
  end if;
  update safety_isolation_plans set
    status = case p_action when 'APPLY' then 'APPLIED' when 'VERIFY' then 'VERIFIED' when 'REPORT_LOSS' then 'LOST' else 'RELEASED' end,
    -- Who proved it dead stays on record until it is applied anew.
    verified_by = case p_action when 'VERIFY' then me.id when 'APPLY' then null else verified_by end,
    verified_at = case p_action when 'VERIFY' then now() when 'APPLY' then null else verified_at end,
    verification_note = case p_action when 'VERIFY' then v_note when 'APPLY' then null else verification_note end,
    lost_reason = case p_action when 'REPORT_LOSS' then v_note when 'RELEASE' then lost_reason end
  where id = p_plan_id;
  if p_action = 'REPORT_LOSS' then
    -- People may still be where work stands still, also under a permit for cold work.
    perform private.tell_of_permit(id, 'PERMIT_ISOLATION_LOST', v_note || ' · ' || private.isolation_name(v_plan), me.id)
    from safety_permits permit
    where organization_id = me.organization_id and private.holds_area(permit) and not private.is_working(status) and exists (
      select from safety_permit_isolations where plan_id = p_plan_id and permit_id in (id, parent_permit_id)
    );
    perform private.suspend_permits(array(
      select permit_id from safety_permit_isolations where plan_id = p_plan_id
    ), 'ISOLATION_UNCERTAINTY', v_note || ' · ' || private.isolation_name(v_plan), me.id);
    perform private.tell_of_lock_points(array_agg(permit_id), v_note || ' · ' || private.isolation_name(v_plan), me.id)
    from safety_permit_isolations where plan_id = p_plan_id;
  end if;
  return json_build_object('success', true);
end
$$;

-- A certificate that is linked here is also the one that a hazard of the form asks for, where that names none. Without it
-- that hazard is open again. In a draft it is chosen in the form. Once a permit was approved, only an owner or admin takes an
-- isolation off it: whoever looks at it next may not miss that.
create function link_norva_site_safety_permit_isolation(p_permit_id uuid, p_plan_id uuid, p_link boolean) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  -- In the order in which a lost isolation stops work.
  v_plan safety_isolation_plans := private.isolation_plan(private.permit_writer(), p_plan_id);
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_is_linked boolean := exists (select from safety_permit_isolations where permit_id = p_permit_id and plan_id = p_plan_id);
begin
  if v_permit.status not in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'SUSPENDED') then
    raise exception 'THE ISOLATION OF THIS PERMIT CAN ONLY BE CHANGED BEFORE READY OR WHILE SUSPENDED';
  elsif v_plan.status = 'RELEASED' and p_link then
    raise exception 'ISOLATION CERTIFICATE NOT FOUND';
  elsif not p_link and v_permit.issued_at is not null then
    perform private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY DO THIS');
  end if;
  if p_link then
    insert into safety_permit_isolations values (p_permit_id, p_plan_id) on conflict do nothing;
    update safety_permit_checks set linked_id = p_plan_id
    where permit_id = p_permit_id and requires_link = 'ISOLATION_PLAN' and answer = 'YES' and linked_id is null
      and v_permit.status <> 'DRAFT';
  else
    delete from safety_permit_isolations where permit_id = p_permit_id and plan_id = p_plan_id;
    update safety_permit_checks set linked_id = null where permit_id = p_permit_id and linked_id = p_plan_id;
  end if;
  perform private.revise_suspended(v_permit);
  perform private.have_read_again(p_permit_id) where v_is_linked <> p_link;
  return json_build_object('success', true);
end
$$;

create function get_norva_site_safety_permit_extras(p_permit_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  perform private.any_member();
  perform private.access_to('PERMIT', p_permit_id);
  return json_build_object(
    'zoneId', (select zone_id from safety_permits where id = p_permit_id),
    'chemicals', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'name', name, 'tradeName', trade_name, 'signalWord', signal_word, 'pictograms', ghs_pictograms,
        'hazardStatements', hazard_statements, 'sdsPath', sds_path
      ) order by name), '[]')
      from safety_permit_chemicals join safety_chemicals on id = chemical_id where permit_id = p_permit_id
    ),
    'checkins', (
      select coalesce(json_agg(json_build_object('status', checkin.status, 'at', at, 'by', name, 'note', note)
        order by checkin.id desc), '[]')
      from safety_permit_checkins checkin join private.people on people.id = by_id where permit_id = p_permit_id
    )
  );
end
$$;

-- A reading as it was typed; none where nothing was.
create function private.reading(p_fields jsonb, p_name text) returns numeric
language plpgsql stable set search_path = public, pg_temp as $$
declare
  v_typed text := private.typed(p_fields ->> p_name);
begin
  if v_typed !~ '^\d*\.?\d+$' or length(v_typed) > 12 then
    raise exception 'INVALID NUMBER FOR %', p_name;
  end if;
  return v_typed::numeric;
end
$$;

-- What a gas test is judged by. The catalogue of limits has none for H₂S and CO: for them it is what the law allows in a
-- working day (29 CFR 1926.55, Appendix A).
create function private.gas_limits(
  p_permit safety_permits, out oxygen_min numeric, out oxygen_max numeric, out lel numeric, out lel_source text,
  out h2s numeric, out co numeric
)
language sql stable security definer set search_path = public, pg_temp as $$
  select lowest.value, highest.value, flammable.value, flammable.source, 10, 50
  from private.limit_in_force(p_permit.organization_id, 'oxygenMinPercent', p_permit.project_id) lowest
  cross join private.limit_in_force(p_permit.organization_id, 'oxygenMaxPercent', p_permit.project_id) highest
  cross join private.limit_in_force(p_permit.organization_id, 'flammableLflTriggerPercent', p_permit.project_id) flammable
$$;

-- Whoever works in bad air, may begin there or go on at any moment, has not handed the area back though their time is over, or
-- looks out for fire, has to know of it, though nothing stops them. Nobody is told again before they have read it, unless anybody
-- there has measured good air in between.
create function private.tell_of_bad_air(
  p_permit safety_permits, p_near safety_permits[], p_stopped uuid[], p_readings text
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_here uuid[] := p_stopped || p_permit.id;
  v_crews uuid[] := array(
    select id from unnest(p_near)
    where status = 'SUSPENDED' or not private.is_open(status) or id <> all (p_stopped) and (
      private.is_working(status) or status = 'READY' and valid_from <= now()
    )
    union
    -- The work that it belongs to goes on around it.
    select id from safety_permits where id = p_permit.parent_permit_id and private.holds_area(safety_permits)
  );
begin
  perform private.tell_crews(
    v_crews, jsonb_build_object(
      'reason', concat_ws(' · ', 'BAD_AIR', p_permit.permit_number, p_readings), 'foundUnder', p_permit.id
    ),
    array(
      select recipient_user_id from notifications
      where related_entity_id = any (v_crews) and type = 'PERMIT_MOC_WARNING' and read_at is null
        and (data ->> 'foundUnder')::uuid = any (v_here)
        and created_at > all (
          select tested_at from safety_permit_gas_tests
          where permit_id = any (v_here || array(select id from unnest(p_near))) and result = 'PASS'
        )
    ) || (private.any_member()).id,
    'CRITICAL'
  );
end
$$;

-- Only oxygen and flammable gas together make air good, and one alone makes it bad. So does too much H₂S or CO, and air is
-- good again only after that gas was measured anew. Where people may still enter, a flame may not yet burn: that takes air without
-- any flammable gas.
create function record_norva_site_safety_gas_test(p_permit_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_oxygen numeric := private.reading(p_fields, 'oxygenPercent');
  v_lel numeric := private.reading(p_fields, 'lelPercent');
  v_h2s numeric := private.reading(p_fields, 'h2sPpm');
  v_co numeric := private.reading(p_fields, 'coPpm');
  v_limit record := private.gas_limits(v_permit);
  v_result text;
  v_near safety_permits[];
  v_others uuid[];
  v_readings text := concat_ws(
    ' · ', 'O₂ ' || v_oxygen || ' %', 'LEL ' || v_lel || ' %', 'H₂S ' || v_h2s || ' ppm', 'CO ' || v_co || ' ppm'
  );
  v_id uuid := private.sent_before('safety_permit_gas_tests', p_fields ->> 'clientCaptureId');
  -- They may have waited for the network since.
  v_typed_at timestamptz := private.typed(p_fields ->> 'typedAt')::timestamptz;
begin
  -- When they were typed tells that they are the same. Without that, the same readings after two minutes are another test. But good
  -- ones may still be the old ones: they do not take back bad air that was found since, nor let people in again who had to leave.
  if exists (
    select from safety_permit_gas_tests where id = v_id and (
      v_typed_at is not null or tested_at > now() - interval '2 minutes' or result <> 'FAIL' and exists (
        select from private.gas_test_blockers(array[p_permit_id]) where code = 'GAS_TEST_FAILED' or v_permit.status = 'SUSPENDED'
      )
    )
  ) then
    return (select json_build_object('result', result) from safety_permit_gas_tests where id = v_id);
  elsif not private.is_open(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif private.typed(p_fields ->> 'testedByName') is null then
    raise exception 'THE NAME OF THE PERSON WHO TESTED IS REQUIRED';
  elsif coalesce(v_oxygen, v_lel, v_h2s, v_co) is null then
    raise exception 'ENTER AT LEAST ONE READING';
  elsif v_oxygen > 100 then
    raise exception 'A VALUE IS OUT OF RANGE';
  end if;
  v_result := case
    when v_oxygen not between v_limit.oxygen_min and v_limit.oxygen_max or v_lel >= v_limit.lel or v_h2s > v_limit.h2s
      or v_co > v_limit.co then 'FAIL'
    when v_oxygen is not null and (v_lel = 0 or v_permit.permit_type <> 'HOT_WORK' and v_lel is not null) and not exists (
      select from (
        select distinct on (gas) ppm, most
        from safety_permit_gas_tests test
        cross join lateral (
          values ('H2S', h2s_ppm, v_limit.h2s, v_h2s), ('CO', co_ppm, v_limit.co, v_co)
        ) measured (gas, ppm, most, ppm_now)
        where test.permit_id = p_permit_id and ppm is not null and ppm_now is null
        order by gas, tested_at desc
      ) last_reading where ppm > most
    ) then 'PASS'
    else 'RECORDED'
  end;
  insert into safety_permit_gas_tests (
    organization_id, permit_id, tested_at, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result, limits,
    recorded_by
  ) values (
    -- Bad air counts from now on: no good reading that arrived before it takes it back.
    v_permit.organization_id, p_permit_id, case when v_result = 'FAIL' then now() else least(v_typed_at, now()) end,
    private.typed(p_fields ->> 'testedByName'), private.typed(p_fields ->> 'instrument'),
    v_oxygen, v_lel, v_h2s, v_co, v_result, jsonb_build_object(
      'oxygenMin', jsonb_build_object('value', v_limit.oxygen_min),
      'oxygenMax', jsonb_build_object('value', v_limit.oxygen_max),
      'lel', jsonb_build_object('value', v_limit.lel, 'source', v_limit.lel_source),
      'h2s', jsonb_build_object('value', v_limit.h2s), 'co', jsonb_build_object('value', v_limit.co)
    ),
    (private.any_member()).id
  ) returning id into v_id;
  perform private.remember_sent('safety_permit_gas_tests', p_fields ->> 'clientCaptureId', v_id);
  if v_result = 'FAIL' then
    -- Whoever enters there, or welds there in this shift, is in the same air: it is tested for all of them. Where nobody can tell
    -- whether they are there, they only hear of it.
    select coalesce(array_agg(other), '{}'), coalesce(array_agg((other).id) filter (
      where is_near and private.is_open((other).status) and (
        (other).permit_type = 'CONFINED_SPACE'
        or (other).permit_type = 'HOT_WORK' and (other).valid_from < now() + interval '12 hours'
      )
    ), '{}') into v_near, v_others
    from private.permit_overlaps(v_permit.organization_id, array[p_permit_id], true);
    -- Whoever was stopped for something else is not stopped again.
    v_near := v_near || array(
      select permit from safety_permits permit where p_permit_id in (id, parent_permit_id) and status = 'SUSPENDED'
    );
    perform private.suspend_permits(
      p_permit_id || v_others, 'CHANGED_CONDITIONS', 'GAS_TEST_FAILED · ' || v_readings, (private.any_member()).id
    );
    perform private.tell_of_bad_air(v_permit, v_near, v_others, v_readings);
    insert into safety_permit_gas_tests (
      organization_id, permit_id, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result, limits,
      made_under, recorded_by
    )
    select
      organization_id, other, tested_by_name, instrument, oxygen_percent, lel_percent,
      -- Little H₂S outside a tank does not say that it is gone inside.
      case when h2s_ppm > v_limit.h2s then h2s_ppm end, case when co_ppm > v_limit.co then co_ppm end, result, limits,
      v_permit.permit_number, recorded_by
    from safety_permit_gas_tests cross join unnest(v_others) other where id = v_id;
  end if;
  return json_build_object('result', v_result);
end
$$;

-- How somebody who works alone is. A call for help raises the alarm with everybody, and so does each further one: the alarm
-- may have been taken for a false one. Only the same request sent again, which `p_capture_id` tells, changes nothing.
create function check_in_norva_site_safety_lone_worker(
  p_permit_id uuid, p_status text, p_note text, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_permit safety_permits;
  v_note text := private.typed(p_note);
  v_place text;
  v_call text;
  v_emergency uuid;
begin
  -- A backup that came back may not know the permit.
  if p_status = 'HELP' and not exists (select from safety_permits where id = p_permit_id) then
    if private.sent_before('safety_emergency_reports', p_capture_id) is null then
      perform private.remember_sent('safety_emergency_reports', p_capture_id, private.raise_emergency(
        me, concat_ws(' · ', 'HELP', v_note), p_is_alone => true
      ));
    end if;
    return json_build_object('success', true);
  end if;
  v_permit := private.permit_to_change(p_permit_id);
  v_place := private.whereabouts(v_permit);
  v_call := concat_ws(' · ', v_permit.permit_number, v_place, v_note);
  -- A cry for help counts also where the permit has just ended, or has not begun. Whoever is awaited may be well.
  if v_permit.permit_type <> 'LONE_WORK'
    or not private.holds_area(v_permit) and p_status is distinct from 'HELP' and private.danger_alone(p_permit_id) is null then
    raise exception 'LONE-WORK PERMIT NOT FOUND';
  elsif (p_status in ('OK', 'HELP')) is not true then
    raise exception 'INVALID CHECK-IN';
  end if;
  if private.sent_before('safety_emergency_reports', p_capture_id) is not null then
    return json_build_object('success', true);
  end if;
  -- Whoever closes it at this moment ends the last alarm, not this one.
  select report.id into v_emergency
  from safety_emergency_reports report
  where status <> 'RESOLVED' and id in (select emergency_id from safety_permit_checkins where permit_id = p_permit_id)
  for no key update;
  if v_emergency is not null then
    perform private.add_to_emergency(v_emergency, concat_ws(
      ' · ', p_status || to_char(now() at time zone private.time_zone(me.organization_id), ' HH24:MI'), v_note
    ));
  end if;
  if p_status = 'HELP' then
    if v_emergency is null then
      v_emergency := private.raise_emergency(me, v_call, p_is_alone => true);
    else
      perform private.sound_alarm(me, v_emergency, v_call, true);
    end if;
    perform private.remember_sent('safety_emergency_reports', p_capture_id, v_emergency);
    perform private.settle_notices('LONE_WORKER_HELP', p_permit_id);
    perform private.notify(
      person, 'LONE_WORKER_HELP', v_permit.permit_number, jsonb_build_object(
        'recordType', 'PERMIT', 'subject', v_permit.permit_number, 'reason', concat_ws(' · ', v_place, v_note)
      ), 'safety_permits', p_permit_id, 'CRITICAL'
    )
    from (
      select private.people_of_permit(p_permit_id) as person
      union
      select unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}'))
    ) told
    where person <> me.id;
  end if;
  insert into safety_permit_checkins (permit_id, status, by_id, note, emergency_id)
  values (p_permit_id, p_status, me.id, v_note, case p_status when 'HELP' then v_emergency end);
  perform private.settle_notices('LONE_WORKER_MISSED_CHECKIN', p_permit_id);
  return json_build_object('success', true);
end
$$;

create function request_norva_site_safety_risk_acceptance(p_permit_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  me private.member := private.any_member();
  v_from timestamptz;
  v_id uuid;
begin
  v_id := private.sent_before('safety_risk_acceptances', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('riskAcceptanceId', v_id);
  end if;
  if not private.is_live(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif private.typed(p_fields ->> 'expiresAt') is null then
    raise exception 'ONLY SIMOPS BLOCKS AND CONTRACTOR ELIGIBILITY CAN BE ACCEPTED, WITH AN EXPIRY AFTER THE START';
  end if;
  -- A phone's clock may be ahead.
  v_from := coalesce(private.typed(p_fields ->> 'effectiveFrom')::timestamptz, now());
  v_id := private.save_row(
    me, 'safety_risk_acceptances', null, p_fields || jsonb_build_object(
      'permitId', p_permit_id, 'requestedBy', me.id,
      'effectiveFrom', case when v_from < now() + interval '1 hour' then least(v_from, now()) else v_from end
    ),
    '{permit_id, blocker_codes, reason, risk_impact, compensating_controls, scope, effective_from, expires_at, review_date, requested_by}'
  );
  perform private.notify_of_record(person, 'RISK_ACCEPTANCE_REQUESTED', 'PERMIT', p_permit_id)
  from unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person where person <> me.id;
  return json_build_object('riskAcceptanceId', v_id);
end
$$;

create function decide_norva_site_safety_risk_acceptance(p_id uuid, p_decision text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.permit_writer();
  v_acceptance safety_risk_acceptances;
begin
  select * into v_acceptance from safety_risk_acceptances where id = p_id and organization_id = me.organization_id for update;
  if v_acceptance.id is null or v_acceptance.expires_at < now() or (case p_decision
    when 'WITHDRAW' then v_acceptance.status in ('PROPOSED', 'APPROVED')
    when 'APPROVE' then v_acceptance.status = 'PROPOSED'
    when 'REJECT' then v_acceptance.status = 'PROPOSED'
  end) is not true then
    raise exception 'REQUEST NOT FOUND OR ALREADY DECIDED';
  elsif me.role not in ('owner', 'admin') and (p_decision <> 'WITHDRAW' or me.id <> v_acceptance.requested_by) then
    raise exception 'ONLY THE OWNER OR AN ADMIN MAY DECIDE A RISK ACCEPTANCE';
  elsif p_decision <> 'WITHDRAW' and me.id = v_acceptance.requested_by then
    raise exception 'SOMEONE OTHER THAN THE REQUESTER MUST DECIDE';
  end if;
  update safety_risk_acceptances set
    status = case p_decision when 'APPROVE' then 'APPROVED' when 'REJECT' then 'REJECTED' else 'WITHDRAWN' end,
    decided_by = me.id, decided_at = now(), decision_note = private.typed(p_note)
  where id = p_id;
  if v_acceptance.status = 'APPROVED' then
    perform private.stop_blocked(me.organization_id, array[v_acceptance.permit_id]);
  elsif p_decision = 'APPROVE' and 'SIMOPS_BLOCK' = any (v_acceptance.blocker_codes) then
    -- Whoever works there has to know by which measures.
    perform private.tell_crews(
      array(
        select (other).id from private.permit_overlaps(me.organization_id, array[permit.id])
        where conflicts and verdict in ('BLOCK', 'ACCEPTED')
      ), jsonb_build_object('reason', concat_ws(' · ', permit_number, v_acceptance.compensating_controls)),
      array(select private.people_of_permit(permit.id)) || me.id
    )
    from safety_permits permit where id = v_acceptance.permit_id;
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_isolation_plans, save_norva_site_safety_isolation_plan, transition_norva_site_safety_isolation,
  link_norva_site_safety_permit_isolation, get_norva_site_safety_permit_extras, check_in_norva_site_safety_lone_worker,
  request_norva_site_safety_risk_acceptance, decide_norva_site_safety_risk_acceptance, record_norva_site_safety_gas_test
to authenticated;
