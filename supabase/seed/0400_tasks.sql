-- Planned work, planned as people do: the backend adds what the activity brings. Nobody but its author and the owner
-- sees it, apart from what is shared below.
create function pg_temp.plan(
  p_email text, p_days_ago int, p_activity text, p_title text, p_description text, p_context json, p_results jsonb
) returns uuid language plpgsql as $$
declare
  v_id uuid;
begin
  perform set_config(
    'request.jwt.claims', (select json_build_object('sub', auth_user_id) from users where email = p_email)::text, true
  );
  v_id := create_norva_site_safety_task(
    p_activity, p_title, p_description => p_description, p_context => p_context
  ) ->> 'taskId';
  perform set_norva_site_safety_record_scope('TASK', v_id, (select id from safety_projects where code = 'NG-014'), null);
  perform record_norva_site_safety_calculation(v_id, result ->> 0, '1.0.0', result -> 1, result -> 2)
  from jsonb_array_elements(p_results) result;
  update safety_tasks set created_at = now() - p_days_ago * interval '1 day' where id = v_id;
  perform set_config('request.jwt.claims', '', true);
  return v_id;
end
$$;

-- A limit that no company rule makes stricter, as it is kept with what was checked against it.
create function pg_temp.legal_limit(p_key text, p_value numeric, p_source text) returns jsonb language sql as $$
  select jsonb_build_object(
    'key', p_key, 'baseline', p_value, 'effective', p_value, 'baselineSource', p_source, 'governedBy', 'BASELINE',
    'ruleId', null, 'referenceTitle', null, 'clause', null
  )
$$;

with limits as (
  select jsonb_build_object('governingLimits', jsonb_build_array(
    pg_temp.legal_limit('protectiveSystemDepthM', 1.5, '29 CFR 1926.652(a)(1) - 5 ft (1.5 m)'),
    pg_temp.legal_limit('egressDepthTriggerM', 1.22, '29 CFR 1926.651(c)(2) - 4 ft'),
    pg_temp.legal_limit('egressMaxTravelM', 7.62, '29 CFR 1926.651(c)(2) - 25 ft'),
    pg_temp.legal_limit('spoilSetbackMinM', 0.61, '29 CFR 1926.651(j)(2) - 2 ft')
  )) as excavation
), trench as (
  select pg_temp.plan(
    'employee@demo.example', 1, 'EXCAVATION', 'حفر خندق خط مياه الحريق عند البوابة 3',
    'خندق بطول 40 م بجوار طريق الشاحنات، والتربة رملية مفككة.',
    '{"soilType": "C", "madeEntirelyInStableRock": false, "lengthM": 40, "widthM": 1.2, "depthM": 1.8}',
    jsonb_build_array(
      '["excavation-core", {"lengthM": 40, "widthM": 1.2, "depthM": 1.8},
        {"kind": "volume", "bankVolumeM3": 86.4, "floorAreaM2": 48, "wallAreaM2": 148.32}]'::jsonb,
      jsonb_build_array('excavation-core', '{"depthM": 1.8, "madeEntirelyInStableRock": false}'::jsonb, excavation || '{
        "kind": "protectiveSystem", "depthM": 1.8, "madeEntirelyInStableRock": false,
        "requirement": "REQUIRED_STANDARD_DESIGN",
        "notes": "A protective system (sloping, benching, shoring, or shield/trench box) is required (1926.652(a))."
      }'),
      jsonb_build_array('excavation-core', '{"depthM": 1.8}'::jsonb, excavation || '{
        "kind": "egress", "depthM": 1.8, "egressRequired": true, "maxLateralTravelM": 7.62
      }'),
      '["excavation-core", {"depthM": 1.8}, {"kind": "atmosphere", "depthM": 1.8, "depthTriggersEvaluation": true}]'::jsonb,
      '["excavation-core", {"soilType": "C"},
        {"kind": "maxSlope", "soilType": "C", "maxSlopeRatioHtoV": 1.5, "maxSlopeDegrees": 34}]'::jsonb
    )
  ) as id
  from limits
)
select save_norva_site_safety_task_analysis(id, '[{
  "title": "Excavation - 29 CFR 1926 Subpart P", "similarity": 0.94,
  "rationale": "عمق الخندق 1.8 م يتجاوز الحد الذي يلزم بعده نظام حماية للجوانب ووسيلة خروج آمنة."
}]')
from trench;

select
  pg_temp.plan(
    'supervisor@demo.example', 2, 'LIFTING', 'Lift the standby generator onto the roof of block C',
    'Mobile crane on the east road, which is closed from 6 to 9.',
    '{"loadKg": 2400, "legs": 4, "legAngleFromHorizontalDeg": 60, "ratedCapacityPerLegKg": 1000}',
    jsonb_build_array(jsonb_build_array(
      'lifting-sling-tension',
      '{"loadKg": 2400, "legs": 4, "legAngleFromHorizontalDeg": 60, "ratedCapacityPerLegKg": 1000}'::jsonb,
      jsonb_build_object('governingLimits', jsonb_build_array(pg_temp.legal_limit(
        'minSlingAngleDeg', 30, 'ASME B30.9-2021 - below 30 degrees from horizontal requires engineering approval'
      ))) || '{
        "kind": "slingTension", "tensionPerLegKg": 923.76, "requiresEngineeringApproval": false, "compliant": true,
        "minimumRecommendedCapacityPerLegKg": 4618.8
      }'
    ))
  ),
  pg_temp.plan(
    'admin@demo.example', 9, 'VEHICLES', 'Move spoil past the site offices with two dumpers', null,
    '{"preShiftInspectionCompleted": true, "reverseAlarmOrObserverInPlace": true, "seatBeltsFittedAndWorn": true,
      "ropsFitted": true, "pedestrianSeparationInPlace": true, "nearExcavationEdge": true,
      "nearOverheadPowerLines": false}',
    '[]'
  );

update safety_tasks set status = 'APPROVED' where activity_key = 'VEHICLES';
update safety_record_events event set created_at = task.created_at, actor_user_id = created_by
from safety_tasks task where task.id = record_id;

insert into safety_record_shares (record_type, record_id, user_id, permission, shared_by)
select 'TASK', task.id, users.id, permission, created_by
from (values
  ('EXCAVATION', 'supervisor@demo.example', 'EDIT'),
  ('VEHICLES', 'employee@demo.example', 'VIEW')
) share (activity_key, email, permission)
join safety_tasks task using (activity_key)
join users using (email);
