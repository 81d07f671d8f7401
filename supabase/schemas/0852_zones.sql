-- The parts of a site, and what goes on in each now.
create table safety_zones (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  name text not null constraint "THE ZONE NAME IS REQUIRED" check (name <> ''),
  zone_type text not null default 'WORK_AREA' constraint "INVALID ZONE TYPE" check (
    zone_type in ('WORK_AREA', 'CONTROLLED', 'EXCLUSION', 'ASSEMBLY_POINT')
  ),
  project_id uuid references safety_projects,
  description text,
  latitude numeric,
  longitude numeric,
  radius_m numeric,
  active boolean not null default true,
  created_at timestamptz not null default now(),
  constraint "CHECK THE COORDINATES AND RADIUS" check (
    latitude between -90 and 90 and longitude between -180 and 180 and radius_m > 0
  )
);
create index on safety_zones (organization_id);
create index on safety_zones (project_id);
alter table safety_zones enable row level security;

alter table safety_permits add foreign key (zone_id) references safety_zones;
create index on safety_permits (zone_id);

-- Those in which nobody may be.
create function private.zone_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  with work as materialized (
    select id, project_id, zone_id, private.place_of(private.words(area)) as place from safety_permits where id = any (p_permits)
  ), closed as materialized (
    select id, project_id, concat_ws(' · ', name, description) as named, private.place_of(private.words(name)) as place
    from safety_zones where organization_id = p_organization and zone_type = 'EXCLUSION' and active
  )
  select work.id, 'EXCLUSION_ZONE', jsonb_build_object('typed', named)
  from work join closed on closed.id = zone_id
    or (closed.project_id <> work.project_id) is not true and private.may_lie_in(closed.place, work.place)
$$;

-- Zones in which work goes on, or that nobody has handed back, come first. A permit whose zone was switched off is answered
-- without one, so that its work stays on the board, under its area.
create function get_norva_site_safety_zone_board() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_permits uuid[] := array(
    select id from safety_permits permit
    where organization_id = me.organization_id
      and private.holds_area(permit) and id in (select private.my_records('PERMIT'))
  );
begin
  return json_build_object(
    'zones', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'name', name, 'zoneType', zone_type, 'projectId', project_id, 'description', description,
        'latitude', latitude, 'longitude', longitude, 'radiusM', radius_m, 'active', active
      ) order by not exists (
        select from safety_permits where zone_id = safety_zones.id and safety_permits.id = any (v_permits)
      ), lower(name), id), '[]')
      from safety_zones where organization_id = me.organization_id
    ),
    'permits', (
      select coalesce(json_agg(json_build_object(
        'id', permit.id, 'number', permit_number, 'type', permit_type, 'status', permit.status, 'area', area,
        'zoneId', (select id from safety_zones where id = zone_id and active),
        'simops', case when 'BLOCK' = any (verdicts) then 'BLOCK' when 'WARNING' = any (verdicts) then 'WARNING'
          when verdicts is not null then 'ALLOW' end,
        'isolations', (
          select count(*) from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
          where permit_id = permit.id and plan.status in ('APPLIED', 'VERIFIED')
        ),
        'controlFailures', coalesce(failures, 0)
      ) order by permit_number), '[]')
      from safety_permits permit
      left join (
        select permit_id, array_agg(verdict) as verdicts
        from private.permit_overlaps(me.organization_id, v_permits) where verdict is not null group by permit_id
      ) overlap on overlap.permit_id = permit.id
      left join (
        select permit_id, count(*) as failures from private.control_states_of_permits(me.organization_id, v_permits)
        where state in ('FAILED', 'UNKNOWN') group by permit_id
      ) control on control.permit_id = permit.id
      where permit.id = any (v_permits)
    ),
    -- People who work on permits only read no observations.
    'observations', case when me.role <> 'work_supervisor' then
      private.site_now_of_observations(me, null) -> 'openHazards'
    end
  );
end
$$;

create function save_norva_site_safety_zone(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE ZONES');
begin
  if p_id is not null and not exists (
    select from safety_zones where id = p_id and organization_id = me.organization_id
  ) then
    raise exception 'ZONE NOT FOUND';
  end if;
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  return json_build_object('zoneId', private.save_row(
    me, 'safety_zones', p_id, p_fields,
    '{name, zone_type, project_id, description, latitude, longitude, radius_m, active}'
  ));
end
$$;

-- Says where a permit's work is, as long as the permit is not finished. Other work there counts as simultaneous from now on.
create function set_norva_site_safety_permit_zone(p_permit_id uuid, p_zone_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
begin
  if not private.is_live(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif p_zone_id is not null and not exists (
    select from safety_zones where id = p_zone_id and organization_id = v_permit.organization_id and active
  ) then
    raise exception 'ZONE NOT FOUND';
  end if;
  update safety_permits set zone_id = p_zone_id where id = p_permit_id;
  perform private.stop_blocked(v_permit.organization_id, array[p_permit_id]);
  return json_build_object('success', true);
end
$$;

grant execute on function
  get_norva_site_safety_zone_board, save_norva_site_safety_zone, set_norva_site_safety_permit_zone
to authenticated;
