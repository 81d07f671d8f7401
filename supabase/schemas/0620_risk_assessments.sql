-- What can go wrong in each step of a method statement, how bad it would be, and what is done against it.

-- What harms people in a step whatever its activity is: by the factor that brings it. Activities have their own hazards.
create table safety_factor_hazards (
  code text primary key,
  factor_key text not null references safety_context_factors,
  worst_severity int not null check (worst_severity between 1 and 5),
  title text not null,
  title_ar text not null,
  description text not null,
  description_ar text not null,
  -- From the hierarchy's top down, each with a type, a title and a titleAr.
  controls jsonb not null,
  position int generated always as identity
);
create index on safety_factor_hazards (factor_key);
alter table safety_factor_hazards enable row level security;

create table safety_risk_assessments (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  method_statement_id uuid not null references safety_method_statements,
  method_statement_version int not null,
  -- That of the statement.
  title text not null,
  status text not null default 'DRAFT' check (status in ('DRAFT', 'UNDER_REVIEW', 'APPROVED')),
  -- The steps of the work as they were when it was made.
  work_steps jsonb,
  -- They have changed since, or the statement has a newer version.
  is_stale boolean not null default false,
  contractor text,
  work_area text,
  project text,
  assessment_date date not null,
  generated_by text not null default 'LIBRARY' check (generated_by in ('LIBRARY', 'AI')),
  ai_provider text,
  ai_model text,
  approval_level text check (approval_level in ('SELF', 'FINAL')),
  final_approver_id uuid references users,
  approved_by uuid references users,
  approved_at timestamptz,
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  -- Who has written in it, each with the moment of their last change.
  edits jsonb not null default '{}',
  deleted_at timestamptz,
  deleted_by uuid references users,
  deletion_reason text
);
create index on safety_risk_assessments (organization_id, created_at desc);
create index on safety_risk_assessments (method_statement_id);
create index on safety_risk_assessments (created_by);
create index on safety_risk_assessments (final_approver_id);
create index on safety_risk_assessments (approved_by);
create index on safety_risk_assessments (deleted_by);
alter table safety_risk_assessments enable row level security;

insert into private.record_kinds (key, records, notified_as, writers, returned_status, part_of, part_of_column) values (
  'RISK_ASSESSMENT', 'safety_risk_assessments', 'RISK_ASSESSMENT', '{admin, employee}', 'DRAFT', 'METHOD_STATEMENT',
  'method_statement_id'
);

create policy "people read their risk assessments and those shared with them" on safety_risk_assessments
  for select to authenticated using (deleted_at is null and id in (select private.my_records('RISK_ASSESSMENT')));

-- Whichever way an assessment is sent or approved: it speaks of the work as it is planned now.
create function private.refuse_stale() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  raise exception 'THIS RISK ASSESSMENT IS STALE - ITS METHOD STATEMENT WAS REVISED. RE-GENERATE IT FROM THE CURRENT APPROVED VERSION';
end
$$;
create trigger refuse_stale before update of status on safety_risk_assessments
  for each row when (new.is_stale and new.status in ('UNDER_REVIEW', 'APPROVED')) execute function private.refuse_stale();

create function private.risk_level(p_severity int, p_likelihood int) returns text
language sql immutable as $$
  select case
    when p_severity * p_likelihood >= 10 then 'HIGH'
    when p_severity * p_likelihood >= 5 then 'MEDIUM'
    when p_severity * p_likelihood > 0 then 'LOW'
  end
$$;

create table safety_risk_assessment_rows (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  risk_assessment_id uuid not null references safety_risk_assessments on delete cascade,
  -- Rows of one step follow one another.
  sequence_no int not null,
  step_id uuid,
  step_sequence_no int,
  work_step_ref text,
  associated_task text,
  activity_key text,
  factor_key text,
  hazard_id uuid references safety_hazards,
  factor_hazard_code text,
  hazard_identification text not null constraint "A HAZARD IS REQUIRED" check (hazard_identification <> ''),
  hazard_title_ar text,
  hazard_classification text,
  hazard_description_ar text,
  persons_exposed text,
  hazard_impact text,
  default_severity int,
  initial_severity int,
  initial_likelihood int,
  initial_risk_level text generated always as (private.risk_level(initial_severity, initial_likelihood)) stored,
  control_type text,
  control_measures jsonb not null default '[]',
  final_severity int,
  final_likelihood int,
  final_risk_level text generated always as (private.risk_level(final_severity, final_likelihood)) stored,
  control_suggestions jsonb not null default '[]',
  requirement_refs jsonb not null default '[]',
  applicability text not null default 'TO_CONFIRM' constraint "INVALID APPLICABILITY" check (
    applicability in ('TO_CONFIRM', 'APPLICABLE', 'NOT_APPLICABLE', 'REQUIRES_FIELD_VERIFICATION')
  ),
  applicability_note text,
  rating_basis text check (rating_basis in ('DEFAULT', 'REVIEWER', 'AI')),
  rating_note text,
  ai_suggested boolean not null default false,
  ai_not_in_library boolean not null default false,
  ai_rationale text,
  suggested_initial_severity int,
  suggested_initial_likelihood int,
  suggested_final_severity int,
  suggested_final_likelihood int,
  suggested_control_measures jsonb,
  constraint "RATINGS MUST BE BETWEEN 1 AND 5" check (
    initial_severity between 1 and 5 and initial_likelihood between 1 and 5 and final_severity between 1 and 5
    and final_likelihood between 1 and 5
  )
);
create index on safety_risk_assessment_rows (risk_assessment_id, sequence_no);
create index on safety_risk_assessment_rows (organization_id);
create index on safety_risk_assessment_rows (hazard_id);
alter table safety_risk_assessment_rows enable row level security;
create policy "people read the rows of their risk assessments" on safety_risk_assessment_rows for select to authenticated
  using (
    organization_id = (select private.my_organization())
    and risk_assessment_id in (select private.my_records('RISK_ASSESSMENT'))
  );
grant select on safety_risk_assessments, safety_risk_assessment_rows to authenticated;

-- Whoever revises a statement or its steps leaves its assessments behind, unless they take that back.
create function private.mark_stale() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_risk_assessments assessment
  set is_stale = statement.work_steps <> coalesce(assessment.work_steps, statement.work_steps)
    or exists (select from private.later_versions(statement))
  from safety_method_statements statement
  where statement.id = method_statement_id and statement.id in (select private.versions_of_statement(new.id));
  return null;
end
$$;
create trigger mark_stale after insert or update of deleted_at, work_steps on safety_method_statements
  for each row execute function private.mark_stale();

-- What the library knows against a step: the hazards of its own activities and factors, and of no other step's.
create function private.candidates_of_step(p_organization uuid, p_step jsonb) returns table (
  activity_key text, factor_key text, hazard_id uuid, factor_hazard_code text, title text, title_ar text,
  description text, description_ar text, severity int, controls jsonb, requirements jsonb
)
language sql stable security definer set search_path = public, pg_temp as $$
  with activity as (
    select key, place from jsonb_array_elements_text(p_step -> 'activityKeys') with ordinality listed (key, place)
  ), clause as (
    select rule.activity_key, jsonb_agg(jsonb_build_object(
      'title', requirement_text, 'titleAr', null, 'kind', 'POLICY_CLAUSE', 'source', document.title, 'clause', clause_ref
    ) order by rule.created_at) as list
    from safety_policy_rules rule join safety_requirements document on document.id = reference_id
    where rule.organization_id = p_organization and kind = 'CLAUSE' and rule.status = 'APPROVED_ACTIVE'
      and document.status = 'APPROVED_ACTIVE'
    group by rule.activity_key
  ), found as (
    select
      1 as part, activity.place, hazard.position, hazard.activity_key, null as factor_key, hazard.id, null as code, hazard.title,
      hazard.title_ar, hazard.description, hazard.description_ar, worst_severity, (
        select coalesce(jsonb_agg(jsonb_build_object(
          'title', control.title, 'titleAr', control.title_ar, 'type', control.type
        ) order by control.position), '[]')
        from safety_controls control where control.hazard_id = hazard.id
      ) as controls, coalesce(clause.list, '[]') as requirements
    from activity join safety_hazards hazard on hazard.activity_key = activity.key and is_current
      and (organization_id is null or organization_id = p_organization)
    left join clause on clause.activity_key = activity.key
    union all
    select
      2, factor.place, hazard.position, null, hazard.factor_key, null, code, hazard.title, hazard.title_ar, hazard.description,
      hazard.description_ar, worst_severity, controls, '[]'
    from jsonb_array_elements_text(p_step -> 'contextFactors') with ordinality factor (key, place)
    join safety_factor_hazards hazard on hazard.factor_key = factor.key
  )
  select
    activity_key, factor_key, id, code, title, title_ar, description, description_ar, worst_severity, controls, requirements
  from found order by part, place, position
$$;

-- How likely harm stays once the library's best control is in place: what takes the hazard away or keeps people from it
-- does more than what they have to remember or wear.
create function private.likelihood_after(p_controls jsonb) returns int
language sql immutable set search_path = public, pg_temp as $$
  select coalesce(min(case control ->> 'type'
    when 'ADMINISTRATIVE' then 2
    when 'PPE' then 3
    else 1
  end), 3)
  from jsonb_array_elements(p_controls) control where control ->> 'type' is not null
$$;

-- An approved statement that the caller sees.
create function private.statement_to_assess(p_statement uuid) returns safety_method_statements
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_statement safety_method_statements;
begin
  perform private.access_to('METHOD_STATEMENT', p_statement);
  select * into v_statement from safety_method_statements where id = p_statement;
  if v_statement.status <> 'APPROVED' then
    raise exception 'A RISK ASSESSMENT CAN ONLY BE GENERATED FROM AN APPROVED METHOD STATEMENT (current status: %)', v_statement.status;
  elsif v_statement.work_steps = '[]' then
    raise exception 'THIS METHOD STATEMENT HAS NO WORK STEPS TO DERIVE A RISK ASSESSMENT FROM';
  elsif exists (select from private.later_versions(v_statement)) then
    raise exception 'THIS METHOD STATEMENT HAS A NEWER VERSION ALREADY';
  end if;
  return v_statement;
end
$$;

-- An assessment of a statement, still without rows.
create function private.begin_assessment(me private.member, p_statement uuid) returns safety_risk_assessments
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_statement safety_method_statements := private.statement_to_assess(p_statement);
  v_assessment safety_risk_assessments;
begin
  insert into safety_risk_assessments (
    organization_id, method_statement_id, method_statement_version, work_steps, title, contractor, work_area, project,
    assessment_date, created_by
  ) values (
    me.organization_id, p_statement, v_statement.version, v_statement.work_steps, v_statement.title,
    v_statement.contractor_data ->> 'name', v_statement.work_areas, coalesce((select name from safety_projects where id = v_statement.project_id), v_statement.project_name),
    private.today(me.organization_id), me.id
  ) returning * into v_assessment;
  -- Whoever was given the assessment of an earlier version works by this one next.
  insert into safety_record_shares (record_type, record_id, user_id, permission, shared_by)
  select distinct on (user_id) record_type, v_assessment.id, user_id, permission, shared_by
  from safety_record_shares join safety_risk_assessments earlier on earlier.id = record_id
  where record_type = 'RISK_ASSESSMENT' and user_id <> me.id and method_statement_id <> p_statement
    and method_statement_id in (select private.versions_of_statement(p_statement))
  order by user_id, earlier.created_at desc;
  -- The statement may have been revised while this waited for it.
  perform private.statement_to_assess(p_statement);
  return v_assessment;
end
$$;

-- Adds a row for each hazard of each step. Nobody could read more than some thousands.
create function private.add_candidates(p_assessment safety_risk_assessments) returns bigint
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_added bigint;
begin
  with step as (
    select value as step, place from safety_method_statements, jsonb_array_elements(work_steps) with ordinality listed (value, place)
    where id = p_assessment.method_statement_id
  ), candidate as (
    select *, row_number() over (partition by place) as number from (
      select step, place, found.*
      from step left join lateral private.candidates_of_step(p_assessment.organization_id, step) found on true
      limit 10001
    ) listed
  )
  insert into safety_risk_assessment_rows (
    organization_id, risk_assessment_id, sequence_no, step_id, step_sequence_no, work_step_ref, associated_task, activity_key,
    factor_key, hazard_id, factor_hazard_code, hazard_identification, hazard_title_ar, hazard_classification,
    hazard_description_ar, default_severity, initial_severity, initial_likelihood, final_severity, final_likelihood,
    control_suggestions, requirement_refs, applicability, rating_basis
  )
  select
    p_assessment.organization_id, p_assessment.id, row_number() over (order by place, number), (step ->> 'id')::uuid, place,
    place::text, step ->> 'description', activity_key, factor_key, hazard_id, factor_hazard_code,
    -- Nothing is assumed for a step of which the library knows nothing.
    coalesce(title, 'Verify on site'), coalesce(title_ar, 'يُتحقق منه في الموقع'), description, description_ar, severity, severity,
    case when title is not null then 3 end, severity, case when title is not null then private.likelihood_after(controls) end,
    coalesce(controls, '[]'), coalesce(requirements, '[]'),
    case when title is not null then 'TO_CONFIRM' else 'REQUIRES_FIELD_VERIFICATION' end,
    case when title is not null then 'DEFAULT' end
  from candidate;
  get diagnostics v_added = row_count;
  if v_added > 10000 then
    raise exception 'THIS METHOD STATEMENT IS TOO LONG FOR ONE RISK ASSESSMENT - DIVIDE IT';
  end if;
  return v_added;
end
$$;

-- What people had added to the library's hazards when work was last approved by any version of this statement. It follows the
-- library's in the steps that are still there.
create function private.add_known_dangers(p_assessment safety_risk_assessments) returns bigint
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  return (
    select count(add_norva_site_safety_ra_row(
      p_assessment.id, step_id, hazard_identification, persons_exposed, hazard_impact, initial_severity, initial_likelihood,
      final_severity, final_likelihood, control_measures, rating_note
    ))
    from (
      select known.* from safety_risk_assessment_rows known
      where risk_assessment_id = (
        select id from safety_risk_assessments
        where method_statement_id in (select private.versions_of_statement(p_assessment.method_statement_id))
          and status = 'APPROVED' and deleted_at is null
        order by approved_at desc limit 1
      ) and hazard_id is null and factor_hazard_code is null and not ai_not_in_library and applicability = 'APPLICABLE'
        and exists (
          select from safety_risk_assessment_rows line
          where line.risk_assessment_id = p_assessment.id and line.step_id = known.step_id
        )
      order by sequence_no
    ) known
  );
end
$$;

create function generate_norva_site_safety_risk_assessment(p_method_statement_id uuid, p_capture_id text default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author('RISK_ASSESSMENT');
  v_id uuid := private.sent_before('safety_risk_assessments', p_capture_id);
  v_assessment safety_risk_assessments;
begin
  if v_id is not null then
    return json_build_object('success', true, 'riskAssessmentId', v_id, 'rowsGenerated', (
      select count(*) from safety_risk_assessment_rows where risk_assessment_id = v_id
    ));
  end if;
  v_assessment := private.begin_assessment(me, p_method_statement_id);
  perform private.remember_sent('safety_risk_assessments', p_capture_id, v_assessment.id);
  return json_build_object(
    'success', true, 'riskAssessmentId', v_assessment.id, 'rowsGenerated',
    private.add_candidates(v_assessment) + private.add_known_dangers(v_assessment)
  );
end
$$;

-- An assessment that the caller may change now.
create function private.assessment_to_edit(p_id uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.author('RISK_ASSESSMENT');
  perform private.require_edit('RISK_ASSESSMENT', p_id);
  update safety_risk_assessments set edits = private.with_edit(edits) where id = p_id and status = 'DRAFT' and not is_stale;
  if not found then
    raise exception 'ONLY A CURRENT DRAFT RISK ASSESSMENT CAN BE EDITED';
  end if;
end
$$;

create function private.row_to_edit(p_id uuid) returns safety_risk_assessment_rows
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_row safety_risk_assessment_rows;
begin
  select * into v_row from safety_risk_assessment_rows where id = p_id and organization_id = me.organization_id;
  if v_row.id is null or private.record_access('RISK_ASSESSMENT', v_row.risk_assessment_id) is null then
    raise exception 'ROW NOT FOUND';
  end if;
  perform private.assessment_to_edit(v_row.risk_assessment_id);
  return v_row;
end
$$;

-- A number that is null stays as it is stored. Where somebody says from which controls they began, what others have added to
-- these since stays too.
create function rate_norva_site_safety_risk_row(
  p_row_id uuid, p_initial_severity int, p_initial_likelihood int, p_final_severity int, p_final_likelihood int,
  p_control_measures jsonb, p_reason text, p_measures_before jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_row safety_risk_assessment_rows := private.row_to_edit(p_row_id);
  v_numbers jsonb := jsonb_strip_nulls(jsonb_build_object(
    'initialSeverity', p_initial_severity, 'initialLikelihood', p_initial_likelihood, 'finalSeverity', p_final_severity,
    'finalLikelihood', p_final_likelihood
  ));
  v_changed boolean := not jsonb_build_object(
    'initialSeverity', v_row.initial_severity, 'initialLikelihood', v_row.initial_likelihood,
    'finalSeverity', v_row.final_severity, 'finalLikelihood', v_row.final_likelihood
  ) @> v_numbers;
  v_reason text := private.typed(p_reason);
begin
  -- A first rating explains itself; a stored number that becomes another does not.
  if v_changed and v_row.initial_severity is not null and v_reason is null then
    raise exception 'A REASON IS REQUIRED WHEN CHANGING A RATING';
  end if;
  perform private.save_row(private.member(), 'safety_risk_assessment_rows', p_row_id, v_numbers || jsonb_build_object(
    'controlMeasures', coalesce(p_control_measures, '[]'),
    'before', jsonb_build_object('controlMeasures', p_measures_before)
  ) || case when v_changed or v_reason is not null then jsonb_build_object('ratingBasis', 'REVIEWER', 'ratingNote', v_reason) else '{}' end, '{
    initial_severity, initial_likelihood, final_severity, final_likelihood, control_measures, rating_basis, rating_note
  }');
  return json_build_object('success', true);
end
$$;

-- Null keeps what is stored, and an empty text clears it.
create function update_norva_site_safety_risk_assessment_row(
  p_row_id uuid, p_persons_exposed text, p_hazard_classification text, p_hazard_identification text, p_hazard_impact text,
  p_initial_severity int, p_initial_likelihood int, p_control_type text, p_control_measures jsonb, p_final_severity int,
  p_final_likelihood int
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.row_to_edit(p_row_id);
  perform private.save_row(private.member(), 'safety_risk_assessment_rows', p_row_id, jsonb_strip_nulls(jsonb_build_object(
    'personsExposed', p_persons_exposed, 'hazardClassification', p_hazard_classification,
    'hazardIdentification', p_hazard_identification, 'hazardImpact', p_hazard_impact, 'initialSeverity', p_initial_severity,
    'initialLikelihood', p_initial_likelihood, 'controlType', p_control_type, 'controlMeasures', p_control_measures,
    'finalSeverity', p_final_severity, 'finalLikelihood', p_final_likelihood
  )), '{
    persons_exposed, hazard_classification, hazard_identification, hazard_impact, initial_severity, initial_likelihood,
    control_type, control_measures, final_severity, final_likelihood
  }');
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_risk_row_applicability(p_row_id uuid, p_applicability text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.row_to_edit(p_row_id);
  perform private.save_row(
    private.member(), 'safety_risk_assessment_rows', p_row_id,
    jsonb_build_object('applicability', coalesce(p_applicability, ''), 'applicabilityNote', p_note),
    '{applicability, applicability_note}'
  );
  return json_build_object('success', true);
end
$$;

-- Takes over what a model proposed for a row, its controls beside those that are there.
create function accept_norva_site_safety_ai_row_suggestion(p_row_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.row_to_edit(p_row_id);
  update safety_risk_assessment_rows set
    initial_severity = coalesce(suggested_initial_severity, initial_severity),
    initial_likelihood = coalesce(suggested_initial_likelihood, initial_likelihood),
    final_severity = coalesce(suggested_final_severity, final_severity),
    final_likelihood = coalesce(suggested_final_likelihood, final_likelihood),
    control_measures = private.merged(suggested_control_measures, '[]', control_measures), rating_basis = 'AI', rating_note = null
  where id = p_row_id and ai_suggested;
  return json_build_object('success', true);
end
$$;

create function accept_all_norva_site_safety_ra_candidates(p_risk_assessment_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_count int;
begin
  perform private.assessment_to_edit(p_risk_assessment_id);
  update safety_risk_assessment_rows set applicability = 'APPLICABLE'
  where risk_assessment_id = p_risk_assessment_id and applicability = 'TO_CONFIRM';
  get diagnostics v_count = row_count;
  return json_build_object('success', true, 'accepted', v_count);
end
$$;

-- Gives each hazard without controls all that the library has against it.
create function apply_norva_site_safety_library_controls(p_risk_assessment_id uuid, p_lang text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_count int;
begin
  perform private.assessment_to_edit(p_risk_assessment_id);
  update safety_risk_assessment_rows set control_measures = (
    select jsonb_agg(coalesce(case when p_lang = 'ar' then control ->> 'titleAr' end, control ->> 'title') order by place)
    from jsonb_array_elements(control_suggestions) with ordinality listed (control, place)
  )
  where risk_assessment_id = p_risk_assessment_id and control_measures = '[]' and control_suggestions <> '[]'
    and applicability <> 'NOT_APPLICABLE';
  get diagnostics v_count = row_count;
  return json_build_object('success', true, 'updated', v_count);
end
$$;

-- Whether only somebody else may approve what stays dangerous after all controls.
alter table organization_settings add column high_risk_needs_final_approval boolean not null default false;

-- Approves a draft in its author's name.
create function transition_norva_site_safety_risk_assessment_status(
  p_risk_assessment_id uuid, p_new_status text, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author('RISK_ASSESSMENT');
  v_assessment safety_risk_assessments;
begin
  if private.access_to('RISK_ASSESSMENT', p_risk_assessment_id) = 'VIEW' then
    raise exception 'YOU DO NOT HAVE ACCESS TO CHANGE THIS RISK ASSESSMENT';
  end if;
  select * into v_assessment from safety_risk_assessments where id = p_risk_assessment_id for update;
  perform private.refuse_unseen(v_assessment.edits, p_seen);
  if v_assessment.status <> 'DRAFT' or p_new_status is distinct from 'APPROVED' then
    raise exception 'CANNOT TRANSITION FROM % TO %', v_assessment.status, p_new_status;
  elsif (select high_risk_needs_final_approval from organization_settings where organization_id = me.organization_id)
    and exists (
      select from safety_risk_assessment_rows
      where risk_assessment_id = p_risk_assessment_id and final_risk_level = 'HIGH' and applicability <> 'NOT_APPLICABLE'
    ) then
    raise exception 'FINAL APPROVAL REQUIRED: THIS RISK ASSESSMENT HAS A HIGH RESIDUAL RISK - SUBMIT IT FOR FINAL APPROVAL';
  end if;
  update safety_risk_assessments set status = 'APPROVED', approval_level = 'SELF', approved_by = me.id, approved_at = now()
  where id = p_risk_assessment_id;
  perform private.log_event('RISK_ASSESSMENT', p_risk_assessment_id, 'APPROVE', 'APPROVED', null, 'SELF');
  return json_build_object('success', true, 'newStatus', 'APPROVED');
end
$$;

create function private.search_of_risk_assessments() returns setof private.findable
language sql stable as $$
  select 'RISK_ASSESSMENT', id, title, project, concat_ws(' ', work_area, contractor) from safety_risk_assessments
  where id in (select private.my_records('RISK_ASSESSMENT'))
$$;

grant execute on function
  generate_norva_site_safety_risk_assessment, rate_norva_site_safety_risk_row, update_norva_site_safety_risk_assessment_row,
  set_norva_site_safety_risk_row_applicability, accept_norva_site_safety_ai_row_suggestion,
  accept_all_norva_site_safety_ra_candidates, apply_norva_site_safety_library_controls,
  transition_norva_site_safety_risk_assessment_status
to authenticated;

create function private.impacts_of_risk_assessments(p_change uuid) returns setof private.impact
language sql stable security definer set search_path = public, pg_temp as $$
  select
    'RISK_ASSESSMENT', assessment.id, null::uuid, concat(assessment.title, ' · v', method_statement_version), null,
    case when permits is null then 'OF_STATEMENT' else 'ASSESSES' end, permits
  from private.statements_of_change(p_change) statement join safety_risk_assessments assessment
    on assessment.method_statement_id in (select private.versions_of_statement(statement.id))
  where deleted_at is null and not is_stale
$$;

-- The statement's next version has an assessment of its own.
create function private.outcome_for_risk_assessment(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select 'APPROVED' from safety_risk_assessments touched
  join safety_risk_assessments approved
    on approved.method_statement_id in (select private.versions_of_statement(touched.method_statement_id))
  where touched.id = p_id and approved.status = 'APPROVED' and not approved.is_stale and approved.approved_at > p_since
  limit 1
$$;
