// Made from supabase/schemas by `npm test -- supabase/tests/backendTypes -u`.

/** Its shape is declared where it is read. */
// oxlint-disable-next-line typescript/no-explicit-any
type Json = any

/**
 * One foreign key in the form that supabase-js reads to type an embedded select: Column is the
 * key's own column and Table the relation it points at. Both are literal types, so a select that
 * names either can be matched to one link. They are plain strings otherwise: the compiler does not
 * check that Column exists in the Row beside it or that Table is a key of DatabaseTables, so a
 * misspelt name compiles and shows up only where an embed stops resolving.
 */
interface Link<Column extends string, Table extends string, IsOnly extends boolean> {
  /**
   * Typed as plain string, so the constraint's name offers no literal to match on. Where two links
   * go to the same table, tell them apart by column.
   */
  foreignKeyName: string
  /**
   * A tuple of exactly one name: a composite foreign key does not fit this shape.
   */
  columns: [Column]
  /**
   * True when a value can appear in the column at most once. It decides the type of an embed made
   * from the referenced side: one object when true, an array when false. Reading safety_incidents
   * with its safety_incident_injuries gives a single object, while reading it with a false link
   * pointing at it gives a list.
   */
  isOneToOne: IsOnly
  referencedRelation: Table
  referencedColumns: ['id']
}

/** What each table answers a signed-in account. */
export type DatabaseTables = {
  /**
   * Entries hold Row and Relationships and nothing for inserts or updates, so column defaults and
   * generated columns cannot be learned from here. Times and dates arrive as strings because rows
   * travel as JSON, and have to be parsed before any arithmetic.
   */
  data_subject_requests: {
    Row: { id: string; organization_id: string; subject_description: string; request_type: string; status: string; notes: string | null; worker_id: string | null; decision: string | null; decision_basis: string | null; decided_by: string | null; decided_at: string | null; created_by: string; created_at: string }
    /**
     * Two links lead to users, so an embed of users has to name created_by or decided_by; without
     * that the request is ambiguous. The same holds for the other tables below that list users
     * more than once.
     */
    Relationships: [Link<'created_by', 'users', false>, Link<'decided_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'worker_id', 'safety_workers', false>]
  }
  notifications: {
    /**
     * related_entity_type and related_entity_id work as a pair: the first says what kind of thing
     * the second identifies. No link can describe a target that varies by row, so the related
     * record takes a query of its own, and both halves may be null.
     */
    Row: { id: string; organization_id: string; recipient_user_id: string; type: string; priority: string; title: string; body: string; data: Json; related_entity_type: string | null; related_entity_id: string | null; read_at: string | null; created_at: string }
    Relationships: [Link<'organization_id', 'organizations', false>, Link<'recipient_user_id', 'users', false>]
  }
  organization_privacy_settings: {
    /**
     * The day and hour limits are nullable, and null is not the same as 0: a fallback such as
     * `value || 30` would replace a stored 0 as well as a null. dpo_user_id points at an account
     * while dpo_name and dpo_contact are free text, so a reader has to cope with either form being
     * absent.
     */
    Row: { id: string; organization_id: string; evidence_retention_days: number | null; data_residency_region: string; worker_notice_acknowledged: boolean; dpo_user_id: string | null; dpo_name: string | null; dpo_contact: string | null; dpo_scope: string | null; dpo_effective_from: string | null; dpo_effective_to: string | null; breach_notification_hours: number | null; breach_notification_basis: string | null; dsr_response_days: number | null; cross_tenant_learning: boolean }
    /**
     * The organization link is one-to-one although the row has an id of its own, so an
     * organization has at most one of these rows and embeds it as a single object. The users link
     * is false: one person may be named by several organizations.
     */
    Relationships: [Link<'dpo_user_id', 'users', false>, Link<'organization_id', 'organizations', true>]
  }
  organization_settings: {
    /**
     * There is no id column. organization_id identifies the row, and its one-to-one link below
     * keeps it to one row for an organization.
     */
    Row: { organization_id: string; country_code: string; high_risk_needs_final_approval: boolean; cso_policy: string; permit_library_days: number; ai_reviewer_competency: string | null }
    /**
     * ai_reviewer_competency points at safety_activities, so its value must be the key of an
     * existing activity and not free wording.
     */
    Relationships: [Link<'ai_reviewer_competency', 'safety_activities', false>, Link<'country_code', 'safety_country_profiles', false>, Link<'organization_id', 'organizations', true>]
  }
  organizations: {
    Row: { id: string; organization_code: string; name: string; status: string; logo_url: string | null; created_at: string }
    Relationships: []
  }
  roles: {
    Row: { id: string; role_key: string; name: string }
    Relationships: []
  }
  safety_activities: {
    /**
     * Identified by activity_key, a text key that other tables such as safety_hazards and
     * safety_tasks store directly. Changing a key therefore touches the rows that refer to it, not
     * just this one.
     */
    Row: { activity_key: string; name: string; name_ar: string; is_available: boolean }
    Relationships: []
  }
  safety_asset_calibrations: {
    /**
     * Who did the work and who entered it are kept apart: performed_by_name and
     * performed_by_job_title are text and need no account, while recorded_by is a link to users.
     * next_due_at may be null, which means no due time is stored, not that the calibration is
     * overdue.
     */
    Row: { id: string; organization_id: string; equipment_id: string; calibrated_at: string; result: string; next_due_at: string | null; provider_name: string | null; certificate_number: string | null; performed_by_name: string | null; performed_by_job_title: string | null; notes: string | null; certificate_evidence_id: string | null; recorded_by: string | null; created_at: string }
    Relationships: [Link<'certificate_evidence_id', 'safety_evidence', false>, Link<'equipment_id', 'safety_equipment', false>, Link<'organization_id', 'organizations', false>, Link<'recorded_by', 'users', false>]
  }
  safety_asset_families: {
    /**
     * organization_id may be null here, as in several other tables below, so a family need not
     * belong to one organization. An equality filter on organization_id drops those rows, because
     * in SQL null equals nothing; a query that wants both kinds has to ask for null explicitly.
     */
    Row: { id: string; organization_id: string | null; code: string; name: string; name_ar: string | null; is_active: boolean; created_at: string }
    Relationships: [Link<'organization_id', 'organizations', false>]
  }
  safety_asset_types: {
    /**
     * family_id is required, so a type sits under a family. safety_equipment stores only
     * asset_type_id, which means the family of a piece of equipment is found in two steps, through
     * this row.
     */
    Row: { id: string; organization_id: string | null; family_id: string; code: string; name: string; name_ar: string | null; is_active: boolean; created_at: string }
    Relationships: [Link<'family_id', 'safety_asset_families', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_assistant_conversations: {
    /**
     * The messages of a conversation live in one Json value on the row, not in rows of their own.
     * They are read and written as a whole, so two writers that each start from the same copy can
     * overwrite one another's additions.
     */
    Row: { id: string; organization_id: string; user_id: string; title: string; messages: Json; updated_at: string }
    Relationships: [Link<'organization_id', 'organizations', false>, Link<'user_id', 'users', false>]
  }
  safety_calculations: {
    /**
     * The row has no organization_id. Its organization is reached through task_id and the
     * safety_tasks row; safety_reviews and the safety_task_ tables below work the same way. A
     * filter on organization therefore has to go through the task.
     */
    Row: { id: string; task_id: string; calculator_version_id: string; inputs: Json; outputs: Json; content_hash: string; computed_by: string; computed_at: string; created_at: string }
    /**
     * The link goes to a particular calculator version and not to calculator_key, so a stored
     * result stays tied to the version that it names even when another version of the same
     * calculator is active.
     */
    Relationships: [Link<'calculator_version_id', 'safety_calculator_versions', false>, Link<'computed_by', 'users', false>, Link<'task_id', 'safety_tasks', false>]
  }
  safety_calculator_versions: {
    Row: { id: string; calculator_key: string; version: string; results: Json; series: string | null; is_active: boolean }
    Relationships: []
  }
  safety_context_factors: {
    /**
     * The keyword lists are readonly arrays: sort and push do not compile on them, so copy a list
     * before reordering or extending it.
     */
    Row: { key: string; category: string; name_en: string; name_ar: string; keywords_en: readonly string[]; keywords_ar: readonly string[]; whole_words: readonly string[]; source_title: string | null; sort_order: number }
    Relationships: []
  }
  safety_controls: {
    /**
     * hazard_id is required and leads to a safety_hazards row, whose activity_key leads on to the
     * activity. A control thus has no activity column, and finding the controls of an activity
     * means passing through its hazards.
     */
    Row: { id: string; organization_id: string | null; hazard_id: string; code: string; title: string; title_ar: string | null; description: string | null; description_ar: string | null; type: string | null; position: number }
    Relationships: [Link<'hazard_id', 'safety_hazards', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_corrective_actions: {
    /**
     * source_type and source_id name the record the action came from, without a link, and
     * source_id may be null even though source_type may not. Completion, verification and
     * effectiveness each have their own person and time columns, all nullable. The type does not
     * tie these to status, so check the column you are about to use and do not infer it from the
     * status text.
     */
    Row: { id: string; organization_id: string; source_type: string; source_id: string | null; title: string; description: string | null; priority: string; action_type: string; project_id: string | null; assigned_user_id: string | null; due_date: string | null; status: string; completion_note: string | null; completed_by: string | null; completed_at: string | null; verified_by: string | null; verified_at: string | null; effectiveness: string | null; effectiveness_note: string | null; effectiveness_by: string | null; effectiveness_at: string | null; parent_action_id: string | null; created_by: string | null; created_at: string; edits: Json }
    /**
     * parent_action_id points back at this same table, so actions can form a chain or a tree. An
     * embed of the table in itself has two readings, the parent or the children, and the select
     * must say which one it wants.
     */
    Relationships: [Link<'assigned_user_id', 'users', false>, Link<'completed_by', 'users', false>, Link<'created_by', 'users', false>, Link<'effectiveness_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'parent_action_id', 'safety_corrective_actions', false>, Link<'project_id', 'safety_projects', false>, Link<'verified_by', 'users', false>]
  }
  safety_country_profiles: {
    Row: { country_code: string; name: string; time_zone: string }
    Relationships: []
  }
  safety_country_source_registry: {
    /**
     * country_code and organization_id can each be null independently of the other, so four
     * combinations fit this type. Filtering on one country leaves out the sources that name none.
     */
    Row: { id: string; organization_id: string | null; country_code: string | null; authority: string; authority_ar: string | null; source_name: string; source_url: string; source_type: string; jurisdiction: string | null; is_active: boolean; retrieval_status: string; last_checked_at: string | null; last_retrieved_at: string | null; notes: string | null; notes_ar: string | null; created_by: string | null; created_at: string }
    Relationships: [Link<'country_code', 'safety_country_profiles', false>, Link<'created_by', 'users', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_emergency_reports: {
    /**
     * reported_by is required, while the received and resolved pairs may be null. The type lets
     * resolved_at be set with received_at still null, so code that measures the time between them
     * must handle either being absent.
     */
    Row: { id: string; organization_id: string; description: string; status: string; project_id: string | null; site_id: string | null; reported_by: string; created_at: string; received_by: string | null; received_at: string | null; resolved_by: string | null; resolved_at: string | null }
    Relationships: [Link<'organization_id', 'organizations', false>, Link<'project_id', 'safety_projects', false>, Link<'received_by', 'users', false>, Link<'reported_by', 'users', false>, Link<'resolved_by', 'users', false>, Link<'site_id', 'safety_sites', false>]
  }
  safety_equipment: {
    /**
     * inspection_required and calibration_required have three states. A test like
     * `!calibration_required` treats null, where no answer is stored, the same as an explicit
     * false; compare with false or null when the difference matters. A set deleted_at leaves the
     * row in this same shape, so nothing in the type marks it as removed.
     */
    Row: { id: string; organization_id: string; asset_type_id: string; name: string; asset_code: string | null; serial_number: string | null; manufacturer: string | null; model: string | null; project_id: string | null; site_id: string | null; department_area: string | null; owner_contractor: string | null; contractor_id: string | null; installation_date: string | null; responsible_user_id: string | null; lifecycle_status: string; notes: string | null; safe_working_load: number | null; safe_working_load_unit: string | null; examination_basis: string | null; inspection_required: boolean | null; calibration_required: boolean | null; calibration_interval_days: number | null; calibration_responsible_user_id: string | null; created_by: string | null; created_at: string; deleted_at: string | null }
    Relationships: [Link<'asset_type_id', 'safety_asset_types', false>, Link<'calibration_responsible_user_id', 'users', false>, Link<'contractor_id', 'contractors', false>, Link<'created_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'project_id', 'safety_projects', false>, Link<'responsible_user_id', 'users', false>, Link<'site_id', 'safety_sites', false>]
  }
  safety_equipment_certificates: {
    /**
     * expires_at is nullable and needs its own branch before any comparison. In JavaScript `new
     * Date(null)` is the start of the Unix epoch, so a null forced through would make a
     * certificate without an expiry look long expired.
     */
    Row: { id: string; organization_id: string; equipment_id: string; certificate_type: string; certificate_number: string | null; issued_by: string | null; issued_at: string | null; expires_at: string | null; is_asset_use_blocking: boolean; evidence_id: string | null; created_by: string | null; created_at: string }
    Relationships: [Link<'created_by', 'users', false>, Link<'equipment_id', 'safety_equipment', false>, Link<'evidence_id', 'safety_evidence', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_equipment_inspections: {
    /**
     * inspected_by is required and links to users, whereas the performed_by_ columns may describe
     * someone by link, by text or not at all. For display, fall back from performed_by_user_id to
     * performed_by_name and be ready for both to be null. template_id may be null too, so an
     * inspection need not follow a template.
     */
    Row: { id: string; organization_id: string; equipment_id: string; template_id: string | null; result: string; notes: string | null; inspected_at: string; next_due_at: string | null; inspected_by: string; performed_by_user_id: string | null; performed_by_name: string | null; performed_by_company: string | null; performed_by_qualification: string | null; performed_by_job_title: string | null; client_capture_id: string | null; signature_path: string | null; created_at: string }
    Relationships: [Link<'equipment_id', 'safety_equipment', false>, Link<'inspected_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'performed_by_user_id', 'users', false>, Link<'template_id', 'safety_inspection_templates', false>]
  }
  safety_evidence: {
    /**
     * entity_type and entity_id are both required and together identify the owner of the file,
     * with no link to follow. The related_ columns are separate and optional, and only those can
     * be embedded.
     */
    Row: { id: string; organization_id: string; entity_type: string; entity_id: string; file_url: string; file_kind: string; title: string | null; category: string | null; document_kind: string | null; is_public_via_qr: boolean; captured_by: string | null; captured_at: string; created_at: string; related_inspection_id: string | null; related_finding_id: string | null }
    Relationships: [Link<'captured_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'related_finding_id', 'safety_findings', false>, Link<'related_inspection_id', 'safety_equipment_inspections', false>]
  }
  safety_findings: {
    /**
     * equipment_id is required but inspection_id and template_item_id are not: a finding can stand
     * on the equipment alone. Listing findings through inspections would therefore miss some,
     * while going through equipment_id reaches them.
     */
    Row: { id: string; organization_id: string; equipment_id: string; inspection_id: string | null; template_item_id: string | null; severity: string; impact: string; defect_category: string | null; description: string; notes: string | null; responsible_user_id: string | null; due_date: string | null; status: string; closure_note: string | null; closed_by: string | null; closed_at: string | null; created_at: string }
    Relationships: [Link<'closed_by', 'users', false>, Link<'equipment_id', 'safety_equipment', false>, Link<'inspection_id', 'safety_equipment_inspections', false>, Link<'organization_id', 'organizations', false>, Link<'responsible_user_id', 'users', false>, Link<'template_item_id', 'safety_inspection_template_items', false>]
  }
  safety_hazards: {
    Row: { id: string; organization_id: string | null; activity_key: string; code: string; title: string; title_ar: string | null; description: string | null; description_ar: string | null; worst_severity: number; position: number; is_current: boolean }
    Relationships: [Link<'activity_key', 'safety_activities', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_incident_injuries: {
    /**
     * Injured persons are kept in a table apart from safety_incidents and keyed by incident_id, so
     * reading an incident row does not bring them along. An incident may have no row here, and the
     * embed is then null.
     */
    Row: { incident_id: string; organization_id: string; injured_persons: Json }
    Relationships: [Link<'incident_id', 'safety_incidents', true>, Link<'organization_id', 'organizations', false>]
  }
  safety_incident_investigations: {
    Row: { id: string; organization_id: string; incident_id: string; problem_statement: string | null; whys: Json; root_cause: string | null; contributing_factors: string | null; updated_by: string | null; updated_at: string }
    /**
     * One-to-one on incident_id, so an incident has at most one investigation. Saving again must
     * update the existing row, since a second insert for the same incident would break uniqueness.
     */
    Relationships: [Link<'incident_id', 'safety_incidents', true>, Link<'organization_id', 'organizations', false>, Link<'updated_by', 'users', false>]
  }
  safety_incidents: {
    /**
     * lost_days may be null, which is not a count of 0. With values 3, null and 0, a sum that
     * turns null into 0 gives 3 but hides that one incident has no figure. contractor_name is text
     * and contractor_id a link; either can be present without the other.
     */
    Row: { id: string; organization_id: string; classification: string; description: string; occurred_at: string; occurred_local: string; occurred_on: string; status: string; project_id: string | null; site_id: string | null; task_id: string | null; location: string | null; contractor_name: string | null; contractor_id: string | null; lost_days: number | null; immediate_actions: string | null; is_hipo: boolean; is_serious: boolean; reported_by: string; created_at: string; investigator_id: string | null; investigation_started_at: string | null; authority_notified_at: string | null; authority_reference: string | null; closed_by: string | null; closed_at: string | null; closure_note: string | null }
    Relationships: [Link<'closed_by', 'users', false>, Link<'contractor_id', 'contractors', false>, Link<'investigator_id', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'project_id', 'safety_projects', false>, Link<'reported_by', 'users', false>, Link<'site_id', 'safety_sites', false>, Link<'task_id', 'safety_tasks', false>]
  }
  safety_inspection_item_results: {
    /**
     * The four value columns are all nullable and the type does not say which one is filled. The
     * answer_type of the linked template item is the place to look. Test numeric_value against
     * null and not for truthiness, because 0 is a valid number that would read as unanswered.
     */
    Row: { id: string; organization_id: string; inspection_id: string; template_item_id: string; outcome: string | null; numeric_value: number | null; text_value: string | null; date_value: string | null; notes: string | null }
    Relationships: [Link<'inspection_id', 'safety_equipment_inspections', false>, Link<'organization_id', 'organizations', false>, Link<'template_item_id', 'safety_inspection_template_items', false>]
  }
  safety_inspection_schedules: {
    /**
     * A schedule can name a piece of equipment or an asset type; both columns are nullable, so the
     * type also admits neither or both. custom_interval_days may be null and needs a check before
     * it is added to a date.
     */
    Row: { id: string; organization_id: string | null; equipment_id: string | null; asset_type_id: string | null; frequency: string; custom_interval_days: number | null; set_at: string }
    /**
     * The equipment link is one-to-one and the asset type link is not: a piece of equipment has at
     * most one schedule, while a type may have several. Rows with a null equipment_id do not
     * collide, since a unique column in Postgres accepts repeated nulls by default.
     */
    Relationships: [Link<'asset_type_id', 'safety_asset_types', false>, Link<'equipment_id', 'safety_equipment', true>, Link<'organization_id', 'organizations', false>]
  }
  safety_inspection_template_items: {
    Row: { id: string; organization_id: string | null; template_id: string; position: number; name: string; name_ar: string | null; description: string | null; answer_type: string; is_required: boolean; impact: string; evidence_required: boolean; certificate_required: boolean }
    Relationships: [Link<'organization_id', 'organizations', false>, Link<'template_id', 'safety_inspection_templates', false>]
  }
  safety_inspection_templates: {
    /**
     * version is a plain number with no link to an earlier row, unlike safety_method_statements,
     * which stores previous_version_id.
     */
    Row: { id: string; organization_id: string | null; asset_type_id: string; name: string; name_ar: string | null; version: number; status: string; source_note: string | null; created_by: string | null; created_at: string }
    Relationships: [Link<'asset_type_id', 'safety_asset_types', false>, Link<'created_by', 'users', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_man_hours: {
    /**
     * hours and headcount are separate and each may be null, so neither can be assumed when
     * totalling. Rows of 8, null and 4 hours add up to 12 known hours from two rows, and an
     * average has to divide by 2, not 3.
     */
    Row: { id: string; organization_id: string; project_id: string | null; site_id: string | null; work_date: string | null; period_end: string | null; workforce: string; contractor_name: string | null; headcount: number | null; hours: number | null; source: string; time_site_name: string | null; status: string; note: string | null; created_by: string | null; created_at: string; reviewed_by: string | null; reviewed_at: string | null; edits: Json }
    Relationships: [Link<'created_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'project_id', 'safety_projects', false>, Link<'reviewed_by', 'users', false>, Link<'site_id', 'safety_sites', false>]
  }
  safety_method_statements: {
    /**
     * Many columns read `Json | null`, but Json is any, and a union with any is just any. The
     * compiler will not ask for a null check on contractor_data, required_ppe or the others, so
     * the caller must make one. work_steps and edits are declared without null.
     */
    Row: { id: string; organization_id: string; task_id: string | null; title: string; status: string; version: number; previous_version_id: string | null; is_superseded: boolean; project_id: string | null; site_id: string | null; project_name: string | null; work_areas: string | null; department: string | null; project_description: string | null; contractor_data: Json | null; responsible_persons: Json | null; work_team: Json | null; equipment_ppe: Json | null; work_steps: Json; chemicals_used: Json | null; access_egress_method: string | null; emergency_procedures: string | null; required_ppe: Json | null; vehicle_traffic_requirements: string | null; waste_management_requirements: string | null; environmental_controls: Json | null; temporary_requirements: string | null; other_notes: string | null; client_requirements: string | null; required_permit_activity_keys: Json | null; form_details: Json | null; reviewed_by: string | null; reviewed_at: string | null; approval_level: string | null; final_approver_id: string | null; approved_by: string | null; approved_at: string | null; revision_reason: string | null; created_by: string; created_at: string; edited_at: string; edited_by: string | null; edited_in: string | null; edits: Json; deleted_at: string | null; deleted_by: string | null; deletion_reason: string | null }
    /**
     * previous_version_id links to this same table, so the history is walked one row at a time
     * until it is null: version 3 leads to the row it names, and so on back.
     */
    Relationships: [Link<'approved_by', 'users', false>, Link<'created_by', 'users', false>, Link<'deleted_by', 'users', false>, Link<'edited_by', 'users', false>, Link<'final_approver_id', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'previous_version_id', 'safety_method_statements', false>, Link<'project_id', 'safety_projects', false>, Link<'reviewed_by', 'users', false>, Link<'site_id', 'safety_sites', false>, Link<'task_id', 'safety_tasks', false>]
  }
  safety_ra_library_sources: {
    /**
     * entry_count is a number stored on the row, not a count worked out by this type, so it has to
     * be kept in step when entries change.
     */
    Row: { id: string; organization_id: string; title: string; project_name: string | null; file_name: string | null; visibility: string; entry_count: number; created_by: string; created_at: string; archived_at: string | null }
    Relationships: [Link<'created_by', 'users', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_reference_audit_log: {
    /**
     * The one id in these tables that is a number and not a string, so helpers that expect a
     * string id do not accept it. before_state and after_state may be null, for which the compiler
     * gives no warning because Json is any.
     */
    Row: { id: number; organization_id: string | null; reference_id: string; action: string; actor_user_id: string | null; before_state: Json | null; after_state: Json | null; created_at: string }
    Relationships: [Link<'actor_user_id', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'reference_id', 'safety_requirements', false>]
  }
  safety_reference_source_files: {
    /**
     * extraction_attempts and pages_read are required numbers and start from a value, while
     * extracted_text and extraction_error may be null. Progress can thus be read without null
     * checks, but the text cannot, whatever extraction_status says.
     */
    Row: { id: string; organization_id: string | null; reference_id: string; storage_path: string; source_url: string | null; file_type: string; file_size: number; checksum_sha256: string | null; uploaded_by: string | null; uploaded_at: string; extraction_status: string; extraction_started_at: string | null; extraction_started_by: string | null; extraction_attempts: number; pages_read: number; extracted_text: string | null; extraction_error: string | null; extracted_at: string | null }
    Relationships: [Link<'extraction_started_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'reference_id', 'safety_requirements', false>, Link<'uploaded_by', 'users', false>]
  }
  safety_requirements: {
    /**
     * Replacement is stored from both ends. If B replaces A, then B.supersedes_id is A and
     * A.superseded_by_id is B; the type does not connect the two columns, so code that changes one
     * must keep the other in agreement. activity_key has no link below and cannot be embedded.
     */
    Row: { id: string; organization_id: string | null; reference_type: string; title: string; title_ar: string | null; issuing_organization: string; issuing_organization_ar: string | null; country_code: string | null; activity_key: string | null; jurisdiction: string | null; version: string | null; effective_date: string | null; expiry_date: string | null; status: string; source_file_url: string | null; applicability: string | null; applicability_ar: string | null; binding_level: string | null; authority_precedence: number | null; created_by: string | null; reviewed_by: string | null; reviewed_at: string | null; approved_by: string | null; approved_at: string | null; rejection_reason: string | null; supersedes_id: string | null; superseded_by_id: string | null; supersession_reason: string | null; created_at: string; updated_at: string }
    Relationships: [Link<'approved_by', 'users', false>, Link<'country_code', 'safety_country_profiles', false>, Link<'created_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'reviewed_by', 'users', false>, Link<'superseded_by_id', 'safety_requirements', false>, Link<'supersedes_id', 'safety_requirements', false>]
  }
  safety_reviews: {
    Row: { id: string; task_id: string; kind: string; previous_status: string; new_status: string; comment: string | null; reviewer_id: string; created_at: string }
    Relationships: [Link<'reviewer_id', 'users', false>, Link<'task_id', 'safety_tasks', false>]
  }
  safety_risk_assessment_rows: {
    /**
     * Ratings come in separate sets: initial, final and suggested. A suggested_ value does not
     * stand in for a rating: a row can have suggested_initial_severity 4 and initial_severity
     * null, which is still unrated. Severity and likelihood are nullable on their own, so check
     * both before combining them.
     */
    Row: { id: string; organization_id: string; risk_assessment_id: string; sequence_no: number; step_id: string | null; step_sequence_no: number | null; work_step_ref: string | null; associated_task: string | null; activity_key: string | null; factor_key: string | null; hazard_id: string | null; factor_hazard_code: string | null; hazard_identification: string; hazard_title_ar: string | null; hazard_classification: string | null; hazard_description_ar: string | null; persons_exposed: string | null; hazard_impact: string | null; default_severity: number | null; initial_severity: number | null; initial_likelihood: number | null; initial_risk_level: string | null; control_type: string | null; control_measures: Json; final_severity: number | null; final_likelihood: number | null; final_risk_level: string | null; control_suggestions: Json; requirement_refs: Json; applicability: string; applicability_note: string | null; rating_basis: string | null; rating_note: string | null; ai_suggested: boolean; ai_not_in_library: boolean; ai_rationale: string | null; suggested_initial_severity: number | null; suggested_initial_likelihood: number | null; suggested_final_severity: number | null; suggested_final_likelihood: number | null; suggested_control_measures: Json | null }
    Relationships: [Link<'hazard_id', 'safety_hazards', false>, Link<'organization_id', 'organizations', false>, Link<'risk_assessment_id', 'safety_risk_assessments', false>]
  }
  safety_risk_assessments: {
    /**
     * method_statement_version is a number held beside method_statement_id, and the link covers
     * the id alone. Following it gives the statement as it is now, whose version need not equal
     * the stored number. project and work_area are text, so the linked project is reached through
     * the method statement.
     */
    Row: { id: string; organization_id: string; method_statement_id: string; method_statement_version: number; title: string; status: string; work_steps: Json | null; is_stale: boolean; contractor: string | null; work_area: string | null; project: string | null; assessment_date: string; generated_by: string; ai_provider: string | null; ai_model: string | null; approval_level: string | null; final_approver_id: string | null; approved_by: string | null; approved_at: string | null; created_by: string; created_at: string; edits: Json; deleted_at: string | null; deleted_by: string | null; deletion_reason: string | null }
    Relationships: [Link<'approved_by', 'users', false>, Link<'created_by', 'users', false>, Link<'deleted_by', 'users', false>, Link<'final_approver_id', 'users', false>, Link<'method_statement_id', 'safety_method_statements', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_sites: {
    Row: { id: string; organization_id: string; name: string; location: string | null; status: string; client_id: string | null; created_at: string }
    Relationships: [Link<'client_id', 'safety_clients', false>, Link<'organization_id', 'organizations', false>]
  }
  safety_task_activities: {
    /**
     * Despite the table's name, a row is one named field of a task: field_key with its
     * field_value, ordered by position. The task's activity itself is activity_key on
     * safety_tasks.
     */
    Row: { task_id: string; field_key: string; field_value: Json; position: number }
    Relationships: [Link<'task_id', 'safety_tasks', false>]
  }
  safety_task_controls: {
    /**
     * A row joins one task to one control, and applied says whether it is in use. The presence of
     * a row is not enough, so filter on applied; the same goes for applicable in
     * safety_task_hazards.
     */
    Row: { task_id: string; control_id: string; applied: boolean; position: number }
    Relationships: [Link<'control_id', 'safety_controls', false>, Link<'task_id', 'safety_tasks', false>]
  }
  safety_task_hazards: {
    Row: { task_id: string; hazard_id: string; applicable: boolean; position: number }
    Relationships: [Link<'hazard_id', 'safety_hazards', false>, Link<'task_id', 'safety_tasks', false>]
  }
  safety_task_requirements: {
    /**
     * decided_by and decided_at may be null, so a row can exist before anyone has decided on it.
     * similarity_score can be null as well, which should not be ranked as a score of 0.
     */
    Row: { id: string; task_id: string; requirement_id: string; status: string; ai_rationale: string; similarity_score: number | null; decided_by: string | null; decided_at: string | null; created_at: string }
    Relationships: [Link<'decided_by', 'users', false>, Link<'requirement_id', 'safety_requirements', false>, Link<'task_id', 'safety_tasks', false>]
  }
  safety_tasks: {
    /**
     * activity_key and country_code are required, project_id and site_id are not, so grouping
     * tasks by project needs a place for those with none. A set deleted_at does not change the
     * shape, and the rows of other tables still point at the task.
     */
    Row: { id: string; organization_id: string; activity_key: string; title: string; description: string | null; status: string; country_code: string; project_id: string | null; site_id: string | null; created_by: string; capture_id: string | null; created_at: string; updated_at: string; deleted_at: string | null }
    Relationships: [Link<'activity_key', 'safety_activities', false>, Link<'created_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'project_id', 'safety_projects', false>, Link<'site_id', 'safety_sites', false>]
  }
  safety_toolbox_attendance: {
    /**
     * attendee_name is required even when worker_id is null, so a list can always show a name
     * without joining to the worker. Counting distinct people by worker_id alone would leave out
     * those without one.
     */
    Row: { id: string; organization_id: string; talk_id: string; worker_id: string | null; attendee_name: string; employer_name: string | null; method: string; signature_evidence_id: string | null; recorded_by: string | null; recorded_at: string }
    Relationships: [Link<'organization_id', 'organizations', false>, Link<'recorded_by', 'users', false>, Link<'signature_evidence_id', 'safety_evidence', false>, Link<'talk_id', 'safety_toolbox_talks', false>, Link<'worker_id', 'safety_workers', false>]
  }
  safety_toolbox_talks: {
    /**
     * activity_keys is an array, which a foreign key cannot cover, so there is no link to
     * safety_activities. Names are looked up by key in a second query, and a key with no match has
     * to be tolerated.
     */
    Row: { id: string; organization_id: string; project_id: string | null; topic: string; notes: string | null; activity_keys: readonly string[]; conducted_at: string; conducted_by: string; status: string; closed_by: string | null; closed_at: string | null; created_by: string | null; created_at: string; deleted_at: string | null }
    Relationships: [Link<'closed_by', 'users', false>, Link<'conducted_by', 'users', false>, Link<'organization_id', 'organizations', false>, Link<'project_id', 'safety_projects', false>]
  }
  users: {
    /**
     * Columns such as created_by and reviewer_id refer to id, not to auth_user_id. Comparing them
     * with the id from the auth session would match nothing; find the users row by auth_user_id
     * first and then use its id. auth_user_id may be null, so a person can be listed without a
     * sign-in.
     */
    Row: { id: string; organization_id: string; auth_user_id: string | null; email: string; full_name: string; status: string; is_owner: boolean; role_id: string; job_function: string | null; contractor_id: string | null; avatar_url: string | null; created_at: string; person_number: string }
    Relationships: [Link<'contractor_id', 'contractors', false>, Link<'job_function', 'job_functions', false>, Link<'organization_id', 'organizations', false>, Link<'role_id', 'roles', false>]
  }
}
