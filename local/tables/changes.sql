-- Says that the schema `public` has changed, so that the server reads it again.
create schema if not exists catalogue;

create or replace function catalogue.say_changed() returns event_trigger language plpgsql as $$
begin
  if tg_tag like 'DROP%' or exists (select from pg_event_trigger_ddl_commands() where schema_name = 'public') then
    notify catalogue_changed;
  end if;
end
$$;

drop event trigger if exists catalogue_changed;
create event trigger catalogue_changed on ddl_command_end execute function catalogue.say_changed();
