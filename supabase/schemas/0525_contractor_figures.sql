-- A contractor's record with the organisation, of what each area knows. An area joins with a function of its own, such as
-- `private.contractor_record_of_permits(p_contractor uuid)`: it answers the fields of the profile that are its own. Of
-- `bySite` it gives a project's id with its own count: {"projectId": "…", "permits": 3}.

create function private.contractor_record_of_workforce(p_contractor uuid) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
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
$$;

create function private.contractor_record_of_assets(p_contractor uuid) returns jsonb
language sql stable set search_path = public, pg_temp as $$
  with asset as (
    select id, organization_id from safety_equipment
    where contractor_id = p_contractor and lifecycle_status <> 'RETIRED'
  ), finding as (
    select severity from safety_findings where status = 'OPEN' and equipment_id in (select id from asset)
  )
  select jsonb_build_object('equipment', jsonb_build_object(
    'total', (select count(*) from asset),
    'notAvailable', (
      select count(*) from private.asset_states(
        (select organization_id from contractors where id = p_contractor), array(select id from asset)
      )
      where status <> 'AVAILABLE'
    ),
    'openFindings', (select count(*) from finding),
    'openHighFindings', (select count(*) from finding where severity in ('HIGH', 'CRITICAL'))
  ))
$$;

-- Whoever is registered after their people and machines gets those for which somebody had typed that name.
create function private.know_contractor() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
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
$$;
create trigger know_contractor after insert on contractors
for each row execute function private.know_contractor();

-- Decides nothing by itself: it tells those who do.
create function get_norva_site_safety_contractor_profile(p_contractor_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_all jsonb[] := '{}';
  v_record jsonb;
  v_area regproc;
begin
  perform private.check_contractor(me, p_contractor_id);
  for v_area in select private.areas_that('contractor_record') loop
    execute format('select %s($1)', v_area) into v_record using p_contractor_id;
    v_all := v_all || v_record;
  end loop;
  v_record := private.add_up('{
    "permits": {"total": 0, "last12Months": 0, "active": 0, "suspensions": 0, "gasTestFailures": 0, "cancelled": 0},
    "incidents": {
      "total": 0, "last12Months": 0, "nearMisses": 0, "highPotential": 0, "lostDays": 0, "open": 0, "byClassification": {}
    },
    "observations": {
      "total": 0, "open": 0, "stopWork": 0, "highOrCritical": 0, "goodPractice": 0, "repeatCategories": []
    },
    "correctiveActions": {"total": 0, "open": 0, "overdue": 0, "completedOnTime": 0, "completed": 0},
    "workers": {"total": 0, "withExpiredCredentials": 0, "medicallyUnfit": 0, "medicalOverdue": 0},
    "equipment": {"total": 0, "notAvailable": 0, "openFindings": 0, "openHighFindings": 0},
    "bySite": []
  }'::jsonb || v_all);
  return v_record || jsonb_build_object(
    'generatedAt', now(),
    'bySite', (
      select coalesce(jsonb_agg(place order by place -> 'permits' desc, place ->> 'projectName'), '[]')
      from (
        select jsonb_build_object(
          'projectId', project.id, 'projectName', project.name, 'permits', coalesce(sum((part ->> 'permits')::int), 0),
          'incidents', coalesce(sum((part ->> 'incidents')::int), 0),
          'observations', coalesce(sum((part ->> 'observations')::int), 0)
        ) as place
        from jsonb_array_elements(v_record -> 'bySite') part
        join safety_projects project on project.id = (part ->> 'projectId')::uuid
        group by project.id
      ) places
    ),
    'eligibilityIssues', (
      select coalesce(jsonb_agg(jsonb_build_object('code', code, 'name', name, 'status', status, 'kind', kind)), '[]')
      from private.contractor_issues(me.organization_id) where contractor_id = p_contractor_id
    ),
    'prequalification', (
      select jsonb_build_object('status', status, 'score', score, 'maxScore', max_score, 'validUntil', valid_until)
      from safety_prequalifications where contractor_id = p_contractor_id order by created_at desc limit 1
    ),
    'documents', (
      select coalesce(jsonb_agg(jsonb_build_object('kind', kind, 'state', state, 'expiresAt', expires_at) order by kind), '[]')
      from private.contractor_documents_in_force(me.organization_id) where contractor_id = p_contractor_id
    )
  );
end
$$;
grant execute on function get_norva_site_safety_contractor_profile to authenticated;

-- Reminds whoever recorded a paper or a prequalification, and once it has ended those who lead, too. Whoever no longer works
-- here is not reminded of.
create function private.daily_work_of_contractors(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.remind_of_date(
    case when expires_at < today then leaders || document.created_by
      else private.who_acts(p_organization, document.created_by) end,
    'CONTRACTOR_DOCUMENT_EXPIRING', 'CONTRACTOR_DOCUMENT_EXPIRED', 'CONTRACTOR', contractor.id, expires_at,
    p_data => jsonb_build_object('credential', document.name), p_part => document.id
  )
  from private.today(p_organization) today
  cross join private.people_with_role(p_organization, '{owner, admin}') leaders
  cross join (
    select id, contractor_id, name, expires_at, created_by from private.contractor_documents_in_force(p_organization)
    union all
    (
      select distinct on (contractor_id) id, contractor_id, 'PREQUALIFICATION', valid_until, created_by
      from safety_prequalifications where organization_id = p_organization and decided_at is not null
      order by contractor_id, decided_at desc
    )
  ) document
  join contractors contractor on contractor.id = contractor_id
  where contractor.status in ('ACTIVE', 'RESTRICTED', 'SUSPENDED') and expires_at between today - 30 and today + 30
$$;

-- The papers of contractors who work here, or may again.
create function private.papers_that_count(p_organization uuid)
returns table (contractor_id uuid, contractor text, name text, expires_at date, state text, file_path text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  select contractor.id, contractor.name, document.name, expires_at, state, file_path
  from private.contractor_documents_in_force(p_organization) document
  join contractors contractor on contractor.id = contractor_id and contractor.status in ('ACTIVE', 'RESTRICTED');
end
$$;

create function private.dashboard_of_contractors(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'kpis', jsonb_build_object('contractorDocsExpired', count(*) filter (where state = 'EXPIRED')),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'CONTRACTOR_DOC', 'id', contractor_id, 'title', concat_ws(' · ', contractor, name), 'due', expires_at, 'sev', 2
      ) order by expires_at) filter (where expires_at <= (select private.today(me.organization_id)) + 7), '[]')
    )
    from private.papers_that_count(me.organization_id)
  );
end
$$;

create function private.dashboard_sections_of_contractors(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'readiness', jsonb_build_object(
        'contractorDocsExpiring', count(*) filter (where state = 'EXPIRING'),
        'contractorsBlocked', (
          select coalesce(jsonb_agg(blocked order by name), '[]') from (
            select contractor_id as id, name, jsonb_agg(jsonb_build_object('code', code)) as issues
            from private.contractor_issues(me.organization_id)
            where status not in ('INACTIVE', 'EXCLUDED') group by contractor_id, name
          ) blocked
        )
      ),
      'evidenceGaps', coalesce((
        select jsonb_agg(jsonb_build_object('kind', 'CONTRACTOR_DOC_NO_FILE', 'id', contractor_id, 'title', title) order by title)
        from (
          select contractor_id, concat_ws(' · ', contractor, string_agg(name, '، ' order by name)) as title
          from private.papers_that_count(me.organization_id) where file_path is null
          group by contractor_id, contractor
        ) missing
      ), '[]')
    )
    from private.papers_that_count(me.organization_id)
  );
end
$$;

-- Of those who are to work here, how many may.
create function private.leading_indicators_of_contractors(me private.member, p_days int) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('indicators', jsonb_build_object('contractorCompliance', round(
      100.0 * count(*) filter (where id not in (select contractor_id from private.contractor_issues(me.organization_id)))
      / nullif(count(*), 0)
    )))
    from contractors where organization_id = me.organization_id and status not in ('INACTIVE', 'EXCLUDED')
  );
end
$$;

create function private.impacts_of_contractors(p_change uuid) returns setof private.impact
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select
    'CONTRACTOR', contractor.id, null::uuid, contractor.name, null::text, 'WORKS_ON',
    string_agg((changed.permit).permit_number, '، ' order by (changed.permit).permit_number)
  from private.permits_of_change(p_change) changed
  join contractors contractor on contractor.id = (changed.permit).contractor_id
  group by contractor.id;
end
$$;

create function private.outcome_for_contractor(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select 'ELIGIBLE' from contractors
  where id = p_id and id not in (select contractor_id from private.contractor_issues(organization_id))
$$;
