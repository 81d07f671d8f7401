-- What an organisation's own documents ask for beyond the law. A rule is proposed by one person and approved by another,
-- and counts only while its document is approved.

-- The limits that organisations may tighten, each as its law or standard has it. The application's catalogue says the
-- same, with names and units.
create table private.governed_parameters (
  key text primary key,
  activity_key text not null,
  lower_is_stricter boolean not null,
  baseline numeric not null,
  baseline_source text not null
);
alter table private.governed_parameters enable row level security;
insert into private.governed_parameters (key, activity_key, lower_is_stricter, baseline, baseline_source) values
  ('fallProtectionTriggerM', 'WORKING_AT_HEIGHT', true, 1.8288, '29 CFR 1926.501(b)(1) - 6 ft (1.8 m)'),
  ('maxFreeFallM', 'WORKING_AT_HEIGHT', true, 1.8288, '29 CFR 1926.502(d) - free fall 6 ft'),
  ('maxDecelerationDistanceM', 'WORKING_AT_HEIGHT', true, 1.0668, '29 CFR 1926.502(d) - deceleration distance 3.5 ft'),
  ('scaffoldFallProtectionTriggerM', 'SCAFFOLDING', true, 3.048, '29 CFR 1926.451(g)(1) - 10 ft'),
  ('steelFallProtectionTriggerM', 'STEEL_ERECTION', true, 4.572, '29 CFR 1926.760 - 15 ft'),
  ('protectiveSystemDepthM', 'EXCAVATION', true, 1.5, '29 CFR 1926.652(a)(1) - 5 ft (1.5 m)'),
  ('egressDepthTriggerM', 'EXCAVATION', true, 1.22, '29 CFR 1926.651(c)(2) - 4 ft'),
  ('egressMaxTravelM', 'EXCAVATION', true, 7.62, '29 CFR 1926.651(c)(2) - 25 ft'),
  ('spoilSetbackMinM', 'EXCAVATION', false, 0.61, '29 CFR 1926.651(j)(2) - 2 ft'),
  ('ladderLandingExtensionM', 'LADDERS_STAIRWAYS', false, 0.9144, '29 CFR 1926.1053(b)(1) - 3 ft'),
  ('hotWorkClearanceRadiusM', 'HOT_WORK', false, 10.668, '29 CFR 1910.252(a) and NFPA 51B - 35 ft'),
  ('fireWatchAfterWorkMinutes', 'HOT_WORK', false, 60, 'NFPA 51B 5.6.1.1 - 60 min (stricter than the 30 min in 29 CFR 1910.252(a))'),
  ('oxygenMinPercent', 'CONFINED_SPACES', false, 19.5, '29 CFR 1926.1202 (hazardous atmosphere) - 19.5 %'),
  ('oxygenMaxPercent', 'CONFINED_SPACES', true, 23.5, '29 CFR 1926.1202 (hazardous atmosphere) - 23.5 %'),
  ('flammableLflTriggerPercent', 'CONFINED_SPACES', true, 10, '29 CFR 1926.1202 (hazardous atmosphere) - 10 % of LFL'),
  ('gasOxyFuelSeparationM', 'GAS_CYLINDERS', false, 6.096, '29 CFR 1926.350(a)(10) - 20 ft'),
  ('flammableIgnitionClearanceM', 'FLAMMABLE_LIQUIDS', false, 15.24, '29 CFR 1926.152(f)(3) - 50 ft'),
  ('minSlingAngleDeg', 'LIFTING', false, 30, 'ASME B30.9-2021 - below 30 degrees from horizontal requires engineering approval'),
  ('chuteDropTriggerM', 'DEMOLITION', true, 6.096, '29 CFR 1926.252(a) - 20 ft'),
  ('powerLinePlanningTriggerM', 'POWER_LINES_UTILITIES', false, 6.096, '29 CFR 1926.1408(a)(2) - 20 ft'),
  ('silicaActionLevelUgM3', 'SILICA_DUST', true, 25, '29 CFR 1926.1153(b) - 25 µg/m³'),
  ('silicaPelUgM3', 'SILICA_DUST', true, 50, '29 CFR 1926.1153(d)(1) - 50 µg/m³');

create table safety_policy_rules (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  reference_id uuid not null references safety_requirements,
  -- A value for one parameter, or a requirement in words for one activity.
  kind text not null check (kind in ('LIMIT', 'CLAUSE')),
  parameter_key text references private.governed_parameters,
  value numeric check (value >= 0 and value < 'Infinity'),
  activity_key text,
  requirement_text text,
  clause_ref text,
  quote text,
  origin text not null check (origin in ('RULE_FINDER', 'MANUAL')),
  -- Where the rule counts; everywhere without either.
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  status text not null default 'UNDER_REVIEW' check (
    status in ('UNDER_REVIEW', 'APPROVED_ACTIVE', 'REJECTED', 'RETIRED')
  ),
  proposed_by uuid not null references users,
  decided_by uuid references users,
  decided_at timestamptz,
  decision_note text,
  retired_by uuid references users,
  retired_at timestamptz,
  retirement_reason text,
  created_at timestamptz not null default now(),
  check (decided_by <> proposed_by),
  check (
    case kind
      when 'LIMIT' then parameter_key is not null and value is not null
      else activity_key is not null and requirement_text is not null
    end
  )
);
create index on safety_policy_rules (organization_id, created_at, id);
create index on safety_policy_rules (reference_id);
create index on safety_policy_rules (parameter_key);
create index on safety_policy_rules (project_id);
create index on safety_policy_rules (site_id);
create index on safety_policy_rules (proposed_by);
create index on safety_policy_rules (decided_by);
create index on safety_policy_rules (retired_by);
alter table safety_policy_rules enable row level security;

-- What each rule was and became, whoever changed it.
create table safety_policy_rule_audit_log (
  id bigint generated always as identity primary key,
  organization_id uuid not null references organizations,
  rule_id uuid not null references safety_policy_rules,
  actor_user_id uuid references users,
  before_state jsonb,
  after_state jsonb not null,
  created_at timestamptz not null default now()
);
create index on safety_policy_rule_audit_log (organization_id);
create index on safety_policy_rule_audit_log (rule_id, id);
create index on safety_policy_rule_audit_log (actor_user_id);
alter table safety_policy_rule_audit_log enable row level security;

create function private.audit_policy_rule() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  insert into safety_policy_rule_audit_log (organization_id, rule_id, actor_user_id, before_state, after_state)
  values (
    new.organization_id, new.id, (select id from private.find_member()),
    jsonb_strip_nulls(to_jsonb(old)), jsonb_strip_nulls(to_jsonb(new))
  );
  return new;
end
$$;
create trigger audit after insert or update on safety_policy_rules
  for each row execute function private.audit_policy_rule();

-- The limit that governs work on a project and a site: the law's, or that of the strictest approved rule which counts
-- there. `(private.limit_in_force(…)).value`; its source is the law's, or the document's name and clause.
create function private.limit_in_force(
  p_organization uuid,
  p_key text,
  p_project uuid default null,
  p_site uuid default null,
  out value numeric,
  out source text,
  out rule_id uuid
)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_law private.governed_parameters;
begin
  select * into v_law from private.governed_parameters where key = p_key;
  if not found then
    raise exception 'UNKNOWN GOVERNED PARAMETER';
  end if;
  select rule.value, concat_ws(' - ', title, clause_ref), rule.id into value, source, rule_id
  from safety_policy_rules rule join safety_requirements document on document.id = reference_id
  where rule.organization_id = p_organization and parameter_key = p_key
    and rule.status = 'APPROVED_ACTIVE' and document.status = 'APPROVED_ACTIVE'
    and (project_id is null or project_id = p_project) and (site_id is null or site_id = p_site)
    and case when v_law.lower_is_stricter then rule.value < v_law.baseline else rule.value > v_law.baseline end
  order by case when v_law.lower_is_stricter then rule.value else - rule.value end, rule.created_at, rule.id
  limit 1;
  if not found then
    value := v_law.baseline;
    source := v_law.baseline_source;
  end if;
end
$$;

-- The rules of one document or of all, the oldest first: of two that set the same value, the earlier one governs.
create function list_norva_site_safety_policy_rules(p_reference_id uuid, p_applied_only boolean) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  -- The forms of permits are judged by the limits that apply.
  me private.member := case when p_applied_only then private.any_member() else private.member() end;
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', rule.id,
      'kind', kind,
      'parameterKey', parameter_key,
      'value', value,
      'status', rule.status,
      'referenceId', reference_id,
      'referenceTitle', title,
      'referenceType', reference_type,
      'referenceStatus', document.status,
      'clauseRef', clause_ref,
      'quote', quote,
      'requirementText', requirement_text,
      'activityKey', rule.activity_key,
      'projectId', project_id,
      'siteId', site_id,
      'proposedBy', proposed_by,
      'proposedByName', proposer.name,
      'decidedByName', decider.name,
      'decisionNote', decision_note
    ) order by rule.created_at, rule.id), '[]')
    from safety_policy_rules rule
    join safety_requirements document on document.id = reference_id
    join private.people proposer on proposer.id = proposed_by
    left join private.people decider on decider.id = decided_by
    where rule.organization_id = me.organization_id
      and (p_reference_id is null or reference_id = p_reference_id)
      and (p_applied_only is not true or rule.status = 'APPROVED_ACTIVE' and document.status = 'APPROVED_ACTIVE')
      and (me.role <> 'work_supervisor' or kind = 'LIMIT')
  );
end
$$;

-- Refuses references that are not the organisation's own, that no rule can come from, or that count no more.
create function private.check_policy_document(me private.member, p_reference_id uuid) returns void
language plpgsql set search_path = public, pg_temp as $$
declare
  v_document safety_requirements;
begin
  -- Its next edition takes the rules along that are there by then.
  select * into v_document from safety_requirements
  where id = p_reference_id and coalesce(organization_id, me.organization_id) = me.organization_id for share;
  if v_document.id is null then
    raise exception 'POLICY DOCUMENT NOT FOUND IN THIS ORGANIZATION';
  elsif v_document.reference_type not in (
    'COMPANY_POLICY', 'COMPANY_PROCEDURE', 'CLIENT_REQUIREMENT', 'PROJECT_REQUIREMENT'
  ) then
    raise exception 'RULES CAN ONLY COME FROM A COMPANY, CLIENT OR PROJECT DOCUMENT';
  elsif v_document.status not in ('DRAFT', 'UNDER_REVIEW', 'APPROVED_ACTIVE') then
    raise exception 'THIS DOCUMENT NO LONGER COUNTS: TAKE THE RULE FROM THE ONE THAT DOES';
  end if;
end
$$;

-- Refuses what is neither a value for a known limit nor a requirement in words for a known activity.
create function private.check_policy_rule(
  p_kind text, p_parameter_key text, p_value numeric, p_activity_key text, p_requirement_text text
) returns void
language plpgsql stable set search_path = public, pg_temp as $$
begin
  if p_kind = 'LIMIT' then
    if not exists (select from private.governed_parameters where key = p_parameter_key) then
      raise exception 'UNKNOWN GOVERNED PARAMETER';
    elsif p_value is null or p_value < 0 or p_value >= 'Infinity' then
      raise exception 'A LIMIT NEEDS A VALUE OF ZERO OR MORE';
    end if;
  elsif p_kind = 'CLAUSE' then
    if not exists (select from safety_activities where activity_key = p_activity_key) then
      raise exception 'UNKNOWN ACTIVITY';
    elsif private.typed(p_requirement_text) is null then
      raise exception 'A CLAUSE NEEDS ITS REQUIREMENT TEXT';
    end if;
  else
    raise exception 'KIND MUST BE LIMIT OR CLAUSE';
  end if;
end
$$;

-- Puts a document's rule before somebody else for approval. The quote stays as sent: it tells which sentence is done.
create function propose_norva_site_safety_policy_rule(
  p_reference_id uuid,
  p_kind text,
  p_parameter_key text,
  p_value numeric,
  p_activity_key text,
  p_clause_ref text,
  p_quote text,
  p_requirement_text text,
  p_origin text,
  p_project_id uuid,
  p_site_id uuid,
  p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_id uuid := private.sent_before('safety_policy_rules', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'ruleId', v_id);
  end if;
  perform private.check_policy_document(me, p_reference_id);
  perform private.check_policy_rule(p_kind, p_parameter_key, p_value, p_activity_key, p_requirement_text);
  perform private.check_place(me, p_project => p_project_id, p_site => p_site_id);
  insert into safety_policy_rules (
    organization_id, reference_id, kind, parameter_key, value, activity_key, clause_ref, quote, requirement_text, origin,
    project_id, site_id, proposed_by
  ) values (
    me.organization_id, p_reference_id, p_kind, p_parameter_key, p_value, p_activity_key, private.typed(p_clause_ref),
    p_quote, p_requirement_text, p_origin, p_project_id, p_site_id, me.id
  ) returning id into v_id;
  perform private.remember_sent('safety_policy_rules', p_capture_id, v_id);
  return json_build_object('success', true, 'ruleId', v_id);
end
$$;

-- Who proposed a rule of the caller's organisation; refuses any other.
create function private.rule_proposer(me private.member, p_rule_id uuid) returns uuid
language plpgsql stable set search_path = public, pg_temp as $$
declare
  v_proposer uuid := (
    select proposed_by from safety_policy_rules where id = p_rule_id and organization_id = me.organization_id
  );
begin
  if v_proposer is null then
    raise exception 'POLICY RULE NOT FOUND IN THIS ORGANIZATION';
  end if;
  return v_proposer;
end
$$;

-- Refuses a rule by which fresh air, with its 20.9 % of oxygen, would not pass. The law's own limits are 19.5 % and 23.5 %. A
-- rule for one project or site is met there by those for everywhere.
create function private.check_air(p_rule safety_policy_rules) returns void
language plpgsql set search_path = public, pg_temp as $$
declare
  v_least numeric;
  v_most numeric;
begin
  if p_rule.parameter_key in ('oxygenMinPercent', 'oxygenMaxPercent') then
    -- Of two that are approved at once the second meets the first.
    perform from organizations where id = p_rule.organization_id for no key update;
    select
      greatest(19.5, max(rule.value) filter (where parameter_key = 'oxygenMinPercent')),
      least(23.5, min(rule.value) filter (where parameter_key = 'oxygenMaxPercent'))
    into v_least, v_most
    from safety_policy_rules rule join safety_requirements document on document.id = reference_id
    where rule.organization_id = p_rule.organization_id
      and (rule.id = p_rule.id or rule.status = 'APPROVED_ACTIVE')
      and document.status in ('DRAFT', 'UNDER_REVIEW', 'APPROVED_ACTIVE')
      and coalesce(rule.project_id = p_rule.project_id, true) and coalesce(rule.site_id = p_rule.site_id, true);
    if 20.9 not between v_least and v_most then
      raise exception 'FRESH AIR WOULD NOT PASS: AT LEAST % AND AT MOST % OXYGEN',
        trim_scale(v_least) || '%', trim_scale(v_most) || '%';
    end if;
  end if;
end
$$;

-- Decides, as a second person, whether a rule counts.
create function decide_norva_site_safety_policy_rule(p_rule_id uuid, p_decision text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY AN OWNER OR ADMIN CAN APPROVE OR REJECT POLICY RULES'
  );
  v_proposer uuid := private.rule_proposer(me, p_rule_id);
  v_status text := private.decided_status(p_decision, p_note);
  v_rule safety_policy_rules;
begin
  if v_proposer = me.id then
    raise exception 'SOMEONE OTHER THAN THE PROPOSER MUST DECIDE';
  end if;
  update safety_policy_rules
  set status = v_status, decided_by = me.id, decided_at = now(), decision_note = private.typed(p_note)
  where id = p_rule_id and status = 'UNDER_REVIEW'
  returning * into v_rule;
  if not found then
    raise exception 'ONLY A RULE UNDER REVIEW CAN BE DECIDED';
  elsif v_status = 'APPROVED_ACTIVE' then
    perform private.check_air(v_rule);
  end if;
  if not exists (
    select from safety_policy_rules where reference_id = v_rule.reference_id and status = 'UNDER_REVIEW'
  ) then
    perform private.settle_notices('POLICY_RULE_PROPOSED', v_rule.reference_id);
  end if;
  return json_build_object('success', true);
end
$$;

-- Ends a rule, after which a laxer limit may govern: not everyone's to do.
create function retire_norva_site_safety_policy_rule(p_rule_id uuid, p_reason text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY DO THIS');
begin
  perform private.rule_proposer(me, p_rule_id);
  if private.typed(p_reason) is null then
    raise exception 'RETIRING A RULE NEEDS A REASON';
  end if;
  update safety_policy_rules
  set status = 'RETIRED', retired_by = me.id, retired_at = now(), retirement_reason = private.typed(p_reason)
  where id = p_rule_id and status = 'APPROVED_ACTIVE';
  if not found then
    raise exception 'ONLY AN APPROVED RULE CAN BE RETIRED';
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_policy_rules, propose_norva_site_safety_policy_rule,
  decide_norva_site_safety_policy_rule, retire_norva_site_safety_policy_rule
to authenticated;

-- Rules end with their document. The new edition takes over, as they stand, those for which it has none yet: what two people
-- approved holds until somebody retires it.
create function private.carry_policy_rules() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.find_member();
begin
  insert into safety_policy_rules (
    organization_id, reference_id, kind, parameter_key, value, activity_key, requirement_text, clause_ref, quote, origin,
    project_id, site_id, proposed_by, status, decided_by, decided_at, decision_note, created_at
  )
  select
    rule.organization_id, newer.id, kind, parameter_key, value, rule.activity_key, requirement_text, clause_ref, quote,
    origin, project_id, site_id, proposed_by, rule.status, decided_by, decided_at, decision_note,
    now() + row_number() over (order by rule.created_at, rule.id) * interval '1 microsecond'
  from safety_policy_rules rule
  join safety_requirements newer on newer.id = new.superseded_by_id and newer.organization_id = rule.organization_id
    and newer.reference_type in ('COMPANY_POLICY', 'COMPANY_PROCEDURE', 'CLIENT_REQUIREMENT', 'PROJECT_REQUIREMENT')
  where reference_id = new.id and rule.status in ('UNDER_REVIEW', 'APPROVED_ACTIVE') and not exists (
    select from safety_policy_rules other
    where other.reference_id = newer.id and other.status in (rule.status, 'APPROVED_ACTIVE')
      and (other.parameter_key, other.activity_key, other.requirement_text, other.project_id, other.site_id)
        is not distinct from (rule.parameter_key, rule.activity_key, rule.requirement_text, rule.project_id, rule.site_id)
  );
  update safety_policy_rules set
    status = 'RETIRED', retired_by = me.id, retired_at = now(), retirement_reason = new.supersession_reason
  where reference_id = new.id and status in ('UNDER_REVIEW', 'APPROVED_ACTIVE');
  return new;
end
$$;
create trigger carry_policy_rules after update of superseded_by_id on safety_requirements
  for each row when (new.superseded_by_id is not null) execute function private.carry_policy_rules();

-- Whoever may decide is told that something waits: once for each document, until they have looked.
create function private.tell_of_policy_rule() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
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
$$;
create trigger tell after insert on safety_policy_rules
  for each row when (new.status = 'UNDER_REVIEW') execute function private.tell_of_policy_rule();

-- Policy rules that the caller may decide, as somebody other than who proposed them.
create index on safety_policy_rules (organization_id) where status = 'UNDER_REVIEW';

create function private.dashboard_of_policy_rules(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'kpis', jsonb_build_object('myApprovals', count(*)),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'POLICY_RULE', 'id', rule.id, 'title', concat_ws(' · ', title, clause_ref), 'sev', 2
      ) order by rule.created_at), '[]')
    )
    from safety_policy_rules rule join safety_requirements document on document.id = reference_id
    where rule.organization_id = me.organization_id and rule.status = 'UNDER_REVIEW'
      and proposed_by <> me.id and me.role in ('owner', 'admin')
  );
end
$$;
