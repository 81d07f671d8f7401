-- What anybody on site reports from a phone, with or without an account, by scanning a code that hangs there. Whoever
-- wants to stay unknown does: nothing here tells an anonymous reporter from anybody else.

create table safety_report_links (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  token text not null unique default encode(extensions.gen_random_bytes(16), 'hex'),
  -- Where the code hangs.
  label text not null constraint "NAME THE LINK (E.G. THE SITE GATE)" check (label <> ''),
  -- None for all projects.
  project_id uuid references safety_projects,
  allow_anonymous boolean not null default true,
  active boolean not null default true,
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on safety_report_links (organization_id);
create index on safety_report_links (project_id);
create index on safety_report_links (created_by);
alter table safety_report_links enable row level security;

-- A code as it is written down: in two halves, however somebody read it out or typed it.
create function private.spoken_code(p_code text) returns text
language sql immutable as $$
  select regexp_replace(upper(regexp_replace(p_code, '[^[:alnum:]]', '', 'g')), '^(.{5})', '\1-')
$$;

-- Ten characters that nobody guesses, and that are easy to read out: no 0 and O, no 1 and I.
create function private.tracking_code() returns text
language sql volatile set search_path = public, pg_temp as $$
  select private.spoken_code(
    string_agg(substr('ABCDEFGHJKLMNPQRSTUVWXYZ23456789', get_byte(bytes, place) % 32 + 1, 1), '' order by place)
  )
  from (select extensions.gen_random_bytes(10) as bytes) random, generate_series(0, 9) place
$$;

create table safety_worker_reports (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  link_id uuid not null references safety_report_links,
  -- As they were when the report came.
  link_label text not null,
  project_id uuid references safety_projects,
  report_type text not null constraint "CHOOSE WHAT YOU ARE REPORTING" check (report_type in (
    'HAZARD', 'NEAR_MISS', 'UNSAFE_CONDITION', 'STOP_WORK_REQUEST', 'SUGGESTION', 'FEEDBACK'
  )),
  status text not null default 'NEW' check (status in ('NEW', 'TRIAGED', 'ACTION', 'CLOSED', 'DISMISSED')),
  tracking_code text not null unique default private.tracking_code(),
  description text not null constraint "DESCRIBE WHAT YOU SAW" check (length(description) >= 5),
  location text,
  language text not null default 'en' check (language in ('ar', 'en')),
  anonymous boolean not null default false,
  worker_code text,
  reporter_name text,
  reporter_contact text,
  risk text check (risk in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')),
  triaged_by uuid references users,
  triaged_at timestamptz,
  internal_note text,
  stop_decision text check (stop_decision in ('CONTINUE', 'SUSPEND', 'STOP')),
  stop_permit_id uuid references safety_permits,
  stop_decided_by uuid references users,
  stop_decided_at timestamptz,
  outcome text check (outcome in ('OBSERVATION', 'INCIDENT', 'CAPA', 'NO_ACTION', 'DUPLICATE')),
  observation_id uuid references safety_observations,
  incident_id uuid references safety_incidents,
  corrective_action_id uuid references safety_corrective_actions,
  -- What the reporter reads with the tracking code.
  feedback_public text,
  created_at timestamptz not null default now(),
  constraint "ANONYMOUS REPORTS NAME NOBODY" check (
    not anonymous or num_nonnulls(worker_code, reporter_name, reporter_contact) = 0
  ),
  -- Anybody may send these, so no text is as long as those of colleagues may be.
  constraint "THE TEXT IS TOO LONG" check (
    length(description) <= 5000
    and greatest(length(location), length(worker_code), length(reporter_name), length(reporter_contact)) <= 200
  )
);
create index on safety_worker_reports (organization_id, created_at desc);
create index on safety_worker_reports (link_id, created_at);
create index on safety_worker_reports (project_id);
create index on safety_worker_reports (triaged_by);
create index on safety_worker_reports (stop_permit_id);
create index on safety_worker_reports (stop_decided_by);
create index on safety_worker_reports (observation_id);
create index on safety_worker_reports (incident_id);
create index on safety_worker_reports (corrective_action_id);
alter table safety_worker_reports enable row level security;

insert into private.record_kinds (key, records, creator_column, name_column, readers) values (
  'WORKER_REPORT', 'safety_worker_reports', null, 'description',
  '{admin, employee, supervisor, reviewer, viewer}'
);

-- What a scanned code leads to; nothing once it was taken down.
create function get_norva_site_safety_report_link(p_token text) returns json
language sql stable security definer set search_path = public, pg_temp as $$
  select json_build_object(
    'organization', organization.name, 'label', label, 'project', project.name, 'allowAnonymous', allow_anonymous
  )
  from safety_report_links link
  join organizations organization on organization.id = link.organization_id
  left join safety_projects project on project.id = link.project_id
  where token = p_token and active
$$;

-- Tells whoever has to know of a report at once, without a word of who sent it. A request to stop work is mailed, too, unless
-- somebody floods the link with them.
create function private.tell_of_worker_report(p_report safety_worker_reports) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_is_stop boolean := p_report.report_type = 'STOP_WORK_REQUEST';
  v_told uuid[] := private.people_with_role(p_report.organization_id, '{owner, admin, supervisor}');
begin
  perform private.notify(
    person, case when v_is_stop then 'WORKER_STOP_WORK_REQUEST' else 'WORKER_REPORT' end, p_report.description,
    jsonb_build_object(
      'recordType', 'WORKER_REPORT', 'subject', concat_ws(' · ', p_report.link_label, p_report.location),
      'reason', p_report.description
    ),
    'safety_worker_reports', p_report.id, case when v_is_stop then 'CRITICAL' else 'NORMAL' end
  )
  from unnest(v_told) person;
  -- The list of notifications is short: the requests to stop work of one link take at most five places of it, and so do its
  -- other reports.
  delete from notifications where read_at is null and related_entity_id in (
    select id from safety_worker_reports
    where link_id = p_report.link_id and (report_type = 'STOP_WORK_REQUEST') = v_is_stop
    order by created_at desc offset 5 limit 20
  );
  if v_is_stop and (
    select count(*) from safety_worker_reports
    where link_id = p_report.link_id and report_type = 'STOP_WORK_REQUEST' and created_at > now() - interval '10 minutes'
  ) <= 20 then
    perform private.mail_later(
      v_told, 'Stop-work request from the field - طلب إيقاف عمل من الموقع',
      concat_ws(E'\n', p_report.description, p_report.location, p_report.link_label),
      '/worker-reports?focus=' || p_report.id
    );
  end if;
end
$$;

-- Takes a report from anybody who has scanned the code. Whoever is signed in leaves no more of themselves than others.
create function submit_norva_site_safety_worker_report(p_token text, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_link safety_report_links;
  v_is_stop boolean := private.typed(p_fields ->> 'reportType') = 'STOP_WORK_REQUEST';
  v_anonymous boolean := coalesce((p_fields -> 'anonymous')::text = 'true', false);
  v_told jsonb := (
    select jsonb_object_agg(key, p_fields -> key)
    from unnest('{reportType, description, location, workerCode, reporterName, reporterContact}'::text[]) key
  );
  v_report safety_worker_reports;
begin
  -- The reports of one link are counted one after the other.
  select * into v_link from safety_report_links where token = p_token and active for update;
  if v_link.id is null then
    raise exception 'THIS REPORT LINK IS NOT ACTIVE';
  end if;
  -- Known by its link: whoever reports, signed in or not, stays unknown.
  select * into v_report from safety_worker_reports
  where id = private.sent_before('safety_worker_reports', p_fields ->> 'clientCaptureId', v_link.id);
  if found then
    return json_build_object('trackingCode', v_report.tracking_code);
  elsif v_anonymous and not v_link.allow_anonymous then
    raise exception 'THIS SITE DOES NOT ACCEPT ANONYMOUS REPORTS';
  -- A flood of other reports never keeps a request to stop work out, and hardly one of such requests.
  elsif (
    select count(*) from safety_worker_reports
    where link_id = v_link.id and created_at > now() - interval '10 minutes'
      and (report_type = 'STOP_WORK_REQUEST') = v_is_stop
  ) >= (case when v_is_stop then 500 else 20 end) then
    raise exception 'TOO MANY REPORTS FROM THIS LINK RIGHT NOW; TRY AGAIN IN A FEW MINUTES OR TELL YOUR SUPERVISOR';
  end if;
  v_report.id := private.save_row(
    row(null, v_link.organization_id, null)::private.member, 'safety_worker_reports', null,
    v_told || jsonb_build_object(
      'linkId', v_link.id, 'linkLabel', v_link.label, 'projectId', v_link.project_id, 'anonymous', v_anonymous,
      'language', case when p_fields ->> 'language' = 'ar' then 'ar' else 'en' end
    ) || case when v_anonymous
      then '{"workerCode": null, "reporterName": null, "reporterContact": null}'::jsonb else '{}' end,
    '{
      link_id, link_label, project_id, report_type, description, location, language, anonymous, worker_code,
      reporter_name, reporter_contact
    }'
  );
  perform private.remember_sent('safety_worker_reports', p_fields ->> 'clientCaptureId', v_report.id, v_link.id);
  select * into v_report from safety_worker_reports where id = v_report.id;
  perform private.tell_of_worker_report(v_report);
  return json_build_object('trackingCode', v_report.tracking_code);
end
$$;

-- How a report stands, for whoever has its code.
create function get_norva_site_safety_report_status(p_tracking_code text) returns json
language sql stable security definer set search_path = public, pg_temp as $$
  select json_build_object(
    'reportType', report_type, 'status', status, 'stopDecision', stop_decision, 'feedback', feedback_public
  )
  from safety_worker_reports where tracking_code = private.spoken_code(p_tracking_code)
$$;

grant execute on function
  get_norva_site_safety_report_link, submit_norva_site_safety_worker_report, get_norva_site_safety_report_status
to anon, authenticated;

-- Newest first, after the requests to stop work that nobody has decided on. Who reported is only for those whom the form
-- names: the owner and administrators. Of what nobody has dealt with yet, the newest of each link are enough: a flood
-- of reports would make the list too long to open.
create function list_norva_site_safety_worker_reports() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_manages boolean := me.role in ('owner', 'admin');
begin
  return json_build_object(
    'reports', (
      select coalesce(json_agg(json_build_object(
        'id', report.id, 'reportType', report_type, 'status', report.status, 'trackingCode', tracking_code,
        'description', report.description, 'location', report.location, 'createdAt', report.created_at,
        'linkLabel', link_label, 'projectId', report.project_id, 'language', language, 'anonymous', anonymous,
        'identityHidden', not v_manages and num_nonnulls(report.worker_code, reporter_name, reporter_contact) > 0,
        'reporter', case when v_manages then nullif(
          concat_ws(' · ', coalesce(reporter_name, worker.full_name), report.worker_code), ''
        ) end,
        'reporterContact', case when v_manages then reporter_contact end,
        'risk', risk, 'triagedByName', triager.name, 'triagedAt', triaged_at, 'internalNote', internal_note,
        'stopDecision', stop_decision, 'stopPermitId', stop_permit_id, 'stopPermitNumber', permit_number,
        'stopDecidedByName', decider.name, 'stopDecidedAt', stop_decided_at, 'outcome', outcome,
        'observationId', observation_id, 'incidentId', incident_id, 'correctiveActionId', report.corrective_action_id,
        'feedbackPublic', feedback_public
      ) order by report_type = 'STOP_WORK_REQUEST' and stop_decision is null desc, report.created_at desc, report.id), '[]')
      from (
        select *, row_number() over (
          partition by link_id, status = 'NEW', report_type = 'STOP_WORK_REQUEST' order by created_at desc
        ) as place
        from safety_worker_reports where organization_id = me.organization_id
      ) report
      left join private.people triager on triager.id = triaged_by
      left join private.people decider on decider.id = stop_decided_by
      left join safety_permits permit on permit.id = stop_permit_id
      left join safety_workers worker on worker.organization_id = report.organization_id
        and lower(worker.worker_code) = lower(report.worker_code) and worker.deleted_at is null
      where report.status <> 'NEW' or place <= 500
    ),
    'links', (
      select coalesce(json_agg(json_build_object(
        'id', link.id, 'token', token, 'label', label, 'projectId', project_id, 'allowAnonymous', allow_anonymous,
        'active', active, 'reports', (select count(*) from safety_worker_reports where link_id = link.id)
      ) order by active desc, created_at), '[]')
      from safety_report_links link where organization_id = me.organization_id and v_manages
    )
  );
end
$$;

-- Adds a link, or changes the given fields of one.
create function save_norva_site_safety_report_link(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE REPORT LINKS');
begin
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  if p_id is not null and not exists (
    select from safety_report_links where id = p_id and organization_id = me.organization_id
  ) then
    raise exception 'REPORT LINK NOT FOUND IN THIS ORGANIZATION';
  end if;
  return json_build_object('linkId', private.save_row(
    me, 'safety_report_links', p_id, p_fields, '{label, project_id, allow_anonymous, active}'
  ));
end
$$;

-- Decides whether work goes on. The permit stops in the same moment, or nothing is decided.
create function private.review_stop_request(me private.member, p_report safety_worker_reports, p_fields jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_decision text := p_fields ->> 'decision';
  v_note text := private.typed(p_fields ->> 'note');
  v_permit uuid := private.typed(p_fields ->> 'permitId')::uuid;
begin
  if p_report.report_type <> 'STOP_WORK_REQUEST' then
    raise exception 'ONLY A STOP-WORK REQUEST GETS A STOP REVIEW';
  elsif p_report.stop_decision is not null then
    raise exception 'ALREADY DECIDED';
  elsif (v_decision in ('CONTINUE', 'SUSPEND', 'STOP')) is not true then
    raise exception 'DECIDE: CONTINUE, SUSPEND OR STOP';
  elsif v_note is null then
    raise exception 'EXPLAIN THE DECISION';
  elsif v_permit is not null and not exists (
    select from safety_permits where id = v_permit and organization_id = me.organization_id
  ) then
    raise exception 'PERMIT NOT FOUND IN THIS ORGANIZATION';
  end if;
  if v_decision <> 'CONTINUE' then
    perform private.stop_work(v_permit, 'UNSAFE_OBSERVATION', v_note, me.id);
  end if;
  update safety_worker_reports set
    stop_decision = v_decision, stop_permit_id = v_permit, stop_decided_by = me.id, stop_decided_at = now(),
    status = case when v_decision = 'CONTINUE' then 'TRIAGED' else 'ACTION' end
  where id = p_report.id;
end
$$;

-- Makes the record that a report leads to, in the name of whoever read it.
create function private.convert_report(me private.member, p_report safety_worker_reports, p_action text, p_fields jsonb)
returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_observation safety_observations;
  v_common jsonb := jsonb_build_object(
    'description', p_report.description, 'location', p_report.location, 'projectId', p_report.project_id
  );
begin
  if p_action = 'TO_CAPA' then
    if p_report.corrective_action_id is not null then
      raise exception 'A CORRECTIVE ACTION WAS ALREADY RAISED';
    end if;
    update safety_worker_reports set
      status = 'ACTION', outcome = coalesce(outcome, 'CAPA'),
      corrective_action_id = private.raise_action(me, v_common || jsonb_build_object(
        'sourceType', 'WORKER_REPORT', 'sourceId', p_report.id, 'title', p_fields -> 'title',
        'assignedUserId', p_fields -> 'assigneeId', 'dueDate', p_fields -> 'dueDate',
        'priority', coalesce(p_report.risk, 'MEDIUM')
      ))
    where id = p_report.id;
  elsif p_report.outcome is not null then
    raise exception 'ALREADY DECIDED';
  elsif p_action = 'TO_OBSERVATION' then
    -- The permit was stopped by the review, and may go on since.
    v_observation := private.add_observation(me, v_common || jsonb_build_object(
      'observationType', case when p_report.report_type = 'HAZARD' then 'HAZARD' else 'UNSAFE_CONDITION' end,
      'category', p_fields -> 'category', 'severity', coalesce(p_report.risk, 'MEDIUM'),
      'stopWork', coalesce(p_report.stop_decision in ('SUSPEND', 'STOP'), false), 'permitId', p_report.stop_permit_id
    ));
    update safety_worker_reports set
      status = 'ACTION', outcome = 'OBSERVATION', observation_id = v_observation.id
    where id = p_report.id;
  elsif p_report.report_type <> 'NEAR_MISS' then
    raise exception 'ONLY A NEAR MISS REPORT BECOMES AN INCIDENT RECORD';
  else
    update safety_worker_reports set
      status = 'ACTION', outcome = 'INCIDENT', incident_id = private.add_incident(me, v_common || jsonb_build_object(
        'classification', 'NEAR_MISS', 'occurredAt', p_report.created_at
      ))
    where id = p_report.id;
  end if;
end
$$;

create function triage_norva_site_safety_worker_report(p_id uuid, p_action text, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin, supervisor}', 'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY TRIAGE WORKER REPORTS'
  );
  v_report safety_worker_reports;
  v_note text := private.typed(p_fields ->> 'note');
begin
  select * into v_report from safety_worker_reports
  where id = p_id and organization_id = me.organization_id for update;
  if v_report.id is null then
    raise exception 'REPORT NOT FOUND';
  elsif p_action = 'FEEDBACK' then
    if private.typed(p_fields ->> 'feedback') is null then
      raise exception 'WRITE THE FEEDBACK FOR THE REPORTER';
    end if;
    update safety_worker_reports set feedback_public = private.typed(p_fields ->> 'feedback') where id = p_id;
    return json_build_object('success', true);
  elsif v_report.status in ('CLOSED', 'DISMISSED') then
    raise exception 'THIS REPORT IS CLOSED';
  end if;
  case
    when p_action = 'STOP_REVIEW' then perform private.review_stop_request(me, v_report, p_fields);
    when p_action in ('TO_OBSERVATION', 'TO_INCIDENT', 'TO_CAPA') then
      perform private.convert_report(me, v_report, p_action, p_fields);
    when p_action = 'TRIAGE' then
      if (p_fields ->> 'risk' in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')) is not true then
        raise exception 'CHOOSE THE RISK LEVEL';
      end if;
      update safety_worker_reports set
        risk = p_fields ->> 'risk', status = case status when 'NEW' then 'TRIAGED' else status end
      where id = p_id;
    when p_action in ('CLOSE', 'DISMISS') then
      if v_report.report_type = 'STOP_WORK_REQUEST' and v_report.stop_decision is null then
        raise exception 'A STOP-WORK REQUEST NEEDS ITS SAFETY REVIEW FIRST';
      elsif v_note is null then
        raise exception 'A CLOSING NOTE IS REQUIRED';
      end if;
      update safety_worker_reports set
        status = case p_action when 'CLOSE' then 'CLOSED' else 'DISMISSED' end,
        outcome = coalesce(outcome, case p_action when 'DISMISS' then 'NO_ACTION' end)
      where id = p_id;
    else raise exception 'INVALID ACTION';
  end case;
  update safety_worker_reports set
    triaged_by = me.id, triaged_at = now(), internal_note = nullif(concat_ws(' · ', internal_note, v_note), '')
  where id = p_id;
  -- A request to stop work waits until somebody has decided on it. Where work goes on, the others still have to read of it.
  if p_action = 'STOP_REVIEW' and p_fields ->> 'decision' = 'CONTINUE' then
    update notifications set read_at = now()
    where related_entity_id = p_id and recipient_user_id = me.id and read_at is null;
  elsif v_report.report_type <> 'STOP_WORK_REQUEST' or p_action = 'STOP_REVIEW' then
    perform private.settle_notices('WORKER_.*', p_id);
  end if;
  return json_build_object('success', true);
end
$$;

-- A report whose action was cancelled is open again, and takes another, unless something else came of it as well.
create function private.reopen_worker_report() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_worker_reports set
    corrective_action_id = null, outcome = nullif(outcome, 'CAPA'),
    status = case when outcome = 'CAPA' and stop_decision in ('SUSPEND', 'STOP') is not true then 'TRIAGED' else status end
  where corrective_action_id = new.id and status = 'ACTION';
  return null;
end
$$;
create trigger reopen_worker_report after update of status on safety_corrective_actions
for each row when (new.status = 'CANCELLED') execute function private.reopen_worker_report();

grant execute on function
  list_norva_site_safety_worker_reports, save_norva_site_safety_report_link, triage_norva_site_safety_worker_report
to authenticated;

-- What those who may decide have not decided: each request to stop work, and each critical hazard of which nothing came yet.
create function private.dashboard_of_worker_reports(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('attention', coalesce(jsonb_agg(jsonb_build_object(
      'kind', case report_type when 'STOP_WORK_REQUEST' then 'STOP_WORK_REQUEST' else 'WORKER_HAZARD' end,
      'id', id, 'title', left(description, 300), 'sev', 1
    ) order by created_at desc), '[]'))
    from safety_worker_reports
    where organization_id = me.organization_id and me.role in ('owner', 'admin', 'supervisor') and case report_type
      when 'STOP_WORK_REQUEST' then stop_decision is null and status not in ('CLOSED', 'DISMISSED')
      else risk = 'CRITICAL' and status = 'TRIAGED'
    end
  );
end
$$;

create function private.dashboard_sections_of_worker_reports(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object('workerReportsNew', count(*)))
    from safety_worker_reports where organization_id = me.organization_id and status = 'NEW'
  );
end
$$;

-- One that stopped a permit, or became an observation or an incident, counts as that.
create function private.leading_indicators_of_worker_reports(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with since as (select now() - p_days * interval '1 day' as since)
    select jsonb_build_object('indicators', jsonb_build_object(
      'stopWorkEvents', count(*) filter (
        where report_type = 'STOP_WORK_REQUEST' and observation.stop_work is not true
          and not (stop_decision <> 'CONTINUE' and private.was_stopped(stop_permit_id, since)) is true
      ),
      'nearMissReports', count(*) filter (where report_type = 'NEAR_MISS' and incident_id is null and observation_id is null),
      'hazardReports', count(*) filter (where report_type in ('HAZARD', 'UNSAFE_CONDITION') and observation_id is null)
    ))
    from since cross join safety_worker_reports report
    left join safety_observations observation on observation.id = observation_id
    where report.organization_id = me.organization_id and report.created_at > since
  );
end
$$;

create function private.site_now_of_worker_reports(me private.member, p_project uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('counts', jsonb_build_object('stopWorkRequests', count(*)))
  from safety_worker_reports
  where organization_id = me.organization_id and report_type = 'STOP_WORK_REQUEST' and stop_decision is null
    and status not in ('CLOSED', 'DISMISSED') and (p_project is null or coalesce(project_id, p_project) = p_project)
$$;

-- What has to be done about a danger that a worker has reported, until it is: the worker's own words may name somebody. Of work that
-- was stopped for it the permit tells, which knows when that is over.
create function private.known_places_of_worker_reports(p_organization uuid) returns setof private.known_place
language sql stable as $$
  select
    case risk when 'CRITICAL' then 2 when 'MEDIUM' then 7 else 3 end, action.created_at, location,
    private.place_of(private.words(coalesce(location, report.description))), action.project_id, null::uuid, null::uuid[],
    null::uuid, null::text[], null, title, null, false, 'CORRECTIVE_ACTION', action.id
  from safety_corrective_actions action join safety_worker_reports report on report.id = source_id
  where action.organization_id = p_organization and report_type not in ('SUGGESTION', 'FEEDBACK')
    and risk is distinct from 'LOW' and (stop_permit_id is null or stop_decision = 'CONTINUE') and (
      action.status in ('OPEN', 'IN_PROGRESS')
      -- Nobody does it, nor anything else, and no other record tells of the danger.
      or action.status = 'CANCELLED' and report.status <> 'CLOSED' and report.outcome is null and not exists (
        select from safety_corrective_actions other where other.source_id = report.id and other.status <> 'CANCELLED'
      )
    )
$$;
