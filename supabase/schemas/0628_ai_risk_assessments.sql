-- What the organisation's AI provider proposes for the steps of a method statement. People decide on each row.

-- What the provider is told of a statement before its assessment is made: each step of which the library knows hazards,
-- with these in the reader's language.
create function begin_norva_site_safety_ai_risk_assessment(p_method_statement_id uuid, p_language text) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author('RISK_ASSESSMENT');
  v_statement safety_method_statements := private.statement_to_assess(p_method_statement_id);
  v_is_arabic boolean := p_language = 'ar';
begin
  return json_build_object(
    'title', v_statement.title,
    'description', v_statement.project_description,
    'steps', (
      select coalesce(json_agg(json_build_object(
        'id', step ->> 'id', 'description', step ->> 'description', 'equipment', step ->> 'equipment',
        'location', step ->> 'location', 'notes', step ->> 'notes', 'candidates', candidates
      ) order by place), '[]')
      from jsonb_array_elements(v_statement.work_steps) with ordinality listed (step, place), lateral (
        select json_agg(json_build_object(
          'id', coalesce(hazard_id::text, factor_hazard_code),
          'hazard', case when v_is_arabic then title_ar else title end,
          'description', case when v_is_arabic then description_ar else description end,
          'worstSeverity', severity,
          'controls', (
            select json_agg(case when v_is_arabic then control ->> 'titleAr' else control ->> 'title' end order by position)
            from jsonb_array_elements(controls) with ordinality given (control, position)
          )
        )) as candidates
        from private.candidates_of_step(me.organization_id, step)
      ) found
      where candidates is not null
    )
  );
end
$$;

-- Puts a model's proposals beside the rows of an assessment that was just generated. Those that name no hazard of the
-- library become rows of their own, at the end of their step and without a rating: nobody has judged them yet.
create function add_norva_site_safety_ai_suggestions(
  p_risk_assessment_id uuid, p_provider text, p_model text, p_suggestions jsonb
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_risk_assessments set generated_by = 'AI', ai_provider = p_provider, ai_model = p_model
  where id = p_risk_assessment_id;
  with step as (
    select distinct on (step_id) * from safety_risk_assessment_rows where risk_assessment_id = p_risk_assessment_id
  )
  insert into safety_risk_assessment_rows (
    organization_id, risk_assessment_id, sequence_no, step_id, step_sequence_no, work_step_ref, associated_task,
    hazard_identification, hazard_classification, ai_not_in_library
  )
  select
    step.organization_id, p_risk_assessment_id, step.sequence_no, step_id, step_sequence_no, work_step_ref, associated_task,
    hazard, description, true
  from jsonb_to_recordset(p_suggestions) suggested ("stepId" uuid, id text, hazard text, description text)
  join step on step_id = "stepId"
  where suggested.id is null;
  update safety_risk_assessment_rows line set
    ai_suggested = true, ai_rationale = rationale, suggested_initial_severity = "initialSeverity",
    suggested_initial_likelihood = "initialLikelihood", suggested_final_severity = "finalSeverity",
    suggested_final_likelihood = "finalLikelihood", suggested_control_measures = controls
  from jsonb_to_recordset(p_suggestions) suggested (
    "stepId" uuid, id text, hazard text, rationale text, "initialSeverity" int, "initialLikelihood" int, "finalSeverity" int,
    "finalLikelihood" int, controls jsonb
  )
  where risk_assessment_id = p_risk_assessment_id and step_id = "stepId" and case
    when ai_not_in_library then suggested.id is null and hazard_identification = hazard
    else suggested.id = coalesce(hazard_id::text, factor_hazard_code)
  end;
  update safety_risk_assessment_rows line set sequence_no = place
  from (
    select id, row_number() over (order by step_sequence_no, ai_not_in_library, sequence_no) as place
    from safety_risk_assessment_rows where risk_assessment_id = p_risk_assessment_id
  ) placed
  where line.id = placed.id;
  return json_build_object('rowsGenerated', (
    select count(*) from safety_risk_assessment_rows where risk_assessment_id = p_risk_assessment_id
  ));
end
$$;

grant execute on function begin_norva_site_safety_ai_risk_assessment to authenticated;
-- Serverless functions alone speak for the AI provider.
grant execute on function add_norva_site_safety_ai_suggestions to service_role;
