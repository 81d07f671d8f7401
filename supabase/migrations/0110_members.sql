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

create table organizations (
  id uuid primary key default gen_random_uuid(),
  organization_code text not null unique,
  name text not null,
  status text not null default 'ACTIVE',
  logo_url text,
  created_at timestamptz not null default now()
);

create table organization_settings (
  organization_id uuid primary key references organizations on delete cascade,
  country_code text not null default 'EG'
);

-- Staff. Who has left stays on record: `suspended`, never deleted.
create table users (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  auth_user_id uuid unique references auth.users on delete set null,
  email text not null unique check (email = lower(email)),
  full_name text not null,
  status text not null default 'invited' check (status in ('invited', 'active', 'suspended')),
  -- An owner's role is `admin`; this flag adds what only an owner may do.
  is_owner boolean not null default false,
  role_id uuid not null references roles,
  avatar_url text,
  created_at timestamptz not null default now()
);
create index on users (organization_id, created_at);
create index on users (role_id);
