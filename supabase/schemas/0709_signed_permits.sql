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

-- What a permit says, as it is printed: its work and crew, who of them has read it, what is locked away and who proved that, and
-- who else works there by which measures. Workers stand there with their ids, by which an erasure finds them.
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
      'neighbours', private.neighbours_as_signed(p_permit),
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

-- The other work that somebody has to look at, and who has accepted it by which measures.
create function private.neighbours_as_signed(p_permit safety_permits) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select coalesce(jsonb_agg(jsonb_build_object(
      'permitNumber', (other).permit_number, 'permitType', (other).permit_type, 'status', (other).status, 'area', (other).area,
      'measures', array(
        select distinct concat_ws(': ', name, measures)
        from private.measures_between(p_permit.id, (other).id, conflicts) join private.people on id = accepted_by order by 1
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
