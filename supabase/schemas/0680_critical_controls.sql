-- The few barriers whose failure kills. Each is checked on every permit that it applies to, or once for the site.
create table safety_critical_controls (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  code text not null,
  title_ar text not null,
  title_en text not null,
  hazard text not null default '',
  unwanted_event text not null default '',
  objective text not null default '',
  performance_requirement text not null default '',
  owner_user_id uuid constraint "PERSON NOT FOUND" references users,
  implementation_responsibility text not null default '',
  verification_responsibility text not null default '',
  -- The work that whoever checks it must be competent for.
  required_competency text constraint "UNKNOWN ACTIVITY" references safety_activities,
  verification_method text not null default '',
  frequency_days int not null default 1 constraint "A VALUE IS OUT OF RANGE" check (frequency_days between 1 and 3650),
  evidence_required boolean not null default false,
  failure_response text not null default 'SUSPEND' constraint "INVALID RESPONSE" check (
    failure_response in ('ATTENTION', 'SUSPEND', 'STOP_WORK', 'ESCALATE')
  ),
  scope text not null default 'PERMIT' constraint "INVALID SCOPE" check (scope in ('PERMIT', 'SITE')),
  permit_types text[] not null constraint "CHOOSE THE PERMIT TYPES" check (cardinality(permit_types) > 0),
  -- None for all projects.
  project_id uuid constraint "PROJECT NOT FOUND" references safety_projects,
  -- Who checks it, from whoever works there (1) up to the management (4).
  levels_required int not null default 1 constraint "INVALID LEVEL" check (levels_required between 1 and 4),
  -- Whether each level must be somebody else.
  independent boolean not null default false,
  effective_from date not null,
  effective_to date constraint "THE END DATE IS BEFORE THE START DATE" check (effective_to >= effective_from),
  status text not null default 'ACTIVE' constraint "INVALID STATUS" check (status in ('ACTIVE', 'RETIRED')),
  -- Each change is a new one, and has to be checked anew.
  version int not null default 1,
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  constraint "THE CODE IS REQUIRED" check (code <> ''),
  constraint "THE TITLE IS REQUIRED IN BOTH LANGUAGES" check (title_ar <> '' and title_en <> ''),
  constraint "INVALID PERMIT TYPE" check (private.are_permit_types(permit_types))
);
create unique index critical_control_code on safety_critical_controls (organization_id, lower(code));
comment on index critical_control_code is 'THIS CODE IS ALREADY USED';
create index on safety_critical_controls (owner_user_id);
create index on safety_critical_controls (project_id);
create index on safety_critical_controls (required_competency);
create index on safety_critical_controls (created_by);
alter table safety_critical_controls enable row level security;

insert into private.record_kinds (key, records, name_column, readers, writers) values (
  'CRITICAL_CONTROL', 'safety_critical_controls', 'title_en',
  '{admin, employee, supervisor, reviewer, viewer, work_supervisor}', '{admin, employee, supervisor, work_supervisor}'
);

-- What was found when a control was checked. None is ever changed: a failure ends with a later pass that names it.
create table safety_control_verifications (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  control_id uuid not null references safety_critical_controls,
  -- None for the whole site.
  permit_id uuid,
  version int not null,
  level int not null,
  result text not null,
  note text,
  resolves_id uuid references safety_control_verifications,
  evidence_path text,
  verified_by uuid not null references users,
  verified_at timestamptz not null default now()
);
create index on safety_control_verifications (organization_id, verified_at);
create index on safety_control_verifications (control_id, permit_id);
create index on safety_control_verifications (permit_id);
create unique index on safety_control_verifications (resolves_id);
create index on safety_control_verifications (verified_by);
alter table safety_control_verifications enable row level security;

-- Failures, and what nobody could confirm, that no later pass has ended.
create view private.open_control_failures with (security_invoker = true) as
  select failure.* from safety_control_verifications failure
  left join safety_control_verifications pass on pass.resolves_id = failure.id
  where failure.result in ('FAILED', 'UNKNOWN') and pass.id is null;

-- Whether a control is asked for, or will be. An open failure outlasts its period.
create function private.is_in_force(p_control safety_critical_controls) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return p_control.status = 'ACTIVE' and (
    coalesce(p_control.effective_to, 'infinity') >= private.today(p_control.organization_id)
    or p_control.id in (select control_id from private.open_control_failures)
  );
end
$$;

-- How the work of a permit was stopped, under whichever shift. What the next shift finds stopped as it begins was stopped before.
create function private.stops_of_work(p_permit uuid) returns table (stopped_at timestamptz, reason text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select at, trigger
  from private.origins_of(p_permit) shift join safety_permits permit on permit.id = shift
  join safety_permit_transitions stop on stop.permit_id = shift
  where to_status = 'SUSPENDED' and at is distinct from effective_start and not exists (
    select from private.origins_of(parent_permit_id) above join safety_permits begun on begun.id = above
    where begun.effective_start = at
  );
end
$$;

-- How a control stands on a permit, or for the site without one. Checks of an earlier version, of another place, or from
-- before a change that asks for a new one, count for nothing, except that their failures stay open. Nor do those of a site
-- count from before an event in which the control did not hold and somebody could have been killed, nor those of a permit from
-- before people stopped its work because a control had failed: only the gate, or a check, says which one. A check by a higher level
-- than is asked for counts as the highest that is. What counts is the newest set of checks in which each level has one, and each
-- its own person where the control asks for that.
create function private.control_state(p_control safety_critical_controls, p_permit uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with recursive verification as (
      select *, version = p_control.version and verified_at > coalesce(greatest((
        select max(decided_at) from safety_moc_impacts
        where object_id = p_control.id and context_permit_id is not distinct from p_permit and action = 'REVALIDATION'
      ), (select area_since from safety_permits where id = p_permit), (
        select max(stopped_at) from private.stops_of_work(p_permit)
        where reason = 'FAILED_CONTROL' and not exists (select from private.blocked_stops where at = stopped_at) and not exists (
          select from safety_control_verifications where organization_id = p_control.organization_id and verified_at = stopped_at
        )
      ), (
        select max(coalesce(occurred_at, observation.created_at))
        from safety_sif_classifications sif left join safety_incidents incident on incident.id = source_id
        left join safety_observations observation on observation.id = source_id
        where critical_control_id = p_control.id and p_permit is null and sif_potential
          and control_involvement in ('ABSENT', 'FAILED', 'DEGRADED') and sif.status = 'CONFIRMED' and superseded_at is null
      )), '-infinity') as counts
      from safety_control_verifications
      where control_id = p_control.id and (permit_id = p_permit or p_permit is null and permit_id is null)
    ), latest as (
      select distinct on (least(level, p_control.levels_required), verified_by)
        least(level, p_control.levels_required) as place, verified_by, verified_at, result = 'NOT_APPLICABLE' as is_needless
      from verification
      where counts and result in ('VERIFIED', 'NOT_APPLICABLE')
      order by least(level, p_control.levels_required), verified_by, verified_at desc
    ), chain (place, people, since, is_needless) as (
      select 0, '{}'::uuid[], 'infinity'::timestamptz, true
      union all
      select
        latest.place, people || verified_by, least(since, verified_at), chain.is_needless and latest.is_needless
      from chain join latest on latest.place = chain.place + 1
        and (not p_control.independent or verified_by <> all (people))
    ), checked as (
      select since + p_control.frequency_days * interval '1 day' as until, is_needless
      from chain where place = p_control.levels_required
      order by since desc limit 1
    )
    select case
      when 'FAILED' in (select result from private.open_control_failures
        where control_id = p_control.id and (permit_id = p_permit or p_permit is null and permit_id is null)) then 'FAILED'
      when exists (select from private.open_control_failures
        where control_id = p_control.id and (permit_id = p_permit or p_permit is null and permit_id is null)) then 'UNKNOWN'
      when not exists (select from latest) and exists (select from verification where not counts) then 'REQUIRES_REVALIDATION'
      when not exists (select from checked) then 'NOT_VERIFIED'
      when (select until from checked) < now() then 'EXPIRED'
      when (select is_needless from checked) then 'NOT_APPLICABLE'
      else 'VERIFIED'
    end
  );
end
$$;

-- The controls that have a say on each of the given permits, and how each stands there. Work may only begin where all
-- are 'VERIFIED' or 'NOT_APPLICABLE'. Whoever lets stopped work go on has to know which were last verified before it was stopped.
create function private.control_states_of_permits(p_organization uuid, p_permits uuid[])
returns table (
  permit_id uuid, control_id uuid, code text, title_ar text, title_en text, scope text, state text, is_from_before_stop boolean
)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select
    permit.id, control.id, control.code, control.title_ar, control.title_en, control.scope, found.state,
    permit.status = 'SUSPENDED' and control.scope = 'PERMIT' and found.state = 'VERIFIED' and not exists (
      select from safety_control_verifications verification
      where verification.control_id = control.id and verification.permit_id = permit.id and result = 'VERIFIED'
        and verified_at > (select max(stopped_at) from private.stops_of_work(permit.id))
    )
  from safety_permits permit
  join safety_critical_controls control on control.organization_id = permit.organization_id
    and permit.permit_type = any (control.permit_types)
    and (control.project_id is null or control.project_id = permit.project_id)
    and control.status = 'ACTIVE' and control.effective_from <= (select private.today(p_organization))
    and (
      coalesce(control.effective_to, 'infinity') >= (select private.today(p_organization)) or exists (
        select from private.open_control_failures failure
        where failure.control_id = control.id
          and failure.permit_id is not distinct from case control.scope when 'PERMIT' then permit.id end
      )
    )
  cross join lateral private.control_state(control, case control.scope when 'PERMIT' then permit.id end) found (state)
  where permit.organization_id = p_organization and permit.id = any (p_permits)
  order by permit.id, control.code;
end
$$;

-- Whether a member is competent for an activity: they are the own worker whose code is their person number, or the only
-- one who has their name, and show a valid credential for it. What they entered themselves without its paper proves nothing,
-- unless they are an owner or admin.
create function private.is_competent(me private.member, p_activity_key text) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with worker as (
      select worker.id, lower(worker_code) = lower(person_number) as has_number, count(*) over () as alike
      from users person
      join safety_workers worker on worker.organization_id = person.organization_id
        and worker.status = 'ACTIVE' and employer_type = 'OWN' and deleted_at is null
        and (lower(worker_code) = lower(person_number) or private.words(worker.full_name) = private.words(person.full_name))
      where person.id = me.id
    )
    select exists (
      select from private.today(me.organization_id) today cross join worker
      cross join lateral private.certificates_for(worker.id, array[p_activity_key], today)
      where (has_number or alike = 1)
        and (created_by is distinct from me.id or file_path is not null or me.role in ('owner', 'admin'))
    )
  );
end
$$;

create function list_norva_site_safety_critical_controls() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', control.id, 'code', code, 'titleAr', title_ar, 'titleEn', title_en, 'hazard', hazard,
      'unwantedEvent', unwanted_event, 'objective', objective, 'performanceRequirement', performance_requirement,
      'ownerUserId', owner_user_id, 'ownerName', owner.name,
      'implementationResponsibility', implementation_responsibility,
      'verificationResponsibility', verification_responsibility, 'requiredCompetency', required_competency,
      'verificationMethod', verification_method, 'frequencyDays', frequency_days, 'evidenceRequired', evidence_required,
      'failureResponse', failure_response, 'scope', scope, 'permitTypes', permit_types, 'projectId', project_id,
      'levelsRequired', levels_required, 'independent', independent, 'effectiveFrom', effective_from,
      'effectiveTo', effective_to, 'status', case when is_in_force then 'ACTIVE' else 'RETIRED' end, 'version', version,
      'siteState', case when scope = 'SITE' and is_in_force then private.control_state(control, null) end,
      'verifications', (
        select coalesce(json_agg(json_build_object(
          'id', one.id, 'result', one.result, 'level', one.level, 'verifiedBy', one.verified_by,
          'verifierName', verifier.name, 'verifiedAt', one.verified_at, 'version', one.version,
          'permitId', one.permit_id, 'permitNumber', permit_number, 'note', one.note, 'resolvesId', one.resolves_id,
          'resolved', exists (select from safety_control_verifications pass where pass.resolves_id = one.id),
          'evidencePath', one.evidence_path
        ) order by one.verified_at desc, one.id), '[]')
        from safety_control_verifications one
        join private.people verifier on verifier.id = one.verified_by
        left join safety_permits permit on permit.id = one.permit_id
        where one.control_id = control.id
          and (me.role <> 'work_supervisor' or permit_id is null or permit_id in (select private.my_records('PERMIT')))
      )
    ) order by is_in_force desc, control.id not in (select control_id from private.open_control_failures), code), '[]')
    from safety_critical_controls control cross join lateral private.is_in_force(control)
    left join private.people owner on owner.id = owner_user_id
    where control.organization_id = me.organization_id
  );
end
$$;

create function save_norva_site_safety_critical_control(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE CRITICAL CONTROLS');
  v_before safety_critical_controls;
  v_id uuid;
begin
  if p_id is not null then
    select * into v_before from safety_critical_controls
    where id = p_id and organization_id = me.organization_id for update;
    if v_before.id is null then
      raise exception 'CONTROL NOT FOUND';
    end if;
  end if;
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  if private.typed(p_fields ->> 'ownerUserId') is not null then
    perform private.colleague(me, (p_fields ->> 'ownerUserId')::uuid);
  end if;
  -- A control is in force from the day on which it is written down, and one whose frequency was emptied is a daily one.
  p_fields := p_fields || jsonb_build_object(
    'effectiveFrom', coalesce(
      private.typed(p_fields ->> 'effectiveFrom')::date, v_before.effective_from, private.today(me.organization_id)
    ),
    'createdBy', coalesce(v_before.created_by, me.id)
  ) || case when p_fields ->> 'frequencyDays' in ('', '0') then '{"frequencyDays": 1}' else '{}'::jsonb end;
  v_id := private.save_row(me, 'safety_critical_controls', p_id, p_fields, '{
    code, title_ar, title_en, hazard, unwanted_event, objective, performance_requirement, owner_user_id,
    implementation_responsibility, verification_responsibility, required_competency, verification_method, frequency_days,
    evidence_required, failure_response, scope, permit_types, project_id, levels_required, independent, effective_from,
    effective_to, status, created_by
  }');
  update safety_critical_controls set version = version + 1
  where id = p_id and to_jsonb(safety_critical_controls) <> to_jsonb(v_before);
  return json_build_object('controlId', v_id);
end
$$;

-- Refuses a check that this member may not make, or that says too little.
create function private.check_verification(
  me private.member, p_control safety_critical_controls, p_permit uuid, p_level int, p_result text, p_note text,
  p_evidence text, p_resolves uuid
) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_failure safety_control_verifications;
begin
  if (p_level between 1 and 4) is not true then
    raise exception 'INVALID LEVEL';
  elsif (p_result in ('VERIFIED', 'FAILED', 'UNKNOWN', 'NOT_APPLICABLE')) is not true then
    raise exception 'INVALID RESULT';
  elsif p_control.id is null or p_control.status <> 'ACTIVE' then
    raise exception 'CONTROL NOT FOUND';
  elsif p_control.scope = 'SITE' and p_permit is not null then
    raise exception 'A SITE CONTROL IS VERIFIED FOR THE SITE, NOT A PERMIT';
  elsif p_control.scope = 'PERMIT' and not exists (
    select from safety_permits
    where id = p_permit and private.record_access('PERMIT', id) is not null and permit_type = any (p_control.permit_types)
      and (p_control.project_id is null or project_id = p_control.project_id)
  ) then
    raise exception 'THIS CONTROL IS VERIFIED FOR A PERMIT OF ITS TYPES';
  elsif p_evidence is not null and not private.is_stored_in(p_evidence, 'CRITICAL_CONTROL', p_control.id) then
    raise exception 'EVIDENCE PATH IS NOT IN THE CONTROL''S FOLDER';
  elsif p_result in ('FAILED', 'UNKNOWN') then
    -- Whoever sees a barrier fail says so, competent for it or not.
    if p_note is null then
      raise exception 'DESCRIBE THE FAILURE OR UNCERTAINTY';
    end if;
  elsif p_control.required_competency is not null and not private.is_competent(me, p_control.required_competency) then
    raise exception 'THE VERIFIER DOES NOT HOLD THE REQUIRED COMPETENCY';
  elsif p_result = 'VERIFIED' and p_control.evidence_required and p_evidence is null then
    raise exception 'THIS CONTROL NEEDS EVIDENCE';
  end if;
  if p_resolves is not null then
    select * into v_failure from private.open_control_failures
    where id = p_resolves and control_id = p_control.id and permit_id is not distinct from p_permit;
    if p_result <> 'VERIFIED' then
      raise exception 'A RESOLUTION IS A VERIFIED RESULT';
    elsif v_failure.id is null then
      raise exception 'ONLY A FAILURE OR UNKNOWN CAN BE RESOLVED';
    elsif p_level < v_failure.level then
      raise exception 'A RESOLUTION NEEDS THE SAME LEVEL OR HIGHER';
    elsif v_failure.verified_by = me.id then
      raise exception 'SOMEONE ELSE MUST RESOLVE THIS';
    end if;
  end if;
end
$$;

-- What follows a failure: everyone who answers for the control hears of it, and the work that leans on it stops.
create function private.respond_to_failure(
  me private.member, p_control safety_critical_controls, p_permit uuid, p_result text, p_note text
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_told uuid[] := private.people_with_role(me.organization_id, '{owner, admin}') || p_control.owner_user_id;
  v_reason text := p_control.code || ' · ' || p_note;
begin
  perform private.notify_of_record(
    person, 'CRITICAL_CONTROL_FAILED', 'CRITICAL_CONTROL', p_control.id,
    jsonb_build_object('subject', p_control.code || ' · ' || p_control.title_en, 'reason', p_note)
  )
  from (select distinct unnest(v_told) as person) told where person <> me.id;
  if p_control.failure_response = 'ESCALATE' then
    perform private.mail_later(
      private.people_with_role(me.organization_id, '{owner}'),
      'Critical control failed - فشل ضابط حرج: ' || p_control.code, concat_ws(E'\n', p_control.title_en, p_control.title_ar, p_note),
      '/critical-controls?focus=' || p_control.id
    );
  elsif p_control.failure_response in ('SUSPEND', 'STOP_WORK') then
    if p_permit is null then
      perform private.suspend_permits(array(
        select id from safety_permits
        where organization_id = me.organization_id and private.is_live(status) and permit_type = any (p_control.permit_types)
          and (p_control.project_id is null or project_id = p_control.project_id)
      ), 'FAILED_CONTROL', v_reason, me.id);
    else
      -- It may be beginning at this moment. Where it is not, the gate holds it up.
      perform private.hold_permits(array(select private.origins_of(p_permit)));
      perform private.stop_work(p_permit, 'FAILED_CONTROL', v_reason, me.id)
      from safety_permits where id = p_permit and effective_start is not null;
    end if;
  end if;
end
$$;

create function verify_norva_site_safety_critical_control(
  p_control_id uuid, p_permit_id uuid, p_level int, p_result text, p_note text, p_evidence_path text, p_resolves_id uuid,
  p_version int default null, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_control safety_critical_controls;
  v_note text := private.typed(p_note);
  v_id uuid := private.sent_before('safety_control_verifications', p_capture_id);
begin
  -- The same failure, found after somebody has resolved it, is another one.
  if v_id is not null and not exists (select from safety_control_verifications where resolves_id = v_id) then
    return json_build_object('verificationId', v_id);
  end if;
  if me.role <> 'work_supervisor' or p_permit_id is null then
    me := private.writer();
  end if;
  select * into v_control from safety_critical_controls
  where id = p_control_id and organization_id = me.organization_id for update;
  perform private.check_verification(
    me, v_control, p_permit_id, p_level, p_result, v_note, p_evidence_path, p_resolves_id
  );
  -- A failure counts, whatever was asked for.
  if p_version is not null and p_result in ('VERIFIED', 'NOT_APPLICABLE') then
    perform private.refuse_unseen(jsonb_build_object('version', v_control.version), jsonb_build_object('version', p_version));
  end if;
  insert into safety_control_verifications (
    organization_id, control_id, permit_id, version, level, result, note, resolves_id, evidence_path, verified_by
  ) values (
    me.organization_id, p_control_id, p_permit_id, v_control.version, p_level, p_result, v_note, p_resolves_id,
    p_evidence_path, me.id
  ) returning id into v_id;
  perform private.remember_sent('safety_control_verifications', p_capture_id, v_id);
  perform private.log_event('CRITICAL_CONTROL', p_control_id, 'VERIFY', p_result, v_note);
  if p_result in ('FAILED', 'UNKNOWN') then
    perform private.respond_to_failure(me, v_control, p_permit_id, p_result, v_note);
  end if;
  return json_build_object('verificationId', v_id);
end
$$;

grant execute on function
  list_norva_site_safety_critical_controls, save_norva_site_safety_critical_control,
  verify_norva_site_safety_critical_control
to authenticated;

create function private.search_of_critical_controls() returns setof private.findable
language sql stable as $$
  select 'CRITICAL_CONTROL', id, title_en, concat_ws(' · ', code, title_ar), null from safety_critical_controls
  where id in (select private.my_records('CRITICAL_CONTROL')) and private.is_in_force(safety_critical_controls)
$$;

create function private.dashboard_of_critical_controls(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'kpis', jsonb_build_object('criticalControlsFailing', count(*)),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'CRITICAL_CONTROL', 'id', control.id, 'title', concat_ws(' · ', code, title_en, permit_number),
        'titleAr', concat_ws(' · ', code, title_ar, permit_number), 'due', null, 'sev', 1
      )), '[]')
    )
    from private.open_control_failures failure join safety_critical_controls control on control.id = control_id
    left join safety_permits permit on permit.id = permit_id
    where control.organization_id = me.organization_id and control.status = 'ACTIVE'
  );
end
$$;

create function private.dashboard_sections_of_critical_controls(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with failing as (
      select failure.*, code, title_en, title_ar, failure_response, owner.name as owner
      from private.open_control_failures failure join safety_critical_controls control on control.id = control_id
      left join private.people owner on owner.id = owner_user_id
      where control.organization_id = me.organization_id and control.status = 'ACTIVE'
    ), site as (
      select private.control_state(control, null) as state, count(*) as count
      from safety_critical_controls control
      where organization_id = me.organization_id and private.is_in_force(control) and scope = 'SITE'
      group by state
    )
    select jsonb_build_object(
      'controls', jsonb_build_object(
        'active', (
          select count(*) from safety_critical_controls control
          where organization_id = me.organization_id and private.is_in_force(control)
        ),
        'siteStates', (select coalesce(jsonb_object_agg(state, count), '{}') from site),
        'failing', coalesce(jsonb_agg(jsonb_build_object(
          'controlId', control_id, 'code', code, 'titleEn', title_en, 'titleAr', title_ar, 'permitId', permit_id,
          'permitNumber', permit_number, 'response', failure_response, 'owner', owner,
          'hasEvidence', evidence_path is not null, 'result', result
        ) order by verified_at desc), '[]')
      ),
      'evidenceGaps', coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'CONTROL_FAILURE_NO_EVIDENCE', 'id', control_id, 'title', concat_ws(' · ', code, title_en, permit_number),
        'titleAr', concat_ws(' · ', code, title_ar, permit_number)
      )) filter (where evidence_path is null), '[]')
    )
    from failing left join safety_permits permit on permit.id = permit_id
  );
end
$$;

create function private.leading_indicators_of_critical_controls(me private.member, p_days int) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object(
      'criticalControlVerificationRate', round(100.0 * count(*) filter (where result = 'VERIFIED') / nullif(count(*), 0)),
      'criticalControlFailures', count(*) filter (where result <> 'VERIFIED')
    ))
    from safety_control_verifications
    where organization_id = me.organization_id and verified_at > now() - p_days * interval '1 day'
      and result <> 'NOT_APPLICABLE'
  );
end
$$;

create function private.impacts_of_critical_controls(p_change uuid) returns setof private.impact
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_permits uuid[] := array(select (permit).id from private.permits_of_change(p_change));
begin
  return query
  select
    'CRITICAL_CONTROL', control_id, case scope when 'PERMIT' then permit_id end, concat(code, ' · ', title_en),
    concat(code, ' · ', title_ar), 'GUARDS',
    string_agg(permit_number, '، ' order by permit_number)
  from safety_moc change
  cross join lateral private.control_states_of_permits(change.organization_id, v_permits)
  join safety_permits permit on permit.id = permit_id
  where change.id = p_change
  group by 2, 3, 4, 5;
end
$$;

-- Only checks from after the decision count by now. One that has run out since was made all the same.
create function private.outcome_for_critical_control(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select case
      when control.status <> 'ACTIVE' or not private.is_live(permit.status) then 'ENDED'
      when private.control_state(control, p_permit) in ('VERIFIED', 'NOT_APPLICABLE', 'EXPIRED') then 'VERIFIED'
    end
    from safety_critical_controls control left join safety_permits permit on permit.id = p_permit
    where control.id = p_id
  );
end
$$;
