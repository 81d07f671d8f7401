-- Every file that the caller may open, wherever in the application it was added. Kinds of record say in `record_kinds`
-- what their files are sorted under; files that belong to no record bring a category of their own.

create function private.files_of_records(me private.member) returns setof json
language sql stable security definer set search_path = public, pg_temp as $$
  with records as materialized (
    select key, id, record from private.record_kinds cross join lateral private.visible_records(key)
  )
  select json_build_object(
    'id', evidence.id,
    'family', entity_type,
    'group', coalesce(category, record ->> group_column),
    'groupAr', record ->> (group_column || '_ar'),
    'record', record ->> name_column,
    'recordAr', record ->> (name_column || '_ar'),
    'recordId', entity_id,
    'title', evidence.title,
    'path', case when file_kind <> 'LINK' then file_url end,
    'url', case when file_kind = 'LINK' then file_url end,
    'fileKind', file_kind,
    'bucket', 'task-evidence',
    'by', name,
    'at', captured_at
  )
  from safety_evidence evidence
  join private.record_kinds kind on kind.key = entity_type
  left join records on records.key = entity_type and records.id = entity_id
  left join private.people on people.id = captured_by
  where evidence.organization_id = me.organization_id and document_kind is distinct from 'SIGNATURE'
    and (records.id is not null or kind.records is null and (me.role = 'owner' or me.role = any (readers)))
  order by captured_at desc, evidence.id
$$;

create function private.files_of_references(me private.member) returns setof json
language sql stable security definer set search_path = public, pg_temp as $$
  select json_build_object(
    'id', file.id,
    'family', 'REFERENCES',
    'group', reference_type,
    'record', title,
    'recordAr', title_ar,
    'recordId', reference.id,
    'title', storage.filename(storage_path),
    'path', storage_path,
    'fileKind', case when file_type like 'image/%' then 'PHOTO' else 'DOCUMENT' end,
    'bucket', 'reference-library-sources',
    'by', name,
    'at', uploaded_at
  )
  from safety_reference_source_files file
  join safety_requirements reference on reference.id = reference_id
  left join private.people on people.id = uploaded_by
  where file.organization_id is null or file.organization_id = me.organization_id
  order by uploaded_at desc, file.id
$$;

create function list_norva_site_safety_library_files() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(file), '[]') from (
      select private.files_of_references(me) as file
      union all
      select private.files_of_records(me)
    ) files
  );
end
$$;
grant execute on function list_norva_site_safety_library_files to authenticated;
