-- Nothing new is open to anyone until its migration grants it.
alter default privileges revoke execute on functions from public;
alter default privileges in schema public revoke all on tables from anon, authenticated;
alter default privileges in schema public revoke all on sequences from anon, authenticated;
alter default privileges in schema public revoke all on functions from anon, authenticated;

-- Functions and tables of our own, which no request can name. Policies run for the caller, who needs to enter.
create schema private;
grant usage on schema private to authenticated;

-- What somebody typed, without the blanks around it; null when nothing else is there. Pasted text brings blanks that no
-- keyboard has, such as the marks that keep Arabic in order, and nobody sees them. Two of these turn letters round, so that
-- "exe.pdf" may be a program: they go wherever they stand.
create function private.typed(p_text text) returns text
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  return nullif(btrim(
    translate(p_text, E'\u202d\u202e', ''), E' \t\r\n\u00a0\u061c\u200b\u200e\u200f\u202a\u202b\u202c\u2066\u2067\u2068\u2069\ufeff'
  ), '');
end
$$;
