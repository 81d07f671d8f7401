-- Hides a record from everyone and keeps it, with what is part of it. Its activity log says who did so, and why.
-- Answers whether it did: what was sent or approved in the meantime stays, unless `p_even_sent`.
create function private.hide_record(p_kind private.record_kinds, p_id uuid, p_reason text, p_even_sent boolean)
returns boolean
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_hidden uuid;
  v_part private.record_kinds;
  v_part_id uuid;
begin
  execute format(
    'update %s set deleted_at = now()
     where id = $1 and deleted_at is null and ($2 or private.is_draft(status)) returning id', p_kind.records
  ) into v_hidden using p_id, p_even_sent;
  if v_hidden is null then
    return false;
  end if;
  perform private.log_event(p_kind.key, p_id, 'DELETED', p_note => p_reason);
  for v_part in select * from private.record_kinds where part_of = p_kind.key loop
    for v_part_id in execute format('select id from %s where %I = $1', v_part.records, v_part.part_of_column) using p_id
    loop
      perform private.hide_record(v_part, v_part_id, p_reason, true);
    end loop;
  end loop;
  return true;
end
$$;

create function delete_norva_site_safety_record(p_type text, p_id uuid, p_reason text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_kind private.record_kinds := private.private_kind(p_type);
  v_reason text := private.typed(p_reason);
begin
  if private.access_to(p_type, p_id) = 'VIEW' then
    raise exception 'YOU DO NOT HAVE ACCESS TO DELETE THIS RECORD';
  elsif not private.hide_record(v_kind, p_id, v_reason, me.role = 'owner' and v_reason is not null) then
    if me.role = 'owner' then
      raise exception 'A REASON IS REQUIRED TO DELETE AN APPROVED OR SUBMITTED RECORD';
    end if;
    raise exception 'ONLY THE OWNER MAY DELETE AN APPROVED OR SUBMITTED RECORD';
  end if;
  return json_build_object('success', true);
end
$$;
grant execute on function delete_norva_site_safety_record to authenticated;
