-- Every machine, tool and device whose condition somebody has to know. What has no organisation is built in: everybody
-- reads it, and nobody changes it.

create table safety_asset_families (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  code text not null constraint "CODE AND NAME ARE REQUIRED" check (code <> '' and name <> ''),
  name text not null,
  name_ar text,
  is_active boolean not null default true,
  created_at timestamptz not null default now(),
  constraint "THIS CODE IS ALREADY USED" unique nulls not distinct (organization_id, code)
);

create table safety_asset_types (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  family_id uuid not null references safety_asset_families,
  code text not null constraint "CODE AND NAME ARE REQUIRED" check (code <> '' and name <> ''),
  name text not null,
  name_ar text,
  is_active boolean not null default true,
  created_at timestamptz not null default now(),
  constraint asset_type_code unique nulls not distinct (organization_id, code)
);
comment on constraint asset_type_code on safety_asset_types is 'THIS CODE IS ALREADY USED';
create index on safety_asset_types (family_id);

-- What the assets of a type need, unless one is treated otherwise. An organisation's own row replaces the built-in one.
create table safety_asset_type_settings (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  asset_type_id uuid not null references safety_asset_types,
  inspection_required boolean not null default true,
  calibration_required boolean not null default false,
  calibration_interval_days int constraint "A VALUE IS OUT OF RANGE" check (calibration_interval_days between 1 and 3660),
  -- Whether the assets may not be used while their calibration is missing, expired or failed.
  calibration_blocks_use boolean not null default false,
  unique nulls not distinct (organization_id, asset_type_id),
  constraint "A CALIBRATION INTERVAL IS REQUIRED WHEN CALIBRATION IS REQUIRED"
    check (not calibration_required or calibration_interval_days is not null)
);
create index on safety_asset_type_settings (asset_type_id);
alter table safety_asset_type_settings enable row level security;

create table safety_equipment (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  asset_type_id uuid not null references safety_asset_types,
  name text not null constraint "ASSET NAME IS REQUIRED" check (name <> ''),
  -- The organisation's own number, as it stands on the machine.
  asset_code text,
  serial_number text,
  manufacturer text,
  model text,
  project_id uuid references safety_projects,
  site_id uuid references safety_sites,
  department_area text,
  owner_contractor text,
  -- Whose it is, when the owner is a registered contractor.
  contractor_id uuid references contractors,
  installation_date date,
  responsible_user_id uuid references users,
  -- What people have decided. Whether it may be used follows from more than that: `private.asset_states`.
  lifecycle_status text not null default 'IN_SERVICE' constraint "INVALID LIFECYCLE STATUS" check (
    lifecycle_status in ('IN_SERVICE', 'UNDER_MAINTENANCE', 'OUT_OF_SERVICE', 'RETIRED')
  ),
  notes text,
  safe_working_load numeric constraint "THE SAFE WORKING LOAD MUST BE ABOVE ZERO" check (safe_working_load > 0),
  safe_working_load_unit text constraint "INVALID UNIT" check (safe_working_load_unit in ('t', 'kg')),
  examination_basis text constraint "INVALID EXAMINATION BASIS" check (
    examination_basis in ('SIX_MONTHS', 'TWELVE_MONTHS', 'WRITTEN_SCHEME', 'AFTER_INSTALLATION', 'EXCEPTIONAL')
  ),
  -- Without a value of its own an asset follows its type.
  inspection_required boolean,
  calibration_required boolean,
  calibration_interval_days int constraint "A VALUE IS OUT OF RANGE" check (calibration_interval_days between 1 and 3660),
  calibration_responsible_user_id uuid references users,
  created_by uuid references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  deleted_at timestamptz
);
create unique index on safety_equipment (organization_id, lower(asset_code));
create index on safety_equipment (organization_id, name);
create index on safety_equipment (asset_type_id);
create index on safety_equipment (project_id);
create index on safety_equipment (site_id);
create index on safety_equipment (contractor_id);
create index on safety_equipment (responsible_user_id);
create index on safety_equipment (calibration_responsible_user_id);
create index on safety_equipment (created_by);
alter table safety_equipment enable row level security;
create policy "members read their assets" on safety_equipment for select to authenticated
  using (organization_id = (select private.my_organization()) and deleted_at is null);
grant select on safety_equipment to authenticated;

-- What a machine or sling lifts at most; null where nobody has entered it with its unit.
create function private.lifts_kg(p_asset safety_equipment) returns numeric
language sql immutable as $$
  select p_asset.safe_working_load * case p_asset.safe_working_load_unit when 't' then 1000 when 'kg' then 1 end
$$;

-- None is changed or removed: a renewed one is added, and the newest of each kind counts.
create table safety_equipment_certificates (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  equipment_id uuid not null references safety_equipment,
  certificate_type text not null constraint "CERTIFICATE TYPE IS REQUIRED" check (certificate_type <> ''),
  certificate_number text,
  issued_by text,
  issued_at date,
  expires_at date,
  -- Whether the asset may not be used once it has expired.
  is_asset_use_blocking boolean not null default false,
  evidence_id uuid references safety_evidence,
  created_by uuid references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  constraint "EXPIRY DATE IS BEFORE ISSUE DATE" check (issued_at <= expires_at)
);
create index on safety_equipment_certificates (organization_id);
create index on safety_equipment_certificates (equipment_id);
create index on safety_equipment_certificates (evidence_id);
create index on safety_equipment_certificates (created_by);

create table safety_asset_calibrations (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  equipment_id uuid not null references safety_equipment,
  calibrated_at date not null,
  result text not null constraint "INVALID CALIBRATION RESULT" check (result in ('PASS', 'OUT_OF_TOLERANCE', 'FAILED')),
  next_due_at date,
  provider_name text,
  certificate_number text,
  performed_by_name text,
  performed_by_job_title text,
  notes text,
  certificate_evidence_id uuid references safety_evidence,
  recorded_by uuid references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  constraint "THE NEXT CALIBRATION DATE MUST BE AFTER THE CALIBRATION DATE" check (calibrated_at < next_due_at)
);
create index on safety_asset_calibrations (organization_id);
create index on safety_asset_calibrations (equipment_id, calibrated_at desc, created_at desc);
create index on safety_asset_calibrations (certificate_evidence_id);
create index on safety_asset_calibrations (recorded_by);

-- The assets that a task or a method statement needs.
create table safety_asset_links (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  equipment_id uuid not null references safety_equipment,
  task_id uuid references safety_tasks,
  method_statement_id uuid,
  purpose text,
  created_by uuid references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  constraint "LINK TO EXACTLY ONE OF TASK OR METHOD STATEMENT" check (num_nonnulls(task_id, method_statement_id) = 1),
  constraint "THIS ASSET IS ALREADY LINKED" unique nulls not distinct (equipment_id, task_id, method_statement_id)
);
create index on safety_asset_links (organization_id);
create index on safety_asset_links (task_id);
create index on safety_asset_links (method_statement_id);
create index on safety_asset_links (created_by);
alter table safety_asset_links enable row level security;

insert into private.record_kinds (
  key, other_names, records, name_column, mark, heading, heading_ar, counted_as, counted_when, readers
) values (
  'EQUIPMENT', '{ASSET}', 'safety_equipment', 'name', 'asset_code',
  '(select name from safety_asset_types where id = record.asset_type_id)',
  '(select name_ar from safety_asset_types where id = record.asset_type_id)',
  'assets', 'lifecycle_status <> ''RETIRED''', '{admin, employee, supervisor, reviewer, viewer}'
);
