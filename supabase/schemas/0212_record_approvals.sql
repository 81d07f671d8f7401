-- Final approval: a record is sent to one person, who approves or returns it. Kinds that take it name a
-- `returned_status`. What one asks for besides, such as work steps, its own table refuses when the status changes.

-- Refuses a decision on what somebody else has changed since it was read. What a page reads of a record carries its state
-- as `seen`: by whom it was written, each with the moment of their last change, or `text` for its fingerprint. It comes
-- back with the decision, unchanged; without it nothing is compared. What the caller has changed is no surprise to them.
create function private.refuse_unseen(p_now jsonb, p_seen jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me text := (private.find_member()).id;
begin
  if p_now - me <> p_seen - me then
    raise exception 'SOMEONE ELSE HAS JUST CHANGED THIS; READ IT AGAIN BEFORE YOU DECIDE' using hint = 'OVERTAKEN';
  end if;
end
$$;

-- Who has written in a version of a record, in its column `edits`, with the caller's change of this moment. What no person
-- has written is the system's.
create function private.with_edit(p_edits jsonb) returns jsonb
language sql volatile security definer set search_path = public, pg_temp as $$
  select p_edits || jsonb_build_object(coalesce((private.find_member()).id::text, 'SYSTEM'), clock_timestamp())
$$;

create function private.final_approvers(me private.member) returns setof private.people
language sql stable security definer set search_path = public, pg_temp as $$
  select * from private.people
  where organization_id = me.organization_id and status = 'active' and role in ('owner', 'admin', 'reviewer')
$$;

-- The kinds of record that wait for a chosen person's decision.
create function private.decided_kinds() returns setof private.record_kinds
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return query select * from private.record_kinds where private.has_column(records, approver_column);
end
$$;

-- What waits for this person's decision, of all kinds. One that speaks of an earlier plan of the work can only be made anew.
create function private.awaiting_approval(p_approvers uuid[]) returns table (record_type text, id uuid, name text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_kind private.record_kinds;
begin
  for v_kind in select * from private.decided_kinds() loop
    return query execute format(
      'select $2, id, %I::text from %s record
       where %I = any ($1) and status = $3 and to_jsonb(record) ->> ''deleted_at'' is null
         and to_jsonb(record) -> ''is_stale'' is distinct from ''true''',
      v_kind.name_column, v_kind.records, v_kind.approver_column
    ) using p_approvers, v_kind.key, v_kind.awaiting_status;
  end loop;
end
$$;

create function list_norva_site_safety_final_approvers() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object('id', id, 'name', name, 'role', role) order by name, id), '[]')
    from private.final_approvers(me)
  );
end
$$;

-- Sends a record that is written, or that its author has approved, to the one who decides.
create function submit_norva_site_safety_for_final_approval(
  p_record_type text,
  p_record_id uuid,
  p_approver_id uuid,
  p_note text
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author(p_record_type);
  v_kind private.record_kinds := private.record_kind(p_record_type);
  v_record jsonb := private.find_record(p_record_type, p_record_id);
  v_sent uuid;
begin
  if v_kind.returned_status is null then
    raise exception 'INVALID RECORD TYPE';
  elsif private.access_to(p_record_type, p_record_id) = 'VIEW' then
    raise exception 'YOU DO NOT HAVE ACCESS TO SUBMIT THIS RECORD';
  elsif not exists (select from private.final_approvers(me) where id = p_approver_id) then
    raise exception 'THE FINAL APPROVER MUST BE AN ACTIVE OWNER, ADMIN OR REVIEWER OF THIS ORGANIZATION';
  elsif p_approver_id::text in (me.id::text, v_record ->> 'created_by') then
    raise exception 'SOMEONE OTHER THAN THE REQUESTER MUST DECIDE';
  end if;
  execute format(
    'update %s set status = ''UNDER_REVIEW'', final_approver_id = $2,
       approval_level = null, approved_by = null, approved_at = null
     where id = $1 and deleted_at is null and (private.is_draft(status) or approval_level = ''SELF'')
     returning id', v_kind.records
  ) into v_sent using p_record_id, p_approver_id;
  if v_sent is null then
    raise exception 'ONLY A DRAFT OR SELF-APPROVED % CAN BE SUBMITTED FOR FINAL APPROVAL', replace(v_kind.key, '_', ' ');
  end if;
  perform private.log_event(p_record_type, p_record_id, 'SUBMIT', 'UNDER_REVIEW', p_note);
  perform private.notify_of_record(p_approver_id, 'FINAL_APPROVAL_REQUESTED', p_record_type, p_record_id);
  return json_build_object('success', true);
end
$$;

-- The final decision: 'APPROVED', or the kind's own status for a return. Each kind's function for it calls this one.
create function private.decide_finally(p_type text, p_id uuid, p_new_status text, p_reason text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_kind private.record_kinds := private.record_kind(p_type);
  v_approver text := private.find_record(p_type, p_id) ->> v_kind.approver_column;
  v_level text := case p_new_status when 'APPROVED' then 'FINAL' end;
  v_decided uuid;
begin
  perform private.access_to(p_type, p_id);
  if me.role <> 'owner' and (v_approver is distinct from me.id::text or me.role not in ('admin', 'reviewer')) then
    perform private.author(p_type);
    raise exception 'ONLY THE CHOSEN APPROVER OR THE OWNER MAY DECIDE';
  elsif (p_new_status in ('APPROVED', v_kind.returned_status)) is not true then
    raise exception 'INVALID STATUS';
  elsif v_level is null and private.typed(p_reason) is null then
    raise exception 'A REASON IS REQUIRED TO RETURN THE %', replace(v_kind.key, '_', ' ');
  end if;
  execute format(
    'update %s set status = $2, approval_level = $3, approved_by = $4, approved_at = $5
     where id = $1 and deleted_at is null and status = ''UNDER_REVIEW'' returning id', v_kind.records
  ) into v_decided using p_id, p_new_status, v_level,
    case when v_level is not null then me.id end, case when v_level is not null then now() end;
  if v_decided is null then
    raise exception 'ALREADY DECIDED';
  end if;
  perform private.log_event(
    p_type, p_id, case when v_level is null then 'REJECT' else 'APPROVE' end, p_new_status, p_reason, v_level
  );
  perform private.settle_notices('FINAL_APPROVAL_REQUESTED', p_id);
end
$$;

create function decide_norva_site_safety_risk_assessment(
  p_risk_assessment_id uuid,
  p_new_status text,
  p_reason text,
  p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.decide_finally('RISK_ASSESSMENT', p_risk_assessment_id, p_new_status, p_reason);
  perform private.refuse_unseen(edits, p_seen) from safety_risk_assessments where id = p_risk_assessment_id;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_final_approvers, submit_norva_site_safety_for_final_approval,
  decide_norva_site_safety_risk_assessment
to authenticated;

-- Records that were sent to the caller for the final decision. What waits for somebody who may no longer decide waits for the
-- owner.
create function private.dashboard_of_final_approvals(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'kpis', jsonb_build_object('myApprovals', count(*)),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', case record_type
          when 'METHOD_STATEMENT' then 'FINAL_APPROVAL_MS'
          when 'RISK_ASSESSMENT' then 'FINAL_APPROVAL_RA'
          else record_type || '_AWAITING'
        end,
        'id', id, 'title', name, 'sev', 2
      )), '[]')
    )
    from private.awaiting_approval(array(
      select id from private.people
      where organization_id = me.organization_id and case
        when status <> 'suspended' and role in ('owner', 'admin', 'reviewer') then id = me.id
        else me.role = 'owner'
      end
    ))
  );
end
$$;
