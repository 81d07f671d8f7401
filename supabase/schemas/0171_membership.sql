-- What the owner decides about colleagues: their role, what they do on site, and whether they still work here.

-- Who deactivated or reactivated whom, and why.
create table user_status_changes (
  id bigint generated always as identity primary key,
  user_id uuid not null references users,
  status text not null,
  reason text,
  changed_by uuid not null references users,
  changed_at timestamptz not null default now()
);
create index on user_status_changes (user_id);
create index on user_status_changes (changed_by);
alter table user_status_changes enable row level security;

-- A colleague whom the organisation's owner is about to change. Whoever else does so at that moment waits.
create function private.colleague(me private.member, p_id uuid) returns users
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_user users;
begin
  select * into v_user from users where id = p_id and organization_id = me.organization_id for update;
  if not found then
    raise exception 'USER NOT FOUND IN THIS ORGANIZATION';
  end if;
  return v_user;
end
$$;

-- Whoever has a job function holds one of the roles that it allows.
create function private.check_role_allowed(p_job_function text, p_role_id uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_role text := (select role_key from roles where id = p_role_id);
begin
  if exists (select from job_functions where key = p_job_function and v_role <> all (allowed_roles)) then
    raise exception 'THIS JOB FUNCTION DOES NOT ALLOW THE ROLE %', v_role;
  end if;
end
$$;

create function set_norva_site_safety_user_role(p_user_id uuid, p_role_key text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER CAN CHANGE ROLES');
  v_role uuid := (select id from roles where role_key = p_role_key);
  v_user users;
begin
  if v_role is null then
    raise exception 'INVALID ROLE';
  end if;
  v_user := private.colleague(me, p_user_id);
  if v_user.is_owner then
    raise exception 'THE OWNER ROLE CANNOT BE CHANGED HERE';
  end if;
  perform private.check_role_allowed(v_user.job_function, v_role);
  update users set role_id = v_role where id = v_user.id;
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_user_job_function(p_user_id uuid, p_job_function text, p_contractor_id uuid)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER CAN SET JOB FUNCTIONS');
  v_for_contractor boolean := (select contractor_side from job_functions where key = p_job_function);
  v_user users;
begin
  if v_for_contractor is null then
    raise exception 'UNKNOWN JOB FUNCTION';
  elsif v_for_contractor and p_contractor_id is null then
    raise exception 'CHOOSE THE CONTRACTOR THIS PERSON WORKS FOR';
  elsif not v_for_contractor and p_contractor_id is not null then
    raise exception 'ONLY CONTRACTOR JOB FUNCTIONS ARE LINKED TO A CONTRACTOR';
  elsif v_for_contractor
    and not exists (select from contractors where id = p_contractor_id and organization_id = me.organization_id) then
    raise exception 'CONTRACTOR NOT FOUND IN THIS ORGANIZATION';
  end if;
  v_user := private.colleague(me, p_user_id);
  if v_user.is_owner then
    raise exception 'THE OWNER''S JOB FUNCTION CANNOT BE CHANGED HERE';
  end if;
  perform private.check_role_allowed(p_job_function, v_user.role_id);
  update users set job_function = p_job_function, contractor_id = p_contractor_id where id = v_user.id;
  return json_build_object('success', true);
end
$$;

-- Takes every access from someone who leaves, on all devices and at once, and tells what they still hold, also to those who
-- run the organisation. Areas add to that by a function such as `private.held_of_permits(me)`, which is asked about the one
-- who leaves.
create function private.deactivate(p_user users) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_sessions int;
  v_leaver private.member := (
    select (id, organization_id, role)::private.member from private.people where id = p_user.id
  );
  v_held jsonb := private.ask_areas('held', v_leaver, '{"held": {"permitResponsibilities": 0}, "permits": [], "plans": []}');
  v_approvals int := (select count(*) from private.awaiting_approval(array[p_user.id]));
begin
  update users set status = 'suspended' where id = p_user.id;
  update user_signatures set status = 'SUSPENDED' where user_id = p_user.id and status = 'ACTIVE';
  update auth.users set banned_until = now() + interval '100 years' where id = p_user.auth_user_id;
  delete from auth.sessions where user_id = p_user.auth_user_id;
  get diagnostics v_sessions = row_count;
  -- Asked again, as after a lost answer, nobody is told twice.
  if p_user.status <> 'suspended' and (v_approvals > 0 or v_held -> 'permits' <> '[]' or v_held -> 'plans' <> '[]') then
    perform private.notify(
      person, 'PERSON_DEACTIVATED_HANDOFF', p_user.full_name,
      jsonb_strip_nulls(jsonb_build_object(
        'subject', p_user.full_name, 'approvals', v_approvals, 'permits', coalesce((
          select string_agg(number, ', ') from jsonb_array_elements_text(v_held -> 'permits') number
        ), '0'), 'reason', (
          select 'EMERGENCY_PLAN · ' || string_agg(title, ' · ') from jsonb_array_elements_text(v_held -> 'plans') title
        )
      ))
    )
    from unnest(private.people_with_role(p_user.organization_id, '{owner, admin}')) person;
  end if;
  return json_build_object(
    'sessionsRevoked', v_sessions, 'pendingApprovals', v_approvals,
    'permitResponsibilities', v_held #> '{held, permitResponsibilities}'
  );
end
$$;

-- Gives someone back what deactivating took. Whoever never accepted the invitation is invited again.
create function private.reactivate(p_user users) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update users set status = case when auth_user_id is null then 'invited' else 'active' end where id = p_user.id;
  update user_signatures set status = 'ACTIVE' where user_id = p_user.id and status = 'SUSPENDED';
  update auth.users set banned_until = null where id = p_user.auth_user_id;
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_user_status(p_user_id uuid, p_status text, p_reason text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER CAN DEACTIVATE OR REACTIVATE PEOPLE');
  v_user users;
begin
  if (p_status in ('active', 'suspended')) is not true then
    raise exception 'INVALID STATUS';
  elsif p_status = 'suspended' and private.typed(p_reason) is null then
    raise exception 'A REASON IS REQUIRED';
  end if;
  v_user := private.colleague(me, p_user_id);
  if v_user.is_owner then
    raise exception 'THE OWNER CANNOT BE DEACTIVATED';
  end if;
  -- Asked again, as after a lost answer, it does the same once more and notes it once.
  if (v_user.status = 'suspended') <> (p_status = 'suspended') then
    insert into user_status_changes (user_id, status, reason, changed_by)
    values (v_user.id, p_status, private.typed(p_reason), me.id);
  end if;
  return case p_status when 'suspended' then private.deactivate(v_user) else private.reactivate(v_user) end;
end
$$;

-- Hands what waits for one person's final approval to another, who is told. What the other made themselves goes to the
-- owner, so that nothing is left waiting for somebody who is gone.
create function reassign_norva_site_safety_final_approvals(p_from_user uuid, p_to_user uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER CAN REASSIGN APPROVALS');
  v_kind record;
  v_record uuid;
  v_approver uuid;
begin
  perform private.colleague(me, p_from_user);
  if not exists (select from private.final_approvers(me) where id = p_to_user and id <> p_from_user) then
    raise exception 'THE FINAL APPROVER MUST BE AN ACTIVE OWNER, ADMIN OR REVIEWER OF THIS ORGANIZATION';
  end if;
  for v_kind in select * from private.decided_kinds() loop
    for v_record, v_approver in execute format(
      'update %1$s record set %2$I = case %3$I when $2 then $3 else $2 end
       where %2$I = $1 and status = $4 and to_jsonb(record) ->> ''deleted_at'' is null
       returning id, %2$I', v_kind.records, v_kind.approver_column, v_kind.creator_column
    ) using p_from_user, p_to_user, me.id, v_kind.awaiting_status loop
      perform private.notify_of_record(
        v_approver,
        case when v_kind.returned_status is null then v_kind.key || '_APPROVAL_REQUESTED' else 'FINAL_APPROVAL_REQUESTED' end,
        v_kind.key, v_record
      );
    end loop;
  end loop;
  return json_build_object('success', true);
end
$$;

grant execute on function
  set_norva_site_safety_user_role, set_norva_site_safety_user_job_function, set_norva_site_safety_user_status,
  reassign_norva_site_safety_final_approvals
to authenticated;
