-- Finding records by what people remember of them: a name, a number, a word. An area joins by a function of its own:
-- `private.search_of_assets()` answers all that the caller may find there.

create type private.findable as (
  -- By which the browser names it and opens it, such as 'ASSET'.
  kind text,
  id uuid,
  title text,
  -- Shown below the title. A change and a corrective action give their status.
  subtitle text,
  -- What else finds it.
  words text
);

-- One form for all spellings: lower case, and bare Arabic with one letter for each that is written in several ways.
create function private.fold(p_text text) returns text
language sql immutable as $$
  select translate(lower(p_text), U&'أإآٱةىؤئ\0640\064B\064C\064D\064E\064F\0650\0651\0652\0670', 'ااااهيوي')
$$;

-- The words of a query as patterns, without the article that Arabic puts before them and the ending for several.
create function private.search_patterns(p_query text) returns text[]
language sql immutable set search_path = public, pg_temp as $$
  select coalesce(array_agg('%' || case
    when length(word) > 4 then regexp_replace(regexp_replace(word, '^([وبف]?ال|لل)', ''), '(.{3})(ات|ون|ين|ه|es|s)$', '\1')
    else word
  end || '%'), '{}')
  from regexp_split_to_table(private.fold(p_query), '[\s!-/:-@\[-`{-~،؛؟«»…–—]+') word
  where word <> ''
$$;

-- The caller's records in which all words of a query stand, those with the words in their title first.
create function search_norva_site_safety(p_query text, p_limit int) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_words text[] := private.search_patterns(p_query);
  v_all text := (select string_agg(format('select * from %s()', area), ' union all ') from private.areas_that('search') area);
  v_found json;
begin
  if v_words = '{}' then
    return '[]';
  end if;
  execute format(
    $query$
      select coalesce(json_agg(json_build_object('kind', kind, 'id', id, 'title', title, 'subtitle', subtitle)), '[]')
      from (
        select kind, id, left(title, 300) as title, left(subtitle, 300) as subtitle
        from (%s) record, private.fold(title) name
        where name || ' ' || private.fold(concat_ws(' ', subtitle, words)) like all ($1)
          -- Who works on permits only opens no other register than that of changes.
          and ($3 <> 'work_supervisor' or kind = 'MOC')
        order by name like all ($1) desc, name like substr($1[1], 2) desc, length(title), title, id
        limit $2
      ) found
    $query$, v_all
  ) into v_found using v_words, least(greatest(p_limit, 1), 50), me.role;
  return v_found;
end
$$;
grant execute on function search_norva_site_safety to authenticated;
