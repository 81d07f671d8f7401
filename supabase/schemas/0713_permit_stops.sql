-- What stops work, and lets it go on.

-- Waits for whoever is moving one of these permits or of those under them, and lets nobody else do so until this is stored.
-- They are always taken in one order, an earlier shift before a later one, so that no two people wait for each other. Answers them
-- as they are by then.
create function private.hold_permits(p_permits uuid[]) returns setof safety_permits
language sql security definer set search_path = public, pg_temp as $$
  select * from safety_permits permit
  where (id = any (p_permits) or parent_permit_id = any (p_permits)) and (private.is_live(status) or private.holds_area(permit))
  order by parent_permit_id is not null, created_at, id
  for no key update
$$;

-- Whether one of the reasons for which a permit was stopped is this one: "Fire" is none of "Fire watch is late", nor of
-- "29/12/2026, 20:57 · Fire", which was called out yesterday.
create function private.has_reason(p_reasons text, p_reason text) returns boolean
language sql immutable as $$
  select strpos(
    regexp_replace(concat(' · ', p_reasons, ' · '), timed, '\1 ', 'g'),
    regexp_replace(concat(' · ', p_reason, ' · '), timed, '\1 ', 'g')
  ) > 0
  -- A time belongs to what follows it.
  from (select '( · \d\d/\d\d/\d{4}, \d\d:\d\d) · ' as timed) separator
$$;

-- Stops the work of a permit, if any goes on, and what goes on under it. Whatever finds that work is no longer safe calls
-- this: a gas test, a lost isolation, a failed control, a change, a contractor or worker who may not go on. `p_trigger` is
-- one of those that people choose from, or 'MATERIAL_CHANGE'. Nobody is named when nobody did it. Everybody on the permit
-- hears of it, also whoever caused it from elsewhere, but for those in `p_told`.
create function private.suspend_permit(
  p_permit uuid, p_trigger text, p_reason text, p_actor uuid, p_told uuid[] default '{}'
) returns boolean
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_people uuid[];
  v_numbers text;
  -- Whoever stops work may have chosen a reason and typed none.
  v_reason text := coalesce(p_reason, p_trigger);
begin
  -- It may be starting at this moment.
  perform private.hold_permits(array[p_permit]);
  if not exists (select from safety_permits where id = p_permit and private.is_working(status)) then
    -- Whoever lets stopped work go on has to know of this, too, and so has whoever lets go on what stands still under it; the
    -- history, who had each reason.
    insert into safety_permit_transitions (permit_id, from_status, to_status, trigger, reason, actor_id)
    select id, status, status, p_trigger, p_reason, p_actor from safety_permits where id = p_permit and status = 'SUSPENDED';
    update safety_permits set suspended_reason = left(concat_ws(' · ', suspended_reason, v_reason), 20000)
    where id = p_permit and status = 'SUSPENDED' and not private.has_reason(suspended_reason, v_reason);
    if found then
      perform private.suspend_under(p_permit, v_reason, p_actor);
    end if;
    return false;
  end if;
  v_people := array(select private.people_of_crew(p_permit) except select unnest(p_told));
  select string_agg(permit_number, '، ' order by id <> p_permit, permit_number) into v_numbers
  from safety_permits where id = p_permit or parent_permit_id = p_permit and private.is_working(status);
  perform private.move_permit(p_permit, 'SUSPENDED', p_reason, p_actor, p_trigger);
  -- Whoever was handing over may have gone home: somebody takes over once the work goes on.
  update safety_permit_responsibilities set window_end = least(window_end, now())
  where permit_id = p_permit and role = (select handover_role from safety_permits where id = p_permit);
  update safety_permits set suspended_reason = v_reason, handover_role = null, grace_ends_at = null where id = p_permit;
  if p_trigger = 'MATERIAL_CHANGE' then
    perform private.raise_revision(p_permit);
  end if;
  perform private.notify_of_record(person, case p_trigger
    when 'MATERIAL_CHANGE' then 'PERMIT_MATERIAL_CHANGE'
    when 'ISOLATION_UNCERTAINTY' then 'PERMIT_ISOLATION_LOST'
    else 'PERMIT_SUSPENDED'
  end, 'PERMIT', p_permit, jsonb_build_object(
    'subject', v_numbers, 'reason', v_reason
  ))
  from unnest(v_people) person;
  perform private.suspend_under(p_permit, v_reason, p_actor, v_people || p_told, nullif(p_trigger, 'MATERIAL_CHANGE'));
  return true;
end
$$;

-- Work under a permit for cold work goes on only while that does, and its crew has to know of the same danger. Whoever answers
-- for several such works hears of them together.
create function private.suspend_under(
  p_permit uuid, p_reason text, p_actor uuid, p_told uuid[] default '{}', p_trigger text default null
) returns void
language sql security definer set search_path = public, pg_temp as $$
  with stopped as materialized (
    select child.id, reason, private.suspend_permit(
      child.id, coalesce(p_trigger, 'CHANGED_CONDITIONS'), reason, p_actor, array(select private.people_of_crew(child.id))
    ) as is_stopped
    from safety_permits parent join safety_permits child on child.parent_permit_id = parent.id
    cross join lateral (select concat_ws(' · ', parent.permit_number, p_reason) as reason) why
    where parent.id = p_permit and private.is_live(child.status)
  )
  select private.tell_crews(
    array_agg(id), jsonb_build_object('reason', reason), p_told, 'CRITICAL',
    case p_trigger when 'ISOLATION_UNCERTAINTY' then 'PERMIT_ISOLATION_LOST' else 'PERMIT_SUSPENDED' end
  )
  from stopped where is_stopped group by reason
$$;

-- Stops several for the same reason. Those for cold work come first, and take along what goes on under them.
create function private.suspend_permits(p_permits uuid[], p_trigger text, p_reason text, p_actor uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.hold_permits(p_permits);
  select private.suspend_permit(id, p_trigger, p_reason, p_actor)
  from safety_permits where id = any (p_permits) order by parent_permit_id nulls first, id;
$$;

-- Stops work because a person says so, whichever shift is at it when this arrives. Where none is, the next one to begin stands still
-- until an officer lets it go on, or whoever is still to approve it reads why. Whoever may still be there, or under it, hears of
-- that, also where it stands still already for another reason.
create function private.stop_work(p_permit uuid, p_trigger text, p_reason text, p_actor uuid, p_told uuid[] default '{}')
returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_reason text := coalesce(p_reason, p_trigger);
  v_shifts uuid[] := array(
    select id from safety_permits
    where id in (select private.origins_of(p_permit) union select private.renewals_of(p_permit)) order by created_at
  );
  v_shift uuid;
  v_idle uuid[];
  -- Those who wait, or have not left in time.
  v_there uuid[] := array(
    select id from private.hold_permits(v_shifts) permit
    where status = 'EXPIRED' or status = 'SUSPENDED' and not private.has_reason(suspended_reason, v_reason)
  );
begin
  foreach v_shift in array v_shifts loop
    -- One at most is at work.
    exit when private.suspend_permit(v_shift, p_trigger, p_reason, p_actor, p_told);
  end loop;
  v_idle := array(
    select id from safety_permits permit
    where id = any (v_shifts) and (
      status = 'EXPIRED' and private.holds_area(permit) or private.is_live(status) and not exists (
        select from safety_permits shift where shift.id = any (v_shifts) and private.holds_area(shift)
      )
    )
  );
  insert into safety_permit_transitions (permit_id, from_status, to_status, trigger, reason, actor_id)
  select id, status, 'SUSPENDED', p_trigger, p_reason, p_actor from safety_permits where id = any (v_idle);
  update safety_permits set suspended_reason = left(concat_ws(' · ', suspended_reason, v_reason), 20000)
  where id = any (v_idle) and not private.has_reason(suspended_reason, v_reason);
  perform private.suspend_under(id, v_reason, p_actor) from unnest(v_idle) id;
  perform private.tell_crews(v_idle || v_there, jsonb_build_object('reason', v_reason), p_told, 'CRITICAL', 'PERMIT_SUSPENDED');
  perform private.tell_of_lock_points(v_shifts, v_reason, p_actor);
end
$$;

-- When the gate has stopped work, and not a person.
create table private.blocked_stops (
  permit_id uuid not null references safety_permits on delete cascade,
  at timestamptz not null,
  primary key (permit_id, at)
);
create index on private.blocked_stops (at);
alter table private.blocked_stops enable row level security;

-- How people stopped the work of a permit, where no officer has approved it or let it go on since. What the clock or the gate
-- stopped, there or above it, the gate judges anew.
create function private.stops_by_people(p_permit safety_permits) returns setof safety_permit_transitions
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select * from safety_permit_transitions step
  where permit_id = p_permit.id and to_status = 'SUSPENDED' and actor_id is not null and id > all (
    select id from safety_permit_transitions
    where permit_id = p_permit.id and (to_status = 'RESUMED' or from_status = 'UNDER_REVIEW' and to_status = 'APPROVED')
  ) and not exists (
    select from private.blocked_stops stop
    where stop.at = step.at
      and (stop.permit_id = p_permit.id or stop.permit_id in (select private.origins_of(p_permit.parent_permit_id)))
  );
end
$$;

-- The last of these stops.
create function private.stop_by_person(p_permit safety_permits) returns setof safety_permit_transitions
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query select * from private.stops_by_people(p_permit) order by id desc limit 1;
end
$$;

-- Stops the working ones among these permits for whatever the gate now has against them that can change during work. A reason
-- begins with the code of what is wrong, once for all whom it names.
create function private.stop_blocked(p_organization uuid, p_permits uuid[]) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_stop record;
begin
  for v_stop in
    with live as materialized (
      -- Also those that somebody lets start at this moment.
      select array_agg(id) as ids from safety_permits where id = any (p_permits) and private.is_live(status) having count(*) > 0
    ), found as materialized (
      select
        permit_id, stops, case when code ~ 'CONTRACTOR' then 'CONTRACTOR_NOT_ACTIVE' else code end as code,
        -- A contractor once, not with each of its workers. A gas test, for instance, has no name.
        coalesce(blocker ->> 'contractor', blocker ->> 'name', case code when 'SIMOPS_BLOCK' then (
          select string_agg((near.other).permit_number, '، ' order by (near.other).permit_number)
          from private.permit_overlaps(p_organization, array[gate.permit_id]) near where near.verdict = 'BLOCK'
        ) end) as name,
        -- Whoever reads it finds it in their own language.
        nullif(concat_ws(
          ' · ', blocker ->> 'requirementEn', nullif(blocker ->> 'requirementAr', blocker ->> 'requirementEn')
        ), '') as requirement
      from live cross join lateral private.permit_blockers(p_organization, ids) gate
      where stops is not null
    ), held as materialized (
      -- What is over ends before it is stopped.
      select *, private.let_time_act(id) from private.hold_permits(array(select permit_id from found))
    ), working as materialized (
      select id, parent_permit_id, stops, code, name, requirement
      from held join found on permit_id = id where private.is_working(status)
    ), wrong as (
      select
        id, parent_permit_id, min(stops) as stops, concat_ws(' · ', code, string_agg(distinct name, ', '), requirement) as reason
      from working
      -- The permit for cold work above it stops this one, too, and says why.
      where not exists (
        select from working above
        where above.id = working.parent_permit_id
          and (above.code, above.name, above.requirement) is not distinct from (working.code, working.name, working.requirement)
      )
      group by id, parent_permit_id, code, requirement
    )
    select id, min(stops) as stops, string_agg(reason, ' · ' order by reason) as reason
    from wrong group by id, parent_permit_id order by parent_permit_id nulls first, id
  loop
    if private.suspend_permit(v_stop.id, v_stop.stops, v_stop.reason, (private.find_member()).id) then
      insert into private.blocked_stops (permit_id, at) values (v_stop.id, now()) on conflict do nothing;
    end if;
  end loop;
end
$$;

-- Stops work whose accepted risk or gas test no longer counts.
create function private.stop_permits_in_time(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.stop_blocked(p_organization, array(
    select permit_id from safety_risk_acceptances
    where organization_id = p_organization and status = 'APPROVED' and expires_at between now() - interval '1 day' and now()
    union all
    select id from safety_permits permit
    where organization_id = p_organization and permit_type = 'CONFINED_SPACE' and private.is_working(status) and not exists (
      select from safety_permit_gas_tests test
      where test.permit_id = permit.id and result <> 'RECORDED' and private.gas_test_counts(permit.id, tested_at)
    )
  ))
$$;

-- The machine is repaired, for instance, or the worker has a valid certificate again: whoever may let the work go on has to
-- hear of it. Where a person stopped it, that person's reason counts, which no gate can judge.
create function private.remind_of_resuming(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  with stopped as materialized (
    select permit.id, at, private.officer_of_stopped(permit) as officer
    from safety_permits permit
    -- Work under a permit for cold work was stopped with it.
    join private.blocked_stops stop on stop.permit_id in (permit.id, parent_permit_id) and at = (
      select max(step.at) from safety_permit_transitions step
      where step.permit_id = permit.id and private.is_working(from_status)
    )
    where organization_id = p_organization and status = 'SUSPENDED'
  )
  select private.remind(
    private.who_acts(p_organization, officer, private.permit_roles()), 'PERMIT_ACTION_REQUIRED', 'PERMIT', id, at,
    '{"requiredAction": "RESUME"}'
  )
  from stopped where id not in (
    select permit_id from private.permit_blockers(p_organization, array(select id from stopped)) where step <= 4
  )
$$;

-- Called in the transaction in which somebody's credentials change.
create function private.recheck_permits_of_worker(p_worker uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.stop_blocked(organization_id, array(
    select permit_id from safety_permit_workers where worker_id = p_worker
  ))
  from safety_workers where id = p_worker
$$;

-- Called in the transaction in which a contractor's status, documents or prequalification change.
create function private.recheck_permits_of_contractor(p_contractor uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.stop_blocked(organization_id, array(
    select id from safety_permits where contractor_id = p_contractor
    union
    select permit_id from safety_permit_workers join safety_workers on id = worker_id where contractor_id = p_contractor
    union
    select permit_id from safety_permit_assets join safety_equipment on id = equipment_id where contractor_id = p_contractor
  ))
  from contractors where id = p_contractor
$$;

-- Workers may leave, come to a contractor who may not work, or take up a job that asks for more. Hundreds do at once where their
-- company is registered after them.
create function private.workers_changed() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.stop_blocked(organization_id, array_agg(distinct permit_id))
  from (
    select organization_id, id, status, contractor_id, job_title from worker
    except
    select organization_id, id, status, contractor_id, job_title from before
  ) changed join safety_permit_workers on worker_id = id
  group by organization_id;
  return null;
end
$$;
create trigger recheck_permits after update on safety_workers referencing old table as before new table as worker
  for each statement execute function private.workers_changed();

-- Whatever decides about a machine also decides about the work that needs it.
create function private.asset_changed() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.stop_blocked(new.organization_id, array(
    select permit_id from safety_permit_assets where equipment_id = (to_jsonb(new) ->> tg_argv[0])::uuid
  ));
  return null;
end
$$;
create trigger recheck_permits after update on safety_equipment
  for each row execute function private.asset_changed('id');
create trigger recheck_permits after insert or update on safety_findings
  for each row execute function private.asset_changed('equipment_id');
create trigger recheck_permits after insert on safety_equipment_inspections
  for each row execute function private.asset_changed('equipment_id');
create trigger recheck_permits after insert on safety_asset_calibrations
  for each row execute function private.asset_changed('equipment_id');
create trigger recheck_permits after insert or update on safety_equipment_certificates
  for each row execute function private.asset_changed('equipment_id');

-- Nobody goes on by a plan of the work that its approver has sent back, or that was deleted. While somebody decides on one
-- that its author has approved, or writes its next version, the work goes on.
create function private.plan_withdrawn() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.suspend_permits(array(
    select id from safety_permits
    where organization_id = new.organization_id and private.is_live(status) and (
      new.id in (method_statement_id, risk_assessment_id)
      or risk_assessment_id in (select id from safety_risk_assessments where method_statement_id = new.id)
    )
  ), 'CHANGED_CONDITIONS', tg_argv[0] || ' · ' || new.title, (private.find_member()).id);
  return null;
end
$$;
create trigger stop_work after update of status, deleted_at on safety_method_statements for each row
  when (new.deleted_at is not null or old.status = 'UNDER_REVIEW' and new.status <> 'APPROVED')
  execute function private.plan_withdrawn('MS_NOT_APPROVED');
create trigger stop_work after update of status, deleted_at on safety_risk_assessments for each row
  when (new.deleted_at is not null or old.status = 'UNDER_REVIEW' and new.status <> 'APPROVED')
  execute function private.plan_withdrawn('RA_NOT_APPROVED');

-- A newer version stops no work by itself. Whoever answers for work by an earlier one has to hear of it, to go on by the
-- version in force, and so has whoever was given the statement: once, though its author may approve it before somebody else
-- does.
create function private.plan_renewed() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_earlier uuid[] := array(
    select id from safety_method_statements where version < new.version and id in (select private.versions_of_statement(new.id))
  );
begin
  perform private.remind(
    array(select private.people_of_permit(id) except select (private.find_member()).id), 'PERMIT_MOC_WARNING', 'PERMIT', id,
    new.created_at, jsonb_build_object('reason', concat(new.title, ' · v', new.version))
  )
  from safety_permits
  where organization_id = new.organization_id and private.is_open(status) and status <> 'DRAFT' and (
    method_statement_id = any (v_earlier)
    or risk_assessment_id in (select id from safety_risk_assessments where method_statement_id = any (v_earlier))
  );
  perform private.remind(array(
    select user_id from safety_record_shares
    where record_type = 'METHOD_STATEMENT' and record_id = new.id and user_id is distinct from (private.find_member()).id
  ), 'RECORD_SHARED', 'METHOD_STATEMENT', new.id, new.created_at);
  return null;
end
$$;
create trigger tell_of_renewal after update of status on safety_method_statements for each row
  when (new.previous_version_id is not null and new.status = 'APPROVED' and old.status <> 'APPROVED')
  execute function private.plan_renewed();

-- Papers end with a day. Of a change request that nobody has named, the requester is reminded every day.
create function private.daily_work_of_permits(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.stop_blocked(p_organization, array(
    select id from safety_permits where organization_id = p_organization and private.is_live(status)
  ));
  select private.remind(
    private.who_acts(p_organization, requested_by, private.permit_roles()), 'PERMIT_MOC_NEEDED', 'PERMIT', permit.id,
    (select private.today(p_organization))
  )
  from safety_permits permit
  where organization_id = p_organization and private.is_live(status) and status <> 'DRAFT' and exists (
    select from safety_permit_checks
    where permit_id = permit.id and requires_link = 'MOC' and answer = 'YES' and linked_id is null
  );
$$;
