set check_function_bodies = off;

drop trigger "refuse_impossible_change" on "public"."safety_permits";

drop trigger "refuse_impossible_date" on "public"."safety_permits";

drop index "public"."safety_control_verifications_organization_id_idx";

drop view "private"."last_medical_exams";

drop function "private"."control_states_of_permits"(uuid, uuid[]);

drop function "private"."stop_blocked"(uuid, uuid[]);

alter table "public"."safety_permits"
  add column "work_since" timestamp with time zone;

create or replace function private.add_credential (
  me          private.member,
  p_worker    uuid,
  p_fields    jsonb,
  p_file_path text
)
  returns uuid
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_id uuid;
  v_added safety_worker_credentials;
  v_renewed safety_worker_credentials;
begin
  v_id := private.sent_before('safety_worker_credentials', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return v_id;
  end if;
  perform private.check_worker(me, p_worker);
  perform private.check_worker_file(p_worker, p_file_path);
  perform private.check_credential_end(p_worker, p_fields);
  v_id := private.save_row(
    me, 'safety_worker_credentials', null,
    p_fields || jsonb_build_object('workerId', p_worker, 'filePath', p_file_path, 'createdBy', me.id, 'countsFrom', case
      when private.typed(p_fields ->> 'issuedAt') is null and private.typed(p_fields ->> 'expiresAt') is null
        then private.today(me.organization_id)
    end),
    '{worker_id, kind, name, activity_key, issuer, reference_number, issued_at, expires_at, file_path, training_id, created_by,
      counts_from}'
  );
  update safety_worker_credentials added set activity_key = coalesce(added.activity_key, (
    select min(earlier.activity_key) from safety_worker_credentials earlier
    where not p_fields ? 'activityKey' and earlier.id <> v_id and earlier.worker_id = p_worker
      and earlier.status = 'ACTIVE' and earlier.kind = added.kind and private.words(earlier.name) = private.words(added.name)
    having count(distinct coalesce(earlier.activity_key, '')) = 1
  ))
  where id = v_id returning * into v_added;
  if me.role not in ('owner', 'admin') and exists (
    select from safety_worker_credentials
    where worker_id = p_worker and status in ('SUSPENDED', 'REVOKED') and kind = v_added.kind and case
      when private.words(v_added.reference_number) is not null
        then private.words(reference_number) = private.words(v_added.reference_number)
      else private.words(name) = private.words(v_added.name)
        and coalesce(v_added.issued_at, issued_at) is not distinct from issued_at
    end
  ) then
    raise exception 'ONLY THE OWNER OR AN ADMIN MAY SUSPEND, REVOKE OR REINSTATE A CREDENTIAL';
  elsif (
    select status in ('SUSPENDED', 'REVOKED') from safety_worker_credentials
    where worker_id = p_worker and id <> v_id
      and (activity_key = v_added.activity_key or private.words(name) = private.words(v_added.name))
    order by created_at desc limit 1
  ) then
    perform private.tell_of_credential(me, v_added);
  end if;
  -- An earlier one may be entered later.
  v_added := coalesce((
    select later from safety_worker_credentials later
    where worker_id = p_worker and status = 'ACTIVE' and private.is_reissued(v_added, later) order by issued_at desc limit 1
  ), v_added);
  for v_renewed in
    update safety_worker_credentials set status = 'WITHDRAWN'
    where id <> v_added.id and status = 'ACTIVE' and worker_id = p_worker
      and kind = v_added.kind and private.words(name) = private.words(v_added.name)
      and coalesce(activity_key, v_added.activity_key) is not distinct from v_added.activity_key
      and (
        private.is_reissued(safety_worker_credentials, v_added)
        or expires_at <= v_added.expires_at or expires_at is null and coalesce(issued_at <= v_added.issued_at, true)
        or coalesce(private.words(reference_number) = private.words(v_added.reference_number), true) and coalesce(
          issued_at = v_added.issued_at,
          -- Without a date of issue, one that is over may be the last one, whose number the next one has, too.
          private.words(reference_number) = private.words(v_added.reference_number)
            and least(expires_at, v_added.expires_at) >= private.today(me.organization_id)
        )
      )
    returning *
  loop
    perform private.settle_notices('WORKER_CREDENTIAL_.*', p_worker, p_about => jsonb_build_object(
      'credential', v_renewed.name, 'dueDate', v_renewed.expires_at
    ));
  end loop;
  return v_id;
end
$function$;

create or replace function private.chemical_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  with work as materialized (
    select id, project_id, private.place_of(private.words(area)) as place
    from safety_permits where id = any (p_permits) and permit_type = 'HOT_WORK'
  ), stored as materialized (
    select name, project_id, storage_location, private.place_of(private.words(storage_location)) as place
    from safety_chemicals where organization_id = p_organization and status = 'IN_USE' and 'GHS02' = any (ghs_pictograms)
  )
  select work.id, 'FLAMMABLE_STORES', jsonb_build_object(
    'typed', left(concat_ws(' · ', storage_location, string_agg(name, ' · ' order by name)), 300)
  )
  from work join stored on (stored.project_id <> work.project_id) is not true and private.may_lie_in(stored.place, work.place)
  group by work.id, storage_location
  union all
  -- The two may not meet, and this work may begin as soon as the hot work is handed back.
  select work.id, 'FIRE_WATCH_LASTS', jsonb_build_object('name', hot.permit_number, 'at', watched_until)
  from safety_permits work join safety_permits hot on hot.organization_id = p_organization and hot.permit_type = 'HOT_WORK'
    and hot.handed_back_at > now() - interval '1 day' and (
      hot.zone_id = work.zone_id
      or (hot.project_id <> work.project_id) is not true and (hot.zone_id <> work.zone_id) is not true
        and private.may_lie_in(private.place_of(private.words(hot.area)), private.place_of(private.words(work.area)))
    )
  cross join lateral private.fire_watch_until(hot) watched_until
  where work.id = any (p_permits) and work.permit_type = 'CHEMICALS' and watched_until > work.valid_from
  union all
  select permit_id, 'CHEMICAL_DISCONTINUED', jsonb_build_object('typed', name)
  from safety_permit_chemicals join safety_chemicals on id = chemical_id
  where permit_id = any (p_permits) and status = 'DISCONTINUED'
$function$;

create or replace function private.company_words (
  p_name text
)
  returns text
  language sql
  immutable
  AS $function$
  select coalesce(nullif(regexp_replace(
    private.words(p_name), ' (m s|messrs|co|company|est|establishment|ltd|limited|inc|corp|corporation|l ?l ?c|w ?l ?l'
      '|s ?a ?e|(ال)?(شركه|موسسه)|(ش ?)?[شذ] ?م ?م)(?= )', '', 'g'
  ), ' '), private.words(p_name))
$function$;

create or replace function private.contractor_called (
  p_organization uuid,
  p_name         text
)
  returns uuid
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select id from contractors
  where organization_id = p_organization and private.company_words(name) = private.company_words(p_name)
  order by private.words(name) = private.words(p_name) desc,
    array_position('{EXCLUDED, SUSPENDED, INACTIVE, RESTRICTED, ACTIVE}', status), contractor_number
  limit 1
$function$;

create or replace function private.control_state (
  p_control public.safety_critical_controls,
  p_permit  uuid
)
  returns text
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.control_states_of_permits (
  p_organization uuid,
  p_permits      uuid[]
)
  returns table (
    permit_id           uuid,
    control_id          uuid,
    code                text,
    title_ar            text,
    title_en            text,
    scope               text,
    state               text,
    is_from_before_stop boolean
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.controls_on_cards (
  p_organization uuid,
  p_permits      uuid[]
)
  returns table (
    permit_id uuid,
    list      jsonb
  )
  language sql
  stable
  AS $function$
  select permit_id, jsonb_agg(jsonb_build_object(
    'id', control_id, 'code', code, 'titleAr', title_ar, 'titleEn', title_en, 'scope', scope, 'state', state,
    'isFromBeforeStop', is_from_before_stop
  ))
  from private.control_states_of_permits(p_organization, p_permits)
  group by permit_id
$function$;

create or replace function private.form_blockers (
  p_permits uuid[]
)
  returns SETOF private.blocker
  language sql
  stable
  AS $function$
  with answered as (
    select
      permit_id, count(*) filter (where answer is null) as open,
      count(*) filter (where answer = 'NO' and section in ('PRECAUTION', 'PPE', 'CHECK') and note is null) as no_note,
      jsonb_agg(text_en order by position) filter (where needs_link) as unlinked,
      jsonb_agg(text_ar order by position) filter (where needs_link) as unlinked_ar
    from safety_permit_checks
    cross join lateral (
      -- Somebody looks after a missing change request every day; it stops nothing. Another permit in place of one that was refused
      -- can be named until the work is ready.
      select answer = 'YES' and section = 'HAZARD' and requires_link is not null and requires_link <> 'MOC' and (
        linked_id is null or exists (
          select from safety_permits refused join safety_permits permit on permit.id = permit_id
          where refused.id = linked_id and refused.status = 'REJECTED'
            and permit.status in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED')
        )
      ) as needs_link
    ) link
    where permit_id = any (p_permits)
    group by permit_id
  )
  select permit_id, step, code, more from answered cross join lateral (values
    (1, 'CHECKS_OPEN', open > 0, jsonb_build_object('count', open)),
    (1, 'PRECAUTION_NO_NOTE', no_note > 0, jsonb_build_object('count', no_note)),
    (2, 'LINKED_DOCUMENT_MISSING', unlinked is not null, jsonb_build_object('names', unlinked, 'namesAr', unlinked_ar))
  ) rule (step, code, is_broken, more)
  where is_broken
  union all
  select id, 1, gap, '{}' from safety_permits cross join lateral private.gaps_in_details(permit_type, details) gap
  where id = any (p_permits)
$function$;

create or replace function private.gas_test_counts (
  p_permit    uuid,
  p_tested_at timestamp with time zone
)
  returns boolean
  language sql
  stable
  AS $function$
  select (
    select p_tested_at > greatest(
      area_since, now() - case when status in ('READY', 'SUSPENDED') then interval '2 hours' else interval '12 hours' end, (
        select max(verified_at) from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id in (p_permit, above)
      )
    ) and not exists (
      select from safety_permit_transitions
      -- The stops of a shift before are not noted on the next one. Its locks are, as far as that needs them.
      where permit_id = any (array(select private.origins_of(above)) || p_permit)
        and to_status in ('SUSPENDED', 'REJECTED') and at > p_tested_at
    )
    from safety_permits cross join lateral (
      select case when not private.is_working(status) then parent_permit_id end as above
    ) cold
    where id = p_permit
  )
$function$;

create or replace function private.have_read_again (
  p_permit uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  update safety_permit_workers set acknowledged_revision = null from safety_permits
  where permit_id = p_permit and id = p_permit and private.is_open(status) and not private.is_working(status)
$function$;

create or replace function private.is_reissued (
  p_earlier public.safety_worker_credentials,
  p_later   public.safety_worker_credentials
)
  returns boolean
  language sql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
  select p_earlier.worker_id = p_later.worker_id and p_earlier.kind = p_later.kind
    and private.words(p_earlier.name) = private.words(p_later.name)
    and p_earlier.activity_key is not distinct from p_later.activity_key
    and (p_later.kind = 'MEDICAL_FITNESS' or p_later.kind = 'LICENSE'
      and private.words(p_earlier.reference_number) = private.words(p_later.reference_number))
    and coalesce(
      p_earlier.issued_at < p_later.issued_at,
      p_earlier.created_at < p_later.created_at and p_later.expires_at >= p_later.created_at::date
    )
$function$;

create or replace function private.known_places (
  p_organization uuid
)
  returns SETOF private.known_place
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
declare
  -- For 30 days, and 20 on which permits were written: where a site stands still, nobody mends anything.
  v_since timestamptz := least(now() - interval '30 days', coalesce((
    with recursive day as (
      select max(created_at) as written_at from safety_permits where organization_id = p_organization
      union all
      select (
        select max(created_at) from safety_permits
        where organization_id = p_organization and created_at < date_trunc('day', written_at)
      ) from day where written_at is not null
    )
    select written_at from day offset 19 limit 1
  ), '-infinity'));
begin
  return query
  with recent as materialized (
    -- Of what was renewed its renewal tells.
    select permit, private.place_of(private.words(area)) as place from safety_permits permit
    where organization_id = p_organization and (suspended_reason is not null or handback is not null) and status <> 'EXTENDED'
      and (valid_to > v_since or private.holds_area(permit))
  ), done as materialized (
    -- General work may be anything: it ends nothing.
    select (permit).permit_type, (permit).project_id, (permit).effective_start, place
    from recent where (permit).handback ->> 'proposedReason' = 'WORK_COMPLETED' and (permit).permit_type <> 'GENERAL'
  ), test as materialized (
    select
      test.*, permit_type, project_id, zone_id, area, private.place_of(private.words(area)) as place,
      h2s_ppm > (limits #>> '{h2s,value}')::numeric as has_h2s, co_ppm > (limits #>> '{co,value}')::numeric as has_co
    from safety_permit_gas_tests test join safety_permits permit on permit.id = permit_id
    where test.organization_id = p_organization and tested_at > v_since and made_under is null
      and result <> 'RECORDED'
  ), defect as (
    select
      finding, asset, concat_ws(' · ', sign || finding.description, finding.notes) as typed,
      concat_ws(' · ', sign || item.name_ar, finding.notes) as typed_ar
    from safety_findings finding join safety_equipment asset on asset.id = equipment_id
    left join safety_inspection_template_items item on item.id = template_item_id
    -- The checklist says what should be; the sign says that it is not.
    cross join lateral (select case when item.id is null then '' else '✗ ' end as sign) judged
    where finding.organization_id = p_organization and finding.status = 'OPEN'
  ), seen as materialized (
    -- Apart, so that each text is looked through once.
    select
      observation.*, coalesce(location, chosen.area) as area, is_grave, observation_type = 'UNSAFE_ACT' as is_act,
      private.place_of(private.words(coalesce(location, chosen.area, observation.description))) as place
    from safety_observations observation
    left join safety_corrective_actions action on action.id = corrective_action_id
    left join safety_permits chosen on chosen.id = permit_id
    cross join lateral (select severity in ('HIGH', 'CRITICAL') or stop_work and permit_id is null as is_grave) judged
    where observation.organization_id = p_organization and observation.status <> 'CLOSED'
      and observation_type <> 'GOOD_PRACTICE' and (is_grave or severity = 'MEDIUM')
      and (action.status in ('DONE', 'VERIFIED')) is not true
  ), known as (
    -- What a crew has left behind, until such work was completed there by another that could read it.
    select
      rank, since, (permit).area, place, (permit).project_id, (permit).zone_id, case when types is null then array(
        select plan_id from safety_permit_isolations where permit_id = (permit).id
      ) end as plans, null::uuid as machine_id, types, null as kind, typed, null as typed_ar, false as is_private,
      'PERMIT' as record_type, (permit).id as record_id
    from (
      -- A person stopped it. How the air is, tests tell, and whether a plan is approved, the gate.
      select permit, place, 1 as rank, since, null::text[] as types, said as typed
      from recent cross join lateral (
        select max(at) as since, coalesce(reason, trigger) as said from private.stops_by_people(permit) stop where not exists (
          -- With the permit for cold work above it, which tells why.
          select from safety_permit_transitions above
          where above.permit_id in (select private.origins_of((permit).parent_permit_id)) and above.at = stop.at
            and above.to_status = 'SUSPENDED'
        )
        group by said
      ) own
      where (permit).suspended_reason is not null
        and said !~ '^((MS|RA)_NOT_APPROVED · |GAS_TEST_FAILED( · (O₂|LEL|H₂S|CO) [\d.]+ (%|ppm))+$)'
      union all
      select permit, place, 1, (permit).handed_back_at, null, concat_ws(' · ', said, nullif((permit).closure_note, said))
      from recent cross join lateral (
        select max(reason) as said from safety_permit_transitions
        where permit_id = (permit).id and to_status = 'HANDED_BACK'
      ) note
      where 'UNSAFE_CONDITION' in ((permit).handback ->> 'proposedReason', (permit).closure_reason)
      union all
      select
        permit, place, case
          when ((permit).handback ->> 'workStatus', (permit).handback ->> 'proposedReason') = ('COMPLETED', 'WORK_COMPLETED') then 8
          else 5
        end, (permit).handed_back_at, array[(permit).permit_type, 'GENERAL'], (permit).handback ->> 'outstandingActions'
      from recent where (permit).handback ->> 'outstandingActions' is not null
    ) left_behind
    where since > v_since and not exists (
      select from done
      where done.permit_type = (permit).permit_type and effective_start > since
        and (done.project_id <> (permit).project_id) is not true and private.is_same_place(done.place, left_behind.place)
    )
    union all
    -- Unfinished work under locks, until they are released. It matters to those locks, wherever somebody works.
    select
      3, handed_back_at, permit.area, null, project_id, null, array_agg(plan.id), null, '{}', null, concat_ws(
        ' · ', coalesce(handback ->> 'outstandingActions', handback ->> 'equipmentState'), handback ->> 'isolationHandling'
      ), null, false, 'PERMIT', permit.id
    from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
    join safety_permits permit on permit.id = permit_id
    where plan.organization_id = p_organization and plan.status <> 'RELEASED'
      and (handback ->> 'workStatus' = 'STOPPED' or handback ->> 'outstandingActions' is not null)
    group by permit.id
    union all
    -- Bad air, until it was measured anew for such work: outside a tank it says nothing of the air inside. Nor does a test of
    -- oxygen say anything of H₂S.
    select
      1, tested_at, area, place, project_id, zone_id, null, null, null, 'GAS_TEST_FAILED', concat_ws(
        ' · ', 'O₂ ' || oxygen_percent || ' %', 'LEL ' || lel_percent || ' %', 'H₂S ' || h2s_ppm || ' ppm', 'CO ' || co_ppm || ' ppm'
      ), null, false, 'PERMIT', permit_id
    from test where result = 'FAIL' and not exists (
      select from test newer
      where newer.tested_at > test.tested_at and newer.permit_type = test.permit_type and (
        newer.permit_id = test.permit_id
        or (newer.project_id <> test.project_id) is not true and private.is_same_place(newer.place, test.place)
          and (test.has_h2s and newer.h2s_ppm is null or test.has_co and newer.co_ppm is null) is not true
      )
    )
    union all
    -- Why such work was refused there, for a week or until it is approved after all.
    select
      3, decided_at, area, null, project_id, zone_id, null, null, array[permit_type], 'REJECTED', note, null, false, 'PERMIT', permit.id
    from safety_permits permit join safety_permit_route refused on permit_id = permit.id
    where organization_id = p_organization and valid_to > now() - interval '7 days' and decision = 'REJECTED'
      and decided_at > now() - interval '7 days' and (approved_at >= decided_at) is not true
    union all
    -- What somebody has seen, until it is closed or its action is done. What is not grave matters to the work that it is about.
    select
      case when severity = 'CRITICAL' then 2 when is_grave then 3 else rank end, observation.created_at,
      observation.area, observation.place, observation.project_id, null, null, null, types, null, observation.description, null,
      false, 'OBSERVATION', observation.id
    from seen observation
    cross join lateral (
      select case when category = 'OTHER' and is_act then 7 else 4 end as rank, case
        -- It may be a hole in the floor.
        when is_grave or category = 'OTHER' or category = 'WORK_AT_HEIGHT' and not is_act then null
        when category = 'SCAFFOLDING' then '{WORK_AT_HEIGHT}'
        when category in ('FIRE', 'CHEMICALS') then array[category, 'HOT_WORK']
        when category = 'ELECTRICAL' then '{ELECTRICAL, ISOLATION}'
        when category in ('EXCAVATION', 'TRAFFIC') then array[category, 'GENERAL']
        -- Of the others some are called as the work is.
        else array[category]
      end as types
      union all
      -- General work may include any other.
      select 7, '{GENERAL}' where not is_grave and not is_act and category not in ('OTHER', 'WORK_AT_HEIGHT')
    ) concerned
    union all
    -- What has to be done about a danger that a worker has reported, until it is: the worker's own words may name somebody. Of work that
    -- was stopped for it the permit tells, which knows when that is over.
    select
      case risk when 'CRITICAL' then 2 when 'MEDIUM' then 7 else 3 end, action.created_at, location,
      private.place_of(private.words(coalesce(location, report.description))), action.project_id, null, null, null, null, null,
      title, null, false, 'CORRECTIVE_ACTION', action.id
    from safety_corrective_actions action join safety_worker_reports report on report.id = source_id
    where action.organization_id = p_organization and report_type not in ('SUGGESTION', 'FEEDBACK')
      and risk is distinct from 'LOW' and (stop_permit_id is null or stop_decision = 'CONTINUE') and (
        action.status in ('OPEN', 'IN_PROGRESS')
        -- Nobody does it, nor anything else, and no other record tells of the danger.
        or action.status = 'CANCELLED' and report.status <> 'CLOSED' and report.outcome is null and not exists (
          select from safety_corrective_actions other where other.source_id = report.id and other.status <> 'CANCELLED'
        )
      )
    union all
    -- Nobody closes a near miss soon. One that could have killed is known until what has to be done about it is.
    select
      3, occurred_at, location, null, project_id, null, null, null, null, classification, description, null,
      private.is_recordable(classification) or classification = 'FIRST_AID'
        or exists (select from safety_incident_injuries where incident_id = incident.id),
      'INCIDENT', id
    from safety_incidents incident
    where organization_id = p_organization and (classification <> 'OCCUPATIONAL_ILLNESS' or is_hipo) and (
      status <> 'CLOSED' and occurred_at > now() - interval '3 days'
      or is_hipo and exists (
        select from safety_corrective_actions action where source_id = incident.id and action.status in ('OPEN', 'IN_PROGRESS')
      )
    )
    union all
    -- What is bridged or taken out for a while, or was before anybody had approved it.
    select
      3, coalesce(start_date, created_at), nullif(area, ''), null, project_id, null, null, null, null, null, title, null, false, 'MOC', id
    from safety_moc change
    where organization_id = p_organization and private.is_made(change)
      and (change_type <> 'PERMANENT' or implemented_before_approval) and risk_after is distinct from 'LOW'
    union all
    -- It has to be repaired, and may be used until then. Where the inspector has not judged it, its checklist does.
    select
      6, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code), null, null, null, null, (asset).id, '{}', null,
      typed, typed_ar, false, 'EQUIPMENT', (asset).id
    from defect where (finding).defect_category = 'B'
      or (finding).defect_category is null and (finding).impact in ('CORRECTIVE_ACTION_REQUIRED', 'PERMIT_BLOCKING')
    union all
    -- Nobody may use such a scaffold, and it still stands there. One of its defects says so: five would hide all else.
    (select distinct on ((asset).id)
      3, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code),
      private.place_of(private.words((asset).department_area)), (asset).project_id, null::uuid, null::uuid[], null::uuid,
      '{WORK_AT_HEIGHT}'::text[], null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
    from defect join safety_asset_types type on type.id = (asset).asset_type_id
    where code in ('SCAFFOLD', 'MOBILE_TOWER') and (asset).lifecycle_status <> 'RETIRED' and (asset).deleted_at is null
      and private.forbids_use(finding, (select private.today(p_organization)))
    order by (asset).id, (finding).created_at desc, (finding).id)
  )
  select
    rank, since, area, coalesce(place, private.place_of(private.words(
      case when record_type = 'PERMIT' then area else coalesce(area, typed) end
    ))), project_id, zone_id, plans,
    case when plans <> '{}' then private.lock_points(plans) end, machine_id, types, kind, typed, typed_ar, is_private,
    record_type, record_id
  from known;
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
    -- Two tanks may have the same bad air, and two machines the same defect.
    select *, case when kind = 'GAS_TEST_FAILED' or record_type = 'EQUIPMENT' then area end as own_area
    from private.known_places(p_organization)
  ), met as (
    -- The same words are read once.
    select distinct on (reader.id, coalesce(typed, record_id::text), own_area) reader.id as reader_id, known.*
    from unnest(p_readers) reader join known on (
      (known.project_id <> reader.project_id) is not true and (
        (
          known.types is null or reader.permit_type = any (known.types)
          -- Energy is also isolated for other work.
          or 'ISOLATION' = any (known.types) and reader.plans <> '{}'
        ) and (
          known.zone_id = reader.zone_id
          -- "Inside" alone names no place.
          or (known.zone_id <> reader.zone_id) is not true and case
            -- Where no place was filled in, somebody's words may name the reader's.
            when known.area is null then (reader.place).numbers <@ (known.place).numbers and (reader.place).words <@ (known.place).words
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
      *, row_number() over (partition by reader_id order by rank, since desc) as nth, count(*) over (partition by reader_id) as total
    from met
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

create or replace function private.lift_plan_blockers (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.blocker
  language sql
  stable
  AS $function$
  select permit.id, 2, 'LIFT_PLAN_NOT_APPROVED', '{}'::jsonb
  from safety_permits permit join private.permit_policies(p_organization) using (permit_type)
  where permit.id = any (p_permits) and requires_lift_plan and (
    not exists (select from private.lift_plans_of(permit.id)) or not private.is_working(permit.status) and exists (
      select from private.origins_of(permit.id) origin join safety_lift_plans plan on plan.permit_id = origin
      join safety_lift_plans earlier on earlier.organization_id = p_organization and earlier.plan_number = plan.plan_number
        and earlier.revision < plan.revision
      where plan.status not in ('APPROVED', 'SUPERSEDED') and plan.deleted_at is null and earlier.approved_at is not null
    )
  )
$function$;

create or replace function private.lift_plans_of (
  p_permit uuid
)
  returns SETOF uuid
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return query
  select id
  from (
    select plan.id, plan.status, bool_or(plan.status = 'APPROVED') over () as is_any_approved
    from private.origins_of(p_permit) origin join safety_lift_plans plan on permit_id = origin
    where deleted_at is null and (plan.status = 'APPROVED' or plan.status <> 'SUPERSEDED' and approved_at is not null)
  ) plan
  where status = 'APPROVED' or not is_any_approved and (
    select private.is_working(permit.status) from safety_permits permit where permit.id = p_permit
  );
end
$function$;

create or replace function private.measures_between (
  p_permit    uuid,
  p_other     uuid,
  p_conflicts boolean
)
  returns table (
    accepted_by uuid,
    accepted_at timestamp with time zone,
    measures    text
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return query
  select acceptance.accepted_by, acceptance.accepted_at, note from safety_simops_acceptances acceptance
  where permit_id = p_permit and other_id = p_other or permit_id = p_other and other_id = p_permit
  union
  select decided_by, decided_at, compensating_controls from safety_risk_acceptances
  where p_conflicts and 'SIMOPS_BLOCK' = any (blocker_codes) and status = 'APPROVED'
    and now() between effective_from and expires_at and permit_id in (p_permit, p_other);
end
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
  v_has_begun boolean;
begin
  select status, effective_start is not null into v_before, v_has_begun from safety_permits where id = p_permit for no key update;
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
  -- Unless another crew is at work under an isolation, whoever leaves may have opened it, also without a word: the next one proves
  -- it dead anew. Whoever reports it lost at this moment holds it, and waits for this permit.
  if v_has_begun and p_status in ('HANDED_BACK', 'EXTENDED', 'EXPIRED') then
    update safety_isolation_plans set status = 'APPLIED' where id in (
      select id from safety_isolation_plans plan
      where status = 'VERIFIED' and id in (select plan_id from safety_permit_isolations where permit_id = p_permit)
        and not exists (
          select from safety_permit_isolations join safety_permits other on other.id = permit_id
          where plan_id = plan.id and private.is_working(other.status)
            -- The permit for cold work to which this work belongs, by whichever shift, is no other crew, nor is one that stops because
            -- the time of this permit is over.
            and (other.id in (
              select private.renewals_of(parent_permit_id) from safety_permits where id = p_permit
            ) or p_status = 'EXPIRED' and other.parent_permit_id = p_permit) is not true
        )
      for no key update skip locked
    );
  end if;
end
$function$;

create or replace function private.neighbours_as_signed (
  p_permit public.safety_permits
)
  returns jsonb
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    select coalesce(jsonb_agg(jsonb_build_object(
      'permitNumber', (other).permit_number, 'permitType', (other).permit_type, 'status', (other).status, 'area', (other).area,
      'measures', array(
        select distinct concat_ws(': ', name, measures)
        from private.measures_between(p_permit.id, (other).id, conflicts) join private.people on id = accepted_by order by 1
      )
    ) order by conflicts desc, (other).permit_number), '[]')
    from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) where verdict is not null
  );
end
$function$;

create or replace function private.neighbours_on_cards (
  p_organization uuid,
  p_permits      uuid[]
)
  returns table (
    permit_id uuid,
    list      jsonb,
    simops    jsonb
  )
  language sql
  stable
  AS $function$
  with met as materialized (
    select * from private.permit_overlaps(p_organization, p_permits)
  )
  select near.permit_id, list, case
    when blocked > 0 then jsonb_build_object('result', 'BLOCK', 'count', blocked)
    when open > 0 then jsonb_build_object('result', 'WARNING', 'count', open)
    when accepted > 0 then (
      select jsonb_build_object(
        'result', 'WARNING', 'count', accepted, 'acceptedAt', max(accepted_at),
        'acceptedByName', string_agg(distinct name, '، '), 'acceptanceNote', string_agg(distinct measures, ' · ')
      )
      from met cross join lateral private.measures_between(met.permit_id, (other).id, conflicts)
      join private.people on people.id = accepted_by
      where met.permit_id = near.permit_id and verdict = 'ACCEPTED'
    )
  end
  from (
    select
      permit_id, jsonb_agg(jsonb_build_object(
        'id', (other).id, 'permitNumber', (other).permit_number, 'permitType', (other).permit_type,
        'status', (other).status, 'area', (other).area, 'validFrom', (other).valid_from, 'validTo', (other).valid_to,
        'verdict', verdict, 'conflicts', is_open
      ) order by is_open desc, (other).valid_from) as list,
      count(*) filter (where verdict = 'BLOCK') as blocked, count(*) filter (where verdict = 'WARNING') as open,
      count(*) filter (where verdict = 'ACCEPTED') as accepted
    from met cross join lateral (select conflicts and verdict is distinct from 'ACCEPTED' as is_open) conflict
    group by permit_id
  ) near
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
    cross join lateral (
      select case when private.is_open(status) then valid_to else private.fire_watch_until(other) end as watched_until
    ) watch
    where v_watch is not null and organization_id = p_permit.organization_id and id <> p_permit.id
      -- The fire watch stays after the work.
      and (private.is_open(status) or handed_back_at > now() - interval '1 day')
      and status <> 'DRAFT' and valid_from < p_permit.valid_to and watched_until > p_permit.valid_from
      and private.watch_of(other) = v_watch
      -- Nobody watches two floors of a building.
      and ((project_id <> p_permit.project_id) is not true and private.is_same_place(place, v_place)) is not true
      -- The shifts before and after.
      and renewed_from_id is distinct from p_permit.id and id is distinct from p_permit.renewed_from_id
    order by permit_number
  );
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
          and (other.parent_permit_id = live.renewed_from_id or other.renewed_from_id = live.parent_permit_id) is not true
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
          ) and (created_at < greatest(
            (permit).area_since, (other).area_since, (permit).work_since, (other).work_since
          )) is not true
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

create or replace function private.place_of (
  p_words text
)
  returns private.place
  language sql
  immutable
  AS $function$
  select row(
    string_to_array(btrim(regexp_replace(regexp_replace(regexp_replace(regexp_replace(
      p_words, ' (inside|in|at|on|of|the|by|near|next|to|beside|behind|above|under|no'
        '|داخل|الداخل|في|من|علي|عند|قرب|جنب|بجوار|بجانب|خلف|امام|فوق|تحت|رقم)(?= )', '', 'g'
    ), '(?<= )([وب]?ال)+(?=\S{3})', '', 'g'), ' (\S{2,}[^\d s])s? (\d\S*) (and|و) (\d\S*)(?= )', ' \1 \2 \1 \4', 'g'), '(\S+) (\d\S*)', '\1 \1\2', 'g')), ' '),
    string_to_array(btrim(regexp_replace(p_words, '\D+', ' ', 'g')), ' '),
    case when p_words !~ '\d{3}' then p_words ~ '[ء-ي]' end
  )::private.place
$function$;

create or replace function private.site_now_of_known_places (
  me        private.member,
  p_project uuid
)
  returns jsonb
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    select jsonb_build_object('knownPlaces', coalesce(jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
      'id', known.record_id, 'area', known.area, 'since', since, 'kind', kind, 'typed', typed
    )) order by rank, since desc), '[]'))
    from private.known_places(me.organization_id) known join safety_permits permit on permit.id = record_id
    where (p_project is null or coalesce(known.project_id, p_project) = p_project) and permit.status <> 'SUSPENDED'
      and kind is distinct from 'REJECTED'
      -- What is left to do under locks stands with them.
      and (rank in (5, 8) and exists (
        select from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id = permit.id and plan.status <> 'RELEASED'
      )) is not true
  );
end
$function$;

create or replace function private.stop_blocked (
  p_organization uuid,
  p_permits      uuid[]
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_stop record;
begin
  for v_stop in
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
      -- What is over ends before it is stopped.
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
    select id, min(stops) as stops, string_agg(reason, ' · ' order by reason) as reason
    from wrong group by id, parent_permit_id order by parent_permit_id nulls first, id
  loop
    if private.suspend_permit(v_stop.id, v_stop.stops, v_stop.reason, (private.find_member()).id) then
      insert into private.blocked_stops (permit_id, at) values (v_stop.id, now()) on conflict do nothing;
    end if;
  end loop;
end
$function$;

create or replace function private.stops_of_work (
  p_permit uuid
)
  returns table (
    stopped_at timestamp with time zone,
    reason     text
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.tell_of_lock_points (
  p_stopped uuid[],
  p_reason  text,
  p_actor   uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  -- «الـV-17» is V-17 with the Arabic article.
  v_words text := private.words(regexp_replace(p_reason, '\u0640+(?=[a-z])', ' ', 'gi'));
begin
  perform private.tell_crews(array(
    select other.id
    from safety_permits stopped join safety_permits other on other.organization_id = stopped.organization_id
      and (other.project_id <> stopped.project_id) is not true and private.holds_area(other)
    where stopped.id = any (p_stopped) and other.id <> all (p_stopped)
      and (other.parent_permit_id = any (p_stopped)) is not true and exists (
        select from safety_permit_isolations cross join unnest(private.lock_points(array[plan_id])) point
        where permit_id in (other.id, other.parent_permit_id) and strpos(v_words, point) > 0
      )
  ), jsonb_build_object('reason', p_reason), array[p_actor], 'CRITICAL');
end
$function$;

create or replace function private.timed_work_of_corrective_actions (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.remind_of_date(
    private.who_acts(p_organization, assigned_user_id) || assigned_user_id, 'CORRECTIVE_ACTION_DUE',
    'CORRECTIVE_ACTION_OVERDUE', 'CORRECTIVE_ACTION', id, due_date, '{D3, DUE_TODAY}'
  )
  from safety_corrective_actions
  where organization_id = p_organization and status in ('OPEN', 'IN_PROGRESS') and due_date <= (select private.today(p_organization)) + 3
$function$;

create or replace function private.warning_codes()
  returns text[]
  language sql
  immutable
  AS $function$
  select '{
    EMERGENCY, FLAME_IN_GAS, FLAME_WITHOUT_GAS_TEST, GAS_TO_MEASURE, EXCLUSION_ZONE, FLAMMABLE_STORES, FIRE_WATCH_LASTS,
    KNOWN_PLACES, LIFT_BEYOND_CRANE, LIFT_BEYOND_PLAN, LIFT_FURTHER_THAN_PLAN, LIFT_LIGHTER_THAN_PLAN, NOT_NAMED,
    OWN_FIRE_WATCH, WATCHES_ELSEWHERE, BARRED_ASSET_TYPED, TO_VERIFY_ON_SITE, CHANGE_NOT_REQUESTED, PROJECT_ON_HOLD,
    ASSET_NEVER_INSPECTED, ASSET_TO_INSPECT, CHEMICAL_DISCONTINUED, HARNESS_WORN, NOISE_ABOVE_LIMIT, RESPIRATOR_WORN,
    SILICA_ABOVE_LIMIT, ASSESSMENT_OF_OTHER_WORK, STATEMENT_REPLACED, CHANGED_SINCE_APPROVAL, SIGNED_OTHERWISE,
    LIMIT_CHANGED,
    MINOR,
    COLD_PERMIT_ENDS, COLD_PERMIT_ELSEWHERE, CERTIFICATE_ENDS, NO_PROJECT_CHOSEN, NO_WORKER_CHOSEN
  }'::text[]
$function$;

create or replace function public.answer_norva_site_safety_permit_checks (
  p_permit_id uuid,
  p_answers   jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function public.create_norva_site_safety_permit (
  p_fields jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function public.decide_norva_site_safety_risk_acceptance (
  p_id       uuid,
  p_decision text,
  p_note     text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.permit_writer();
  v_acceptance safety_risk_acceptances;
begin
  select * into v_acceptance from safety_risk_acceptances where id = p_id and organization_id = me.organization_id for update;
  if v_acceptance.id is null or v_acceptance.expires_at < now() or (case p_decision
    when 'WITHDRAW' then v_acceptance.status in ('PROPOSED', 'APPROVED')
    when 'APPROVE' then v_acceptance.status = 'PROPOSED'
    when 'REJECT' then v_acceptance.status = 'PROPOSED'
  end) is not true then
    raise exception 'REQUEST NOT FOUND OR ALREADY DECIDED';
  elsif me.role not in ('owner', 'admin') and (p_decision <> 'WITHDRAW' or me.id <> v_acceptance.requested_by) then
    raise exception 'ONLY THE OWNER OR AN ADMIN MAY DECIDE A RISK ACCEPTANCE';
  elsif p_decision <> 'WITHDRAW' and me.id = v_acceptance.requested_by then
    raise exception 'SOMEONE OTHER THAN THE REQUESTER MUST DECIDE';
  end if;
  update safety_risk_acceptances set
    status = case p_decision when 'APPROVE' then 'APPROVED' when 'REJECT' then 'REJECTED' else 'WITHDRAWN' end,
    decided_by = me.id, decided_at = now(), decision_note = private.typed(p_note)
  where id = p_id;
  if v_acceptance.status = 'APPROVED' then
    perform private.stop_blocked(me.organization_id, array[v_acceptance.permit_id]);
  elsif p_decision = 'APPROVE' and 'SIMOPS_BLOCK' = any (v_acceptance.blocker_codes) then
    -- Whoever works there has to know by which measures.
    perform private.tell_crews(
      array(
        select (other).id from private.permit_overlaps(me.organization_id, array[permit.id])
        where conflicts and verdict in ('BLOCK', 'ACCEPTED')
      ), jsonb_build_object('reason', concat_ws(' · ', permit_number, v_acceptance.compensating_controls)),
      array(select private.people_of_permit(permit.id)) || me.id
    )
    from safety_permits permit where id = v_acceptance.permit_id;
  end if;
  return json_build_object('success', true);
end
$function$;

create or replace function public.get_norva_site_safety_rollcall (
  p_emergency_id uuid
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.any_member();
  v_emergency safety_emergency_reports := private.emergency(me, p_emergency_id);
begin
  return (
    select json_build_object(
      -- Whoever came later is not on the list.
      'readAt', (select attendance_until from safety_time_links where organization_id = me.organization_id),
      'works', private.works_at(v_emergency),
      'plans', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'title', title, 'project', (select name from safety_projects where id = project_id),
          'assemblyPoints', assembly_points, 'contacts', contacts
        ) order by lower(title), id), '[]')
        from safety_emergency_plans
        where organization_id = me.organization_id and status = 'ACTIVE'
      ),
      'counts', json_build_object(
        'safe', count(*) filter (where status = 'SAFE'),
        'missing', count(*) filter (where status = 'MISSING'),
        'notOnSite', count(*) filter (where status = 'NOT_ON_SITE')
      ),
      'people', coalesce(json_agg(json_build_object(
        'personKey', person_key, 'name', name, 'site', site, 'leftAt', left_at, 'status', status
      ) order by site, name, person_key), '[]')
    )
    from private.roll_call(v_emergency)
  );
end
$function$;

create or replace function public.link_norva_site_safety_permit_chemical (
  p_permit_id   uuid,
  p_chemical_id uuid,
  p_link        boolean
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_permit safety_permits := private.permit_to_change(p_permit_id);
begin
  if not private.is_live(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif p_link and not exists (
    select from safety_chemicals
    where id = p_chemical_id and organization_id = v_permit.organization_id and status = 'IN_USE'
  ) then
    raise exception 'CHEMICAL NOT FOUND';
  end if;
  if p_link then
    insert into safety_permit_chemicals values (p_permit_id, p_chemical_id) on conflict do nothing;
    if found then
      perform private.have_read_again(p_permit_id);
    end if;
  else
    delete from safety_permit_chemicals where permit_id = p_permit_id and chemical_id = p_chemical_id;
  end if;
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
  v_is_linked boolean := exists (select from safety_permit_isolations where permit_id = p_permit_id and plan_id = p_plan_id);
begin
  if v_permit.status not in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'SUSPENDED') then
    raise exception 'THE ISOLATION OF THIS PERMIT CAN ONLY BE CHANGED BEFORE READY OR WHILE SUSPENDED';
  elsif v_plan.status = 'RELEASED' and p_link then
    raise exception 'ISOLATION CERTIFICATE NOT FOUND';
  elsif not p_link and v_permit.issued_at is not null then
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
  perform private.have_read_again(p_permit_id) where v_is_linked <> p_link;
  return json_build_object('success', true);
end
$function$;

create or replace function public.list_norva_site_safety_lift_plans()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
begin
  return json_build_object('plans', (
    select coalesce(json_agg(json_build_object(
      'id', plan.id, 'planNumber', plan_number, 'revision', revision, 'title', title, 'status', plan.status,
      'permitId', permit_id, 'permitNumber', (select permit_number from safety_permits where id = plan.permit_id),
      'machines', array(
        select distinct name
        from private.renewals_of(plan.permit_id) renewal join safety_permits permit on permit.id = renewal
        join safety_permit_assets asset on asset.permit_id = renewal join safety_equipment on safety_equipment.id = equipment_id
        where private.is_open(permit.status) order by name
      ),
      'workingPermits', (
        select coalesce(json_agg(permit_number order by permit_number), '[]')
        from private.renewals_of(plan.permit_id) renewal join safety_permits permit on permit.id = renewal
        where private.is_working(permit.status) and plan.id in (select private.lift_plans_of(permit.id))
      ),
      'lacksPermit', private.lacks_permit(plan),
      'liftCategory', lift_category, 'details', details, 'personnel', personnel,
      'prestartChecks', (
        select coalesce(json_agg(json_build_object('item', one ->> 'item', 'done', one -> 'done' = 'true')), '[]')
        from jsonb_array_elements(prestart_checks) one
      ),
      'calculations', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'calculatorKey', calculator_key, 'label', label, 'status', result ->> 'status',
          'result', result -> 'result', 'computedAt', created_at,
          'slingInputs', case when calculator_key = 'sling-tension' then inputs end,
          'radiusM', case when calculator_key = 'crane-capacity' then inputs -> 'radiusM' -> 'value' end,
          'loadKg', inputs -> 'loadMassKg' -> 'value', 'heaviestLoadKg', private.heaviest_load(run)
        ) order by created_at, id), '[]')
        from safety_engineering_calculations run where lift_plan_id = plan.id
      ),
      'minSlingAngleDeg', (
        select (private.limit_in_force(me.organization_id, 'minSlingAngleDeg', project_id)).value
        from (select) one left join safety_permits on id = plan.permit_id
      ),
      'gaps', case when plan.status in ('DRAFT', 'REJECTED') then private.lift_plan_gaps(plan) else '[]' end,
      'createdBy', plan.created_by, 'createdByName', (
        -- All who wrote it: somebody may have filled a colleague's empty plan.
        select string_agg(name, ', ' order by id <> plan.created_by, name)
        from jsonb_object_keys(plan.edits || jsonb_build_object(plan.created_by, null)) writer
        join private.people on id = nullif(writer, 'SYSTEM')::uuid
      ), 'reviewedByName', reviewer.name,
      'reviewedAt', reviewed_at, 'reviewNote', review_note, 'approvedByName', approver.name, 'approvedAt', approved_at,
      'rejectionNote', rejection_note, 'revisionReason', revision_reason, 'seen', edits
    ) order by plan.status = 'SUPERSEDED', plan.created_at desc, plan.id), '[]')
    from safety_lift_plans plan
    left join private.people reviewer on reviewer.id = reviewed_by
    left join private.people approver on approver.id = approved_by
    where plan.organization_id = me.organization_id and deleted_at is null
  ));
end
$function$;

create or replace function public.record_norva_site_safety_medical_exam (
  p_worker_id uuid,
  p_fields    jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.supervisor();
  v_date date := private.typed(p_fields ->> 'examDate')::date;
  v_id uuid;
  v_is_unfit boolean;
begin
  v_id := private.sent_before('safety_medical_exams', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('examId', v_id);
  end if;
  perform private.check_worker(me, p_worker_id);
  if v_date is null then
    raise exception 'THE EXAMINATION DATE IS REQUIRED';
  elsif v_date > private.today(me.organization_id) then
    raise exception 'THE EXAMINATION DATE CANNOT BE IN THE FUTURE';
  end if;
  v_id := private.save_row(
    me, 'safety_medical_exams', null, p_fields || jsonb_build_object('workerId', p_worker_id),
    '{worker_id, exam_type, exam_date, result, restrictions, next_due_at, physician, facility, notes}'
  );
  v_is_unfit := exists (select from private.last_medical_exams where worker_id = p_worker_id and result = 'UNFIT');
  if v_is_unfit then
    perform private.recheck_permits_of_worker(p_worker_id);
  end if;
  if p_fields ->> 'result' = 'UNFIT' and (v_is_unfit or v_date >= private.today(me.organization_id) - interval '1 month') then
    perform private.notify(
      person, 'MEDICAL_UNFIT', name, jsonb_build_object('subject', name), 'safety_workers', p_worker_id, 'HIGH'
    )
    from private.titles_of('WORKER', array[p_worker_id]),
      unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) person
    where person <> me.id;
  end if;
  return json_build_object('examId', v_id);
end
$function$;

create or replace function public.record_norva_site_safety_shift_inspection (
  p_fields         jsonb,
  p_signature_path text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.supervisor();
  v_items jsonb := coalesce(nullif(p_fields -> 'items', 'null'), '[]');
  v_signature text := p_signature_path;
  v_id uuid;
begin
  v_id := private.sent_before('safety_shift_inspections', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('inspectionId', v_id);
  end if;
  if p_fields -> 'useMySignature' = 'true' then
    v_signature := (private.registered_signature(me.id)).file_path;
  end if;
  perform private.check_place(
    me, p_project => private.typed(p_fields ->> 'projectId')::uuid, p_site => private.typed(p_fields ->> 'siteId')::uuid
  );
  if private.typed(p_fields ->> 'shift') is null then
    raise exception 'CHOOSE THE SHIFT';
  elsif private.typed(p_fields ->> 'shiftDate') is null then
    raise exception 'THE DATE IS REQUIRED';
  elsif exists (
    select from unnest('{
      HOUSEKEEPING, ACCESS_EGRESS, PPE_COMPLIANCE, BARRIERS_SIGNAGE, WORK_AT_HEIGHT, SCAFFOLD_TAGS, EXCAVATIONS,
      LIFTING_OPERATIONS, ELECTRICAL, FIRE_EXTINGUISHERS, FIRST_AID, VEHICLES_TRAFFIC, CHEMICAL_STORAGE, WELFARE
    }'::text[]) asked
    where not exists (
      select from jsonb_array_elements(v_items) item
      where item ->> 'key' = asked and item ->> 'status' in ('OK', 'NOT_OK', 'NA')
    )
  ) then
    raise exception 'ANSWER EVERY CHECKLIST ITEM';
  elsif v_signature is null then
    raise exception 'THE INSPECTOR''S SIGNATURE IS REQUIRED';
  end if;
  v_id := private.save_row(
    me, 'safety_shift_inspections', null, p_fields || jsonb_build_object(
      'signaturePath', v_signature, 'issues', (
        select count(*) from jsonb_array_elements(v_items) item where item ->> 'status' = 'NOT_OK'
      )
    ),
    '{shift_date, shift, inspector_name, project_id, site_id, location, notes, items, issues, signature_path}'
  );
  perform private.place_signature('SHIFT_INSPECTION', v_id, v_signature);
  -- The checklist says what should be; the sign says that it is not. No work there is dangerous for want of a first-aid box.
  perform report_norva_site_safety_observation(jsonb_build_object(
    'observationType', 'UNSAFE_CONDITION', 'category', item -> 'category', 'location', p_fields -> 'location',
    'severity', case when item ->> 'key' in ('FIRST_AID', 'WELFARE') then 'LOW' else 'MEDIUM' end,
    'description', '✗ ' || concat_ws(': ', item ->> 'label', private.typed(item ->> 'note')),
    'projectId', p_fields -> 'projectId', 'siteId', p_fields -> 'siteId'
  ))
  from jsonb_array_elements(v_items) item where item ->> 'status' = 'NOT_OK';
  return json_build_object('inspectionId', v_id);
end
$function$;

create or replace function public.save_norva_site_safety_isolation_plan (
  p_id     uuid,
  p_fields jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.permit_writer();
  v_before safety_isolation_plans;
  v_id uuid;
begin
  if p_id is null or p_fields ? 'points' then
    perform private.check_points(p_fields -> 'points');
  end if;
  if p_id is not null then
    v_before := private.isolation_plan(me, p_id);
    if v_before.status not in ('PLANNED', 'LOST') then
      raise exception 'ONLY A PLANNED OR LOST ISOLATION CAN BE CHANGED; REPORT THE CHANGE FIRST';
    end if;
  end if;
  update safety_isolation_plans set edits = private.with_edit(edits) where id = p_id;
  v_id := private.save_row(
    me, 'safety_isolation_plans', p_id, p_fields || jsonb_build_object('createdBy', me.id),
    '{title, area, points}'::text[] || case when p_id is null then '{created_by}'::text[] end
  );
  -- Their crews have read which points are locked, and need not read the number of each lock.
  perform private.revise_suspended(permit), case
    when array(select point - 'lockRef' from jsonb_array_elements(plan.points) point)
      <> array(select point - 'lockRef' from jsonb_array_elements(v_before.points) point) then private.have_read_again(permit.id)
  end
  from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
  join safety_permits permit on permit.id = permit_id
  where plan.id = v_id and plan.points <> v_before.points and private.is_open(permit.status);
  return json_build_object('isolationPlanId', v_id);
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
  perform private.refuse_unseen(v_plan.edits, p_seen);
  perform private.check_lift_plan_step(me, v_plan, p_action, p_note);
  case p_action
    when 'SUBMIT' then
      update safety_lift_plans set status = 'SUBMITTED' where id = p_id;
    when 'REVIEW' then
      update safety_lift_plans set status = 'REVIEWED', reviewed_by = me.id, reviewed_at = now(), review_note = v_note
      where id = p_id;
    when 'APPROVE' then
      update safety_lift_plans set status = 'APPROVED', approved_by = me.id, approved_at = now(), rejection_note = null
      where id = p_id;
      perform private.have_lift_plan_read(p_id, me.id);
    when 'REJECT' then
      update safety_lift_plans set status = 'REJECTED', rejection_note = v_note, reviewed_by = null, reviewed_at = null,
        review_note = null
      where id = p_id;
    when 'REVISE' then
      -- The old one may not be lifted by any more. The new one takes its words along with who wrote them, and calculates and checks
      -- anew.
      perform private.suspend_permits(array(
        select renewal from private.renewals_of(v_plan.permit_id) renewal where p_id in (select private.lift_plans_of(renewal))
      ), 'CHANGED_CONDITIONS', v_plan.plan_number || ' · ' || v_note, me.id);
      update safety_lift_plans set status = 'SUPERSEDED' where id = p_id;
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

create or replace function public.update_norva_site_safety_permit_scope (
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
    -- Nobody has approved the plan of its lifts for another crane or truck. The first machines of a draft are no other ones. Slings and
    -- shackles tear every day: another one goes, unless it is known to lift less than those of its type. When the plan was approved
    -- stays: today's work may lift by it.
    update safety_lift_plans set status = 'REVIEWED', approved_by = null
    where (v_permit.status <> 'DRAFT' or v_assets <> '{}') and id in (select private.lift_plans_of(p_permit_id)) and exists (
      select from safety_permit_assets join safety_equipment added on added.id = equipment_id
      join safety_asset_types type on type.id = asset_type_id join safety_asset_families family on family.id = family_id
      where permit_id = p_permit_id and equipment_id <> all (v_assets)
        and family.code in ('LIFTING_EQUIPMENT', 'MOBILE_PLANT') and (
          type.code not in ('CHAIN_SLING', 'WIRE_ROPE_SLING', 'TEXTILE_SLING', 'SHACKLE') or private.lifts_kg(added) < (
            select min(private.lifts_kg(before)) from safety_equipment before
            where id = any (v_assets) and asset_type_id = added.asset_type_id
          )
        )
    );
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
$function$;

create view "private"."last_medical_exams" with (security_invoker=true) AS  SELECT DISTINCT ON (worker_id) worker_id,
    exam_type AS type,
    result,
    exam_date AS date
   FROM public.safety_medical_exams exam
  WHERE ((exam_type <> 'SPECIAL'::text) OR (result = 'UNFIT'::text) OR ('UNFIT'::text IS DISTINCT FROM ( SELECT other.result
           FROM public.safety_medical_exams other
          WHERE ((other.worker_id = exam.worker_id) AND ((other.exam_type <> 'SPECIAL'::text) OR (other.result = 'UNFIT'::text)))
          ORDER BY other.exam_date DESC, other.created_at DESC
         LIMIT 1)))
  ORDER BY worker_id, exam_date DESC, created_at DESC;

create index blocked_stops_at_idx on private.blocked_stops using btree (at);

create index safety_control_verifications_organization_id_verified_at_idx
  on public.safety_control_verifications using btree (organization_id, verified_at);

create index safety_permits_organization_id_handed_back_at_idx on public.safety_permits
  using btree (organization_id, handed_back_at);

create trigger refuse_impossible_change
  before update on public.safety_permits
  for each row
  when (((((new.area_since < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.area_since >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.area_since IS DISTINCT FROM old.area_since)) OR
    (((new.work_since < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.work_since >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.work_since IS DISTINCT FROM old.work_since)) OR
    (((new.valid_from < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.valid_from >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.valid_from IS DISTINCT FROM old.valid_from)) OR
    (((new.valid_to < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.valid_to >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.valid_to IS DISTINCT FROM old.valid_to)) OR
    (((new.created_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.created_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.created_at IS DISTINCT FROM old.created_at)) OR
    (((new.approved_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.approved_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.approved_at IS DISTINCT FROM old.approved_at)) OR
    (((new.effective_start < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.effective_start >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.effective_start IS DISTINCT FROM old.effective_start)) OR
    (((new.max_active_until < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.max_active_until >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.max_active_until IS DISTINCT FROM old.max_active_until)) OR
    (((new.issued_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.issued_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.issued_at IS DISTINCT FROM old.issued_at)) OR
    (((new.accepted_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.accepted_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.accepted_at IS DISTINCT FROM old.accepted_at)) OR
    (((new.grace_ends_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.grace_ends_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.grace_ends_at IS DISTINCT FROM old.grace_ends_at)) OR
    (((new.handed_back_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.handed_back_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.handed_back_at IS DISTINCT FROM old.handed_back_at)) OR
    (((new.closed_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.closed_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.closed_at IS DISTINCT FROM old.closed_at))))
  execute function private.refuse_impossible_date();

create trigger refuse_impossible_date
  before insert on public.safety_permits
  for each row
  when (((new.area_since < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.area_since >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.work_since < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.work_since >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.valid_from < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.valid_from >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.valid_to < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.valid_to >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.created_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.created_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.approved_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.approved_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.effective_start < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.effective_start >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.max_active_until < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.max_active_until >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.issued_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.issued_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.accepted_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.accepted_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.grace_ends_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.grace_ends_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.handed_back_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.handed_back_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.closed_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.closed_at >= '10000-01-01 00:00:00+00'::timestamp with time zone)))
  execute function private.refuse_impossible_date();

revoke all on function "private"."company_words"(text) from public;

revoke all on function "private"."control_states_of_permits"(uuid, uuid[]) from public;

revoke all on function "private"."have_read_again"(uuid) from public;

revoke all
  on function
    "private"."is_reissued"(public.safety_worker_credentials, public.safety_worker_credentials)
  from public;

revoke all on function "private"."measures_between"(uuid, uuid, boolean) from public;

revoke all on function "private"."stop_blocked"(uuid, uuid[]) from public;

revoke all on function "private"."stops_of_work"(uuid) from public;

create index contractors_organization_id_company_words_idx on public.contractors
  using btree (organization_id, private.company_words(name));

insert into privacy_column_register (table_name, column_name, class, is_seeded) values ('safety_permits', 'work_since', 'NONE', 'true');

-- A crew that left without a word may have opened what it worked under: these locks are proved dead again before the next one begins.
update safety_isolation_plans plan set status = 'APPLIED'
where status = 'VERIFIED' and exists (
  select from safety_permit_isolations join safety_permits permit on permit.id = permit_id
  join safety_permit_transitions step on step.permit_id = permit.id
  where plan_id = plan.id and effective_start is not null and to_status = 'EXPIRED' and step.at > verified_at
) and not exists (
  select from safety_permit_isolations join safety_permits permit on permit.id = permit_id
  where plan_id = plan.id and private.is_working(permit.status)
);

-- A certificate of fitness or a licence that was issued anew counted beside its successor, for as long as it lasted itself.
update safety_worker_credentials earlier set status = 'WITHDRAWN'
where status = 'ACTIVE' and kind in ('MEDICAL_FITNESS', 'LICENSE') and (expires_at < now()::date) is not true and exists (
  select from safety_worker_credentials later
  where later.worker_id = earlier.worker_id and later.kind = earlier.kind and later.status = 'ACTIVE'
    and later.created_at > earlier.created_at and private.is_reissued(earlier, later)
);
