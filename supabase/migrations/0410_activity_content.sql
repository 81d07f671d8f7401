-- What can kill or maim in each activity, and what is done against it: the texts that people read on site. They stand
-- in the files that follow, a few activities in each.

-- Adds an activity's hazards in the order given, the deadliest first, each with its controls from the hierarchy's top
-- down. A hazard keeps its code for good, since records name it. Its controls are numbered after it: EXC-01-1.
create function private.add_hazards(p_activity_key text, p_hazards jsonb) returns void
language sql set search_path = public, pg_temp as $$
  with given as (
    select hazard.*, position
    from jsonb_array_elements(p_hazards) with ordinality listed (value, position),
      jsonb_to_record(value) hazard (
        code text, title text, title_ar text, description text, description_ar text, controls jsonb
      )
  ), added as (
    insert into safety_hazards (activity_key, code, title, title_ar, description, description_ar, position)
    select p_activity_key, code, title, title_ar, description, description_ar, position from given
    returning id, code
  )
  insert into safety_controls (hazard_id, code, type, title, title_ar, description, description_ar, position)
  select added.id, concat(code, '-', listed.position), control.*, listed.position
  from given join added using (code),
    jsonb_array_elements(controls) with ordinality listed (value, position),
    jsonb_to_record(value) control (type text, title text, title_ar text, description text, description_ar text)
$$;
