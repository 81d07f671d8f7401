-- Papers that areas keep in columns of their own, for the list of all files: certificates, trainings, contractors' documents,
-- safety data sheets and evacuation plans.

-- A stored file's name as its giver knows it, without the id before it.
create function private.name_of_file(p_path text) returns text
language sql stable as $$ select regexp_replace(storage.filename(p_path), '^[0-9a-f-]{36}-', '') $$;

create function private.files_of_papers(me private.member) returns setof json
language sql stable security definer set search_path = public, pg_temp as $$
  with paper (family, record_id, title, path, created_by, created_at) as (
    select 'WORKER', worker_id, name, file_path, created_by, created_at from safety_worker_credentials
    where organization_id = me.organization_id
    union all
    select 'WORKER', worker_id, title, file_path, created_by, created_at from safety_training_records
    where organization_id = me.organization_id
    union all
    select 'CONTRACTOR', contractor_id, name, file_path, created_by, created_at from safety_contractor_documents
    where organization_id = me.organization_id
    union all
    select 'CHEMICAL', id, private.name_of_file(sds_path), sds_path, created_by, created_at from safety_chemicals
    where organization_id = me.organization_id
    union all
    select 'EMERGENCY_PLAN', id, private.name_of_file(file_path), file_path, created_by, created_at from safety_emergency_plans
    where organization_id = me.organization_id
  ), file as materialized (
    -- A training and the certificate that came of it share one. What was attached, too, is in the list already.
    select distinct on (path) * from paper
    where path is not null and path not in (
      select file_url from safety_evidence where organization_id = me.organization_id and file_url is not null
    )
    order by path, created_at desc
  ), title as materialized (
    select family, title.*
    from (select family, array_agg(distinct record_id) as ids from file group by family) kind
    join private.record_kinds on key = family and private.opens_files(me, record_kinds)
    cross join lateral private.titles_of(family, array(select id from private.visible_records(family, ids))) title
  )
  select json_build_object(
    'id', path,
    'family', file.family,
    'group', heading,
    'groupAr', heading_ar,
    'record', title.name,
    'recordAr', name_ar,
    'recordId', record_id,
    'title', file.title,
    'path', path,
    'fileKind', case when path ~* '\.(png|jpe?g|webp)$' then 'PHOTO' else 'DOCUMENT' end,
    'bucket', 'task-evidence',
    'by', person.name,
    'at', created_at
  )
  from file join title on title.family = file.family and title.id = record_id
  left join private.people person on person.id = created_by
  order by created_at desc, path
$$;
