-- A walk over the site in each shift, against one checklist. What is not in order is followed up as an observation.
create table safety_shift_inspections (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  shift_date date not null,
  shift text not null constraint "INVALID SHIFT" check (shift in ('MORNING', 'EVENING', 'NIGHT')),
  inspector_name text not null constraint "THE INSPECTOR'S NAME IS REQUIRED" check (inspector_name <> ''),
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  location text,
  notes text,
  -- [{"key", "label", "category", "status", "note"}], in the order of the checklist.
  items jsonb not null constraint "INVALID ANSWERS" check (private.are_lines(items)),
  -- How many of them were not in order.
  issues int not null,
  signature_path text not null,
  recorded_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on safety_shift_inspections (organization_id, shift_date desc);
create index on safety_shift_inspections (project_id);
create index on safety_shift_inspections (site_id);
create index on safety_shift_inspections (recorded_by);
create index on safety_shift_inspections (signature_path);
alter table safety_shift_inspections enable row level security;

insert into private.record_kinds (key, records, creator_column, name_column, readers, signatures_need_purpose) values (
  'SHIFT_INSPECTION', 'safety_shift_inspections', 'recorded_by', 'shift_date',
  '{admin, employee, supervisor, reviewer, viewer}', true
);

create function list_norva_site_safety_shift_inspections() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', inspection.id, 'shiftDate', shift_date, 'shift', shift, 'inspectorName', inspector_name,
      'projectName', project.name, 'siteName', site.name, 'location', inspection.location, 'notes', notes,
      'result', case when issues = 0 then 'OK' else 'ISSUES' end, 'issues', issues, 'items', items,
      'signaturePath', signature_path, 'recordedByName', recorder.name, 'recordedAt', inspection.created_at
    ) order by shift_date desc, inspection.created_at desc, inspection.id), '[]')
    from safety_shift_inspections inspection
    join private.people recorder on recorder.id = recorded_by
    left join safety_projects project on project.id = project_id
    left join safety_sites site on site.id = inspection.site_id
    where inspection.organization_id = me.organization_id
  );
end
$$;

create function record_norva_site_safety_shift_inspection(p_fields jsonb, p_signature_path text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.supervisor();
  v_items jsonb := coalesce(nullif(p_fields -> 'items', 'null'), '[]');
  v_signature text := p_signature_path;
  v_id uuid;
begin
  v_id := private.sent_before('safety_shift_inspections', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('inspectionId', v_id);
  end if;
  if p_fields -> 'useMySignature' = 'true' then
    v_signature := (private.registered_signature(me.id)).file_path;
  end if;
  perform private.check_place(
    me, p_project => private.typed(p_fields ->> 'projectId')::uuid, p_site => private.typed(p_fields ->> 'siteId')::uuid
  );
  if private.typed(p_fields ->> 'shift') is null then
    raise exception 'CHOOSE THE SHIFT';
  elsif private.typed(p_fields ->> 'shiftDate') is null then
    raise exception 'THE DATE IS REQUIRED';
  elsif exists (
    select from unnest('{
      HOUSEKEEPING, ACCESS_EGRESS, PPE_COMPLIANCE, BARRIERS_SIGNAGE, WORK_AT_HEIGHT, SCAFFOLD_TAGS, EXCAVATIONS,
      LIFTING_OPERATIONS, ELECTRICAL, FIRE_EXTINGUISHERS, FIRST_AID, VEHICLES_TRAFFIC, CHEMICAL_STORAGE, WELFARE
    }'::text[]) asked
    where not exists (
      select from jsonb_array_elements(v_items) item
      where item ->> 'key' = asked and item ->> 'status' in ('OK', 'NOT_OK', 'NA')
    )
  ) then
    raise exception 'ANSWER EVERY CHECKLIST ITEM';
  elsif v_signature is null then
    raise exception 'THE INSPECTOR''S SIGNATURE IS REQUIRED';
  end if;
  v_id := private.save_row(
    me, 'safety_shift_inspections', null, p_fields || jsonb_build_object(
      'signaturePath', v_signature, 'issues', (
        select count(*) from jsonb_array_elements(v_items) item where item ->> 'status' = 'NOT_OK'
      )
    ),
    '{shift_date, shift, inspector_name, project_id, site_id, location, notes, items, issues, signature_path}'
  );
  perform private.place_signature('SHIFT_INSPECTION', v_id, v_signature);
  -- The checklist says what should be; the sign says that it is not. No work there is dangerous for want of a first-aid box.
  perform report_norva_site_safety_observation(jsonb_build_object(
    'observationType', 'UNSAFE_CONDITION', 'category', item -> 'category', 'location', p_fields -> 'location',
    'severity', case when item ->> 'key' in ('FIRST_AID', 'WELFARE') then 'LOW' else 'MEDIUM' end,
    'description', '✗ ' || concat_ws(': ', item ->> 'label', private.typed(item ->> 'note')),
    'projectId', p_fields -> 'projectId', 'siteId', p_fields -> 'siteId'
  ))
  from jsonb_array_elements(v_items) item where item ->> 'status' = 'NOT_OK';
  return json_build_object('inspectionId', v_id);
end
$$;

grant execute on function
  list_norva_site_safety_shift_inspections, record_norva_site_safety_shift_inspection
to authenticated;
