-- What an organisation keeps about people: by which rules, for how long, and what people may ask for.

create table organization_privacy_settings (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null unique references organizations,
  -- Nothing is assumed: what the organisation has not decided is none.
  evidence_retention_days int check (evidence_retention_days > 0),
  data_residency_region text not null default '',
  worker_notice_acknowledged boolean not null default false,
  dpo_user_id uuid references users,
  dpo_name text,
  dpo_contact text,
  dpo_scope text,
  dpo_effective_from date,
  dpo_effective_to date constraint "THE END DATE IS BEFORE THE START DATE" check (dpo_effective_to >= dpo_effective_from),
  breach_notification_hours int,
  breach_notification_basis text,
  dsr_response_days int,
  cross_tenant_learning boolean not null default false,
  constraint "A VALUE IS OUT OF RANGE" check (
    breach_notification_hours between 1 and 8760 and dsr_response_days between 1 and 3650
  )
);
create index on organization_privacy_settings (dpo_user_id);
alter table organization_privacy_settings enable row level security;
create policy "members read their privacy settings" on organization_privacy_settings for select to authenticated
  using (organization_id = (select private.my_organization()));
grant select on organization_privacy_settings to authenticated;

create function private.begin_privacy() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  insert into organization_privacy_settings (organization_id) values (new.id);
  return new;
end
$$;
create trigger begin_privacy after insert on organizations for each row execute function private.begin_privacy();

-- Whoever decides what people ask for: the owner, and whom the organisation named its data protection officer.
create function private.is_privacy_officer(me private.member) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return me.role = 'owner' or exists (
    select from organization_privacy_settings
    where organization_id = me.organization_id and dpo_user_id = me.id
      and private.today(organization_id) between coalesce(dpo_effective_from, '-infinity') and coalesce(dpo_effective_to, 'infinity')
  );
end
$$;

create function private.sees_all_requests() returns boolean
language sql stable security definer set search_path = public, pg_temp as $$
  select me.role = 'admin' or private.is_privacy_officer(me) from private.find_member() me
$$;
grant execute on function private.sees_all_requests to authenticated;

create table data_subject_requests (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  subject_description text not null constraint "SUBJECT DESCRIPTION IS REQUIRED" check (subject_description <> ''),
  request_type text not null constraint "INVALID REQUEST TYPE" check (
    request_type in ('ACCESS', 'DELETION', 'CORRECTION', 'OBJECTION')
  ),
  status text not null default 'OPEN' check (status in ('OPEN', 'IN_PROGRESS', 'COMPLETED')),
  notes text,
  worker_id uuid references safety_workers,
  decision text check (decision in ('FULFILLED', 'PARTIAL', 'REFUSED')),
  decision_basis text,
  decided_by uuid references users,
  decided_at timestamptz,
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on data_subject_requests (organization_id, created_at desc);
create index on data_subject_requests (worker_id);
create index on data_subject_requests (decided_by);
create index on data_subject_requests (created_by);
alter table data_subject_requests enable row level security;
create policy "people read their own requests, and those who answer them all" on data_subject_requests
  for select to authenticated using (
    organization_id = (select private.my_organization())
    and (created_by = (select id from private.find_member()) or (select private.sees_all_requests()))
  );
grant select on data_subject_requests to authenticated;

create table privacy_processing_activities (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  name_ar text not null,
  name_en text not null,
  purpose_ar text not null,
  purpose_en text,
  data_categories text[],
  data_subjects text,
  lawful_basis text not null,
  recipients text,
  cross_border boolean not null default false,
  destination text,
  transfer_basis text,
  retention text not null,
  rights_mechanism text,
  complaint_route text,
  active boolean not null default true,
  created_at timestamptz not null default now(),
  constraint "NAME THE ACTIVITY IN BOTH LANGUAGES" check (name_ar <> '' and name_en <> ''),
  constraint "PURPOSE, LAWFUL BASIS AND RETENTION ARE REQUIRED" check (
    purpose_ar <> '' and lawful_basis <> '' and retention <> ''
  ),
  constraint transfer_has_basis check (not cross_border or num_nulls(destination, transfer_basis) = 0)
);
comment on constraint transfer_has_basis on privacy_processing_activities is
  'A CROSS-BORDER ACTIVITY NEEDS ITS DESTINATION AND TRANSFER BASIS';
create index on privacy_processing_activities (organization_id);
alter table privacy_processing_activities enable row level security;

create table privacy_legal_holds (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  subject_type text not null check (subject_type in ('WORKER', 'INCIDENT', 'PERMIT', 'CONTRACTOR')),
  subject_id uuid not null,
  reason text not null,
  placed_by uuid not null references users,
  placed_at timestamptz not null default now(),
  release_note text,
  released_by uuid references users,
  released_at timestamptz
);
create unique index on privacy_legal_holds (subject_id, subject_type) where released_at is null;
create index on privacy_legal_holds (organization_id);
create index on privacy_legal_holds (placed_by);
create index on privacy_legal_holds (released_by);
alter table privacy_legal_holds enable row level security;

-- A worker's hold is one on his examinations, too.
create function private.is_held(p_type text, p_id uuid) returns boolean
language sql stable security definer set search_path = public, pg_temp as $$
  select exists (
    select from privacy_legal_holds where released_at is null and (
      subject_type = p_type and subject_id = p_id
      or p_type = 'MEDICAL_EXAM' and subject_type = 'WORKER'
        and subject_id = (select worker_id from safety_medical_exams where id = p_id)
    )
  )
$$;

-- What each column may tell about a person. Every new column needs its row, or the privacy gate names it.
create table privacy_column_register (
  table_name text,
  column_name text,
  class text not null check (class in ('NONE', 'PERSONAL', 'SENSITIVE')),
  -- From the first engineering review, and not confirmed since.
  is_seeded boolean not null default true,
  primary key (table_name, column_name)
);
alter table privacy_column_register enable row level security;

create function submit_norva_site_safety_data_subject_request(
  p_subject_description text, p_request_type text, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_id uuid := private.sent_before('data_subject_requests', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'requestId', v_id);
  end if;
  v_id := private.save_row(me, 'data_subject_requests', null, jsonb_build_object(
    'subjectDescription', p_subject_description, 'requestType', p_request_type, 'clientCaptureId', p_capture_id
  ), '{subject_description, request_type}');
  perform private.notify(
    person, 'DATA_SUBJECT_REQUEST', private.typed(p_subject_description),
    jsonb_build_object('subject', private.typed(p_subject_description)), 'data_subject_requests', v_id
  )
  from (
    select unnest(private.people_with_role(me.organization_id, '{owner}')) as person
    union
    select dpo_user_id from organization_privacy_settings where organization_id = me.organization_id
  ) told where person <> me.id;
  return json_build_object('success', true, 'requestId', v_id);
end
$$;

create function resolve_norva_site_safety_data_subject_request(p_request_id uuid, p_status text, p_notes text default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY RESOLVE A DATA SUBJECT REQUEST');
begin
  if (p_status in ('IN_PROGRESS', 'COMPLETED')) is not true then
    raise exception 'INVALID STATUS';
  end if;
  update data_subject_requests set status = p_status, notes = coalesce(private.typed(p_notes), notes)
  where id = p_request_id and organization_id = me.organization_id and status <> 'COMPLETED';
  if not found then
    raise exception 'REQUEST NOT FOUND OR ALREADY COMPLETED';
  end if;
  if p_status = 'COMPLETED' then
    perform private.settle_notices('DATA_SUBJECT_REQUEST', p_request_id);
  end if;
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_privacy_settings(p_evidence_retention_days int, p_worker_notice_acknowledged boolean)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY CHANGE PRIVACY SETTINGS');
begin
  if (p_evidence_retention_days > 0) is not true then
    raise exception 'EVIDENCE RETENTION DAYS MUST BE A POSITIVE INTEGER';
  end if;
  update organization_privacy_settings set
    evidence_retention_days = p_evidence_retention_days,
    worker_notice_acknowledged = coalesce(p_worker_notice_acknowledged, worker_notice_acknowledged)
  where organization_id = me.organization_id;
  return json_build_object('success', true);
end
$$;

-- Who may look after the protection of data: the owner, administrators and the data protection officer.
create function private.privacy_member() returns private.member
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  if me.role <> 'admin' and not private.is_privacy_officer(me) then
    raise exception 'ONLY THE OWNER, AN ADMIN OR THE DPO MAY DO THIS';
  end if;
  return me;
end
$$;

create function set_norva_site_safety_privacy_governance(p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY CHANGE PRIVACY GOVERNANCE');
begin
  if private.typed(p_fields ->> 'dpoUserId') is not null and not exists (
    select from users
    where id::text = p_fields ->> 'dpoUserId' and organization_id = me.organization_id and status = 'active'
  ) then
    raise exception 'DPO NOT FOUND';
  end if;
  perform private.save_row(
    me, 'organization_privacy_settings',
    (select id from organization_privacy_settings where organization_id = me.organization_id), p_fields, '{
      dpo_user_id, dpo_name, dpo_contact, dpo_scope, dpo_effective_from, dpo_effective_to, breach_notification_hours,
      breach_notification_basis, dsr_response_days, cross_tenant_learning
    }'
  );
  return json_build_object('success', true);
end
$$;

create function save_norva_site_safety_processing_activity(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE PROCESSING ACTIVITIES'
  );
begin
  if p_id is not null and not exists (
    select from privacy_processing_activities where id = p_id and organization_id = me.organization_id
  ) then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  end if;
  return json_build_object('id', private.save_row(me, 'privacy_processing_activities', p_id, p_fields, '{
    name_ar, name_en, purpose_ar, purpose_en, data_categories, data_subjects, lawful_basis, recipients, cross_border,
    destination, transfer_basis, retention, rights_mechanism, complaint_route, active
  }'));
end
$$;

create function save_norva_site_safety_transfer_policy(
  p_destination text, p_category text, p_decision text, p_basis text
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY SET CROSS-BORDER POLICY');
  v_refusal text;
begin
  if p_decision = 'REMOVE' then
    delete from privacy_transfer_policies
    where organization_id = me.organization_id and destination = p_destination and data_category = p_category;
    return json_build_object('success', true);
  end if;
  insert into privacy_transfer_policies (organization_id, destination, data_category, decision, basis, decided_by)
  values (
    me.organization_id, coalesce(p_destination, ''), coalesce(private.typed(p_category), '*'), coalesce(p_decision, ''),
    coalesce(private.typed(p_basis), ''), me.id
  )
  on conflict (organization_id, destination, data_category) do update set
    decision = excluded.decision, basis = excluded.basis, decided_by = excluded.decided_by, decided_at = now();
  return json_build_object('success', true);
exception when check_violation then
  get stacked diagnostics v_refusal = constraint_name;
  raise exception using message = v_refusal;
end
$$;

-- A request that still has to be decided, which nobody else decides meanwhile.
create function private.open_request(me private.member, p_id uuid) returns data_subject_requests
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_request data_subject_requests;
begin
  if not private.is_privacy_officer(me) then
    raise exception 'ONLY THE OWNER OR THE DPO MAY DECIDE A DATA SUBJECT REQUEST';
  end if;
  select * into v_request from data_subject_requests
  where id = p_id and organization_id = me.organization_id for update;
  if v_request.id is null then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  elsif v_request.decision is not null then
    raise exception 'THIS REQUEST IS ALREADY DECIDED';
  end if;
  return v_request;
end
$$;

create function link_norva_site_safety_dsr_worker(p_id uuid, p_worker_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  perform private.open_request(me, p_id);
  if p_worker_id is not null and not exists (
    select from safety_workers where id = p_worker_id and organization_id = me.organization_id
  ) then
    raise exception 'WORKER NOT FOUND IN THIS ORGANIZATION';
  end if;
  update data_subject_requests set worker_id = p_worker_id where id = p_id;
  return json_build_object('success', true);
end
$$;

-- Ends a request with its basis. A worker is anonymised only when the erasure is granted.
create function decide_norva_site_safety_data_subject_request(
  p_id uuid, p_decision text, p_basis text, p_anonymize boolean
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_request data_subject_requests := private.open_request(me, p_id);
  v_files text[];
begin
  if (p_decision in ('FULFILLED', 'PARTIAL', 'REFUSED')) is not true or private.typed(p_basis) is null then
    raise exception 'A DECISION AND ITS BASIS ARE REQUIRED';
  elsif p_anonymize and p_decision <> 'REFUSED' then
    if v_request.request_type <> 'DELETION' or v_request.worker_id is null then
      raise exception 'ANONYMISATION APPLIES TO AN ERASURE REQUEST ABOUT A REGISTERED WORKER';
    elsif private.is_held('WORKER', v_request.worker_id) then
      raise exception 'THE WORKER IS UNDER A LEGAL HOLD; ERASURE CANNOT PROCEED';
    end if;
    v_files := private.anonymize_worker(me, v_request.worker_id);
  end if;
  update data_subject_requests set
    decision = p_decision, decision_basis = private.typed(p_basis), decided_by = me.id, decided_at = now(),
    status = 'COMPLETED'
  where id = p_id;
  perform private.settle_notices('DATA_SUBJECT_REQUEST', p_id);
  return json_build_object('success', true, 'removedFiles', coalesce(v_files, '{}'));
end
$$;

create function set_norva_site_safety_legal_hold(
  p_subject_type text, p_subject_id uuid, p_action text, p_reason text
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY PLACE OR RELEASE A LEGAL HOLD'
  );
begin
  if (p_subject_type in ('WORKER', 'INCIDENT', 'PERMIT', 'CONTRACTOR')) is not true
    or (p_action in ('PLACE', 'RELEASE')) is not true then
    raise exception 'INVALID DATA';
  elsif private.typed(p_reason) is null then
    raise exception 'A REASON IS REQUIRED';
  elsif p_action = 'RELEASE' then
    update privacy_legal_holds set released_at = now(), released_by = me.id, release_note = private.typed(p_reason)
    where organization_id = me.organization_id and subject_type = p_subject_type and subject_id = p_subject_id
      and released_at is null;
    if not found then
      raise exception 'NO ACTIVE HOLD';
    end if;
  elsif private.is_held(p_subject_type, p_subject_id) then
    raise exception 'THIS RECORD IS UNDER A LEGAL HOLD ALREADY';
  else
    perform private.access_to(p_subject_type, p_subject_id);
    insert into privacy_legal_holds (organization_id, subject_type, subject_id, reason, placed_by)
    values (me.organization_id, p_subject_type, p_subject_id, private.typed(p_reason), me.id);
  end if;
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_breach_fields(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY UPDATE BREACH RECORDS'
  );
begin
  if not exists (
    select from security_incidents where id = p_id and organization_id = me.organization_id and personal_data_involved
  ) then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  elsif p_fields ->> 'decision' = 'NOT_REQUIRED' and private.typed(p_fields ->> 'decisionBasis') is null then
    raise exception 'EXPLAIN WHY NOTIFICATION IS NOT REQUIRED';
  end if;
  perform private.save_row(
    me, 'security_incidents', p_id,
    p_fields || case when p_fields ? 'decision' then jsonb_build_object('notificationDecision', p_fields -> 'decision') else '{}' end,
    '{notification_decision, decision_basis, affected_subjects, notified_at, communication_evidence, assessment}'
  );
  return json_build_object('success', true);
end
$$;

create function private.tables_of_this_system() returns table (id oid, name text, has_row_security boolean)
language sql stable security definer set search_path = public, pg_temp as $$
  select oid, relname::text, relrowsecurity from pg_class
  where relkind in ('r', 'p') and relnamespace in ('public'::regnamespace, 'private'::regnamespace)
$$;

create function private.unclassified_columns() returns text[]
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce(array_agg(name || '.' || attname order by name, attnum), '{}')
  from private.tables_of_this_system() known join pg_attribute on attrelid = id and attnum > 0 and not attisdropped
  where not exists (
    select from privacy_column_register where table_name = name and column_name = attname
  )
$$;

-- What the database itself says about the protection of data, and what the organisation has still to decide.
create function private.privacy_gate(p_organization uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  with writable as (
    select coalesce(array_agg(name order by name), '{}') as names from private.tables_of_this_system()
    where has_table_privilege('anon', id, 'insert, update, delete, truncate')
  ), unruled as (
    select coalesce(array_agg(distinct destination order by destination), '{}') as names from privacy_transfer_log sent
    where organization_id = p_organization and created_at > now() - interval '90 days' and not exists (
      select from privacy_transfer_policies policy
      where policy.organization_id = p_organization and policy.destination = sent.destination
        and policy.data_category in (sent.data_category, '*')
    )
  )
  select jsonb_build_object(
    'tenantIsolation', (select bool_and(has_row_security) from private.tables_of_this_system()),
    'accessControl', writable.names = '{}',
    'classification', private.unclassified_columns() = '{}',
    'sensitiveProtection', exists (select from privacy_column_register where class = 'SENSITIVE') and exists (
      select from pg_policies where schemaname = 'storage' and tablename = 'objects' and cmd = 'SELECT'
    ),
    'auditability', not exists (
      select from private.record_kinds where records is not null and not exists (
        select from pg_trigger where tgrelid = records and tgname = 'log_change' and tgenabled <> 'D'
      )
    ),
    'dataSubjectRequests', not exists (
      select from data_subject_requests where organization_id = p_organization and decision is null and status <> 'COMPLETED'
        and created_at + settings.dsr_response_days * interval '1 day' < now()
    ),
    'retention', evidence_retention_days is not null,
    -- Whatever hands out the key of a provider asks first whether data may go there.
    'externalProviderControls', not exists (
      select from pg_proc where pronamespace = 'public'::regnamespace
        and prosrc like '%ai_provider_configurations%' and prosrc like '%unseal(%' and prosrc not like '%may_leave(%'
    ),
    'crossBorderPolicy', unruled.names = '{}',
    'breachReadiness', breach_notification_hours is not null,
    'dpoNamed', dpo_name is not null or dpo_user_id is not null,
    'destinationsWithoutPolicy', unruled.names,
    'anonWritableTables', writable.names
  )
  from organization_privacy_settings settings, writable, unruled where organization_id = p_organization
$$;

create function get_norva_site_safety_privacy_governance() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.privacy_member();
  v_settings organization_privacy_settings;
begin
  select * into v_settings from organization_privacy_settings where organization_id = me.organization_id;
  return json_build_object(
    'organization', (select name from organizations where id = me.organization_id),
    'settings', json_build_object(
      'dpoUserId', v_settings.dpo_user_id, 'dpoName', v_settings.dpo_name, 'dpoContact', v_settings.dpo_contact,
      'dpoScope', v_settings.dpo_scope, 'dpoEffectiveFrom', v_settings.dpo_effective_from,
      'dpoEffectiveTo', v_settings.dpo_effective_to, 'breachNotificationHours', v_settings.breach_notification_hours,
      'breachNotificationBasis', v_settings.breach_notification_basis, 'dsrResponseDays', v_settings.dsr_response_days,
      'crossTenantLearning', v_settings.cross_tenant_learning,
      'evidenceRetentionDays', v_settings.evidence_retention_days
    ),
    'gate', private.privacy_gate(me.organization_id),
    'activities', (
      select coalesce(json_agg(to_jsonb(activity) - 'organization_id' order by active desc, created_at), '[]')
      from privacy_processing_activities activity where organization_id = me.organization_id
    ),
    'policies', (
      select coalesce(json_agg(json_build_object(
        'destination', destination, 'dataCategory', data_category, 'decision', decision, 'basis', basis
      ) order by destination, data_category), '[]')
      from privacy_transfer_policies where organization_id = me.organization_id
    ),
    'transfers', (
      select coalesce(json_agg(json_build_object(
        'destination', destination, 'dataCategory', data_category, 'decision', decision, 'count', count, 'last', last
      ) order by last desc), '[]')
      from (
        select destination, data_category, decision, count(*), max(created_at) as last from privacy_transfer_log
        where organization_id = me.organization_id and created_at > now() - interval '90 days' group by 1, 2, 3
      ) sent
    ),
    'requests', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'type', request_type, 'subject', subject_description, 'createdAt', created_at,
        'dueAt', created_at + v_settings.dsr_response_days * interval '1 day', 'decision', decision,
        'decisionBasis', decision_basis, 'retentionConflict', private.kept_of_worker(worker_id), 'workerId', worker_id
      ) order by decision is not null, created_at), '[]')
      from data_subject_requests where organization_id = me.organization_id
    ),
    'holds', (
      select coalesce(json_agg(json_build_object(
        'id', hold.id, 'subjectType', subject_type, 'subjectId', subject_id, 'label', title.name, 'reason', reason,
        'placedAt', placed_at
      ) order by placed_at desc), '[]')
      from privacy_legal_holds hold
      cross join lateral private.titles_of(subject_type, array[subject_id]) title
      where organization_id = me.organization_id and released_at is null
    ),
    'retentionReview', case when v_settings.evidence_retention_days is not null then (
      select count(*) from safety_evidence
      where organization_id = me.organization_id
        and now() - captured_at > v_settings.evidence_retention_days * interval '1 day'
    ) end,
    'breaches', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'title', title, 'discoveredAt', detected_at, 'detectedAt', detected_at,
        'deadline', detected_at + v_settings.breach_notification_hours * interval '1 hour',
        'notifiedAt', notified_at, 'decision', notification_decision, 'decisionBasis', decision_basis,
        'affectedSubjects', affected_subjects, 'evidence', communication_evidence, 'assessment', assessment
      ) order by detected_at desc), '[]')
      from security_incidents where organization_id = me.organization_id and personal_data_involved
    ),
    'classification', (
      select json_build_object(
        'total', count(*), 'personal', count(*) filter (where class = 'PERSONAL'),
        'sensitive', count(*) filter (where class = 'SENSITIVE'), 'seeded', count(*) filter (where is_seeded),
        'unclassified', private.unclassified_columns()
      )
      from privacy_column_register
    ),
    'sensitiveAccess', (
      select coalesce(json_agg(json_build_object(
        'at', opened.created_at, 'user', person.name, 'kind', kind, 'purpose', purpose, 'note', note
      ) order by opened.id desc), '[]')
      from (
        select * from sensitive_access_log where organization_id = me.organization_id order by id desc limit 50
      ) opened join private.people person on person.id = user_id
    )
  );
end
$$;

grant execute on function
  submit_norva_site_safety_data_subject_request, resolve_norva_site_safety_data_subject_request,
  set_norva_site_safety_privacy_settings, set_norva_site_safety_privacy_governance,
  save_norva_site_safety_processing_activity, save_norva_site_safety_transfer_policy, link_norva_site_safety_dsr_worker,
  decide_norva_site_safety_data_subject_request, set_norva_site_safety_legal_hold, set_norva_site_safety_breach_fields,
  get_norva_site_safety_privacy_governance
to authenticated;

create function private.dashboard_sections_of_privacy(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object('dataSubjectRequests', count(*)))
    from data_subject_requests
    where organization_id = me.organization_id and decision is null and status <> 'COMPLETED'
      and (me.role = 'admin' or private.is_privacy_officer(me))
  );
end
$$;
