-- A place by the words of its area, without the little ones, and each word also with the number after it: "inside tank no. 4" is
-- "tank" and "tank4", and "tanks 4 and 5" is also "tank5". A number of three digits, as tanks and machines have, tells the place in any
-- language.
create type private.place as (words text[], numbers text[], is_arabic boolean);
create function private.place_of(p_words text) returns private.place
language sql immutable as $$
  select row(
    string_to_array(btrim(regexp_replace(regexp_replace(regexp_replace(regexp_replace(
      p_words, ' (inside|in|at|on|of|the|by|near|next|to|beside|behind|above|under|no'
        '|داخل|الداخل|في|من|علي|عند|قرب|جنب|بجوار|بجانب|خلف|امام|فوق|تحت|رقم)(?= )', '', 'g'
    ), '(?<= )([وب]?ال)+(?=\S{3})', '', 'g'), ' (\S{2,}[^\d s])s? (\d\S*) (and|و) (\d\S*)(?= )', ' \1 \2 \1 \4', 'g'), '(\S+) (\d\S*)', '\1 \1\2', 'g')), ' '),
    string_to_array(btrim(regexp_replace(p_words, '\D+', ' ', 'g')), ' '),
    case when p_words !~ '\d{3}' then p_words ~ '[ء-ي]' end
  )::private.place
$$;

-- Whether one place may lie in the other: where one names all that the other names. Between two languages their numbers tell it;
-- null where nothing does, as where one has no name.
create function private.may_lie_in(p_one private.place, p_other private.place) returns boolean
language sql immutable as $$
  select case
    when p_one.words <@ p_other.words or p_other.words <@ p_one.words then true
    when p_one.is_arabic = p_other.is_arabic then false
    when p_one.numbers || p_other.numbers <> '{}' then p_one.numbers && p_other.numbers
      and (p_one.numbers <@ p_other.numbers or p_other.numbers <@ p_one.numbers)
  end
$$;

-- The tags of machines and tanks in a place, however they are written: "P-101 A" and "Pump 101A" are p101a, "TK-201" is tk201.
create function private.tags_of(p_place private.place) returns text[]
language sql immutable as $$
  select string_to_array(btrim(regexp_replace(
    ' ' || array_to_string(p_place.words, ' ') || ' ', '( [a-z]{1,3}(?=\d)| [a-z])[a-z]*(\d+) ?([a-z]?)(?= )| \S+', '\1\2\3', 'g'
  )), ' ')
$$;

-- Whether both are one place in different words, and not a part of the other with a number of its own, nor another one beside it.
create function private.is_same_place(p_one private.place, p_other private.place) returns boolean
language sql immutable as $$
  select private.may_lie_in(p_one, p_other) and p_one.numbers <@ p_other.numbers and p_other.numbers <@ p_one.numbers
    and (private.tags_of(p_one) <@ private.tags_of(p_other) or private.tags_of(p_other) <@ private.tags_of(p_one))
$$;

-- What is known of a place. `0840_known_places.sql` says where it comes from.
create type private.known_place as (
  -- The gravest have the lowest. From 6 on nothing is known to be dangerous.
  rank int,
  since timestamptz,
  -- Where it is, as somebody wrote it.
  area text,
  place private.place,
  project_id uuid,
  zone_id uuid,
  -- The isolations that it is about, and the machine.
  plans uuid[],
  machine_id uuid,
  -- The types of work that have to know of it there; null for any.
  types text[],
  -- What happened, where their words do not say it: an accident's classification, GAS_TEST_FAILED or REJECTED.
  kind text,
  typed text,
  typed_ar text,
  -- Whether its words are only for whoever may open the record.
  is_private boolean,
  record_type text,
  record_id uuid
);
