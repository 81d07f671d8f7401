-- What stands in a permit's way: a function for each subject, and at the end the one that asks them all. The card, the
-- refusals and whatever stops running work ask that one alone.
--
-- A new rule is a `select` in the function of its subject. Its code has a text in `src/locales/…/permits.json`, and its row
-- in `supabase/tests/permitGate.test.ts`. A new subject is a function more, and its line in `private.permit_blockers`, where it
-- says whether it also stops work that goes on. Its code then also has a short text in `src/locales/…/shell.json`, under `reason`.
-- One whose tables come later stands in their file, as that of lift plans does.
create type private.blocker as (
  permit_id uuid,
  -- From which step on it does: 1 to be sent, 2 to be approved, 3 to be ready, 4 to start or go on.
  step int,
  code text,
  -- What the text of its code mentions, such as a worker's name.
  more jsonb
);

-- None of these has a search path of its own, so that all become one query, whose plan is kept.

create function private.time_blockers(p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select id, step, code, '{}'::jsonb from safety_permits cross join lateral (values
    (1, 'VALIDITY_ENDED', valid_to <= now()),
    (4, 'NOT_YET_VALID', valid_from > now()),
    (4, 'MAX_DURATION_REACHED', max_active_until <= now() and valid_to > now())
  ) rule (step, code, is_broken)
  where id = any (p_permits) and is_broken
$$;

-- What people answered, and what the type's paper form asks besides.
create function private.form_blockers(p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  with answered as (
    select
      permit_id, count(*) filter (where answer is null) as open,
      count(*) filter (where answer = 'NO' and section in ('PRECAUTION', 'PPE', 'CHECK') and note is null) as no_note,
      jsonb_agg(text_en order by position) filter (where needs_link) as unlinked,
      jsonb_agg(text_ar order by position) filter (where needs_link) as unlinked_ar
    from safety_permit_checks
    cross join lateral (
      -- Somebody looks after a missing change request every day; it stops nothing. Another permit in place of one that was refused
      -- can be named until the work is ready.
      select answer = 'YES' and section = 'HAZARD' and requires_link is not null and requires_link <> 'MOC' and (
        linked_id is null or exists (
          select from safety_permits refused join safety_permits permit on permit.id = permit_id
          where refused.id = linked_id and refused.status = 'REJECTED'
            and permit.status in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED')
        )
      ) as needs_link
    ) link
    where permit_id = any (p_permits)
    group by permit_id
  )
  select permit_id, step, code, more from answered cross join lateral (values
    (1, 'CHECKS_OPEN', open > 0, jsonb_build_object('count', open)),
    (1, 'PRECAUTION_NO_NOTE', no_note > 0, jsonb_build_object('count', no_note)),
    (2, 'LINKED_DOCUMENT_MISSING', unlinked is not null, jsonb_build_object('names', unlinked, 'namesAr', unlinked_ar))
  ) rule (step, code, is_broken, more)
  where is_broken
  union all
  select id, 1, gap, '{}' from safety_permits cross join lateral private.gaps_in_details(permit_type, details) gap
  where id = any (p_permits)
$$;

-- How the work is done, and what it may do to people. An assessment is stale as soon as somebody drafts the next version of
-- its statement, but counts until that is approved. Where the statement was sent back, it counts again once that is approved.
create function private.plan_blockers(p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  -- What a change wants approved again is still called approved on its own page.
  select permit.id, 1, code, case when is_broken then '{}' else '{"status": "CHANGED"}' end::jsonb
  from safety_permits permit
  left join safety_method_statements statement on statement.id = permit.method_statement_id
  left join safety_risk_assessments assessment on assessment.id = permit.risk_assessment_id
  left join safety_method_statements assessed on assessed.id = assessment.method_statement_id
  cross join lateral (values
    (
      'MS_NOT_APPROVED', statement.status <> 'APPROVED' or statement.deleted_at is not null,
      private.awaits_new_plan(permit.id, statement.id, statement.approved_at)
    ),
    (
      'RA_NOT_APPROVED', assessment.status <> 'APPROVED' or assessment.deleted_at is not null or assessed.is_superseded
        or assessed.work_steps <> assessment.work_steps or assessed.revision_reason is not null,
      private.awaits_new_plan(permit.id, assessment.id, assessment.approved_at)
    )
  ) rule (code, is_broken, is_changed)
  where permit.id = any (p_permits) and (is_broken or is_changed)
$$;

create function private.asset_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select id, 1, 'LIFTING_NEEDS_ASSET', '{}'::jsonb from safety_permits
  where id = any (p_permits) and permit_type = 'LIFTING' and not exists (select from safety_permit_assets where permit_id = id)
  union all
  select permit_id, 1, 'ASSET_NOT_AVAILABLE', jsonb_build_object(
    -- The code stands on the machine itself.
    'name', concat_ws(' · ', name, asset_code), 'status', state.status
  )
  from safety_permit_assets join safety_equipment equipment on equipment.id = equipment_id
  join private.asset_states(p_organization, array(
    select equipment_id from safety_permit_assets where permit_id = any (p_permits)
  )) state on state.id = equipment_id
  where permit_id = any (p_permits) and not private.may_be_used(state.status)
$$;

-- The workers on these permits, as people call them.
create function private.crews_by_name(p_permits uuid[]) returns table (id uuid, name text)
language sql stable as $$
  select id, name
  from private.titles_of('WORKER', array(select worker_id from safety_permit_workers where permit_id = any (p_permits)))
$$;

-- The contractor who does the work, and those whose workers are on it.
create function private.contractor_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select permit.id, 1, issue.code, jsonb_build_object('name', name, 'status', issue.status, 'kind', kind)
  from (
    select distinct permit_type from safety_permits where id = any (p_permits) and contractor_id is not null
  ) type
  cross join lateral private.contractor_issues(p_organization, type.permit_type) issue
  join safety_permits permit on permit.id = any (p_permits) and permit.contractor_id = issue.contractor_id
    and permit.permit_type = type.permit_type
  union all
  select
    permit_id, 1,
    case when contractor.status in ('SUSPENDED', 'EXCLUDED') then 'WORKER_CONTRACTOR_BLOCKED' else 'WORKER_CONTRACTOR_NOT_ACTIVE' end,
    jsonb_build_object('name', named.name, 'contractor', contractor.name)
  from safety_permit_workers join safety_workers worker on worker.id = worker_id
  join private.crews_by_name(p_permits) named on named.id = worker_id
  join contractors contractor on contractor.id = worker.contractor_id
  where permit_id = any (p_permits) and contractor.status not in ('ACTIVE', 'RESTRICTED')
$$;

-- Whether the workers have learned what they do and are fit for it.
create function private.competence_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select permit_id, 1, 'WORKER_NOT_COMPETENT', jsonb_build_object('name', name) || case
    when barred is null then '{}'
    -- Outside parties are not told what physicians have found.
    when barred = 'UNFIT' and private.reads_personal_data(private.find_member()) then '{"status": "UNFIT"}'
    else '{"status": "BARRED"}'
  end::jsonb
  from private.competence_on_permits(p_organization, p_permits) join private.crews_by_name(p_permits) on id = worker_id
  where not is_competent
  union all
  select permit_id, 2, 'COMPETENCY_REQUIREMENT_MISSING', jsonb_build_object(
    'name', name, 'requirementEn', title_en, 'requirementAr', title_ar
  )
  from private.worker_requirement_gaps(p_organization, p_permits) join private.crews_by_name(p_permits) on id = worker_id
  where effect = 'BLOCK'
$$;

-- Whether the workers have read what they are to do, as it is now.
create function private.acknowledgement_blockers(p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select id, 1, 'ACK_NO_PERSONS', '{}'::jsonb from safety_permits
  where id = any (p_permits) and ack_required and not exists (select from safety_permit_workers where permit_id = id)
  union all
  select permit.id, 4, 'ACK_MISSING', jsonb_build_object('count', count(*), 'names', jsonb_agg(name order by name))
  from safety_permits permit join safety_permit_workers on permit_id = permit.id
  join private.crews_by_name(p_permits) worker on worker.id = worker_id
  where permit.id = any (p_permits) and ack_required and acknowledged_revision is distinct from revision
  group by permit.id
$$;

-- The permit for cold work under which this work goes on.
create function private.cold_work_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select id, 1, 'COLD_PERMIT_MISSING', '{}'::jsonb
  from safety_permits join private.permit_policies(p_organization) using (permit_type)
  where id = any (p_permits) and requires_cold_parent and parent_permit_id is null
  union all
  select permit.id, step, code, jsonb_build_object('name', parent.permit_number)
  from safety_permits permit join safety_permits parent on parent.id = permit.parent_permit_id
  cross join lateral (values
    (1, 'COLD_PERMIT_CLOSED', not private.is_live(parent.status)),
    (4, 'COLD_PERMIT_NOT_WORKING', private.is_live(parent.status) and not private.is_working(parent.status))
  ) rule (step, code, is_broken)
  where permit.id = any (p_permits) and is_broken
$$;

create function private.signature_blockers(p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select permit.id, 2, 'CSO_NOT_AUTHORIZED', '{}'::jsonb
  from safety_permits permit join safety_permit_signoffs signoff on permit_id = permit.id
    and signoff.revision = permit.revision and signoff.role = 'CONTRACTOR_SAFETY' and stage = 'APPROVAL'
  where permit.id = any (p_permits) and effective_start is null and not private.is_cso_of(signer_id, permit)
  union all
  select id, 2, 'SIGNOFF_MISSING', jsonb_build_object('roles', missing)
  from safety_permits permit cross join lateral private.missing_signoffs(permit) missing
  where id = any (p_permits) and missing is not null
$$;

create function private.control_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select permit_id, 3, 'CRITICAL_CONTROL_NOT_VERIFIED', jsonb_build_object(
    'names', jsonb_agg(code || ' ' || title_en order by code), 'namesAr', jsonb_agg(code || ' ' || title_ar order by code)
  )
  from private.control_states_of_permits(p_organization, p_permits) where state not in ('VERIFIED', 'NOT_APPLICABLE')
  group by permit_id
$$;

-- Air changes: a test says nothing about the next shift, nor about another tank, one that people had to leave since, or one whose
-- feed was shut off only later, be it under the permit for cold work: whoever is inside was stopped with that. While a permit is
-- rejected, bad air that is found there is not written on it. Only a test of the last 2 hours lets people in.
create function private.gas_test_counts(p_permit uuid, p_tested_at timestamptz) returns boolean
language sql stable as $$
  select (
    select p_tested_at > greatest(
      area_since, now() - case when status in ('READY', 'SUSPENDED') then interval '2 hours' else interval '12 hours' end, (
        select max(verified_at) from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id in (p_permit, above)
      )
    ) and not exists (
      select from safety_permit_transitions
      -- The stops of a shift before are not noted on the next one. Its locks are, as far as that needs them.
      where permit_id = any (array(select private.origins_of(above)) || p_permit)
        and to_status in ('SUSPENDED', 'REJECTED') and at > p_tested_at
    )
    from safety_permits cross join lateral (
      select case when not private.is_working(status) then parent_permit_id end as above
    ) cold
    where id = p_permit
  )
$$;

-- A test that judges nothing neither helps nor harms.
create function private.gas_test_blockers(p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select permit.id, 3, case when result = 'FAIL' then 'GAS_TEST_FAILED' else 'GAS_TEST_REQUIRED' end, '{}'::jsonb
  from safety_permits permit left join lateral (
    select result, tested_at from safety_permit_gas_tests
    where permit_id = permit.id and result <> 'RECORDED' order by tested_at desc limit 1
  ) last on true
  where permit.id = any (p_permits) and case permit_type
    when 'CONFINED_SPACE' then result = 'FAIL' or private.gas_test_counts(permit.id, tested_at) is not true
    when 'HOT_WORK' then result = 'FAIL'
  end
$$;

create function private.isolation_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select id, 2, 'ISOLATION_REQUIRED', '{}'::jsonb
  from safety_permits join private.permit_policies(p_organization) using (permit_type)
  where id = any (p_permits) and requires_isolation and not exists (select from safety_permit_isolations where permit_id = id)
  union all
  -- A released one is never applied again. Until the approval, anybody who writes permits can name another.
  select
    permit_id, case plan.status when 'RELEASED' then 2 else 3 end, 'ISOLATION_NOT_VERIFIED',
    jsonb_build_object('name', private.isolation_name(plan))
  from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
  join safety_permits permit on permit.id = permit_id
  where permit_id = any (p_permits) and plan.status <> 'VERIFIED'
    -- Once a crew has handed back, the next one proves it dead anew. What goes on around it goes on.
    and not (plan.status = 'APPLIED' and private.is_working(permit.status))
$$;

-- Other work in the same place and time.
create function private.neighbour_blockers(p_organization uuid, p_permits uuid[]) returns setof private.blocker
language sql stable as $$
  select permit_id, step, code, jsonb_build_object('count', count(*))
  from private.permit_overlaps(p_organization, p_permits)
  join (values ('BLOCK', 3, 'SIMOPS_BLOCK'), ('WARNING', 4, 'SIMOPS_WARNING')) rule (verdict, step, code) using (verdict)
  group by permit_id, step, code
$$;

-- Everything that stands in the way of the given permits, in the order of its steps, but for what somebody has accepted
-- for a while. Of other work, `permit_overlaps` knows that. `stops` is the reason for which it stops work that goes on, too.
create function private.permit_blockers(p_organization uuid, p_permits uuid[])
returns table (permit_id uuid, step int, code text, blocker jsonb, stops text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_permits uuid[] := array(select id from safety_permits where organization_id = p_organization and id = any (p_permits));
begin
  return query
  select found.permit_id, found.step, found.code, jsonb_strip_nulls(jsonb_build_object('code', found.code) || more), found.stops
  from (
    select 1 as place, null as stops, * from private.time_blockers(v_permits)
    union all select 2, null, * from private.form_blockers(v_permits)
    union all select 3, null, * from private.plan_blockers(v_permits)
    union all select 4, null, * from private.lift_plan_blockers(p_organization, v_permits)
    union all select 5, case when asset.code <> 'LIFTING_NEEDS_ASSET' then 'FAILED_CONTROL' end, *
      from private.asset_blockers(p_organization, v_permits) asset
    union all select 6, 'CONTRACTOR_ELIGIBILITY', * from private.contractor_blockers(p_organization, v_permits)
    union all select 7, 'CHANGED_CONDITIONS', * from private.competence_blockers(p_organization, v_permits)
    union all select 8, null, * from private.acknowledgement_blockers(v_permits)
    union all select 9, null, * from private.cold_work_blockers(p_organization, v_permits)
    union all select 10, null, * from private.signature_blockers(v_permits)
    union all select 11, null, * from private.control_blockers(p_organization, v_permits)
    union all select 12, 'FAILED_CONTROL', * from private.gas_test_blockers(v_permits)
    union all select 13, null, * from private.isolation_blockers(p_organization, v_permits)
    union all select 14, case near.code when 'SIMOPS_BLOCK' then 'SIMOPS_CONFLICT' end, *
      from private.neighbour_blockers(p_organization, v_permits) near
  ) found
  where not exists (
    select from private.accepted_risks accepted
    where accepted.permit_id = found.permit_id and accepted.code = found.code and found.code <> 'SIMOPS_BLOCK'
  )
  order by found.permit_id, found.step, place, found.code, more ->> 'name';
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
