-- What belongs to an asset on paper, and what a scan of its label shows.

create function add_norva_site_safety_asset_certificate(
  p_equipment_id uuid, p_certificate_type text, p_certificate_number text, p_issued_by text, p_issued_at date,
  p_has_expiry boolean, p_expires_at date, p_is_asset_use_blocking boolean, p_evidence_id uuid default null, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_id uuid;
begin
  perform private.check_asset(me, p_equipment_id);
  if p_has_expiry is not false and p_expires_at is null then
    raise exception 'EXPIRY DATE IS REQUIRED FOR A CERTIFICATE WITH A VALIDITY PERIOD';
  elsif p_evidence_id is not null and not exists (
    select from safety_evidence where id = p_evidence_id and entity_type = 'EQUIPMENT' and entity_id = p_equipment_id
  ) then
    raise exception 'CERTIFICATE FILE NOT FOUND FOR THIS ASSET';
  end if;
  v_id := private.save_row(me, 'safety_equipment_certificates', null, jsonb_build_object(
    'equipmentId', p_equipment_id, 'certificateType', p_certificate_type, 'certificateNumber', p_certificate_number,
    'issuedBy', p_issued_by, 'issuedAt', p_issued_at, 'expiresAt', case when p_has_expiry is not false then p_expires_at end,
    'isAssetUseBlocking', coalesce(p_is_asset_use_blocking, false), 'evidenceId', p_evidence_id,
    'clientCaptureId', p_capture_id
  ), '{equipment_id, certificate_type, certificate_number, issued_by, issued_at, expires_at, is_asset_use_blocking,
    evidence_id}');
  -- An old paper that is filed later renews nothing.
  perform private.settle_notices('CERTIFICATE_.*', p_equipment_id, p_about => jsonb_build_object(
    'certificateType', renewed.certificate_type
  ))
  from private.current_certificates added join safety_equipment_certificates renewed using (equipment_id)
  where added.id = v_id and private.words(renewed.certificate_type) = private.words(added.certificate_type);
  return json_build_object('success', true, 'certificateId', v_id, 'assetStatus', private.asset_status(p_equipment_id));
end
$$;

create function update_norva_site_safety_certificate_expiry(p_certificate_id uuid, p_expires_at date, p_reason text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_before safety_equipment_certificates;
begin
  select * into v_before from safety_equipment_certificates where id = p_certificate_id;
  perform private.check_asset(me, v_before.equipment_id);
  if p_expires_at is null then
    raise exception 'EXPIRY DATE IS REQUIRED FOR A CERTIFICATE WITH A VALIDITY PERIOD';
  end if;
  perform private.save_row(
    me, 'safety_equipment_certificates', p_certificate_id, jsonb_build_object('expiresAt', p_expires_at), '{expires_at}'
  );
  perform private.log_event('EQUIPMENT', v_before.equipment_id, 'UPDATED', null, concat_ws(
    E'\n', concat(v_before.certificate_type, ' · ', coalesce(v_before.expires_at::text, '—'), ' → ', p_expires_at),
    private.typed(p_reason)
  ));
  return json_build_object('success', true);
end
$$;

-- Adds a stored file to the papers of an asset. The same file twice is one paper.
create function record_norva_site_safety_asset_document(
  p_equipment_id uuid, p_file_path text, p_document_kind text, p_title text, p_related_inspection_id uuid default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_id uuid;
begin
  perform private.check_asset(me, p_equipment_id);
  if (p_document_kind in (
    'ASSET_PASSPORT', 'INSPECTION_REPORT', 'CERTIFICATE', 'MANUFACTURER_DOCUMENT', 'MANUAL', 'OTHER',
    'CALIBRATION_CERTIFICATE'
  )) is not true then
    raise exception 'INVALID DOCUMENT KIND';
  elsif p_related_inspection_id is not null and not exists (
    select from safety_equipment_inspections where id = p_related_inspection_id and equipment_id = p_equipment_id
  ) then
    raise exception 'INSPECTION NOT FOUND FOR THIS ASSET';
  end if;
  v_id := private.add_evidence(
    'EQUIPMENT', p_equipment_id, p_file_path,
    case when p_file_path ~* '\.(png|jpe?g|webp)$' then 'PHOTO' else 'DOCUMENT' end, p_title
  );
  update safety_evidence set document_kind = p_document_kind, related_inspection_id = p_related_inspection_id
  where id = v_id;
  return json_build_object('success', true, 'documentId', v_id);
end
$$;

-- Shows a paper to everybody who scans the asset's label, or to those alone who open its record.
create function set_norva_site_safety_document_public_access(p_document_id uuid, p_is_public boolean) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  update safety_evidence set is_public_via_qr = coalesce(p_is_public, false)
  where id = p_document_id and organization_id = me.organization_id and entity_type = 'EQUIPMENT'
    and document_kind is not null;
  if not found then
    raise exception 'ASSET DOCUMENT NOT FOUND IN THIS ORGANIZATION';
  end if;
  return json_build_object('success', true);
end
$$;

-- What somebody sees who scans the label of an asset.
create function get_norva_site_safety_asset_document_package(p_token text) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_token safety_qr_tokens := private.scanned_qr_token(p_token);
begin
  if v_token.entity_type <> 'EQUIPMENT' then
    raise exception 'QR CODE NOT FOUND OR NOT ACCESSIBLE TO YOUR ORGANIZATION';
  end if;
  return (
    select json_build_object(
      'asset', json_build_object(
        'id', asset.id, 'name', asset.name, 'assetCode', asset_code, 'typeName', type.name, 'typeNameAr', type.name_ar,
        'status', state.status, 'siteName', site.name, 'departmentArea', department_area,
        'ownerContractor', coalesce(owner_contractor, contractor.name),
        'reasonsAgainstUse', private.reasons_against_use(asset.id)
      ),
      'openFindings', open_findings,
      -- It may be used until they have to be repaired.
      'defects', (
        select coalesce(json_agg(json_build_object(
          'id', finding.id, 'name', coalesce(item.name, finding.description), 'nameAr', item.name_ar, 'notes', finding.notes,
          'repairBy', finding.due_date
        ) order by finding.due_date, finding.id), '[]')
        from safety_findings finding left join safety_inspection_template_items item on item.id = template_item_id
        where equipment_id = asset.id and finding.status = 'OPEN' and defect_category = 'B'
          and not private.forbids_use(finding, private.today(me.organization_id))
      ),
      'inspection', json_build_object(
        'required', state.inspection_required, 'status', inspection_status, 'lastInspectedAt', last_inspected_at,
        'nextDueAt', next_due_at
      ),
      'calibration', json_build_object(
        'required', state.calibration_required, 'status', calibration_status, 'lastCalibratedAt', last_calibrated_at,
        'lastResult', last_calibration_result, 'nextDueAt', next_calibration_at
      ),
      'calibrations', (
        select coalesce(json_agg(json_build_object(
          'id', calibration.id, 'calibratedAt', calibrated_at, 'result', result, 'providerName', provider_name,
          'certificateNumber', certificate_number, 'notes', calibration.notes, 'certificateFilePath', file_url
        ) order by calibrated_at desc, calibration.created_at desc), '[]')
        from safety_asset_calibrations calibration
        left join safety_evidence evidence on evidence.id = certificate_evidence_id
        where equipment_id = asset.id
      ),
      'certificates', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'certificateType', certificate_type, 'certificateNumber', certificate_number,
          'expiresAt', expires_at, 'expired', coalesce(expires_at < (select private.today(me.organization_id)), false)
        ) order by expires_at, id), '[]')
        from private.current_certificates where equipment_id = asset.id
      ),
      'documents', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'title', title, 'filePath', file_url, 'documentKind', document_kind, 'createdAt', created_at
        ) order by created_at desc, id), '[]')
        from safety_evidence where entity_type = 'EQUIPMENT' and entity_id = asset.id and is_public_via_qr
      ),
      'inspections', (
        select coalesce(json_agg(json_build_object(
          'id', inspection.id, 'inspectorName', coalesce(performed_by_name, inspector.name),
          'inspectorJobTitle', performed_by_job_title, 'inspectedAt', inspected_at, 'result', result,
          'recordedByName', recorder.name, 'recordedAt', inspection.created_at
        ) order by inspected_at desc, inspection.created_at desc), '[]')
        from safety_equipment_inspections inspection
        left join private.people inspector on inspector.id = coalesce(performed_by_user_id, inspected_by)
        left join private.people recorder on recorder.id = inspected_by
        where equipment_id = asset.id
      )
    )
    from safety_equipment asset
    join private.asset_states(me.organization_id, array[v_token.entity_id]) state using (id)
    join safety_asset_types type on type.id = asset_type_id
    left join safety_sites site on site.id = site_id
    left join contractors contractor on contractor.id = contractor_id
  );
end
$$;

grant execute on function
  add_norva_site_safety_asset_certificate, update_norva_site_safety_certificate_expiry,
  record_norva_site_safety_asset_document, set_norva_site_safety_document_public_access,
  get_norva_site_safety_asset_document_package
to authenticated;
