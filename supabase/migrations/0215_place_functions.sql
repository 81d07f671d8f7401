-- Refuses a client, a site or a project that is not the caller's organisation's.
create function private.check_place(
  me private.member, p_client uuid default null, p_site uuid default null, p_project uuid default null
) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_client is not null and not exists (
    select from safety_clients where id = p_client and organization_id = me.organization_id
  ) then
    raise exception 'CLIENT NOT FOUND IN THIS ORGANIZATION';
  elsif p_site is not null and not exists (
    select from safety_sites where id = p_site and organization_id = me.organization_id
  ) then
    raise exception 'SITE NOT FOUND IN THIS ORGANIZATION';
  elsif p_project is not null and not exists (
    select from safety_projects where id = p_project and organization_id = me.organization_id
  ) then
    raise exception 'PROJECT NOT FOUND IN THIS ORGANIZATION';
  end if;
end
$$;

-- What is planned and kept on each project. An area adds its own count here when its records come.
create function private.count_on_project(p_project uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return json_build_object(
    'tasks', (select count(*) from safety_tasks where project_id = p_project and deleted_at is null),
    'methodStatements', 0,
    'assets', 0,
    'incidents', 0,
    'openCorrectiveActions', 0
  );
end
$$;

create function list_norva_site_safety_projects() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object(
    'sites', (
      select coalesce(json_agg(json_build_object(
        'id', site.id, 'name', site.name, 'location', location, 'status', site.status, 'clientId', client_id,
        'clientName', client.name, 'assets', 0,
        'projects', (select count(*) from safety_projects where site_id = site.id)
      ) order by lower(site.name), site.id), '[]')
      from safety_sites site left join safety_clients client on client.id = client_id
      where site.organization_id = me.organization_id
    ),
    'projects', (
      select coalesce(json_agg(json_build_object(
        'id', project.id, 'name', project.name, 'code', code, 'mocReference', moc_reference,
        'description', description, 'clientId', project.client_id, 'clientName', client.name, 'siteId', site_id,
        'siteName', site.name, 'startDate', start_date, 'endDate', end_date, 'status', project.status,
        'managerUserId', manager_user_id, 'managerName', manager.name, 'counts', private.count_on_project(project.id)
      ) order by lower(project.name), project.id), '[]')
      from safety_projects project
      left join safety_clients client on client.id = project.client_id
      left join safety_sites site on site.id = site_id
      left join private.people manager on manager.id = manager_user_id
      where project.organization_id = me.organization_id
    )
  );
end
$$;

-- A row with the fields that somebody sent, which the browser names in its own way: `siteId` is `site_id`.
create function private.with_fields(p_row anyelement, p_fields jsonb) returns anyelement
language sql stable set search_path = public, pg_temp as $$
  select jsonb_populate_record(p_row, coalesce(jsonb_object_agg(
    lower(regexp_replace(key, '([A-Z])', '_\1', 'g')), private.typed(value)
  ), '{}'))
  from jsonb_each_text(p_fields) field (key, value)
$$;

-- Adds a site, or changes the given fields of one.
create function save_norva_site_safety_site(p_site_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE SITES');
  v_id uuid := coalesce(p_site_id, gen_random_uuid());
  v safety_sites;
begin
  perform private.check_place(me, p_site => p_site_id);
  v.status := 'ACTIVE';
  if p_site_id is not null then
    select * into v from safety_sites where id = p_site_id for update;
  end if;
  v := private.with_fields(v, p_fields);
  if v.name is null then
    raise exception 'A SITE NAME IS REQUIRED';
  elsif (v.status in ('ACTIVE', 'CLOSED')) is not true then
    raise exception 'INVALID SITE STATUS';
  end if;
  perform private.check_place(me, p_client => v.client_id);
  insert into safety_sites (id, organization_id, name, location, status, client_id)
  values (v_id, me.organization_id, v.name, v.location, v.status, v.client_id)
  on conflict (id) do update set name = excluded.name, location = excluded.location, status = excluded.status,
    client_id = excluded.client_id;
  return json_build_object('siteId', v_id);
end
$$;

create function private.check_project(me private.member, v safety_projects) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if v.name is null then
    raise exception 'A PROJECT NAME IS REQUIRED';
  elsif (v.status in ('PLANNED', 'ACTIVE', 'ON_HOLD', 'CLOSED')) is not true then
    raise exception 'INVALID PROJECT STATUS';
  elsif v.end_date < v.start_date then
    raise exception 'THE END DATE IS BEFORE THE START DATE';
  elsif v.manager_user_id is not null and not exists (
    select from users where id = v.manager_user_id and organization_id = me.organization_id
  ) then
    raise exception 'THE PROJECT MANAGER MUST BE A MEMBER OF THIS ORGANIZATION';
  end if;
  perform private.check_place(me, p_client => v.client_id, p_site => v.site_id);
end
$$;

-- Adds a project, or changes the given fields of one.
create function save_norva_site_safety_project(p_project_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE PROJECTS');
  v_id uuid := coalesce(p_project_id, gen_random_uuid());
  v safety_projects;
begin
  perform private.check_place(me, p_project => p_project_id);
  v.status := 'ACTIVE';
  if p_project_id is not null then
    select * into v from safety_projects where id = p_project_id for update;
  end if;
  v := private.with_fields(v, p_fields);
  perform private.check_project(me, v);
  insert into safety_projects (
    id, organization_id, name, code, moc_reference, description, client_id, site_id, start_date, end_date, status,
    manager_user_id
  ) values (
    v_id, me.organization_id, v.name, v.code, v.moc_reference, v.description, v.client_id, v.site_id, v.start_date,
    v.end_date, v.status, v.manager_user_id
  )
  on conflict (id) do update set name = excluded.name, code = excluded.code, moc_reference = excluded.moc_reference,
    description = excluded.description, client_id = excluded.client_id, site_id = excluded.site_id,
    start_date = excluded.start_date, end_date = excluded.end_date, status = excluded.status,
    manager_user_id = excluded.manager_user_id;
  return json_build_object('projectId', v_id);
exception when unique_violation then
  raise exception 'THIS PROJECT CODE IS ALREADY USED';
end
$$;

-- Places a record on a project and a site, when its kind has them. A project with a site of its own decides the site.
create function set_norva_site_safety_record_scope(p_type text, p_id uuid, p_project_id uuid, p_site_id uuid)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_kind private.record_kinds := private.record_kind(p_type);
  v_site uuid := (select site_id from safety_projects where id = p_project_id);
begin
  if not exists (select from pg_attribute where attrelid = v_kind.records and attname = 'project_id') then
    raise exception 'INVALID RECORD TYPE';
  end if;
  perform private.require_edit(p_type, p_id);
  perform private.check_place(me, p_site => p_site_id, p_project => p_project_id);
  if v_site <> p_site_id then
    raise exception 'THIS SITE IS NOT THE PROJECT''S SITE';
  end if;
  v_site := coalesce(v_site, p_site_id);
  execute format('update %s set project_id = $1, site_id = $2 where id = $3', v_kind.records)
  using p_project_id, v_site, p_id;
  return json_build_object('projectId', p_project_id, 'siteId', v_site);
end
$$;

create function list_norva_site_safety_clients() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', client.id, 'name', name, 'clientType', client_type, 'contactName', contact_name, 'phone', phone,
      'email', email, 'address', address, 'taxNumber', tax_number, 'notes', notes, 'status', status,
      'projects', (
        select coalesce(json_agg(json_build_object('id', id, 'code', code, 'name', project.name) order by project.name), '[]')
        from safety_projects project where client_id = client.id
      ),
      'sites', (
        select coalesce(json_agg(json_build_object('name', site.name) order by site.name), '[]')
        from safety_sites site where client_id = client.id
      )
    ) order by lower(name), client.id), '[]')
    from safety_clients client where organization_id = me.organization_id
  );
end
$$;

-- Adds a client, or changes the given fields of one.
create function save_norva_site_safety_client(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE CLIENTS');
  v_id uuid := coalesce(p_id, gen_random_uuid());
  v safety_clients;
begin
  perform private.check_place(me, p_client => p_id);
  v.status := 'ACTIVE';
  v.client_type := 'COMPANY';
  if p_id is not null then
    select * into v from safety_clients where id = p_id for update;
  end if;
  v := private.with_fields(v, p_fields);
  if v.name is null then
    raise exception 'THE CLIENT NAME IS REQUIRED';
  elsif (v.client_type in ('COMPANY', 'GOVERNMENT', 'INDIVIDUAL', 'OTHER')) is not true then
    raise exception 'INVALID CLIENT TYPE';
  elsif (v.status in ('ACTIVE', 'INACTIVE')) is not true then
    raise exception 'INVALID CLIENT STATUS';
  end if;
  insert into safety_clients (
    id, organization_id, name, client_type, contact_name, phone, email, address, tax_number, notes, status
  ) values (
    v_id, me.organization_id, v.name, v.client_type, v.contact_name, v.phone, v.email, v.address, v.tax_number, v.notes,
    v.status
  )
  on conflict (id) do update set name = excluded.name, client_type = excluded.client_type,
    contact_name = excluded.contact_name, phone = excluded.phone, email = excluded.email, address = excluded.address,
    tax_number = excluded.tax_number, notes = excluded.notes, status = excluded.status;
  return json_build_object('clientId', v_id);
exception when unique_violation then
  raise exception 'A CLIENT WITH THIS NAME EXISTS';
end
$$;

grant execute on function
  list_norva_site_safety_projects, save_norva_site_safety_site, save_norva_site_safety_project,
  set_norva_site_safety_record_scope, list_norva_site_safety_clients, save_norva_site_safety_client
to authenticated;
