-- What people see of permits.

-- What a permit's check is linked to, as people call it.
create function private.label_of_link(p_requires text, p_linked uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return case
    when p_linked is null then null
    when p_requires = 'ISOLATION_PLAN' then (select private.isolation_name(plan) from safety_isolation_plans plan where id = p_linked)
    when p_requires = 'MOC' then (select name from private.titles_of('MOC', array[p_linked]))
    else (select permit_number from safety_permits where id = p_linked)
  end;
end
$$;

-- How far the permit or change has come that a permit's check is linked to, in the words for permits.
create function private.status_of_link(p_linked uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return coalesce((select status from safety_permits where id = p_linked), (
    select case when private.awaits_decision(change) then 'SUBMITTED' when status = 'IMPLEMENTED' then 'APPROVED' else status end
    from safety_moc change where id = p_linked
  ));
end
$$;

-- The plans by which a permit's work is done: whoever signs it has to find them.
create function private.plans_of_permit(p_permit safety_permits) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select coalesce(jsonb_agg(
      to_jsonb(plan) || jsonb_build_object(
        'isPrivate', not exists (select from private.visible_records(kind, array[plan.id]))
      )
      order by kind = 'LIFT_PLAN', kind, version
    ), '[]')
    from (
      select 'METHOD_STATEMENT' as kind, id, title, 'v' || version as version
      from safety_method_statements where id = p_permit.method_statement_id
      union all
      select 'RISK_ASSESSMENT', id, title, 'v' || method_statement_version
      from safety_risk_assessments where id = p_permit.risk_assessment_id
      union all
      select 'LIFT_PLAN', id, title, plan_number || ' r' || revision
      from safety_lift_plans where id in (select private.lift_plans_of(p_permit.id))
    ) plan
  );
end
$$;

-- A card is put together from parts. What has to be found out for all permits at once is asked for by their ids, and what
-- lies beside one of them by the permit. Without a search path of their own they become parts of one query.

-- What prevents each permit's next step, and what its approval will ask besides of one that was not sent yet. A signature
-- that somebody is being asked for does not matter to its health.
create function private.blockers_on_cards(p_organization uuid, p_permits uuid[])
returns table (permit_id uuid, list jsonb, matters boolean, later jsonb)
language sql stable as $$
  select
    found.permit_id, jsonb_agg(blocker) filter (where is_next), bool_or(code <> 'SIGNOFF_MISSING') filter (where is_next),
    jsonb_agg(blocker) filter (where not is_next)
  from private.permit_blockers(p_organization, p_permits) found
  join safety_permits permit on permit.id = found.permit_id
  cross join lateral (select step <= private.next_step(status) as is_next) due
  where private.is_open(status) and (is_next or status = 'DRAFT' and step = 2 and code <> 'SIGNOFF_MISSING')
  group by found.permit_id
$$;

-- Other work in the same place and time, first what this one may not meet, and what it means for this one: once somebody has
-- accepted all of it, by which measures.
create function private.neighbours_on_cards(p_organization uuid, p_permits uuid[])
returns table (permit_id uuid, list jsonb, simops jsonb)
language sql stable as $$
  with met as materialized (
    select * from private.permit_overlaps(p_organization, p_permits)
  )
  select near.permit_id, list, case
    when blocked > 0 then jsonb_build_object('result', 'BLOCK', 'count', blocked)
    when open > 0 then jsonb_build_object('result', 'WARNING', 'count', open)
    when accepted > 0 then (
      select jsonb_build_object(
        'result', 'WARNING', 'count', accepted, 'acceptedAt', max(accepted_at),
        'acceptedByName', string_agg(distinct name, '، '), 'acceptanceNote', string_agg(distinct measures, ' · ')
      )
      from met cross join lateral private.measures_between(met.permit_id, (other).id, conflicts)
      join private.people on people.id = accepted_by
      where met.permit_id = near.permit_id and verdict = 'ACCEPTED'
    )
  end
  from (
    select
      permit_id, jsonb_agg(jsonb_build_object(
        'id', (other).id, 'permitNumber', (other).permit_number, 'permitType', (other).permit_type,
        'status', (other).status, 'area', (other).area, 'validFrom', (other).valid_from, 'validTo', (other).valid_to,
        'verdict', verdict, 'conflicts', is_open
      ) order by is_open desc, (other).valid_from) as list,
      count(*) filter (where verdict = 'BLOCK') as blocked, count(*) filter (where verdict = 'WARNING') as open,
      count(*) filter (where verdict = 'ACCEPTED') as accepted
    from met cross join lateral (select conflicts and verdict is distinct from 'ACCEPTED' as is_open) conflict
    group by permit_id
  ) near
$$;

create function private.workers_on_cards(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, list jsonb)
language sql stable as $$
  select linked.permit_id, jsonb_agg(jsonb_build_object(
    'id', worker.id, 'fullName', named.name, 'competent', case
      when gap.worker_id is not null or employer.status not in ('ACTIVE', 'RESTRICTED') then false else is_competent
    end
  ) || case when acknowledged_revision = revision then jsonb_build_object(
    'acknowledgedAt', acknowledged_at, 'acknowledgementRecordedBy', recorder.name, 'acknowledgementSignature', acknowledgement_path
  ) else '{}' end order by named.name)
  from private.competence_on_permits(p_organization, p_permits) judged
  join safety_permit_workers linked on linked.permit_id = judged.permit_id and linked.worker_id = judged.worker_id
  join safety_permits permit on permit.id = judged.permit_id
  join safety_workers worker on worker.id = judged.worker_id
  left join contractors employer on employer.id = worker.contractor_id
  join private.crews_by_name(p_permits) named on named.id = worker.id
  left join (
    select distinct permit_id, worker_id from private.worker_requirement_gaps(p_organization, p_permits) where effect = 'BLOCK'
  ) gap on gap.permit_id = judged.permit_id and gap.worker_id = judged.worker_id
  left join private.people recorder on recorder.id = acknowledgement_by
  group by linked.permit_id
$$;

create function private.controls_on_cards(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, list jsonb)
language sql stable as $$
  select permit_id, jsonb_agg(jsonb_build_object(
    'id', control_id, 'code', code, 'titleAr', title_ar, 'titleEn', title_en, 'scope', scope, 'state', state,
    'isFromBeforeStop', is_from_before_stop, 'reason', case when state = 'NOT_APPLICABLE' then (
      select note from (
        -- Why it didn't apply last month may be untrue today.
        select distinct on (level) result, note, verified_at from safety_control_verifications verification
        where verification.control_id = control.control_id
          and verification.permit_id is not distinct from case scope when 'PERMIT' then control.permit_id end
        order by level, verified_at desc
      ) latest
      where result = 'NOT_APPLICABLE' and note is not null order by verified_at desc limit 1
    ) end
  ))
  from private.control_states_of_permits(p_organization, p_permits) control
  group by permit_id
$$;

create function private.assets_on_cards(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, list jsonb)
language sql stable as $$
  select permit_id, jsonb_agg(jsonb_build_object(
    'id', equipment.id, 'name', name, 'code', asset_code, 'status', state.status
  ) order by name)
  from safety_permit_assets join safety_equipment equipment on equipment.id = equipment_id
  join private.asset_states(p_organization, array(
    select equipment_id from safety_permit_assets where permit_id = any (p_permits)
  )) state on state.id = equipment_id
  where permit_id = any (p_permits)
  group by permit_id
$$;

-- Who may take a step that somebody else may not: first whom it was offered to, who lets stopped work go on, who holds the permit,
-- or who asked for it. All others are only asked where none of them may, and last whoever hands over: they may have gone home.
create function private.taker_of_step(p_permit safety_permits, p_step text) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_near uuid[] := array(
    select case when role = p_permit.handover_role then nominee_id else user_id end from safety_permit_responsibilities
    where permit_id = p_permit.id and role in (p_permit.handover_role, 'PERMIT_HOLDER')
    order by (role = p_permit.handover_role) is true desc
  ) || p_permit.requested_by;
begin
  if p_step = 'RESUME' then
    v_near := private.officer_of_stopped(p_permit) || v_near;
  end if;
  return (
    select name from (
      (select people.* from unnest(v_near) with ordinality near (id, place) join private.people using (id) order by place offset 0)
      union all
      (select * from private.people where organization_id = p_permit.organization_id order by id = (
        select user_id from safety_permit_responsibilities where permit_id = p_permit.id and role = p_permit.handover_role
      ), name offset 0)
    ) person
    where status = 'active'
      and private.refusal_of_step((id, organization_id, role)::private.member, p_permit, p_step) is null
    limit 1
  );
end
$$;

-- The steps that somebody is offered, each with why they may not take it now, and who may.
create function private.offered_steps(me private.member, p_permit safety_permits) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_step text;
  v_refusal text;
  v_offers jsonb := '[]';
begin
  foreach v_step in array case when me.role in ('viewer', 'reviewer') then '{}' else private.steps_of(p_permit) end loop
    v_refusal := private.refusal_of_step(me, p_permit, v_step);
    -- Whoever has the step takes it, or sends the permit back.
    continue when v_step = 'REASSIGN' and p_permit.current_assignee = me.id
      or v_refusal is not null and private.reason_to_hide(me, p_permit, v_step) is not null;
    v_offers := v_offers || jsonb_build_object('step', v_step, 'refusal', v_refusal, 'waitsFor', case
      -- What can't be renewed any longer waits for nobody.
      when v_refusal is not null and v_step <> 'RENEW' then private.taker_of_step(p_permit, v_step)
    end);
  end loop;
  return v_offers;
end
$$;

-- Who answers for a permit, and what each has done with it.
create function private.steps_on_card(me private.member, p_permit safety_permits) returns table (part jsonb)
language sql stable as $$
  select jsonb_build_object(
    'steps', private.offered_steps(me, p_permit), 'handoverRoles', private.handover_roles(me, p_permit.id),
    -- Who lets stopped work go on.
    'officer', (
      select jsonb_build_object('id', id, 'name', name) from private.people
      where p_permit.status = 'SUSPENDED' and id = private.officer_of_stopped(p_permit) and status = 'active'
    ),
    -- Why work was stopped, as people choose it; a material change says so by itself.
    'suspendedTrigger', (
      select nullif(trigger, 'MATERIAL_CHANGE') from safety_permit_transitions
      where permit_id = p_permit.id and private.is_working(from_status) and p_permit.status = 'SUSPENDED' order by id desc limit 1
    ),
    'holder', (
      select to_jsonb(name) from safety_permit_responsibilities holder join private.people on people.id = user_id
      where holder.permit_id = p_permit.id and holder.role = 'PERMIT_HOLDER'
    ),
    'route', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'revision', step.revision, 'stage', stage, 'assigneeName', name, 'decision', decision, 'decidedAt', decided_at,
        'note', note
      ) order by step.id), '[]')
      from safety_permit_route step join private.people on people.id = assignee_id where step.permit_id = p_permit.id
    ),
    'responsibilities', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'role', held.role, 'userId', user_id, 'name', person.name, 'windowEnd', least(window_end, p_permit.max_active_until),
        'nomineeName', nominee.name, 'isDeactivated', person.status = 'suspended'
      ) order by array_position('{PERMIT_HOLDER, AREA_OWNER, CSO, SAFETY_OFFICER}', held.role)), '[]')
      from safety_permit_responsibilities held join private.people person on person.id = user_id
      left join private.people nominee on nominee.id = nominee_id
      where held.permit_id = p_permit.id
    ),
    'signoffs', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'role', signoff.role, 'stage', stage, 'signerName', coalesce(content ->> 'signerName', name), 'signedAt', signed_at,
        'copyId', case when content is not null then signoff.id end
      ) order by signoff.id), '[]')
      from safety_permit_signoffs signoff join private.people on people.id = signer_id where signoff.permit_id = p_permit.id
    ),
    -- Whoever begins the next shift reads what is left to do, too.
    'handovers', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'acceptedAt', accepted_at, 'outgoing', outgoing.name, 'incoming', incoming.name, 'workState', work_state,
        'hazards', hazards, 'controlsState', controls_state, 'isolationState', isolation_state,
        'outstandingActions', outstanding_actions
      ) order by handover.id), '[]')
      from safety_permit_handovers handover join private.people incoming on incoming.id = incoming_id
      left join private.people outgoing on outgoing.id = outgoing_id
      where handover.permit_id in (p_permit.id, p_permit.renewed_from_id)
    ),
    'handbackNote', (
      select reason from safety_permit_transitions
      where permit_id = p_permit.id and to_status = 'HANDED_BACK' and not private.only_agrees(reason) order by id desc limit 1
    ),
    'transitions', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'at', at, 'to', to_status, 'actorName', name, 'reason', coalesce(reason, trigger)
      ) order by at, place), '[]')
      from (
        select id as place, at, to_status, reason, trigger, actor_id from safety_permit_transitions where permit_id = p_permit.id
        union all
        select null, created_at, null, null, null, actor_user_id from safety_record_events
        where record_type = 'PERMIT' and record_id = p_permit.id and action = 'CHANGED'
      ) step left join private.people on people.id = actor_id
    )
  )
$$;

-- What people answered.
create function private.form_on_card(p_permit safety_permits) returns table (part jsonb)
language sql stable as $$
  select jsonb_build_object(
    'checks', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'id', checks.id, 'section', section, 'textEn', text_en, 'textAr', text_ar, 'answer', answer, 'note', note,
        'requiresLink', requires_link, 'linkedId', linked_id, 'linkedLabel', case when linked_id is not null then private.label_of_link(requires_link, linked_id) end,
        'linkedStatus', case when linked_id is not null then private.status_of_link(linked_id) end
      ) order by position), '[]')
      from safety_permit_checks checks where checks.permit_id = p_permit.id
    )
  )
$$;

-- What was measured, locked away, taken upon somebody or asked for besides.
create function private.records_on_card(p_permit safety_permits) returns table (part jsonb)
language sql stable as $$
  select jsonb_build_object(
    'gasTests', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'id', test.id, 'testedAt', tested_at, 'testedByName', tested_by_name, 'instrument', instrument, 'madeUnder', made_under,
        'recordedByName', recorder.name, 'recordedAt', recorded_at,
        'oxygenPercent', oxygen_percent, 'lelPercent', lel_percent, 'h2sPpm', h2s_ppm, 'coPpm', co_ppm, 'result', result,
        'limits', limits
      ) order by tested_at desc), '[]')
      from safety_permit_gas_tests test join private.people recorder on recorder.id = recorded_by
      where test.permit_id = p_permit.id
    ),
    'plans', private.plans_of_permit(p_permit),
    'links', jsonb_build_object(
      'parent', (
        select jsonb_build_object('id', parent.id, 'permitNumber', permit_number, 'status', parent.status)
        from safety_permits parent
        where parent.id = p_permit.parent_permit_id
      ),
      'children', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'id', id, 'permitNumber', permit_number, 'permitType', permit_type, 'status', status
        ) order by created_at), '[]')
        from safety_permits child where child.parent_permit_id = p_permit.id
      )
    ),
    'riskAcceptances', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'id', acceptance.id, 'blockerCodes', blocker_codes, 'reason', reason, 'riskImpact', risk_impact,
        'status', case when expires_at < now() and acceptance.status in ('PROPOSED', 'APPROVED') then 'EXPIRED' else acceptance.status end,
        'compensatingControls', compensating_controls, 'scope', scope, 'effectiveFrom', effective_from,
        'expiresAt', expires_at, 'reviewDate', review_date, 'requestedBy', acceptance.requested_by,
        'requestedByName', requester.name, 'createdAt', acceptance.created_at, 'decidedByName', decider.name,
        'decidedAt', decided_at, 'decisionNote', decision_note
      ) order by acceptance.created_at), '[]')
      from safety_risk_acceptances acceptance join private.people requester on requester.id = acceptance.requested_by
      left join private.people decider on decider.id = decided_by
      where acceptance.permit_id = p_permit.id
    )
  )
$$;

-- Whether somebody has to look after a permit, whose card says so in its first line.
create function private.health_of_permit(p_status text, is_blocked boolean, is_changed boolean) returns text
language sql immutable as $$
  select case
    when p_status = 'SUSPENDED' then 'SUSPENDED_BLOCKED'
    when (p_status in ('APPROVED', 'READY') or private.is_working(p_status)) and is_changed then 'REVALIDATION_REQUIRED'
    when is_blocked and private.is_working(p_status) then 'REVALIDATION_REQUIRED'
    when is_blocked and p_status in ('APPROVED', 'READY') then 'ATTENTION_REQUIRED'
    else 'HEALTHY'
  end
$$;

-- Until when somebody still looks out for fire, once the area is handed back, as of `p_at`. Nobody does where the work never began.
create function private.fire_watch_until(p_permit safety_permits, p_at timestamptz default now()) returns timestamptz
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return case when p_permit.permit_type = 'HOT_WORK' and p_permit.effective_start <= p_permit.handed_back_at
    and p_permit.handed_back_at <= p_at then (
    select ends_at
    from private.limit_in_force(p_permit.organization_id, 'fireWatchAfterWorkMinutes', p_permit.project_id) stated
    cross join lateral (
      select p_permit.handed_back_at
        + greatest(private.measure(p_permit.details, 'fireWatchHoursAfter') * 60, stated.value) * interval '1 minute' as ends_at
    ) watch
    where ends_at > p_at
  ) end;
end
$$;

-- What the list shows of a permit that is not done with, and counts in its views.
create function private.line_of_permit(p_permit safety_permits) returns table (part jsonb)
language sql stable as $$
  select jsonb_build_object(
    'graceEndsAt', p_permit.grace_ends_at,
    'dangerAlone', case when p_permit.permit_type = 'LONE_WORK' then private.danger_alone(p_permit.id) end,
    'fireWatchUntil', private.fire_watch_until(p_permit),
    'isolations', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'id', plan.id, 'title', private.isolation_name(plan), 'status', plan.status
      ) order by title), '[]')
      from safety_permit_isolations linked join safety_isolation_plans plan on plan.id = plan_id
      where linked.permit_id = p_permit.id
    )
  )
$$;

-- What the list shows of the given permits, and of those in `p_whole` all else that an open card shows. There may be
-- hundreds of the others, so whatever only a card shows belongs to `rest`. What each holds is read once for all.
create function private.permit_cards(p_organization uuid, p_permits uuid[], p_whole uuid[])
returns table (permit_id uuid, card jsonb)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
declare
  me private.member := private.find_member();
begin
  return query
  with blocker as materialized (
    select * from private.blockers_on_cards(p_organization, p_permits)
  ), neighbour as materialized (
    select * from private.neighbours_on_cards(p_organization, p_permits)
  ), warning as materialized (
    select * from private.permit_warnings(p_organization, p_whole)
  ), condition as materialized (
    select * from private.conditions_of_permits(p_organization, p_whole)
  ), worker as materialized (
    select * from private.workers_on_cards(p_organization, p_whole)
  ), control as materialized (
    select * from private.controls_on_cards(p_organization, p_whole)
  ), asset as materialized (
    select * from private.assets_on_cards(p_organization, p_whole)
  ), policy as materialized (
    select * from private.permit_policies(p_organization)
  ), rest as materialized (
    select permit.id, jsonb_build_object(
      'seen', private.seen_of_permit(permit), 'methodStatementId', method_statement_id, 'riskAssessmentId', risk_assessment_id,
      'parentPermitId', parent_permit_id, 'details', details, 'ackRequired', ack_required, 'issuedBy', issued_by,
      'acceptedBy', accepted_by, 'acceptedAt', accepted_at, 'approvedHash', approved_hash, 'closedBy', closed_by,
      'rejectedReason', rejected_reason, 'csoStep', private.needs_cso(permit),
      'handoverRole', handover_role, 'handback', handback,
      'renewedFromNumber', (select permit_number from safety_permits renewed where renewed.id = permit.renewed_from_id),
      'policy', jsonb_build_object(
        'maxActiveHours', max_active_hours, 'requiresIsolation', requires_isolation, 'closesDaily', closes_daily
      ),
      'warnings', coalesce(warning.list, '[]'), 'conditions', coalesce(condition.list, '[]'),
      'laterBlockers', coalesce(blocker.later, '[]'), 'overlaps', coalesce(neighbour.list, '[]'),
      'criticalControls', coalesce(control.list, '[]'), 'assets', coalesce(asset.list, '[]'),
      'workers', coalesce(worker.list, '[]')
    ) || step.part || form.part || record.part as part
    from safety_permits permit
    join policy using (permit_type)
    cross join lateral private.steps_on_card(me, permit) step
    cross join lateral private.form_on_card(permit) form
    cross join lateral private.records_on_card(permit) record
    left join blocker on blocker.permit_id = permit.id
    left join neighbour on neighbour.permit_id = permit.id
    left join warning on warning.permit_id = permit.id
    left join condition on condition.permit_id = permit.id
    left join control on control.permit_id = permit.id
    left join asset on asset.permit_id = permit.id
    left join worker on worker.permit_id = permit.id
    where permit.id = any (p_whole)
  )
  select permit.id, jsonb_build_object(
    'health', private.health_of_permit(
      permit.status, blocker.matters, approved_hash <> private.permit_fingerprint(permit)
    ),
    'blockers', coalesce(blocker.list, '[]'), 'overlapCount', coalesce(jsonb_array_length(neighbour.list), 0),
    'hasConflict', coalesce(neighbour.list -> 0 -> 'conflicts', 'false'), 'simops', simops
  ) || line.part || coalesce(rest.part, '{}')
  from safety_permits permit
  cross join lateral private.line_of_permit(permit) line
  left join blocker on blocker.permit_id = permit.id
  left join neighbour on neighbour.permit_id = permit.id
  left join rest on rest.id = permit.id
  where permit.id = any (p_permits) and permit.organization_id = p_organization;
end
$$;

-- How long finished permits stay in the library is the organisation's; afterwards they are in its archive.
create function private.archives_before(p_organization uuid) returns timestamptz
language sql stable security definer set search_path = public, pg_temp as $$
  select now() - permit_library_days * interval '1 day' from organization_settings where organization_id = p_organization
$$;

create function private.is_archived(p_permit safety_permits, p_before timestamptz) returns boolean
language sql immutable as $$
  select not private.is_live(p_permit.status) and coalesce(p_permit.closed_at, p_permit.valid_to) < p_before
$$;

-- The permits that the caller sees, the newest first: what the list shows of each, and of `p_permit_id`, which comes alone,
-- all that its card shows.
--
-- `p_current` leaves out what was finished more than a week ago and waits for nobody. The network may be gone when a card is
-- opened, so these come whole: work that goes on, which anybody may have to stop; lone work, where somebody may need help also
-- after a stop or its end; and 25 that the caller will open first, which are those on which they have a part, and the newest.
-- With `p_lines` none does: that is for a page that asks again and again.
create function list_norva_site_safety_permits(
  p_permit_id uuid default null, p_current boolean default false, p_lines boolean default false
) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_seen uuid[] := array(
    select id from private.visible_records('PERMIT', case
      when p_permit_id is not null then array[p_permit_id]
      when p_current then array(
        select id from safety_permits permit
        where organization_id = me.organization_id
          and (not private.is_archived(permit, now() - interval '7 days') or private.holds_area(permit))
      )
    end)
  );
  v_unfinished uuid[] := array(
    select id from safety_permits permit
    where id = any (v_seen) and (private.is_live(status) or private.holds_area(permit))
  );
  v_whole uuid[] := case
    when p_permit_id is not null then v_seen
    when p_current and not p_lines then array(
      select id from safety_permits
      where id = any (v_unfinished) and (private.is_working(status) or permit_type = 'LONE_WORK')
    ) || array(
      select id from safety_permits permit
      where id = any (v_unfinished)
      order by (me.id in (requested_by, current_assignee) or exists (
        select from safety_permit_responsibilities where permit_id = permit.id and me.id in (user_id, nominee_id)
      )) is true desc, created_at desc
      limit 25
    )
  end;
begin
  return (
    select coalesce(json_agg(jsonb_build_object(
      'id', permit.id, 'permitNumber', permit_number, 'permitType', permit_type, 'status', permit.status,
      'revision', revision, 'description', description, 'area', area, 'projectId', project_id,
      'contractorId', permit.contractor_id, 'performerCompany', coalesce(
        (select name from contractors where id = permit.contractor_id), performer_company
      ), 'performerName', performer_name,
      'approvedBy', approved_by, 'approvedAt', approved_at, 'issuedAt', issued_at, 'suspendedReason', suspended_reason,
      'closureNote', closure_note, 'validFrom', valid_from,
      'validTo', valid_to, 'createdAt', permit.created_at, 'requestedBy', requested_by, 'currentStage', current_stage,
      'currentAssignee', current_assignee, 'currentAssigneeName', assignee.name, 'effectiveStart', effective_start,
      'maxActiveUntil', case permit.status when 'READY' then private.latest_end(permit) else max_active_until end,
      'handedBackAt', handed_back_at, 'closedAt', closed_at,
      'closureReason', closure_reason, 'renewedTo', (
        select jsonb_build_object('id', id, 'permitNumber', permit_number, 'status', status) from safety_permits renewal
        where renewal.renewed_from_id = permit.id and status not in ('CANCELLED', 'REJECTED') limit 1
      )
    ) || coalesce(card, '{}') order by permit.created_at desc, permit.permit_number desc), '[]')
    from safety_permits permit
    left join private.people assignee on assignee.id = current_assignee
    left join private.permit_cards(me.organization_id, v_unfinished || v_whole, v_whole) on permit_id = permit.id
    where permit.id = any (v_seen)
  );
end
$$;

-- Who may take a role on a permit. Nobody is offered who would only be refused.
create function list_norva_site_safety_permit_candidates(p_permit_id uuid, p_role text) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_permit safety_permits;
begin
  perform private.access_to('PERMIT', p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  return (
    select coalesce(json_agg(json_build_object(
      'userId', person.id, 'name', person.name, 'personNumber', person_number, 'jobFunctionEn', name_en,
      'jobFunctionAr', name_ar, 'contractorName', contractor.name
    ) order by lower(person.name)), '[]')
    from private.people person join users on users.id = person.id
    left join job_functions on key = job_function
    left join contractors contractor on contractor.id = users.contractor_id
    where person.organization_id = me.organization_id and private.reason_against(person.id, p_role, v_permit) is null
      and not private.has_other_role(person.id, p_role, v_permit)
  );
end
$$;

-- Accepts the other permits in the same place as they are now, of `p_others` where that says which were read, and tells their
-- crews by which measures. That holds for all of them that meet each other, but for those that may not: they are looked at one by
-- one. One more has to be looked at again.
create function accept_norva_site_safety_permit_simops(p_permit_id uuid, p_note text, p_others uuid[] default null) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY ACCEPT SIMULTANEOUS OPERATIONS'
  );
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_note text := private.typed(p_note);
  v_others uuid[];
  v_told uuid[];
begin
  if v_note is null then
    raise exception 'STATE THE COORDINATION MEASURES';
  elsif 'BLOCK' in (select verdict from private.permit_overlaps(me.organization_id, array[v_permit.id])) then
    raise exception 'A BLOCKED COMBINATION CANNOT BE ACCEPTED';
  end if;
  with accepted as (
    insert into safety_simops_acceptances (permit_id, other_id, organization_id, accepted_by, note)
    select v_permit.id, (other).id, me.organization_id, me.id, v_note
    from private.permit_overlaps(me.organization_id, array[v_permit.id])
    where verdict = 'WARNING' and (p_others is null or (other).id = any (p_others))
    on conflict (permit_id, other_id) do nothing
    returning other_id
  )
  select array_agg(other_id), array_agg(other_id) filter (where not exists (
    -- Whoever works by the same measures already knows them.
    select from safety_simops_acceptances earlier
    where note = v_note and accepted.other_id in (earlier.permit_id, earlier.other_id)
  )) into v_others, v_told from accepted;
  insert into safety_simops_acceptances (permit_id, other_id, organization_id, accepted_by, note)
  -- Of two, often only the one that has not begun is warned.
  select distinct least(permit_id, (other).id), greatest(permit_id, (other).id), me.organization_id, me.id, v_note
  from private.permit_overlaps(me.organization_id, v_others)
  where verdict = 'WARNING' and not conflicts and (other).id = any (v_others);
  perform private.tell_crews(
    v_told, jsonb_build_object('reason', concat_ws(' · ', v_permit.permit_number, v_note, (
      -- A phone cuts off the end.
      select string_agg(permit_number, '، ' order by permit_number) from safety_permits where id = any (v_others) having count(*) > 1
    ))),
    array(select private.people_of_permit(v_permit.id)) || me.id
  );
  return json_build_object('success', true);
end
$$;

-- Whether each signature still stands under what was signed.
create function verify_norva_site_safety_permit_signatures(p_permit_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
begin
  perform private.any_member();
  perform private.access_to('PERMIT', p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  return (
    select coalesce(json_agg(json_build_object(
      'role', signoff.role, 'signerName', coalesce(content ->> 'signerName', name), 'signerNumber', person_number,
      'revision', revision,
      'smart', signature_version is not null, 'signatureVersion', signature_version, 'integrity', case
        when revision < v_permit.revision then 'EARLIER_REVISION'
        when content_hash = private.permit_fingerprint(v_permit) then 'MATCH'
        else 'CHANGED'
      end
    ) order by signoff.id), '[]')
    from safety_permit_signoffs signoff join private.people on people.id = signer_id join users on users.id = signer_id
    where permit_id = p_permit_id
  );
end
$$;

-- A permit as it is printed: as it is now or, once its work is over, as it was last signed for. `p_signoff_id` asks for what one
-- signature stands under.
create function get_norva_site_safety_permit_document(p_permit_id uuid, p_signoff_id bigint default null) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
  v_signed safety_permit_signoffs;
  v_content jsonb;
  v_links jsonb;
  v_links_now jsonb;
  v_hash text;
  v_signoffs jsonb;
  -- When these words were approved, whatever was approved after them.
  v_approved_at timestamptz;
begin
  perform private.any_member();
  perform private.access_to('PERMIT', p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  select * into v_signed from safety_permit_signoffs
  where permit_id = p_permit_id and content is not null and case
    when p_signoff_id is null then stage = 'APPROVAL' and not private.is_open(v_permit.status)
    else id = p_signoff_id
  end
  order by id desc limit 1;
  if p_signoff_id is not null and v_signed.id is null then
    raise exception 'DOCUMENT NOT FOUND';
  end if;
  v_content := coalesce(v_signed.content, private.content_of_permit(v_permit));
  v_hash := coalesce(v_signed.content_hash, private.permit_fingerprint(v_permit));
  if v_signed.id is null and not private.is_open(v_permit.status) then
    -- Nobody kept how its locks hung. By now they may hang for somebody else.
    v_content := v_content || '{"isolations": []}';
  end if;
  select coalesce(jsonb_agg(jsonb_build_object(
    'role', signoff.role, 'stage', stage, 'signerName', coalesce(content ->> 'signerName', name), 'signerNumber', person_number,
    'signedAt', signed_at, 'signatureVersion', signature_version, 'signature', signature_path, 'revision', signoff.revision
    -- Whoever signed these words stands before those who signed for another crew.
  ) order by content_hash = v_hash desc, signoff.revision = (v_content -> 'revision')::int desc, signoff.id), '[]') into v_signoffs
  from safety_permit_signoffs signoff join private.people on people.id = signer_id join users on users.id = signer_id
  where permit_id = p_permit_id and (signoff.id > p_signoff_id) is not true;
  if p_signoff_id is null then
    v_approved_at := v_permit.approved_at;
  else
    select min(signed_at) into v_approved_at from safety_permit_signoffs
    where permit_id = p_permit_id and content_hash = v_hash and role = 'HSE_SUPERVISOR' and stage = 'APPROVAL';
    v_permit.approved_hash := v_hash;
  end if;
  v_links := v_content -> 'links';
  if p_signoff_id is null and v_signed.id is not null then
    v_links_now := private.content_of_permit(v_permit) -> 'links';
    -- Permits are also opened under it after its last signature. Those that weren't finished belong to its renewal by now.
    v_links := v_links || jsonb_build_object('mocs', v_links_now -> 'mocs', 'children', (
      select coalesce(jsonb_agg(child order by child ->> 'permitNumber'), '[]') from (
        select jsonb_array_elements(v_links -> 'children') as child
        union
        select jsonb_array_elements(v_links_now -> 'children')
      ) children
    ));
  end if;
  return json_build_object(
    'content', v_content - 'links' || jsonb_build_object(
      'signoffs', (select coalesce(jsonb_agg(one), '[]') from jsonb_array_elements(v_signoffs) one where one ->> 'stage' = 'APPROVAL')
    ),
    'closure', jsonb_build_object(
      'reason', v_permit.closure_reason, 'note', v_permit.closure_note, 'closedAt', v_permit.closed_at,
      'signoffs', (select coalesce(jsonb_agg(one), '[]') from jsonb_array_elements(v_signoffs) one where one ->> 'stage' = 'CLOSURE')
    ),
    -- A copy says what was known when it was signed, and nothing of today.
    'warnings', (
      select coalesce(jsonb_agg(warning), '[]')
      from private.permit_warnings(v_permit.organization_id, array[p_permit_id]), jsonb_array_elements(list) warning
      where warning ->> 'code' in ('EXCLUSION_ZONE', 'FLAMMABLE_STORES', 'KNOWN_PLACES') and p_signoff_id is null
    ),
    'approved', v_approved_at is not null, 'approvedAt', v_approved_at, 'hash', v_permit.approved_hash,
    'intact', v_permit.approved_hash = v_hash,
    'links', v_links
  );
end
$$;

grant execute on function
  list_norva_site_safety_permits, list_norva_site_safety_permit_candidates, accept_norva_site_safety_permit_simops,
  verify_norva_site_safety_permit_signatures, get_norva_site_safety_permit_document
to authenticated;

create function list_norva_site_safety_permit_library(p_archived boolean) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_before timestamptz := private.archives_before(me.organization_id);
begin
  return json_build_object(
    'days', (select permit_library_days from organization_settings where organization_id = me.organization_id),
    'all', me.role = 'owner',
    'permits', (
      select coalesce(json_agg(json_build_object(
        'id', permit.id, 'permitNumber', permit_number, 'permitType', permit_type, 'status', permit.status,
        'finished', not private.is_live(permit.status), 'description', permit.description, 'contractor', contractor.name,
        'area', area, 'zone', (select name from safety_zones where id = zone_id), 'project', project.name, 'requestedBy', requester.name, 'createdAt', permit.created_at,
        'approvedAt', approved_at, 'closedAt', closed_at, 'closureReason', closure_reason,
        'parentNumber', (select permit_number from safety_permits parent where parent.id = permit.parent_permit_id),
        'children', (
          select coalesce(json_agg(permit_number order by created_at), '[]')
          from safety_permits child where child.parent_permit_id = permit.id
        )
      ) order by permit.created_at desc), '[]')
      from safety_permits permit join private.people requester on requester.id = requested_by
      left join safety_projects project on project.id = project_id
      left join contractors contractor on contractor.id = permit.contractor_id
      where permit.organization_id = me.organization_id and (me.role = 'owner' or requested_by = me.id)
        and p_archived = private.is_archived(permit, v_before)
    )
  );
end
$$;

create function set_norva_site_safety_permit_library_days(p_days int) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY SET THE LIBRARY PERIOD');
begin
  if (p_days between 1 and 3650) is not true then
    raise exception 'A VALUE IS OUT OF RANGE';
  end if;
  update organization_settings set permit_library_days = p_days where organization_id = me.organization_id;
  return json_build_object('success', true);
end
$$;

create function reissue_norva_site_safety_permit(
  p_permit_id uuid, p_valid_from timestamptz, p_valid_to timestamptz, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.permit_writer();
  v_permit safety_permits;
  v_id uuid := private.sent_before('safety_permits', p_capture_id);
begin
  perform private.access_to('PERMIT', p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  if private.is_archived(v_permit, private.archives_before(me.organization_id)) then
    raise exception 'THIS PERMIT IS ARCHIVED; START A NEW ONE';
  end if;
  if v_id is null then
    v_id := private.copy_permit(me, v_permit, p_valid_from, p_valid_to, null);
    perform private.remember_sent('safety_permits', p_capture_id, v_id);
  end if;
  return json_build_object('permitId', v_id);
end
$$;

grant execute on function
  list_norva_site_safety_permit_library, set_norva_site_safety_permit_library_days, reissue_norva_site_safety_permit
to authenticated;

-- An array reads many permits in a third of the time that `in` would take.
create function private.search_of_permits() returns setof private.findable
language sql stable as $$
  select
    'PERMIT', id, description, concat_ws(' · ', permit_number, area),
    'permit no number تصريح رقم ' || replace(permit_number, '-', '')
  from safety_permits where id = any (array(select private.my_records('PERMIT')))
$$;
