/** Puts a copy of every table's rows aside. */
export const KEEP_ROWS = `
  create schema kept;
  do $$
  declare
    original regclass;
  begin
    for original in select relid from pg_stat_user_tables loop
      execute format('create table kept.%I as table %s', original::oid, original);
    end loop;
  end
  $$;
`

/** Gives the tables that a test wrote to their kept rows back, and leaves the others alone. */
export const RESTORE_ROWS = `
  do $$
  declare
    written record;
  begin
    set local session_replication_role = replica;
    set local track_counts = off;
    for written in
      select relid::regclass as name, relid::oid::text as copy, (
        select string_agg(quote_ident(attname), ', ')
        from pg_attribute where attrelid = relid and attnum > 0 and not attisdropped and attgenerated = ''
      ) as columns
      from pg_stat_user_tables
      where n_tup_ins + n_tup_upd + n_tup_del > 0 and to_regclass('kept.' || quote_ident(relid::text)) is not null
    loop
      execute format('delete from %s', written.name);
      execute format('insert into %s (%s) overriding system value select %2$s from kept.%I',
        written.name, written.columns, written.copy);
    end loop;
    perform pg_stat_reset();
  end
  $$;
`
