-- What a change does to permits, to the work beside them, and to the isolations that they lean on.

-- Live permits whose work a change alters: their form names it, they work by the statement that it names, or they work
-- where it happens. A change, or work, that names no area may be anywhere in its project.
create function private.permits_of_change(p_change uuid) returns table (permit safety_permits, reason text)
language sql stable security definer set search_path = public, pg_temp as $$
  with change as (
    select *, private.place_of(private.words(area)) as place from safety_moc where id = p_change
  ), statement as materialized (
    select private.versions_of_statement(method_statement_id) as id from change
  )
  select permit, case when names_it then 'NAMES_IT' when works_by_it then 'WORKS_BY_IT' else 'SAME_PLACE' end
  from change
  join safety_permits permit on permit.organization_id = change.organization_id and private.is_open(permit.status)
  cross join lateral (
    select
      exists (select from safety_permit_checks where permit_id = permit.id and linked_id = p_change) as names_it,
      permit.method_statement_id in (select id from statement) or permit.risk_assessment_id in (
        select id from safety_risk_assessments where method_statement_id in (select id from statement)
      ) as works_by_it,
      permit.project_id is not distinct from change.project_id and coalesce(
        private.may_lie_in(private.place_of(private.words(permit.area)), place), change.project_id is not null
      ) as is_there
  ) how
  where names_it or works_by_it or is_there
$$;

-- Adds the permits that were asked for since a change was sent and work by the statement that it names: each lasts for a shift,
-- and a change takes days. Work under a permit whose form names the change is left out: it carries the change out. A
-- permit that works by the statement and ended before anybody decided on it goes.
create function private.timed_work_of_changed_permits(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from safety_moc_impacts impact using safety_moc change
  where change.id = moc_id and change.organization_id = p_organization and change.status in ('SUBMITTED', 'APPROVED')
    and object_type = 'PERMIT' and impact.reason = 'WORKS_BY_IT' and action is null
    and exists (select from safety_permits where id = object_id and not private.is_open(status));
  insert into safety_moc_impacts (organization_id, moc_id, object_type, object_id, label, reason)
  select
    p_organization, change.id, 'PERMIT', (permit).id, concat_ws(' · ', (permit).permit_number, (permit).description), how.reason
  from safety_moc change cross join lateral private.permits_of_change(change.id) how
  where change.organization_id = p_organization and change.status in ('SUBMITTED', 'APPROVED')
    and (permit).status <> 'DRAFT' and how.reason = 'WORKS_BY_IT' and not exists (
      select from safety_permit_checks where permit_id = (permit).parent_permit_id and linked_id = change.id
    )
  order by change.id, (permit).id
  on conflict do nothing;
$$;

create function private.impacts_of_permits(p_change uuid) returns setof private.impact
language sql stable security definer set search_path = public, pg_temp as $$
  with changed as materialized (
    select * from private.permits_of_change(p_change)
  ), ids as (
    select (permit).organization_id, array_agg((permit).id) as permits from changed group by 1
  )
  select 'PERMIT', (permit).id, null::uuid, concat_ws(' · ', (permit).permit_number, (permit).description), null, reason, null
  from changed
  union all
  select
    'SIMOPS', (near.other).id, null, concat_ws(' · ', (near.other).permit_number, (near.other).description), null, 'BESIDE',
    string_agg((permit).permit_number, '، ' order by (permit).permit_number)
  from ids cross join lateral private.permit_overlaps(organization_id, permits) near
  join changed on (permit).id = near.permit_id
  where (near.other).id <> all (permits)
  group by near.other
  union all
  select
    'ISOLATION_PLAN', plan.id, null, private.isolation_name(plan), null, 'PROTECTS',
    string_agg((permit).permit_number, '، ' order by (permit).permit_number)
  from changed join safety_permit_isolations on permit_id = (permit).id
  join safety_isolation_plans plan on plan.id = plan_id and plan.status <> 'RELEASED'
  group by plan.id
$$;

-- Stopped work is resolved when it goes on, and work that has not begun when it may begin.
create function private.outcome_for_permit(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case
    when not private.is_open(status) then 'ENDED'
    when exists (
      select from safety_permit_transitions
      where permit_id = p_id and at > p_since and to_status in ('READY', 'ACTIVE', 'RESUMED')
    ) then 'GOES_ON'
  end
  from safety_permits where id = p_id
$$;

create function private.carry_out_for_permit(me private.member, p_id uuid, p_action text, p_reason text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
begin
  select * into v_permit from safety_permits where id = p_id for no key update;
  if p_action = 'WARNING' then
    perform private.tell_of_permit(p_id, 'PERMIT_MOC_WARNING', p_reason, me.id);
  elsif p_action in ('SUSPEND', 'STOP')
    and v_permit.status in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'READY') then
    raise exception 'THE WORK HAS NOT STARTED: CHOOSE REAPPROVAL OR REVALIDATION';
  elsif private.is_working(v_permit.status) or v_permit.status = 'SUSPENDED' then
    -- Whoever signed or read a permit that is to be approved again does so again before the work goes on.
    if not private.suspend_permit(
      p_id, case p_action when 'REAPPROVAL' then 'MATERIAL_CHANGE' else 'CHANGED_CONDITIONS' end, p_reason, me.id
    ) and p_action = 'REAPPROVAL' then
      perform private.raise_revision(p_id);
    end if;
  elsif p_action = 'REAPPROVAL' and v_permit.status in ('SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'READY') then
    perform private.turn_down(me, v_permit, 'RETURN', p_reason);
    update safety_permits set approved_by = null, approved_at = null, approved_hash = null where id = p_id;
  elsif p_action = 'REVALIDATION' and v_permit.status in ('APPROVED', 'READY') then
    -- Its gas test, for instance, may still be missing: an owner or admin looks at it once all is there.
    perform private.move_permit(p_id, 'APPROVED', p_reason, me.id);
  end if;
end
$$;

create function private.outcome_for_simops(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select 'ALLOWED' from safety_permits permit
  where permit.id = p_id and not exists (
    select from private.permit_overlaps(organization_id, array[p_id]) where verdict in ('BLOCK', 'WARNING')
  )
$$;

-- Who accepted that these crews work beside each other did so before the change.
create function private.carry_out_for_simops(me private.member, p_id uuid, p_action text, p_reason text) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from safety_simops_acceptances where p_action = 'REVALIDATION' and p_id in (permit_id, other_id);
$$;

create function private.outcome_for_isolation_plan(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case when status = 'RELEASED' then 'ENDED' when status = 'VERIFIED' and verified_at > p_since then 'VERIFIED' end
  from safety_isolation_plans where id = p_id
$$;

-- An isolation that has to be verified again protects nobody until it is.
create function private.carry_out_for_isolation_plan(me private.member, p_id uuid, p_action text, p_reason text) returns void
language sql security definer set search_path = public, pg_temp as $$
  update safety_isolation_plans set status = 'APPLIED', verified_by = null, verified_at = null, verification_note = null
  where id = p_id and status = 'VERIFIED' and p_action = 'REVALIDATION';
  select private.suspend_permits(array_agg(permit_id), 'ISOLATION_UNCERTAINTY', p_reason, me.id)
  from safety_permit_isolations where plan_id = p_id and p_action = 'REVALIDATION';
$$;
