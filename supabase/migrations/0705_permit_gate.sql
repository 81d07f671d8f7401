-- What stands in a permit's way. The card, the refusals and the dashboard all ask here.

-- The activities whose certificates a type of permit asks of its workers.
create function private.activities_of_permit(p_type text) returns text[]
language sql immutable as $$
  select case p_type
    when 'GENERAL' then '{}'
    when 'WORK_AT_HEIGHT' then '{WORKING_AT_HEIGHT}'
    when 'CONFINED_SPACE' then '{CONFINED_SPACES}'
    when 'PRESSURE_SYSTEMS' then '{}'
    when 'LONE_WORK' then '{}'
    else array[p_type]
  end::text[]
$$;

-- Who is on which permit. One is live while its work goes on or may begin.
create or replace view private.permit_workers with (security_invoker = true) as
  select
    permit_id, worker_id, permit_type, private.activities_of_permit(permit_type) as activity_keys, permit.project_id,
    site_id, private.is_live(permit.status) as is_live
  from safety_permit_workers
  join safety_permits permit on permit.id = permit_id
  left join safety_projects project on project.id = permit.project_id;

-- A number out of a permit's form; none where it is missing, unreadable or below zero.
create function private.measure(p_details jsonb, p_key text) returns numeric
language sql immutable set search_path = public, pg_temp as $$
  select case when p_details ->> p_key ~ '^\s*\d*\.?\d+\s*$' then (p_details ->> p_key)::numeric end
$$;

-- A permit with those that took over from it, one after the other.
create function private.renewals_of(p_permit uuid) returns setof uuid
language sql stable security definer set search_path = public, pg_temp as $$
  with recursive chain as (
    select p_permit as id
    union
    select renewal.id from chain join safety_permits renewal on renewed_from_id = chain.id
  )
  select id from chain
$$;

-- What is missing or wrong in what a type's form asks, by the code of what it blocks.
create function private.gaps_in_details(p_type text, p_details jsonb) returns setof text
language plpgsql immutable set search_path = public, pg_temp as $$
declare
  v_needed numeric := private.measure(p_details, 'freeFallM') + private.measure(p_details, 'decelerationM')
    + private.measure(p_details, 'dRingToFeetM') + private.measure(p_details, 'clearanceM');
  v_height numeric := private.measure(p_details, 'actualHeightM');
  v_load numeric := private.measure(p_details, 'loadWeightTonnes');
  v_capacity numeric := private.measure(p_details, 'craneCapacityTonnes');
begin
  case p_type
    when 'LIFTING' then
      if coalesce(v_load, 0) = 0 or coalesce(v_capacity, 0) = 0 or private.measure(p_details, 'radiusM') is null
        or private.typed(p_details ->> 'craneType') is null then
        return next 'LIFT_DATA_MISSING';
      elsif v_load > v_capacity then
        return next 'LIFT_OVER_CAPACITY';
      end if;
    when 'EXCAVATION' then
      if coalesce(private.measure(p_details, 'depthM'), 0) = 0 or private.typed(p_details ->> 'method') is null then
        return next 'EXCAVATION_DATA_MISSING';
      end if;
    when 'WORK_AT_HEIGHT' then
      if v_needed is null or v_height is null then
        return next 'FALL_CLEARANCE_MISSING';
      -- The form shows two decimals, and both are compared as shown.
      elsif round(v_height, 2) < round(v_needed, 2) then
        return next 'FALL_CLEARANCE_INSUFFICIENT';
      end if;
    when 'ELECTRICAL' then
      if 'YES' in (p_details ->> 'canIsolate', p_details ->> 'unsafeLive') then
        return next 'LIVE_WORK_NOT_JUSTIFIED';
      elsif (p_details ->> 'canIsolate' = 'NO' and p_details ->> 'unsafeLive' = 'NO') is not true then
        return next 'LIVE_QUESTIONS_MISSING';
      end if;
    else null;
  end case;
end
$$;

-- The status of a record that a permit names; none once it is deleted, or was made for an earlier plan of the work.
create function private.status_of(p_type text, p_id uuid) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case when record ->> 'deleted_at' is null and record -> 'is_stale' is distinct from 'true' then record ->> 'status' end
  from private.find_record(p_type, p_id) record
$$;

-- Permits whose work may meet that of the given ones: at the same time, in the same zone, or in the same area of the same
-- project. One that names no area goes on anywhere in its project, except in the zone of another when it has its own. A
-- permit and the one for cold work that it belongs to are one work. Where only one of two names a project, their "Hall 4"
-- may be two halls: somebody looks at those that may not meet, and nobody at the others.
-- `verdict` is 'BLOCK' where the two may not go on together, 'WARNING' where somebody has to look at them first, and
-- 'ACCEPTED' where somebody has.
create function private.permit_overlaps(p_organization uuid, p_permits uuid[])
returns table (permit_id uuid, other safety_permits, verdict text)
language sql stable security definer set search_path = public, pg_temp as $$
  with block as materialized (
    select * from private.simops_blocks(p_organization)
  ), live as materialized (
    select permit, id, project_id, zone_id, parent_permit_id, renewed_from_id, lower(area) as place, tstzrange(valid_from, valid_to) as time
    from safety_permits permit
    where organization_id = p_organization and private.is_live(status) and status <> 'HANDED_BACK'
  ), met as materialized (
    select
      live.permit, other.permit as other,
      (other.project_id is null) <> (live.project_id is null) and (other.zone_id = live.zone_id) is not true as is_unsure
    from live
    join live other on other.time && live.time and other.id <> live.id and (
      other.zone_id = live.zone_id
      or other.project_id is not distinct from live.project_id and (
        other.place = live.place
        or live.project_id is not null and (other.place is null or live.place is null)
          and (other.zone_id <> live.zone_id) is not true
      )
      or other.place = live.place and (other.project_id is null or live.project_id is null)
    )
    where live.id = any (p_permits) and (other.permit).status <> 'DRAFT'
      and other.id is distinct from live.parent_permit_id and other.parent_permit_id is distinct from live.id
      and other.id is distinct from live.renewed_from_id and other.renewed_from_id is distinct from live.id
  )
  select (permit).id, other, case
    -- Work that goes on is disturbed by work that goes on; whoever only prepares looks at all that may start.
    when not private.is_working((other).status)
      and (private.is_working((permit).status) or (other).status not in ('APPROVED', 'READY', 'SUSPENDED')) then null
    when block.id is not null and not is_unsure and not exists (
      -- Work that one asks for in its own form is planned together.
      select from safety_permit_checks
      where answer = 'YES' and (
        safety_permit_checks.permit_id = (permit).id and linked_id = (other).id
        or safety_permit_checks.permit_id = (other).id and linked_id = (permit).id
      )
    ) then
      case
        when exists (
          select from safety_risk_acceptances accepted
          where accepted.permit_id in ((permit).id, (other).id) and accepted.status = 'APPROVED'
            and 'SIMOPS_BLOCK' = any (blocker_codes) and now() between effective_from and expires_at
        ) then 'ACCEPTED'
        -- Of two that may not meet, the one that was ready first goes on.
        when (other).status <> 'APPROVED' then 'BLOCK'
      end
    when exists (
      select from safety_simops_acceptances accepted
      where accepted.permit_id = (permit).id and other_id = (other).id
        or accepted.permit_id = (other).id and other_id = (permit).id
    ) then 'ACCEPTED'
    else 'WARNING'
  end
  from met left join block on type_a = least((permit).permit_type, (other).permit_type)
    and type_b = greatest((permit).permit_type, (other).permit_type)
  where block.id is not null or not is_unsure
$$;

-- Whether the contractor's safety officer has a step on a permit.
create function private.needs_cso(p_permit safety_permits) returns boolean
language sql stable security definer set search_path = public, pg_temp as $$
  select p_permit.contractor_id is not null and case cso_policy
    when 'ALL_CONTRACTOR_PERMITS' then true
    when 'SELECTED_TYPES' then coalesce((
      select requires_cso from private.permit_policies(p_permit.organization_id) where permit_type = p_permit.permit_type
    ), false)
    else false
  end
  from organization_settings where organization_id = p_permit.organization_id
$$;

-- The sign-offs that a permit should have by now, and has not.
create function private.missing_signoffs(p_permit safety_permits) returns text[]
language sql stable security definer set search_path = public, pg_temp as $$
  select array_agg(role order by place)
  from unnest(
    '{EXECUTOR, WORK_SUPERVISOR}'::text[] || case when private.needs_cso(p_permit) then '{CONTRACTOR_SAFETY}'::text[] end
      || case when p_permit.status not in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW') then '{HSE_SUPERVISOR}'::text[] end
  ) with ordinality needed (role, place)
  where role not in (
    select signoff.role from safety_permit_signoffs signoff
    where permit_id = p_permit.id and stage = 'APPROVAL'
      -- A suspended permit whose scope has changed is signed anew by whoever lets it go on.
      and (revision = p_permit.revision or p_permit.effective_start is not null)
  )
$$;

-- Whether somebody may sign a permit as its contractor's safety officer today.
create function private.is_cso_of(p_user uuid, p_permit safety_permits) returns boolean
language sql stable security definer set search_path = public, pg_temp as $$
  select case
    -- A contractor that has designated nobody is signed for by anybody of its own.
    when not exists (
      select from safety_contractor_officers where contractor_id = p_permit.contractor_id and status <> 'REVOKED'
    ) then exists (select from users where id = p_user and contractor_id = p_permit.contractor_id)
    else exists (
      select from safety_contractor_officers
      where user_id = p_user and contractor_id = p_permit.contractor_id and status = 'ACTIVE'
        and (permit_types = '{}' or p_permit.permit_type = any (permit_types))
        and (select private.today(p_permit.organization_id)) between valid_from and coalesce(valid_to, 'infinity')
    )
  end
$$;

-- Whether the workers on permits have a valid certificate for one of their activities; null where none is asked for.
-- Whoever was found unfit may do none.
create function private.competence_on_permits(p_organization uuid, p_permits uuid[])
returns table (permit_id uuid, worker_id uuid, is_competent boolean)
language sql stable security definer set search_path = public, pg_temp as $$
  select named.permit_id, named.worker_id, case
    when exam.result = 'UNFIT' then false
    when activity_keys <> '{}' then exists (
      select from safety_worker_credentials credential
      where credential.worker_id = named.worker_id and activity_key = any (activity_keys) and status = 'ACTIVE'
        and coalesce(expires_at, 'infinity') >= today
    )
  end
  from private.permit_workers named
  cross join (select private.today(p_organization) as today offset 0) now
  left join private.last_medical_exams exam on exam.worker_id = named.worker_id
  where named.permit_id = any (p_permits)
$$;

-- Air changes: a test says nothing about the next shift.
create function private.gas_test_counts(p_tested_at timestamptz) returns boolean
language sql stable as $$ select p_tested_at > now() - interval '12 hours' $$;

-- Everything that stands in the way of the given permits, with the step from which on it does: 1 to be sent, 2 to be
-- approved, 3 to be ready, 4 to start or go on.
create function private.permit_blockers(p_organization uuid, p_permits uuid[])
returns table (permit_id uuid, step int, code text, blocker jsonb)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  with permit as materialized (
    select asked.* from safety_permits asked where organization_id = p_organization and id = any (p_permits)
  ), policy as materialized (
    select * from private.permit_policies(p_organization)
  ), answered as (
    select
      checks.permit_id,
      count(*) filter (where answer is null) as open,
      count(*) filter (where answer = 'NO' and section in ('PRECAUTION', 'PPE', 'CHECK') and note is null) as no_note,
      jsonb_agg(text_en order by position) filter (where needs_link) as unlinked,
      jsonb_agg(text_ar order by position) filter (where needs_link) as unlinked_ar
    from safety_permit_checks checks
    cross join lateral (
      -- Somebody looks after a missing change request every day; it stops nothing.
      select answer = 'YES' and section = 'HAZARD' and requires_link is not null and requires_link <> 'MOC'
        and linked_id is null as needs_link
    ) link
    where checks.permit_id = any (p_permits)
    group by checks.permit_id
  ), asset as (
    select linked.permit_id, equipment.name, state.status
    from safety_permit_assets linked
    join safety_equipment equipment on equipment.id = equipment_id
    join private.asset_states(p_organization, array(
      select equipment_id from safety_permit_assets needed where needed.permit_id = any (p_permits)
    )) state on state.id = equipment_id
    where linked.permit_id = any (p_permits) and not private.may_be_used(state.status)
  ), worker as materialized (
    select
      named.permit_id, worker.id, full_name, contractor.name as contractor, contractor.status as contractor_status,
      acknowledged_revision
    from private.permit_workers named
    join safety_permit_workers linked on linked.permit_id = named.permit_id and linked.worker_id = named.worker_id
      and linked.permit_id = any (p_permits)
    join safety_workers worker on worker.id = named.worker_id
    left join contractors contractor on contractor.id = worker.contractor_id
    where named.permit_id = any (p_permits)
  ), gas_test as (
    select distinct on (test.permit_id) test.permit_id, result, tested_at
    from safety_permit_gas_tests test where test.permit_id = any (p_permits) and result <> 'RECORDED'
    order by test.permit_id, tested_at desc
  ), control as (
    select state.permit_id, jsonb_agg(state.code || ' ' || title_en) as names, jsonb_agg(state.code || ' ' || title_ar) as names_ar
    from private.control_states_of_permits(p_organization, p_permits) state
    where state.state not in ('VERIFIED', 'NOT_APPLICABLE')
    group by state.permit_id
  ), overlap as (
    select
      near.permit_id, count(*) filter (where verdict = 'BLOCK') as blocked,
      count(*) filter (where verdict = 'WARNING') as open
    from private.permit_overlaps(p_organization, p_permits) near
    group by near.permit_id
  ), contractor_issue as materialized (
    select asked.permit_type, issue.*
    from (select distinct permit.permit_type from permit where contractor_id is not null) asked
    cross join lateral private.contractor_issues(p_organization, asked.permit_type) issue
  ), found (permit_id, step, place, code, more) as (
    select permit.id, 1, 1, 'VALIDITY_ENDED', '{}'::jsonb from permit where valid_to <= now()
    union all
    select answered.permit_id, 1, 2, 'CHECKS_OPEN', jsonb_build_object('count', open) from answered where open > 0
    union all
    select answered.permit_id, 1, 3, 'PRECAUTION_NO_NOTE', jsonb_build_object('count', no_note) from answered where no_note > 0
    union all
    select permit.id, 1, 4, gap, '{}' from permit, private.gaps_in_details(permit_type, details) gap
    union all
    select permit.id, 1, 5, 'MS_NOT_APPROVED', '{}' from permit
    where method_statement_id is not null
      and private.status_of('METHOD_STATEMENT', method_statement_id) is distinct from 'APPROVED'
    union all
    select permit.id, 1, 6, 'RA_NOT_APPROVED', '{}' from permit
    where risk_assessment_id is not null
      and private.status_of('RISK_ASSESSMENT', risk_assessment_id) is distinct from 'APPROVED'
    union all
    select permit.id, 1, 7, 'LIFTING_NEEDS_ASSET', '{}' from permit
    where permit_type = 'LIFTING' and not exists (select from safety_permit_assets linked where linked.permit_id = permit.id)
    union all
    select asset.permit_id, 1, 8, 'ASSET_NOT_AVAILABLE', jsonb_build_object('name', name, 'status', status) from asset
    union all
    select permit.id, 1, 9, issue.code, jsonb_build_object('name', name, 'status', issue.status, 'kind', kind)
    from permit join contractor_issue issue on issue.contractor_id = permit.contractor_id
      and issue.permit_type = permit.permit_type
    union all
    select
      worker.permit_id, 1, 10,
      case when contractor_status in ('SUSPENDED', 'EXCLUDED') then 'WORKER_CONTRACTOR_BLOCKED' else 'WORKER_CONTRACTOR_NOT_ACTIVE' end,
      jsonb_build_object('name', full_name, 'contractor', contractor)
    from worker where contractor_status not in ('ACTIVE', 'RESTRICTED')
    union all
    select worker.permit_id, 1, 11, 'WORKER_NOT_COMPETENT', jsonb_build_object('name', full_name)
    from private.competence_on_permits(p_organization, p_permits) judged
    join worker on worker.permit_id = judged.permit_id and worker.id = judged.worker_id
    where not is_competent
    union all
    select permit.id, 1, 12, 'ACK_NO_PERSONS', '{}' from permit
    where ack_required and permit.id not in (select worker.permit_id from worker)
    union all
    select permit.id, 1, 13, 'COLD_PERMIT_MISSING', '{}' from permit join policy using (permit_type)
    where requires_cold_parent and parent_permit_id is null
    union all
    select permit.id, 1, 14, 'COLD_PERMIT_CLOSED', jsonb_build_object('name', parent.permit_number)
    from permit join safety_permits parent on parent.id = permit.parent_permit_id
    where not private.is_live(parent.status)
    union all
    select answered.permit_id, 2, 15, 'LINKED_DOCUMENT_MISSING', jsonb_build_object('names', unlinked, 'namesAr', unlinked_ar)
    from answered where unlinked is not null
    union all
    select gap.permit_id, 2, 16, 'COMPETENCY_REQUIREMENT_MISSING', jsonb_build_object(
      'name', full_name, 'requirementEn', title_en, 'requirementAr', title_ar
    )
    from private.worker_requirement_gaps(p_organization, p_permits) gap
    join safety_workers missing on missing.id = gap.worker_id
    where effect = 'BLOCK'
    union all
    select permit.id, 2, 17, 'ISOLATION_REQUIRED', '{}' from permit join policy using (permit_type)
    where requires_isolation and permit.id not in (select linked.permit_id from safety_permit_isolations linked)
    union all
    select permit.id, 2, 18, 'LIFT_PLAN_NOT_APPROVED', '{}' from permit join policy using (permit_type)
    where requires_lift_plan and permit.id not in (
      select renewal from safety_lift_plans plan cross join lateral private.renewals_of(plan.permit_id) renewal
      where plan.status = 'APPROVED' and deleted_at is null and plan.permit_id is not null
    )
    union all
    select permit.id, 2, 19, 'CSO_NOT_AUTHORIZED', '{}' from permit
    join safety_permit_signoffs signoff on signoff.permit_id = permit.id and signoff.permit_id = any (p_permits)
      and signoff.revision = permit.revision
      and signoff.role = 'CONTRACTOR_SAFETY' and stage = 'APPROVAL'
    where permit.effective_start is null and not private.is_cso_of(signer_id, permit)
    union all
    select permit.id, 2, 20, 'SIGNOFF_MISSING', jsonb_build_object('roles', missing)
    from permit cross join lateral private.missing_signoffs(permit) missing
    where missing is not null
    union all
    select control.permit_id, 3, 21, 'CRITICAL_CONTROL_NOT_VERIFIED', jsonb_build_object('names', names, 'namesAr', names_ar)
    from control
    union all
    select permit.id, 3, 22, case when result = 'FAIL' then 'GAS_TEST_FAILED' else 'GAS_TEST_REQUIRED' end, '{}'
    from permit left join gas_test on gas_test.permit_id = permit.id
    where permit_type in ('CONFINED_SPACE', 'HOT_WORK') and result = 'FAIL'
      or permit_type = 'CONFINED_SPACE' and private.gas_test_counts(tested_at) is not true
    union all
    select linked.permit_id, 3, 23, 'ISOLATION_NOT_VERIFIED', jsonb_build_object('name', title)
    from safety_permit_isolations linked join safety_isolation_plans plan on plan.id = plan_id
    where linked.permit_id = any (p_permits) and plan.status <> 'VERIFIED'
    union all
    select overlap.permit_id, 3, 24, 'SIMOPS_BLOCK', jsonb_build_object('count', blocked) from overlap where blocked > 0
    union all
    select worker.permit_id, 4, 25, 'ACK_MISSING', jsonb_build_object('count', count(*), 'names', jsonb_agg(full_name))
    from worker join permit on permit.id = worker.permit_id
    where ack_required and acknowledged_revision is distinct from revision
    group by worker.permit_id
    union all
    select overlap.permit_id, 4, 26, 'SIMOPS_WARNING', jsonb_build_object('count', open) from overlap where open > 0
    union all
    select permit.id, 4, 27, 'COLD_PERMIT_NOT_WORKING', jsonb_build_object('name', parent.permit_number)
    from permit join safety_permits parent on parent.id = permit.parent_permit_id
    where private.is_live(parent.status) and not private.is_working(parent.status)
    union all
    select permit.id, 4, 28, 'NOT_YET_VALID', '{}' from permit where valid_from > now()
    union all
    select permit.id, 4, 29, 'MAX_DURATION_REACHED', '{}' from permit where max_active_until <= now() and valid_to > now()
  )
  select found.permit_id, found.step, found.code, jsonb_strip_nulls(jsonb_build_object('code', found.code) || more)
  from found
  where not exists (
    select from safety_risk_acceptances accepted
    where accepted.permit_id = found.permit_id and accepted.status = 'APPROVED' and found.code = any (blocker_codes)
      and now() between effective_from and expires_at
  )
  order by found.permit_id, found.step, place;
end
$$;

-- How far a permit has come, as the next step that may be blocked.
create function private.next_step(p_status text) returns int
language sql immutable as $$
  select case
    when p_status in ('DRAFT', 'REJECTED') then 1
    when p_status in ('SUBMITTED', 'UNDER_REVIEW') then 2
    when p_status = 'APPROVED' then 3
    else 4
  end
$$;

-- Refuses a step with everything that stands in its way.
create function private.require_clear(p_permit safety_permits, p_step int, p_refusal text) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_blockers jsonb := (
    select jsonb_agg(blocker) from private.permit_blockers(p_permit.organization_id, array[p_permit.id])
    where step <= p_step and (p_step > 1 or code <> 'SIGNOFF_MISSING')
  );
begin
  if v_blockers is not null then
    raise exception using message = p_refusal || ': ' || v_blockers;
  end if;
end
$$;
