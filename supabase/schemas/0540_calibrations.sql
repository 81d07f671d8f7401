-- How an asset is kept fit for use: what it needs, when it was inspected and calibrated last, and when it is due again.

create function get_norva_site_safety_asset_maintenance(p_equipment_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  perform private.check_asset(me, p_equipment_id);
  return (
    select json_build_object(
      'inspection', json_build_object(
        'required', state.inspection_required, 'status', inspection_status, 'lastInspectedAt', last_inspected_at,
        'lastResult', last_result, 'lastInspectorName', coalesce(performed_by_name, inspector.name),
        'lastInspectorJobTitle', performed_by_job_title, 'nextDueAt', state.next_due_at,
        'frequency', rhythm.frequency, 'customIntervalDays', rhythm.custom_interval_days
      ),
      'calibration', json_build_object(
        'required', state.calibration_required, 'status', calibration_status, 'lastCalibratedAt', last_calibrated_at,
        'lastResult', last_calibration_result, 'providerName', (
          select coalesce(provider_name, calibration.performed_by_name) from safety_asset_calibrations calibration
          where equipment_id = asset.id order by calibrated_at desc, created_at desc limit 1
        ),
        'nextDueAt', next_calibration_at
      ),
      'settings', json_build_object(
        'inspectionRequired', coalesce(asset.inspection_required, type.inspection_required),
        'inspectionRequiredSource', case when asset.inspection_required is null then 'TYPE' else 'ASSET' end,
        'calibrationRequired', coalesce(asset.calibration_required, type.calibration_required),
        'calibrationRequiredSource', case when asset.calibration_required is null then 'TYPE' else 'ASSET' end,
        'calibrationIntervalDays', state.calibration_interval_days,
        'typeCalibrationIntervalDays', type.calibration_interval_days,
        'calibrationResponsibleUserId', calibration_responsible_user_id,
        'typeCalibrationRequired', type.calibration_required, 'typeInspectionRequired', type.inspection_required,
        'calibrationBlocksUse', type.calibration_blocks_use
      ),
      'calibrations', (
        select coalesce(json_agg(json_build_object(
          'id', calibration.id, 'calibratedAt', calibrated_at, 'result', calibration.result,
          'nextDueAt', calibration.next_due_at, 'providerName', provider_name, 'certificateNumber', certificate_number,
          'performedByName', calibration.performed_by_name,
          'performedByJobTitle', calibration.performed_by_job_title, 'notes', calibration.notes,
          'certificateFilePath', file_url, 'recordedByName', recorder.name, 'recordedAt', calibration.created_at
        ) order by calibrated_at desc, calibration.created_at desc), '[]')
        from safety_asset_calibrations calibration
        left join private.people recorder on recorder.id = recorded_by
        left join safety_evidence evidence on evidence.id = certificate_evidence_id
        where equipment_id = asset.id
      ),
      'suggestedNextInspection', (private.today(me.organization_id) + private.inspection_rhythm(schedule, type.every))::date
    )
    from safety_equipment asset
    join private.asset_states(me.organization_id, array[p_equipment_id]) state using (id)
    join private.asset_type_rules(me.organization_id) type using (asset_type_id)
    left join safety_inspection_schedules schedule on schedule.equipment_id = asset.id
    cross join lateral (
      select (coalesce(schedule.frequency, type.frequency)) as frequency, case
        when schedule.id is null then type.custom_interval_days else schedule.custom_interval_days
      end as custom_interval_days
    ) rhythm
    left join safety_equipment_inspections inspection on inspection.id = last_inspection_id
    left join private.people inspector on inspector.id = coalesce(performed_by_user_id, inspected_by)
  );
end
$$;

-- What one asset needs, where it differs from its type: null follows the type again.
create function set_norva_site_safety_asset_maintenance(p_equipment_id uuid, p_settings jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  perform private.check_asset(me, p_equipment_id);
  if p_settings ->> 'calibrationResponsibleUserId' is not null and not exists (
    select from users
    where id::text = p_settings ->> 'calibrationResponsibleUserId' and organization_id = me.organization_id
      and status = 'active'
  ) then
    raise exception 'THE CALIBRATION RESPONSIBLE PERSON MUST BE AN ACTIVE MEMBER OF THIS ORGANIZATION';
  end if;
  perform private.save_row(
    me, 'safety_equipment', p_equipment_id, p_settings,
    '{inspection_required, calibration_required, calibration_interval_days, calibration_responsible_user_id}'
  );
  if exists (
    select from safety_equipment asset join private.asset_type_rules(me.organization_id) type using (asset_type_id)
    where id = p_equipment_id and asset.calibration_required
      and coalesce(asset.calibration_interval_days, type.calibration_interval_days) is null
  ) then
    raise exception 'A CALIBRATION INTERVAL IS REQUIRED WHEN CALIBRATION IS REQUIRED';
  end if;
  return json_build_object('success', true);
end
$$;

-- What the organisation's assets of a type need, unless one is treated otherwise.
create function set_norva_site_safety_asset_type_settings(p_asset_type_id uuid, p_settings jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE ASSET TYPE SETTINGS'
  );
begin
  if not exists (
    select from safety_asset_types
    where id = p_asset_type_id and (organization_id is null or organization_id = me.organization_id)
  ) then
    raise exception 'ASSET TYPE NOT FOUND';
  end if;
  perform private.save_row(me, 'safety_asset_type_settings', (
    select id from safety_asset_type_settings
    where organization_id = me.organization_id and asset_type_id = p_asset_type_id
  ), (
    -- Its first settings here go on from those that were in force.
    select jsonb_build_object(
      'inspectionRequired', inspection_required, 'calibrationRequired', calibration_required,
      'calibrationIntervalDays', calibration_interval_days, 'calibrationBlocksUse', calibration_blocks_use
    ) from private.asset_type_rules(me.organization_id) where asset_type_id = p_asset_type_id
  ) || p_settings || jsonb_build_object('assetTypeId', p_asset_type_id),
    '{asset_type_id, inspection_required, calibration_required, calibration_interval_days, calibration_blocks_use}');
  return json_build_object('success', true);
end
$$;

create function record_norva_site_safety_calibration(
  p_equipment_id uuid, p_calibrated_at date, p_result text, p_next_due_at date default null,
  p_provider_name text default null, p_certificate_number text default null, p_performer jsonb default '{}',
  p_certificate_evidence_id uuid default null, p_notes text default null, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_next date := p_next_due_at;
  v_id uuid := private.sent_before('safety_asset_calibrations', p_capture_id);
  v_status text;
begin
  if v_id is not null then
    return (
      select json_build_object(
        'success', true, 'calibrationId', id, 'nextDueAt', next_due_at, 'assetStatus', private.asset_status(p_equipment_id)
      )
      from safety_asset_calibrations where id = v_id
    );
  end if;
  perform private.check_asset(me, p_equipment_id);
  if p_calibrated_at is null then
    raise exception 'THE CALIBRATION DATE IS REQUIRED';
  elsif p_calibrated_at > private.today(me.organization_id) then
    raise exception 'THE CALIBRATION DATE CANNOT BE IN THE FUTURE';
  elsif coalesce(private.typed(p_provider_name), private.typed(p_performer ->> 'name')) is null then
    raise exception 'THE LABORATORY OR THE PERSON WHO PERFORMED THE CALIBRATION IS REQUIRED';
  elsif p_certificate_evidence_id is not null and not exists (
    select from safety_evidence
    where id = p_certificate_evidence_id and entity_type = 'EQUIPMENT' and entity_id = p_equipment_id
  ) then
    raise exception 'CERTIFICATE FILE NOT FOUND FOR THIS ASSET';
  end if;
  -- An instrument that failed has no next date until it was repaired.
  if p_result = 'PASS' and v_next is null then
    select p_calibrated_at + calibration_interval_days into v_next
    from private.asset_states(me.organization_id, array[p_equipment_id]);
    if v_next is null then
      raise exception 'THE NEXT CALIBRATION DATE IS REQUIRED (NO INTERVAL IS SET FOR THIS ASSET)';
    end if;
  end if;
  v_id := private.save_row(me, 'safety_asset_calibrations', null, jsonb_build_object(
    'equipmentId', p_equipment_id, 'calibratedAt', p_calibrated_at, 'result', p_result, 'nextDueAt', v_next,
    'providerName', p_provider_name, 'certificateNumber', p_certificate_number,
    'performedByName', p_performer ->> 'name', 'performedByJobTitle', p_performer ->> 'jobTitle', 'notes', p_notes,
    'certificateEvidenceId', p_certificate_evidence_id, 'clientCaptureId', p_capture_id
  ), '{equipment_id, calibrated_at, result, next_due_at, provider_name, certificate_number, performed_by_name,
    performed_by_job_title, notes, certificate_evidence_id}');
  v_status := private.asset_status(p_equipment_id);
  -- An old paper that is filed later changes nothing of what is due.
  if not exists (
    select from safety_asset_calibrations where equipment_id = p_equipment_id and calibrated_at > p_calibrated_at
  ) then
    perform private.settle_notices('CALIBRATION_.*', p_equipment_id);
  end if;
  if p_result <> 'PASS' then
    perform private.notify_of_record(
      person, 'CALIBRATION_FAILED', 'EQUIPMENT', p_equipment_id, jsonb_build_object('result', p_result, 'assetStatus', v_status)
    )
    from (
      select unnest(private.people_of_asset(p_equipment_id))
      union
      select calibration_responsible_user_id from safety_equipment where id = p_equipment_id
    ) told (person);
  end if;
  return json_build_object('success', true, 'calibrationId', v_id, 'nextDueAt', v_next, 'assetStatus', v_status);
end
$$;

grant execute on function
  get_norva_site_safety_asset_maintenance, set_norva_site_safety_asset_maintenance,
  set_norva_site_safety_asset_type_settings, record_norva_site_safety_calibration
to authenticated;
