create function private.check_answers(p_answers jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if jsonb_typeof(p_answers) is distinct from 'object' or exists (
    select from jsonb_each_text(p_answers) answer (question, value)
    where value is null or value not in ('YES', 'PARTIAL', 'NO')
  ) then
    raise exception 'INVALID ANSWERS';
  elsif exists (select from safety_prequalification_questions where not p_answers ? key) then
    raise exception 'ANSWER EVERY QUESTION';
  end if;
end
$$;

-- Stores a contractor's answers with their score: a full answer counts its question's weight, a partial one half of it.
create function private.add_prequalification(me private.member, p_contractor uuid, p_answers jsonb) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_id uuid;
begin
  perform private.check_contractor(me, p_contractor);
  perform private.check_answers(p_answers);
  insert into safety_prequalifications (organization_id, contractor_id, answers, score, max_score, created_by)
  select
    me.organization_id, p_contractor, jsonb_object_agg(key, p_answers -> key),
    sum(case p_answers ->> key when 'YES' then weight when 'PARTIAL' then weight / 2 else 0 end), sum(weight), me.id
  from safety_prequalification_questions
  returning id into v_id;
  return v_id;
end
$$;

create function submit_norva_site_safety_prequalification(
  p_contractor_id uuid, p_answers jsonb, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin, supervisor}', 'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY ASSESS A CONTRACTOR'
  );
  v_id uuid := private.sent_before('safety_prequalifications', p_capture_id);
begin
  if v_id is null then
    v_id := private.add_prequalification(me, p_contractor_id, p_answers);
    perform private.remember_sent('safety_prequalifications', p_capture_id, v_id);
  end if;
  return json_build_object('prequalificationId', v_id);
end
$$;

-- An approval lasts for a year, unless it names another end.
create function decide_norva_site_safety_prequalification(
  p_id uuid, p_decision text, p_note text, p_valid_until date
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY DECIDE A PREQUALIFICATION'
  );
  v_contractor uuid;
begin
  if (p_decision in ('APPROVED', 'REJECTED')) is not true then
    raise exception 'INVALID DECISION';
  elsif p_decision = 'REJECTED' and private.typed(p_note) is null then
    raise exception 'A REASON IS REQUIRED TO REJECT';
  end if;
  update safety_prequalifications set
    status = p_decision, decision_note = private.typed(p_note), decided_by = me.id, decided_at = now(),
    valid_until = case when p_decision = 'APPROVED' then
      coalesce(p_valid_until, (private.today(me.organization_id) + interval '1 year')::date)
    end
  where id = p_id and organization_id = me.organization_id and status = 'SUBMITTED'
  returning contractor_id into v_contractor;
  if not found then
    raise exception 'PREQUALIFICATION NOT FOUND OR ALREADY DECIDED';
  end if;
  perform private.settle_notices(
    'CONTRACTOR_DOCUMENT_.*', v_contractor, p_about => '{"credential": "PREQUALIFICATION"}'
  );
  return json_build_object('success', true);
end
$$;

create function private.prequalification_questions() returns json
language sql stable security definer set search_path = public, pg_temp as $$
  select json_agg(json_build_object('key', key, 'questionEn', question_en, 'questionAr', question_ar) order by position)
  from safety_prequalification_questions
$$;

-- What belongs to each contractor, with its newest assessment, and the questions of the next one.
create function get_norva_site_safety_contractor_links() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object(
    'contractors', (
      select coalesce(json_agg(json_build_object(
        'id', contractor.id,
        'workers', (
          select count(*) from safety_workers
          where contractor_id = contractor.id and status = 'ACTIVE' and deleted_at is null
        ),
        'equipment', (
          select count(*) from safety_equipment
          where contractor_id = contractor.id and lifecycle_status <> 'RETIRED'
        ),
        'prequalification', case when newest.id is not null then json_build_object(
          'id', newest.id, 'status', newest.status, 'score', score, 'maxScore', max_score, 'validUntil', valid_until,
          'decisionNote', decision_note
        ) end
      )), '[]')
      from contractors contractor
      left join lateral (
        select * from safety_prequalifications where contractor_id = contractor.id order by created_at desc limit 1
      ) newest on true
      where contractor.organization_id = me.organization_id
    ),
    'questions', private.prequalification_questions()
  );
end
$$;

grant execute on function
  submit_norva_site_safety_prequalification, decide_norva_site_safety_prequalification,
  get_norva_site_safety_contractor_links
to authenticated;
