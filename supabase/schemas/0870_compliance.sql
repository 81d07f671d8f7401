-- What an organisation does for the security of its information: whether NIS2 applies to it, which rules it keeps and how,
-- and its security incidents, vulnerabilities, suppliers and exceptions.

-- Each record of the registers below, so that all of them have files and a history.
create table compliance_records (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  kind text not null constraint "INVALID RECORD TYPE" check (
    kind in ('ASSESSMENT', 'CONTROL', 'INCIDENT', 'VULNERABILITY', 'SUPPLIER', 'EXCEPTION')
  ),
  title text not null,
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on compliance_records (organization_id, kind);
create index on compliance_records (created_by);
create unique index on compliance_records (organization_id) where kind = 'ASSESSMENT';
alter table compliance_records enable row level security;

insert into private.record_kinds (key, records, readers, writers) values (
  'COMPLIANCE', 'compliance_records', '{admin}', '{admin}'
);

create function private.keep_compliance_evidence() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  raise exception 'COMPLIANCE EVIDENCE CANNOT BE REMOVED';
end
$$;
create trigger keep_compliance_evidence before delete on safety_evidence
  for each row when (old.entity_type = 'COMPLIANCE') execute function private.keep_compliance_evidence();

create table compliance_assessments (
  id uuid primary key references compliance_records,
  organization_id uuid not null references organizations,
  status text not null default 'NOT_ASSESSED' constraint "INVALID STATUS" check (
    status in ('NOT_ASSESSED', 'ASSESSED', 'APPLICABLE', 'NOT_APPLICABLE', 'LEGAL_REVIEW_REQUIRED')
  ),
  reviewer_name text,
  decision_note text,
  -- The organisation's own periods, from the detection of an incident: nothing is assumed.
  early_warning_hours int,
  notification_hours int,
  final_report_days int,
  details jsonb not null default '{}',
  decided_by uuid references users,
  decided_at timestamptz,
  constraint "A VALUE IS OUT OF RANGE" check (
    early_warning_hours between 1 and 8760 and notification_hours between 1 and 8760
    and final_report_days between 1 and 3650
  )
);

create table compliance_exceptions (
  id uuid primary key references compliance_records,
  organization_id uuid not null references organizations,
  requirement text not null constraint "THE FIELD REQUIREMENT IS REQUIRED" check (requirement <> ''),
  reason text not null constraint "THE FIELD REASON IS REQUIRED" check (reason <> ''),
  scope text,
  risk text,
  compensating_control text,
  owner_user_id uuid references users,
  expires_on date constraint "AN EXCEPTION NEEDS AN EXPIRY DATE" check (expires_on is not null),
  review_date date,
  status text not null default 'PROPOSED' check (status in ('PROPOSED', 'APPROVED', 'REJECTED', 'CLOSED')),
  decision_note text,
  decided_by uuid references users,
  decided_at timestamptz,
  edits jsonb not null default '{}'
);

create table compliance_controls (
  id uuid primary key references compliance_records,
  organization_id uuid not null references organizations,
  regulation text not null constraint "THE FIELD REGULATION IS REQUIRED" check (regulation <> ''),
  requirement_ref text,
  jurisdiction text,
  requirement_summary text not null constraint "THE FIELD REQUIREMENT SUMMARY IS REQUIRED" check (requirement_summary <> ''),
  norva_control text,
  owner_user_id uuid references users,
  system_component text,
  evidence_type text,
  test_description text,
  frequency text,
  status text not null default 'NOT_ASSESSED' constraint "INVALID STATUS" check (status in (
    'NOT_ASSESSED', 'APPLICABLE', 'IMPLEMENTED', 'TESTED', 'EVIDENCE_VERIFIED', 'LEGAL_REVIEW_REQUIRED',
    'EXCEPTION_APPROVED', 'NOT_APPLICABLE'
  )),
  policy_version text,
  effective_date date,
  legal_review boolean not null default true,
  exception_id uuid references compliance_exceptions,
  remediation text,
  verified_by uuid references users,
  verified_at timestamptz
);

-- The stages of an incident, in their order.
create function private.incident_stage(p_stage text) returns int
language sql immutable as $$
  select coalesce(array_position('{
    DETECTED, CLASSIFIED, ASSESSED, CONTAINED, ESCALATED, REGULATORY_DECISION, EARLY_WARNING_SENT, NOTIFIED,
    PROGRESS_REPORTED, FINAL_REPORTED, CLOSED
  }'::text[], p_stage), 0)
$$;

create table security_incidents (
  id uuid primary key references compliance_records,
  organization_id uuid not null references organizations,
  title text not null constraint "THE FIELD TITLE IS REQUIRED" check (title <> ''),
  detected_at timestamptz constraint "THE FIELD DETECTED AT IS REQUIRED" check (detected_at is not null),
  severity text not null default 'LOW' constraint "INVALID SEVERITY" check (
    severity in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')
  ),
  stage text not null default 'DETECTED' constraint "INVALID STATUS" check (private.incident_stage(stage) > 0),
  description text,
  affected_systems text,
  personal_data_involved boolean not null default false,
  significant boolean not null default false,
  reportability text not null default 'UNDECIDED',
  authority text,
  containment text,
  lessons_learned text,
  early_warning_sent_at timestamptz,
  notification_sent_at timestamptz,
  final_report_sent_at timestamptz,
  -- For those that involve personal data.
  notification_decision text not null default 'PENDING',
  decision_basis text,
  affected_subjects int constraint "A VALUE IS OUT OF RANGE" check (affected_subjects >= 0),
  notified_at timestamptz,
  communication_evidence text,
  assessment text,
  constraint "INVALID DECISION" check (
    reportability in ('UNDECIDED', 'REPORTABLE', 'NOT_REPORTABLE', 'LEGAL_REVIEW_REQUIRED')
    and notification_decision in ('PENDING', 'NOTIFY', 'NOT_REQUIRED')
  )
);

create table security_vulnerabilities (
  id uuid primary key references compliance_records,
  organization_id uuid not null references organizations,
  asset text not null constraint "THE FIELD ASSET IS REQUIRED" check (asset <> ''),
  title text not null constraint "THE FIELD TITLE IS REQUIRED" check (title <> ''),
  identifier text,
  severity text not null default 'LOW' constraint "INVALID SEVERITY" check (
    severity in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')
  ),
  status text not null default 'IDENTIFIED' constraint "INVALID STATUS" check (status in (
    'IDENTIFIED', 'TRIAGED', 'CLASSIFIED', 'ASSIGNED', 'REMEDIATING', 'MITIGATED', 'VERIFIED', 'CLOSED'
  )),
  owner_user_id uuid references users,
  deadline date,
  exposure text,
  remediation text,
  compensating_control text,
  exception_id uuid references compliance_exceptions,
  verification_note text
);

create table security_suppliers (
  id uuid primary key references compliance_records,
  organization_id uuid not null references organizations,
  name text not null constraint "THE FIELD SUPPLIER IS REQUIRED" check (name <> ''),
  service text,
  criticality text not null default 'LOW' constraint "INVALID SEVERITY" check (
    criticality in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')
  ),
  status text not null default 'ACTIVE' constraint "INVALID STATUS" check (status in ('ACTIVE', 'EXITED')),
  review_date date,
  incident_notification_duty boolean not null default false,
  audit_rights boolean not null default false,
  details jsonb not null default '{}'
);

do $$
declare
  v_register text;
begin
  foreach v_register in array array[
    'compliance_assessments', 'compliance_exceptions', 'compliance_controls', 'security_incidents',
    'security_vulnerabilities', 'security_suppliers'
  ] loop
    execute format('create index on %I (organization_id); alter table %1$I enable row level security', v_register);
  end loop;
end
$$;
create index on compliance_assessments (decided_by);
create index on compliance_exceptions (owner_user_id);
create index on compliance_exceptions (decided_by);
create index on compliance_controls (owner_user_id);
create index on compliance_controls (exception_id);
create index on compliance_controls (verified_by);
create index on security_vulnerabilities (owner_user_id);
create index on security_vulnerabilities (exception_id);

create function private.compliance_member() returns private.member
language sql stable security definer set search_path = public, pg_temp as $$
  select private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY DO THIS')
$$;

-- An approved exception counts until its last day, or the day on which it has to be looked at again.
create function private.exception_status(p_exception compliance_exceptions) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case
    when p_exception.status = 'APPROVED'
      and least(p_exception.expires_on, p_exception.review_date) < private.today(p_exception.organization_id)
      then 'REQUIRES_REVIEW'
    else p_exception.status
  end
$$;

-- How often files were added to a record.
create function private.compliance_evidence(p_id uuid) returns int
language sql stable security definer set search_path = public, pg_temp as $$
  select count(*)::int from safety_evidence where entity_type = 'COMPLIANCE' and entity_id = p_id
$$;

create function list_norva_site_safety_compliance() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.compliance_member();
  v_today date := private.today(me.organization_id);
  v_periods compliance_assessments;
begin
  select * into v_periods from compliance_assessments where organization_id = me.organization_id;
  return json_build_object(
    'assessment', (
      select json_build_object(
        'id', one.id, 'status', one.status, 'reviewerName', reviewer_name, 'decisionNote', decision_note,
        'earlyWarningHours', early_warning_hours, 'notificationHours', notification_hours,
        'finalReportDays', final_report_days, 'details', details, 'decidedAt', decided_at, 'decidedByName', decider.name,
        'evidence', private.compliance_evidence(one.id)
      )
      from compliance_assessments one left join private.people decider on decider.id = decided_by
      where one.organization_id = me.organization_id
    ),
    'controls', (
      select coalesce(json_agg(json_build_object(
        'id', control.id, 'regulation', regulation, 'requirementRef', requirement_ref, 'jurisdiction', jurisdiction,
        'requirementSummary', requirement_summary, 'norvaControl', norva_control, 'ownerUserId', owner_user_id,
        'controlOwnerName', owner.name, 'systemComponent', system_component, 'evidenceType', evidence_type,
        'testDescription', test_description, 'frequency', frequency, 'status', control.status,
        'policyVersion', policy_version, 'effectiveDate', effective_date, 'legalReview', legal_review,
        'exceptionId', exception_id, 'remediation', remediation, 'verifiedByName', verifier.name,
        'verifiedAt', verified_at, 'evidence', private.compliance_evidence(control.id)
      ) order by regulation, requirement_ref, requirement_summary), '[]')
      from compliance_controls control
      left join private.people owner on owner.id = owner_user_id
      left join private.people verifier on verifier.id = verified_by
      where control.organization_id = me.organization_id
    ),
    'incidents', (
      select coalesce(json_agg(json_build_object(
        'id', incident.id, 'title', title, 'detectedAt', detected_at, 'severity', severity, 'stage', stage,
        'description', description, 'affectedSystems', affected_systems, 'personalDataInvolved', personal_data_involved,
        'significant', significant, 'reportability', reportability, 'authority', authority, 'containment', containment,
        'lessonsLearned', lessons_learned, 'evidence', private.compliance_evidence(incident.id),
        'earlyWarningDueAt', reportable_from + v_periods.early_warning_hours * interval '1 hour',
        'earlyWarningSentAt', early_warning_sent_at,
        'notificationDueAt', reportable_from + v_periods.notification_hours * interval '1 hour',
        'notificationSentAt', notification_sent_at,
        'finalReportDueAt', reportable_from + v_periods.final_report_days * interval '1 day',
        'finalReportSentAt', final_report_sent_at
      ) order by stage = 'CLOSED', detected_at desc), '[]')
      from security_incidents incident
      cross join lateral (select case when reportability = 'REPORTABLE' then detected_at end as reportable_from) decided
      where organization_id = me.organization_id
    ),
    'vulnerabilities', (
      select coalesce(json_agg(json_build_object(
        'id', weakness.id, 'asset', asset, 'title', title, 'identifier', identifier, 'severity', severity,
        'status', weakness.status, 'ownerUserId', owner_user_id, 'ownerName', owner.name, 'deadline', deadline,
        'exposure', exposure, 'remediation', remediation, 'compensatingControl', compensating_control,
        'exceptionId', exception_id, 'verificationNote', verification_note,
        'overdue', coalesce(deadline < v_today and weakness.status <> 'CLOSED', false),
        'evidence', private.compliance_evidence(weakness.id)
      ) order by weakness.status = 'CLOSED', deadline, title), '[]')
      from security_vulnerabilities weakness left join private.people owner on owner.id = owner_user_id
      where weakness.organization_id = me.organization_id
    ),
    'suppliers', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'name', name, 'service', service, 'criticality', criticality, 'status', status,
        'reviewDate', review_date, 'incidentNotificationDuty', incident_notification_duty, 'auditRights', audit_rights,
        'details', details, 'reviewDue', coalesce(review_date < v_today and status = 'ACTIVE', false),
        'evidence', private.compliance_evidence(id)
      ) order by status, name), '[]')
      from security_suppliers where organization_id = me.organization_id
    ),
    'exceptions', (
      select coalesce(json_agg(json_build_object(
        'id', exception.id, 'requirement', requirement, 'reason', reason, 'scope', scope, 'risk', risk,
        'compensatingControl', compensating_control, 'ownerUserId', owner_user_id, 'ownerName', owner.name,
        'expiresOn', expires_on, 'reviewDate', review_date, 'status', private.exception_status(exception),
        'decidedByName', decider.name, 'decidedAt', decided_at, 'evidence', private.compliance_evidence(exception.id),
        'seen', edits
      ) order by exception.status in ('REJECTED', 'CLOSED'), expires_on, requirement), '[]')
      from compliance_exceptions exception
      left join private.people owner on owner.id = owner_user_id
      left join private.people decider on decider.id = decided_by
      where exception.organization_id = me.organization_id
    )
  );
end
$$;

-- What each register's record has to have before it may say what its status says. `p_before` is none for a new one.
create function private.check_assessment(p_after compliance_assessments, p_before compliance_assessments) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_after.status not in ('APPLICABLE', 'NOT_APPLICABLE') then
    return;
  elsif p_after.reviewer_name is null or p_after.decision_note is null then
    raise exception 'NAME THE LEGAL REVIEWER AND GIVE THE REASON';
  elsif private.compliance_evidence(p_after.id) = 0 then
    raise exception 'ATTACH THE LEGAL ASSESSMENT BEFORE RECORDING THIS DECISION';
  end if;
end
$$;

create function private.check_control(p_after compliance_controls, p_before compliance_controls) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_after.status = 'EVIDENCE_VERIFIED' and private.compliance_evidence(p_after.id) = 0 then
    raise exception 'ATTACH THE EVIDENCE BEFORE MARKING IT VERIFIED';
  elsif p_after.status = 'EXCEPTION_APPROVED' and not exists (
    select from compliance_exceptions exception
    where id = p_after.exception_id and private.exception_status(exception) = 'APPROVED'
  ) then
    raise exception 'LINK AN APPROVED, UNEXPIRED EXCEPTION';
  end if;
end
$$;

create function private.check_incident(p_after security_incidents, p_before security_incidents) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_before.stage = 'CLOSED' then
    raise exception 'THIS INCIDENT IS CLOSED';
  elsif private.incident_stage(p_after.stage) < private.incident_stage(p_before.stage) then
    raise exception 'THE STAGES OF AN INCIDENT GO FORWARD ONLY';
  elsif p_after.stage in ('EARLY_WARNING_SENT', 'NOTIFIED', 'PROGRESS_REPORTED', 'FINAL_REPORTED')
    and p_after.reportability <> 'REPORTABLE' then
    raise exception 'RECORD THE REGULATORY DECISION (REPORTABLE) FIRST';
  elsif p_after.stage = 'CLOSED' and p_after.lessons_learned is null then
    raise exception 'RECORD THE LESSONS LEARNED BEFORE CLOSING';
  elsif p_after.stage = 'CLOSED' and p_after.reportability = 'REPORTABLE' and p_after.final_report_sent_at is null then
    raise exception 'SEND THE FINAL REPORT BEFORE CLOSING A REPORTABLE INCIDENT';
  end if;
end
$$;

create function private.check_vulnerability(p_after security_vulnerabilities, p_before security_vulnerabilities)
returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_before.status = 'CLOSED' then
    raise exception 'THIS VULNERABILITY IS CLOSED';
  elsif p_after.status = 'VERIFIED' and p_after.verification_note is null then
    raise exception 'RECORD HOW THE FIX WAS VERIFIED';
  elsif p_after.status = 'CLOSED' and p_before.status is distinct from 'VERIFIED'
    -- Nor one that is called less grave in the same moment.
    and '{HIGH, CRITICAL}'::text[] && array[p_after.severity, p_before.severity] then
    raise exception 'VERIFY THE FIX BEFORE CLOSING A HIGH OR CRITICAL VULNERABILITY';
  end if;
end
$$;

create function save_norva_site_safety_compliance_record(p_kind text, p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.compliance_member();
  v_register text;
  v_columns text[];
  v_title text;
  v_record compliance_records;
  v_fields jsonb := p_fields;
  v_person text := private.typed(p_fields ->> 'ownerUserId');
  v_before jsonb;
  v_sent uuid;
begin
  select register, columns, title into v_register, v_columns, v_title from (values
    ('ASSESSMENT', 'compliance_assessments', 'status', '{
      status, reviewer_name, decision_note, early_warning_hours, notification_hours, final_report_days, details
    }'::text[]),
    ('CONTROL', 'compliance_controls', 'requirementSummary', '{
      regulation, requirement_ref, jurisdiction, requirement_summary, norva_control, owner_user_id, system_component,
      evidence_type, test_description, frequency, status, policy_version, effective_date, legal_review, exception_id,
      remediation
    }'),
    ('INCIDENT', 'security_incidents', 'title', '{
      title, detected_at, severity, stage, description, affected_systems, personal_data_involved, significant,
      reportability, authority, containment, lessons_learned
    }'),
    ('VULNERABILITY', 'security_vulnerabilities', 'title', '{
      asset, title, identifier, severity, status, owner_user_id, deadline, exposure, remediation, compensating_control,
      exception_id, verification_note
    }'),
    ('SUPPLIER', 'security_suppliers', 'name', '{
      name, service, criticality, status, review_date, incident_notification_duty, audit_rights, details
    }'),
    ('EXCEPTION', 'compliance_exceptions', 'requirement', '{
      requirement, reason, scope, risk, compensating_control, owner_user_id, expires_on, review_date
    }')
  ) known (kind, register, title, columns) where kind = p_kind;
  if v_register is null then
    raise exception 'INVALID RECORD TYPE';
  elsif v_person is not null then
    perform private.colleague(me, v_person::uuid);
  end if;
  v_sent := private.sent_before(v_register::regclass, p_fields ->> 'clientCaptureId');
  if v_sent is not null then
    return json_build_object('id', v_sent);
  elsif private.typed(p_fields ->> 'exceptionId') is not null and not exists (
    select from compliance_exceptions where id::text = p_fields ->> 'exceptionId' and organization_id = me.organization_id
  ) then
    raise exception 'EXCEPTION NOT FOUND IN THIS ORGANIZATION';
  end if;
  select * into v_record from compliance_records
  where organization_id = me.organization_id and kind = p_kind and (id = p_id or p_kind = 'ASSESSMENT') for update;
  if v_record.id is null and p_id is not null then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  elsif v_record.id is null then
    insert into compliance_records (organization_id, kind, title)
    values (me.organization_id, p_kind, coalesce(private.typed(left(p_fields ->> v_title, 200)), p_kind))
    returning * into v_record;
    v_fields := v_fields || jsonb_build_object('id', v_record.id);
    perform private.save_row(me, v_register::regclass, null, v_fields, v_columns || 'id'::text);
  else
    execute format('select to_jsonb(record) from %I record where id = $1', v_register) into v_before using v_record.id;
    if v_before ->> 'status' <> 'PROPOSED' and p_kind = 'EXCEPTION' then
      raise exception 'A DECIDED EXCEPTION CANNOT BE EDITED; RAISE A NEW ONE';
    end if;
    perform private.save_row(me, v_register::regclass, v_record.id, v_fields, v_columns);
    update compliance_records set title = coalesce(private.typed(left(p_fields ->> v_title, 200)), title)
    where id = v_record.id;
  end if;
  if p_kind = 'EXCEPTION' then
    update compliance_exceptions set edits = private.with_edit(edits) where id = v_record.id;
  end if;
  perform private.settle_compliance_record(me, p_kind, v_record.id, v_before);
  return json_build_object('id', v_record.id);
end
$$;

-- Refuses what a record's new status claims in vain, and notes who decided, verified or reported, and when.
create function private.settle_compliance_record(me private.member, p_kind text, p_id uuid, p_before jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  case p_kind
    when 'ASSESSMENT' then
      perform private.check_assessment(one, jsonb_populate_record(null::compliance_assessments, p_before))
      from compliance_assessments one where id = p_id;
      update compliance_assessments set decided_by = me.id, decided_at = now()
      where id = p_id and status in ('APPLICABLE', 'NOT_APPLICABLE') and status is distinct from p_before ->> 'status';
      update compliance_assessments set decided_by = null, decided_at = null
      where id = p_id and status not in ('APPLICABLE', 'NOT_APPLICABLE');
    when 'CONTROL' then
      perform private.check_control(one, jsonb_populate_record(null::compliance_controls, p_before))
      from compliance_controls one where id = p_id;
      update compliance_controls set verified_by = me.id, verified_at = now()
      where id = p_id and status = 'EVIDENCE_VERIFIED' and status is distinct from p_before ->> 'status';
      update compliance_controls set verified_by = null, verified_at = null
      where id = p_id and status <> 'EVIDENCE_VERIFIED';
    when 'INCIDENT' then
      perform private.check_incident(one, jsonb_populate_record(null::security_incidents, p_before))
      from security_incidents one where id = p_id;
      update security_incidents set
        -- Whoever sends a notification at once has warned by it.
        early_warning_sent_at = coalesce(early_warning_sent_at, case
          when stage in ('EARLY_WARNING_SENT', 'NOTIFIED', 'PROGRESS_REPORTED', 'FINAL_REPORTED') then now()
        end),
        notification_sent_at = coalesce(notification_sent_at, case
          when stage in ('NOTIFIED', 'PROGRESS_REPORTED', 'FINAL_REPORTED') then now()
        end),
        final_report_sent_at = coalesce(final_report_sent_at, case stage when 'FINAL_REPORTED' then now() end)
      where id = p_id;
      perform private.notify(person, 'SECURITY_INCIDENT', title, jsonb_build_object('subject', title), 'security_incidents', p_id)
      from security_incidents, unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person
      where id = p_id and p_before is null and person <> me.id;
    when 'VULNERABILITY' then
      perform private.check_vulnerability(one, jsonb_populate_record(null::security_vulnerabilities, p_before))
      from security_vulnerabilities one where id = p_id;
    else null;
  end case;
end
$$;

create function decide_norva_site_safety_compliance_exception(
  p_id uuid, p_decision text, p_note text, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY DECIDE AN EXCEPTION');
  v_exception compliance_exceptions;
begin
  select * into v_exception from compliance_exceptions
  where id = p_id and organization_id = me.organization_id for update;
  if v_exception.id is null then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  elsif (p_decision in ('APPROVE', 'REJECT', 'CLOSE')) is not true then
    raise exception 'INVALID DECISION';
  elsif private.typed(p_note) is null then
    raise exception 'A NOTE IS REQUIRED';
  elsif p_decision = 'CLOSE' and v_exception.status <> 'APPROVED' then
    raise exception 'ONLY AN APPROVED EXCEPTION CAN BE CLOSED';
  elsif p_decision <> 'CLOSE' and v_exception.status <> 'PROPOSED' then
    raise exception 'THIS EXCEPTION HAS ALREADY BEEN DECIDED';
  elsif p_decision = 'APPROVE' and (
    v_exception.owner_user_id is null or v_exception.compensating_control is null
    or v_exception.expires_on <= private.today(me.organization_id)
  ) then
    raise exception 'AN EXCEPTION NEEDS AN OWNER, A COMPENSATING CONTROL AND A FUTURE EXPIRY TO BE APPROVED';
  end if;
  perform private.refuse_unseen(v_exception.edits, p_seen);
  update compliance_exceptions set
    status = case p_decision when 'APPROVE' then 'APPROVED' when 'REJECT' then 'REJECTED' else 'CLOSED' end,
    decision_note = private.typed(p_note), decided_by = me.id, decided_at = now()
  where id = p_id;
  perform private.log_event('COMPLIANCE', p_id, p_decision, p_note => p_note);
  return json_build_object('success', true);
end
$$;

-- Adds what NIS2 asks for to the register, as controls to be assessed; pressed again, only what is missing.
create function seed_norva_site_safety_nis2_register() returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.compliance_member();
  v_area record;
begin
  for v_area in
    select * from (values
      ('Art. 20', 'Management approves the security measures, oversees them and is trained for it',
        'تعتمد الإدارة تدابير الأمن وتشرف عليها وتتدرب عليها'),
      ('Art. 21(2)(a)', 'Policies on risk analysis and information system security',
        'سياسات تحليل المخاطر وأمن نظم المعلومات'),
      ('Art. 21(2)(b)', 'Incident handling',
        'التعامل مع الحوادث'),
      ('Art. 21(2)(c)', 'Business continuity: backups, disaster recovery and crisis management',
        'استمرارية العمل: النسخ الاحتياطي والتعافي من الكوارث وإدارة الأزمات'),
      ('Art. 21(2)(d)', 'Supply chain security, including direct suppliers and service providers',
        'أمن سلسلة التوريد، ومنها المورّدون المباشرون ومقدمو الخدمة'),
      ('Art. 21(2)(e)', 'Security in acquisition, development and maintenance, with vulnerability handling and disclosure',
        'الأمن عند الشراء والتطوير والصيانة، ومعه معالجة الثغرات والإفصاح عنها'),
      ('Art. 21(2)(f)', 'Procedures that assess whether the measures are effective',
        'إجراءات تقيس فاعلية التدابير'),
      ('Art. 21(2)(g)', 'Basic cyber hygiene and cybersecurity training',
        'أساسيات النظافة السيبرانية والتدريب على الأمن السيبراني'),
      ('Art. 21(2)(h)', 'Policies on cryptography and, where appropriate, encryption',
        'سياسات التعمية والتشفير عند الحاجة'),
      ('Art. 21(2)(i)', 'Human resources security, access control and asset management',
        'أمن الموارد البشرية والتحكم في الوصول وإدارة الأصول'),
      ('Art. 21(2)(j)', 'Multi-factor authentication and secured communication, also in emergencies',
        'المصادقة متعددة العوامل والاتصال المؤمَّن، وفي الطوارئ أيضًا'),
      ('Art. 23(4)(a)', 'Early warning of a significant incident to the authority or CSIRT',
        'إنذار مبكر بالحادث الجسيم إلى الجهة المختصة أو فريق الاستجابة'),
      ('Art. 23(4)(b)', 'Incident notification with a first assessment of severity and impact',
        'إخطار بالحادث مع تقييم أول لشدته وأثره'),
      ('Art. 23(4)(d)', 'Final report with root cause, measures and cross-border impact',
        'تقرير نهائي بالسبب الجذري والتدابير والأثر عبر الحدود'),
      ('Art. 27', 'Registration of the entity with the competent authority',
        'تسجيل الكيان لدى الجهة المختصة')
    ) area (reference, summary, summary_ar)
    where not exists (
      select from compliance_controls
      where organization_id = me.organization_id and regulation = 'NIS2' and requirement_ref = reference
    )
  loop
    perform save_norva_site_safety_compliance_record('CONTROL', null, jsonb_build_object(
      'regulation', 'NIS2', 'jurisdiction', 'EU', 'requirementRef', v_area.reference, 'requirementSummary', v_area.summary
    ));
    -- As the register shows a control.
    insert into learned_translations (organization_id, target, source_hash, translation) values (
      me.organization_id, 'ar', sha256(convert_to('NIS2 · ' || v_area.summary, 'UTF8')), 'NIS2 · ' || v_area.summary_ar
    )
    on conflict do nothing;
  end loop;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_compliance, save_norva_site_safety_compliance_record,
  decide_norva_site_safety_compliance_exception, seed_norva_site_safety_nis2_register
to authenticated;
