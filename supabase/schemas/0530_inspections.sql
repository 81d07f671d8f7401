-- Going through an asset's checklist, and what is found.

-- What a failed item means: the inspector's own judgement goes before the checklist's.
create function private.defect_severity(p_category text, p_impact text) returns text
language sql immutable set search_path = public, pg_temp as $$
  select case
    when p_category = 'A' or p_category is null and p_impact = 'ASSET_USE_BLOCKING' then 'CRITICAL'
    when p_category = 'B' or p_category is null and p_impact = 'PERMIT_BLOCKING' then 'HIGH'
    when p_category is null and p_impact = 'CORRECTIVE_ACTION_REQUIRED' then 'MEDIUM'
    else 'LOW'
  end
$$;

-- Refuses an answer that says nothing, or a defect of which the rest is missing. `p_day` is the day of the inspection.
create function private.check_inspection_answer(p_item safety_inspection_template_items, p_answer jsonb, p_day date)
returns void
language plpgsql immutable set search_path = public, pg_temp as $$
declare
  v_answer text := private.typed(p_answer ->> case p_item.answer_type
    when 'PASS_FAIL' then 'outcome'
    when 'NUMERIC' then 'numericValue'
    when 'DATE' then 'dateValue'
    when 'TEXT' then 'textValue'
    when 'SIGNATURE' then 'textValue'
    -- The file itself is added to the asset; the note says that it exists.
    else 'notes'
  end);
  v_category text := p_answer ->> 'defectCategory';
  v_repair_on text := p_answer ->> 'repairDueDate';
begin
  if v_answer is null then
    if p_item.is_required then
      raise exception 'REQUIRED ITEM % IS NOT ANSWERED', p_item.position;
    end if;
  elsif p_item.answer_type = 'NUMERIC' and not pg_input_is_valid(v_answer, 'numeric') then
    raise exception 'INVALID NUMBER FOR %', p_item.position;
  elsif p_item.answer_type = 'DATE' and not pg_input_is_valid(v_answer, 'date') then
    raise exception 'INVALID DATE';
  elsif p_item.answer_type = 'PASS_FAIL' and v_answer not in ('PASS', 'FAIL', 'NA') then
    raise exception 'INVALID ANSWER';
  elsif p_item.answer_type <> 'PASS_FAIL' or v_answer <> 'FAIL' then
    return;
  elsif v_category not in ('A', 'B', 'C') then
    raise exception 'INVALID DEFECT CATEGORY FOR ITEM %', p_item.position;
  elsif v_category = 'B' and (
    case when pg_input_is_valid(v_repair_on, 'date') then v_repair_on::date >= p_day end
  ) is not true then
    raise exception 'A CATEGORY B DEFECT NEEDS A REPAIR DATE FROM TODAY ON (ITEM %)', p_item.position;
  elsif p_item.evidence_required and coalesce(p_answer ->> 'photoCount', '0') in ('0', '') then
    raise exception 'A PHOTO IS REQUIRED FOR ITEM %', p_item.position;
  end if;
end
$$;

-- What recording an inspection answers, also when the same one is sent again.
create function private.inspection_outcome(p_inspection safety_equipment_inspections) returns json
language sql stable set search_path = public, pg_temp as $$
  select json_build_object(
    'success', true, 'inspectionId', p_inspection.id, 'result', p_inspection.result,
    'failedItems', (
      select count(*) from safety_inspection_item_results where inspection_id = p_inspection.id and outcome = 'FAIL'
    ),
    'findings', (select count(*) from safety_findings where inspection_id = p_inspection.id),
    'assetStatus', state.status, 'nextDueAt', state.next_due_at
  )
  from private.asset_states(p_inspection.organization_id, array[p_inspection.equipment_id]) state
$$;

-- Who hears at once when an asset fails: whoever answers for it, and those who run the organisation.
create function private.people_of_asset(p_asset uuid) returns uuid[]
language sql stable security definer set search_path = public, pg_temp as $$
  select array(
    select unnest(private.people_with_role(organization_id, '{owner, admin}'))
    union
    select responsible_user_id where responsible_user_id is not null
  )
  from safety_equipment where id = p_asset
$$;

-- Tells them which defects forbid the asset's use, without waiting for the photographs.
create function private.tell_of_failed_inspection(p_inspection safety_equipment_inspections) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_defects jsonb;
  v_defects_ar jsonb;
begin
  select jsonb_agg(name order by position), jsonb_agg(coalesce(name_ar, name) order by position)
  into v_defects, v_defects_ar
  from safety_findings finding join safety_inspection_template_items item on item.id = template_item_id
  where inspection_id = p_inspection.id and severity = 'CRITICAL';
  perform private.notify_of_record(
    person, case when v_defects is null then 'ASSET_INSPECTION_FAILED' else 'DANGEROUS_DEFECT' end,
    'EQUIPMENT', p_inspection.equipment_id,
    jsonb_build_object(
      'defects', v_defects, 'defectsAr', v_defects_ar, 'assetStatus', private.asset_status(p_inspection.equipment_id)
    )
  )
  from unnest(private.people_of_asset(p_inspection.equipment_id)) person;
end
$$;

-- Each defect that has to be repaired by a day, until which people go on using the asset.
create function private.tell_of_repairs(p_inspection safety_equipment_inspections) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify_of_record(
    person, 'ASSET_INSPECTION_FAILED', 'EQUIPMENT', asset.id, jsonb_build_object(
      'subject', concat_ws(' · ', asset.name, item.name, last_day),
      'subjectAr', concat_ws(' · ', asset.name, coalesce(item.name_ar, item.name), last_day),
      'assetStatus', private.asset_status(asset.id)
    )
  )
  from safety_findings finding
  join safety_equipment asset on asset.id = equipment_id
  join safety_inspection_template_items item on item.id = template_item_id
  cross join to_char(due_date, 'DD/MM/YYYY') last_day
  cross join unnest(private.people_of_asset(asset.id)) person
  where inspection_id = p_inspection.id and defect_category = 'B'
$$;

create function private.check_inspector(me private.member, p_performer jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_performer ?| '{name, company, qualification}' and private.typed(p_performer ->> 'name') is null then
    raise exception 'AN EXTERNAL INSPECTOR NEEDS A NAME';
  elsif private.typed(p_performer ->> 'jobTitle') is null then
    raise exception 'THE INSPECTOR''S JOB TITLE IS REQUIRED';
  elsif p_performer ->> 'declaration' is distinct from 'true' then
    raise exception 'THE INSPECTOR MUST CONFIRM THE DECLARATION';
  elsif p_performer ->> 'userId' is not null and not exists (
    select from users where id::text = p_performer ->> 'userId' and organization_id = me.organization_id
  ) then
    raise exception 'THE INSPECTOR MUST BE A MEMBER OF THIS ORGANIZATION';
  end if;
end
$$;

-- The answers by the items of the checklist that they belong to. Refuses them where one is missing or wrong.
create function private.answers_by_item(p_template uuid, p_items jsonb, p_day date) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_answers jsonb := (
    select coalesce(jsonb_object_agg(answer ->> 'templateItemId', answer), '{}')
    from jsonb_array_elements(p_items) answer where answer ->> 'templateItemId' is not null
  );
  v_item safety_inspection_template_items;
begin
  for v_item in select * from safety_inspection_template_items where template_id = p_template order by position loop
    perform private.check_inspection_answer(v_item, coalesce(v_answers -> v_item.id::text, '{}'), p_day);
  end loop;
  if not exists (select from safety_inspection_template_items where template_id = p_template and v_answers ? id::text) then
    raise exception 'INVALID ANSWERS';
  end if;
  return v_answers;
end
$$;

create function private.judge_inspection(p_template uuid, p_answers jsonb) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case
    when bool_or(severity in ('CRITICAL', 'HIGH') and category is distinct from 'B') then 'FAIL'
    when bool_or(severity is not null) then 'CONDITIONAL'
    when bool_and(outcome = 'NA') then 'NA'
    else 'PASS'
  end
  from (
    select
      answer ->> 'outcome' as outcome, answer ->> 'defectCategory' as category,
      case when answer ->> 'outcome' = 'FAIL' then private.defect_severity(answer ->> 'defectCategory', impact) end
        as severity
    from safety_inspection_template_items
    cross join lateral (select p_answers -> id::text as answer) given
    where template_id = p_template and answer_type = 'PASS_FAIL'
  ) judged
$$;

-- Stores what an inspection answered, and a finding for each item that failed.
create function private.store_answers(p_inspection safety_equipment_inspections, p_answers jsonb) returns void
language sql security definer set search_path = public, pg_temp as $$
  insert into safety_inspection_item_results (
    organization_id, inspection_id, template_item_id, outcome, numeric_value, text_value, date_value, notes
  )
  select
    p_inspection.organization_id, p_inspection.id, id, case when answer_type = 'PASS_FAIL' then answer ->> 'outcome' end,
    case when answer_type = 'NUMERIC' then private.typed(answer ->> 'numericValue')::numeric end,
    case when answer_type in ('TEXT', 'SIGNATURE') then private.typed(answer ->> 'textValue') end,
    case when answer_type = 'DATE' then private.typed(answer ->> 'dateValue')::date end,
    private.typed(answer ->> 'notes')
  from safety_inspection_template_items
  cross join lateral (select p_answers -> id::text as answer) given
  where template_id = p_inspection.template_id and answer is not null;

  insert into safety_findings (
    organization_id, equipment_id, inspection_id, template_item_id, severity, impact, defect_category, description,
    notes, responsible_user_id, due_date, created_at
  )
  select
    p_inspection.organization_id, asset.id, p_inspection.id, item.id, private.defect_severity(category, impact), impact,
    category, item.name, private.typed(answer ->> 'notes'), responsible_user_id,
    case when category = 'B' then (answer ->> 'repairDueDate')::date end, p_inspection.inspected_at
  from safety_inspection_template_items item
  join safety_equipment asset on asset.id = p_inspection.equipment_id
  cross join lateral (select p_answers -> item.id::text as answer) given
  cross join lateral (select answer ->> 'defectCategory' as category) judged
  where template_id = p_inspection.template_id and answer_type = 'PASS_FAIL' and answer ->> 'outcome' = 'FAIL';
$$;

create function private.tell_of_inspection(p_inspection safety_equipment_inspections) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  -- One that had waited on a phone may not be the last.
  if p_inspection.result <> 'NA' and not exists (
    select from safety_equipment_inspections
    where equipment_id = p_inspection.equipment_id and inspected_at > p_inspection.inspected_at
  ) then
    perform private.settle_notices('ASSET_INSPECTION_(DUE|OVERDUE)', p_inspection.equipment_id);
  end if;
  if p_inspection.result = 'FAIL' then
    perform private.tell_of_failed_inspection(p_inspection);
  end if;
  perform private.tell_of_repairs(p_inspection);
end
$$;

-- Records an inspection. One that waited on a device counts for the day on which it was made, and one that is sent again
-- is answered as it was the first time.
create function record_norva_site_safety_asset_inspection(
  p_equipment_id uuid, p_template_id uuid, p_items jsonb, p_notes text default null, p_performer jsonb default '{}',
  p_next_due_at date default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_made_at timestamptz := least((p_performer ->> 'capturedAt')::timestamptz, now());
  v_day date := (v_made_at at time zone private.time_zone(me.organization_id))::date;
  v_capture uuid := (p_performer ->> 'clientCaptureId')::uuid;
  v_answers jsonb;
  v_inspection safety_equipment_inspections;
begin
  perform private.check_asset(me, p_equipment_id);
  select * into v_inspection from safety_equipment_inspections
  where client_capture_id = v_capture and equipment_id = p_equipment_id;
  if found then
    return private.inspection_outcome(v_inspection);
  elsif v_made_at < now() - interval '14 days' then
    raise exception 'THE OFFLINE CAPTURE TIME MUST BE WITHIN THE LAST 14 DAYS';
  elsif not exists (
    -- A checklist that was replaced while the inspection waited is still the one by which it was made.
    select from safety_inspection_templates template join safety_equipment asset using (asset_type_id)
    where template.id = p_template_id and asset.id = p_equipment_id and template.status <> 'DRAFT'
      and (template.organization_id is null or template.organization_id = me.organization_id)
  ) then
    raise exception 'NO ACTIVE TEMPLATE FOR THIS ASSET TYPE';
  elsif jsonb_typeof(p_items) is distinct from 'array' then
    raise exception 'ITEMS MUST BE AN ARRAY';
  elsif p_next_due_at <= v_day then
    raise exception 'THE NEXT INSPECTION DATE MUST BE AFTER TODAY';
  end if;
  perform private.check_inspector(me, p_performer);
  v_answers := private.answers_by_item(p_template_id, p_items, v_day);
  insert into safety_equipment_inspections (
    organization_id, equipment_id, template_id, result, notes, inspected_at, next_due_at, inspected_by,
    performed_by_user_id, performed_by_name, performed_by_company, performed_by_qualification, performed_by_job_title,
    client_capture_id
  ) values (
    me.organization_id, p_equipment_id, p_template_id, private.judge_inspection(p_template_id, v_answers),
    private.typed(p_notes), v_made_at, p_next_due_at, me.id,
    case when not p_performer ?| '{name, company, qualification}' then coalesce((p_performer ->> 'userId')::uuid, me.id) end,
    private.typed(p_performer ->> 'name'), private.typed(p_performer ->> 'company'),
    private.typed(p_performer ->> 'qualification'), private.typed(p_performer ->> 'jobTitle'), v_capture
  )
  on conflict (client_capture_id) do nothing
  returning * into v_inspection;
  if found then
    perform private.store_answers(v_inspection, v_answers);
    perform private.tell_of_inspection(v_inspection);
  else
    -- Two tabs have sent the same inspection at once.
    select * into v_inspection from safety_equipment_inspections
    where client_capture_id = v_capture and equipment_id = p_equipment_id;
  end if;
  return private.inspection_outcome(v_inspection);
end
$$;

-- The inspection that the caller names, of their organisation. A backup may not have it: the phone on which its files wait then has
-- it recorded anew.
create function private.inspection_of(me private.member, p_inspection uuid) returns safety_equipment_inspections
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_inspection safety_equipment_inspections;
begin
  select * into v_inspection from safety_equipment_inspections
  where id = p_inspection and organization_id = me.organization_id;
  if not found then
    raise exception 'INSPECTION NOT FOUND IN THIS ORGANIZATION' using hint = 'LOST';
  end if;
  return v_inspection;
end
$$;

-- Adds a photograph to the defect that it shows. The same file twice is one photograph.
create function record_norva_site_safety_defect_photo(p_inspection_id uuid, p_template_item_id uuid, p_file_path text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_inspection safety_equipment_inspections := private.inspection_of(me, p_inspection_id);
  v_finding safety_findings;
  v_id uuid;
begin
  select * into v_finding from safety_findings
  where inspection_id = v_inspection.id and template_item_id = p_template_item_id;
  if not found then
    raise exception 'FINDING NOT FOUND IN THIS ORGANIZATION';
  end if;
  v_id := private.add_evidence('EQUIPMENT', v_inspection.equipment_id, p_file_path, 'PHOTO', v_finding.description);
  update safety_evidence
  set document_kind = 'DEFECT_PHOTO', related_inspection_id = v_inspection.id, related_finding_id = v_finding.id
  where id = v_id and document_kind is null;
  return json_build_object('success', true, 'evidenceId', v_id);
end
$$;

create function record_norva_site_safety_inspection_signature(
  p_inspection_id uuid, p_file_path text, p_use_my_signature boolean default false
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_inspection safety_equipment_inspections := private.inspection_of(me, p_inspection_id);
  v_path text := p_file_path;
begin
  if v_inspection.inspected_by <> me.id then
    raise exception 'ONLY THE PERSON WHO RECORDED THE INSPECTION MAY SIGN IT';
  elsif p_use_my_signature then
    v_path := (private.registered_signature(me.id)).file_path;
  end if;
  update safety_equipment_inspections set signature_path = v_path
  where id = p_inspection_id and signature_path is null;
  if found then
    perform private.place_signature('EQUIPMENT', v_inspection.equipment_id, v_path);
  -- The same signature sent again has been placed.
  elsif not exists (
    select from safety_equipment_inspections
    where id = p_inspection_id and (p_use_my_signature or signature_path = p_file_path)
  ) then
    raise exception 'THIS INSPECTION IS ALREADY SIGNED';
  end if;
  return json_build_object('success', true);
end
$$;

-- Saves a checklist as the organisation's next version for a type of asset, which replaces the one before.
create function create_norva_site_safety_inspection_template(
  p_asset_type_id uuid, p_name text, p_items jsonb, p_name_ar text default null, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_version int;
  v_id uuid := private.sent_before('safety_inspection_templates', p_capture_id);
  v_item record;
begin
  if v_id is not null then
    return (
      select json_build_object('success', true, 'templateId', id, 'version', version)
      from safety_inspection_templates where id = v_id
    );
  elsif not exists (
    select from safety_asset_types
    where id = p_asset_type_id and (organization_id is null or organization_id = me.organization_id)
  ) then
    raise exception 'ASSET TYPE NOT FOUND';
  elsif jsonb_typeof(p_items) is distinct from 'array' then
    raise exception 'ITEMS MUST BE AN ARRAY';
  elsif p_items = '[]' then
    raise exception 'AT LEAST ONE INSPECTION ITEM IS REQUIRED';
  end if;
  -- Two people may save one at the same time.
  perform pg_advisory_xact_lock(hashtextextended(me.organization_id::text || p_asset_type_id, 0));
  select coalesce(max(version), 0) + 1 into v_version from safety_inspection_templates
  where asset_type_id = p_asset_type_id and (organization_id is null or organization_id = me.organization_id);
  update safety_inspection_templates set status = 'RETIRED'
  where asset_type_id = p_asset_type_id and organization_id = me.organization_id and status = 'ACTIVE';
  v_id := private.save_row(me, 'safety_inspection_templates', null, jsonb_build_object(
    'assetTypeId', p_asset_type_id, 'name', p_name, 'nameAr', p_name_ar, 'version', v_version, 'clientCaptureId', p_capture_id
  ), '{asset_type_id, name, name_ar, version}');
  for v_item in select * from jsonb_array_elements(p_items) with ordinality given (fields, position) loop
    if private.typed(v_item.fields ->> 'name') is null then
      raise exception 'ITEM % HAS NO NAME', v_item.position;
    end if;
    perform private.save_row(
      me, 'safety_inspection_template_items', null,
      jsonb_strip_nulls(v_item.fields) || jsonb_build_object('templateId', v_id, 'position', v_item.position),
      '{template_id, position, name, name_ar, description, answer_type, is_required, impact, evidence_required,
        certificate_required}'
    );
  end loop;
  return json_build_object('success', true, 'templateId', v_id, 'version', v_version);
end
$$;

grant execute on function
  record_norva_site_safety_asset_inspection, record_norva_site_safety_defect_photo,
  record_norva_site_safety_inspection_signature, create_norva_site_safety_inspection_template
to authenticated;

-- Defects of machines and scaffolds, until they are repaired.
create function private.known_places_of_defects(p_organization uuid) returns setof private.known_place
language sql stable as $$
  with defect as (
    select
      finding, asset, concat_ws(' · ', sign || finding.description, finding.notes) as typed,
      concat_ws(' · ', sign || item.name_ar, finding.notes) as typed_ar
    from safety_findings finding join safety_equipment asset on asset.id = equipment_id
    left join safety_inspection_template_items item on item.id = template_item_id
    -- The checklist says what should be; the sign says that it is not.
    cross join lateral (select case when item.id is null then '' else '✗ ' end as sign) judged
    where finding.organization_id = p_organization and finding.status = 'OPEN'
  )
  -- It has to be repaired, and may be used until then. Where the inspector has not judged it, its checklist does.
  select
    6, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code), null::private.place, null::uuid, null::uuid,
    null::uuid[], (asset).id, '{}'::text[], null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
  from defect where (finding).defect_category = 'B'
    or (finding).defect_category is null and (finding).impact in ('CORRECTIVE_ACTION_REQUIRED', 'PERMIT_BLOCKING')
  union all
  -- Nobody may use such a scaffold, and it still stands there. One of its defects says so: five would hide all else.
  (select distinct on ((asset).id)
    3, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code),
    private.place_of(private.words((asset).department_area)), (asset).project_id, null, null, null,
    '{WORK_AT_HEIGHT}', null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
  from defect join safety_asset_types type on type.id = (asset).asset_type_id
  where code in ('SCAFFOLD', 'MOBILE_TOWER') and (asset).lifecycle_status <> 'RETIRED' and (asset).deleted_at is null
    and private.forbids_use(finding, (select private.today(p_organization)))
  order by (asset).id, (finding).created_at desc, (finding).id)
$$;
