create index on safety_workers (organization_id, private.words(full_name));

-- The active workers of this name, also by their employer where one is given. Only one who is alone in it can be meant:
-- of two men with one name nobody could tell who it was.
create function private.workers_called(p_organization uuid, p_name text, p_employer text) returns setof uuid
language sql stable security definer set search_path = public, pg_temp as $$
  select worker.id from safety_workers worker join organizations on organizations.id = organization_id
  where organization_id = p_organization and private.words(full_name) = private.words(p_name)
    and worker.status = 'ACTIVE' and deleted_at is null
    and (p_employer is null or private.words(p_employer) = private.words(coalesce(employer_name, organizations.name)))
$$;

create function create_norva_site_safety_toolbox_talk(p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  return json_build_object('success', true, 'talkId', private.save_row(
    me, 'safety_toolbox_talks', null,
    p_fields || jsonb_build_object(
      'activityKeys', coalesce(nullif(p_fields -> 'activityKeys', 'null'), '[]'),
      'conductedAt', coalesce(private.typed(p_fields ->> 'conductedAt')::timestamptz, now()),
      'conductedBy', me.id
    ),
    '{topic, notes, project_id, activity_keys, conducted_at, conducted_by}'
  ));
end
$$;

-- A talk of the caller's organisation that still takes names. Nobody closes it while one is added.
create function private.open_talk(me private.member, p_talk uuid) returns safety_toolbox_talks
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_talk safety_toolbox_talks;
begin
  select * into v_talk from safety_toolbox_talks
  where id = p_talk and organization_id = me.organization_id and deleted_at is null for update;
  if v_talk.id is null then
    raise exception 'TOOLBOX TALK NOT FOUND';
  elsif v_talk.status = 'CLOSED' then
    raise exception 'THIS TOOLBOX TALK IS CLOSED';
  end if;
  return v_talk;
end
$$;

-- Keeps a signature that the caller has stored in the talk's folder. It opens only to whoever says why.
create function private.add_talk_signature(me private.member, p_talk uuid, p_path text, p_name text) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_id uuid;
begin
  if not private.is_stored_in(p_path, 'TOOLBOX_TALK', p_talk) then
    raise exception 'FILE PATH IS NOT IN THIS TALK''S PRIVATE FOLDER';
  end if;
  perform private.place_signature('TOOLBOX_TALK', p_talk, p_path);
  insert into safety_evidence (
    organization_id, entity_type, entity_id, file_url, file_kind, document_kind, title, captured_by
  ) values (me.organization_id, 'TOOLBOX_TALK', p_talk, p_path, 'PHOTO', 'SIGNATURE', p_name, me.id)
  returning id into v_id;
  return v_id;
end
$$;

-- Records one person as present: by the card that they carry, as a registered worker, or by name.
create function add_norva_site_safety_toolbox_attendance(p_talk_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_talk safety_toolbox_talks := private.open_talk(me, p_talk_id);
  v_method text := p_fields ->> 'method';
  v_signature text := private.typed(p_fields ->> 'signaturePath');
  v_worker safety_workers;
  v_name text;
begin
  select attendee_name into v_name from safety_toolbox_attendance
  where id = private.sent_before('safety_toolbox_attendance', p_fields ->> 'clientCaptureId');
  if found then
    return json_build_object('success', true, 'workerName', v_name);
  end if;
  if (v_method in ('QR', 'SIGNATURE')) is not true then
    raise exception 'INVALID ATTENDANCE METHOD';
  elsif v_method = 'QR' then
    select worker.* into v_worker
    from safety_qr_tokens code join safety_workers worker on worker.id = entity_id
    where token = lower(p_fields ->> 'qrToken') and entity_type = 'WORKER' and revoked_at is null
      and worker.organization_id = me.organization_id and worker.status = 'ACTIVE' and deleted_at is null
    for key share of worker;
    if v_worker.id is null then
      raise exception 'THIS QR CODE IS NOT A VALID WORKER CARD OF THIS ORGANIZATION';
    end if;
  elsif private.typed(p_fields ->> 'workerId') is not null then
    perform private.check_worker(me, (p_fields ->> 'workerId')::uuid);
    select * into v_worker from safety_workers where id = (p_fields ->> 'workerId')::uuid for key share;
  end if;
  v_name := coalesce(v_worker.full_name, private.typed(p_fields ->> 'attendeeName'));
  perform private.save_row(me, 'safety_toolbox_attendance', null, jsonb_build_object(
    'talkId', v_talk.id,
    'workerId', v_worker.id,
    'attendeeName', v_name,
    'employerName', case when v_worker.id is null then p_fields ->> 'employerName' else v_worker.employer_name end,
    'method', case when v_method = 'SIGNATURE' and v_signature is null then 'NAME' else v_method end,
    'signatureEvidenceId', case when v_signature is not null then
      private.add_talk_signature(me, v_talk.id, v_signature, v_name)
    end,
    'recordedBy', me.id,
    'clientCaptureId', p_fields ->> 'clientCaptureId'
  ), '{talk_id, worker_id, attendee_name, employer_name, method, signature_evidence_id, recorded_by}');
  return json_build_object('success', true, 'workerName', v_name);
end
$$;

-- Records people by their names. A name is a registered worker's when it fits exactly one. Whoever is there already is
-- left out.
create function add_norva_site_safety_toolbox_names(p_talk_id uuid, p_names jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_talk safety_toolbox_talks := private.open_talk(me, p_talk_id);
  v_added int;
begin
  if not exists (
    select from jsonb_array_elements(case jsonb_typeof(p_names) when 'array' then p_names end)
    where private.typed(value ->> 'name') is not null
  ) then
    raise exception 'ADD AT LEAST ONE NAME';
  end if;
  with typed as (
    select distinct on (private.words(value ->> 'name'), private.words(value ->> 'employer'))
      place, private.typed(value ->> 'name') as name, private.typed(value ->> 'employer') as employer
    from jsonb_array_elements(p_names) with ordinality as name (value, place)
    where private.typed(value ->> 'name') is not null
    order by private.words(value ->> 'name'), private.words(value ->> 'employer'), place
  ), fitting as (
    select place, (array_agg(worker))[1] as worker_id
    from typed cross join lateral private.workers_called(me.organization_id, name, employer) worker
    group by place
    having count(*) = 1
  )
  insert into safety_toolbox_attendance (
    organization_id, talk_id, worker_id, attendee_name, employer_name, method, recorded_by, recorded_at
  )
  select
    me.organization_id, v_talk.id, worker.id, coalesce(full_name, name), coalesce(employer, employer_name), 'NAME', me.id,
    -- Lists show them in the order in which they were typed.
    now() + place * interval '1 millisecond'
  from typed left join fitting using (place)
  left join lateral (select * from safety_workers where id = worker_id for key share) worker on true
  where not exists (
    select from safety_toolbox_attendance present
    where talk_id = v_talk.id and present.worker_id is null and fitting.worker_id is null
      and private.words(attendee_name) = private.words(name)
      and private.words(present.employer_name) is not distinct from private.words(employer)
  )
  on conflict do nothing;
  get diagnostics v_added = row_count;
  return json_build_object('success', true, 'added', v_added);
end
$$;

-- Takes out somebody who was not there: a mistyped code names another worker. Who signed was there.
create function remove_norva_site_safety_toolbox_attendance(p_talk_id uuid, p_attendance_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_talk safety_toolbox_talks := private.open_talk(me, p_talk_id);
  v_name text;
begin
  if exists (
    select from safety_toolbox_attendance
    where id = p_attendance_id and talk_id = v_talk.id and signature_evidence_id is not null
  ) then
    raise exception 'THIS FILE IS PART OF A RECORD AND CANNOT BE REMOVED';
  end if;
  delete from safety_toolbox_attendance where id = p_attendance_id and talk_id = v_talk.id returning attendee_name into v_name;
  perform private.log_difference(
    'TOOLBOX_TALK', v_talk.id, jsonb_build_object('attendee', v_name), jsonb_build_object('attendee', null)
  );
  return json_build_object('success', true);
end
$$;

create function close_norva_site_safety_toolbox_talk(p_talk_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  if not exists (select from safety_toolbox_attendance where talk_id = p_talk_id and organization_id = me.organization_id)
    and exists (select from safety_toolbox_talks where id = p_talk_id and organization_id = me.organization_id) then
    raise exception 'RECORD AT LEAST ONE ATTENDEE BEFORE CLOSING';
  end if;
  update safety_toolbox_talks set status = 'CLOSED', closed_by = me.id, closed_at = now()
  where id = p_talk_id and organization_id = me.organization_id and status = 'OPEN';
  if not found then
    raise exception 'TOOLBOX TALK NOT FOUND OR ALREADY CLOSED';
  end if;
  return json_build_object('success', true);
end
$$;

create function private.search_of_toolbox_talks() returns setof private.findable
language sql stable as $$
  select 'TOOLBOX_TALK', id, topic, null, notes from safety_toolbox_talks
  where id in (select private.my_records('TOOLBOX_TALK'))
$$;

grant execute on function
  create_norva_site_safety_toolbox_talk, add_norva_site_safety_toolbox_attendance,
  add_norva_site_safety_toolbox_names, remove_norva_site_safety_toolbox_attendance, close_norva_site_safety_toolbox_talk
to authenticated;
