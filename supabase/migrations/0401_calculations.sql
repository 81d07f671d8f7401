-- Checks of a task against the limits that govern it. The browser calculates; what it found is kept as it was found.
create table safety_calculator_versions (
  id uuid primary key default gen_random_uuid(),
  calculator_key text not null,
  version text not null,
  -- The kinds of result that it gives.
  output_kinds text[] not null,
  is_active boolean not null default true,
  unique (calculator_key, version)
);

insert into safety_calculator_versions (calculator_key, version, output_kinds) values
  ('excavation-core', '1.0.0', '{volume, protectiveSystem, egress, atmosphere, maxSlope, spoilSetback}'),
  ('manual-handling-niosh-rwl', '1.0.0', '{nioshLift}'),
  ('lifting-sling-tension', '1.0.0', '{slingTension}'),
  ('working-at-height-fall-clearance', '1.0.0', '{fallProtectionTrigger, fallClearance}'),
  ('hot-work-fire-watch', '1.0.0', '{hotWorkFireWatch}'),
  ('chemicals-storage-segregation', '1.0.0', '{storageCompatibility}'),
  ('confined-spaces-permit-determination', '1.0.0', '{confinedSpaceDetermination}'),
  ('scaffolding-compliance-check', '1.0.0', '{scaffoldCompliance}'),
  ('electrical-gfci-compliance', '1.0.0', '{gfciCompliance}'),
  ('concrete-masonry-limited-access-zone', '1.0.0', '{masonryAccessZone}'),
  ('steel-erection-fall-protection-tier', '1.0.0', '{steelErectionFallProtection}'),
  ('steel-erection-connection-bolt-check', '1.0.0', '{steelErectionBoltCheck}'),
  ('demolition-chute-safety', '1.0.0', '{demolitionChuteSafety}'),
  ('ladder-setup-compliance', '1.0.0', '{ladderSetupCompliance}'),
  ('power-line-clearance', '1.0.0', '{powerLineClearance}'),
  ('gas-cylinder-compliance', '1.0.0', '{gasCylinderCompliance}'),
  ('tool-setup-compliance', '1.0.0', '{toolSetupCompliance}'),
  ('noise-exposure', '1.0.0', '{noiseExposure}'),
  ('flammable-liquids-compliance', '1.0.0', '{flammableLiquidsCompliance}'),
  ('silica-exposure', '1.0.0', '{silicaExposure}');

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

-- Keeps a result with its task. A repeat, as after an answer that was lost, is answered with the one that is there.
create function record_norva_site_safety_calculation(
  p_task_id uuid, p_calculator_key text, p_calculator_version text, p_inputs jsonb, p_outputs jsonb
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_calculator safety_calculator_versions;
  v_id uuid;
begin
  perform private.require_task_edit(p_task_id);
  select * into v_calculator from safety_calculator_versions
  where calculator_key = p_calculator_key and version = p_calculator_version and is_active;
  if v_calculator.id is null then
    raise exception 'CALCULATOR VERSION NOT FOUND OR NOT ACTIVE: % %', p_calculator_key, p_calculator_version;
  elsif jsonb_typeof(p_inputs) is distinct from 'object'
    or (p_outputs ->> 'kind' = any (v_calculator.output_kinds)) is not true then
    raise exception 'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT';
  end if;
  insert into safety_calculations (task_id, calculator_version_id, inputs, outputs, computed_by)
  values (p_task_id, v_calculator.id, p_inputs, p_outputs, me.id)
  on conflict (task_id, calculator_version_id, content_hash) do nothing
  returning id into v_id;
  if v_id is null then
    select id into v_id from safety_calculations
    where task_id = p_task_id and calculator_version_id = v_calculator.id
      and content_hash = md5(p_inputs::text || p_outputs::text);
  end if;
  return json_build_object('success', true, 'calculationId', v_id);
end
$$;
grant execute on function record_norva_site_safety_calculation to authenticated;
