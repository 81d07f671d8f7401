set check_function_bodies = off;

drop function "private"."fire_watch_until"(public.safety_permits);

drop function "public"."set_norva_site_safety_asset_lifecycle_status"(uuid, text, text);

create or replace function private.add_checks (
  p_permit public.safety_permits
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
    limits, made_under, recorded_by
  )
  select
    organization_id, p_permit.id, tested_at, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result,
    limits, permit_number, recorded_by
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
$function$;

create or replace function private.fire_watch_until (
  p_permit public.safety_permits,
  p_at     timestamp with time zone default now()
)
  returns timestamp with time zone
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return case when p_permit.permit_type = 'HOT_WORK' and p_permit.effective_start <= p_permit.handed_back_at
    and p_permit.handed_back_at <= p_at then (
    select ends_at
    from private.limit_in_force(p_permit.organization_id, 'fireWatchAfterWorkMinutes', p_permit.project_id) stated
    cross join lateral (
      select p_permit.handed_back_at
        + greatest(private.measure(p_permit.details, 'fireWatchHoursAfter') * 60, stated.value) * interval '1 minute' as ends_at
    ) watch
    where ends_at > p_at
  ) end;
end
$function$;

create or replace function private.has_reason (
  p_reasons text,
  p_reason  text
)
  returns boolean
  language sql
  immutable
  AS $function$
  select strpos(concat(' · ', p_reasons, ' · '), concat(' · ', p_reason, ' · ')) > 0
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
  -- Unless another crew is at work under an isolation, whoever leaves may have opened it: the next one proves it dead anew.
  -- Whoever reports it lost at this moment holds it, and waits for this permit.
  if p_status in ('HANDED_BACK', 'EXTENDED') then
    update safety_isolation_plans set status = 'APPLIED' where id in (
      select id from safety_isolation_plans plan
      where status = 'VERIFIED' and id in (select plan_id from safety_permit_isolations where permit_id = p_permit)
        and not exists (
          select from safety_permit_isolations join safety_permits other on other.id = permit_id
          where plan_id = plan.id and private.is_working(other.status)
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

create or replace function private.permit_overlaps (
  p_organization uuid,
  p_permits      uuid[],
  p_all          boolean default false
)
  returns table (
    permit_id uuid,
    other     public.safety_permits,
    verdict   text,
    conflicts boolean,
    is_near   boolean
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  with block as materialized (
    select * from private.simops_blocks(p_organization)
  ), live as materialized (
    select
      permit, (permit).id, (permit).permit_type, (permit).project_id, (permit).zone_id, (permit).parent_permit_id,
      (permit).renewed_from_id, tstzrange((permit).valid_from, until) as time, area, private.place_of(area) as place, array(
        select case (permit).permit_type when type_a then type_b else type_a end from block
        where (permit).permit_type in (type_a, type_b)
      ) as may_not_meet
    from (
      -- What has begun lasts until somebody or the clock has ended it.
      select permit, greatest(valid_to, case when effective_start is not null then now() end) as until
      from safety_permits permit
      where organization_id = p_organization and private.is_open(status)
      union all
      select permit, least(valid_to, max_active_until) + interval '12 hours'
      from safety_permits permit
      where organization_id = p_organization and status = 'EXPIRED' and private.holds_area(permit)
        and least(valid_to, max_active_until) > now() - interval '12 hours'
      union all
      select permit, now() from safety_permits permit
      where p_all and organization_id = p_organization and handed_back_at > now() - interval '1 day'
        and private.fire_watch_until(permit) is not null
    ) there
    cross join lateral (select private.words((permit).area) as area offset 0) typed
  ), met as materialized (
    select
      live.permit, other.permit as other, is_one_place, other.permit_type = any (live.may_not_meet) and not exists (
        -- Work that one asks for in its own form is planned together.
        select from safety_permit_checks
        where answer = 'YES' and (permit_id = live.id and linked_id = other.id or permit_id = other.id and linked_id = live.id)
      ) as is_dangerous,
      is_one_place or other.area is null or live.area is null or private.may_lie_in(other.place, live.place) is not null as is_near
    from live
    join live other on (other.time && live.time or p_all) and other.id <> live.id
    cross join lateral (
      select (other.zone_id = live.zone_id) is true
        or other.project_id is not distinct from live.project_id and (other.area = live.area) is true as is_one_place
    ) near
    where live.id = any (p_permits) and private.is_open((live.permit).status)
      and (
        is_one_place
        or (p_all or other.permit_type = any (live.may_not_meet))
          and (other.project_id <> live.project_id) is not true and (other.zone_id <> live.zone_id) is not true
          and coalesce(private.may_lie_in(other.place, live.place), not p_all or other.project_id = live.project_id)
      )
      and other.id is distinct from live.parent_permit_id and other.parent_permit_id is distinct from live.id
      and (
        p_all or (other.permit).status <> 'DRAFT'
          and other.id is distinct from live.renewed_from_id and other.renewed_from_id is distinct from live.id
      )
  )
  select (permit).id, other, case
    -- Work that goes on is disturbed by work that goes on; whoever only prepares looks at all that may start.
    when not private.is_working((other).status) and (
      private.is_working((permit).status)
      or (other).status not in ('APPROVED', 'READY', 'SUSPENDED', 'EXPIRED')
    ) then null
    when is_dangerous and is_one_place then
      case
        -- With the work that was there when the risk was described, and where both were: who comes later is looked at again.
        when exists (
          select from private.accepted_risks accepted
          where code = 'SIMOPS_BLOCK' and (
            accepted.permit_id = (permit).id and (other).issued_at <= created_at
            or accepted.permit_id = (other).id and (permit).issued_at <= created_at
          ) and (created_at < greatest((permit).area_since, (other).area_since)) is not true
        ) then 'ACCEPTED'
        -- Of two that may not meet, the one that has come further goes on: what it left behind when it was stopped may still
        -- be dangerous. Where both are ready, or both stand still, as after a new rule, either may.
        when private.is_working((other).status) or (other).status = 'EXPIRED'
          or (other).status = 'SUSPENDED' and (permit).status <> 'SUSPENDED'
          or (other).status = 'READY' and (permit).status not in ('READY', 'SUSPENDED') then 'BLOCK'
      end
    when exists (
      select from safety_simops_acceptances accepted
      where accepted.permit_id = (permit).id and other_id = (other).id
        or accepted.permit_id = (other).id and other_id = (permit).id
    ) then 'ACCEPTED'
    else 'WARNING'
  end, is_dangerous, is_near
  from met;
end
$function$;

create or replace function private.respond_to_failure (
  me        private.member,
  p_control public.safety_critical_controls,
  p_permit  uuid,
  p_result  text,
  p_note    text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_told uuid[] := private.people_with_role(me.organization_id, '{owner, admin}') || p_control.owner_user_id;
  -- Whoever reports it may still read the permit of the shift before.
  v_shift uuid := coalesce((
    select id from safety_permits permit
    where id in (select private.renewals_of(p_permit)) and private.holds_area(permit) limit 1
  ), p_permit);
begin
  perform private.notify_of_record(
    person, 'CRITICAL_CONTROL_FAILED', 'Critical control failed', 'CRITICAL_CONTROL', p_control.id,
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
    perform private.suspend_permits(array(
      select permit.id from safety_permits permit
      where permit.organization_id = me.organization_id and private.is_live(permit.status) and case p_control.scope
        when 'PERMIT' then permit.id = v_shift
        else permit_type = any (p_control.permit_types)
          and (p_control.project_id is null or project_id = p_control.project_id)
      end
    ), 'FAILED_CONTROL', p_control.code || ' · ' || p_note, me.id);
  end if;
end
$function$;

create or replace function private.site_now_of_observations (
  me        private.member,
  p_project uuid
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select jsonb_build_object('openHazards', coalesce(jsonb_agg(jsonb_build_object(
    'id', id, 'severity', severity, 'location', location, 'description', description
  ) order by severity <> 'CRITICAL', created_at desc), '[]'))
  from safety_observations
  where organization_id = me.organization_id and status <> 'CLOSED' and (
    stop_work and permit_id is null or severity in ('HIGH', 'CRITICAL') and observation_type <> 'GOOD_PRACTICE'
  ) and (p_project is null or coalesce(project_id, p_project) = p_project)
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
  -- Those who wait, or have not left in time.
  v_there uuid[] := array(
    select id from safety_permits permit
    where (id = any (v_shifts) or parent_permit_id = any (v_shifts)) and (
      status = 'EXPIRED' and private.holds_area(permit)
      or status = 'SUSPENDED' and not private.has_reason(suspended_reason, v_reason)
    )
  );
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
  where id = any (v_idle) and not private.has_reason(suspended_reason, v_reason);
  perform private.suspend_under(id, v_reason, p_actor) from unnest(v_idle) id;
  perform private.tell_crews(
    v_idle || v_there, jsonb_build_object('reason', v_reason), p_told, 'CRITICAL', 'PERMIT_SUSPENDED',
    'Stop work: permit suspended'
  );
end
$function$;

create or replace function private.supersede_statement()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_earlier safety_method_statements;
begin
  for v_earlier in
    update safety_method_statements earlier set is_superseded = not is_superseded
    where id in (select private.versions_of_statement(new.id)) and version < new.version
      and is_superseded <> exists (
        select from private.later_versions(earlier) later
        -- One under review counts only if it was approved before: then it has replaced the version before it.
        where status = 'APPROVED' or status = 'UNDER_REVIEW' and (
          select is_superseded from safety_method_statements where id = later.previous_version_id
        )
      )
    returning *
  loop
    perform private.log_event(
      'METHOD_STATEMENT', v_earlier.id, 'STATUS_CHANGED', case when v_earlier.is_superseded then 'SUPERSEDED' else 'APPROVED' end
    );
  end loop;
  return null;
end
$function$;

create or replace function private.suspend_permit (
  p_permit  uuid,
  p_trigger text,
  p_reason  text,
  p_actor   uuid,
  p_told    uuid[] default '{}'::uuid[]
)
  returns boolean
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_people uuid[];
  v_numbers text;
  -- Whoever stops work may have chosen a reason and typed none.
  v_reason text := coalesce(p_reason, p_trigger);
begin
  -- It may be starting at this moment.
  perform private.hold_permits(array[p_permit]);
  if not exists (select from safety_permits where id = p_permit and private.is_working(status)) then
    -- Whoever lets stopped work go on has to know of this, too, and so has whoever lets go on what stands still under it; the
    -- history, who had each reason.
    insert into safety_permit_transitions (permit_id, from_status, to_status, trigger, reason, actor_id)
    select id, status, status, p_trigger, p_reason, p_actor from safety_permits where id = p_permit and status = 'SUSPENDED';
    update safety_permits set suspended_reason = left(concat_ws(' · ', suspended_reason, v_reason), 20000)
    where id = p_permit and status = 'SUSPENDED' and not private.has_reason(suspended_reason, v_reason);
    if found then
      perform private.suspend_under(p_permit, v_reason, p_actor);
    end if;
    return false;
  end if;
  v_people := array(select private.people_of_permit(p_permit) except select unnest(p_told));
  select string_agg(permit_number, '، ' order by id <> p_permit, permit_number) into v_numbers
  from safety_permits where id = p_permit or parent_permit_id = p_permit and private.is_working(status);
  perform private.move_permit(p_permit, 'SUSPENDED', p_reason, p_actor, p_trigger);
  update safety_permits set suspended_reason = v_reason, handover_role = null, grace_ends_at = null where id = p_permit;
  if p_trigger = 'MATERIAL_CHANGE' then
    perform private.raise_revision(p_permit);
  end if;
  perform private.notify_of_record(person, case p_trigger
    when 'MATERIAL_CHANGE' then 'PERMIT_MATERIAL_CHANGE'
    when 'ISOLATION_UNCERTAINTY' then 'PERMIT_ISOLATION_LOST'
    else 'PERMIT_SUSPENDED'
  end, 'Stop work: permit suspended', 'PERMIT', p_permit, jsonb_build_object(
    'subject', v_numbers, 'reason', v_reason
  ))
  from unnest(v_people) person;
  perform private.suspend_under(p_permit, v_reason, p_actor, v_people, nullif(p_trigger, 'MATERIAL_CHANGE'));
  return true;
end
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
    where status = 'SUSPENDED' or not private.is_open(status) or id <> all (p_stopped) and (
      private.is_working(status) or status = 'READY' and valid_from <= now()
    )
    union
    -- The work that it belongs to goes on around it.
    select id from safety_permits where id = p_permit.parent_permit_id and private.holds_area(safety_permits)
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

create or replace function private.version_in_force (
  p_statement uuid
)
  returns uuid
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return coalesce((
    select later.id from safety_method_statements statement cross join lateral private.later_versions(statement) later
    where statement.id = p_statement and statement.is_superseded and not later.is_superseded order by later.version limit 1
  ), p_statement);
end
$function$;

create or replace function private.works_at (
  p_emergency public.safety_emergency_reports
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    select coalesce(json_agg(json_build_object(
      'permit', permit_number, 'place', private.whereabouts(permit), 'people', array(
        select full_name from safety_permit_workers join safety_workers on id = worker_id
        where permit_id = permit.id and watched_until is null
        union
        select name from unnest(array[details ->> 'fireWatchName'] || case when watched_until is null then array[
          performer_name, details ->> 'hotWorkPerformer', details ->> 'standbyName', details ->> 'operatorName'
        ] end) name
        where name ~ '\S'
        order by 1
      )
    ) order by permit_number), '[]')
    from safety_permits permit
    cross join lateral (select private.fire_watch_until(permit, p_emergency.created_at) as watched_until) watch
    where organization_id = p_emergency.organization_id and (watched_until is not null or private.holds_area(permit))
      and least(valid_to, max_active_until) > p_emergency.created_at - interval '12 hours'
  );
end
$function$;

create or replace function public.set_norva_site_safety_asset_lifecycle_status (
  p_equipment_id uuid,
  p_status       text,
  p_reason       text default null::text,
  p_seen         text default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_status text;
begin
  perform private.check_asset(me, p_equipment_id);
  select lifecycle_status into v_status from safety_equipment where id = p_equipment_id for update;
  if p_status = 'IN_SERVICE' and v_status not in (p_status, p_seen) then
    raise exception 'SOMEONE ELSE HAS JUST CHANGED THIS; READ IT AGAIN BEFORE YOU DECIDE' using hint = 'OVERTAKEN';
  end if;
  perform private.save_row(
    me, 'safety_equipment', p_equipment_id, jsonb_build_object('lifecycleStatus', p_status), '{lifecycle_status}'
  );
  perform private.log_event('EQUIPMENT', p_equipment_id, 'STATUS_CHANGED', p_status, p_reason);
  return json_build_object('success', true);
end
$function$;

create or replace function public.transition_norva_site_safety_isolation (
  p_plan_id uuid,
  p_action  text,
  p_note    text,
  p_seen    jsonb default null::jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.permit_writer();
  v_plan safety_isolation_plans := private.isolation_plan(me, p_plan_id);
  v_note text := private.typed(p_note);
begin
  if (case p_action
    when 'APPLY' then v_plan.status in ('PLANNED', 'LOST')
    when 'VERIFY' then v_plan.status = 'APPLIED'
    when 'REPORT_LOSS' then v_plan.status in ('APPLIED', 'VERIFIED')
    when 'RELEASE' then v_plan.status <> 'RELEASED'
  end) is not true then
    raise exception 'A % ISOLATION CANNOT BE MOVED BY %', v_plan.status, p_action;
  elsif p_action = 'VERIFY' and v_note is null then
    raise exception 'DESCRIBE HOW THE ISOLATION WAS VERIFIED';
  elsif p_action = 'REPORT_LOSS' and v_note is null then
    raise exception 'DESCRIBE WHAT CHANGED';
  elsif p_action = 'RELEASE' and exists (
    -- People may still be at work under a permit for cold work that was handed back.
    select from safety_permit_isolations join safety_permits on permit_id in (id, parent_permit_id)
    where plan_id = p_plan_id and private.holds_area(safety_permits)
  ) then
    raise exception 'PERMITS THAT DEPEND ON THIS ISOLATION ARE STILL IN PROGRESS';
  elsif p_action = 'RELEASE' and exists (
    select from safety_permit_isolations join safety_permits on id = permit_id
    where plan_id = p_plan_id and status in ('APPROVED', 'READY')
  ) then
    -- A released one is never applied again.
    raise exception 'AN APPROVED PERMIT NEEDS THIS ISOLATION: PRESS "REPORT LOSS OR CHANGE", AND LATER "APPLIED" AND "VERIFIED"';
  elsif p_action in ('APPLY', 'VERIFY') then
    perform private.refuse_unseen(v_plan.edits, p_seen);
  end if;
  update safety_isolation_plans set
    status = case p_action when 'APPLY' then 'APPLIED' when 'VERIFY' then 'VERIFIED' when 'REPORT_LOSS' then 'LOST' else 'RELEASED' end,
    -- Who proved it dead stays on record until it is applied anew.
    verified_by = case p_action when 'VERIFY' then me.id when 'APPLY' then null else verified_by end,
    verified_at = case p_action when 'VERIFY' then now() when 'APPLY' then null else verified_at end,
    verification_note = case p_action when 'VERIFY' then v_note when 'APPLY' then null else verification_note end,
    lost_reason = case p_action when 'REPORT_LOSS' then v_note when 'RELEASE' then lost_reason end
  where id = p_plan_id;
  if p_action = 'REPORT_LOSS' then
    -- People may still be where work stands still, also under a permit for cold work.
    perform private.tell_of_permit(
      id, 'PERMIT_ISOLATION_LOST', 'Stop work: permit suspended', v_note || ' · ' || private.isolation_name(v_plan), me.id
    )
    from safety_permits permit
    where organization_id = me.organization_id and private.holds_area(permit) and not private.is_working(status) and exists (
      select from safety_permit_isolations where plan_id = p_plan_id and permit_id in (id, parent_permit_id)
    );
    perform private.suspend_permits(array(
      select permit_id from safety_permit_isolations where plan_id = p_plan_id
    ), 'ISOLATION_UNCERTAINTY', v_note || ' · ' || private.isolation_name(v_plan), me.id);
  end if;
  return json_build_object('success', true);
end
$function$;

create or replace function public.transition_norva_site_safety_method_statement_status (
  p_method_statement_id uuid,
  p_new_status          text,
  p_reason              text,
  p_seen                jsonb default null::jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
  v_status text;
  v_edits jsonb;
begin
  perform private.access_to('METHOD_STATEMENT', p_method_statement_id);
  select status, edits into v_status, v_edits from safety_method_statements where id = p_method_statement_id for update;
  perform private.refuse_unseen(v_edits, p_seen);
  if v_status = 'UNDER_REVIEW' then
    perform private.decide_finally('METHOD_STATEMENT', p_method_statement_id, p_new_status, p_reason);
    update safety_method_statements set
      revision_reason = case when status <> 'APPROVED' then private.typed(p_reason) end,
      -- Whoever may edit it could otherwise approve it from a page that was read before.
      edits = edits || case when status <> 'APPROVED' then jsonb_build_object('SENT_BACK', clock_timestamp()) else '{}' end
    where id = p_method_statement_id;
  elsif p_new_status is distinct from 'APPROVED' or v_status = 'APPROVED' then
    raise exception 'CANNOT TRANSITION FROM % TO %', v_status, p_new_status;
  else
    perform private.author('METHOD_STATEMENT');
    if private.record_access('METHOD_STATEMENT', p_method_statement_id) = 'VIEW' then
      raise exception 'YOU DO NOT HAVE ACCESS TO APPROVE THIS METHOD STATEMENT';
    end if;
    update safety_method_statements set
      status = 'APPROVED', approval_level = 'SELF', approved_by = me.id, approved_at = now(), revision_reason = null
    where id = p_method_statement_id;
    perform private.log_event('METHOD_STATEMENT', p_method_statement_id, 'APPROVE', 'APPROVED', p_reason, 'SELF');
  end if;
  return json_build_object('success', true, 'newStatus', p_new_status);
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
    perform private.stop_work(
      p_permit_id, v_trigger, v_reason, me.id, case v_permit.status when 'SUSPENDED' then array[me.id] else '{}' end
    );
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

revoke all
  on function "private"."fire_watch_until"(public.safety_permits, timestamp with time zone)
  from public;

revoke all on function "private"."has_reason"(text, text) from public;

revoke all
  on function "public"."set_norva_site_safety_asset_lifecycle_status"(uuid, text, text, text)
  from public;

grant execute
  on function "public"."set_norva_site_safety_asset_lifecycle_status"(uuid, text, text, text)
  to "authenticated";

-- Where a crew has handed back while another one stood still, their isolation was left "Verified": the next crew proves it dead anew.
update safety_isolation_plans plan set status = 'APPLIED'
where status = 'VERIFIED' and exists (
  select from safety_permit_isolations join safety_permits crew on crew.id = permit_id
  where plan_id = plan.id and effective_start is not null and handed_back_at >= plan.verified_at and not exists (
    select from safety_permit_isolations held join safety_permits other on other.id = held.permit_id
    where held.plan_id = plan.id and private.is_working(other.status)
      and (other.id in (select private.renewals_of(crew.parent_permit_id))) is not true
  )
);

-- A replaced method statement was in force again while somebody decided on its next version.
update safety_method_statements earlier set is_superseded = true
where not is_superseded and exists (
  select from private.later_versions(earlier) later
  join safety_record_events sent on sent.record_id = later.id and sent.action = 'SUBMIT'
  join safety_record_events again on again.record_id = earlier.id and again.transaction_id = sent.transaction_id
  where later.status = 'UNDER_REVIEW' and not exists (
    select from safety_record_events next where next.record_id = later.id and next.action = 'SUBMIT' and next.id > sent.id
  )
);
