-- Colleagues download what one person sends, so every table refuses what has no end: texts, and whatever comes as an
-- object. What the project keeps by itself, such as the text of a law, may be longer.
create function private.refuse_endless() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  if auth.role() = 'authenticated' and pg_column_size(new) > 500 and exists (
    select from jsonb_each(to_jsonb(new)) field (name, value)
    where value is distinct from to_jsonb(old) -> name and length(value #>> '{}') > case
      when jsonb_typeof(value) in ('object', 'array') then 500000
      -- Lists show these whole, and tables are searched by them. Of permits, each area is looked for in every other one.
      when name ~ '(title|name|code|number|key|id)(_ar)?$' or name = 'area' then 500
      else 20000
    end
  ) then
    raise exception 'THE TEXT IS TOO LONG';
  end if;
  return new;
end
$$;

-- Figures and reminders reckon with dates, so every table refuses those that no record can have: the year 26, or no end at
-- all. The project itself may write 'infinity' for "never".
create function private.refuse_impossible_date() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  if auth.role() = 'authenticated' then
    raise exception 'INVALID DATE';
  end if;
  return new;
end
$$;

-- This file runs last, so that it finds the tables of every area.
do $$
declare
  v_table regclass;
  v_is_impossible text;
  v_becomes_impossible text;
begin
  for v_table in
    select oid from pg_class
    where relkind = 'r' and relnamespace in ('public'::regnamespace, 'private'::regnamespace)
  loop
    execute format(
      'create trigger refuse_endless before insert or update on %s for each row execute function private.refuse_endless()',
      v_table
    );
    select string_agg(is_impossible, ' or '), string_agg(format('(%1$s) and new.%2$I is distinct from old.%2$I', is_impossible, attname), ' or ')
    into v_is_impossible, v_becomes_impossible
    from pg_attribute
    cross join format('new.%1$I < ''1900-01-01'' or new.%1$I >= ''10000-01-01''', attname) is_impossible
    where attrelid = v_table and attnum > 0 and not attisdropped and attgenerated = ''
      and atttypid in ('date'::regtype, 'timestamp'::regtype, 'timestamptz'::regtype);
    if v_is_impossible is not null then
      execute format(
        'create trigger refuse_impossible_date before insert on %1$s for each row when (%2$s)
         execute function private.refuse_impossible_date();
         create trigger refuse_impossible_change before update on %1$s for each row when (%3$s)
         execute function private.refuse_impossible_date()', v_table, v_is_impossible, v_becomes_impossible
      );
    end if;
  end loop;
end
$$;
