set check_function_bodies = off;

create or replace function private.conditions_of_permits (
  p_organization uuid,
  p_permits      uuid[]
)
  returns table (
    permit_id uuid,
    list      jsonb
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  set plan_cache_mode to 'force_generic_plan'
  AS $function$
#variable_conflict use_column
declare
  v_permits uuid[] := array(
    select id from safety_permits where organization_id = p_organization and id = any (p_permits) and private.is_open(status)
  );
begin
  return query
  with accepted_risk as (
    select * from safety_risk_acceptances
    where organization_id = p_organization and status = 'APPROVED' and now() between effective_from and expires_at
  ), met as materialized (
    -- Asked once for all of them.
    select * from private.permit_overlaps(p_organization, array(select permit_id from accepted_risk)) where conflicts
  ), said as (
    -- Nobody takes back what they noted for this work by another note, nor by one for the next shift.
    select own as permit_id, assignee_id as said_by, decided_at as said_at, note as typed, null as beside
    from unnest(v_permits) own cross join lateral private.origins_of(own) shift
    join safety_permit_route on permit_id = shift and decision in ('SIGNED', 'APPROVED')
    union all
    -- Whoever approves a plan again without a note takes nothing back.
    (select distinct on (permit.id, kind) permit.id, actor_user_id, event.created_at, note, null
    from safety_permits permit cross join lateral (values
      ('METHOD_STATEMENT', method_statement_id), ('RISK_ASSESSMENT', risk_assessment_id)
    ) plan (kind, plan_id)
    join safety_record_events event on record_type = kind and record_id = plan_id and action = 'APPROVE'
    where permit.id = any (v_permits) and not private.only_agrees(note)
    order by permit.id, kind, event.id desc)
    union all
    select permit.id, plan.approved_by, plan.approved_at, approval_note, null
    from safety_permits permit cross join lateral private.lift_plans_of(permit.id) plan_id
    join safety_lift_plans plan on plan.id = plan_id
    where permit.id = any (v_permits) and permit_type = 'LIFTING'
    union all
    -- Both crews go by it, until one of them has left.
    select own, accepted.accepted_by, accepted.accepted_at, note, permit_number
    from safety_simops_acceptances accepted
    cross join lateral (values (accepted.permit_id, other_id), (other_id, accepted.permit_id)) pair (own, near)
    join safety_permits other on other.id = near
    where (accepted.permit_id = any (v_permits) or other_id = any (v_permits)) and own = any (v_permits)
      and (private.is_open(other.status) or private.holds_area(other))
    union all
    -- What somebody noted of a contractor is not for those who work there.
    select own, decided_by, decided_at, concat_ws(' · ', compensating_controls, case
      when 'SIMOPS_BLOCK' = any (blocker_codes) and not private.only_agrees(decision_note) then decision_note
    end), beside
    from accepted_risk accepted cross join lateral (
      select accepted.permit_id as own, null as beside
      union all
      -- Work that may not meet this one, and does so by these measures.
      select (other).id, permit_number from met join safety_permits on id = met.permit_id
      where met.permit_id = accepted.permit_id and 'SIMOPS_BLOCK' = any (blocker_codes) and (other).issued_at <= accepted.created_at
    ) concerned
    where own = any (v_permits)
  )
  select permit_id, jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
    'typed', typed, 'saidBy', name, 'saidAt', said_at, 'beside', beside
  )) order by said_at desc, typed)
  from (
    select
      permit_id, typed, string_agg(distinct name, '، ') as name, max(said_at) as said_at, string_agg(distinct beside, '، ') as beside
    from said left join private.people on id = said_by where not private.only_agrees(typed)
    group by permit_id, typed
  ) condition
  group by permit_id;
end
$function$;

create or replace function private.follow_next_action()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_observations set
    corrective_action_id = new.id, status = 'ACTION_RAISED', closed_by = null, closed_at = null, closure_note = null
  where corrective_action_id = new.parent_action_id or id = new.source_id and corrective_action_id is null;
  return null;
end
$function$;

create or replace function private.known_to (
  p_organization uuid,
  p_readers      private.place_reader[]
)
  returns table (
    id     uuid,
    count  integer,
    places jsonb
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  with known as materialized (
    select
      *, case when plans <> '{}' then private.lock_points(plans) end as points,
      -- Two tanks may have the same bad air, two machines the same defect, and two edges the same line of a checklist.
      case
        when kind = 'GAS_TEST_FAILED' or record_type = 'EQUIPMENT' then area
        when starts_with(typed, '✗') then array_to_string((place).words, ' ')
      end as own_area
    from private.known_places(p_organization)
  ), met as (
    -- The same words are read once.
    select distinct on (reader.id, coalesce(typed, record_id::text), own_area) reader.id as reader_id, known.*
    from unnest(p_readers) reader join known on (
      (known.project_id <> reader.project_id) is not true and (
        (
          known.types is null or reader.permit_type = any (known.types)
          -- No permit above it tells whoever works alone.
          or reader.permit_type = 'LONE_WORK' and 'GENERAL' = any (known.types)
          -- Energy is also isolated for other work.
          or 'ISOLATION' = any (known.types) and reader.plans <> '{}'
        ) and (
          known.zone_id = reader.zone_id
          -- "Inside" alone names no place.
          or (known.zone_id <> reader.zone_id) is not true and case
            -- Where no place was filled in, somebody's words may name the reader's. There "a" is an article, but not in "Tank 5 A", nor
            -- where they say "area A" as the reader's place does.
            when known.area is null then (reader.place).numbers <@ (known.place).numbers and (reader.place).words <@ (known.place).words
              and ('a' <> all ((reader.place).words) or (reader.place).numbers <> '{}' or array_to_string((known.place).words, ' ')
                ~ (substring(array_to_string((reader.place).words, ' ') from '\w+ a\M') || '\M'))
            else private.may_lie_in(known.place, reader.place)
          end
            and '{}' not in ((known.place).words, (reader.place).words)
        )
        or known.points && reader.points
      )
      or known.plans && reader.plans or known.machine_id = any (reader.machines) or known.record_id = any (reader.shifts)
    )
    where (record_id = any (told)) is not true and (kind in ('GAS_TEST_FAILED', 'REJECTED') and record_id = reader.id) is not true
    order by reader.id, coalesce(typed, record_id::text), own_area, rank, since desc
  ), ranked as materialized (
    select
      *, row_number() over (partition by reader_id order by case when is_told then 5 else rank end, since desc) as nth,
      count(*) over (partition by reader_id) as total
    from (
      -- Of several scaffolds that nobody may use, and of several places with one fault, the others come after what people have seen.
      select *, rank < 5 and (record_type = 'EQUIPMENT' or starts_with(typed, '✗')) and row_number() over (
        partition by reader_id, rank, record_type, case when record_type <> 'EQUIPMENT' then typed end order by since desc
      ) > 1 as is_told
      from met
    ) told
    -- What is left to do under locks stands with them.
    where (rank in (5, 8) and (reader_id, record_id) in (select reader_id, record_id from met where rank = 3)) is not true
  ), openable as materialized (
    select record.id
    from (select record_type, array_agg(record_id) as ids from ranked where nth <= 5 group by record_type) shown
    cross join lateral private.visible_records(record_type, ids) record
  )
  select reader_id, max(total)::int, jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
    'area', area, 'since', since, 'kind', kind, 'recordType', record_type, 'id', openable.id,
    'typed', case when not is_private or openable.id is not null then typed end, 'typedAr', typed_ar,
    'isPrivate', nullif(is_private, false), 'isMinor', nullif(rank > 5, false)
  )) order by nth)
  from ranked left join openable on openable.id = record_id
  where nth <= 5
  group by reader_id;
end
$function$;

create or replace function private.reads_personal_data (
  me private.member
)
  returns boolean
  language sql
  immutable
  AS $function$ select me.role in ('owner', 'admin', 'employee', 'supervisor', 'reviewer') $function$;

create or replace function private.ready_permits_in_time (
  p_organization uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_permit safety_permits;
begin
  for v_permit in
    select * from safety_permits
    where organization_id = p_organization and status = 'APPROVED' and id not in (
      select permit_id from private.permit_blockers(p_organization, array(
        select id from safety_permits where organization_id = p_organization and status = 'APPROVED'
      )) where step <= 3
    )
    order by approved_at
    for no key update skip locked
  loop
    if private.awaits_look(v_permit) then
      perform private.remind(
        private.people_with_role(p_organization, '{owner, admin}'), 'PERMIT_ACTION_REQUIRED', 'PERMIT', v_permit.id,
        v_permit.approved_at, '{"requiredAction": "PRESTART"}'
      );
    -- The one before may stand in its way now.
    elsif not exists (select from private.permit_blockers(p_organization, array[v_permit.id]) where step <= 3) then
      perform private.make_ready(v_permit, null, null);
    end if;
  end loop;
end
$function$;

create or replace function private.sign_stage (
  me        private.member,
  p_permit  public.safety_permits,
  p_action  text,
  p_payload jsonb
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_role text := private.role_of_stage(p_permit.current_stage);
  v_next uuid := (p_payload ->> 'nextUserId')::uuid;
  v_next_stage text := case
    when p_permit.current_stage = 'AREA_REVIEW' and private.needs_cso(p_permit) then 'CSO_REVIEW'
    when p_permit.current_stage <> 'SAFETY_APPROVAL' then 'SAFETY_APPROVAL'
  end;
  v_note text := private.typed(p_payload ->> 'reason');
begin
  if v_next_stage is not null then
    if v_next = me.id then
      raise exception 'THE SAME PERSON CANNOT TAKE TWO ROLES ON ONE PERMIT';
    end if;
    perform private.require_candidate(v_next, private.role_of_stage(v_next_stage), p_permit);
  else
    perform private.require_clear(p_permit, 2, 'THE PERMIT CANNOT BE APPROVED');
  end if;
  -- The note belongs to what is signed.
  perform private.settle_stage(p_permit.id, case p_action when 'APPROVE' then 'APPROVED' else 'SIGNED' end, v_note);
  perform private.sign_permit(me, p_permit.id, private.signoff_of_role(v_role), 'APPROVAL', p_payload);
  perform private.take_responsibility(p_permit.id, v_role, me.id, (p_payload ->> 'responsibleUntil')::timestamptz);
  if v_next_stage is not null then
    perform private.move_permit(p_permit.id, 'UNDER_REVIEW', v_note, me.id);
    perform private.open_stage(p_permit.id, v_next_stage, v_next);
    return;
  end if;
  update safety_permits set
    approved_by = me.id, approved_at = now(), approved_hash = private.permit_fingerprint(p_permit), issued_by = me.id,
    issued_at = now(), suspended_reason = null
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'APPROVED', v_note, me.id);
  if not exists (select from private.permit_blockers(me.organization_id, array[p_permit.id]) where step <= 3) then
    perform private.make_ready(p_permit, null, v_note);
  else
    -- Nobody may take it for ready while its gas test, for instance, is missing.
    perform private.notify_of_record(
      p_permit.requested_by, 'PERMIT_ACTION_REQUIRED', 'PERMIT', p_permit.id, jsonb_build_object('requiredAction', 'PRESTART')
    );
  end if;
  perform private.tell_of_neighbours(p_permit);
end
$function$;

create or replace function private.timed_work_of_permits (
  p_organization uuid
)
  returns text
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_work text;
  v_failures text;
begin
  -- Nobody starts work meanwhile: a crew whose time is over may have opened what another one's locks keep shut. Whoever waits for this
  -- must not hold a permit yet.
  perform pg_advisory_xact_lock(hashtextextended('ready ' || p_organization, 0));
  foreach v_work in array '{
    end_permits_in_time, tell_of_open_handovers, stop_permits_in_time, ready_permits_in_time, remind_of_windows, remind_of_resuming
  }'::text[] loop
    begin
      execute format('select private.%I($1)', v_work) using p_organization;
    exception when others then
      v_failures := concat_ws(', ', v_failures, v_work || ': ' || sqlerrm);
    end;
  end loop;
  return v_failures;
end
$function$;

create or replace function private.writer()
  returns private.member
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
begin
  case me.role
    when 'owner', 'admin', 'employee', 'supervisor' then return me;
    when 'viewer' then raise exception 'VIEWERS HAVE READ-ONLY ACCESS';
    when 'reviewer' then raise exception 'REVIEWERS ONLY DECIDE ON RECORDS SENT TO THEM FOR FINAL APPROVAL';
    else raise exception 'NOT AUTHORIZED';
  end case;
end
$function$;

create or replace function public.create_norva_site_safety_corrective_action (
  p_source_type      text,
  p_source_id        uuid,
  p_title            text,
  p_description      text default null::text,
  p_assigned_user_id uuid default null::uuid,
  p_due_date         date default null::date,
  p_capture_id       text default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_fields jsonb := jsonb_build_object(
    'sourceType', p_source_type, 'title', p_title, 'description', p_description,
    'assignedUserId', p_assigned_user_id, 'dueDate', p_due_date,
    'clientCaptureId', p_capture_id
  );
  v_kind record;
  v_source jsonb;
  v_id uuid := private.sent_before('safety_corrective_actions', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'correctiveActionId', v_id);
  end if;
  select * into v_kind
  from (values
    ('FINDING', 'safety_findings', true, 'FINDING NOT FOUND IN THIS ORGANIZATION'),
    ('DRILL', 'safety_emergency_drills', true, 'DRILL NOT FOUND IN THIS ORGANIZATION'),
    ('INCIDENT', 'safety_incidents', true, 'INCIDENT NOT FOUND IN THIS ORGANIZATION'),
    ('MOC', 'safety_moc', true, 'CHANGE REQUEST NOT FOUND IN THIS ORGANIZATION'),
    ('OBSERVATION', 'safety_observations', false, 'OBSERVATION NOT FOUND IN THIS ORGANIZATION'),
    ('WORKER_REPORT', 'safety_worker_reports', false, 'REPORT NOT FOUND'),
    ('ASSURANCE', 'safety_assurance_checks', false, 'CHECK NOT FOUND'),
    ('SHIFT_INSPECTION', 'safety_shift_inspections', false, 'SHIFT INSPECTION NOT FOUND IN THIS ORGANIZATION')
  ) kind (source_type, sources, is_needed, refusal)
  where source_type = p_source_type and (is_needed or p_source_id is not null);
  if found then
    execute format('select to_jsonb(source) from %I source where id = $1 and organization_id = $2', v_kind.sources)
    into v_source using p_source_id, me.organization_id;
    if v_source is null then
      raise exception '%', v_kind.refusal;
    end if;
    v_fields := v_fields || jsonb_build_object('sourceId', p_source_id, 'projectId', coalesce(
      v_source ->> 'project_id', (select project_id::text from safety_equipment where id::text = v_source ->> 'equipment_id')
    )) || jsonb_strip_nulls(jsonb_build_object('priority', v_source -> 'severity'));
  end if;
  return json_build_object('success', true, 'correctiveActionId', private.raise_action(me, v_fields));
end
$function$;

create or replace function public.list_norva_site_safety_competency_requirements()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', requirement.id, 'titleEn', title_en, 'titleAr', title_ar, 'scopeType', scope_type, 'scopeKey', scope_key,
      'scopeLabel', coalesce(project.name, site.name), 'credentialKind', credential_kind, 'activityKey', activity_key,
      'nameMatch', name_match, 'renewalMonths', renewal_months, 'effect', effect, 'basis', basis, 'active', active,
      'workersMissing', coalesce(missing, 0)
    ) order by active desc, effect desc, lower(title_en), requirement.id), '[]')
    from safety_competency_requirements requirement
    left join safety_projects project
      on scope_type = 'PROJECT' and project.id::text = scope_key and project.organization_id = me.organization_id
    left join safety_sites site
      on scope_type = 'SITE' and site.id::text = scope_key and site.organization_id = me.organization_id
    left join (
      select requirement_id, count(distinct worker_id) as missing
      from private.worker_requirement_gaps(me.organization_id) group by requirement_id
    ) gap on requirement_id = requirement.id
    where requirement.organization_id = me.organization_id
  );
end
$function$;

create or replace function public.transition_norva_site_safety_lift_plan (
  p_id     uuid,
  p_action text,
  p_note   text,
  p_seen   jsonb default null::jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_plan safety_lift_plans;
  v_note text := private.typed(p_note);
  v_revision uuid;
begin
  select * into v_plan from safety_lift_plans
  where id = p_id and organization_id = me.organization_id and deleted_at is null for update;
  if v_plan.id is null then
    raise exception 'LIFT PLAN NOT FOUND';
  elsif (p_action in ('SUBMIT', 'REVIEW', 'REJECT', 'APPROVE', 'REVISE')) is not true then
    raise exception 'INVALID ACTION';
  end if;
  perform private.refuse_unseen(v_plan.edits, p_seen - 'machines');
  perform private.check_lift_plan_step(me, v_plan, p_action, p_note);
  case p_action
    when 'SUBMIT' then
      update safety_lift_plans set status = 'SUBMITTED' where id = p_id;
    when 'REVIEW' then
      update safety_lift_plans set status = 'REVIEWED', reviewed_by = me.id, reviewed_at = now(), review_note = v_note
      where id = p_id;
    when 'APPROVE' then
      -- The crew may have named another crane since. That keeps nobody from stopping a lift.
      perform private.refuse_unseen(jsonb_build_array(name), p_seen -> 'machines')
      from private.machines_to_lift(v_plan.permit_id) machine join safety_equipment on id = machine
      where not p_seen -> 'machines' ? name;
      perform private.have_lift_plan_read(p_id, me.id);
      update safety_lift_plans set status = 'APPROVED', approved_by = me.id, approved_at = now(), rejection_note = null,
        -- What was noted for one crane counts when that is back.
        approval_note = case
          when private.only_agrees(approval_note) then coalesce(v_note, approval_note)
          when private.only_agrees(v_note) or string_to_array(v_note, ' · ') <@ string_to_array(approval_note, ' · ') then approval_note
          else approval_note || ' · ' || v_note
        end,
        approved_machines = array(select unnest(approved_machines) union select private.machines_to_lift(permit_id))
      where id = p_id;
    when 'REJECT' then
      update safety_lift_plans set status = 'REJECTED', rejection_note = v_note, reviewed_by = null, reviewed_at = null,
        review_note = null, approval_note = null, approved_machines = null
      where id = p_id;
    when 'REVISE' then
      -- The old one may not be lifted by any more. The new one takes its words along with who wrote them, and calculates and checks
      -- anew.
      perform private.suspend_permits(array(
        select renewal from private.renewals_of(v_plan.permit_id) renewal where p_id in (select private.lift_plans_of(renewal))
      ), 'CHANGED_CONDITIONS', v_plan.plan_number || ' · ' || v_note, me.id);
      update safety_lift_plans set status = 'SUPERSEDED', approved_machines = null where id = p_id;
      insert into safety_lift_plans (
        organization_id, plan_number, revision, title, permit_id, lift_category, details, personnel, prestart_checks, created_by,
        edits, rejection_note, revision_reason
      ) values (
        v_plan.organization_id, v_plan.plan_number, v_plan.revision + 1, v_plan.title, v_plan.permit_id, v_plan.lift_category, v_plan.details,
        v_plan.personnel, (
          select coalesce(jsonb_agg(listed || '{"done": false}' order by place), '[]')
          from jsonb_array_elements(v_plan.prestart_checks) with ordinality given (listed, place)
        ), me.id,
        jsonb_build_object(v_plan.created_by, v_plan.created_at) || v_plan.edits, v_plan.rejection_note, v_note
      ) returning id into v_revision;
  end case;
  return json_build_object('success', true, 'revisionId', v_revision);
end
$function$;

create or replace function public.update_norva_site_safety_observation (
  p_id               uuid,
  p_action           text,
  p_note             text default null::text,
  p_assigned_user_id uuid default null::uuid,
  p_due_date         date default null::date
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member_with_role(
    '{owner, admin, supervisor}', 'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY DO THIS'
  );
  v_observation safety_observations;
begin
  select * into v_observation from safety_observations
  where id = p_id and organization_id = me.organization_id for update;
  if v_observation.id is null then
    raise exception 'OBSERVATION NOT FOUND IN THIS ORGANIZATION';
  elsif (p_action in ('RAISE_ACTION', 'CLOSE', 'REOPEN')) is not true then
    raise exception 'INVALID ACTION';
  elsif p_action = 'REOPEN' then
    if v_observation.status <> 'CLOSED' then
      raise exception 'THE OBSERVATION IS NOT CLOSED';
    end if;
    -- What was done has not lasted.
    select id into v_observation.corrective_action_id from safety_corrective_actions
    where id = v_observation.corrective_action_id and status not in ('DONE', 'VERIFIED');
    update safety_observations set
      corrective_action_id = v_observation.corrective_action_id,
      status = case when v_observation.corrective_action_id is null then 'OPEN' else 'ACTION_RAISED' end,
      closed_by = null, closed_at = null, closure_note = null
    where id = p_id;
  elsif v_observation.status = 'CLOSED' then
    raise exception 'THE OBSERVATION IS CLOSED';
  elsif p_action = 'CLOSE' then
    if private.typed(p_note) is null then
      raise exception 'A CLOSURE NOTE IS REQUIRED';
    end if;
    update safety_observations set
      status = 'CLOSED', closure_note = private.typed(p_note), closed_by = me.id, closed_at = now()
    where id = p_id;
    perform private.log_event('OBSERVATION', p_id, 'CLOSE', 'CLOSED', p_note);
  elsif v_observation.corrective_action_id is not null then
    raise exception 'A CORRECTIVE ACTION WAS ALREADY RAISED';
  else
    update safety_observations set
      status = 'ACTION_RAISED',
      corrective_action_id = private.raise_action(me, jsonb_build_object(
        'sourceType', 'OBSERVATION', 'sourceId', p_id, 'title', left(v_observation.description, 200),
        'description', concat_ws(E'\n', nullif(v_observation.description, left(v_observation.description, 200)), p_note),
        'assignedUserId', p_assigned_user_id, 'dueDate', p_due_date, 'projectId', v_observation.project_id,
        'priority', v_observation.severity
      ))
    where id = p_id;
  end if;
  return json_build_object('success', true);
end
$function$;

-- Nobody has looked these sources up: one may be another organisation's defect.
update safety_corrective_actions set source_id = null where source_type = 'OTHER' and source_id is not null;

-- What was opened again after its action was done waits for a new one.
update safety_observations observation set corrective_action_id = null, status = 'OPEN'
from safety_corrective_actions action
where action.id = corrective_action_id and observation.status = 'ACTION_RAISED' and action.status in ('DONE', 'VERIFIED')
  and completed_at < (
    select max(created_at) from safety_record_events
    where record_type = 'OBSERVATION' and record_id = observation.id and from_status = 'CLOSED'
  );
