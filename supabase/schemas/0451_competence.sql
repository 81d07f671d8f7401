-- Who may do which work: what each worker shows, against what the organisation requires.

-- What allows a worker to do one of these activities today. Without a search path of its own it becomes part of the query
-- that asks for thousands.
create function private.certificates_for(p_worker uuid, p_activities text[], p_today date)
returns setof safety_worker_credentials
language sql stable as $$
  select * from safety_worker_credentials
  where worker_id = p_worker and activity_key = any (p_activities) and status = 'ACTIVE'
    and coalesce(expires_at, 'infinity') >= p_today
$$;

-- Which requirements workers miss: where each of the organisation's active workers works now, in their own project
-- (without a permit) and on live permits; or on the given permits, whatever these wait for.
create function private.worker_requirement_gaps(p_organization uuid, p_permits uuid[] default null)
returns table (worker_id uuid, permit_id uuid, requirement_id uuid, title_en text, title_ar text, effect text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with requirement as materialized (
    select *, private.words(scope_key) as scope_words from safety_competency_requirements
    where organization_id = p_organization and active
  ), work as materialized (
    select
      worker.id as worker_id, private.words(job_title) as job_title, null::uuid as permit_id, null as permit_type,
      null::text[] as activity_keys, project_id, site_id
    from safety_workers worker left join safety_projects project on project.id = project_id
    where worker.organization_id = p_organization and worker.status = 'ACTIVE' and deleted_at is null
      and p_permits is null
    union all
    select worker.id, private.words(job_title), permit_id, permit_type, activity_keys, named.project_id, site_id
    from (
      select * from private.permit_workers where permit_id = any (p_permits)
      union all
      select * from private.permit_workers where p_permits is null and is_live
    ) named
    join safety_workers worker on worker.id = worker_id
    where worker.organization_id = p_organization and deleted_at is null
  )
  select work.worker_id, permit_id, requirement.id, title_en, title_ar, effect
  from work
  join requirement on case scope_type
    when 'PERMIT_TYPE' then scope_key = permit_type
    when 'ACTIVITY' then scope_key = any (activity_keys)
    when 'JOB_TITLE' then scope_words = job_title
    when 'PROJECT' then scope_key = work.project_id::text
    when 'SITE' then scope_key = site_id::text
  end
  where not exists (
    select from safety_worker_credentials credential
    where credential.worker_id = work.worker_id and credential.status = 'ACTIVE'
      and (credential_kind is null or kind = credential_kind)
      and (requirement.activity_key is null or credential.activity_key = requirement.activity_key)
      and (name_match is null or strpos(private.fold(name), private.fold(name_match)) > 0)
      and coalesce(expires_at, (coalesce(issued_at, counts_from) + renewal_months * interval '1 month')::date, 'infinity')
        >= (select private.today(p_organization))
    -- Looked up for each worker: for the three of one permit nobody reads the certificates of all.
    offset 0
  );
end
$$;

-- Whom somebody may name on a permit. A contractor's people name their own, and whoever else is on their permits.
create function private.workers_for_permits(me private.member) returns setof safety_workers
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_contractor uuid := (select contractor_id from users where id = me.id and me.role = 'work_supervisor');
begin
  return query
  select * from safety_workers where organization_id = me.organization_id and deleted_at is null and (
    v_contractor is null or contractor_id = v_contractor
    or id in (select worker_id from safety_permit_workers where permit_id in (select private.my_records('PERMIT')))
  );
end
$$;

create function list_norva_site_safety_workers() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_today date := private.today(me.organization_id);
  v_personal boolean := private.reads_personal_data(me);
begin
  if me.role = 'work_supervisor' then
    return (
      select coalesce(json_agg(json_build_object(
        -- What else would tell two of one name apart is not theirs to read.
        'id', id, 'fullName', case when worker_code is null then name else full_name end, 'workerCode', worker_code,
        'status', status
      ) order by lower(full_name), id), '[]')
      from private.workers_for_permits(me)
      join private.titles_of('WORKER', array(select id from private.workers_for_permits(me))) using (id)
    );
  end if;
  return (
    with credentials as (
      select worker_id, json_agg(json_build_object(
        'id', id, 'kind', kind, 'name', name, 'referenceNumber', reference_number, 'activityKey', activity_key,
        'issuer', issuer, 'issuedAt', issued_at, 'expiresAt', expires_at, 'status', status,
        'state', private.validity(status, expires_at, v_today), 'statusReason', status_reason,
        'filePath', case when v_personal then file_path end, 'recordedByName', author, 'recordedAt', created_at
      ) order by status <> 'ACTIVE', expires_at, lower(name), id) as list
      from safety_worker_credentials left join (select id as created_by, name as author from private.people) who using (created_by)
      where organization_id = me.organization_id
      group by worker_id
    ), gaps as (
      select worker_id, json_agg(json_build_object(
        'requirementId', requirement_id, 'titleEn', title_en, 'titleAr', title_ar, 'effect', effect
      ) order by effect desc, title_en) as list
      from (
        select distinct worker_id, requirement_id, title_en, title_ar, effect
        from private.worker_requirement_gaps(me.organization_id)
      ) gap
      group by worker_id
    ), talks as (
      select worker_id, count(*), max(conducted_at) as latest
      from safety_toolbox_attendance attendance join safety_toolbox_talks talk on talk.id = talk_id
      where attendance.organization_id = me.organization_id and worker_id is not null
      group by worker_id
    )
    select coalesce(json_agg(json_build_object(
      'id', worker.id, 'fullName', full_name, 'workerCode', worker_code,
      'nationalId', case when v_personal then national_id end, 'phone', case when v_personal then worker.phone end,
      'jobTitle', job_title, 'employerType', employer_type, 'employerName', employer_name,
      'contractorId', contractor_id, 'projectId', project_id, 'notes', case when v_personal then worker.notes end,
      'hazardousWork', hazardous_work, 'remoteArea', remote_area, 'status', worker.status,
      'contractorStatus', contractor.status,
      'lastMedicalExam', case when exam.worker_id is not null then
        json_build_object('type', exam.type, 'result', exam.result, 'date', exam.date)
      end,
      'credentials', coalesce(credentials.list, '[]'), 'requirementGaps', coalesce(gaps.list, '[]'),
      'toolboxTalks', coalesce(talks.count, 0), 'lastToolboxAt', talks.latest
    ) order by worker.status, lower(full_name), worker.id), '[]')
    from safety_workers worker
    left join contractors contractor on contractor.id = contractor_id
    left join private.last_medical_exams exam on exam.worker_id = worker.id
    left join credentials on credentials.worker_id = worker.id
    left join gaps on gaps.worker_id = worker.id
    left join talks on talks.worker_id = worker.id
    where worker.organization_id = me.organization_id and deleted_at is null
  );
end
$$;

-- Refuses a worker who is not the organisation's.
create function private.check_worker(me private.member, p_worker uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if not exists (
    select from safety_workers where id = p_worker and organization_id = me.organization_id and deleted_at is null
  ) then
    raise exception 'WORKER NOT FOUND IN THIS ORGANIZATION';
  end if;
end
$$;

-- A national number as it is stored, without blanks and in Western digits; refused where it cannot be one of the
-- country's. One with letters is a foreigner's passport.
create function private.national_id(p_organization uuid, p_typed text) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_number text := upper(regexp_replace(translate(private.typed(p_typed), '٠١٢٣٤٥٦٧٨٩', '0123456789'), '[\s-]', '', 'g'));
  v_country text := (select country_code from organization_settings where organization_id = p_organization);
begin
  if v_number !~ '^(?=.*\d)[A-Z0-9]{5,20}$' or v_number !~ '[A-Z]' and (case v_country
    when 'EG' then v_number !~ '^[23]\d{13}$' or not pg_input_is_valid(
      case left(v_number, 1) when '2' then '19' else '20' end || substr(v_number, 2, 6), 'date'
    )
    when 'AE' then v_number !~ '^784\d{12}$'
    when 'SA' then v_number !~ '^[12]\d{9}$'
    when 'QA' then v_number !~ '^\d{11}$'
    when 'US' then v_number !~ '^\d{9}$'
    else false
  end) then
    raise exception 'INVALID NATIONAL ID NUMBER';
  end if;
  return v_number;
end
$$;

-- Adds a worker, or changes the given fields of one. Whoever works for the organisation itself has no contractor. A typed
-- employer is the registered contractor of that name; a name that nobody has leaves somebody where they were.
create function private.save_worker(me private.member, p_worker uuid, p_fields jsonb) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_columns text[] := '{full_name, worker_code, national_id, job_title, employer_type, employer_name, contractor_id,
    project_id, phone, notes, hazardous_work, remote_area, status}';
  v_id uuid;
begin
  if p_worker is null then
    v_columns := v_columns || 'created_by'::text;
    p_fields := p_fields || jsonb_build_object('createdBy', me.id);
  else
    perform private.check_worker(me, p_worker);
  end if;
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  if private.typed(p_fields ->> 'contractorId') is not null and not exists (
    select from contractors where id = (p_fields ->> 'contractorId')::uuid and organization_id = me.organization_id
  ) then
    raise exception 'CONTRACTOR NOT FOUND IN THIS ORGANIZATION';
  end if;
  if p_fields ? 'nationalId' then
    p_fields := p_fields || jsonb_build_object(
      'nationalId', private.national_id(me.organization_id, p_fields ->> 'nationalId')
    );
  end if;
  -- "Own employee" is what the form begins with.
  if private.typed(p_fields ->> 'contractorId') is null
    and private.contractor_called(me.organization_id, p_fields ->> 'employerName') is not null then
    p_fields := p_fields || '{"employerType": "CONTRACTOR"}';
  end if;
  v_id := private.save_row(me, 'safety_workers', p_worker, p_fields, v_columns);
  update safety_workers worker set contractor_id = employer.id
  from safety_workers saved cross join lateral (
    select case
      when saved.employer_type = 'OWN' then null
      when saved.contractor_id is null or p_fields ? 'employerName' and private.typed(p_fields ->> 'contractorId') is null
        then coalesce(private.contractor_called(me.organization_id, saved.employer_name), saved.contractor_id)
      else saved.contractor_id
    end
  ) employer (id)
  where saved.id = v_id and worker.id = v_id and worker.contractor_id is distinct from employer.id;
  return v_id;
end
$$;

create function save_norva_site_safety_worker(p_worker_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  return json_build_object('workerId', private.save_worker(private.writer(), p_worker_id, p_fields));
end
$$;

create function private.check_worker_file(p_worker uuid, p_path text) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_path is not null and not private.is_stored_in(p_path, 'WORKER', p_worker) then
    raise exception 'FILE PATH IS NOT IN THIS WORKER''S PRIVATE FOLDER';
  end if;
end
$$;

-- Tells those who plan work that a worker may do more of it now, or less.
create function private.tell_of_competence(me private.member, p_worker uuid, p_reason text) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify_of_record(recipient, 'COMPETENCY_CHANGED', 'WORKER', p_worker, jsonb_build_object('reason', p_reason))
  from unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) recipient
  where recipient <> me.id
$$;

create function private.tell_of_credential(me private.member, p_credential safety_worker_credentials) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.tell_of_competence(
    me, p_credential.worker_id, concat_ws(': ', p_credential.name, p_credential.status_reason)
  )
$$;

-- Refuses a paper without an end that renews one with an end: it would count for ever.
create function private.check_credential_end(p_worker uuid, p_fields jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if private.typed(p_fields ->> 'expiresAt') is null and exists (
    select from safety_worker_credentials
    where worker_id = p_worker and status = 'ACTIVE' and expires_at is not null
      and kind = p_fields ->> 'kind' and private.words(name) = private.words(p_fields ->> 'name')
      and (not p_fields ? 'activityKey' or coalesce(activity_key = p_fields ->> 'activityKey', activity_key is null))
  ) then
    raise exception 'EXPIRY DATE IS REQUIRED FOR A CERTIFICATE WITH A VALIDITY PERIOD';
  end if;
end
$$;

-- Whether a certificate of fitness, or a licence by its number, was issued anew: what was said last counts, however soon it ends.
-- Without a date of issue, the one that was entered last, unless it ends within a month: that may be the earlier one.
create function private.is_reissued(p_earlier safety_worker_credentials, p_later safety_worker_credentials) returns boolean
language sql stable set search_path = public, pg_temp as $$
  select p_earlier.worker_id = p_later.worker_id and p_earlier.kind = p_later.kind
    and private.words(p_earlier.name) = private.words(p_later.name)
    and p_earlier.activity_key is not distinct from p_later.activity_key
    and (p_later.kind = 'MEDICAL_FITNESS' or p_later.kind = 'LICENSE'
      and private.words(p_earlier.reference_number) = private.words(p_later.reference_number))
    and coalesce(
      p_earlier.issued_at < p_later.issued_at,
      p_earlier.created_at < p_later.created_at and p_later.expires_at > p_later.created_at + interval '1 month'
    )
$$;

-- Adds a credential. It takes the place of those that it renews: of the same kind and name, and ending no later, or never.
-- One with the same number and date of issue, as far as both have them, is the same paper, entered again: the later entry
-- counts. A contractor's portal cannot send an activity: then it is that of the earlier ones, where they all have the same.
--
-- A paper that was suspended or revoked does not come back as a new one: it is known by its number, and by its name where
-- neither a number nor another day tells the new one from it. Another one counts at once, and those who heard of the loss
-- hear of it.
create function private.add_credential(me private.member, p_worker uuid, p_fields jsonb, p_file_path text) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_id uuid;
  v_added safety_worker_credentials;
  v_renewed safety_worker_credentials;
begin
  v_id := private.sent_before('safety_worker_credentials', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return v_id;
  end if;
  perform private.check_worker(me, p_worker);
  perform private.check_worker_file(p_worker, p_file_path);
  perform private.check_credential_end(p_worker, p_fields);
  v_id := private.save_row(
    me, 'safety_worker_credentials', null,
    p_fields || jsonb_build_object('workerId', p_worker, 'filePath', p_file_path, 'createdBy', me.id, 'countsFrom', case
      when private.typed(p_fields ->> 'issuedAt') is null and private.typed(p_fields ->> 'expiresAt') is null
        then private.today(me.organization_id)
    end),
    '{worker_id, kind, name, activity_key, issuer, reference_number, issued_at, expires_at, file_path, training_id, created_by,
      counts_from}'
  );
  update safety_worker_credentials added set activity_key = coalesce(added.activity_key, (
    select min(earlier.activity_key) from safety_worker_credentials earlier
    where not p_fields ? 'activityKey' and earlier.id <> v_id and earlier.worker_id = p_worker
      and earlier.status = 'ACTIVE' and earlier.kind = added.kind and private.words(earlier.name) = private.words(added.name)
    having count(distinct coalesce(earlier.activity_key, '')) = 1
  ))
  where id = v_id returning * into v_added;
  if me.role not in ('owner', 'admin') and exists (
    select from safety_worker_credentials
    where worker_id = p_worker and status in ('SUSPENDED', 'REVOKED') and kind = v_added.kind and case
      when private.words(v_added.reference_number) is not null
        then private.words(reference_number) = private.words(v_added.reference_number)
      else private.words(name) = private.words(v_added.name)
        and coalesce(v_added.issued_at, issued_at) is not distinct from issued_at
    end
  ) then
    raise exception 'ONLY THE OWNER OR AN ADMIN MAY SUSPEND, REVOKE OR REINSTATE A CREDENTIAL';
  elsif (
    select status in ('SUSPENDED', 'REVOKED') from safety_worker_credentials
    where worker_id = p_worker and id <> v_id
      and (activity_key = v_added.activity_key or private.words(name) = private.words(v_added.name))
    order by created_at desc limit 1
  ) then
    perform private.tell_of_credential(me, v_added);
  end if;
  -- An earlier one may be entered later.
  v_added := coalesce((
    select later from safety_worker_credentials later
    where worker_id = p_worker and status = 'ACTIVE' and private.is_reissued(v_added, later) order by issued_at desc limit 1
  ), v_added);
  for v_renewed in
    update safety_worker_credentials set status = 'WITHDRAWN'
    where id <> v_added.id and status = 'ACTIVE' and worker_id = p_worker
      and kind = v_added.kind and private.words(name) = private.words(v_added.name)
      and coalesce(activity_key, v_added.activity_key) is not distinct from v_added.activity_key
      and (
        private.is_reissued(safety_worker_credentials, v_added)
        or expires_at <= v_added.expires_at or expires_at is null and coalesce(issued_at <= v_added.issued_at, true)
        or coalesce(private.words(reference_number) = private.words(v_added.reference_number), true) and coalesce(
          issued_at = v_added.issued_at,
          -- Without a date of issue, one that is over may be the last one, whose number the next one has, too.
          private.words(reference_number) = private.words(v_added.reference_number)
            and least(expires_at, v_added.expires_at) >= private.today(me.organization_id)
        )
      )
    returning *
  loop
    perform private.settle_notices('WORKER_CREDENTIAL_.*', p_worker, p_about => jsonb_build_object(
      'credential', v_renewed.name, 'dueDate', v_renewed.expires_at
    ));
  end loop;
  return v_id;
end
$$;

create function add_norva_site_safety_worker_credential(p_worker_id uuid, p_fields jsonb, p_file_path text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  return json_build_object(
    'credentialId', private.add_credential(private.writer(), p_worker_id, p_fields - 'trainingId', p_file_path)
  );
end
$$;

-- Gives a credential another status, and tells those who plan work of it.
create function private.set_credential_status(
  me private.member, p_id uuid, p_from text[], p_to text, p_deed text, p_reason text
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_credential safety_worker_credentials;
begin
  if private.typed(p_reason) is null then
    raise exception 'A REASON IS REQUIRED';
  end if;
  update safety_worker_credentials set status = p_to, status_reason = private.typed(p_reason)
  where id = p_id and organization_id = me.organization_id and status = any (p_from)
  returning * into v_credential;
  if v_credential.id is null then
    select * into v_credential from safety_worker_credentials
    where id = p_id and organization_id = me.organization_id;
    if v_credential.id is null then
      raise exception 'CREDENTIAL NOT FOUND';
    end if;
    raise exception 'A % CREDENTIAL CANNOT BE %', v_credential.status, p_deed;
  end if;
  perform private.log_event(
    'WORKER', v_credential.worker_id, 'STATUS_CHANGED', p_to,
    concat_ws(': ', v_credential.name, v_credential.status_reason)
  );
  perform private.tell_of_credential(me, v_credential);
end
$$;

create function withdraw_norva_site_safety_worker_credential(p_credential_id uuid, p_reason text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.set_credential_status(
    private.writer(), p_credential_id, '{ACTIVE}', 'WITHDRAWN', 'WITHDRAWN', p_reason
  );
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_credential_status(p_credential_id uuid, p_action text, p_reason text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY SUSPEND, REVOKE OR REINSTATE A CREDENTIAL'
  );
begin
  case p_action
    when 'SUSPEND' then
      perform private.set_credential_status(me, p_credential_id, '{ACTIVE}', 'SUSPENDED', 'SUSPENDED', p_reason);
    when 'REINSTATE' then
      perform private.set_credential_status(me, p_credential_id, '{SUSPENDED}', 'ACTIVE', 'REINSTATED', p_reason);
    when 'REVOKE' then
      perform private.set_credential_status(me, p_credential_id, '{ACTIVE, SUSPENDED}', 'REVOKED', 'REVOKED', p_reason);
    else raise exception 'INVALID ACTION';
  end case;
  return json_build_object('success', true);
end
$$;

create function private.credential_changed() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.recheck_permits_of_worker(new.worker_id);
  return null;
end
$$;
create trigger recheck_permits after insert or update on safety_worker_credentials
  for each row execute function private.credential_changed();

create function list_norva_site_safety_competency_requirements() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', requirement.id, 'titleEn', title_en, 'titleAr', title_ar, 'scopeType', scope_type, 'scopeKey', scope_key,
      'scopeLabel', coalesce(project.name, site.name), 'credentialKind', credential_kind, 'activityKey', activity_key,
      'nameMatch', name_match, 'renewalMonths', renewal_months, 'effect', effect, 'basis', basis, 'active', active,
      'workersMissing', coalesce(missing, 0)
    ) order by active desc, effect desc, lower(title_en), requirement.id), '[]')
    from safety_competency_requirements requirement
    left join safety_projects project
      on scope_type = 'PROJECT' and project.id::text = scope_key and project.organization_id = me.organization_id
    left join safety_sites site
      on scope_type = 'SITE' and site.id::text = scope_key and site.organization_id = me.organization_id
    left join (
      select requirement_id, count(distinct worker_id) as missing
      from private.worker_requirement_gaps(me.organization_id) group by requirement_id
    ) gap on requirement_id = requirement.id
    where requirement.organization_id = me.organization_id
  );
end
$$;

-- Adds a requirement, or changes the given fields of one.
create function save_norva_site_safety_competency_requirement(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE COMPETENCY REQUIREMENTS'
  );
  v_key text := private.typed(p_fields ->> 'scopeKey');
  v_before safety_competency_requirements;
  v_id uuid;
begin
  select * into v_before from safety_competency_requirements where id = p_id and organization_id = me.organization_id;
  if p_id is not null and v_before.id is null then
    raise exception 'REQUIREMENT NOT FOUND';
  elsif v_key is not null and not (case p_fields ->> 'scopeType'
    when 'ACTIVITY' then exists (select from safety_activities where activity_key = v_key)
    when 'PROJECT' then
      exists (select from safety_projects where id::text = v_key and organization_id = me.organization_id)
    when 'SITE' then exists (select from safety_sites where id::text = v_key and organization_id = me.organization_id)
    else true
  end) then
    raise exception 'CHOOSE WHERE THE REQUIREMENT APPLIES';
  end if;
  v_id := private.save_row(
    me, 'safety_competency_requirements', p_id, p_fields,
    '{title_en, title_ar, scope_type, scope_key, credential_kind, activity_key, name_match, renewal_months, effect, basis, active}'
  );
  if p_id is not null then
    perform private.log_difference('PERMIT_RULE', me.organization_id, to_jsonb(v_before), to_jsonb(saved), v_before.title_en)
    from safety_competency_requirements saved where id = v_id;
  end if;
  return json_build_object('requirementId', v_id);
end
$$;

create function list_norva_site_safety_training_records(p_worker_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  perform private.check_worker(me, p_worker_id);
  return (
    select coalesce(json_agg(json_build_object(
      'id', training.id, 'title', title, 'method', method, 'attendedOn', attended_on, 'provider', provider,
      'instructor', instructor, 'language', language, 'score', score, 'assessment', assessment,
      'requirementTitleEn', title_en, 'requirementTitleAr', title_ar, 'credentialId', credential.id,
      'filePath', case when private.reads_personal_data(me) then training.file_path end
    ) order by attended_on desc, training.created_at desc), '[]')
    from safety_training_records training
    left join safety_competency_requirements requirement on requirement.id = requirement_id
    left join safety_worker_credentials credential on training_id = training.id
    where training.worker_id = p_worker_id
  );
end
$$;

-- Records a training. A passed one may issue the credential that the requirement behind it asks for.
create function record_norva_site_safety_training(p_worker_id uuid, p_fields jsonb, p_file_path text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_training safety_training_records;
  v_requirement safety_competency_requirements;
  v_id uuid;
  v_credential uuid;
begin
  v_id := private.sent_before('safety_training_records', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('trainingId', v_id);
  end if;
  perform private.check_worker(me, p_worker_id);
  perform private.check_worker_file(p_worker_id, p_file_path);
  select * into v_requirement from safety_competency_requirements
  where id = private.typed(p_fields ->> 'requirementId')::uuid and organization_id = me.organization_id;
  if private.typed(p_fields ->> 'requirementId') is not null and v_requirement.id is null then
    raise exception 'REQUIREMENT NOT FOUND';
  elsif private.typed(p_fields ->> 'attendedOn')::date > private.today(me.organization_id) then
    raise exception 'THE TRAINING DATE CANNOT BE IN THE FUTURE';
  elsif (p_fields ->> 'issueCredential')::boolean and p_fields ->> 'assessment' is distinct from 'PASS' then
    raise exception 'ONLY A PASSED ASSESSMENT CAN ISSUE A CREDENTIAL';
  end if;
  v_id := private.save_row(
    me, 'safety_training_records', null,
    p_fields || jsonb_build_object('workerId', p_worker_id, 'filePath', p_file_path, 'createdBy', me.id),
    '{worker_id, title, method, attended_on, provider, instructor, language, assessment, score, note, requirement_id, file_path, created_by}'
  );
  select * into v_training from safety_training_records where id = v_id;
  -- The certificate that he was to renew still counts.
  if v_training.assessment = 'FAIL' then
    perform private.tell_of_competence(me, p_worker_id, v_training.title || ' · TRAINING_FAILED');
  end if;
  if (p_fields ->> 'issueCredential')::boolean then
    v_credential := private.add_credential(me, p_worker_id, jsonb_build_object(
      'kind', coalesce(v_requirement.credential_kind, 'TRAINING'),
      'name', case
        when strpos(private.fold(v_training.title), private.fold(v_requirement.name_match)) = 0
          then format('%s (%s)', v_training.title, v_requirement.name_match)
        else v_training.title
      end,
      'activityKey', v_requirement.activity_key,
      'issuer', v_training.provider,
      'issuedAt', v_training.attended_on,
      'expiresAt', coalesce(
        private.typed(p_fields ->> 'expiresAt')::date,
        (v_training.attended_on + v_requirement.renewal_months * interval '1 month')::date
      ),
      'trainingId', v_training.id
    ), p_file_path);
  end if;
  return json_build_object('trainingId', v_training.id, 'credentialId', v_credential);
end
$$;

grant execute on function
  list_norva_site_safety_workers, save_norva_site_safety_worker, add_norva_site_safety_worker_credential,
  withdraw_norva_site_safety_worker_credential, set_norva_site_safety_credential_status,
  list_norva_site_safety_competency_requirements, save_norva_site_safety_competency_requirement,
  list_norva_site_safety_training_records, record_norva_site_safety_training
to authenticated;
