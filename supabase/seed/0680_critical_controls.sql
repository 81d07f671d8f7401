-- Barriers of a company that builds on a quay: most hold, one has failed, and one is late.
insert into safety_critical_controls (
  id, organization_id, code, title_en, title_ar, hazard, unwanted_event, objective, performance_requirement,
  owner_user_id, implementation_responsibility, verification_responsibility, verification_method, frequency_days,
  evidence_required, failure_response, scope, permit_types, levels_required, independent, effective_from, created_by,
  created_at
)
select
  md5(code)::uuid, owner.organization_id, code, title_en, title_ar, hazard, event, objective, requirement, keeper.id,
  implements, verifies, method, days, evidence, response, scope, types::text[], levels, levels > 1,
  private.today(owner.organization_id) - 90, owner.id, now() - interval '90 days'
from (values
  (
    'CC-01', 'Gas test before and during entry', 'اختبار الغازات قبل الدخول وأثناءه',
    'هواء المكان المحصور قد يخلو من الأكسجين أو يحمل غازًا سامًا أو قابلًا للاشتعال', 'اختناق الداخلين أو تسممهم أو انفجار',
    'لا يدخل أحد هواءً لم يُقَس', 'أكسجين 19.5 إلى 23.5%، وغاز قابل للاشتعال أقل من 10% من الحد الأدنى للانفجار، وقياس مستمر ما دام أحد في الداخل',
    'المراقب عند المدخل', 'مشرف العمل', 'اقرأ الجهاز بنفسك في أعلى المكان ووسطه وأسفله، وتأكد من تاريخ معايرته',
    1, true, 'STOP_WORK', 'PERMIT', '{CONFINED_SPACE}', 1, 'supervisor@demo.example'
  ),
  (
    'CC-02', 'Every energy source locked, and proved dead', 'قفل كل مصدر طاقة وإثبات أنه مفصول',
    'Stored and live energy: electricity, pressure, springs, weight', 'The machine or line starts, or lets go, with somebody at it',
    'Nobody works on anything that can move or carry energy', 'A lock and tag of each worker at each point; tried to start; tested dead with a proved tester',
    'Whoever isolates', 'The area owner, then the safety officer', 'Count the locks against the isolation plan, then watch the test',
    1, false, 'SUSPEND', 'PERMIT', '{ISOLATION, ELECTRICAL, PRESSURE_SYSTEMS}', 2, 'admin@demo.example'
  ),
  (
    'CC-03', 'Tied to an anchor that holds', 'الربط بنقطة تثبيت تتحمل',
    'العمل على ارتفاع قرب حافة أو فتحة', 'سقوط عامل من ارتفاع', 'لا يسقط أحد مهما انزلق',
    'نقطة تثبيت تتحمل 22.2 كيلونيوتن لكل عامل، وفوق مستوى الكتف، ومسافة سقوط خالية', 'كل عامل على ارتفاع', 'مشرف العمل',
    'انظر إلى الحزام وحبل الأمان ونقطة التثبيت لكل عامل قبل أن يصعد', 1, false, 'STOP_WORK', 'PERMIT', '{WORK_AT_HEIGHT}', 1,
    'supervisor@demo.example'
  ),
  (
    'CC-04', 'Nobody under the load', 'لا أحد تحت الحمل',
    'Loads in the air', 'The load falls, or swings, onto somebody', 'The path of the load is empty of people',
    'Barriers around the path and the radius of the crane; a banksman at each way in', 'The lift supervisor', 'The work supervisor',
    'Walk along the barriers before the first lift', 1, false, 'SUSPEND', 'PERMIT', '{LIFTING}', 1, 'admin@demo.example'
  ),
  (
    'CC-05', 'Wind gauge of the tower crane works', 'مقياس الرياح في الونش البرجي يعمل',
    'Wind on the boom and on loads with a large face', 'The crane overturns, or the load cannot be held', 'Lifting stops before the wind decides',
    'Shows the wind at the top of the crane, with an alarm at the limit', 'The crane operator', 'The safety officer',
    'Read the display in the cab and compare it with a hand-held gauge', 7, false, 'ATTENTION', 'SITE', '{LIFTING}', 1, 'admin@demo.example'
  ),
  (
    'CC-06', 'Extinguishers and fire water are where the plan says', 'الطفايات ومياه الحريق في أماكنها',
    'أعمال ساخنة قرب أخشاب وعوازل', 'حريق لا يجد من يطفئه في دقيقته الأولى', 'كل نقطة عمل ساخن على بعد 10 أمتار من طفاية صالحة',
    'المؤشر في الأخضر، وختم الفحص لم ينتهِ، والخرطوم يصل', 'أمين المخزن', 'مسؤول السلامة',
    'مر على كل نقطة في الخريطة وافتح محبسًا واحدًا على الأقل', 7, false, 'SUSPEND', 'SITE', '{HOT_WORK}', 1, 'supervisor@demo.example'
  )
) control (
  code, title_en, title_ar, hazard, event, objective, requirement, implements, verifies, method, days, evidence, response, scope,
  types, levels, keeper
)
join users owner on owner.email = 'owner@demo.example'
join users keeper on keeper.email = keeper;

insert into safety_control_verifications (
  organization_id, control_id, version, level, result, note, verified_by, verified_at
)
select organization_id, md5(code)::uuid, 1, level, result, note, users.id, now() - age
from (values
  ('CC-05', 2, 'VERIFIED', null, interval '8 days', 'supervisor@demo.example'),
  ('CC-05', 2, 'FAILED', 'The display stays at 0 m/s. The hand-held gauge shows 7.', interval '20 hours', 'supervisor@demo.example'),
  ('CC-06', 2, 'VERIFIED', 'استُبدلت طفاية عند البوابة 2', interval '9 days', 'employee@demo.example')
) verification (code, level, result, note, age, verifier)
join users on email = verifier;
