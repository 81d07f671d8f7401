-- What time does to permits. It counts as done from its moment on, however late somebody looks.

-- What time does next to a permit, and when; nothing where it waits for nobody.
create function private.next_turn(p_permit safety_permits, out at timestamptz, out turn text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  select due.at, due.turn into at, turn
  from (
    select 1 as rank, 'EXPIRED' as turn, least(p_permit.valid_to, p_permit.max_active_until) as at
    where private.is_open(p_permit.status) and p_permit.status <> 'DRAFT'
    union all
    select 2, 'NOT_TAKEN_OVER', p_permit.grace_ends_at where p_permit.status = 'HANDOVER_REQUIRED'
    union all
    -- Where the work stood still then, or another responsibility was handed over, from the moment that it goes on.
    select 3, 'WINDOW_ENDED', greatest(window_end, (
      select max(step.at) from safety_permit_transitions step where step.permit_id = p_permit.id
    ))
    from safety_permit_responsibilities
    where permit_id = p_permit.id and window_end is not null and private.is_working(p_permit.status)
      and p_permit.status <> 'HANDOVER_REQUIRED'
  ) due
  where due.at is not null
  order by due.at, rank
  limit 1;
end
$$;

-- Ends a permit without anybody's signature.
create function private.end_permit(p_permit uuid, p_reason text, p_at timestamptz) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.settle_stage(p_permit, 'CANCELLED', null);
  perform private.move_permit(p_permit, 'EXPIRED', null, null, p_reason, p_at);
  update safety_permits set
    closure_reason = case p_reason when 'HANDOVER_NOT_ACCEPTED' then p_reason end,
    handover_role = null, grace_ends_at = null,
    -- Where no work began, there is no area to hand back.
    handed_back_at = case when effective_start is null then p_at end
  where id = p_permit;
  -- What is under it may be over as well. Only the rest is stopped.
  perform private.hold_permits(array[p_permit]);
  perform private.let_time_act(id) from safety_permits where parent_permit_id = p_permit and private.is_live(status);
  perform private.suspend_under(p_permit, p_reason, null);
end
$$;

-- Does to a permit, in its order, whatever time has done to it, and tells people how it stands now.
create function private.let_time_act(p_permit uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
  v_before text;
  v_at timestamptz;
  v_turn text;
begin
  loop
    select * into v_permit from safety_permits where id = p_permit for no key update;
    v_before := coalesce(v_before, v_permit.status);
    select at, turn into v_at, v_turn from private.next_turn(v_permit);
    exit when v_turn is null or v_at > now();
    case v_turn
      when 'EXPIRED' then perform private.end_permit(
        p_permit, case when v_permit.valid_to <= v_at then 'VALIDITY_ENDED' else 'MAX_DURATION_REACHED' end, v_at
      );
      when 'NOT_TAKEN_OVER' then perform private.end_permit(p_permit, 'HANDOVER_NOT_ACCEPTED', v_at);
      when 'WINDOW_ENDED' then
        perform private.ask_for_handover(v_permit, (
          select role from safety_permit_responsibilities where permit_id = p_permit order by window_end limit 1
        ), null, null, v_at);
    end case;
  end loop;
  if v_permit.status <> v_before then
    perform private.tell_of_permit(p_permit, case v_permit.status
      when 'HANDOVER_REQUIRED' then 'PERMIT_HANDOVER'
      else 'PERMIT_EXPIRED'
    end, (
      select trigger from safety_permit_transitions where permit_id = p_permit order by id desc limit 1
    ), null, case
      -- Their work has to stop.
      when private.is_working(v_before) and not private.is_working(v_permit.status) then 'CRITICAL'
      else 'NORMAL'
    end, case when v_permit.effective_start is null then 'REQUESTER' end);
  end if;
end
$$;

-- When the gate has stopped work, and not a person.
create table private.blocked_stops (
  permit_id uuid not null references safety_permits on delete cascade,
  at timestamptz not null,
  primary key (permit_id, at)
);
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
language sql security definer set search_path = public, pg_temp as $$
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
  insert into private.blocked_stops (permit_id, at)
  select id, now() from (
    select id, private.suspend_permit(
      id, min(stops), string_agg(reason, ' · ' order by reason), (private.find_member()).id
    ) as is_stopped
    from wrong group by id, parent_permit_id order by parent_permit_id nulls first, id
  ) suspended where is_stopped
  on conflict do nothing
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

-- When a lone worker was last heard of, and how often that has to be: every half hour where nothing is stated, and once a day
-- at least. Where a stop or time ends their work, they are awaited until somebody hears of them once more or hands the area back.
-- Others already see to somebody who called for help, unless that was long before.
create view private.lone_workers with (security_invoker = true) as
  select permit_id, organization_id, heard_at, every
  from (
    select
      permit.id as permit_id, organization_id, status, greatest(
        effective_start,
        (select max(at) from safety_permit_checkins checkin where checkin.permit_id = permit.id),
        (select max(at) from safety_permit_transitions step where step.permit_id = permit.id and to_status = 'RESUMED')
      ) as heard_at,
      least(greatest(coalesce(nullif(private.measure(details, 'checkInIntervalMinutes'), 0), 30), 1), 1440)
        * interval '1 minute' as every
    from safety_permits permit
    where permit_type = 'LONE_WORK' and private.holds_area(permit)
  ) alone
  where private.is_working(status) or heard_at + case when exists (
    select from safety_permit_checkins checkin
    where checkin.permit_id = alone.permit_id and at = heard_at and checkin.status = 'HELP'
  ) then every + interval '5 minutes' else '0' end < (
    select at from safety_permit_transitions step
    where step.permit_id = alone.permit_id and private.is_working(from_status) order by id desc limit 1
  );

-- Since when each is missed: a few minutes late is not yet an accident. The first four check-ins that they miss count.
create view private.missed_workers with (security_invoker = true) as
  select
    permit_id, organization_id,
    heard_at + every * least(floor(extract(epoch from late_at - heard_at) / extract(epoch from every)), 4) as due
  from private.lone_workers cross join lateral (select now() - interval '5 minutes' as late_at) moment
  where heard_at + every <= late_at;

-- What the list says of somebody who works alone: 'HELP' from their call until they are well or the alarm is closed, and
-- 'MISSED' when they are late.
create function private.danger_alone(p_permit uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return case
    when (
      select checkin.status = 'HELP' and report.status is distinct from 'RESOLVED'
      from safety_permit_checkins checkin left join safety_emergency_reports report on report.id = emergency_id
      where permit_id = p_permit order by checkin.id desc limit 1
    ) then 'HELP'
    when exists (select from private.missed_workers where permit_id = p_permit) then 'MISSED'
  end;
end
$$;

create function private.end_permits_in_time(p_organization uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
begin
  for v_permit in
    select * from safety_permits where organization_id = p_organization and private.is_live(status)
    -- In the order in which others hold them.
    order by parent_permit_id is not null, created_at, id
  loop
    -- Whatever is wrong with one, the others end in time.
    begin
      if (private.next_turn(v_permit)).at <= now() then
        perform private.let_time_act(v_permit.id);
      end if;
    exception when others then
      raise warning 'permit % failed: %', v_permit.id, sqlerrm;
    end;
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

-- Whether an owner or admin looks at a permit before it is ready: since its approval a change has asked for that, or somebody has
-- called one of its critical controls not applicable.
create function private.awaits_look(p_permit safety_permits) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return exists (
    select from safety_permit_transitions where permit_id = p_permit.id and to_status = 'APPROVED' and at > p_permit.approved_at
  ) or exists (
    select from private.control_states_of_permits(p_permit.organization_id, array[p_permit.id]) control
    join safety_control_verifications called on called.control_id = control.control_id
      and called.permit_id is not distinct from case scope when 'PERMIT' then p_permit.id end
    where state = 'NOT_APPLICABLE' and result = 'NOT_APPLICABLE' and verified_at > p_permit.approved_at
  );
end
$$;

-- Its gas test, for instance, is there now: the work may begin. Of two that may not meet, the one that was approved first is ready.
create function private.ready_permits_in_time(p_organization uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
begin
  -- Whoever makes one ready at this moment holds this, and what somebody changes now waits for the next minute.
  if not pg_try_advisory_xact_lock(hashtextextended('ready ' || p_organization, 0)) then
    return;
  end if;
  for v_permit in
    select * from safety_permits
    where organization_id = p_organization and status = 'APPROVED' and id not in (
      select permit_id from private.permit_blockers(p_organization, array(
        select id from safety_permits where organization_id = p_organization and status = 'APPROVED'
      )) where step <= 3
    )
    order by approved_at
    for no key update skip locked
  loop
    if private.awaits_look(v_permit) then
      perform private.remind(
        private.people_with_role(p_organization, '{owner, admin}'), 'PERMIT_ACTION_REQUIRED', 'PERMIT', v_permit.id,
        v_permit.approved_at, '{"requiredAction": "PRESTART"}'
      );
    -- The one before may stand in its way now.
    elsif not exists (select from private.permit_blockers(p_organization, array[v_permit.id]) where step <= 3) then
      perform private.make_ready(v_permit, null, null);
    end if;
  end loop;
end
$$;

create function private.remind_of_windows(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.remind(
    private.who_acts(p_organization, user_id, private.permit_roles()), 'PERMIT_WINDOW_ENDING', 'PERMIT', permit_id, ends_at,
    p_part => user_id
  )
  from safety_permit_responsibilities
  join safety_permits permit on permit.id = permit_id
  join private.permit_policies(p_organization) policy on policy.permit_type = permit.permit_type
  cross join lateral (select least(window_end, max_active_until) as ends_at) ends
  where permit.organization_id = p_organization and private.is_working(status)
    and ends_at between now() and now() + reminder_minutes * interval '1 minute'
$$;

-- Where people are looked for who work under a permit.
create function private.whereabouts(p_permit safety_permits) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce(private.typed(p_permit.area), concat_ws(
    ' · ', (select name from safety_projects where id = p_permit.project_id), p_permit.description
  ))
$$;

-- By itself: whatever keeps the other work of permits from being done, a lone worker is missed in time. Phones may be dark, so
-- each missed check-in is mailed, too.
create function private.timed_work_of_lone_workers(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  with missed as materialized (
    select
      permit_id, due, concat_ws(' · ', permit_number, private.whereabouts(permit)) as whereabouts, array(
        select private.people_of_permit(permit_id)
        union
        select unnest(private.people_with_role(p_organization, '{owner, admin, supervisor}'))
      ) as people
    from private.missed_workers missed join safety_permits permit on permit.id = permit_id
    -- An alarm that is a day late calls people to where nobody lies any more.
    where missed.organization_id = p_organization and due > now() - interval '1 day'
  ), told as materialized (
    select
      *, private.settle_notices('LONE_WORKER_MISSED_CHECKIN', permit_id, due + interval '5 minutes'), private.remind(
        people, 'LONE_WORKER_MISSED_CHECKIN', 'PERMIT', permit_id, due, jsonb_build_object('subject', whereabouts)
      ) as is_new
    from missed
  )
  select private.mail_later(
    people, 'Lone worker missed a check-in - عامل منفرد لم يؤكد أنه بخير', whereabouts, '/permits?focus=' || permit_id
  )
  from told where is_new
$$;

-- What is over needs nothing else, so it ends first. Whatever fails, the others do their work: answers what failed.
create function private.timed_work_of_permits(p_organization uuid) returns text
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_work text;
  v_failures text;
begin
  foreach v_work in array '{
    end_permits_in_time, tell_of_open_handovers, stop_permits_in_time, ready_permits_in_time, remind_of_windows, remind_of_resuming
  }'::text[] loop
    begin
      execute format('select private.%I($1)', v_work) using p_organization;
    exception when others then
      v_failures := concat_ws(', ', v_failures, v_work || ': ' || sqlerrm);
    end;
  end loop;
  return v_failures;
end
$$;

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
