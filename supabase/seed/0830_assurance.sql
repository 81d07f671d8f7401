-- A plan that picks samples each week: some were verified, one finding led to an action, and others wait.
insert into safety_assurance_plans (
  organization_id, title_ar, title_en, object_types, sample_size, weights, frequency_days, skip_recent_days, created_by,
  created_at
)
select
  organization_id, 'التحقق الأسبوعي من الأعمال الخطرة', 'Weekly check of hazardous work', '{PERMIT, CRITICAL_CONTROL, CONTRACTOR}',
  5, '{"sif": 5, "controlFailures": 3, "contractorBlocks": 2, "repeatObservations": 1, "previousFindings": 2}', 7, 14, id,
  now() - interval '30 days'
from users where email = 'owner@demo.example';

select private.run_assurance_plan(plan) from safety_assurance_plans plan;

update safety_assurance_checks one set
  status = result, result_note = note, verified_by = verifier.id, verified_at = now() - interval '1 day' * days,
  created_at = now() - interval '7 days'
from (
  select id, row_number() over (order by score desc, label) as place from safety_assurance_checks
) picked
join (values
  (2, 'OK', 'Walked the area with the permit in hand: precautions in place, crew could name them.', 'supervisor', 2),
  (4, 'FINDING', 'المراقب لم يعرف رقم الطوارئ ولا مكان نقطة التجمع.', 'employee', 1)
) answer (place, result, note, email, days) using (place)
join users verifier on verifier.email = answer.email || '@demo.example'
where one.id = picked.id;

-- What the finding led to, and an older action that was done and verified: somebody else says whether it has helped.
with raised as (
  insert into safety_corrective_actions (
    organization_id, source_type, source_id, title, assigned_user_id, due_date, created_by, created_at
  )
  select
    finding.organization_id, 'ASSURANCE', finding.id, 'تعليق بطاقة بأرقام الطوارئ ونقطة التجمع عند كل عمل في مكان محصور',
    users.id, private.today(finding.organization_id) + 6, verified_by, verified_at
  from safety_assurance_checks finding join users on email = 'supervisor@demo.example' where finding.status = 'FINDING'
  returning id, source_id
)
update safety_assurance_checks set corrective_action_id = raised.id from raised where safety_assurance_checks.id = source_id;

insert into safety_corrective_actions (
  organization_id, source_type, source_id, title, project_id, assigned_user_id, due_date, status, completion_note,
  created_by, created_at, completed_by, completed_at, verified_by, verified_at
)
select
  organization_id, 'INCIDENT', incident.id, 'Tether every tool that is used above the quay', project_id, doer.id,
  occurred_on + 14, 'VERIFIED', 'Forty tether kits handed out; the store gives no tool for heights without one.',
  reported_by, occurred_at + interval '1 day', doer.id, occurred_at + interval '12 days', reported_by,
  occurred_at + interval '15 days'
from safety_incidents incident join users doer using (organization_id)
where doer.email = 'employee@demo.example' and closure_note = 'Tools at height are tethered.';
