set check_function_bodies = off;

alter type "private"."known_place" drop attribute "points" cascade;

alter table "public"."safety_lift_plans"
  add column "approval_note" text;

alter table "public"."safety_lift_plans"
  add column "approved_machines" uuid[];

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
    select
      permit_id, stage as source, revision::bigint as round, assignee_id as said_by, decided_at as said_at, note as typed,
      null as beside
    from safety_permit_route where permit_id = any (v_permits) and decision in ('SIGNED', 'APPROVED')
    union all
    select permit.id, kind, event.id, actor_user_id, event.created_at, note, null
    from safety_permits permit cross join lateral (values
      ('METHOD_STATEMENT', method_statement_id), ('RISK_ASSESSMENT', risk_assessment_id)
    ) plan (kind, plan_id)
    join safety_record_events event on record_type = kind and record_id = plan_id and action = 'APPROVE'
    where permit.id = any (v_permits)
    union all
    select permit.id, 'LIFT_PLAN', 0, plan.approved_by, plan.approved_at, approval_note, null
    from safety_permits permit cross join lateral private.lift_plans_of(permit.id) plan_id
    join safety_lift_plans plan on plan.id = plan_id
    where permit.id = any (v_permits) and permit_type = 'LIFTING'
    union all
    -- Both crews go by it, until one of them has left.
    select own, 'OVERLAP', 0, accepted.accepted_by, accepted.accepted_at, note, permit_number
    from safety_simops_acceptances accepted
    cross join lateral (values (accepted.permit_id, other_id), (other_id, accepted.permit_id)) pair (own, near)
    join safety_permits other on other.id = near
    where (accepted.permit_id = any (v_permits) or other_id = any (v_permits)) and own = any (v_permits)
      and (private.is_open(other.status) or private.holds_area(other))
    union all
    select own, 'RISK', 0, decided_by, decided_at, concat_ws(
      ' · ', compensating_controls, case when not private.only_agrees(decision_note) then decision_note end
    ), beside
    from accepted_risk accepted cross join lateral (
      select accepted.permit_id as own, null as beside
      union all
      -- Work that may not meet this one, and does so by these measures.
      select (other).id, permit_number from met join safety_permits on id = met.permit_id
      where met.permit_id = accepted.permit_id and 'SIMOPS_BLOCK' = any (blocker_codes) and (other).issued_at <= accepted.created_at
    ) concerned
    where own = any (v_permits)
  ), latest as (
    -- Whoever signs again without a note takes nothing back.
    select *, rank() over (partition by permit_id, source order by round desc) as nth from said where not private.only_agrees(typed)
  )
  select permit_id, jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
    'typed', typed, 'saidBy', name, 'saidAt', said_at, 'beside', beside
  )) order by said_at desc, typed)
  from (
    select permit_id, typed, name, max(said_at) as said_at, string_agg(distinct beside, '، ') as beside
    from latest left join private.people on id = said_by where nth = 1
    group by permit_id, typed, name
  ) condition
  group by permit_id;
end
$function$;

create or replace function private.content_of_permit (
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
    select jsonb_build_object(
      'permitType', p_permit.permit_type, 'permitNumber', p_permit.permit_number, 'revision', p_permit.revision,
      'description', p_permit.description, 'project', project.name, 'site', site.name,
      'zone', (select name from safety_zones where id = p_permit.zone_id), 'area', p_permit.area,
      'validFrom', p_permit.valid_from, 'validTo', p_permit.valid_to, 'contractor', contractor.name,
      'contractorNumber', contractor_number, 'performerCompany', p_permit.performer_company,
      'performerName', p_permit.performer_name, 'methodStatement', (
        select concat(title, ' (v', version, ')') from safety_method_statements where id = p_permit.method_statement_id
      ),
      'liftPlans', (
        select jsonb_agg(concat_ws(' · ', plan ->> 'version', plan ->> 'title'))
        from jsonb_array_elements(private.plans_of_permit(p_permit)) plan where plan ->> 'kind' = 'LIFT_PLAN'
      ),
      'workers', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'id', worker.id, 'name', full_name, 'number', worker_code, 'acknowledgedAt', case
            when acknowledged_revision = p_permit.revision then acknowledged_at
          end, 'acknowledgementRecordedBy', recorder.name
        ) order by full_name), '[]')
        from safety_permit_workers join safety_workers worker on worker.id = worker_id
        left join private.people recorder on recorder.id = acknowledgement_by
        where permit_id = p_permit.id
      ),
      'assets', (
        select coalesce(jsonb_agg(jsonb_build_object('name', equipment.name, 'code', asset_code) order by equipment.name), '[]')
        from safety_permit_assets join safety_equipment equipment on equipment.id = equipment_id where permit_id = p_permit.id
      ),
      'isolations', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'name', concat_ws(' · ', plan.title, plan.area), 'status', plan.status, 'points', (
            select jsonb_agg(concat_ws(
              ' · ', point ->> 'tag', private.typed(point ->> 'location'), private.typed(point ->> 'lockRef')
            ))
            from jsonb_array_elements(points) point
          ), 'verifiedByName', verifier.name, 'verifiedAt', verified_at, 'verificationNote', verification_note
        ) order by plan.title), '[]')
        from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        left join private.people verifier on verifier.id = verified_by
        where permit_id = p_permit.id
      ),
      'neighbours', private.neighbours_as_signed(p_permit), 'conditions', coalesce((
        select list from private.conditions_of_permits(p_permit.organization_id, array[p_permit.id])
      ), '[]'),
      'checks', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'section', section, 'textEn', text_en, 'textAr', text_ar, 'answer', answer, 'note', note
        ) order by position), '[]')
        from safety_permit_checks where permit_id = p_permit.id
      ),
      'details', p_permit.details,
      'links', jsonb_build_object(
        'parent', (
          select jsonb_build_object('permitNumber', permit_number) from safety_permits where id = p_permit.parent_permit_id
        ),
        'children', (
          select coalesce(jsonb_agg(jsonb_build_object('permitNumber', permit_number, 'permitType', permit_type) order by created_at), '[]')
          from safety_permits where parent_permit_id = p_permit.id
        ),
        'mocs', (
          select coalesce(jsonb_agg(private.label_of_link('MOC', linked_id)), '[]') from safety_permit_checks
          where permit_id = p_permit.id and requires_link = 'MOC' and linked_id is not null
        )
      )
    )
    from (select) permit
    left join safety_projects project on project.id = p_permit.project_id
    left join safety_sites site on site.id = project.site_id
    left join contractors contractor on contractor.id = p_permit.contractor_id
  );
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
    'isFromBeforeStop', is_from_before_stop, 'reason', case when state = 'NOT_APPLICABLE' then (
      select note from (
        -- Why it didn't apply last month may be untrue today.
        select distinct on (level) result, note, verified_at from safety_control_verifications verification
        where verification.control_id = control.control_id
          and verification.permit_id is not distinct from case scope when 'PERMIT' then control.permit_id end
        order by level, verified_at desc
      ) latest
      where result = 'NOT_APPLICABLE' and note is not null order by verified_at desc limit 1
    ) end
  ))
  from private.control_states_of_permits(p_organization, p_permits) control
  group by permit_id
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
  where corrective_action_id = new.parent_action_id;
  return null;
end
$function$;

create or replace function private.have_lift_plan_read (
  p_plan  uuid,
  p_actor uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_plan safety_lift_plans;
  v_permit safety_permits;
begin
  select * into v_plan from safety_lift_plans where id = p_plan;
  for v_permit in
    select permit.* from private.renewals_of(v_plan.permit_id) renewal join safety_permits permit on permit.id = renewal
    where (private.is_working(status) or status in ('APPROVED', 'READY', 'SUSPENDED'))
      and p_plan not in (select private.lift_plans_of(permit.id))
  loop
    perform private.revise_suspended(v_permit);
    update safety_permit_workers set acknowledged_revision = null
    where permit_id = v_permit.id and v_permit.status in ('APPROVED', 'READY');
    perform private.tell_of_permit(v_permit.id, 'PERMIT_MOC_WARNING', concat(v_plan.plan_number, ' r', v_plan.revision), p_actor);
  end loop;
end
$function$;

create or replace function private.have_lifts_planned (
  p_permit uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  update safety_lift_plans set approved_machines = approved_machines || machines
  from (select array_agg(equipment_id) as machines from safety_permit_assets where permit_id = p_permit) chosen
  where id in (select private.lift_plans_of(p_permit)) and not machines <@ approved_machines;
  update safety_lift_plans set status = 'REVIEWED', approved_by = null
  where status = 'APPROVED' and deleted_at is null and permit_id in (select private.origins_of(p_permit))
    and id not in (select private.lift_plans_of(p_permit));
$function$;

create or replace function private.is_other_machine (
  p_machine uuid,
  p_planned uuid[]
)
  returns boolean
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    with lifting as (
      select
        asset.id = p_machine as is_new, asset_type_id, private.lifts_kg(asset) as lifts,
        type.code in ('CHAIN_SLING', 'WIRE_ROPE_SLING', 'TEXTILE_SLING', 'SHACKLE') as is_sling
      from safety_equipment asset join safety_asset_types type on type.id = asset_type_id
      join safety_asset_families family on family.id = family_id
      where asset.id = any (p_planned || p_machine) and family.code in ('LIFTING_EQUIPMENT', 'MOBILE_PLANT')
    )
    select case
      when is_sling then lifts < (select min(lifts) from lifting planned where not is_new and asset_type_id = another.asset_type_id)
      else exists (select from lifting where not is_new and not is_sling)
    end
    from lifting another where is_new
  );
end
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
      p_earlier.created_at < p_later.created_at and p_later.expires_at > p_later.created_at + interval '1 month'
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
  select
    rank, since, area, coalesce(place, private.place_of(private.words(
      case when record_type = 'PERMIT' then area else coalesce(area, typed) end
    ))), project_id, zone_id, plans, machine_id, types, kind, typed, typed_ar, is_private, record_type, record_id
  from (
    select * from private.known_places_of_crews(p_organization, v_since)
    union all select * from private.known_places_of_locks(p_organization)
    union all select * from private.known_places_of_air(p_organization, v_since)
    union all select * from private.known_places_of_refusals(p_organization)
    union all select * from private.known_places_of_cancellations(p_organization)
    union all select * from private.known_places_of_observations(p_organization)
    union all select * from private.known_places_of_worker_reports(p_organization)
    union all select * from private.known_places_of_incidents(p_organization)
    union all select * from private.known_places_of_changes(p_organization)
    union all select * from private.known_places_of_defects(p_organization)
  ) known;
end
$function$;

create or replace function private.known_places_of_air (
  p_organization uuid,
  p_since        timestamp with time zone
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with test as materialized (
    select
      test.*, permit_type, project_id, zone_id, area, private.place_of(private.words(area)) as place,
      h2s_ppm > (limits #>> '{h2s,value}')::numeric as has_h2s, co_ppm > (limits #>> '{co,value}')::numeric as has_co
    from safety_permit_gas_tests test join safety_permits permit on permit.id = permit_id
    where test.organization_id = p_organization and tested_at > p_since and made_under is null
      and result <> 'RECORDED'
  )
  select
    1, tested_at, area, place, project_id, zone_id, null::uuid[], null::uuid, null::text[], 'GAS_TEST_FAILED', concat_ws(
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
$function$;

create or replace function private.known_places_of_cancellations (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    7, closed_at, area, null::private.place, project_id, zone_id, null::uuid[], null::uuid, array[permit_type], null, closure_note, null,
    false, 'PERMIT', id
  from safety_permits
  where organization_id = p_organization and status = 'CANCELLED' and approved_at is not null and closed_at > now() - interval '3 days'
$function$;

create or replace function private.known_places_of_changes (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, coalesce(start_date, created_at), nullif(area, ''), null::private.place, project_id, null::uuid, null::uuid[], null::uuid,
    null::text[], null, title, null, false, 'MOC', id
  from safety_moc change
  where organization_id = p_organization and risk_after is distinct from 'LOW' and (
    private.is_made(change) and (change_type <> 'PERMANENT' or implemented_before_approval)
    or change_type = 'TEMPORARY' and status = 'APPROVED'
      and (select private.today(p_organization)) between coalesce(start_date, '-infinity') and end_date
    or change_type = 'EMERGENCY' and private.is_under_way(change)
      and (end_date < (select private.today(p_organization))) is not true
  )
$function$;

create or replace function private.known_places_of_crews (
  p_organization uuid,
  p_since        timestamp with time zone
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with recent as materialized (
    -- Of what was renewed its renewal tells.
    select permit, private.place_of(private.words(area)) as place from safety_permits permit
    where organization_id = p_organization and (suspended_reason is not null or handback is not null) and status <> 'EXTENDED'
      and (valid_to > p_since or private.holds_area(permit))
  ), done as materialized (
    -- General work may be anything: it ends nothing.
    select (permit).permit_type, (permit).project_id, (permit).effective_start, place
    from recent where (permit).handback ->> 'proposedReason' = 'WORK_COMPLETED' and (permit).permit_type <> 'GENERAL'
  )
  select
    rank, since, (permit).area, place, (permit).project_id, (permit).zone_id, case when types is null then array(
      select plan_id from safety_permit_isolations where permit_id = (permit).id
    ) end, null::uuid, types, null, typed, null, false, 'PERMIT', (permit).id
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
  where since > p_since and not exists (
    select from done
    where done.permit_type = (permit).permit_type and effective_start > since
      and (done.project_id <> (permit).project_id) is not true and private.is_same_place(done.place, left_behind.place)
  )
$function$;

create or replace function private.known_places_of_defects (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with defect as (
    select
      finding, asset, concat_ws(' · ', sign || finding.description, finding.notes) as typed,
      concat_ws(' · ', sign || item.name_ar, finding.notes) as typed_ar
    from safety_findings finding join safety_equipment asset on asset.id = equipment_id
    left join safety_inspection_template_items item on item.id = template_item_id
    -- The checklist says what should be; the sign says that it is not.
    cross join lateral (select case when item.id is null then '' else '✗ ' end as sign) judged
    where finding.organization_id = p_organization and finding.status = 'OPEN'
  )
  -- It has to be repaired, and may be used until then. Where the inspector has not judged it, its checklist does.
  select
    6, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code), null::private.place, null::uuid, null::uuid,
    null::uuid[], (asset).id, '{}'::text[], null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
  from defect where (finding).defect_category = 'B'
    or (finding).defect_category is null and (finding).impact in ('CORRECTIVE_ACTION_REQUIRED', 'PERMIT_BLOCKING')
  union all
  -- Nobody may use such a scaffold, and it still stands there. One of its defects says so: five would hide all else.
  (select distinct on ((asset).id)
    3, (finding).created_at, concat_ws(' · ', (asset).name, (asset).asset_code),
    private.place_of(private.words((asset).department_area)), (asset).project_id, null, null, null,
    '{WORK_AT_HEIGHT}', null, typed, typed_ar, false, 'EQUIPMENT', (asset).id
  from defect join safety_asset_types type on type.id = (asset).asset_type_id
  where code in ('SCAFFOLD', 'MOBILE_TOWER') and (asset).lifecycle_status <> 'RETIRED' and (asset).deleted_at is null
    and private.forbids_use(finding, (select private.today(p_organization)))
  order by (asset).id, (finding).created_at desc, (finding).id)
$function$;

create or replace function private.known_places_of_incidents (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, occurred_at, location, null::private.place, project_id, null::uuid, null::uuid[], null::uuid, null::text[], classification,
    description, null,
    private.is_recordable(classification) or classification = 'FIRST_AID'
      or exists (select from safety_incident_injuries where incident_id = incident.id),
    'INCIDENT', id
  from safety_incidents incident
  where organization_id = p_organization and (classification <> 'OCCUPATIONAL_ILLNESS' or is_hipo) and (
    status <> 'CLOSED' and occurred_at > now() - interval '3 days'
    or is_hipo and (
      select bool_or(action.status in ('OPEN', 'IN_PROGRESS')) or incident.status <> 'CLOSED' and bool_and(action.status = 'CANCELLED')
      from safety_corrective_actions action where source_id = incident.id and effectiveness is distinct from 'INEFFECTIVE'
    )
  )
$function$;

create or replace function private.known_places_of_locks (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, handed_back_at, permit.area, null::private.place, project_id, null::uuid, array_agg(plan.id), null::uuid, '{}'::text[], null,
    concat_ws(' · ', coalesce(handback ->> 'outstandingActions', handback ->> 'equipmentState'), handback ->> 'isolationHandling'),
    null, false, 'PERMIT', permit.id
  from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
  join safety_permits permit on permit.id = permit_id
  where plan.organization_id = p_organization and plan.status <> 'RELEASED'
    and (handback ->> 'workStatus' = 'STOPPED' or handback ->> 'outstandingActions' is not null)
  group by permit.id
$function$;

create or replace function private.known_places_of_observations (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  with seen as materialized (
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
  )
  select
    case when severity = 'CRITICAL' then 2 when is_grave then 3 else rank end, observation.created_at,
    observation.area, observation.place, observation.project_id, null::uuid, null::uuid[], null::uuid, types, null,
    observation.description, null, false, 'OBSERVATION', observation.id
  from seen observation
  cross join lateral (
    select case when category = 'OTHER' and is_act then 7 else 4 end as rank, case
      -- It may be a hole in the floor.
      when is_grave or category = 'OTHER' or category = 'WORK_AT_HEIGHT' and not is_act then null
      when category = 'SCAFFOLDING' then '{WORK_AT_HEIGHT}'
      when category in ('FIRE', 'CHEMICALS') then array[category, 'HOT_WORK', 'CONFINED_SPACE']
      when category = 'ENVIRONMENT' then '{CONFINED_SPACE}'
      when category = 'ELECTRICAL' then '{ELECTRICAL, ISOLATION}'
      when category in ('EXCAVATION', 'TRAFFIC') then array[category, 'GENERAL']
      -- Of the others some are called as the work is.
      else array[category]
    end as types
    union all
    -- General work may include any other.
    select 7, '{GENERAL}' where not is_grave and not is_act and category not in ('OTHER', 'WORK_AT_HEIGHT')
  ) concerned
$function$;

create or replace function private.known_places_of_refusals (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
  select
    3, decided_at, area, null::private.place, project_id, zone_id, null::uuid[], null::uuid, array[permit_type], 'REJECTED', note, null,
    false, 'PERMIT', permit.id
  from safety_permits permit join safety_permit_route refused on permit_id = permit.id
  where organization_id = p_organization and valid_to > now() - interval '7 days' and decision = 'REJECTED'
    and decided_at > now() - interval '7 days' and (approved_at >= decided_at) is not true
$function$;

create or replace function private.known_places_of_worker_reports (
  p_organization uuid
)
  returns SETOF private.known_place
  language sql
  stable
  AS $function$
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
          -- Energy is also isolated for other work.
          or 'ISOLATION' = any (known.types) and reader.plans <> '{}'
        ) and (
          known.zone_id = reader.zone_id
          -- "Inside" alone names no place.
          or (known.zone_id <> reader.zone_id) is not true and case
            -- Where no place was filled in, somebody's words may name the reader's. There "a" is an article, but not in "Tank 5 A".
            when known.area is null then (reader.place).numbers <@ (known.place).numbers and (reader.place).words <@ (known.place).words
              and ('a' <> all ((reader.place).words) or (reader.place).numbers <> '{}')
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

create or replace function private.lacks_permit (
  p_plan public.safety_lift_plans
)
  returns boolean
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select p_plan.approved_machines is not null and not exists (
    select from private.renewals_of(p_plan.permit_id) renewal join safety_permits on id = renewal
    where effective_start is not null or status in ('APPROVED', 'READY')
  )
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
  cross join lateral (select array(select private.lift_plans_of(permit.id)) as plans where requires_lift_plan offset 0) lift
  where permit.id = any (p_permits) and (
    plans = '{}' or not private.is_working(permit.status) and exists (
      select from private.origins_of(permit.id) origin join safety_lift_plans plan on plan.permit_id = origin
      join safety_lift_plans earlier on earlier.organization_id = p_organization and earlier.plan_number = plan.plan_number
        and earlier.revision < plan.revision
      where plan.status <> 'SUPERSEDED' and plan.deleted_at is null and earlier.approved_at is not null and plan.id <> all (plans)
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
  select plan.id from private.origins_of(p_permit) origin join safety_lift_plans plan on permit_id = origin
  where deleted_at is null and approved_machines is not null and not exists (
    select from safety_permit_assets asset
    where asset.permit_id = p_permit and equipment_id <> all (approved_machines)
      and private.is_other_machine(equipment_id, approved_machines)
  );
end
$function$;

create or replace function private.log_change()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  -- A record says the same when these change: a crane may be hired after its lift plan was approved.
  v_silent text[] := '{updated_at, approved_machines}';
  v_record jsonb := to_jsonb(new);
  v_before jsonb := case tg_op when 'UPDATE' then to_jsonb(old) end;
  v_status text := v_record ->> 'status';
  v_action text := case
    when v_before is null then 'CREATED'
    when v_record ->> 'deleted_at' is distinct from v_before ->> 'deleted_at' then 'DELETED'
    when v_status is distinct from v_before ->> 'status' then 'STATUS_CHANGED'
    when v_record - v_silent <> v_before - v_silent then 'UPDATED'
  end;
  -- Somebody signed in may have reported without a name.
  v_actor uuid := case v_action when 'CREATED' then v_record ->> tg_argv[1] else (private.find_member()).id::text end;
  v_latest safety_record_events;
begin
  if v_action is null then
    return null;
  elsif v_action = 'UPDATED' then
    select * into v_latest from safety_record_events
    where record_type = tg_argv[0] and record_id = new.id order by id desc limit 1;
    if v_latest.transaction_id = pg_current_xact_id()
      or v_latest.action in ('CREATED', 'UPDATED') and v_latest.actor_user_id is not distinct from v_actor
      and v_latest.created_at > now() - interval '1 hour' then
      return null;
    end if;
  elsif v_action = 'STATUS_CHANGED' then
    delete from safety_record_events
    where record_type = tg_argv[0] and record_id = new.id and transaction_id = pg_current_xact_id() and action = 'UPDATED';
  end if;
  insert into safety_record_events (
    organization_id, record_type, record_id, action, from_status, to_status, actor_user_id, created_at
  ) values (
    new.organization_id, tg_argv[0], new.id, v_action, v_before ->> 'status',
    case when v_action in ('CREATED', 'STATUS_CHANGED') then v_status end, v_actor,
    coalesce(case v_action when 'CREATED' then (v_record ->> 'created_at')::timestamptz end, now())
  );
  return null;
end
$function$;

create or replace function private.machines_to_lift (
  p_permit uuid
)
  returns SETOF uuid
  language sql
  stable
  AS $function$
  select equipment_id from private.renewals_of(p_permit) renewal join safety_permits permit on permit.id = renewal
  join safety_permit_assets on permit_id = renewal
  where private.is_open(status) or status in ('REJECTED', 'EXPIRED')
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
        from private.measures_between(p_permit.id, (other).id, conflicts) join private.people on id = accepted_by
        where private.only_agrees(measures) order by 1
      )
    ) order by conflicts desc, (other).permit_number), '[]')
    from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) where verdict is not null
  );
end
$function$;

create or replace function private.only_agrees (
  p_note text
)
  returns boolean
  language sql
  immutable
  AS $function$
  select coalesce(private.words(p_note) ~ (
    '^( (ok|okay|o k|yes|sure|fine|good|great|perfect|all|is|it|i|and|the|this|permit|accept|accepted|agree|agreed|approve|approved|'
    'confirm|confirmed|reviewed|signed|noted|done|go|ahead|to go|proceed|to proceed|please|thanks|thank you|na|n a|nil|none|'
    'no (objections?|comments?|notes?|remarks?)|'
    'تمام|كله|موافق|موافقه|الموافقه|اوافق|موافق عليه|معتمد|معتمده|اعتمد|الاعتماد|تم|تمت|مقبول|نعم|ايوه|اوك|اوكي|ماشي|حسنا|طيب|جيد|'
    'كويس|ممتاز|شكرا|لا يوجد|لا شيء|(لا|لا يوجد|مفيش|ليس لدي) مانع|(لا|لا يوجد|لا توجد|بدون|مفيش) ملاحظات))+ $'
  ), true)
$function$;

create or replace function private.permit_cards (
  p_organization uuid,
  p_permits      uuid[],
  p_whole        uuid[]
)
  returns table (
    permit_id uuid,
    card      jsonb
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
declare
  me private.member := private.find_member();
begin
  return query
  with blocker as materialized (
    select * from private.blockers_on_cards(p_organization, p_permits)
  ), neighbour as materialized (
    select * from private.neighbours_on_cards(p_organization, p_permits)
  ), warning as materialized (
    select * from private.permit_warnings(p_organization, p_whole)
  ), condition as materialized (
    select * from private.conditions_of_permits(p_organization, p_whole)
  ), worker as materialized (
    select * from private.workers_on_cards(p_organization, p_whole)
  ), control as materialized (
    select * from private.controls_on_cards(p_organization, p_whole)
  ), asset as materialized (
    select * from private.assets_on_cards(p_organization, p_whole)
  ), policy as materialized (
    select * from private.permit_policies(p_organization)
  ), rest as materialized (
    select permit.id, jsonb_build_object(
      'seen', private.seen_of_permit(permit), 'methodStatementId', method_statement_id, 'riskAssessmentId', risk_assessment_id,
      'parentPermitId', parent_permit_id, 'details', details, 'ackRequired', ack_required, 'issuedBy', issued_by,
      'acceptedBy', accepted_by, 'acceptedAt', accepted_at, 'approvedHash', approved_hash, 'closedBy', closed_by,
      'rejectedReason', rejected_reason, 'csoStep', private.needs_cso(permit),
      'handoverRole', handover_role, 'handback', handback,
      'renewedFromNumber', (select permit_number from safety_permits renewed where renewed.id = permit.renewed_from_id),
      'policy', jsonb_build_object(
        'maxActiveHours', max_active_hours, 'requiresIsolation', requires_isolation, 'closesDaily', closes_daily
      ),
      'warnings', coalesce(warning.list, '[]'), 'conditions', coalesce(condition.list, '[]'),
      'laterBlockers', coalesce(blocker.later, '[]'), 'overlaps', coalesce(neighbour.list, '[]'),
      'criticalControls', coalesce(control.list, '[]'), 'assets', coalesce(asset.list, '[]'),
      'workers', coalesce(worker.list, '[]')
    ) || step.part || form.part || record.part as part
    from safety_permits permit
    join policy using (permit_type)
    cross join lateral private.steps_on_card(me, permit) step
    cross join lateral private.form_on_card(permit) form
    cross join lateral private.records_on_card(permit) record
    left join blocker on blocker.permit_id = permit.id
    left join neighbour on neighbour.permit_id = permit.id
    left join warning on warning.permit_id = permit.id
    left join condition on condition.permit_id = permit.id
    left join control on control.permit_id = permit.id
    left join asset on asset.permit_id = permit.id
    left join worker on worker.permit_id = permit.id
    where permit.id = any (p_whole)
  )
  select permit.id, jsonb_build_object(
    'health', private.health_of_permit(
      permit.status, blocker.matters, approved_hash <> private.permit_fingerprint(permit)
    ),
    'blockers', coalesce(blocker.list, '[]'), 'overlapCount', coalesce(jsonb_array_length(neighbour.list), 0),
    'hasConflict', coalesce(neighbour.list -> 0 -> 'conflicts', 'false'), 'simops', simops
  ) || line.part || coalesce(rest.part, '{}')
  from safety_permits permit
  cross join lateral private.line_of_permit(permit) line
  left join blocker on blocker.permit_id = permit.id
  left join neighbour on neighbour.permit_id = permit.id
  left join rest on rest.id = permit.id
  where permit.id = any (p_permits) and permit.organization_id = p_organization;
end
$function$;

create or replace function private.reopen_finding (
  p_finding uuid,
  p_reason  text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_closed safety_findings;
begin
  select * into v_closed from safety_findings closed
  where id = p_finding and status = 'CLOSED' and not exists (
    select from safety_findings newer
    where newer.equipment_id = closed.equipment_id and newer.description = closed.description
      and newer.created_at > closed.created_at
  );
  if found then
    update safety_findings set
      status = 'OPEN', closure_note = null, closed_by = null, closed_at = null,
      due_date = private.today(organization_id) + (
        due_date - (closed_at at time zone private.time_zone(organization_id))::date
      )
    where id = p_finding;
    perform private.log_event('EQUIPMENT', v_closed.equipment_id, 'UPDATED', null, concat(
      v_closed.description, ': ', v_closed.closure_note, ' → ', p_reason
    ));
  end if;
end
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
      -- Whoever asks for such work reads why it was refused or cancelled.
      and kind is distinct from 'REJECTED' and rank <> 7
      -- What is left to do under locks stands with them.
      and (rank in (5, 8) and exists (
        select from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id = permit.id and plan.status <> 'RELEASED'
      )) is not true
  );
end
$function$;

create or replace function private.steps_on_card (
  me       private.member,
  p_permit public.safety_permits
)
  returns table (
    part jsonb
  )
  language sql
  stable
  AS $function$
  select jsonb_build_object(
    'steps', private.offered_steps(me, p_permit), 'handoverRoles', private.handover_roles(me, p_permit.id),
    -- Who lets stopped work go on.
    'officer', (
      select jsonb_build_object('id', id, 'name', name) from private.people
      where p_permit.status = 'SUSPENDED' and id = private.officer_of_stopped(p_permit) and status = 'active'
    ),
    -- Why work was stopped, as people choose it; a material change says so by itself.
    'suspendedTrigger', (
      select nullif(trigger, 'MATERIAL_CHANGE') from safety_permit_transitions
      where permit_id = p_permit.id and private.is_working(from_status) and p_permit.status = 'SUSPENDED' order by id desc limit 1
    ),
    'holder', (
      select to_jsonb(name) from safety_permit_responsibilities holder join private.people on people.id = user_id
      where holder.permit_id = p_permit.id and holder.role = 'PERMIT_HOLDER'
    ),
    'route', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'revision', step.revision, 'stage', stage, 'assigneeName', name, 'decision', decision, 'decidedAt', decided_at,
        'note', note
      ) order by step.id), '[]')
      from safety_permit_route step join private.people on people.id = assignee_id where step.permit_id = p_permit.id
    ),
    'responsibilities', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'role', held.role, 'userId', user_id, 'name', person.name, 'windowEnd', least(window_end, p_permit.max_active_until),
        'nomineeName', nominee.name, 'isDeactivated', person.status = 'suspended'
      ) order by array_position('{PERMIT_HOLDER, AREA_OWNER, CSO, SAFETY_OFFICER}', held.role)), '[]')
      from safety_permit_responsibilities held join private.people person on person.id = user_id
      left join private.people nominee on nominee.id = nominee_id
      where held.permit_id = p_permit.id
    ),
    'signoffs', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'role', signoff.role, 'stage', stage, 'signerName', coalesce(content ->> 'signerName', name), 'signedAt', signed_at,
        'copyId', case when content is not null then signoff.id end
      ) order by signoff.id), '[]')
      from safety_permit_signoffs signoff join private.people on people.id = signer_id where signoff.permit_id = p_permit.id
    ),
    -- Whoever begins the next shift reads what is left to do, too.
    'handovers', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'acceptedAt', accepted_at, 'outgoing', outgoing.name, 'incoming', incoming.name, 'workState', work_state,
        'hazards', hazards, 'controlsState', controls_state, 'isolationState', isolation_state,
        'outstandingActions', outstanding_actions
      ) order by handover.id), '[]')
      from safety_permit_handovers handover join private.people incoming on incoming.id = incoming_id
      left join private.people outgoing on outgoing.id = outgoing_id
      where handover.permit_id in (p_permit.id, p_permit.renewed_from_id)
    ),
    'handbackNote', (
      select reason from safety_permit_transitions
      where permit_id = p_permit.id and to_status = 'HANDED_BACK' and not private.only_agrees(reason) order by id desc limit 1
    ),
    'transitions', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'at', at, 'to', to_status, 'actorName', name, 'reason', coalesce(reason, trigger)
      ) order by at, place), '[]')
      from (
        select id as place, at, to_status, reason, trigger, actor_id from safety_permit_transitions where permit_id = p_permit.id
        union all
        select null, created_at, null, null, null, actor_user_id from safety_record_events
        where record_type = 'PERMIT' and record_id = p_permit.id and action = 'CHANGED'
      ) step left join private.people on people.id = actor_id
    )
  )
$function$;

create or replace function public.get_norva_site_safety_permit_document (
  p_permit_id  uuid,
  p_signoff_id bigint default null::bigint
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_permit safety_permits;
  v_signed safety_permit_signoffs;
  v_content jsonb;
  v_links jsonb;
  v_links_now jsonb;
  v_hash text;
  v_signoffs jsonb;
  -- When these words were approved, whatever was approved after them.
  v_approved_at timestamptz;
begin
  perform private.any_member();
  perform private.access_to('PERMIT', p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  select * into v_signed from safety_permit_signoffs
  where permit_id = p_permit_id and content is not null and case
    when p_signoff_id is null then stage = 'APPROVAL' and not private.is_open(v_permit.status)
    else id = p_signoff_id
  end
  order by id desc limit 1;
  if p_signoff_id is not null and v_signed.id is null then
    raise exception 'DOCUMENT NOT FOUND';
  end if;
  v_content := coalesce(v_signed.content, private.content_of_permit(v_permit));
  v_hash := coalesce(v_signed.content_hash, private.permit_fingerprint(v_permit));
  if v_signed.id is null and not private.is_open(v_permit.status) then
    -- Nobody kept how its locks hung. By now they may hang for somebody else.
    v_content := v_content || '{"isolations": []}';
  end if;
  select coalesce(jsonb_agg(jsonb_build_object(
    'role', signoff.role, 'stage', stage, 'signerName', coalesce(content ->> 'signerName', name), 'signerNumber', person_number,
    'signedAt', signed_at, 'signatureVersion', signature_version, 'signature', signature_path, 'revision', signoff.revision
    -- Whoever signed these words stands before those who signed for another crew.
  ) order by content_hash = v_hash desc, signoff.revision = (v_content -> 'revision')::int desc, signoff.id), '[]') into v_signoffs
  from safety_permit_signoffs signoff join private.people on people.id = signer_id join users on users.id = signer_id
  where permit_id = p_permit_id and (signoff.id > p_signoff_id) is not true;
  if p_signoff_id is null then
    v_approved_at := v_permit.approved_at;
  else
    select min(signed_at) into v_approved_at from safety_permit_signoffs
    where permit_id = p_permit_id and content_hash = v_hash and role = 'HSE_SUPERVISOR' and stage = 'APPROVAL';
    v_permit.approved_hash := v_hash;
  end if;
  v_links := v_content -> 'links';
  if p_signoff_id is null and v_signed.id is not null then
    v_links_now := private.content_of_permit(v_permit) -> 'links';
    -- Permits are also opened under it after its last signature. Those that weren't finished belong to its renewal by now.
    v_links := v_links || jsonb_build_object('mocs', v_links_now -> 'mocs', 'children', (
      select coalesce(jsonb_agg(child order by child ->> 'permitNumber'), '[]') from (
        select jsonb_array_elements(v_links -> 'children') as child
        union
        select jsonb_array_elements(v_links_now -> 'children')
      ) children
    ));
  end if;
  return json_build_object(
    'content', v_content - 'links' || jsonb_build_object(
      'signoffs', (select coalesce(jsonb_agg(one), '[]') from jsonb_array_elements(v_signoffs) one where one ->> 'stage' = 'APPROVAL')
    ),
    'closure', jsonb_build_object(
      'reason', v_permit.closure_reason, 'note', v_permit.closure_note, 'closedAt', v_permit.closed_at,
      'signoffs', (select coalesce(jsonb_agg(one), '[]') from jsonb_array_elements(v_signoffs) one where one ->> 'stage' = 'CLOSURE')
    ),
    -- A copy says what was known when it was signed, and nothing of today.
    'warnings', (
      select coalesce(jsonb_agg(warning), '[]')
      from private.permit_warnings(v_permit.organization_id, array[p_permit_id]), jsonb_array_elements(list) warning
      where warning ->> 'code' in ('EXCLUSION_ZONE', 'FLAMMABLE_STORES', 'KNOWN_PLACES') and p_signoff_id is null
    ),
    'approved', v_approved_at is not null, 'approvedAt', v_approved_at, 'hash', v_permit.approved_hash,
    'intact', v_permit.approved_hash = v_hash,
    'links', v_links
  );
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
        select distinct name from private.machines_to_lift(plan.permit_id) machine join safety_equipment on id = machine order by name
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
      'approvalNote', approval_note, 'rejectionNote', rejection_note, 'revisionReason', revision_reason, 'seen', edits
    ) order by plan.status = 'SUPERSEDED', plan.created_at desc, plan.id), '[]')
    from safety_lift_plans plan
    left join private.people reviewer on reviewer.id = reviewed_by
    left join private.people approver on approver.id = approved_by
    where plan.organization_id = me.organization_id and deleted_at is null
  ));
end
$function$;

create or replace function public.save_norva_site_safety_lift_plan (
  p_id     uuid,
  p_fields jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_columns text[] := '{title, permit_id, lift_category, details, personnel, prestart_checks}';
  v_names_only_permit boolean := p_fields ? 'permitId'
    and p_fields - '{permitId, clientCaptureId}'::text[] in ('{}', '{"changedDetails": {}}');
  v_sent uuid := private.sent_before('safety_lift_plans', p_fields ->> 'clientCaptureId');
begin
  if v_sent is not null then
    return json_build_object('liftPlanId', v_sent);
  elsif private.typed(p_fields ->> 'permitId') is not null and not exists (
    select from safety_permits
    where id = (p_fields ->> 'permitId')::uuid and organization_id = me.organization_id and permit_type = 'LIFTING'
  ) then
    raise exception 'LINK A LIFTING PERMIT OF THIS ORGANIZATION';
  end if;
  if p_id is null then
    p_fields := p_fields || jsonb_build_object('createdBy', me.id, 'planNumber',
      'LP-' || private.padded(private.next_number(me.organization_id, 'LIFT PLAN'), 4));
    v_columns := v_columns || '{created_by, plan_number}'::text[];
  else
    update safety_lift_plans set edits = private.with_edit(edits)
    where id = p_id and organization_id = me.organization_id and deleted_at is null and (
      status in ('DRAFT', 'REJECTED')
      or v_names_only_permit and private.lacks_permit(safety_lift_plans)
    );
    if not found then
      raise exception 'A SUBMITTED OR APPROVED PLAN CANNOT BE EDITED; CREATE A REVISION';
    end if;
  end if;
  -- Only what somebody has changed in the details, so that a colleague's other ones stay.
  if p_fields ? 'changedDetails' then
    p_fields := p_fields || jsonb_build_object('details',
      coalesce((select details from safety_lift_plans where id = p_id), '{}') || (p_fields -> 'changedDetails'));
  end if;
  p_id := private.save_row(me, 'safety_lift_plans', p_id, p_fields, v_columns);
  -- Its permit is approved already, or work has begun under it: nobody has approved the plan for that.
  update safety_lift_plans set status = 'REVIEWED', approved_by = null, approved_at = null, approved_machines = null
  where id = p_id and approved_machines is not null and not private.lacks_permit(safety_lift_plans);
  perform private.have_lifts_planned(private.typed(p_fields ->> 'permitId')::uuid);
  return json_build_object('liftPlanId', p_id);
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
      perform private.have_lift_plan_read(p_id, me.id);
      update safety_lift_plans set status = 'APPROVED', approved_by = me.id, approved_at = now(), rejection_note = null,
        approval_note = case when private.only_agrees(v_note) then coalesce(approval_note, v_note) else v_note end,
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
$function$;

create or replace function public.verify_norva_site_safety_capa_effectiveness (
  p_id     uuid,
  p_result text,
  p_note   text default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_action safety_corrective_actions := private.action_to_change(me, p_id);
begin
  if (p_result in ('EFFECTIVE', 'INEFFECTIVE')) is not true then
    raise exception 'INVALID ANSWER';
  elsif v_action.status <> 'VERIFIED' then
    raise exception 'EFFECTIVENESS IS CHECKED AFTER THE ACTION IS VERIFIED CLOSED';
  elsif v_action.effectiveness is not null then
    raise exception 'EFFECTIVENESS IS ALREADY RECORDED';
  elsif private.typed(p_note) is null then
    raise exception 'SAY WHAT SHOWS THE RISK OUTCOME WAS (OR WAS NOT) ACHIEVED';
  elsif v_action.completed_by = me.id then
    raise exception 'SOMEONE OTHER THAN THE PERSON WHO DID THE ACTION MUST JUDGE ITS EFFECTIVENESS';
  end if;
  update safety_corrective_actions set
    effectiveness = p_result, effectiveness_note = private.typed(p_note), effectiveness_by = me.id,
    effectiveness_at = now()
  where id = p_id;
  perform private.log_event('CORRECTIVE_ACTION', p_id, 'STATUS_CHANGED', p_result, p_note);
  if p_result = 'INEFFECTIVE' then
    insert into safety_corrective_actions (
      organization_id, source_type, source_id, title, description, priority, action_type, project_id, assigned_user_id,
      parent_action_id, due_date
    ) values (
      me.organization_id, v_action.source_type, v_action.source_id, v_action.title, private.typed(p_note),
      v_action.priority, v_action.action_type, v_action.project_id, (
        select id from users where id = v_action.assigned_user_id and status = 'active'
      ), p_id, private.today(me.organization_id) + greatest(
        v_action.due_date - (v_action.created_at at time zone private.time_zone(me.organization_id))::date, 0
      )
    ) returning * into v_action;
    perform private.tell_assignee(me, v_action);
    perform private.reopen_finding(v_action.source_id, v_action.description);
  end if;
  return json_build_object('success', true);
end
$function$;

create trigger follow_next_action
  after insert on public.safety_corrective_actions
  for each row
  when ((new.parent_action_id IS NOT NULL))
  execute function private.follow_next_action();

revoke all on function "private"."conditions_of_permits"(uuid, uuid[]) from public;

revoke all on function "private"."follow_next_action"() from public;

revoke all on function "private"."have_lifts_planned"(uuid) from public;

revoke all on function "private"."is_other_machine"(uuid, uuid[]) from public;

revoke all on function "private"."known_places_of_air"(uuid, timestamp with time zone) from public;

revoke all on function "private"."known_places_of_cancellations"(uuid) from public;

revoke all on function "private"."known_places_of_changes"(uuid) from public;

revoke all on function "private"."known_places_of_crews"(uuid, timestamp with time zone) from public;

revoke all on function "private"."known_places_of_defects"(uuid) from public;

revoke all on function "private"."known_places_of_incidents"(uuid) from public;

revoke all on function "private"."known_places_of_locks"(uuid) from public;

revoke all on function "private"."known_places_of_observations"(uuid) from public;

revoke all on function "private"."known_places_of_refusals"(uuid) from public;

revoke all on function "private"."known_places_of_worker_reports"(uuid) from public;

revoke all on function "private"."machines_to_lift"(uuid) from public;

revoke all on function "private"."only_agrees"(text) from public;

revoke all on function "private"."reopen_finding"(uuid, text) from public;

insert into privacy_column_register (table_name, column_name, class, is_seeded) values ('safety_lift_plans', 'approved_machines', 'NONE', 'true');

insert into privacy_column_register (table_name, column_name, class, is_seeded) values ('safety_lift_plans', 'approval_note', 'PERSONAL', 'true');

-- An approved plan holds for what its permits name, ended ones too. One that waits for the next shift's crane holds for the work that
-- goes on by it.
update safety_lift_plans plan set approved_machines = array(
  select distinct equipment_id from private.renewals_of(plan.permit_id) renewal
  join safety_permits permit on permit.id = renewal join safety_permit_assets on permit_id = renewal
  where plan.status = 'APPROVED' or private.is_working(permit.status)
)
where status = 'APPROVED' or status = 'REVIEWED' and reviewed_at < approved_at and exists (
  select from private.renewals_of(plan.permit_id) renewal join safety_permits permit on permit.id = renewal
  where private.is_working(permit.status)
);
