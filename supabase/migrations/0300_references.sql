-- The library of what governs safety work: laws, standards, and an organisation's own documents, which count once they
-- are reviewed. Rows without an organisation are global: read by every member, changed by nobody here.

create table safety_country_profiles (
  country_code text primary key check (country_code ~ '^[A-Z]{2}$'),
  name text not null
);

-- Rules that callers can break are named with the sentence that refuses them.
create table safety_requirements (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  reference_type text not null constraint "INVALID REFERENCE TYPE" check (reference_type in (
    'LAW', 'MINISTERIAL_DECISION', 'OFFICIAL_GUIDANCE', 'INTERNATIONAL_STANDARD', 'CLIENT_REQUIREMENT',
    'PROJECT_REQUIREMENT', 'COMPANY_POLICY', 'COMPANY_PROCEDURE', 'COMPANY_RECOMMENDATION', 'APPROVED_BEST_PRACTICE',
    'OTHER'
  )),
  title text not null constraint "TITLE IS REQUIRED" check (title ~ '\S'),
  title_ar text,
  issuing_organization text not null constraint "AUTHORITY IS REQUIRED" check (issuing_organization ~ '\S'),
  issuing_organization_ar text,
  country_code text references safety_country_profiles,
  activity_key text,
  jurisdiction text,
  version text,
  effective_date date,
  expiry_date date,
  status text not null default 'DRAFT' check (status in (
    'DRAFT', 'UNDER_REVIEW', 'APPROVED_ACTIVE', 'REJECTED', 'SUPERSEDED', 'EXPIRED', 'ARCHIVED'
  )),
  -- An address, or words that say where the source lies.
  source_file_url text,
  applicability text,
  applicability_ar text,
  binding_level text constraint "INVALID BINDING LEVEL" check (
    binding_level in ('BINDING', 'GUIDANCE', 'RECOMMENDATION')
  ),
  -- Among references on one subject, the lower number is asked first.
  authority_precedence int,
  created_by uuid references users,
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  approved_by uuid references users,
  approved_at timestamptz,
  rejection_reason text,
  supersedes_id uuid references safety_requirements,
  superseded_by_id uuid references safety_requirements,
  supersession_reason text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on safety_requirements (organization_id, created_at desc, id);
create index on safety_requirements (country_code);
create index on safety_requirements (created_by);
create index on safety_requirements (reviewed_by);
create index on safety_requirements (approved_by);
create index on safety_requirements (supersedes_id);
create index on safety_requirements (superseded_by_id);

create table safety_reference_source_files (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  reference_id uuid not null references safety_requirements,
  storage_path text not null unique,
  source_url text,
  file_type text not null,
  file_size bigint not null,
  checksum_sha256 text check (checksum_sha256 ~ '^[0-9a-f]{64}$'),
  uploaded_by uuid references users,
  uploaded_at timestamptz not null default now(),
  extraction_status text not null default 'NOT_ATTEMPTED' check (
    extraction_status in ('NOT_ATTEMPTED', 'PROCESSING', 'SUCCEEDED', 'FAILED', 'REQUIRES_OCR')
  ),
  extraction_started_at timestamptz,
  extraction_started_by uuid references users,
  extracted_text text,
  extraction_error text,
  extracted_at timestamptz
);
create index on safety_reference_source_files (reference_id, uploaded_at desc);
create index on safety_reference_source_files (organization_id);
create index on safety_reference_source_files (uploaded_by);
create index on safety_reference_source_files (extraction_started_by);

create table safety_reference_audit_log (
  id bigint generated always as identity primary key,
  organization_id uuid references organizations,
  reference_id uuid not null references safety_requirements,
  action text not null check (action in (
    'CREATED', 'UPLOADED', 'EXTRACTED', 'CLASSIFIED', 'MODIFIED', 'SUBMITTED_FOR_REVIEW', 'APPROVED', 'REJECTED',
    'ACTIVATED', 'SUPERSEDED', 'EXPIRED', 'ARCHIVED', 'INDEXED', 'REINDEXED', 'INDEX_FAILED'
  )),
  -- None for what the provider did.
  actor_user_id uuid references users,
  before_state jsonb,
  after_state jsonb,
  -- What happens in one go keeps its order.
  created_at timestamptz not null default clock_timestamp()
);
create index on safety_reference_audit_log (reference_id, created_at);
create index on safety_reference_audit_log (organization_id);
create index on safety_reference_audit_log (actor_user_id);

-- Where official texts can be found. Nothing is fetched from there.
create table safety_country_source_registry (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  -- None for an international source.
  country_code text references safety_country_profiles,
  authority text not null constraint "AUTHORITY IS REQUIRED" check (authority ~ '\S'),
  authority_ar text,
  source_name text not null constraint "SOURCE NAME IS REQUIRED" check (source_name ~ '\S'),
  source_url text not null constraint "SOURCE URL IS REQUIRED" check (source_url ~ '\S'),
  source_type text not null constraint "INVALID SOURCE TYPE" check (source_type in (
    'GOVERNMENT_PORTAL', 'MINISTRY_DOCUMENT', 'INTERNATIONAL_STANDARD_BODY', 'THIRD_PARTY_MIRROR', 'OTHER'
  )),
  jurisdiction text,
  is_active boolean not null default true,
  retrieval_status text not null default 'NOT_RETRIEVED' check (
    retrieval_status in ('NOT_RETRIEVED', 'RETRIEVED', 'RETRIEVAL_FAILED', 'STALE')
  ),
  last_checked_at timestamptz,
  last_retrieved_at timestamptz,
  notes text,
  notes_ar text,
  created_by uuid references users,
  created_at timestamptz not null default now()
);
create index on safety_country_source_registry (organization_id);
create index on safety_country_source_registry (country_code);
create index on safety_country_source_registry (created_by);

alter table safety_country_profiles enable row level security;
alter table safety_requirements enable row level security;
alter table safety_reference_source_files enable row level security;
alter table safety_reference_audit_log enable row level security;
alter table safety_country_source_registry enable row level security;

-- The caller's organisation and, for what is global, every member's.
create policy "members read the countries" on safety_country_profiles for select to authenticated
  using ((select private.my_organization()) is not null);
create policy "members read the library" on safety_requirements for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
create policy "members read the sources of references" on safety_reference_source_files for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
create policy "members read what became of references" on safety_reference_audit_log for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
create policy "members read the official sources" on safety_country_source_registry for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
grant select on
  safety_country_profiles, safety_requirements, safety_reference_source_files, safety_reference_audit_log,
  safety_country_source_registry
to authenticated;

-- Every change of a reference leaves a line with what it was and what it became, whoever makes it.
create function private.audit_reference() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  insert into safety_reference_audit_log (
    organization_id, reference_id, action, actor_user_id, before_state, after_state
  ) values (
    new.organization_id,
    new.id,
    case
      when tg_op = 'INSERT' then 'CREATED'
      when new.status = old.status then 'MODIFIED'
      when new.status = 'UNDER_REVIEW' then 'SUBMITTED_FOR_REVIEW'
      when new.status = 'APPROVED_ACTIVE' then 'APPROVED'
      else new.status
    end,
    (select id from private.find_member()),
    jsonb_strip_nulls(to_jsonb(old)),
    jsonb_strip_nulls(to_jsonb(new))
  );
  return new;
end
$$;
create trigger audit after insert or update on safety_requirements
  for each row execute function private.audit_reference();

-- Its source files are part of a reference: their text is left out, which may be a whole law.
create function private.audit_source_file() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  insert into safety_reference_audit_log (
    organization_id, reference_id, action, actor_user_id, before_state, after_state
  ) values (
    new.organization_id,
    new.reference_id,
    case tg_op when 'INSERT' then 'UPLOADED' else 'EXTRACTED' end,
    case tg_op when 'INSERT' then new.uploaded_by else new.extraction_started_by end,
    jsonb_strip_nulls(to_jsonb(old) - 'extracted_text'),
    jsonb_strip_nulls(to_jsonb(new) - 'extracted_text')
  );
  return new;
end
$$;
create trigger audit_upload after insert on safety_reference_source_files
  for each row execute function private.audit_source_file();
create trigger audit_extraction after update on safety_reference_source_files
  for each row when (new.extraction_status = 'SUCCEEDED') execute function private.audit_source_file();

-- The status of a reference that the caller's organisation may change; refuses any other. `p_which` tells two of them
-- apart. A global one may replace another, which leaves it as it is.
create function private.reference_status(me private.member, p_id uuid, p_which text default '') returns text
language plpgsql set search_path = public, pg_temp as $$
declare
  v_organization uuid;
  v_status text;
begin
  select organization_id, status into v_organization, v_status from safety_requirements where id = p_id;
  if v_status is null then
    raise exception '%REFERENCE NOT FOUND', p_which;
  elsif v_organization <> me.organization_id then
    raise exception '%REFERENCE NOT FOUND IN THIS ORGANIZATION', p_which;
  elsif v_organization is null and p_which <> 'NEW ' then
    raise exception 'GLOBAL REFERENCES CAN ONLY BE CHANGED BY NORVA';
  end if;
  return v_status;
end
$$;

-- Adds a reference to the caller's organisation, as a draft.
create function create_norva_site_safety_reference(
  p_reference_type text,
  p_title text,
  p_issuing_organization text,
  p_country_code text,
  p_activity_key text,
  p_jurisdiction text,
  p_version text,
  p_effective_date date,
  p_expiry_date date,
  p_source_file_url text,
  p_applicability text,
  p_binding_level text,
  p_organization_scoped boolean
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'NOT AUTHORIZED');
  v_refusal text;
  v_id uuid;
begin
  if p_organization_scoped is not true then
    raise exception 'GLOBAL REFERENCES CAN ONLY BE ADDED BY NORVA';
  elsif p_country_code not in (select country_code from safety_country_profiles) then
    raise exception 'UNKNOWN COUNTRY CODE: %', p_country_code;
  elsif p_activity_key not in (select activity_key from safety_activities) then
    raise exception 'UNKNOWN ACTIVITY';
  end if;
  insert into safety_requirements (
    organization_id, created_by, reference_type, title, issuing_organization, country_code, activity_key, jurisdiction,
    version, effective_date, expiry_date, source_file_url, applicability, binding_level
  ) values (
    me.organization_id, me.id, coalesce(p_reference_type, ''), coalesce(private.typed(p_title), ''),
    coalesce(private.typed(p_issuing_organization), ''), p_country_code, p_activity_key, p_jurisdiction,
    p_version, p_effective_date, p_expiry_date, p_source_file_url, p_applicability, p_binding_level
  ) returning id into v_id;
  return json_build_object('success', true, 'referenceId', v_id);
exception when check_violation then
  get stacked diagnostics v_refusal = constraint_name;
  raise exception using message = v_refusal;
end
$$;

-- Notes a file that was uploaded for a reference. Asked again after a lost answer, it notes the file once.
create function record_norva_site_safety_reference_source_file(
  p_reference_id uuid,
  p_storage_path text,
  p_file_type text,
  p_file_size bigint,
  p_checksum_sha256 text,
  p_source_url text
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'NOT AUTHORIZED');
begin
  perform private.reference_status(me, p_reference_id);
  if storage.foldername(p_storage_path) is distinct from array[me.organization_id::text, p_reference_id::text] then
    raise exception 'FILE PATH IS NOT IN YOUR FOLDER';
  end if;
  insert into safety_reference_source_files (
    organization_id, reference_id, storage_path, file_type, file_size, checksum_sha256, source_url, uploaded_by
  ) values (
    me.organization_id, p_reference_id, p_storage_path, p_file_type, p_file_size, p_checksum_sha256, p_source_url, me.id
  ) on conflict (storage_path) do nothing;
  return json_build_object('success', true);
end
$$;

-- Hands a draft over for review. Every member may.
create function submit_norva_site_safety_reference_for_review(p_reference_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  update safety_requirements set status = 'UNDER_REVIEW', updated_at = now()
  where id = p_reference_id and organization_id = me.organization_id and status = 'DRAFT';
  if not found then
    raise exception 'ONLY A DRAFT REFERENCE CAN BE SUBMITTED FOR REVIEW (current status: %)',
      private.reference_status(me, p_reference_id);
  end if;
  return json_build_object('success', true);
end
$$;

-- What a decision makes of a reference, or of a rule that was taken from one. A rejection needs its reason.
create function private.decided_status(p_decision text, p_reason text) returns text
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  case p_decision
    when 'APPROVED' then return 'APPROVED_ACTIVE';
    when 'REJECTED' then
      if private.typed(p_reason) is null then
        raise exception 'A REJECTION REASON IS REQUIRED';
      end if;
      return 'REJECTED';
    else raise exception 'INVALID DECISION';
  end case;
end
$$;

-- Decides whether a reference counts.
create function review_norva_site_safety_reference(p_reference_id uuid, p_decision text, p_rejection_reason text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY REVIEW A REFERENCE');
  v_approver uuid := case p_decision when 'APPROVED' then me.id end;
  v_status text := private.decided_status(p_decision, p_rejection_reason);
begin
  update safety_requirements set
    status = v_status, updated_at = now(), reviewed_by = me.id, reviewed_at = now(), approved_by = v_approver,
    approved_at = case when v_approver is not null then now() end,
    rejection_reason = case v_status when 'REJECTED' then private.typed(p_rejection_reason) end
  where id = p_reference_id and organization_id = me.organization_id and status = 'UNDER_REVIEW';
  if not found then
    raise exception 'ONLY A REFERENCE UNDER REVIEW CAN BE DECIDED (current status: %)',
      private.reference_status(me, p_reference_id);
  end if;
  return json_build_object('success', true, 'newStatus', v_status);
end
$$;

-- Puts an approved reference in the place of another.
create function supersede_norva_site_safety_reference(p_old_reference_id uuid, p_new_reference_id uuid, p_reason text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY SUPERSEDE A REFERENCE');
  v_status text;
begin
  if p_old_reference_id = p_new_reference_id then
    raise exception 'A REFERENCE CANNOT SUPERSEDE ITSELF';
  elsif private.typed(p_reason) is null then
    raise exception 'A REASON IS REQUIRED';
  end if;
  -- Held in one order: of two people who put two references in each other's place, the second is refused.
  perform from safety_requirements where id in (p_old_reference_id, p_new_reference_id) order by id for update;
  v_status := private.reference_status(me, p_old_reference_id, 'OLD ');
  if exists (select from safety_requirements where id = p_old_reference_id and superseded_by_id is not null) then
    raise exception 'THIS REFERENCE HAS ALREADY BEEN SUPERSEDED';
  elsif v_status <> 'APPROVED_ACTIVE' then
    raise exception 'ONLY AN APPROVED_ACTIVE REFERENCE CAN BE SUPERSEDED (current status: %)', v_status;
  end if;
  v_status := private.reference_status(me, p_new_reference_id, 'NEW ');
  if v_status <> 'APPROVED_ACTIVE' then
    raise exception 'THE REPLACING REFERENCE MUST ITSELF BE APPROVED_ACTIVE (current status: %)', v_status;
  end if;
  update safety_requirements set
    status = 'SUPERSEDED', updated_at = now(), superseded_by_id = p_new_reference_id, supersession_reason = private.typed(p_reason)
  where id = p_old_reference_id;
  update safety_requirements set supersedes_id = p_old_reference_id, updated_at = now()
  where id = p_new_reference_id and organization_id = me.organization_id;
  return json_build_object('success', true);
end
$$;

-- Notes where official texts of a country, or of none, can be found.
create function create_norva_site_safety_country_source(
  p_country_code text,
  p_authority text,
  p_source_name text,
  p_source_url text,
  p_source_type text,
  p_jurisdiction text,
  p_notes text
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY ADD A COUNTRY SOURCE');
  v_refusal text;
begin
  if p_country_code not in (select country_code from safety_country_profiles) then
    raise exception 'UNKNOWN COUNTRY CODE: %', p_country_code;
  end if;
  insert into safety_country_source_registry (
    organization_id, created_by, country_code, authority, source_name, source_url, source_type, jurisdiction, notes
  ) values (
    me.organization_id, me.id, p_country_code, coalesce(private.typed(p_authority), ''), coalesce(private.typed(p_source_name), ''),
    coalesce(private.typed(p_source_url), ''), coalesce(p_source_type, ''), p_jurisdiction, p_notes
  );
  return json_build_object('success', true);
exception when check_violation then
  get stacked diagnostics v_refusal = constraint_name;
  raise exception using message = v_refusal;
end
$$;

-- Begins to read a file's text, and answers where the file lies. Answers only the status when there is nothing to do:
-- the text is known, or somebody's attempt still runs. An attempt that was cut off is taken over.
create function start_norva_site_safety_reference_extraction(p_source_file_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_file safety_reference_source_files;
begin
  update safety_reference_source_files set
    extraction_status = 'PROCESSING', extraction_started_at = now(), extraction_started_by = me.id,
    extraction_error = null
  where id = p_source_file_id and organization_id = me.organization_id and extraction_status <> 'SUCCEEDED'
    and (extraction_status <> 'PROCESSING' or extraction_started_at < now() - interval '5 minutes')
  returning * into v_file;
  if found then
    return json_build_object('path', v_file.storage_path);
  end if;
  select * into v_file from safety_reference_source_files
  where id = p_source_file_id and organization_id = me.organization_id;
  if not found then
    raise exception 'SOURCE FILE NOT FOUND';
  end if;
  return json_build_object('status', v_file.extraction_status);
end
$$;

grant execute on function
  create_norva_site_safety_reference, record_norva_site_safety_reference_source_file,
  submit_norva_site_safety_reference_for_review, review_norva_site_safety_reference,
  supersede_norva_site_safety_reference, create_norva_site_safety_country_source,
  start_norva_site_safety_reference_extraction
to authenticated;

-- Keeps what came of reading a file.
create function finish_norva_site_safety_reference_extraction(
  p_source_file_id uuid, p_status text, p_text text, p_error text
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if (p_status in ('SUCCEEDED', 'FAILED', 'REQUIRES_OCR')) is not true then
    raise exception 'INVALID EXTRACTION STATUS';
  end if;
  update safety_reference_source_files set
    extraction_status = p_status, extracted_text = p_text, extraction_error = p_error, extracted_at = now()
  where id = p_source_file_id and extraction_status = 'PROCESSING';
end
$$;
grant execute on function finish_norva_site_safety_reference_extraction to service_role;
