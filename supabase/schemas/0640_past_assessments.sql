-- What earlier risk assessments knew: files of past jobs, and those that were approved here. New ones take over from them.

create table safety_ra_library_sources (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  title text not null constraint "TITLE IS REQUIRED" check (title <> ''),
  project_name text,
  file_name text,
  visibility text not null constraint "INVALID VISIBILITY" check (visibility in ('PRIVATE', 'ORGANIZATION')),
  -- How many lines it has; they never change.
  entry_count int not null default 0,
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  archived_at timestamptz
);
create index on safety_ra_library_sources (organization_id, created_at desc);
create index on safety_ra_library_sources (created_by);
alter table safety_ra_library_sources enable row level security;
-- The owner looks after the files of somebody who has left.
create policy "people read their own files, those that are shared, and the owner all" on safety_ra_library_sources
  for select to authenticated using (
    organization_id = (select private.my_organization()) and (
      visibility = 'ORGANIZATION' or created_by = (select id from private.find_member())
      or (select role from private.find_member()) = 'owner'
    )
  );
grant select on safety_ra_library_sources to authenticated;

-- A hazard of a past job, as it was written there.
create table safety_ra_library_entries (
  id uuid primary key default gen_random_uuid(),
  source_id uuid not null references safety_ra_library_sources on delete cascade,
  position int not null,
  step_text text not null,
  hazard_text text not null,
  persons_exposed text,
  impact text,
  initial_severity int check (initial_severity between 1 and 5),
  initial_likelihood int check (initial_likelihood between 1 and 5),
  final_severity int check (final_severity between 1 and 5),
  final_likelihood int check (final_likelihood between 1 and 5),
  controls jsonb not null
);
create index on safety_ra_library_entries (source_id, position);
alter table safety_ra_library_entries enable row level security;

create function import_norva_site_safety_ra_library(
  p_title text, p_project_name text, p_file_name text, p_visibility text, p_entries jsonb,
  p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_id uuid := private.sent_before('safety_ra_library_sources', p_capture_id);
  v_count int;
begin
  if v_id is not null then
    return (
      select json_build_object('success', true, 'sourceId', id, 'entries', entry_count)
      from safety_ra_library_sources where id = v_id
    );
  end if;
  v_id := private.save_row(
    me, 'safety_ra_library_sources', null, jsonb_build_object(
      'title', p_title, 'projectName', p_project_name, 'fileName', p_file_name, 'visibility', p_visibility,
      'createdBy', me.id, 'clientCaptureId', p_capture_id
    ),
    '{title, project_name, file_name, visibility, created_by}'
  );
  insert into safety_ra_library_entries (
    source_id, position, step_text, hazard_text, persons_exposed, impact, initial_severity, initial_likelihood, final_severity,
    final_likelihood, controls
  )
  select
    v_id, row_number() over (), coalesce("stepText", ''), "hazardText", "personsExposed", impact, "initialSeverity",
    "initialLikelihood", "finalSeverity", "finalLikelihood", coalesce(to_jsonb(controls), '[]')
  from jsonb_to_recordset(p_entries) entry (
    "stepText" text, "hazardText" text, "personsExposed" text, impact text, "initialSeverity" int, "initialLikelihood" int,
    "finalSeverity" int, "finalLikelihood" int, controls text[]
  )
  where private.typed("hazardText") is not null;
  get diagnostics v_count = row_count;
  if v_count = 0 then
    raise exception 'NO HAZARD LINES WERE FOUND IN THE FILE';
  end if;
  update safety_ra_library_sources set entry_count = v_count where id = v_id;
  return json_build_object('success', true, 'sourceId', v_id, 'entries', v_count);
exception when check_violation then
  raise exception 'RATINGS MUST BE BETWEEN 1 AND 5';
end
$$;

create function update_norva_site_safety_ra_library_source(p_source_id uuid, p_visibility text, p_archive boolean) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_source safety_ra_library_sources;
begin
  select * into v_source from safety_ra_library_sources where id = p_source_id and organization_id = me.organization_id;
  if v_source.id is null or v_source.visibility = 'PRIVATE' and me.role <> 'owner' and v_source.created_by <> me.id then
    raise exception 'SOURCE NOT FOUND';
  elsif me.role <> 'owner' and v_source.created_by <> me.id then
    raise exception 'ONLY THE UPLOADER OR THE OWNER CAN CHANGE THIS SOURCE';
  end if;
  perform private.save_row(me, 'safety_ra_library_sources', p_source_id, jsonb_build_object(
    'visibility', p_visibility, 'archivedAt', case when p_archive then coalesce(v_source.archived_at, now()) end
  ), '{visibility, archived_at}');
  return json_build_object('success', true);
end
$$;

-- All hazards that the caller may take over, the latest source first. Of an assessment that was approved here these are
-- what somebody has judged: the rest is the hazard library's own, which every new assessment has anyway. Ten thousand lines
-- are sorted in memory.
create function list_norva_site_safety_ra_library_entries(p_lang text) returns json
language plpgsql stable security definer set search_path = public, pg_temp set work_mem = '32MB' as $$
declare
  me private.member := private.member();
begin
  return (
    with line as (
      select
        entry.id, source_id, source.title, step_text, hazard_text, persons_exposed, impact, initial_severity, initial_likelihood,
        final_severity, final_likelihood, controls, source.created_at, position
      from safety_ra_library_sources source join safety_ra_library_entries entry on source_id = source.id
      where organization_id = me.organization_id and archived_at is null
        and (created_by = me.id or visibility = 'ORGANIZATION')
      union all
      select
        line.id, assessment.id, assessment.title, coalesce(associated_task, ''),
        coalesce(case when p_lang = 'ar' then coalesce(hazard.title_ar, line.hazard_title_ar) end, hazard_identification),
        persons_exposed, hazard_impact, initial_severity, initial_likelihood, final_severity, final_likelihood, control_measures,
        assessment.approved_at, sequence_no
      from safety_risk_assessments assessment join safety_risk_assessment_rows line on risk_assessment_id = assessment.id
      left join safety_hazards hazard on hazard.id = hazard_id
      where assessment.status = 'APPROVED' and assessment.deleted_at is null
        and assessment.id in (select private.my_records('RISK_ASSESSMENT'))
        and applicability <> 'NOT_APPLICABLE' and (control_measures <> '[]' or rating_basis <> 'DEFAULT')
    )
    select coalesce(json_agg(json_build_object(
      'id', id, 'sourceId', source_id, 'sourceTitle', title, 'stepText', step_text, 'hazardText', hazard_text,
      'personsExposed', persons_exposed, 'impact', impact, 'initialSeverity', initial_severity,
      'initialLikelihood', initial_likelihood, 'finalSeverity', final_severity, 'finalLikelihood', final_likelihood,
      'controls', controls
    ) order by created_at desc, source_id, position), '[]') from line
  );
end
$$;

-- Adds a hazard to a step of an assessment, behind those that the step has.
create function add_norva_site_safety_ra_row(
  p_risk_assessment_id uuid, p_step_id uuid, p_hazard text, p_persons_exposed text, p_impact text, p_initial_severity int,
  p_initial_likelihood int, p_final_severity int, p_final_likelihood int, p_controls jsonb, p_source_note text,
  p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_last safety_risk_assessment_rows;
  v_id uuid := private.sent_before('safety_risk_assessment_rows', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'rowId', v_id);
  end if;
  perform private.assessment_to_edit(p_risk_assessment_id);
  select * into v_last from safety_risk_assessment_rows
  where risk_assessment_id = p_risk_assessment_id and step_id = p_step_id order by sequence_no desc limit 1;
  if v_last.id is null then
    raise exception 'WORK STEP NOT FOUND IN THIS METHOD STATEMENT';
  end if;
  update safety_risk_assessment_rows set sequence_no = sequence_no + 1
  where risk_assessment_id = p_risk_assessment_id and sequence_no > v_last.sequence_no;
  return json_build_object('success', true, 'rowId', private.save_row(
    me, 'safety_risk_assessment_rows', null, jsonb_build_object(
      'riskAssessmentId', p_risk_assessment_id, 'sequenceNo', v_last.sequence_no + 1, 'stepId', p_step_id,
      'stepSequenceNo', v_last.step_sequence_no, 'workStepRef', v_last.work_step_ref, 'associatedTask', v_last.associated_task,
      'hazardIdentification', p_hazard, 'personsExposed', p_persons_exposed, 'hazardImpact', p_impact,
      'initialSeverity', p_initial_severity, 'initialLikelihood', p_initial_likelihood, 'finalSeverity', p_final_severity,
      'finalLikelihood', p_final_likelihood, 'controlMeasures', coalesce(p_controls, '[]'), 'applicability', 'APPLICABLE',
      'ratingBasis', 'REVIEWER', 'ratingNote', p_source_note, 'clientCaptureId', p_capture_id
    ), '{
      risk_assessment_id, sequence_no, step_id, step_sequence_no, work_step_ref, associated_task, hazard_identification,
      persons_exposed, hazard_impact, initial_severity, initial_likelihood, final_severity, final_likelihood, control_measures,
      applicability, rating_basis, rating_note
    }'
  ));
end
$$;

grant execute on function
  import_norva_site_safety_ra_library, update_norva_site_safety_ra_library_source, list_norva_site_safety_ra_library_entries,
  add_norva_site_safety_ra_row
to authenticated;
