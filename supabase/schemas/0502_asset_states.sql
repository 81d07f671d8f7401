-- Whether an asset may be used, and what is due. Lists, pages, labels, the dashboard and permits all ask here, because
-- the answer changes overnight and is therefore stored nowhere.

-- How long after an inspection the next one is due; null where no date follows from it, as before each use. Functions
-- without a search path of their own become part of the query that calls them for thousands of rows.
create function private.inspection_interval(p_frequency text, p_custom_days int) returns interval
language sql immutable as $$
  select case p_frequency
    when 'DAILY' then interval '1 day'
    when 'WEEKLY' then interval '1 week'
    when 'MONTHLY' then interval '1 month'
    when 'QUARTERLY' then interval '3 months'
    when 'ANNUAL' then interval '1 year'
    when 'CUSTOM' then p_custom_days * interval '1 day'
  end
$$;

-- How often an asset with this schedule of its own, or none, is inspected. One by occasion, as after a repair, comes on top of
-- its type's rhythm. What is inspected before each use is never late: nobody has to use it.
create function private.inspection_rhythm(p_schedule safety_inspection_schedules, p_of_type interval) returns interval
language sql immutable as $$
  select case when p_schedule.frequency is distinct from 'BEFORE_USE'
    then coalesce(private.inspection_interval(p_schedule.frequency, p_schedule.custom_interval_days), p_of_type) end
$$;

-- What the assets of each type need: the organisation's own rules, or the built-in ones.
create function private.asset_type_rules(p_organization uuid) returns table (
  asset_type_id uuid,
  inspection_required boolean,
  frequency text,
  custom_interval_days int,
  every interval,
  scheduled_at timestamptz,
  calibration_required boolean,
  calibration_interval_days int,
  calibration_blocks_use boolean
)
language plpgsql stable set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  select
    type.id, coalesce(settings.inspection_required, true), schedule.frequency, schedule.custom_interval_days,
    private.inspection_interval(schedule.frequency, schedule.custom_interval_days),
    -- The built-in schedule was there before any inspection.
    case when schedule.organization_id is not null then set_at end,
    coalesce(settings.calibration_required, false), settings.calibration_interval_days,
    coalesce(settings.calibration_blocks_use, false)
  from safety_asset_types type
  left join lateral (
    select * from safety_asset_type_settings
    where asset_type_id = type.id and (organization_id = p_organization or organization_id is null)
    order by organization_id limit 1
  ) settings on true
  left join lateral (
    select * from safety_inspection_schedules
    where asset_type_id = type.id and (organization_id = p_organization or organization_id is null)
    order by organization_id limit 1
  ) schedule on true
  where type.organization_id = p_organization or type.organization_id is null;
end
$$;

-- The certificates that count: of each kind the one that was issued last. An old paper without a date of issue, which
-- somebody files later, counts only where there is no other.
create view private.current_certificates with (security_invoker = true) as
  select distinct on (organization_id, equipment_id, private.words(certificate_type)) *
  from safety_equipment_certificates
  order by
    organization_id, equipment_id, private.words(certificate_type), (issued_at is null and expires_at < created_at::date) is true,
    coalesce(issued_at, created_at::date) desc, created_at desc;

-- Whether an open defect alone forbids the use of its asset. The inspector's judgement goes before the checklist's.
create function private.forbids_use(p_finding safety_findings, p_today date) returns boolean
language sql immutable as $$
  select case p_finding.defect_category
    when 'A' then true
    -- It was allowed until the day by which it had to be repaired.
    when 'B' then p_finding.due_date < p_today
    when 'C' then false
    else p_finding.impact = 'ASSET_USE_BLOCKING'
  end
$$;

-- The state of an organisation's assets, perhaps only of those among `p_ids`.
create function private.asset_states(p_organization uuid, p_ids uuid[] default null) returns table (
  id uuid,
  status text,
  inspection_required boolean,
  inspection_status text,
  last_inspection_id uuid,
  last_inspected_at timestamptz,
  last_result text,
  next_due_at date,
  calibration_required boolean,
  calibration_status text,
  -- Whether it may not be used for want of a valid calibration.
  needs_calibration_first boolean,
  calibration_interval_days int,
  last_calibrated_at date,
  last_calibration_result text,
  next_calibration_at date,
  open_findings int,
  critical_findings int,
  expired_certificates int,
  certificates_expired_on date,
  expiring_certificates int,
  next_certificate_expiry date
)
language plpgsql stable set search_path = public, pg_temp as $$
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
$$;

-- Whether work may go on with an asset of this status. One that is due for its inspection today may still be used.
create function private.may_be_used(p_status text) returns boolean
language sql immutable as $$ select p_status in ('AVAILABLE', 'INSPECTION_DUE') $$;

-- One asset's status, for what changes it and tells the result.
create function private.asset_status(p_asset uuid) returns text
language sql stable set search_path = public, pg_temp as $$
  select state.status from safety_equipment asset
  cross join lateral private.asset_states(organization_id, array[asset.id]) state
  where asset.id = p_asset
$$;

-- What has to be put right before a blocked asset may be used.
create function private.reasons_against_use(p_asset uuid) returns json
language sql stable set search_path = public, pg_temp as $$
  with asset as (
    select asset.*, private.today(organization_id) as today from safety_equipment asset where id = p_asset
  ), reason (kind, name, name_ar, date, notes) as (
    select 'FINDING', coalesce(item.name, finding.description), item.name_ar, finding.due_date, finding.notes
    from asset join safety_findings finding on equipment_id = asset.id
    left join safety_inspection_template_items item on item.id = template_item_id
    where finding.status = 'OPEN' and private.forbids_use(finding, today)
    union all
    select 'CERTIFICATE', certificate_type, null, expires_at, null
    from asset join private.current_certificates on equipment_id = asset.id
    where is_asset_use_blocking and expires_at < today
    union all
    select 'CONTRACTOR', contractor.name, null, null, null
    from asset join contractors contractor on contractor.id = contractor_id
    where contractor.status not in ('ACTIVE', 'RESTRICTED')
    union all
    select 'CALIBRATION', calibration_status, null, next_calibration_at, null
    from asset cross join lateral private.asset_states(organization_id, array[asset.id])
    where needs_calibration_first
    union all
    -- Why people took it out of service, and kept it there.
    select 'LIFECYCLE', event.note, null, null, null
    from asset join safety_record_events event on record_type = 'EQUIPMENT' and record_id = asset.id
    where lifecycle_status <> 'IN_SERVICE' and to_status <> 'IN_SERVICE' and event.note is not null and not exists (
      select from safety_record_events later
      where later.record_type = 'EQUIPMENT' and later.record_id = asset.id and later.id > event.id
        and later.to_status = 'IN_SERVICE'
    )
  )
  select coalesce(json_agg(json_build_object(
    'kind', kind, 'name', name, 'nameAr', name_ar, 'date', date, 'notes', notes
  )), '[]')
  from reason
$$;
