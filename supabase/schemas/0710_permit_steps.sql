-- How a permit goes from one step to the next, and who may take each.

-- Brings a permit to a status, and notes it in its history. What time did counts from its moment on.
create function private.move_permit(
  p_permit uuid, p_status text, p_reason text, p_actor uuid, p_trigger text default null, p_at timestamptz default now()
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_before text;
  v_has_begun boolean;
begin
  select status, effective_start is not null into v_before, v_has_begun from safety_permits where id = p_permit for no key update;
  update safety_permits set status = p_status where id = p_permit;
  insert into safety_permit_transitions (permit_id, at, from_status, to_status, trigger, reason, actor_id)
  values (p_permit, p_at, v_before, p_status, p_trigger, p_reason, p_actor);
  perform private.log_event('PERMIT', p_permit, 'STATUS_CHANGED', p_status, p_reason);
  -- What was said of the step before is no longer true. A stop stays until somebody has read it.
  perform private.settle_notices(
    'PERMIT_(ACTION_REQUIRED|APPROVED|RETURNED|REJECTED|HANDOVER|WINDOW_ENDING|RESUMED)', p_permit
  );
  -- Urgent notices stand first. One that also names work under this permit stays so: that may still stand still.
  if p_status in ('RESUMED', 'HANDED_BACK') then
    update notifications set priority = 'NORMAL'
    where related_entity_id = p_permit and read_at is null
      and type in ('PERMIT_SUSPENDED', 'PERMIT_MATERIAL_CHANGE', 'PERMIT_ISOLATION_LOST', 'PERMIT_EXPIRED')
      and data ->> 'subject' = (select permit_number from safety_permits where id = p_permit);
  end if;
  -- Unless another crew is at work under an isolation, whoever leaves may have opened it, also without a word: the next one proves
  -- it dead anew. Whoever reports it lost at this moment holds it, and waits for this permit.
  if v_has_begun and p_status in ('HANDED_BACK', 'EXTENDED', 'EXPIRED') then
    update safety_isolation_plans set status = 'APPLIED' where id in (
      select id from safety_isolation_plans plan
      where status = 'VERIFIED' and id in (select plan_id from safety_permit_isolations where permit_id = p_permit)
        and not exists (
          select from safety_permit_isolations join safety_permits other on other.id = permit_id
          where plan_id = plan.id and private.is_working(other.status)
            -- The permit for cold work to which this work belongs, by whichever shift, is no other crew, nor is one that stops because
            -- the time of this permit is over.
            and (other.id in (
              select private.renewals_of(parent_permit_id) from safety_permits where id = p_permit
            ) or p_status = 'EXPIRED' and other.parent_permit_id = p_permit) is not true
        )
      for no key update skip locked
    );
  end if;
end
$$;

-- The work is no longer what people signed, read and accepted.
create function private.raise_revision(p_permit uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  update safety_permits set revision = revision + 1 where id = p_permit;
  delete from safety_simops_acceptances where p_permit in (permit_id, other_id);
$$;

-- Gives the open step to somebody, and tells them, or those who may give it to another one.
create function private.open_stage(p_permit uuid, p_stage text, p_assignee uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_permits set current_stage = p_stage, current_assignee = p_assignee where id = p_permit;
  insert into safety_permit_route (permit_id, revision, stage, assignee_id)
  select id, revision, p_stage, p_assignee from safety_permits where id = p_permit;
  perform private.notify_of_record(
    person, 'PERMIT_ACTION_REQUIRED', 'PERMIT', p_permit, jsonb_build_object('requiredAction', p_stage)
  )
  from safety_permits, unnest(private.who_acts(organization_id, p_assignee, private.permit_roles())) person where id = p_permit;
end
$$;

create function private.settle_stage(p_permit uuid, p_decision text, p_note text) returns void
language sql security definer set search_path = public, pg_temp as $$
  update safety_permit_route set decision = p_decision, decided_at = now(), note = p_note
  where permit_id = p_permit and decision is null;
  update safety_permits set current_stage = null, current_assignee = null where id = p_permit;
  select private.settle_notices('PERMIT_ACTION_REQUIRED', p_permit);
$$;

create function private.take_responsibility(p_permit uuid, p_role text, p_user uuid, p_until timestamptz) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if p_until <= now() then
    raise exception 'THE RESPONSIBILITY WINDOW MUST END IN THE FUTURE';
  elsif p_until <= (select valid_from from safety_permits where id = p_permit) then
    -- The work would have to be handed over as soon as it begins.
    raise exception 'YOUR RESPONSIBILITY WOULD END BEFORE THE WORK BEGINS; ENTER A LATER TIME OR NONE';
  end if;
  insert into safety_permit_responsibilities (permit_id, role, user_id, window_end) values (p_permit, p_role, p_user, p_until)
  on conflict (permit_id, role) do update
  set user_id = excluded.user_id, window_end = excluded.window_end, nominee_id = null;
end
$$;

-- The steps that a permit has as it stands, the next one first.
create function private.steps_of(p_permit safety_permits) returns text[]
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  return case
    when p_permit.status = 'DRAFT' then '{SUBMIT, SCOPE, CANCEL}'
    when p_permit.status = 'REJECTED' then '{REVISE}'
    when p_permit.status in ('SUBMITTED', 'UNDER_REVIEW') then array[
      case p_permit.current_stage when 'AREA_REVIEW' then 'AREA_SIGN' when 'CSO_REVIEW' then 'CSO_SIGN' else 'APPROVE' end,
      'RETURN', 'REJECT', 'REASSIGN', 'SCOPE', 'CANCEL'
    ]
    when p_permit.status = 'APPROVED' then '{PRESTART, SCOPE, CANCEL}'
    when p_permit.status = 'READY' then '{START, SCOPE, CANCEL}'
    when p_permit.status = 'HANDOVER_REQUIRED' then '{ACCEPT_HANDOVER, SUSPEND, MATERIAL_CHANGE, HAND_BACK}'
    when private.is_working(p_permit.status) then '{SUSPEND, MATERIAL_CHANGE, REQUEST_HANDOVER, RENEW, HAND_BACK}'
    when p_permit.status = 'SUSPENDED' then '{RESUME, SCOPE, HAND_BACK}'
    when p_permit.status = 'EXPIRED' then '{RENEW, HAND_BACK}'
    when p_permit.status = 'HANDED_BACK' then '{CLOSE, REASSIGN}'
    else '{}'
  end;
end
$$;

-- The responsibilities that somebody may hand over.
create function private.handover_roles(me private.member, p_permit uuid) returns text[]
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return array(
    select role from safety_permit_responsibilities
    where permit_id = p_permit and (user_id = me.id or me.role in ('owner', 'admin'))
    order by array_position('{PERMIT_HOLDER, AREA_OWNER, CSO, SAFETY_OFFICER}', role)
  );
end
$$;

-- Why a step is not even offered to somebody: it is another person's, or the permit will never have it. Lists ask this of each step
-- of each permit: what needs a query stands in a branch of its own.
create function private.reason_to_hide(me private.member, p_permit safety_permits, p_step text) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_runs_it boolean := me.role in ('owner', 'admin');
begin
  if p_step in ('SUBMIT', 'REVISE') and p_permit.requested_by <> me.id then
    return 'ONLY THE REQUESTER MAY SUBMIT THIS PERMIT';
  elsif p_step in ('AREA_SIGN', 'CSO_SIGN', 'APPROVE', 'RETURN', 'REJECT', 'CLOSE')
    and p_permit.current_assignee is distinct from me.id then
    return 'THIS STEP IS NOT YOURS';
  elsif p_step = 'REASSIGN' and not v_runs_it then
    return 'ONLY THE OWNER OR AN ADMIN MAY HAND A STEP TO SOMEONE ELSE';
  elsif p_step = 'PRESTART' and not v_runs_it then
    return 'ONLY THE OWNER OR AN ADMIN MAY MAKE A PERMIT READY';
  elsif p_step = 'CANCEL' and not v_runs_it and p_permit.requested_by <> me.id then
    return 'ONLY THE REQUESTER, THE OWNER OR AN ADMIN MAY CANCEL THIS PERMIT';
  elsif p_step = 'REQUEST_HANDOVER' and private.handover_roles(me, p_permit.id) = '{}' then
    return 'ONLY THE PERSON RESPONSIBLE, THE OWNER OR AN ADMIN MAY START A HANDOVER';
  elsif p_step = 'RENEW' and (private.permit_policy(me.organization_id, p_permit.permit_type)).closes_daily then
    return 'THIS PERMIT TYPE CLOSES AT THE END OF EACH DAY; A NEW PERMIT IS REQUIRED';
  elsif p_step = 'RENEW' then
    return (
      select 'THIS PERMIT HAS ALREADY BEEN RENEWED' from safety_permits
      where renewed_from_id = p_permit.id and status not in ('CANCELLED', 'REJECTED') limit 1
    );
  end if;
  return null;
end
$$;

-- Why somebody may not take over the responsibility that is being handed over.
create function private.refusal_of_handover(me private.member, p_permit safety_permits) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_held safety_permit_responsibilities;
begin
  select * into v_held from safety_permit_responsibilities where permit_id = p_permit.id and role = p_permit.handover_role;
  return case
    -- Whoever has the role may stay. Whoever it was offered to may have left since, or have another job.
    when me.id not in (v_held.user_id, v_held.nominee_id)
      and private.reason_against(v_held.nominee_id, p_permit.handover_role, p_permit) is null
      then 'THIS HANDOVER WAS OFFERED TO SOMEONE ELSE'
    when v_held.user_id = me.id and me.id <> (
      -- Whoever asked for the handover. Nobody did where time ended the responsibility.
      select actor_id from safety_permit_transitions where permit_id = p_permit.id order by id desc limit 1
    ) then 'THE INCOMING PERSON MUST BE SOMEONE ELSE'
    else private.refusal_of_candidate(me.id, p_permit.handover_role, p_permit)
  end;
end
$$;

-- Why somebody may not take a step of a permit now, whatever they enter; null where they may. What stands in the permit's own
-- way are its blockers.
create function private.refusal_of_step(me private.member, p_permit safety_permits, p_step text) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_refusal text;
  v_officer uuid;
  -- What still goes on under a permit for cold work.
  v_open text;
begin
  if (p_step = any (private.steps_of(p_permit))) is not true then
    return case
      when p_step in ('AREA_SIGN', 'CSO_SIGN', 'APPROVE') and p_permit.status in ('SUBMITTED', 'UNDER_REVIEW')
        then coalesce(private.reason_to_hide(me, p_permit, p_step), 'THIS PERMIT HAS NO OPEN STEP')
      else format('A %s PERMIT CANNOT BE MOVED BY %s', p_permit.status, p_step)
    end;
  elsif p_step in ('SUSPEND', 'MATERIAL_CHANGE', 'SCOPE') then
    return null;
  end if;
  v_refusal := private.reason_to_hide(me, p_permit, p_step);
  if v_refusal is not null then
    return v_refusal;
  end if;
  case
    when p_step in ('AREA_SIGN', 'CSO_SIGN') then
      return private.refusal_of_candidate(me.id, private.role_of_stage(p_permit.current_stage), p_permit);
    when p_step = 'APPROVE' then
      return coalesce(private.refusal_of_candidate(me.id, 'SAFETY_OFFICER', p_permit), (
        select format('A RESPONSIBILITY IN THE CHAIN HAS ALREADY ENDED (%s); RETURN THE PERMIT FOR NEW SIGNATURES', role)
        from safety_permit_responsibilities
        where permit_id = p_permit.id and role <> 'SAFETY_OFFICER' and window_end <= now() limit 1
      ), case
        when 'CONTRACTOR_SAFETY' = any (private.missing_signoffs(p_permit))
          then 'THE CONTRACTOR SAFETY OFFICER HAS NOT SIGNED THIS REVISION'
      end);
    when p_step = 'START' then
      return private.refusal_of_candidate(me.id, 'PERMIT_HOLDER', p_permit);
    when p_step = 'ACCEPT_HANDOVER' then
      return private.refusal_of_handover(me, p_permit);
    when p_step = 'RENEW' then
      return private.refusal_of_renewal(p_permit);
    when p_step = 'RESUME' then
      v_officer := private.officer_of_stopped(p_permit);
      -- Where the officer has left, another one may, and at any time one who is the owner or an admin.
      if me.id <> v_officer and me.role not in ('owner', 'admin')
          and private.reason_against(v_officer, 'SAFETY_OFFICER', p_permit) is null
        or private.refusal_of_candidate(me.id, 'SAFETY_OFFICER', p_permit) is not null then
        return 'ONLY THE OWNER''S SAFETY OFFICER OF THIS PERMIT MAY RESUME IT';
      end if;
    when p_step = 'HAND_BACK' then
      if me.id <> p_permit.requested_by and me.role not in ('owner', 'admin') and not private.may_hand_back(me, p_permit) then
        return 'THIS STEP IS NOT YOURS';
      end if;
      v_open := (
        select string_agg(permit_number, ', ' order by permit_number)
        from safety_permits where parent_permit_id = p_permit.id and private.is_working(status)
      );
    when p_step = 'CLOSE' then
      -- A draft has nothing to close: the gate asks it for another one.
      v_open := (
        select string_agg(permit_number, ', ' order by permit_number)
        from safety_permits where parent_permit_id = p_permit.id and private.is_live(status) and status <> 'DRAFT'
      );
    else null;
  end case;
  return 'CLOSE THE PERMITS UNDER THIS COLD WORK PERMIT FIRST: ' || v_open;
end
$$;

create function private.submit_permit(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_next uuid := (p_payload ->> 'nextUserId')::uuid;
begin
  perform private.require_candidate(v_next, 'AREA_OWNER', p_permit);
  perform private.require_clear(p_permit, 1, 'THE PERMIT IS NOT COMPLETE');
  -- Whoever answered for an earlier round does so no longer.
  delete from safety_permit_responsibilities where permit_id = p_permit.id;
  perform private.sign_permit(me, p_permit.id, 'EXECUTOR', 'APPROVAL', p_payload);
  perform private.move_permit(p_permit.id, 'SUBMITTED', null, me.id);
  perform private.open_stage(p_permit.id, 'AREA_REVIEW', v_next);
end
$$;

-- The area owner, the contractor's safety officer and the owner's safety officer sign one after the other. The last
-- signature approves.
create function private.sign_stage(me private.member, p_permit safety_permits, p_action text, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_role text := private.role_of_stage(p_permit.current_stage);
  v_next uuid := (p_payload ->> 'nextUserId')::uuid;
  v_next_stage text := case
    when p_permit.current_stage = 'AREA_REVIEW' and private.needs_cso(p_permit) then 'CSO_REVIEW'
    when p_permit.current_stage <> 'SAFETY_APPROVAL' then 'SAFETY_APPROVAL'
  end;
  v_note text := private.typed(p_payload ->> 'reason');
begin
  if v_next_stage is not null then
    if v_next = me.id then
      raise exception 'THE SAME PERSON CANNOT TAKE TWO ROLES ON ONE PERMIT';
    end if;
    perform private.require_candidate(v_next, private.role_of_stage(v_next_stage), p_permit);
  else
    perform private.require_clear(p_permit, 2, 'THE PERMIT CANNOT BE APPROVED');
  end if;
  -- The note belongs to what is signed.
  perform private.settle_stage(p_permit.id, case p_action when 'APPROVE' then 'APPROVED' else 'SIGNED' end, v_note);
  perform private.sign_permit(me, p_permit.id, private.signoff_of_role(v_role), 'APPROVAL', p_payload);
  perform private.take_responsibility(p_permit.id, v_role, me.id, (p_payload ->> 'responsibleUntil')::timestamptz);
  if v_next_stage is not null then
    perform private.move_permit(p_permit.id, 'UNDER_REVIEW', v_note, me.id);
    perform private.open_stage(p_permit.id, v_next_stage, v_next);
    return;
  end if;
  update safety_permits set
    approved_by = me.id, approved_at = now(), approved_hash = private.permit_fingerprint(p_permit), issued_by = me.id,
    issued_at = now(), suspended_reason = null
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'APPROVED', v_note, me.id);
  if not exists (select from private.permit_blockers(me.organization_id, array[p_permit.id]) where step <= 3) then
    perform private.make_ready(p_permit, null, v_note);
  else
    -- Nobody may take it for ready while its gas test, for instance, is missing.
    perform private.notify_of_record(
      p_permit.requested_by, 'PERMIT_ACTION_REQUIRED', 'PERMIT', p_permit.id, jsonb_build_object('requiredAction', 'PRESTART')
    );
  end if;
  perform private.tell_of_neighbours(p_permit);
end
$$;

-- Lets the work of a permit begin, and tells whoever asked for it. Approved work that may not meet it waits from now on: those who
-- may accept that risk hear of it.
create function private.make_ready(p_permit safety_permits, p_actor uuid, p_note text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.move_permit(p_permit.id, 'READY', null, p_actor);
  perform private.tell_of_permit(p_permit.id, 'PERMIT_APPROVED', p_note, p_actor, p_role => 'REQUESTER');
  perform private.tell_of_neighbours(waiting)
  from private.permit_overlaps(p_permit.organization_id, array(
    select (near.other).id from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) near
    where conflicts and (near.other).status = 'APPROVED'
  )) blocked
  join safety_permits waiting on waiting.id = blocked.permit_id
  where (blocked.other).id = p_permit.id and verdict = 'BLOCK';
end
$$;

-- Tells those who may accept it that other work goes on where an approved permit is to start.
create function private.tell_of_neighbours(p_permit safety_permits) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify_of_record(person, 'PERMIT_SIMOPS_CONFLICT', 'PERMIT', p_permit.id, jsonb_build_object('reason', numbers))
  from (
    select string_agg((other).permit_number, '، ' order by (other).permit_number) as numbers
    from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) where verdict in ('BLOCK', 'WARNING')
  ) near, unnest(private.people_with_role(p_permit.organization_id, '{owner, admin}')) person
  where numbers is not null
$$;

-- Sends a permit back to whoever asked for it. Its next round is a new revision, which everybody signs again.
create function private.turn_down(me private.member, p_permit safety_permits, p_action text, p_reason text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if p_reason is null then
    raise exception 'A REASON IS REQUIRED';
  end if;
  if p_action = 'RETURN' then
    perform private.settle_stage(p_permit.id, 'RETURNED', p_reason);
    perform private.move_permit(p_permit.id, 'DRAFT', p_reason, me.id);
    perform private.raise_revision(p_permit.id);
    perform private.tell_of_permit(p_permit.id, 'PERMIT_RETURNED', p_reason, me.id);
  else
    perform private.settle_stage(p_permit.id, 'REJECTED', p_reason);
    perform private.move_permit(p_permit.id, 'REJECTED', p_reason, me.id);
    update safety_permits set rejected_reason = p_reason where id = p_permit.id;
    perform private.tell_of_permit(p_permit.id, 'PERMIT_REJECTED', p_reason, me.id);
  end if;
end
$$;

-- When the work of a permit has to end at the latest if it starts as soon as it may.
create function private.latest_end(p_permit safety_permits) returns timestamptz
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return least(p_permit.valid_to, greatest(p_permit.valid_from, now()) + (
    select max_active_hours from private.permit_policies(p_permit.organization_id) where permit_type = p_permit.permit_type
  ) * interval '1 hour');
end
$$;

create function private.start_permit(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_until timestamptz := private.latest_end(p_permit);
begin
  perform private.require_clear(p_permit, 4, 'THE PERMIT CANNOT START');
  -- It belongs to what is signed here.
  update safety_permits set performer_name = coalesce(private.typed(p_payload ->> 'performerName'), performer_name)
  where id = p_permit.id;
  perform private.sign_permit(me, p_permit.id, 'EXECUTOR', 'APPROVAL', p_payload);
  update safety_permits set effective_start = now(), max_active_until = v_until, accepted_by = me.id, accepted_at = now()
  where id = p_permit.id;
  perform private.take_responsibility(
    p_permit.id, 'PERMIT_HOLDER', me.id, least((p_payload ->> 'windowEnd')::timestamptz, v_until)
  );
  perform private.move_permit(p_permit.id, 'ACTIVE', null, me.id);
  -- The next shift's permit takes over from the one before.
  perform private.end_renewed(p_permit.renewed_from_id, p_permit.id);
  -- Whoever approved it did not know of a later stop: only a safety officer lets that work go on.
  perform private.suspend_permit(p_permit.id, trigger, suspended_reason, actor_id)
  from safety_permits earlier cross join lateral private.stop_by_person(earlier)
  where earlier.id in (p_permit.id, p_permit.renewed_from_id) and at > p_permit.approved_at;
end
$$;

-- What goes on under a permit for cold work goes on under its renewal.
create function private.end_renewed(p_permit uuid, p_renewal uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if exists (
    select from safety_permits permit
    where id = p_permit and (private.is_open(status) or private.holds_area(permit))
  ) then
    perform private.move_permit(p_permit, 'EXTENDED', null, null);
    update safety_permits set closure_reason = 'RENEWED', closed_at = now(), handover_role = null, grace_ends_at = null
    where id = p_permit;
  end if;
  update safety_permits set parent_permit_id = p_renewal where parent_permit_id = p_permit and private.is_live(status);
end
$$;

-- Lets a suspended permit go on. If it says something else than what was approved, this signature approves that.
create function private.resume_permit(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_hash text := private.permit_fingerprint(p_permit);
begin
  perform private.require_clear(p_permit, 4, 'THE PERMIT CANNOT BE RESUMED');
  perform private.sign_permit(me, p_permit.id, 'HSE_SUPERVISOR', 'APPROVAL', p_payload);
  update safety_permits set suspended_reason = null, approved_hash = v_hash,
    approved_by = case when approved_hash = v_hash then approved_by else me.id end,
    approved_at = case when approved_hash = v_hash then approved_at else now() end
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'RESUMED', null, me.id);
  perform private.tell_of_permit(p_permit.id, 'PERMIT_RESUMED', null, me.id);
  -- Whoever answered for it until now has heard of it.
  perform private.take_responsibility(p_permit.id, 'SAFETY_OFFICER', me.id, null);
end
$$;

create function private.request_handover(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_role text := p_payload ->> 'role';
  v_incoming uuid := (p_payload ->> 'nextUserId')::uuid;
  v_holder uuid := (select user_id from safety_permit_responsibilities where permit_id = p_permit.id and role = v_role);
begin
  if v_holder is null then
    raise exception 'NOBODY HOLDS THIS RESPONSIBILITY ON THE PERMIT';
  elsif v_role <> all (private.handover_roles(me, p_permit.id)) then
    raise exception 'ONLY THE PERSON RESPONSIBLE, THE OWNER OR AN ADMIN MAY START A HANDOVER';
  elsif v_incoming = v_holder then
    raise exception 'THE INCOMING PERSON MUST BE SOMEONE ELSE';
  elsif v_incoming is not null then
    perform private.require_candidate(v_incoming, v_role, p_permit);
  end if;
  perform private.ask_for_handover(p_permit, v_role, v_incoming, me.id, now());
  perform private.tell_of_permit(p_permit.id, 'PERMIT_HANDOVER', v_role, me.id);
  perform private.notify_of_record(v_incoming, 'PERMIT_HANDOVER', 'PERMIT', p_permit.id, jsonb_build_object('reason', v_role))
  where v_incoming is not null;
  perform private.tell_of_open_handovers(p_permit.organization_id);
end
$$;

-- Tells all who may take over a responsibility that was left to anyone, each once for all that wait. Anybody could take a permit
-- holder's.
create function private.tell_of_open_handovers(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  with open as (
    insert into private.reminders (subject_id, notice, due)
    select id, 'PERMIT_HANDOVER', grace_ends_at
    from safety_permits permit join safety_permit_responsibilities on permit_id = id and role = handover_role
    where organization_id = p_organization and role <> 'PERMIT_HOLDER' and nominee_id is null
    on conflict do nothing
    returning subject_id
  ), waiting as materialized (
    select
      permit, array(select private.people_of_permit(id)) as told,
      concat(handover_role, case handover_role when 'CSO' then contractor_id || permit_type end) as sought
    from open join safety_permits permit on id = subject_id
  ), taker as materialized (
    -- Many permits wait for the same few people.
    select sought, id
    from (select distinct on (sought) sought, permit from waiting) one join private.people on organization_id = p_organization
    where private.reason_against(id, (permit).handover_role, permit) is null
  )
  select private.notify_of_record(
    taker.id, 'PERMIT_HANDOVER', 'PERMIT',
    -- One for several stays until it is read.
    case count(*) when 1 then (array_agg((permit).id))[1] end, jsonb_build_object(
      'subject', string_agg((permit).permit_number, '، ' order by (permit).permit_number), 'reason', (permit).handover_role
    )
  )
  from waiting join taker using (sought)
  where taker.id <> all (told)
  group by taker.id, (permit).handover_role
$$;

-- Somebody has to take over a responsibility before the grace ends, or the permit does.
create function private.ask_for_handover(
  p_permit safety_permits, p_role text, p_incoming uuid, p_actor uuid, p_since timestamptz
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_permit_responsibilities set nominee_id = p_incoming where permit_id = p_permit.id and role = p_role;
  update safety_permits set handover_role = p_role, grace_ends_at = p_since + (
    select handover_grace_minutes from private.permit_policies(p_permit.organization_id) where permit_type = p_permit.permit_type
  ) * interval '1 minute'
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'HANDOVER_REQUIRED', null, p_actor, p_role, p_since);
end
$$;

create function private.accept_handover(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_before safety_permit_responsibilities;
begin
  select * into v_before from safety_permit_responsibilities where permit_id = p_permit.id and role = p_permit.handover_role;
  if private.typed(p_payload ->> 'workState') is null then
    raise exception 'DESCRIBE THE STATE OF THE WORK';
  end if;
  perform private.require_clear(p_permit, 4, 'THE HANDOVER CANNOT BE ACCEPTED');
  perform private.sign_permit(me, p_permit.id, private.signoff_of_role(p_permit.handover_role), 'APPROVAL', p_payload);
  perform private.take_responsibility(
    p_permit.id, p_permit.handover_role, me.id, least((p_payload ->> 'windowEnd')::timestamptz, p_permit.max_active_until)
  );
  insert into safety_permit_handovers (
    permit_id, role, outgoing_id, incoming_id, work_state, hazards, controls_state, isolation_state, outstanding_actions
  ) values (
    p_permit.id, p_permit.handover_role, v_before.user_id, me.id, private.typed(p_payload ->> 'workState'),
    private.typed(p_payload ->> 'hazards'), private.typed(p_payload ->> 'controlsState'),
    private.typed(p_payload ->> 'isolationState'), private.typed(p_payload ->> 'outstandingActions')
  );
  update safety_permits set handover_role = null, grace_ends_at = null where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'HANDOVER_COMPLETED', null, me.id);
  -- Whoever is relieved may leave now.
  perform private.notify_of_record(v_before.user_id, 'PERMIT_HANDOVER', 'PERMIT', p_permit.id, '{"reason": "HANDOVER_COMPLETED"}')
  where v_before.user_id <> me.id;
end
$$;

-- Whether a permit that closes every day was forgotten: nobody has handed it back 12 hours after its end. One press then does so
-- and closes it, also by its area's owner: whoever forgot it may be asleep.
create function private.is_left_over(p_permit safety_permits) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return p_permit.status = 'EXPIRED' and least(p_permit.valid_to, p_permit.max_active_until) < now() - interval '12 hours'
    and (private.permit_policy(p_permit.organization_id, p_permit.permit_type)).closes_daily;
end
$$;

-- Whether somebody who did not ask for a permit answers for it so that they hand it back.
create function private.may_hand_back(me private.member, p_permit safety_permits) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return exists (
    select from safety_permit_responsibilities
    where permit_id = p_permit.id and user_id = me.id
      and (role = 'PERMIT_HOLDER' or role = 'AREA_OWNER' and private.is_left_over(p_permit))
  );
end
$$;

create function private.hand_back(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_closes boolean := private.is_left_over(p_permit);
  v_next uuid;
  v_reason text := p_payload ->> 'closureReason';
begin
  if (p_payload ->> 'workStatus' in ('COMPLETED', 'STOPPED')) is not true then
    raise exception 'STATE WHETHER THE WORK IS COMPLETED OR STOPPED';
  elsif private.typed(p_payload ->> 'equipmentState') is null then
    raise exception 'DESCRIBE THE STATE OF THE PLANT AND EQUIPMENT';
  elsif private.typed(p_payload ->> 'isolationHandling') is null
    and exists (select from safety_permit_isolations where permit_id = p_permit.id) then
    raise exception 'STATE HOW THE ISOLATION IS HANDLED';
  elsif p_payload -> 'areaSafe' is distinct from 'true' then
    raise exception 'CONFIRM THE AREA IS LEFT IN A SAFE CONDITION';
  end if;
  perform private.check_closure(v_reason, p_payload ->> 'reason');
  if not v_closes then
    v_next := private.taker_of_stage(
      p_permit, 'CLOSURE_SAFETY', coalesce((p_payload ->> 'nextUserId')::uuid, p_permit.approved_by)
    );
  end if;
  perform private.sign_permit(me, p_permit.id, 'EXECUTOR', 'CLOSURE', p_payload);
  update safety_permits set
    handback = jsonb_build_object(
      'workStatus', p_payload ->> 'workStatus', 'equipmentState', private.typed(p_payload ->> 'equipmentState'),
      'isolationHandling', private.typed(p_payload ->> 'isolationHandling'),
      'outstandingActions', private.typed(p_payload ->> 'outstandingActions'), 'proposedReason', v_reason
    ),
    handed_back_at = now(), handover_role = null, grace_ends_at = null
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'HANDED_BACK', private.typed(p_payload ->> 'reason'), me.id);
  perform private.settle_notices('LONE_WORKER_MISSED_CHECKIN', p_permit.id);
  -- Whoever still works there has to come out: from now on the isolation may be released.
  perform private.tell_of_permit(
    p_permit.id, 'PERMIT_CLOSED', (select name from private.people where id = me.id), me.id, case
      when least(p_permit.valid_to, p_permit.max_active_until) > now() - interval '12 hours' then 'CRITICAL'
      else 'NORMAL'
    end, 'PERMIT_HOLDER'
  );
  if v_closes then
    update safety_permits set
      closed_by = me.id, closed_at = now(), closure_reason = v_reason, closure_note = private.typed(p_payload ->> 'reason')
    where id = p_permit.id;
    perform private.move_permit(p_permit.id, 'CLOSED', null, me.id);
  else
    perform private.open_stage(p_permit.id, 'CLOSURE_SAFETY', v_next);
  end if;
end
$$;

create function private.check_closure(p_reason text, p_note text) returns void
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  if (p_reason in (
    'WORK_COMPLETED', 'WORK_STOPPED', 'EMERGENCY', 'PERMIT_EXPIRED', 'WORK_CANCELLED', 'UNSAFE_CONDITION', 'SCOPE_CHANGED', 'OTHER'
  )) is not true then
    raise exception 'CHOOSE THE CLOSURE REASON';
  elsif p_reason in ('UNSAFE_CONDITION', 'EMERGENCY', 'OTHER') and private.typed(p_note) is null then
    raise exception 'EXPLAIN THE CLOSURE REASON';
  end if;
end
$$;

create function private.close_permit(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_note text := private.typed(p_payload ->> 'reason');
begin
  perform private.check_closure(p_payload ->> 'closureReason', v_note);
  perform private.sign_permit(me, p_permit.id, 'HSE_SUPERVISOR', 'CLOSURE', p_payload);
  perform private.settle_stage(p_permit.id, 'CLOSED', v_note);
  update safety_permits set
    closed_by = me.id, closed_at = now(), closure_reason = p_payload ->> 'closureReason', closure_note = v_note
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'CLOSED', v_note, me.id);
  perform private.tell_of_permit(p_permit.id, 'PERMIT_CLOSED', v_note, me.id, p_role => 'AREA_OWNER');
end
$$;

-- What people signed with in view stays.
create function private.keep_permit_evidence() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if exists (select from safety_permits where id = old.entity_id and status <> 'DRAFT') then
    raise exception 'PERMIT EVIDENCE IS KEPT ONCE THE PERMIT IS SUBMITTED';
  end if;
  return old;
end
$$;
create trigger keep_permit_evidence before delete on safety_evidence
  for each row when (old.entity_type = 'PERMIT') execute function private.keep_permit_evidence();

-- Takes a permit to its next step. `p_idempotency_key` names the request: sent again, it does nothing more.
create function transition_norva_site_safety_permit(
  p_permit_id uuid, p_action text, p_payload jsonb, p_idempotency_key uuid
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.permit_writer();
  v_permit safety_permits;
  v_next uuid;
  v_refusal text;
  v_request text := p_permit_id || ' ' || p_idempotency_key;
  v_reason text := private.typed(p_payload ->> 'reason');
  v_trigger text := case
    when p_payload ->> 'trigger' in (
      'CHANGED_CONDITIONS', 'NEW_HAZARD', 'FAILED_CONTROL', 'ISOLATION_UNCERTAINTY', 'EMERGENCY', 'SIMOPS_CONFLICT',
      'UNSAFE_OBSERVATION', 'LOSS_OF_AUTHORITY', 'CONTRACTOR_ELIGIBILITY'
    ) then p_payload ->> 'trigger'
    else 'CHANGED_CONDITIONS'
  end;
begin
  perform private.access_to('PERMIT', p_permit_id);
  -- Of two permits whose work may not meet, the one that is ready first begins: no two become ready, begin or go on in the
  -- same moment. Nobody who waits for that holds a permit that the other one needs. Of two crews under one isolation, the last
  -- one to hand back knows that it is.
  if p_action in ('APPROVE', 'PRESTART', 'START', 'RESUME', 'HAND_BACK') then
    perform pg_advisory_xact_lock(hashtextextended('ready ' || me.organization_id, 0));
  end if;
  if p_action in ('START', 'SUSPEND') then
    -- Somebody may be handing back the shift before.
    perform private.hold_permits(array(select private.origins_of(p_permit_id)));
  end if;
  perform from safety_permits where id = p_permit_id for no key update;
  if private.sent_before('safety_permits', v_request) is not null then
    return json_build_object('success', true);
  end if;
  perform private.remember_sent('safety_permits', v_request, p_permit_id);
  -- What time has done already counts, whether or not the clock's work has come to it.
  perform private.let_time_act(p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  if p_action = 'ACCEPT_HANDOVER' and v_permit.closure_reason = 'HANDOVER_NOT_ACCEPTED' then
    raise exception 'THE HANDOVER GRACE PERIOD HAS ENDED';
  elsif p_action = 'SUSPEND' and not private.is_working(v_permit.status)
    and (v_permit.status = 'EXTENDED' or private.holds_area(v_permit)) then
    -- Somebody or the clock was faster, or the next shift has taken over before this arrived.
    perform private.stop_work(
      p_permit_id, v_trigger, v_reason, me.id, case v_permit.status when 'SUSPENDED' then array[me.id] else '{}' end
    );
    return json_build_object('success', true);
  elsif p_action in ('HAND_BACK', 'CLOSE') then
    -- Work under it may be starting.
    perform private.hold_permits(array[p_permit_id]);
  end if;
  -- Somebody may be deactivating the caller. A stop of work waits for nobody.
  if p_action not in ('SUSPEND', 'MATERIAL_CHANGE') then
    perform from users where id = me.id for share;
  end if;
  v_refusal := private.refusal_of_step(me, v_permit, p_action);
  if v_refusal is not null then
    raise exception using message = v_refusal;
  end if;
  case
    when p_action = 'SUBMIT' then perform private.submit_permit(me, v_permit, p_payload);
    when p_action in ('AREA_SIGN', 'CSO_SIGN', 'APPROVE') then perform private.sign_stage(me, v_permit, p_action, p_payload);
    when p_action in ('RETURN', 'REJECT') then perform private.turn_down(me, v_permit, p_action, v_reason);
    when p_action = 'REVISE' then
      update safety_permits set rejected_reason = null where id = p_permit_id;
      perform private.raise_revision(p_permit_id);
      perform private.move_permit(p_permit_id, 'DRAFT', null, me.id);
    when p_action = 'REASSIGN' then
      v_next := private.taker_of_stage(v_permit, v_permit.current_stage, (p_payload ->> 'nextUserId')::uuid);
      -- The step stands under the name of whoever had it.
      perform private.settle_stage(p_permit_id, 'REASSIGNED', concat_ws(
        ' · ', (select name from private.people where id = me.id), v_reason
      ));
      perform private.open_stage(p_permit_id, v_permit.current_stage, v_next);
    when p_action = 'PRESTART' then
      perform private.require_clear(v_permit, 3, 'THE PRE-START CHECKS DID NOT PASS');
      perform private.make_ready(v_permit, me.id, null);
    when p_action = 'START' then perform private.start_permit(me, v_permit, p_payload);
    when p_action in ('SUSPEND', 'MATERIAL_CHANGE') then
      -- Whoever stops work chooses why, and need not type with gloves on.
      if v_reason is null and (p_action = 'MATERIAL_CHANGE' or p_payload ->> 'trigger' is null) then
        raise exception 'A REASON IS REQUIRED';
      end if;
      if p_action = 'SUSPEND' then
        perform private.stop_work(p_permit_id, v_trigger, v_reason, me.id, array[me.id]);
      else
        perform private.suspend_permit(p_permit_id, p_action, v_reason, me.id, array[me.id]);
      end if;
    when p_action = 'RESUME' then perform private.resume_permit(me, v_permit, p_payload);
    when p_action = 'REQUEST_HANDOVER' then perform private.request_handover(me, v_permit, p_payload);
    when p_action = 'ACCEPT_HANDOVER' then perform private.accept_handover(me, v_permit, p_payload);
    when p_action = 'RENEW' then perform private.renew_permit(me, v_permit, p_payload);
    when p_action = 'HAND_BACK' then perform private.hand_back(me, v_permit, p_payload);
    when p_action = 'CLOSE' then perform private.close_permit(me, v_permit, p_payload);
    when p_action = 'CANCEL' then
      if v_reason is null then
        raise exception 'A REASON IS REQUIRED';
      end if;
      perform private.settle_stage(p_permit_id, 'CANCELLED', v_reason);
      perform private.move_permit(p_permit_id, 'CANCELLED', v_reason, me.id);
      update safety_permits set closed_by = me.id, closed_at = now(), closure_note = v_reason where id = p_permit_id;
      perform private.tell_of_permit(p_permit_id, 'PERMIT_CANCELLED', v_reason, me.id);
    else raise exception 'A % PERMIT CANNOT BE MOVED BY %', v_permit.status, p_action;
  end case;
  return json_build_object('success', true);
end
$$;

-- Nobody signs beside the steps.
create function sign_norva_site_safety_permit(
  p_permit_id uuid, p_role text, p_signer_name text, p_signature_path text, p_use_my_signature boolean, p_cso_id uuid
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.permit_writer();
  raise exception 'SIGNATURES ARE PLACED BY EACH PERSON IN THEIR OWN STEP OF THE PERMIT';
end
$$;

grant execute on function transition_norva_site_safety_permit, sign_norva_site_safety_permit to authenticated;
