-- How a permit is written: what it is about, who works on it, and the answers on its form.

-- Who is calling, as somebody who works on permits.
create function private.permit_writer() returns private.member
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return case when me.role = 'work_supervisor' then me else private.writer() end;
end
$$;

-- A permit that the caller works on.
create function private.permit_to_change(p_permit uuid) returns safety_permits
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits;
begin
  perform private.permit_writer();
  perform private.require_edit('PERMIT', p_permit);
  select * into v_permit from safety_permits where id = p_permit for no key update;
  return v_permit;
end
$$;

-- Puts the form's questions on a new permit, with the limits in force, and what the library holds against the hazards
-- that kill in such work. Where somebody is to weld, the last gas test there comes along if it was bad.
create function private.add_checks(p_permit safety_permits) returns void
language sql security definer set search_path = public, pg_temp as $$
  with control as (
    select distinct on (hazard.id) control.title, control.title_ar, hazard.position
    from safety_hazards hazard join safety_controls control on hazard_id = hazard.id
    where activity_key = any (private.activities_of_permit(p_permit.permit_type)) and worst_severity = 5 and is_current
      and (hazard.organization_id is null or hazard.organization_id = p_permit.organization_id)
      -- "Discharge and earth before touching": a permit for electrical work is for parts that stay live.
      and hazard.code <> 'ELE-05'
    -- What does away with a hazard mostly does away with the work that the permit is for.
    order by hazard.id, control.type = 'ELIMINATION', control.position
  ), item as (
    select section, text_en, text_ar, requires_link, 1 as part, place
    from private.permit_form_items(p_permit.organization_id)
    where permit_type = p_permit.permit_type and active
    union all
    (select 'CONTROL', title, title_ar, null, 2, position from control order by position limit 6)
  )
  insert into safety_permit_checks (
    organization_id, permit_id, position, section, text_en, text_ar, form_en, form_ar, requires_link
  )
  select
    p_permit.organization_id, p_permit.id, row_number() over (order by part, place), section,
    private.with_limits(text_en, p_permit.organization_id, p_permit.project_id),
    private.with_limits(text_ar, p_permit.organization_id, p_permit.project_id),
    case when names_limit then text_en end, case when names_limit then text_ar end, requires_link
  from item cross join lateral (select text_en ~ '{\w+}' as names_limit) named;
  insert into safety_permit_gas_tests (
    organization_id, permit_id, tested_at, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result,
    limits, made_under, recorded_by, recorded_at
  )
  select
    organization_id, p_permit.id, tested_at, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result,
    limits, permit_number, recorded_by, recorded_at
  from (
    select test.*, permit_number
    from safety_permit_gas_tests test join safety_permits finder on finder.id = permit_id
    where test.organization_id = p_permit.organization_id and p_permit.permit_type = 'HOT_WORK'
      and tested_at > p_permit.valid_from - interval '12 hours' and result <> 'RECORDED' and made_under is null
      and (
        finder.zone_id = p_permit.zone_id
        or (finder.project_id <> p_permit.project_id) is not true and (finder.zone_id <> p_permit.zone_id) is not true
          and private.may_lie_in(
            private.place_of(private.words(finder.area)), private.place_of(private.words(p_permit.area))
          )
      )
    order by tested_at desc limit 1
  ) last_test where result = 'FAIL'
$$;

-- Puts the limits in force into an organisation's drafts. A question that says something else now has to be answered again.
-- From the moment that it is sent, a permit says what its people signed.
create function private.renew_limits_in_drafts() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  update safety_permit_checks checks
  set text_en = fresh.text_en, text_ar = private.with_limits(form_ar, new.organization_id, fresh.project_id), answer = null
  from (
    select asked.id, project_id, private.with_limits(form_en, new.organization_id, project_id) as text_en
    from safety_permit_checks asked join safety_permits permit on permit.id = permit_id
    where permit.organization_id = new.organization_id and status = 'DRAFT' and form_en is not null
  ) fresh
  where checks.id = fresh.id and checks.text_en <> fresh.text_en;
  return null;
end
$$;
create trigger renew_limits_in_drafts after update of status on safety_policy_rules
  for each row when (old.status <> new.status) execute function private.renew_limits_in_drafts();
create trigger renew_limits_in_drafts after update of status on safety_requirements
  for each row when (old.status <> new.status) execute function private.renew_limits_in_drafts();
-- One that was returned for correction is a draft again.
create trigger renew_limits_in_drafts after update of status on safety_permits
  for each row when (old.status <> 'DRAFT' and new.status = 'DRAFT') execute function private.renew_limits_in_drafts();

-- Refuses a period in which no such permit may run.
create function private.check_period(p_permit safety_permits) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_time_zone text := private.time_zone(p_permit.organization_id);
begin
  if p_permit.valid_to <= now() then
    raise exception 'THE PERMIT PERIOD HAS ALREADY ENDED';
  elsif (p_permit.valid_from at time zone v_time_zone)::date < (p_permit.valid_to at time zone v_time_zone)::date and (
    select closes_daily from private.permit_policies(p_permit.organization_id) where permit_type = p_permit.permit_type
  ) then
    raise exception 'THIS PERMIT TYPE CLOSES AT THE END OF EACH DAY: THE PERIOD MUST END ON THE SAME DAY';
  end if;
end
$$;

create function private.set_permit_workers(me private.member, p_permit uuid, p_workers uuid[]) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if exists (
    select from unnest(p_workers) worker_id where worker_id not in (select id from private.workers_for_permits(me))
  ) then
    raise exception 'WORKER NOT FOUND IN THIS ORGANIZATION';
  end if;
  delete from safety_permit_workers where permit_id = p_permit and worker_id <> all (p_workers);
  insert into safety_permit_workers (permit_id, worker_id) select p_permit, unnest(p_workers) on conflict do nothing;
end
$$;

create function private.set_permit_assets(me private.member, p_permit uuid, p_assets uuid[]) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from safety_permit_assets where permit_id = p_permit and equipment_id <> all (p_assets);
  insert into safety_permit_assets
  select p_permit, id from safety_equipment where id = any (p_assets) and organization_id = me.organization_id
  on conflict do nothing;
$$;

create function private.number_permit() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  new.permit_number := coalesce(
    new.permit_number, 'PTW-' || private.padded(private.next_number(new.organization_id, 'PERMIT'), 5)
  );
  return new;
end
$$;
create trigger number_permit before insert on safety_permits for each row execute function private.number_permit();

-- `before` among the fields can say what a list was when the form opened: what others have made of p_stored since stays.
create function private.ids_in(p_fields jsonb, p_name text, p_stored uuid[] default '{}') returns uuid[]
language sql immutable set search_path = public, pg_temp as $$
  select coalesce(array_agg(distinct id::uuid), '{}')
  from jsonb_array_elements_text(private.merged(
    to_jsonb(p_stored), p_fields -> 'before' -> p_name,
    case when jsonb_typeof(p_fields -> p_name) = 'array' then p_fields -> p_name else '[]' end
  )) id
$$;

create function create_norva_site_safety_permit(p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.permit_writer();
  v_type text := coalesce(p_fields ->> 'permitType', '');
  v_caller users;
  v_project uuid := private.typed(p_fields ->> 'projectId')::uuid;
  v_id uuid := private.sent_before('safety_permits', p_fields ->> 'clientCaptureId');
  v_permit safety_permits;
begin
  if v_id is not null then
    return json_build_object('permitId', v_id);
  end if;
  select * into v_caller from users where id = me.id;
  if v_caller.job_function = 'CONTRACTOR_SAFETY_OFFICER' then
    raise exception 'A CONTRACTOR SAFETY OFFICER DOES NOT REQUEST PERMITS';
  elsif not private.are_permit_types(array[v_type]) then
    raise exception 'INVALID PERMIT TYPE';
  elsif private.typed(p_fields ->> 'validFrom') is null or private.typed(p_fields ->> 'validTo') is null then
    raise exception 'A VALID PERIOD IS REQUIRED';
  end if;
  -- A contractor's people ask for their own company's work.
  if v_caller.contractor_id is not null then
    p_fields := p_fields || jsonb_build_object('contractorId', v_caller.contractor_id);
  elsif private.typed(p_fields ->> 'contractorId') is null then
    p_fields := p_fields || jsonb_build_object(
      'contractorId', private.contractor_called(me.organization_id, p_fields ->> 'performerCompany')
    );
  end if;
  perform private.check_permit_links(me, v_type, p_fields);
  -- Work that names no project or no area goes on where its permit for cold work does.
  if private.typed(p_fields ->> 'parentPermitId') is not null then
    p_fields := p_fields || coalesce((
      select jsonb_build_object(
        'projectId', coalesce(v_project, project_id), 'area', coalesce(private.typed(p_fields ->> 'area'), area)
      )
      from safety_permits where id = (p_fields ->> 'parentPermitId')::uuid and (project_id <> v_project) is not true
    ), '{}');
  end if;
  v_id := private.save_row(
    me, 'safety_permits', null, p_fields || jsonb_build_object('requestedBy', me.id), '{
      permit_type, description, area, project_id, contractor_id, performer_company, performer_name, method_statement_id,
      risk_assessment_id, parent_permit_id, valid_from, valid_to, details, ack_required, requested_by
    }'
  );
  select * into v_permit from safety_permits where id = v_id;
  perform private.check_period(v_permit);
  perform private.set_permit_workers(me, v_permit.id, private.ids_in(p_fields, 'workerIds'));
  perform private.set_permit_assets(me, v_permit.id, private.ids_in(p_fields, 'assetIds'));
  perform private.add_checks(v_permit);
  return json_build_object('permitId', v_permit.id);
end
$$;

-- Refuses plans of the work that are not there, or not the caller's to see.
create function private.check_plans(p_fields jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_statement uuid := private.typed(p_fields ->> 'methodStatementId')::uuid;
  v_assessment uuid := private.typed(p_fields ->> 'riskAssessmentId')::uuid;
begin
  if v_statement is not null then
    perform private.access_to('METHOD_STATEMENT', v_statement);
  end if;
  if v_assessment is not null then
    perform private.access_to('RISK_ASSESSMENT', v_assessment);
  end if;
end
$$;

-- Refuses a permit that names what is not there, or not the caller's to see.
create function private.check_permit_links(me private.member, p_type text, p_fields jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_parent uuid := private.typed(p_fields ->> 'parentPermitId')::uuid;
begin
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  if private.typed(p_fields ->> 'contractorId') is not null then
    perform private.check_contractor(me, (p_fields ->> 'contractorId')::uuid);
  end if;
  perform private.check_plans(p_fields);
  if v_parent is null then
    if (select requires_cold_parent from private.permit_policies(me.organization_id) where permit_type = p_type) then
      raise exception 'CHOOSE THE COLD WORK PERMIT THIS WORK BELONGS TO';
    end if;
  elsif not exists (
    select from safety_permits
    where id = v_parent and organization_id = me.organization_id and permit_type = 'GENERAL' and private.is_open(status)
  ) then
    raise exception 'THE COLD WORK PERMIT WAS NOT FOUND OR IS NO LONGER OPEN';
  end if;
end
$$;

create function list_norva_site_safety_cold_permits() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.permit_writer();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', permit.id, 'permitNumber', permit_number, 'area', area, 'project', project.name, 'status', permit.status
    ) order by permit.created_at desc), '[]')
    from safety_permits permit left join safety_projects project on project.id = project_id
    where permit.organization_id = me.organization_id and permit_type = 'GENERAL' and private.is_open(permit.status)
  );
end
$$;

-- A permit whose scope, form or isolation changes while it is suspended says something else than what its crew has read.
create function private.revise_suspended(p_permit safety_permits) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.note_signed_change(p_permit);
  select private.raise_revision(p_permit.id)
  -- Once for all that changes until somebody signs, reads or accepts it.
  where p_permit.status = 'SUSPENDED' and (
    p_permit.revision in (
      select revision from safety_permit_signoffs where permit_id = p_permit.id and stage = 'APPROVAL'
      union all
      select acknowledged_revision from safety_permit_workers where permit_id = p_permit.id
    )
    or exists (select from safety_simops_acceptances where p_permit.id in (permit_id, other_id))
  )
$$;

-- Has the crew of a permit read again what it works by, before it begins or goes on. A new revision would need all signatures anew.
create function private.have_read_again(p_permit uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  update safety_permit_workers set acknowledged_revision = null from safety_permits
  where permit_id = p_permit and id = p_permit and private.is_open(status) and not private.is_working(status)
$$;

-- Whether only these of an approved permit's crew may begin, as the others did not come. Whoever may not do such work would go on
-- unnamed, whom the form or a lift plan names has a task of his own, and nobody is left alone.
create function private.may_begin_without_others(p_permit safety_permits, p_workers uuid[]) returns boolean
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  -- Whoever keeps watch, unless he has come.
  v_watch text := (
    select private.watch_of(p_permit) except select private.words(full_name) from safety_workers where id = any (p_workers)
  );
begin
  return cardinality(p_workers) > 1 and p_workers <@ array(
    select worker_id from safety_permit_workers where permit_id = p_permit.id
  ) and not exists (
    select from private.permit_blockers(p_permit.organization_id, array[p_permit.id]) where code ~ '^(WORKER|COMPETENCY)_'
  ) and not exists (
    select from safety_permit_workers join safety_workers on id = worker_id
    cross join lateral private.words(full_name) name
    where permit_id = p_permit.id and worker_id <> all (p_workers) and (
      strpos(private.words(concat_ws(
        ' ', p_permit.description, p_permit.performer_name, p_permit.details,
        (select string_agg(note, ' ') from safety_permit_checks where permit_id = p_permit.id),
        (select string_agg(personnel::text, ' ') from safety_lift_plans where id in (select private.lift_plans_of(p_permit.id)))
      )), substring(name from '^ \S+ ')) > 0
      -- "Saeed Mahmoud" may be "Said Mahmoud", and so may «سعيد محمود».
      or string_to_array(btrim(name), ' ') && string_to_array(btrim(v_watch), ' ') or (name ~ '[a-z]') <> (v_watch ~ '[a-z]')
    )
  );
end
$$;

-- Until its work begins, a permit that was sent can have other people and machines, and nothing else. Whoever approved it signs
-- again, unless somebody just did not come.
create function update_norva_site_safety_permit_scope(p_permit_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  me private.member := private.any_member();
  v_before text := private.permit_fingerprint(v_permit);
  v_after text;
  v_assets uuid[] := array(select equipment_id from safety_permit_assets where permit_id = p_permit_id);
  v_workers uuid[];
  v_stands boolean;
begin
  if 'SCOPE' <> all (private.steps_of(v_permit))
    or v_permit.status not in ('DRAFT', 'SUSPENDED') and p_fields - '{workerIds, assetIds, before}'::text[] <> '{}' then
    raise exception 'THE SCOPE CAN ONLY BE CHANGED IN DRAFT OR WHILE SUSPENDED';
  end if;
  perform private.check_plans(p_fields);
  perform private.save_row(
    me, 'safety_permits', p_permit_id, p_fields, '{description, area, method_statement_id, risk_assessment_id}'
  );
  update safety_permits set area_since = now()
  where id = p_permit_id and private.words(area) is distinct from private.words(v_permit.area);
  if found then
    delete from safety_simops_acceptances where p_permit_id in (permit_id, other_id);
  end if;
  update safety_permits set work_since = now()
  where id = p_permit_id and private.words(description) <> private.words(v_permit.description);
  if p_fields ? 'workerIds' then
    v_workers := private.ids_in(
      p_fields, 'workerIds', array(select worker_id from safety_permit_workers where permit_id = p_permit_id)
    );
    v_stands := v_permit.status in ('APPROVED', 'READY') and v_permit.approved_hash = v_before and not p_fields ? 'assetIds'
      and private.may_begin_without_others(v_permit, v_workers);
    perform private.set_permit_workers(me, p_permit_id, v_workers);
  end if;
  if p_fields ? 'assetIds' then
    perform private.set_permit_assets(me, p_permit_id, private.ids_in(p_fields, 'assetIds', v_assets));
    perform private.have_lifts_planned(p_permit_id);
    -- Neither its crew nor its neighbours know of that machine.
    if v_permit.status not in ('DRAFT', 'SUSPENDED') and exists (
      select from safety_permit_assets where permit_id = p_permit_id and equipment_id <> all (v_assets)
    ) then
      perform private.have_read_again(p_permit_id);
      delete from safety_simops_acceptances where p_permit_id in (permit_id, other_id);
    end if;
  end if;
  v_after := private.permit_fingerprint((select permit from safety_permits permit where id = p_permit_id));
  if v_after <> v_before then
    perform private.revise_suspended(v_permit);
    if v_stands then
      -- What was signed for all of them holds for those who came.
      update safety_permit_signoffs set content_hash = v_after where permit_id = p_permit_id and content_hash = v_before;
      update safety_permits set approved_hash = v_after where id = p_permit_id;
    elsif v_permit.status in ('APPROVED', 'READY') then
      update safety_permits set approved_by = null, approved_at = null, approved_hash = null where id = p_permit_id;
      perform private.move_permit(p_permit_id, 'UNDER_REVIEW', null, me.id);
      perform private.open_stage(p_permit_id, 'SAFETY_APPROVAL', v_permit.approved_by);
    end if;
  end if;
  return json_build_object('success', true);
end
$$;

-- `p_before` are the data from which somebody began: what a colleague has entered beside them stays.
create function set_norva_site_safety_permit_details(p_permit_id uuid, p_details jsonb, p_before jsonb default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_details jsonb := private.merged(v_permit.details, p_before, p_details);
begin
  if v_permit.status not in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'SUSPENDED') then
    raise exception 'THE PERMIT DATA CAN ONLY BE CHANGED BEFORE APPROVAL OR WHILE SUSPENDED';
  end if;
  perform private.save_row(
    private.any_member(), 'safety_permits', p_permit_id, jsonb_build_object('details', v_details), '{details}'
  );
  if v_details <> v_permit.details then
    perform private.revise_suspended(v_permit);
  end if;
  return json_build_object('success', true);
end
$$;

-- What a yes may be linked to.
create function private.check_linked(p_permit safety_permits, p_requires text, p_linked uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_requires is null then
    raise exception 'THIS ITEM DOES NOT TAKE A LINK';
  elsif p_requires = 'ISOLATION_PLAN' then
    if not exists (select from safety_isolation_plans where id = p_linked and organization_id = p_permit.organization_id) then
      raise exception 'ISOLATION CERTIFICATE NOT FOUND';
    end if;
  elsif p_requires = 'MOC' then
    if private.record_access('MOC', p_linked) is null then
      raise exception 'CHANGE FORM NOT FOUND';
    end if;
  elsif not exists (
    select from safety_permits
    where id = p_linked and organization_id = p_permit.organization_id and permit_type = p_requires
      and private.is_live(status) and id <> p_permit.id
  ) then
    raise exception 'LINKED PERMIT NOT FOUND OR OF ANOTHER TYPE';
  end if;
end
$$;

create function answer_norva_site_safety_permit_checks(p_permit_id uuid, p_answers jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_before text := private.permit_fingerprint(v_permit);
  v_given jsonb;
  v_check safety_permit_checks;
  v_linked uuid;
begin
  if v_permit.status not in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED') then
    raise exception 'PRECAUTIONS CAN ONLY BE CONFIRMED BEFORE THE PRE-START CHECKS';
  elsif jsonb_typeof(p_answers) is distinct from 'array' then
    raise exception 'INVALID ANSWERS';
  end if;
  for v_given in select value from jsonb_array_elements(p_answers) loop
    select * into v_check from safety_permit_checks where id = (v_given ->> 'id')::uuid and permit_id = p_permit_id;
    if v_check.id is null then
      raise exception 'CHECK NOT FOUND';
    end if;
    v_linked := private.typed(v_given ->> 'linkedId')::uuid;
    if v_linked is not null and v_linked is distinct from v_check.linked_id then
      perform private.check_linked(v_permit, v_check.requires_link, v_linked);
    end if;
    perform private.save_row(
      private.any_member(), 'safety_permit_checks', v_check.id,
      jsonb_build_object('answer', v_given -> 'answer', 'note', v_given ->> 'note', 'linkedId', v_linked),
      '{answer, note, linked_id}'
    );
    -- A certificate that is named here holds for the permit.
    if v_check.requires_link = 'ISOLATION_PLAN' and v_linked is not null then
      insert into safety_permit_isolations values (p_permit_id, v_linked) on conflict do nothing;
      if found then
        perform private.have_read_again(p_permit_id);
      end if;
    end if;
  end loop;
  if private.permit_fingerprint(v_permit) <> v_before then
    perform private.note_signed_change(v_permit);
  end if;
  return json_build_object('success', true);
end
$$;

create function answer_norva_site_safety_permit_check(p_check_id uuid, p_answer text) returns json
language sql security definer set search_path = public, pg_temp as $$
  select answer_norva_site_safety_permit_checks(
    (select permit_id from safety_permit_checks where id = p_check_id),
    (
      select jsonb_build_array(jsonb_build_object('id', id, 'answer', p_answer, 'note', note, 'linkedId', linked_id))
      from safety_permit_checks where id = p_check_id
    )
  )
$$;

create function link_norva_site_safety_permit_moc(p_check_id uuid, p_moc_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change((select permit_id from safety_permit_checks where id = p_check_id));
begin
  if not private.is_live(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif p_moc_id is not null then
    perform private.check_linked(v_permit, 'MOC', p_moc_id);
  end if;
  update safety_permit_checks set linked_id = p_moc_id where id = p_check_id and requires_link = 'MOC';
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_permit_ack_required(p_permit_id uuid, p_required boolean) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
begin
  if v_permit.status <> 'DRAFT' then
    raise exception 'THE ACKNOWLEDGEMENT REQUIREMENT CAN ONLY BE CHANGED ON A DRAFT PERMIT';
  end if;
  update safety_permits set ack_required = coalesce(p_required, true) where id = p_permit_id;
  return json_build_object('success', true);
end
$$;

create function acknowledge_norva_site_safety_permit(
  p_permit_id uuid, p_worker_id uuid, p_signature_path text, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_worker safety_permit_workers;
begin
  select * into v_worker from safety_permit_workers where permit_id = p_permit_id and worker_id = p_worker_id;
  if not (private.is_working(v_permit.status) or v_permit.status in ('APPROVED', 'READY', 'SUSPENDED')) then
    raise exception 'ONLY AN APPROVED PERMIT OR ONE IN PROGRESS CAN BE ACKNOWLEDGED';
  elsif v_worker.worker_id is null then
    raise exception 'THE WORKER IS NOT ASSIGNED TO THIS PERMIT';
  elsif private.typed(p_signature_path) is null then
    raise exception 'THE WORKER''S SIGNATURE IS REQUIRED';
  elsif v_worker.acknowledged_revision = v_permit.revision then
    raise exception 'ALREADY ACKNOWLEDGED';
  -- Whoever holds the device has a registered signature, which is not the worker's.
  elsif not private.is_stored_in(p_signature_path, 'PERMIT_ACK', p_permit_id) then
    raise exception 'FILE PATH IS NOT IN THE RECORD''S PRIVATE FOLDER';
  end if;
  perform private.refuse_unseen(private.seen_of_permit(v_permit), p_seen);
  perform private.place_signature('PERMIT_ACK', p_permit_id, p_signature_path);
  update safety_permit_workers set
    acknowledged_at = now(), acknowledged_revision = v_permit.revision, acknowledgement_by = (private.any_member()).id,
    acknowledgement_path = p_signature_path
  where permit_id = p_permit_id and worker_id = p_worker_id;
  return json_build_object('success', true);
end
$$;

-- A permit for cold work under which work may go on, or the one that took over from it.
create function private.open_parent(p_parent uuid) returns uuid
language sql stable security definer set search_path = public, pg_temp as $$
  select id from private.renewals_of(p_parent) renewal join safety_permits on id = renewal
  where private.is_open(status) order by created_at desc limit 1
$$;

-- Copies a permit for another period, by the plans in force and without machines that may not be used. Every question is open
-- again, and nobody has signed. Whoever writes the copy says anew what is true of a day.
create function private.copy_permit(
  me private.member, p_permit safety_permits, p_from timestamptz, p_to timestamptz, p_renews uuid
) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_copy safety_permits;
  v_open uuid := private.open_parent(p_permit.parent_permit_id);
  -- Another day may have one of its own for the same place: that of this work, or the wider one of its cold permit.
  v_parent uuid := (
    select id from safety_permits
    where id = v_open or p_renews is null and p_permit.parent_permit_id is not null and organization_id = me.organization_id
      and permit_type = 'GENERAL' and private.is_open(status) and project_id is not distinct from p_permit.project_id
      and private.words(area) in (
        private.words(p_permit.area), (select private.words(area) from safety_permits where id = p_permit.parent_permit_id)
      )
    order by valid_from < p_to and least(valid_to, max_active_until) > p_from desc, id is not distinct from v_open desc,
      created_at desc
    limit 1
  );
begin
  -- It can be chosen only while a permit is first written.
  if v_parent is null and (
    select requires_cold_parent from private.permit_policies(me.organization_id) where permit_type = p_permit.permit_type
  ) then
    raise exception 'THE COLD WORK PERMIT WAS NOT FOUND OR IS NO LONGER OPEN';
  elsif p_from is null or (p_from < p_to) is not true then
    raise exception 'A VALID PERIOD IS REQUIRED';
  elsif p_to > p_from + interval '7 days' then
    raise exception 'A PERMIT CANNOT BE VALID FOR MORE THAN 7 DAYS - ISSUE A NEW ONE';
  end if;
  insert into safety_permits (
    organization_id, permit_type, description, area, project_id, zone_id, contractor_id, performer_company,
    method_statement_id, risk_assessment_id, parent_permit_id, renewed_from_id, valid_from, valid_to, details, ack_required,
    requested_by
  ) values (
    p_permit.organization_id, p_permit.permit_type, p_permit.description, p_permit.area, p_permit.project_id,
    p_permit.zone_id, coalesce(
      p_permit.contractor_id, private.contractor_called(p_permit.organization_id, p_permit.performer_company)
    ), p_permit.performer_company,
    private.version_in_force(p_permit.method_statement_id), coalesce((
      select newer.id from safety_risk_assessments earlier
      join safety_risk_assessments newer on newer.method_statement_id = private.version_in_force(earlier.method_statement_id)
      where earlier.id = p_permit.risk_assessment_id and newer.method_statement_id <> earlier.method_statement_id
        and newer.status = 'APPROVED' and newer.deleted_at is null
      order by newer.created_at desc limit 1
    ), p_permit.risk_assessment_id), v_parent, p_renews, p_from, p_to, p_permit.details - '{
      canIsolate, unsafeLive, depthM, workSupervisorName, hotWorkPerformer, fireWatchName, standbyName, supervisorName,
      firstAiderName, approvingDepartments, greenCardNo, equipmentChecklistNo, weldingChecklistNo, cylindersChecklistNo,
      grinderChecklistNo
    }'::text[], p_permit.ack_required, me.id
  ) returning * into v_copy;
  perform private.check_period(v_copy);
  insert into safety_permit_workers (permit_id, worker_id)
  select v_copy.id, worker_id from safety_permit_workers join safety_workers on id = worker_id
  where permit_id = p_permit.id and status = 'ACTIVE' and deleted_at is null;
  insert into safety_permit_assets
  select v_copy.id, state.id
  from private.asset_states(me.organization_id, array(
    select equipment_id from safety_permit_assets where permit_id = p_permit.id
  )) state where private.may_be_used(state.status);
  insert into safety_permit_isolations
  select v_copy.id, plan_id from safety_permit_isolations join safety_isolation_plans on id = plan_id
  where permit_id = p_permit.id and status <> 'RELEASED';
  insert into safety_permit_chemicals
  select v_copy.id, chemical_id from safety_permit_chemicals join safety_chemicals on id = chemical_id
  where permit_id = p_permit.id and status = 'IN_USE';
  perform private.add_checks(v_copy);
  return v_copy.id;
end
$$;

-- When a permit's renewal begins.
create function private.renews_from(p_permit safety_permits) returns timestamptz
language plpgsql stable as $$
begin
  return case p_permit.status when 'EXPIRED' then now() else least(p_permit.max_active_until, p_permit.valid_to) end;
end
$$;

create function private.refusal_of_renewal(p_permit safety_permits) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_hours numeric := (private.permit_policy(p_permit.organization_id, p_permit.permit_type)).renewal_horizon_hours;
begin
  return case
    when v_hours = 0 then 'THIS PERMIT TYPE CANNOT BE RENEWED; A NEW PERMIT IS REQUIRED'
    when private.renews_from(p_permit) >= v_hours * interval '1 hour' + case
      when p_permit.renewed_from_id is null then p_permit.effective_start
      else (select min(effective_start) from safety_permits where id in (select private.origins_of(p_permit.id)))
    end then 'THE RENEWAL HORIZON FOR THIS PERMIT TYPE HAS BEEN REACHED; A NEW PERMIT IS REQUIRED'
  end;
end
$$;

-- Asks for the same work in the next shift, as a new permit. The old one goes on until that one starts.
create function private.renew_permit(me private.member, p_permit safety_permits, p_payload jsonb) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_from timestamptz := private.renews_from(p_permit);
  v_copy uuid;
begin
  v_copy := private.copy_permit(
    me, p_permit, v_from,
    v_from + (private.permit_policy(me.organization_id, p_permit.permit_type)).max_active_hours * interval '1 hour', p_permit.id
  );
  perform private.sign_permit(me, p_permit.id, 'EXECUTOR', 'APPROVAL', p_payload);
  perform private.tell_of_permit(p_permit.id, 'PERMIT_RENEWED', (
    select permit_number from safety_permits where id = v_copy
  ), me.id);
end
$$;

grant execute on function
  create_norva_site_safety_permit, list_norva_site_safety_cold_permits, update_norva_site_safety_permit_scope,
  set_norva_site_safety_permit_details, answer_norva_site_safety_permit_checks, answer_norva_site_safety_permit_check,
  link_norva_site_safety_permit_moc, set_norva_site_safety_permit_ack_required, acknowledge_norva_site_safety_permit
to authenticated;
