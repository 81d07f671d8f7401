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

-- One form for all spellings: lower case, Latin digits, and bare Arabic with one letter for each that is written in several
-- ways. A search folds all records: this takes a third of the time that one `translate` would.
create function private.fold(p_text text) returns text
language sql immutable as $$
  select regexp_replace(
    replace(replace(replace(replace(replace(replace(replace(replace(
      lower(case when p_text ~ '[٠-٩۰-۹]' then translate(p_text, '٠١٢٣٤٥٦٧٨٩۰۱۲۳۴۵۶۷۸۹', '01234567890123456789') else p_text end),
      'أ', 'ا'), 'إ', 'ا'), 'آ', 'ا'), 'ٱ', 'ا'), 'ة', 'ه'), 'ى', 'ي'), 'ؤ', 'و'), 'ئ', 'ي'),
    '[\u0640\u064B-\u0652\u0670]', '', 'g'
  )
$$;

-- The words of a text in one spelling, with a blank around each: "Tank T-301" and "tank T301" say the same. Records find each
-- other by them wherever people typed what joins them; `src/core/words.ts` has the same for the browser.
create function private.words(p_text text) returns text
language sql immutable as $$
  select nullif(replace(regexp_replace(
    regexp_replace(' ' || private.fold(p_text) || ' ', '([[:alpha:]])(\d)', '\1 \2', 'g'), '[\W_]+', ' ', 'g'
  ), ' عبد ال', ' عبدال'), ' ')
$$;

-- What people also call a thing, beside its word in the catalogue.
create function private.also_called(p_text text) returns text
language sql immutable set search_path = public, pg_temp as $$
  select replace(replace(replace(replace(p_text, 'ونش', 'رافعه'), 'كلارك', 'رافعه شوكيه'), 'صاروخ', 'جلاخه'), 'سلبه', 'حبل')
$$;

-- The words of a query as patterns, without the article that Arabic puts before them and the ending for several. A name like
-- "عبدالله" is two.
create function private.search_patterns(p_query text) returns text[]
language sql immutable set search_path = public, pg_temp as $$
  select coalesce(array_agg('%' || case
    when length(word) > 4 then regexp_replace(regexp_replace(word, '^([وبف]?ال|لل)', ''), '(.{3})(ات|ون|ين|ه|es|s)$', '\1')
    else word
  end || '%'), '{}')
  from regexp_split_to_table(
    regexp_replace(private.fold(p_query), '(^|\s)عبدال', '\1عبد ال', 'g'), '[\s!-/:-@\[-`{-~،؛؟«»…–—]+'
  ) word
  where word <> ''
$$;

-- The bare words of a text with a blank around each, so that a name is found in a sentence: "CR0002" is said "cr 0002",
-- and "عبدالعال" like "عبد العال".
create function private.said(p_text text) returns text
language sql immutable set search_path = public, pg_temp as $$
  select regexp_replace(replace(
    regexp_replace(' ' || private.fold(p_text) || ' ', '([a-z])-?(\d)|[\s!-/:-@\[-`{-~،؛؟«»…–—]+', '\1 \2', 'g'),
    ' عبدال', ' عبد ال'
  ), ' ([وبف]?ال|لل)(?=\S{3})', ' ', 'g')
$$;

-- How surely a question names a record: 2 by its whole name or its code, 1 by the first two words of its name.
create function private.names(p_said text, p_title text, p_codes text[]) returns int
language sql immutable set search_path = public, pg_temp as $$
  select case
    when exists (
      select from unnest(p_codes) code where code ~ '\d' and length(code) > 2 and strpos(p_said, private.said(code)) > 0
    ) then 2
    when strpos(p_said, name) > 0 then case when name ~ ' \S+ \S' then 2 when length(name) > 6 then 1 else 0 end
    when strpos(p_said, substring(name from '^ \S+ \S+ ')) > 0 then 1
    else 0
  end
  from private.said(p_title) name
$$;

-- The caller's records in which all words of a query stand, those with the words in their title first. Where there are
-- none, or only plans, papers and permits, a sentence may have been typed: first come the machines, people and companies
-- that it names, marked as `isMentioned`.
create function search_norva_site_safety(p_query text, p_limit int) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_words text[] := private.search_patterns(p_query);
  v_also text[] := nullif(private.search_patterns(private.also_called(private.fold(p_query))), v_words);
  v_all text := (select string_agg(format('select * from %s()', area), ' union all ') from private.areas_that('search') area);
  v_limit int := least(greatest(p_limit, 1), 50);
  v_found json[];
  v_named json[];
begin
  if v_words = '{}' then
    return '[]';
  end if;
  execute format(
    $query$
      select array_agg(json_build_object('kind', kind, 'id', id, 'title', title, 'subtitle', subtitle))
      from (
        select kind, id, left(title, 300) as title, left(subtitle, 300) as subtitle
        from (%s) record
        -- Readers of the other language know a record by its translated title.
        left join (
          select source_hash, string_agg(translation, ' ') as shown from learned_translations
          where organization_id = $5 group by source_hash
        -- The number before a change's title is not translated.
        ) translated on source_hash = sha256(convert_to(
          case when kind = 'MOC' then regexp_replace(title, '^MOC-[\d-]+ - ', '') else title end, 'UTF8'
        )),
          private.fold(concat_ws(' ', title, shown)) name, concat_ws(' ', name, private.fold(concat_ws(' ', subtitle, words))) known
        where (known like all ($1) or known like all ($4))
          -- Who works on permits only opens no other registers than these.
          and ($3 <> 'work_supervisor' or kind in ('MOC', 'PERMIT'))
        order by
          -- Plans and papers for the work with a machine do not hide it, nor do permits, which are the most. First among these
          -- stands the one with the number that was typed.
          kind = 'PERMIT', kind in ('LIFT_PLAN', 'CRITICAL_CONTROL', 'REFERENCE'),
          kind = 'PERMIT' and subtitle !~ concat('^\D*0*', trim($1[cardinality($1)], '%%'), '\M'),
          -- Then those whose work or place was typed, the newest first: a "7" stands in many numbers.
          kind = 'PERMIT' and not concat(name, private.fold(substr(subtitle, strpos(subtitle, ' · ')))) like all ($1),
          case when kind = 'PERMIT' then subtitle end desc,
          name like all ($1) desc, name like substr($1[1], 2) desc, length(title), title, id
        limit $2
      ) found
    $query$, v_all
  ) into v_found using v_words, v_limit, me.role, v_also, me.organization_id;
  if
    coalesce(v_found[1] ->> 'kind', 'PERMIT') in ('LIFT_PLAN', 'CRITICAL_CONTROL', 'REFERENCE', 'PERMIT')
    and cardinality(v_words) > 1 and me.role <> 'work_supervisor'
  then
    execute format(
      $query$
        select array_agg(json_build_object('kind', kind, 'id', id, 'title', title, 'subtitle', subtitle, 'isMentioned', true))
        from (
          select
            kind, id, left(title, 300) as title, left(subtitle, 300) as subtitle, rank() over (order by fit desc),
            row_number() over (order by fit desc, length(title), title, id) as place
          from (
            select *, split_part(words, ' ', 1) as code from (%s) record
            where kind in ('ASSET', 'WORKER', 'CONTRACTOR')
            offset 0
          ) record, private.names($1, title, array[subtitle, code]) fit
          -- Most records are passed over by a glance at their first word or last digits.
          where (
            strpos($1, replace(private.fold(split_part(title, ' ', 1)), 'ال', '')) > 0
            or strpos($1, replace(right(subtitle, 3), '-', ' ')) > 0 or strpos($1, replace(right(code, 3), '-', ' ')) > 0
          ) and fit > 0
        ) found
        where rank = 1 and place <= $2
      $query$, v_all
    -- The best of the others keeps a place, however many machines share a name.
    ) into v_named using private.said(left(p_query, 1000)), v_limit - (v_found is not null)::int;
  end if;
  return coalesce(array_to_json((v_named || v_found)[:v_limit]), '[]');
end
$$;
grant execute on function search_norva_site_safety to authenticated;
