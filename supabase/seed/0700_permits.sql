-- Permits of a company in the middle of its week: work goes on, one crew was stopped, one waits for whoever takes over,
-- and each account has something to sign. People take the steps themselves, by the functions that their pages call.

create function pg_temp.act_as(p_email text) returns void language sql as $$
  select set_config('request.jwt.claims', jsonb_build_object('role', 'authenticated', 'sub', auth_user_id)::text, false)
  from users where email = p_email || '@demo.example'
$$;

create function pg_temp.take(p_permit uuid, p_email text, p_action text, p_payload jsonb default '{}') returns void
language sql as $$
  select pg_temp.act_as(p_email);
  select transition_norva_site_safety_permit(
    p_permit, p_action, jsonb_build_object('useMySignature', true) || p_payload, gen_random_uuid()
  );
$$;

-- A draft with all its answers: hazards are there, but none that another permit is for.
create function pg_temp.write(p_email text, p_type text, p_project text, p_area text, p_description text, p_fields jsonb)
returns uuid language plpgsql as $$
declare
  v_id uuid;
begin
  perform pg_temp.act_as(p_email);
  v_id := create_norva_site_safety_permit(jsonb_build_object(
    'permitType', p_type, 'projectId', (select id from safety_projects where code = p_project), 'area', p_area,
    'description', p_description, 'validFrom', date_trunc('hour', now()) - interval '6 hours', 'validTo', date_trunc('hour', now()) + interval '16 hours',
    'ackRequired', p_fields ? 'workerIds'
  ) || p_fields || jsonb_build_object('workerIds', (
    select coalesce(jsonb_agg(md5(code)), '[]') from jsonb_array_elements_text(p_fields -> 'workerIds') code
  ), 'assetIds', (
    select coalesce(jsonb_agg(id), '[]') from safety_equipment
    where asset_code in (select jsonb_array_elements_text(p_fields -> 'assetIds'))
  ))) ->> 'permitId';
  update safety_permit_checks set answer = case
    when section = 'CONTROL' then 'DONE'
    when section = 'HAZARD' and (requires_link is not null or position % 3 = 0) then 'NO'
    else 'YES'
  end
  where permit_id = v_id;
  return v_id;
end
$$;

create function pg_temp.approve(p_permit uuid, p_email text) returns void language plpgsql as $$
begin
  perform pg_temp.take(p_permit, p_email, 'SUBMIT', jsonb_build_object('nextUserId', md5('work.supervisor@demo.example')::uuid));
  perform pg_temp.take(p_permit, 'work.supervisor', 'AREA_SIGN', jsonb_build_object('nextUserId', md5('admin@demo.example')::uuid));
  perform pg_temp.take(p_permit, 'admin', 'APPROVE');
end
$$;

create function pg_temp.begin_work(p_permit uuid, p_email text) returns void language plpgsql as $$
begin
  perform pg_temp.approve(p_permit, p_email);
  update safety_permit_workers set
    acknowledged_at = now(), acknowledged_revision = 1, acknowledgement_by = md5(p_email || '@demo.example')::uuid
  where permit_id = p_permit;
  perform pg_temp.take(p_permit, p_email, 'START');
end
$$;

-- Lets it have happened before: its steps one after the other, the last one so long ago.
create function pg_temp.place(p_permit uuid, p_ago interval, p_every interval default '25 minutes') returns void
language plpgsql as $$
begin
  update safety_permit_transitions step set at = now() - p_ago - p_every * later
  from (select id, count(*) over (order by id desc) - 1 as later from safety_permit_transitions where permit_id = p_permit) known
  where step.id = known.id;
  update private.blocked_stops set at = now() - p_ago where permit_id = p_permit;
  update safety_permit_signoffs signoff set signed_at = step.at
  from (
    select id, row_number() over (order by id) as place from safety_permit_signoffs where permit_id = p_permit
  ) signed
  join (
    select at, row_number() over (order by id) as place from safety_permit_transitions
    where permit_id = p_permit and to_status in ('SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'ACTIVE', 'HANDED_BACK', 'CLOSED')
  ) step using (place)
  where signoff.id = signed.id;
  update safety_permit_route step set decided_at = (
    select signed_at from safety_permit_signoffs where permit_id = p_permit and signer_id = assignee_id order by id limit 1
  ) where permit_id = p_permit and decision is not null;
  update safety_permits permit set
    created_at = coalesce(first, now() - p_ago) - interval '40 minutes', approved_at = approved, issued_at = approved,
    accepted_at = started, effective_start = started,
    max_active_until = case when max_active_until = valid_to then valid_to else max_active_until - (effective_start - started) end,
    handed_back_at = case when handed_back_at is not null then handed_back end,
    closed_at = case when closed_at is not null then now() - p_ago end
  from (
    select
      min(at) as first, max(at) filter (where to_status = 'APPROVED') as approved,
      max(at) filter (where to_status = 'ACTIVE') as started, max(at) filter (where to_status = 'HANDED_BACK') as handed_back
    from safety_permit_transitions where permit_id = p_permit
  ) step
  where id = p_permit;
  update safety_permit_workers set acknowledged_at = (select effective_start from safety_permits where id = p_permit) - interval '9 minutes'
  where permit_id = p_permit and acknowledged_at is not null;
  update safety_control_verifications set verified_at = (select effective_start from safety_permits where id = p_permit) - interval '12 minutes'
  where permit_id = p_permit;
  update notifications set created_at = now() - p_ago where related_entity_id = p_permit;
  update safety_record_events event set created_at = now() - p_ago - p_every * later
  from (select id, count(*) over (order by id desc) - 1 as later from safety_record_events where record_id = p_permit) known
  where event.id = known.id;
end
$$;

-- A scaffolder, a rigger and a welder have learnt what their work this week needs. A handover may take long, for crews change sites.
insert into safety_worker_credentials (
  organization_id, worker_id, kind, name, activity_key, issuer, issued_at, expires_at, created_by, created_at
)
select
  organization_id, md5(worker_code)::uuid, 'TRAINING', name, activity_key, issuer, today - 90, today + 640, users.id,
  now() - interval '59 days'
from (values
  ('D-201', 'العمل الآمن على ارتفاع', 'WORKING_AT_HEIGHT', 'Delta Scaffolding'),
  ('W-105', 'Confined space entry and rescue', 'CONFINED_SPACES', 'Gulf Lifting School'),
  ('W-105', 'Trenches and shoring', 'EXCAVATION', 'Nile Gate Construction'),
  ('W-101', 'العمل الآمن على ارتفاع', 'WORKING_AT_HEIGHT', 'Nile Gate Construction')
) credential (worker_code, name, activity_key, issuer)
join users on email = 'admin@demo.example'
cross join lateral private.today(organization_id) today;

insert into safety_permit_policies
select (jsonb_populate_record(policy, jsonb_build_object('organization_id', id, 'handover_grace_minutes', 300))).*
from organizations cross join lateral private.permit_policies(id) policy
where organization_code = 'NILE-GATE' and permit_type = 'WORK_AT_HEIGHT';

do $$
declare
  v_id uuid;
  v_quay uuid;
  v_plant uuid;
  v_plan uuid;
  v_day_begins timestamptz;
  v_day_ends timestamptz;
  v_morning timestamptz;
  v_ended constant timestamptz := date_trunc('hour', now()) - interval '13 hours';
  v_tomorrow jsonb;
  v_signer constant jsonb := jsonb_build_object('nextUserId', md5('work.supervisor@demo.example')::uuid);
  v_officer constant jsonb := jsonb_build_object('nextUserId', md5('admin@demo.example')::uuid);
  v_back constant jsonb := '{"workStatus": "COMPLETED", "areaSafe": true, "closureReason": "WORK_COMPLETED"}';
begin
  select
    today::timestamp at time zone zone, (today + 1)::timestamp at time zone zone - interval '1 millisecond',
    (today + 1 + time '08:00') at time zone zone
  into v_day_begins, v_day_ends, v_morning
  from organizations cross join private.today(id) today cross join private.time_zone(id) zone
  where organization_code = 'NILE-GATE';
  v_tomorrow := jsonb_build_object('validFrom', v_morning, 'validTo', v_morning + interval '8 hours');

  -- Yesterday: one was closed as it should be, and of another nobody has handed the area back.
  v_id := pg_temp.write('employee', 'GENERAL', 'NG-014', 'Warehouse 2', 'Fix the roller door', '{"workerIds": ["W-105"]}');
  perform pg_temp.begin_work(v_id, 'employee');
  perform pg_temp.take(v_id, 'employee', 'HAND_BACK', v_back || '{"equipmentState": "The door runs; the barrier is gone"}');
  perform pg_temp.take(v_id, 'admin', 'CLOSE', '{"closureReason": "WORK_COMPLETED"}');
  update safety_permits set valid_from = valid_from - interval '1 day', valid_to = valid_to - interval '1 day' where id = v_id;
  perform pg_temp.place(v_id, interval '19 hours', interval '50 minutes');

  v_id := pg_temp.write('supervisor', 'GENERAL', 'NG-014', 'ساحة التشوين', 'ترتيب حزم حديد التسليح وإخلاء الممر', '{"workerIds": ["D-202"]}');
  perform pg_temp.begin_work(v_id, 'supervisor');
  update safety_permits set valid_from = valid_from - interval '1 day', valid_to = v_ended where id = v_id;
  perform private.let_time_act(v_id);
  perform pg_temp.place(v_id, now() - v_ended, interval '2 hours');

  -- The quay: a wall is built, a ditch beside it has been stopped, and tomorrow somebody wants to weld there.
  v_quay := pg_temp.write(
    'supervisor', 'GENERAL', 'NG-014', 'Quay wall, bay 6', 'Formwork and reinforcement of the quay wall',
    '{"workerIds": ["W-105", "D-202"], "details": {"assemblyPoint": "Gate 2", "toolsUsed": "Circular saw, rebar cutter"}}'
  );
  perform pg_temp.begin_work(v_quay, 'supervisor');

  v_id := pg_temp.write(
    'employee', 'EXCAVATION', 'NG-014', 'Quay wall, bay 6', 'خندق لماسورة الصرف خلف الحائط', jsonb_build_object(
      'parentPermitId', v_quay, 'workerIds', '["W-105"]'::jsonb,
      'details', '{"method": "MANUAL", "depthM": "1.1", "lengthM": "14", "widthM": "0.8", "soilType": "SAND", "electricCables": "لا يوجد"}'::jsonb
    )
  );
  perform pg_temp.begin_work(v_id, 'employee');
  perform pg_temp.take(v_id, 'supervisor', 'SUSPEND', '{"trigger": "NEW_HAZARD", "reason": "كابل غير مبين في الرسم على عمق 0.8 م"}');
  perform pg_temp.place(v_id, interval '35 minutes', interval '20 minutes');
  perform pg_temp.place(v_quay, interval '150 minutes');

  v_id := pg_temp.write(
    'employee', 'HOT_WORK', 'NG-014', 'Quay wall, bay 6', 'لحام رؤوس الستائر المعدنية', v_tomorrow || jsonb_build_object(
      'parentPermitId', v_quay, 'workerIds', '["W-101"]'::jsonb,
      'details', '{"workKind": "WELDING", "hotWorkPerformer": "رامي فتحي", "fireWatchName": "محمد عبد الله", "fireWatchHoursAfter": "1"}'::jsonb
    )
  );
  perform pg_temp.take(v_id, 'employee', 'SUBMIT', v_signer);
  perform pg_temp.take(v_id, 'work.supervisor', 'AREA_SIGN', v_officer || '{"reason": "الطفايات في مكانها منذ الصباح"}');
  perform pg_temp.place(v_id, interval '55 minutes');

  -- The plant: scaffolders wait for whoever takes over, a tank is to be entered, and a generator is to be lifted.
  v_plant := pg_temp.write(
    'employee', 'GENERAL', 'NG-017', 'وحدة الأمونيا 2', 'أعمال مدنية حول قواعد المضخات', '{"details": {"assemblyPoint": "البوابة 3"}}'
  );
  perform pg_temp.begin_work(v_plant, 'employee');

  v_id := pg_temp.write(
    'supervisor', 'WORK_AT_HEIGHT', 'NG-017', 'المبنى الإداري', 'فك سقالة الواجهة من الدور الرابع', jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["D-201"]'::jsonb,
      'contractorId', (select id from contractors where name = 'Delta Scaffolding'),
      'details', '{"accessMeans": "SCAFFOLD", "anchorPoint": "APPROVED", "freeFallM": "1.2", "decelerationM": "1.05", "dRingToFeetM": "1.5", "clearanceM": "0.45", "actualHeightM": "12"}'::jsonb
    )
  );
  insert into safety_control_verifications (organization_id, control_id, permit_id, version, level, result, note, verified_by)
  select organization_id, control.id, v_id, 1, 1, 'VERIFIED', 'حبلان لكل عامل، ونقاط التثبيت في عمود خرساني', md5('supervisor@demo.example')::uuid
  from safety_critical_controls control where code = 'CC-03';
  perform pg_temp.begin_work(v_id, 'supervisor');
  perform pg_temp.place(v_id, interval '5 hours');
  update safety_permit_responsibilities set window_end = now() - interval '12 minutes' where permit_id = v_id and role = 'PERMIT_HOLDER';
  perform private.let_time_act(v_id);
  perform pg_temp.place(v_plant, interval '330 minutes');

  v_id := pg_temp.write(
    'employee', 'CONFINED_SPACE', 'NG-017', 'خزان المياه T-12', 'تنظيف الرواسب وفحص الجدار الداخلي', v_tomorrow || jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["W-105"]'::jsonb, 'assetIds', '["GD-0004"]'::jsonb,
      'details', '{"standbyName": "هاني رزق", "communicationMeans": "لاسلكي قناة 2", "workSteps": "تهوية ساعة، قياس، دخول فردين", "emergencyPlan": "حامل ثلاثي وونش عند الفتحة"}'::jsonb
    )
  );
  perform pg_temp.approve(v_id, 'employee');
  perform pg_temp.place(v_id, interval '80 minutes');

  v_id := pg_temp.write(
    'employee', 'LIFTING', 'NG-017', 'المبنى C', 'رفع مولد 2.4 طن إلى سطح المبنى C', v_tomorrow || jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["W-105"]'::jsonb, 'assetIds', '["CR-0002", "SL-0148"]'::jsonb,
      'details', '{"craneType": "Liebherr LTM 1050", "craneCapacityTonnes": "5.2", "loadWeightTonnes": "2.4", "radiusM": "14", "operatorName": "Hossam Lotfy"}'::jsonb
    )
  );
  perform pg_temp.take(v_id, 'employee', 'SUBMIT', v_signer);
  perform pg_temp.place(v_id, interval '20 minutes');

  -- A conveyor was locked, and is to be given back.
  insert into safety_isolation_plans (
    organization_id, title, area, status, points, verified_by, verified_at, verification_note, created_by, created_at
  )
  select
    organization_id, title, area, plan.status, points::jsonb, case when plan.status = 'VERIFIED' then id end,
    case when plan.status = 'VERIFIED' then now() - interval '8 hours' end, note, id, now() - interval '2 days'
  from (values
    (
      'سير الكبريت C-3', 'وحدة الأمونيا 2', 'VERIFIED', 'جُرّب التشغيل من اللوحة ومن الميدان ولم يعمل',
      '[{"tag": "MCC-3 / 14", "isolationType": "ELECTRICAL", "method": "فصل القاطع وقفله", "location": "غرفة الكهرباء 2", "lockRef": "L-031"}, {"tag": "ثقل الشد", "isolationType": "MECHANICAL", "method": "مسمار تثبيت", "location": "أسفل السير", "lockRef": "L-032"}]'
    ),
    (
      'Ballast pump P-7', 'Berth 4', 'PLANNED', null,
      '[{"tag": "P-7 breaker", "isolationType": "LOTO", "method": "Lock and tag", "location": "Pump house", "lockRef": ""}]'
    )
  ) plan (title, area, status, note, points)
  join users on email = 'admin@demo.example';
  select id into v_plan from safety_isolation_plans where status = 'VERIFIED';

  v_id := pg_temp.write('supervisor', 'ISOLATION', 'NG-017', 'وحدة الأمونيا 2 - السير C-3', 'تغيير رولمان بلي بكرة الشد', jsonb_build_object(
    'details', '{"equipment": "سير الكبريت C-3", "purpose": "تغيير رولمان بلي", "energySources": "كهرباء، وثقل الشد", "isolationMethod": "POSITIVE"}'::jsonb
  ));
  insert into safety_permit_isolations values (v_id, v_plan);
  insert into safety_control_verifications (organization_id, control_id, permit_id, version, level, result, verified_by)
  select organization_id, control.id, v_id, 1, level, 'VERIFIED', md5(email)::uuid
  from safety_critical_controls control, (values (1, 'supervisor@demo.example'), (2, 'admin@demo.example')) person (level, email)
  where code = 'CC-02';
  perform pg_temp.begin_work(v_id, 'supervisor');
  perform pg_temp.take(v_id, 'supervisor', 'HAND_BACK', v_officer || v_back
    || '{"equipmentState": "الغطاء مركب والعدد خارج السير", "isolationHandling": "الأقفال باقية حتى التشغيل التجريبي"}');
  perform pg_temp.place(v_id, interval '45 minutes', interval '70 minutes');

  -- What does not come far: an electrician without a licence, and paint beside welding.
  v_id := pg_temp.write(
    'employee', 'ELECTRICAL', 'NG-017', 'لوحة التوزيع 4', 'قياسات على لوحة مكهربة', jsonb_build_object(
      'parentPermitId', v_plant, 'workerIds', '["W-104"]'::jsonb, 'details', '{"voltage": "380V_AC", "canIsolate": "NO"}'::jsonb
    )
  );
  update safety_permit_checks set answer = null where permit_id = v_id and section in ('PPE', 'CHECK');
  perform pg_temp.place(v_id, interval '15 minutes');

  v_id := pg_temp.write('employee', 'GENERAL', 'NG-014', 'Workshop', 'Spray painting of handrails', '{}');
  perform pg_temp.take(v_id, 'employee', 'SUBMIT', v_signer);
  perform pg_temp.take(v_id, 'work.supervisor', 'REJECT', '{"reason": "The welders are in the same hall until Thursday"}');
  perform pg_temp.place(v_id, interval '26 hours');

  -- The lift from which floodlights were being fitted failed its inspection, and somebody reads gauges alone.
  v_id := pg_temp.write(
    'supervisor', 'WORK_AT_HEIGHT', 'NG-014', 'Berth 4', 'Fit two floodlights from the scissor lift', jsonb_build_object(
      'parentPermitId', v_quay, 'workerIds', '["W-101"]'::jsonb,
      'details', '{"accessMeans": "SCISSOR_LIFT", "anchorPoint": "APPROVED", "freeFallM": "0.6", "decelerationM": "1.05", "dRingToFeetM": "1.5", "clearanceM": "0.45", "actualHeightM": "9"}'::jsonb
    )
  );
  insert into safety_control_verifications (organization_id, control_id, permit_id, version, level, result, verified_by)
  select organization_id, control.id, v_id, 1, 1, 'VERIFIED', md5('supervisor@demo.example')::uuid
  from safety_critical_controls control where code = 'CC-03';
  perform pg_temp.begin_work(v_id, 'supervisor');
  insert into safety_permit_assets select v_id, id from safety_equipment where asset_code = 'SC-0019';
  perform pg_temp.act_as('employee');
  perform private.stop_blocked(organization_id, array[v_id]) from safety_permits where id = v_id;
  perform pg_temp.place(v_id, interval '2 hours', interval '20 minutes');

  v_id := pg_temp.write(
    'supervisor', 'LONE_WORK', 'NG-014', 'Pump house', 'قراءة عدادات طلمبات نزح المياه',
    -- Such a permit ends with its day.
    jsonb_build_object(
      'validFrom', greatest(v_day_begins, date_trunc('hour', now()) - interval '2 hours'),
      'validTo', least(v_day_ends, date_trunc('hour', now()) + interval '8 hours'),
      'performerName', 'Hany Rizk', 'details', '{"checkInIntervalMinutes": "120"}'::jsonb
    )
  );
  perform pg_temp.begin_work(v_id, 'supervisor');
  perform pg_temp.place(v_id, interval '70 minutes', interval '15 minutes');
  perform check_in_norva_site_safety_lone_worker(v_id, 'OK', 'الطلمبة 2 تعمل، والمنسوب ثابت');
  update safety_permit_checkins set at = now() - interval '10 minutes' where permit_id = v_id;

  -- What was signed was signed on its own day.
  update safety_permits permit set approved_hash = private.permit_fingerprint(permit) where approved_hash is not null;
  update safety_permit_signoffs signoff set
    content_hash = private.permit_fingerprint(permit),
    content = content || jsonb_build_object('validFrom', valid_from, 'validTo', valid_to) || case
      when content @? '$.workers[*].acknowledgedAt ? (@ != null)'
      then jsonb_build_object('workers', private.content_of_permit(permit) -> 'workers') else '{}'
    end
  from safety_permits permit where permit.id = permit_id;
  perform set_config('request.jwt.claims', '', false);
end
$$;
