-- Laws and standards that may apply to a task: the organisation's AI provider suggests them, people decide.
create table safety_task_requirements (
  id uuid primary key default gen_random_uuid(),
  task_id uuid not null references safety_tasks on delete cascade,
  requirement_id uuid not null references safety_requirements,
  status text not null default 'AI_SUGGESTED' check (status in ('AI_SUGGESTED', 'ACCEPTED', 'REJECTED')),
  ai_rationale text not null,
  -- From 0 to 1: how well it fits.
  similarity_score numeric check (similarity_score between 0 and 1),
  decided_by uuid references users,
  decided_at timestamptz,
  created_at timestamptz not null default now(),
  unique (task_id, requirement_id)
);
create index on safety_task_requirements (requirement_id);
create index on safety_task_requirements (decided_by);

alter table safety_task_requirements enable row level security;
create policy "people read the requirements of their tasks" on safety_task_requirements for select to authenticated
  using ((select private.my_organization()) is not null and exists (select from safety_tasks where id = task_id));
grant select on safety_task_requirements to authenticated;

-- Accepts or rejects a suggestion. Of two people who decide differently, the second is refused.
create function decide_norva_site_safety_task_requirement(p_task_requirement_id uuid, p_decision text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_task_id uuid := (select task_id from safety_task_requirements where id = p_task_requirement_id);
begin
  if private.record_access('TASK', v_task_id) is null then
    raise exception 'TASK REQUIREMENT SUGGESTION NOT FOUND IN THIS ORGANIZATION';
  elsif (p_decision in ('ACCEPTED', 'REJECTED')) is not true then
    raise exception 'INVALID DECISION';
  end if;
  perform private.require_task_edit(v_task_id);
  update safety_task_requirements set status = p_decision, decided_by = me.id, decided_at = now()
  where id = p_task_requirement_id and status = 'AI_SUGGESTED';
  if not found and (select status from safety_task_requirements where id = p_task_requirement_id) <> p_decision then
    raise exception 'ALREADY DECIDED';
  end if;
  return json_build_object('success', true);
end
$$;

-- What the AI provider is asked about: the task, and the references in force that it may choose from: those on its
-- activity, and what holds for all work, as far as they count in its country.
create function begin_norva_site_safety_task_analysis(p_task_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_task safety_tasks;
begin
  perform private.require_task_edit(p_task_id);
  select * into v_task from safety_tasks where id = p_task_id;
  return json_build_object(
    'title', v_task.title,
    'description', v_task.description,
    'activity', (select name from safety_activities where activity_key = v_task.activity_key),
    'countryCode', v_task.country_code,
    'context', (
      select json_object_agg(field_key, field_value order by position)
      from safety_task_activities where task_id = p_task_id
    ),
    'candidates', (
      select coalesce(json_agg(candidate), '[]')
      from (
        select id, title, reference_type as "referenceType", issuing_organization as "issuingOrganization",
          applicability
        from safety_requirements
        where status = 'APPROVED_ACTIVE' and coalesce(organization_id, me.organization_id) = me.organization_id
          and coalesce(activity_key, v_task.activity_key) = v_task.activity_key
          and private.counts_in(safety_requirements, v_task.country_code)
        order by activity_key nulls last, authority_precedence, title
        limit 100
      ) candidate
    )
  );
end
$$;

-- Keeps what the AI provider suggested for a task: references of the library by their `id`, and others, which go into
-- the library for review. What people have decided before stays as it is.
create function save_norva_site_safety_task_analysis(p_task_id uuid, p_suggestions jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_task safety_tasks;
  v_external int;
  v_created int;
begin
  update safety_tasks set status = case status when 'DRAFT' then 'AI_ANALYZED' else status end
  where id = p_task_id and deleted_at is null returning * into v_task;
  insert into safety_requirements (
    organization_id, reference_type, title, issuing_organization, source_file_url, country_code, activity_key, status
  )
  select distinct on (lower(title)) v_task.organization_id, "referenceType", title, "issuingOrganization",
    substring("sourceUrl" from '^https?://\S+$'), v_task.country_code, v_task.activity_key, 'UNDER_REVIEW'
  from jsonb_to_recordset(p_suggestions) found (
    id uuid, title text, "referenceType" text, "issuingOrganization" text, "sourceUrl" text
  )
  where id is null and not exists (
    select from safety_requirements known
    where lower(known.title) = lower(found.title)
      and coalesce(organization_id, v_task.organization_id) = v_task.organization_id
  );
  get diagnostics v_external = row_count;
  insert into safety_task_requirements (task_id, requirement_id, ai_rationale, similarity_score)
  select v_task.id, known.id, rationale, similarity
  from jsonb_to_recordset(p_suggestions) suggested (id uuid, title text, rationale text, similarity numeric)
  join safety_requirements known on known.id = suggested.id
    or suggested.id is null and lower(known.title) = lower(suggested.title)
  where coalesce(organization_id, v_task.organization_id) = v_task.organization_id
  on conflict (task_id, requirement_id) do nothing;
  get diagnostics v_created = row_count;
  return json_build_object('suggestionsCreated', v_created, 'externalAdded', v_external);
end
$$;

grant execute on function decide_norva_site_safety_task_requirement, begin_norva_site_safety_task_analysis
to authenticated;
-- Serverless functions alone speak for the AI provider.
grant execute on function save_norva_site_safety_task_analysis to service_role;
