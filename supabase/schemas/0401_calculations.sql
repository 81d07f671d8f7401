-- Checks of a task against the limits that govern it. The browser calculates; what it found is kept as it was found.
create table safety_calculator_versions (
  id uuid primary key default gen_random_uuid(),
  calculator_key text not null,
  version text not null,
  -- The kinds of result that it gives, each with the fields that people are told of and their types. A question mark
  -- stands behind those that may be missing.
  results jsonb not null,
  -- The series of measurements that it is given.
  series text,
  is_active boolean not null default true,
  unique (calculator_key, version)
);

insert into safety_calculator_versions (calculator_key, version, results) values
  ('excavation-core', '1.0.0', '{
    "volume": {"bankVolumeM3": "number"},
    "protectiveSystem": {"requirement": "string", "notes": "string"},
    "egress": {"egressRequired": "boolean", "maxLateralTravelM": "number?"},
    "atmosphere": {"depthTriggersEvaluation": "boolean"},
    "maxSlope": {"maxSlopeRatioHtoV": "number", "maxSlopeDegrees": "number"},
    "spoilSetback": {"compliant": "boolean", "minimumRequiredM": "number"}
  }'),
  ('manual-handling-niosh-rwl', '1.0.0', '{"nioshLift": {
    "recommendedWeightLimitKg": "number", "liftingIndex": "number?", "riskCategory": "string", "outOfRange": "boolean"
  }}'),
  ('lifting-sling-tension', '1.0.0', '{"slingTension": {
    "tensionPerLegKg": "number", "requiresEngineeringApproval": "boolean", "compliant": "boolean?"
  }}'),
  ('working-at-height-fall-clearance', '1.0.0', '{
    "fallProtectionTrigger": {"workingHeightM": "number", "triggerM": "number", "fallProtectionRequired": "boolean"},
    "fallClearance": {
      "requiredClearanceM": "number", "marginM": "number", "compliant": "boolean",
      "freeFallExceedsOshaLimit": "boolean", "decelerationDistanceExceedsOshaLimit": "boolean"
    }
  }'),
  ('hot-work-fire-watch', '1.0.0', '{"hotWorkFireWatch": {
    "fireWatchRequired": "boolean", "minimumFireWatchDurationAfterWorkMinutes": "number",
    "combustiblesMustBeRelocatedOrProtected": "boolean"
  }}'),
  ('chemicals-storage-segregation', '1.0.0', '{"storageCompatibility": {"compatible": "boolean", "reason": "string"}}'),
  ('confined-spaces-permit-determination', '1.0.0', '{"confinedSpaceDetermination": {
    "isPermitRequiredConfinedSpace": "boolean", "reasons": "array", "atmosphereHazardous": "boolean",
    "atmosphereHazardReasons": "array", "requiresMechanicalRetrievalDevice": "boolean"
  }}'),
  ('scaffolding-compliance-check', '1.0.0', '{"scaffoldCompliance": {
    "minimumRequiredCapacityKg": "number", "capacityCompliant": "boolean", "fallProtectionRequired": "boolean",
    "ladderOrStairAccessRequired": "boolean"
  }}'),
  ('electrical-gfci-compliance', '1.0.0', '{"gfciCompliance": {
    "ruleApplies": "boolean", "compliant": "boolean?", "reason": "string"
  }}'),
  ('concrete-masonry-limited-access-zone', '1.0.0', '{"masonryAccessZone": {
    "requiredZoneDistanceM": "number", "additionalBracingRequired": "boolean", "compliant": "boolean?"
  }}'),
  ('steel-erection-fall-protection-tier', '1.0.0', '{"steelErectionFallProtection": {
    "tier": "string", "twoStoryCaveatApplies": "boolean"
  }}'),
  ('steel-erection-connection-bolt-check', '1.0.0', '{"steelErectionBoltCheck": {
    "requiredBolts": "number", "compliant": "boolean", "requiresCompetentPersonReview": "boolean"
  }}'),
  ('demolition-chute-safety', '1.0.0', '{"demolitionChuteSafety": {
    "enclosedChuteRequired": "boolean", "chuteSectionMustBeFullyEnclosed": "boolean",
    "requiresControlledDischargeGate": "boolean"
  }}'),
  ('ladder-setup-compliance', '1.0.0', '{"ladderSetupCompliance": {
    "requiredBaseDistanceM": "number?", "actualAngleFromHorizontalDeg": "number?", "baseSetupCompliant": "boolean?",
    "landingExtensionCompliant": "boolean?", "minimumRequiredCapacityKg": "number?", "loadCapacityCompliant": "boolean?"
  }}'),
  ('power-line-clearance', '1.0.0', '{"powerLineClearance": {
    "requiresUtilityOrEngineerDetermination": "boolean", "tableAClearanceFt": "number?", "tableAClearanceM": "number?",
    "planningTriggerFt": "number?", "planningTriggerM": "number?", "withinPlanningTrigger": "boolean?",
    "clearanceCompliant": "boolean?"
  }}'),
  ('gas-cylinder-compliance', '1.0.0', '{"gasCylinderCompliance": {
    "requiredSeparationM": "number?", "storageSeparationCompliant": "boolean?", "hoseTestPressurePsi": "number?",
    "hoseTestPressureBar": "number?"
  }}'),
  ('tool-setup-compliance', '1.0.0', '{"toolSetupCompliance": {
    "cleaningAirCompliant": "boolean?", "nailerMuzzleSafetyDeviceRequired": "boolean?",
    "hoseFailureSafetyDeviceRequired": "boolean?", "sprayGunSafetyDeviceRequired": "boolean?",
    "wheelExposureCompliant": "boolean?", "workRestCompliant": "boolean?"
  }}'),
  ('noise-exposure', '1.0.0', '{"noiseExposure": {
    "exposureFraction": "number", "excludedHoursBelow90": "number", "exceedsHighestTableLevel": "boolean",
    "exposureCompliant": "boolean", "impulsePeakCompliant": "boolean?"
  }}'),
  ('flammable-liquids-compliance', '1.0.0', '{"flammableLiquidsCompliance": {
    "roomOutsideCabinetCompliant": "boolean?", "roomExtinguisherWithin3mOfDoorRequired": "boolean?",
    "cabinetCompliant": "boolean?", "cabinetCountCompliant": "boolean?", "outdoorPileCompliant": "boolean?",
    "outdoorPileDistanceCompliant": "boolean?", "transferSeparationRequired": "boolean?",
    "ignitionClearanceCompliant": "boolean?"
  }}'),
  ('silica-exposure', '1.0.0', '{"silicaExposure": {
    "twaUgM3": "number", "abovePel": "boolean", "atOrAboveActionLevel": "boolean", "monitoringAction": "string",
    "medicalSurveillanceRequired": "boolean?"
  }}');

update safety_calculator_versions set series = case calculator_key
  when 'noise-exposure' then 'segments'
  when 'silica-exposure' then 'samples'
end;

create table safety_calculations (
  id uuid primary key default gen_random_uuid(),
  task_id uuid not null references safety_tasks on delete cascade,
  calculator_version_id uuid not null references safety_calculator_versions,
  inputs jsonb not null,
  outputs jsonb not null,
  -- A calculation carries no id of its own, so a repeat is known by what it says.
  content_hash text not null generated always as (md5(inputs::text || outputs::text)) stored,
  computed_by uuid not null references users,
  computed_at timestamptz not null default now(),
  -- Tells the order even of those that came together.
  created_at timestamptz not null default clock_timestamp(),
  unique (task_id, calculator_version_id, content_hash)
);
create index on safety_calculations (calculator_version_id);
create index on safety_calculations (computed_by);

alter table safety_calculator_versions enable row level security;
alter table safety_calculations enable row level security;
create policy "members read the calculators" on safety_calculator_versions for select to authenticated
  using ((select private.my_organization()) is not null);
create policy "people read the calculations of their tasks" on safety_calculations for select to authenticated using (
  (select private.my_organization()) is not null and exists (select from safety_tasks where id = task_id)
);
grant select on safety_calculator_versions, safety_calculations to authenticated;

-- Whether an object has these fields, named with their types as `results` above names them. It may have more.
create function private.has_fields(p_object jsonb, p_fields jsonb) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select coalesce(jsonb_typeof(p_object) = 'object' and p_fields is not null and not exists (
    select from jsonb_each_text(p_fields) field (name, type)
    where case coalesce(jsonb_typeof(p_object -> name), 'null')
      when 'null' then type not like '%?'
      else jsonb_typeof(p_object -> name) <> rtrim(type, '?')
    end
  ), false)
$$;

-- Whether a calculator can have been given this: single values, and objects of numbers in its series.
create function private.are_inputs(p_inputs jsonb, p_series text) returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select private.has_fields(p_inputs, '{}') and not exists (
    select from jsonb_each(p_inputs) input (name, value)
    where jsonb_typeof(value) in ('object', 'array') and name is distinct from p_series
  ) and (p_series is null or (
    private.has_fields(p_inputs, jsonb_build_object(p_series, 'array')) and not exists (
      select from jsonb_path_query(p_inputs -> p_series, 'strict $[*]') measured
      where jsonb_typeof(measured) <> 'object'
        or jsonb_path_exists(measured, 'strict $.* ? (@.type() != "number")')
    )
  ))
$$;

-- Whether a result has the shape of its kind. What does not would break the page of whoever opens its task.
create function private.is_result(p_calculator safety_calculator_versions, p_inputs jsonb, p_outputs jsonb)
returns boolean
language sql immutable set search_path = public, pg_temp as $$
  select private.are_inputs(p_inputs, p_calculator.series)
    and private.has_fields(p_outputs, p_calculator.results -> (p_outputs ->> 'kind') || '{"governingLimits": "array?"}')
    and not exists (
      select from jsonb_path_query(p_outputs, '$.governingLimits[*]') entry
      where not private.has_fields(entry, '{
        "key": "string", "baseline": "number", "effective": "number", "governedBy": "string",
        "referenceTitle": "string?", "clause": "string?"
      }')
    )
$$;

-- Keeps a result with its task. A repeat, as after an answer that was lost, is answered with the one that is there.
create function record_norva_site_safety_calculation(
  p_task_id uuid, p_calculator_key text, p_calculator_version text, p_inputs jsonb, p_outputs jsonb
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_calculator safety_calculator_versions;
  v_status text;
  v_id uuid;
begin
  perform private.require_task_edit(p_task_id);
  select * into v_calculator from safety_calculator_versions
  where calculator_key = p_calculator_key and version = p_calculator_version and is_active;
  if v_calculator.id is null then
    raise exception 'CALCULATOR VERSION NOT FOUND OR NOT ACTIVE: % %', p_calculator_key, p_calculator_version;
  elsif not private.is_result(v_calculator, p_inputs, p_outputs) then
    raise exception 'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT';
  end if;
  select status into v_status from safety_tasks where id = p_task_id for share;
  insert into safety_calculations (task_id, calculator_version_id, inputs, outputs, computed_by)
  select p_task_id, v_calculator.id, p_inputs, p_outputs, me.id
  where v_status not in ('APPROVED', 'PUBLISHED', 'SUPERSEDED', 'VOID')
  on conflict (task_id, calculator_version_id, content_hash) do nothing
  returning id into v_id;
  if v_id is null then
    select id into v_id from safety_calculations
    where task_id = p_task_id and calculator_version_id = v_calculator.id
      and content_hash = md5(p_inputs::text || p_outputs::text);
  end if;
  if v_id is null then
    raise exception 'NO CALCULATION IS ADDED TO A TASK THAT IS APPROVED OR WITHDRAWN';
  end if;
  return json_build_object('success', true, 'calculationId', v_id);
end
$$;
grant execute on function record_norva_site_safety_calculation to authenticated;
