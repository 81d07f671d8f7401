// Made from supabase/schemas by `npm test -- supabase/tests/backendTypes -u`.

/** What each function of the database takes. */
export interface DatabaseFunctions {
  /**
   * Arguments are one object keyed by parameter name, so their order is free but their spelling is
   * not: looking up this entry gives { p_risk_assessment_id: string | null }. Without a question
   * mark an argument must be named, and null is how a caller says that it has none. That holds for
   * ids too, so a missing id does not stop a call from compiling.
   */
  accept_all_norva_site_safety_ra_candidates: { p_risk_assessment_id: string | null }
  accept_norva_site_safety_ai_row_suggestion: { p_row_id: string | null }
  /**
   * p_others may be left out, while p_note must be there even if it is null. As a readonly list it
   * takes an ordinary array as well as one that the caller may not change, such as a constant.
   */
  accept_norva_site_safety_permit_simops: { p_permit_id: string | null; p_note: string | null; p_others?: readonly string[] | null }
  /**
   * p_seen is optional wherever it occurs, but not of one type: an object here, a string for the
   * steps and fields of a method statement and for the lifecycle status of an asset. A value kept
   * for one of those does not fit here.
   */
  acknowledge_norva_site_safety_permit: { p_permit_id: string | null; p_worker_id: string | null; p_signature_path: string | null; p_seen?: object | null }
  acknowledge_norva_site_safety_shift_handover: { p_id: string | null; p_note: string | null }
  /**
   * The type does not tie p_has_expiry to p_expires_at: with p_has_expiry false, p_expires_at
   * still has to be named, as null. Only the evidence and the capture may be left out.
   */
  add_norva_site_safety_asset_certificate: { p_equipment_id: string | null; p_certificate_type: string | null; p_certificate_number: string | null; p_issued_by: string | null; p_issued_at: string | null; p_has_expiry: boolean | null; p_expires_at: string | null; p_is_asset_use_blocking: boolean | null; p_evidence_id?: string | null; p_capture_id?: string | null }
  /**
   * The keys inside p_fields are open, here and in the other entries that have it: a misspelt key
   * compiles. Look up the function's own SQL before adding or renaming one.
   */
  add_norva_site_safety_contractor_document: { p_contractor_id: string | null; p_fields: object | null; p_file_path: string | null }
  /**
   * The four scores are plain numbers without a range. NaN, which parseInt('', 10) gives, passes
   * as a number and turns into null in JSON, whereas Number('') is 0. An empty field therefore has
   * to be told apart before the call.
   */
  add_norva_site_safety_ra_row: { p_risk_assessment_id: string | null; p_step_id: string | null; p_hazard: string | null; p_persons_exposed: string | null; p_impact: string | null; p_initial_severity: number | null; p_initial_likelihood: number | null; p_final_severity: number | null; p_final_likelihood: number | null; p_controls: object | null; p_source_note: string | null; p_capture_id?: string | null }
  add_norva_site_safety_toolbox_attendance: { p_talk_id: string | null; p_fields: object | null }
  /**
   * An object type takes an array and a record alike, so p_names does not show which shape is
   * expected; it only rules out a bare string. Compare p_texts of the translations, which is typed
   * as a list of strings.
   */
  add_norva_site_safety_toolbox_names: { p_talk_id: string | null; p_names: object | null }
  add_norva_site_safety_worker_credential: { p_worker_id: string | null; p_fields: object | null; p_file_path: string | null }
  answer_norva_site_safety_moc_review: { p_id: string | null; p_key: string | null; p_answer: string | null; p_note: string | null }
  /**
   * One answer for one check, by the check's own id. The plural entry below goes by the permit and
   * takes its answers as one object, so the arguments of the one never fit the other.
   */
  answer_norva_site_safety_permit_check: { p_check_id: string | null; p_answer: string | null }
  answer_norva_site_safety_permit_checks: { p_permit_id: string | null; p_answers: object | null }
  apply_norva_site_safety_library_controls: { p_risk_assessment_id: string | null; p_lang: string | null }
  /**
   * The file's path is p_path here but p_file_path in the entry that records evidence, although
   * both name the entity in the same way. A literal written for one does not compile for the
   * other.
   */
  attach_norva_site_safety_file: { p_entity_type: string | null; p_entity_id: string | null; p_path: string | null; p_title: string | null; p_file_kind: string | null; p_category: string | null; p_capture_id?: string | null }
  /**
   * The language is p_language here, but p_lang where library controls are applied and library
   * entries are listed.
   */
  begin_norva_site_safety_ai_risk_assessment: { p_method_statement_id: string | null; p_language: string | null }
  begin_norva_site_safety_document_check: { p_document_id: string | null }
  begin_norva_site_safety_task_analysis: { p_task_id: string | null }
  begin_norva_site_safety_time_reading: { p_mode: string | null }
  /**
   * Goes by the permit and names no worker, whatever the entry's name suggests.
   */
  check_in_norva_site_safety_lone_worker: { p_permit_id: string | null; p_status: string | null; p_note: string | null; p_capture_id?: string | null }
  close_norva_site_safety_finding: { p_finding_id: string | null; p_closure_note: string | null }
  close_norva_site_safety_toolbox_talk: { p_talk_id: string | null }
  /**
   * Versions are numbers, and both ends have the same type, so the compiler does not notice a
   * swap: from 3 to 2 is as valid to it as from 2 to 3.
   */
  compare_norva_site_safety_template_versions: { p_permit_type: string | null; p_from: number | null; p_to: number | null }
  /**
   * p_capture_id is optional wherever it occurs, so a caller that has none simply leaves it out.
   * p_details is optional here, unlike p_fields in other entries, which has to be named.
   */
  create_norva_site_safety_asset: { p_asset_type_id: string | null; p_name: string | null; p_details?: object | null; p_capture_id?: string | null }
  create_norva_site_safety_asset_family: { p_code: string | null; p_name: string | null; p_name_ar?: string | null }
  create_norva_site_safety_asset_type: { p_family_id: string | null; p_code: string | null; p_name: string | null; p_name_ar?: string | null }
  /**
   * Type and id name the source record together, since the id alone does not say what kind of
   * record it belongs to. Both are strings, so neither a swap nor an unknown kind is caught. The
   * pairs of p_entity_, p_record_ and p_subject_ arguments work alike.
   */
  create_norva_site_safety_corrective_action: { p_source_type: string | null; p_source_id: string | null; p_title: string | null; p_description?: string | null; p_assigned_user_id?: string | null; p_due_date?: string | null; p_capture_id?: string | null }
  create_norva_site_safety_country_source: { p_country_code: string | null; p_authority: string | null; p_source_name: string | null; p_source_url: string | null; p_source_type: string | null; p_jurisdiction: string | null; p_notes: string | null }
  create_norva_site_safety_inspection_template: { p_asset_type_id: string | null; p_name: string | null; p_items: object | null; p_name_ar?: string | null; p_capture_id?: string | null }
  create_norva_site_safety_method_statement: { p_title: string | null; p_project_name: string | null; p_work_areas: string | null; p_project_description: string | null; p_capture_id?: string | null }
  create_norva_site_safety_permit: { p_fields: object | null }
  /**
   * Only p_capture_id may be left out: a reference without an expiry date still passes
   * p_expiry_date as null. Dates are strings, so a Date has to be turned into text first, and
   * toISOString gives the day in UTC, which can be the day before or after the local one.
   */
  create_norva_site_safety_reference: { p_reference_type: string | null; p_title: string | null; p_issuing_organization: string | null; p_country_code: string | null; p_activity_key: string | null; p_jurisdiction: string | null; p_version: string | null; p_effective_date: string | null; p_expiry_date: string | null; p_source_file_url: string | null; p_applicability: string | null; p_binding_level: string | null; p_organization_scoped: boolean | null; p_capture_id?: string | null }
  create_norva_site_safety_task: { p_activity_key: string | null; p_title: string | null; p_site_id?: string | null; p_description?: string | null; p_context?: object | null; p_capture_id?: string | null }
  create_norva_site_safety_toolbox_talk: { p_fields: object | null }
  deactivate_norva_site_safety_ai_provider_configuration: { p_configuration_id: string | null }
  /**
   * The deciding word is an open string, so a misspelt one compiles. Its name also varies among
   * the decide entries: p_decision here, p_action for an impact, p_new_status for a risk
   * assessment.
   */
  decide_norva_site_safety_compliance_exception: { p_id: string | null; p_decision: string | null; p_note: string | null; p_seen?: object | null }
  /**
   * The request's id is p_id here and where a worker is linked to it, but p_request_id in the
   * entry that resolves a request.
   */
  decide_norva_site_safety_data_subject_request: { p_id: string | null; p_decision: string | null; p_basis: string | null; p_anonymize: boolean | null }
  decide_norva_site_safety_moc_impact: { p_impact_id: string | null; p_action: string | null; p_note: string | null }
  decide_norva_site_safety_policy_rule: { p_rule_id: string | null; p_decision: string | null; p_note: string | null }
  /**
   * p_valid_until has to be named whatever the decision is, so a decision that sets no date passes
   * null.
   */
  decide_norva_site_safety_prequalification: { p_id: string | null; p_decision: string | null; p_note: string | null; p_valid_until: string | null }
  decide_norva_site_safety_risk_acceptance: { p_id: string | null; p_decision: string | null; p_note: string | null }
  decide_norva_site_safety_risk_assessment: { p_risk_assessment_id: string | null; p_new_status: string | null; p_reason: string | null; p_seen?: object | null }
  decide_norva_site_safety_task_requirement: { p_task_requirement_id: string | null; p_decision: string | null }
  /**
   * Goes by the evidence's own id, not by the pair of entity type and id under which files are
   * attached and listed.
   */
  delete_norva_site_safety_attachment: { p_evidence_id: string | null }
  delete_norva_site_safety_record: { p_type: string | null; p_id: string | null; p_reason: string | null }
  delete_norva_site_safety_webhook: { p_id: string | null }
  /**
   * A bare object type names no arguments, and the call passes {}. It is a loose type: a literal
   * with any key fits it, so an argument given here by mistake is not reported. Once such a
   * function takes a required parameter, its entry has to become a record, and only then does {}
   * stop compiling.
   */
  disable_norva_site_safety_time_integration: object
  draft_norva_site_safety_method_statement: { p_task_id: string | null; p_title: string | null; p_capture_id?: string | null }
  /**
   * Takes a list, so several texts can go in one call, but they share a single target.
   */
  find_norva_site_safety_translations: { p_texts: readonly string[] | null; p_target: string | null }
  find_similar_approved_norva_site_safety_tasks: { p_activity_key: string | null }
  generate_norva_site_safety_risk_assessment: { p_method_statement_id: string | null; p_capture_id?: string | null }
  /**
   * With no argument to say who is asking, the answer can rest only on what the request itself
   * carries, such as its session. A caller cannot ask for somebody else here.
   */
  get_my_norva_site_safety_identity: object
  get_norva_site_safety_active_qr: { p_entity_type: string | null; p_entity_id: string | null }
  get_norva_site_safety_art260_pack: { p_year: number | null; p_half: number | null }
  get_norva_site_safety_asset_details: { p_equipment_id: string | null }
  get_norva_site_safety_asset_document_package: { p_token: string | null }
  get_norva_site_safety_asset_kpis: object
  get_norva_site_safety_asset_maintenance: { p_equipment_id: string | null }
  get_norva_site_safety_caller: object
  get_norva_site_safety_committee: object
  get_norva_site_safety_contractor_links: object
  get_norva_site_safety_contractor_profile: { p_contractor_id: string | null }
  get_norva_site_safety_dashboard: object
  get_norva_site_safety_dashboard_sections: object
  get_norva_site_safety_due_checklists: object
  get_norva_site_safety_hse_kpis: { p_project_id: string | null; p_from: string | null; p_to: string | null }
  get_norva_site_safety_leading_indicators: { p_days: number | null }
  /**
   * All three ids are optional, so {} compiles, and so do two or three ids at once. The type does
   * not say how they combine.
   */
  get_norva_site_safety_linked_assets: { p_task_id?: string | null; p_method_statement_id?: string | null; p_risk_assessment_id?: string | null }
  /**
   * The month is one string, while the art260 pack above takes its year and half as two numbers. A
   * Date fits neither.
   */
  get_norva_site_safety_monthly_report: { p_month: string | null; p_project_id: string | null }
  get_norva_site_safety_patrol_settings: object
  /**
   * p_signoff_id is a number while the permit's id is a string. One that was read from an address
   * or a form is text, and has to be converted first.
   */
  get_norva_site_safety_permit_document: { p_permit_id: string | null; p_signoff_id?: number | null }
  get_norva_site_safety_permit_extras: { p_permit_id: string | null }
  get_norva_site_safety_permit_policies: object
  get_norva_site_safety_portal_overview: object
  get_norva_site_safety_privacy_governance: object
  /**
   * A report link is read by its token, a report's status by its tracking code, and a link is
   * saved by p_id. All of them are strings, so the compiler checks the argument's name but not
   * which kind of value it holds.
   */
  get_norva_site_safety_report_link: { p_token: string | null }
  get_norva_site_safety_report_status: { p_tracking_code: string | null }
  get_norva_site_safety_rollcall: { p_emergency_id: string | null }
  get_norva_site_safety_sif: { p_source_type: string | null; p_source_id: string | null }
  get_norva_site_safety_site_now: object
  get_norva_site_safety_time_integration: object
  get_norva_site_safety_update_status: { p_installed_version: string | null; p_platform: string | null }
  get_norva_site_safety_zone_board: object
  import_norva_site_safety_ra_library: { p_title: string | null; p_project_name: string | null; p_file_name: string | null; p_visibility: string | null; p_entries: object | null; p_capture_id?: string | null }
  invite_norva_site_safety_contractor_user: { p_contractor_id: string | null; p_email: string | null; p_full_name: string | null }
  invite_norva_site_safety_user: { p_email: string | null; p_full_name: string | null; p_role_key: string | null }
  issue_norva_site_safety_ppe: { p_worker_id: string | null; p_items: object | null; p_signature_path: string | null; p_capture_id?: string | null }
  issue_norva_site_safety_qr_token: { p_entity_type: string | null; p_entity_id: string | null }
  /**
   * Both targets are optional, so the equipment alone compiles. The entry that lists linked assets
   * also accepts a risk assessment, which cannot be named here. Unlinking goes by p_link_id, which
   * is none of the ids passed here, so a caller has to get hold of it separately.
   */
  link_norva_site_safety_asset: { p_equipment_id: string | null; p_task_id?: string | null; p_method_statement_id?: string | null; p_purpose?: string | null }
  link_norva_site_safety_dsr_worker: { p_id: string | null; p_worker_id: string | null }
  /**
   * Chemicals and isolations have no separate unlink entry as assets do: the direction is in
   * p_link. It is required, so that each call has to state it.
   */
  link_norva_site_safety_permit_chemical: { p_permit_id: string | null; p_chemical_id: string | null; p_link: boolean | null }
  link_norva_site_safety_permit_isolation: { p_permit_id: string | null; p_plan_id: string | null; p_link: boolean | null }
  /**
   * No permit is named, only the check. The assurance entry takes a p_check_id as well, and as
   * both are strings, an id of the wrong kind compiles.
   */
  link_norva_site_safety_permit_moc: { p_check_id: string | null; p_moc_id: string | null }
  list_norva_site_safety_ai_provenance: { p_record_id?: string | null }
  list_norva_site_safety_ai_provider_configurations: object
  list_norva_site_safety_assets: object
  list_norva_site_safety_assurance: object
  list_norva_site_safety_attachments: { p_entity_type: string | null; p_entity_id: string | null }
  list_norva_site_safety_chemicals: object
  list_norva_site_safety_clients: object
  list_norva_site_safety_cold_permits: object
  list_norva_site_safety_competency_requirements: object
  list_norva_site_safety_compliance: object
  list_norva_site_safety_contractor_portal: { p_contractor_id: string | null }
  list_norva_site_safety_contractors: object
  list_norva_site_safety_critical_controls: object
  list_norva_site_safety_csos: { p_contractor_id: string | null; p_permit_id: string | null }
  list_norva_site_safety_document_extractions: { p_contractor_id: string | null }
  list_norva_site_safety_emergency: object
  list_norva_site_safety_final_approvers: object
  list_norva_site_safety_isolation_plans: object
  list_norva_site_safety_job_functions: object
  list_norva_site_safety_library_files: object
  list_norva_site_safety_lift_plans: object
  list_norva_site_safety_medical_exams: object
  list_norva_site_safety_moc_impacts: { p_moc_id: string | null }
  list_norva_site_safety_mocs: object
  list_norva_site_safety_observations: object
  list_norva_site_safety_people_identity: object
  list_norva_site_safety_permit_candidates: { p_permit_id: string | null; p_role: string | null }
  list_norva_site_safety_permit_library: { p_archived: boolean | null }
  list_norva_site_safety_permit_templates: object
  /**
   * With three optional arguments {} is a complete call. Passing undefined comes to the same as
   * leaving an argument out, because JSON drops such keys, whereas null and false are both sent
   * and are different values.
   */
  list_norva_site_safety_permits: { p_permit_id?: string | null; p_current?: boolean | null; p_lines?: boolean | null }
  list_norva_site_safety_policy_rules: { p_reference_id: string | null; p_applied_only: boolean | null }
  list_norva_site_safety_ppe_issues: object
  list_norva_site_safety_projects: object
  list_norva_site_safety_ra_library_entries: { p_lang: string | null }
  list_norva_site_safety_record_events: { p_type: string | null; p_id: string | null }
  list_norva_site_safety_record_shares: { p_record_type: string | null; p_record_id: string | null }
  list_norva_site_safety_shift_inspections: object
  list_norva_site_safety_shift_logbook: { p_shift_date?: string | null }
  list_norva_site_safety_template_versions: { p_permit_type: string | null }
  list_norva_site_safety_time_attendance: { p_date: string | null; p_project_id: string | null }
  list_norva_site_safety_training_records: { p_worker_id: string | null }
  list_norva_site_safety_webhooks: object
  list_norva_site_safety_worker_reports: object
  list_norva_site_safety_workers: object
  log_norva_site_safety_sensitive_access: { p_kind: string | null; p_ref: string | null; p_purpose: string | null; p_note: string | null }
  map_norva_site_safety_time_site: { p_time_site_name: string | null; p_project_id: string | null; p_site_id: string | null }
  /**
   * An age rather than a time of day, so the device's clock need not agree with the database's: a
   * mark made 90 seconds before it is sent passes 90. It has to be worked out when the call is
   * sent, or the time spent waiting is lost.
   */
  mark_norva_site_safety_rollcall: { p_emergency_id: string | null; p_person_key: string | null; p_status: string | null; p_seconds_ago?: number | null }
  /**
   * Names follow no single pattern that code could build them from: this one lacks the product's
   * words, the next two begin with them, and others have them after a verb. Write a name out in
   * full so that the compiler can check it.
   */
  mark_notification_read: { p_notification_id: string | null }
  norva_site_safety_asset_status: { p_equipment_id: string | null }
  norva_site_safety_can_edit_record: { p_type: string | null; p_id: string | null }
  open_norva_site_safety_ai_sources: { p_id: string | null }
  prepare_norva_site_safety_shift_handover: { p_project_id: string | null; p_shift_date: string | null; p_shift: string | null; p_notes: string | null; p_capture_id?: string | null }
  /**
   * p_value is a bare number with no argument for its unit. Text from a field has to be parsed
   * first: '10' does not compile, 10 does. Project and site must be named, as null where there is
   * none.
   */
  propose_norva_site_safety_policy_rule: { p_reference_id: string | null; p_kind: string | null; p_parameter_key: string | null; p_value: number | null; p_activity_key: string | null; p_clause_ref: string | null; p_quote: string | null; p_requirement_text: string | null; p_origin: string | null; p_project_id: string | null; p_site_id: string | null; p_capture_id?: string | null }
  propose_norva_site_safety_sif: { p_source_type: string | null; p_source_id: string | null; p_fields: object | null }
  /**
   * Has the four scores in common with the entry that updates a whole row, but adds a reason and
   * the optional p_measures_before. The measures are p_control_measures in both, and p_controls
   * where a row is added.
   */
  rate_norva_site_safety_risk_row: { p_row_id: string | null; p_initial_severity: number | null; p_initial_likelihood: number | null; p_final_severity: number | null; p_final_likelihood: number | null; p_control_measures: object | null; p_reason: string | null; p_measures_before?: object | null }
  /**
   * Two users of the same type: a swapped pair compiles, and names the giver as the receiver.
   */
  reassign_norva_site_safety_final_approvals: { p_from_user: string | null; p_to_user: string | null }
  record_norva_site_safety_asset_document: { p_equipment_id: string | null; p_file_path: string | null; p_document_kind: string | null; p_title: string | null; p_related_inspection_id?: string | null }
  record_norva_site_safety_asset_inspection: { p_equipment_id: string | null; p_template_id: string | null; p_items: object | null; p_notes?: string | null; p_performer?: object | null; p_next_due_at?: string | null }
  record_norva_site_safety_assurance_check: { p_check_id: string | null; p_status: string | null; p_note: string | null; p_capa: object | null }
  record_norva_site_safety_authority_notification: { p_incident_id: string | null; p_notified_at: string | null; p_reference?: string | null }
  /**
   * Close to the engineering entry further down, yet their names differ: p_calculator_version and
   * p_outputs here, p_version and p_result there. Arguments cannot be handed from one to the other
   * unchanged.
   */
  record_norva_site_safety_calculation: { p_task_id: string | null; p_calculator_key: string | null; p_calculator_version: string | null; p_inputs: object | null; p_outputs: object | null }
  /**
   * Three of the ten arguments are needed: the equipment, when it was calibrated and the result.
   * The certificate's number and its evidence are independent, so either can be passed without the
   * other.
   */
  record_norva_site_safety_calibration: { p_equipment_id: string | null; p_calibrated_at: string | null; p_result: string | null; p_next_due_at?: string | null; p_provider_name?: string | null; p_certificate_number?: string | null; p_performer?: object | null; p_certificate_evidence_id?: string | null; p_notes?: string | null; p_capture_id?: string | null }
  record_norva_site_safety_committee_meeting: { p_fields: object | null }
  /**
   * The inspection alone would not tell which of its items the photo shows, hence the template
   * item. The argument is a path and not the file, so storing the file is a separate step.
   */
  record_norva_site_safety_defect_photo: { p_inspection_id: string | null; p_template_item_id: string | null; p_file_path: string | null }
  record_norva_site_safety_drill: { p_fields: object | null }
  record_norva_site_safety_engineering_calculation: { p_calculator_key: string | null; p_version: string | null; p_inputs: object | null; p_result: object | null; p_label: string | null; p_lift_plan_id: string | null; p_permit_id: string | null; p_capture_id?: string | null }
  record_norva_site_safety_evidence: { p_entity_type: string | null; p_entity_id: string | null; p_file_path: string | null; p_file_kind: string | null }
  record_norva_site_safety_gas_test: { p_permit_id: string | null; p_fields: object | null }
  record_norva_site_safety_inspection_signature: { p_inspection_id: string | null; p_file_path: string | null; p_use_my_signature?: boolean | null }
  record_norva_site_safety_medical_exam: { p_worker_id: string | null; p_fields: object | null }
  /**
   * The checksum is an open string. A SHA-256 takes 64 characters in hexadecimal and 44 in base64,
   * and the type does not tell which is expected.
   */
  record_norva_site_safety_reference_source_file: { p_reference_id: string | null; p_storage_path: string | null; p_file_type: string | null; p_file_size: number | null; p_checksum_sha256: string | null; p_source_url: string | null }
  record_norva_site_safety_shift_inspection: { p_fields: object | null; p_signature_path: string | null }
  record_norva_site_safety_training: { p_worker_id: string | null; p_fields: object | null; p_file_path: string | null }
  register_norva_site_safety_signature: { p_path: string | null; p_confirmed: boolean | null }
  reissue_norva_site_safety_permit: { p_permit_id: string | null; p_valid_from: string | null; p_valid_to: string | null; p_capture_id?: string | null }
  remove_norva_site_safety_toolbox_attendance: { p_talk_id: string | null; p_attendance_id: string | null }
  /**
   * Replacing and revoking go by p_qr_asset_id, resolving by the token, and issuing by the
   * entity's type and id. Somebody who has only scanned a code therefore holds the token, not the
   * id needed here.
   */
  replace_norva_site_safety_qr_token: { p_qr_asset_id: string | null; p_reason: string | null }
  report_norva_site_safety_emergency: { p_description: string | null; p_site_id?: string | null; p_capture_id?: string | null }
  /**
   * Only the classification and the description are needed, so a report compiles without a site or
   * a time. The entry below takes everything inside p_fields, where the compiler can require
   * neither of the two.
   */
  report_norva_site_safety_incident: { p_classification: string | null; p_description: string | null; p_site_id?: string | null; p_task_id?: string | null; p_occurred_at?: string | null; p_capture_id?: string | null }
  report_norva_site_safety_incident_details: { p_fields: object | null }
  report_norva_site_safety_observation: { p_fields: object | null }
  request_norva_site_safety_risk_acceptance: { p_permit_id: string | null; p_fields: object | null }
  resolve_norva_site_safety_data_subject_request: { p_request_id: string | null; p_status: string | null; p_notes?: string | null }
  resolve_norva_site_safety_qr_token: { p_token: string | null }
  retire_norva_site_safety_policy_rule: { p_rule_id: string | null; p_reason: string | null }
  /**
   * A PostgreSQL parameter takes its default only when it is left out; an explicit null is passed
   * on as null. To get the default limit, omit p_limit rather than set it to null. The search
   * entry further down has to be given one.
   */
  retrieve_norva_site_safety_knowledge: { p_query: string | null; p_limit?: number | null }
  return_norva_site_safety_ppe: { p_issue_id: string | null }
  review_norva_site_safety_ai_output: { p_id: string | null; p_decision: string | null; p_final: string | null; p_note: string | null }
  review_norva_site_safety_contractor_submission: { p_submission_id: string | null; p_decision: string | null; p_note: string | null; p_activity_key?: string | null }
  review_norva_site_safety_document_extraction: { p_id: string | null; p_decision: string | null; p_note: string | null }
  /**
   * One decision and one note hold for the whole list, so records that need different answers need
   * separate calls. An empty list compiles, and so does null.
   */
  review_norva_site_safety_man_hours: { p_ids: readonly string[] | null; p_decision: string | null; p_note?: string | null; p_seen?: object | null }
  review_norva_site_safety_reference: { p_reference_id: string | null; p_decision: string | null; p_rejection_reason: string | null }
  review_norva_site_safety_sif: { p_id: string | null; p_decision: string | null; p_note: string | null }
  revise_norva_site_safety_method_statement: { p_method_statement_id: string | null; p_reason: string | null }
  revoke_norva_site_safety_qr_token: { p_qr_asset_id: string | null; p_reason: string | null }
  run_norva_site_safety_assurance_plan: { p_plan_id: string | null }
  /**
   * In the save entries the record's id has to be named even if it is null; leaving it out does
   * not compile. It is often p_id, but p_project_id, p_site_id, p_worker_id and p_incident_id
   * occur too, so a shared helper cannot assume one name.
   */
  save_norva_site_safety_assurance_plan: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_chemical: { p_id: string | null; p_fields: object | null; p_sds_path: string | null }
  save_norva_site_safety_client: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_committee_member: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_competency_requirement: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_compliance_record: { p_kind: string | null; p_id: string | null; p_fields: object | null }
  save_norva_site_safety_contractor: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_critical_control: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_cso: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_emergency_plan: { p_id: string | null; p_fields: object | null; p_file_path: string | null }
  save_norva_site_safety_investigation: { p_incident_id: string | null; p_fields: object | null }
  save_norva_site_safety_isolation_plan: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_lift_plan: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_man_hours: { p_id: string | null; p_fields: object | null }
  /**
   * Steps are saved here and the statement's other fields by its update entry, each with its own
   * p_seen and p_page. Two calls are two transactions: the first can hold while the second fails,
   * and a caller that makes both has to answer for that state.
   */
  save_norva_site_safety_method_statement_steps: { p_method_statement_id: string | null; p_steps: object | null; p_seen?: string | null; p_page?: string | null }
  save_norva_site_safety_moc: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_permit_template_item: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_processing_activity: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_project: { p_project_id: string | null; p_fields: object | null }
  save_norva_site_safety_report_link: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_site: { p_site_id: string | null; p_fields: object | null }
  save_norva_site_safety_template_version: { p_permit_type: string | null; p_note: string | null }
  save_norva_site_safety_transfer_policy: { p_destination: string | null; p_category: string | null; p_decision: string | null; p_basis: string | null }
  save_norva_site_safety_webhook: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_worker: { p_worker_id: string | null; p_fields: object | null }
  save_norva_site_safety_zone: { p_id: string | null; p_fields: object | null }
  scan_norva_site_safety_moc_impacts: { p_moc_id: string | null }
  search_norva_site_safety: { p_query: string | null; p_limit: number | null }
  seed_norva_site_safety_nis2_register: object
  /**
   * The key itself is among the arguments, so logging them would write it out. The same goes for
   * the time integration below, where the base address is required, while the endpoint here may be
   * left out.
   */
  set_norva_site_safety_ai_provider_key: { p_scope: string | null; p_provider: string | null; p_model: string | null; p_api_key: string | null; p_endpoint_url?: string | null }
  /**
   * Names an activity but no reviewer, so it cannot be called on behalf of another user by passing
   * an id.
   */
  set_norva_site_safety_ai_reviewer_competency: { p_activity_key: string | null }
  set_norva_site_safety_asset_details: { p_equipment_id: string | null; p_fields: object | null }
  /**
   * p_reason may be left out here, whereas the entries for the status of a contractor or a user
   * require it to be named.
   */
  set_norva_site_safety_asset_lifecycle_status: { p_equipment_id: string | null; p_status: string | null; p_reason?: string | null; p_seen?: string | null }
  set_norva_site_safety_asset_maintenance: { p_equipment_id: string | null; p_settings: object | null }
  set_norva_site_safety_asset_type_settings: { p_asset_type_id: string | null; p_settings: object | null }
  set_norva_site_safety_breach_fields: { p_id: string | null; p_fields: object | null }
  /**
   * p_permit_types has to be named with each status, even one that it has no bearing on. Null and
   * an empty list are different values, and both compile.
   */
  set_norva_site_safety_contractor_status: { p_contractor_id: string | null; p_status: string | null; p_reason: string | null; p_permit_types: readonly string[] | null }
  set_norva_site_safety_credential_status: { p_credential_id: string | null; p_action: string | null; p_reason: string | null }
  set_norva_site_safety_cso_policy: { p_policy: string | null }
  set_norva_site_safety_document_public_access: { p_document_id: string | null; p_is_public: boolean | null }
  /**
   * The type allows an asset type, one piece of equipment, both or neither. Nor does it tie
   * p_custom_interval_days to a particular frequency, so a caller has to keep the two in step
   * itself.
   */
  set_norva_site_safety_inspection_schedule: { p_frequency: string | null; p_asset_type_id?: string | null; p_equipment_id?: string | null; p_custom_interval_days?: number | null }
  set_norva_site_safety_legal_hold: { p_subject_type: string | null; p_subject_id: string | null; p_action: string | null; p_reason: string | null }
  set_norva_site_safety_organization_logo: { p_logo_url: string | null }
  /**
   * Times and roles are both lists of strings, so a swap compiles, and no format is checked for
   * the times.
   */
  set_norva_site_safety_patrol_settings: { p_enabled: boolean | null; p_times: readonly string[] | null; p_roles: readonly string[] | null }
  set_norva_site_safety_permit_ack_required: { p_permit_id: string | null; p_required: boolean | null }
  /**
   * p_details and p_before have the same open type, so the compiler does not notice the old and
   * the new being swapped.
   */
  set_norva_site_safety_permit_details: { p_permit_id: string | null; p_details: object | null; p_before?: object | null }
  set_norva_site_safety_permit_library_days: { p_days: number | null }
  set_norva_site_safety_permit_policy: { p_permit_type: string | null; p_fields: object | null }
  set_norva_site_safety_permit_zone: { p_permit_id: string | null; p_zone_id: string | null }
  set_norva_site_safety_portal_user_status: { p_portal_user_id: string | null; p_status: string | null }
  set_norva_site_safety_privacy_governance: { p_fields: object | null }
  set_norva_site_safety_privacy_settings: { p_evidence_retention_days: number | null; p_worker_notice_acknowledged: boolean | null }
  set_norva_site_safety_record_scope: { p_type: string | null; p_id: string | null; p_project_id: string | null; p_site_id: string | null }
  set_norva_site_safety_risk_row_applicability: { p_row_id: string | null; p_applicability: string | null; p_note: string | null }
  set_norva_site_safety_simops_block: { p_type_a: string | null; p_type_b: string | null; p_block: boolean | null }
  set_norva_site_safety_time_integration: { p_api_key: string | null; p_base_url: string | null }
  /**
   * Called by uploadAvatar in the current user service, with the address that storePublicPicture
   * hands to show. There is no user id among the arguments: the one that uploadAvatar gets goes
   * into the file's name only.
   */
  set_norva_site_safety_user_avatar: { p_avatar_url: string | null }
  set_norva_site_safety_user_job_function: { p_user_id: string | null; p_job_function: string | null; p_contractor_id: string | null }
  set_norva_site_safety_user_role: { p_user_id: string | null; p_role_key: string | null }
  set_norva_site_safety_user_status: { p_user_id: string | null; p_status: string | null; p_reason: string | null }
  /**
   * Undoing it takes the same arguments without p_permission; a literal that still carries it does
   * not compile there.
   */
  share_norva_site_safety_record: { p_record_type: string | null; p_record_id: string | null; p_user_id: string | null; p_permission: string | null }
  /**
   * All six arguments are required. Whoever signs with a registered signature still names
   * p_signature_path, as null, and whoever draws one still says false. For an inspection's
   * signature that flag may be left out.
   */
  sign_norva_site_safety_permit: { p_permit_id: string | null; p_role: string | null; p_signer_name: string | null; p_signature_path: string | null; p_use_my_signature: boolean | null; p_cso_id: string | null }
  start_norva_site_safety_reference_extraction: { p_source_file_id: string | null }
  submit_norva_site_safety_data_subject_request: { p_subject_description: string | null; p_request_type: string | null; p_capture_id?: string | null }
  submit_norva_site_safety_for_final_approval: { p_record_type: string | null; p_record_id: string | null; p_approver_id: string | null; p_note: string | null }
  submit_norva_site_safety_portal_item: { p_kind: string | null; p_payload: object | null; p_file_path: string | null; p_capture_id?: string | null }
  submit_norva_site_safety_prequalification: { p_contractor_id: string | null; p_answers: object | null; p_capture_id?: string | null }
  submit_norva_site_safety_reference_for_review: { p_reference_id: string | null }
  submit_norva_site_safety_worker_report: { p_token: string | null; p_fields: object | null }
  supersede_norva_site_safety_reference: { p_old_reference_id: string | null; p_new_reference_id: string | null; p_reason: string | null }
  test_norva_site_safety_webhook: { p_id: string | null; p_retry_delivery_id?: string | null }
  /**
   * Isolations, lift plans, mocs and permits are moved by p_action, method statements, risk
   * assessments and tasks by p_new_status: the former says what to do, the latter where to end up.
   * A status passed as an action compiles, as both are strings.
   */
  transition_norva_site_safety_isolation: { p_plan_id: string | null; p_action: string | null; p_note: string | null; p_seen?: object | null }
  transition_norva_site_safety_lift_plan: { p_id: string | null; p_action: string | null; p_note: string | null; p_seen?: object | null }
  transition_norva_site_safety_method_statement_status: { p_method_statement_id: string | null; p_new_status: string | null; p_reason: string | null; p_seen?: object | null }
  /**
   * The approver and the outcome have to be named with each action, as null where the action has
   * no use for them.
   */
  transition_norva_site_safety_moc: { p_id: string | null; p_action: string | null; p_note: string | null; p_approver_id: string | null; p_outcome: string | null; p_seen?: object | null }
  /**
   * The one entry with an idempotency key, and it is required. Such a key marks a repeat as the
   * same request, so make it once for each intended step and send it again when an answer was
   * lost. A new key for each attempt would make a repeat look like another step.
   */
  transition_norva_site_safety_permit: { p_permit_id: string | null; p_action: string | null; p_payload: object | null; p_idempotency_key: string | null }
  transition_norva_site_safety_risk_assessment_status: { p_risk_assessment_id: string | null; p_new_status: string | null; p_seen?: object | null }
  /**
   * The remark is p_comment here, while other entries call it p_note or p_reason.
   */
  transition_norva_site_safety_task_status: { p_task_id: string | null; p_new_status: string | null; p_comment?: string | null }
  triage_norva_site_safety_worker_report: { p_id: string | null; p_action: string | null; p_fields: object | null }
  unlink_norva_site_safety_asset: { p_link_id: string | null }
  unshare_norva_site_safety_record: { p_record_type: string | null; p_record_id: string | null; p_user_id: string | null }
  update_norva_site_safety_certificate_expiry: { p_certificate_id: string | null; p_expires_at: string | null; p_reason: string | null }
  update_norva_site_safety_corrective_action_details: { p_id: string | null; p_fields: object | null }
  update_norva_site_safety_corrective_action_status: { p_id: string | null; p_status: string | null; p_note?: string | null; p_seen?: object | null }
  /**
   * An empty p_missing is sent as an empty list, while leaving it out sends nothing. Do not
   * replace one by the other when tidying up a call.
   */
  update_norva_site_safety_emergency_status: { p_report_id: string | null; p_status: string | null; p_last_words?: string | null; p_missing?: readonly string[] | null }
  update_norva_site_safety_incident_status: { p_incident_id: string | null; p_status: string | null; p_note?: string | null; p_investigator_id?: string | null }
  update_norva_site_safety_method_statement: { p_method_statement_id: string | null; p_fields: object | null; p_seen?: string | null; p_page?: string | null }
  update_norva_site_safety_observation: { p_id: string | null; p_action: string | null; p_note?: string | null; p_assigned_user_id?: string | null; p_due_date?: string | null }
  update_norva_site_safety_permit_scope: { p_permit_id: string | null; p_fields: object | null }
  update_norva_site_safety_ra_library_source: { p_source_id: string | null; p_visibility: string | null; p_archive: boolean | null }
  /**
   * Nothing is optional, so the whole row is named even when one score changes. The type has no
   * way to say that a value stays as it was: pass the present values along, and do not count on
   * null meaning unchanged.
   */
  update_norva_site_safety_risk_assessment_row: { p_row_id: string | null; p_persons_exposed: string | null; p_hazard_classification: string | null; p_hazard_identification: string | null; p_hazard_impact: string | null; p_initial_severity: number | null; p_initial_likelihood: number | null; p_control_type: string | null; p_control_measures: object | null; p_final_severity: number | null; p_final_likelihood: number | null }
  verify_norva_site_safety_capa_effectiveness: { p_id: string | null; p_result: string | null; p_note?: string | null }
  /**
   * Seven arguments are required, and three of them are ids of different kinds with the same type:
   * the control, the permit and what this resolves. Only the keys keep them apart. p_resolves_id
   * is null where there is nothing to resolve.
   */
  verify_norva_site_safety_critical_control: { p_control_id: string | null; p_permit_id: string | null; p_level: number | null; p_result: string | null; p_note: string | null; p_evidence_path: string | null; p_resolves_id: string | null; p_version?: number | null; p_capture_id?: string | null }
  verify_norva_site_safety_permit_signatures: { p_permit_id: string | null }
  whoami_norva_site_safety_portal: object
  /**
   * Needs a reason but no action, unlike the entry that sets a credential's status, which goes by
   * the same p_credential_id.
   */
  withdraw_norva_site_safety_worker_credential: { p_credential_id: string | null; p_reason: string | null }
}
