-- What time does to permits. It counts as done from its moment on, however late somebody looks.

-- Ends a permit without anybody's signature.
create function private.end_permit(p_permit uuid, p_status text, p_reason text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.move_permit(p_permit, p_status, p_reason, null);
  update safety_permits set
    closure_reason = p_reason, closed_at = case when p_status <> 'EXPIRED' then now() end, handover_role = null,
    grace_ends_at = null, current_stage = null, current_assignee = null
  where id = p_permit;
  perform private.tell_of_permit(p_permit, 'PERMIT_' || case p_status when 'CLOSED' then 'CLOSED' else 'EXPIRED' end, 'Permit expired', null, null);
end
$$;

-- Perhaps only for the given permits. Each step is done once, because it moves its permit on.
create function private.let_time_act(p_permits uuid[] default null) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
  v_policy safety_permit_policies;
  v_ended safety_permit_responsibilities;
begin
  for v_permit in
    select * from safety_permits
    where private.is_live(status) and status not in ('DRAFT', 'HANDED_BACK') and (p_permits is null or id = any (p_permits))
      or status = 'EXPIRED' and handed_back_at is null and closed_at is null and (p_permits is null or id = any (p_permits))
    for update
  loop
    select * into v_policy from private.permit_policies(v_permit.organization_id) where permit_type = v_permit.permit_type;
    select * into v_ended from safety_permit_responsibilities
    where permit_id = v_permit.id and window_end <= now() order by window_end limit 1;
    case
      -- Nobody has handed it back by the end of its day.
      when v_policy.closes_daily and v_permit.effective_start is not null and private.today(v_permit.organization_id)
        > (v_permit.effective_start at time zone private.time_zone(v_permit.organization_id))::date then
        perform private.end_permit(v_permit.id, 'CLOSED', 'PERMIT_EXPIRED');
      when v_permit.status = 'EXPIRED' then null;
      when v_permit.effective_start is null and v_permit.valid_to <= now() then
        perform private.settle_stage(v_permit.id, 'CANCELLED', null);
        perform private.end_permit(v_permit.id, 'CANCELLED', 'PERMIT_EXPIRED');
      when least(v_permit.valid_to, v_permit.max_active_until) <= now() and v_permit.effective_start is not null then
        if exists (select from safety_permits where renewed_from_id = v_permit.id and private.is_live(status)) then
          perform private.end_renewed(v_permit.id);
        else
          perform private.end_permit(v_permit.id, 'EXPIRED', null);
        end if;
      when v_permit.status = 'HANDOVER_REQUIRED' then
        if v_permit.grace_ends_at <= now() then
          perform private.end_permit(v_permit.id, 'CLOSED', 'HANDOVER_NOT_ACCEPTED');
        end if;
      when private.is_working(v_permit.status) and v_ended.role is not null then
        perform private.ask_for_handover(v_permit, v_ended.role, null, null, v_ended.window_end);
        if v_ended.window_end + v_policy.handover_grace_minutes * interval '1 minute' <= now() then
          perform private.end_permit(v_permit.id, 'CLOSED', 'HANDOVER_NOT_ACCEPTED');
        end if;
      else null;
    end case;
  end loop;
end
$$;

-- When a lone worker was last heard of, and how often that has to be.
create view private.lone_workers with (security_invoker = true) as
  select
    permit.id as permit_id, organization_id,
    coalesce((select max(at) from safety_permit_checkins checkin where checkin.permit_id = permit.id), effective_start) as heard_at,
    nullif(private.measure(details, 'checkInIntervalMinutes'), 0) * interval '1 minute' as every
  from safety_permits permit
  where permit_type = 'LONE_WORK' and private.is_working(status);

create function private.timed_work_of_permits() returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.let_time_act();

  perform private.remind(array[user_id], 'PERMIT_WINDOW_ENDING', 'PERMIT', permit.id, window_end)
  from safety_permit_responsibilities
  join safety_permits permit on permit.id = permit_id
  join lateral private.permit_policies(organization_id) policy on policy.permit_type = permit.permit_type
  where private.is_working(status) and window_end between now() and now() + reminder_minutes * interval '1 minute';

  -- A few minutes late is not yet an accident.
  perform private.remind(
    array(select private.people_of_permit(permit_id)) || private.people_with_role(organization_id, '{owner, admin}'),
    'LONE_WORKER_MISSED_CHECKIN', 'PERMIT', permit_id, heard_at + every
  )
  from private.lone_workers where heard_at + every + interval '5 minutes' <= now();
end
$$;

-- Every day until a change request is named.
create function private.daily_work_of_permits(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.remind(array[requested_by], 'PERMIT_MOC_NEEDED', 'PERMIT', permit.id, private.today(p_organization))
  from safety_permits permit
  where organization_id = p_organization and private.is_live(status) and status <> 'DRAFT' and exists (
    select from safety_permit_checks
    where permit_id = permit.id and requires_link = 'MOC' and answer = 'YES' and linked_id is null
  )
$$;
