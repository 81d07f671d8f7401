set check_function_bodies = off;

drop trigger "recheck_permits" on "public"."safety_workers";

drop function "private"."contractor_record_of_workforce"(uuid);

drop function "private"."notify"(uuid, text, text, text, jsonb, text, uuid, text);

drop function "private"."notify_of_record"(uuid, text, text, text, uuid, jsonb, text);

drop function "private"."tell_crews"(uuid[], jsonb, uuid[], text, text, text);

drop function "private"."tell_of_permit"(uuid, text, text, text, uuid, text, text);

drop function "private"."worker_changed"();

create type "private"."warning" as (
  "permit_id" uuid,
  "code"      text,
  "more"      jsonb
);

create or replace function private.accept_handover (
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
  v_before safety_permit_responsibilities;
begin
  select * into v_before from safety_permit_responsibilities where permit_id = p_permit.id and role = p_permit.handover_role;
  if private.typed(p_payload ->> 'workState') is null then
    raise exception 'DESCRIBE THE STATE OF THE WORK';
  end if;
  perform private.require_clear(p_permit, 4, 'THE HANDOVER CANNOT BE ACCEPTED');
  perform private.sign_permit(me, p_permit.id, private.signoff_of_role(p_permit.handover_role), 'APPROVAL', p_payload);
  perform private.take_responsibility(
    p_permit.id, p_permit.handover_role, me.id, least((p_payload ->> 'windowEnd')::timestamptz, p_permit.max_active_until)
  );
  insert into safety_permit_handovers (
    permit_id, role, outgoing_id, incoming_id, work_state, hazards, controls_state, isolation_state, outstanding_actions
  ) values (
    p_permit.id, p_permit.handover_role, v_before.user_id, me.id, private.typed(p_payload ->> 'workState'),
    private.typed(p_payload ->> 'hazards'), private.typed(p_payload ->> 'controlsState'),
    private.typed(p_payload ->> 'isolationState'), private.typed(p_payload ->> 'outstandingActions')
  );
  update safety_permits set handover_role = null, grace_ends_at = null where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'HANDOVER_COMPLETED', null, me.id);
  -- Whoever is relieved may leave now.
  perform private.notify_of_record(v_before.user_id, 'PERMIT_HANDOVER', 'PERMIT', p_permit.id, '{"reason": "HANDOVER_COMPLETED"}')
  where v_before.user_id <> me.id;
end
$function$;

create or replace function private.add_incident (
  me       private.member,
  p_fields jsonb
)
  returns uuid
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_at timestamptz;
  v_local timestamp;
  v_project uuid;
  v_site uuid;
  v_incident uuid := private.sent_before('safety_incidents', p_fields ->> 'clientCaptureId', me.id);
begin
  if v_incident is not null then
    return v_incident;
  end if;
  v_at := coalesce(private.typed(p_fields ->> 'occurredAt')::timestamptz, now());
  v_local := private.typed(p_fields ->> 'occurredLocal')::timestamp;
  v_project := private.typed(p_fields ->> 'projectId')::uuid;
  v_site := private.typed(p_fields ->> 'siteId')::uuid;
  -- A phone's clock may be some minutes fast.
  if v_at > now() + interval '10 minutes' then
    raise exception 'THE INCIDENT TIME CANNOT BE IN THE FUTURE';
  end if;
  perform private.check_place(me, p_project => v_project, p_site => v_site);
  if private.typed(p_fields ->> 'taskId') is not null then
    perform private.access_to('TASK', (p_fields ->> 'taskId')::uuid);
  end if;
  -- No place on earth is further from UTC.
  if (abs(extract(epoch from v_local - v_at at time zone 'UTC')) <= 15 * 3600) is not true then
    v_local := v_at at time zone private.time_zone(me.organization_id);
  end if;
  v_incident := private.save_row(me, 'safety_incidents', null, p_fields || jsonb_build_object(
    'occurredAt', least(v_at, now()),
    'occurredLocal', v_local,
    'siteId', coalesce((select site_id from safety_projects where id = v_project), v_site),
    'contractorId', private.contractor_called(me.organization_id, p_fields ->> 'contractorName'),
    'isHipo', coalesce((p_fields ->> 'isHipo')::boolean, false),
    'isSerious', coalesce((p_fields ->> 'isSerious')::boolean, false)
      or private.is_always_serious(p_fields ->> 'classification')
  ), '{
    classification, description, occurred_at, occurred_local, project_id, site_id, task_id, location, contractor_name,
    contractor_id, lost_days, immediate_actions, is_hipo, is_serious
  }');
  insert into safety_incident_injuries
  select v_incident, me.organization_id, persons
  from private.injured_persons(coalesce(nullif(p_fields -> 'injuredPersons', 'null'), '[]')) persons where persons <> '[]';
  perform private.notify_of_record(person, 'INCIDENT_REPORTED', 'INCIDENT', v_incident)
  from unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person where person <> me.id;
  return v_incident;
exception when data_exception then
  raise exception 'INVALID DATA';
end
$function$;

create or replace function private.air_warnings (
  p_permits uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  -- It was too high when it was last measured, and the newest test has left it out.
  select permit_id, 'GAS_TO_MEASURE', jsonb_build_object('name', gas, 'stated', ppm)
  from (
    select distinct on (permit_id, gas) permit_id, gas, ppm, most, test.id as test_id
    from safety_permit_gas_tests test cross join lateral (values
      ('H₂S', h2s_ppm, limits -> 'h2s' ->> 'value'), ('CO', co_ppm, limits -> 'co' ->> 'value')
    ) measured (gas, ppm, most)
    where permit_id = any (p_permits) and ppm is not null
    order by permit_id, gas, tested_at desc
  ) last_reading
  where ppm > most::numeric and test_id <> (
    select id from safety_permit_gas_tests test where test.permit_id = last_reading.permit_id order by tested_at desc limit 1
  )
  union all
  -- A flame is to begin there, or to go on.
  select id, 'FLAME_WITHOUT_GAS_TEST', '{}' from safety_permits permit
  where id = any (p_permits) and permit_type = 'HOT_WORK' and status in ('READY', 'SUSPENDED') and exists (
    select from safety_permit_checks
    where permit_id = permit.id and section = 'HAZARD' and answer = 'YES' and text_en ~* 'held something flammable'
  ) and not exists (
    select from safety_permit_gas_tests test
    where test.permit_id = permit.id and lel_percent is not null and private.gas_test_counts(permit.id, tested_at)
  )
  union all
  select permit.id, 'FLAME_IN_GAS', jsonb_build_object('stated', lel_percent)
  from safety_permits permit cross join lateral (
    select lel_percent from safety_permit_gas_tests test
    where test.permit_id = permit.id and lel_percent is not null order by tested_at desc limit 1
  ) last_reading
  where permit.id = any (p_permits) and permit_type = 'HOT_WORK' and lel_percent > 0
$function$;

create or replace function private.asset_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  select permit.id, code, more
  from safety_permits permit join safety_permit_assets on permit_id = permit.id
  join safety_equipment equipment on equipment.id = equipment_id
  join private.asset_states(p_organization, array(
    select equipment_id from safety_permit_assets where permit_id = any (p_permits)
  )) state on state.id = equipment_id
  cross join lateral (select jsonb_build_object('typed', concat_ws(' · ', name, asset_code)) as named) machine
  cross join lateral (values
    -- Nobody has ever inspected it, or not for today's use.
    ('ASSET_NEVER_INSPECTED', inspection_status = 'NOT_INSPECTED', named),
    ('ASSET_TO_INSPECT', inspection_status = 'DUE_TODAY' and next_due_at is null, named),
    (
      'CERTIFICATE_ENDS', next_certificate_expiry < private.last_day_of(permit),
      named || jsonb_build_object('day', next_certificate_expiry)
    )
  ) rule (code, is_broken, more)
  where permit.id = any (p_permits) and is_broken
  union all
  select permit_id, 'BARRED_ASSET_TYPED', jsonb_build_object('typed', name)
  from private.barred_assets_typed(p_organization, p_permits)
$function$;

create or replace function private.barred_assets_typed (
  p_organization uuid,
  p_permits      uuid[]
)
  returns table (
    permit_id uuid,
    name      text
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  with typed as materialized (
    select id, words
    from safety_permits permit cross join lateral private.words(concat_ws(
      ' / ', details ->> 'toolsUsed', details ->> 'craneType', details ->> 'slings', details ->> 'shackles',
      details ->> 'rescueEquipment', (
        select instrument from safety_permit_gas_tests test
        where test.permit_id = permit.id and result <> 'RECORDED' order by tested_at desc limit 1
      )
    )) words
    where id = any (p_permits) and words ~ '\d'
  ), asset as materialized (
    select id, concat_ws(' · ', name, asset_code) as name, private.words(code) as code
    from safety_equipment cross join lateral unnest(array[asset_code, serial_number]) code
    where organization_id = p_organization and deleted_at is null and code ~ '\d' and exists (select from typed)
  ), named as materialized (
    select distinct typed.id as permit_id, asset.id, name
    -- A short number alone may be anything.
    from typed join asset on code ~ '[[:alpha:]]|\d{5}' and strpos(words, code) > 0
    where asset.id not in (select equipment_id from safety_permit_assets chosen where chosen.permit_id = typed.id)
  )
  select named.permit_id, named.name
  from named join private.asset_states(p_organization, array(select id from named)) state on state.id = named.id
  where not private.may_be_used(state.status);
end
$function$;

create or replace function private.carry_out_for_permit (
  me       private.member,
  p_id     uuid,
  p_action text,
  p_reason text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_permit safety_permits;
begin
  select * into v_permit from safety_permits where id = p_id for no key update;
  if p_action = 'WARNING' then
    perform private.tell_of_permit(p_id, 'PERMIT_MOC_WARNING', p_reason, me.id);
  elsif p_action in ('SUSPEND', 'STOP')
    and v_permit.status in ('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'READY') then
    raise exception 'THE WORK HAS NOT STARTED: CHOOSE REAPPROVAL OR REVALIDATION';
  elsif private.is_working(v_permit.status) or v_permit.status = 'SUSPENDED' then
    -- Whoever signed or read a permit that is to be approved again does so again before the work goes on.
    if not private.suspend_permit(
      p_id, case p_action when 'REAPPROVAL' then 'MATERIAL_CHANGE' else 'CHANGED_CONDITIONS' end, p_reason, me.id
    ) and p_action = 'REAPPROVAL' then
      perform private.raise_revision(p_id);
    end if;
  elsif p_action = 'REAPPROVAL' and v_permit.status in ('SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'READY') then
    perform private.turn_down(me, v_permit, 'RETURN', p_reason);
    update safety_permits set approved_by = null, approved_at = null, approved_hash = null where id = p_id;
  elsif p_action = 'REVALIDATION' and v_permit.status in ('APPROVED', 'READY') then
    -- Its gas test, for instance, may still be missing: an owner or admin looks at it once all is there.
    perform private.move_permit(p_id, 'APPROVED', p_reason, me.id);
  end if;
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
  select permit_id, 'CHEMICAL_DISCONTINUED', jsonb_build_object('typed', name)
  from safety_permit_chemicals join safety_chemicals on id = chemical_id
  where permit_id = any (p_permits) and status = 'DISCONTINUED'
$function$;

create or replace function private.close_permit (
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
  v_note text := private.typed(p_payload ->> 'reason');
begin
  perform private.check_closure(p_payload ->> 'closureReason', v_note);
  perform private.sign_permit(me, p_permit.id, 'HSE_SUPERVISOR', 'CLOSURE', p_payload);
  perform private.settle_stage(p_permit.id, 'CLOSED', v_note);
  update safety_permits set
    closed_by = me.id, closed_at = now(), closure_reason = p_payload ->> 'closureReason', closure_note = v_note
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'CLOSED', v_note, me.id);
  perform private.tell_of_permit(p_permit.id, 'PERMIT_CLOSED', v_note, me.id, p_role => 'AREA_OWNER');
end
$function$;

create or replace function private.cold_work_warnings (
  p_permits uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  -- Once a renewal begins, the work belongs to that.
  select permit.id, 'COLD_PERMIT_ENDS', jsonb_build_object('name', parent.permit_number, 'at', ends_at)
  from safety_permits permit join safety_permits parent on parent.id = permit.parent_permit_id cross join lateral (
    select max(least(valid_to, max_active_until)) as ends_at
    from private.renewals_of(parent.id) renewal join safety_permits on id = renewal where private.is_live(status)
  ) period
  where permit.id = any (p_permits) and ends_at < permit.valid_from
  union all
  -- Whoever stops the work there does not think of this one.
  select permit.id, 'COLD_PERMIT_ELSEWHERE', jsonb_build_object('number', parent.permit_number, 'typed', project.name)
  from safety_permits permit join safety_permits parent on parent.id = permit.parent_permit_id
    and parent.project_id <> permit.project_id
  join safety_projects project on project.id = parent.project_id
  where permit.id = any (p_permits)
$function$;

create or replace function private.competence_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  select permit_id, 'CERTIFICATE_ENDS', jsonb_build_object('name', name, 'day', competent_until)
  from private.competence_on_permits(p_organization, p_permits) join safety_permits permit on permit.id = permit_id
  join private.crews_by_name(p_permits) crew on crew.id = worker_id where competent_until < private.last_day_of(permit)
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
      'neighbours', private.neighbours_as_signed(p_permit),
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

create or replace function private.contractor_record_of_workforce (
  p_contractor uuid
)
  returns jsonb
  language plpgsql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    select jsonb_build_object('workers', jsonb_build_object(
      'total', count(*),
      'withExpiredCredentials', count(*) filter (where id in (
        select worker_id
        from private.credentials_in_force((select organization_id from contractors where id = p_contractor))
        where state = 'EXPIRED'
      )),
      'medicallyUnfit', count(*) filter (where id in (
        select worker_id from private.last_medical_exams where result = 'UNFIT'
      ))
    ))
    from safety_workers
    where contractor_id = p_contractor and status = 'ACTIVE' and deleted_at is null
  );
end
$function$;

create or replace function private.crew_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  with work as materialized (
    select
      permit, id, permit_type, details,
      coalesce(private.typed(details ->> 'hotWorkPerformer'), private.typed(performer_name)) as performer,
      details ->> case permit_type when 'HOT_WORK' then 'fireWatchName' else 'standbyName' end as watch,
      array(select worker_id from safety_permit_workers where permit_id = permit.id) as workers
    from safety_permits permit where id = any (p_permits)
  ), unnamed as materialized (
    -- Nobody may do such work unknown to others. Whoever takes over a permit for a tank stays outside.
    select id, missing
    from work join (values
      ('CONFINED_SPACE', '{standbyName, emergencyPlan}'::text[]), ('HOT_WORK', '{fireWatchName}'), ('WORK_AT_HEIGHT', '{}'),
      ('ELECTRICAL', '{}'), ('LONE_WORK', '{}')
    ) asked (type, keys) on type = permit_type
    cross join lateral (
      select case
        when workers = '{}' and (performer is null or type = 'CONFINED_SPACE') then '{workers}'::text[] else '{}'
      end || array(
        select key from unnest(keys) key where private.typed(details ->> key) is null
      ) as missing
    ) gap
    where missing <> '{}'
  )
  select id, 'NOT_NAMED', jsonb_build_object('fields', missing) from unnamed
  union all
  -- The same, where it is not said above.
  select id, 'NO_WORKER_CHOSEN', '{}' from work
  where workers = '{}' and exists (select from safety_workers where organization_id = p_organization and deleted_at is null)
    and id not in (select id from unnamed where 'workers' = any (missing))
  union all
  select id, 'OWN_FIRE_WATCH', jsonb_build_object('name', welder)
  from work cross join lateral (
    select coalesce(private.typed(details ->> 'hotWorkPerformer'), (
      select full_name from safety_workers worker where array[worker.id] = workers
    )) as welder
  ) named
  where permit_type = 'HOT_WORK' and private.words(welder) = private.words(watch)
  union all
  select id, 'WATCHES_ELSEWHERE', jsonb_build_object('name', watch, 'names', numbers)
  from work cross join lateral private.other_watches(permit) numbers where watch is not null and numbers <> '{}'
$function$;

create or replace function private.daily_work_of_mails (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify(person, 'PERSON_NOT_MAILED', told, jsonb_build_object('subject', told))
  from (
    select concat_ws(' · ', string_agg(distinct last_error, ' · '), string_agg(distinct message ->> 'to', ', ')) as told
    from private.outbox
    where channel = 'MAIL' and message ->> 'organization' = p_organization::text
      and created_at between now() - interval '24 hours 10 minutes' and now() - interval '10 minutes'
  ) unsent
  cross join unnest(private.people_with_role(p_organization, '{owner, admin}')) person
  where told <> '' and private.transfer_decision(p_organization, 'EMAIL:PROVIDER', 'CONTACT') in ('ALLOW', 'WARNING')
$function$;

create or replace function private.daily_work_of_time_link (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.read_time_later(p_organization, 'workers');
  select private.settle_notices('ROLLCALL_OUTDATED', p_organization);
  select private.notify(
    person, 'ROLLCALL_OUTDATED', coalesce(last_error, ''),
    jsonb_build_object('subject', 'NORVA Time', 'reason', last_error), 'safety_time_links', organization_id
  )
  from safety_time_links
  cross join unnest(private.people_with_role(p_organization, '{owner, admin}')) person
  left join private.outbox
    on channel = 'TIME_LINK' and message = jsonb_build_object('organization', p_organization, 'mode', 'attendance')
  where organization_id = p_organization and sealed_key is not null and isfinite(next_reading_at)
    and coalesce(attendance_until, '-infinity') < now() - interval '6 hours'
$function$;

create or replace function private.deactivate (
  p_user public.users
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_sessions int;
  v_leaver private.member := (
    select (id, organization_id, role)::private.member from private.people where id = p_user.id
  );
  v_held jsonb := private.ask_areas('held', v_leaver, '{"held": {"permitResponsibilities": 0}, "permits": [], "plans": []}');
  v_approvals int := (select count(*) from private.awaiting_approval(array[p_user.id]));
begin
  update users set status = 'suspended' where id = p_user.id;
  update user_signatures set status = 'SUSPENDED' where user_id = p_user.id and status = 'ACTIVE';
  update auth.users set banned_until = now() + interval '100 years' where id = p_user.auth_user_id;
  delete from auth.sessions where user_id = p_user.auth_user_id;
  get diagnostics v_sessions = row_count;
  -- Asked again, as after a lost answer, nobody is told twice.
  if p_user.status <> 'suspended' and (v_approvals > 0 or v_held -> 'permits' <> '[]' or v_held -> 'plans' <> '[]') then
    perform private.notify(
      person, 'PERSON_DEACTIVATED_HANDOFF', p_user.full_name,
      jsonb_strip_nulls(jsonb_build_object(
        'subject', p_user.full_name, 'approvals', v_approvals, 'permits', coalesce((
          select string_agg(number, ', ') from jsonb_array_elements_text(v_held -> 'permits') number
        ), '0'), 'reason', (
          select 'EMERGENCY_PLAN · ' || string_agg(title, ' · ') from jsonb_array_elements_text(v_held -> 'plans') title
        )
      ))
    )
    from unnest(private.people_with_role(p_user.organization_id, '{owner, admin}')) person;
  end if;
  return json_build_object(
    'sessionsRevoked', v_sessions, 'pendingApprovals', v_approvals,
    'permitResponsibilities', v_held #> '{held, permitResponsibilities}'
  );
end
$function$;

create or replace function private.decide_change (
  me       private.member,
  p_change public.safety_moc,
  p_action text,
  p_note   text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_status text := case
    when p_action = 'REJECT' then 'REJECTED'
    when p_change.status = 'SUBMITTED' then 'APPROVED'
    else 'IMPLEMENTED'
  end;
  v_permits uuid[];
begin
  if not private.awaits_decision(p_change) then
    raise exception 'THIS CHANGE REQUEST IS NOT AWAITING A DECISION';
  elsif me.role <> 'owner' and me.id is distinct from p_change.approver_id then
    raise exception 'ONLY THE CHOSEN APPROVER OR THE OWNER MAY DECIDE';
  elsif me.id = p_change.created_by then
    raise exception 'THE REQUESTER CANNOT APPROVE THEIR OWN CHANGE';
  elsif p_action = 'REJECT' and p_note is null then
    raise exception 'A REASON IS REQUIRED TO REJECT';
  end if;
  update safety_moc set status = v_status, decided_at = now(), decision_note = p_note where id = p_change.id;
  if p_action = 'REJECT' then
    v_permits := array(select (permit).id from private.permits_of_change(p_change.id) where reason = 'NAMES_IT');
    perform private.hold_permits(v_permits);
    perform private.carry_out_for_permit(me, id, 'REAPPROVAL', p_change.moc_number || ' · ' || p_note)
    from unnest(v_permits) id;
  end if;
  perform private.settle_notices('MOC_APPROVAL_REQUESTED', p_change.id);
  perform private.notify_of_record(
    p_change.created_by, case p_action when 'REJECT' then 'MOC_REJECTED' else 'MOC_APPROVED' end, 'MOC', p_change.id
  );
end
$function$;

create or replace function private.emergency_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  select permit.id, 'EMERGENCY', jsonb_build_object('typed', left(report.description, 300))
  from safety_permits permit join safety_emergency_reports report on report.organization_id = p_organization
  where permit.id = any (p_permits) and report.status <> 'RESOLVED' and (report.project_id = permit.project_id) is not false
$function$;

create or replace function private.form_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  select permit.id, 'LIMIT_CHANGED', jsonb_build_object('textEn', text_en, 'textAr', text_ar, 'nowEn', now_en, 'nowAr', (
    private.with_limits(form_ar, p_organization, project_id)
  ))
  from safety_permits permit join safety_permit_checks on permit_id = permit.id
  cross join lateral private.with_limits(form_en, p_organization, project_id) now_en
  where permit.id = any (p_permits) and status in ('SUBMITTED', 'UNDER_REVIEW') and now_en <> text_en
  union all
  -- The form asks for one, and goes on without it.
  select id, 'CHANGE_NOT_REQUESTED', '{}' from safety_permits permit
  where id = any (p_permits) and status in ('SUBMITTED', 'UNDER_REVIEW') and exists (
    select from safety_permit_checks
    where permit_id = permit.id and requires_link = 'MOC' and answer = 'YES' and linked_id is null
  )
$function$;

create or replace function private.go_on_erasing (
  p_worker uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_erasure private.unfinished_erasures;
  v_worker safety_workers;
  v_new_name text := private.name_of_erased(p_worker);
  v_name text;
  v_number text;
  v_digits text;
  v_phone text;
  v_accidents text;
  v_is_alone boolean;
  v_table record;
  v_read bigint := 0;
begin
  select * into v_erasure from private.unfinished_erasures where worker_id = p_worker for update;
  v_worker := jsonb_populate_record(null::safety_workers, v_erasure.worker);
  v_name := private.pattern_of_name(v_worker.organization_id, v_worker.full_name)
    -- Where two have one name, their codes follow it.
    || coalesce('( · ' || private.pattern_of_text(v_worker.worker_code) || ')?', '');
  v_number := case when length(v_worker.national_id) > 5 then private.pattern_of_text(v_worker.national_id) end;
  v_digits := right(regexp_replace(v_worker.phone, '\D', '', 'g'), 9);
  -- Crews are often registered with their foreman's number, which tells nobody apart.
  v_phone := case when length(v_digits) > 6 and not exists (
    select from (
      select phone from safety_workers where organization_id = v_worker.organization_id
      union all
      select phone from contractors where organization_id = v_worker.organization_id
    ) others
    where right(regexp_replace(phone, '\D', '', 'g'), 9) = v_digits
  ) then regexp_replace(v_digits, '(.)(?=.)', '\1[ ().-]*', 'g') end;
  v_is_alone := private.spoken(v_worker.full_name) ~ ' ' and not exists (
    select from private.known_names(v_worker.organization_id)
    where name = private.spoken(v_worker.full_name) and worker_id is distinct from p_worker
  );
  -- An earlier call may have renamed them there.
  v_accidents := (
    select string_agg(incident_id::text, '|')
    from safety_incident_injuries cross join jsonb_to_recordset(injured_persons) hurt (name text)
    where organization_id = v_worker.organization_id
      and private.spoken(name) in (private.spoken(v_worker.full_name), private.spoken(v_new_name))
  );

  for v_table in
    select *, pg_table_size(id) as size from private.written_tables()
    where belongs is not null and id <> all (v_erasure.searched) order by size, id
  loop
    if v_read > 0 and v_read + v_table.size > 50000000 then
      update private.unfinished_erasures set searched = v_erasure.searched where worker_id = p_worker;
      return;
    end if;
    execute format($sql$
      with about as materialized (
        select place, words, regexp_replace(
          words, case when strpos(words, $4) > 0 or words ~* $6 then $2 else $7 end, $5, 'gi'
        ) as forgotten
        from (select ctid as place, kept, kept::text as written from %1$s kept where %2$s offset 0) told
          cross join lateral (select to_jsonb(told.kept)::text as words offset 0) row
        where written ~* $3 or strpos(written, $4) > 0
      ), untranslated as (
        delete from learned_translations where organization_id = $1 and source_hash in (
          select sha256(convert_to(leaf #>> '{}', 'UTF8'))
          from about, jsonb_path_query(words::jsonb, '$.** ? (@.type() == "string")') leaf
          where forgotten <> words and leaf::text ~* $2
        )
      )
      update %1$s kept set (%3$s) = (
        select %3$s from jsonb_populate_record(kept, forgotten::jsonb - private.fixed_columns(%4$s, words::jsonb))
      )
      from about where kept.ctid = place and forgotten <> words
    $sql$, v_table.id::regclass, v_table.belongs, v_table.columns, v_table.id)
    using v_worker.organization_id, concat_ws('|', v_name, v_number, '(\+[0-9]{1,3} ?)?[0-9]*' || v_phone),
      -- Without what stands around a name, which would make the search five times as long.
      nullif(concat_ws(
        '|', case when v_is_alone then private.pattern_of_text(private.spoken(v_worker.full_name)) end, v_number, v_phone
      ), ''), p_worker::text, v_new_name, nullif(concat_ws('|', v_number, v_phone, v_accidents), ''),
      -- After a title, as in "Dr. Taha Hussein", it is somebody else as well.
      concat('(?<!([[:alnum:]&]|[[:alpha:]][.])\s+)', v_name, '(?!(\s+|-)[[:alnum:]&])');
    v_read := v_read + v_table.size;
    v_erasure.searched := v_erasure.searched || v_table.id::regclass;
  end loop;

  -- Of what was signed, only his own place in the crew changes.
  update safety_permit_signoffs set content = content || jsonb_build_object('workers', (
    select jsonb_agg(case
      when worker ->> 'id' = p_worker::text then worker || jsonb_build_object('name', v_new_name, 'number', null)
      else worker
    end order by place)
    from jsonb_array_elements(content -> 'workers') with ordinality listed (worker, place)
  ))
  where permit_id in (select id from safety_permits where organization_id = v_worker.organization_id)
    and content -> 'workers' @> jsonb_build_array(jsonb_build_object('id', p_worker)) and not private.is_held('PERMIT', permit_id);
  update safety_portal_submissions set payload = payload - '{nationalId, phone, workerCode, notes}'::text[]
  where organization_id = v_worker.organization_id and (worker_id = p_worker or payload ->> 'fullName' = v_new_name);
  update safety_worker_reports set reporter_name = null, reporter_contact = null, worker_code = null, anonymous = true
  where organization_id = v_worker.organization_id
    and (lower(worker_code) = lower(v_worker.worker_code) or reporter_name = v_new_name);
  delete from private.unfinished_erasures where worker_id = p_worker;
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
    p_permit.id, 'PERMIT_CLOSED', (select name from private.people where id = me.id), me.id, case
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
    where private.is_working(status) or status in ('APPROVED', 'READY', 'SUSPENDED')
  loop
    perform private.revise_suspended(v_permit);
    update safety_permit_workers set acknowledged_revision = null
    where permit_id = v_permit.id and v_permit.status in ('APPROVED', 'READY');
    perform private.tell_of_permit(v_permit.id, 'PERMIT_MOC_WARNING', concat(v_plan.plan_number, ' r', v_plan.revision), p_actor);
  end loop;
end
$function$;

create or replace function private.is_same_place (
  p_one   private.place,
  p_other private.place
)
  returns boolean
  language sql
  immutable
  AS $function$
  select private.may_lie_in(p_one, p_other) and p_one.numbers <@ p_other.numbers and p_other.numbers <@ p_one.numbers
    and (private.tags_of(p_one) <@ private.tags_of(p_other) or private.tags_of(p_other) <@ private.tags_of(p_one))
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
  -- A released one is never applied again. Until the approval, anybody who writes permits can name another.
  select
    permit_id, case plan.status when 'RELEASED' then 2 else 3 end, 'ISOLATION_NOT_VERIFIED',
    jsonb_build_object('name', private.isolation_name(plan))
  from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
  join safety_permits permit on permit.id = permit_id
  where permit_id = any (p_permits) and plan.status <> 'VERIFIED'
    -- Once a crew has handed back, the next one proves it dead anew. What goes on around it goes on.
    and not (plan.status = 'APPLIED' and private.is_working(permit.status))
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
begin
  return query
  with recent as materialized (
    -- Of what was renewed its renewal tells.
    select permit, private.place_of(private.words(area)) as place from safety_permits permit
    where organization_id = p_organization and (suspended_reason is not null or handback is not null) and status <> 'EXTENDED'
      and (valid_to > now() - interval '30 days' or private.holds_area(permit))
  ), done as materialized (
    -- General work may be anything: it ends nothing.
    select (permit).permit_type, (permit).project_id, (permit).effective_start, place
    from recent where (permit).handback ->> 'proposedReason' = 'WORK_COMPLETED' and (permit).permit_type <> 'GENERAL'
  ), test as materialized (
    select
      test.*, permit_type, project_id, zone_id, area, private.place_of(private.words(area)) as place,
      h2s_ppm > (limits #>> '{h2s,value}')::numeric as has_h2s, co_ppm > (limits #>> '{co,value}')::numeric as has_co
    from safety_permit_gas_tests test join safety_permits permit on permit.id = permit_id
    where test.organization_id = p_organization and tested_at > now() - interval '30 days' and made_under is null
      and result <> 'RECORDED'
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
          else 4
        end, (permit).handed_back_at, array[(permit).permit_type, 'GENERAL'], (permit).handback ->> 'outstandingActions'
      from recent where (permit).handback ->> 'outstandingActions' is not null
    ) left_behind
    where since > now() - interval '30 days' and not exists (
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
      case when severity = 'CRITICAL' then 2 when is_grave then 3 when types is null then 7 else 5 end, observation.created_at,
      location, null, observation.project_id, null, null, null, types, null, observation.description, null, false, 'OBSERVATION',
      observation.id
    from safety_observations observation
    left join safety_corrective_actions action on action.id = corrective_action_id
    cross join lateral (
      select severity in ('HIGH', 'CRITICAL') or stop_work and permit_id is null as is_grave
    ) judged
    cross join lateral (select case
      when is_grave or category = 'OTHER' then null
      when category = 'SCAFFOLDING' then '{WORK_AT_HEIGHT}'
      when category in ('FIRE', 'CHEMICALS') then array[category, 'HOT_WORK']
      when category = 'ELECTRICAL' then '{ELECTRICAL, ISOLATION}'
      when category in ('EXCAVATION', 'TRAFFIC') then array[category, 'GENERAL']
      -- Of the others some are called as the work is.
      else array[category]
    end as types) concerned
    where observation.organization_id = p_organization and observation.status <> 'CLOSED'
      and observation_type <> 'GOOD_PRACTICE' and (is_grave or severity = 'MEDIUM')
      and (action.status in ('DONE', 'VERIFIED')) is not true
    union all
    -- What has to be done about a danger that a worker has reported, until it is: the worker's own words may name somebody. Of work that
    -- was stopped for it the permit tells, which knows when that is over.
    select
      case risk when 'CRITICAL' then 2 when 'MEDIUM' then 7 else 3 end, action.created_at, location, null, action.project_id, null,
      null, null, null, null, title, null, false, 'CORRECTIVE_ACTION', action.id
    from safety_corrective_actions action join safety_worker_reports report on report.id = source_id
    where action.organization_id = p_organization and action.status in ('OPEN', 'IN_PROGRESS')
      and report_type not in ('SUGGESTION', 'FEEDBACK') and risk is distinct from 'LOW'
      and (stop_permit_id is null or stop_decision = 'CONTINUE')
    union all
    -- Nobody closes a near miss soon. One that could have killed is known until what has to be done about it is.
    select
      3, occurred_at, location, null, project_id, null, null, null, null, classification, description, null,
      classification in ('FATALITY', 'LOST_TIME', 'RESTRICTED_WORK', 'MEDICAL_TREATMENT', 'FIRST_AID')
        or exists (select from safety_incident_injuries where incident_id = incident.id),
      'INCIDENT', id
    from safety_incidents incident
    where organization_id = p_organization and classification <> 'OCCUPATIONAL_ILLNESS' and (
      status <> 'CLOSED' and occurred_at > now() - interval '3 days'
      or is_hipo and exists (
        select from safety_corrective_actions action where source_id = incident.id and action.status in ('OPEN', 'IN_PROGRESS')
      )
    )
    union all
    -- What is bridged or taken out for a while.
    select
      3, coalesce(start_date, created_at), area, null, project_id, null, null, null, null, null, title, null, false, 'MOC', id
    from safety_moc
    where organization_id = p_organization and change_type = 'TEMPORARY' and status = 'IMPLEMENTED'
      and risk_after is distinct from 'LOW'
    union all
    -- It has to be repaired, and may be used until then.
    select
      6, finding.created_at, concat_ws(' · ', equipment.name, asset_code), null, null, null, null, equipment_id, '{}', null,
      concat_ws(' · ', finding.description, finding.notes), concat_ws(' · ', item.name_ar, finding.notes), false, 'EQUIPMENT', equipment_id
    from safety_findings finding join safety_equipment equipment on equipment.id = equipment_id
    left join safety_inspection_template_items item on item.id = template_item_id
    where finding.organization_id = p_organization and finding.status = 'OPEN' and defect_category = 'B'
  )
  select
    rank, since, area, coalesce(place, private.place_of(private.words(area))), project_id, zone_id, plans,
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
    select * from private.known_places(p_organization)
  ), met as (
    -- The same words are read once. Two tanks may have the same bad air.
    select distinct on (reader.id, coalesce(typed, record_id::text), case kind when 'GAS_TEST_FAILED' then area end)
      reader.id as reader_id, known.*
    from unnest(p_readers) reader join known on (
      (known.project_id <> reader.project_id) is not true and (
        (
          known.types is null or reader.permit_type = any (known.types)
          -- Energy is also isolated for other work.
          or 'ISOLATION' = any (known.types) and reader.plans <> '{}'
        ) and (
          known.zone_id = reader.zone_id
          -- "Inside" alone names no place.
          or (known.zone_id <> reader.zone_id) is not true and private.may_lie_in(known.place, reader.place)
            and '{}' not in ((known.place).words, (reader.place).words)
        )
        or known.points && reader.points
      )
      or known.plans && reader.plans or known.machine_id = any (reader.machines) or known.record_id = any (reader.shifts)
    )
    where (record_id = any (told)) is not true and (kind in ('GAS_TEST_FAILED', 'REJECTED') and record_id = reader.id) is not true
    order by reader.id, coalesce(typed, record_id::text), case kind when 'GAS_TEST_FAILED' then area end, rank, since desc
  ), ranked as materialized (
    select
      *, row_number() over (partition by reader_id order by rank, since desc) as nth, count(*) over (partition by reader_id) as total
    from met
    -- What is left to do under locks stands with them.
    where (rank in (4, 8) and (reader_id, record_id) in (select reader_id, record_id from met where rank = 3)) is not true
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

create or replace function private.let_time_act (
  p_permit uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_permit safety_permits;
  v_before text;
  v_at timestamptz;
  v_turn text;
begin
  loop
    select * into v_permit from safety_permits where id = p_permit for no key update;
    v_before := coalesce(v_before, v_permit.status);
    select at, turn into v_at, v_turn from private.next_turn(v_permit);
    exit when v_turn is null or v_at > now();
    case v_turn
      when 'EXPIRED' then perform private.end_permit(
        p_permit, case when v_permit.valid_to <= v_at then 'VALIDITY_ENDED' else 'MAX_DURATION_REACHED' end, v_at
      );
      when 'NOT_TAKEN_OVER' then perform private.end_permit(p_permit, 'HANDOVER_NOT_ACCEPTED', v_at);
      when 'WINDOW_ENDED' then
        perform private.ask_for_handover(v_permit, (
          select role from safety_permit_responsibilities where permit_id = p_permit order by window_end limit 1
        ), null, null, v_at);
    end case;
  end loop;
  if v_permit.status <> v_before then
    perform private.tell_of_permit(p_permit, case v_permit.status
      when 'HANDOVER_REQUIRED' then 'PERMIT_HANDOVER'
      else 'PERMIT_EXPIRED'
    end, (
      select trigger from safety_permit_transitions where permit_id = p_permit order by id desc limit 1
    ), null, case
      -- Their work has to stop.
      when private.is_working(v_before) and not private.is_working(v_permit.status) then 'CRITICAL'
      else 'NORMAL'
    end, case when v_permit.effective_start is null then 'REQUESTER' end);
  end if;
end
$function$;

create or replace function private.lift_warnings (
  p_permits uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  select id, code, jsonb_build_object('planned', rule.planned, 'stated', rule.stated)
  from safety_permits cross join lateral private.lift_of(id) lift cross join lateral (
    select private.measure(details, 'loadWeightTonnes') as load, private.measure(details, 'radiusM') as radius
  ) typed
  cross join lateral (values
    ('LIFT_BEYOND_CRANE', bears, load, load > bears),
    ('LIFT_BEYOND_PLAN', heaviest, load, load > heaviest),
    -- Plans reckon with up to a tenth more than a load weighs.
    ('LIFT_LIGHTER_THAN_PLAN', lift.planned, load, load > 0 and lift.planned > load * 1.1),
    ('LIFT_FURTHER_THAN_PLAN', reach, radius, radius > reach)
  ) rule (code, planned, stated, is_broken)
  where id = any (p_permits) and permit_type = 'LIFTING' and is_broken
$function$;

create or replace function private.make_ready (
  p_permit public.safety_permits,
  p_actor  uuid,
  p_note   text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  perform private.move_permit(p_permit.id, 'READY', null, p_actor);
  perform private.tell_of_permit(p_permit.id, 'PERMIT_APPROVED', p_note, p_actor, p_role => 'REQUESTER');
  perform private.tell_of_neighbours(waiting)
  from private.permit_overlaps(p_permit.organization_id, array(
    select (near.other).id from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) near
    where conflicts and (near.other).status = 'APPROVED'
  )) blocked
  join safety_permits waiting on waiting.id = blocked.permit_id
  where (blocked.other).id = p_permit.id and verdict = 'BLOCK';
end
$function$;

create or replace function private.may_begin_without_others (
  p_permit  public.safety_permits,
  p_workers uuid[]
)
  returns boolean
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.notify (
  p_recipient   uuid,
  p_type        text,
  p_body        text  default ''::text,
  p_data        jsonb default '{}'::jsonb,
  p_entity_type text  default null::text,
  p_entity_id   uuid  default null::uuid,
  p_priority    text  default 'NORMAL'::text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  insert into notifications (
    organization_id, recipient_user_id, type, priority, title, body, data, related_entity_type, related_entity_id
  )
  -- Everybody's browser asks for the newest again and again.
  select organization_id, id, p_type, case
    -- Whoever reads one of these may have to stop at once.
    when p_type in (
      'PERMIT_SUSPENDED', 'PERMIT_MATERIAL_CHANGE', 'PERMIT_ISOLATION_LOST', 'LONE_WORKER_MISSED_CHECKIN', 'DANGEROUS_DEFECT',
      'CRITICAL_CONTROL_FAILED', 'SAFETY_OBSERVATION_CRITICAL'
    ) then 'CRITICAL'
    else p_priority
  end, initcap(replace(p_type, '_', ' ')), left(p_body, 1000), (
    select coalesce(jsonb_object_agg(
      key, case jsonb_typeof(value) when 'string' then to_jsonb(left(value #>> '{}', 1000)) else value end
    ), '{}') from jsonb_each(p_data)
  ), p_entity_type, p_entity_id
  from users where id = p_recipient and status = 'active'
$function$;

create or replace function private.notify_of_record (
  p_recipient uuid,
  p_notice    text,
  p_type      text,
  p_id        uuid,
  p_data      jsonb default '{}'::jsonb,
  p_priority  text  default 'NORMAL'::text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_kind private.record_kinds := private.record_kind(p_type);
  v_name text := (select name from private.titles_of(p_type, array[p_id]));
begin
  perform private.notify(
    p_recipient, p_notice, coalesce(v_name, ''),
    jsonb_build_object('recordType', v_kind.key, 'subject', v_name) || p_data,
    coalesce(v_kind.notified_as, v_kind.records::text), p_id, p_priority
  );
end
$function$;

create or replace function private.open_stage (
  p_permit   uuid,
  p_stage    text,
  p_assignee uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_permits set current_stage = p_stage, current_assignee = p_assignee where id = p_permit;
  insert into safety_permit_route (permit_id, revision, stage, assignee_id)
  select id, revision, p_stage, p_assignee from safety_permits where id = p_permit;
  perform private.notify_of_record(
    person, 'PERMIT_ACTION_REQUIRED', 'PERMIT', p_permit, jsonb_build_object('requiredAction', p_stage)
  )
  from safety_permits, unnest(private.who_acts(organization_id, p_assignee, private.permit_roles())) person where id = p_permit;
end
$function$;

create or replace function private.permit_warnings (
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
  v_codes text[] := private.warning_codes();
begin
  return query
  select found.permit_id, jsonb_agg(
    jsonb_strip_nulls(jsonb_build_object('code', code, 'isMinor', is_minor) || more)
    order by is_minor nulls first, array_position(v_codes, code), more ->> 'typed', more ->> 'name'
  )
  from (
    select * from private.emergency_warnings(p_organization, v_permits)
    union all select * from private.cold_work_warnings(v_permits)
    union all select * from private.zone_warnings(p_organization, v_permits)
    union all select * from private.chemical_warnings(p_organization, v_permits)
    union all select * from private.place_warnings(p_organization, v_permits)
    union all select * from private.air_warnings(v_permits)
    union all select * from private.plan_warnings(v_permits)
    union all select * from private.lift_warnings(v_permits)
    union all select * from private.crew_warnings(p_organization, v_permits)
    union all select * from private.asset_warnings(p_organization, v_permits)
    union all select * from private.protective_equipment_warnings(p_organization, v_permits)
    union all select * from private.competence_warnings(p_organization, v_permits)
    union all select * from private.project_warnings(p_organization, v_permits)
    union all select * from private.form_warnings(p_organization, v_permits)
    union all select * from private.signature_warnings(v_permits)
  ) found
  left join lateral (
    select true as is_minor where array_position(v_codes, code) > array_position(v_codes, 'MINOR') or more ->> 'isMinor' = 'true'
  ) judged on true
  group by found.permit_id;
end
$function$;

create or replace function private.place_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  select known.id, 'KNOWN_PLACES', jsonb_build_object(
    'isMinor', is_minor, 'places', part.places,
    -- Those that are not shown come after the last.
    'count', case when last < jsonb_array_length(known.places) then last else known.count end - first + 1
  )
  from private.known_to(p_organization, array(
    select (
      id, permit_type, private.place_of(private.words(area)), project_id, zone_id, plans, private.lock_points(plans),
      array(select equipment_id from safety_permit_assets where permit_id = permit.id), array[id, renewed_from_id],
      case status when 'SUSPENDED' then array[id, parent_permit_id] else '{}' end
    )::private.place_reader
    from safety_permits permit cross join lateral (
      select array(select plan_id from safety_permit_isolations where permit_id = permit.id) as plans
    ) locked
    where id = any (p_permits)
  )) known cross join lateral (
    select place -> 'isMinor' as is_minor, jsonb_agg(place order by nth) as places, min(nth) as first, max(nth) as last
    from jsonb_array_elements(known.places) with ordinality one (place, nth) group by 1
  ) part
$function$;

create or replace function private.plan_warnings (
  p_permits uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  -- Whoever assessed the risks left it to those who are there. A step of which the library knows nothing names no hazard.
  select permit.id, 'TO_VERIFY_ON_SITE', jsonb_build_object(
    'typed', string_agg(distinct hazard_identification, ' · '),
    'typedAr', string_agg(distinct coalesce(hazard_title_ar, hazard_identification), ' · ')
  )
  from safety_permits permit join safety_risk_assessment_rows hazard on hazard.risk_assessment_id = permit.risk_assessment_id
  where permit.id = any (p_permits) and applicability = 'REQUIRES_FIELD_VERIFICATION' and effective_start is null
    and (hazard_id is not null or factor_hazard_code is not null or ai_not_in_library)
  group by permit.id
  union all
  select permit.id, 'ASSESSMENT_OF_OTHER_WORK', jsonb_build_object('typed', title)
  from safety_permits permit join safety_risk_assessments assessment on assessment.id = permit.risk_assessment_id
  where permit.id = any (p_permits) and permit.method_statement_id is not null
    and assessment.method_statement_id not in (select private.versions_of_statement(permit.method_statement_id))
  union all
  select id, 'STATEMENT_REPLACED', jsonb_build_object('id', newer)
  from safety_permits cross join lateral private.version_in_force(method_statement_id) newer
  where id = any (p_permits) and method_statement_id is not null and newer <> method_statement_id
  union all
  -- The task behind the statement said so; the statement's next version is to answer it.
  select permit.id, code, jsonb_build_object('stated', round((outputs -> 'twaUgM3')::numeric, 1))
  from safety_permits permit join safety_method_statements statement on statement.id = permit.method_statement_id
  cross join lateral (
    select distinct on (outputs ->> 'kind') outputs, created_at as measured_at from safety_calculations
    where task_id = statement.task_id order by outputs ->> 'kind', created_at desc
  ) latest
  cross join lateral (values
    ('SILICA_ABOVE_LIMIT', outputs -> 'abovePel' = 'true'),
    ('NOISE_ABOVE_LIMIT', 'false' in (outputs -> 'exposureCompliant', outputs -> 'impulsePeakCompliant'))
  ) rule (code, is_broken)
  where permit.id = any (p_permits) and is_broken and (previous_version_id is null or measured_at > statement.created_at)
$function$;

create or replace function private.project_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  -- Nothing that a project asks for stops such work.
  select permit.id, 'NO_PROJECT_CHOSEN', '{}'::jsonb from safety_permits permit
  where permit.id = any (p_permits) and permit.project_id is null and exists (
    select from safety_projects project where project.organization_id = p_organization and project.status <> 'CLOSED' and (
      exists (
        select from safety_critical_controls control
        where control.project_id = project.id and control.status = 'ACTIVE' and permit_type = any (permit_types)
          and coalesce(effective_to, 'infinity') >= (select private.today(p_organization))
      ) or exists (
        select from safety_competency_requirements requirement
        where requirement.organization_id = p_organization and active and effect = 'BLOCK'
          and (scope_type, scope_key) in (('PROJECT', project.id::text), ('SITE', site_id::text))
      )
    )
  )
  union all
  select permit.id, 'PROJECT_ON_HOLD', jsonb_build_object('typed', name)
  from safety_permits permit join safety_projects project on project.id = permit.project_id
  where permit.id = any (p_permits) and project.status = 'ON_HOLD'
$function$;

create or replace function private.protective_equipment_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  select permit.id, concat(item, '_WORN'), jsonb_build_object('name', name, 'day', replacement_due)
  from private.crews_by_name(p_permits) crew join safety_permit_workers on worker_id = crew.id
  join safety_permits permit on permit.id = permit_id cross join lateral (
    select distinct on (item) item, replacement_due from safety_ppe_issues
    where worker_id = crew.id and returned_at is null order by item, issued_at desc, created_at desc
  ) given
  where permit.id = any (p_permits) and replacement_due <= (select private.today(p_organization)) and (
    item = 'RESPIRATOR' or item = 'HARNESS' and permit_type in ('WORK_AT_HEIGHT', 'CONFINED_SPACE')
  )
$function$;

create or replace function private.remind (
  p_recipients uuid[],
  p_notice     text,
  p_type       text,
  p_id         uuid,
  p_due        timestamp with time zone,
  p_data       jsonb                    default '{}'::jsonb,
  p_part       uuid                     default null::uuid
)
  returns boolean
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  -- Whoever becomes responsible for it later is still to be reminded.
  if not exists (select from users where id = any (p_recipients) and status = 'active') then
    return false;
  end if;
  insert into private.reminders (subject_id, notice, due)
  values (coalesce(p_part, p_id), concat_ws(' ', p_notice, p_data ->> 'noticeType'), p_due)
  on conflict do nothing;
  if not found then
    return false;
  end if;
  -- Whoever answers for it in two ways is reminded once.
  perform private.notify_of_record(recipient, p_notice, p_type, p_id, p_data)
  from (select distinct unnest(p_recipients) as recipient) reminded;
  return true;
exception when others then
  raise warning 'reminder % of % failed: %', p_notice, p_id, sqlerrm;
  return false;
end
$function$;

create or replace function private.renew_permit (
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
$function$;

create or replace function private.request_handover (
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
  v_role text := p_payload ->> 'role';
  v_incoming uuid := (p_payload ->> 'nextUserId')::uuid;
  v_holder uuid := (select user_id from safety_permit_responsibilities where permit_id = p_permit.id and role = v_role);
begin
  if v_holder is null then
    raise exception 'NOBODY HOLDS THIS RESPONSIBILITY ON THE PERMIT';
  elsif v_role <> all (private.handover_roles(me, p_permit.id)) then
    raise exception 'ONLY THE PERSON RESPONSIBLE, THE OWNER OR AN ADMIN MAY START A HANDOVER';
  elsif v_incoming = v_holder then
    raise exception 'THE INCOMING PERSON MUST BE SOMEONE ELSE';
  elsif v_incoming is not null then
    perform private.require_candidate(v_incoming, v_role, p_permit);
  end if;
  perform private.ask_for_handover(p_permit, v_role, v_incoming, me.id, now());
  perform private.tell_of_permit(p_permit.id, 'PERMIT_HANDOVER', v_role, me.id);
  perform private.notify_of_record(v_incoming, 'PERMIT_HANDOVER', 'PERMIT', p_permit.id, jsonb_build_object('reason', v_role))
  where v_incoming is not null;
  perform private.tell_of_open_handovers(p_permit.organization_id);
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
$function$;

create or replace function private.resume_permit (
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
  v_hash text := private.permit_fingerprint(p_permit);
begin
  perform private.require_clear(p_permit, 4, 'THE PERMIT CANNOT BE RESUMED');
  perform private.sign_permit(me, p_permit.id, 'HSE_SUPERVISOR', 'APPROVAL', p_payload);
  update safety_permits set suspended_reason = null, approved_hash = v_hash,
    approved_by = case when approved_hash = v_hash then approved_by else me.id end,
    approved_at = case when approved_hash = v_hash then approved_at else now() end
  where id = p_permit.id;
  perform private.move_permit(p_permit.id, 'RESUMED', null, me.id);
  perform private.tell_of_permit(p_permit.id, 'PERMIT_RESUMED', null, me.id);
  -- Whoever answered for it until now has heard of it.
  perform private.take_responsibility(p_permit.id, 'SAFETY_OFFICER', me.id, null);
end
$function$;

create or replace function private.save_worker (
  me       private.member,
  p_worker uuid,
  p_fields jsonb
)
  returns uuid
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_columns text[] := '{full_name, worker_code, national_id, job_title, employer_type, employer_name, contractor_id,
    project_id, phone, notes, hazardous_work, remote_area, status}';
  v_id uuid;
begin
  if p_worker is null then
    v_columns := v_columns || 'created_by'::text;
    p_fields := p_fields || jsonb_build_object('createdBy', me.id);
  else
    perform private.check_worker(me, p_worker);
  end if;
  perform private.check_place(me, p_project => private.typed(p_fields ->> 'projectId')::uuid);
  if private.typed(p_fields ->> 'contractorId') is not null and not exists (
    select from contractors where id = (p_fields ->> 'contractorId')::uuid and organization_id = me.organization_id
  ) then
    raise exception 'CONTRACTOR NOT FOUND IN THIS ORGANIZATION';
  end if;
  if p_fields ? 'nationalId' then
    p_fields := p_fields || jsonb_build_object(
      'nationalId', private.national_id(me.organization_id, p_fields ->> 'nationalId')
    );
  end if;
  -- "Own employee" is what the form begins with.
  if private.typed(p_fields ->> 'contractorId') is null
    and private.contractor_called(me.organization_id, p_fields ->> 'employerName') is not null then
    p_fields := p_fields || '{"employerType": "CONTRACTOR"}';
  end if;
  v_id := private.save_row(me, 'safety_workers', p_worker, p_fields, v_columns);
  update safety_workers worker set contractor_id = employer.id
  from safety_workers saved cross join lateral (
    select case
      when saved.employer_type = 'OWN' then null
      when saved.contractor_id is null or p_fields ? 'employerName' and private.typed(p_fields ->> 'contractorId') is null
        then coalesce(private.contractor_called(me.organization_id, saved.employer_name), saved.contractor_id)
      else saved.contractor_id
    end
  ) employer (id)
  where saved.id = v_id and worker.id = v_id and worker.contractor_id is distinct from employer.id;
  return v_id;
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
    select concat_ws(' ', id, md5(points::text)) from safety_permit_isolations join safety_isolation_plans on id = plan_id
    where permit_id = p_permit.id order by id
  ), 'liftPlans', array(select private.lift_plans_of(p_permit.id) order by 1), 'stopped', nullif(concat_ws(
    ' · ', p_permit.suspended_reason, (
      select suspended_reason from safety_permits earlier cross join lateral private.stop_by_person(earlier)
      where earlier.id = p_permit.renewed_from_id and p_permit.effective_start is null
    )
  ), ''));
end
$function$;

create or replace function private.settle_compliance_record (
  me       private.member,
  p_kind   text,
  p_id     uuid,
  p_before jsonb
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  case p_kind
    when 'ASSESSMENT' then
      perform private.check_assessment(one, jsonb_populate_record(null::compliance_assessments, p_before))
      from compliance_assessments one where id = p_id;
      update compliance_assessments set decided_by = me.id, decided_at = now()
      where id = p_id and status in ('APPLICABLE', 'NOT_APPLICABLE') and status is distinct from p_before ->> 'status';
      update compliance_assessments set decided_by = null, decided_at = null
      where id = p_id and status not in ('APPLICABLE', 'NOT_APPLICABLE');
    when 'CONTROL' then
      perform private.check_control(one, jsonb_populate_record(null::compliance_controls, p_before))
      from compliance_controls one where id = p_id;
      update compliance_controls set verified_by = me.id, verified_at = now()
      where id = p_id and status = 'EVIDENCE_VERIFIED' and status is distinct from p_before ->> 'status';
      update compliance_controls set verified_by = null, verified_at = null
      where id = p_id and status <> 'EVIDENCE_VERIFIED';
    when 'INCIDENT' then
      perform private.check_incident(one, jsonb_populate_record(null::security_incidents, p_before))
      from security_incidents one where id = p_id;
      update security_incidents set
        -- Whoever sends a notification at once has warned by it.
        early_warning_sent_at = coalesce(early_warning_sent_at, case
          when stage in ('EARLY_WARNING_SENT', 'NOTIFIED', 'PROGRESS_REPORTED', 'FINAL_REPORTED') then now()
        end),
        notification_sent_at = coalesce(notification_sent_at, case
          when stage in ('NOTIFIED', 'PROGRESS_REPORTED', 'FINAL_REPORTED') then now()
        end),
        final_report_sent_at = coalesce(final_report_sent_at, case stage when 'FINAL_REPORTED' then now() end)
      where id = p_id;
      perform private.notify(person, 'SECURITY_INCIDENT', title, jsonb_build_object('subject', title), 'security_incidents', p_id)
      from security_incidents, unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person
      where id = p_id and p_before is null and person <> me.id;
    when 'VULNERABILITY' then
      perform private.check_vulnerability(one, jsonb_populate_record(null::security_vulnerabilities, p_before))
      from security_vulnerabilities one where id = p_id;
    else null;
  end case;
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
      p_permit.requested_by, 'PERMIT_ACTION_REQUIRED', 'PERMIT', p_permit.id, jsonb_build_object('requiredAction', 'PRESTART')
    );
  end if;
  perform private.tell_of_neighbours(p_permit);
end
$function$;

create or replace function private.signature_warnings (
  p_permits uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  with changed as materialized (
    select id, revision, status, says from safety_permits permit cross join lateral private.permit_fingerprint(permit) says
    where id = any (p_permits) and approved_hash is distinct from says
  )
  select id, 'CHANGED_SINCE_APPROVAL', '{}'::jsonb
  from changed where private.is_working(status) or status in ('APPROVED', 'READY')
  union all
  select changed.id, 'SIGNED_OTHERWISE', jsonb_build_object('names', jsonb_agg(distinct name))
  from changed join safety_permit_signoffs signoff on signoff.permit_id = changed.id and signoff.revision = changed.revision
  join private.people on people.id = signer_id
  where content_hash <> says
  group by changed.id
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
      and (rank in (4, 8) and exists (
        select from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id = permit.id and plan.status <> 'RELEASED'
      )) is not true
  );
end
$function$;

create or replace function private.sound_alarm (
  me          private.member,
  p_report_id uuid,
  p_text      text,
  p_is_alone  boolean
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_reporter text := (select name from private.people where id = me.id);
  v_others uuid[] := array(
    select id from users where organization_id = me.organization_id and status = 'active' and id <> me.id
  );
begin
  perform private.settle_notices('EMERGENCY_REPORTED', p_report_id);
  perform private.notify(
    person, 'EMERGENCY_REPORTED', p_text, jsonb_build_object('reporter', v_reporter, 'isAlone', p_is_alone),
    'safety_emergency_reports', p_report_id, 'CRITICAL'
  )
  from unnest(v_others) person;
  perform private.mail_later(
    v_others, 'Emergency reported - بلاغ حالة طوارئ', concat_ws(E'\n', p_text, v_reporter), '/emergency'
  );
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
  -- Those who wait, or have not left in time.
  v_there uuid[] := array(
    select id from private.hold_permits(v_shifts) permit
    where status = 'EXPIRED' or status = 'SUSPENDED' and not private.has_reason(suspended_reason, v_reason)
  );
begin
  foreach v_shift in array v_shifts loop
    -- One at most is at work.
    exit when private.suspend_permit(v_shift, p_trigger, p_reason, p_actor, p_told);
  end loop;
  v_idle := array(
    select id from safety_permits permit
    where id = any (v_shifts) and (
      status = 'EXPIRED' and private.holds_area(permit) or private.is_live(status) and not exists (
        select from safety_permits shift where shift.id = any (v_shifts) and private.holds_area(shift)
      )
    )
  );
  insert into safety_permit_transitions (permit_id, from_status, to_status, trigger, reason, actor_id)
  select id, status, 'SUSPENDED', p_trigger, p_reason, p_actor from safety_permits where id = any (v_idle);
  update safety_permits set suspended_reason = left(concat_ws(' · ', suspended_reason, v_reason), 20000)
  where id = any (v_idle) and not private.has_reason(suspended_reason, v_reason);
  perform private.suspend_under(id, v_reason, p_actor) from unnest(v_idle) id;
  perform private.tell_crews(v_idle || v_there, jsonb_build_object('reason', v_reason), p_told, 'CRITICAL', 'PERMIT_SUSPENDED');
  perform private.tell_of_lock_points(v_shifts, v_reason, p_actor);
end
$function$;

create or replace function private.stops_by_people (
  p_permit public.safety_permits
)
  returns SETOF public.safety_permit_transitions
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return query
  select * from safety_permit_transitions step
  where permit_id = p_permit.id and to_status = 'SUSPENDED' and actor_id is not null and id > all (
    select id from safety_permit_transitions
    where permit_id = p_permit.id and (to_status = 'RESUMED' or from_status = 'UNDER_REVIEW' and to_status = 'APPROVED')
  ) and not exists (
    select from private.blocked_stops stop
    where stop.at = step.at
      and (stop.permit_id = p_permit.id or stop.permit_id in (select private.origins_of(p_permit.parent_permit_id)))
  );
end
$function$;

create or replace function private.submit_change (
  me         private.member,
  p_change   public.safety_moc,
  p_approver uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if p_change.status <> 'DRAFT' then
    raise exception 'ONLY A DRAFT CAN BE SUBMITTED';
  elsif '' in (p_change.description, p_change.reason, p_change.technical_basis) then
    raise exception 'DESCRIBE THE CHANGE, ITS REASON AND ITS TECHNICAL BASIS BEFORE SUBMITTING';
  elsif p_change.hazards = '' or p_change.risk_before is null or p_change.risk_after is null then
    raise exception 'ASSESS THE HAZARDS AND THE RISK BEFORE AND AFTER THE CHANGE BEFORE SUBMITTING';
  elsif not exists (select from private.final_approvers(me) where id = p_approver) then
    raise exception 'CHOOSE AN ACTIVE OWNER, ADMIN OR REVIEWER TO APPROVE THE CHANGE';
  elsif p_approver = p_change.created_by then
    raise exception 'THE REQUESTER CANNOT APPROVE THEIR OWN CHANGE';
  end if;
  update safety_moc set
    status = 'SUBMITTED', approver_id = p_approver, decided_at = null, decision_note = null, pssr = '{}'
  where id = p_change.id;
  delete from safety_moc_impacts
  where moc_id = p_change.id and not (private.is_made(p_change) and action is not null and status = 'OPEN');
  perform private.find_impacts(p_change);
  perform private.notify_of_record(p_approver, 'MOC_APPROVAL_REQUESTED', 'MOC', p_change.id);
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
  v_people := array(select private.people_of_crew(p_permit) except select unnest(p_told));
  select string_agg(permit_number, '، ' order by id <> p_permit, permit_number) into v_numbers
  from safety_permits where id = p_permit or parent_permit_id = p_permit and private.is_working(status);
  perform private.move_permit(p_permit, 'SUSPENDED', p_reason, p_actor, p_trigger);
  -- Whoever was handing over may have gone home: somebody takes over once the work goes on.
  update safety_permit_responsibilities set window_end = least(window_end, now())
  where permit_id = p_permit and role = (select handover_role from safety_permits where id = p_permit);
  update safety_permits set suspended_reason = v_reason, handover_role = null, grace_ends_at = null where id = p_permit;
  if p_trigger = 'MATERIAL_CHANGE' then
    perform private.raise_revision(p_permit);
  end if;
  perform private.notify_of_record(person, case p_trigger
    when 'MATERIAL_CHANGE' then 'PERMIT_MATERIAL_CHANGE'
    when 'ISOLATION_UNCERTAINTY' then 'PERMIT_ISOLATION_LOST'
    else 'PERMIT_SUSPENDED'
  end, 'PERMIT', p_permit, jsonb_build_object(
    'subject', v_numbers, 'reason', v_reason
  ))
  from unnest(v_people) person;
  perform private.suspend_under(p_permit, v_reason, p_actor, v_people || p_told, nullif(p_trigger, 'MATERIAL_CHANGE'));
  return true;
end
$function$;

create or replace function private.suspend_under (
  p_permit  uuid,
  p_reason  text,
  p_actor   uuid,
  p_told    uuid[] default '{}'::uuid[],
  p_trigger text   default null::text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with stopped as materialized (
    select child.id, reason, private.suspend_permit(
      child.id, coalesce(p_trigger, 'CHANGED_CONDITIONS'), reason, p_actor, array(select private.people_of_crew(child.id))
    ) as is_stopped
    from safety_permits parent join safety_permits child on child.parent_permit_id = parent.id
    cross join lateral (select concat_ws(' · ', parent.permit_number, p_reason) as reason) why
    where parent.id = p_permit and private.is_live(child.status)
  )
  select private.tell_crews(
    array_agg(id), jsonb_build_object('reason', reason), p_told, 'CRITICAL',
    case p_trigger when 'ISOLATION_UNCERTAINTY' then 'PERMIT_ISOLATION_LOST' else 'PERMIT_SUSPENDED' end
  )
  from stopped where is_stopped group by reason
$function$;

create or replace function private.tags_of (
  p_place private.place
)
  returns text[]
  language sql
  immutable
  AS $function$
  select string_to_array(btrim(regexp_replace(
    ' ' || array_to_string(p_place.words, ' ') || ' ', '( [a-z]{1,3}(?=\d)| [a-z])[a-z]*(\d+) ?([a-z]?)(?= )| \S+', '\1\2\3', 'g'
  )), ' ')
$function$;

create or replace function private.take_responsibility (
  p_permit uuid,
  p_role   text,
  p_user   uuid,
  p_until  timestamp with time zone
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if p_until <= now() then
    raise exception 'THE RESPONSIBILITY WINDOW MUST END IN THE FUTURE';
  elsif p_until <= (select valid_from from safety_permits where id = p_permit) then
    -- The work would have to be handed over as soon as it begins.
    raise exception 'YOUR RESPONSIBILITY WOULD END BEFORE THE WORK BEGINS; ENTER A LATER TIME OR NONE';
  end if;
  insert into safety_permit_responsibilities (permit_id, role, user_id, window_end) values (p_permit, p_role, p_user, p_until)
  on conflict (permit_id, role) do update
  set user_id = excluded.user_id, window_end = excluded.window_end, nominee_id = null;
end
$function$;

create or replace function private.tell_assignee (
  me       private.member,
  p_action public.safety_corrective_actions
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(
    p_action.assigned_user_id, 'CORRECTIVE_ACTION_ASSIGNED', 'CORRECTIVE_ACTION',
    p_action.id, jsonb_build_object('dueDate', p_action.due_date)
  )
  where p_action.assigned_user_id <> me.id
$function$;

create or replace function private.tell_crews (
  p_permits  uuid[],
  p_data     jsonb,
  p_told     uuid[],
  p_priority text   default 'NORMAL'::text,
  p_notice   text   default 'PERMIT_MOC_WARNING'::text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(
    person, p_notice, 'PERMIT', (array_agg(id order by permit_number))[1],
    jsonb_build_object('subject', string_agg(permit_number, '، ' order by permit_number)) || p_data, p_priority
  )
  from safety_permits cross join lateral private.people_of_crew(id) person
  where id = any (p_permits) and person <> all (p_told)
  group by person
$function$;

create or replace function private.tell_of_competence (
  me       private.member,
  p_worker uuid,
  p_reason text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(recipient, 'COMPETENCY_CHANGED', 'WORKER', p_worker, jsonb_build_object('reason', p_reason))
  from unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) recipient
  where recipient <> me.id
$function$;

create or replace function private.tell_of_failed_inspection (
  p_inspection public.safety_equipment_inspections
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_defects jsonb;
  v_defects_ar jsonb;
begin
  select jsonb_agg(name order by position), jsonb_agg(coalesce(name_ar, name) order by position)
  into v_defects, v_defects_ar
  from safety_findings finding join safety_inspection_template_items item on item.id = template_item_id
  where inspection_id = p_inspection.id and severity = 'CRITICAL';
  perform private.notify_of_record(
    person, case when v_defects is null then 'ASSET_INSPECTION_FAILED' else 'DANGEROUS_DEFECT' end,
    'EQUIPMENT', p_inspection.equipment_id,
    jsonb_build_object(
      'defects', v_defects, 'defectsAr', v_defects_ar, 'assetStatus', private.asset_status(p_inspection.equipment_id)
    )
  )
  from unnest(private.people_of_asset(p_inspection.equipment_id)) person;
end
$function$;

create or replace function private.tell_of_neighbours (
  p_permit public.safety_permits
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(person, 'PERMIT_SIMOPS_CONFLICT', 'PERMIT', p_permit.id, jsonb_build_object('reason', numbers))
  from (
    select string_agg((other).permit_number, '، ' order by (other).permit_number) as numbers
    from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) where verdict in ('BLOCK', 'WARNING')
  ) near, unnest(private.people_with_role(p_permit.organization_id, '{owner, admin}')) person
  where numbers is not null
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
      person, 'SAFETY_OBSERVATION_CRITICAL', 'OBSERVATION', p_observation.id
    ) from unnest(v_told) person;
    perform private.mail_later(
      v_leaders, case when p_observation.stop_work then 'Work stopped on site - أُوقف العمل في الموقع' else 'Critical safety observation - ملاحظة سلامة حرجة' end,
      concat_ws(E'\n', p_observation.description, p_observation.location, p_observation.immediate_action),
      '/observations?focus=' || p_observation.id
    );
  else
    perform private.notify_of_record(person, 'SAFETY_OBSERVATION', 'OBSERVATION', p_observation.id) from unnest(v_told) person;
  end if;
end
$function$;

create or replace function private.tell_of_open_handovers (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with open as (
    insert into private.reminders (subject_id, notice, due)
    select id, 'PERMIT_HANDOVER', grace_ends_at
    from safety_permits permit join safety_permit_responsibilities on permit_id = id and role = handover_role
    where organization_id = p_organization and role <> 'PERMIT_HOLDER' and nominee_id is null
    on conflict do nothing
    returning subject_id
  ), waiting as materialized (
    select
      permit, array(select private.people_of_permit(id)) as told,
      concat(handover_role, case handover_role when 'CSO' then contractor_id || permit_type end) as sought
    from open join safety_permits permit on id = subject_id
  ), taker as materialized (
    -- Many permits wait for the same few people.
    select sought, id
    from (select distinct on (sought) sought, permit from waiting) one join private.people on organization_id = p_organization
    where private.reason_against(id, (permit).handover_role, permit) is null
  )
  select private.notify_of_record(
    taker.id, 'PERMIT_HANDOVER', 'PERMIT',
    -- One for several stays until it is read.
    case count(*) when 1 then (array_agg((permit).id))[1] end, jsonb_build_object(
      'subject', string_agg((permit).permit_number, '، ' order by (permit).permit_number), 'reason', (permit).handover_role
    )
  )
  from waiting join taker using (sought)
  where taker.id <> all (told)
  group by taker.id, (permit).handover_role
$function$;

create or replace function private.tell_of_permit (
  p_permit   uuid,
  p_notice   text,
  p_reason   text,
  p_except   uuid,
  p_priority text default 'NORMAL'::text,
  p_role     text default null::text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(
    person, p_notice, 'PERMIT', p_permit, jsonb_build_object('reason', coalesce(p_reason, '')), p_priority
  )
  from private.people_of_permit(p_permit, p_role) person where person is distinct from p_except
$function$;

create or replace function private.tell_of_policy_rule()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  perform private.notify(
    decider, 'POLICY_RULE_PROPOSED', title, jsonb_build_object('subject', title), 'safety_policy_rules', new.reference_id
  )
  from safety_requirements document
  cross join unnest(private.people_with_role(new.organization_id, '{owner, admin}')) decider
  where document.id = new.reference_id and decider <> new.proposed_by and not exists (
    select from notifications
    where recipient_user_id = decider and type = 'POLICY_RULE_PROPOSED' and related_entity_id = new.reference_id
      and read_at is null
  );
  return new;
end
$function$;

create or replace function private.tell_of_repairs (
  p_inspection public.safety_equipment_inspections
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(
    person, 'ASSET_INSPECTION_FAILED', 'EQUIPMENT', asset.id, jsonb_build_object(
      'subject', concat_ws(' · ', asset.name, item.name, last_day),
      'subjectAr', concat_ws(' · ', asset.name, coalesce(item.name_ar, item.name), last_day),
      'assetStatus', private.asset_status(asset.id)
    )
  )
  from safety_findings finding
  join safety_equipment asset on asset.id = equipment_id
  join safety_inspection_template_items item on item.id = template_item_id
  cross join to_char(due_date, 'DD/MM/YYYY') last_day
  cross join unnest(private.people_of_asset(asset.id)) person
  where inspection_id = p_inspection.id and defect_category = 'B'
$function$;

create or replace function private.tell_of_submission (
  p_submission public.safety_portal_submissions
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify_of_record(
    recipient, 'CONTRACTOR_SUBMISSION', 'CONTRACTOR', p_submission.contractor_id, jsonb_build_object('kind', p_submission.kind)
  )
  from unnest(private.people_with_role(p_submission.organization_id, '{owner, admin}')) recipient
  where not exists (
    select from notifications
    where recipient_user_id = recipient and type = 'CONTRACTOR_SUBMISSION'
      and related_entity_id = p_submission.contractor_id and read_at is null
  )
$function$;

create or replace function private.tell_of_worker_report (
  p_report public.safety_worker_reports
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.timed_work_of_patrols (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with working as (
    select count(*) as count, count(distinct lower(coalesce(area, ''))) as areas
    from safety_permits where organization_id = p_organization and private.is_working(status)
  ), due as (
    select working.*, (private.today(p_organization) + at) at time zone private.time_zone(p_organization) as due, roles
    from working cross join private.patrol_settings(p_organization) settings, unnest(times) at
    where enabled and count > 0
  ), told as (
    insert into private.reminders (subject_id, notice, due)
    select p_organization, 'PATROL_REMINDER', due from due where due between now() - interval '1 hour' and now()
    on conflict do nothing
    returning reminders.due
  )
  select private.notify(
    person, 'PATROL_REMINDER', '',
    jsonb_build_object('daysRemaining', count, 'areas', areas, 'subject', areas), 'safety_permits', null
  )
  from told join due using (due), unnest(private.people_with_role(p_organization, roles)) person
$function$;

create or replace function private.turn_down (
  me       private.member,
  p_permit public.safety_permits,
  p_action text,
  p_reason text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if p_reason is null then
    raise exception 'A REASON IS REQUIRED';
  end if;
  if p_action = 'RETURN' then
    perform private.settle_stage(p_permit.id, 'RETURNED', p_reason);
    perform private.move_permit(p_permit.id, 'DRAFT', p_reason, me.id);
    perform private.raise_revision(p_permit.id);
    perform private.tell_of_permit(p_permit.id, 'PERMIT_RETURNED', p_reason, me.id);
  else
    perform private.settle_stage(p_permit.id, 'REJECTED', p_reason);
    perform private.move_permit(p_permit.id, 'REJECTED', p_reason, me.id);
    update safety_permits set rejected_reason = p_reason where id = p_permit.id;
    perform private.tell_of_permit(p_permit.id, 'PERMIT_REJECTED', p_reason, me.id);
  end if;
end
$function$;

create or replace function private.warning_codes()
  returns text[]
  language sql
  immutable
  AS $function$
  select '{
    EMERGENCY, FLAME_IN_GAS, FLAME_WITHOUT_GAS_TEST, GAS_TO_MEASURE, EXCLUSION_ZONE, FLAMMABLE_STORES, KNOWN_PLACES,
    LIFT_BEYOND_CRANE, LIFT_BEYOND_PLAN, LIFT_FURTHER_THAN_PLAN, LIFT_LIGHTER_THAN_PLAN, NOT_NAMED, OWN_FIRE_WATCH,
    WATCHES_ELSEWHERE, BARRED_ASSET_TYPED, TO_VERIFY_ON_SITE, CHANGE_NOT_REQUESTED, PROJECT_ON_HOLD, ASSET_NEVER_INSPECTED,
    ASSET_TO_INSPECT, CHEMICAL_DISCONTINUED, HARNESS_WORN, NOISE_ABOVE_LIMIT, RESPIRATOR_WORN, SILICA_ABOVE_LIMIT,
    ASSESSMENT_OF_OTHER_WORK, STATEMENT_REPLACED, CHANGED_SINCE_APPROVAL, SIGNED_OTHERWISE, LIMIT_CHANGED,
    MINOR,
    COLD_PERMIT_ENDS, COLD_PERMIT_ELSEWHERE, CERTIFICATE_ENDS, NO_PROJECT_CHOSEN, NO_WORKER_CHOSEN
  }'::text[]
$function$;

create or replace function private.workers_changed()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  perform private.stop_blocked(organization_id, array_agg(distinct permit_id))
  from (
    select organization_id, id, status, contractor_id, job_title from worker
    except
    select organization_id, id, status, contractor_id, job_title from before
  ) changed join safety_permit_workers on worker_id = id
  group by organization_id;
  return null;
end
$function$;

create or replace function private.workers_who_may_be (
  p_person public.safety_time_people
)
  returns SETOF uuid
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select worker from (
    select private.workers_called(p_person.organization_id, p_person.name, case
      when p_person.worker_type = 'EMPLOYEE' then (select name from organizations where id = p_person.organization_id)
      else p_person.employer_name
    end)
    union
    select id from safety_workers
    where organization_id = p_person.organization_id and status = 'INACTIVE' and deleted_at is null
      and lower(worker_code) = lower(p_person.worker_code) and private.words(full_name) = private.words(p_person.name)
    union
    select worker.id from safety_time_people known join safety_workers worker on worker.id = worker_id
    where known.organization_id = p_person.organization_id and deleted_at is null
      and lower(known.worker_code) = lower(p_person.worker_code) and private.words(known.name) = private.words(p_person.name)
  ) candidate (worker)
  where not exists (
    select from safety_time_people known
    where worker_id = worker and (is_listed or lower(known.worker_code) <> lower(p_person.worker_code))
  )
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
      'id', permit.id, 'permit', permit_number, 'place', private.whereabouts(permit), 'people', array(
        with crew as (
          select full_name, worker_code, job_title, employer_name from safety_permit_workers join safety_workers on id = worker_id
          where permit_id = permit.id and watched_until is null
        )
        select case when count(*) over (partition by private.words(full_name)) = 1 then full_name
          else concat_ws(', ', full_name, worker_code, job_title, employer_name) end
        from crew
        union all
        select distinct name from unnest(array[details ->> 'fireWatchName'] || case when watched_until is null then array[
          performer_name, details ->> 'hotWorkPerformer', details ->> 'standbyName', details ->> 'operatorName'
        ] end) name
        where name ~ '\S' and not exists (select from crew where private.words(full_name) = private.words(name))
        order by 1
      ), 'air', (
        select json_build_object('isBad', result = 'FAIL', 'testedAt', tested_at, 'readings', array_remove(array[
          'O₂ ' || oxygen_percent || ' %', 'LEL ' || lel_percent || ' %', 'H₂S ' || h2s_ppm || ' ppm', 'CO ' || co_ppm || ' ppm'
        ], null))
        from safety_permit_gas_tests where permit_id = permit.id and result <> 'RECORDED' order by tested_at desc limit 1
      ), 'rescue', nullif(jsonb_strip_nulls(jsonb_build_object(
        'plan', private.typed(details ->> 'emergencyPlan'), 'equipment', private.typed(details ->> 'rescueEquipment'),
        'contact', private.typed(details ->> 'rescueContactName'), 'phone', private.typed(details ->> 'rescueContactPhone')
      )), '{}')
    ) order by permit_number), '[]')
    from safety_permits permit
    cross join lateral (select private.fire_watch_until(permit, p_emergency.created_at) as watched_until) watch
    where organization_id = p_emergency.organization_id and (watched_until is not null or private.holds_area(permit))
      and least(valid_to, max_active_until) > p_emergency.created_at - interval '12 hours'
  );
end
$function$;

create or replace function private.written_tables()
  returns table (
    id      oid,
    columns text,
    belongs text
  )
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with owned as (
    select attrelid as id from pg_attribute where attname = 'organization_id' and not attisdropped
  )
  select known.id, string_agg(quote_ident(attname), ', '), case
    when known.id in (select id from owned) then 'organization_id = $1'
    when name = 'outbox' then 'message ->> ''organization'' = $1::text'
    else (
      select format('%I in (select id from %s where organization_id = $1)', parent.attname, confrelid::regclass)
      from pg_constraint join pg_attribute parent on parent.attrelid = conrelid and parent.attnum = conkey[1] and attnotnull
      where conrelid = known.id and contype = 'f' and confrelid in (select id from owned) limit 1
    )
  end
  from private.tables_of_this_system() known join pg_attribute texts on attrelid = known.id and attnum > 0
  where atttypid in ('text'::regtype, 'text[]'::regtype, 'jsonb'::regtype) and attgenerated = '' and not attisdropped
    -- Renaming a file's path would lose the file.
    and attname !~ '(^status|path|url)$'
    and name !~ concat(
      '^(users|contractors|contractor_users|invitations|unfinished_erasures|.*_audit_log|safety_(clients|projects|sites|',
      'calculations|engineering_calculations|permit_signoffs|requirements|policy_rules|reference_.*))$'
    )
  group by known.id, name
$function$;

create or replace function private.zone_warnings (
  p_organization uuid,
  p_permits      uuid[]
)
  returns SETOF private.warning
  language sql
  stable
  AS $function$
  with work as materialized (
    select id, project_id, zone_id, private.place_of(private.words(area)) as place from safety_permits where id = any (p_permits)
  ), closed as materialized (
    select id, project_id, concat_ws(' · ', name, description) as named, private.place_of(private.words(name)) as place
    from safety_zones where organization_id = p_organization and zone_type = 'EXCLUSION' and active
  )
  select work.id, 'EXCLUSION_ZONE', jsonb_build_object('typed', named)
  from work join closed on closed.id = zone_id
    or (closed.project_id <> work.project_id) is not true and private.may_lie_in(closed.place, work.place)
$function$;

create or replace function public.check_in_norva_site_safety_lone_worker (
  p_permit_id  uuid,
  p_status     text,
  p_note       text,
  p_capture_id text default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.any_member();
  v_permit safety_permits;
  v_note text := private.typed(p_note);
  v_place text;
  v_call text;
  v_emergency uuid;
begin
  -- A backup that came back may not know the permit.
  if p_status = 'HELP' and not exists (select from safety_permits where id = p_permit_id) then
    if private.sent_before('safety_emergency_reports', p_capture_id) is null then
      perform private.remember_sent('safety_emergency_reports', p_capture_id, private.raise_emergency(
        me, concat_ws(' · ', 'HELP', v_note), p_is_alone => true
      ));
    end if;
    return json_build_object('success', true);
  end if;
  v_permit := private.permit_to_change(p_permit_id);
  v_place := private.whereabouts(v_permit);
  v_call := concat_ws(' · ', v_permit.permit_number, v_place, v_note);
  -- A cry for help counts also where the permit has just ended, or has not begun. Whoever is awaited may be well.
  if v_permit.permit_type <> 'LONE_WORK'
    or not private.holds_area(v_permit) and p_status is distinct from 'HELP' and private.danger_alone(p_permit_id) is null then
    raise exception 'LONE-WORK PERMIT NOT FOUND';
  elsif (p_status in ('OK', 'HELP')) is not true then
    raise exception 'INVALID CHECK-IN';
  end if;
  if private.sent_before('safety_emergency_reports', p_capture_id) is not null then
    return json_build_object('success', true);
  end if;
  -- Whoever closes it at this moment ends the last alarm, not this one.
  select report.id into v_emergency
  from safety_emergency_reports report
  where status <> 'RESOLVED' and id in (select emergency_id from safety_permit_checkins where permit_id = p_permit_id)
  for no key update;
  if v_emergency is not null then
    perform private.add_to_emergency(v_emergency, concat_ws(
      ' · ', p_status || to_char(now() at time zone private.time_zone(me.organization_id), ' HH24:MI'), v_note
    ));
  end if;
  if p_status = 'HELP' then
    if v_emergency is null then
      v_emergency := private.raise_emergency(me, v_call, p_is_alone => true);
    else
      perform private.sound_alarm(me, v_emergency, v_call, true);
    end if;
    perform private.remember_sent('safety_emergency_reports', p_capture_id, v_emergency);
    perform private.settle_notices('LONE_WORKER_HELP', p_permit_id);
    perform private.notify(
      person, 'LONE_WORKER_HELP', v_permit.permit_number, jsonb_build_object(
        'recordType', 'PERMIT', 'subject', v_permit.permit_number, 'reason', concat_ws(' · ', v_place, v_note)
      ), 'safety_permits', p_permit_id, 'CRITICAL'
    )
    from (
      select private.people_of_permit(p_permit_id) as person
      union
      select unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}'))
    ) told
    where person <> me.id;
  end if;
  insert into safety_permit_checkins (permit_id, status, by_id, note, emergency_id)
  values (p_permit_id, p_status, me.id, v_note, case p_status when 'HELP' then v_emergency end);
  perform private.settle_notices('LONE_WORKER_MISSED_CHECKIN', p_permit_id);
  return json_build_object('success', true);
end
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
    'links', v_content -> 'links'
  );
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
  return json_build_object('success', true);
end
$function$;

create or replace function public.list_norva_site_safety_contractor_portal (
  p_contractor_id uuid
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
  v_personal boolean := private.reads_personal_data(me);
begin
  perform private.check_contractor(me, p_contractor_id);
  return json_build_object(
    'users', (
      select coalesce(json_agg(json_build_object(
        'id', person.id, 'fullName', full_name, 'email', person.email, 'status', status, 'activatedAt', activated_at,
        'invitationExpired', status = 'invited' and not exists (
          select from private.invitations where person_id = person.id and expires_at > now()
        )
      ) order by lower(full_name), person.id), '[]')
      from contractor_users person where contractor_id = p_contractor_id
    ),
    'submissions', (
      select coalesce(json_agg(json_build_object(
        'id', submission.id, 'kind', kind, 'status', submission.status,
        'payload', case when v_personal then payload else payload - '{nationalId, phone}'::text[] end,
        'createdAt', submission.created_at, 'submittedBy', sender.full_name, 'workerName', worker.full_name,
        'filePath', case when v_personal or kind <> 'CREDENTIAL' then file_path end,
        'reviewedBy', reviewer.name, 'reviewedAt', reviewed_at, 'reviewNote', review_note,
        -- What somebody has taken from this worker, or from one of this name, whoever employs him.
        'barred', (
          select coalesce(json_agg(json_build_object(
            'id', barred.id, 'status', barred.status, 'credential', barred.name, 'reason', status_reason,
            'worker', concat_ws(' · ', known.full_name, worker_code, job_title, employer_name)
          ) order by barred.name), '[]')
          from safety_worker_credentials barred join safety_workers known on known.id = barred.worker_id
          where submission.status = 'PENDING_REVIEW' and barred.status in ('SUSPENDED', 'REVOKED') and known.id in (
            select submission.worker_id
            union all
            select id from safety_workers
            where organization_id = me.organization_id and private.words(full_name) = private.words(payload ->> 'fullName')
          )
        )
      -- What waits stands in the order in which it was sent: of two that are the same paper, the later one accepted counts.
      ) order by
        submission.status <> 'PENDING_REVIEW', case when submission.status = 'PENDING_REVIEW' then submission.created_at end,
        submission.created_at desc, submission.id
      ), '[]')
      from safety_portal_submissions submission
      join contractor_users sender on sender.id = submitted_by
      left join safety_workers worker on worker.id = worker_id
      left join private.people reviewer on reviewer.id = reviewed_by
      where submission.contractor_id = p_contractor_id
    )
  );
end
$function$;

create or replace function public.mark_norva_site_safety_rollcall (
  p_emergency_id uuid,
  p_person_key   text,
  p_status       text,
  p_seconds_ago  integer default 0
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.any_member();
  v_emergency safety_emergency_reports;
  v_marked_at timestamptz;
  v_person record;
  v_status text;
begin
  -- Whoever closes it at this moment ends the roll call, or reads this mark first.
  perform from safety_emergency_reports
  where id = p_emergency_id and organization_id = me.organization_id for share;
  v_emergency := private.emergency(me, p_emergency_id);
  v_marked_at := greatest(v_emergency.created_at, now() - greatest(p_seconds_ago, 0) * interval '1 second');
  if (p_status in ('SAFE', 'MISSING', 'NOT_ON_SITE')) is not true then
    raise exception 'INVALID STATUS';
  elsif v_marked_at >= v_emergency.resolved_at then
    raise exception 'THE EMERGENCY IS NOT OPEN';
  end if;
  -- Whoever closed it did not know of this mark: it is judged as if it had arrived at its time.
  v_emergency.status := 'OPEN';
  -- Of two who report somebody missing at once, one alerts.
  perform from safety_time_people
  where organization_id = me.organization_id and person_key = p_person_key for update;
  select * into v_person from private.roll_call(v_emergency) where person_key = p_person_key;
  if not found then
    raise exception 'PERSON NOT IN TODAY''S ATTENDANCE';
  end if;
  -- Also what is known already: an earlier mark may still be on its way.
  insert into safety_roll_call_marks (emergency_id, person_id, status, marked_by, marked_at)
  values (p_emergency_id, v_person.person_id, p_status, me.id, v_marked_at);
  select status into v_status from private.roll_call(v_emergency) where person_key = p_person_key;
  if v_status is not distinct from v_person.status then
    return json_build_object('success', true);
  elsif v_status = 'MISSING' then
    perform private.notify(
      person, 'ROLLCALL_MISSING', concat_ws(' · ', v_person.name, v_person.site),
      jsonb_build_object('subject', concat_ws(' · ', v_person.name, v_person.site), 'personKey', p_person_key),
      'safety_emergency_reports', p_emergency_id, 'CRITICAL'
    )
    from unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) person;
  else
    -- Nobody searches on for whoever was found, also where an emergency was over in which they were missing.
    update notifications set read_at = now()
    where type = 'ROLLCALL_MISSING' and data ->> 'personKey' = p_person_key and read_at is null
      and related_entity_id in (select id from safety_emergency_reports where organization_id = me.organization_id);
  end if;
  return json_build_object('success', true);
end
$function$;

create or replace function public.reassign_norva_site_safety_final_approvals (
  p_from_user uuid,
  p_to_user   uuid
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER CAN REASSIGN APPROVALS');
  v_kind record;
  v_record uuid;
  v_approver uuid;
begin
  perform private.colleague(me, p_from_user);
  if not exists (select from private.final_approvers(me) where id = p_to_user and id <> p_from_user) then
    raise exception 'THE FINAL APPROVER MUST BE AN ACTIVE OWNER, ADMIN OR REVIEWER OF THIS ORGANIZATION';
  end if;
  for v_kind in select * from private.decided_kinds() loop
    for v_record, v_approver in execute format(
      'update %1$s record set %2$I = case %3$I when $2 then $3 else $2 end
       where %2$I = $1 and status = $4 and to_jsonb(record) ->> ''deleted_at'' is null
       returning id, %2$I', v_kind.records, v_kind.approver_column, v_kind.creator_column
    ) using p_from_user, p_to_user, me.id, v_kind.awaiting_status loop
      perform private.notify_of_record(
        v_approver,
        case when v_kind.returned_status is null then v_kind.key || '_APPROVAL_REQUESTED' else 'FINAL_APPROVAL_REQUESTED' end,
        v_kind.key, v_record
      );
    end loop;
  end loop;
  return json_build_object('success', true);
end
$function$;

create or replace function public.record_norva_site_safety_calibration (
  p_equipment_id            uuid,
  p_calibrated_at           date,
  p_result                  text,
  p_next_due_at             date  default null::date,
  p_provider_name           text  default null::text,
  p_certificate_number      text  default null::text,
  p_performer               jsonb default '{}'::jsonb,
  p_certificate_evidence_id uuid  default null::uuid,
  p_notes                   text  default null::text,
  p_capture_id              text  default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_next date := p_next_due_at;
  v_id uuid := private.sent_before('safety_asset_calibrations', p_capture_id);
  v_status text;
begin
  if v_id is not null then
    return (
      select json_build_object(
        'success', true, 'calibrationId', id, 'nextDueAt', next_due_at, 'assetStatus', private.asset_status(p_equipment_id)
      )
      from safety_asset_calibrations where id = v_id
    );
  end if;
  perform private.check_asset(me, p_equipment_id);
  if p_calibrated_at is null then
    raise exception 'THE CALIBRATION DATE IS REQUIRED';
  elsif p_calibrated_at > private.today(me.organization_id) then
    raise exception 'THE CALIBRATION DATE CANNOT BE IN THE FUTURE';
  elsif coalesce(private.typed(p_provider_name), private.typed(p_performer ->> 'name')) is null then
    raise exception 'THE LABORATORY OR THE PERSON WHO PERFORMED THE CALIBRATION IS REQUIRED';
  elsif p_certificate_evidence_id is not null and not exists (
    select from safety_evidence
    where id = p_certificate_evidence_id and entity_type = 'EQUIPMENT' and entity_id = p_equipment_id
  ) then
    raise exception 'CERTIFICATE FILE NOT FOUND FOR THIS ASSET';
  end if;
  -- An instrument that failed has no next date until it was repaired.
  if p_result = 'PASS' and v_next is null then
    select p_calibrated_at + calibration_interval_days into v_next
    from private.asset_states(me.organization_id, array[p_equipment_id]);
    if v_next is null then
      raise exception 'THE NEXT CALIBRATION DATE IS REQUIRED (NO INTERVAL IS SET FOR THIS ASSET)';
    end if;
  end if;
  v_id := private.save_row(me, 'safety_asset_calibrations', null, jsonb_build_object(
    'equipmentId', p_equipment_id, 'calibratedAt', p_calibrated_at, 'result', p_result, 'nextDueAt', v_next,
    'providerName', p_provider_name, 'certificateNumber', p_certificate_number,
    'performedByName', p_performer ->> 'name', 'performedByJobTitle', p_performer ->> 'jobTitle', 'notes', p_notes,
    'certificateEvidenceId', p_certificate_evidence_id, 'clientCaptureId', p_capture_id
  ), '{equipment_id, calibrated_at, result, next_due_at, provider_name, certificate_number, performed_by_name,
    performed_by_job_title, notes, certificate_evidence_id}');
  v_status := private.asset_status(p_equipment_id);
  -- An old paper that is filed later changes nothing of what is due.
  if not exists (
    select from safety_asset_calibrations where equipment_id = p_equipment_id and calibrated_at > p_calibrated_at
  ) then
    perform private.settle_notices('CALIBRATION_.*', p_equipment_id);
  end if;
  if p_result <> 'PASS' then
    perform private.notify_of_record(
      person, 'CALIBRATION_FAILED', 'EQUIPMENT', p_equipment_id, jsonb_build_object('result', p_result, 'assetStatus', v_status)
    )
    from (
      select unnest(private.people_of_asset(p_equipment_id))
      union
      select calibration_responsible_user_id from safety_equipment where id = p_equipment_id
    ) told (person);
  end if;
  return json_build_object('success', true, 'calibrationId', v_id, 'nextDueAt', v_next, 'assetStatus', v_status);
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
  if v_is_unfit or p_fields ->> 'result' = 'UNFIT' and v_date >= private.today(me.organization_id) - interval '1 month' then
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

create or replace function public.request_norva_site_safety_risk_acceptance (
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
  v_from timestamptz;
  v_id uuid;
begin
  v_id := private.sent_before('safety_risk_acceptances', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('riskAcceptanceId', v_id);
  end if;
  if not private.is_live(v_permit.status) then
    raise exception 'THIS PERMIT IS CLOSED';
  elsif private.typed(p_fields ->> 'expiresAt') is null then
    raise exception 'ONLY SIMOPS BLOCKS AND CONTRACTOR ELIGIBILITY CAN BE ACCEPTED, WITH AN EXPIRY AFTER THE START';
  end if;
  -- A phone's clock may be ahead.
  v_from := coalesce(private.typed(p_fields ->> 'effectiveFrom')::timestamptz, now());
  v_id := private.save_row(
    me, 'safety_risk_acceptances', null, p_fields || jsonb_build_object(
      'permitId', p_permit_id, 'requestedBy', me.id,
      'effectiveFrom', case when v_from < now() + interval '1 hour' then least(v_from, now()) else v_from end
    ),
    '{permit_id, blocker_codes, reason, risk_impact, compensating_controls, scope, effective_from, expires_at, review_date, requested_by}'
  );
  perform private.notify_of_record(person, 'RISK_ACCEPTANCE_REQUESTED', 'PERMIT', p_permit_id)
  from unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person where person <> me.id;
  return json_build_object('riskAcceptanceId', v_id);
end
$function$;

create or replace function public.review_norva_site_safety_sif (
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
$function$;

create or replace function public.share_norva_site_safety_record (
  p_record_type text,
  p_record_id   uuid,
  p_user_id     uuid,
  p_permission  text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
  v_kind private.record_kinds := private.private_kind(p_record_type);
  v_access text := private.access_to(p_record_type, p_record_id);
  v_person private.people;
begin
  select * into v_person from private.people
  where id = p_user_id and organization_id = me.organization_id and status <> 'suspended';
  if v_access = 'VIEW' then
    raise exception 'ONLY SOMEONE WHO CAN EDIT THIS RECORD CAN SHARE IT';
  elsif (p_permission in ('VIEW', 'EDIT', 'APPROVE')) is not true then
    raise exception 'INVALID PERMISSION';
  elsif v_person.id is null then
    raise exception 'MEMBER NOT FOUND IN THIS ORGANIZATION';
  elsif v_person.id = me.id then
    raise exception 'YOU ALREADY HAVE ACCESS';
  elsif p_permission = 'APPROVE' and v_access = 'EDIT' then
    raise exception 'NOT ALLOWED';
  elsif p_permission <> 'VIEW' then
    perform private.check_may_write(v_person.role, v_kind);
  end if;
  insert into safety_record_shares as share (record_type, record_id, user_id, permission, shared_by)
  values (p_record_type, p_record_id, p_user_id, p_permission, me.id)
  on conflict (record_type, record_id, user_id)
  do update set permission = excluded.permission, shared_by = excluded.shared_by
  where v_access = 'OWN' or excluded.permission = 'APPROVE' or share.permission <> 'APPROVE';
  if not found then
    raise exception 'ONLY THE CREATOR OR THE OWNER MAY STOP SOMEBODY FROM APPROVING THIS RECORD';
  end if;
  perform private.log_event(p_record_type, p_record_id, 'SHARED', p_note => v_person.name);
  perform private.notify_of_record(p_user_id, 'RECORD_SHARED', p_record_type, p_record_id);
  return json_build_object('success', true);
end
$function$;

create or replace function public.submit_norva_site_safety_data_subject_request (
  p_subject_description text,
  p_request_type        text,
  p_capture_id          text default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
  v_id uuid := private.sent_before('data_subject_requests', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'requestId', v_id);
  end if;
  v_id := private.save_row(me, 'data_subject_requests', null, jsonb_build_object(
    'subjectDescription', p_subject_description, 'requestType', p_request_type, 'clientCaptureId', p_capture_id
  ), '{subject_description, request_type}');
  perform private.notify(
    person, 'DATA_SUBJECT_REQUEST', private.typed(p_subject_description),
    jsonb_build_object('subject', private.typed(p_subject_description)), 'data_subject_requests', v_id
  )
  from (
    select unnest(private.people_with_role(me.organization_id, '{owner}')) as person
    union
    select dpo_user_id from organization_privacy_settings where organization_id = me.organization_id
  ) told where person <> me.id;
  return json_build_object('success', true, 'requestId', v_id);
end
$function$;

create or replace function public.submit_norva_site_safety_for_final_approval (
  p_record_type text,
  p_record_id   uuid,
  p_approver_id uuid,
  p_note        text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.author(p_record_type);
  v_kind private.record_kinds := private.record_kind(p_record_type);
  v_record jsonb := private.find_record(p_record_type, p_record_id);
  v_sent uuid;
begin
  if v_kind.returned_status is null then
    raise exception 'INVALID RECORD TYPE';
  elsif private.access_to(p_record_type, p_record_id) = 'VIEW' then
    raise exception 'YOU DO NOT HAVE ACCESS TO SUBMIT THIS RECORD';
  elsif not exists (select from private.final_approvers(me) where id = p_approver_id) then
    raise exception 'THE FINAL APPROVER MUST BE AN ACTIVE OWNER, ADMIN OR REVIEWER OF THIS ORGANIZATION';
  elsif p_approver_id::text in (me.id::text, v_record ->> 'created_by') then
    raise exception 'SOMEONE OTHER THAN THE REQUESTER MUST DECIDE';
  end if;
  execute format(
    'update %s set status = ''UNDER_REVIEW'', final_approver_id = $2,
       approval_level = null, approved_by = null, approved_at = null
     where id = $1 and deleted_at is null and (private.is_draft(status) or approval_level = ''SELF'')
     returning id', v_kind.records
  ) into v_sent using p_record_id, p_approver_id;
  if v_sent is null then
    raise exception 'ONLY A DRAFT OR SELF-APPROVED % CAN BE SUBMITTED FOR FINAL APPROVAL', replace(v_kind.key, '_', ' ');
  end if;
  perform private.log_event(p_record_type, p_record_id, 'SUBMIT', 'UNDER_REVIEW', p_note);
  perform private.notify_of_record(p_approver_id, 'FINAL_APPROVAL_REQUESTED', p_record_type, p_record_id);
  return json_build_object('success', true);
end
$function$;

create or replace function public.submit_norva_site_safety_reference_for_review (
  p_reference_id uuid
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
begin
  update safety_requirements set status = 'UNDER_REVIEW', updated_at = now()
  where id = p_reference_id and organization_id = me.organization_id and status = 'DRAFT';
  if not found then
    raise exception 'ONLY A DRAFT REFERENCE CAN BE SUBMITTED FOR REVIEW (current status: %)',
      private.reference_status(me, p_reference_id);
  end if;
  perform private.notify(
    reviewer, 'REFERENCE_REVIEW_REQUESTED', title, jsonb_build_object('subject', title), 'safety_requirements', p_reference_id
  )
  from safety_requirements reference, unnest(private.people_with_role(me.organization_id, '{owner}')) reviewer
  where reference.id = p_reference_id and reviewer <> me.id;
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
    where plan_id = p_plan_id and issued_at is not null and private.is_open(status)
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
    perform private.tell_of_permit(id, 'PERMIT_ISOLATION_LOST', v_note || ' · ' || private.isolation_name(v_plan), me.id)
    from safety_permits permit
    where organization_id = me.organization_id and private.holds_area(permit) and not private.is_working(status) and exists (
      select from safety_permit_isolations where plan_id = p_plan_id and permit_id in (id, parent_permit_id)
    );
    perform private.suspend_permits(array(
      select permit_id from safety_permit_isolations where plan_id = p_plan_id
    ), 'ISOLATION_UNCERTAINTY', v_note || ' · ' || private.isolation_name(v_plan), me.id);
    perform private.tell_of_lock_points(array_agg(permit_id), v_note || ' · ' || private.isolation_name(v_plan), me.id)
    from safety_permit_isolations where plan_id = p_plan_id;
  end if;
  return json_build_object('success', true);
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
      update safety_lift_plans set status = 'SUPERSEDED' where id = p_id;
      if v_plan.status = 'APPROVED' then
        perform private.suspend_permits(
          array(select private.renewals_of(v_plan.permit_id)), 'CHANGED_CONDITIONS', v_plan.plan_number || ' · ' || v_note, me.id
        );
      end if;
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
  if p_action in ('START', 'SUSPEND') then
    -- Somebody may be handing back the shift before.
    perform private.hold_permits(array(select private.origins_of(p_permit_id)));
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
      perform private.tell_of_permit(p_permit_id, 'PERMIT_CANCELLED', v_reason, me.id);
    else raise exception 'A % PERMIT CANNOT BE MOVED BY %', v_permit.status, p_action;
  end case;
  return json_build_object('success', true);
end
$function$;

create or replace function public.transition_norva_site_safety_task_status (
  p_task_id    uuid,
  p_new_status text,
  p_comment    text default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_comment text := private.typed(p_comment);
  v_before text;
  v_move text;
  v_planner uuid;
begin
  perform private.require_task_edit(p_task_id);
  -- Of two people who move it at once, the second finds it moved.
  select status into v_before from safety_tasks where id = p_task_id for update;
  v_move := private.task_move(v_before, p_new_status);
  if v_move is null then
    raise exception 'CANNOT TRANSITION FROM % TO %', v_before, p_new_status;
  elsif v_move <> 'SUBMISSION' and private.record_access('TASK', p_task_id) = 'EDIT' then
    raise exception 'YOU DO NOT HAVE ACCESS TO CHANGE THIS TASK';
  elsif p_new_status = 'CHANGES_REQUESTED' and v_comment is null then
    raise exception 'A COMMENT EXPLAINING THE REQUESTED CHANGES IS REQUIRED';
  end if;
  insert into safety_reviews (task_id, kind, previous_status, new_status, comment, reviewer_id)
  values (p_task_id, v_move, v_before, p_new_status, v_comment, me.id);
  update safety_tasks set status = p_new_status, updated_at = now()
  where id = p_task_id returning created_by into v_planner;
  perform private.log_event('TASK', p_task_id, 'STATUS_CHANGED', p_new_status, v_comment);
  if v_planner <> me.id and p_new_status in ('CHANGES_REQUESTED', 'PUBLISHED') then
    perform private.notify_of_record(v_planner, 'TASK_' || p_new_status, 'TASK', p_task_id);
  end if;
  return json_build_object('success', true, 'previousStatus', v_before, 'newStatus', p_new_status);
end
$function$;

create or replace function public.update_norva_site_safety_incident_status (
  p_incident_id     uuid,
  p_status          text,
  p_note            text default null::text,
  p_investigator_id uuid default null::uuid
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_incident safety_incidents := private.open_incident(me, p_incident_id);
  v_investigator uuid := coalesce(p_investigator_id, me.id);
begin
  if (p_status = 'CLOSED' or p_status = 'UNDER_INVESTIGATION' and v_incident.status = 'REPORTED') is not true then
    raise exception 'CANNOT CHANGE THE INCIDENT FROM % TO %', v_incident.status, p_status;
  elsif p_status = 'UNDER_INVESTIGATION' then
    if not exists (
      select from users where id = v_investigator and organization_id = me.organization_id and status = 'active'
    ) then
      raise exception 'THE INVESTIGATOR MUST BE AN ACTIVE MEMBER OF THIS ORGANIZATION';
    end if;
    update safety_incidents
    set status = p_status, investigator_id = v_investigator, investigation_started_at = now()
    where id = p_incident_id;
    if v_investigator <> me.id then
      perform private.notify_of_record(v_investigator, 'INVESTIGATION_ASSIGNED', 'INCIDENT', p_incident_id);
    end if;
  else
    if private.typed(p_note) is null then
      raise exception 'A CLOSURE NOTE IS REQUIRED';
    elsif v_incident.is_serious and v_incident.authority_notified_at is null then
      raise exception 'RECORD THE NOTIFICATION TO THE AUTHORITY (ART. 260) BEFORE CLOSING THIS SERIOUS INCIDENT';
    elsif private.needs_root_cause(v_incident) and not exists (
      select from safety_incident_investigations where incident_id = p_incident_id and root_cause <> ''
    ) then
      raise exception 'THIS INCIDENT NEEDS AN INVESTIGATION WITH A ROOT CAUSE BEFORE IT IS CLOSED';
    end if;
    update safety_incidents
    set status = p_status, closed_by = me.id, closed_at = now(), closure_note = private.typed(p_note)
    where id = p_incident_id;
    perform private.settle_notices('INVESTIGATION_ASSIGNED', p_incident_id);
  end if;
  perform private.log_event('INCIDENT', p_incident_id, 'STATUS_CHANGED', p_status, p_note);
  return json_build_object('success', true);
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
    -- Nobody has approved the plan of its lifts for another crane or truck. Slings and shackles tear every day: another one
    -- goes, unless it is known to lift less than those of its type.
    update safety_lift_plans set status = 'REVIEWED', approved_by = null, approved_at = null
    where v_permit.status <> 'DRAFT' and id in (select private.lift_plans_of(p_permit_id)) and exists (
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
    -- Neither its crew nor its neighbours know of that machine. A new revision would need all signatures anew.
    if v_permit.status not in ('DRAFT', 'SUSPENDED') and exists (
      select from safety_permit_assets where permit_id = p_permit_id and equipment_id <> all (v_assets)
    ) then
      update safety_permit_workers set acknowledged_revision = null where permit_id = p_permit_id;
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

create index safety_time_people_organization_id_lower_idx on public.safety_time_people
  using btree (organization_id, lower(worker_code));

create trigger recheck_permits
  after update on public.safety_workers referencing OLD table as
  before NEW table as worker
  for each STATEMENT
  execute function private.workers_changed();

revoke all on function "private"."air_warnings"(uuid[]) from public;

revoke all on function "private"."asset_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."chemical_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."cold_work_warnings"(uuid[]) from public;

revoke all on function "private"."competence_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."contractor_record_of_workforce"(uuid) from public;

revoke all on function "private"."crew_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."emergency_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."form_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."lift_warnings"(uuid[]) from public;

revoke all
  on function "private"."may_begin_without_others"(public.safety_permits, uuid[])
  from public;

revoke all on function "private"."notify"(uuid, text, text, jsonb, text, uuid, text) from public;

revoke all on function "private"."notify_of_record"(uuid, text, text, uuid, jsonb, text) from public;

revoke all on function "private"."place_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."plan_warnings"(uuid[]) from public;

revoke all on function "private"."project_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."protective_equipment_warnings"(uuid, uuid[]) from public;

revoke all on function "private"."signature_warnings"(uuid[]) from public;

revoke all on function "private"."tags_of"(private.place) from public;

revoke all on function "private"."tell_crews"(uuid[], jsonb, uuid[], text, text) from public;

revoke all on function "private"."tell_of_permit"(uuid, text, text, uuid, text, text) from public;

revoke all on function "private"."warning_codes"() from public;

revoke all on function "private"."workers_changed"() from public;

revoke all on function "private"."zone_warnings"(uuid, uuid[]) from public;

update private.record_kinds set taking_part = '
    me.role = ''work_supervisor'' and (
      record.current_assignee = me.id
      or exists (select from safety_permit_responsibilities where permit_id = record.id and me.id in (user_id, nominee_id))
      or exists (select from safety_permit_route where permit_id = record.id and assignee_id = me.id)
      or record.contractor_id = (select contractor_id from users where users.id = me.id)
      -- `null and f()` would ask for each permit ever written.
      or (record.handover_role <> ''PERMIT_HOLDER'') is true
        and private.refusal_of_handover((me.id, me.organization_id, me.role), record) is null
    )
  ' where key = 'PERMIT';

update private.record_kinds set taking_part = '
    me.role = ''work_supervisor'' and (
      record.current_assignee = me.id
      or exists (select from safety_permit_responsibilities where permit_id = record.id and me.id in (user_id, nominee_id))
      or exists (select from safety_permit_route where permit_id = record.id and assignee_id = me.id)
      or record.contractor_id = (select contractor_id from users where users.id = me.id)
      -- `null and f()` would ask for each permit ever written.
      or (record.handover_role <> ''PERMIT_HOLDER'') is true
        and private.refusal_of_handover((me.id, me.organization_id, me.role), record) is null
    )
  ' where key = 'PERMIT_ACK';
