-- Registering assets, and changing what people decide about them.

-- Refuses an asset that is not the caller's organisation's.
create function private.check_asset(me private.member, p_asset uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if not exists (
    select from safety_equipment where id = p_asset and organization_id = me.organization_id and deleted_at is null
  ) then
    raise exception 'ASSET NOT FOUND IN THIS ORGANIZATION';
  end if;
end
$$;

-- A new family or type of the caller's organisation. The browser makes its code of Latin letters; a name without any
-- gets one here.
create function private.add_to_asset_catalogue(
  me private.member, p_table regclass, p_code text, p_name text, p_name_ar text, p_family uuid default null
) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_code text := coalesce(private.typed(p_code), 'C' || upper(left(gen_random_uuid()::text, 8)));
  v_is_built_in boolean;
begin
  execute format('select exists (select from %s where organization_id is null and code = $1)', p_table)
  into v_is_built_in using v_code;
  if v_is_built_in then
    raise exception 'THIS CODE IS ALREADY USED';
  end if;
  return private.save_row(me, p_table, null, jsonb_strip_nulls(jsonb_build_object(
    'code', v_code, 'name', p_name, 'nameAr', p_name_ar, 'familyId', p_family
  )), '{code, name, name_ar, family_id}');
end
$$;

create function create_norva_site_safety_asset_family(p_code text, p_name text, p_name_ar text default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  return json_build_object('success', true, 'familyId', private.add_to_asset_catalogue(
    me, 'safety_asset_families', p_code, p_name, p_name_ar
  ));
end
$$;

create function create_norva_site_safety_asset_type(
  p_family_id uuid, p_code text, p_name text, p_name_ar text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  if not exists (
    select from safety_asset_families
    where id = p_family_id and (organization_id is null or organization_id = me.organization_id)
  ) then
    raise exception 'ASSET FAMILY NOT FOUND';
  end if;
  return json_build_object('success', true, 'assetTypeId', private.add_to_asset_catalogue(
    me, 'safety_asset_types', p_code, p_name, p_name_ar, p_family_id
  ));
end
$$;

-- Refuses a code that another asset has, however it is written.
create function private.check_asset_code(me private.member, p_code text, p_asset uuid default null) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_code text := private.typed(p_code);
begin
  if exists (
    select from safety_equipment
    where organization_id = me.organization_id and id is distinct from p_asset
      and (private.words(asset_code) = private.words(v_code) or lower(asset_code) = lower(v_code))
  ) then
    raise exception 'A record with this identifier already exists (%)', v_code;
  end if;
end
$$;

create function create_norva_site_safety_asset(p_asset_type_id uuid, p_name text, p_details jsonb default '{}', p_capture_id text default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_id uuid := private.sent_before('safety_equipment', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'equipmentId', v_id);
  end if;
  if not exists (
    select from safety_asset_types
    where id = p_asset_type_id and (organization_id is null or organization_id = me.organization_id)
  ) then
    raise exception 'ASSET TYPE NOT FOUND';
  elsif p_details ->> 'responsibleUserId' is not null and not exists (
    select from users
    where id = (p_details ->> 'responsibleUserId')::uuid and organization_id = me.organization_id and status = 'active'
  ) then
    raise exception 'RESPONSIBLE USER NOT FOUND IN THIS ORGANIZATION';
  end if;
  perform private.check_asset_code(me, p_details ->> 'assetCode');
  return json_build_object('success', true, 'equipmentId', private.save_row(
    me, 'safety_equipment', null, coalesce(p_details, '{}') || jsonb_build_object(
      'assetTypeId', p_asset_type_id, 'name', p_name, 'clientCaptureId', p_capture_id,
      'contractorId', private.contractor_called(me.organization_id, p_details ->> 'ownerContractor')
    ),
    '{asset_type_id, name, asset_code, serial_number, manufacturer, model, department_area, owner_contractor, contractor_id,
      installation_date, responsible_user_id, notes}'
  ));
end
$$;

-- Whoever brings an asset back says with `p_seen` from which status: a colleague may have taken it out of service since.
create function set_norva_site_safety_asset_lifecycle_status(
  p_equipment_id uuid, p_status text, p_reason text default null, p_seen text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_status text;
begin
  perform private.check_asset(me, p_equipment_id);
  select lifecycle_status into v_status from safety_equipment where id = p_equipment_id for no key update;
  if p_status = 'IN_SERVICE' and v_status not in (p_status, p_seen) then
    raise exception 'SOMEONE ELSE HAS JUST CHANGED THIS; READ IT AGAIN BEFORE YOU DECIDE' using hint = 'OVERTAKEN';
  end if;
  perform private.save_row(
    me, 'safety_equipment', p_equipment_id, jsonb_build_object('lifecycleStatus', p_status), '{lifecycle_status}'
  );
  perform private.log_event('EQUIPMENT', p_equipment_id, 'STATUS_CHANGED', p_status, p_reason);
  return json_build_object('success', true);
end
$$;

-- How often an asset is inspected, in words, which are translated as those of people are.
create function private.rhythm_in_words(me private.member, p_asset uuid) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case frequency when 'CUSTOM' then concat('every ', custom_interval_days, ' days') else lower(frequency) end from (
    select 1 as place, frequency, custom_interval_days from safety_inspection_schedules where equipment_id = p_asset
    union all
    select 2, frequency, custom_interval_days
    from safety_equipment join private.asset_type_rules(me.organization_id) using (asset_type_id) where id = p_asset
  ) schedule order by place limit 1
$$;

-- Sets how often an asset is inspected, or all of a type that have no schedule of their own.
create function set_norva_site_safety_inspection_schedule(
  p_frequency text, p_asset_type_id uuid default null, p_equipment_id uuid default null,
  p_custom_interval_days int default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_before text := private.rhythm_in_words(me, p_equipment_id);
begin
  if p_equipment_id is not null then
    perform private.check_asset(me, p_equipment_id);
  elsif not exists (
    select from safety_asset_types
    where id = p_asset_type_id and (organization_id is null or organization_id = me.organization_id)
  ) and p_asset_type_id is not null then
    raise exception 'ASSET TYPE NOT FOUND';
  end if;
  perform private.save_row(me, 'safety_inspection_schedules', (
    select id from safety_inspection_schedules
    where organization_id = me.organization_id
      and (equipment_id = p_equipment_id or asset_type_id = p_asset_type_id and p_equipment_id is null)
  ), jsonb_build_object(
    'frequency', p_frequency, 'assetTypeId', p_asset_type_id, 'equipmentId', p_equipment_id,
    'customIntervalDays', case when p_frequency = 'CUSTOM' then p_custom_interval_days end, 'setAt', now()
  ), '{frequency, asset_type_id, equipment_id, custom_interval_days, set_at}');
  perform private.log_difference(
    'EQUIPMENT', p_equipment_id, jsonb_build_object('rhythm', v_before),
    jsonb_build_object('rhythm', private.rhythm_in_words(me, p_equipment_id))
  );
  return json_build_object('success', true);
end
$$;

create function norva_site_safety_asset_status(p_equipment_id uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  perform private.check_asset(private.member(), p_equipment_id);
  return private.asset_status(p_equipment_id);
end
$$;

-- Every asset with its state. Permits read it too.
create function list_norva_site_safety_assets() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  -- What the permits' form offers.
  if me.role = 'work_supervisor' then
    return (
      select coalesce(json_agg(json_build_object(
        'id', id, 'name', name, 'asset_code', asset_code, 'lifecycle_status', lifecycle_status, 'status', state.status
      ) order by lower(name), id), '[]')
      from private.asset_states(me.organization_id) state join safety_equipment using (id)
    );
  end if;
  return (
    select coalesce(json_agg(asset), '[]')
    from (
      select
        state.id, asset.name, asset_code, serial_number, family.name as family_name, family.name_ar as family_name_ar,
        type.id as type_id, type.name as type_name, type.name_ar as type_name_ar, site_id, department_area,
        coalesce(owner_contractor, contractor.name) as owner_contractor, responsible_user_id, lifecycle_status, state.status,
        last_inspected_at, last_result, next_due_at,
        open_findings, asset.created_at, inspection_status, calibration_status, last_calibrated_at, next_calibration_at
      from private.asset_states(me.organization_id) state
      join safety_equipment asset using (id)
      join safety_asset_types type on type.id = asset_type_id
      join safety_asset_families family on family.id = family_id
      left join contractors contractor on contractor.id = contractor_id
      order by lower(asset.name), state.id
    ) asset
  );
end
$$;

-- Whose an asset is, what lifting equipment may carry, and what stands against its use.
create function get_norva_site_safety_asset_details(p_equipment_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  perform private.check_asset(me, p_equipment_id);
  return (
    select json_build_object(
      'familyCode', family.code, 'contractorId', contractor_id, 'contractorName', contractor.name,
      'contractorStatus', contractor.status, 'safeWorkingLoad', safe_working_load,
      'safeWorkingLoadUnit', safe_working_load_unit, 'examinationBasis', examination_basis,
      'reasonsAgainstUse', private.reasons_against_use(p_equipment_id)
    )
    from safety_equipment asset
    join safety_asset_types type on type.id = asset_type_id
    join safety_asset_families family on family.id = family_id
    left join contractors contractor on contractor.id = contractor_id
    where asset.id = p_equipment_id
  );
end
$$;

-- What tells an asset from others, on the machine and on papers.
create function private.identity_of_asset(p_asset uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('name', name, 'assetCode', asset_code, 'serialNumber', serial_number)
  from safety_equipment where id = p_asset
$$;

create function set_norva_site_safety_asset_details(p_equipment_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin, supervisor}', 'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY DO THIS'
  );
  v_before jsonb := private.identity_of_asset(p_equipment_id);
begin
  perform private.check_asset(me, p_equipment_id);
  if p_fields ->> 'contractorId' is not null and not exists (
    select from contractors where id = (p_fields ->> 'contractorId')::uuid and organization_id = me.organization_id
  ) then
    raise exception 'CONTRACTOR NOT FOUND IN THIS ORGANIZATION';
  elsif not coalesce(pg_input_is_valid(p_fields ->> 'safeWorkingLoad', 'numeric'), true) then
    raise exception 'INVALID NUMBER FOR %', 'SWL';
  end if;
  perform private.check_asset_code(me, p_fields ->> 'assetCode', p_equipment_id);
  perform private.save_row(
    me, 'safety_equipment', p_equipment_id, p_fields,
    '{name, asset_code, serial_number, contractor_id, safe_working_load, safe_working_load_unit, examination_basis}'
  );
  perform private.log_difference('EQUIPMENT', p_equipment_id, v_before, private.identity_of_asset(p_equipment_id));
  return json_build_object('success', true);
end
$$;

-- A defect is put right, and somebody says how.
create function close_norva_site_safety_finding(p_finding_id uuid, p_closure_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  if private.typed(p_closure_note) is null then
    raise exception 'A CLOSURE NOTE IS REQUIRED';
  elsif not exists (select from safety_findings where id = p_finding_id and organization_id = me.organization_id) then
    raise exception 'FINDING NOT FOUND IN THIS ORGANIZATION';
  elsif exists (
    select from safety_corrective_actions
    where source_type = 'FINDING' and source_id = p_finding_id and status not in ('VERIFIED', 'CANCELLED')
  ) then
    raise exception 'CLOSE OR CANCEL THE LINKED CORRECTIVE ACTIONS FIRST';
  end if;
  update safety_findings
  set status = 'CLOSED', closure_note = private.typed(p_closure_note), closed_by = me.id, closed_at = now()
  where id = p_finding_id and status = 'OPEN';
  if not found then
    raise exception 'FINDING IS ALREADY CLOSED';
  end if;
  return json_build_object('success', true);
end
$$;

create function private.search_of_assets() returns setof private.findable
language sql stable as $$
  select 'ASSET', asset.id, asset.name, asset_code, concat_ws(' ', serial_number, manufacturer, model, type.name, type.name_ar)
  from safety_equipment asset join safety_asset_types type on type.id = asset_type_id
  where asset.id in (select private.my_records('EQUIPMENT'))
$$;

grant execute on function
  close_norva_site_safety_finding, create_norva_site_safety_asset_family, create_norva_site_safety_asset_type, create_norva_site_safety_asset,
  set_norva_site_safety_asset_lifecycle_status, set_norva_site_safety_inspection_schedule,
  norva_site_safety_asset_status, list_norva_site_safety_assets, get_norva_site_safety_asset_details,
  set_norva_site_safety_asset_details
to authenticated;
