-- What the dashboard shows. Each area counts what is its own, in its own file: a function that is found by its name and
-- answers the fields that it can fill, named as the dashboard reads them.
--   private.dashboard_of_<area>(me private.member): kpis, assetKpis, attention, recentIncidents, the counts by class or
--     status, and, as counts by month ("2030-01"), incidents, nearMisses, capaOpened, capaClosed, inspections and
--     toolboxAttendees. Each item of `attention` has a `sev`: 1 for what cannot wait, 2 for the rest.
--   private.dashboard_sections_of_<area>(me private.member): controls, queue, evidenceGaps, logbook, readiness, activity
--     and ai
--   private.leading_indicators_of_<area>(me private.member, p_days int): indicators
-- Several areas may fill one field: lists are joined, and counts of the same name are added up.

-- Counts by a code, the largest first, as charts draw them.
create function private.largest_first(p_counts jsonb) returns json
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  return (select coalesce(json_object_agg(key, value order by value desc, key), '{}') from jsonb_each(p_counts));
end
$$;

-- The last six months, the current one included: more would not be readable on a phone.
create function private.by_month(p_organization uuid, p_all jsonb) returns json
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select json_agg(jsonb_build_object('month', month) || counts order by month)
    from (
      select to_char((select private.today(p_organization)) - ago * interval '1 month', 'YYYY-MM') as month
      from generate_series(0, 5) ago
    ) months
    cross join lateral (
      select jsonb_object_agg(name, coalesce(p_all -> name -> month, '0')) as counts
      from unnest('{incidents, nearMisses, capaOpened, capaClosed, inspections, toolboxAttendees}'::text[]) name
    ) counted
  );
end
$$;

-- The state of an organisation's safety work, as its member may know it.
create function get_norva_site_safety_dashboard() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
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
$$;

-- What stands below the figures: what waits to be done, what is missing, and what happened last.
create function get_norva_site_safety_dashboard_sections() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_all jsonb := private.ask_areas('dashboard_sections', me, '{
    "controls": {"active": 0, "permitsBlocked": 0, "siteStates": {}, "failing": []},
    "evidenceGaps": [], "activity": [], "ai": {"awaitingReview": 0, "latest": []},
    "readiness": {
      "credentialsExpiring": 0, "credentialsExpired": 0, "credentialsSuspended": 0, "workersWithGaps": 0,
      "contractorDocsExpiring": 0, "contractorsBlocked": []
    }
  }');
begin
  return json_build_object(
    'controls', v_all -> 'controls',
    'queue', (
      select json_object_agg(key, coalesce(v_all -> 'queue' -> key, '0') order by place)
      from unnest('{
        observationsOpen, capaOverdue, myActions, mocAwaiting, mocImpactsOpen, incidentsOpen, assuranceChecks,
        effectivenessPending, sifToReview, liftPlansToReview, riskAcceptances, workerReportsNew, documentChecks,
        dataSubjectRequests
      }'::text[]) with ordinality counter (key, place)
    ),
    'evidenceGaps', v_all -> 'evidenceGaps',
    'logbook', v_all -> 'logbook',
    'readiness', v_all -> 'readiness',
    'activity', (
      select coalesce(json_agg(entry), '[]') from (
        select entry from jsonb_array_elements(v_all -> 'activity') entry
        order by (entry ->> 'at')::timestamptz desc
        limit 20
      ) entries
    ),
    'ai', v_all -> 'ai'
  );
end
$$;

-- How well an organisation prevents what has not happened yet, over the last days.
create function get_norva_site_safety_leading_indicators(p_days int) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  if (p_days between 1 and 366) is not true then
    raise exception 'A VALID PERIOD IS REQUIRED';
  end if;
  return private.ask_areas('leading_indicators', me, '{
    "indicators": {
      "criticalControlVerificationRate": null, "criticalControlFailures": 0, "permitDeviations": 0,
      "contractorCompliance": null, "competencyExpiring30": 0, "competencyExpired": 0, "overdueMoc": 0, "overdueCapa": 0,
      "stopWorkEvents": 0, "nearMissReports": 0, "hazardReports": 0, "inspectionsCompleted": 0, "inspectionsOverdue": 0,
      "capaEffectivenessRate": null, "sifConfirmed": 0, "repeatHazards": []
    }
  }', p_days::text) -> 'indicators';
end
$$;

grant execute on function
  get_norva_site_safety_dashboard, get_norva_site_safety_dashboard_sections, get_norva_site_safety_leading_indicators
to authenticated;
