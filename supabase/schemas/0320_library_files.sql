-- Every file that the caller may open, wherever in the application it was added. Kinds of record say in `record_kinds`
-- what their files are sorted under; files that belong to no record bring a category of their own. An area that keeps
-- files in tables of its own adds them by a function such as `private.files_of_references(me)`.

create function private.files_of_records(me private.member) returns setof json
language sql stable security definer set search_path = public, pg_temp as $$
  with visible as materialized (select * from private.my_records_with_evidence()), title as materialized (
    select entity_type, title.*
    from (select entity_type, array_agg(entity_id) as ids from visible group by entity_type) kind
    cross join lateral private.titles_of(entity_type, ids) title
  )
  select json_build_object(
    'id', evidence.id,
    'family', evidence.entity_type,
    'group', coalesce(category, heading),
    'groupAr', heading_ar,
    'record', title.name,
    'recordAr', name_ar,
    'recordId', evidence.entity_id,
    'title', evidence.title,
    'path', case when file_kind <> 'LINK' then file_url end,
    'url', case when file_kind = 'LINK' then file_url end,
    'fileKind', file_kind,
    'bucket', 'task-evidence',
    'by', person.name,
    'capturedBy', captured_by,
    'at', captured_at
  )
  from safety_evidence evidence
  join visible on visible.entity_type = evidence.entity_type and visible.entity_id = evidence.entity_id
  left join title on title.entity_type = evidence.entity_type and title.id = evidence.entity_id
  left join private.people person on person.id = captured_by
  where evidence.organization_id = me.organization_id and document_kind is distinct from 'SIGNATURE'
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
  v_area regproc;
  v_files json[] := '{}';
begin
  for v_area in select private.areas_that('files') loop
    execute format('select $1 || array(select %s($2))', v_area) into v_files using v_files, me;
  end loop;
  return array_to_json(v_files);
end
$$;
grant execute on function list_norva_site_safety_library_files to authenticated;
