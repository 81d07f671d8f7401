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
  position int not null default 0,
  unique nulls not distinct (organization_id, code)
);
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
  -- The control that matters first comes first.
  position int not null default 0,
  unique nulls not distinct (organization_id, code)
);
create index on safety_controls (hazard_id, position);

create table safety_tasks (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  activity_key text not null references safety_activities,
  title text not null,
  description text,
  status text not null default 'DRAFT',
  country_code text,
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  deleted_at timestamptz
);
create index on safety_tasks (organization_id, created_at desc);
create index on safety_tasks (created_by);
create index on safety_tasks (project_id);
create index on safety_tasks (site_id);

insert into private.record_kinds (key, records) values ('TASK', 'safety_tasks');

alter table safety_activities enable row level security;
alter table safety_hazards enable row level security;
alter table safety_controls enable row level security;
alter table safety_tasks enable row level security;

create policy "people read their tasks and those shared with them" on safety_tasks for select to authenticated using (
  deleted_at is null
  and organization_id = (select private.my_organization())
  and (
    created_by = (select id from private.find_member())
    or (select role from private.find_member()) = 'owner'
    or id in (select private.records_shared_with_me('TASK'))
  )
);
grant select on safety_tasks to authenticated;
