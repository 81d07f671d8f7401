-- Colleagues download what one person sends, so every table refuses what has no end: texts, and whatever comes as an
-- object. What the project keeps by itself, such as the text of a law, may be longer.
create function private.refuse_endless() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  if auth.role() = 'authenticated' and pg_column_size(new) > 500 and exists (
    select from jsonb_each(to_jsonb(new)) field (name, value)
    where value is distinct from to_jsonb(old) -> name and length(value #>> '{}') > case
      when jsonb_typeof(value) in ('object', 'array') then 500000
      -- Lists show these whole, and tables are searched by them.
      when name ~ '(title|name|code|number|key|id)(_ar)?$' then 500
      else 20000
    end
  ) then
    raise exception 'THE TEXT IS TOO LONG';
  end if;
  return new;
end
$$;

-- This file runs last, so that it finds the tables of every area.
do $$
declare
  v_table regclass;
begin
  for v_table in
    select oid from pg_class
    where relkind = 'r' and relnamespace in ('public'::regnamespace, 'private'::regnamespace)
  loop
    execute format(
      'create trigger refuse_endless before insert or update on %s for each row execute function private.refuse_endless()',
      v_table
    );
  end loop;
end
$$;
