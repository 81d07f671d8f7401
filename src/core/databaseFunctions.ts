// Made from supabase/migrations by `npm test -- -u supabase/tests/backendTypes`.

/** What each function of the database takes. */
export interface DatabaseFunctions {
  add_norva_site_safety_asset_certificate: { p_equipment_id: string | null; p_certificate_type: string | null; p_certificate_number: string | null; p_issued_by: string | null; p_issued_at: string | null; p_has_expiry: boolean | null; p_expires_at: string | null; p_is_asset_use_blocking: boolean | null; p_evidence_id?: string | null }
  add_norva_site_safety_contractor_document: { p_contractor_id: string | null; p_fields: object | null; p_file_path: string | null }
  add_norva_site_safety_toolbox_attendance: { p_talk_id: string | null; p_fields: object | null }
  add_norva_site_safety_toolbox_names: { p_talk_id: string | null; p_names: object | null }
  add_norva_site_safety_worker_credential: { p_worker_id: string | null; p_fields: object | null; p_file_path: string | null }
  attach_norva_site_safety_file: { p_entity_type: string | null; p_entity_id: string | null; p_path: string | null; p_title: string | null; p_file_kind: string | null; p_category: string | null }
  begin_norva_site_safety_task_analysis: { p_task_id: string | null }
  close_norva_site_safety_finding: { p_finding_id: string | null; p_closure_note: string | null }
  close_norva_site_safety_toolbox_talk: { p_talk_id: string | null }
  create_norva_site_safety_asset: { p_asset_type_id: string | null; p_name: string | null; p_details?: object | null }
  create_norva_site_safety_asset_family: { p_code: string | null; p_name: string | null; p_name_ar?: string | null }
  create_norva_site_safety_asset_type: { p_family_id: string | null; p_code: string | null; p_name: string | null; p_name_ar?: string | null }
  create_norva_site_safety_country_source: { p_country_code: string | null; p_authority: string | null; p_source_name: string | null; p_source_url: string | null; p_source_type: string | null; p_jurisdiction: string | null; p_notes: string | null }
  create_norva_site_safety_reference: { p_reference_type: string | null; p_title: string | null; p_issuing_organization: string | null; p_country_code: string | null; p_activity_key: string | null; p_jurisdiction: string | null; p_version: string | null; p_effective_date: string | null; p_expiry_date: string | null; p_source_file_url: string | null; p_applicability: string | null; p_binding_level: string | null; p_organization_scoped: boolean | null }
  create_norva_site_safety_task: { p_activity_key: string | null; p_title: string | null; p_site_id?: string | null; p_description?: string | null; p_context?: object | null; p_capture_id?: string | null }
  create_norva_site_safety_toolbox_talk: { p_fields: object | null }
  deactivate_norva_site_safety_ai_provider_configuration: { p_configuration_id: string | null }
  decide_norva_site_safety_policy_rule: { p_rule_id: string | null; p_decision: string | null; p_note: string | null }
  decide_norva_site_safety_prequalification: { p_id: string | null; p_decision: string | null; p_note: string | null; p_valid_until: string | null }
  decide_norva_site_safety_risk_assessment: { p_risk_assessment_id: string | null; p_new_status: string | null; p_reason: string | null }
  decide_norva_site_safety_task_requirement: { p_task_requirement_id: string | null; p_decision: string | null }
  delete_norva_site_safety_attachment: { p_evidence_id: string | null }
  delete_norva_site_safety_record: { p_type: string | null; p_id: string | null; p_reason: string | null }
  find_norva_site_safety_translations: { p_texts: readonly string[] | null; p_target: string | null }
  find_similar_approved_norva_site_safety_tasks: { p_activity_key: string | null }
  get_my_norva_site_safety_identity: object
  get_norva_site_safety_active_qr: { p_entity_type: string | null; p_entity_id: string | null }
  get_norva_site_safety_asset_details: { p_equipment_id: string | null }
  get_norva_site_safety_asset_document_package: { p_token: string | null }
  get_norva_site_safety_asset_kpis: object
  get_norva_site_safety_contractor_links: object
  get_norva_site_safety_contractor_profile: { p_contractor_id: string | null }
  get_norva_site_safety_dashboard: object
  get_norva_site_safety_dashboard_sections: object
  get_norva_site_safety_leading_indicators: { p_days: number | null }
  get_norva_site_safety_linked_assets: { p_task_id?: string | null; p_method_statement_id?: string | null; p_risk_assessment_id?: string | null }
  get_norva_site_safety_portal_overview: object
  get_norva_site_safety_update_status: { p_installed_version: string | null; p_platform: string | null }
  invite_norva_site_safety_contractor_user: { p_contractor_id: string | null; p_email: string | null; p_full_name: string | null }
  invite_norva_site_safety_user: { p_email: string | null; p_full_name: string | null; p_role_key: string | null }
  issue_norva_site_safety_qr_token: { p_entity_type: string | null; p_entity_id: string | null }
  link_norva_site_safety_asset: { p_equipment_id: string | null; p_task_id?: string | null; p_method_statement_id?: string | null; p_purpose?: string | null }
  list_norva_site_safety_ai_provider_configurations: object
  list_norva_site_safety_assets: object
  list_norva_site_safety_attachments: { p_entity_type: string | null; p_entity_id: string | null }
  list_norva_site_safety_clients: object
  list_norva_site_safety_competency_requirements: object
  list_norva_site_safety_contractor_portal: { p_contractor_id: string | null }
  list_norva_site_safety_contractors: object
  list_norva_site_safety_csos: { p_contractor_id: string | null; p_permit_id: string | null }
  list_norva_site_safety_final_approvers: object
  list_norva_site_safety_job_functions: object
  list_norva_site_safety_library_files: object
  list_norva_site_safety_people_identity: object
  list_norva_site_safety_policy_rules: { p_reference_id: string | null; p_applied_only: boolean | null }
  list_norva_site_safety_projects: object
  list_norva_site_safety_record_events: { p_type: string | null; p_id: string | null }
  list_norva_site_safety_record_shares: { p_record_type: string | null; p_record_id: string | null }
  list_norva_site_safety_training_records: { p_worker_id: string | null }
  list_norva_site_safety_workers: object
  log_norva_site_safety_sensitive_access: { p_kind: string | null; p_ref: string | null; p_purpose: string | null; p_note: string | null }
  mark_notification_read: { p_notification_id: string | null }
  norva_site_safety_asset_status: { p_equipment_id: string | null }
  propose_norva_site_safety_policy_rule: { p_reference_id: string | null; p_kind: string | null; p_parameter_key: string | null; p_value: number | null; p_activity_key: string | null; p_clause_ref: string | null; p_quote: string | null; p_requirement_text: string | null; p_origin: string | null; p_project_id: string | null; p_site_id: string | null }
  reassign_norva_site_safety_final_approvals: { p_from_user: string | null; p_to_user: string | null }
  record_norva_site_safety_asset_document: { p_equipment_id: string | null; p_file_path: string | null; p_document_kind: string | null; p_title: string | null; p_related_inspection_id?: string | null }
  record_norva_site_safety_calculation: { p_task_id: string | null; p_calculator_key: string | null; p_calculator_version: string | null; p_inputs: object | null; p_outputs: object | null }
  record_norva_site_safety_evidence: { p_entity_type: string | null; p_entity_id: string | null; p_file_path: string | null; p_file_kind: string | null }
  record_norva_site_safety_reference_source_file: { p_reference_id: string | null; p_storage_path: string | null; p_file_type: string | null; p_file_size: number | null; p_checksum_sha256: string | null; p_source_url: string | null }
  record_norva_site_safety_training: { p_worker_id: string | null; p_fields: object | null; p_file_path: string | null }
  register_norva_site_safety_signature: { p_path: string | null; p_confirmed: boolean | null }
  replace_norva_site_safety_qr_token: { p_qr_asset_id: string | null; p_reason: string | null }
  report_norva_site_safety_emergency: { p_description: string | null; p_site_id?: string | null }
  resolve_norva_site_safety_qr_token: { p_token: string | null }
  retire_norva_site_safety_policy_rule: { p_rule_id: string | null; p_reason: string | null }
  review_norva_site_safety_contractor_submission: { p_submission_id: string | null; p_decision: string | null; p_note: string | null }
  review_norva_site_safety_reference: { p_reference_id: string | null; p_decision: string | null; p_rejection_reason: string | null }
  revoke_norva_site_safety_qr_token: { p_qr_asset_id: string | null; p_reason: string | null }
  save_norva_site_safety_client: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_competency_requirement: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_contractor: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_cso: { p_id: string | null; p_fields: object | null }
  save_norva_site_safety_project: { p_project_id: string | null; p_fields: object | null }
  save_norva_site_safety_site: { p_site_id: string | null; p_fields: object | null }
  save_norva_site_safety_worker: { p_worker_id: string | null; p_fields: object | null }
  set_norva_site_safety_ai_provider_key: { p_scope: string | null; p_provider: string | null; p_model: string | null; p_api_key: string | null; p_endpoint_url?: string | null }
  set_norva_site_safety_asset_details: { p_equipment_id: string | null; p_fields: object | null }
  set_norva_site_safety_asset_lifecycle_status: { p_equipment_id: string | null; p_status: string | null; p_reason?: string | null }
  set_norva_site_safety_contractor_status: { p_contractor_id: string | null; p_status: string | null; p_reason: string | null; p_permit_types: readonly string[] | null }
  set_norva_site_safety_credential_status: { p_credential_id: string | null; p_action: string | null; p_reason: string | null }
  set_norva_site_safety_document_public_access: { p_document_id: string | null; p_is_public: boolean | null }
  set_norva_site_safety_inspection_schedule: { p_frequency: string | null; p_asset_type_id?: string | null; p_equipment_id?: string | null; p_custom_interval_days?: number | null }
  set_norva_site_safety_organization_logo: { p_logo_url: string | null }
  set_norva_site_safety_portal_user_status: { p_portal_user_id: string | null; p_status: string | null }
  set_norva_site_safety_record_scope: { p_type: string | null; p_id: string | null; p_project_id: string | null; p_site_id: string | null }
  set_norva_site_safety_user_avatar: { p_avatar_url: string | null }
  set_norva_site_safety_user_job_function: { p_user_id: string | null; p_job_function: string | null; p_contractor_id: string | null }
  set_norva_site_safety_user_role: { p_user_id: string | null; p_role_key: string | null }
  set_norva_site_safety_user_status: { p_user_id: string | null; p_status: string | null; p_reason: string | null }
  share_norva_site_safety_record: { p_record_type: string | null; p_record_id: string | null; p_user_id: string | null; p_permission: string | null }
  start_norva_site_safety_reference_extraction: { p_source_file_id: string | null }
  submit_norva_site_safety_for_final_approval: { p_record_type: string | null; p_record_id: string | null; p_approver_id: string | null; p_note: string | null }
  submit_norva_site_safety_portal_item: { p_kind: string | null; p_payload: object | null; p_file_path: string | null }
  submit_norva_site_safety_prequalification: { p_contractor_id: string | null; p_answers: object | null }
  submit_norva_site_safety_reference_for_review: { p_reference_id: string | null }
  supersede_norva_site_safety_reference: { p_old_reference_id: string | null; p_new_reference_id: string | null; p_reason: string | null }
  transition_norva_site_safety_task_status: { p_task_id: string | null; p_new_status: string | null; p_comment?: string | null }
  unlink_norva_site_safety_asset: { p_link_id: string | null }
  unshare_norva_site_safety_record: { p_record_type: string | null; p_record_id: string | null; p_user_id: string | null }
  update_norva_site_safety_emergency_status: { p_report_id: string | null; p_status: string | null }
  whoami_norva_site_safety_portal: object
  withdraw_norva_site_safety_worker_credential: { p_credential_id: string | null; p_reason: string | null }
}
