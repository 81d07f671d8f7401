-- What the register's figures, the dashboard and reminders say about all assets together.

create function private.dashboard_of_assets(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with state as materialized (
      select state.*, concat_ws(' · ', name, asset_code) as name, (select private.today(me.organization_id)) as today
      from private.asset_states(me.organization_id) state join safety_equipment using (id)
      where status <> 'RETIRED'
    ), attention as (
      select id, name, 'ASSET_' || status as kind, case status
        when 'CALIBRATION_EXPIRED' then next_calibration_at
        when 'CERTIFICATE_EXPIRED' then certificates_expired_on
        when 'INSPECTION_OVERDUE' then next_due_at
        when 'INSPECTION_DUE' then today
      end as due
      from state where status not in ('AVAILABLE', 'UNDER_MAINTENANCE', 'OUT_OF_SERVICE')
      union all
      select id, name, 'CERTIFICATE_EXPIRING', next_certificate_expiry from state where expiring_certificates > 0
    ), month as (
      select to_char(begins, 'YYYY-MM') as month, (
        select count(*) from safety_equipment_inspections
        where organization_id = me.organization_id
          and inspected_at >= begins at time zone time_zone
          and inspected_at < (begins + interval '1 month') at time zone time_zone
      ) as count
      from private.time_zone(me.organization_id) time_zone
      cross join generate_series(
        date_trunc('month', now() at time zone time_zone) - interval '5 months', now() at time zone time_zone, interval '1 month'
      ) begins
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object('assetsActive', count(*)),
      'assetKpis', jsonb_build_object(
        'totalActiveAssets', count(*),
        'inspectionsDue', count(*) filter (where status = 'INSPECTION_DUE'),
        'overdueInspections', count(*) filter (where status = 'INSPECTION_OVERDUE'),
        'failedAssets', count(*) filter (where status = 'FAILED'),
        'blockedAssets', count(*) filter (where status = 'BLOCKED'),
        'criticalFindings', coalesce(sum(critical_findings), 0),
        'certificatesExpiringWithin7Days', coalesce(sum(expiring_certificates), 0),
        'expiredCertificates', coalesce(sum(expired_certificates), 0),
        'calibrationsDueWithin30Days', count(*) filter (where calibration_status in ('DUE_SOON', 'DUE_TODAY')),
        'calibrationsExpired', count(*) filter (where calibration_status = 'EXPIRED'),
        'calibrationsFailed', count(*) filter (where calibration_status in ('FAILED', 'OUT_OF_TOLERANCE'))
      ),
      'assetsByStatus', (
        select coalesce(jsonb_object_agg(status, count), '{}')
        from (select status, count(*) from state group by status) counted
      ),
      'attention', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'kind', kind, 'id', id, 'title', name, 'due', due,
          'sev', case when kind in ('ASSET_BLOCKED', 'ASSET_FAILED', 'ASSET_CALIBRATION_FAILED') then 1 else 2 end
        )), '[]')
        from attention
      ),
      'inspections', (select coalesce(jsonb_object_agg(month, count), '{}') from month)
    )
    from state
  );
end
$$;

create function private.leading_indicators_of_assets(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return jsonb_build_object('indicators', jsonb_build_object(
    'inspectionsCompleted', (
      select count(*) from safety_equipment_inspections
      where organization_id = me.organization_id and inspected_at > now() - p_days * interval '1 day'
    ),
    'inspectionsOverdue', (
      select count(*) from private.asset_states(me.organization_id) where status = 'INSPECTION_OVERDUE'
    )
  ));
end
$$;

create function get_norva_site_safety_asset_kpis() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (private.dashboard_of_assets(me) -> 'assetKpis') || (private.dashboard_of_corrective_actions(me) -> 'assetKpis');
end
$$;
grant execute on function get_norva_site_safety_asset_kpis to authenticated;

-- Reminds whoever answers for an asset, or else those who run the organisation, of what is due on it. An inspection that
-- comes every week is not announced a month before.
create function private.daily_work_of_assets(p_organization uuid) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_days text[] := '{D30, D14, D7, D1, DUE_TODAY}';
  v_today date := private.today(p_organization);
  v_asset record;
begin
  for v_asset in
    select state.*, people.ids as responsible, calibrators.ids as calibrators
    from private.asset_states(p_organization) state
    join safety_equipment asset using (id)
    cross join lateral (select private.who_acts(p_organization, responsible_user_id) as ids) people
    cross join lateral (select case when private.can_act(calibration_responsible_user_id)
      then array[calibration_responsible_user_id] else people.ids end as ids) calibrators
    where state.status <> 'RETIRED' and (
      next_due_at <= v_today + 30 or next_calibration_at <= v_today + 30 or next_certificate_expiry <= v_today + 30
      or expired_certificates > 0
    )
    -- A minute does not remind of all: what nobody was reminded of comes first.
    order by exists (select from private.reminders where subject_id = state.id)
  loop
    perform private.remind_of_date(
      v_asset.responsible, 'ASSET_INSPECTION_DUE', 'ASSET_INSPECTION_OVERDUE', 'EQUIPMENT', v_asset.id,
      v_asset.next_due_at, case
        when v_asset.next_due_at - v_asset.last_inspected_at::date > 90 then '{D30, D14, D7, DUE_TOMORROW, DUE_TODAY}'
        when v_asset.next_due_at - v_asset.last_inspected_at::date > 21 then '{D7, DUE_TOMORROW, DUE_TODAY}'
        else '{DUE_TODAY}'
      end::text[]
    );
    perform private.remind_of_date(
      v_asset.calibrators, 'CALIBRATION_DUE', 'CALIBRATION_EXPIRED', 'EQUIPMENT', v_asset.id,
      v_asset.next_calibration_at, v_days, jsonb_build_object('assetStatus', v_asset.status)
    );
    perform private.remind_of_date(
      v_asset.responsible, 'CERTIFICATE_EXPIRING', 'CERTIFICATE_EXPIRED', 'EQUIPMENT', v_asset.id, expires_at, v_days,
      jsonb_build_object('assetStatus', v_asset.status, 'certificateType', certificate_type), certificate.id
    )
    from private.current_certificates certificate where equipment_id = v_asset.id and expires_at <= v_today + 30;
  end loop;

  -- Tomorrow the asset may not be used.
  perform private.remind(
    private.people_of_asset(equipment_id), 'DANGEROUS_DEFECT', 'EQUIPMENT', equipment_id, due_date, jsonb_build_object(
      'defects', jsonb_build_array(finding.description),
      'defectsAr', jsonb_build_array(coalesce(name_ar, finding.description)),
      'assetStatus', private.asset_status(equipment_id)
    ), finding.id
  )
  from safety_findings finding left join safety_inspection_template_items item on item.id = template_item_id
  where finding.organization_id = p_organization and status = 'OPEN' and defect_category = 'B' and due_date = v_today;
end
$$;
