-- What can go wrong in these jobs: one assessment that is being rated, with a danger that stays high, and one that its
-- statement has left behind.

-- Lets it have been made, and approved if it is, so many days ago.
create function pg_temp.assessed(p_id uuid, p_days_ago int) returns void language sql as $$
  update safety_risk_assessments set
    created_at = created_at - p_days_ago * interval '1 day', approved_at = approved_at - p_days_ago * interval '1 day',
    assessment_date = assessment_date - p_days_ago
  where id = p_id;
  update safety_record_events set created_at = created_at - p_days_ago * interval '1 day' where record_id = p_id;
$$;

do $$
declare
  v_statement uuid;
  v_id uuid;
  v_row safety_risk_assessment_rows;
begin
  perform pg_temp.speak_as('employee@demo.example');
  v_statement := (select id from safety_method_statements where title = 'استبدال مضخة محطة الصرف رقم 2');
  v_id := generate_norva_site_safety_risk_assessment(v_statement) ->> 'riskAssessmentId';
  -- Half of the job is rated.
  for v_row in
    select * from safety_risk_assessment_rows where risk_assessment_id = v_id and step_sequence_no <= 3 order by sequence_no
  loop
    perform rate_norva_site_safety_risk_row(
      v_row.id, v_row.initial_severity, v_row.initial_likelihood, v_row.final_severity,
      case v_row.factor_hazard_code when 'F-VEH-1' then 2 else v_row.final_likelihood end,
      (select jsonb_agg(control -> 'titleAr') from jsonb_array_elements(v_row.control_suggestions) control),
      case v_row.factor_hazard_code when 'F-VEH-1' then 'طريق الشاحنات ضيق ولا يمكن فصله عن المشاة بالكامل' end
    );
    perform set_norva_site_safety_risk_row_applicability(v_row.id, 'APPLICABLE', null);
  end loop;
  perform pg_temp.assessed(v_id, 3);

  perform pg_temp.speak_as('admin@demo.example');
  v_statement := (select id from safety_method_statements where title = 'Pressure test of the fire water main');
  v_id := generate_norva_site_safety_risk_assessment(v_statement) ->> 'riskAssessmentId';
  perform apply_norva_site_safety_library_controls(v_id, 'en');
  perform accept_all_norva_site_safety_ra_candidates(v_id);
  perform transition_norva_site_safety_risk_assessment_status(v_id, 'APPROVED');
  perform pg_temp.assessed(v_id, 15);
  perform revise_norva_site_safety_method_statement(v_statement, 'The client asks for 16 bar instead of 14.');
  perform pg_temp.speak_as(null);
end
$$;
