-- What the gate judges permits by. `0706_permit_blockers.sql` says what stands in their way.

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
create view private.permit_workers with (security_invoker = true) as
  select
    permit_id, worker_id, permit_type, private.activities_of_permit(permit_type) as activity_keys, permit.project_id,
    site_id, private.is_live(permit.status) as is_live
  from safety_permit_workers
  join safety_permits permit on permit.id = permit_id
  left join safety_projects project on project.id = permit.project_id;

-- A number out of a permit's form; none where it is missing, unreadable, below zero or beyond all measure.
create function private.measure(p_details jsonb, p_key text) returns numeric
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  return (
    select case when typed ~ '^([0-9]{1,9}([.][0-9]{1,30})?|[.][0-9]{1,30})$' then typed::numeric end
    from private.typed(p_details ->> p_key) typed
  );
end
$$;

-- A permit with those that took over from it, one after the other.
create function private.renewals_of(p_permit uuid) returns setof uuid
language plpgsql stable security definer rows 2 set search_path = public, pg_temp as $$
begin
  return query
  with recursive chain as (
    select p_permit as id
    union
    select renewal.id from chain join safety_permits renewal on renewed_from_id = chain.id
  )
  select id from chain;
end
$$;

-- A permit with those that it took over from.
create function private.origins_of(p_permit uuid) returns setof uuid
language plpgsql stable security definer rows 2 set search_path = public, pg_temp as $$
begin
  return query
  with recursive chain as (
    select id, renewed_from_id from safety_permits where id = p_permit
    union
    select earlier.id, earlier.renewed_from_id from chain join safety_permits earlier on earlier.id = chain.renewed_from_id
  )
  select id from chain;
end
$$;

-- Whether nobody has planned a lift with a machine where a lift plan was approved for these. The first crane or truck is no other one:
-- a hired one comes after its plan was approved. Slings and shackles tear every day: another one goes, unless it is known to lift less
-- than those of its type.
create function private.is_other_machine(p_machine uuid, p_planned uuid[]) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with lifting as (
      select
        asset.id = p_machine as is_new, asset_type_id, private.lifts_kg(asset) as lifts,
        type.code in ('CHAIN_SLING', 'WIRE_ROPE_SLING', 'TEXTILE_SLING', 'SHACKLE') as is_sling
      from safety_equipment asset join safety_asset_types type on type.id = asset_type_id
      join safety_asset_families family on family.id = family_id
      where asset.id = any (p_planned || p_machine) and family.code in ('LIFTING_EQUIPMENT', 'MOBILE_PLANT')
    )
    select case
      when is_sling then lifts < (select min(lifts) from lifting planned where not is_new and asset_type_id = another.asset_type_id)
      else exists (select from lifting where not is_new and not is_sling)
    end
    from lifting another where is_new
  );
end
$$;

-- The approved plans by which a permit's lifts are made. They hold for what took over from the permit that they name, too, and for the
-- machines that they were approved for, also while they wait for the approval of another one.
create function private.lift_plans_of(p_permit uuid) returns setof uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select plan.id from private.origins_of(p_permit) origin join safety_lift_plans plan on permit_id = origin
  where deleted_at is null and approved_machines is not null and not exists (
    select from safety_permit_assets asset
    where asset.permit_id = p_permit and equipment_id <> all (approved_machines)
      and private.is_other_machine(equipment_id, approved_machines)
  );
end
$$;

-- What is missing or wrong in what a type's form asks, by the code of what it blocks. A field that is asked here stands in
-- `NEEDED_FIELDS`, too, which marks it in the form, and its code in `MET_ON`, which leads to its step.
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
      if v_needed is null or coalesce(v_height, 0) = 0 then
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

-- What may be let go for now, because somebody took the risk upon them.
create view private.accepted_risks with (security_invoker = true) as
  select permit_id, created_at, unnest(blocker_codes) as code from safety_risk_acceptances
  where status = 'APPROVED' and now() between effective_from and expires_at;

-- Who meets whom:
-- 1. Two works are in one place when they have the same zone, or the same project and the same area, in any spelling.
-- 2. There, work that may not meet is stopped, and somebody looks first at any other.
-- 3. Where one area may lie in the other, or nobody can tell, somebody looks at work that may not meet, and at no other.
-- 4. Not so where their projects or zones are different ones.
-- 5. Work counts until its time is over and its area is handed back, or for 12 hours more.
--
-- A permit and the one for cold work that it belongs to are one work, by whichever shift, and so are two shifts of it.
--
-- Bad air reaches everybody in one place, or where one may lie in the other, and whoever names no area in the same project:
-- `p_all` gives all of them, also drafts, the shifts before and after, work that is planned for another time, and hot work after
-- which somebody still looks out for fire. `is_near` is false where nobody can tell.
--
-- `verdict` is 'BLOCK' where the two may not go on together, 'WARNING' where somebody has to look at them first, and
-- 'ACCEPTED' where somebody has. `conflicts` tells of any two that may not meet, also before either may start.
create function private.permit_overlaps(p_organization uuid, p_permits uuid[], p_all boolean default false)
returns table (permit_id uuid, other safety_permits, verdict text, conflicts boolean, is_near boolean)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with block as materialized (
    select * from private.simops_blocks(p_organization)
  ), live as materialized (
    select
      permit, (permit).id, (permit).permit_type, (permit).project_id, (permit).zone_id, (permit).parent_permit_id,
      (permit).renewed_from_id, tstzrange((permit).valid_from, until) as time, area, private.place_of(area) as place, array(
        select case (permit).permit_type when type_a then type_b else type_a end from block
        where (permit).permit_type in (type_a, type_b)
      ) as may_not_meet
    from (
      -- What has begun lasts until somebody or the clock has ended it.
      select permit, greatest(valid_to, case when effective_start is not null then now() end) as until
      from safety_permits permit
      where organization_id = p_organization and private.is_open(status)
      union all
      select permit, least(valid_to, max_active_until) + interval '12 hours'
      from safety_permits permit
      where organization_id = p_organization and status = 'EXPIRED' and private.holds_area(permit)
        and least(valid_to, max_active_until) > now() - interval '12 hours'
      union all
      select permit, now() from safety_permits permit
      where p_all and organization_id = p_organization and handed_back_at > now() - interval '1 day'
        and private.fire_watch_until(permit) is not null
    ) there
    cross join lateral (select private.words((permit).area) as area offset 0) typed
  ), met as materialized (
    select
      live.permit, other.permit as other, is_one_place, other.permit_type = any (live.may_not_meet) and not exists (
        -- Work that one asks for in its own form is planned together.
        select from safety_permit_checks
        where answer = 'YES' and (permit_id = live.id and linked_id = other.id or permit_id = other.id and linked_id = live.id)
      ) as is_dangerous,
      is_one_place or other.area is null or live.area is null or private.may_lie_in(other.place, live.place) is not null as is_near
    from live
    join live other on (other.time && live.time or p_all) and other.id <> live.id
    cross join lateral (
      select (other.zone_id = live.zone_id) is true
        or other.project_id is not distinct from live.project_id and (other.area = live.area) is true as is_one_place
    ) near
    where live.id = any (p_permits) and private.is_open((live.permit).status)
      and (
        is_one_place
        or (p_all or other.permit_type = any (live.may_not_meet))
          and (other.project_id <> live.project_id) is not true and (other.zone_id <> live.zone_id) is not true
          and coalesce(private.may_lie_in(other.place, live.place), not p_all or other.project_id = live.project_id)
      )
      and other.id is distinct from live.parent_permit_id and other.parent_permit_id is distinct from live.id
      and (
        p_all or (other.permit).status <> 'DRAFT'
          and other.id is distinct from live.renewed_from_id and other.renewed_from_id is distinct from live.id
          and (other.parent_permit_id = live.renewed_from_id or other.renewed_from_id = live.parent_permit_id) is not true
      )
  )
  select (permit).id, other, case
    -- Work that goes on is disturbed by work that goes on; whoever only prepares looks at all that may start.
    when not private.is_working((other).status) and (
      private.is_working((permit).status)
      or (other).status not in ('APPROVED', 'READY', 'SUSPENDED', 'EXPIRED')
    ) then null
    when is_dangerous and is_one_place then
      case
        -- With the work that was there when the risk was described, and where both were: who comes later is looked at again.
        when exists (
          select from private.accepted_risks accepted
          where code = 'SIMOPS_BLOCK' and (
            accepted.permit_id = (permit).id and (other).issued_at <= created_at
            or accepted.permit_id = (other).id and (permit).issued_at <= created_at
          ) and (created_at < greatest(
            (permit).area_since, (other).area_since, (permit).work_since, (other).work_since
          )) is not true
        ) then 'ACCEPTED'
        -- Of two that may not meet, the one that has come further goes on: what it left behind when it was stopped may still
        -- be dangerous. Where both are ready, or both stand still, as after a new rule, either may.
        when private.is_working((other).status) or (other).status = 'EXPIRED'
          or (other).status = 'SUSPENDED' and (permit).status <> 'SUSPENDED'
          or (other).status = 'READY' and (permit).status not in ('READY', 'SUSPENDED') then 'BLOCK'
      end
    when exists (
      select from safety_simops_acceptances accepted
      where accepted.permit_id = (permit).id and other_id = (other).id
        or accepted.permit_id = (other).id and other_id = (permit).id
    ) then 'ACCEPTED'
    else 'WARNING'
  end, is_dangerous, is_near
  from met;
end
$$;

-- Whether the contractor's safety officer has a step on a permit.
create function private.needs_cso(p_permit safety_permits) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select p_permit.contractor_id is not null and case cso_policy
      when 'ALL_CONTRACTOR_PERMITS' then true
      when 'SELECTED_TYPES' then coalesce((
        select requires_cso from private.permit_policies(p_permit.organization_id) where permit_type = p_permit.permit_type
      ), false)
      else false
    end
    from organization_settings where organization_id = p_permit.organization_id
  );
end
$$;

-- The sign-offs that a permit should have by now, and has not.
create function private.missing_signoffs(p_permit safety_permits) returns text[]
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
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
  );
end
$$;

-- Whether somebody may sign a permit as its contractor's safety officer today.
create function private.is_cso_of(p_user uuid, p_permit safety_permits) returns boolean
language sql stable security definer set search_path = public, pg_temp as $$
  select case
    -- A contractor that has designated nobody is signed for by anybody of its own.
    when not exists (
      select from safety_contractor_officers where contractor_id = p_permit.contractor_id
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
-- Whoever was found unfit, or has left, may do none: `barred` says why.
create function private.competence_on_permits(p_organization uuid, p_permits uuid[])
returns table (permit_id uuid, worker_id uuid, is_competent boolean, barred text, competent_until date)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  select named.permit_id, named.worker_id, case
    when barred is not null then false
    when activity_keys <> '{}' then competent_until is not null
  end, barred, competent_until
  from private.permit_workers named
  join safety_workers worker on worker.id = named.worker_id
  cross join lateral (select case
    when worker.status = 'INACTIVE' then 'BARRED'
    when 'UNFIT' = (select result from private.last_medical_exams exam where exam.worker_id = named.worker_id) then 'UNFIT'
  end as barred) ban
  cross join (select private.today(p_organization) as today offset 0) clock
  cross join lateral (
    select max(coalesce(expires_at, 'infinity')) as competent_until
    from private.certificates_for(named.worker_id, activity_keys, today)
  ) learned
  where named.permit_id = any (p_permits);
end
$$;
