-- How bad an incident or an observation could have been. One person proposes it, another one decides.

create table safety_sif_classifications (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  source_type text not null constraint "INVALID SOURCE TYPE" check (source_type in ('INCIDENT', 'OBSERVATION')),
  source_id uuid not null,
  -- From 0, no injury, to 5, fatal.
  actual_severity int,
  potential_severity int,
  -- A person's own answer: the potential severity only suggests one.
  sif_potential boolean not null default false,
  material_unwanted_event text not null default '',
  critical_control_id uuid references safety_critical_controls,
  control_involvement text constraint "INVALID ANSWER" check (
    control_involvement in ('ABSENT', 'FAILED', 'DEGRADED', 'WORKED', 'NOT_APPLICABLE')
  ),
  rationale text not null constraint "EXPLAIN THE CLASSIFICATION" check (rationale <> ''),
  -- By which scale it was judged.
  policy_version text not null default 'SIF 1.0',
  status text not null default 'PROPOSED' check (status in ('PROPOSED', 'CONFIRMED', 'REJECTED')),
  proposed_by uuid not null references users default (private.find_member()).id,
  proposed_at timestamptz not null default now(),
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  review_note text,
  -- When a later proposal took its place.
  superseded_at timestamptz,
  constraint "A VALUE IS OUT OF RANGE" check (actual_severity between 0 and 5 and potential_severity between 1 and 5),
  constraint "GIVE BOTH THE ACTUAL AND THE POTENTIAL SEVERITY" check (num_nulls(actual_severity, potential_severity) = 0),
  constraint "THE POTENTIAL CANNOT BE LOWER THAN WHAT ACTUALLY HAPPENED" check (potential_severity >= actual_severity)
);
create unique index on safety_sif_classifications (source_id, source_type) where superseded_at is null;
create index on safety_sif_classifications (organization_id);
create index on safety_sif_classifications (critical_control_id);
create index on safety_sif_classifications (proposed_by);
create index on safety_sif_classifications (reviewed_by);
alter table safety_sif_classifications enable row level security;

create function get_norva_site_safety_sif(p_source_type text, p_source_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  perform private.access_to(p_source_type, p_source_id);
  return (
    select json_build_object(
      'id', sif.id, 'status', sif.status, 'sifPotential', sif_potential, 'actualSeverity', actual_severity,
      'potentialSeverity', potential_severity, 'materialUnwantedEvent', material_unwanted_event,
      'criticalControlId', critical_control_id, 'criticalControlCode', control.code,
      'controlInvolvement', control_involvement, 'rationale', rationale, 'proposedBy', proposed_by,
      'proposedByName', proposer.name, 'proposedAt', proposed_at, 'reviewedByName', reviewer.name,
      'reviewedAt', reviewed_at, 'reviewNote', review_note, 'policyVersion', policy_version
    )
    from safety_sif_classifications sif
    join private.people proposer on proposer.id = proposed_by
    left join private.people reviewer on reviewer.id = reviewed_by
    left join safety_critical_controls control on control.id = critical_control_id
    where source_id = p_source_id and source_type = p_source_type and superseded_at is null
  );
end
$$;

-- Proposes a classification, in place of the one before.
create function propose_norva_site_safety_sif(p_source_type text, p_source_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_before safety_sif_classifications;
begin
  if private.sent_before('safety_sif_classifications', p_fields ->> 'clientCaptureId') is not null then
    return json_build_object('success', true);
  end if;
  perform private.access_to(p_source_type, p_source_id);
  select * into v_before from safety_sif_classifications
  where source_id = p_source_id and source_type = p_source_type and superseded_at is null for update;
  if v_before.status = 'CONFIRMED' and me.role not in ('owner', 'admin') then
    raise exception 'A CONFIRMED CLASSIFICATION CAN ONLY BE REOPENED BY THE OWNER OR AN ADMIN';
  elsif private.typed(p_fields ->> 'criticalControlId') is not null and not exists (
    select from safety_critical_controls
    where id::text = p_fields ->> 'criticalControlId' and organization_id = me.organization_id
  ) then
    raise exception 'CONTROL NOT FOUND';
  end if;
  update safety_sif_classifications set superseded_at = now() where id = v_before.id;
  perform private.save_row(
    me, 'safety_sif_classifications', null,
    p_fields || jsonb_build_object('sourceType', p_source_type, 'sourceId', p_source_id), '{
      source_type, source_id, actual_severity, potential_severity, sif_potential, material_unwanted_event,
      critical_control_id, control_involvement, rationale
    }'
  );
  return json_build_object('success', true);
end
$$;

-- Confirms a proposal or rejects it, which is never its proposer's to do.
create function review_norva_site_safety_sif(p_id uuid, p_decision text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin, supervisor}', 'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY DECIDE THE CLASSIFICATION'
  );
  v_sif safety_sif_classifications;
begin
  select * into v_sif from safety_sif_classifications
  where id = p_id and organization_id = me.organization_id for update;
  if not found then
    raise exception 'CLASSIFICATION NOT FOUND';
  elsif v_sif.status <> 'PROPOSED' or v_sif.superseded_at is not null then
    raise exception 'THIS CLASSIFICATION IS ALREADY DECIDED';
  elsif v_sif.proposed_by = me.id then
    raise exception 'SOMEONE OTHER THAN THE PROPOSER MUST DECIDE';
  elsif (p_decision in ('CONFIRM', 'REJECT')) is not true then
    raise exception 'INVALID DECISION';
  elsif private.typed(p_note) is null then
    raise exception 'A REVIEW NOTE IS REQUIRED';
  end if;
  update safety_sif_classifications set
    status = case p_decision when 'CONFIRM' then 'CONFIRMED' else 'REJECTED' end,
    reviewed_by = me.id, reviewed_at = now(), review_note = private.typed(p_note)
  where id = p_id;
  if p_decision = 'CONFIRM' and v_sif.sif_potential then
    -- It counts among the high-potential incidents, and is not closed before its cause is known.
    update safety_incidents set is_hipo = true where v_sif.source_type = 'INCIDENT' and id = v_sif.source_id;
    perform private.notify_of_record(
      person, 'SIF_CONFIRMED', v_sif.source_type, v_sif.source_id,
      jsonb_build_object('reason', coalesce(nullif(v_sif.material_unwanted_event, ''), v_sif.rationale))
    )
    from unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person where person <> me.id;
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  get_norva_site_safety_sif, propose_norva_site_safety_sif, review_norva_site_safety_sif
to authenticated;

create function private.dashboard_sections_of_sif(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object('sifToReview', count(*)))
    from safety_sif_classifications
    where organization_id = me.organization_id and superseded_at is null and status = 'PROPOSED'
  );
end
$$;

create function private.leading_indicators_of_sif(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object('sifConfirmed', count(*)))
    from safety_sif_classifications
    where organization_id = me.organization_id and superseded_at is null and status = 'CONFIRMED' and sif_potential
      and reviewed_at > now() - p_days * interval '1 day'
  );
end
$$;
