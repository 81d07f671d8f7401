create table organizations (
  id uuid primary key default gen_random_uuid(),
  organization_code text not null unique,
  name text not null,
  status text not null default 'ACTIVE',
  logo_url text,
  created_at timestamptz not null default now()
);

create table safety_country_profiles (
  country_code text primary key check (country_code ~ '^[A-Z]{2}$'),
  name text not null,
  -- Where the days of its organisations begin.
  time_zone text not null check (now() at time zone time_zone is not null)
);

insert into safety_country_profiles (country_code, name, time_zone) values
  ('AE', 'UAE', 'Asia/Dubai'),
  ('EG', 'Egypt', 'Africa/Cairo'),
  ('QA', 'Qatar', 'Asia/Qatar'),
  ('SA', 'Saudi Arabia', 'Asia/Riyadh'),
  ('US', 'United States', 'America/New_York');

create table organization_settings (
  organization_id uuid primary key references organizations on delete cascade,
  country_code text not null default 'EG' references safety_country_profiles
);

create table roles (
  id uuid primary key default gen_random_uuid(),
  role_key text not null unique,
  name text not null
);

insert into roles (role_key, name) values
  ('admin', 'Admin / HSE manager'),
  ('employee', 'User / HSE engineer'),
  ('supervisor', 'Site supervisor'),
  ('reviewer', 'Reviewer'),
  ('viewer', 'Viewer (read only)'),
  ('work_supervisor', 'Work supervisor (permits only)');

-- What people do on site. It limits which roles they may hold and grants nothing by itself.
create table job_functions (
  key text primary key,
  name_en text not null,
  name_ar text not null,
  contractor_side boolean not null default false,
  allowed_roles text[] not null,
  position int not null
);

insert into job_functions (position, key, name_en, name_ar, contractor_side, allowed_roles) values
  (1, 'SAFETY_MANAGER', 'Safety manager', 'مدير السلامة', false, '{admin}'),
  (2, 'SAFETY_OFFICER', 'Safety officer', 'مسؤول السلامة', false, '{admin, employee, supervisor}'),
  (3, 'HSE_ENGINEER', 'HSE engineer', 'مهندس السلامة والصحة المهنية', false, '{admin, employee}'),
  (4, 'PERMIT_APPROVER', 'Permit approver', 'معتمِد تصاريح العمل', false, '{admin, employee, supervisor}'),
  (5, 'AREA_MANAGER', 'Area manager', 'مدير المنطقة', false, '{admin, employee, supervisor, work_supervisor}'),
  (6, 'AREA_RESPONSIBLE', 'Area responsible', 'مسؤول المنطقة', false, '{employee, supervisor, work_supervisor}'),
  (7, 'SITE_ENGINEER', 'Site engineer', 'مهندس الموقع', false, '{employee, supervisor, viewer, work_supervisor}'),
  (8, 'SITE_SUPERVISOR', 'Site supervisor', 'مشرف الموقع', false, '{supervisor, work_supervisor}'),
  (9, 'CONSULTANT', 'Consultant', 'استشاري', false, '{reviewer, viewer}'),
  (10, 'CLIENT_REPRESENTATIVE', 'Client representative', 'ممثل العميل', false, '{viewer}'),
  (11, 'CONTRACTOR_SAFETY_OFFICER', 'Contractor safety officer', 'مسؤول سلامة المقاول', true, '{work_supervisor}'),
  (12, 'CONTRACTOR_REQUESTER', 'Contractor permit requester', 'طالب التصاريح لدى المقاول', true, '{work_supervisor}');

create table contractors (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  name text not null,
  status text not null default 'ACTIVE' check (status in ('ACTIVE', 'RESTRICTED', 'SUSPENDED', 'EXCLUDED', 'INACTIVE'))
);
create index on contractors (organization_id);

-- Staff. Whoever leaves is suspended and stays on record.
create table users (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  auth_user_id uuid unique references auth.users on delete set null,
  -- Several organisations may invite the same person, who joins one.
  email text not null check (email = lower(email)),
  full_name text not null,
  status text not null default 'invited' check (status in ('invited', 'active', 'suspended')),
  -- Owners hold the role `admin`; this flag adds what only an owner may do.
  is_owner boolean not null default false,
  role_id uuid not null references roles,
  job_function text references job_functions,
  contractor_id uuid references contractors,
  avatar_url text,
  created_at timestamptz not null default now(),
  unique (email, organization_id)
);
create index on users (organization_id, created_at);
create index on users (role_id);
create index on users (contractor_id);

-- People of a contractor, who see the contractor's portal and nothing else.
create table contractor_users (
  id uuid primary key default gen_random_uuid(),
  contractor_id uuid not null references contractors,
  auth_user_id uuid unique references auth.users on delete set null,
  email text not null check (email = lower(email)),
  full_name text not null,
  status text not null default 'invited' check (status in ('invited', 'active', 'disabled')),
  activated_at timestamptz,
  created_at timestamptz not null default now(),
  unique (email, contractor_id)
);
create index on contractor_users (contractor_id);

alter table organizations enable row level security;
alter table organization_settings enable row level security;
alter table safety_country_profiles enable row level security;
alter table roles enable row level security;
alter table job_functions enable row level security;
alter table contractors enable row level security;
alter table users enable row level security;
alter table contractor_users enable row level security;
