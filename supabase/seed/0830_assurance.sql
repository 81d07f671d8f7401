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
