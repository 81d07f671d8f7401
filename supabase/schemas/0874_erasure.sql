-- Erasing a worker: their records stay and count, and nothing in them tells who it was. What was approved or signed keeps
-- its words, since others answered for them.

alter table safety_workers add column anonymized_at timestamptz;
alter table safety_time_people add column forgotten_at timestamptz;

create function private.keep_forgotten() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  new.name := old.name;
  new.worker_code := null;
  new.job_title := null;
  return new;
end
$$;
-- The product knows the person still, and tells of them with every reading.
create trigger keep_forgotten before update on safety_time_people
  for each row when (old.forgotten_at is not null) execute function private.keep_forgotten();

create function private.keep_anonymized() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  raise exception 'THIS WORKER WAS ANONYMISED';
end
$$;
create trigger keep_anonymized before update on safety_workers for each row when (
  old.anonymized_at is not null and (new.full_name, new.national_id, new.phone, new.worker_code, new.notes)
    is distinct from (old.full_name, old.national_id, old.phone, old.worker_code, old.notes)
) execute function private.keep_anonymized();

-- Erased workers whose names are still looked for in what people wrote. In a large organisation that takes longer than a
-- request may, and timed work goes on with it.
create table private.unfinished_erasures (
  worker_id uuid primary key references safety_workers,
  -- The worker's row as it was.
  worker jsonb not null,
  searched regclass[] not null default '{}',
  began_at timestamptz not null default now()
);
alter table private.unfinished_erasures enable row level security;

-- A name as it is looked for in texts: with its marks, and without the differences that nobody hears, in Arabic too, where
-- "عبد الله" is also written as one word.
create function private.spoken(p_name text) returns text
language sql immutable set search_path = public, pg_temp as $$
  select regexp_replace(translate(
    lower(regexp_replace(private.typed(regexp_replace(p_name, '[\u064b-\u0652\u0640]', '', 'g')), '\s+', ' ', 'g')),
    'أإآٱىة', 'اااايه'
  ), '(^| )عبد ال', '\1عبدال', 'g')
$$;

-- Every name that the organisation knows a person by, and which worker that is.
create function private.known_names(p_organization uuid) returns table (name text, worker_id uuid)
language sql stable security definer set search_path = public, pg_temp as $$
  select private.spoken(name), worker_id from (
    select full_name, id from safety_workers where organization_id = p_organization
    union all
    select name, worker_id from safety_time_people where organization_id = p_organization
    union all
    select full_name, null from users where organization_id = p_organization
    union all
    select full_name, null from safety_contractor_officers where organization_id = p_organization
    union all
    select worker ->> 'full_name', worker_id from private.unfinished_erasures
    where worker ->> 'organization_id' = p_organization::text
  ) known (name, worker_id)
$$;

-- A spoken text as an expression that finds every way of writing it.
create function private.pattern_of_text(p_text text) returns text
language sql immutable set search_path = public, pg_temp as $$
  select replace(replace(replace(replace(replace(
    regexp_replace(p_text, '([^[:alnum:][:space:]])', '\\\1', 'g'),
    'ا', '[اأإآٱ]'), 'ي', '[يى]'), 'ه', '[هة]'), ' ', '(\s|\\n)+'), 'عبد[', 'عبد(\s|\\n)*[')
$$;

-- Finds a name in a row that was turned into JSON, also as others spell it, and not as a part of somebody else's name.
create function private.pattern_of_name(p_organization uuid, p_name text) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  with wanted as (
    select private.spoken(p_name) as name
  ), longer as (
    select distinct
      private.pattern_of_text(left(known.name, strpos(known.name, wanted.name) - 1)) as before,
      private.pattern_of_text(substr(known.name, strpos(known.name, wanted.name) + length(wanted.name))) as after
    from private.known_names(p_organization) known, wanted
    where known.name <> wanted.name and strpos(known.name, wanted.name) > 0
  )
  select concat(
    -- A new line within a text is written as \n.
    '(?<![^\\][a-z0-9])',
    '(?<!' || (select string_agg(before, '|') from longer where before <> '') || ')',
    private.pattern_of_text(name),
    '(?![a-z0-9\u0621-\u064a])',
    '(?!' || (select string_agg(after, '|') from longer where after <> '') || ')'
  )
  from wanted
$$;

-- Those columns of a row that stay as they are: because somebody approved or signed them, or for a court.
create function private.fixed_columns(p_table regclass, p_row jsonb) returns text[]
language sql stable security definer set search_path = public, pg_temp as $$
  select case
    when p_table = 'safety_permits'::regclass and exists (select from safety_permit_signoffs where permit_id = (p_row ->> 'id')::uuid)
      then '{description, area, performer_company, performer_name, details}'
    when p_table = 'safety_permit_checks'::regclass
      and exists (select from safety_permit_signoffs where permit_id = (p_row ->> 'permit_id')::uuid)
      or p_table = 'safety_risk_assessment_rows'::regclass and exists (
        select from safety_risk_assessments where id = (p_row ->> 'risk_assessment_id')::uuid and status = 'APPROVED'
      )
      or p_table in ('safety_method_statements'::regclass, 'safety_risk_assessments', 'safety_lift_plans')
        and p_row ->> 'status' in ('APPROVED', 'SUPERSEDED')
      or exists (
        select from privacy_legal_holds where released_at is null
          and subject_id::text in (p_row ->> 'id', p_row ->> 'incident_id', p_row ->> 'permit_id')
      )
      then array(select jsonb_object_keys(p_row))
    else '{}'
  end
$$;

-- The tables in which an organisation's people write, the columns that hold texts, and how its rows are told: by its own
-- id, or by what they belong to. Companies and places are often named after people, and nobody could mend their names.
-- Accounts are ended by whoever manages them. A calculation is fixed once it is saved, and so is the library, with what
-- follows from it. What was signed names workers by their ids.
create function private.written_tables() returns table (id oid, columns text, belongs text)
language sql stable security definer set search_path = public, pg_temp as $$
  with owned as (
    select attrelid as id from pg_attribute where attname = 'organization_id' and not attisdropped
  )
  select known.id, string_agg(quote_ident(attname), ', '), case
    when known.id in (select id from owned) then 'organization_id = $1'
    when name = 'outbox' then 'message ->> ''organization'' = $1::text'
    else (
      select format('%I in (select id from %s where organization_id = $1)', parent.attname, confrelid::regclass)
      from pg_constraint join pg_attribute parent on parent.attrelid = conrelid and parent.attnum = conkey[1] and attnotnull
      where conrelid = known.id and contype = 'f' and confrelid in (select id from owned) limit 1
    )
  end
  from private.tables_of_this_system() known join pg_attribute texts on attrelid = known.id and attnum > 0
  where atttypid in ('text'::regtype, 'text[]'::regtype, 'jsonb'::regtype) and attgenerated = '' and not attisdropped
    -- Renaming a file's path would lose the file.
    and attname !~ '(^status|path|url)$'
    and name !~ concat(
      '^(users|contractors|contractor_users|invitations|unfinished_erasures|.*_audit_log|safety_(clients|projects|sites|',
      'calculations|engineering_calculations|permit_signoffs|requirements|policy_rules|reference_.*))$'
    )
  group by known.id, name
$$;

-- What stands in the place of an erased worker's name. It tells apart whom the same report names, and nothing else, and
-- reads the same in every language.
create function private.name_of_erased(p_worker uuid) returns text
language sql immutable set search_path = public, pg_temp as $$ select '••• ' || upper(left(md5(p_worker::text), 6)) $$;

-- Looks for an erased worker in the next tables, the smallest first, until it has read as much as a request has time for.
--
-- Where the worker's id, number or phone stands, and in what is written about an accident in which they were hurt, all that
-- tells who it was is replaced. Elsewhere a name is only replaced where no further word stands beside it: "Taha Hussein" is
-- not "Taha Hussein Nour", nor a street. One that others have as well, or that is a single word, is not looked for there at
-- all.
create function private.go_on_erasing(p_worker uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_erasure private.unfinished_erasures;
  v_worker safety_workers;
  v_new_name text := private.name_of_erased(p_worker);
  v_name text;
  v_number text;
  v_digits text;
  v_phone text;
  v_accidents text;
  v_is_alone boolean;
  v_table record;
  v_read bigint := 0;
begin
  select * into v_erasure from private.unfinished_erasures where worker_id = p_worker for update;
  v_worker := jsonb_populate_record(null::safety_workers, v_erasure.worker);
  v_name := private.pattern_of_name(v_worker.organization_id, v_worker.full_name)
    -- Where two have one name, their codes follow it.
    || coalesce('( · ' || private.pattern_of_text(v_worker.worker_code) || ')?', '');
  v_number := case when length(v_worker.national_id) > 5 then private.pattern_of_text(v_worker.national_id) end;
  v_digits := right(regexp_replace(v_worker.phone, '\D', '', 'g'), 9);
  -- Crews are often registered with their foreman's number, which tells nobody apart.
  v_phone := case when length(v_digits) > 6 and not exists (
    select from (
      select phone from safety_workers where organization_id = v_worker.organization_id
      union all
      select phone from contractors where organization_id = v_worker.organization_id
    ) others
    where right(regexp_replace(phone, '\D', '', 'g'), 9) = v_digits
  ) then regexp_replace(v_digits, '(.)(?=.)', '\1[ ().-]*', 'g') end;
  v_is_alone := private.spoken(v_worker.full_name) ~ ' ' and not exists (
    select from private.known_names(v_worker.organization_id)
    where name = private.spoken(v_worker.full_name) and worker_id is distinct from p_worker
  );
  -- An earlier call may have renamed them there.
  v_accidents := (
    select string_agg(incident_id::text, '|')
    from safety_incident_injuries cross join jsonb_to_recordset(injured_persons) hurt (name text)
    where organization_id = v_worker.organization_id
      and private.spoken(name) in (private.spoken(v_worker.full_name), private.spoken(v_new_name))
  );

  for v_table in
    select *, pg_table_size(id) as size from private.written_tables()
    where belongs is not null and id <> all (v_erasure.searched) order by size, id
  loop
    if v_read > 0 and v_read + v_table.size > 50000000 then
      update private.unfinished_erasures set searched = v_erasure.searched where worker_id = p_worker;
      return;
    end if;
    execute format($sql$
      with about as materialized (
        select place, words, regexp_replace(
          words, case when strpos(words, $4) > 0 or words ~* $6 then $2 else $7 end, $5, 'gi'
        ) as forgotten
        from (select ctid as place, kept, kept::text as written from %1$s kept where %2$s offset 0) told
          cross join lateral (select to_jsonb(told.kept)::text as words offset 0) row
        where written ~* $3 or strpos(written, $4) > 0
      ), untranslated as (
        delete from learned_translations where organization_id = $1 and source_hash in (
          select sha256(convert_to(leaf #>> '{}', 'UTF8'))
          from about, jsonb_path_query(words::jsonb, '$.** ? (@.type() == "string")') leaf
          where forgotten <> words and leaf::text ~* $2
        )
      )
      update %1$s kept set (%3$s) = (
        select %3$s from jsonb_populate_record(kept, forgotten::jsonb - private.fixed_columns(%4$s, words::jsonb))
      )
      from about where kept.ctid = place and forgotten <> words
    $sql$, v_table.id::regclass, v_table.belongs, v_table.columns, v_table.id)
    using v_worker.organization_id, concat_ws('|', v_name, v_number, '(\+[0-9]{1,3} ?)?[0-9]*' || v_phone),
      -- Without what stands around a name, which would make the search five times as long.
      nullif(concat_ws(
        '|', case when v_is_alone then private.pattern_of_text(private.spoken(v_worker.full_name)) end, v_number, v_phone
      ), ''), p_worker::text, v_new_name, nullif(concat_ws('|', v_number, v_phone, v_accidents), ''),
      -- After a title, as in "Dr. Taha Hussein", it is somebody else as well.
      concat('(?<!([[:alnum:]&]|[[:alpha:]][.])\s+)', v_name, '(?!(\s+|-)[[:alnum:]&])');
    v_read := v_read + v_table.size;
    v_erasure.searched := v_erasure.searched || v_table.id::regclass;
  end loop;

  -- Of what was signed, only his own place in the crew changes.
  update safety_permit_signoffs set content = content || jsonb_build_object('workers', (
    select jsonb_agg(case
      when worker ->> 'id' = p_worker::text then worker || jsonb_build_object('name', v_new_name, 'number', null)
      else worker
    end order by place)
    from jsonb_array_elements(content -> 'workers') with ordinality listed (worker, place)
  ))
  where permit_id in (select id from safety_permits where organization_id = v_worker.organization_id)
    and content -> 'workers' @> jsonb_build_array(jsonb_build_object('id', p_worker)) and not private.is_held('PERMIT', permit_id);
  update safety_portal_submissions set payload = payload - '{nationalId, phone, workerCode, notes}'::text[]
  where organization_id = v_worker.organization_id and (worker_id = p_worker or payload ->> 'fullName' = v_new_name);
  update safety_worker_reports set reporter_name = null, reporter_contact = null, worker_code = null, anonymous = true
  where organization_id = v_worker.organization_id
    and (lower(worker_code) = lower(v_worker.worker_code) or reporter_name = v_new_name);
  delete from private.unfinished_erasures where worker_id = p_worker;
end
$$;

-- One worker at a time, and nobody who is under a legal hold since.
create function private.timed_work_of_erasures(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.go_on_erasing(worker_id) from (
    select worker_id from private.unfinished_erasures
    where worker ->> 'organization_id' = p_organization::text and not private.is_held('WORKER', worker_id)
    order by began_at limit 1
  ) next
$$;

-- The records whose files tell of a worker, such as a physician's findings.
create function private.records_with_files_of(p_worker uuid) returns table (entity_type text, entity_id uuid)
language sql stable security definer set search_path = public, pg_temp as $$
  select 'WORKER', p_worker
  union all
  select 'MEDICAL_EXAM', id from safety_medical_exams where worker_id = p_worker
$$;

-- Takes the files of a worker from their records, and answers where they lie, so that the caller removes them there. What
-- the papers were and how long they hold stays.
create function private.remove_files_of_worker(me private.member, p_worker uuid) returns text[]
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_paths text[] := array(
    select name from storage.objects, private.records_with_files_of(p_worker)
    where bucket_id = 'task-evidence' and starts_with(name, concat_ws('/', me.organization_id, entity_type, entity_id, ''))
  );
begin
  delete from safety_evidence where (entity_type, entity_id) in (select * from private.records_with_files_of(p_worker));
  update safety_worker_credentials set file_path = null where worker_id = p_worker and file_path is not null;
  update safety_training_records set file_path = null where worker_id = p_worker and file_path is not null;
  update safety_portal_submissions set file_path = null where worker_id = p_worker and file_path is not null;
  insert into private.removed_files select path, me.id from unnest(v_paths) path
  on conflict (path) do update set removed_by = excluded.removed_by;
  return v_paths;
end
$$;

-- Answers the paths of the worker's files, which the caller removes from the storage.
create function private.anonymize_worker(me private.member, p_worker uuid) returns text[]
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_worker safety_workers;
  v_name text := private.name_of_erased(p_worker);
  v_files text[];
begin
  select * into v_worker from safety_workers where id = p_worker for update;
  -- Whoever only stands in old attendance is not linked yet.
  update safety_time_people set worker_id = p_worker
  where organization_id = v_worker.organization_id and private.spoken(name) = private.spoken(v_worker.full_name)
    and worker_id is null and (
      select count(*) = 2 from private.known_names(v_worker.organization_id) known
      where known.name = private.spoken(v_worker.full_name)
    );
  -- Somebody may ask a second time.
  insert into private.unfinished_erasures (worker_id, worker) values (p_worker, to_jsonb(v_worker)) on conflict do nothing;

  delete from learned_translations where organization_id = v_worker.organization_id and source_hash in (
    select sha256(convert_to(words, 'UTF8')) from (
      select title from safety_evidence join private.records_with_files_of(p_worker) using (entity_type, entity_id)
      union all
      select subject_description from data_subject_requests where worker_id = p_worker
      union all
      select v_worker.notes
    ) told (words)
  );
  v_files := private.remove_files_of_worker(me, p_worker);
  -- Whoever asked may have written the name in another alphabet.
  with asked as (
    update data_subject_requests set subject_description = v_name where worker_id = p_worker returning id
  )
  update notifications set body = v_name, data = jsonb_build_object('subject', v_name)
  from asked where related_entity_id = asked.id;
  update safety_toolbox_attendance set attendee_name = v_name where worker_id = p_worker;
  update safety_time_people set name = v_name, worker_code = null, job_title = null, forgotten_at = now()
  where worker_id = p_worker;
  update safety_qr_tokens set revoked_at = now(), revoked_reason = 'Anonymised'
  where entity_type = 'WORKER' and entity_id = p_worker and revoked_at is null;
  update safety_workers set
    full_name = v_name, worker_code = null, national_id = null, phone = null, notes = null, status = 'INACTIVE',
    anonymized_at = now()
  where id = p_worker;
  perform private.go_on_erasing(p_worker);
  return v_files;
end
$$;

-- What has to be kept about a worker, as counts by kind.
create function private.kept_of_worker(p_worker uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_object_agg(kind, count) from (
    select 'legalHolds' as kind, count(*) from privacy_legal_holds
    where subject_type = 'WORKER' and subject_id = p_worker and released_at is null
    union all
    select 'permitAcknowledgements', count(*) from safety_permit_workers
    where worker_id = p_worker and acknowledged_at is not null
    union all
    select 'permitAssignments', count(*) from safety_permit_workers where worker_id = p_worker
    union all
    select 'toolboxAttendance', count(*) from safety_toolbox_attendance where worker_id = p_worker
    union all
    select 'trainingRecords', count(*) from safety_training_records where worker_id = p_worker
    union all
    select 'medicalExams', count(*) from safety_medical_exams where worker_id = p_worker
  ) kept where count > 0
$$;
