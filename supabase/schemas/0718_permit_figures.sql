-- What other areas show of permits: the dashboard, a contractor's record and portal, and what somebody leaves behind.

create function private.ends_soon(p_permit safety_permits) returns boolean
language sql stable as $$
  select private.is_working(p_permit.status)
    and least(p_permit.max_active_until, p_permit.valid_to) < now() + interval '1 hour'
$$;

create function private.dashboard_of_permits(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with live as materialized (
      select permit from safety_permits permit
      where organization_id = me.organization_id and private.is_live(status)
    ), permit as materialized (
      select (permit).* from live
      where (permit).id in (select id from private.visible_records('PERMIT', array(select (permit).id from live)))
    ), acceptance as (
      select acceptance.* from safety_risk_acceptances acceptance join permit on permit.id = permit_id
      where acceptance.status = 'PROPOSED' and expires_at > now()
    ), item as (
      select id, permit_number, area, max_active_until, valid_to, case
        when status = 'HANDOVER_REQUIRED' then 'PERMIT_HANDOVER'
        when status = 'SUSPENDED' then 'PERMIT_SUSPENDED'
        -- Most end as planned: only those who answer for one have to see to it.
        when private.ends_soon(permit) and me.id in (select private.people_of_permit(id)) then 'PERMIT_EXPIRING'
        when current_assignee is not null and case
          when private.reason_against(current_assignee, private.role_of_stage(current_stage), permit) is null
            then current_assignee = me.id
          -- Somebody has to give it to another one.
          else me.role in ('owner', 'admin')
        end then 'PERMIT_REVIEW'
      end as kind
      from permit
      union all
      select permit.id, permit_number, area, null, expires_at, 'RISK_ACCEPTANCE'
      from acceptance join permit on permit.id = permit_id
      where me.role in ('owner', 'admin') and acceptance.requested_by <> me.id
      union all
      -- Also where their time is over. After a week, it was only forgotten that the area is handed back.
      select id, permit_number, private.whereabouts(missing), null, null, 'LONE_WORKER_MISSED'
      from safety_permits missing
      where id in (select id from private.visible_records('PERMIT', array(
        select permit_id from private.missed_workers
        where organization_id = me.organization_id and due > now() - interval '7 days'
      ))) and me.role not in ('reviewer', 'viewer')
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'permitsActive', count(*) filter (where private.is_working(status)),
        'permitsHandoverRequired', count(*) filter (where status = 'HANDOVER_REQUIRED'),
        'permitsNearExpiry', count(*) filter (where private.ends_soon(permit)),
        'permitsSuspended', count(*) filter (where status = 'SUSPENDED'),
        'permitsPendingReview', count(*) filter (where status in ('SUBMITTED', 'UNDER_REVIEW')),
        'permitsContractorBlocked', (
          -- All that may block them would take most of the dashboard's time.
          select count(distinct permit_id) from private.contractor_blockers(me.organization_id, array(
            select id from permit where contractor_id is not null and private.is_open(status)
          ))
          where starts_with(code, 'CONTRACTOR') and (permit_id, code) not in (select permit_id, code from private.accepted_risks)
        ),
        'riskAcceptancesPending', (select count(*) from acceptance)
      ),
      'attention', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'kind', kind, 'id', id, 'title', concat_ws(' · ', permit_number, area),
          'due', (least(max_active_until, valid_to) at time zone (select private.time_zone(me.organization_id)))::date,
          'sev', case when kind in ('LONE_WORKER_MISSED', 'PERMIT_HANDOVER', 'PERMIT_SUSPENDED') then 1 else 2 end
        ) order by valid_to), '[]')
        from item where kind is not null
      )
    )
    from permit
  );
end
$$;

create function private.dashboard_sections_of_permits(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with permit as materialized (
      select id, status from safety_permits
      where organization_id = me.organization_id and private.is_open(status) and status <> 'DRAFT'
        and id in (select private.my_records('PERMIT'))
    )
    select jsonb_build_object(
      'controls', jsonb_build_object('permitsBlocked', (
        select count(distinct permit.id)
        from private.permit_blockers(me.organization_id, array(select id from permit)) blocked
        join permit on permit.id = permit_id and step <= private.next_step(status)
        where code = 'CRITICAL_CONTROL_NOT_VERIFIED'
      )),
      'queue', jsonb_build_object('riskAcceptances', (
        select count(*) from safety_risk_acceptances
        where status = 'PROPOSED' and expires_at > now() and permit_id in (select id from permit)
      ))
    )
  );
end
$$;

-- Whether work under a permit was stopped since. What else tells of it is the same event.
create function private.was_stopped(p_permit uuid, p_since timestamptz) returns boolean
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return exists (
    select from safety_permit_transitions
    where permit_id = p_permit and to_status = 'SUSPENDED' and trigger <> 'MATERIAL_CHANGE' and at > p_since
  );
end
$$;

-- One event can stop several permits in the same moment.
create function private.leading_indicators_of_permits(me private.member, p_days int) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with event as (
      select bool_or(trigger = 'MATERIAL_CHANGE') as is_change
      from safety_permit_transitions join safety_permits permit on permit.id = permit_id
      where organization_id = me.organization_id and at > now() - p_days * interval '1 day'
        and to_status = 'SUSPENDED' and from_status <> to_status
      group by at
    )
    select jsonb_build_object('indicators', jsonb_build_object(
      'permitDeviations', count(*), 'stopWorkEvents', count(*) filter (where is_change is not true)
    ))
    from event
  );
end
$$;

-- A contractor's live permits, as its portal shows them.
create function private.portal_permits(p_contractor uuid) returns json
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce(json_agg(json_build_object(
    'permitNumber', permit_number, 'permitType', permit_type, 'status', permit.status, 'area', area,
    'validFrom', valid_from, 'validTo', valid_to, 'ackRequired', ack_required, 'workers', (
      select coalesce(json_agg(json_build_object(
        'fullName', full_name, 'acknowledged', coalesce(acknowledged_revision = revision, false)
      ) order by full_name), '[]')
      from safety_permit_workers named join safety_workers worker on worker.id = worker_id
      where named.permit_id = permit.id
    )
  ) order by valid_from desc), '[]')
  from safety_permits permit where contractor_id = p_contractor and private.is_live(permit.status)
$$;

create function private.contractor_record_of_permits(p_contractor uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with permit as materialized (
    select * from safety_permits where contractor_id = p_contractor and status <> 'DRAFT'
  )
  select jsonb_build_object(
    'permits', jsonb_build_object(
      'total', count(*),
      'last12Months', count(*) filter (where created_at > now() - interval '12 months'),
      'active', count(*) filter (where private.is_working(status)),
      'suspensions', (
        select count(distinct at) from safety_permit_transitions
        where to_status = 'SUSPENDED' and from_status <> to_status and permit_id in (select id from permit)
      ),
      'gasTestFailures', (
        select count(*) from safety_permit_gas_tests
        where result = 'FAIL' and made_under is null and permit_id in (select id from permit)
      ),
      'cancelled', count(*) filter (where status = 'CANCELLED')
    ),
    'bySite', (
      select coalesce(jsonb_agg(jsonb_build_object('projectId', project_id, 'permits', count)), '[]')
      from (select project_id, count(*) from permit where project_id is not null group by 1) counted
    )
  )
  from permit
$$;

-- What somebody who leaves still answers for.
create function private.held_of_permits(me private.member) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object(
    'held', jsonb_build_object('permitResponsibilities', count(*)),
    'permits', coalesce(jsonb_agg(permit_number order by permit_number), '[]')
  )
  from safety_permits permit
  where organization_id = me.organization_id and private.is_live(status) and (
    current_assignee = me.id
    or exists (select from safety_permit_responsibilities where permit_id = permit.id and user_id = me.id)
  )
$$;

create function private.site_now_of_permits(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with permit as materialized (
    select id, permit_number, area, status, suspended_reason, jsonb_build_object(
      'id', id, 'number', permit_number, 'type', permit_type, 'area', area, 'status', status,
      'reason', coalesce(suspended_reason, closure_reason), 'fireWatchUntil', watched_until
    ) as item, watched_until
    from safety_permits permit cross join lateral (
      select case when handed_back_at > now() - interval '1 day' then private.fire_watch_until(permit) end as watched_until
    ) watch
    where organization_id = me.organization_id
      -- Half a day after its time it was only forgotten.
      and (private.is_live(status) or watched_until is not null or private.holds_area(permit)
        and least(valid_to, max_active_until) > now() - interval '12 hours')
      and (p_project is null or coalesce(project_id, p_project) = p_project) and id in (select private.my_records('PERMIT'))
  )
  select jsonb_build_object(
    'permitsWorking', coalesce(
      jsonb_agg(item order by watched_until, permit_number)
        filter (where private.is_working(status) or watched_until is not null), '[]'
    ),
    -- People may still be at work whose time is over.
    'permitsSuspended', coalesce(
      jsonb_agg(item order by suspended_reason is null, permit_number) filter (where status in ('SUSPENDED', 'EXPIRED')), '[]'
    ),
    'isolations', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'title', private.isolation_name(plan), 'status', status
      ) order by status <> 'LOST', title), '[]')
      from safety_isolation_plans plan
      -- The locks may stay on after their permits are closed, or have none.
      where organization_id = me.organization_id and status in ('APPLIED', 'VERIFIED', 'LOST') and (p_project is null or coalesce((
        select bool_or(coalesce(linked.project_id, p_project) = p_project)
        from safety_permit_isolations join safety_permits linked on linked.id = permit_id where plan_id = plan.id
      ), true))
    ),
    'controlFailures', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'control', code || ' ' || title_en, 'controlAr', code || ' ' || title_ar, 'result', result, 'permit', permit_number
      ) order by result, code, permit_number), '[]')
      from (
        select control_id, permit_id, min(result) as result from private.open_control_failures group by control_id, permit_id
      ) failure
      join safety_critical_controls control on control.id = control_id
      left join permit failing on failing.id = permit_id
      where control.organization_id = me.organization_id and control.status = 'ACTIVE' and (
        failing.id is not null
        -- What failed for the whole site matters before anybody begins.
        or permit_id is null and (p_project is null or coalesce(control.project_id, p_project) = p_project)
      )
    ),
    'counts', jsonb_build_object('pendingApprovals', count(*) filter (where status in ('SUBMITTED', 'UNDER_REVIEW')))
  )
  from permit
$$;
