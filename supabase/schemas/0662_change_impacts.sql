-- What a change touches. Each area answers for its own records, in its own file, by functions that are found by name:
--   private.impacts_of_<area>(p_change uuid) returns setof private.impact: the records that the change touches
--   private.outcome_for_<type>(p_id uuid, p_permit uuid, p_since timestamptz) returns text: how a record of this type has
--     since been found fit again; null while it has not.
--   private.carry_out_for_<type>(me private.member, p_id uuid, p_action text, p_reason text): what a decision does to the
--     record at once. Most types have none.

create table safety_moc_impacts (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  moc_id uuid not null references safety_moc on delete cascade,
  object_type text not null,
  object_id uuid not null,
  -- For what is touched on one permit only.
  context_permit_id uuid,
  label text not null,
  -- Where the record has an Arabic name of its own.
  label_ar text,
  reason text not null,
  cause text,
  status text not null default 'OPEN' check (status in ('OPEN', 'RESOLVED')),
  action text,
  decision_note text,
  decided_by uuid references users,
  decided_at timestamptz,
  -- Whether the work stood still from then on, or the next shift had taken it over.
  stops_work boolean not null default false,
  resolution text,
  unique nulls not distinct (moc_id, object_type, object_id, context_permit_id)
);
create index on safety_moc_impacts (organization_id, status);
create index on safety_moc_impacts (object_id);
create index on safety_moc_impacts (decided_by);
alter table safety_moc_impacts enable row level security;

-- The types in the order in which they are decided, and what may be decided on each. Work can be stopped; papers are
-- approved again, and everything else is checked again.
create function private.impact_decisions() returns table (object_type text, place bigint, actions text[])
language sql immutable as $$
  select type, place, '{NO_IMPACT, WARNING}'::text[] || case
    when type = 'PERMIT' then '{REVALIDATION, REAPPROVAL, SUSPEND, STOP}'::text[]
    when type in ('METHOD_STATEMENT', 'RISK_ASSESSMENT') then '{REAPPROVAL}'
    else '{REVALIDATION}'
  end
  from unnest('{
    PERMIT, SIMOPS, ISOLATION_PLAN, CRITICAL_CONTROL, METHOD_STATEMENT, RISK_ASSESSMENT, WORKER_COMPETENCY, CONTRACTOR
  }'::text[]) with ordinality listed (type, place)
$$;

-- Asks every area anew. What was decided stays; what nobody has decided and is touched no longer goes.
create function private.find_impacts(p_change safety_moc) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_area regproc;
begin
  delete from safety_moc_impacts where moc_id = p_change.id and action is null;
  for v_area in select private.areas_that('impacts') loop
    execute format(
      'insert into safety_moc_impacts (
         organization_id, moc_id, object_type, object_id, context_permit_id, label, label_ar, reason, cause
       )
       select $1, $2, impact.* from %s($2) impact
       on conflict do nothing', v_area
    ) using p_change.organization_id, p_change.id;
  end loop;
end
$$;

-- Resolves what was decided and has come true since: a statement was approved again, a permit went on.
create function private.settle_impacts(p_organization uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_impact safety_moc_impacts;
  v_outcome text;
begin
  for v_impact in
    select impact.* from safety_moc_impacts impact join safety_moc change on change.id = moc_id
    where impact.organization_id = p_organization and impact.status = 'OPEN' and action is not null
      and (private.is_under_way(change) or private.is_made(change))
    for update of impact skip locked
  loop
    execute format('select private.outcome_for_%s($1, $2, $3)', lower(v_impact.object_type)) into v_outcome
    using v_impact.object_id, v_impact.context_permit_id, v_impact.decided_at;
    if v_outcome is not null then
      update safety_moc_impacts set status = 'RESOLVED', resolution = v_outcome where id = v_impact.id;
      update safety_moc set updated_at = clock_timestamp() where id = v_impact.moc_id;
    end if;
  end loop;
end
$$;

-- A change wants this plan approved again, and nobody has since. What was decided on the work itself counts, or on that from
-- which it took over. Other work does not begin by it any more once the change is in place or has stopped somebody: until
-- then the plan is still right. Where the change does not name the plan, it is still right in other projects, but for those in
-- which the change has stopped somebody.
create function private.awaits_new_plan(p_permit uuid, p_plan uuid, p_approved_at timestamptz) returns boolean
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return p_plan is not null and exists (
    select from safety_moc_impacts plan join safety_moc change on change.id = moc_id
    join safety_permits permit on permit.id = p_permit
    cross join lateral (
      select
        bool_or(status = 'OPEN' or resolution is not distinct from 'ENDED')
          filter (where object_id in (select private.origins_of(p_permit))) as stops_this,
        bool_or(stops_work) as stops_any,
        bool_or(permit.project_id = (select project_id from safety_permits where id = object_id))
          filter (where stops_work) as stops_here
      from safety_moc_impacts where moc_id = change.id and object_type = 'PERMIT' and action is not null
    ) work
    where plan.object_id = p_plan and plan.action = 'REAPPROVAL' and (p_approved_at > plan.decided_at) is not true
      and (private.is_under_way(change) or private.is_made(change))
      and coalesce(
        stops_this,
        effective_start is null and (stops_any or private.is_made(change)) and (
          stops_here or plan.reason in ('NAMED', 'OF_STATEMENT') or (permit.project_id <> change.project_id) is not true
        )
      )
  );
end
$$;

create function private.timed_work_of_changes(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$ select private.settle_impacts(p_organization) $$;

create function list_norva_site_safety_mocs() returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  perform private.settle_impacts(me.organization_id);
  return (
    select coalesce(json_agg(json_build_object(
      'id', change.id, 'mocNumber', moc_number, 'title', title, 'changeType', change_type, 'category', category,
      'status', status, 'description', description, 'reason', reason, 'technicalBasis', technical_basis,
      'hazards', hazards, 'proceduresToUpdate', procedures_to_update, 'trainingRequired', training_required,
      'projectId', project_id, 'area', area, 'startDate', start_date, 'endDate', end_date, 'createdBy', created_by,
      'createdAt', created_at, 'approverId', approver_id, 'decidedAt', decided_at, 'decisionNote', decision_note,
      'riskBefore', risk_before, 'riskAfter', risk_after, 'impact', impact, 'pssr', pssr,
      'methodStatementId', method_statement_id, 'openActions', private.open_actions_of(change.id),
      'impactsOpen', coalesce(impacts.open, 0), 'impactsUndecided', coalesce(impacts.undecided, 0),
      'implementedBeforeApproval', implemented_before_approval, 'closureNote', closure_note, 'cancelNote', cancel_note,
      'temporaryOutcome', temporary_outcome, 'updatedAt', updated_at, 'seen', edits
    ) order by created_at desc, change.id), '[]')
    from safety_moc change
    left join (
      select moc_id, count(*) as open, count(*) filter (where action is null) as undecided
      from safety_moc_impacts where organization_id = me.organization_id and status = 'OPEN'
      group by moc_id
    ) impacts on moc_id = change.id and private.is_under_way(change)
    where organization_id = me.organization_id
  );
end
$$;

create function list_norva_site_safety_moc_impacts(p_moc_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  perform private.settle_impacts(me.organization_id);
  return (
    select coalesce(json_agg(json_build_object(
      'id', impact.id, 'objectType', object_type, 'objectId', object_id, 'contextPermitId', context_permit_id,
      'label', label, 'labelAr', label_ar, 'reason', reason, 'cause', cause, 'status', impact.status, 'action', action,
      'decisionNote', coalesce(decision_note, ''), 'decidedByName', coalesce(decider.name, ''), 'decidedAt', decided_at,
      'resolution', resolution
    ) order by place, label, impact.id), '[]')
    from safety_moc_impacts impact join private.impact_decisions() using (object_type)
    left join private.people decider on decider.id = decided_by
    where moc_id = p_moc_id and impact.organization_id = me.organization_id
      -- Whoever works on permits only learns what it means for their own.
      and (me.role <> 'work_supervisor' or coalesce(context_permit_id, object_id) in (select private.my_records('PERMIT')))
  );
end
$$;

create function scan_norva_site_safety_moc_impacts(p_moc_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_change safety_moc := private.change_to_move(private.writer(), p_moc_id);
begin
  if not private.is_under_way(v_change) then
    raise exception 'THIS CHANGE REQUEST IS NOT AWAITING A DECISION';
  end if;
  perform private.find_impacts(v_change);
  update safety_moc set updated_at = clock_timestamp() where id = p_moc_id;
  return json_build_object('success', true);
end
$$;

create function decide_norva_site_safety_moc_impact(p_impact_id uuid, p_action text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_impact safety_moc_impacts;
  v_change safety_moc;
  v_note text := private.typed(p_note);
  v_carry_out text;
begin
  select * into v_impact from safety_moc_impacts where id = p_impact_id and organization_id = me.organization_id for update;
  if v_impact.id is null then
    raise exception 'IMPACT NOT FOUND';
  end if;
  v_change := private.change_to_move(me, v_impact.moc_id);
  if not private.is_under_way(v_change) then
    raise exception 'THIS CHANGE REQUEST IS NOT AWAITING A DECISION';
  elsif v_impact.status = 'RESOLVED' then
    raise exception 'THIS IMPACT IS ALREADY RESOLVED';
  elsif me.role not in ('owner', 'admin') and me.id is distinct from v_change.approver_id then
    raise exception 'ONLY THE CHANGE APPROVER, THE OWNER OR AN ADMIN MAY DECIDE AN IMPACT';
  elsif v_note is null then
    raise exception 'EXPLAIN THE DECISION (A CHANGE IS NEVER ASSUMED HARMLESS)';
  elsif not exists (
    select from private.impact_decisions() where object_type = v_impact.object_type and p_action = any (actions)
  ) then
    raise exception 'THIS DECISION DOES NOT APPLY TO THIS OBJECT';
  end if;
  v_carry_out := 'private.carry_out_for_' || lower(v_impact.object_type);
  if p_action <> 'NO_IMPACT' and to_regproc(v_carry_out) is not null then
    execute format('select %s($1, $2, $3, $4)', v_carry_out)
    using me, v_impact.object_id, p_action, v_change.moc_number || ' · ' || v_note;
  end if;
  update safety_moc_impacts set
    action = p_action, decision_note = v_note, decided_by = me.id, decided_at = now(),
    status = case when p_action in ('NO_IMPACT', 'WARNING') then 'RESOLVED' else 'OPEN' end,
    stops_work = p_action not in ('NO_IMPACT', 'WARNING') and exists (
      select from safety_permits permit
      where permit.id = v_impact.object_id and (suspended_reason is not null or permit.status = 'EXTENDED')
    )
  where id = p_impact_id;
  perform private.log_event('MOC', v_change.id, 'DECIDED', p_action, v_impact.label || ' · ' || v_note);
  if v_impact.object_type in ('METHOD_STATEMENT', 'RISK_ASSESSMENT') then
    -- Whoever is refused work by a plan that reads "Approved" finds the reason on its page.
    perform private.log_event(v_impact.object_type, v_impact.object_id, 'DECIDED', null, v_change.name || ' · ' || v_note);
  end if;
  update safety_moc set updated_at = clock_timestamp() where id = v_change.id;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_mocs, list_norva_site_safety_moc_impacts, scan_norva_site_safety_moc_impacts,
  decide_norva_site_safety_moc_impact
to authenticated;
