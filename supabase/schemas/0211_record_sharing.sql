-- Refuses to give somebody more than view access whose role does not write such records.
create function private.check_may_write(p_role text, p_kind private.record_kinds) returns void
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  if private.writes(p_role, p_kind) then
    return;
  end if;
  case p_role
    when 'reviewer' then
      raise exception 'A REVIEWER IS GIVEN VIEW ACCESS; SEND THE RECORD FOR FINAL APPROVAL INSTEAD';
    when 'supervisor' then
      raise exception 'A SITE SUPERVISOR CAN ONLY BE GIVEN VIEW ACCESS TO METHOD STATEMENTS AND RISK ASSESSMENTS';
    when 'work_supervisor' then raise exception 'WORK SUPERVISORS WORK ON PERMITS ONLY';
    else raise exception 'A VIEWER CAN ONLY BE GIVEN VIEW ACCESS';
  end case;
end
$$;

create function list_norva_site_safety_record_shares(p_record_type text, p_record_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  perform private.member();
  perform private.access_to(p_record_type, p_record_id);
  return (
    select coalesce(json_agg(json_build_object(
      'userId', person.id,
      'name', person.name,
      'role', person.role,
      'permission', permission,
      'sharedByName', sharer.name
    ) order by share.created_at, person.id), '[]')
    from safety_record_shares share
    join private.people person on person.id = user_id
    join private.people sharer on sharer.id = shared_by
    where record_type = p_record_type and record_id = p_record_id
  );
end
$$;

-- Shows a record to a colleague, or changes what they may do with it. Nobody gives more than they have, and whom its
-- creator or the owner lets approve it, only they stop.
create function share_norva_site_safety_record(
  p_record_type text,
  p_record_id uuid,
  p_user_id uuid,
  p_permission text
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_kind private.record_kinds := private.private_kind(p_record_type);
  v_access text := private.access_to(p_record_type, p_record_id);
  v_person private.people;
begin
  select * into v_person from private.people
  where id = p_user_id and organization_id = me.organization_id and status <> 'suspended';
  if v_access = 'VIEW' then
    raise exception 'ONLY SOMEONE WHO CAN EDIT THIS RECORD CAN SHARE IT';
  elsif (p_permission in ('VIEW', 'EDIT', 'APPROVE')) is not true then
    raise exception 'INVALID PERMISSION';
  elsif v_person.id is null then
    raise exception 'MEMBER NOT FOUND IN THIS ORGANIZATION';
  elsif v_person.id = me.id then
    raise exception 'YOU ALREADY HAVE ACCESS';
  elsif p_permission = 'APPROVE' and v_access = 'EDIT' then
    raise exception 'NOT ALLOWED';
  elsif p_permission <> 'VIEW' then
    perform private.check_may_write(v_person.role, v_kind);
  end if;
  insert into safety_record_shares as share (record_type, record_id, user_id, permission, shared_by)
  values (p_record_type, p_record_id, p_user_id, p_permission, me.id)
  on conflict (record_type, record_id, user_id)
  do update set permission = excluded.permission, shared_by = excluded.shared_by
  where v_access = 'OWN' or excluded.permission = 'APPROVE' or share.permission <> 'APPROVE';
  if not found then
    raise exception 'ONLY THE CREATOR OR THE OWNER MAY STOP SOMEBODY FROM APPROVING THIS RECORD';
  end if;
  perform private.log_event(p_record_type, p_record_id, 'SHARED', p_note => v_person.name);
  perform private.notify_of_record(p_user_id, 'RECORD_SHARED', p_record_type, p_record_id);
  return json_build_object('success', true);
end
$$;

create function unshare_norva_site_safety_record(p_record_type text, p_record_id uuid, p_user_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_access text;
  v_permission text;
begin
  perform private.member();
  v_access := private.access_to(p_record_type, p_record_id);
  if v_access = 'VIEW' then
    raise exception 'ONLY SOMEONE WHO CAN EDIT THIS RECORD CAN CHANGE ITS SHARING';
  end if;
  delete from safety_record_shares
  where record_type = p_record_type and record_id = p_record_id and user_id = p_user_id
  returning permission into v_permission;
  if v_permission = 'APPROVE' and v_access <> 'OWN' then
    raise exception 'ONLY THE CREATOR OR THE OWNER MAY STOP SOMEBODY FROM APPROVING THIS RECORD';
  elsif found then
    perform private.log_event(
      p_record_type, p_record_id, 'UNSHARED', p_note => (select name from private.people where id = p_user_id)
    );
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_record_shares, share_norva_site_safety_record, unshare_norva_site_safety_record
to authenticated;
