set check_function_bodies = off;

drop trigger "refuse_impossible_change" on "public"."safety_permit_gas_tests";

drop trigger "refuse_impossible_date" on "public"."safety_permit_gas_tests";

drop trigger "refuse_impossible_change" on "public"."safety_worker_credentials";

drop trigger "refuse_impossible_date" on "public"."safety_worker_credentials";

drop view "private"."missed_workers";

drop view "private"."lone_workers";

drop function "private"."check_sent"(private.portal_user, text, jsonb);

drop function "private"."stop_by_person"(public.safety_permits);

drop function "private"."stopped_before"(public.safety_permits);

-- The new function has a default for what older pages do not name.
drop function "public"."get_norva_site_safety_permit_document"(uuid);

-- The new function has a default for what older pages do not name.
drop function "public"."list_norva_site_safety_permits"(uuid, boolean);

-- The new function has a default for what older pages do not name.
drop function "public"."list_norva_site_safety_shift_logbook"();

alter table "public"."safety_permit_gas_tests"
  add column "recorded_at" timestamp with time zone not null default now();

alter table "public"."safety_permit_signoffs"
  add column "content" jsonb;

alter table "public"."safety_worker_credentials"
  add column "counts_from" date;

create type "private"."known_place" as (
  "rank"        integer,
  "since"       timestamp with time zone,
  "area"        text,
  "place"       private.place,
  "project_id"  uuid,
  "zone_id"     uuid,
  "plans"       uuid[],
  "points"      text[],
  "machine_id"  uuid,
  "types"       text[],
  "kind"        text,
  "typed"       text,
  "typed_ar"    text,
  "is_private"  boolean,
  "record_type" text,
  "record_id"   uuid
);

create type "private"."place_reader" as (
  "id"          uuid,
  "permit_type" text,
  "place"       private.place,
  "project_id"  uuid,
  "zone_id"     uuid,
  "plans"       uuid[],
  "points"      text[],
  "machines"    uuid[],
  "shifts"      uuid[],
  "told"        uuid[]
);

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
$function$;

create or replace function private.add_contractor_document (
  me           private.member,
  p_contractor uuid,
  p_fields     jsonb,
  p_file_path  text
)
  returns uuid
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_id uuid := private.sent_before('safety_contractor_documents', p_fields ->> 'clientCaptureId');
  v_renewed safety_contractor_documents;
begin
  if v_id is not null then
    return v_id;
  end if;
  perform private.check_contractor(me, p_contractor);
  if p_file_path is not null and not private.is_stored_in(p_file_path, 'CONTRACTOR', p_contractor) then
    raise exception 'FILE PATH IS NOT IN THIS CONTRACTOR''S PRIVATE FOLDER';
  end if;
  perform private.check_document_end(p_contractor, p_fields);
  v_id := private.save_row(
    me, 'safety_contractor_documents', null,
    p_fields || jsonb_build_object('contractorId', p_contractor, 'filePath', p_file_path, 'createdBy', me.id),
    '{contractor_id, kind, name, reference_number, issued_at, expires_at, file_path, created_by}'
  );
  for v_renewed in
    update safety_contractor_documents replaced set status = 'SUPERSEDED'
    from safety_contractor_documents other
    where v_id in (replaced.id, other.id) and replaced.id <> other.id
      and replaced.contractor_id = p_contractor and other.contractor_id = p_contractor
      and replaced.status = 'ACTIVE' and other.status = 'ACTIVE' and replaced.kind = other.kind
      and (replaced.kind not in ('COMPETENCE', 'OTHER') or private.words(replaced.name) = private.words(other.name))
      and case
        -- The same paper, entered again. Without a date of issue, one that is over may be last year's.
        when coalesce(
          private.words(replaced.reference_number) = private.words(other.reference_number),
          private.words(replaced.name) = private.words(other.name) and replaced.issued_at = other.issued_at
        ) and coalesce(
          replaced.issued_at = other.issued_at,
          least(replaced.expires_at, other.expires_at) >= private.today(me.organization_id)
        ) then other.id = v_id
        when other.id = v_id then replaced.expires_at <= other.expires_at
          or replaced.expires_at is null and coalesce(replaced.issued_at <= other.issued_at, true)
        -- One that merely ends sooner may put a wrong date right. One that is over already asks for no renewal.
        else replaced.expires_at < other.expires_at and replaced.expires_at < private.today(me.organization_id)
      end
    returning replaced.*
  loop
    perform private.settle_notices('CONTRACTOR_DOCUMENT_.*', p_contractor, p_about => jsonb_build_object(
      'credential', v_renewed.name, 'dueDate', v_renewed.expires_at
    ));
  end loop;
  return v_id;
end
$function$;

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
  for v_renewed in
    update safety_worker_credentials set status = 'WITHDRAWN'
    where id <> v_id and status = 'ACTIVE' and worker_id = p_worker
      and kind = v_added.kind and private.words(name) = private.words(v_added.name)
      and coalesce(activity_key, v_added.activity_key) is not distinct from v_added.activity_key
      and (
        expires_at <= v_added.expires_at or expires_at is null and coalesce(issued_at <= v_added.issued_at, true)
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

create or replace function private.add_known_dangers (
  p_assessment public.safety_risk_assessments
)
  returns bigint
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    select count(add_norva_site_safety_ra_row(
      p_assessment.id, step_id, hazard_identification, persons_exposed, hazard_impact, initial_severity, initial_likelihood,
      final_severity, final_likelihood, control_measures, rating_note
    ))
    from (
      select known.* from safety_risk_assessment_rows known
      where risk_assessment_id = (
        select id from safety_risk_assessments
        where method_statement_id in (select private.versions_of_statement(p_assessment.method_statement_id))
          and status = 'APPROVED' and deleted_at is null
        order by approved_at desc limit 1
      ) and hazard_id is null and factor_hazard_code is null and not ai_not_in_library and applicability = 'APPLICABLE'
        and exists (
          select from safety_risk_assessment_rows line
          where line.risk_assessment_id = p_assessment.id and line.step_id = known.step_id
        )
      order by sequence_no
    ) known
  );
end
$function$;

create or replace function private.add_observation (
  me       private.member,
  p_fields jsonb
)
  returns public.safety_observations
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_observation safety_observations;
begin
  perform private.check_place(
    me, p_site => private.typed(p_fields ->> 'siteId')::uuid, p_project => private.typed(p_fields ->> 'projectId')::uuid
  );
  if private.typed(p_fields ->> 'contractorId') is not null then
    perform private.check_contractor(me, (p_fields ->> 'contractorId')::uuid);
  end if;
  if private.typed(p_fields ->> 'permitId') is not null
    and private.record_access('PERMIT', (p_fields ->> 'permitId')::uuid) is null then
    raise exception 'PERMIT NOT FOUND IN THIS ORGANIZATION';
  end if;
  v_observation.id := private.save_row(
    me, 'safety_observations', null, p_fields || jsonb_build_object(
      'reportedBy', me.id,
      'projectId', coalesce(private.typed(p_fields ->> 'projectId')::uuid, (
        select project_id from safety_permits where id = private.typed(p_fields ->> 'permitId')::uuid
      ))
    ), '{
      observation_type, category, severity, description, location, immediate_action, stop_work, project_id, site_id,
      contractor_id, permit_id, reported_by
    }'
  );
  select * into v_observation from safety_observations where id = v_observation.id;
  perform private.tell_of_observation(me, v_observation);
  return v_observation;
end
$function$;

create or replace function private.anonymize_worker (
  me       private.member,
  p_worker uuid
)
  returns text[]
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_worker safety_workers;
  v_name text := private.name_of_erased(p_worker);
  v_files text[];
begin
  select * into v_worker from safety_workers where id = p_worker for update;
  -- Whoever only stands in old attendance is not linked yet.
  update safety_time_people set worker_id = p_worker
  where organization_id = v_worker.organization_id and private.spoken(name) = private.spoken(v_worker.full_name)
    and worker_id is null and (
      select count(*) = 2 from private.known_names(v_worker.organization_id) known
      where known.name = private.spoken(v_worker.full_name)
    );
  -- Somebody may ask a second time.
  insert into private.unfinished_erasures (worker_id, worker) values (p_worker, to_jsonb(v_worker)) on conflict do nothing;

  delete from learned_translations where organization_id = v_worker.organization_id and source_hash in (
    select sha256(convert_to(words, 'UTF8')) from (
      select title from safety_evidence join private.records_with_files_of(p_worker) using (entity_type, entity_id)
      union all
      select subject_description from data_subject_requests where worker_id = p_worker
      union all
      select v_worker.notes
    ) told (words)
  );
  v_files := private.remove_files_of_worker(me, p_worker);
  -- Whoever asked may have written the name in another alphabet.
  with asked as (
    update data_subject_requests set subject_description = v_name where worker_id = p_worker returning id
  )
  update notifications set body = v_name, data = jsonb_build_object('subject', v_name)
  from asked where related_entity_id = asked.id;
  update safety_toolbox_attendance set attendee_name = v_name where worker_id = p_worker;
  update safety_time_people set name = v_name, worker_code = null, job_title = null, forgotten_at = now()
  where worker_id = p_worker;
  update safety_qr_tokens set revoked_at = now(), revoked_reason = 'Anonymised'
  where entity_type = 'WORKER' and entity_id = p_worker and revoked_at is null;
  update safety_workers set
    full_name = v_name, worker_code = null, national_id = null, phone = null, notes = null, status = 'INACTIVE',
    anonymized_at = now()
  where id = p_worker;
  perform private.go_on_erasing(p_worker);
  return v_files;
end
$function$;

create or replace function private.asset_states (
  p_organization uuid,
  p_ids          uuid[] default null::uuid[]
)
  returns table (
    id                        uuid,
    status                    text,
    inspection_required       boolean,
    inspection_status         text,
    last_inspection_id        uuid,
    last_inspected_at         timestamp with time zone,
    last_result               text,
    next_due_at               date,
    calibration_required      boolean,
    calibration_status        text,
    needs_calibration_first   boolean,
    calibration_interval_days integer,
    last_calibrated_at        date,
    last_calibration_result   text,
    next_calibration_at       date,
    open_findings             integer,
    critical_findings         integer,
    expired_certificates      integer,
    certificates_expired_on   date,
    expiring_certificates     integer,
    next_certificate_expiry   date
  )
  language plpgsql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  with clock as materialized (
    select private.today(p_organization) as today, private.time_zone(p_organization) as time_zone
  ), asked as materialized (
    -- Always a list: an index finds what is on it, but not what is on it or anything at all.
    select coalesce(p_ids, array(select id from safety_equipment where organization_id = p_organization)) as ids
  ), type as materialized (
    select * from private.asset_type_rules(p_organization)
  ), asset as (
    select
      asset.id, lifecycle_status, today, contractor.status not in ('ACTIVE', 'RESTRICTED') as is_withdrawn, calibration_blocks_use,
      -- Nobody inspects what has left for good.
      lifecycle_status <> 'RETIRED' and coalesce(asset.inspection_required, type.inspection_required) as inspects,
      lifecycle_status <> 'RETIRED' and coalesce(asset.calibration_required, type.calibration_required) as calibrates,
      coalesce(asset.calibration_interval_days, type.calibration_interval_days) as calibration_interval_days,
      inspection.id as inspection_id, inspected_at, inspection.result,
      (inspected_at at time zone time_zone)::date as inspected_on,
      -- Whoever sets a schedule decides anew on what the last inspector had set.
      case
        when coalesce(schedule.set_at, scheduled_at) > inspection.created_at then null
        else inspection.next_due_at
      end as chosen_due_at,
      private.inspection_rhythm(schedule, type.every) as every,
      'BEFORE_USE' in (schedule.frequency, case
        when private.inspection_interval(schedule.frequency, schedule.custom_interval_days) is null then type.frequency
      end) as before_use,
      calibrated_at, calibration.result as calibration_result, calibration.next_due_at as next_calibration_at,
      open_findings, critical_findings, has_forbidding_finding, expired_certificates, certificates_expired_on,
      has_forbidding_certificate, expiring_certificates, next_certificate_expiry
    from clock cross join safety_equipment asset
    join type using (asset_type_id)
    left join contractors contractor on contractor.id = contractor_id
    left join safety_inspection_schedules schedule on schedule.equipment_id = asset.id
    left join lateral (
      -- Where no question applied, nothing was inspected.
      select * from safety_equipment_inspections
      where equipment_id = asset.id and safety_equipment_inspections.result <> 'NA'
      order by inspected_at desc, created_at desc limit 1
    ) inspection on true
    left join lateral (
      select * from safety_asset_calibrations
      where equipment_id = asset.id order by calibrated_at desc, created_at desc limit 1
    ) calibration on true
    cross join lateral (
      select
        count(*)::int as open_findings, (count(*) filter (where severity = 'CRITICAL'))::int as critical_findings,
        bool_or(private.forbids_use(finding, today)) as has_forbidding_finding
      from safety_findings finding where equipment_id = asset.id and finding.status = 'OPEN'
    ) finding
    cross join lateral (
      select
        (count(*) filter (where expires_at < today))::int as expired_certificates,
        min(expires_at) filter (where expires_at < today) as certificates_expired_on,
        bool_or(is_asset_use_blocking and expires_at < today) as has_forbidding_certificate,
        (count(*) filter (where expires_at between today and today + 7))::int as expiring_certificates,
        min(expires_at) filter (where expires_at >= today) as next_certificate_expiry
      from private.current_certificates where equipment_id = asset.id
    ) certificate
    where asset.organization_id = p_organization and deleted_at is null
      and asset.id = any ((select ids from asked)::uuid[])
  ), due as (
    select *, coalesce(chosen_due_at, (inspected_on + every)::date) as next_due_at from asset
  ), dated as (
    select
      *,
      case
        when result = 'FAIL' then 'FAILED'
        when not inspects then 'NOT_REQUIRED'
        when inspection_id is null then 'NOT_INSPECTED'
        when next_due_at < today then 'OVERDUE'
        -- What is inspected before each use was inspected for that day. It is never late: nobody has to use it.
        when next_due_at = today or next_due_at is null and before_use and inspected_on < today then 'DUE_TODAY'
        -- What is inspected every day is not always due soon.
        when next_due_at - today <= least(7, (next_due_at - inspected_on) / 3) then 'DUE_SOON'
        else 'OK'
      end as inspection_status,
      case
        when not calibrates then 'NOT_REQUIRED'
        when calibrated_at is null then 'NOT_CALIBRATED'
        when calibration_result <> 'PASS' then calibration_result
        when next_calibration_at < today then 'EXPIRED'
        when next_calibration_at = today then 'DUE_TODAY'
        when next_calibration_at <= today + 30 then 'DUE_SOON'
        else 'VALID'
      end as calibration_status
    from due
  ), judged as (
    select
      *,
      calibration_blocks_use and calibration_status in ('NOT_CALIBRATED', 'FAILED', 'OUT_OF_TOLERANCE', 'EXPIRED')
        as needs_calibration_first
    from dated
  )
  select
    id,
    case
      when lifecycle_status <> 'IN_SERVICE' then lifecycle_status
      when is_withdrawn or has_forbidding_finding or has_forbidding_certificate or needs_calibration_first then 'BLOCKED'
      when inspection_status = 'FAILED' then 'FAILED'
      when expired_certificates > 0 then 'CERTIFICATE_EXPIRED'
      when calibration_status in ('FAILED', 'OUT_OF_TOLERANCE') then 'CALIBRATION_FAILED'
      when calibration_status in ('EXPIRED', 'NOT_CALIBRATED') then 'CALIBRATION_EXPIRED'
      when inspection_status = 'OVERDUE' then 'INSPECTION_OVERDUE'
      when inspection_status in ('DUE_TODAY', 'NOT_INSPECTED') then 'INSPECTION_DUE'
      else 'AVAILABLE'
    end,
    inspects, inspection_status, inspection_id, inspected_at, result, case when inspects then next_due_at end,
    calibrates, calibration_status, needs_calibration_first, calibration_interval_days, calibrated_at, calibration_result,
    case when calibrates then next_calibration_at end, open_findings,
    critical_findings, expired_certificates, certificates_expired_on, expiring_certificates, next_certificate_expiry
  from judged;
end
$function$;

create or replace function private.attendance_on (
  p_organization uuid,
  p_day          date,
  p_at           timestamp with time zone default now()
)
  returns table (
    person_key  text,
    name        text,
    worker_type text,
    site        text,
    project_id  uuid,
    first_in    timestamp with time zone,
    last_out    timestamp with time zone,
    is_on_site  boolean
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  with day as (
    select p_day::timestamp at time zone zone as begins, (p_day + 1)::timestamp at time zone zone as ends
    from private.time_zone(p_organization) zone
  ), clocking as (
    select *, clocked_out_at is null and clocked_in_at > p_at - private.longest_shift() and not exists (
      select from safety_time_attendance later
      where later.person_id = attendance.person_id and later.clocked_in_at > attendance.clocked_in_at
    ) as is_open
    from safety_time_attendance attendance cross join day
    where organization_id = p_organization and clocked_in_at >= begins - private.longest_shift() and clocked_in_at < ends
  )
  select
    person.person_key, person.name, person.worker_type, clocking.site, project_id, min(clocked_in_at), max(clocked_out_at),
    bool_or(is_open)
  from clocking join safety_time_people person on person.id = person_id
  left join safety_time_sites place on place.organization_id = p_organization and time_site_name = clocking.site
  where clocked_in_at >= begins or is_open and p_at < ends
  group by person.id, clocking.site, project_id;
end
$function$;

create or replace function private.awaits_new_plan (
  p_permit      uuid,
  p_plan        uuid,
  p_approved_at timestamp with time zone
)
  returns boolean
  language plpgsql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return p_plan is not null and exists (
    select from safety_moc_impacts plan join safety_moc change on change.id = moc_id
    join safety_permits permit on permit.id = p_permit
    cross join lateral (
      select
        bool_or(status = 'OPEN' or resolution is not distinct from 'ENDED')
          filter (where object_id in (select private.origins_of(p_permit))) as stops_this,
        bool_or(stops_work) as stops_any,
        bool_or(permit.project_id = (select project_id from safety_permits where id = object_id))
          filter (where stops_work) as stops_here
      from safety_moc_impacts where moc_id = change.id and object_type = 'PERMIT' and action is not null
    ) work
    where plan.object_id = p_plan and plan.action = 'REAPPROVAL' and (p_approved_at > plan.decided_at) is not true
      and (private.is_under_way(change) or private.is_made(change))
      and coalesce(
        stops_this,
        effective_start is null and (stops_any or private.is_made(change)) and (
          stops_here or plan.reason in ('NAMED', 'OF_STATEMENT') or (permit.project_id <> change.project_id) is not true
        )
      )
  );
end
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
  with named as materialized (
    select typed.id as permit_id, asset.id, concat_ws(' · ', asset.name, asset_code) as name
    from (
      select id, private.words(concat_ws(
        ' / ', details ->> 'toolsUsed', details ->> 'craneType', details ->> 'slings', details ->> 'shackles',
        details ->> 'rescueEquipment', (
          select instrument from safety_permit_gas_tests test
          where test.permit_id = permit.id and result <> 'RECORDED' order by tested_at desc limit 1
        )
      )) as words
      from safety_permits permit where id = any (p_permits)
    ) typed
    -- A number alone may be anything.
    join safety_equipment asset on organization_id = p_organization and deleted_at is null and words ~ '\d'
      and asset_code ~ '\d' and private.words(asset_code) ~ '[[:alpha:]]' and strpos(words, private.words(asset_code)) > 0
    where asset.id not in (select equipment_id from safety_permit_assets chosen where chosen.permit_id = typed.id)
  )
  select named.permit_id, named.name
  from named join private.asset_states(p_organization, array(select id from named)) state on state.id = named.id
  where not private.may_be_used(state.status);
end
$function$;

create or replace function private.check_asset_code (
  me      private.member,
  p_code  text,
  p_asset uuid           default null::uuid
)
  returns void
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_code text := private.typed(p_code);
begin
  if exists (
    select from safety_equipment
    where organization_id = me.organization_id and id is distinct from p_asset
      and (private.words(asset_code) = private.words(v_code) or lower(asset_code) = lower(v_code))
  ) then
    raise exception 'A record with this identifier already exists (%)', v_code;
  end if;
end
$function$;

create or replace function private.check_credential_end (
  p_worker uuid,
  p_fields jsonb
)
  returns void
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if private.typed(p_fields ->> 'expiresAt') is null and exists (
    select from safety_worker_credentials
    where worker_id = p_worker and status = 'ACTIVE' and expires_at is not null
      and kind = p_fields ->> 'kind' and private.words(name) = private.words(p_fields ->> 'name')
      and (not p_fields ? 'activityKey' or coalesce(activity_key = p_fields ->> 'activityKey', activity_key is null))
  ) then
    raise exception 'EXPIRY DATE IS REQUIRED FOR A CERTIFICATE WITH A VALIDITY PERIOD';
  end if;
end
$function$;

create or replace function private.check_document_end (
  p_contractor uuid,
  p_fields     jsonb
)
  returns void
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if private.typed(p_fields ->> 'expiresAt') is null and exists (
    select from safety_contractor_documents
    where contractor_id = p_contractor and status = 'ACTIVE' and expires_at is not null and kind = p_fields ->> 'kind'
      and (kind not in ('COMPETENCE', 'OTHER') or private.words(name) = private.words(p_fields ->> 'name'))
  ) then
    raise exception 'EXPIRY DATE IS REQUIRED FOR A CERTIFICATE WITH A VALIDITY PERIOD';
  end if;
end
$function$;

create or replace function private.check_sent (
  me        private.portal_user,
  p_kind    text,
  p_payload jsonb,
  p_worker  uuid
)
  returns void
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if p_kind = 'PREQUALIFICATION' then
    perform private.check_answers(p_payload -> 'answers');
    return;
  elsif exists (
    select from jsonb_each(p_payload) field (name, value)
    where jsonb_typeof(value) not in ('string', 'null') or length(value #>> '{}') > 500
      or name in ('issuedAt', 'expiresAt') and not private.is_day(private.typed(value #>> '{}'))
  ) then
    raise exception 'INVALID SUBMISSION';
  elsif private.typed(p_payload ->> 'issuedAt')::date > private.typed(p_payload ->> 'expiresAt')::date then
    raise exception 'EXPIRY DATE IS BEFORE ISSUE DATE';
  elsif p_payload ->> 'kind' = 'MEDICAL_FITNESS' and private.typed(p_payload ->> 'expiresAt') is null then
    raise exception 'A MEDICAL FITNESS RECORD NEEDS AN EXPIRY DATE';
  end if;
  perform private.national_id(me.organization_id, p_payload ->> 'nationalId');
  perform case p_kind
    when 'DOCUMENT' then private.check_document_end(me.contractor_id, p_payload)
    when 'CREDENTIAL' then private.check_credential_end(p_worker, p_payload)
  end;
end
$function$;

create or replace function private.checks_made (
  p_organization uuid,
  p_project      uuid,
  p_from         date,
  p_to           date
)
  returns jsonb
  language sql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
  with clock as (
    select p_from::timestamp at time zone zone as begins, (p_to + 1)::timestamp at time zone zone as ends,
      least(p_to, (select private.today(p_organization))) as last_day
    from private.time_zone(p_organization) zone
  ), asset as materialized (
    select id from safety_equipment
    where organization_id = p_organization and (p_project is null or project_id = p_project) and deleted_at is null
  )
  select jsonb_build_object(
    'inspections', (
      select jsonb_build_object('total', count(*), 'failed', count(*) filter (where result = 'FAIL'))
      from safety_equipment_inspections
      where organization_id = p_organization and inspected_at >= begins and inspected_at < ends
        and equipment_id in (select id from asset)
    ),
    'findings', (
      select jsonb_build_object(
        'opened', count(*) filter (where created_at >= begins and created_at < ends),
        'closed', count(*) filter (where closed_at >= begins and closed_at < ends),
        'criticalOpen', count(*) filter (
          where severity = 'CRITICAL' and created_at < ends and (status = 'OPEN' or closed_at >= ends)
        )
      )
      from safety_findings where organization_id = p_organization and equipment_id in (select id from asset)
    ),
    'correctiveActions', (
      select jsonb_build_object(
        'open', count(*) filter (where was_open),
        'overdue', count(*) filter (where was_open and due_date < last_day),
        'completed', count(*) filter (
          where status in ('DONE', 'VERIFIED') and completed_at >= begins and completed_at < ends
        )
      )
      from safety_corrective_actions action cross join lateral (select private.was_open(action, ends)) state (was_open)
      where organization_id = p_organization and (p_project is null or project_id = p_project)
    ),
    'assets', (
      select jsonb_build_object(
        'blocked', count(*) filter (where status = 'BLOCKED'),
        'inspectionOverdue', count(*) filter (where status = 'INSPECTION_OVERDUE'),
        'certificateExpired', count(*) filter (where expired_certificates > 0),
        'calibrationExpired', count(*) filter (where calibration_status in ('EXPIRED', 'FAILED', 'OUT_OF_TOLERANCE'))
      )
      from private.asset_states(p_organization, array(select id from asset)) where status <> 'RETIRED'
    )
  )
  from clock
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
            select jsonb_agg(concat_ws(' · ', point ->> 'tag', point ->> 'location', point ->> 'lockRef'))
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
        select max(coalesce(occurred_at, observation.created_at))
        from safety_sif_classifications sif left join safety_incidents incident on incident.id = source_id
        left join safety_observations observation on observation.id = source_id
        where critical_control_id = p_control.id and p_permit is null and control_involvement = 'FAILED' and sif_potential
          and sif.status = 'CONFIRMED' and superseded_at is null
      )), '-infinity') as counts
      from safety_control_verifications
      where control_id = p_control.id and permit_id is not distinct from p_permit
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
        where control_id = p_control.id and permit_id is not distinct from p_permit) then 'FAILED'
      when exists (select from private.open_control_failures
        where control_id = p_control.id and permit_id is not distinct from p_permit) then 'UNKNOWN'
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
    permit_id  uuid,
    control_id uuid,
    code       text,
    title_ar   text,
    title_en   text,
    scope      text,
    state      text
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return query
  select
    permit.id, control.id, control.code, control.title_ar, control.title_en, control.scope,
    private.control_state(control, case control.scope when 'PERMIT' then permit.id end)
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
  where permit.organization_id = p_organization and permit.id = any (p_permits)
  order by permit.id, control.code;
end
$function$;

create or replace function private.copy_permit (
  me       private.member,
  p_permit public.safety_permits,
  p_from   timestamp with time zone,
  p_to     timestamp with time zone,
  p_renews uuid
)
  returns uuid
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.correct_incident_time (
  p_incident public.safety_incidents,
  p_at       timestamp with time zone
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_zone text := private.time_zone(p_incident.organization_id);
begin
  if (p_at <= now() + interval '10 minutes') is not true then
    raise exception 'THE INCIDENT TIME CANNOT BE IN THE FUTURE';
  elsif p_at > p_incident.authority_notified_at then
    raise exception 'THE NOTIFICATION CANNOT BE BEFORE THE INCIDENT';
  end if;
  update safety_incidents set
    occurred_at = least(p_at, now()),
    occurred_local = occurred_local + (least(p_at, now()) at time zone v_zone - occurred_at at time zone v_zone)
  where id = p_incident.id;
end
$function$;

create or replace function private.daily_work_of_contractor_portal (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.tell_of_submission(waiting) from (
    select distinct on (contractor_id) submission.*
    from safety_portal_submissions submission join contractors contractor on contractor.id = contractor_id
    where submission.organization_id = p_organization and submission.status = 'PENDING_REVIEW'
      and contractor.status in ('ACTIVE', 'RESTRICTED', 'SUSPENDED')
    order by contractor_id, submission.created_at
  ) waiting
$function$;

create or replace function private.daily_work_of_mails (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.notify(
    person, 'PERSON_NOT_MAILED', 'People could not be mailed', told, jsonb_build_object('subject', told)
  )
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
    person, 'ROLLCALL_OUTDATED', 'Attendance is not read', coalesce(last_error, ''),
    jsonb_build_object('subject', 'NORVA Time', 'reason', last_error), 'safety_time_links', organization_id
  )
  from safety_time_links
  cross join unnest(private.people_with_role(p_organization, '{owner, admin}')) person
  left join private.outbox
    on channel = 'TIME_LINK' and message = jsonb_build_object('organization', p_organization, 'mode', 'attendance')
  where organization_id = p_organization and sealed_key is not null and isfinite(next_reading_at)
    and coalesce(attendance_until, '-infinity') < now() - interval '6 hours'
$function$;

create or replace function private.dashboard_of_changes (
  me private.member
)
  returns jsonb
  language plpgsql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    with change as materialized (
      select
        change, change.*, private.is_overdue(change, (select private.today(me.organization_id))) as is_overdue,
        -- The chosen approver may be away.
        status = 'IMPLEMENTED' and private.awaits_decision(change) and created_by <> me.id
          and (approver_id = me.id or me.role = 'owner') as is_late_for_me
      from safety_moc change where organization_id = me.organization_id
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'mocOpen', count(*) filter (
          where status = 'DRAFT' or private.is_under_way(change) or private.is_made(change)
        ),
        'mocTemporaryOverdue', count(*) filter (where is_overdue),
        -- What waits for a decision before it is done is counted with the other final approvals.
        'myApprovals', count(*) filter (where is_late_for_me)
      ),
      'mocByStatus', (
        select coalesce(jsonb_object_agg(status, count), '{}')
        from (select status, count(*) from change group by status) counted
      ),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', case when is_late_for_me then 'MOC_AWAITING' else 'MOC_OVERDUE' end,
        'id', id, 'title', name, 'due', case when not is_late_for_me then end_date end, 'sev', 1
      )) filter (where is_late_for_me or is_overdue and me.role not in ('reviewer', 'viewer')), '[]')
    )
    from change
  );
end
$function$;

create or replace function private.dashboard_of_permits (
  me private.member
)
  returns jsonb
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    with live as materialized (
      select permit from safety_permits permit
      where organization_id = me.organization_id and private.is_live(status)
    ), permit as materialized (
      select (permit).* from live
      where (permit).id in (select id from private.visible_records('PERMIT', array(select (permit).id from live)))
    ), acceptance as (
      select acceptance.* from safety_risk_acceptances acceptance join permit on permit.id = permit_id
      where acceptance.status = 'PROPOSED' and expires_at > now()
    ), item as (
      select id, permit_number, area, max_active_until, valid_to, case
        when status = 'HANDOVER_REQUIRED' then 'PERMIT_HANDOVER'
        when status = 'SUSPENDED' then 'PERMIT_SUSPENDED'
        -- Most end as planned: only those who answer for one have to see to it.
        when private.ends_soon(permit) and me.id in (select private.people_of_permit(id)) then 'PERMIT_EXPIRING'
        when current_assignee is not null and case
          when private.reason_against(current_assignee, private.role_of_stage(current_stage), permit) is null
            then current_assignee = me.id
          -- Somebody has to give it to another one.
          else me.role in ('owner', 'admin')
        end then 'PERMIT_REVIEW'
      end as kind
      from permit
      union all
      select permit.id, permit_number, area, null, expires_at, 'RISK_ACCEPTANCE'
      from acceptance join permit on permit.id = permit_id
      where me.role in ('owner', 'admin') and acceptance.requested_by <> me.id
      union all
      -- Also where their time is over. After a week, it was only forgotten that the area is handed back.
      select id, permit_number, private.whereabouts(missing), null, null, 'LONE_WORKER_MISSED'
      from safety_permits missing
      where id in (select id from private.visible_records('PERMIT', array(
        select permit_id from private.missed_workers
        where organization_id = me.organization_id and due > now() - interval '7 days'
      ))) and me.role not in ('reviewer', 'viewer')
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'permitsActive', count(*) filter (where private.is_working(status)),
        'permitsHandoverRequired', count(*) filter (where status = 'HANDOVER_REQUIRED'),
        'permitsNearExpiry', count(*) filter (where private.ends_soon(permit)),
        'permitsSuspended', count(*) filter (where status = 'SUSPENDED'),
        'permitsPendingReview', count(*) filter (where status in ('SUBMITTED', 'UNDER_REVIEW')),
        'permitsContractorBlocked', (
          -- All that may block them would take most of the dashboard's time.
          select count(distinct permit_id) from private.contractor_blockers(me.organization_id, array(
            select id from permit where contractor_id is not null and private.is_open(status)
          ))
          where starts_with(code, 'CONTRACTOR') and (permit_id, code) not in (select permit_id, code from private.accepted_risks)
        ),
        'riskAcceptancesPending', (select count(*) from acceptance)
      ),
      'attention', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'kind', kind, 'id', id, 'title', concat_ws(' · ', permit_number, area),
          'due', (least(max_active_until, valid_to) at time zone (select private.time_zone(me.organization_id)))::date,
          'sev', case when kind in ('LONE_WORKER_MISSED', 'PERMIT_HANDOVER', 'PERMIT_SUSPENDED') then 1 else 2 end
        ) order by valid_to), '[]')
        from item where kind is not null
      )
    )
    from permit
  );
end
$function$;

create or replace function private.dashboard_of_worker_reports (
  me private.member
)
  returns jsonb
  language plpgsql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    select jsonb_build_object('attention', coalesce(jsonb_agg(jsonb_build_object(
      'kind', case report_type when 'STOP_WORK_REQUEST' then 'STOP_WORK_REQUEST' else 'WORKER_HAZARD' end,
      'id', id, 'title', left(description, 300), 'sev', 1
    ) order by created_at desc), '[]'))
    from safety_worker_reports
    where organization_id = me.organization_id and me.role in ('owner', 'admin', 'supervisor') and case report_type
      when 'STOP_WORK_REQUEST' then stop_decision is null and status not in ('CLOSED', 'DISMISSED')
      else risk = 'CRITICAL' and status = 'TRIAGED'
    end
  );
end
$function$;

create or replace function private.dashboard_sections_of_critical_controls (
  me private.member
)
  returns jsonb
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.dashboard_sections_of_records (
  me private.member
)
  returns jsonb
  language plpgsql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return (
    with event as materialized (
      select * from safety_record_events where organization_id = me.organization_id and record_type = any(
        '{TASK, METHOD_STATEMENT, RISK_ASSESSMENT, PERMIT, CRITICAL_CONTROL, MOC, INCIDENT, OBSERVATION, WORKER_REPORT,
          LIFT_PLAN, SHIFT_LOGBOOK, EMERGENCY, TOOLBOX_TALK, WORKER, CONTRACTOR, ASSURANCE_CHECK, EQUIPMENT, PERMIT_RULE}'
      )
      order by created_at desc, id desc limit 200
    ), visible as materialized (
      select record_type, id from (select record_type, array_agg(distinct record_id) as ids from event group by 1) kind
      cross join lateral private.visible_records(record_type, ids)
    ), shown as materialized (
      select * from event where (record_type, record_id) in (select * from visible)
      order by created_at desc, id desc limit 20
    ), title as (
      select record_type, title.id, name from (select record_type, array_agg(record_id) as ids from shown group by 1) kind
      cross join lateral private.titles_of(record_type, ids) title
    )
    select jsonb_build_object('activity', coalesce(jsonb_agg(jsonb_build_object(
      'at', created_at, 'type', shown.record_type, 'id', record_id, 'action', action, 'actor', actor.name
    ) || case
      -- Their note names the person.
      when action in ('SHARED', 'UNSHARED') then jsonb_build_object('to', note, 'note', title.name)
      else jsonb_build_object('to', to_status, 'note', concat_ws(': ', title.name, note))
    end order by created_at desc, shown.id desc), '[]'))
    from shown
    left join title on title.record_type = shown.record_type and title.id = record_id
    left join private.people actor on actor.id = actor_user_id
  );
end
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
      person, 'PERSON_DEACTIVATED_HANDOFF', 'A deactivated person still holds work', p_user.full_name,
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
    p_change.created_by, case p_action when 'REJECT' then 'MOC_REJECTED' else 'MOC_APPROVED' end,
    'Change request decided', 'MOC', p_change.id
  );
end
$function$;

create or replace function private.end_permits_in_time (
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
    select * from safety_permits where organization_id = p_organization and private.is_live(status)
    -- In the order in which others hold them.
    order by parent_permit_id is not null, created_at, id
  loop
    -- Whatever is wrong with one, the others end in time.
    begin
      if (private.next_turn(v_permit)).at <= now() then
        perform private.let_time_act(v_permit.id);
      end if;
    exception when others then
      raise warning 'permit % failed: %', v_permit.id, sqlerrm;
    end;
  end loop;
end
$function$;

create or replace function private.end_renewed (
  p_permit  uuid,
  p_renewal uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if exists (
    select from safety_permits permit
    where id = p_permit and (private.is_open(status) or private.holds_area(permit))
  ) then
    perform private.move_permit(p_permit, 'EXTENDED', null, null);
    update safety_permits set closure_reason = 'RENEWED', closed_at = now(), handover_role = null, grace_ends_at = null
    where id = p_permit;
  end if;
  update safety_permits set parent_permit_id = p_renewal where parent_permit_id = p_permit and private.is_live(status);
end
$function$;

create or replace function private.facts_of_incident (
  p_incident public.safety_incidents
)
  returns jsonb
  language sql
  stable
  AS $function$
  select jsonb_build_object(
    'classification', translate(lower(p_incident.classification), '_', ' '),
    'occurredLocal', to_char(p_incident.occurred_local, 'YYYY-MM-DD HH24:MI'), 'contractorName', p_incident.contractor_name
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

  -- Permits keep his code beside his name as they were signed.
  update safety_permit_signoffs set content = content || jsonb_build_object('workers', (
    select jsonb_agg(case when worker ->> 'id' = p_worker::text then worker || '{"number": null}' else worker end order by place)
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

create or replace function private.held_of_emergency_plans (
  me private.member
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select jsonb_build_object('plans', coalesce(jsonb_agg(title order by title), '[]'))
  from safety_emergency_plans plan join private.people on people.id = me.id
  where plan.organization_id = me.organization_id and plan.status = 'ACTIVE' and exists (
    select from jsonb_array_elements(contacts) contact
    where strpos(private.words(contact ->> 'name'), private.words(people.name)) > 0
  )
$function$;

create or replace function private.hold_permits (
  p_permits uuid[]
)
  returns SETOF public.safety_permits
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select * from safety_permits permit
  where (id = any (p_permits) or parent_permit_id = any (p_permits)) and (private.is_live(status) or private.holds_area(permit))
  order by parent_permit_id is not null, created_at, id
  for no key update
$function$;

create or replace function private.hse_figures (
  p_organization uuid,
  p_project      uuid,
  p_from         date,
  p_to           date,
  p_until        date,
  p_monthly      json default null::json
)
  returns json
  language sql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
  with worked as (
    select coalesce(sum(hours) filter (where status = 'ACCEPTED'), 0) as accepted,
      coalesce(sum(hours) filter (where status = 'PENDING_REVIEW'), 0) as pending
    from private.hours_worked(p_organization, p_project, p_from, p_to)
  ), incident as materialized (
    select * from safety_incidents
    where organization_id = p_organization and (p_project is null or project_id = p_project)
      and occurred_on between p_from and p_to
  ), counted as (
    select count(*) filter (where private.is_lost_time(classification)) as lti,
      count(*) filter (where private.is_recordable(classification)) as recordables,
      count(*) filter (where is_hipo) as hipo, coalesce(sum(lost_days), 0) as lost_days
    from incident
  )
  select json_build_object(
    'manHours', accepted, 'pendingHours', pending, 'lti', lti, 'recordables', recordables,
    'ltifr', private.frequency(lti, accepted, 1000000), 'trir', private.frequency(recordables, accepted, 200000),
    'byClassification', (
      select coalesce(json_object_agg(classification, count order by count desc, classification), '{}')
      from (select classification, count(*) from incident group by 1) class
    ),
    'hipo', hipo, 'lostDays', counted.lost_days, 'daysSinceLastLti', p_until - last.occurred_on, 'lastLtiAt', last.occurred_at,
    'monthly', p_monthly,
    'withoutProject', case when p_project is not null then private.without_project(p_organization, p_from, p_to) end
  )
  from worked cross join counted cross join private.last_lost_time(p_organization, p_project, p_until) last
$function$;

create or replace function private.identity_of_asset (
  p_asset uuid
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select jsonb_build_object('name', name, 'assetCode', asset_code, 'serialNumber', serial_number)
  from safety_equipment where id = p_asset
$function$;

create or replace function private.inspection_of (
  me           private.member,
  p_inspection uuid
)
  returns public.safety_equipment_inspections
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_inspection safety_equipment_inspections;
begin
  select * into v_inspection from safety_equipment_inspections
  where id = p_inspection and organization_id = me.organization_id;
  if not found then
    raise exception 'INSPECTION NOT FOUND IN THIS ORGANIZATION' using hint = 'LOST';
  end if;
  return v_inspection;
end
$function$;

create or replace function private.inspection_rhythm (
  p_schedule public.safety_inspection_schedules,
  p_of_type  interval
)
  returns interval
  language sql
  immutable
  AS $function$
  select case when p_schedule.frequency is distinct from 'BEFORE_USE'
    then coalesce(private.inspection_interval(p_schedule.frequency, p_schedule.custom_interval_days), p_of_type) end
$function$;

create or replace function private.is_cso_of (
  p_user   uuid,
  p_permit public.safety_permits
)
  returns boolean
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select case
    -- A contractor that has designated nobody is signed for by anybody of its own.
    when not exists (
      select from safety_contractor_officers where contractor_id = p_permit.contractor_id
    ) then exists (select from users where id = p_user and contractor_id = p_permit.contractor_id)
    else exists (
      select from safety_contractor_officers
      where user_id = p_user and contractor_id = p_permit.contractor_id and status = 'ACTIVE'
        and (permit_types = '{}' or p_permit.permit_type = any (permit_types))
        and (select private.today(p_permit.organization_id)) between valid_from and coalesce(valid_to, 'infinity')
    )
  end
$function$;

create or replace function private.is_held (
  p_type text,
  p_id   uuid
)
  returns boolean
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select exists (
    select from privacy_legal_holds where released_at is null and (
      subject_type = p_type and subject_id = p_id
      or p_type = 'MEDICAL_EXAM' and subject_type = 'WORKER'
        and subject_id = (select worker_id from safety_medical_exams where id = p_id)
    )
  )
$function$;

create or replace function private.is_in_force (
  p_control public.safety_critical_controls
)
  returns boolean
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return p_control.status = 'ACTIVE' and (
    coalesce(p_control.effective_to, 'infinity') >= private.today(p_control.organization_id)
    or p_control.id in (select control_id from private.open_control_failures)
  );
end
$function$;

create or replace function private.is_made (
  p_change public.safety_moc
)
  returns boolean
  language sql
  immutable
  AS $function$
  select p_change.status = 'IMPLEMENTED'
    or p_change.implemented_before_approval and p_change.status not in ('CLOSED', 'CANCELLED')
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
$function$;

create or replace function private.keep_anonymized()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  raise exception 'THIS WORKER WAS ANONYMISED';
end
$function$;

create or replace function private.know_contractor()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_workers set contractor_id = new.id
  where organization_id = new.organization_id and contractor_id is null and employer_type = 'CONTRACTOR'
    and private.words(employer_name) = private.words(new.name);
  update safety_equipment set contractor_id = new.id
  where organization_id = new.organization_id and contractor_id is null
    and private.words(owner_contractor) = private.words(new.name);
  -- Nobody has changed anything in them.
  delete from safety_record_events
  where action = 'UPDATED' and transaction_id = pg_current_xact_id() and (record_type, record_id) in (
    select 'WORKER', id from safety_workers where contractor_id = new.id
    union all
    select 'EQUIPMENT', id from safety_equipment where contractor_id = new.id
  );
  return null;
end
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
      select permit, place, 1 as rank, at as since, null::text[] as types, said as typed
      from recent cross join lateral (
        select max(at) as at from private.stops_by_people(permit) stop where not exists (
          -- With the permit for cold work above it, which tells why.
          select from safety_permit_transitions above
          where above.permit_id in (select private.origins_of((permit).parent_permit_id)) and above.at = stop.at
            and above.to_status = 'SUSPENDED'
        )
      ) own cross join lateral (
        select nullif(btrim(regexp_replace(
          (permit).suspended_reason, 'GAS_TEST_FAILED( · (O₂|LEL|H₂S|CO) [\d.]+ (%|ppm))+', '', 'g'
        ), ' ·'), '') as said
      ) reason
      where said !~ '^(MS|RA)_NOT_APPROVED · '
      union all
      select permit, place, 1, (permit).handed_back_at, null, concat_ws(' · ', said, nullif((permit).closure_note, said))
      from recent cross join lateral (
        select max(reason) as said from safety_permit_transitions
        where permit_id = (permit).id and to_status = 'HANDED_BACK'
      ) note
      where 'UNSAFE_CONDITION' in ((permit).handback ->> 'proposedReason', (permit).closure_reason)
      union all
      select
        permit, place, 6, (permit).handed_back_at, array[(permit).permit_type, 'GENERAL'],
        (permit).handback ->> 'outstandingActions'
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
      case when severity = 'CRITICAL' then 2 when is_grave then 3 else 5 end, observation.created_at, location, null,
      observation.project_id, null, null, null, types, null, observation.description, null, false, 'OBSERVATION', observation.id
    from safety_observations observation
    left join safety_corrective_actions action on action.id = corrective_action_id
    cross join lateral (
      select severity in ('HIGH', 'CRITICAL') or stop_work and permit_id is null as is_grave
    ) judged
    cross join lateral (select case
      when is_grave or category = 'OTHER' then null
      when category = 'SCAFFOLDING' then '{WORK_AT_HEIGHT}'
      when category in ('FIRE', 'CHEMICALS') then array[category, 'HOT_WORK']
      -- Of the others some are called as the work is.
      else array[category]
    end as types) concerned
    where observation.organization_id = p_organization and observation.status <> 'CLOSED'
      and observation_type <> 'GOOD_PRACTICE' and (is_grave or severity = 'MEDIUM')
      and (action.status in ('DONE', 'VERIFIED')) is not true
    union all
    -- Nobody closes a near miss soon.
    select
      3, occurred_at, location, null, project_id, null, null, null, null, classification, description, null,
      classification in ('FATALITY', 'LOST_TIME', 'RESTRICTED_WORK', 'MEDICAL_TREATMENT', 'FIRST_AID')
        or exists (select from safety_incident_injuries where incident_id = incident.id),
      'INCIDENT', id
    from safety_incidents incident
    where organization_id = p_organization and status <> 'CLOSED' and occurred_at > now() - interval '3 days'
      and classification <> 'OCCUPATIONAL_ILLNESS'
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
      4, finding.created_at, concat_ws(' · ', equipment.name, asset_code), null, null, null, null, equipment_id, '{}', null,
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
        (known.types is null or reader.permit_type = any (known.types)) and (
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
    where (rank = 6 and (reader_id, record_id) in (select reader_id, record_id from met where rank = 3)) is not true
  ), openable as materialized (
    select record.id
    from (select record_type, array_agg(record_id) as ids from ranked where nth <= 5 group by record_type) shown
    cross join lateral private.visible_records(record_type, ids) record
  )
  select reader_id, max(total)::int, jsonb_agg(jsonb_strip_nulls(jsonb_build_object(
    'area', area, 'since', since, 'kind', kind, 'recordType', record_type, 'id', openable.id,
    'typed', case when not is_private or openable.id is not null then typed end, 'typedAr', typed_ar,
    'isPrivate', nullif(is_private, false)
  )) order by nth)
  from ranked left join openable on openable.id = record_id
  where nth <= 5
  group by reader_id;
end
$function$;

create or replace function private.lock_points (
  p_plans uuid[]
)
  returns text[]
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return array(
    select distinct private.words(point ->> 'tag') from safety_isolation_plans, jsonb_array_elements(points) point
    where id = any (p_plans) and point ->> 'tag' ~ '\d' and point ->> 'tag' ~ '[[:alpha:]]'
  );
end
$function$;

create or replace function private.log_difference (
  p_type   text,
  p_id     uuid,
  p_before jsonb,
  p_now    jsonb,
  p_rule   text  default null::text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.log_event(p_type, p_id, 'UPDATED', null, left(string_agg(regexp_replace(concat(
    p_rule || ' · ' || replace(name, '_', ' ') || ': ', coalesce(p_before ->> name, '—'), ' → ', coalesce(value, '—')
  ), '\s+', ' ', 'g'), E'\n' order by name), 20000))
  from jsonb_each_text(p_now) now (name, value) where value is distinct from p_before ->> name
  having count(*) > 0
$function$;

create or replace function private.log_event (
  p_type      text,
  p_id        uuid,
  p_action    text,
  p_to_status text default null::text,
  p_note      text default null::text,
  p_level     text default null::text
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_kind private.record_kinds := private.record_kind(p_type);
  -- Whatever has no records of its own is the organisation's.
  v_organization uuid := p_id;
begin
  update safety_record_events
  set action = p_action, to_status = coalesce(p_to_status, to_status), note = private.typed(p_note), approval_level = p_level
  where record_type = v_kind.key and record_id = p_id and transaction_id = pg_current_xact_id() and (
    action = 'STATUS_CHANGED' and to_status = p_to_status
    or action = 'DELETED' and p_action = 'DELETED'
    -- What the trigger does not know: a status of the kind's own, a decision that leaves the status as it is, or what has changed.
    or action = 'UPDATED' and (p_to_status is not null or note is null)
  );
  if found then
    return;
  end if;
  if v_kind.records is not null then
    execute format('select organization_id from %s where id = $1', v_kind.records) into v_organization using p_id;
  end if;
  insert into safety_record_events (
    organization_id, record_type, record_id, action, to_status, note, approval_level, actor_user_id
  ) values (
    v_organization, v_kind.key, p_id, p_action, p_to_status, private.typed(p_note), p_level,
    (private.find_member()).id
  );
end
$function$;

create or replace function private.longest_shift()
  returns interval
  language sql
  immutable
  AS $function$ select interval '24 hours' $function$;

create or replace function private.may_leave (
  p_organization uuid,
  p_destination  text,
  p_category     text
)
  returns boolean
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_decision text := private.transfer_decision(p_organization, p_destination, p_category);
begin
  insert into privacy_transfer_log (organization_id, destination, data_category, decision)
  values (p_organization, p_destination, p_category, v_decision);
  return v_decision in ('ALLOW', 'WARNING');
end
$function$;

create or replace function private.medical_exams_due (
  p_organization uuid
)
  returns table (
    exam_id   uuid,
    worker_id uuid,
    full_name text,
    due       date
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  select latest.id, worker.id, full_name, next_due_at
  from safety_workers worker cross join lateral (
    select exam.id, next_due_at from safety_medical_exams exam
    where exam.worker_id = worker.id and (next_due_at is not null or exam_type = 'PERIODIC')
    order by exam_date desc, created_at desc limit 1
  ) latest
  where organization_id = p_organization and status = 'ACTIVE' and deleted_at is null
    and next_due_at <= (select private.today(p_organization)) + 7;
end
$function$;

create or replace function private.names_of_places (
  p_record jsonb
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select jsonb_build_object(
    'project', (select name from safety_projects where id::text = p_record ->> 'project_id'),
    'site', (select name from safety_sites where id::text = p_record ->> 'site_id')
  )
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
        select concat_ws(': ', name, measures) from (
          select accepted_by, note from safety_simops_acceptances
          where permit_id = p_permit.id and other_id = (other).id or permit_id = (other).id and other_id = p_permit.id
          union
          select decided_by, compensating_controls from safety_risk_acceptances
          where conflicts and 'SIMOPS_BLOCK' = any (blocker_codes) and status = 'APPROVED'
            and now() between effective_from and expires_at and permit_id in (p_permit.id, (other).id)
        ) accepted (person, measures) join private.people on id = person order by 1
      )
    ) order by conflicts desc, (other).permit_number), '[]')
    from private.permit_overlaps(p_permit.organization_id, array[p_permit.id]) where verdict is not null
  );
end
$function$;

create or replace function private.note_signed_change (
  p_permit public.safety_permits
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  if p_permit.status <> 'DRAFT' then
    perform private.log_event('PERMIT', p_permit.id, 'CHANGED');
  end if;
end
$function$;

create or replace function private.open_incident (
  me   private.member,
  p_id uuid
)
  returns public.safety_incidents
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_incident safety_incidents := private.incident_to_change(me, p_id);
begin
  perform private.check_incident_handler(me, v_incident);
  if v_incident.status = 'CLOSED' then
    raise exception 'A CLOSED INCIDENT CANNOT BE CHANGED';
  end if;
  return v_incident;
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
    person, 'PERMIT_ACTION_REQUIRED', 'A permit step is waiting for you', 'PERMIT', p_permit,
    jsonb_build_object('requiredAction', p_stage)
  )
  from safety_permits, unnest(private.who_acts(organization_id, p_assignee, private.permit_roles())) person where id = p_permit;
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
      -- Nobody watches two floors of a building.
      and ((project_id <> p_permit.project_id) is not true and private.is_same_place(place, v_place)) is not true
      -- The shifts before and after.
      and renewed_from_id is distinct from p_permit.id and id is distinct from p_permit.renewed_from_id
    order by permit_number
  );
end
$function$;

create or replace function private.people_of_crew (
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
  select private.people_of_permit(p_permit)
  union
  select person.id from safety_permits permit join users person on person.contractor_id = permit.contractor_id
  where permit.id = p_permit and private.holds_area(permit) and private.can_act(person.id, private.permit_roles());
end
$function$;

create or replace function private.people_with_role (
  p_organization uuid,
  p_roles        text[]
)
  returns uuid[]
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select coalesce(array_agg(id), '{}') from private.people
  where organization_id = p_organization and status = 'active' and (
    role = any (p_roles)
    or 'supervisor' = any (p_roles)
      and exists (select from users where users.id = people.id and job_function = 'SAFETY_OFFICER')
  )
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
  AS $function$
#variable_conflict use_column
begin
  return query
  with work as materialized (
    select
      permit, permit.*, private.permit_fingerprint(permit) as says, private.last_day_of(permit) as last_day,
      coalesce(private.typed(details ->> 'hotWorkPerformer'), private.typed(performer_name)) as performer,
      details ->> case permit_type when 'HOT_WORK' then 'fireWatchName' else 'standbyName' end as watch,
      array(select worker_id from safety_permit_workers where permit_id = permit.id) as workers,
      private.place_of(private.words(area)) as work_place
    from safety_permits permit where organization_id = p_organization and id = any (p_permits) and private.is_open(status)
  ), machine as materialized (
    select permit_id, concat_ws(' · ', name, asset_code) as name, state.*
    from work join safety_permit_assets on permit_id = work.id join safety_equipment equipment on equipment.id = equipment_id
    join private.asset_states(p_organization, array(
      select equipment_id from safety_permit_assets where permit_id = any (p_permits)
    )) state on state.id = equipment_id
  )
  select found.permit_id, jsonb_agg(
    jsonb_strip_nulls(jsonb_build_object('code', code) || more) order by place, code, more ->> 'typed', more ->> 'name'
  )
  from (
    -- There, or without a known place.
    select work.id as permit_id, 1 as place, 'EMERGENCY' as code, jsonb_build_object('typed', left(report.description, 300)) as more
    from work join safety_emergency_reports report on report.organization_id = p_organization
    where report.status <> 'RESOLVED' and (report.project_id = work.project_id) is not false
    union all
    -- Once a renewal begins, the work belongs to that.
    select work.id, 2, 'COLD_PERMIT_ENDS', jsonb_build_object('name', parent.permit_number, 'at', ends_at)
    from work join safety_permits parent on parent.id = work.parent_permit_id cross join lateral (
      select max(least(valid_to, max_active_until)) as ends_at
      from private.renewals_of(parent.id) renewal join safety_permits on id = renewal where private.is_live(status)
    ) period
    where ends_at < work.valid_from
    union all
    select work.id, 3, 'EXCLUSION_ZONE', jsonb_build_object('typed', concat_ws(' · ', zone.name, zone.description))
    from work join safety_zones zone on zone.organization_id = p_organization and zone_type = 'EXCLUSION' and active and (
      zone.id = zone_id or (zone.project_id <> work.project_id) is not true
        and private.may_lie_in(private.place_of(private.words(zone.name)), work_place)
    )
    union all
    select work.id, 3, 'FLAMMABLE_STORES', jsonb_build_object(
      'typed', left(concat_ws(' · ', storage_location, string_agg(chemical.name, ' · ' order by chemical.name)), 300)
    )
    from work join safety_chemicals chemical on chemical.organization_id = p_organization and chemical.status = 'IN_USE'
      and 'GHS02' = any (ghs_pictograms) and (chemical.project_id <> work.project_id) is not true
      and private.may_lie_in(private.place_of(private.words(storage_location)), work_place)
    where permit_type = 'HOT_WORK'
    group by work.id, storage_location
    union all
    select id, 3, 'KNOWN_PLACES', jsonb_build_object('places', places, 'count', count)
    from private.known_to(p_organization, array(
      select (
        id, permit_type, work_place, project_id, zone_id, plans, private.lock_points(plans),
        array(select equipment_id from safety_permit_assets where permit_id = work.id), array[id, renewed_from_id],
        case status when 'SUSPENDED' then array[id, parent_permit_id] else '{}' end
      )::private.place_reader
      from work cross join lateral (
        select array(select plan_id from safety_permit_isolations where permit_id = work.id) as plans
      ) locked
    ))
    union all
    -- It was too high when it was last measured, and the newest test has left it out.
    select id, 4, 'GAS_TO_MEASURE', jsonb_build_object('name', gas, 'stated', ppm)
    from work cross join lateral (
      select distinct on (gas) gas, ppm, most, test.id as test_id
      from safety_permit_gas_tests test cross join lateral (values
        ('H₂S', h2s_ppm, limits -> 'h2s' ->> 'value'), ('CO', co_ppm, limits -> 'co' ->> 'value')
      ) measured (gas, ppm, most)
      where test.permit_id = work.id and ppm is not null
      order by gas, tested_at desc
    ) last_reading
    where ppm > most::numeric and test_id <> (
      select test.id from safety_permit_gas_tests test where test.permit_id = work.id order by tested_at desc limit 1
    )
    union all
    -- Whoever assessed the risks left it to those who are there. A step of which the library knows nothing names no hazard.
    select work.id, 4, 'TO_VERIFY_ON_SITE', jsonb_build_object(
      'typed', string_agg(distinct hazard_identification, ' · '),
      'typedAr', string_agg(distinct coalesce(hazard_title_ar, hazard_identification), ' · ')
    )
    from work join safety_risk_assessment_rows hazard on hazard.risk_assessment_id = work.risk_assessment_id
    where applicability = 'REQUIRES_FIELD_VERIFICATION' and effective_start is null
      and (hazard_id is not null or factor_hazard_code is not null or ai_not_in_library)
    group by work.id
    union all
    select id, 5, code, jsonb_build_object('planned', rule.planned, 'stated', rule.stated)
    from work cross join lateral private.lift_of(id) lift cross join lateral (
      select private.measure(details, 'loadWeightTonnes') as load, private.measure(details, 'radiusM') as radius
    ) typed
    cross join lateral (values
      ('LIFT_BEYOND_CRANE', bears, load, load > bears),
      ('LIFT_BEYOND_PLAN', heaviest, load, load > heaviest),
      -- Plans reckon with up to a tenth more than a load weighs.
      ('LIFT_LIGHTER_THAN_PLAN', lift.planned, load, load > 0 and lift.planned > load * 1.1),
      ('LIFT_FURTHER_THAN_PLAN', reach, radius, radius > reach)
    ) rule (code, planned, stated, is_broken)
    where permit_type = 'LIFTING' and is_broken
    union all
    -- Nobody may do such work unknown to others. Whoever takes over a permit for a tank stays outside.
    select id, 6, 'NOT_NAMED', jsonb_build_object('fields', missing)
    from work join (values
      ('CONFINED_SPACE', '{standbyName, emergencyPlan}'::text[]), ('HOT_WORK', '{fireWatchName}'), ('WORK_AT_HEIGHT', '{}'),
      ('ELECTRICAL', '{}'), ('LONE_WORK', '{}')
    ) asked (type, keys) on type = permit_type
    cross join lateral (
      select case when workers = '{}' and (performer is null or type = 'CONFINED_SPACE') then '{workers}'::text[] else '{}' end || array(
        select key from unnest(keys) key where private.typed(details ->> key) is null
      ) as missing
    ) gap
    where missing <> '{}'
    union all
    select id, 6, 'OWN_FIRE_WATCH', jsonb_build_object('name', welder)
    from work cross join lateral (
      select coalesce(private.typed(details ->> 'hotWorkPerformer'), (
        select full_name from safety_workers worker where array[worker.id] = workers
      )) as welder
    ) named
    where permit_type = 'HOT_WORK' and private.words(welder) = private.words(watch)
    union all
    select id, 6, 'WATCHES_ELSEWHERE', jsonb_build_object('name', watch, 'names', numbers)
    from work cross join lateral private.other_watches(permit) numbers where watch is not null and numbers <> '{}'
    union all
    -- Nobody has ever inspected it, or not for today's use.
    select permit_id, 7, code, jsonb_build_object('typed', name)
    from machine cross join lateral (values
      ('ASSET_NEVER_INSPECTED', inspection_status = 'NOT_INSPECTED'),
      ('ASSET_TO_INSPECT', inspection_status = 'DUE_TODAY' and next_due_at is null)
    ) rule (code, is_broken)
    where is_broken
    union all
    select work.id, 8, 'ASSESSMENT_OF_OTHER_WORK', jsonb_build_object('typed', title)
    from work join safety_risk_assessments assessment on assessment.id = work.risk_assessment_id
    where assessment.method_statement_id not in (select private.versions_of_statement(work.method_statement_id))
      and work.method_statement_id is not null
    union all
    select id, 9, 'STATEMENT_REPLACED', jsonb_build_object('id', newer)
    from work cross join lateral private.version_in_force(method_statement_id) newer
    where method_statement_id is not null and newer <> method_statement_id
    union all
    select id, 10, 'CHANGED_SINCE_APPROVAL', '{}'
    from work where (private.is_working(status) or status in ('APPROVED', 'READY')) and approved_hash is distinct from says
    union all
    select work.id, 11, 'SIGNED_OTHERWISE', jsonb_build_object('names', jsonb_agg(distinct name))
    from work join safety_permit_signoffs signoff on signoff.permit_id = work.id and signoff.revision = work.revision
    join private.people on people.id = signer_id
    where approved_hash is distinct from says and content_hash <> says
    group by work.id
    union all
    select work.id, 12, 'LIMIT_CHANGED', jsonb_build_object('textEn', text_en, 'textAr', text_ar, 'nowEn', now_en, 'nowAr', (
      private.with_limits(form_ar, p_organization, project_id)
    ))
    from work join safety_permit_checks on safety_permit_checks.permit_id = work.id
    cross join lateral private.with_limits(form_en, p_organization, project_id) now_en
    where status in ('SUBMITTED', 'UNDER_REVIEW') and now_en <> text_en
    union all
    -- Whoever stops the work there does not think of this one.
    select work.id, 13, 'COLD_PERMIT_ELSEWHERE', jsonb_build_object('number', parent.permit_number, 'typed', project.name)
    from work join safety_permits parent on parent.id = work.parent_permit_id and parent.project_id <> work.project_id
    join safety_projects project on project.id = parent.project_id
    union all
    select permit_id, 14, 'CERTIFICATE_ENDS', jsonb_build_object('typed', name, 'day', next_certificate_expiry)
    from machine join work on work.id = permit_id where next_certificate_expiry < last_day
    union all
    select permit_id, 14, 'CERTIFICATE_ENDS', jsonb_build_object('name', name, 'day', competent_until)
    from private.competence_on_permits(p_organization, p_permits) join work on work.id = permit_id
    join private.crews_by_name(p_permits) crew on crew.id = worker_id where competent_until < last_day
    union all
    select permit_id, 7, 'BARRED_ASSET_TYPED', jsonb_build_object('typed', name)
    from private.barred_assets_typed(p_organization, array(select id from work))
    union all
    select id, 6, 'NO_WORKER_CHOSEN', '{}' from work
    where workers = '{}' and exists (select from safety_workers where organization_id = p_organization and deleted_at is null)
    union all
    -- A flame is to begin there, or to go on.
    select id, 4, 'FLAME_WITHOUT_GAS_TEST', '{}' from work
    where permit_type = 'HOT_WORK' and status in ('READY', 'SUSPENDED') and exists (
      select from safety_permit_checks
      where permit_id = work.id and section = 'HAZARD' and answer = 'YES' and text_en ~* 'held something flammable'
    ) and not exists (
      select from safety_permit_gas_tests test
      where test.permit_id = work.id and lel_percent is not null and private.gas_test_counts(work.id, tested_at)
    )
    union all
    select id, 4, 'FLAME_IN_GAS', jsonb_build_object('stated', lel_percent)
    from work cross join lateral (
      select lel_percent from safety_permit_gas_tests test
      where test.permit_id = work.id and lel_percent is not null order by tested_at desc limit 1
    ) last_reading
    where permit_type = 'HOT_WORK' and lel_percent > 0
    union all
    -- Nothing that a project asks for stops such work.
    select id, 6, 'NO_PROJECT_CHOSEN', '{}' from work
    where project_id is null and exists (
      select from safety_projects project where organization_id = p_organization and status <> 'CLOSED' and (
        exists (
          select from safety_critical_controls control
          where control.project_id = project.id and control.status = 'ACTIVE' and permit_type = any (permit_types)
            and coalesce(effective_to, 'infinity') >= (select private.today(p_organization))
        ) or exists (
          select from safety_competency_requirements
          where organization_id = p_organization and active and effect = 'BLOCK'
            and (scope_type, scope_key) in (('PROJECT', project.id::text), ('SITE', site_id::text))
        )
      )
    )
    union all
    -- The form asks for one, and goes on without it.
    select id, 6, 'CHANGE_NOT_REQUESTED', '{}' from work
    where status in ('SUBMITTED', 'UNDER_REVIEW') and exists (
      select from safety_permit_checks
      where permit_id = work.id and requires_link = 'MOC' and answer = 'YES' and linked_id is null
    )
    union all
    select work.id, 6, 'PROJECT_ON_HOLD', jsonb_build_object('typed', name)
    from work join safety_projects project on project.id = work.project_id where project.status = 'ON_HOLD'
    union all
    -- Of what somebody was given several times, the last counts.
    select permit_id, 7, concat(item, '_WORN'), jsonb_build_object('name', name, 'day', replacement_due)
    from private.crews_by_name(p_permits) crew join safety_permit_workers on worker_id = crew.id
    join work on work.id = permit_id cross join lateral (
      select distinct on (item) item, replacement_due from safety_ppe_issues
      where worker_id = crew.id and returned_at is null order by item, issued_at desc, created_at desc
    ) given
    where replacement_due <= (select private.today(p_organization)) and (
      item = 'RESPIRATOR' or item = 'HARNESS' and permit_type in ('WORK_AT_HEIGHT', 'CONFINED_SPACE')
    )
    union all
    select work.id, 7, 'CHEMICAL_DISCONTINUED', jsonb_build_object('typed', name)
    from work join safety_permit_chemicals on permit_id = work.id
    join safety_chemicals chemical on chemical.id = chemical_id where chemical.status = 'DISCONTINUED'
    union all
    -- The task behind the statement said so; the statement's next version is to answer it.
    select work.id, 7, code, jsonb_build_object('stated', round((outputs -> 'twaUgM3')::numeric, 1))
    from work join safety_method_statements statement on statement.id = work.method_statement_id cross join lateral (
      select distinct on (outputs ->> 'kind') outputs, created_at as measured_at from safety_calculations
      where task_id = statement.task_id order by outputs ->> 'kind', created_at desc
    ) latest
    cross join lateral (values
      ('SILICA_ABOVE_LIMIT', outputs -> 'abovePel' = 'true'),
      ('NOISE_ABOVE_LIMIT', 'false' in (outputs -> 'exposureCompliant', outputs -> 'impulsePeakCompliant'))
    ) rule (code, is_broken)
    where is_broken and (previous_version_id is null or measured_at > statement.created_at)
  ) found
  group by found.permit_id;
end
$function$;

create or replace function private.place_hours_of_time_site()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_man_hours set project_id = new.project_id, site_id = new.site_id
  where organization_id = new.organization_id and source = 'NORVA_TIME' and time_site_name = new.time_site_name and not (
    status = 'ACCEPTED' and exists (select from safety_projects where id = safety_man_hours.project_id and status = 'CLOSED')
  );
  return null;
end
$function$;

create or replace function private.read_time_later (
  p_organization uuid,
  p_mode         text
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with message as (
    select jsonb_build_object('organization', p_organization, 'mode', p_mode) as wanted
    from safety_time_links where organization_id = p_organization and sealed_key is not null
  ), outdated as (
    delete from private.outbox using message where channel = 'TIME_LINK' and outbox.message = wanted returning last_error
  )
  insert into private.outbox (channel, message, last_error)
  select 'TIME_LINK', wanted, (select max(last_error) from outdated) from message
$function$;

create or replace function private.records_on_card (
  p_permit public.safety_permits
)
  returns table (
    part jsonb
  )
  language sql
  stable
  AS $function$
  select jsonb_build_object(
    'gasTests', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'id', test.id, 'testedAt', tested_at, 'testedByName', tested_by_name, 'instrument', instrument, 'madeUnder', made_under,
        'recordedByName', recorder.name, 'recordedAt', recorded_at,
        'oxygenPercent', oxygen_percent, 'lelPercent', lel_percent, 'h2sPpm', h2s_ppm, 'coPpm', co_ppm, 'result', result,
        'limits', limits
      ) order by tested_at desc), '[]')
      from safety_permit_gas_tests test join private.people recorder on recorder.id = recorded_by
      where test.permit_id = p_permit.id
    ),
    'plans', private.plans_of_permit(p_permit),
    'links', jsonb_build_object(
      'parent', (
        select jsonb_build_object('id', parent.id, 'permitNumber', permit_number, 'status', parent.status)
        from safety_permits parent
        where parent.id = p_permit.parent_permit_id
      ),
      'children', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'id', id, 'permitNumber', permit_number, 'permitType', permit_type, 'status', status
        ) order by created_at), '[]')
        from safety_permits child where child.parent_permit_id = p_permit.id
      )
    ),
    'riskAcceptances', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'id', acceptance.id, 'blockerCodes', blocker_codes, 'reason', reason, 'riskImpact', risk_impact,
        'status', case when expires_at < now() and acceptance.status in ('PROPOSED', 'APPROVED') then 'EXPIRED' else acceptance.status end,
        'compensatingControls', compensating_controls, 'scope', scope, 'effectiveFrom', effective_from,
        'expiresAt', expires_at, 'reviewDate', review_date, 'requestedBy', acceptance.requested_by,
        'requestedByName', requester.name, 'createdAt', acceptance.created_at, 'decidedByName', decider.name,
        'decidedAt', decided_at, 'decisionNote', decision_note
      ) order by acceptance.created_at), '[]')
      from safety_risk_acceptances acceptance join private.people requester on requester.id = acceptance.requested_by
      left join private.people decider on decider.id = decided_by
      where acceptance.permit_id = p_permit.id
    )
  )
$function$;

create or replace function private.records_with_files_of (
  p_worker uuid
)
  returns table (
    entity_type text,
    entity_id   uuid
  )
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select 'WORKER', p_worker
  union all
  select 'MEDICAL_EXAM', id from safety_medical_exams where worker_id = p_worker
$function$;

create or replace function private.register_time_person (
  p_person public.safety_time_people
)
  returns uuid
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.save_worker(row(null, p_person.organization_id, 'owner'), null, jsonb_build_object(
    'fullName', p_person.name,
    'jobTitle', p_person.job_title,
    'workerCode', (
      select p_person.worker_code where not exists (
        select from safety_workers
        where organization_id = p_person.organization_id and lower(worker_code) = lower(p_person.worker_code)
      )
    ),
    'employerType', case when is_own then 'OWN' else 'CONTRACTOR' end,
    'employerName', case when not is_own then p_person.employer_name end,
    'projectId', (
      select project_id from safety_time_sites
      where organization_id = p_person.organization_id and time_site_name = p_person.site
    )
  ))
  from organizations cross join lateral (
    select p_person.worker_type = 'EMPLOYEE' or private.words(p_person.employer_name) is not distinct from private.words(name)
  ) employed (is_own)
  where id = p_person.organization_id
$function$;

create or replace function private.remove_files_of_worker (
  me       private.member,
  p_worker uuid
)
  returns text[]
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_paths text[] := array(
    select name from storage.objects, private.records_with_files_of(p_worker)
    where bucket_id = 'task-evidence' and starts_with(name, concat_ws('/', me.organization_id, entity_type, entity_id, ''))
  );
begin
  delete from safety_evidence where (entity_type, entity_id) in (select * from private.records_with_files_of(p_worker));
  update safety_worker_credentials set file_path = null where worker_id = p_worker and file_path is not null;
  update safety_training_records set file_path = null where worker_id = p_worker and file_path is not null;
  update safety_portal_submissions set file_path = null where worker_id = p_worker and file_path is not null;
  insert into private.removed_files select path, me.id from unnest(v_paths) path
  on conflict (path) do update set removed_by = excluded.removed_by;
  return v_paths;
end
$function$;

create or replace function private.reopen_observation()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_observations set
    corrective_action_id = null, status = case status when 'ACTION_RAISED' then 'OPEN' else status end
  where corrective_action_id = new.id;
  return null;
end
$function$;

create or replace function private.reopen_worker_report()
  returns trigger
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_worker_reports set
    corrective_action_id = null, outcome = nullif(outcome, 'CAPA'),
    status = case when outcome = 'CAPA' and stop_decision in ('SUSPEND', 'STOP') is not true then 'TRIAGED' else status end
  where corrective_action_id = new.id and status = 'ACTION';
  return null;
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
  perform private.tell_of_permit(p_permit.id, 'PERMIT_HANDOVER', 'Permit handover', v_role, me.id);
  perform private.notify_of_record(
    v_incoming, 'PERMIT_HANDOVER', 'Permit handover', 'PERMIT', p_permit.id, jsonb_build_object('reason', v_role)
  )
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

create or replace function private.revise_suspended (
  p_permit public.safety_permits
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function private.rhythm_in_words (
  me      private.member,
  p_asset uuid
)
  returns text
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select case frequency when 'CUSTOM' then concat('every ', custom_interval_days, ' days') else lower(frequency) end from (
    select 1 as place, frequency, custom_interval_days from safety_inspection_schedules where equipment_id = p_asset
    union all
    select 2, frequency, custom_interval_days
    from safety_equipment join private.asset_type_rules(me.organization_id) using (asset_type_id) where id = p_asset
  ) schedule order by place limit 1
$function$;

create or replace function private.roll_call (
  p_emergency public.safety_emergency_reports
)
  returns table (
    person_id  uuid,
    person_key text,
    name       text,
    site       text,
    left_at    timestamp with time zone,
    status     text
  )
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with present as (
    select
      person_key, (array_agg(site order by is_on_site desc, coalesce(last_out, first_in) desc))[1] as site,
      case when not bool_or(is_on_site) then max(last_out) end as left_at
    from private.time_zone(p_emergency.organization_id) zone
    cross join unnest(array[p_emergency.created_at, now()]) moment
    cross join private.attendance_on(p_emergency.organization_id, (moment at time zone zone)::date, moment)
    where p_emergency.status <> 'RESOLVED'
    group by person_key
  ), last_mark as (
    select distinct on (person_id) person_id, mark.status, marked_at
    from safety_roll_call_marks mark join safety_emergency_reports marked on marked.id = emergency_id
    where marked.organization_id = p_emergency.organization_id
      and coalesce(marked.resolved_at, 'infinity') > p_emergency.created_at
      and marked_at < coalesce(p_emergency.resolved_at, 'infinity')
    order by person_id, marked_at desc, mark.id desc
  ), mark as (
    select person_id, status from last_mark where status = 'MISSING' or marked_at >= p_emergency.created_at
  )
  select
    person.id, person_key, case when count(*) over (partition by private.words(person.name)) = 1 then person.name
      else concat_ws(' · ', person.name, worker_code, job_title, employer_name) end,
    coalesce(present.site, person.site), present.left_at, mark.status
  from safety_time_people person left join present using (person_key) left join mark on person_id = person.id
  where organization_id = p_emergency.organization_id and (present.person_key is not null or mark.person_id is not null)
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

create or replace function private.search_of_critical_controls()
  returns SETOF private.findable
  language sql
  stable
  AS $function$
  select 'CRITICAL_CONTROL', id, title_en, concat_ws(' · ', code, title_ar), null from safety_critical_controls
  where id in (select private.my_records('CRITICAL_CONTROL')) and private.is_in_force(safety_critical_controls)
$function$;

create or replace function private.settle_impacts (
  p_organization uuid
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_impact safety_moc_impacts;
  v_outcome text;
begin
  for v_impact in
    select impact.* from safety_moc_impacts impact join safety_moc change on change.id = moc_id
    where impact.organization_id = p_organization and impact.status = 'OPEN' and action is not null
      and (private.is_under_way(change) or private.is_made(change))
    for update of impact skip locked
  loop
    execute format('select private.outcome_for_%s($1, $2, $3)', lower(v_impact.object_type)) into v_outcome
    using v_impact.object_id, v_impact.context_permit_id, v_impact.decided_at;
    if v_outcome is not null then
      update safety_moc_impacts set status = 'RESOLVED', resolution = v_outcome where id = v_impact.id;
      update safety_moc set updated_at = clock_timestamp() where id = v_impact.moc_id;
    end if;
  end loop;
end
$function$;

create or replace function private.sign_permit (
  me        private.member,
  p_permit  uuid,
  p_role    text,
  p_stage   text,
  p_payload jsonb
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_signature user_signatures;
begin
  perform private.refuse_unseen(private.seen_of_permit(permit), p_payload -> 'seen')
  from safety_permits permit where id = p_permit;
  if p_payload -> 'useMySignature' = 'true' then
    v_signature := private.registered_signature(me.id);
  else
    v_signature.file_path := private.typed(p_payload ->> 'signaturePath');
    if v_signature.file_path is null then
      raise exception 'YOUR SIGNATURE IS REQUIRED FOR THIS STEP';
    end if;
  end if;
  perform private.place_signature('PERMIT', p_permit, v_signature.file_path);
  insert into safety_permit_signoffs (
    permit_id, revision, role, stage, signer_id, signature_version, signature_path, content_hash, content
  )
  select
    id, revision, p_role, p_stage, me.id, v_signature.version, v_signature.file_path, private.permit_fingerprint(permit),
    private.content_of_permit(permit) || jsonb_build_object('signerName', (select name from private.people where id = me.id))
  from safety_permits permit where id = p_permit;
end
$function$;

create or replace function private.site_now_of_changes (
  me        private.member,
  p_project uuid
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select jsonb_build_object(
    'changesInProgress', coalesce(jsonb_agg(jsonb_build_object('number', moc_number, 'title', title) order by moc_number)
      filter (where status = 'APPROVED' or private.is_made(change)), '[]'),
    'counts', jsonb_build_object('pendingApprovals', count(*) filter (where status = 'SUBMITTED'))
  )
  from safety_moc change
  where organization_id = me.organization_id and (p_project is null or coalesce(project_id, p_project) = p_project)
$function$;

create or replace function private.site_now_of_corrective_actions (
  me        private.member,
  p_project uuid
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select jsonb_build_object('counts', jsonb_build_object('overdueActions', count(*)))
  from safety_corrective_actions action
  where organization_id = me.organization_id and (p_project is null or coalesce(project_id, p_project) = p_project)
    and private.is_overdue(action, (select private.today(me.organization_id)))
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
      and (rank = 6 and exists (
        select from safety_permit_isolations join safety_isolation_plans plan on plan.id = plan_id
        where permit_id = permit.id and plan.status <> 'RELEASED'
      )) is not true
  );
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
    stop_work and not exists (
      select from safety_permits
      where status = 'SUSPENDED' and id in (select private.origins_of(permit_id) union select private.renewals_of(permit_id))
    ) or severity in ('HIGH', 'CRITICAL') and observation_type <> 'GOOD_PRACTICE'
  ) and (p_project is null or coalesce(project_id, p_project) = p_project)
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
    select id, permit_number, area, status, suspended_reason, jsonb_build_object(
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
      jsonb_agg(item order by suspended_reason is null, permit_number) filter (where status in ('SUSPENDED', 'EXPIRED')), '[]'
    ),
    'isolations', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'title', private.isolation_name(plan), 'status', status
      ) order by status <> 'LOST', title), '[]')
      from safety_isolation_plans plan
      -- The locks may stay on after their permits are closed, or have none.
      where organization_id = me.organization_id and status in ('APPLIED', 'VERIFIED', 'LOST') and (p_project is null or coalesce((
        select bool_or(coalesce(linked.project_id, p_project) = p_project)
        from safety_permit_isolations join safety_permits linked on linked.id = permit_id where plan_id = plan.id
      ), true))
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
  -- It belongs to what is signed here.
  update safety_permits set performer_name = coalesce(private.typed(p_payload ->> 'performerName'), performer_name)
  where id = p_permit.id;
  perform private.sign_permit(me, p_permit.id, 'EXECUTOR', 'APPROVAL', p_payload);
  update safety_permits set effective_start = now(), max_active_until = v_until, accepted_by = me.id, accepted_at = now()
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

create or replace function private.steps_of (
  p_permit public.safety_permits
)
  returns text[]
  language plpgsql
  immutable
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return case
    when p_permit.status = 'DRAFT' then '{SUBMIT, SCOPE, CANCEL}'
    when p_permit.status = 'REJECTED' then '{REVISE}'
    when p_permit.status in ('SUBMITTED', 'UNDER_REVIEW') then array[
      case p_permit.current_stage when 'AREA_REVIEW' then 'AREA_SIGN' when 'CSO_REVIEW' then 'CSO_SIGN' else 'APPROVE' end,
      'RETURN', 'REJECT', 'REASSIGN', 'SCOPE', 'CANCEL'
    ]
    when p_permit.status = 'APPROVED' then '{PRESTART, SCOPE, CANCEL}'
    when p_permit.status = 'READY' then '{START, SCOPE, CANCEL}'
    when p_permit.status = 'HANDOVER_REQUIRED' then '{ACCEPT_HANDOVER, SUSPEND, MATERIAL_CHANGE, HAND_BACK}'
    when private.is_working(p_permit.status) then '{SUSPEND, MATERIAL_CHANGE, REQUEST_HANDOVER, RENEW, HAND_BACK}'
    when p_permit.status = 'SUSPENDED' then '{RESUME, SCOPE, HAND_BACK}'
    when p_permit.status = 'EXPIRED' then '{RENEW, HAND_BACK}'
    when p_permit.status = 'HANDED_BACK' then '{CLOSE, REASSIGN}'
    else '{}'
  end;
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
  insert into private.blocked_stops (permit_id, at)
  select id, now() from (
    select id, private.suspend_permit(
      id, min(stops), string_agg(reason, ' · ' order by reason), (private.find_member()).id
    ) as is_stopped
    from wrong group by id, parent_permit_id order by parent_permit_id nulls first, id
  ) suspended where is_stopped
  on conflict do nothing
$function$;

create or replace function private.stop_by_person (
  p_permit public.safety_permits
)
  returns SETOF public.safety_permit_transitions
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return query select * from private.stops_by_people(p_permit) order by id desc limit 1;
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
      status = 'EXPIRED' and private.holds_area(permit) or status in ('APPROVED', 'READY', 'HANDED_BACK') and not exists (
        select from safety_permits shift where shift.id = any (v_shifts) and private.holds_area(shift)
      )
    )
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
    select id from safety_permit_transitions where permit_id = p_permit.id and to_status = 'RESUMED'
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
  perform private.notify_of_record(
    p_approver, 'MOC_APPROVAL_REQUESTED', 'Change request awaiting your approval', 'MOC', p_change.id
  );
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
  end, 'Stop work: permit suspended', 'PERMIT', p_permit, jsonb_build_object(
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
    case p_trigger when 'ISOLATION_UNCERTAINTY' then 'PERMIT_ISOLATION_LOST' else 'PERMIT_SUSPENDED' end,
    'Stop work: permit suspended'
  )
  from stopped where is_stopped group by reason
$function$;

create or replace function private.taker_of_step (
  p_permit public.safety_permits,
  p_step   text
)
  returns text
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_near uuid[] := array(
    select case when role = p_permit.handover_role then nominee_id else user_id end from safety_permit_responsibilities
    where permit_id = p_permit.id and role in (p_permit.handover_role, 'PERMIT_HOLDER')
    order by (role = p_permit.handover_role) is true desc
  ) || p_permit.requested_by;
begin
  if p_step = 'RESUME' then
    v_near := private.officer_of_stopped(p_permit) || v_near;
  end if;
  return (
    select name from (
      (select people.* from unnest(v_near) with ordinality near (id, place) join private.people using (id) order by place offset 0)
      union all
      (select * from private.people where organization_id = p_permit.organization_id order by id = (
        select user_id from safety_permit_responsibilities where permit_id = p_permit.id and role = p_permit.handover_role
      ), name offset 0)
    ) person
    where status = 'active'
      and private.refusal_of_step((id, organization_id, role)::private.member, p_permit, p_step) is null
    limit 1
  );
end
$function$;

create or replace function private.task_of_action (
  p_action public.safety_corrective_actions
)
  returns jsonb
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select jsonb_build_object(
    'title', p_action.title, 'description', p_action.description, 'dueDate', p_action.due_date,
    'assignee', (select name from private.people where id = p_action.assigned_user_id)
  )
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
  select private.notify_of_record(
    recipient, 'COMPETENCY_CHANGED', 'A worker''s competency changed', 'WORKER', p_worker,
    jsonb_build_object('reason', p_reason)
  )
  from unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) recipient
  where recipient <> me.id
$function$;

create or replace function private.tell_of_credential (
  me           private.member,
  p_credential public.safety_worker_credentials
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select private.tell_of_competence(
    me, p_credential.worker_id, concat_ws(': ', p_credential.name, p_credential.status_reason)
  )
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
begin
  perform private.tell_crews(array(
    select other.id
    from safety_permits stopped join safety_permits other on other.organization_id = stopped.organization_id
      and (other.project_id <> stopped.project_id) is not true and private.holds_area(other)
    where stopped.id = any (p_stopped) and other.id <> all (p_stopped)
      and (other.parent_permit_id = any (p_stopped)) is not true and exists (
        select from safety_permit_isolations cross join unnest(private.lock_points(array[plan_id])) point
        where permit_id in (other.id, other.parent_permit_id) and strpos(private.words(p_reason), point) > 0
      )
  ), jsonb_build_object('reason', p_reason), array[p_actor], 'CRITICAL');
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
    taker.id, 'PERMIT_HANDOVER', 'Permit handover', 'PERMIT',
    -- One for several stays until it is read.
    case count(*) when 1 then (array_agg((permit).id))[1] end, jsonb_build_object(
      'subject', string_agg((permit).permit_number, '، ' order by (permit).permit_number), 'reason', (permit).handover_role
    )
  )
  from waiting join taker using (sought)
  where taker.id <> all (told)
  group by taker.id, (permit).handover_role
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
    recipient, 'CONTRACTOR_SUBMISSION', 'A contractor sent something for review', 'CONTRACTOR', p_submission.contractor_id,
    jsonb_build_object('kind', p_submission.kind)
  )
  from unnest(private.people_with_role(p_submission.organization_id, '{owner, admin}')) recipient
  where not exists (
    select from notifications
    where recipient_user_id = recipient and type = 'CONTRACTOR_SUBMISSION'
      and related_entity_id = p_submission.contractor_id and read_at is null
  )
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
  where organization_id = p_organization and status in ('OPEN', 'IN_PROGRESS') and due_date <= now()::date + 4
$function$;

create or replace function private.timed_work_of_lone_workers (
  p_organization uuid
)
  returns void
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with missed as materialized (
    select
      permit_id, due, concat_ws(' · ', permit_number, private.whereabouts(permit)) as whereabouts, array(
        select private.people_of_permit(permit_id)
        union
        select unnest(private.people_with_role(p_organization, '{owner, admin, supervisor}'))
      ) as people
    from private.missed_workers missed join safety_permits permit on permit.id = permit_id
    -- An alarm that is a day late calls people to where nobody lies any more.
    where missed.organization_id = p_organization and due > now() - interval '1 day'
  ), told as materialized (
    select
      *, private.settle_notices('LONE_WORKER_MISSED_CHECKIN', permit_id, due + interval '5 minutes'), private.remind(
        people, 'LONE_WORKER_MISSED_CHECKIN', 'PERMIT', permit_id, due, jsonb_build_object('subject', whereabouts)
      ) as is_new
    from missed
  )
  select private.mail_later(
    people, 'Lone worker missed a check-in - عامل منفرد لم يؤكد أنه بخير', whereabouts, '/permits?focus=' || permit_id
  )
  from told where is_new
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

create or replace function private.transfer_decision (
  p_organization uuid,
  p_destination  text,
  p_category     text
)
  returns text
  language sql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  select coalesce((
    select decision from privacy_transfer_policies
    where organization_id = p_organization and destination = p_destination and data_category in (p_category, '*')
    order by data_category = '*' limit 1
  ), 'WARNING')
$function$;

create or replace function private.was_open (
  p_action public.safety_corrective_actions,
  p_at     timestamp with time zone
)
  returns boolean
  language sql
  immutable
  AS $function$
  select p_action.created_at < p_at and (p_action.status in ('OPEN', 'IN_PROGRESS') or p_action.completed_at >= p_at)
$function$;

create or replace function private.without_project (
  p_organization uuid,
  p_from         date,
  p_to           date
)
  returns json
  language sql
  stable
  set search_path to 'public', 'pg_temp'
  AS $function$
  select json_build_object(
    'incidents', (
      select count(*) from safety_incidents
      where organization_id = p_organization and project_id is null and occurred_on between p_from and p_to
    ),
    'assets', (
      select count(*) from safety_equipment
      where organization_id = p_organization and project_id is null and deleted_at is null and lifecycle_status <> 'RETIRED'
    ),
    'openActions', (
      select count(*) from safety_corrective_actions action
      where organization_id = p_organization and project_id is null
        and private.was_open(action, (p_to + 1)::timestamp at time zone private.time_zone(p_organization))
    )
  )
$function$;

create or replace function private.worker_requirement_gaps (
  p_organization uuid,
  p_permits      uuid[] default null::uuid[]
)
  returns table (
    worker_id      uuid,
    permit_id      uuid,
    requirement_id uuid,
    title_en       text,
    title_ar       text,
    effect         text
  )
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
#variable_conflict use_column
begin
  return query
  with requirement as materialized (
    select *, private.words(scope_key) as scope_words from safety_competency_requirements
    where organization_id = p_organization and active
  ), work as materialized (
    select
      worker.id as worker_id, private.words(job_title) as job_title, null::uuid as permit_id, null as permit_type,
      null::text[] as activity_keys, project_id, site_id
    from safety_workers worker left join safety_projects project on project.id = project_id
    where worker.organization_id = p_organization and worker.status = 'ACTIVE' and deleted_at is null
      and p_permits is null
    union all
    select worker.id, private.words(job_title), permit_id, permit_type, activity_keys, named.project_id, site_id
    from (
      select * from private.permit_workers where permit_id = any (p_permits)
      union all
      select * from private.permit_workers where p_permits is null and is_live
    ) named
    join safety_workers worker on worker.id = worker_id
    where worker.organization_id = p_organization and deleted_at is null
  )
  select work.worker_id, permit_id, requirement.id, title_en, title_ar, effect
  from work
  join requirement on case scope_type
    when 'PERMIT_TYPE' then scope_key = permit_type
    when 'ACTIVITY' then scope_key = any (activity_keys)
    when 'JOB_TITLE' then scope_words = job_title
    when 'PROJECT' then scope_key = work.project_id::text
    when 'SITE' then scope_key = site_id::text
  end
  where not exists (
    select from safety_worker_credentials credential
    where credential.worker_id = work.worker_id and credential.status = 'ACTIVE'
      and (credential_kind is null or kind = credential_kind)
      and (requirement.activity_key is null or credential.activity_key = requirement.activity_key)
      and (name_match is null or strpos(private.fold(name), private.fold(name_match)) > 0)
      and coalesce(expires_at, (coalesce(issued_at, counts_from) + renewal_months * interval '1 month')::date, 'infinity')
        >= (select private.today(p_organization))
    -- Looked up for each worker: for the three of one permit nobody reads the certificates of all.
    offset 0
  );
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
      'id', permit.id, 'permit', permit_number, 'place', private.whereabouts(permit), 'people', array(
        select full_name from safety_permit_workers join safety_workers on id = worker_id
        where permit_id = permit.id and watched_until is null
        union
        select name from unnest(array[details ->> 'fireWatchName'] || case when watched_until is null then array[
          performer_name, details ->> 'hotWorkPerformer', details ->> 'standbyName', details ->> 'operatorName'
        ] end) name
        where name ~ '\S'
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

create or replace function public.add_norva_site_safety_ai_suggestions (
  p_risk_assessment_id uuid,
  p_provider           text,
  p_model              text,
  p_suggestions        jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  update safety_risk_assessments set generated_by = 'AI', ai_provider = p_provider, ai_model = p_model
  where id = p_risk_assessment_id;
  with step as (
    select distinct on (step_id) * from safety_risk_assessment_rows where risk_assessment_id = p_risk_assessment_id
  )
  insert into safety_risk_assessment_rows (
    organization_id, risk_assessment_id, sequence_no, step_id, step_sequence_no, work_step_ref, associated_task,
    hazard_identification, hazard_classification, ai_not_in_library
  )
  select
    step.organization_id, p_risk_assessment_id, step.sequence_no, step_id, step_sequence_no, work_step_ref, associated_task,
    hazard, description, true
  from jsonb_to_recordset(p_suggestions) suggested ("stepId" uuid, id text, hazard text, description text)
  join step on step_id = "stepId"
  where suggested.id is null;
  update safety_risk_assessment_rows line set
    ai_suggested = true, ai_rationale = rationale, suggested_initial_severity = "initialSeverity",
    suggested_initial_likelihood = "initialLikelihood", suggested_final_severity = "finalSeverity",
    suggested_final_likelihood = "finalLikelihood", suggested_control_measures = controls
  from jsonb_to_recordset(p_suggestions) suggested (
    "stepId" uuid, id text, hazard text, rationale text, "initialSeverity" int, "initialLikelihood" int, "finalSeverity" int,
    "finalLikelihood" int, controls jsonb
  )
  where risk_assessment_id = p_risk_assessment_id and step_id = "stepId" and case
    when ai_not_in_library then suggested.id is null and hazard_identification = hazard
    else suggested.id = coalesce(hazard_id::text, factor_hazard_code)
  end;
  update safety_risk_assessment_rows line set sequence_no = place
  from (
    select id, row_number() over (order by step_sequence_no, ai_not_in_library, sequence_no) as place
    from safety_risk_assessment_rows where risk_assessment_id = p_risk_assessment_id
  ) placed
  where line.id = placed.id;
  return json_build_object('rowsGenerated', (
    select count(*) from safety_risk_assessment_rows where risk_assessment_id = p_risk_assessment_id
  ));
end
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
    end if;
  end loop;
  if private.permit_fingerprint(v_permit) <> v_before then
    perform private.note_signed_change(v_permit);
  end if;
  return json_build_object('success', true);
end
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
      person, 'LONE_WORKER_HELP', 'Lone worker asked for help', v_permit.permit_number, jsonb_build_object(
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

create or replace function public.create_norva_site_safety_asset (
  p_asset_type_id uuid,
  p_name          text,
  p_details       jsonb default '{}'::jsonb,
  p_capture_id    text  default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_id uuid := private.sent_before('safety_equipment', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'equipmentId', v_id);
  end if;
  if not exists (
    select from safety_asset_types
    where id = p_asset_type_id and (organization_id is null or organization_id = me.organization_id)
  ) then
    raise exception 'ASSET TYPE NOT FOUND';
  elsif p_details ->> 'responsibleUserId' is not null and not exists (
    select from users
    where id = (p_details ->> 'responsibleUserId')::uuid and organization_id = me.organization_id and status = 'active'
  ) then
    raise exception 'RESPONSIBLE USER NOT FOUND IN THIS ORGANIZATION';
  end if;
  perform private.check_asset_code(me, p_details ->> 'assetCode');
  return json_build_object('success', true, 'equipmentId', private.save_row(
    me, 'safety_equipment', null, coalesce(p_details, '{}') || jsonb_build_object(
      'assetTypeId', p_asset_type_id, 'name', p_name, 'clientCaptureId', p_capture_id,
      'contractorId', private.contractor_called(me.organization_id, p_details ->> 'ownerContractor')
    ),
    '{asset_type_id, name, asset_code, serial_number, manufacturer, model, department_area, owner_contractor, contractor_id,
      installation_date, responsible_user_id, notes}'
  ));
end
$function$;

create or replace function public.generate_norva_site_safety_risk_assessment (
  p_method_statement_id uuid,
  p_capture_id          text default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.author('RISK_ASSESSMENT');
  v_id uuid := private.sent_before('safety_risk_assessments', p_capture_id);
  v_assessment safety_risk_assessments;
begin
  if v_id is not null then
    return json_build_object('success', true, 'riskAssessmentId', v_id, 'rowsGenerated', (
      select count(*) from safety_risk_assessment_rows where risk_assessment_id = v_id
    ));
  end if;
  v_assessment := private.begin_assessment(me, p_method_statement_id);
  perform private.remember_sent('safety_risk_assessments', p_capture_id, v_assessment.id);
  return json_build_object(
    'success', true, 'riskAssessmentId', v_assessment.id, 'rowsGenerated',
    private.add_candidates(v_assessment) + private.add_known_dangers(v_assessment)
  );
end
$function$;

create or replace function public.get_norva_site_safety_asset_document_package (
  p_token text
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
  v_token safety_qr_tokens := private.scanned_qr_token(p_token);
begin
  if v_token.entity_type <> 'EQUIPMENT' then
    raise exception 'QR CODE NOT FOUND OR NOT ACCESSIBLE TO YOUR ORGANIZATION';
  end if;
  return (
    select json_build_object(
      'asset', json_build_object(
        'id', asset.id, 'name', asset.name, 'assetCode', asset_code, 'typeName', type.name, 'typeNameAr', type.name_ar,
        'status', state.status, 'siteName', site.name, 'departmentArea', department_area,
        'ownerContractor', coalesce(owner_contractor, contractor.name),
        'reasonsAgainstUse', private.reasons_against_use(asset.id)
      ),
      'openFindings', open_findings,
      -- It may be used until they have to be repaired.
      'defects', (
        select coalesce(json_agg(json_build_object(
          'id', finding.id, 'name', coalesce(item.name, finding.description), 'nameAr', item.name_ar, 'notes', finding.notes,
          'repairBy', finding.due_date
        ) order by finding.due_date, finding.id), '[]')
        from safety_findings finding left join safety_inspection_template_items item on item.id = template_item_id
        where equipment_id = asset.id and finding.status = 'OPEN' and defect_category = 'B'
          and not private.forbids_use(finding, private.today(me.organization_id))
      ),
      'inspection', json_build_object(
        'required', state.inspection_required, 'status', inspection_status, 'lastInspectedAt', last_inspected_at,
        'nextDueAt', next_due_at
      ),
      'calibration', json_build_object(
        'required', state.calibration_required, 'status', calibration_status, 'lastCalibratedAt', last_calibrated_at,
        'lastResult', last_calibration_result, 'nextDueAt', next_calibration_at
      ),
      'calibrations', (
        select coalesce(json_agg(json_build_object(
          'id', calibration.id, 'calibratedAt', calibrated_at, 'result', result, 'providerName', provider_name,
          'certificateNumber', certificate_number, 'notes', calibration.notes, 'certificateFilePath', file_url
        ) order by calibrated_at desc, calibration.created_at desc), '[]')
        from safety_asset_calibrations calibration
        left join safety_evidence evidence on evidence.id = certificate_evidence_id
        where equipment_id = asset.id
      ),
      'certificates', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'certificateType', certificate_type, 'certificateNumber', certificate_number,
          'expiresAt', expires_at, 'expired', coalesce(expires_at < (select private.today(me.organization_id)), false)
        ) order by expires_at, id), '[]')
        from private.current_certificates where equipment_id = asset.id
      ),
      'documents', (
        select coalesce(json_agg(json_build_object(
          'id', id, 'title', title, 'filePath', file_url, 'documentKind', document_kind, 'createdAt', created_at
        ) order by created_at desc, id), '[]')
        from safety_evidence where entity_type = 'EQUIPMENT' and entity_id = asset.id and is_public_via_qr
      ),
      'inspections', (
        select coalesce(json_agg(json_build_object(
          'id', inspection.id, 'inspectorName', coalesce(performed_by_name, inspector.name),
          'inspectorJobTitle', performed_by_job_title, 'inspectedAt', inspected_at, 'result', result,
          'recordedByName', recorder.name, 'recordedAt', inspection.created_at
        ) order by inspected_at desc, inspection.created_at desc), '[]')
        from safety_equipment_inspections inspection
        left join private.people inspector on inspector.id = coalesce(performed_by_user_id, inspected_by)
        left join private.people recorder on recorder.id = inspected_by
        where equipment_id = asset.id
      )
    )
    from safety_equipment asset
    join private.asset_states(me.organization_id, array[v_token.entity_id]) state using (id)
    join safety_asset_types type on type.id = asset_type_id
    left join safety_sites site on site.id = site_id
    left join contractors contractor on contractor.id = contractor_id
  );
end
$function$;

create or replace function public.get_norva_site_safety_asset_maintenance (
  p_equipment_id uuid
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
begin
  perform private.check_asset(me, p_equipment_id);
  return (
    select json_build_object(
      'inspection', json_build_object(
        'required', state.inspection_required, 'status', inspection_status, 'lastInspectedAt', last_inspected_at,
        'lastResult', last_result, 'lastInspectorName', coalesce(performed_by_name, inspector.name),
        'lastInspectorJobTitle', performed_by_job_title, 'nextDueAt', state.next_due_at,
        'frequency', rhythm.frequency, 'customIntervalDays', rhythm.custom_interval_days
      ),
      'calibration', json_build_object(
        'required', state.calibration_required, 'status', calibration_status, 'lastCalibratedAt', last_calibrated_at,
        'lastResult', last_calibration_result, 'providerName', (
          select coalesce(provider_name, calibration.performed_by_name) from safety_asset_calibrations calibration
          where equipment_id = asset.id order by calibrated_at desc, created_at desc limit 1
        ),
        'nextDueAt', next_calibration_at
      ),
      'settings', json_build_object(
        'inspectionRequired', coalesce(asset.inspection_required, type.inspection_required),
        'inspectionRequiredSource', case when asset.inspection_required is null then 'TYPE' else 'ASSET' end,
        'calibrationRequired', coalesce(asset.calibration_required, type.calibration_required),
        'calibrationRequiredSource', case when asset.calibration_required is null then 'TYPE' else 'ASSET' end,
        'calibrationIntervalDays', state.calibration_interval_days,
        'typeCalibrationIntervalDays', type.calibration_interval_days,
        'calibrationResponsibleUserId', calibration_responsible_user_id,
        'typeCalibrationRequired', type.calibration_required, 'typeInspectionRequired', type.inspection_required,
        'calibrationBlocksUse', type.calibration_blocks_use
      ),
      'calibrations', (
        select coalesce(json_agg(json_build_object(
          'id', calibration.id, 'calibratedAt', calibrated_at, 'result', calibration.result,
          'nextDueAt', calibration.next_due_at, 'providerName', provider_name, 'certificateNumber', certificate_number,
          'performedByName', calibration.performed_by_name,
          'performedByJobTitle', calibration.performed_by_job_title, 'notes', calibration.notes,
          'certificateFilePath', file_url, 'recordedByName', recorder.name, 'recordedAt', calibration.created_at
        ) order by calibrated_at desc, calibration.created_at desc), '[]')
        from safety_asset_calibrations calibration
        left join private.people recorder on recorder.id = recorded_by
        left join safety_evidence evidence on evidence.id = certificate_evidence_id
        where equipment_id = asset.id
      ),
      'suggestedNextInspection', (private.today(me.organization_id) + private.inspection_rhythm(schedule, type.every))::date
    )
    from safety_equipment asset
    join private.asset_states(me.organization_id, array[p_equipment_id]) state using (id)
    join private.asset_type_rules(me.organization_id) type using (asset_type_id)
    left join safety_inspection_schedules schedule on schedule.equipment_id = asset.id
    cross join lateral (
      select (coalesce(schedule.frequency, type.frequency)) as frequency, case
        when schedule.id is null then type.custom_interval_days else schedule.custom_interval_days
      end as custom_interval_days
    ) rhythm
    left join safety_equipment_inspections inspection on inspection.id = last_inspection_id
    left join private.people inspector on inspector.id = coalesce(performed_by_user_id, inspected_by)
  );
end
$function$;

create or replace function public.get_norva_site_safety_committee()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
begin
  return json_build_object(
    'members', (
      select coalesce(json_agg(json_build_object(
        'id', member.id, 'personName', person_name, 'committeeRole', committee_role, 'qualification', qualification,
        'appointedAt', appointed_at, 'active', active and not has_left, 'hasLeft', has_left
      ) order by active and not has_left desc, array_position(
        '{CHAIR, SECRETARY, SAFETY_OFFICER, WORKER_REPRESENTATIVE, MEMBER}', committee_role
      ), lower(person_name), member.id), '[]')
      from safety_committee_members member left join users account on account.id = user_id
      cross join lateral (select coalesce(account.status = 'suspended', false) as has_left) state
      where member.organization_id = me.organization_id
    ),
    'meetings', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'heldAt', held_at, 'attendees', attendees, 'agenda', agenda, 'minutes', minutes,
        'decisions', decisions, 'nextMeetingAt', next_meeting_at
      ) order by held_at desc, created_at desc), '[]')
      from safety_committee_meetings where organization_id = me.organization_id
    )
  );
end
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
  v_first text[] := '{
    EMERGENCY_OPEN, LONE_WORKER_MISSED, STOP_WORK_REQUEST, WORKER_HAZARD, AUTHORITY_NOTICE, CRITICAL_CONTROL, PERMIT_HANDOVER,
    PERMIT_SUSPENDED
  }';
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
  if v_signed.id is null and not private.is_open(v_permit.status) then
    -- Nobody kept how its locks hung. By now they may hang for somebody else.
    v_content := v_content || '{"isolations": []}';
  end if;
  select coalesce(jsonb_agg(jsonb_build_object(
    'role', signoff.role, 'stage', stage, 'signerName', coalesce(content ->> 'signerName', name), 'signerNumber', person_number,
    'signedAt', signed_at, 'signatureVersion', signature_version, 'signature', signature_path, 'revision', signoff.revision
  ) order by signoff.revision = (v_content -> 'revision')::int desc, signoff.id), '[]') into v_signoffs
  from safety_permit_signoffs signoff join private.people on people.id = signer_id join users on users.id = signer_id
  where permit_id = p_permit_id and (signoff.id > p_signoff_id) is not true;
  if p_signoff_id is null then
    v_approved_at := v_permit.approved_at;
  else
    select min(signed_at) into v_approved_at from safety_permit_signoffs
    where permit_id = p_permit_id and content_hash = v_signed.content_hash and role = 'HSE_SUPERVISOR' and stage = 'APPROVAL';
    v_permit.approved_hash := v_signed.content_hash;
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
    'intact', v_permit.approved_hash = coalesce(v_signed.content_hash, private.permit_fingerprint(v_permit)),
    'links', v_content -> 'links'
  );
end
$function$;

create or replace function public.get_norva_site_safety_portal_overview()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.portal_user := private.portal_user();
  v_today date := private.today(me.organization_id);
begin
  return json_build_object(
    'contractor', (
      select json_build_object('name', name, 'status', status, 'restrictedPermitTypes', restricted_permit_types)
      from contractors where id = me.contractor_id
    ),
    'prequalification', (
      select json_build_object(
        'status', status, 'validUntil', valid_until, 'decisionNote', case status when 'REJECTED' then decision_note end
      ) from safety_prequalifications
      where contractor_id = me.contractor_id order by created_at desc limit 1
    ),
    'prequalQuestions', private.prequalification_questions(),
    'eligibilityIssues', (
      select coalesce(json_agg(json_build_object('code', code, 'name', name, 'status', status, 'kind', kind)), '[]')
      from private.contractor_issues(me.organization_id) where contractor_id = me.contractor_id
    ),
    'outstandingActions', private.portal_actions(me),
    'documents', (
      select coalesce(json_agg(json_build_object(
        'kind', kind, 'name', name, 'expiresAt', expires_at, 'state', state
      ) order by kind, lower(name)), '[]')
      from private.contractor_documents_in_force(me.organization_id) where contractor_id = me.contractor_id
    ),
    'workers', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'fullName', full_name, 'jobTitle', job_title, 'workerCode', worker_code,
        'credentials', (
          select coalesce(json_agg(json_build_object(
            'name', name, 'expiresAt', expires_at, 'state', private.validity(status, expires_at, v_today)
          ) order by expires_at, lower(name)), '[]')
          from safety_worker_credentials where worker_id = worker.id and status = 'ACTIVE'
        )
      ) order by lower(full_name), id), '[]')
      from safety_workers worker
      where contractor_id = me.contractor_id and status = 'ACTIVE' and deleted_at is null
    ),
    'permits', private.portal_permits(me.contractor_id),
    'submissions', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'createdAt', created_at, 'kind', kind, 'status', status, 'reviewNote', review_note,
        'summary', private.summary(submission)
      ) order by created_at desc, id), '[]')
      from (
        select * from safety_portal_submissions where contractor_id = me.contractor_id
        order by created_at desc limit 500
      ) submission
    )
  );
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
          'id', id, 'title', title, 'assemblyPoints', assembly_points, 'contacts', contacts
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

create or replace function public.get_norva_site_safety_site_now()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  return private.site_now(private.member(), null);
end
$function$;

create or replace function public.keep_norva_site_safety_time_attendance (
  p_organization_id uuid,
  p_clockings       jsonb,
  p_until           timestamp with time zone default now()
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
begin
  perform private.begin_keeping_time(p_organization_id);
  insert into safety_time_people (organization_id, person_key, name, worker_type)
  select p_organization_id, person_key, name, worker_type
  from jsonb_populate_recordset(null::safety_time_people, p_clockings)
  on conflict do nothing;

  insert into safety_time_attendance as known (
    organization_id, clocking_key, person_id, site, clocked_in_at, clocked_out_at
  )
  select distinct on (clocking_key)
    p_organization_id, clocking_key, person.id, clocking.site, clocked_in_at,
    case when clocked_out_at <= now() then clocked_out_at end
  from jsonb_to_recordset(p_clockings) as clocking (
    clocking_key text, person_key text, site text, clocked_in_at timestamptz, clocked_out_at timestamptz
  )
  join safety_time_people person on organization_id = p_organization_id and person.person_key = clocking.person_key
  order by clocking_key, clocked_out_at
  on conflict (organization_id, clocking_key) do update set
    person_id = excluded.person_id, site = excluded.site, clocked_in_at = excluded.clocked_in_at,
    clocked_out_at = excluded.clocked_out_at
  where (known.person_id, known.site, known.clocked_in_at, known.clocked_out_at)
    is distinct from (excluded.person_id, excluded.site, excluded.clocked_in_at, excluded.clocked_out_at);

  perform private.note_time_reading(p_organization_id, (
    select jsonb_build_object('attendance', jsonb_build_object(
      'people', count(distinct clocking_key),
      'days', count(distinct (clocked_in_at at time zone (select private.time_zone(p_organization_id)))::date)
    ))
    from jsonb_to_recordset(p_clockings) as clocking (clocking_key text, clocked_in_at timestamptz)
  ));
  update safety_time_links set attendance_until = greatest(attendance_until, least(p_until, now()))
  where organization_id = p_organization_id;
  perform private.settle_notices('ROLLCALL_OUTDATED', p_organization_id);
end
$function$;

create or replace function public.keep_norva_site_safety_time_hours (
  p_organization_id uuid,
  p_since           timestamp with time zone,
  p_until           timestamp with time zone
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_zone text := private.time_zone(p_organization_id);
  v_from date := (p_since at time zone v_zone)::date;
  v_to date := least((p_until at time zone v_zone)::date, private.today(p_organization_id) - 1);
  v_answer jsonb;
begin
  perform private.begin_keeping_time(p_organization_id);
  with shift as (
    select
      (clocked_in_at at time zone v_zone)::date as work_date, attendance.site as time_site_name,
      case worker_type when 'EMPLOYEE' then 'EMPLOYEE' else 'CONTRACTOR' end as workforce,
      case when worker_type <> 'EMPLOYEE' then employer_name end as contractor_name,
      person_id, extract(epoch from clocked_out_at - clocked_in_at) / 3600 as hours
    from safety_time_attendance attendance join safety_time_people person on person.id = person_id
    where attendance.organization_id = p_organization_id and clocked_out_at > clocked_in_at
      and clocked_out_at <= clocked_in_at + private.longest_shift()
      and clocked_in_at >= v_from::timestamp at time zone v_zone
      and clocked_in_at < (v_to + 1)::timestamp at time zone v_zone
  ), day as (
    select work_date, time_site_name, workforce, contractor_name, count(distinct person_id)::int as headcount,
      round(sum(hours), 2) as hours
    from shift group by 1, 2, 3, 4
  ), outdated as (
    -- Moved to another site or employer there.
    update safety_man_hours known set
      headcount = 0, hours = 0, status = 'PENDING_REVIEW', edits = private.with_edit(edits)
    where organization_id = p_organization_id and source = 'NORVA_TIME' and work_date between v_from and v_to and hours > 0
      and not exists (
        select from day
        where (day.work_date, day.workforce) = (known.work_date, known.workforce)
          and (day.time_site_name, day.contractor_name) is not distinct from (known.time_site_name, known.contractor_name)
      )
    returning false as is_new
  ), kept as (
    insert into safety_man_hours as known (
      organization_id, project_id, site_id, work_date, workforce, contractor_name, headcount, hours, source, time_site_name,
      created_by
    )
    select p_organization_id, project_id, site_id, work_date, workforce, contractor_name, headcount, hours, 'NORVA_TIME',
      day.time_site_name, null
    from day left join safety_time_sites place
      on place.organization_id = p_organization_id and place.time_site_name = day.time_site_name
    on conflict (organization_id, work_date, time_site_name, workforce, contractor_name) where source = 'NORVA_TIME'
    do update set
      headcount = excluded.headcount, hours = excluded.hours, status = 'PENDING_REVIEW', edits = private.with_edit(known.edits)
    where (known.headcount, known.hours) is distinct from (excluded.headcount, excluded.hours)
    returning xmax = 0 as is_new
  )
  select jsonb_build_object(
    'employeesFetched', (select count(*) from shift where workforce = 'EMPLOYEE'),
    'workersFetched', (select count(*) from shift where workforce = 'CONTRACTOR'),
    'created', count(*) filter (where is_new),
    'updated', count(*) filter (where not is_new)
  ) into v_answer
  from (select * from kept union all select * from outdated) changed;
  perform private.note_time_reading(
    p_organization_id, jsonb_build_object('created', v_answer -> 'created', 'updated', v_answer -> 'updated')
  );
  return v_answer;
end
$function$;

create or replace function public.keep_norva_site_safety_time_people (
  p_organization_id uuid,
  p_people          jsonb
)
  returns void
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_told safety_time_people[];
  v_person safety_time_people;
  v_updated int;
  v_linked int;
  v_created int := 0;
begin
  perform private.begin_keeping_time(p_organization_id);
  select array_agg(told) into v_told from (
    select distinct on (person_key) told
    from jsonb_populate_recordset(null::safety_time_people, p_people) told
    order by person_key
  ) each_once (told);

  -- A job that changed there since the last reading changes here, unless somebody has put it right here. A name does not: it may
  -- be another man's, who would have the certificates of the one before.
  update safety_workers worker set job_title = told.job_title
  from unnest(v_told) told
  join safety_time_people known on known.organization_id = p_organization_id and known.person_key = told.person_key
  where worker.id = known.worker_id and deleted_at is null and coalesce(worker.job_title = known.job_title, true)
    and told.job_title <> coalesce(worker.job_title, '');
  get diagnostics v_updated = row_count;

  update safety_time_people set is_listed = false where organization_id = p_organization_id and is_listed;
  insert into safety_time_people (
    organization_id, person_key, name, worker_type, worker_code, job_title, employer_name, site, is_listed
  )
  select p_organization_id, person_key, name, worker_type, worker_code, job_title, employer_name, site, true
  from unnest(v_told)
  on conflict (organization_id, person_key) do update set
    name = excluded.name, worker_type = excluded.worker_type, worker_code = excluded.worker_code,
    job_title = excluded.job_title, employer_name = excluded.employer_name, site = excluded.site, is_listed = true;
  -- Somebody has come back whose worker is another person there by now.
  update safety_time_people person set worker_id = null
  where organization_id = p_organization_id and is_listed and exists (
    select from safety_time_people other where other.worker_id = person.worker_id and other.id <> person.id and other.is_listed
  );

  with fitting as (
    select person.id as person_id, worker.id as worker_id,
      coalesce(lower(worker.worker_code) = lower(person.worker_code), false) as has_code
    from safety_time_people person
    cross join lateral private.workers_who_may_be(person) as candidate
    join safety_workers worker on worker.id = candidate
    where person.organization_id = p_organization_id and is_listed and person.worker_id is null
  ), judged as (
    select *, bool_or(has_code) over (partition by person_id) or bool_or(has_code) over (partition by worker_id) as is_coded
    from fitting
  ), pair as (
    select person_id, worker_id, count(*) over (partition by person_id) as workers,
      count(*) over (partition by worker_id) as people
    from judged where has_code or not is_coded
  )
  update safety_time_people person set worker_id = pair.worker_id from pair
  where person.id = person_id and workers = 1 and people = 1;
  get diagnostics v_linked = row_count;

  for v_person in
    select * from safety_time_people person
    where organization_id = p_organization_id and is_listed and worker_id is null
      and not exists (select from private.workers_who_may_be(person))
  loop
    update safety_time_people set worker_id = private.register_time_person(v_person) where id = v_person.id;
    v_created := v_created + 1;
  end loop;

  perform private.note_time_reading(p_organization_id, jsonb_build_object('workers', jsonb_build_object(
    'fetched', coalesce(cardinality(v_told), 0), 'created', v_created, 'linked', v_linked, 'updated', v_updated
  )));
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
            'id', barred.id, 'status', barred.status, 'worker', known.full_name, 'credential', barred.name,
            'reason', status_reason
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

create or replace function public.list_norva_site_safety_critical_controls()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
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
$function$;

create or replace function public.list_norva_site_safety_isolation_plans()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.any_member();
begin
  return (
    with reader as materialized (
      -- Locks matter to any work. Where they are, their permits say.
      select (
        id, 'GENERAL', private.place_of(private.words(area)), (
          select case when count(distinct project_id) = 1 then (array_agg(project_id))[1] end
          from safety_permit_isolations join safety_permits permit on permit.id = permit_id where plan_id = plan.id
        ), null, array[id], private.lock_points(array[id]), null, null, '{}'
      )::private.place_reader as reader
      from safety_isolation_plans plan where organization_id = me.organization_id and status <> 'RELEASED'
    )
    select coalesce(json_agg(json_build_object(
      'id', plan.id, 'name', private.isolation_name(plan), 'title', title, 'area', area, 'status', plan.status, 'points', points,
      'permits', (
        select coalesce(json_agg(json_build_object('id', permit.id, 'permitNumber', permit_number, 'status', permit.status)
          order by permit.created_at), '[]')
        from safety_permit_isolations join safety_permits permit on permit.id = permit_id where plan_id = plan.id
          and (me.role <> 'work_supervisor' or permit.id in (select private.my_records('PERMIT')))
      ),
      'verifiedAt', verified_at, 'verifiedByName', name, 'verificationNote', verification_note, 'lostReason', lost_reason,
      'seen', edits, 'known', known
    ) order by plan.status = 'RELEASED', plan.created_at desc), '[]')
    from safety_isolation_plans plan left join private.people on people.id = verified_by
    left join (
      select id, jsonb_build_object('places', places, 'count', count) as known
      from private.known_to(me.organization_id, array(select reader from reader))
    ) place on place.id = plan.id
    where plan.organization_id = me.organization_id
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
        select distinct name
        from private.renewals_of(plan.permit_id) renewal join safety_permits permit on permit.id = renewal
        join safety_permit_assets asset on asset.permit_id = renewal join safety_equipment on safety_equipment.id = equipment_id
        where private.is_open(permit.status) order by name
      ),
      'workingPermits', (
        select coalesce(json_agg(permit_number order by permit_number), '[]')
        from private.renewals_of(plan.permit_id) renewal join safety_permits permit on permit.id = renewal
        where plan.status = 'APPROVED' and private.is_working(permit.status)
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

create or replace function public.list_norva_site_safety_medical_exams()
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
  return (
    select coalesce(json_agg(json_build_object(
      'id', exam.id, 'workerId', worker.id, 'workerName', worker.full_name, 'workerCode', worker_code,
      'workerStatus', worker.status, 'examType', exam_type, 'examDate', exam_date, 'result', result,
      'restrictions', case when v_personal then restrictions end, 'nextDueAt', next_due_at, 'physician', physician,
      'facility', facility, 'notes', case when v_personal then exam.notes end,
      'recordedByName', recorder.name, 'recordedAt', exam.created_at
    ) order by due, exam_date desc, exam.created_at desc), '[]')
    from safety_medical_exams exam join safety_workers worker on worker.id = worker_id
    join private.people recorder on recorder.id = recorded_by
    left join private.medical_exams_due(me.organization_id) again on again.worker_id = worker.id and due = next_due_at
    where exam.organization_id = me.organization_id and deleted_at is null
  );
end
$function$;

create or replace function public.list_norva_site_safety_permits (
  p_permit_id uuid    default null::uuid,
  p_current   boolean default false,
  p_lines     boolean default false
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.any_member();
  v_seen uuid[] := array(
    select id from private.visible_records('PERMIT', case
      when p_permit_id is not null then array[p_permit_id]
      when p_current then array(
        select id from safety_permits permit
        where organization_id = me.organization_id
          and (not private.is_archived(permit, now() - interval '7 days') or private.holds_area(permit))
      )
    end)
  );
  v_unfinished uuid[] := array(
    select id from safety_permits permit
    where id = any (v_seen) and (private.is_live(status) or private.holds_area(permit))
  );
  v_whole uuid[] := case
    when p_permit_id is not null then v_seen
    when p_current and not p_lines then array(
      select id from safety_permits
      where id = any (v_unfinished) and (private.is_working(status) or permit_type = 'LONE_WORK')
    ) || array(
      select id from safety_permits permit
      where id = any (v_unfinished)
      order by (me.id in (requested_by, current_assignee) or exists (
        select from safety_permit_responsibilities where permit_id = permit.id and me.id in (user_id, nominee_id)
      )) is true desc, created_at desc
      limit 25
    )
  end;
begin
  return (
    select coalesce(json_agg(jsonb_build_object(
      'id', permit.id, 'permitNumber', permit_number, 'permitType', permit_type, 'status', permit.status,
      'revision', revision, 'description', description, 'area', area, 'projectId', project_id,
      'contractorId', permit.contractor_id, 'performerCompany', coalesce(
        (select name from contractors where id = permit.contractor_id), performer_company
      ), 'performerName', performer_name,
      'approvedBy', approved_by, 'approvedAt', approved_at, 'issuedAt', issued_at, 'suspendedReason', suspended_reason,
      'closureNote', closure_note, 'validFrom', valid_from,
      'validTo', valid_to, 'createdAt', permit.created_at, 'requestedBy', requested_by, 'currentStage', current_stage,
      'currentAssignee', current_assignee, 'currentAssigneeName', assignee.name, 'effectiveStart', effective_start,
      'maxActiveUntil', case permit.status when 'READY' then private.latest_end(permit) else max_active_until end,
      'handedBackAt', handed_back_at, 'closedAt', closed_at,
      'closureReason', closure_reason, 'renewedTo', (
        select jsonb_build_object('id', id, 'permitNumber', permit_number, 'status', status) from safety_permits renewal
        where renewal.renewed_from_id = permit.id and status not in ('CANCELLED', 'REJECTED') limit 1
      )
    ) || coalesce(card, '{}') order by permit.created_at desc, permit.permit_number desc), '[]')
    from safety_permits permit
    left join private.people assignee on assignee.id = current_assignee
    left join private.permit_cards(me.organization_id, v_unfinished || v_whole, v_whole) on permit_id = permit.id
    where permit.id = any (v_seen)
  );
end
$function$;

create or replace function public.list_norva_site_safety_record_events (
  p_type text,
  p_id   uuid
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.any_member();
begin
  perform private.access_to(p_type, p_id);
  return (
    select coalesce(json_agg(json_build_object(
      'action', action,
      'toStatus', to_status,
      'approvalLevel', approval_level,
      'actorName', name,
      'actorRole', role,
      'at', created_at,
      'note', note
    ) order by event.id), '[]')
    from safety_record_events event left join private.people actor on actor.id = actor_user_id
    where record_type = (private.record_kind(p_type)).key and record_id = p_id
      and event.organization_id = me.organization_id
  );
end
$function$;

create or replace function public.list_norva_site_safety_shift_inspections()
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
      'id', inspection.id, 'shiftDate', shift_date, 'shift', shift, 'inspectorName', inspector_name,
      'projectName', project.name, 'siteName', site.name, 'location', inspection.location, 'notes', notes,
      'result', case when issues = 0 then 'OK' else 'ISSUES' end, 'issues', issues, 'items', items,
      'signaturePath', signature_path, 'recordedByName', recorder.name, 'recordedAt', inspection.created_at
    ) order by shift_date desc, inspection.created_at desc, inspection.id), '[]')
    from safety_shift_inspections inspection
    join private.people recorder on recorder.id = recorded_by
    left join safety_projects project on project.id = project_id
    left join safety_sites site on site.id = inspection.site_id
    where inspection.organization_id = me.organization_id
  );
end
$function$;

create or replace function public.list_norva_site_safety_shift_logbook (
  p_shift_date date default null::date
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
begin
  return json_build_object('live', private.site_now(me, null), 'entries', (
    select coalesce(json_agg(json_build_object(
      'id', handover.id, 'shiftDate', shift_date, 'shift', shift, 'projectId', project_id, 'status', handover.status,
      'outgoingUserId', outgoing_user_id, 'outgoingName', outgoing.name, 'preparedAt', prepared_at,
      'outgoingNotes', outgoing_notes, 'snapshot', snapshot, 'incomingName', incoming.name,
      'acknowledgedAt', acknowledged_at, 'acknowledgementNote', acknowledgement_note
    ) order by prepared_at desc), '[]')
    from (
      select * from safety_shift_handovers
      where organization_id = me.organization_id and (p_shift_date is null or shift_date = p_shift_date)
      order by prepared_at desc limit 60
    ) handover
    join private.people outgoing on outgoing.id = outgoing_user_id
    left join private.people incoming on incoming.id = incoming_user_id
  ));
end
$function$;

create or replace function public.list_norva_site_safety_workers()
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.any_member();
  v_today date := private.today(me.organization_id);
  v_personal boolean := private.reads_personal_data(me);
begin
  if me.role = 'work_supervisor' then
    return (
      select coalesce(json_agg(json_build_object(
        -- What else would tell two of one name apart is not theirs to read.
        'id', id, 'fullName', case when worker_code is null then name else full_name end, 'workerCode', worker_code,
        'status', status
      ) order by lower(full_name), id), '[]')
      from private.workers_for_permits(me)
      join private.titles_of('WORKER', array(select id from private.workers_for_permits(me))) using (id)
    );
  end if;
  return (
    with credentials as (
      select worker_id, json_agg(json_build_object(
        'id', id, 'kind', kind, 'name', name, 'referenceNumber', reference_number, 'activityKey', activity_key,
        'issuer', issuer, 'issuedAt', issued_at, 'expiresAt', expires_at, 'status', status,
        'state', private.validity(status, expires_at, v_today), 'statusReason', status_reason,
        'filePath', case when v_personal then file_path end, 'recordedByName', author, 'recordedAt', created_at
      ) order by status <> 'ACTIVE', expires_at, lower(name), id) as list
      from safety_worker_credentials left join (select id as created_by, name as author from private.people) who using (created_by)
      where organization_id = me.organization_id
      group by worker_id
    ), gaps as (
      select worker_id, json_agg(json_build_object(
        'requirementId', requirement_id, 'titleEn', title_en, 'titleAr', title_ar, 'effect', effect
      ) order by effect desc, title_en) as list
      from (
        select distinct worker_id, requirement_id, title_en, title_ar, effect
        from private.worker_requirement_gaps(me.organization_id)
      ) gap
      group by worker_id
    ), talks as (
      select worker_id, count(*), max(conducted_at) as latest
      from safety_toolbox_attendance attendance join safety_toolbox_talks talk on talk.id = talk_id
      where attendance.organization_id = me.organization_id and worker_id is not null
      group by worker_id
    )
    select coalesce(json_agg(json_build_object(
      'id', worker.id, 'fullName', full_name, 'workerCode', worker_code,
      'nationalId', case when v_personal then national_id end, 'phone', case when v_personal then worker.phone end,
      'jobTitle', job_title, 'employerType', employer_type, 'employerName', employer_name,
      'contractorId', contractor_id, 'projectId', project_id, 'notes', case when v_personal then worker.notes end,
      'hazardousWork', hazardous_work, 'remoteArea', remote_area, 'status', worker.status,
      'contractorStatus', contractor.status,
      'lastMedicalExam', case when exam.worker_id is not null then
        json_build_object('type', exam.type, 'result', exam.result, 'date', exam.date)
      end,
      'credentials', coalesce(credentials.list, '[]'), 'requirementGaps', coalesce(gaps.list, '[]'),
      'toolboxTalks', coalesce(talks.count, 0), 'lastToolboxAt', talks.latest
    ) order by worker.status, lower(full_name), worker.id), '[]')
    from safety_workers worker
    left join contractors contractor on contractor.id = contractor_id
    left join private.last_medical_exams exam on exam.worker_id = worker.id
    left join credentials on credentials.worker_id = worker.id
    left join gaps on gaps.worker_id = worker.id
    left join talks on talks.worker_id = worker.id
    where worker.organization_id = me.organization_id and deleted_at is null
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
      person, 'ROLLCALL_MISSING', 'Missing in the roll call', concat_ws(' · ', v_person.name, v_person.site),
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
  -- They may have waited for the network since.
  v_typed_at timestamptz := private.typed(p_fields ->> 'typedAt')::timestamptz;
begin
  -- When they were typed tells that they are the same. Without that, the same readings after two minutes are another test. But good
  -- ones may still be the old ones: they do not take back bad air that was found since, nor let people in again who had to leave.
  if exists (
    select from safety_permit_gas_tests where id = v_id and (
      v_typed_at is not null or tested_at > now() - interval '2 minutes' or result <> 'FAIL' and exists (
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
    when v_oxygen is not null and (v_lel = 0 or v_permit.permit_type <> 'HOT_WORK' and v_lel is not null) and not exists (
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
    organization_id, permit_id, tested_at, tested_by_name, instrument, oxygen_percent, lel_percent, h2s_ppm, co_ppm, result, limits,
    recorded_by
  ) values (
    -- Bad air counts from now on: no good reading that arrived before it takes it back.
    v_permit.organization_id, p_permit_id, case when v_result = 'FAIL' then now() else least(v_typed_at, now()) end,
    private.typed(p_fields ->> 'testedByName'), private.typed(p_fields ->> 'instrument'),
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
    -- Whoever was stopped for something else is not stopped again.
    v_near := v_near || array(
      select permit from safety_permits permit where p_permit_id in (id, parent_permit_id) and status = 'SUSPENDED'
    );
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
      person, 'MEDICAL_UNFIT', 'Worker found unfit', name, jsonb_build_object('subject', name),
      'safety_workers', p_worker_id, 'HIGH'
    )
    from private.titles_of('WORKER', array[p_worker_id]),
      unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) person
    where person <> me.id;
  end if;
  return json_build_object('examId', v_id);
end
$function$;

create or replace function public.record_norva_site_safety_training (
  p_worker_id uuid,
  p_fields    jsonb,
  p_file_path text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_training safety_training_records;
  v_requirement safety_competency_requirements;
  v_id uuid;
  v_credential uuid;
begin
  v_id := private.sent_before('safety_training_records', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('trainingId', v_id);
  end if;
  perform private.check_worker(me, p_worker_id);
  perform private.check_worker_file(p_worker_id, p_file_path);
  select * into v_requirement from safety_competency_requirements
  where id = private.typed(p_fields ->> 'requirementId')::uuid and organization_id = me.organization_id;
  if private.typed(p_fields ->> 'requirementId') is not null and v_requirement.id is null then
    raise exception 'REQUIREMENT NOT FOUND';
  elsif private.typed(p_fields ->> 'attendedOn')::date > private.today(me.organization_id) then
    raise exception 'THE TRAINING DATE CANNOT BE IN THE FUTURE';
  elsif (p_fields ->> 'issueCredential')::boolean and p_fields ->> 'assessment' is distinct from 'PASS' then
    raise exception 'ONLY A PASSED ASSESSMENT CAN ISSUE A CREDENTIAL';
  end if;
  v_id := private.save_row(
    me, 'safety_training_records', null,
    p_fields || jsonb_build_object('workerId', p_worker_id, 'filePath', p_file_path, 'createdBy', me.id),
    '{worker_id, title, method, attended_on, provider, instructor, language, assessment, score, note, requirement_id, file_path, created_by}'
  );
  select * into v_training from safety_training_records where id = v_id;
  -- The certificate that he was to renew still counts.
  if v_training.assessment = 'FAIL' then
    perform private.tell_of_competence(me, p_worker_id, v_training.title || ' · TRAINING_FAILED');
  end if;
  if (p_fields ->> 'issueCredential')::boolean then
    v_credential := private.add_credential(me, p_worker_id, jsonb_build_object(
      'kind', coalesce(v_requirement.credential_kind, 'TRAINING'),
      'name', case
        when strpos(private.fold(v_training.title), private.fold(v_requirement.name_match)) = 0
          then format('%s (%s)', v_training.title, v_requirement.name_match)
        else v_training.title
      end,
      'activityKey', v_requirement.activity_key,
      'issuer', v_training.provider,
      'issuedAt', v_training.attended_on,
      'expiresAt', coalesce(
        private.typed(p_fields ->> 'expiresAt')::date,
        (v_training.attended_on + v_requirement.renewal_months * interval '1 month')::date
      ),
      'trainingId', v_training.id
    ), p_file_path);
  end if;
  return json_build_object('trainingId', v_training.id, 'credentialId', v_credential);
end
$function$;

create or replace function public.remove_norva_site_safety_toolbox_attendance (
  p_talk_id       uuid,
  p_attendance_id uuid
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_talk safety_toolbox_talks := private.open_talk(me, p_talk_id);
  v_name text;
begin
  if exists (
    select from safety_toolbox_attendance
    where id = p_attendance_id and talk_id = v_talk.id and signature_evidence_id is not null
  ) then
    raise exception 'THIS FILE IS PART OF A RECORD AND CANNOT BE REMOVED';
  end if;
  delete from safety_toolbox_attendance where id = p_attendance_id and talk_id = v_talk.id returning attendee_name into v_name;
  perform private.log_difference(
    'TOOLBOX_TALK', v_talk.id, jsonb_build_object('attendee', v_name), jsonb_build_object('attendee', null)
  );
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
    -- Its holder hears of it, and nobody goes on before the safety officer lets them. Work under it has the permit's number
    -- before the reason, which needs its room.
    if v_observation.stop_work then
      perform private.stop_work(
        v_observation.permit_id, 'UNSAFE_OBSERVATION', left(v_observation.description, 19000), me.id
      );
    end if;
  end if;
  return json_build_object('observationId', v_observation.id);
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
      person, 'SIF_CONFIRMED', 'High-potential (SIF) event confirmed', v_sif.source_type, v_sif.source_id,
      jsonb_build_object('reason', coalesce(nullif(v_sif.material_unwanted_event, ''), v_sif.rationale))
    )
    from unnest(private.people_with_role(me.organization_id, '{owner, admin}')) person where person <> me.id;
  end if;
  return json_build_object('success', true);
end
$function$;

create or replace function public.save_norva_site_safety_competency_requirement (
  p_id     uuid,
  p_fields jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE COMPETENCY REQUIREMENTS'
  );
  v_key text := private.typed(p_fields ->> 'scopeKey');
  v_before safety_competency_requirements;
  v_id uuid;
begin
  select * into v_before from safety_competency_requirements where id = p_id and organization_id = me.organization_id;
  if p_id is not null and v_before.id is null then
    raise exception 'REQUIREMENT NOT FOUND';
  elsif v_key is not null and not (case p_fields ->> 'scopeType'
    when 'ACTIVITY' then exists (select from safety_activities where activity_key = v_key)
    when 'PROJECT' then
      exists (select from safety_projects where id::text = v_key and organization_id = me.organization_id)
    when 'SITE' then exists (select from safety_sites where id::text = v_key and organization_id = me.organization_id)
    else true
  end) then
    raise exception 'CHOOSE WHERE THE REQUIREMENT APPLIES';
  end if;
  v_id := private.save_row(
    me, 'safety_competency_requirements', p_id, p_fields,
    '{title_en, title_ar, scope_type, scope_key, credential_kind, activity_key, name_match, renewal_months, effect, basis, active}'
  );
  if p_id is not null then
    perform private.log_difference('PERMIT_RULE', me.organization_id, to_jsonb(v_before), to_jsonb(saved), v_before.title_en)
    from safety_competency_requirements saved where id = v_id;
  end if;
  return json_build_object('requirementId', v_id);
end
$function$;

create or replace function public.save_norva_site_safety_investigation (
  p_incident_id uuid,
  p_fields      jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_incident safety_incidents := private.incident_to_change(me, p_incident_id);
  v_id uuid := (select id from safety_incident_investigations where incident_id = p_incident_id);
begin
  if private.sent_before('safety_incident_investigations', p_fields ->> 'clientCaptureId') is not null then
    return json_build_object('success', true);
  elsif me.role not in ('owner', 'admin') and me.id is distinct from v_incident.investigator_id then
    raise exception 'ONLY THE INVESTIGATOR, THE OWNER OR AN ADMIN MAY RECORD THE INVESTIGATION';
  elsif v_incident.status = 'CLOSED' then
    raise exception 'THIS INCIDENT IS CLOSED';
  end if;
  v_id := private.save_row(
    me, 'safety_incident_investigations', v_id, p_fields || jsonb_build_object('incidentId', p_incident_id),
    '{incident_id, problem_statement, whys, root_cause, contributing_factors}'
  );
  update safety_incident_investigations set updated_by = me.id, updated_at = now() where id = v_id;
  -- On the day of the accident nobody knows how bad it is, nor who else was hurt.
  if p_fields ? 'occurredAt' then
    perform private.correct_incident_time(v_incident, private.typed(p_fields ->> 'occurredAt')::timestamptz);
  end if;
  perform private.save_row(me, 'safety_incidents', p_incident_id, p_fields || jsonb_build_object(
    'contractorId', case when p_fields ? 'contractorName'
      then private.contractor_called(me.organization_id, p_fields ->> 'contractorName') else v_incident.contractor_id end
  ), '{lost_days, classification, contractor_name, contractor_id}');
  perform private.log_difference('INCIDENT', p_incident_id, private.facts_of_incident(v_incident), (
    select private.facts_of_incident(incident) from safety_incidents incident where id = p_incident_id
  ));
  if p_fields ? 'injuredPersons' then
    insert into safety_incident_injuries as known
    values (p_incident_id, me.organization_id, private.injured_persons(p_fields -> 'injuredPersons'))
    on conflict (incident_id) do update set injured_persons = private.merged(
      known.injured_persons, p_fields -> 'before' -> 'injuredPersons', excluded.injured_persons
    );
  end if;
  -- A milder class alone does not end the duty to tell the authority.
  if v_incident.is_serious and me.role in ('owner', 'admin') and p_fields @> '{"isSerious": false}' then
    update safety_incidents set is_serious = false
    where id = p_incident_id and authority_notified_at is null and not private.is_always_serious(classification);
    if found then
      perform private.log_event('INCIDENT', p_incident_id, 'UPDATED', null, 'serious accident → no serious accident');
      perform private.settle_notices('AUTHORITY_NOTIFICATION_.*', p_incident_id);
    end if;
  end if;
  update safety_incidents set is_serious = true
  where id = p_incident_id and (p_fields @> '{"isSerious": true}' or private.is_always_serious(classification));
  return json_build_object('success', true);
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
  -- Their crews have read which points are locked.
  perform private.revise_suspended(permit)
  from safety_isolation_plans plan join safety_permit_isolations on plan_id = plan.id
  join safety_permits permit on permit.id = permit_id
  where plan.id = v_id and plan.points <> v_before.points and private.is_open(permit.status);
  return json_build_object('isolationPlanId', v_id);
end
$function$;

create or replace function public.set_norva_site_safety_asset_details (
  p_equipment_id uuid,
  p_fields       jsonb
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
  v_before jsonb := private.identity_of_asset(p_equipment_id);
begin
  perform private.check_asset(me, p_equipment_id);
  if p_fields ->> 'contractorId' is not null and not exists (
    select from contractors where id = (p_fields ->> 'contractorId')::uuid and organization_id = me.organization_id
  ) then
    raise exception 'CONTRACTOR NOT FOUND IN THIS ORGANIZATION';
  elsif not coalesce(pg_input_is_valid(p_fields ->> 'safeWorkingLoad', 'numeric'), true) then
    raise exception 'INVALID NUMBER FOR %', 'SWL';
  end if;
  perform private.check_asset_code(me, p_fields ->> 'assetCode', p_equipment_id);
  perform private.save_row(
    me, 'safety_equipment', p_equipment_id, p_fields,
    '{name, asset_code, serial_number, contractor_id, safe_working_load, safe_working_load_unit, examination_basis}'
  );
  perform private.log_difference('EQUIPMENT', p_equipment_id, v_before, private.identity_of_asset(p_equipment_id));
  return json_build_object('success', true);
end
$function$;

create or replace function public.set_norva_site_safety_inspection_schedule (
  p_frequency            text,
  p_asset_type_id        uuid    default null::uuid,
  p_equipment_id         uuid    default null::uuid,
  p_custom_interval_days integer default null::integer
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_before text := private.rhythm_in_words(me, p_equipment_id);
begin
  if p_equipment_id is not null then
    perform private.check_asset(me, p_equipment_id);
  elsif not exists (
    select from safety_asset_types
    where id = p_asset_type_id and (organization_id is null or organization_id = me.organization_id)
  ) and p_asset_type_id is not null then
    raise exception 'ASSET TYPE NOT FOUND';
  end if;
  perform private.save_row(me, 'safety_inspection_schedules', (
    select id from safety_inspection_schedules
    where organization_id = me.organization_id
      and (equipment_id = p_equipment_id or asset_type_id = p_asset_type_id and p_equipment_id is null)
  ), jsonb_build_object(
    'frequency', p_frequency, 'assetTypeId', p_asset_type_id, 'equipmentId', p_equipment_id,
    'customIntervalDays', case when p_frequency = 'CUSTOM' then p_custom_interval_days end, 'setAt', now()
  ), '{frequency, asset_type_id, equipment_id, custom_interval_days, set_at}');
  perform private.log_difference(
    'EQUIPMENT', p_equipment_id, jsonb_build_object('rhythm', v_before),
    jsonb_build_object('rhythm', private.rhythm_in_words(me, p_equipment_id))
  );
  return json_build_object('success', true);
end
$function$;

create or replace function public.set_norva_site_safety_permit_policy (
  p_permit_type text,
  p_fields      jsonb
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE PERMIT RULES');
  v_policy safety_permit_policies;
  v_key text;
begin
  select * into v_policy from private.permit_policies(me.organization_id) where permit_type = p_permit_type;
  if not found then
    raise exception 'INVALID PERMIT TYPE';
  end if;
  for v_key in select unnest('{maxActiveHours, renewalHorizonHours, reminderMinutes, handoverGraceMinutes}'::text[]) loop
    if p_fields ? v_key and (p_fields ->> v_key ~ '^\d{1,4}(\.\d+)?$') is not true then
      raise exception 'INVALID NUMBER FOR %', v_key;
    end if;
  end loop;
  begin
    insert into safety_permit_policies
    select (jsonb_populate_record(v_policy, (
      select coalesce(jsonb_object_agg(lower(regexp_replace(key, '([A-Z])', '_\1', 'g')), value), '{}') from jsonb_each(p_fields)
    ) || jsonb_build_object('organization_id', me.organization_id, 'permit_type', p_permit_type))).*
    on conflict (permit_type, organization_id) do update set
      max_active_hours = excluded.max_active_hours, renewal_horizon_hours = excluded.renewal_horizon_hours,
      requires_isolation = excluded.requires_isolation, reminder_minutes = excluded.reminder_minutes,
      handover_grace_minutes = excluded.handover_grace_minutes, closes_daily = excluded.closes_daily,
      requires_cold_parent = excluded.requires_cold_parent, requires_cso = excluded.requires_cso;
  exception when check_violation or not_null_violation or invalid_text_representation then
    raise exception 'A VALUE IS OUT OF RANGE (MAXIMUM 12 HOURS, RENEWAL UP TO 168 HOURS)';
  end;
  perform private.log_difference(
    'PERMIT_RULE', me.organization_id, to_jsonb(v_policy),
    to_jsonb(private.permit_policy(me.organization_id, p_permit_type)) - 'organization_id',
    lower(replace(p_permit_type, '_', ' '))
  );
  return json_build_object('success', true);
end
$function$;

create or replace function public.set_norva_site_safety_record_scope (
  p_type       text,
  p_id         uuid,
  p_project_id uuid,
  p_site_id    uuid
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member();
  v_kind private.record_kinds := private.record_kind(p_type);
  v_site uuid := (select site_id from safety_projects where id = p_project_id);
begin
  if v_kind.key not in ('TASK', 'METHOD_STATEMENT', 'EQUIPMENT', 'INCIDENT') then
    raise exception 'INVALID RECORD TYPE';
  end if;
  perform private.require_edit(p_type, p_id);
  if v_kind.key = 'INCIDENT' then
    perform private.open_incident(me, p_id);
  end if;
  perform private.check_place(me, p_site => p_site_id, p_project => p_project_id);
  if v_site <> p_site_id then
    raise exception 'THIS SITE IS NOT THE PROJECT''S SITE';
  end if;
  v_site := coalesce(v_site, p_site_id);
  perform private.log_difference(
    p_type, p_id, private.names_of_places(private.find_record(p_type, p_id)),
    private.names_of_places(jsonb_build_object('project_id', p_project_id, 'site_id', v_site))
  );
  execute format('update %s set project_id = $1, site_id = $2 where id = $3', v_kind.records)
  using p_project_id, v_site, p_id;
  return json_build_object('projectId', p_project_id, 'siteId', v_site);
end
$function$;

create or replace function public.set_norva_site_safety_simops_block (
  p_type_a text,
  p_type_b text,
  p_block  boolean
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE PERMIT RULES');
begin
  if not private.are_permit_types(array[p_type_a, p_type_b]) then
    raise exception 'INVALID PERMIT TYPE';
  end if;
  perform private.log_difference(
    'PERMIT_RULE', me.organization_id,
    jsonb_build_object('blocked', exists (
      select from private.simops_blocks(me.organization_id)
      where type_a = least(p_type_a, p_type_b) and type_b = greatest(p_type_a, p_type_b)
    )),
    jsonb_build_object('blocked', coalesce(p_block, true)), lower(replace(p_type_a || ' + ' || p_type_b, '_', ' '))
  );
  insert into safety_simops_blocks (organization_id, type_a, type_b, is_blocked)
  values (me.organization_id, least(p_type_a, p_type_b), greatest(p_type_a, p_type_b), coalesce(p_block, true))
  on conflict (organization_id, type_a, type_b) do update set is_blocked = excluded.is_blocked;
  perform private.stop_blocked(me.organization_id, array(
    select id from safety_permits
    where organization_id = me.organization_id and private.is_live(status) and permit_type in (p_type_a, p_type_b)
  ));
  return json_build_object('success', true);
end
$function$;

create or replace function public.submit_norva_site_safety_portal_item (
  p_kind       text,
  p_payload    jsonb,
  p_file_path  text,
  p_capture_id text  default null::text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.portal_user := private.portal_user();
  v_fields text[] := case p_kind
    when 'DOCUMENT' then '{kind, name, referenceNumber, issuedAt, expiresAt}'
    when 'WORKER' then '{fullName, jobTitle, workerCode, phone, nationalId}'
    when 'CREDENTIAL' then '{kind, name, issuer, referenceNumber, issuedAt, expiresAt}'
    when 'PREQUALIFICATION' then '{answers}'
  end;
  v_payload jsonb := (select jsonb_object_agg(key, value) from jsonb_each(p_payload) where key = any (v_fields));
  v_worker uuid;
  v_folder text[];
  v_id uuid := private.sent_before('safety_portal_submissions', p_capture_id, me.id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'submissionId', v_id);
  end if;
  if p_kind = 'CREDENTIAL' then
    select id into v_worker from safety_workers
    where id::text = p_payload ->> 'workerId' and contractor_id = me.contractor_id and deleted_at is null;
  end if;
  if v_payload is null or p_kind = 'CREDENTIAL' and v_worker is null
    or p_kind in ('DOCUMENT', 'CREDENTIAL') and (p_file_path is null or private.typed(v_payload ->> 'name') is null)
    or p_kind = 'WORKER' and private.typed(v_payload ->> 'fullName') is null then
    raise exception 'INVALID SUBMISSION';
  end if;
  perform private.check_sent(me, p_kind, v_payload, v_worker);
  v_folder := array[me.organization_id::text] || case when v_worker is null
    then array['CONTRACTOR', me.contractor_id::text] else array['WORKER', v_worker::text]
  end || '{portal}'::text[];
  if p_file_path is not null and (p_kind not in ('DOCUMENT', 'CREDENTIAL') or not exists (
    select from storage.objects
    where bucket_id = 'task-evidence' and name = p_file_path and storage.foldername(name) = v_folder
  )) then
    raise exception 'FILE PATH IS NOT IN YOUR FOLDER';
  elsif (
    select count(*) from safety_portal_submissions where contractor_id = me.contractor_id and status = 'PENDING_REVIEW'
  ) >= 500 then
    raise exception 'TOO MANY SUBMISSIONS ARE AWAITING REVIEW';
  end if;
  insert into safety_portal_submissions (
    organization_id, contractor_id, kind, payload, worker_id, file_path, submitted_by
  ) values (me.organization_id, me.contractor_id, p_kind, v_payload, v_worker, p_file_path, me.id)
  returning id into v_id;
  perform private.remember_sent('safety_portal_submissions', p_capture_id, v_id, me.id);
  perform private.tell_of_submission(submission) from safety_portal_submissions submission where id = v_id;
  return json_build_object('success', true, 'submissionId', v_id);
end
$function$;

create or replace function public.take_norva_site_safety_messages()
  returns json
  language sql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
  with due as (
    select id from private.outbox where next_attempt_at <= now()
    order by next_attempt_at limit 50 for update skip locked
  ), taken as (
    update private.outbox message
    set attempts = attempts + 1,
      next_attempt_at = case when attempts < 5 then now() + interval '1 minute' * 5 ^ attempts end
    from due where message.id = due.id
    returning message.id, channel, message.message, (
      select to_char(message.created_at at time zone private.time_zone(id), 'DD/MM/YYYY, HH24:MI') || e'\n' || name
      from organizations where id::text = message.message ->> 'organization'
    ) as origin
  )
  select coalesce(json_agg(taken), '[]') from taken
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
      update safety_lift_plans set status = 'SUBMITTED', rejection_note = null where id = p_id;
    when 'REVIEW' then
      update safety_lift_plans set status = 'REVIEWED', reviewed_by = me.id, reviewed_at = now(), review_note = v_note
      where id = p_id;
    when 'APPROVE' then
      update safety_lift_plans set status = 'APPROVED', approved_by = me.id, approved_at = now() where id = p_id;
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
        edits, revision_reason
      ) values (
        v_plan.organization_id, v_plan.plan_number, v_plan.revision + 1, v_plan.title, v_plan.permit_id, v_plan.lift_category, v_plan.details,
        v_plan.personnel, (
          select coalesce(jsonb_agg(listed || '{"done": false}' order by place), '[]')
          from jsonb_array_elements(v_plan.prestart_checks) with ordinality given (listed, place)
        ), me.id,
        jsonb_build_object(v_plan.created_by, v_plan.created_at) || v_plan.edits, v_note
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
      perform private.tell_of_permit(p_permit_id, 'PERMIT_CANCELLED', 'Permit cancelled', v_reason, me.id);
    else raise exception 'A % PERMIT CANNOT BE MOVED BY %', v_permit.status, p_action;
  end case;
  return json_build_object('success', true);
end
$function$;

create or replace function public.update_norva_site_safety_certificate_expiry (
  p_certificate_id uuid,
  p_expires_at     date,
  p_reason         text
)
  returns json
  language plpgsql
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  me private.member := private.writer();
  v_before safety_equipment_certificates;
begin
  select * into v_before from safety_equipment_certificates where id = p_certificate_id;
  perform private.check_asset(me, v_before.equipment_id);
  if p_expires_at is null then
    raise exception 'EXPIRY DATE IS REQUIRED FOR A CERTIFICATE WITH A VALIDITY PERIOD';
  end if;
  perform private.save_row(
    me, 'safety_equipment_certificates', p_certificate_id, jsonb_build_object('expiresAt', p_expires_at), '{expires_at}'
  );
  perform private.log_event('EQUIPMENT', v_before.equipment_id, 'UPDATED', null, concat_ws(
    E'\n', concat(v_before.certificate_type, ' · ', coalesce(v_before.expires_at::text, '—'), ' → ', p_expires_at),
    private.typed(p_reason)
  ));
  return json_build_object('success', true);
end
$function$;

create or replace function public.update_norva_site_safety_corrective_action_details (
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
  v_before safety_corrective_actions := private.action_to_change(me, p_id);
  v_action safety_corrective_actions;
begin
  if v_before.status in ('VERIFIED', 'CANCELLED') then
    raise exception 'A CLOSED ACTION CANNOT BE CHANGED';
  elsif me.role not in ('owner', 'admin') and me.id not in (v_before.created_by, v_before.assigned_user_id) is not false
  then
    raise exception 'ONLY THE CREATOR, THE ASSIGNEE, THE OWNER OR AN ADMIN MAY EDIT IT';
  end if;
  perform private.check_action_fields(me, p_fields);
  perform private.save_row(
    me, 'safety_corrective_actions', p_id, p_fields,
    '{title, description, assigned_user_id, due_date, priority, action_type, project_id}'
  );
  update safety_corrective_actions set edits = private.with_edit(edits) where id = p_id returning * into v_action;
  perform private.log_difference(
    'CORRECTIVE_ACTION', p_id, private.task_of_action(v_before), private.task_of_action(v_action)
  );
  if v_action.assigned_user_id is distinct from v_before.assigned_user_id then
    -- It waits for the one before no longer.
    perform private.settle_notices('CORRECTIVE_ACTION_.*', p_id);
    perform private.tell_assignee(me, v_action);
  end if;
  return json_build_object('success', true);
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
      perform private.notify_of_record(
        v_investigator, 'INVESTIGATION_ASSIGNED', 'An incident is yours to investigate', 'INCIDENT', p_incident_id
      );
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
  v_assets uuid[] := array(select equipment_id from safety_permit_assets where permit_id = p_permit_id);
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
    perform private.set_permit_workers(me, p_permit_id, private.ids_in(
      p_fields, 'workerIds', array(select worker_id from safety_permit_workers where permit_id = p_permit_id)
    ));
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
  if private.permit_fingerprint((select permit from safety_permits permit where id = p_permit_id)) <> v_before then
    perform private.revise_suspended(v_permit);
    if v_permit.status in ('APPROVED', 'READY') then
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
  end if;
  return json_build_object('success', true);
end
$function$;

create or replace function public.verify_norva_site_safety_permit_signatures (
  p_permit_id uuid
)
  returns json
  language plpgsql
  stable
  security definer
  set search_path to 'public', 'pg_temp'
  AS $function$
declare
  v_permit safety_permits;
begin
  perform private.any_member();
  perform private.access_to('PERMIT', p_permit_id);
  select * into v_permit from safety_permits where id = p_permit_id;
  return (
    select coalesce(json_agg(json_build_object(
      'role', signoff.role, 'signerName', coalesce(content ->> 'signerName', name), 'signerNumber', person_number,
      'revision', revision,
      'smart', signature_version is not null, 'signatureVersion', signature_version, 'integrity', case
        when revision < v_permit.revision then 'EARLIER_REVISION'
        when content_hash = private.permit_fingerprint(v_permit) then 'MATCH'
        else 'CHANGED'
      end
    ) order by signoff.id), '[]')
    from safety_permit_signoffs signoff join private.people on people.id = signer_id join users on users.id = signer_id
    where permit_id = p_permit_id
  );
end
$function$;

create view "private"."lone_workers" with (security_invoker=true) AS  SELECT permit_id,
    organization_id,
    heard_at,
    every
   FROM ( SELECT permit.id AS permit_id,
            permit.organization_id,
            permit.status,
            GREATEST(permit.effective_start, ( SELECT max(checkin.at) AS max
                   FROM public.safety_permit_checkins checkin
                  WHERE (checkin.permit_id = permit.id)), ( SELECT max(step.at) AS max
                   FROM public.safety_permit_transitions step
                  WHERE ((step.permit_id = permit.id) AND (step.to_status = 'RESUMED'::text)))) AS heard_at,
            ((LEAST(GREATEST(COALESCE(NULLIF(private.measure(permit.details, 'checkInIntervalMinutes'::text), (0)::numeric), (30)::numeric), (1)::numeric), (1440)::numeric))::double precision * '00:01:00'::interval) AS every
           FROM public.safety_permits permit
          WHERE ((permit.permit_type = 'LONE_WORK'::text) AND private.holds_area(permit.*))) alone
  WHERE (private.is_working(status) OR ((heard_at +
        CASE
            WHEN (EXISTS ( SELECT
               FROM public.safety_permit_checkins checkin
              WHERE ((checkin.permit_id = alone.permit_id) AND (checkin.at = alone.heard_at) AND (checkin.status = 'HELP'::text)))) THEN (every + '00:05:00'::interval)
            ELSE '00:00:00'::interval
        END) < ( SELECT step.at
           FROM public.safety_permit_transitions step
          WHERE ((step.permit_id = alone.permit_id) AND private.is_working(step.from_status))
          ORDER BY step.id DESC
         LIMIT 1)));

create view "private"."missed_workers" with (security_invoker=true) AS  SELECT lone_workers.permit_id,
    lone_workers.organization_id,
    (lone_workers.heard_at + (lone_workers.every * (LEAST(floor((EXTRACT(epoch FROM (moment.late_at - lone_workers.heard_at)) / EXTRACT(epoch FROM lone_workers.every))), (4)::numeric))::double precision)) AS due
   FROM (private.lone_workers
     CROSS JOIN LATERAL ( SELECT (now() - '00:05:00'::interval) AS late_at) moment)
  WHERE ((lone_workers.heard_at + lone_workers.every) <= moment.late_at);

create trigger know_contractor
  after insert on public.contractors
  for each row
  execute function private.know_contractor();

create trigger reopen_observation
  after update of status on public.safety_corrective_actions
  for each row
  when ((new.status = 'CANCELLED'::text))
  execute function private.reopen_observation();

create trigger reopen_worker_report
  after update of status on public.safety_corrective_actions
  for each row
  when ((new.status = 'CANCELLED'::text))
  execute function private.reopen_worker_report();

create trigger refuse_impossible_change
  before update on public.safety_permit_gas_tests
  for each row
  when (((((new.tested_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.tested_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.tested_at IS DISTINCT FROM old.tested_at)) OR
    (((new.recorded_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.recorded_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.recorded_at IS DISTINCT FROM old.recorded_at))))
  execute function private.refuse_impossible_date();

create trigger refuse_impossible_date
  before insert on public.safety_permit_gas_tests
  for each row
  when (((new.tested_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.tested_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.recorded_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.recorded_at >= '10000-01-01 00:00:00+00'::timestamp with time zone)))
  execute function private.refuse_impossible_date();

create trigger refuse_impossible_change
  before update on public.safety_worker_credentials
  for each row
  when
    (((((new.issued_at < '1900-01-01'::date) OR (new.issued_at >= '10000-01-01'::date)) AND
    (new.issued_at IS DISTINCT FROM old.issued_at)) OR
    (((new.expires_at < '1900-01-01'::date) OR (new.expires_at >= '10000-01-01'::date)) AND
    (new.expires_at IS DISTINCT FROM old.expires_at)) OR
    (((new.created_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.created_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone)) AND (new.created_at IS DISTINCT FROM old.created_at)) OR
    (((new.counts_from < '1900-01-01'::date) OR (new.counts_from >= '10000-01-01'::date)) AND
    (new.counts_from IS DISTINCT FROM old.counts_from))))
  execute function private.refuse_impossible_date();

create trigger refuse_impossible_date
  before insert on public.safety_worker_credentials
  for each row
  when
    (((new.issued_at < '1900-01-01'::date) OR (new.issued_at >= '10000-01-01'::date) OR
    (new.expires_at < '1900-01-01'::date) OR (new.expires_at >= '10000-01-01'::date) OR
    (new.created_at < '1900-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.created_at >= '10000-01-01 00:00:00+00'::timestamp
    with time zone) OR (new.counts_from < '1900-01-01'::date) OR
    (new.counts_from >= '10000-01-01'::date)))
  execute function private.refuse_impossible_date();

revoke all on function "private"."add_known_dangers"(public.safety_risk_assessments) from public;

revoke all on function "private"."barred_assets_typed"(uuid, uuid[]) from public;

revoke all on function "private"."check_asset_code"(private.member, text, uuid) from public;

revoke all on function "private"."check_credential_end"(uuid, jsonb) from public;

revoke all on function "private"."check_document_end"(uuid, jsonb) from public;

revoke all on function "private"."check_sent"(private.portal_user, text, jsonb, uuid) from public;

revoke all on function "private"."content_of_permit"(public.safety_permits) from public;

revoke all
  on function "private"."correct_incident_time"(public.safety_incidents, timestamp with time zone)
  from public;

revoke all on function "private"."daily_work_of_contractor_portal"(uuid) from public;

revoke all on function "private"."daily_work_of_mails"(uuid) from public;

revoke all on function "private"."dashboard_of_worker_reports"(private.member) from public;

revoke all on function "private"."facts_of_incident"(public.safety_incidents) from public;

revoke all on function "private"."held_of_emergency_plans"(private.member) from public;

revoke all on function "private"."identity_of_asset"(uuid) from public;

revoke all
  on function "private"."inspection_rhythm"(public.safety_inspection_schedules, interval)
  from public;

revoke all on function "private"."is_in_force"(public.safety_critical_controls) from public;

revoke all on function "private"."is_made"(public.safety_moc) from public;

revoke all on function "private"."is_same_place"(private.place, private.place) from public;

revoke all on function "private"."know_contractor"() from public;

revoke all on function "private"."known_places"(uuid) from public;

revoke all on function "private"."known_to"(uuid, private.place_reader[]) from public;

revoke all on function "private"."lock_points"(uuid[]) from public;

revoke all on function "private"."log_difference"(text, uuid, jsonb, jsonb, text) from public;

revoke all on function "private"."longest_shift"() from public;

revoke all on function "private"."names_of_places"(jsonb) from public;

revoke all on function "private"."neighbours_as_signed"(public.safety_permits) from public;

revoke all on function "private"."note_signed_change"(public.safety_permits) from public;

revoke all on function "private"."open_incident"(private.member, uuid) from public;

revoke all on function "private"."people_of_crew"(uuid) from public;

revoke all on function "private"."records_with_files_of"(uuid) from public;

revoke all on function "private"."reopen_observation"() from public;

revoke all on function "private"."reopen_worker_report"() from public;

revoke all on function "private"."rhythm_in_words"(private.member, uuid) from public;

revoke all on function "private"."site_now_of_known_places"(private.member, uuid) from public;

revoke all on function "private"."stop_by_person"(public.safety_permits) from public;

revoke all on function "private"."stops_by_people"(public.safety_permits) from public;

revoke all on function "private"."task_of_action"(public.safety_corrective_actions) from public;

revoke all on function "private"."tell_of_competence"(private.member, uuid, text) from public;

revoke all on function "private"."tell_of_lock_points"(uuid[], text, uuid) from public;

revoke all on function "private"."tell_of_open_handovers"(uuid) from public;

revoke all on function "private"."tell_of_submission"(public.safety_portal_submissions) from public;

revoke all on function "private"."transfer_decision"(uuid, text, text) from public;

revoke all
  on function "private"."was_open"(public.safety_corrective_actions, timestamp with time zone)
  from public;

revoke all on function "private"."without_project"(uuid, date, date) from public;

revoke all on function "public"."get_norva_site_safety_permit_document"(uuid, bigint) from public;

grant execute
  on function "public"."get_norva_site_safety_permit_document"(uuid, bigint)
  to "authenticated";

revoke all on function "public"."get_norva_site_safety_site_now"() from public;

grant execute on function "public"."get_norva_site_safety_site_now"() to "authenticated";

revoke all on function "public"."list_norva_site_safety_permits"(uuid, boolean, boolean) from public;

grant execute
  on function "public"."list_norva_site_safety_permits"(uuid, boolean, boolean)
  to "authenticated";

revoke all on function "public"."list_norva_site_safety_shift_logbook"(date) from public;

grant execute on function "public"."list_norva_site_safety_shift_logbook"(date) to "authenticated";

revoke all
  on function "public"."remove_norva_site_safety_toolbox_attendance"(uuid, uuid)
  from public;

grant execute
  on function "public"."remove_norva_site_safety_toolbox_attendance"(uuid, uuid)
  to "authenticated";

update private.record_kinds set taking_part = '
    me.role = ''work_supervisor'' and (
      record.current_assignee = me.id
      or exists (select from safety_permit_responsibilities where permit_id = record.id and me.id in (user_id, nominee_id))
      or exists (select from safety_permit_route where permit_id = record.id and assignee_id = me.id)
      or record.contractor_id = (select contractor_id from users where users.id = me.id)
      or record.handover_role <> ''PERMIT_HOLDER''
        and private.refusal_of_handover((me.id, me.organization_id, me.role), record) is null
    )
  ' where key = 'PERMIT';

update private.record_kinds set taking_part = '
    me.role = ''work_supervisor'' and (
      record.current_assignee = me.id
      or exists (select from safety_permit_responsibilities where permit_id = record.id and me.id in (user_id, nominee_id))
      or exists (select from safety_permit_route where permit_id = record.id and assignee_id = me.id)
      or record.contractor_id = (select contractor_id from users where users.id = me.id)
      or record.handover_role <> ''PERMIT_HOLDER''
        and private.refusal_of_handover((me.id, me.organization_id, me.role), record) is null
    )
  ' where key = 'PERMIT_ACK';

insert into private.record_kinds (key, other_names, records, creator_column, readers, writers, taking_part, read_by, approver_column, awaiting_status, returned_status, part_of, part_of_column, notified_as, name_column, mark, heading, heading_ar, counted_as, counted_when, contractor_column, files_are_personal, signatures_need_purpose) values ('PERMIT_RULE', '{}', null, 'created_by', '{admin}', '{}', 'false', 'false', 'final_approver_id', 'UNDER_REVIEW', null, null, null, null, 'title', 'null', 'null', 'null', null, 'true', null, 'false', 'false');

update safety_factor_hazards set controls = '[{"type": "ELIMINATION", "title": "Strip the coating a hand wide around the weld", "titleAr": "أزل الطلاء بعرض كف حول موضع اللحام"}, {"type": "ENGINEERING", "title": "Extraction arm beside the weld", "titleAr": "ذراع شفط بجوار موضع اللحام"}, {"type": "ADMINISTRATIVE", "title": "No chlorinated degreaser on metal that is welded", "titleAr": "لا مزيل شحوم مكلور على معدن سيُلحم"}, {"type": "PPE", "title": "Welding mask with a fan and a filter", "titleAr": "قناع لحام بمروحة وفلتر"}]' where code = 'F-FUM-1';

-- The system's own items keep their place, and whatever an organisation has put in theirs.
update safety_permit_form_items item set text_en = change.text_en, text_ar = change.text_ar
from (values
  ('HOT_WORK',
    'Flammable gas, liquid or dust within {hotWorkClearanceRadiusM} m',
    'Flammable gas or dust within {hotWorkClearanceRadiusM} m, or flammable liquid within {flammableIgnitionClearanceM} m',
    'غاز أو غبار قابل للاشتعال على مسافة لا تزيد على {hotWorkClearanceRadiusM} م، أو سائل قابل للاشتعال على مسافة لا تزيد على {flammableIgnitionClearanceM} م'),
  ('HOT_WORK',
    'Everything that burns is {hotWorkClearanceRadiusM} m away, or covered with fire blankets',
    'Everything that burns is {hotWorkClearanceRadiusM} m away, or covered with fire blankets, and flammable liquid {flammableIgnitionClearanceM} m away',
    'كل ما هو قابل للاحتراق أبعد من {hotWorkClearanceRadiusM} م أو مغطى ببطانيات حريق، والسوائل القابلة للاشتعال أبعد من {flammableIgnitionClearanceM} م'),
  ('WORK_AT_HEIGHT',
    'Power lines within reach',
    'Power lines within reach, or closer than 3.1 m; above 50 kV, closer than their owner allows',
    'خطوط كهرباء في متناول اليد أو العدة أو أقرب من 3.1 م، وفوق 50 كيلوفولت أقرب مما يسمح به مالكها'),
  ('EXCAVATION',
    'Spoil and machines stay at least {spoilSetbackMinM} m from the edge',
    'Spoil and pipes stay at least {spoilSetbackMinM} m from the edge, trucks and cranes as far as the trench is deep',
    'يبقى ناتج الحفر والمواسير على بعد {spoilSetbackMinM} م على الأقل من الحافة، والشاحنات والأوناش على بعد يساوي عمق الحفر'),
  ('LIFTING',
    'Power lines within reach of the boom or the load',
    'Power lines within reach of the boom or the load, or closer than 3.1 m to them; above 50 kV, closer than their owner allows',
    'خطوط كهرباء في متناول الذراع أو الحمل أو أقرب إليهما من 3.1 م، وفوق 50 كيلوفولت أقرب مما يسمح به مالكها'),
  ('LIFTING',
    'The load passes over people, or over plant in use',
    'People work or pass near the path of the load, or plant runs below it',
    'يعمل أناس أو يمرون بجوار مسار الحمل، أو تعمل معدات تحته')
) change (permit_type, before, text_en, text_ar)
where organization_id is null and item.permit_type = change.permit_type and item.text_en = before;

insert into safety_permit_form_items (permit_type, section, text_en, text_ar) values
  ('EXCAVATION', 'PRECAUTION', 'Near sewers, landfill, fuel or engines the air is tested before anybody goes in',
    'قرب الصرف أو الردم القديم أو الوقود أو المحركات يُختبر الهواء قبل أن ينزل أحد'),
  ('ISOLATION', 'PRECAUTION', 'Energy that stays after switching off is let out or held first: capacitors, springs, pressure, weight',
    'الطاقة التي تبقى بعد الفصل تُفرَّغ أو تُثبَّت أولًا: المكثفات والزنبركات والضغط والأثقال'),
  ('ELECTRICAL', 'PRECAUTION', 'Energy that stays after switching off is let out or held first: capacitors, springs, pressure, weight',
    'الطاقة التي تبقى بعد الفصل تُفرَّغ أو تُثبَّت أولًا: المكثفات والزنبركات والضغط والأثقال');

insert into privacy_column_register (table_name, column_name, class, is_seeded) values ('safety_worker_credentials', 'counts_from', 'NONE', 'true');

insert into privacy_column_register (table_name, column_name, class, is_seeded) values ('safety_permit_gas_tests', 'recorded_at', 'NONE', 'true');

insert into privacy_column_register (table_name, column_name, class, is_seeded) values ('safety_permit_signoffs', 'content', 'PERSONAL', 'true');

update private.activity_words set words = 'demoli|asbestos|هدم|تكسير|ازاله مب|اسبست' where activity_key = 'DEMOLITION';

select private.add_hazards('HAND_POWER_TOOLS', $$[
  {
    "code": "TLS-02",
    "severity": 5,
    "title": "Kickback throws the tool at the user",
    "title_ar": "ارتداد العدة على مستخدمها",
    "description": "A pinched blade sends the saw or grinder into the thigh or the face before a finger leaves the switch.",
    "description_ar": "القرص المحشور يدفع المنشار أو الصاروخ إلى الفخذ أو الوجه قبل أن يرتفع الإصبع عن الزر.",
    "controls": [
      {
        "code": "TLS-02-1",
        "type": "ENGINEERING",
        "title": "Clamp the work so that the cut opens",
        "title_ar": "ثبت القطعة لينفتح القطع",
        "description": "Clamp it and let the end hang free. Never stand on it.",
        "description_ar": "ثبتها بالقمطة واترك طرفها حرًا، ولا تثبتها بقدمك أبدًا."
      },
      {
        "code": "TLS-02-2",
        "type": "ENGINEERING",
        "title": "Switch that stops the tool when released",
        "title_ar": "زر يوقف العدة عند تركه",
        "description": "Tools with a taped or locked switch go out of use.",
        "description_ar": "العدة التي زرها مربوط أو معلّق تخرج من الخدمة."
      },
      {
        "code": "TLS-02-3",
        "type": "ADMINISTRATIVE",
        "title": "Stand beside the line of the blade",
        "title_ar": "قف بجانب خط القرص",
        "description": "Both hands on the handles, never above the shoulder and never on a ladder.",
        "description_ar": "اليدان على المقبضين، وليس فوق مستوى الكتف ولا على سلم."
      }
    ]
  }
]$$);

select private.add_hazards('MANUAL_HANDLING', $$[
  {
    "code": "MAN-07",
    "severity": 5,
    "title": "Trolley or pallet truck runs away",
    "title_ar": "انفلات العربة أو عربة الطبالي",
    "description": "On a ramp a tonne of tiles presses whoever tries to hold it against the wall.",
    "description_ar": "على المنحدر يدفع طن من البلاط من يحاول إيقافه إلى الحائط.",
    "controls": [
      {
        "code": "MAN-07-1",
        "type": "ELIMINATION",
        "title": "No pallet trucks on slopes",
        "title_ar": "لا عربات طبالي على المنحدرات",
        "description": "Use a forklift or split the pallet.",
        "description_ar": "استعمل رافعة شوكية أو قسّم الطبلية."
      },
      {
        "code": "MAN-07-2",
        "type": "ENGINEERING",
        "title": "Trolley with a working brake, load strapped",
        "title_ar": "عربة بفرامل تعمل وحمل مربوط",
        "description": "Stacks stay below eye level and tied to the trolley.",
        "description_ar": "لا تتجاوز الرصة مستوى العين، وتُربط في العربة."
      },
      {
        "code": "MAN-07-3",
        "type": "ADMINISTRATIVE",
        "title": "Push trolleys, do not pull them",
        "title_ar": "ادفع العربة ولا تسحبها",
        "description": "On a ramp stay above it. If it goes, let go and shout.",
        "description_ar": "ابقَ على المنحدر أعلى منها. إن أفلتت فاتركها واصرخ."
      }
    ]
  }
]$$);

select private.add_hazards('NOISE', $$[
  {
    "code": "NOI-01",
    "severity": 4,
    "title": "Hearing lost to daily noise",
    "title_ar": "فقد السمع من ضوضاء كل يوم",
    "description": "It goes without pain and does not come back. No operation and no hearing aid restores it.",
    "description_ar": "يذهب السمع دون ألم ولا يعود، ولا تعيده عملية ولا سماعة طبية.",
    "controls": [
      {
        "code": "NOI-01-1",
        "type": "ELIMINATION",
        "title": "Do the loud part away from the site",
        "title_ar": "نفّذ الجزء الصاخب بعيدًا عن الموقع",
        "description": "Cut, punch and break in a yard, and bring finished pieces.",
        "description_ar": "القص والتخريم والتكسير في ورشة، ثم أحضر القطع جاهزة."
      },
      {
        "code": "NOI-01-2",
        "type": "SUBSTITUTION",
        "title": "Hire the quieter machine",
        "title_ar": "استأجر الآلة الأهدأ",
        "description": "Compare the dB on the plates: three less is half the sound energy.",
        "description_ar": "قارن لوحة الديسيبل، فثلاثة أقل تعني نصف طاقة الصوت."
      },
      {
        "code": "NOI-01-3",
        "type": "ENGINEERING",
        "title": "Engine panels shut, silencer on",
        "title_ar": "أغطية المحرك مغلقة وكاتم الصوت مركب",
        "description": "A missing exhaust on a compressor or generator is a defect like a missing brake.",
        "description_ar": "الشكمان الناقص في ضاغط أو مولد عيب مثل الفرامل الناقصة."
      },
      {
        "code": "NOI-01-4",
        "type": "ADMINISTRATIVE",
        "title": "Limit the hours by the sound level",
        "title_ar": "حدد الساعات حسب مستوى الصوت",
        "description": "One of these is a whole day's noise: 8 h at 90 dBA, or 2 h at 100 dBA, or 15 minutes at 115 dBA.",
        "description_ar": "واحد فقط من هذه هو ضوضاء اليوم كله: 8 ساعات عند 90 ديسيبل، أو ساعتان عند 100، أو 15 دقيقة عند 115."
      }
    ]
  }
]$$);

-- A hosted project's timer calls what it was given: it gets the present calls.
do $$
begin
  if exists (select from pg_available_extensions where name = 'pg_cron') then
    create extension if not exists pg_cron;
    create extension if not exists pg_net;
    -- Where a piece fails, the minute counts as failed, with the reason.
    perform cron.schedule('timed work', '* * * * *', $call$
      do $work$
      declare
        failures text[];
      begin
        call private.do_timed_work(failures);
        if failures <> '{}' then
          raise exception '%', array_to_string(failures, e'\n');
        end if;
      end
      $work$
    $call$);
    -- It notes each call of each minute: half a gigabyte in a year.
    perform cron.schedule('forget timed work', '30 1 * * *', $call$
      delete from cron.job_run_details
      where start_time < now() - case status when 'failed' then interval '40 days' else interval '1 day' end
    $call$);
  end if;
end
$$;

-- Owner and admins are reminded from now on of actions that are for nobody, and not of all that was overdue before.
insert into private.reminders (subject_id, notice, due)
select id, 'CORRECTIVE_ACTION_OVERDUE', due_date from safety_corrective_actions
where assigned_user_id is null and status in ('OPEN', 'IN_PROGRESS') and due_date < private.today(organization_id)
on conflict do nothing;

-- What was confirmed as "could have killed" counts among the high-potential incidents.
alter table safety_incidents disable trigger log_change;
update safety_incidents set is_hipo = true
where not is_hipo and id in (
  select source_id from safety_sif_classifications
  where source_type = 'INCIDENT' and status = 'CONFIRMED' and sif_potential and superseded_at is null
);
alter table safety_incidents enable trigger log_change;
-- What raised an action that was cancelled before is open again, too.
update safety_observations set
  corrective_action_id = null, status = case status when 'ACTION_RAISED' then 'OPEN' else status end
where corrective_action_id in (select id from safety_corrective_actions where status = 'CANCELLED');
update safety_worker_reports set
  corrective_action_id = null, outcome = nullif(outcome, 'CAPA'),
  status = case when outcome = 'CAPA' and stop_decision in ('SUSPEND', 'STOP') is not true then 'TRIAGED' else status end
where status = 'ACTION' and corrective_action_id in (select id from safety_corrective_actions where status = 'CANCELLED');

-- People and machines whose company was typed belong to the registered contractor of that name. Work that they were on stops for
-- a contractor who may not work, and its people are told why.
alter table safety_workers disable trigger log_change;
update safety_workers worker set contractor_id = contractor.id from contractors contractor
where contractor.organization_id = worker.organization_id and contractor_id is null and employer_type = 'CONTRACTOR'
  and private.words(contractor.name) = private.words(employer_name);
alter table safety_workers enable trigger log_change;
alter table safety_equipment disable trigger log_change;
update safety_equipment asset set contractor_id = contractor.id from contractors contractor
where contractor.organization_id = asset.organization_id and contractor_id is null
  and private.words(contractor.name) = private.words(owner_contractor);
alter table safety_equipment enable trigger log_change;
-- A site's control that ended with an open failure, or failed where somebody could have been killed and was not checked since,
-- stands in the way of the next work. Whoever answers for it hears why.
select private.notify_of_record(
  person, 'CRITICAL_CONTROL_FAILED', 'Critical control failed', 'CRITICAL_CONTROL', control.id,
  jsonb_build_object('subject', control.code || ' · ' || control.title_en, 'reason', failure.reason)
)
from safety_critical_controls control cross join lateral (
  select note as reason, verified_at as at from private.open_control_failures
  where control_id = control.id and permit_id is null and control.effective_to < private.today(control.organization_id)
  union all
  select coalesce(nullif(material_unwanted_event, ''), rationale), reviewed_at from safety_sif_classifications
  where critical_control_id = control.id and control_involvement = 'FAILED' and sif_potential and status = 'CONFIRMED'
    and superseded_at is null and private.control_state(control, null) = 'REQUIRES_REVALIDATION'
  order by at desc limit 1
) failure
cross join lateral (
  select distinct unnest(private.people_with_role(control.organization_id, '{owner, admin}') || control.owner_user_id)
) told (person)
where control.scope = 'SITE' and private.is_in_force(control) and person is not null;
-- A contractor whose safety officers were all revoked needs a new one. Whoever can give the step to somebody else hears of permits
-- that wait for one who may no longer sign.
select private.remind(
  private.people_with_role(organization_id, '{owner, admin}'), 'PERMIT_ACTION_REQUIRED', 'PERMIT', id, now(),
  '{"requiredAction": "CSO_REVIEW"}'
)
from safety_permits permit where current_stage = 'CSO_REVIEW' and not private.is_cso_of(current_assignee, permit);

-- Controls that a model had made up stood among the library's, which have an Arabic title.
update safety_risk_assessment_rows set control_suggestions = coalesce((
  select jsonb_agg(control order by place)
  from jsonb_array_elements(control_suggestions) with ordinality listed (control, place) where control ? 'titleAr'
), '[]')
where ai_suggested and jsonb_path_exists(control_suggestions, '$[*] ? (!exists (@.titleAr))');

-- Nobody knows any more when earlier gas tests were entered: they count as entered when they were made.
update safety_permit_gas_tests set recorded_at = tested_at;
