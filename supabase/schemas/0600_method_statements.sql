-- How a piece of work is done, step by step, for a client to accept and a crew to understand.

-- What a step may involve whatever its activity is: dust, vehicles, the edge of the water. The words by which a
-- description is recognised stand with each. A keyword is found anywhere, so that "sea" would be found in "seal", and "حر"
-- in "محرك": such words are whole words, and count in questions alone.
create table safety_context_factors (
  key text primary key,
  category text not null,
  name_en text not null,
  name_ar text not null,
  keywords_en text[] not null default '{}',
  keywords_ar text[] not null default '{}',
  whole_words text[] not null default '{}',
  source_title text,
  sort_order int generated always as identity
);
alter table safety_context_factors enable row level security;
create policy "members read the factors" on safety_context_factors for select to authenticated
  using ((select private.my_organization()) is not null);

insert into safety_context_factors (key, category, name_en, name_ar, keywords_en, keywords_ar, source_title) values
  ('VEHICLES', 'MECHANICAL', 'Vehicles and moving plant', 'مركبات ومعدات متحركة', '{vehicle, truck, forklift, loader, excavator, dumper, traffic, reversing}', '{مركبة, سيارة, شاحنة, رافعة شوكية, لودر, حفار, قلاب, مرور}', '29 CFR 1926.601'),
  ('ROTATING_PARTS', 'MECHANICAL', 'Rotating and moving parts', 'أجزاء دوارة ومتحركة', '{rotating, conveyor, mixer, drill, saw, pulley, drive shaft, grinder}', '{دوارة, سير ناقل, سيور, خلاط, مثقاب, منشار, بكرة, عمود دوران, صاروخ}', '29 CFR 1910.212'),
  ('SHARP_EDGES', 'MECHANICAL', 'Sharp edges and points', 'حواف وأطراف حادة', '{sheet metal, blade, glass, rebar, cutting, sharp}', '{صاج, شفرة, زجاج, حديد تسليح, تقطيع, قطع المعدن, قطع المواسير, حادة}', '29 CFR 1926.95'),
  ('STORED_ENERGY', 'ENERGY', 'Stored energy', 'طاقة مخزنة', '{spring, capacitor, accumulator, counterweight, stored energy, under tension, tensioning}', '{نابض, زنبرك, مكثف, ثقل موازن, طاقة مخزنة, مشدود, شداد}', '29 CFR 1910.147'),
  ('PRESSURE', 'ENERGY', 'Pressure', 'ضغط', '{pressure, hydraulic, pneumatic, compressor, hoses, air hose, water hose, hydrotest, boiler}', '{ضغط, هيدروليك, هواء مضغوط, ضاغط, خرطوم, اختبار ضغط, غلاية}', '29 CFR 1926.306'),
  ('CHEMICALS', 'SUBSTANCE', 'Chemicals', 'كيماويات', '{chemical, acid, solvent, paint, epoxy, cleaning agent, resin, thinner}', '{كيماوي, حمض, مذيب, دهان, إيبوكسي, منظف, راتنج, تنر}', '29 CFR 1910.1200'),
  ('VIBRATION', 'PHYSICAL', 'Vibration', 'اهتزاز', '{vibration, jackhammer, breaker, compactor, vibrator}', '{اهتزاز, دقاق, شاكوش هدم, دكاك, هزاز}', 'ISO 5349-1'),
  ('HOT_SURFACES', 'PHYSICAL', 'Hot surfaces and materials', 'أسطح ومواد ساخنة', '{hot surface, bitumen, asphalt, steam, oven, heated}', '{سطح ساخن, بيتومين, أسفلت, بخار, فرن, تسخين}', 'ISO 13732-1'),
  ('LIGHTING', 'WORKPLACE', 'Poor light', 'إضاءة ضعيفة', '{night, dark, lighting, basement, tunnel}', '{الليل, ليلية, ظلام, إضاءة, بدروم, نفق}', '29 CFR 1926.56'),
  ('MANUAL_LOADS', 'PHYSICAL', 'Loads carried by hand', 'أحمال تُحمل باليد', '{carry, manual handling, by hand, bags, unload}', '{حمل يدوي, نقل يدوي, يدويًا, أكياس, تنزيل, تفريغ}', 'ISO 11228-1'),
  ('BIOLOGICAL', 'SUBSTANCE', 'Germs and contaminated material', 'ملوثات حيوية', '{sewage, waste water, mould, bird droppings, biological, septic}', '{صرف صحي, مجاري, عفن, مخلفات طيور, بيولوجي, بيارة}', '29 CFR 1910.1030'),
  ('FALLING_OBJECTS', 'MECHANICAL', 'Things that fall', 'أشياء تسقط', '{overhead, falling object, above, hoist, dismantle}', '{أعلى الرؤوس, سقوط أشياء, أعلى, ونش, فك}', '29 CFR 1926.501(c)'),
  ('FLYING_PARTICLES', 'MECHANICAL', 'Flying particles', 'شظايا وجسيمات متطايرة', '{grinding, chipping, blasting, nail gun, particles, sparks}', '{تجليخ, تكسير, سفع, مسدس مسامير, شظايا, شرر}', '29 CFR 1926.102'),
  ('ARC_RADIATION', 'PHYSICAL', 'Welding arc', 'إشعاع قوس اللحام', '{arc welding, welding, plasma cutting}', '{لحام كهربائي, لحام, قطع بالبلازما}', '29 CFR 1926.102(c)'),
  ('WELDING_FUMES', 'SUBSTANCE', 'Welding fumes', 'أدخنة اللحام', '{welding, soldering, fumes, galvanized}', '{لحام, أدخنة, مجلفن, قصدرة}', '29 CFR 1926.353'),
  ('NOISE', 'PHYSICAL', 'Noise', 'ضوضاء', '{noise, loud, generator, piling, breaker, compressor}', '{ضوضاء, صوت عال, مولد, خوازيق, دقاق, ضاغط}', '29 CFR 1926.52'),
  ('DUST', 'SUBSTANCE', 'Dust', 'غبار', '{dust, cement bag, bags of cement, mixing cement, sanding, sweeping, concrete cutting, silica}', '{غبار, أتربة, أسمنت, صنفرة, كنس, قص خرسانة, سيليكا}', '29 CFR 1926.1153'),
  ('FIRE', 'ENERGY', 'Things that burn', 'مواد قابلة للاحتراق', '{fire, fuel, diesel, timber, gas cylinder, flammable, insulation}', '{حريق, وقود, سولار, أخشاب, أسطوانة غاز, قابل للاشتعال, مواد عزل, عزل حراري}', '29 CFR 1926.150'),
  ('ELECTRICITY', 'ENERGY', 'Electric tools and cables', 'عدد وكابلات كهربائية', '{electric, cable, extension lead, extension cord, extension cable, panel, power tool, generator}', '{كهرباء, كهربائي, كابل, وصلة كهرب, توصيلات كهرب, لوحة, مولد}', '29 CFR 1926.404'),
  ('WATER', 'WORKPLACE', 'Beside or over water', 'بجوار المياه أو فوقها', '{quay, jetty, water edge, boat, canal, ponds, offshore, over water}', '{رصيف, مرسى, حافة المياه, قارب, ترعة, البحر, النهر}', '29 CFR 1926.106'),
  ('WEATHER', 'WORKPLACE', 'Wind, rain and storms', 'رياح وأمطار وعواصف', '{windy, high wind, strong wind, wind speed, rainfall, heavy rain, rainy, storm, outdoor, lightning, sandstorm}', '{رياح, الريح, هوا شديد, أمطار, عاصفة, مكشوف, البرق, رمال}', 'ISO 45001, 6.1.2'),
  ('HEAT', 'WORKPLACE', 'Heat and sun', 'حر وشمس', '{heat stress, in the sun, direct sun, sunlight, summer, hot weather, rooftop, on the roof, roofing}', '{الحر الشديد, موجة حر, شمس, الصيف, حرارة الجو, سطح المبنى}', 'ISO 7243'),
  ('SLIPS_TRIPS', 'WORKPLACE', 'Slipping and tripping', 'انزلاق وتعثر', '{slippery, wet floor, cables on the floor, stairs, walkway, housekeeping}', '{زلق, أرضية مبللة, كابلات على الأرض, على الدرج, صعود الدرج, ممر, نظافة الموقع}', '29 CFR 1926.25');
update safety_context_factors factor set whole_words = list.words
from (values
  ('ROTATING_PARTS', '{shaft, سير, عمود}'::text[]), ('SHARP_EDGES', '{حاد}'), ('STORED_ENERGY', '{tension, شد}'),
  ('PRESSURE', '{hose}'), ('LIGHTING', '{ليل}'), ('DUST', '{cement}'), ('ELECTRICITY', '{extension, وصلة}'),
  ('WATER', '{sea, pond, بحر, نهر}'), ('WEATHER', '{wind, rain, ريح, برق}'), ('HEAT', '{heat, sun, roof, حر, صيف}'),
  ('SLIPS_TRIPS', '{درج}')
) list (key, words)
where factor.key = list.key;

create table safety_method_statements (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  task_id uuid references safety_tasks,
  title text not null constraint "TITLE IS REQUIRED" check (title <> ''),
  status text not null default 'DRAFT' check (status in ('DRAFT', 'UNDER_REVIEW', 'REVISION_REQUIRED', 'APPROVED')),
  version int not null default 1,
  previous_version_id uuid references safety_method_statements,
  -- A later version has taken its place: nobody works by this one any more.
  is_superseded boolean not null default false,
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  project_name text,
  work_areas text,
  department text,
  project_description text,
  contractor_data jsonb,
  responsible_persons jsonb,
  work_team jsonb,
  equipment_ppe jsonb,
  -- In their order. A step keeps its id through every change, so that its hazards find it again.
  work_steps jsonb not null default '[]',
  chemicals_used jsonb,
  access_egress_method text,
  emergency_procedures text,
  required_ppe jsonb,
  vehicle_traffic_requirements text,
  waste_management_requirements text,
  environmental_controls jsonb,
  temporary_requirements text,
  other_notes text,
  client_requirements text,
  required_permit_activity_keys jsonb,
  form_details jsonb constraint "FORM DETAILS MUST BE AN OBJECT" check (jsonb_typeof(form_details) = 'object'),
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  approval_level text check (approval_level in ('SELF', 'FINAL')),
  final_approver_id uuid references users,
  approved_by uuid references users,
  approved_at timestamptz,
  revision_reason text,
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  -- Moves with every save: whoever began from an earlier state would overwrite what a colleague has written.
  edited_at timestamptz not null default now(),
  edited_by uuid references users,
  -- The page from which that was, by an id of its own.
  edited_in uuid,
  -- Who has written in this version, each with the moment of their last change, and when it was last sent back.
  edits jsonb not null default '{}',
  deleted_at timestamptz,
  deleted_by uuid references users,
  deletion_reason text
);
create index on safety_method_statements (organization_id, created_at desc);
create index on safety_method_statements (task_id);
create index on safety_method_statements (previous_version_id);
create index on safety_method_statements (project_id);
create index on safety_method_statements (site_id);
create index on safety_method_statements (created_by);
create index on safety_method_statements (final_approver_id);
create index on safety_method_statements (approved_by);
create index on safety_method_statements (reviewed_by);
create index on safety_method_statements (edited_by);
create index on safety_method_statements (deleted_by);
alter table safety_method_statements enable row level security;

insert into private.record_kinds (key, records, notified_as, writers, returned_status, counted_as) values (
  'METHOD_STATEMENT', 'safety_method_statements', 'METHOD_STATEMENT', '{admin, employee}', 'REVISION_REQUIRED',
  'methodStatements'
);

create policy "people read their method statements and those shared with them" on safety_method_statements
  for select to authenticated using (deleted_at is null and id in (select private.my_records('METHOD_STATEMENT')));
grant select on safety_method_statements, safety_context_factors to authenticated;

-- Whichever way a statement is sent or approved: there is something to approve.
create function private.require_work_steps() returns trigger
language plpgsql set search_path = public, pg_temp as $$
begin
  if new.work_steps = '[]' then
    raise exception 'ADD AT LEAST ONE WORK STEP BEFORE APPROVING THIS METHOD STATEMENT';
  end if;
  return new;
end
$$;
create trigger require_work_steps before update of status on safety_method_statements
  for each row when (new.status in ('UNDER_REVIEW', 'APPROVED')) execute function private.require_work_steps();

-- A statement with all its other versions.
create function private.versions_of_statement(p_statement uuid) returns setof uuid
language sql stable security definer set search_path = public, pg_temp as $$
  with recursive version as (
    select id, previous_version_id from safety_method_statements where id = p_statement
    union
    select other.id, other.previous_version_id from version
    join safety_method_statements other on other.previous_version_id = version.id or other.id = version.previous_version_id
  )
  select id from version
$$;

-- The later versions of a statement that are not deleted.
create function private.later_versions(p_statement safety_method_statements) returns setof safety_method_statements
language sql stable security definer set search_path = public, pg_temp as $$
  select * from safety_method_statements
  where id in (select private.versions_of_statement(p_statement.id)) and version > p_statement.version and deleted_at is null
$$;

-- The version of a statement by which people work now, also while somebody decides on it.
create function private.version_in_force(p_statement uuid) returns uuid
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return coalesce((
    select later.id from safety_method_statements statement cross join lateral private.later_versions(statement) later
    where statement.id = p_statement and statement.is_superseded and not later.is_superseded order by later.version limit 1
  ), p_statement);
end
$$;

-- The newest approved version is the one in force, also while somebody decides on it, and the one before it again when that
-- is sent back or deleted.
create function private.supersede_statement() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_earlier safety_method_statements;
begin
  for v_earlier in
    update safety_method_statements earlier set is_superseded = not is_superseded
    where id in (select private.versions_of_statement(new.id)) and version < new.version
      and is_superseded <> exists (
        select from private.later_versions(earlier) later
        -- One under review counts only if it was approved before: then it has replaced the version before it.
        where status = 'APPROVED' or status = 'UNDER_REVIEW' and (
          select is_superseded from safety_method_statements where id = later.previous_version_id
        )
      )
    returning *
  loop
    perform private.log_event(
      'METHOD_STATEMENT', v_earlier.id, 'STATUS_CHANGED', case when v_earlier.is_superseded then 'SUPERSEDED' else 'APPROVED' end
    );
  end loop;
  return null;
end
$$;
create trigger supersede_statement after update of status, deleted_at on safety_method_statements
  for each row when (new.previous_version_id is not null) execute function private.supersede_statement();

create function create_norva_site_safety_method_statement(
  p_title text, p_project_name text, p_work_areas text, p_project_description text, p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author('METHOD_STATEMENT');
begin
  return json_build_object('success', true, 'methodStatementId', private.save_row(
    me, 'safety_method_statements', null, jsonb_build_object(
      'title', p_title, 'projectName', p_project_name, 'workAreas', p_work_areas,
      'projectDescription', p_project_description, 'createdBy', me.id, 'clientCaptureId', p_capture_id
    ),
    '{title, project_name, work_areas, project_description, created_by}'
  ));
end
$$;

-- Begins a statement for a task: with its place, and its activity as the first step.
create function draft_norva_site_safety_method_statement(p_task_id uuid, p_title text, p_capture_id text default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author('METHOD_STATEMENT');
  v_task safety_tasks;
  v_id uuid := private.sent_before('safety_method_statements', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'methodStatementId', v_id);
  end if;
  select * into v_task from safety_tasks
  where id = p_task_id and organization_id = me.organization_id and deleted_at is null;
  if v_task.id is null then
    raise exception 'TASK NOT FOUND IN THIS ORGANIZATION';
  elsif private.record_access('TASK', p_task_id) is null then
    raise exception 'YOU DO NOT HAVE ACCESS TO THIS TASK';
  end if;
  insert into safety_method_statements (
    organization_id, task_id, title, project_id, site_id, project_name, project_description, work_steps, created_by
  )
  select
    me.organization_id, p_task_id, coalesce(private.typed(p_title), v_task.title), v_task.project_id, v_task.site_id,
    (select name from safety_projects where id = v_task.project_id), v_task.description, jsonb_build_array(jsonb_build_object(
      'id', gen_random_uuid(), 'sequenceNo', 1, 'description', v_task.title,
      'activityKeys', jsonb_build_array(v_task.activity_key), 'contextFactors', '[]'::jsonb
    )), me.id
  returning id into v_id;
  perform private.remember_sent('safety_method_statements', p_capture_id, v_id);
  return json_build_object('success', true, 'methodStatementId', v_id);
end
$$;

-- Begins a change of a statement, and answers its moment, the state from which the next one begins. `p_seen` is the one
-- from which the caller began. A later save from the same page, `p_page`, was theirs: its answer may have been lost.
create function private.edit_statement(p_id uuid, p_seen timestamptz, p_page uuid) returns timestamptz
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author('METHOD_STATEMENT');
  v_statement safety_method_statements;
begin
  perform private.require_edit('METHOD_STATEMENT', p_id);
  select * into v_statement from safety_method_statements where id = p_id for update;
  if v_statement.status not in ('DRAFT', 'REVISION_REQUIRED') then
    raise exception 'ONLY A DRAFT OR REVISION-REQUIRED METHOD STATEMENT CAN BE EDITED (current status: %)', v_statement.status;
  elsif v_statement.edited_at <> p_seen and (v_statement.edited_by <> me.id or v_statement.edited_in <> p_page) then
    raise exception 'SOMEONE ELSE HAS CHANGED THIS METHOD STATEMENT MEANWHILE; COPY YOUR TEXT AND LOAD IT AGAIN'
      using hint = 'OVERTAKEN';
  end if;
  update safety_method_statements set
    edited_at = clock_timestamp(), edited_by = me.id, edited_in = p_page, edits = private.with_edit(edits)
  where id = p_id returning * into v_statement;
  return v_statement.edited_at;
end
$$;

create function update_norva_site_safety_method_statement(
  p_method_statement_id uuid, p_fields jsonb, p_seen timestamptz default null, p_page uuid default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_now timestamptz := private.edit_statement(p_method_statement_id, p_seen, p_page);
begin
  perform private.save_row(
    me, 'safety_method_statements', p_method_statement_id, p_fields, '{
      project_name, work_areas, department, project_description, contractor_data, responsible_persons, work_team,
      equipment_ppe, access_egress_method, emergency_procedures, vehicle_traffic_requirements, form_details
    }'
  );
  return json_build_object('success', true, 'editedAt', v_now);
end
$$;

-- One step as it is stored. A new one gets its id here.
create function private.work_step(p_step jsonb, p_place bigint) returns jsonb
language plpgsql volatile set search_path = public, pg_temp as $$
declare
  v_unknown text;
begin
  if private.typed(p_step ->> 'description') is null then
    raise exception 'EVERY WORK STEP NEEDS A DESCRIPTION';
  elsif jsonb_typeof(p_step -> 'activityKeys') <> 'array' or jsonb_typeof(p_step -> 'contextFactors') <> 'array' then
    raise exception 'ACTIVITY KEYS AND CONTEXT FACTORS MUST BE LISTS';
  end if;
  select key into v_unknown from jsonb_array_elements_text(p_step -> 'activityKeys') key
  where key not in (select activity_key from safety_activities);
  if found then
    raise exception 'UNKNOWN ACTIVITY IN A WORK STEP: %', v_unknown;
  end if;
  select key into v_unknown from jsonb_array_elements_text(p_step -> 'contextFactors') key
  where key not in (select factor.key from safety_context_factors factor);
  if found then
    raise exception 'UNKNOWN CONTEXT FACTOR IN A WORK STEP: %', v_unknown;
  end if;
  return jsonb_build_object(
    'id', coalesce(private.typed(p_step ->> 'id')::uuid, gen_random_uuid()), 'sequenceNo', p_place,
    'description', private.typed(p_step ->> 'description'), 'activityKeys', coalesce(p_step -> 'activityKeys', '[]'),
    'contextFactors', coalesce(p_step -> 'contextFactors', '[]'), 'equipment', private.typed(p_step ->> 'equipment'),
    'location', private.typed(p_step ->> 'location'), 'notes', private.typed(p_step ->> 'notes')
  );
end
$$;

create function save_norva_site_safety_method_statement_steps(
  p_method_statement_id uuid, p_steps jsonb, p_seen timestamptz default null, p_page uuid default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_steps jsonb;
begin
  perform private.edit_statement(p_method_statement_id, p_seen, p_page);
  if jsonb_typeof(p_steps) is distinct from 'array' then
    raise exception 'WORK STEPS MUST BE A LIST';
  end if;
  select coalesce(jsonb_agg(private.work_step(step, place) order by place), '[]') into v_steps
  from jsonb_array_elements(p_steps) with ordinality listed (step, place);
  update safety_method_statements set work_steps = v_steps where id = p_method_statement_id;
  return json_build_object('success', true, 'workSteps', v_steps);
end
$$;

-- Approves a draft in its author's name, or decides one that was sent to the caller.
create function transition_norva_site_safety_method_statement_status(
  p_method_statement_id uuid, p_new_status text, p_reason text, p_seen jsonb default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_status text;
  v_edits jsonb;
begin
  perform private.access_to('METHOD_STATEMENT', p_method_statement_id);
  select status, edits into v_status, v_edits from safety_method_statements where id = p_method_statement_id for no key update;
  perform private.refuse_unseen(v_edits, p_seen);
  if v_status = 'UNDER_REVIEW' then
    perform private.decide_finally('METHOD_STATEMENT', p_method_statement_id, p_new_status, p_reason);
    update safety_method_statements set
      revision_reason = case when status <> 'APPROVED' then private.typed(p_reason) end,
      -- Whoever may edit it could otherwise approve it from a page that was read before.
      edits = edits || case when status <> 'APPROVED' then jsonb_build_object('SENT_BACK', clock_timestamp()) else '{}' end
    where id = p_method_statement_id;
  elsif p_new_status is distinct from 'APPROVED' or v_status = 'APPROVED' then
    raise exception 'CANNOT TRANSITION FROM % TO %', v_status, p_new_status;
  else
    perform private.author('METHOD_STATEMENT');
    if private.record_access('METHOD_STATEMENT', p_method_statement_id) = 'VIEW' then
      raise exception 'YOU DO NOT HAVE ACCESS TO APPROVE THIS METHOD STATEMENT';
    end if;
    update safety_method_statements set
      status = 'APPROVED', approval_level = 'SELF', approved_by = me.id, approved_at = now(), revision_reason = null
    where id = p_method_statement_id;
    perform private.log_event('METHOD_STATEMENT', p_method_statement_id, 'APPROVE', 'APPROVED', p_reason, 'SELF');
  end if;
  return json_build_object('success', true, 'newStatus', p_new_status);
end
$$;

-- Begins the next version of an approved statement, for the same people and with the same assets. The approved one stays
-- as it is.
create function revise_norva_site_safety_method_statement(p_method_statement_id uuid, p_reason text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.author('METHOD_STATEMENT');
  v_statement safety_method_statements;
  v_next uuid;
begin
  if private.access_to('METHOD_STATEMENT', p_method_statement_id) = 'VIEW' then
    raise exception 'YOU DO NOT HAVE ACCESS TO REVISE THIS METHOD STATEMENT';
  end if;
  select * into v_statement from safety_method_statements where id = p_method_statement_id for update;
  if v_statement.status <> 'APPROVED' then
    raise exception 'ONLY AN APPROVED METHOD STATEMENT CAN BE REVISED (current status: %)', v_statement.status;
  elsif private.typed(p_reason) is null then
    raise exception 'A REVISION REASON IS REQUIRED';
  elsif exists (select from private.later_versions(v_statement)) then
    raise exception 'THIS METHOD STATEMENT HAS A NEWER VERSION ALREADY';
  end if;
  insert into safety_method_statements
  select (jsonb_populate_record(v_statement, jsonb_build_object(
    'id', gen_random_uuid(), 'status', 'DRAFT', 'version', v_statement.version + 1, 'previous_version_id', p_method_statement_id,
    'reviewed_by', null, 'reviewed_at', null, 'approval_level', null, 'final_approver_id', null, 'approved_by', null,
    'approved_at', null, 'revision_reason', null, 'is_superseded', false, 'created_by', me.id, 'created_at', now(), 'edited_at', now(), 'edited_by', null, 'edited_in', null,
    'edits', '{}'::jsonb
  ))).*
  returning id into v_next;
  insert into safety_record_shares (record_type, record_id, user_id, permission, shared_by)
  select 'METHOD_STATEMENT', v_next, user_id, permission, shared_by from safety_record_shares
  where record_type = 'METHOD_STATEMENT' and record_id = p_method_statement_id
    and user_id not in (me.id, v_statement.created_by)
  union all
  select 'METHOD_STATEMENT', v_next, v_statement.created_by, 'APPROVE', me.id where v_statement.created_by <> me.id;
  insert into safety_asset_links (organization_id, equipment_id, method_statement_id, purpose)
  select organization_id, equipment_id, v_next, purpose from safety_asset_links
  where method_statement_id = p_method_statement_id;
  perform private.log_event('METHOD_STATEMENT', p_method_statement_id, 'REVISE', null, p_reason);
  return json_build_object('success', true, 'newMethodStatementId', v_next);
end
$$;

create function private.search_of_method_statements() returns setof private.findable
language sql stable as $$
  select 'METHOD_STATEMENT', id, title, project_name, concat_ws(' ', work_areas, project_description)
  from safety_method_statements where id in (select private.my_records('METHOD_STATEMENT'))
$$;

grant execute on function
  create_norva_site_safety_method_statement, draft_norva_site_safety_method_statement,
  update_norva_site_safety_method_statement, save_norva_site_safety_method_statement_steps,
  transition_norva_site_safety_method_statement_status, revise_norva_site_safety_method_statement
to authenticated;

-- The statement that a change names, and those by which the work that it touches is done, with the permits for that work.
create function private.statements_of_change(p_change uuid) returns table (id uuid, permits text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_named uuid := (select method_statement_id from safety_moc where safety_moc.id = p_change);
begin
  return query
  select v_named, null::text where v_named is not null
  union all
  select (permit).method_statement_id, string_agg((permit).permit_number, '، ' order by (permit).permit_number)
  from private.permits_of_change(p_change)
  where (permit).method_statement_id not in (select private.versions_of_statement(v_named))
  group by 1;
end
$$;

create function private.impacts_of_method_statements(p_change uuid) returns setof private.impact
language sql stable security definer set search_path = public, pg_temp as $$
  select
    'METHOD_STATEMENT', statement.id, null::uuid, concat(title, ' · v', version), null,
    case when permits is null then 'NAMED' else 'DESCRIBES' end, permits
  from private.statements_of_change(p_change) join safety_method_statements statement using (id)
  where deleted_at is null
$$;

create function private.outcome_for_method_statement(p_id uuid, p_permit uuid, p_since timestamptz) returns text
language sql stable security definer set search_path = public, pg_temp as $$
  select 'APPROVED' from safety_method_statements
  where id in (select private.versions_of_statement(p_id)) and status = 'APPROVED' and approved_at > p_since limit 1
$$;
