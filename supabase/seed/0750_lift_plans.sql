-- Two lifts on the quay: one is approved, and the next one still lacks what it says it lacks.
insert into safety_lift_plans (
  id, organization_id, plan_number, title, status, lift_category, details, personnel, prestart_checks, created_by,
  created_at, reviewed_by, reviewed_at, review_note, approved_by, approved_at
)
select
  md5(number)::uuid, author.organization_id, number, title, plan.status, category, details::jsonb, personnel::jsonb,
  checks::jsonb, author.id, now() - age, reviewer.id, case when reviewer.id is not null then now() - age / 2 end, review_note,
  approver.id, case when approver.id is not null then now() - age / 3 end
from (values
  (
    'LP-0001', 'رفع مولد 2.4 طن إلى سطح المبنى C', 'APPROVED', 'ROUTINE', interval '6 days',
    '{"equipmentType": "CRANE", "loadDescription": "مولد كهرباء احتياطي على قاعدة فولاذية", "verifiedWeightSource": "2400 كجم، لوحة المصنع", "liftingPoints": "أربع حلقات في القاعدة", "riggingDescription": "طقم جنزير أربع أرجل درجة 80، أربعة شواكل 4.75 طن", "craneModel": "Liebherr LTM 1050", "craneConfiguration": "ثقل موازن 9 طن، ذراع 30 م", "loadChartReference": "LTM1050-3.1", "loadChartRevision": "C", "radiusM": "14", "liftHeightM": "18", "slingAngleDeg": "60", "groundConditions": "أسفلت، ألواح توزيع 1×1 م تحت كل ساق", "windLimit": "9 م/ث", "windLimitSource": "دليل الونش", "exclusionZone": "20 م حول الونش وتحت المسار، بحواجز", "landingArea": "سطح المبنى C، قاعدة خرسانية", "communications": "لاسلكي قناة 4، وإشارات اليد", "sequence": "رفع تجريبي 20 سم، ثم الرفع والدوران والإنزال", "emergency": "إنزال الحمل في الساحة عند توقف الاتصال"}',
    '[{"role": "APPOINTED_PERSON", "name": "م. كريم شوقي"}, {"role": "CRANE_OPERATOR", "name": "Hossam Lotfy"}, {"role": "SLINGER_SIGNALLER", "name": "Khaled Ibrahim"}]',
    '[{"item": "شهادة فحص الونش سارية", "done": true}, {"item": "قياس الرياح قبل الرفع", "done": true}]',
    'supervisor@demo.example', 'admin@demo.example', 'راجعت الحسابات والمسار على الطبيعة', 'owner@demo.example'
  ),
  (
    'LP-0002', 'Sheet piles onto the quay, 1.8 t bundles', 'DRAFT', null, interval '1 day',
    '{"equipmentType": "CRANE", "loadDescription": "Bundle of four sheet piles, 12 m", "radiusM": "9"}', '[]', '[]',
    'employee@demo.example', null, null, null
  )
) plan (number, title, status, category, age, details, personnel, checks, author, reviewer, review_note, approver)
join users author on author.email = plan.author
left join users reviewer on reviewer.email = plan.reviewer
left join users approver on approver.email = plan.approver;

-- The next plan gets the next number.
select private.next_number(id, 'LIFT PLAN') from organizations, generate_series(1, 2) where organization_code = 'NILE-GATE';

insert into safety_engineering_calculations (
  organization_id, lift_plan_id, calculator_key, calculator_version, inputs, result, label, created_by, created_at
)
select
  organization_id, md5('LP-0001')::uuid, key, '1.0.0', '{}',
  json_build_object('calculatorId', key, 'calculatorVersion', '1.0.0', 'inputs', '{}'::json, 'status', 'VALID', 'result', result::json),
  label, users.id, now() - interval '7 days'
from (values
  ('sling-tension', 'ثلاث أرجل حاملة', '{"maxLegTensionKg": 923.76, "requiredWllKg": 923.76, "availableWllKg": 3150, "utilization": 0.2933, "check": "PASS", "method": "EN 818-4"}'),
  ('crane-capacity', 'نصف قطر 14 م', '{"grossLoadKg": 2780, "ratedCapacityKg": 5200, "utilization": 0.5346, "remainingCapacityKg": 2420, "check": "PASS"}')
) calculation (key, label, result)
join users on email = 'supervisor@demo.example';

-- The approved one is for tomorrow's permit.
update safety_lift_plans plan set permit_id = permit.id, approved_machines = array(
  select equipment_id from safety_permit_assets where safety_permit_assets.permit_id = permit.id
) from safety_permits permit
where plan_number = 'LP-0001' and permit_type = 'LIFTING' and permit.organization_id = plan.organization_id;
