-- Who signs as whom: people's numbers, what they do on site, and their approved signatures.

alter table users add column person_number text not null;
alter table users add unique (organization_id, person_number);

-- Numbers a new person within the organisation. Nobody gets an earlier number again, since people stay on record.
create function private.number_person() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_number int;
begin
  -- Two who are invited at once wait for each other.
  perform from organizations where id = new.organization_id for no key update;
  select count(*) + 1 into v_number from users where organization_id = new.organization_id;
  new.person_number := 'P-' || private.padded(v_number, 4);
  return new;
end
$$;
create trigger number_person before insert on users for each row execute function private.number_person();

-- Each replacement is a new version. Records keep the version that they were signed with.
create table user_signatures (
  user_id uuid not null references users,
  version int not null,
  -- In the bucket `task-evidence`.
  file_path text not null,
  status text not null default 'ACTIVE' check (status in ('ACTIVE', 'SUPERSEDED', 'SUSPENDED')),
  registered_at timestamptz not null default now(),
  primary key (user_id, version)
);
create unique index on user_signatures (user_id) where status = 'ACTIVE';
alter table user_signatures enable row level security;

create function list_norva_site_safety_job_functions() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  perform private.member();
  return (
    select json_agg(json_build_object(
      'key', key, 'nameEn', name_en, 'nameAr', name_ar, 'contractorSide', contractor_side, 'allowedRoles', allowed_roles
    ) order by position)
    from job_functions
  );
end
$$;

create function get_my_norva_site_safety_identity() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return (
    select json_build_object(
      'personNumber', person_number,
      'jobFunction', case when is_owner then 'ORGANIZATION_OWNER' else job_function end,
      'jobFunctionEn', name_en,
      'jobFunctionAr', name_ar,
      'signature', (
        select json_build_object('version', version) from user_signatures where user_id = me.id and status = 'ACTIVE'
      )
    )
    from users left join job_functions on key = job_function where id = me.id
  );
end
$$;

create function list_norva_site_safety_people_identity() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select json_agg(json_build_object(
      'userId', users.id,
      'personNumber', person_number,
      'jobFunction', case when is_owner then 'ORGANIZATION_OWNER' else job_function end,
      'contractorId', contractor_id,
      'contractorName', contractors.name,
      'signatureStatus', coalesce(latest.status, 'NONE'),
      'signatureVersion', latest.version
    ) order by person_number)
    from users
    left join contractors on contractors.id = contractor_id
    left join lateral (
      select status, version from user_signatures where user_id = users.id order by version desc limit 1
    ) latest on true
    where users.organization_id = me.organization_id
  );
end
$$;

-- Makes an image that the caller has stored their approved signature, in place of the one before.
create function register_norva_site_safety_signature(p_path text, p_confirmed boolean) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_type text;
  v_version int;
begin
  if p_confirmed is not true then
    raise exception 'CONFIRM THAT THIS IS YOUR SIGNATURE';
  end if;
  select metadata ->> 'mimetype' into v_type from storage.objects
  where bucket_id = 'task-evidence' and name = p_path
    and storage.foldername(name) = array[me.organization_id::text, 'SIGNATURE_CREDENTIAL', me.id::text];
  if not found then
    raise exception 'FILE PATH IS NOT IN YOUR FOLDER';
  elsif (v_type in ('image/png', 'image/jpeg')) is not true then
    raise exception 'INVALID FILE KIND';
  end if;
  -- Of two devices at once the second waits, and replaces the first one's.
  perform from users where id = me.id for update;
  update user_signatures set status = 'SUPERSEDED' where user_id = me.id and status = 'ACTIVE';
  insert into user_signatures (user_id, version, file_path)
  select me.id, coalesce(max(version), 0) + 1, p_path from user_signatures where user_id = me.id
  returning version into v_version;
  return json_build_object('version', v_version);
end
$$;

grant execute on function
  list_norva_site_safety_job_functions,
  get_my_norva_site_safety_identity, list_norva_site_safety_people_identity, register_norva_site_safety_signature
to authenticated;
