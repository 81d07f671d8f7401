-- What may be planned, with the dangers that each activity brings and what is done against them.
-- Rows without an organisation are built in: read by everyone, changed by nobody.
create table safety_activities (
  activity_key text primary key,
  name text not null,
  name_ar text not null,
  is_available boolean not null default true
);

insert into safety_activities (activity_key, name, name_ar) values
  ('EXCAVATION', 'Excavation', 'أعمال الحفر'),
  ('MANUAL_HANDLING', 'Manual Handling', 'المناولة اليدوية'),
  ('LIFTING', 'Lifting Operations', 'عمليات الرفع'),
  ('WORKING_AT_HEIGHT', 'Working at Height', 'العمل على ارتفاع'),
  ('HOT_WORK', 'Hot Work', 'الأعمال الساخنة'),
  ('ISOLATION', 'Isolation (Lockout/Tagout)', 'عزل مصادر الطاقة (الإقفال ووضع البطاقات)'),
  ('CHEMICALS', 'Chemicals', 'المواد الكيميائية'),
  ('CONFINED_SPACES', 'Confined Spaces', 'الأماكن المحصورة'),
  ('SCAFFOLDING', 'Scaffolding', 'السقالات'),
  ('ELECTRICAL', 'Electrical', 'الأعمال الكهربائية'),
  ('CONCRETE_MASONRY', 'Concrete/Masonry', 'أعمال الخرسانة والمباني'),
  ('STEEL_ERECTION', 'Steel Erection', 'تركيب المنشآت المعدنية'),
  ('DEMOLITION', 'Demolition', 'أعمال الهدم'),
  ('LADDERS_STAIRWAYS', 'Ladders/Stairways', 'السلالم'),
  ('VEHICLES', 'Vehicles/Heavy Equipment', 'المركبات والمعدات الثقيلة'),
  ('POWER_LINES_UTILITIES', 'Power Lines/Underground Utilities', 'خطوط الكهرباء والمرافق المدفونة'),
  ('GAS_CYLINDERS', 'Gas Cylinders', 'أسطوانات الغاز'),
  ('HAND_POWER_TOOLS', 'Hand and Power Tools', 'العدد اليدوية والكهربائية'),
  ('NOISE', 'Noise Exposure', 'التعرض للضوضاء'),
  ('FLAMMABLE_LIQUIDS', 'Flammable Liquids', 'السوائل القابلة للاشتعال'),
  ('SILICA_DUST', 'Respirable Crystalline Silica (Dust)', 'غبار السيليكا المتبلورة القابل للاستنشاق');

create table safety_hazards (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  activity_key text not null references safety_activities,
  code text not null,
  title text not null,
  title_ar text,
  description text,
  description_ar text,
  -- From 1 for first aid to 5 for death: where the rating of a risk begins.
  worst_severity int not null default 5 check (worst_severity between 1 and 5),
  position int not null default 0,
  -- What was replaced stays for the records that name it.
  is_current boolean not null default true
);
create unique index on safety_hazards (organization_id, code) nulls not distinct where is_current;
create index on safety_hazards (activity_key, position);

create table safety_controls (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  hazard_id uuid not null references safety_hazards,
  code text not null,
  title text not null,
  title_ar text,
  description text,
  description_ar text,
  -- Its level in the hierarchy of controls.
  type text check (type in ('ELIMINATION', 'SUBSTITUTION', 'ENGINEERING', 'ADMINISTRATIVE', 'PPE')),
  -- The control that matters first comes first.
  position int not null default 0,
  unique (hazard_id, code)
);
create index on safety_controls (hazard_id, position);

create table safety_tasks (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  activity_key text not null references safety_activities,
  title text not null,
  description text,
  status text not null default 'DRAFT' check (status in (
    'DRAFT', 'AI_ANALYZED', 'READY_FOR_REVIEW', 'REVIEW_IN_PROGRESS', 'CHANGES_REQUESTED', 'APPROVED', 'PUBLISHED',
    'SUPERSEDED', 'VOID'
  )),
  country_code text not null default 'EG',
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  created_by uuid not null references users,
  -- What the device called it, by which a repeat is known.
  capture_id text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  deleted_at timestamptz,
  unique (created_by, capture_id)
);
create index on safety_tasks (organization_id, created_at desc);
create index on safety_tasks (project_id);
create index on safety_tasks (site_id);

insert into private.record_kinds (key, records, heading, counted_as)
values ('TASK', 'safety_tasks', 'activity_key', 'tasks');

-- What the activity's form asked, in its order.
create table safety_task_activities (
  task_id uuid not null references safety_tasks on delete cascade,
  field_key text not null,
  field_value jsonb not null,
  position int not null,
  primary key (task_id, field_key)
);

create table safety_task_hazards (
  task_id uuid not null references safety_tasks on delete cascade,
  hazard_id uuid not null references safety_hazards,
  applicable boolean not null default true,
  position int not null,
  primary key (task_id, hazard_id)
);
create index on safety_task_hazards (hazard_id);

create table safety_task_controls (
  task_id uuid not null references safety_tasks on delete cascade,
  control_id uuid not null references safety_controls,
  applied boolean not null default true,
  position int not null,
  primary key (task_id, control_id)
);
create index on safety_task_controls (control_id);

alter table safety_activities enable row level security;
alter table safety_hazards enable row level security;
alter table safety_controls enable row level security;
alter table safety_tasks enable row level security;
alter table safety_task_activities enable row level security;
alter table safety_task_hazards enable row level security;
alter table safety_task_controls enable row level security;

create policy "members read the activities" on safety_activities for select to authenticated
  using ((select private.my_organization()) is not null);
create policy "members read built-in hazards and their own" on safety_hazards for select to authenticated
  using (
    organization_id = (select private.my_organization())
    or organization_id is null and (select private.my_organization()) is not null
  );
create policy "members read built-in controls and their own" on safety_controls for select to authenticated
  using (
    organization_id = (select private.my_organization())
    or organization_id is null and (select private.my_organization()) is not null
  );

create policy "people read their tasks and those shared with them" on safety_tasks for select to authenticated using (
  deleted_at is null
  and organization_id = (select private.my_organization())
  and (
    created_by = (select id from private.find_member())
    or (select role from private.find_member()) = 'owner'
    or id in (select private.records_shared_with_me('TASK'))
  )
);

-- What belongs to a task is seen by whoever sees the task: the policy above decides here too.
create policy "people read the fields of their tasks" on safety_task_activities for select to authenticated using (
  (select private.my_organization()) is not null and exists (select from safety_tasks where id = task_id)
);
create policy "people read the hazards of their tasks" on safety_task_hazards for select to authenticated using (
  (select private.my_organization()) is not null and exists (select from safety_tasks where id = task_id)
);
create policy "people read the controls of their tasks" on safety_task_controls for select to authenticated using (
  (select private.my_organization()) is not null and exists (select from safety_tasks where id = task_id)
);

grant select on
  safety_activities, safety_hazards, safety_controls, safety_tasks,
  safety_task_activities, safety_task_hazards, safety_task_controls
to authenticated;

-- Refuses whoever may not change this task. To those who cannot see it, it does not exist.
create function private.require_task_edit(p_task_id uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if private.record_access('TASK', p_task_id) is null then
    raise exception 'TASK NOT FOUND IN THIS ORGANIZATION';
  end if;
  perform private.require_edit('TASK', p_task_id);
end
$$;

-- Gives a task the dangers that its activity brings, each with what is done against it.
create function private.attach_hazards(p_task safety_tasks) returns void
language sql set search_path = public, pg_temp as $$
  with attached as (
    insert into safety_task_hazards (task_id, hazard_id, position)
    select p_task.id, id, row_number() over (order by position, code)
    from safety_hazards
    where activity_key = p_task.activity_key and is_current
      and coalesce(organization_id, p_task.organization_id) = p_task.organization_id
    returning hazard_id, position
  )
  insert into safety_task_controls (task_id, control_id, position)
  select p_task.id, id, row_number() over (order by attached.position, safety_controls.position, code)
  from attached join safety_controls using (hazard_id)
  where coalesce(organization_id, p_task.organization_id) = p_task.organization_id
$$;

-- Plans a job. `p_context` is what the activity's form asked, in the order of its fields. A repeat under the same
-- `p_capture_id`, as after an answer that was lost, is answered with the task that is there.
create function create_norva_site_safety_task(
  p_activity_key text,
  p_title text,
  p_site_id uuid default null,
  p_description text default null,
  p_context json default '{}',
  p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_task safety_tasks;
begin
  if not exists (select from safety_activities where activity_key = p_activity_key and is_available) then
    raise exception 'ACTIVITY NOT AVAILABLE: %', p_activity_key;
  elsif private.typed(p_title) is null then
    raise exception 'TITLE IS REQUIRED';
  elsif json_typeof(p_context) <> 'object' then
    raise exception 'FORM DETAILS MUST BE AN OBJECT';
  end if;
  perform private.check_place(me, p_site => p_site_id);
  insert into safety_tasks (
    organization_id, activity_key, title, description, site_id, country_code, created_by, capture_id
  )
  select me.organization_id, p_activity_key, private.typed(p_title), private.typed(p_description), p_site_id,
    country_code, me.id, p_capture_id
  from organization_settings where organization_id = me.organization_id
  on conflict (created_by, capture_id) do nothing
  returning * into v_task;
  if found then
    insert into safety_task_activities (task_id, field_key, field_value, position)
    select v_task.id, key, value, ordinality from json_each(p_context) with ordinality;
    perform private.attach_hazards(v_task);
  end if;
  return json_build_object('success', true, 'taskId', coalesce(
    v_task.id, (select id from safety_tasks where created_by = me.id and capture_id = p_capture_id)
  ));
end
$$;

create function private.search_of_tasks() returns setof private.findable
language sql stable as $$
  select 'TASK', id, title, null, description from safety_tasks where id in (select private.my_records('TASK'))
$$;

grant execute on function create_norva_site_safety_task to authenticated;
