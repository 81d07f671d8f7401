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
  -- Nobody starts work meanwhile: a crew whose time is over may have opened what another one's locks keep shut. Whoever waits for this
  -- must not hold a permit yet.
  perform pg_advisory_xact_lock(hashtextextended('ready ' || p_organization, 0));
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
