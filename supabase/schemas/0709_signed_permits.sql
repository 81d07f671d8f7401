-- What people sign is kept word for word, beside its fingerprint: the permit may be changed afterwards, and a worker, a machine or a
-- project may get another name.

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

-- The other work that somebody has to look at, and who has accepted it by which measures.
create function private.neighbours_as_signed(p_permit safety_permits) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select coalesce(jsonb_agg(jsonb_build_object(
      'permitNumber', (other).permit_number, 'permitType', (other).permit_type, 'status', (other).status, 'area', (other).area,
      'measures', array(
        select concat_ws(': ', name, measures) from (
          select accepted_by, note from safety_simops_acceptances
          where permit_id = p_permit.id and other_id = (other).id or permit_id = (other).id and other_id = p_permit.id
          union
          select decided_by, compensating_controls from safety_risk_acceptances
          where conflicts and 'SIMOPS_BLOCK' = any (blocker_codes) and status = 'APPROVED'
            and now() between effective_from and expires_at and permit_id in (p_permit.id, (other).id)
        ) accepted (person, measures) join private.people on id = person order by 1
      )
    ) order by conflicts desc, (other).permit_number), '[]')
    from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) where verdict is not null
  );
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
