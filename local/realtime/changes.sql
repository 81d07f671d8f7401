-- Notes every change to a published table, so that the server can tell whoever may read the row.
create schema if not exists realtime;

create unlogged table if not exists realtime.changes (
  id bigint generated always as identity primary key,
  "schema" name not null,
  "table" name not null,
  type text not null,
  "row" jsonb not null,
  committed_at timestamptz not null default now()
);
truncate realtime.changes;

create or replace function realtime.note_change() returns trigger
language plpgsql security definer set search_path = '' as $$
begin
  insert into realtime.changes ("schema", "table", type, "row")
  values (tg_table_schema, tg_table_name, tg_op, to_jsonb(case tg_op when 'DELETE' then old else new end));
  -- Says only that something happened: a long payload would end the statement that made the change.
  notify live_rows;
  return null;
end
$$;

do $$
declare
  published record;
begin
  for published in select schemaname, tablename from pg_publication_tables where pubname = 'supabase_realtime' loop
    execute format(
      'create or replace trigger note_change after insert or update or delete on %I.%I
         for each row execute function realtime.note_change()',
      published.schemaname, published.tablename);
  end loop;
end
$$;

-- Reads changed rows again, each with the rights of the subscriber who asks: one answer for each question, null where
-- these rights do not reach the row. A token outlives its session, which ends with a sign-out or a deactivation.
create or replace function realtime.read_again(p_questions jsonb) returns setof jsonb language plpgsql as $$
declare
  question record;
  answer jsonb;
begin
  for question in
    select * from jsonb_to_recordset(p_questions) as asked (
      role text, claims jsonb, query text, "row" jsonb, "values" jsonb
    )
  loop
    answer := null;
    if not question.claims ? 'session_id'
      or exists (select from auth.sessions where id = (question.claims ->> 'session_id')::uuid) then
      begin
        perform set_config('role', question.role, true),
          set_config('request.jwt.claims', question.claims::text, true);
        execute question.query into answer using question."row", question."values";
        raise 'Gives back the role';
      exception when others then
        null;
      end;
    end if;
    return next answer;
  end loop;
end
$$;
