-- What several areas have a share in is made of functions of their own, which are found by their names: whoever reads
-- `private.dashboard_of_permits` knows that the dashboard asks it. None is listed anywhere.

-- The functions by which areas take part in something, such as 'dashboard'.
create function private.areas_that(p_do text) returns setof regproc
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return query
  select oid::regproc from pg_proc
  where pronamespace = 'private'::regnamespace and starts_with(proname, p_do || '_of_')
  order by proname;
end
$$;

-- One whole of several answers. Of what cannot be added up, the last one holds.
create function private.add_up(p_answers jsonb[]) returns jsonb
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  return (
    with field as (
      select name, value, place
      from unnest(p_answers) with ordinality answer (fields, place), jsonb_each(fields) field (name, value)
    ), list as (
      select name, coalesce(jsonb_agg(item order by place, position) filter (where item is not null), '[]') as whole
      from field left join lateral jsonb_array_elements(value) with ordinality element (item, position) on true
      where jsonb_typeof(value) = 'array'
      group by name
    ), figure as (
      select name, key, coalesce(
        to_jsonb(sum(figure::numeric) filter (where jsonb_typeof(figure) = 'number')),
        jsonb_agg(figure order by place) -> -1
      ) as whole
      from field, jsonb_each(value) element (key, figure)
      where jsonb_typeof(value) = 'object'
      group by name, key
    )
    select jsonb_object_agg(name, whole) from (
      select name, whole from list
      union all
      select name, jsonb_object_agg(key, whole) from figure group by name
    ) fields
  );
end
$$;

-- What all areas together answer about a member, or for one. `p_nothing` is what there is without them, and `p_about` what
-- their functions take besides the member.
create function private.ask_areas(p_answer text, me private.member, p_nothing jsonb, variadic p_about text[] default '{}')
returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
declare
  v_answers jsonb[] := array[p_nothing];
  v_answer jsonb;
  v_area regproc;
begin
  for v_area in select private.areas_that(p_answer) loop
    execute format('select %s($1%s)', v_area, (select string_agg(', ' || quote_nullable(about), '') from unnest(p_about) about))
    into v_answer using me;
    v_answers := v_answers || v_answer;
  end loop;
  return private.add_up(v_answers);
end
$$;

-- A record that a change touches, as its area names it: `0662_change_impacts.sql` asks for them.
create type private.impact as (
  object_type text,
  object_id uuid,
  -- For what is touched on one permit only.
  context_permit_id uuid,
  label text,
  label_ar text,
  reason text,
  -- The name of the record that leads to it, as a permit leads to its workers.
  cause text
);
