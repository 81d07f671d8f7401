-- Nothing new is open to anyone until its migration grants it.
alter default privileges revoke execute on functions from public;
alter default privileges in schema public revoke all on tables from anon, authenticated;
alter default privileges in schema public revoke all on sequences from anon, authenticated;
alter default privileges in schema public revoke all on functions from anon, authenticated;

-- Functions and tables of our own, which no request can name. Policies run for the caller, who needs to enter.
create schema private;
grant usage on schema private to authenticated;
