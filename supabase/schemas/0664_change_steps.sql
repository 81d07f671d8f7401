-- How a change request goes from one state to the next, and who may take each step.

-- What an implementation still lacks.
create function private.check_implementation(p_change safety_moc) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_unanswered int := (
    select count(*) from unnest('{SPEC, PROCEDURES, HAZARD_ANALYSIS, TRAINING, DOCUMENTS, COMMUNICATED}'::text[]) item
    where (p_change.pssr -> item ->> 'answer' in ('YES', 'NA')) is not true
  );
  v_undecided int := (select count(*) from safety_moc_impacts where moc_id = p_change.id and action is null);
begin
  if p_change.status = 'IMPLEMENTED' then
    raise exception 'THIS CHANGE IS IMPLEMENTED ALREADY';
  elsif p_change.status <> 'APPROVED' and (p_change.status <> 'SUBMITTED' or p_change.change_type <> 'EMERGENCY') then
    raise exception 'THE CHANGE MUST BE APPROVED FIRST (ONLY AN EMERGENCY CHANGE MAY START BEFORE APPROVAL)';
  elsif v_unanswered > 0 then
    raise exception 'COMPLETE THE PRE-START REVIEW FIRST (%)', v_unanswered;
  elsif v_undecided > 0 then
    raise exception 'DECIDE EVERY AFFECTED OBJECT FIRST (% UNDECIDED)', v_undecided;
  end if;
end
$$;

-- What a closure still lacks.
create function private.check_change_closure(p_change safety_moc, p_note text, p_outcome text) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_actions int := private.open_actions_of(p_change.id);
  v_impacts int := (select count(*) from safety_moc_impacts where moc_id = p_change.id and status = 'OPEN');
begin
  if p_change.status <> 'IMPLEMENTED' then
    raise exception 'ONLY AN IMPLEMENTED CHANGE CAN BE CLOSED';
  elsif private.awaits_decision(p_change) then
    raise exception 'AN EMERGENCY CHANGE MUST BE APPROVED BEFORE IT IS CLOSED';
  elsif v_actions > 0 then
    raise exception '% ACTION(S) OF THIS CHANGE ARE NOT VERIFIED OR CANCELLED YET', v_actions;
  elsif v_impacts > 0 then
    raise exception '% AFFECTED OBJECT(S) HAVE NOT REACHED THEIR GOVERNED RESOLUTION YET', v_impacts;
  elsif p_change.change_type = 'TEMPORARY' and (p_outcome in ('REVERTED', 'MADE_PERMANENT')) is not true then
    raise exception 'SAY WHETHER THE TEMPORARY CHANGE WAS REVERTED OR MADE PERMANENT';
  elsif p_note is null then
    raise exception 'A CLOSING NOTE IS REQUIRED';
  end if;
end
$$;

-- Sends a draft to whoever decides it, and finds what it touches. What was answered and decided in an earlier round spoke
-- of an earlier text. Of a change that was made, what a decision still waits for goes on to count.
create function private.submit_change(me private.member, p_change safety_moc, p_approver uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if p_change.status <> 'DRAFT' then
    raise exception 'ONLY A DRAFT CAN BE SUBMITTED';
  elsif '' in (p_change.description, p_change.reason, p_change.technical_basis) then
    raise exception 'DESCRIBE THE CHANGE, ITS REASON AND ITS TECHNICAL BASIS BEFORE SUBMITTING';
  elsif p_change.hazards = '' or p_change.risk_before is null or p_change.risk_after is null then
    raise exception 'ASSESS THE HAZARDS AND THE RISK BEFORE AND AFTER THE CHANGE BEFORE SUBMITTING';
  elsif not exists (select from private.final_approvers(me) where id = p_approver) then
    raise exception 'CHOOSE AN ACTIVE OWNER, ADMIN OR REVIEWER TO APPROVE THE CHANGE';
  elsif p_approver = p_change.created_by then
    raise exception 'THE REQUESTER CANNOT APPROVE THEIR OWN CHANGE';
  end if;
  update safety_moc set
    status = 'SUBMITTED', approver_id = p_approver, decided_at = null, decision_note = null, pssr = '{}'
  where id = p_change.id;
  delete from safety_moc_impacts
  where moc_id = p_change.id and not (private.is_made(p_change) and action is not null and status = 'OPEN');
  perform private.find_impacts(p_change);
  perform private.notify_of_record(p_approver, 'MOC_APPROVAL_REQUESTED', 'MOC', p_change.id);
end
$$;

-- Decides a change. One that was done already stays done when it is approved, and has to be undone or revised otherwise. Work
-- that carries out a refused one stops, or goes back to whoever asked for it.
create function private.decide_change(me private.member, p_change safety_moc, p_action text, p_note text) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_status text := case
    when p_action = 'REJECT' then 'REJECTED'
    when p_change.status = 'SUBMITTED' then 'APPROVED'
    else 'IMPLEMENTED'
  end;
  v_permits uuid[];
begin
  if not private.awaits_decision(p_change) then
    raise exception 'THIS CHANGE REQUEST IS NOT AWAITING A DECISION';
  elsif me.role <> 'owner' and me.id is distinct from p_change.approver_id then
    raise exception 'ONLY THE CHOSEN APPROVER OR THE OWNER MAY DECIDE';
  elsif me.id = p_change.created_by then
    raise exception 'THE REQUESTER CANNOT APPROVE THEIR OWN CHANGE';
  elsif p_action = 'REJECT' and p_note is null then
    raise exception 'A REASON IS REQUIRED TO REJECT';
  end if;
  update safety_moc set status = v_status, decided_at = now(), decision_note = p_note where id = p_change.id;
  if p_action = 'REJECT' then
    v_permits := array(select (permit).id from private.permits_of_change(p_change.id) where reason = 'NAMES_IT');
    perform private.hold_permits(v_permits);
    perform private.carry_out_for_permit(me, id, 'REAPPROVAL', p_change.moc_number || ' · ' || p_note)
    from unnest(v_permits) id;
  end if;
  perform private.settle_notices('MOC_APPROVAL_REQUESTED', p_change.id);
  perform private.notify_of_record(
    p_change.created_by, case p_action when 'REJECT' then 'MOC_REJECTED' else 'MOC_APPROVED' end, 'MOC', p_change.id
  );
end
$$;

create function transition_norva_site_safety_moc(
  p_id uuid, p_action text, p_note text, p_approver_id uuid, p_outcome text, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  -- A reviewer decides what was sent to them, and takes no other step.
  me private.member := case when p_action in ('APPROVE', 'REJECT') then private.member() else private.writer() end;
  v_change safety_moc;
  v_note text := private.typed(p_note);
begin
  perform private.settle_impacts(me.organization_id);
  v_change := private.change_to_move(me, p_id);
  perform private.refuse_unseen(v_change.edits, p_seen);
  if p_action in ('SUBMIT', 'CANCEL') and me.id <> v_change.created_by and me.role not in ('owner', 'admin') then
    raise exception 'ONLY THE REQUESTER, THE OWNER OR AN ADMIN MAY %', case p_action when 'SUBMIT' then 'CHANGE THIS' else 'CANCEL IT' end;
  end if;
  case p_action
    when 'SUBMIT' then perform private.submit_change(me, v_change, p_approver_id);
    when 'APPROVE' then perform private.decide_change(me, v_change, p_action, v_note);
    when 'REJECT' then perform private.decide_change(me, v_change, p_action, v_note);
    when 'IMPLEMENT' then
      perform private.check_implementation(v_change);
      update safety_moc set status = 'IMPLEMENTED', implemented_before_approval = v_change.status = 'SUBMITTED' where id = p_id;
    when 'CLOSE' then
      perform private.check_change_closure(v_change, v_note, p_outcome);
      update safety_moc set status = 'CLOSED', closure_note = v_note,
        temporary_outcome = case change_type when 'TEMPORARY' then p_outcome end
      where id = p_id;
    when 'CANCEL' then
      if v_change.status = 'IMPLEMENTED' then
        raise exception 'THIS CHANGE REQUEST CANNOT BE CANCELLED NOW';
      elsif v_note is null then
        raise exception 'A REASON IS REQUIRED TO CANCEL';
      end if;
      update safety_moc set status = 'CANCELLED', cancel_note = v_note where id = p_id;
    else raise exception 'INVALID ACTION';
  end case;
  update safety_moc set updated_at = clock_timestamp() where id = p_id returning * into v_change;
  perform private.log_event('MOC', p_id, p_action, v_change.status, p_note);
  return json_build_object('success', true);
end
$$;
grant execute on function transition_norva_site_safety_moc to authenticated;

create function private.dashboard_of_changes(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with change as materialized (
      select
        change, change.*, private.is_overdue(change, (select private.today(me.organization_id))) as is_overdue,
        -- The chosen approver may be away.
        status = 'IMPLEMENTED' and private.awaits_decision(change) and created_by <> me.id
          and (approver_id = me.id or me.role = 'owner') as is_late_for_me
      from safety_moc change where organization_id = me.organization_id
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'mocOpen', count(*) filter (
          where status = 'DRAFT' or private.is_under_way(change) or private.is_made(change)
        ),
        'mocTemporaryOverdue', count(*) filter (where is_overdue),
        -- What waits for a decision before it is done is counted with the other final approvals.
        'myApprovals', count(*) filter (where is_late_for_me)
      ),
      'mocByStatus', (
        select coalesce(jsonb_object_agg(status, count), '{}')
        from (select status, count(*) from change group by status) counted
      ),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', case when is_late_for_me then 'MOC_AWAITING' else 'MOC_OVERDUE' end,
        'id', id, 'title', name, 'due', case when not is_late_for_me then end_date end, 'sev', 1
      )) filter (where is_late_for_me or is_overdue and me.role not in ('reviewer', 'viewer')), '[]')
    )
    from change
  );
end
$$;

create function private.dashboard_sections_of_changes(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object(
      'mocAwaiting', count(*) filter (where private.awaits_decision(change)),
      'mocImpactsOpen', (
        select count(*) from safety_moc_impacts impact join safety_moc touching on touching.id = moc_id
        where impact.organization_id = me.organization_id and impact.status = 'OPEN' and private.is_under_way(touching)
      )
    ))
    from safety_moc change where organization_id = me.organization_id
  );
end
$$;

create function private.leading_indicators_of_changes(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object(
      'overdueMoc', count(*) filter (where private.is_overdue(change, (select private.today(me.organization_id))))
    ))
    from safety_moc change where organization_id = me.organization_id
  );
end
$$;
