-- Checklists by type of asset, how often they are gone through, and what was found.

-- A changed checklist is a new version: inspections keep the one by which they were made.
create table safety_inspection_templates (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  asset_type_id uuid not null references safety_asset_types,
  name text not null constraint "TEMPLATE NAME IS REQUIRED" check (name <> ''),
  name_ar text,
  version int not null default 1,
  status text not null default 'ACTIVE' check (status in ('DRAFT', 'ACTIVE', 'RETIRED')),
  -- By which standard or manual a built-in one was written.
  source_note text,
  created_by uuid references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  unique nulls not distinct (organization_id, asset_type_id, version)
);
create unique index on safety_inspection_templates (organization_id, asset_type_id) nulls not distinct
  where status = 'ACTIVE';
create index on safety_inspection_templates (asset_type_id);
create index on safety_inspection_templates (created_by);

create table safety_inspection_template_items (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  template_id uuid not null references safety_inspection_templates,
  position int not null,
  name text not null check (name <> ''),
  name_ar text,
  description text,
  answer_type text not null default 'PASS_FAIL' constraint "INVALID ANSWER TYPE" check (
    answer_type in ('PASS_FAIL', 'NUMERIC', 'TEXT', 'DATE', 'ATTACHMENT', 'PHOTO', 'SIGNATURE')
  ),
  is_required boolean not null default true,
  -- What it means when the item fails.
  impact text not null default 'CORRECTIVE_ACTION_REQUIRED' constraint "INVALID IMPACT" check (impact in (
    'INFORMATIONAL', 'OBSERVATION', 'CORRECTIVE_ACTION_REQUIRED', 'PERMIT_BLOCKING', 'ASSET_USE_BLOCKING'
  )),
  evidence_required boolean not null default false,
  certificate_required boolean not null default false,
  unique (template_id, position)
);
create index on safety_inspection_template_items (organization_id);

-- For one asset, or for all of a type. An organisation's own replaces the built-in one.
create table safety_inspection_schedules (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  equipment_id uuid unique references safety_equipment,
  asset_type_id uuid references safety_asset_types,
  frequency text not null constraint "INVALID FREQUENCY" check (frequency in (
    'DAILY', 'WEEKLY', 'MONTHLY', 'QUARTERLY', 'ANNUAL', 'BEFORE_USE', 'AFTER_REPAIR', 'AFTER_INCIDENT',
    'AFTER_RELOCATION', 'BEFORE_CRITICAL_ACTIVITY', 'CUSTOM'
  )),
  custom_interval_days int constraint "A VALUE IS OUT OF RANGE" check (custom_interval_days between 1 and 3660),
  -- An inspection made before keeps its date only until then.
  set_at timestamptz not null default now(),
  constraint "SET EXACTLY ONE OF ASSET TYPE OR ASSET" check (num_nonnulls(equipment_id, asset_type_id) = 1),
  constraint "A CUSTOM FREQUENCY NEEDS ITS NUMBER OF DAYS"
    check ((frequency = 'CUSTOM') = (custom_interval_days is not null))
);
create unique index on safety_inspection_schedules (organization_id, asset_type_id) nulls not distinct
  where asset_type_id is not null;
create index on safety_inspection_schedules (asset_type_id);

create table safety_equipment_inspections (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  equipment_id uuid not null references safety_equipment,
  template_id uuid references safety_inspection_templates,
  result text not null check (result in ('PASS', 'FAIL', 'NA', 'CONDITIONAL')),
  notes text,
  -- When it was made, which is before it arrived if the device had no network.
  inspected_at timestamptz not null default now(),
  next_due_at date,
  -- Who entered it.
  inspected_by uuid not null references users,
  -- Who made it: a member, or by name somebody from outside.
  performed_by_user_id uuid references users,
  performed_by_name text,
  performed_by_company text,
  performed_by_qualification text,
  performed_by_job_title text,
  -- Given by the device, which may send the same inspection again.
  client_capture_id uuid unique,
  -- The inspector's, in the asset's folder.
  signature_path text,
  created_at timestamptz not null default now()
);
create index on safety_equipment_inspections (organization_id, inspected_at desc);
create index on safety_equipment_inspections (equipment_id, inspected_at desc, created_at desc);
create index on safety_equipment_inspections (template_id);
create index on safety_equipment_inspections (inspected_by);
create index on safety_equipment_inspections (performed_by_user_id);

create table safety_inspection_item_results (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  inspection_id uuid not null references safety_equipment_inspections,
  template_item_id uuid not null references safety_inspection_template_items,
  outcome text check (outcome in ('PASS', 'FAIL', 'NA')),
  numeric_value numeric,
  text_value text,
  date_value date,
  notes text,
  unique (inspection_id, template_item_id)
);
create index on safety_inspection_item_results (organization_id);
create index on safety_inspection_item_results (template_item_id);

create table safety_findings (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  equipment_id uuid not null references safety_equipment,
  inspection_id uuid references safety_equipment_inspections,
  template_item_id uuid references safety_inspection_template_items,
  severity text not null check (severity in ('LOW', 'MEDIUM', 'HIGH', 'CRITICAL')),
  impact text not null check (impact in (
    'INFORMATIONAL', 'OBSERVATION', 'CORRECTIVE_ACTION_REQUIRED', 'PERMIT_BLOCKING', 'ASSET_USE_BLOCKING'
  )),
  -- The inspector's own judgement, which goes before the impact of the checklist's item: A is an immediate danger, B has
  -- to be repaired by its due date, C is to be watched. Another one is judged in `private.forbids_use`, in
  -- `private.defect_severity`, and in the application's `ExaminationReport.tsx`.
  defect_category text check (defect_category in ('A', 'B', 'C')),
  description text not null,
  -- What the inspector saw.
  notes text,
  responsible_user_id uuid references users,
  due_date date,
  status text not null default 'OPEN' check (status in ('OPEN', 'CLOSED')),
  closure_note text,
  closed_by uuid references users,
  closed_at timestamptz,
  created_at timestamptz not null default now()
);
create index on safety_findings (organization_id, created_at desc);
create index on safety_findings (equipment_id, status);
create index on safety_findings (inspection_id);
create index on safety_findings (template_item_id);
create index on safety_findings (responsible_user_id);
create index on safety_findings (closed_by);

-- A photograph shows a defect, and a report tells of an inspection.
alter table safety_evidence
  add column related_inspection_id uuid references safety_equipment_inspections,
  add column related_finding_id uuid references safety_findings;
create index on safety_evidence (related_inspection_id);
create index on safety_evidence (related_finding_id);

do $$
declare
  v_table text;
begin
  foreach v_table in array '{
    safety_asset_families, safety_asset_types, safety_inspection_templates, safety_inspection_template_items,
    safety_inspection_schedules
  }'::text[] loop
    execute format($policy$
      create policy "members read what is built in and their own" on %I for select to authenticated using (
        organization_id = (select private.my_organization())
        or organization_id is null and (select private.my_organization()) is not null
      )
    $policy$, v_table);
  end loop;
  -- Asked for nothing else, a table with tens of thousands of rows is read in its index's order.
  foreach v_table in array '{
    safety_equipment_certificates, safety_asset_calibrations, safety_equipment_inspections,
    safety_inspection_item_results, safety_findings
  }'::text[] loop
    execute format($policy$
      create policy "members read their own" on %I for select to authenticated
        using (organization_id = (select private.my_organization()))
    $policy$, v_table);
  end loop;
end
$$;

alter table safety_asset_families enable row level security;
alter table safety_asset_types enable row level security;
alter table safety_equipment_certificates enable row level security;
alter table safety_asset_calibrations enable row level security;
alter table safety_inspection_templates enable row level security;
alter table safety_inspection_template_items enable row level security;
alter table safety_inspection_schedules enable row level security;
alter table safety_equipment_inspections enable row level security;
alter table safety_inspection_item_results enable row level security;
alter table safety_findings enable row level security;

grant select on
  safety_asset_families, safety_asset_types, safety_equipment_certificates, safety_asset_calibrations,
  safety_inspection_templates, safety_inspection_template_items, safety_inspection_schedules,
  safety_equipment_inspections, safety_inspection_item_results, safety_findings
to authenticated;
