-- What people asked the assistant, and what it read in a contractor's insurance: two wait for somebody to answer for them.
create function pg_temp.answered(p_who text, p_ago interval, p_question text, p_hazards text[], p_output jsonb) returns uuid
language plpgsql as $$
declare
  v_id uuid := keep_norva_site_safety_ai_output((select id from users where email = p_who || '@demo.example'), jsonb_build_object(
    'responseType', 'ASSISTANT_ANSWER', 'provider', 'ANTHROPIC', 'model', 'claude-sonnet-5', 'promptVersion', 'b41c07e2',
    'validationNotes', '[]'::jsonb, 'context', jsonb_build_object('question', p_question, 'page', '/permits'),
    'toolCalls', jsonb_build_array(jsonb_build_object('tool', 'library', 'results', cardinality(p_hazards))),
    'sources', (
      select coalesce(jsonb_agg(jsonb_build_object(
        'kind', 'HAZARD', 'code', code, 'title', concat('[S', place, '] ', case when p_question ~ '[ء-ي]' then title_ar else title end),
        'cited', true
      ) order by place), '[]')
      from unnest(p_hazards) with ordinality given (code, place) join safety_hazards using (code) where is_current
    )
  ) || p_output || jsonb_build_object('rawOutput', p_output ->> 'excerpt'));
begin
  update safety_ai_outputs set created_at = now() - p_ago where id = v_id;
  return v_id;
end
$$;

select pg_temp.answered('supervisor', interval '3 hours', 'هل ننزل البيارة اليوم بعد ضخ المياه؟', '{CSE-01, CSE-02}', '{
  "excerpt": "لا تنزل قبل قياس الهواء [S1].\n- قِس الأكسجين والغازات من الخارج، ثم كل ساعة أثناء العمل.\n- الحمأة تطلق غازًا سامًا عند تحريكها [S2]: شغّل التهوية قبل النزول وأثناءه."
}');
select pg_temp.answered('employee', interval '1 day', 'How far do people stay from the lift tomorrow?', '{LFT-01}', '{
  "excerpt": "Nobody stands under the load or in its path [S1]. Close the area that the load can reach when it swings, 7 m on each side.",
  "validationNotes": ["FIGURES THAT STAND IN NO SOURCE: 7 m"]
}');

with reviewed as (
  select pg_temp.answered('employee', interval '6 days', 'Summarise the scaffold inspection report', '{}', '{
    "responseType": "ASSISTANT_FILE_ANALYSIS",
    "excerpt": "Two toe boards are missing on the third lift, and one tie is loose. The scaffold may not be used before both are put right."
  }') as id
), opened as (
  insert into safety_ai_source_openings (output_id, user_id, opened_at)
  select reviewed.id, users.id, now() - interval '5 days' from reviewed, users where email = 'admin@demo.example'
)
insert into safety_ai_output_reviews (output_id, decision, note, reviewed_by, reviewed_at)
select reviewed.id, 'APPROVED', 'Compared with the report.', users.id, now() - interval '5 days'
from reviewed, users where email = 'admin@demo.example';

with document as (
  select document.*, contractors.name as contractor, users.id as person_id
  from safety_contractor_documents document join contractors on contractors.id = contractor_id, users
  where contractors.name = 'Delta Scaffolding' and kind = 'INSURANCE' and users.email = 'admin@demo.example'
), read as (
  select document.*, jsonb_build_object(
    'holderName', 'Delta Scaffolding LLC', 'issuer', 'Nile Insurance', 'referenceNumber', reference_number,
    'issueDate', issued_at, 'expiryDate', expires_at - 30
  ) as extracted
  from document
)
select save_norva_site_safety_document_check(id, keep_norva_site_safety_ai_output(person_id, jsonb_build_object(
  'responseType', 'CONTRACTOR_DOCUMENT_CHECK', 'provider', 'ANTHROPIC', 'model', 'claude-sonnet-5', 'promptVersion', '90d2a6f1',
  'validationNotes', '[]'::jsonb, 'context', jsonb_build_object('contractor', contractor),
  'sources', jsonb_build_array(jsonb_build_object('kind', 'DOCUMENT', 'title', name, 'cited', true)),
  'rawOutput', extracted::text, 'excerpt', concat_ws(' · ', name, extracted ->> 'holderName', extracted ->> 'expiryDate'),
  'recordType', 'CONTRACTOR', 'recordId', contractor_id
)), extracted, jsonb_build_array(jsonb_build_object(
  'rule', 'EXPIRY_MISMATCH', 'document', expires_at - 30, 'registered', expires_at
)))
from read;
