-- Injuries against hours worked: the rates that a company is judged by, its monthly report and its half-yearly statistics.

create function private.check_period(p_from date, p_to date) returns void
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  if (p_from <= p_to and p_from >= '1900-01-01' and p_to < '2200-01-01') is not true then
    raise exception 'A VALID PERIOD IS REQUIRED';
  end if;
end
$$;

-- Cases for so many hours; none without hours.
create function private.frequency(p_cases bigint, p_hours numeric, p_per int) returns numeric
language sql immutable as $$ select p_cases * p_per::numeric / nullif(p_hours, 0) $$;

-- Whether somebody still had to do it at that moment.
create function private.was_open(p_action safety_corrective_actions, p_at timestamptz) returns boolean
language sql immutable as $$
  select p_action.created_at < p_at and (p_action.status in ('OPEN', 'IN_PROGRESS') or p_action.completed_at >= p_at)
$$;

-- What counts for no project, because it names none.
create function private.without_project(p_organization uuid, p_from date, p_to date) returns json
language sql stable set search_path = public, pg_temp as $$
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
$$;

-- The indicators of a period, of one project or of all. The last lost-time injury may lie before it: it is looked for up
-- to a day of its own.
create function private.hse_figures(
  p_organization uuid, p_project uuid, p_from date, p_to date, p_until date, p_monthly json default null
) returns json
language sql stable set search_path = public, pg_temp as $$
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
$$;

-- The same by month, of the last three years of a longer period.
create function private.hse_figures_by_month(p_organization uuid, p_project uuid, p_from date, p_to date) returns json
language sql stable set search_path = public, pg_temp as $$
  with period as (
    select greatest(p_from, (date_trunc('month', p_to::timestamp) - interval '35 months')::date) as begins
  ), worked as (
    select month, sum(hours) as hours
    from period cross join private.hours_worked(p_organization, p_project, begins, p_to)
    where status = 'ACCEPTED' group by month
  ), incident as (
    select date_trunc('month', occurred_on::timestamp)::date as month,
      count(*) filter (where private.is_lost_time(classification)) as lti,
      count(*) filter (where private.is_recordable(classification)) as recordables,
      count(*) filter (where classification = 'NEAR_MISS') as near_misses
    from period join safety_incidents on occurred_on between begins and p_to
    where organization_id = p_organization and (p_project is null or project_id = p_project)
    group by 1
  )
  select json_agg(json_build_object(
    'month', to_char(month, 'YYYY-MM'), 'hours', coalesce(hours, 0), 'lti', coalesce(lti, 0),
    'recordables', coalesce(recordables, 0), 'nearMisses', coalesce(near_misses, 0),
    'ltifr', private.frequency(coalesce(lti, 0), hours, 1000000),
    'trir', private.frequency(coalesce(recordables, 0), hours, 200000)
  ) order by month)
  from period
  cross join lateral (
    select month::date from generate_series(date_trunc('month', begins::timestamp), p_to::timestamp, interval '1 month') month
  ) months
  left join worked using (month)
  left join incident using (month)
$$;

create function get_norva_site_safety_hse_kpis(p_project_id uuid, p_from date, p_to date) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  perform private.check_period(p_from, p_to);
  perform private.check_place(me, p_project => p_project_id);
  return private.hse_figures(
    me.organization_id, p_project_id, p_from, p_to, private.today(me.organization_id),
    private.hse_figures_by_month(me.organization_id, p_project_id, p_from, p_to)
  );
end
$$;

-- What was found and put right in a period, what was still to be done at its end, and how the assets stand now.
create function private.checks_made(p_organization uuid, p_project uuid, p_from date, p_to date) returns jsonb
language sql stable set search_path = public, pg_temp as $$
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
$$;

create function get_norva_site_safety_monthly_report(p_month date, p_project_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_from date := date_trunc('month', p_month::timestamp);
  v_to date := v_from + interval '1 month' - interval '1 day';
  v_until date := least(v_to, private.today(me.organization_id));
  v_checks jsonb;
begin
  perform private.check_period(v_from, v_to);
  perform private.check_place(me, p_project => p_project_id);
  v_checks := private.checks_made(me.organization_id, p_project_id, v_from, v_to);
  return json_build_object(
    'month', to_char(v_from, 'YYYY-MM'),
    'organizationName', (select name from organizations where id = me.organization_id),
    'projectName', (select name from safety_projects where id = p_project_id),
    'kpis', private.hse_figures(me.organization_id, p_project_id, v_from, v_to, v_until),
    'ytd', private.hse_figures(
      me.organization_id, p_project_id, date_trunc('year', v_from::timestamp)::date, v_to, v_until
    ),
    'manHoursByWorkforce', (
      select coalesce(json_agg(json_build_object(
        'workforce', workforce, 'contractor', worked.contractor_name, 'hours', worked.hours, 'headcount', most.headcount
      ) order by workforce desc, worked.hours desc), '[]')
      from (
        select workforce, contractor_name, sum(hours) as hours
        from private.hours_worked(me.organization_id, p_project_id, v_from, v_to)
        where status = 'ACCEPTED' group by 1, 2
      ) worked
      left join private.most_at_work(me.organization_id, p_project_id, v_from, v_to) most using (workforce)
      where most.contractor_name is not distinct from worked.contractor_name
    ),
    'incidents', (
      select coalesce(json_agg(json_build_object(
        'occurredAt', occurred_at, 'classification', classification, 'isHipo', is_hipo, 'isSerious', is_serious,
        'description', description, 'status', status, 'rootCause', nullif(root_cause, '')
      ) order by occurred_at), '[]')
      from safety_incidents incident
      left join safety_incident_investigations on incident_id = incident.id
      where incident.organization_id = me.organization_id and (p_project_id is null or project_id = p_project_id)
        and occurred_on between v_from and v_to
    ),
    'inspections', v_checks -> 'inspections',
    'findings', v_checks -> 'findings',
    'correctiveActions', v_checks -> 'correctiveActions',
    'assets', v_checks -> 'assets'
  );
end
$$;

-- What an employer reports to the authority twice a year, as far as it is known here.
create function get_norva_site_safety_art260_pack(p_year int, p_half int) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_from date;
  v_to date;
begin
  if (p_half in (1, 2)) is not true then
    raise exception 'THE HALF MUST BE 1 OR 2';
  elsif (p_year between 1900 and 2199) is not true then
    raise exception 'A VALID PERIOD IS REQUIRED';
  end if;
  v_from := make_date(p_year, p_half * 6 - 5, 1);
  v_to := v_from + interval '6 months' - interval '1 day';
  return (
    with incident as materialized (
      select safety_incidents.*, injured_persons,
        classification in ('FATALITY', 'LOST_TIME', 'RESTRICTED_WORK', 'MEDICAL_TREATMENT', 'FIRST_AID') as is_injury
      from safety_incidents left join safety_incident_injuries on incident_id = id
      where safety_incidents.organization_id = me.organization_id and occurred_on between v_from and v_to
    )
    select json_build_object(
      'year', p_year, 'half', p_half, 'from', v_from, 'to', v_to, 'dueBy', v_to + 15,
      'organizationName', (select name from organizations where id = me.organization_id),
      'manHours', (
        select coalesce(sum(hours), 0) from private.hours_worked(me.organization_id, null, v_from, v_to)
        where status = 'ACCEPTED'
      ),
      'maxDailyHeadcount', (
        select headcount from private.most_at_work(me.organization_id, null, v_from, v_to) where workforce is null
      ),
      -- An injury has hurt somebody, even if nobody entered whom.
      'injuredPersons', coalesce(sum(greatest(jsonb_array_length(injured_persons), 1)) filter (where is_injury), 0),
      'lostDays', coalesce(sum(lost_days), 0),
      'injuries', (
        select coalesce(json_object_agg(classification, count order by count desc, classification), '{}')
        from (select classification, count(*) from incident where is_injury group by 1) class
      ),
      'seriousAccidents', coalesce(json_agg(json_build_object(
        'occurredAt', occurred_at, 'classification', classification, 'description', description,
        'authorityNotifiedAt', authority_notified_at, 'authorityReference', authority_reference,
        'notifiedWithin24h', coalesce(authority_notified_at <= occurred_at + interval '24 hours', false)
      ) order by occurred_at) filter (where is_serious and classification <> 'OCCUPATIONAL_ILLNESS'), '[]'),
      'occupationalIllness', coalesce(json_agg(json_build_object(
        'occurredAt', occurred_at, 'description', description, 'authorityNotifiedAt', authority_notified_at
      ) order by occurred_at) filter (where classification = 'OCCUPATIONAL_ILLNESS'), '[]')
    )
    from incident
  );
end
$$;

grant execute on function
  get_norva_site_safety_hse_kpis, get_norva_site_safety_monthly_report, get_norva_site_safety_art260_pack
to authenticated;
