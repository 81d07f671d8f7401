set check_function_bodies = off;

drop trigger "stop_work" on "public"."safety_method_statements";

drop trigger "stop_work" on "public"."safety_risk_assessments";

create or replace function private.contractor_record_of_observations (
  p_contractor uuid
)
  returns jsonb
  language sql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
  with observation as materialized (
    select *, observation_type = 'GOOD_PRACTICE' as is_good from safety_observations where contractor_id = p_contractor
  )
  select jsonb_build_object(
    'observations', jsonb_build_object(
      'total', count(*),
      'open', count(*) filter (where status <> 'CLOSED'),
      'stopWork', count(*) filter (where stop_work),
      'highOrCritical', count(*) filter (where severity in ('HIGH', 'CRITICAL') and not is_good),
      'goodPractice', count(*) filter (where is_good),
      'repeatCategories', private.repeated_categories(array_agg(category) filter (
        where not is_good and created_at > now() - interval '12 months'
      ))
    ),
    'bySite', (
      select coalesce(jsonb_agg(jsonb_build_object('projectId', project_id, 'observations', observations)), '[]')
      from (
        select project_id, count(*) as observations from observation where project_id is not null group by project_id
      ) counted
    )
  )
  from observation
$function$;

create or replace function private.find_earlier_incidents()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_incidents set contractor_id = new.id
  where organization_id = new.organization_id and contractor_id is null
    and private.words(contractor_name) = private.words(new.name);
  -- Nobody has changed anything in them.
  delete from safety_record_events
  where record_type = 'INCIDENT' and action = 'UPDATED' and transaction_id = pg_current_xact_id()
    and record_id in (select id from safety_incidents where contractor_id = new.id);
  return null;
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
  select strpos(
    regexp_replace(concat(' · ', p_reasons, ' · '), timed, '\1 ', 'g'),
    regexp_replace(concat(' · ', p_reason, ' · '), timed, '\1 ', 'g')
  ) > 0
  -- A time belongs to what follows it.
  from (select '( · \d\d/\d\d/\d{4}, \d\d:\d\d) · ' as timed) separator
$function$;

create or replace function private.isolation_plan (
  me   private.member,
  p_id uuid
)
  returns public.safety_isolation_plans
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_plan safety_isolation_plans;
begin
  select * into v_plan from safety_isolation_plans where id = p_id and organization_id = me.organization_id for no key update;
  if not found then
    raise exception 'ISOLATION CERTIFICATE NOT FOUND';
  end if;
  return v_plan;
end
$function$;

create or replace function private.plan_withdrawn()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  perform private.suspend_permits(array(
    select id from safety_permits
    where organization_id = new.organization_id and private.is_live(status) and (
      new.id in (method_statement_id, risk_assessment_id)
      or risk_assessment_id in (select id from safety_risk_assessments where method_statement_id = new.id)
    )
  ), 'CHANGED_CONDITIONS', tg_argv[0] || ' · ' || new.title, (private.find_member()).id);
  return null;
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
  v_shift uuid;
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
    -- The next shift may be taking over at this moment.
    perform from safety_permits permit
    where id in (select private.renewals_of(p_permit)) and private.holds_area(permit) for no key update;
    -- Whoever reports it may still read the permit of the shift before.
    v_shift := coalesce((
      select id from safety_permits permit
      where id in (select private.renewals_of(p_permit)) and private.holds_area(permit) limit 1
    ), p_permit);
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

create or replace function private.seen_of_permit (
  p_permit public.safety_permits
)
  returns jsonb
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return jsonb_build_object('text', private.permit_fingerprint(p_permit), 'isolations', array(
    select plan_id from safety_permit_isolations where permit_id = p_permit.id order by plan_id
  ), 'liftPlans', array(select private.lift_plans_of(p_permit.id) order by 1), 'stopped', nullif(concat_ws(
    ' · ', p_permit.suspended_reason, (
      select suspended_reason from safety_permits earlier cross join lateral private.stop_by_person(earlier)
      where earlier.id = p_permit.renewed_from_id and p_permit.effective_start is null
    )
  ), ''));
end
$function$;

create or replace function private.stop_blocked (
  p_organization uuid,
  p_permits      uuid[]
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with live as materialized (
    -- Also those that somebody lets start at this moment.
    select array_agg(id) as ids from safety_permits where id = any (p_permits) and private.is_live(status) having count(*) > 0
  ), found as materialized (
    select
      permit_id, stops, case when code ~ 'CONTRACTOR' then 'CONTRACTOR_NOT_ACTIVE' else code end as code,
      -- A contractor once, not with each of its workers. A gas test, for instance, has no name.
      coalesce(blocker ->> 'contractor', blocker ->> 'name', case code when 'SIMOPS_BLOCK' then (
        select string_agg((near.other).permit_number, '، ' order by (near.other).permit_number)
        from private.permit_overlaps(p_organization, array[gate.permit_id]) near where near.verdict = 'BLOCK'
      ) end) as name,
      -- Whoever reads it finds it in their own language.
      nullif(concat_ws(
        ' · ', blocker ->> 'requirementEn', nullif(blocker ->> 'requirementAr', blocker ->> 'requirementEn')
      ), '') as requirement
    from live cross join lateral private.permit_blockers(p_organization, ids) gate
    where stops is not null
  ), held as materialized (
    -- What is over ends before it is stopped: whoever works alone there is awaited.
    select *, private.let_time_act(id) from private.hold_permits(array(select permit_id from found))
  ), working as materialized (
    select id, parent_permit_id, stops, code, name, requirement
    from held join found on permit_id = id where private.is_working(status)
  ), wrong as (
    select
      id, parent_permit_id, min(stops) as stops, concat_ws(' · ', code, string_agg(distinct name, ', '), requirement) as reason
    from working
    -- The permit for cold work above it stops this one, too, and says why.
    where not exists (
      select from working above
      where above.id = working.parent_permit_id
        and (above.code, above.name, above.requirement) is not distinct from (working.code, working.name, working.requirement)
    )
    group by id, parent_permit_id, code, requirement
  )
  insert into private.blocked_stops (permit_id, at)
  select id, now() from (
    select id, private.suspend_permit(
      id, min(stops), string_agg(reason, ' · ' order by reason), (private.find_member()).id
    ) as is_stopped
    from wrong group by id, parent_permit_id order by parent_permit_id nulls first, id
  ) suspended where is_stopped
  on conflict do nothing
$function$;

create or replace function public.get_norva_site_safety_dashboard()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
  -- Above all else that cannot wait: machines may have been blocked for weeks.
  v_first text[] := '{EMERGENCY_OPEN, AUTHORITY_NOTICE, CRITICAL_CONTROL, PERMIT_HANDOVER, PERMIT_SUSPENDED}';
  v_all jsonb := private.ask_areas('dashboard', me, '{
    "kpis": {
      "daysSinceLti": null, "onSiteNow": 0, "permitsActive": 0, "permitsHandoverRequired": 0, "permitsNearExpiry": 0,
      "permitsSuspended": 0, "permitsPendingReview": 0, "permitsContractorBlocked": 0, "criticalControlsFailing": 0,
      "riskAcceptancesPending": 0, "observationsOpen": 0, "incidentsOpen": 0, "incidents30": 0, "awaitingAuthority": 0,
      "emergenciesOpen": 0, "capaOpen": 0, "capaOverdue": 0, "myApprovals": 0, "assetsActive": 0, "workersActive": 0,
      "credentialsExpiring30": 0, "credentialsExpired": 0, "toolboxThisMonth": 0, "mocOpen": 0, "mocTemporaryOverdue": 0,
      "chemicalsInUse": 0, "chemicalsCompliant": 0, "contractorDocsExpired": 0, "drillsOverdue": 0, "capaClosed90": 0,
      "capaTotal90": 0, "workersFullyValid": 0, "plansWithDrillInterval": 0
    },
    "assetKpis": {
      "totalActiveAssets": 0, "blockedAssets": 0, "overdueInspections": 0, "calibrationsDueWithin30Days": 0,
      "expiredCertificates": 0
    },
    "attention": [], "recentIncidents": []
  }');
begin
  return json_build_object(
    'kpis', v_all -> 'kpis',
    'assetKpis', v_all -> 'assetKpis',
    'monthly', private.by_month(me.organization_id, v_all),
    'incidentsByClass', private.largest_first(v_all -> 'incidentsByClass'),
    'assetsByStatus', private.largest_first(v_all -> 'assetsByStatus'),
    'capaByStatus', private.largest_first(v_all -> 'capaByStatus'),
    'mocByStatus', private.largest_first(v_all -> 'mocByStatus'),
    'attention', (
      select coalesce(json_agg(
        item || jsonb_build_object('title', left(item ->> 'title', 300))
        order by array_position(v_first, item ->> 'kind'), item -> 'sev', item ->> 'due' nulls first, item ->> 'title',
          item ->> 'id'
      ), '[]')
      from (
        -- Of very many, the worst and oldest of each kind, then what cannot wait, then the rest, the worst first and each kind in
        -- turn: a hundred expired papers hide nothing else.
        select item from (
          select item, row_number() over (
            partition by item ->> 'kind' order by item ->> 'sev', item ->> 'due' nulls first, number
          ) as place
          from jsonb_array_elements(v_all -> 'attention') with ordinality entry (item, number)
        ) ranked
        where place <= 100
        order by place > 1, array_position(v_first, item ->> 'kind') is null, item ->> 'sev', place
        limit 100
      ) items
    ),
    'attentionCount', jsonb_array_length(v_all -> 'attention'),
    'attentionByKind', (
      select coalesce(json_object_agg(kind, count), '{}')
      from (
        select item ->> 'kind' as kind, count(*) from jsonb_array_elements(v_all -> 'attention') item group by kind
      ) counted
    ),
    'recentIncidents', v_all -> 'recentIncidents'
  );
end
$function$;

create or replace function public.record_norva_site_safety_gas_test (
  p_permit_id uuid,
  p_fields    jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
  v_oxygen numeric := private.reading(p_fields, 'oxygenPercent');
  v_lel numeric := private.reading(p_fields, 'lelPercent');
  v_h2s numeric := private.reading(p_fields, 'h2sPpm');
  v_co numeric := private.reading(p_fields, 'coPpm');
  v_limit record := private.gas_limits(v_permit);
  v_result text;
  v_near safety_permits[];
  v_others uuid[];
  v_readings text := concat_ws(
    ' · ', 'O₂ ' || v_oxygen || ' %', 'LEL ' || v_lel || ' %', 'H₂S ' || v_h2s || ' ppm', 'CO ' || v_co || ' ppm'
  );
  v_id uuid := private.sent_before('safety_permit_gas_tests', p_fields ->> 'clientCaptureId');
begin
  -- The same readings after two minutes are another test. But good ones may still be the old ones: they do not take back bad
  -- air that was found since, nor let people in again who had to leave.
  if exists (
    select from safety_permit_gas_tests where id = v_id and (
      tested_at > now() - interval '2 minutes' or result <> 'FAIL' and exists (
        select from private.gas_test_blockers(array[p_permit_id]) where code = 'GAS_TEST_FAILED' or v_permit.status = 'SUSPENDED'
      )
    )
  ) then
    return (select json_build_object('result', result) from safety_permit_gas_tests where id = v_id);
  elsif not private.is_open(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif private.typed(p_fields ->> 'testedByName') is null then
    raise exception 'THE NAME OF THE PERSON WHO TESTED IS REQUIRED';
  elsif coalesce(v_oxygen, v_lel, v_h2s, v_co) is null then
    raise exception 'ENTER AT LEAST ONE READING';
  elsif v_oxygen > 100 then
    raise exception 'A VALUE IS OUT OF RANGE';
  end if;
  v_result := case
    when v_oxygen not between v_limit.oxygen_min and v_limit.oxygen_max or v_lel >= v_limit.lel or v_h2s > v_limit.h2s
      or v_co > v_limit.co then 'FAIL'
    when v_oxygen is not null and v_lel is not null and not exists (
      select from (
        select distinct on (gas) ppm, most
        from safety_permit_gas_tests test
        cross join lateral (
          values ('H2S', h2s_ppm, v_limit.h2s, v_h2s), ('CO', co_ppm, v_limit.co, v_co)
        ) measured (gas, ppm, most, ppm_now)
        where test.permit_id = p_permit_id and ppm is not null and ppm_now is null
        order by gas, tested_at desc
      ) last_reading where ppm > most
    ) then 'PASS'
    else 'RECORDED'
  end;
  insert into safety_permit_gas_tests (
    organization_id, permit_id, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result, limits,
    recorded_by
  ) values (
    v_permit.organization_id, p_permit_id, private.typed(p_fields ->> 'testedByName'), private.typed(p_fields ->> 'instrument'),
    v_oxygen, v_lel, v_h2s, v_co, v_result, jsonb_build_object(
      'oxygenMin', jsonb_build_object('value', v_limit.oxygen_min),
      'oxygenMax', jsonb_build_object('value', v_limit.oxygen_max),
      'lel', jsonb_build_object('value', v_limit.lel, 'source', v_limit.lel_source),
      'h2s', jsonb_build_object('value', v_limit.h2s), 'co', jsonb_build_object('value', v_limit.co)
    ),
    (private.any_member()).id
  ) returning id into v_id;
  perform private.remember_sent('safety_permit_gas_tests', p_fields ->> 'clientCaptureId', v_id);
  if v_result = 'FAIL' then
    -- Whoever enters there, or welds there in this shift, is in the same air: it is tested for all of them. Where nobody can tell
    -- whether they are there, they only hear of it.
    select coalesce(array_agg(other), '{}'), coalesce(array_agg((other).id) filter (
      where is_near and private.is_open((other).status) and (
        (other).permit_type = 'CONFINED_SPACE'
        or (other).permit_type = 'HOT_WORK' and (other).valid_from < now() + interval '12 hours'
      )
    ), '{}') into v_near, v_others
    from private.permit_overlaps(v_permit.organization_id, array[p_permit_id], true);
    perform private.suspend_permits(
      p_permit_id || v_others, 'CHANGED_CONDITIONS', 'GAS_TEST_FAILED · ' || v_readings, (private.any_member()).id
    );
    perform private.tell_of_bad_air(v_permit, v_near, v_others, v_readings);
    insert into safety_permit_gas_tests (
      organization_id, permit_id, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result, limits,
      made_under, recorded_by
    )
    select
      organization_id, other, tested_by_name, instrument, oxygen_percent, lel_percent,
      -- Little H₂S outside a tank does not say that it is gone inside.
      case when h2s_ppm > v_limit.h2s then h2s_ppm end, case when co_ppm > v_limit.co then co_ppm end, result, limits,
      v_permit.permit_number, recorded_by
    from safety_permit_gas_tests cross join unnest(v_others) other where id = v_id;
  end if;
  return json_build_object('result', v_result);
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
  select lifecycle_status into v_status from safety_equipment where id = p_equipment_id for no key update;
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
  if p_action = 'RELEASE' then
    -- Somebody may be naming it in a permit.
    perform from safety_isolation_plans where id = p_plan_id for update;
  end if;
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
  select status, edits into v_status, v_edits from safety_method_statements where id = p_method_statement_id for no key update;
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

create trigger find_earlier_incidents
  after insert on public.contractors
  for each row
  execute function private.find_earlier_incidents();

create trigger stop_work
  after update of status, deleted_at on public.safety_method_statements
  for each row
  when (((new.deleted_at IS
    NOT NULL) OR ((old.status = 'UNDER_REVIEW'::text) AND (new.status <> 'APPROVED'::text))))
  execute function private.plan_withdrawn('MS_NOT_APPROVED');

create trigger stop_work
  after update of status, deleted_at on public.safety_risk_assessments
  for each row
  when (((new.deleted_at IS
    NOT NULL) OR ((old.status = 'UNDER_REVIEW'::text) AND (new.status <> 'APPROVED'::text))))
  execute function private.plan_withdrawn('RA_NOT_APPROVED');

revoke all on function "private"."find_earlier_incidents"() from public;

-- Contractors who were registered after their first accident get the incidents that name them. Nobody has changed anything in them.
alter table safety_incidents disable trigger log_change;
update safety_incidents incident set contractor_id = contractor.id from contractors contractor
where contractor.organization_id = incident.organization_id and contractor_id is null
  and private.words(contractor.name) = private.words(contractor_name);
alter table safety_incidents enable trigger log_change;
