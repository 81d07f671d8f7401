-- What AI models wrote, with what each was given. A model's words are a suggestion: where safety depends on them a person
-- opens their sources and answers for them.
create table safety_ai_outputs (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  response_type text not null check (response_type in (
    'RISK_ASSESSMENT_DRAFT', 'TASK_REQUIREMENT_ANALYSIS', 'ASSISTANT_ANSWER', 'ASSISTANT_FILE_ANALYSIS',
    'CONTRACTOR_DOCUMENT_CHECK'
  )),
  -- Needs a review. What a model read in a contractor's document has a decision of its own.
  safety_critical boolean not null,
  provider text not null,
  model text not null,
  prompt_version text not null,
  validation_status text not null check (validation_status in ('PASSED', 'WARNINGS', 'FAILED', 'NOT_RUN')),
  validation_notes jsonb not null default '[]',
  -- [{"kind", "id", "code", "title", "url", "cited"}]
  sources jsonb not null default '[]',
  -- [{"tool", "results"}]
  tool_calls jsonb not null default '[]',
  calculator_outputs jsonb not null default '[]',
  context jsonb not null default '{}',
  raw_output text not null,
  -- How it begins, as people read it.
  excerpt text not null,
  -- The record that it was written for.
  record_type text references private.record_kinds,
  record_id uuid,
  requested_by uuid not null references users,
  created_at timestamptz not null default now()
);
create index on safety_ai_outputs (organization_id, created_at desc);
create index on safety_ai_outputs (record_id);
create index on safety_ai_outputs (requested_by);
alter table safety_ai_outputs enable row level security;

create table safety_ai_source_openings (
  output_id uuid references safety_ai_outputs,
  user_id uuid references users,
  opened_at timestamptz not null default now(),
  primary key (output_id, user_id)
);
create index on safety_ai_source_openings (user_id);
alter table safety_ai_source_openings enable row level security;

create table safety_ai_output_reviews (
  output_id uuid primary key references safety_ai_outputs,
  decision text not null constraint "INVALID DECISION" check (decision in ('APPROVED', 'EDITED', 'REJECTED')),
  -- The lines of what was used in the end, where it was changed.
  final_text text[],
  note text,
  reviewed_by uuid not null references users,
  reviewed_at timestamptz not null default now(),
  constraint "SAY WHY THE OUTPUT IS REJECTED" check (decision <> 'REJECTED' or note is not null),
  constraint "AN EDITED DECISION NEEDS THE FINAL TEXT" check ((decision = 'EDITED') = (final_text is not null))
);
create index on safety_ai_output_reviews (reviewed_by);
alter table safety_ai_output_reviews enable row level security;

-- What whoever reviews must be competent for.
alter table organization_settings
  add column ai_reviewer_competency text constraint "UNKNOWN COMPETENCY" references safety_activities;

-- Who is asking a serverless function, and which day it is there.
create function get_norva_site_safety_caller() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return json_build_object('id', me.id, 'today', private.today(me.organization_id));
end
$$;

-- Serverless functions keep here what a model wrote, before anybody is shown it.
create function keep_norva_site_safety_ai_output(p_person_id uuid, p_output jsonb) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_id uuid;
begin
  insert into safety_ai_outputs (
    organization_id, requested_by, response_type, safety_critical, provider, model, prompt_version, validation_status,
    validation_notes, sources, tool_calls, context, raw_output, excerpt, record_type, record_id
  )
  select
    organization_id, users.id, "responseType", "responseType" <> 'CONTRACTOR_DOCUMENT_CHECK', provider, model,
    "promptVersion", case "validationNotes" when '[]' then 'PASSED' else 'WARNINGS' end, "validationNotes", sources,
    coalesce("toolCalls", '[]'), context, "rawOutput", left(excerpt, 400), "recordType", "recordId"
  from users, jsonb_to_record(p_output) output (
    "responseType" text, provider text, model text, "promptVersion" text, "validationNotes" jsonb, sources jsonb,
    "toolCalls" jsonb, context jsonb, "rawOutput" text, excerpt text, "recordType" text, "recordId" uuid
  )
  where users.id = p_person_id
  returning id into strict v_id;
  return v_id;
end
$$;
grant execute on function keep_norva_site_safety_ai_output to service_role;

-- Whether a member may answer for what a model wrote.
create function private.may_review_ai(me private.member) returns boolean
language sql stable security definer set search_path = public, pg_temp as $$
  select ai_reviewer_competency is null or private.is_competent(me, ai_reviewer_competency)
  from organization_settings where organization_id = me.organization_id
$$;

-- The outputs that a member may read: those for records that they see, and what they asked themselves. What others asked
-- the assistant is read by who answers for it.
create function private.visible_ai_outputs(me private.member) returns setof safety_ai_outputs
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  with seen as materialized (
    select kind, seen.id
    from unnest('{RISK_ASSESSMENT, TASK, CONTRACTOR}'::text[]) kind
    cross join lateral private.visible_records(kind, array(
      select record_id from safety_ai_outputs where organization_id = me.organization_id and record_type = kind
    )) seen
  ), reader as materialized (
    select me.role in ('owner', 'admin') or exists (
      select from organization_settings
      where organization_id = me.organization_id and private.is_competent(me, ai_reviewer_competency)
    ) as is_answerable
  )
  select output.* from safety_ai_outputs output, reader
  where organization_id = me.organization_id and me.role <> 'viewer' and case
    when record_id is null then requested_by = me.id or is_answerable
    else (record_type, record_id) in (select kind, seen.id from seen)
  end;
end
$$;

-- All outputs, or those for one record. What waits for a review comes first, and there what holds up an approval; then the
-- newest.
create function list_norva_site_safety_ai_provenance(p_record_id uuid default null) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object(
    'reviewerCompetency', (
      select ai_reviewer_competency from organization_settings where organization_id = me.organization_id
    ),
    'records', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'responseType', response_type, 'provider', provider, 'model', model, 'promptVersion', prompt_version,
        'validationStatus', validation_status, 'sourceCount', jsonb_array_length(sources), 'safetyCritical', safety_critical,
        'reviewDecision', decision, 'reviewerName', reviewer, 'reviewedAt', reviewed_at, 'reviewNote', note,
        'requestedByName', requester, 'createdAt', created_at,
        'riskAssessmentId', case record_type when 'RISK_ASSESSMENT' then record_id end, 'excerpt', excerpt
      ) order by place), '[]')
      from (
        select output.*, review.*, reviewer.name as reviewer, requester.name as requester, row_number() over (
          order by safety_critical and decision is null desc, decision is null and record_type is not distinct from 'RISK_ASSESSMENT' desc,
            output.created_at desc, output.id
        ) as place
        from private.visible_ai_outputs(me) output
        left join safety_ai_output_reviews review on output_id = output.id
        left join private.people reviewer on reviewer.id = reviewed_by
        left join private.people requester on requester.id = requested_by
        where p_record_id is null or record_id = p_record_id
        order by place limit 500
      ) listed
    )
  );
end
$$;

create function private.visible_ai_output(me private.member, p_id uuid) returns safety_ai_outputs
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_output safety_ai_outputs;
begin
  select * into v_output from private.visible_ai_outputs(me) where id = p_id;
  if v_output.id is null then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  end if;
  return v_output;
end
$$;

-- Shows what an output was based on, and remembers who looked.
create function open_norva_site_safety_ai_sources(p_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_output safety_ai_outputs := private.visible_ai_output(me, p_id);
begin
  insert into safety_ai_source_openings (output_id, user_id) values (p_id, me.id) on conflict do nothing;
  return json_build_object(
    'sources', v_output.sources, 'calculatorOutputs', v_output.calculator_outputs, 'toolCalls', v_output.tool_calls,
    'validationNotes', v_output.validation_notes, 'context', v_output.context, 'rawOutput', v_output.raw_output
  );
end
$$;

create function review_norva_site_safety_ai_output(p_id uuid, p_decision text, p_final text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_output safety_ai_outputs := private.visible_ai_output(me, p_id);
  v_refusal text;
begin
  if not v_output.safety_critical then
    raise exception 'THIS OUTPUT TYPE DOES NOT NEED A SAFETY REVIEW';
  elsif exists (select from safety_ai_output_reviews where output_id = p_id) then
    raise exception 'THIS OUTPUT IS ALREADY REVIEWED';
  elsif not exists (select from safety_ai_source_openings where output_id = p_id and user_id = me.id) then
    raise exception 'OPEN THE SOURCES BEFORE REVIEWING';
  elsif not private.may_review_ai(me) then
    raise exception 'THE REVIEWER DOES NOT HOLD THE REQUIRED COMPETENCY';
  end if;
  insert into safety_ai_output_reviews (output_id, decision, final_text, note, reviewed_by) values (
    p_id, coalesce(p_decision, ''), case p_decision when 'EDITED' then string_to_array(private.typed(p_final), E'\n') end,
    private.typed(p_note), me.id
  );
  return json_build_object('success', true);
exception
  when check_violation then
    get stacked diagnostics v_refusal = constraint_name;
    raise exception using message = v_refusal;
  when unique_violation then
    raise exception 'THIS OUTPUT IS ALREADY REVIEWED';
end
$$;

create function set_norva_site_safety_ai_reviewer_competency(p_activity_key text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY SET THE AI REVIEWER COMPETENCY'
  );
begin
  update organization_settings set ai_reviewer_competency = nullif(p_activity_key, '')
  where organization_id = me.organization_id;
  return json_build_object('success', true);
exception when foreign_key_violation then
  raise exception 'UNKNOWN COMPETENCY';
end
$$;

grant execute on function
  get_norva_site_safety_caller, list_norva_site_safety_ai_provenance, open_norva_site_safety_ai_sources,
  review_norva_site_safety_ai_output, set_norva_site_safety_ai_reviewer_competency
to authenticated;

-- By whichever way a risk assessment is approved, somebody has answered for the model's part in it.
create function private.require_ai_review() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  if not exists (
    select from safety_ai_outputs join safety_ai_output_reviews on output_id = id
    where record_type = 'RISK_ASSESSMENT' and record_id = new.id
  ) then
    raise exception 'REVIEW THE AI OUTPUT OF THIS RISK ASSESSMENT (SOURCES FIRST) BEFORE APPROVING IT';
  end if;
  return new;
end
$$;
create trigger require_ai_review before update of status on safety_risk_assessments for each row
  when (new.generated_by = 'AI' and new.status = 'APPROVED' and old.status <> 'APPROVED')
  execute function private.require_ai_review();

create function private.dashboard_sections_of_ai_outputs(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    with output as materialized (
      select output.*, reviewed_at is not null as is_reviewed from private.visible_ai_outputs(me) output
      left join safety_ai_output_reviews on output_id = id
      where safety_critical
    )
    select jsonb_build_object('ai', jsonb_build_object(
      'awaitingReview', (select count(*) from output where not is_reviewed),
      'latest', (
        select coalesce(jsonb_agg(jsonb_build_object(
          'id', id, 'at', created_at, 'type', response_type, 'reviewed', is_reviewed, 'excerpt', left(excerpt, 160)
        ) order by created_at desc), '[]')
        from (select * from output order by created_at desc limit 5) newest
      )
    ))
  );
end
$$;
