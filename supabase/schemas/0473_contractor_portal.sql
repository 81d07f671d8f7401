-- What a contractor's own people see of their company, and what they send about it. Nothing that they send changes a
-- record until a member of staff accepts it.
create table safety_portal_submissions (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  contractor_id uuid not null references contractors,
  kind text not null check (kind in ('DOCUMENT', 'WORKER', 'CREDENTIAL', 'PREQUALIFICATION')),
  payload jsonb not null,
  -- Whose certificate it is, or who was added.
  worker_id uuid references safety_workers,
  file_path text,
  status text not null default 'PENDING_REVIEW' check (status in ('PENDING_REVIEW', 'ACCEPTED', 'REJECTED')),
  submitted_by uuid not null references contractor_users,
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  review_note text,
  created_at timestamptz not null default now()
);
create index on safety_portal_submissions (organization_id);
create index on safety_portal_submissions (contractor_id, created_at desc);
create index on safety_portal_submissions (worker_id);
create index on safety_portal_submissions (submitted_by);
create index on safety_portal_submissions (reviewed_by);
alter table safety_portal_submissions enable row level security;

-- Who is calling, as an active account of a contractor's portal. Every function for contractors begins here.
create function private.portal_user() returns private.portal_user
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.portal_user := private.find_portal_user();
begin
  if me.id is null then
    raise exception 'NOT AUTHENTICATED OR NO ORGANIZATION';
  end if;
  return me;
end
$$;

-- What a contractor has to send: papers that every contractor holds, a questionnaire, and renewed certificates. What waits
-- for review is not asked for again.
create function private.portal_actions(me private.portal_user) returns json
language sql stable security definer set search_path = public, pg_temp as $$
  with document as (
    select * from private.contractor_documents_in_force(me.organization_id) where contractor_id = me.contractor_id
  ), action as (
    select 1 as place, 'DOCUMENT_MISSING' as code, kind, null as name, null as credential, null::date as expires_at,
      null::uuid as worker_id
    from unnest('{INSURANCE, COMMERCIAL_REGISTER, TAX_CARD, HSE_PLAN}'::text[]) kind
    where kind not in (select kind from document)
    union all
    select 2, 'DOCUMENT_' || state, kind, name, null, expires_at, null from document where state <> 'VALID'
    union all
    select 3, 'PREQUAL_MISSING', null, null, null, null, null
    where not exists (select from safety_prequalifications where contractor_id = me.contractor_id)
    union all
    select 3, 'PREQUAL_RENEW', null, null, null, null, null
    from private.contractor_issues(me.organization_id)
    where contractor_id = me.contractor_id and code = 'CONTRACTOR_PREQUAL_INVALID' and not exists (
      select from safety_prequalifications where contractor_id = me.contractor_id and status = 'SUBMITTED'
    )
    union all
    select 4, 'CREDENTIAL_EXPIRED', null, worker.full_name, credential.name, expires_at, worker.id
    from private.credentials_in_force(me.organization_id) credential
    join safety_workers worker on worker.id = worker_id
    where contractor_id = me.contractor_id and state = 'EXPIRED'
  )
  select coalesce(json_agg(json_build_object(
    'code', code, 'kind', kind, 'name', name, 'credential', credential, 'expiresAt', expires_at
  ) order by place, expires_at, kind, name), '[]')
  from action
  where not exists (
    select from safety_portal_submissions sent
    where sent.contractor_id = me.contractor_id and sent.status = 'PENDING_REVIEW' and case sent.kind
      when 'DOCUMENT' then payload ->> 'kind' = action.kind
        and (action.kind not in ('COMPETENCE', 'OTHER') or private.words(payload ->> 'name') = private.words(action.name))
      when 'CREDENTIAL' then sent.worker_id = action.worker_id and private.words(payload ->> 'name') = private.words(credential)
      when 'PREQUALIFICATION' then code like 'PREQUAL%'
    end
  )
$$;

-- What was sent, in a few words.
create function private.summary(p_submission safety_portal_submissions) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case p_submission.kind
    when 'WORKER' then p_submission.payload ->> 'fullName'
    when 'PREQUALIFICATION' then null
    else concat_ws(' · ', (select full_name from safety_workers where id = p_submission.worker_id), p_submission.payload ->> 'name')
  end
$$;

create function get_norva_site_safety_portal_overview() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.portal_user := private.portal_user();
  v_today date := private.today(me.organization_id);
begin
  return json_build_object(
    'contractor', (
      select json_build_object('name', name, 'status', status, 'restrictedPermitTypes', restricted_permit_types)
      from contractors where id = me.contractor_id
    ),
    'prequalification', (
      select json_build_object(
        'status', status, 'validUntil', valid_until, 'decisionNote', case status when 'REJECTED' then decision_note end
      ) from safety_prequalifications
      where contractor_id = me.contractor_id order by created_at desc limit 1
    ),
    'prequalQuestions', private.prequalification_questions(),
    'eligibilityIssues', (
      select coalesce(json_agg(json_build_object('code', code, 'name', name, 'status', status, 'kind', kind)), '[]')
      from private.contractor_issues(me.organization_id) where contractor_id = me.contractor_id
    ),
    'outstandingActions', private.portal_actions(me),
    'documents', (
      select coalesce(json_agg(json_build_object(
        'kind', kind, 'name', name, 'expiresAt', expires_at, 'state', state
      ) order by kind, lower(name)), '[]')
      from private.contractor_documents_in_force(me.organization_id) where contractor_id = me.contractor_id
    ),
    'workers', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'fullName', full_name, 'jobTitle', job_title, 'workerCode', worker_code,
        'credentials', (
          select coalesce(json_agg(json_build_object(
            'name', name, 'expiresAt', expires_at, 'state', private.validity(status, expires_at, v_today)
          ) order by expires_at, lower(name)), '[]')
          from safety_worker_credentials where worker_id = worker.id and status = 'ACTIVE'
        )
      ) order by lower(full_name), id), '[]')
      from safety_workers worker
      where contractor_id = me.contractor_id and status = 'ACTIVE' and deleted_at is null
    ),
    'permits', private.portal_permits(me.contractor_id),
    'submissions', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'createdAt', created_at, 'kind', kind, 'status', status, 'reviewNote', review_note,
        'summary', private.summary(submission)
      ) order by created_at desc, id), '[]')
      from (
        select * from safety_portal_submissions where contractor_id = me.contractor_id
        order by created_at desc limit 500
      ) submission
    )
  );
end
$$;

-- Whether it is a day as browsers write it: "tomorrow" would be another one when somebody accepts it. None is asked for.
create function private.is_day(p_typed text) returns boolean
language sql stable set search_path = public, pg_temp as $$
  select p_typed is null or p_typed ~ '^(19|[2-9][0-9])[0-9]{2}-[0-9]{2}-[0-9]{2}$' and pg_input_is_valid(p_typed, 'date')
$$;

-- Refuses what nobody could accept, while its sender can still mend it.
create function private.check_sent(me private.portal_user, p_kind text, p_payload jsonb, p_worker uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_kind = 'PREQUALIFICATION' then
    perform private.check_answers(p_payload -> 'answers');
    return;
  elsif exists (
    select from jsonb_each(p_payload) field (name, value)
    where jsonb_typeof(value) not in ('string', 'null') or length(value #>> '{}') > 500
      or name in ('issuedAt', 'expiresAt') and not private.is_day(private.typed(value #>> '{}'))
  ) then
    raise exception 'INVALID SUBMISSION';
  elsif private.typed(p_payload ->> 'issuedAt')::date > private.typed(p_payload ->> 'expiresAt')::date then
    raise exception 'EXPIRY DATE IS BEFORE ISSUE DATE';
  elsif p_payload ->> 'kind' = 'MEDICAL_FITNESS' and private.typed(p_payload ->> 'expiresAt') is null then
    raise exception 'A MEDICAL FITNESS RECORD NEEDS AN EXPIRY DATE';
  end if;
  perform private.national_id(me.organization_id, p_payload ->> 'nationalId');
  perform case p_kind
    when 'DOCUMENT' then private.check_document_end(me.contractor_id, p_payload)
    when 'CREDENTIAL' then private.check_credential_end(p_worker, p_payload)
  end;
end
$$;

-- Tells those who may review what a contractor sent, unless they still have to read of something that it sent before: a crew of
-- 25 would push everything else out of the list.
create function private.tell_of_submission(p_submission safety_portal_submissions) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify_of_record(
    recipient, 'CONTRACTOR_SUBMISSION', 'CONTRACTOR', p_submission.contractor_id, jsonb_build_object('kind', p_submission.kind)
  )
  from unnest(private.people_with_role(p_submission.organization_id, '{owner, admin}')) recipient
  where not exists (
    select from notifications
    where recipient_user_id = recipient and type = 'CONTRACTOR_SUBMISSION'
      and related_entity_id = p_submission.contractor_id and read_at is null
  )
$$;

-- Sends something for review. A file lies in the company's own folder, or its worker's.
create function submit_norva_site_safety_portal_item(
  p_kind text, p_payload jsonb, p_file_path text, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.portal_user := private.portal_user();
  v_fields text[] := case p_kind
    when 'DOCUMENT' then '{kind, name, referenceNumber, issuedAt, expiresAt}'
    when 'WORKER' then '{fullName, jobTitle, workerCode, phone, nationalId}'
    when 'CREDENTIAL' then '{kind, name, issuer, referenceNumber, issuedAt, expiresAt}'
    when 'PREQUALIFICATION' then '{answers}'
  end;
  v_payload jsonb := (select jsonb_object_agg(key, value) from jsonb_each(p_payload) where key = any (v_fields));
  v_worker uuid;
  v_folder text[];
  v_id uuid := private.sent_before('safety_portal_submissions', p_capture_id, me.id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'submissionId', v_id);
  end if;
  if p_kind = 'CREDENTIAL' then
    select id into v_worker from safety_workers
    where id::text = p_payload ->> 'workerId' and contractor_id = me.contractor_id and deleted_at is null;
  end if;
  if v_payload is null or p_kind = 'CREDENTIAL' and v_worker is null
    or p_kind in ('DOCUMENT', 'CREDENTIAL') and (p_file_path is null or private.typed(v_payload ->> 'name') is null)
    or p_kind = 'WORKER' and private.typed(v_payload ->> 'fullName') is null then
    raise exception 'INVALID SUBMISSION';
  end if;
  perform private.check_sent(me, p_kind, v_payload, v_worker);
  v_folder := array[me.organization_id::text] || case when v_worker is null
    then array['CONTRACTOR', me.contractor_id::text] else array['WORKER', v_worker::text]
  end || '{portal}'::text[];
  if p_file_path is not null and (p_kind not in ('DOCUMENT', 'CREDENTIAL') or not exists (
    select from storage.objects
    where bucket_id = 'task-evidence' and name = p_file_path and storage.foldername(name) = v_folder
  )) then
    raise exception 'FILE PATH IS NOT IN YOUR FOLDER';
  elsif (
    select count(*) from safety_portal_submissions where contractor_id = me.contractor_id and status = 'PENDING_REVIEW'
  ) >= 500 then
    raise exception 'TOO MANY SUBMISSIONS ARE AWAITING REVIEW';
  end if;
  insert into safety_portal_submissions (
    organization_id, contractor_id, kind, payload, worker_id, file_path, submitted_by
  ) values (me.organization_id, me.contractor_id, p_kind, v_payload, v_worker, p_file_path, me.id)
  returning id into v_id;
  perform private.remember_sent('safety_portal_submissions', p_capture_id, v_id, me.id);
  perform private.tell_of_submission(submission) from safety_portal_submissions submission where id = v_id;
  return json_build_object('success', true, 'submissionId', v_id);
end
$$;

-- Who read of it may have gone on to something else: while it waits, they are told again each day.
create function private.daily_work_of_contractor_portal(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.tell_of_submission(waiting) from (
    select distinct on (contractor_id) submission.*
    from safety_portal_submissions submission join contractors contractor on contractor.id = contractor_id
    where submission.organization_id = p_organization and submission.status = 'PENDING_REVIEW'
      and contractor.status in ('ACTIVE', 'RESTRICTED', 'SUSPENDED')
    order by contractor_id, submission.created_at
  ) waiting
$$;

create function list_norva_site_safety_contractor_portal(p_contractor_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_personal boolean := private.reads_personal_data(me);
begin
  perform private.check_contractor(me, p_contractor_id);
  return json_build_object(
    'users', (
      select coalesce(json_agg(json_build_object(
        'id', person.id, 'fullName', full_name, 'email', person.email, 'status', status, 'activatedAt', activated_at,
        'invitationExpired', status = 'invited' and not exists (
          select from private.invitations where person_id = person.id and expires_at > now()
        )
      ) order by lower(full_name), person.id), '[]')
      from contractor_users person where contractor_id = p_contractor_id
    ),
    'submissions', (
      select coalesce(json_agg(json_build_object(
        'id', submission.id, 'kind', kind, 'status', submission.status,
        'payload', case when v_personal then payload else payload - '{nationalId, phone}'::text[] end,
        'createdAt', submission.created_at, 'submittedBy', sender.full_name, 'workerName', worker.full_name,
        'filePath', case when v_personal or kind <> 'CREDENTIAL' then file_path end,
        'reviewedBy', reviewer.name, 'reviewedAt', reviewed_at, 'reviewNote', review_note,
        -- What somebody has taken from this worker, or from one of this name, whoever employs him.
        'barred', (
          select coalesce(json_agg(json_build_object(
            'id', barred.id, 'status', barred.status, 'credential', barred.name, 'reason', status_reason,
            'worker', concat_ws(' · ', known.full_name, worker_code, job_title, employer_name)
          ) order by barred.name), '[]')
          from safety_worker_credentials barred join safety_workers known on known.id = barred.worker_id
          where submission.status = 'PENDING_REVIEW' and barred.status in ('SUSPENDED', 'REVOKED') and known.id in (
            select submission.worker_id
            union all
            select id from safety_workers
            where organization_id = me.organization_id and private.words(full_name) = private.words(payload ->> 'fullName')
          )
        )
      -- What waits stands in the order in which it was sent: of two that are the same paper, the later one accepted counts.
      ) order by
        submission.status <> 'PENDING_REVIEW', case when submission.status = 'PENDING_REVIEW' then submission.created_at end,
        submission.created_at desc, submission.id
      ), '[]')
      from safety_portal_submissions submission
      join contractor_users sender on sender.id = submitted_by
      left join safety_workers worker on worker.id = worker_id
      left join private.people reviewer on reviewer.id = reviewed_by
      where submission.contractor_id = p_contractor_id
    )
  );
end
$$;

create function set_norva_site_safety_portal_user_status(p_portal_user_id uuid, p_status text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE A CONTRACTOR''S ACCOUNTS'
  );
  v_user contractor_users;
begin
  select person.* into v_user from contractor_users person join contractors contractor on contractor.id = contractor_id
  where person.id = p_portal_user_id and organization_id = me.organization_id for update of person;
  if v_user.id is null then
    raise exception 'CONTRACTOR USER NOT FOUND';
  elsif (p_status in ('active', 'disabled')) is not true then
    raise exception 'INVALID STATUS';
  elsif v_user.activated_at is null then
    raise exception 'THE CONTRACTOR USER HAS NOT ACCEPTED THE INVITATION YET';
  end if;
  update contractor_users set status = p_status where id = v_user.id;
  return json_build_object('success', true);
end
$$;

-- Accepts or rejects what a contractor sent. What is accepted is recorded as if the reviewer had entered it; a refusal
-- there leaves it waiting. Of two who decide at once, the second is refused. The reviewer says for which activity a
-- certificate counts.
create function review_norva_site_safety_contractor_submission(
  p_submission_id uuid, p_decision text, p_note text, p_activity_key text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY REVIEW CONTRACTOR SUBMISSIONS'
  );
  v_sent safety_portal_submissions;
begin
  if (p_decision in ('ACCEPT', 'REJECT')) is not true then
    raise exception 'INVALID DECISION';
  elsif p_decision = 'REJECT' and private.typed(p_note) is null then
    raise exception 'A REJECTION NEEDS A REASON';
  end if;
  update safety_portal_submissions set
    status = p_decision || 'ED', reviewed_by = me.id, reviewed_at = now(), review_note = private.typed(p_note)
  where id = p_submission_id and organization_id = me.organization_id and status = 'PENDING_REVIEW'
  returning * into v_sent;
  if v_sent.id is null then
    if exists (select from safety_portal_submissions where id = p_submission_id and organization_id = me.organization_id) then
      raise exception 'THIS SUBMISSION HAS ALREADY BEEN REVIEWED';
    end if;
    raise exception 'SUBMISSION NOT FOUND';
  end if;
  -- What the contractor sends next is told of again.
  if not exists (
    select from safety_portal_submissions where contractor_id = v_sent.contractor_id and status = 'PENDING_REVIEW'
  ) then
    perform private.settle_notices('CONTRACTOR_SUBMISSION', v_sent.contractor_id);
  end if;
  if p_decision = 'REJECT' then
    return json_build_object('success', true);
  end if;
  case v_sent.kind
    when 'DOCUMENT' then
      perform private.add_contractor_document(me, v_sent.contractor_id, v_sent.payload, v_sent.file_path);
    when 'CREDENTIAL' then
      perform private.add_credential(
        me, v_sent.worker_id, v_sent.payload || jsonb_strip_nulls(jsonb_build_object('activityKey', p_activity_key)),
        v_sent.file_path
      );
    when 'PREQUALIFICATION' then
      perform private.add_prequalification(me, v_sent.contractor_id, v_sent.payload -> 'answers');
    when 'WORKER' then
      update safety_portal_submissions set worker_id = private.save_worker(
        me, null, v_sent.payload || jsonb_build_object(
          'employerType', 'CONTRACTOR', 'contractorId', v_sent.contractor_id,
          'employerName', (select name from contractors where id = v_sent.contractor_id)
        )
      ) where id = v_sent.id;
  end case;
  return json_build_object('success', true);
end
$$;

grant execute on function
  get_norva_site_safety_portal_overview, submit_norva_site_safety_portal_item, list_norva_site_safety_contractor_portal,
  set_norva_site_safety_portal_user_status, review_norva_site_safety_contractor_submission
to authenticated;
