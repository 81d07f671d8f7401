-- The files that a reference's text stands in. They lie in the bucket `reference-library-sources`.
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
  -- While somebody reads it. A long file is read in several turns.
  extraction_started_at timestamptz,
  extraction_started_by uuid references users,
  extraction_attempts int not null default 0,
  pages_read int not null default 0,
  extracted_text text,
  extraction_error text,
  extracted_at timestamptz
);
create index on safety_reference_source_files (reference_id, uploaded_at desc);
create index on safety_reference_source_files (organization_id);
create index on safety_reference_source_files (uploaded_by);
create index on safety_reference_source_files (extraction_started_by);

alter table safety_reference_source_files enable row level security;
create policy "members read the sources of references" on safety_reference_source_files for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
grant select on safety_reference_source_files to authenticated;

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

-- Begins to read a file's text, or goes on with it, and answers where the file lies and how much of it is read. Answers
-- only the status when there is nothing to do: the text is known, or somebody else is reading. A turn that was cut off is
-- taken again.
create function start_norva_site_safety_reference_extraction(p_source_file_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_file safety_reference_source_files;
begin
  update safety_reference_source_files set
    extraction_status = 'PROCESSING', extraction_started_at = now(), extraction_started_by = me.id,
    extraction_attempts = case when extraction_started_at is null then 1 else extraction_attempts + 1 end
  where id = p_source_file_id and organization_id = me.organization_id and extraction_status <> 'SUCCEEDED'
    and (extraction_started_at is null or extraction_started_at < now() - interval '2 minutes')
  returning * into v_file;
  if found then
    return json_build_object(
      'path', v_file.storage_path, 'attempt', v_file.extraction_attempts, 'page', v_file.pages_read,
      'letters', coalesce(length(v_file.extracted_text), 0)
    );
  end if;
  select * into v_file from safety_reference_source_files
  where id = p_source_file_id and organization_id = me.organization_id;
  if not found then
    raise exception 'SOURCE FILE NOT FOUND';
  end if;
  return json_build_object('status', v_file.extraction_status);
end
$$;

-- Keeps what came of reading a file from this page on. When it goes on at `p_next`, whoever asks next takes that turn. Of
-- two that read the same pages, the second is forgotten.
create function save_norva_site_safety_reference_extraction(
  p_source_file_id uuid, p_page int, p_status text, p_next int, p_text text, p_error text
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if (p_status in ('NOT_ATTEMPTED', 'SUCCEEDED', 'FAILED', 'REQUIRES_OCR')) is not true then
    raise exception 'INVALID EXTRACTION STATUS';
  end if;
  update safety_reference_source_files set
    extraction_status = p_status, extraction_started_at = null, pages_read = coalesce(p_next, 0),
    extracted_text = case when p_error is null then concat_ws(E'\n', extracted_text, nullif(p_text, '')) end,
    extraction_error = p_error, extracted_at = case when p_next is null then now() end
  where id = p_source_file_id and extraction_status = 'PROCESSING' and pages_read = p_page;
end
$$;

grant execute on function
  record_norva_site_safety_reference_source_file, start_norva_site_safety_reference_extraction
to authenticated;
grant execute on function save_norva_site_safety_reference_extraction to service_role;
