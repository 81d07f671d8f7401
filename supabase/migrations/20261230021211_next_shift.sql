set check_function_bodies = off;

drop function "private"."tell_crews"(uuid[], jsonb, uuid[], text);

create or replace function private.fire_watch_until (
  p_permit public.safety_permits
)
  returns timestamp with time zone
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return case when p_permit.permit_type = 'HOT_WORK' and p_permit.effective_start <= p_permit.handed_back_at then (
    select ends_at
    from private.limit_in_force(p_permit.organization_id, 'fireWatchAfterWorkMinutes', p_permit.project_id) stated
    cross join lateral (
      select p_permit.handed_back_at
        + greatest(private.measure(p_permit.details, 'fireWatchHoursAfter') * 60, stated.value) * interval '1 minute' as ends_at
    ) watch
    where ends_at > now()
  ) end;
end
$function$;

create or replace function private.hand_back (
  me        private.member,
  p_permit  public.safety_permits,
  p_payload jsonb
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_closes boolean := private.is_left_over(p_permit);
  v_next uuid;
  v_reason text := p_payload ->> 'closureReason';
begin
  if (p_payload ->> 'workStatus' in ('COMPLETED', 'STOPPED')) is not true then
    raise exception 'STATE WHETHER THE WORK IS COMPLETED OR STOPPED';
  elsif private.typed(p_payload ->> 'equipmentState') is null then
    raise exception 'DESCRIBE THE STATE OF THE PLANT AND EQUIPMENT';
  elsif private.typed(p_payload ->> 'isolationHandling') is null
    and exists (select from safety_permit_isolations where permit_id = p_permit.id) then
    raise exception 'STATE HOW THE ISOLATION IS HANDLED';
  elsif p_payload -> 'areaSafe' is distinct from 'true' then
    raise exception 'CONFIRM THE AREA IS LEFT IN A SAFE CONDITION';
  end if;
  perform private.check_closure(v_reason, p_payload ->> 'reason');
  if not v_closes then
    v_next := private.taker_of_stage(
      p_permit, 'CLOSURE_SAFETY', coalesce((p_payload ->> 'nextUserId')::uuid, p_permit.approved_by)
    );
  end if;
  perform private.sign_permit(me, p_permit.id, 'EXECUTOR', 'CLOSURE', p_payload);
  update safety_permits set
    handback = jsonb_build_object(
      'workStatus', p_payload ->> 'workStatus', 'equipmentState', private.typed(p_payload ->> 'equipmentState'),
      'isolationHandling', private.typed(p_payload ->> 'isolationHandling'),
      'outstandingActions', private.typed(p_payload ->> 'outstandingActions'), 'proposedReason', v_reason
    ),
    handed_back_at = now(), handover_role = null, grace_ends_at = null
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'HANDED_BACK', private.typed(p_payload ->> 'reason'), me.id);
  perform private.settle_notices('LONE_WORKER_MISSED_CHECKIN', p_permit.id);
  -- Whoever still works there has to come out: from now on the isolation may be released.
  perform private.tell_of_permit(
    p_permit.id, 'PERMIT_CLOSED', 'Permit closed', (select name from private.people where id = me.id), me.id, case
      when least(p_permit.valid_to, p_permit.max_active_until) > now() - interval '12 hours' then 'CRITICAL'
      else 'NORMAL'
    end, 'PERMIT_HOLDER'
  );
  if v_closes then
    update safety_permits set
      closed_by = me.id, closed_at = now(), closure_reason = v_reason, closure_note = private.typed(p_payload ->> 'reason')
    where id = p_permit.id;
    perform private.move_permit(p_permit.id, 'CLOSED', null, me.id);
  else
    perform private.open_stage(p_permit.id, 'CLOSURE_SAFETY', v_next);
  end if;
end
$function$;

create or replace function private.is_left_over (
  p_permit public.safety_permits
)
  returns boolean
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return p_permit.status = 'EXPIRED' and least(p_permit.valid_to, p_permit.max_active_until) < now() - interval '12 hours'
    and (private.permit_policy(p_permit.organization_id, p_permit.permit_type)).closes_daily;
end
$function$;

create or replace function private.isolation_blockers (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.blocker
  language sql
  stable
  AS $function$
  select id, 2, 'ISOLATION_REQUIRED', '{}'::jsonb
  from safety_permits join private.permit_policies(p_organization) using (permit_type)
  where id = any (p_permits) and requires_isolation and not exists (select from safety_permit_isolations where permit_id = id)
  union all
  select permit_id, 3, 'ISOLATION_NOT_VERIFIED', jsonb_build_object('name', private.isolation_name(plan))
  from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
  join safety_permits permit on permit.id = permit_id
  where permit_id = any (p_permits) and plan.status <> 'VERIFIED'
    -- Once a crew has handed back, the next one proves it dead anew. What goes on around it goes on.
    and not (plan.status = 'APPLIED' and private.is_working(permit.status))
$function$;

create or replace function private.line_of_permit (
  p_permit public.safety_permits
)
  returns table (
    part jsonb
  )
  language sql
  stable
  AS $function$
  select jsonb_build_object(
    'graceEndsAt', p_permit.grace_ends_at,
    'dangerAlone', case when p_permit.permit_type = 'LONE_WORK' then private.danger_alone(p_permit.id) end,
    'fireWatchUntil', private.fire_watch_until(p_permit),
    'isolations', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'id', plan.id, 'title', private.isolation_name(plan), 'status', plan.status
      ) order by title), '[]')
      from safety_permit_isolations linked join safety_isolation_plans plan on plan.id = plan_id
      where linked.permit_id = p_permit.id
    )
  )
$function$;

create or replace function private.move_permit (
  p_permit  uuid,
  p_status  text,
  p_reason  text,
  p_actor   uuid,
  p_trigger text                     default null::text,
  p_at      timestamp with time zone default now()
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_before text;
begin
  select status into v_before from safety_permits where id = p_permit for no key update;
  update safety_permits set status = p_status where id = p_permit;
  insert into safety_permit_transitions (permit_id, at, from_status, to_status, trigger, reason, actor_id)
  values (p_permit, p_at, v_before, p_status, p_trigger, p_reason, p_actor);
  perform private.log_event('PERMIT', p_permit, 'STATUS_CHANGED', p_status, p_reason);
  -- What was said of the step before is no longer true. A stop stays until somebody has read it.
  perform private.settle_notices(
    'PERMIT_(ACTION_REQUIRED|APPROVED|RETURNED|REJECTED|HANDOVER|WINDOW_ENDING|RESUMED)', p_permit
  );
  -- Urgent notices stand first. One that also names work under this permit stays so: that may still stand still.
  if p_status in ('RESUMED', 'HANDED_BACK') then
    update notifications set priority = 'NORMAL'
    where related_entity_id = p_permit and read_at is null
      and type in ('PERMIT_SUSPENDED', 'PERMIT_MATERIAL_CHANGE', 'PERMIT_ISOLATION_LOST', 'PERMIT_EXPIRED')
      and data ->> 'subject' = (select permit_number from safety_permits where id = p_permit);
  end if;
  -- The last crew under an isolation may have opened it: the next one proves it dead anew. Whoever reports it lost at this moment
  -- holds it, and waits for this permit.
  if p_status in ('HANDED_BACK', 'EXTENDED') then
    update safety_isolation_plans set status = 'APPLIED' where id in (
      select id from safety_isolation_plans plan
      where status = 'VERIFIED' and id in (select plan_id from safety_permit_isolations where permit_id = p_permit)
        and not exists (
          select from safety_permit_isolations join safety_permits other on other.id = permit_id
          where plan_id = plan.id and private.holds_area(other)
            -- The permit for cold work to which this work belongs, by whichever shift, is no other crew.
            and (other.id in (
              select private.renewals_of(parent_permit_id) from safety_permits where id = p_permit
            )) is not true
        )
      for no key update skip locked
    );
  end if;
end
$function$;

create or replace function private.other_watches (
  p_permit public.safety_permits
)
  returns text[]
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_watch text := private.watch_of(p_permit);
  v_place private.place := private.place_of(private.words(p_permit.area));
begin
  return array(
    select permit_number
    from safety_permits other cross join lateral private.place_of(private.words(area)) place
    where v_watch is not null and organization_id = p_permit.organization_id and id <> p_permit.id
      and private.is_open(status) and status <> 'DRAFT' and private.watch_of(other) = v_watch
      and tstzrange(valid_from, valid_to) && tstzrange(p_permit.valid_from, p_permit.valid_to)
      and (
        (project_id <> p_permit.project_id) is not true and private.may_lie_in(place, v_place)
          -- Nobody watches two floors of a building.
          and place.numbers <@ v_place.numbers and v_place.numbers <@ place.numbers
      ) is not true
      -- The shifts before and after.
      and renewed_from_id is distinct from p_permit.id and id is distinct from p_permit.renewed_from_id
    order by permit_number
  );
end
$function$;

create or replace function private.place_of (
  p_words text
)
  returns private.place
  language sql
  immutable
  AS $function$
  select row(
    string_to_array(btrim(regexp_replace(regexp_replace(
      p_words, ' (inside|in|at|on|of|the|by|near|next|to|beside|behind|above|under|no'
        '|داخل|الداخل|في|من|علي|عند|قرب|جنب|بجوار|بجانب|خلف|امام|فوق|تحت|رقم)(?= )|(?<= )ال(?=\S{3})', '', 'g'
    ), '(\S+) (\d\S*)', '\1 \1\2', 'g')), ' '),
    string_to_array(btrim(regexp_replace(p_words, '\D+', ' ', 'g')), ' '),
    case when p_words !~ '\d{3}' then p_words ~ '[ء-ي]' end
  )::private.place
$function$;

create or replace function private.review_stop_request (
  me       private.member,
  p_report public.safety_worker_reports,
  p_fields jsonb
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
  perform private.sign_permit(me, p_permit.id, private.signoff_of_role(v_role), 'APPROVAL', p_payload);
  perform private.take_responsibility(p_permit.id, v_role, me.id, (p_payload ->> 'responsibleUntil')::timestamptz);
  perform private.settle_stage(p_permit.id, case p_action when 'APPROVE' then 'APPROVED' else 'SIGNED' end, v_note);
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
      p_permit.requested_by, 'PERMIT_ACTION_REQUIRED', 'A permit step is waiting for you', 'PERMIT', p_permit.id,
      jsonb_build_object('requiredAction', 'PRESTART')
    );
  end if;
  perform private.tell_of_neighbours(p_permit);
end
$function$;

create or replace function private.site_now_of_permits (
  me        private.member,
  p_project uuid
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with permit as materialized (
    select id, permit_number, area, status, jsonb_build_object(
      'id', id, 'number', permit_number, 'type', permit_type, 'area', area, 'status', status,
      'reason', coalesce(suspended_reason, closure_reason), 'fireWatchUntil', watched_until
    ) as item, watched_until
    from safety_permits permit cross join lateral (
      select case when handed_back_at > now() - interval '1 day' then private.fire_watch_until(permit) end as watched_until
    ) watch
    where organization_id = me.organization_id
      -- Half a day after its time it was only forgotten.
      and (private.is_live(status) or watched_until is not null or private.holds_area(permit)
        and least(valid_to, max_active_until) > now() - interval '12 hours')
      and (p_project is null or coalesce(project_id, p_project) = p_project) and id in (select private.my_records('PERMIT'))
  )
  select jsonb_build_object(
    'permitsWorking', coalesce(
      jsonb_agg(item order by watched_until, permit_number)
        filter (where private.is_working(status) or watched_until is not null), '[]'
    ),
    -- People may still be at work whose time is over.
    'permitsSuspended', coalesce(
      jsonb_agg(item order by permit_number) filter (where status in ('SUSPENDED', 'EXPIRED')), '[]'
    ),
    'isolations', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'title', private.isolation_name(plan), 'status', status
      ) order by status <> 'LOST', title), '[]')
      from safety_isolation_plans plan
      -- The locks may stay on after their permits are closed.
      where organization_id = me.organization_id and status in ('APPLIED', 'VERIFIED', 'LOST') and (p_project is null or exists (
        select from safety_permit_isolations join safety_permits linked on linked.id = permit_id
        where plan_id = plan.id and coalesce(linked.project_id, p_project) = p_project
      ))
    ),
    'controlFailures', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'control', code || ' ' || title_en, 'controlAr', code || ' ' || title_ar, 'result', result, 'permit', permit_number
      ) order by result, code, permit_number), '[]')
      from (
        select control_id, permit_id, min(result) as result from private.open_control_failures group by control_id, permit_id
      ) failure
      join safety_critical_controls control on control.id = control_id
      left join permit failing on failing.id = permit_id
      where control.organization_id = me.organization_id and control.status = 'ACTIVE' and (
        failing.id is not null
        -- What failed for the whole site matters before anybody begins.
        or permit_id is null and (p_project is null or coalesce(control.project_id, p_project) = p_project)
      )
    ),
    'counts', jsonb_build_object('pendingApprovals', count(*) filter (where status in ('SUBMITTED', 'UNDER_REVIEW')))
  )
  from permit
$function$;

create or replace function private.start_permit (
  me        private.member,
  p_permit  public.safety_permits,
  p_payload jsonb
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_until timestamptz := private.latest_end(p_permit);
begin
  perform private.require_clear(p_permit, 4, 'THE PERMIT CANNOT START');
  perform private.sign_permit(me, p_permit.id, 'EXECUTOR', 'APPROVAL', p_payload);
  update safety_permits set
    effective_start = now(), max_active_until = v_until, accepted_by = me.id, accepted_at = now(),
    performer_name = coalesce(private.typed(p_payload ->> 'performerName'), performer_name)
  where id = p_permit.id;
  perform private.take_responsibility(
    p_permit.id, 'PERMIT_HOLDER', me.id, least((p_payload ->> 'windowEnd')::timestamptz, v_until)
  );
  perform private.move_permit(p_permit.id, 'ACTIVE', null, me.id);
  -- The next shift's permit takes over from the one before.
  perform private.end_renewed(p_permit.renewed_from_id, p_permit.id);
  -- Whoever approved it did not know of a later stop: only a safety officer lets that work go on.
  perform private.suspend_permit(p_permit.id, trigger, suspended_reason, actor_id)
  from safety_permits earlier cross join lateral private.stop_by_person(earlier)
  where earlier.id in (p_permit.id, p_permit.renewed_from_id) and at > p_permit.approved_at;
end
$function$;

create or replace function private.stop_work (
  p_permit  uuid,
  p_trigger text,
  p_reason  text,
  p_actor   uuid,
  p_told    uuid[] default '{}'::uuid[]
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_reason text := coalesce(p_reason, p_trigger);
  v_shifts uuid[] := array(
    select id from safety_permits
    where id in (select private.origins_of(p_permit) union select private.renewals_of(p_permit)) order by created_at
  );
  v_shift uuid;
  v_idle uuid[];
begin
  foreach v_shift in array v_shifts loop
    -- One at most is at work: this does not wait for the next one, which may be starting.
    exit when private.suspend_permit(v_shift, p_trigger, p_reason, p_actor, p_told);
  end loop;
  v_idle := array(
    select id from safety_permits permit
    where id = any (v_shifts) and (
      status = 'EXPIRED' and private.holds_area(permit) or status in ('APPROVED', 'READY', 'HANDED_BACK') and not exists (
        select from safety_permits shift where shift.id = any (v_shifts) and private.holds_area(shift)
      )
    )
    for no key update
  );
  insert into safety_permit_transitions (permit_id, from_status, to_status, trigger, reason, actor_id)
  select id, status, 'SUSPENDED', p_trigger, p_reason, p_actor from safety_permits where id = any (v_idle);
  update safety_permits set suspended_reason = left(concat_ws(' · ', suspended_reason, v_reason), 20000)
  where id = any (v_idle) and strpos(concat(suspended_reason), v_reason) = 0;
  perform private.suspend_under(id, v_reason, p_actor) from unnest(v_idle) id;
  perform private.tell_crews(v_idle || array(
    select id from safety_permits permit
    where parent_permit_id = any (v_shifts) and private.holds_area(permit)
      and (status = 'EXPIRED' or parent_permit_id = any (v_idle))
  ), jsonb_build_object('reason', v_reason), p_told, 'CRITICAL', 'PERMIT_SUSPENDED', 'Stop work: permit suspended');
end
$function$;

create or replace function private.stopped_before (
  p_permit public.safety_permits
)
  returns text
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    select concat_ws(' · ', permit_number, suspended_reason)
    from (
      select * from safety_permits
      where organization_id = p_permit.organization_id and (id in (p_permit.id, p_permit.renewed_from_id) or (
        valid_to > now() - interval '7 days' and permit_type = p_permit.permit_type
        and (project_id <> p_permit.project_id) is not true and private.words(area) = private.words(p_permit.area)
      )) and (effective_start is not null or suspended_reason is not null)
      order by id = p_permit.id desc, id is not distinct from p_permit.renewed_from_id desc,
        coalesce(effective_start, approved_at) desc
      limit 1
    ) earlier
    cross join lateral private.stop_by_person(earlier)
    where at > now() - interval '7 days' and suspended_reason is not null
  );
end
$function$;

create or replace function private.taker_of_stage (
  p_permit public.safety_permits,
  p_stage  text,
  p_chosen uuid
)
  returns uuid
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_owner uuid := (private.people_with_role(p_permit.organization_id, '{owner}'))[1];
begin
  if p_stage = 'CLOSURE_SAFETY' and v_owner is not null and not exists (
    select from private.people
    where organization_id = p_permit.organization_id
      and private.refusal_of_candidate(id, 'SAFETY_OFFICER', p_permit) is null
  ) then
    return v_owner;
  end if;
  perform private.require_candidate(p_chosen, private.role_of_stage(p_stage), p_permit);
  return p_chosen;
end
$function$;

create or replace function private.tell_crews (
  p_permits  uuid[],
  p_data     jsonb,
  p_told     uuid[],
  p_priority text   default 'NORMAL'::text,
  p_notice   text   default 'PERMIT_MOC_WARNING'::text,
  p_title    text   default 'A change affects your permit'::text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(
    person, p_notice, p_title, 'PERMIT', (array_agg(id order by permit_number))[1],
    jsonb_build_object('subject', string_agg(permit_number, '، ' order by permit_number)) || p_data, p_priority
  )
  from safety_permits cross join lateral private.people_of_permit(id) person
  where id = any (p_permits) and person <> all (p_told)
  group by person
$function$;

create or replace function private.tell_of_bad_air (
  p_permit   public.safety_permits,
  p_near     public.safety_permits[],
  p_stopped  uuid[],
  p_readings text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_here uuid[] := p_stopped || p_permit.id;
  v_crews uuid[] := array(
    select id from unnest(p_near)
    where status in ('SUSPENDED', 'EXPIRED') or id <> all (p_stopped) and (
      private.is_working(status) or status = 'READY' and valid_from <= now()
    )
    union
    -- The work that it belongs to goes on around it.
    select id from safety_permits where id = p_permit.parent_permit_id and private.is_working(status)
  );
begin
  perform private.tell_crews(
    v_crews, jsonb_build_object(
      'reason', concat_ws(' · ', 'BAD_AIR', p_permit.permit_number, p_readings), 'foundUnder', p_permit.id
    ),
    array(
      select recipient_user_id from notifications
      where related_entity_id = any (v_crews) and type = 'PERMIT_MOC_WARNING' and read_at is null
        and (data ->> 'foundUnder')::uuid = any (v_here)
        and created_at > all (
          select tested_at from safety_permit_gas_tests
          where permit_id = any (v_here || array(select id from unnest(p_near))) and result = 'PASS'
        )
    ) || (private.any_member()).id,
    'CRITICAL'
  );
end
$function$;

create or replace function private.tell_of_observation (
  me            private.member,
  p_observation public.safety_observations
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_is_grave boolean := p_observation.stop_work or p_observation.severity in ('HIGH', 'CRITICAL');
  v_manager uuid := (select manager_user_id from safety_projects where id = p_observation.project_id);
  v_leaders uuid[] := array(
    select unnest(case
      when v_is_grave then private.people_with_role(me.organization_id, '{owner, admin}') || v_manager
      else private.who_acts(me.organization_id, nullif(v_manager, me.id))
    end)
    except
    select me.id
  );
  v_told uuid[] := array(
    select unnest(v_leaders || private.people_with_role(me.organization_id, '{supervisor}'))
    except
    select me.id
  );
begin
  -- To stop dangerous work is good practice, too.
  if p_observation.stop_work or v_is_grave and p_observation.observation_type <> 'GOOD_PRACTICE' then
    perform private.notify_of_record(
      person, 'SAFETY_OBSERVATION_CRITICAL', 'Critical safety observation or work stopped', 'OBSERVATION', p_observation.id
    ) from unnest(v_told) person;
    perform private.mail_later(
      v_leaders, case when p_observation.stop_work then 'Work stopped on site - أُوقف العمل في الموقع' else 'Critical safety observation - ملاحظة سلامة حرجة' end,
      concat_ws(E'\n', p_observation.description, p_observation.location, p_observation.immediate_action),
      '/observations?focus=' || p_observation.id
    );
  else
    perform private.notify_of_record(
      person, 'SAFETY_OBSERVATION', 'New safety observation', 'OBSERVATION', p_observation.id
    ) from unnest(v_told) person;
  end if;
end
$function$;

create or replace function public.accept_norva_site_safety_permit_simops (
  p_permit_id uuid,
  p_note      text,
  p_others    uuid[] default null::uuid[]
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY ACCEPT SIMULTANEOUS OPERATIONS'
  );
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_note text := private.typed(p_note);
  v_others uuid[];
  v_told uuid[];
begin
  if v_note is null then
    raise exception 'STATE THE COORDINATION MEASURES';
  elsif 'BLOCK' in (select verdict from private.permit_overlaps(me.organization_id, array[v_permit.id])) then
    raise exception 'A BLOCKED COMBINATION CANNOT BE ACCEPTED';
  end if;
  with accepted as (
    insert into safety_simops_acceptances (permit_id, other_id, organization_id, accepted_by, note)
    select v_permit.id, (other).id, me.organization_id, me.id, v_note
    from private.permit_overlaps(me.organization_id, array[v_permit.id])
    where verdict = 'WARNING' and (p_others is null or (other).id = any (p_others))
    on conflict (permit_id, other_id) do nothing
    returning other_id
  )
  select array_agg(other_id), array_agg(other_id) filter (where not exists (
    -- Whoever works by the same measures already knows them.
    select from safety_simops_acceptances earlier
    where note = v_note and accepted.other_id in (earlier.permit_id, earlier.other_id)
  )) into v_others, v_told from accepted;
  insert into safety_simops_acceptances (permit_id, other_id, organization_id, accepted_by, note)
  -- Of two, often only the one that has not begun is warned.
  select distinct least(permit_id, (other).id), greatest(permit_id, (other).id), me.organization_id, me.id, v_note
  from private.permit_overlaps(me.organization_id, v_others)
  where verdict = 'WARNING' and not conflicts and (other).id = any (v_others);
  perform private.tell_crews(
    v_told, jsonb_build_object('reason', concat_ws(' · ', v_permit.permit_number, v_note, (
      -- A phone cuts off the end.
      select string_agg(permit_number, '، ' order by permit_number) from safety_permits where id = any (v_others) having count(*) > 1
    ))),
    array(select private.people_of_permit(v_permit.id)) || me.id
  );
  return json_build_object('success', true);
end
$function$;

create or replace function public.link_norva_site_safety_permit_isolation (
  p_permit_id uuid,
  p_plan_id   uuid,
  p_link      boolean
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  -- In the order in which a lost isolation stops work.
  v_plan safety_isolation_plans := private.isolation_plan(private.permit_writer(), p_plan_id);
  v_permit safety_permits := private.permit_to_change(p_permit_id);
begin
  if v_permit.status not in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'SUSPENDED') then
    raise exception 'THE ISOLATION OF THIS PERMIT CAN ONLY BE CHANGED BEFORE READY OR WHILE SUSPENDED';
  elsif v_plan.status = 'RELEASED' and p_link then
    raise exception 'ISOLATION CERTIFICATE NOT FOUND';
  elsif not p_link and v_permit.status in ('APPROVED', 'SUSPENDED') then
    perform private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY DO THIS');
  end if;
  if p_link then
    insert into safety_permit_isolations values (p_permit_id, p_plan_id) on conflict do nothing;
    update safety_permit_checks set linked_id = p_plan_id
    where permit_id = p_permit_id and requires_link = 'ISOLATION_PLAN' and answer = 'YES' and linked_id is null
      and v_permit.status <> 'DRAFT';
  else
    delete from safety_permit_isolations where permit_id = p_permit_id and plan_id = p_plan_id;
    update safety_permit_checks set linked_id = null where permit_id = p_permit_id and linked_id = p_plan_id;
  end if;
  perform private.revise_suspended(v_permit);
  return json_build_object('success', true);
end
$function$;

create or replace function public.report_norva_site_safety_observation (
  p_fields jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_observation safety_observations;
begin
  v_observation.id := private.sent_before('safety_observations', p_fields ->> 'clientCaptureId');
  if v_observation.id is null then
    v_observation := private.add_observation(me, p_fields);
    -- Its holder hears of it, and nobody goes on before the safety officer lets them.
    if v_observation.stop_work then
      perform private.stop_work(
        v_observation.permit_id, 'UNSAFE_OBSERVATION', left(v_observation.description, 300), me.id
      );
    end if;
  end if;
  return json_build_object('observationId', v_observation.id);
end
$function$;

create or replace function public.transition_norva_site_safety_permit (
  p_permit_id       uuid,
  p_action          text,
  p_payload         jsonb,
  p_idempotency_key uuid
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.permit_writer();
  v_permit safety_permits;
  v_next uuid;
  v_refusal text;
  v_request text := p_permit_id || ' ' || p_idempotency_key;
  v_reason text := private.typed(p_payload ->> 'reason');
  v_trigger text := case
    when p_payload ->> 'trigger' in (
      'CHANGED_CONDITIONS', 'NEW_HAZARD', 'FAILED_CONTROL', 'ISOLATION_UNCERTAINTY', 'EMERGENCY', 'SIMOPS_CONFLICT',
      'UNSAFE_OBSERVATION', 'LOSS_OF_AUTHORITY', 'CONTRACTOR_ELIGIBILITY'
    ) then p_payload ->> 'trigger'
    else 'CHANGED_CONDITIONS'
  end;
begin
  perform private.access_to('PERMIT', p_permit_id);
  -- Of two permits whose work may not meet, the one that is ready first begins: no two become ready, begin or go on in the
  -- same moment. Nobody who waits for that holds a permit that the other one needs. Of two crews under one isolation, the last
  -- one to hand back knows that it is.
  if p_action in ('APPROVE', 'PRESTART', 'START', 'RESUME', 'HAND_BACK') then
    perform pg_advisory_xact_lock(hashtextextended('ready ' || me.organization_id, 0));
  end if;
  perform from safety_permits where id = p_permit_id for no key update;
  if private.sent_before('safety_permits', v_request) is not null then
    return json_build_object('success', true);
  end if;
  perform private.remember_sent('safety_permits', v_request, p_permit_id);
  -- What time has done already counts, whether or not the clock's work has come to it.
  perform private.let_time_act(p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  if p_action = 'ACCEPT_HANDOVER' and v_permit.closure_reason = 'HANDOVER_NOT_ACCEPTED' then
    raise exception 'THE HANDOVER GRACE PERIOD HAS ENDED';
  elsif p_action = 'SUSPEND' and not private.is_working(v_permit.status)
    and (v_permit.status = 'EXTENDED' or private.holds_area(v_permit)) then
    -- Somebody or the clock was faster, or the next shift has taken over before this arrived.
    perform private.stop_work(p_permit_id, v_trigger, v_reason, me.id);
    return json_build_object('success', true);
  elsif p_action in ('HAND_BACK', 'CLOSE') then
    -- Work under it may be starting.
    perform private.hold_permits(array[p_permit_id]);
  end if;
  -- Somebody may be deactivating the caller. A stop of work waits for nobody.
  if p_action not in ('SUSPEND', 'MATERIAL_CHANGE') then
    perform from users where id = me.id for share;
  end if;
  v_refusal := private.refusal_of_step(me, v_permit, p_action);
  if v_refusal is not null then
    raise exception using message = v_refusal;
  end if;
  case
    when p_action = 'SUBMIT' then perform private.submit_permit(me, v_permit, p_payload);
    when p_action in ('AREA_SIGN', 'CSO_SIGN', 'APPROVE') then perform private.sign_stage(me, v_permit, p_action, p_payload);
    when p_action in ('RETURN', 'REJECT') then perform private.turn_down(me, v_permit, p_action, v_reason);
    when p_action = 'REVISE' then
      update safety_permits set rejected_reason = null where id = p_permit_id;
      perform private.raise_revision(p_permit_id);
      perform private.move_permit(p_permit_id, 'DRAFT', null, me.id);
    when p_action = 'REASSIGN' then
      v_next := private.taker_of_stage(v_permit, v_permit.current_stage, (p_payload ->> 'nextUserId')::uuid);
      -- The step stands under the name of whoever had it.
      perform private.settle_stage(p_permit_id, 'REASSIGNED', concat_ws(
        ' · ', (select name from private.people where id = me.id), v_reason
      ));
      perform private.open_stage(p_permit_id, v_permit.current_stage, v_next);
    when p_action = 'PRESTART' then
      perform private.require_clear(v_permit, 3, 'THE PRE-START CHECKS DID NOT PASS');
      perform private.make_ready(v_permit, me.id, null);
    when p_action = 'START' then perform private.start_permit(me, v_permit, p_payload);
    when p_action in ('SUSPEND', 'MATERIAL_CHANGE') then
      -- Whoever stops work chooses why, and need not type with gloves on.
      if v_reason is null and (p_action = 'MATERIAL_CHANGE' or p_payload ->> 'trigger' is null) then
        raise exception 'A REASON IS REQUIRED';
      end if;
      if p_action = 'SUSPEND' then
        perform private.stop_work(p_permit_id, v_trigger, v_reason, me.id, array[me.id]);
      else
        perform private.suspend_permit(p_permit_id, p_action, v_reason, me.id, array[me.id]);
      end if;
    when p_action = 'RESUME' then perform private.resume_permit(me, v_permit, p_payload);
    when p_action = 'REQUEST_HANDOVER' then perform private.request_handover(me, v_permit, p_payload);
    when p_action = 'ACCEPT_HANDOVER' then perform private.accept_handover(me, v_permit, p_payload);
    when p_action = 'RENEW' then perform private.renew_permit(me, v_permit, p_payload);
    when p_action = 'HAND_BACK' then perform private.hand_back(me, v_permit, p_payload);
    when p_action = 'CLOSE' then perform private.close_permit(me, v_permit, p_payload);
    when p_action = 'CANCEL' then
      if v_reason is null then
        raise exception 'A REASON IS REQUIRED';
      end if;
      perform private.settle_stage(p_permit_id, 'CANCELLED', v_reason);
      perform private.move_permit(p_permit_id, 'CANCELLED', v_reason, me.id);
      update safety_permits set closed_by = me.id, closed_at = now(), closure_note = v_reason where id = p_permit_id;
      perform private.tell_of_permit(p_permit_id, 'PERMIT_CANCELLED', 'Permit cancelled', v_reason, me.id);
    else raise exception 'A % PERMIT CANNOT BE MOVED BY %', v_permit.status, p_action;
  end case;
  return json_build_object('success', true);
end
$function$;

revoke all on function "private"."fire_watch_until"(public.safety_permits) from public;

revoke all on function "private"."stop_work"(uuid, text, text, uuid, uuid[]) from public;

revoke all on function "private"."taker_of_stage"(public.safety_permits, text, uuid) from public;

revoke all on function "private"."tell_crews"(uuid[], jsonb, uuid[], text, text, text) from public;

-- Where a crew under a permit for cold work has handed back, its isolation was left "Verified": the next crew proves it dead anew.
update safety_isolation_plans plan set status = 'APPLIED'
where status = 'VERIFIED' and exists (
  select from safety_permit_isolations join safety_permits crew on crew.id = permit_id
  where plan_id = plan.id and parent_permit_id is not null and effective_start is not null
    and handed_back_at >= plan.verified_at and not exists (
      select from safety_permit_isolations held join safety_permits other on other.id = held.permit_id
      where held.plan_id = plan.id and private.holds_area(other)
        and other.id not in (select private.renewals_of(crew.parent_permit_id))
    )
);
