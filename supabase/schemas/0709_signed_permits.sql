-- What people sign is kept word for word, beside its fingerprint: the permit may be changed afterwards, and a worker, a machine or a
-- project may get another name.

-- What a permit says, as a fingerprint: all that was read before signing, and nothing that happens afterwards.
create function private.permit_fingerprint(p_permit safety_permits) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return encode(sha256(convert_to(concat_ws(
    E'\n', p_permit.permit_number, p_permit.revision, p_permit.permit_type, p_permit.description, p_permit.area,
    p_permit.project_id, p_permit.contractor_id, p_permit.performer_company, p_permit.method_statement_id,
    p_permit.risk_assessment_id, extract(epoch from p_permit.valid_from),
    extract(epoch from p_permit.valid_to), p_permit.details,
    (select string_agg(worker_id::text, ' ' order by worker_id) from safety_permit_workers where permit_id = p_permit.id),
    (select string_agg(equipment_id::text, ' ' order by equipment_id) from safety_permit_assets where permit_id = p_permit.id),
    (
      select string_agg(concat_ws(' ', section, text_en, answer, note), E'\n' order by position)
      from safety_permit_checks where permit_id = p_permit.id
    )
  ), 'UTF8')), 'hex');
end
$$;

-- Whether a permit still says what people have signed.
create function private.signature_warnings(p_permits uuid[]) returns setof private.warning
language sql stable as $$
  with changed as materialized (
    select id, revision, status, says from safety_permits permit cross join lateral private.permit_fingerprint(permit) says
    where id = any (p_permits) and approved_hash is distinct from says
  )
  select id, 'CHANGED_SINCE_APPROVAL', '{}'::jsonb
  from changed where private.is_working(status) or status in ('APPROVED', 'READY')
  union all
  select changed.id, 'SIGNED_OTHERWISE', jsonb_build_object('names', jsonb_agg(distinct name))
  from changed join safety_permit_signoffs signoff on signoff.permit_id = changed.id and signoff.revision = changed.revision
  join private.people on people.id = signer_id
  where content_hash <> says
  group by changed.id
$$;

-- What a permit says, how its loads are lifted, where energy is locked away for it and why it was stopped, as whoever signs it
-- has to know it. Until its work begins, also why somebody stopped the shift before.
create function private.seen_of_permit(p_permit safety_permits) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return jsonb_build_object('text', private.permit_fingerprint(p_permit), 'isolations', array(
    select concat_ws(' ', id, md5(points::text)) from safety_permit_isolations join safety_isolation_plans on id = plan_id
    where permit_id = p_permit.id order by id
  ), 'liftPlans', array(select private.lift_plans_of(p_permit.id) order by 1), 'stopped', nullif(concat_ws(
    ' · ', p_permit.suspended_reason, (
      select suspended_reason from safety_permits earlier cross join lateral private.stop_by_person(earlier)
      where earlier.id = p_permit.renewed_from_id and p_permit.effective_start is null
    )
  ), ''));
end
$$;

-- What a permit says, as it is printed: its work and crew, who of them has read it, what is locked away and who proved that, who
-- else works there, and on which conditions. Workers stand there with their ids, by which an erasure finds them.
create function private.content_of_permit(p_permit safety_permits) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'permitType', p_permit.permit_type, 'permitNumber', p_permit.permit_number, 'revision', p_permit.revision,
      'description', p_permit.description, 'project', project.name, 'site', site.name,
      'zone', (select name from safety_zones where id = p_permit.zone_id), 'area', p_permit.area,
      'validFrom', p_permit.valid_from, 'validTo', p_permit.valid_to, 'contractor', contractor.name,
      'contractorNumber', contractor_number, 'performerCompany', p_permit.performer_company,
      'performerName', p_permit.performer_name, 'methodStatement', (
        select concat(title, ' (v', version, ')') from safety_method_statements where id = p_permit.method_statement_id
      ),
      'liftPlans', (
        select jsonb_agg(concat_ws(' · ', plan ->> 'version', plan ->> 'title'))
        from jsonb_array_elements(private.plans_of_permit(p_permit)) plan where plan ->> 'kind' = 'LIFT_PLAN'
      ),
      'workers', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'id', worker.id, 'name', full_name, 'number', worker_code, 'acknowledgedAt', case
            when acknowledged_revision = p_permit.revision then acknowledged_at
          end, 'acknowledgementRecordedBy', recorder.name
        ) order by full_name), '[]')
        from safety_permit_workers join safety_workers worker on worker.id = worker_id
        left join private.people recorder on recorder.id = acknowledgement_by
        where permit_id = p_permit.id
      ),
      'assets', (
        select coalesce(jsonb_agg(jsonb_build_object('name', equipment.name, 'code', asset_code) order by equipment.name), '[]')
        from safety_permit_assets join safety_equipment equipment on equipment.id = equipment_id where permit_id = p_permit.id
      ),
      'isolations', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'name', concat_ws(' · ', plan.title, plan.area), 'status', plan.status, 'points', (
            select jsonb_agg(concat_ws(
              ' · ', point ->> 'tag', private.typed(point ->> 'location'), private.typed(point ->> 'lockRef')
            ))
            from jsonb_array_elements(points) point
          ), 'verifiedByName', verifier.name, 'verifiedAt', verified_at, 'verificationNote', verification_note
        ) order by plan.title), '[]')
        from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        left join private.people verifier on verifier.id = verified_by
        where permit_id = p_permit.id
      ),
      'neighbours', private.neighbours_as_signed(p_permit), 'conditions', coalesce((
        select list from private.conditions_of_permits(p_permit.organization_id, array[p_permit.id])
      ), '[]'),
      'checks', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'section', section, 'textEn', text_en, 'textAr', text_ar, 'answer', answer, 'note', note
        ) order by position), '[]')
        from safety_permit_checks where permit_id = p_permit.id
      ),
      'details', p_permit.details,
      'links', jsonb_build_object(
        'parent', (
          select jsonb_build_object('permitNumber', permit_number) from safety_permits where id = p_permit.parent_permit_id
        ),
        'children', (
          select coalesce(jsonb_agg(jsonb_build_object('permitNumber', permit_number, 'permitType', permit_type) order by created_at), '[]')
          from safety_permits where parent_permit_id = p_permit.id
        ),
        'mocs', (
          select coalesce(jsonb_agg(private.label_of_link('MOC', linked_id)), '[]') from safety_permit_checks
          where permit_id = p_permit.id and requires_link = 'MOC' and linked_id is not null
        )
      )
    )
    from (select) permit
    left join safety_projects project on project.id = p_permit.project_id
    left join safety_sites site on site.id = project.site_id
    left join contractors contractor on contractor.id = p_permit.contractor_id
  );
end
$$;

-- By which measures two works go on beside each other, and who has accepted that. Those that may not meet may do so for a while.
create function private.measures_between(p_permit uuid, p_other uuid, p_conflicts boolean)
returns table (accepted_by uuid, accepted_at timestamptz, measures text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select acceptance.accepted_by, acceptance.accepted_at, note from safety_simops_acceptances acceptance
  where permit_id = p_permit and other_id = p_other or permit_id = p_other and other_id = p_permit
  union
  select decided_by, decided_at, compensating_controls from safety_risk_acceptances
  where p_conflicts and 'SIMOPS_BLOCK' = any (blocker_codes) and status = 'APPROVED'
    and now() between effective_from and expires_at and permit_id in (p_permit, p_other);
end
$$;

-- Whether a note only agrees, as the signature beside it does by itself. "Not OK" and "OK until 14:00" say more.
create function private.only_agrees(p_note text) returns boolean
language sql immutable as $$
  select coalesce(private.words(p_note) ~ (
    '^( (ok|okay|o k|yes|sure|fine|good|great|perfect|all|is|it|i|and|the|this|permit|accept|accepted|agree|agreed|approve|approved|'
    'confirm|confirmed|reviewed|signed|noted|done|go|ahead|to go|proceed|to proceed|please|thanks|thank you|na|n a|nil|none|'
    'no (objections?|comments?|notes?|remarks?)|'
    'تمام|كله|موافق|موافقه|الموافقه|اوافق|موافق عليه|معتمد|معتمده|اعتمد|الاعتماد|تم|تمت|مقبول|نعم|ايوه|اوك|اوكي|ماشي|حسنا|طيب|جيد|'
    'كويس|ممتاز|شكرا|لا يوجد|لا شيء|(لا|لا يوجد|مفيش|ليس لدي) مانع|(لا|لا يوجد|لا توجد|بدون|مفيش) ملاحظات))+ $'
  ), true)
$$;

-- What those wrote who have let the work of these permits go on, as long as it holds: beside their signatures, when they approved its
-- plans, and by which measures they accepted a risk or other work beside it. Whoever lets it begin or go on has to read that. As for
-- `private.permit_warnings`, its plan is kept.
create function private.conditions_of_permits(p_organization uuid, p_permits uuid[]) returns table (permit_id uuid, list jsonb)
language plpgsql stable security definer set search_path = public, pg_temp set plan_cache_mode = force_generic_plan as $$
#variable_conflict use_column
declare
  v_permits uuid[] := array(
    select id from safety_permits where organization_id = p_organization and id = any (p_permits) and private.is_open(status)
  );
begin
  return query
  with accepted_risk as (
    select * from safety_risk_acceptances
    where organization_id = p_organization and status = 'APPROVED' and now() between effective_from and expires_at
  ), met as materialized (
    -- Asked once for all of them.
    select * from private.permit_overlaps(p_organization, array(select permit_id from accepted_risk)) where conflicts
  ), said as (
    -- Nobody takes back what they noted for this work by another note, nor by one for the next shift.
    select own as permit_id, assignee_id as said_by, decided_at as said_at, note as typed, null as beside
    from unnest(v_permits) own cross join lateral private.origins_of(own) shift
    join safety_permit_route on permit_id = shift and decision in ('SIGNED', 'APPROVED')
    union all
    -- Whoever approves a plan again without a note takes nothing back.
    (select distinct on (permit.id, kind) permit.id, actor_user_id, event.created_at, note, null
    from safety_permits permit cross join lateral (values
      ('METHOD_STATEMENT', method_statement_id), ('RISK_ASSESSMENT', risk_assessment_id)
    ) plan (kind, plan_id)
    join safety_record_events event on record_type = kind and record_id = plan_id and action = 'APPROVE'
    where permit.id = any (v_permits) and not private.only_agrees(note)
    order by permit.id, kind, event.id desc)
    union all
    select permit.id, plan.approved_by, plan.approved_at, approval_note, null
    from safety_permits permit cross join lateral private.lift_plans_of(permit.id) plan_id
    join safety_lift_plans plan on plan.id = plan_id
    where permit.id = any (v_permits) and permit_type = 'LIFTING'
    union all
    -- Both crews go by it, until one of them has left.
    select own, accepted.accepted_by, accepted.accepted_at, note, permit_number
    from safety_simops_acceptances accepted
    cross join lateral (values (accepted.permit_id, other_id), (other_id, accepted.permit_id)) pair (own, near)
    join safety_permits other on other.id = near
    where (accepted.permit_id = any (v_permits) or other_id = any (v_permits)) and own = any (v_permits)
      and (private.is_open(other.status) or private.holds_area(other))
    union all
    -- What somebody noted of a contractor is not for those who work there.
    select own, decided_by, decided_at, concat_ws(' · ', compensating_controls, case
      when 'SIMOPS_BLOCK' = any (blocker_codes) and not private.only_agrees(decision_note) then decision_note
    end), beside
    from accepted_risk accepted cross join lateral (
      select accepted.permit_id as own, null as beside
      union all
      -- Work that may not meet this one, and does so by these measures.
      select (other).id, permit_number from met join safety_permits on id = met.permit_id
      where met.permit_id = accepted.permit_id and 'SIMOPS_BLOCK' = any (blocker_codes) and (other).issued_at <= accepted.created_at
    ) concerned
    where own = any (v_permits)
  )
  select permit_id, jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
    'typed', typed, 'saidBy', name, 'saidAt', said_at, 'beside', beside
  )) order by said_at desc, typed)
  from (
    select
      permit_id, typed, string_agg(distinct name, '، ') as name, max(said_at) as said_at, string_agg(distinct beside, '، ') as beside
    from said left join private.people on id = said_by where not private.only_agrees(typed)
    group by permit_id, typed
  ) condition
  group by permit_id;
end
$$;

-- The other work that somebody has to look at, and who has accepted it without a condition: no signature says that.
create function private.neighbours_as_signed(p_permit safety_permits) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select coalesce(jsonb_agg(jsonb_build_object(
      'permitNumber', (other).permit_number, 'permitType', (other).permit_type, 'status', (other).status, 'area', (other).area,
      'measures', array(
        select distinct concat_ws(': ', name, measures)
        from private.measures_between(p_permit.id, (other).id, conflicts) join private.people on id = accepted_by
        where private.only_agrees(measures) order by 1
      )
    ) order by conflicts desc, (other).permit_number), '[]')
    from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) where verdict is not null
  );
end
$$;

-- What a person in a role signs as on the form.
create function private.signoff_of_role(p_role text) returns text
language sql immutable as $$
  select case p_role
    when 'AREA_OWNER' then 'WORK_SUPERVISOR'
    when 'CSO' then 'CONTRACTOR_SAFETY'
    when 'SAFETY_OFFICER' then 'HSE_SUPERVISOR'
    else 'EXECUTOR'
  end
$$;

-- Signs a permit as it is now, and as the caller has read it, with their registered signature or one that they have just
-- drawn.
create function private.sign_permit(me private.member, p_permit uuid, p_role text, p_stage text, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_signature user_signatures;
begin
  perform private.refuse_unseen(private.seen_of_permit(permit), p_payload -> 'seen')
  from safety_permits permit where id = p_permit;
  if p_payload -> 'useMySignature' = 'true' then
    v_signature := private.registered_signature(me.id);
  else
    v_signature.file_path := private.typed(p_payload ->> 'signaturePath');
    if v_signature.file_path is null then
      raise exception 'YOUR SIGNATURE IS REQUIRED FOR THIS STEP';
    end if;
  end if;
  perform private.place_signature('PERMIT', p_permit, v_signature.file_path);
  insert into safety_permit_signoffs (
    permit_id, revision, role, stage, signer_id, signature_version, signature_path, content_hash, content
  )
  select
    id, revision, p_role, p_stage, me.id, v_signature.version, v_signature.file_path, private.permit_fingerprint(permit),
    private.content_of_permit(permit) || jsonb_build_object('signerName', (select name from private.people where id = me.id))
  from safety_permits permit where id = p_permit;
end
$$;

-- Says in a permit's history who has changed it after somebody had signed it.
create function private.note_signed_change(p_permit safety_permits) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if p_permit.status <> 'DRAFT' then
    perform private.log_event('PERMIT', p_permit.id, 'CHANGED');
  end if;
end
$$;
