-- What can kill or maim in each activity, and what is done against it: the texts that people read on site. They stand
-- in the files that follow, a few activities in each.

-- Adds an activity's hazards, the deadliest first, each with how bad the worst is that it may credibly do (5 kills, 4
-- maims, 3 costs days of work) and with its controls from the hierarchy's top down. Codes stay for good, and so do the
-- texts of what people have approved: to correct a hazard, or to give it another control, add it again as a whole. It
-- takes the old one's place in new work, and what was planned before keeps the old one.
create function private.add_hazards(p_activity_key text, p_hazards jsonb) returns void
language plpgsql set search_path = public, pg_temp as $$
begin
  update safety_hazards set is_current = false
  where organization_id is null and code in (select hazard ->> 'code' from jsonb_array_elements(p_hazards) hazard);
  with given as (
    select hazard.*, coalesce(
      (select min(position) from safety_hazards known where known.code = hazard.code and organization_id is null),
      place + (select count(*) from safety_hazards where activity_key = p_activity_key and organization_id is null)
    ) as position
    from jsonb_array_elements(p_hazards) with ordinality listed (value, place),
      jsonb_to_record(value) hazard (
        code text, severity int, title text, title_ar text, description text, description_ar text, controls jsonb
      )
  ), added as (
    insert into safety_hazards (activity_key, code, worst_severity, title, title_ar, description, description_ar, position)
    select p_activity_key, code, severity, title, title_ar, description, description_ar, position from given
    returning id, code
  )
  insert into safety_controls (hazard_id, code, type, title, title_ar, description, description_ar, position)
  select added.id, control.*, place
  from given join added using (code),
    jsonb_array_elements(controls) with ordinality listed (value, place),
    jsonb_to_record(value) control (
      code text, type text, title text, title_ar text, description text, description_ar text
    );
end
$$;
