-- Who may take which role on a permit, and who is told of it.

-- Whoever has a permit's next step, answers for it or is to take it over reads the plans that it names, until it ends. While
-- the work stands still, they also read the version that has taken the place of its statement: it may have to go on by that.
update private.record_kinds set read_by = read_by || $read_by$
  or record.id in (
    select unnest(array[method_statement_id, risk_assessment_id, case
      when not private.is_working(permit.status)
        and (select is_superseded from safety_method_statements where id = method_statement_id)
        then private.version_in_force(method_statement_id)
    end]) from safety_permits permit
    where private.is_live(permit.status) and (
      current_assignee = me.id
      or permit.id in (select permit_id from safety_permit_responsibilities where me.id in (user_id, nominee_id))
    )
  )
$read_by$ where key in ('METHOD_STATEMENT', 'RISK_ASSESSMENT');

-- Why somebody may not take a role on a permit; null for whoever may.
create function private.reason_against(p_user uuid, p_role text, p_permit safety_permits) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select case
      when person.id is null or person.status <> 'active' then 'NOT_AN_ACTIVE_MEMBER'
      when person.role in ('viewer', 'reviewer') then 'ROLE_CANNOT_ACT_ON_PERMITS'
      when not exists (select from user_signatures where user_id = p_user and status = 'ACTIVE') then 'NO_APPROVED_SIGNATURE'
      else case p_role
        when 'AREA_OWNER' then case when job_function not in ('AREA_MANAGER', 'AREA_RESPONSIBLE') then 'NOT_AN_AREA_OWNER' end
        when 'SAFETY_OFFICER' then case
          when contractor_id is not null or job_function not in ('SAFETY_MANAGER', 'SAFETY_OFFICER', 'PERMIT_APPROVER')
            then 'NOT_AN_OWNER_SAFETY_OFFICER'
        end
        when 'CSO' then case
          when p_permit.contractor_id is null then 'NO_CONTRACTOR_ON_PERMIT'
          when contractor_id <> p_permit.contractor_id then 'OTHER_CONTRACTOR'
          when not private.is_cso_of(p_user, p_permit) then 'NOT_AN_AUTHORIZED_CSO'
        end
        -- The side that asked for the work holds its permit, or the contractor who does it.
        when 'PERMIT_HOLDER' then case
          when contractor_id is distinct from (select requester.contractor_id from users requester where id = p_permit.requested_by)
            and contractor_id is distinct from p_permit.contractor_id then 'NOT_THE_REQUESTING_SIDE'
        end
        else 'UNKNOWN_ROLE'
      end
    end
    from (select p_user as id) asked
    left join (
      select people.*, coalesce(job_function, '') as job_function, contractor_id
      from private.people people join users using (id) where people.organization_id = p_permit.organization_id
    ) person using (id)
  );
end
$$;

-- Whether somebody already answers for a permit in another role, or asked for it: whoever did may also hold it, and nothing else.
create function private.has_other_role(p_user uuid, p_role text, p_permit safety_permits) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return p_role <> 'PERMIT_HOLDER' and p_user = p_permit.requested_by or exists (
    select from safety_permit_responsibilities where permit_id = p_permit.id and user_id = p_user and role <> p_role
  );
end
$$;

create function private.refusal_of_candidate(p_user uuid, p_role text, p_permit safety_permits) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return coalesce('THIS PERSON CANNOT TAKE THIS STEP: ' || private.reason_against(p_user, p_role, p_permit), case
    when private.has_other_role(p_user, p_role, p_permit) then 'THE SAME PERSON CANNOT TAKE TWO ROLES ON ONE PERMIT'
  end);
end
$$;

-- The same for whoever is chosen for a step.
create function private.require_candidate(p_user uuid, p_role text, p_permit safety_permits) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_refusal text;
begin
  -- Somebody may be deactivating them.
  perform from users where id = p_user for share;
  v_refusal := case
    when p_user is null then 'CHOOSE WHO TAKES THE NEXT STEP' else private.refusal_of_candidate(p_user, p_role, p_permit)
  end;
  if v_refusal is not null then
    raise exception using message = v_refusal;
  end if;
end
$$;

create function private.role_of_stage(p_stage text) returns text
language sql immutable as $$
  select case p_stage when 'AREA_REVIEW' then 'AREA_OWNER' when 'CSO_REVIEW' then 'CSO' else 'SAFETY_OFFICER' end
$$;

-- Who takes a step: whoever was chosen or, where no safety officer could close the permit, the owner.
create function private.taker_of_stage(p_permit safety_permits, p_stage text, p_chosen uuid) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_owner uuid := (private.people_with_role(p_permit.organization_id, '{owner}'))[1];
begin
  if p_stage = 'CLOSURE_SAFETY' and v_owner is not null and not exists (
    select from private.people
    where organization_id = p_permit.organization_id
      and private.refusal_of_candidate(id, 'SAFETY_OFFICER', p_permit) is null
  ) then
    return v_owner;
  end if;
  perform private.require_candidate(p_chosen, private.role_of_stage(p_stage), p_permit);
  return p_chosen;
end
$$;

-- Who lets a suspended permit go on; nobody in particular once the time is over for which its safety officer took it.
create function private.officer_of_stopped(p_permit safety_permits) returns uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_officer safety_permit_responsibilities;
begin
  select * into v_officer from safety_permit_responsibilities where permit_id = p_permit.id and role = 'SAFETY_OFFICER';
  return case when v_officer.window_end <= now() then null else coalesce(v_officer.user_id, p_permit.approved_by) end;
end
$$;

-- Everybody who answers for a permit, and who asked for it, or only the one in a role; in place of whoever has left, those who
-- run the organisation.
create function private.people_of_permit(p_permit uuid, p_role text default null) returns setof uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select distinct unnest(private.who_acts(organization_id, person, private.permit_roles()))
  from safety_permits permit cross join lateral (
    select requested_by as person, 'REQUESTER' as role
    union
    select user_id, responsibility.role from safety_permit_responsibilities responsibility where permit_id = permit.id
  ) people
  where id = p_permit and (p_role is null or role = p_role);
end
$$;

-- Who has to know at once what happens to a crew: whoever answers for its permit and, while it may be there, its contractor's
-- people, who see the permit. Of its times and steps they read in their list.
create function private.people_of_crew(p_permit uuid) returns setof uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select private.people_of_permit(p_permit)
  union
  select person.id from safety_permits permit join users person on person.contractor_id = permit.contractor_id
  where permit.id = p_permit and private.holds_area(permit) and private.can_act(person.id, private.permit_roles());
end
$$;

create function private.tell_of_permit(
  p_permit uuid, p_notice text, p_reason text, p_except uuid, p_priority text default 'NORMAL', p_role text default null
) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify_of_record(
    person, p_notice, 'PERMIT', p_permit, jsonb_build_object('reason', coalesce(p_reason, '')), p_priority
  )
  from private.people_of_permit(p_permit, p_role) person where person is distinct from p_except
$$;

-- Tells the crews of these permits, but for those in `p_told`, what happens beside their work: each person once, by the numbers of
-- all their permits there.
create function private.tell_crews(
  p_permits uuid[], p_data jsonb, p_told uuid[], p_priority text default 'NORMAL', p_notice text default 'PERMIT_MOC_WARNING'
) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify_of_record(
    person, p_notice, 'PERMIT', (array_agg(id order by permit_number))[1],
    jsonb_build_object('subject', string_agg(permit_number, '، ' order by permit_number)) || p_data, p_priority
  )
  from safety_permits cross join lateral private.people_of_crew(id) person
  where id = any (p_permits) and person <> all (p_told)
  group by person
$$;
