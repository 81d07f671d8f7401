-- Hazardous chemicals that are used or stored on site, as their safety data sheets describe them.
create table safety_chemicals (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  name text not null constraint "THE CHEMICAL NAME IS REQUIRED" check (name <> ''),
  trade_name text,
  cas_number text,
  supplier text,
  ghs_pictograms text[] not null default '{}' constraint "INVALID GHS PICTOGRAM" check (
    ghs_pictograms <@ '{GHS01, GHS02, GHS03, GHS04, GHS05, GHS06, GHS07, GHS08, GHS09}'
  ),
  signal_word text constraint "INVALID SIGNAL WORD" check (signal_word in ('DANGER', 'WARNING', 'NONE')),
  hazard_statements text,
  storage_location text,
  max_quantity numeric constraint "A VALUE IS OUT OF RANGE" check (max_quantity >= 0),
  quantity_unit text,
  -- Whether the container says what it holds.
  label_in_place boolean not null default false,
  sds_revision_date date,
  sds_path text,
  -- When the authority was told that it is stored.
  authority_notified_at date,
  project_id uuid references safety_projects,
  notes text,
  status text not null default 'IN_USE' constraint "INVALID STATUS" check (status in ('IN_USE', 'DISCONTINUED')),
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on safety_chemicals (organization_id);
create index on safety_chemicals (project_id);
create index on safety_chemicals (created_by);
alter table safety_chemicals enable row level security;

-- People who work on permits only open the data sheets of what these name.
insert into private.record_kinds (key, records, name_column, readers) values (
  'CHEMICAL', 'safety_chemicals', 'name', '{admin, employee, supervisor, reviewer, viewer, work_supervisor}'
);

create table safety_permit_chemicals (
  permit_id uuid references safety_permits on delete cascade,
  chemical_id uuid references safety_chemicals,
  primary key (permit_id, chemical_id)
);
create index on safety_permit_chemicals (chemical_id);
alter table safety_permit_chemicals enable row level security;

create function private.chemical_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  with work as materialized (
    select id, project_id, private.place_of(private.words(area)) as place
    from safety_permits where id = any (p_permits) and permit_type = 'HOT_WORK'
  ), stored as materialized (
    select name, project_id, storage_location, private.place_of(private.words(storage_location)) as place
    from safety_chemicals where organization_id = p_organization and status = 'IN_USE' and 'GHS02' = any (ghs_pictograms)
  )
  select work.id, 'FLAMMABLE_STORES', jsonb_build_object(
    'typed', left(concat_ws(' · ', storage_location, string_agg(name, ' · ' order by name)), 300)
  )
  from work join stored on (stored.project_id <> work.project_id) is not true and private.may_lie_in(stored.place, work.place)
  group by work.id, storage_location
  union all
  -- The two may not meet, and this work may begin as soon as the hot work is handed back.
  select work.id, 'FIRE_WATCH_LASTS', jsonb_build_object('name', hot.permit_number, 'at', watched_until)
  from safety_permits work join safety_permits hot on hot.organization_id = p_organization and hot.permit_type = 'HOT_WORK'
    and hot.handed_back_at > now() - interval '1 day' and (
      hot.zone_id = work.zone_id
      or (hot.project_id <> work.project_id) is not true and (hot.zone_id <> work.zone_id) is not true
        and private.may_lie_in(private.place_of(private.words(hot.area)), private.place_of(private.words(work.area)))
    )
  cross join lateral private.fire_watch_until(hot) watched_until
  where work.id = any (p_permits) and work.permit_type = 'CHEMICALS' and watched_until > work.valid_from
  union all
  select permit_id, 'CHEMICAL_DISCONTINUED', jsonb_build_object('typed', name)
  from safety_permit_chemicals join safety_chemicals on id = chemical_id
  where permit_id = any (p_permits) and status = 'DISCONTINUED'
$$;

create function list_norva_site_safety_chemicals() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', id, 'name', name, 'tradeName', trade_name, 'casNumber', cas_number, 'supplier', supplier,
      'ghsPictograms', ghs_pictograms, 'signalWord', signal_word, 'hazardStatements', hazard_statements,
      'storageLocation', storage_location, 'maxQuantity', max_quantity, 'quantityUnit', quantity_unit,
      'labelInPlace', label_in_place, 'sdsRevisionDate', sds_revision_date, 'authorityNotifiedAt', authority_notified_at,
      'projectId', project_id, 'notes', notes, 'status', status, 'sdsPath', sds_path
    ) order by status desc, lower(name), id), '[]')
    from safety_chemicals where organization_id = me.organization_id
  );
end
$$;

create function save_norva_site_safety_chemical(p_id uuid, p_fields jsonb, p_sds_path text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  return json_build_object('chemicalId', private.save_with_file(
    me, 'CHEMICAL', p_id, p_fields,
    '{name, trade_name, cas_number, supplier, ghs_pictograms, signal_word, hazard_statements, storage_location,
      max_quantity, quantity_unit, label_in_place, sds_revision_date, authority_notified_at, project_id, notes, status}',
    'sds_path', p_sds_path
  ));
end
$$;

-- Says that a permit's work uses a chemical, as long as the permit is not finished.
create function link_norva_site_safety_permit_chemical(p_permit_id uuid, p_chemical_id uuid, p_link boolean) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
begin
  if not private.is_live(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif p_link and not exists (
    select from safety_chemicals
    where id = p_chemical_id and organization_id = v_permit.organization_id and status = 'IN_USE'
  ) then
    raise exception 'CHEMICAL NOT FOUND';
  end if;
  if p_link then
    insert into safety_permit_chemicals values (p_permit_id, p_chemical_id) on conflict do nothing;
    if found then
      perform private.have_read_again(p_permit_id);
    end if;
  else
    delete from safety_permit_chemicals where permit_id = p_permit_id and chemical_id = p_chemical_id;
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_chemicals, save_norva_site_safety_chemical, link_norva_site_safety_permit_chemical
to authenticated;

create function private.dashboard_of_chemicals(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('kpis', jsonb_build_object(
      'chemicalsInUse', count(*), 'chemicalsCompliant', count(*) filter (where sds_path is not null and label_in_place)
    ))
    from safety_chemicals where organization_id = me.organization_id and status = 'IN_USE'
  );
end
$$;

create function private.dashboard_sections_of_chemicals(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('evidenceGaps', coalesce(jsonb_agg(jsonb_build_object(
      'kind', 'CHEMICAL_NO_SDS', 'id', id, 'title', name
    ) order by lower(name)), '[]'))
    from safety_chemicals
    where organization_id = me.organization_id and status = 'IN_USE' and sds_path is null
  );
end
$$;

-- Who types "SDS" or "MSDS" looks for a chemical's safety data sheet.
create function private.search_of_chemicals() returns setof private.findable
language sql stable as $$
  select 'CHEMICAL', id, name, storage_location, concat_ws(' ', trade_name, cas_number, supplier, 'msds') from safety_chemicals
  where id in (select private.my_records('CHEMICAL'))
$$;
