-- The credentials in force of those who work now, with how each stands today. Without a search path of its own it becomes
-- part of the query that asks: there are thousands.
create function private.credentials_in_force(p_organization uuid)
returns table (
  id uuid, worker_id uuid, full_name text, kind text, name text, expires_at date, state text, file_path text,
  recorded_by uuid
)
language sql stable as $$
  select
    credential.id, worker.id, full_name, kind, name, expires_at,
    private.validity('ACTIVE', expires_at, today), file_path,
    credential.created_by
  from private.today(p_organization) today
  cross join safety_worker_credentials credential join safety_workers worker on worker.id = worker_id
  where credential.organization_id = p_organization and credential.status = 'ACTIVE' and worker.status = 'ACTIVE'
    and deleted_at is null
$$;

-- Reminds whoever recorded a credential, and once it has ended those who lead, too. What ended more than a month ago, as in a
-- register that was just brought in, is in the figures.
create function private.daily_work_of_workers(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.remind_of_date(
    case when expires_at < today then leaders || recorded_by else private.who_acts(p_organization, recorded_by) end,
    'WORKER_CREDENTIAL_EXPIRING', 'WORKER_CREDENTIAL_EXPIRED', 'WORKER', worker_id, credential.expires_at,
    p_data => jsonb_build_object('credential', credential.name), p_part => credential.id
  )
  from private.today(p_organization) today
  cross join private.people_with_role(p_organization, '{owner, admin}') leaders
  cross join private.credentials_in_force(p_organization) credential
  where credential.expires_at between today - 30 and today + 30
  -- A minute does not remind of all: what nobody was reminded of comes first.
  order by exists (select from private.reminders where subject_id = credential.id)
$$;

create function private.dashboard_of_workers(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with credential as materialized (
      select worker_id, full_name, expires_at, state from private.credentials_in_force(me.organization_id)
    ), worker as (
      select id from safety_workers
      where organization_id = me.organization_id and status = 'ACTIVE' and deleted_at is null
    ), talk as (
      select id, to_char(conducted_at at time zone (select private.time_zone(me.organization_id)), 'YYYY-MM') as month
      from safety_toolbox_talks
      where organization_id = me.organization_id and deleted_at is null and conducted_at > now() - interval '7 months'
    )
    select jsonb_build_object(
      'kpis', jsonb_build_object(
        'workersActive', (select count(*) from worker),
        'workersFullyValid', (
          select count(*) from worker where id in (select worker_id from credential) and id not in (
            select worker_id from credential where state = 'EXPIRED'
            union all
            select worker_id from private.worker_requirement_gaps(me.organization_id) where effect = 'BLOCK'
          )
        ),
        'credentialsExpiring30', (select count(*) from credential where state = 'EXPIRING'),
        'credentialsExpired', (select count(*) from credential where state = 'EXPIRED'),
        'toolboxThisMonth', (
          select count(*) from talk where month = (select to_char(private.today(me.organization_id), 'YYYY-MM'))
        )
      ),
      'toolboxAttendees', coalesce((
        select jsonb_object_agg(month, attendees) from (
          select month, count(*) as attendees
          from talk join safety_toolbox_attendance on talk_id = talk.id group by month
        ) monthly
      ), '{}'),
      'attention', coalesce((
        select jsonb_agg(jsonb_build_object(
          'kind', 'CREDENTIAL_EXPIRED', 'id', worker_id, 'title', full_name, 'due', due, 'sev', 2
        ) order by due)
        from (
          select worker_id, full_name, min(expires_at) as due from credential
          where expires_at <= (select private.today(me.organization_id)) + 7 group by worker_id, full_name
        ) late
      ), '[]')
    )
  );
end
$$;

create function private.dashboard_sections_of_workers(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    with credential as materialized (
      select worker_id, full_name, kind, name, expires_at, state, file_path
      from private.credentials_in_force(me.organization_id)
    )
    select jsonb_build_object(
      'readiness', jsonb_build_object(
        'credentialsExpiring', (select count(*) from credential where state = 'EXPIRING'),
        'credentialsExpired', (select count(*) from credential where state = 'EXPIRED'),
        'credentialsSuspended', (
          select count(*) from safety_worker_credentials credential join safety_workers worker on worker.id = worker_id
          where worker.organization_id = me.organization_id and worker.status = 'ACTIVE' and deleted_at is null
            and credential.status in ('SUSPENDED', 'REVOKED')
        ),
        'workersWithGaps', (
          select count(distinct worker_id) from private.worker_requirement_gaps(me.organization_id) where effect = 'BLOCK'
        )
      ),
      'evidenceGaps', coalesce((
        select jsonb_agg(jsonb_build_object(
          'kind', 'CREDENTIAL_NO_FILE', 'id', worker_id, 'title', concat_ws(' · ', full_name, name)
        ))
        from (
          select * from credential
          where file_path is null and kind in ('LICENSE', 'CERTIFICATE', 'MEDICAL_FITNESS')
          order by expires_at limit 50
        ) missing
      ), '[]')
    )
  );
end
$$;

create function private.leading_indicators_of_workers(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object(
      'competencyExpiring30', count(*) filter (where state = 'EXPIRING'),
      'competencyExpired', count(*) filter (where state = 'EXPIRED')
    ))
    from private.credentials_in_force(me.organization_id)
  );
end
$$;

-- A change asks something new of whoever works where it happens.
create function private.impacts_of_workers(p_change uuid) returns setof private.impact
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select
    'WORKER_COMPETENCY', worker.id, null::uuid, worker.full_name, null::text, 'WORKS_ON',
    string_agg((changed.permit).permit_number, '، ' order by (changed.permit).permit_number)
  from private.permits_of_change(p_change) changed
  join private.permit_workers on permit_id = (changed.permit).id
  join safety_workers worker on worker.id = worker_id
  group by worker.id;
end
$$;

create function private.outcome_for_worker_competency(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select case
    when exists (select from safety_training_records where worker_id = p_id and created_at > p_since)
      or exists (select from safety_worker_credentials where worker_id = p_id and created_at > p_since) then 'TRAINED'
    when status <> 'ACTIVE' or deleted_at is not null then 'ENDED'
  end
  from safety_workers where id = p_id
$$;
