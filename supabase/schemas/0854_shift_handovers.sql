-- What one shift tells the next: its notes, and the site as it was at that moment.
create table safety_shift_handovers (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  -- None for all projects.
  project_id uuid references safety_projects,
  shift_date date not null,
  shift text not null constraint "INVALID SHIFT" check (shift in ('DAY', 'NIGHT', 'OTHER')),
  status text not null default 'PREPARED' check (status in ('PREPARED', 'ACKNOWLEDGED')),
  outgoing_user_id uuid not null references users,
  prepared_at timestamptz not null default now(),
  outgoing_notes text,
  -- Never changed.
  snapshot jsonb not null,
  incoming_user_id uuid references users,
  acknowledged_at timestamptz,
  acknowledgement_note text
);
create index on safety_shift_handovers (organization_id, prepared_at desc);
create index on safety_shift_handovers (project_id);
create index on safety_shift_handovers (outgoing_user_id);
create index on safety_shift_handovers (incoming_user_id);
alter table safety_shift_handovers enable row level security;

-- What goes on and what is wrong on a site, or on all. Each area tells its own part: `private.site_now_of_<area>(me, project)`
-- answers the lists that it can fill, the worst first, and its part of `counts`.
create function private.site_now(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select (known - 'counts') || (known -> 'counts')
  from private.ask_areas('site_now', me, '{
    "permitsWorking": [], "permitsSuspended": [], "isolations": [], "openHazards": [], "controlFailures": [],
    "incidents24h": [], "changesInProgress": [], "emergenciesOpen": [],
    "counts": {"overdueActions": 0, "pendingApprovals": 0, "stopWorkRequests": 0}
  }', p_project::text) known
$$;

-- What the logbook shows above its handovers, for pages that ask again and again.
create function get_norva_site_safety_site_now() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return private.site_now(private.member(), null);
end
$$;

-- The newest ones, or those of one day: each holds the whole site. `live` is read by pages of the version before.
create function list_norva_site_safety_shift_logbook(p_shift_date date default null) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object('live', private.site_now(me, null), 'entries', (
    select coalesce(json_agg(json_build_object(
      'id', handover.id, 'shiftDate', shift_date, 'shift', shift, 'projectId', project_id, 'status', handover.status,
      'outgoingUserId', outgoing_user_id, 'outgoingName', outgoing.name, 'preparedAt', prepared_at,
      'outgoingNotes', outgoing_notes, 'snapshot', snapshot, 'incomingName', incoming.name,
      'acknowledgedAt', acknowledged_at, 'acknowledgementNote', acknowledgement_note
    ) order by prepared_at desc), '[]')
    from (
      select * from safety_shift_handovers
      where organization_id = me.organization_id and (p_shift_date is null or shift_date = p_shift_date)
      order by prepared_at desc limit 60
    ) handover
    join private.people outgoing on outgoing.id = outgoing_user_id
    left join private.people incoming on incoming.id = incoming_user_id
  ));
end
$$;

create function prepare_norva_site_safety_shift_handover(
  p_project_id uuid, p_shift_date text, p_shift text, p_notes text, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  if private.typed(p_shift_date) is null then
    raise exception 'THE DATE IS REQUIRED';
  end if;
  perform private.check_place(me, p_project => p_project_id);
  return json_build_object('handoverId', private.save_row(me, 'safety_shift_handovers', null, jsonb_build_object(
    'projectId', p_project_id, 'shiftDate', p_shift_date, 'shift', p_shift, 'outgoingUserId', me.id,
    'outgoingNotes', p_notes, 'snapshot', private.site_now(me, p_project_id),
    'clientCaptureId', p_capture_id
  ), '{project_id, shift_date, shift, outgoing_user_id, outgoing_notes, snapshot}'));
end
$$;

-- Of two people who take over at once, the second is refused.
create function acknowledge_norva_site_safety_shift_handover(p_id uuid, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_outgoing uuid := (
    select outgoing_user_id from safety_shift_handovers where id = p_id and organization_id = me.organization_id
  );
begin
  if v_outgoing is null then
    raise exception 'HANDOVER NOT FOUND';
  elsif v_outgoing = me.id then
    raise exception 'THE INCOMING PERSON ACKNOWLEDGES THE HANDOVER, NOT THE OUTGOING ONE';
  end if;
  update safety_shift_handovers set
    status = 'ACKNOWLEDGED', incoming_user_id = me.id, acknowledged_at = now(),
    acknowledgement_note = private.typed(p_note)
  where id = p_id and status = 'PREPARED';
  if not found then
    raise exception 'ALREADY ACKNOWLEDGED';
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  get_norva_site_safety_site_now, list_norva_site_safety_shift_logbook, prepare_norva_site_safety_shift_handover,
  acknowledge_norva_site_safety_shift_handover
to authenticated;

create function private.dashboard_sections_of_shift_handovers(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('logbook', jsonb_build_object(
      'status', handover.status, 'shiftDate', shift_date, 'outgoing', outgoing.name, 'incoming', incoming.name,
      'notes', outgoing_notes, 'permitsWorking', jsonb_array_length(snapshot -> 'permitsWorking'),
      'controlFailures', jsonb_array_length(snapshot -> 'controlFailures')
    ))
    from safety_shift_handovers handover
    join private.people outgoing on outgoing.id = outgoing_user_id
    left join private.people incoming on incoming.id = incoming_user_id
    where handover.organization_id = me.organization_id
    order by prepared_at desc limit 1
  );
end
$$;
