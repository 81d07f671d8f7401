-- Permits to work: dangerous work begins only when everything that it needs is true, and stops when it no longer is.

-- What each type of permit is held to. An organisation's own row goes before the built-in one.
create table safety_permit_policies (
  organization_id uuid references organizations,
  permit_type text not null check (private.are_permit_types(array[permit_type])),
  max_active_hours numeric not null default 12 check (max_active_hours > 0 and max_active_hours <= 12),
  -- How long after its first start a permit may go on by renewals; 0 for not at all.
  renewal_horizon_hours numeric not null default 0 check (renewal_horizon_hours between 0 and 168),
  requires_isolation boolean not null default false,
  reminder_minutes int not null default 15 check (reminder_minutes between 0 and 720),
  handover_grace_minutes int not null default 30 check (handover_grace_minutes between 0 and 720),
  closes_daily boolean not null default false,
  -- Whether it belongs under a permit for cold work.
  requires_cold_parent boolean not null default false,
  -- Whether the contractor's safety officer signs, where the organisation selects the types.
  requires_cso boolean not null default false,
  requires_lift_plan boolean not null default false,
  check (permit_type <> 'GENERAL' or not requires_cold_parent),
  unique nulls not distinct (permit_type, organization_id)
);
create index on safety_permit_policies (organization_id);
alter table safety_permit_policies enable row level security;

insert into safety_permit_policies (permit_type, renewal_horizon_hours, requires_isolation, closes_daily, requires_cold_parent, requires_lift_plan) values
  ('GENERAL', 168, false, false, false, false),
  ('HOT_WORK', 0, false, true, true, false),
  ('WORK_AT_HEIGHT', 72, false, false, true, false),
  ('CONFINED_SPACE', 0, false, true, true, false),
  ('EXCAVATION', 168, false, false, true, false),
  ('LIFTING', 72, false, false, true, true),
  ('ISOLATION', 168, true, false, false, false),
  ('ELECTRICAL', 24, false, false, true, false),
  ('CHEMICALS', 72, false, false, true, false),
  ('PRESSURE_SYSTEMS', 72, true, false, true, false),
  ('LONE_WORK', 0, false, true, false, false);

create function private.permit_policies(p_organization uuid) returns setof safety_permit_policies
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select distinct on (permit_type) * from safety_permit_policies
  where organization_id = p_organization or organization_id is null
  order by permit_type, organization_id;
end
$$;

-- That of one type.
create function private.permit_policy(p_organization uuid, p_type text) returns safety_permit_policies
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select policy from safety_permit_policies policy
    where permit_type = p_type and (organization_id = p_organization or organization_id is null)
    order by organization_id limit 1
  );
end
$$;

-- Types that may never go on in the same place at the same time. An organisation takes a built-in pair back with a row
-- of its own.
create table safety_simops_blocks (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  -- The first in the alphabet stands first.
  type_a text not null,
  type_b text not null,
  is_blocked boolean not null default true,
  constraint "CHOOSE TWO PERMIT TYPES" check (type_a <= type_b and private.are_permit_types(array[type_a, type_b])),
  unique nulls not distinct (organization_id, type_a, type_b)
);
alter table safety_simops_blocks enable row level security;

insert into safety_simops_blocks (type_a, type_b) values
  ('CHEMICALS', 'HOT_WORK'), ('CONFINED_SPACE', 'HOT_WORK'), ('LIFTING', 'WORK_AT_HEIGHT');

create function private.simops_blocks(p_organization uuid) returns setof safety_simops_blocks
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return query
  select * from (
    select distinct on (type_a, type_b) * from safety_simops_blocks
    where organization_id = p_organization or organization_id is null
    order by type_a, type_b, organization_id
  ) pair
  where is_blocked;
end
$$;

-- Whose contractors' safety officers sign permits, and how long finished ones stay in the library.
alter table organization_settings
  add column cso_policy text not null default 'SELECTED_TYPES' constraint "INVALID POLICY" check (
    cso_policy in ('NOT_REQUIRED', 'SELECTED_TYPES', 'ALL_CONTRACTOR_PERMITS')
  ),
  add column permit_library_days int not null default 90 constraint "A VALUE IS OUT OF RANGE" check (
    permit_library_days between 1 and 3650
  );

create table safety_permits (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  permit_number text not null,
  permit_type text not null constraint "INVALID PERMIT TYPE" check (private.are_permit_types(array[permit_type])),
  status text not null default 'DRAFT' check (status in (
    'DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'READY', 'ACTIVE', 'SUSPENDED', 'RESUMED', 'EXTENDED',
    'HANDOVER_REQUIRED', 'HANDOVER_COMPLETED', 'HANDED_BACK', 'CLOSED', 'CANCELLED', 'EXPIRED', 'REJECTED'
  )),
  -- Signatures and acknowledgements belong to one. Whatever changes the work raises it.
  revision int not null default 1,
  description text not null constraint "THE WORK DESCRIPTION IS REQUIRED" check (description <> ''),
  area text,
  -- When the area became another one: nothing older that was measured, checked or accepted is about this place.
  area_since timestamptz,
  -- When it became other work: nobody has accepted that beside work that it may not meet.
  work_since timestamptz,
  project_id uuid constraint "PROJECT NOT FOUND" references safety_projects,
  zone_id uuid,
  contractor_id uuid constraint "CONTRACTOR NOT FOUND IN THIS ORGANIZATION" references contractors,
  performer_company text,
  performer_name text,
  method_statement_id uuid references safety_method_statements,
  risk_assessment_id uuid references safety_risk_assessments,
  -- The permit for cold work under which this work goes on.
  parent_permit_id uuid references safety_permits,
  renewed_from_id uuid references safety_permits,
  valid_from timestamptz not null,
  valid_to timestamptz not null,
  -- What the type's paper form asks besides its questions, as it was typed.
  details jsonb not null default '{}' constraint "INVALID ANSWERS" check (jsonb_typeof(details) = 'object'),
  ack_required boolean not null default true,
  requested_by uuid not null references users,
  created_at timestamptz not null default now(),
  -- The open step, and whose it is.
  current_stage text check (current_stage in ('AREA_REVIEW', 'CSO_REVIEW', 'SAFETY_APPROVAL', 'CLOSURE_SAFETY')),
  current_assignee uuid references users,
  approved_by uuid references users,
  approved_at timestamptz,
  -- Tells whether the permit still says what was approved.
  approved_hash text,
  -- When work started, and when it has to end at the latest.
  effective_start timestamptz,
  max_active_until timestamptz,
  issued_by uuid references users,
  issued_at timestamptz,
  accepted_by uuid references users,
  accepted_at timestamptz,
  -- Which responsibility has to be taken over, and until when.
  handover_role text,
  grace_ends_at timestamptz,
  suspended_reason text,
  rejected_reason text,
  handback jsonb,
  handed_back_at timestamptz,
  closed_by uuid references users,
  closed_at timestamptz,
  closure_reason text,
  closure_note text,
  unique (organization_id, permit_number),
  constraint "A VALID PERIOD IS REQUIRED" check (valid_from < valid_to),
  constraint "A PERMIT CANNOT BE VALID FOR MORE THAN 7 DAYS - ISSUE A NEW ONE" check (valid_to <= valid_from + interval '7 days')
);
create index on safety_permits (organization_id, created_at desc);
create index on safety_permits (organization_id, valid_to);
create index on safety_permits (organization_id, handed_back_at);
create index on safety_permits (project_id);
create index on safety_permits (contractor_id, status);
create index on safety_permits (method_statement_id);
create index on safety_permits (risk_assessment_id);
create index on safety_permits (parent_permit_id);
create index on safety_permits (renewed_from_id);
create index on safety_permits (requested_by);
create index on safety_permits (current_assignee);
create index on safety_permits (approved_by);
create index on safety_permits (issued_by);
create index on safety_permits (accepted_by);
create index on safety_permits (closed_by);
alter table safety_permits enable row level security;

-- Work is going on.
create function private.is_working(p_status text) returns boolean
language sql immutable as $$ select p_status in ('ACTIVE', 'RESUMED', 'HANDOVER_REQUIRED', 'HANDOVER_COMPLETED') $$;

-- The permit is not finished.
create function private.is_live(p_status text) returns boolean
language sql immutable as $$
  select p_status in (
    'DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'READY', 'ACTIVE', 'RESUMED', 'HANDOVER_REQUIRED',
    'HANDOVER_COMPLETED', 'SUSPENDED', 'HANDED_BACK'
  )
$$;

-- Its work may still begin or go on.
create function private.is_open(p_status text) returns boolean
language sql immutable as $$ select private.is_live(p_status) and p_status <> 'HANDED_BACK' $$;

-- People may be at its work, which has begun: nobody has handed its area back.
create function private.holds_area(p_permit safety_permits) returns boolean
language sql immutable as $$
  select private.is_working(p_permit.status) or p_permit.status = 'SUSPENDED'
    or p_permit.status = 'EXPIRED' and p_permit.handed_back_at is null
$$;

create index safety_permits_live on safety_permits (organization_id, project_id) where private.is_live(status);

-- Who looked at two permits in the same place and time, and how their crews keep out of each other's way. When the work
-- of one changes, they are looked at again.
create table safety_simops_acceptances (
  permit_id uuid references safety_permits on delete cascade,
  other_id uuid references safety_permits on delete cascade,
  organization_id uuid not null references organizations,
  accepted_by uuid not null references users,
  accepted_at timestamptz not null default now(),
  note text not null,
  primary key (permit_id, other_id)
);
create index on safety_simops_acceptances (other_id);
create index on safety_simops_acceptances (organization_id);
create index on safety_simops_acceptances (accepted_by);
alter table safety_simops_acceptances enable row level security;

-- The roles that take a permit's steps.
create function private.permit_roles() returns text[]
language sql immutable as $$ select '{owner, admin, employee, supervisor, work_supervisor}'::text[] $$;

-- Signatures on a permit's steps are printed with it. Those of workers, who have no account, open only for a purpose.
insert into private.record_kinds (
  key, other_names, records, creator_column, name_column, readers, writers, taking_part, signatures_need_purpose
)
select
  key, other_names, 'safety_permits', 'requested_by', 'permit_number',
  '{admin, employee, supervisor, reviewer, viewer}', '{admin, employee, supervisor, work_supervisor}',
  -- A contractor's people see their own company's permits, and everybody those on which they have a part.
  $taking_part$
    me.role = 'work_supervisor' and (
      record.current_assignee = me.id
      or exists (select from safety_permit_responsibilities where permit_id = record.id and me.id in (user_id, nominee_id))
      or exists (select from safety_permit_route where permit_id = record.id and assignee_id = me.id)
      or record.contractor_id = (select contractor_id from users where users.id = me.id)
      -- `null and f()` would ask for each permit ever written.
      or (record.handover_role <> 'PERMIT_HOLDER') is true
        and private.refusal_of_handover((me.id, me.organization_id, me.role), record) is null
    )
  $taking_part$, needs_purpose
from (values
  ('PERMIT', '{PERMIT_SIGN}'::text[], false),
  ('PERMIT_ACK', '{}', true)
) kind (key, other_names, needs_purpose);

-- The questions, hazards and precautions of a permit's form, as they were when it was written.
create table safety_permit_checks (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  permit_id uuid not null references safety_permits on delete cascade,
  position int not null,
  section text not null check (section in ('QUESTION', 'HAZARD', 'PRECAUTION', 'PPE', 'CHECK', 'CONTROL')),
  text_en text not null,
  text_ar text not null,
  -- The form's own texts, where these name limits: {fallProtectionTriggerM}.
  form_en text,
  form_ar text,
  answer text constraint "INVALID ANSWERS" check (
    case section when 'CONTROL' then answer in ('DONE', 'NA') else answer in ('YES', 'NO') end
  ),
  note text,
  -- What a yes has to be linked to: a type of permit, ISOLATION_PLAN or MOC.
  requires_link text,
  linked_id uuid
);
create index on safety_permit_checks (permit_id, position);
create index on safety_permit_checks (linked_id);
create index on safety_permit_checks (organization_id);
alter table safety_permit_checks enable row level security;

create table safety_permit_workers (
  permit_id uuid references safety_permits on delete cascade,
  worker_id uuid references safety_workers,
  acknowledged_at timestamptz,
  -- The revision that the worker has read, or had explained.
  acknowledged_revision int,
  acknowledgement_by uuid references users,
  acknowledgement_path text,
  primary key (permit_id, worker_id)
);
create index on safety_permit_workers (worker_id);
create index on safety_permit_workers (acknowledgement_by);
alter table safety_permit_workers enable row level security;

create table safety_permit_assets (
  permit_id uuid references safety_permits on delete cascade,
  equipment_id uuid references safety_equipment,
  primary key (permit_id, equipment_id)
);
create index on safety_permit_assets (equipment_id);
alter table safety_permit_assets enable row level security;

create table safety_permit_gas_tests (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  permit_id uuid not null references safety_permits on delete cascade,
  tested_at timestamptz not null default now(),
  tested_by_name text not null constraint "THE NAME OF THE PERSON WHO TESTED IS REQUIRED" check (tested_by_name <> ''),
  instrument text,
  oxygen_percent numeric,
  lel_percent numeric,
  h2s_ppm numeric,
  co_ppm numeric,
  result text not null check (result in ('PASS', 'FAIL', 'RECORDED')),
  -- What it was judged by.
  limits jsonb not null,
  -- The permit of those who made it, where that is another one.
  made_under text,
  recorded_by uuid not null references users,
  -- When it arrived here; the device tells when it was made.
  recorded_at timestamptz not null default now()
);
create index on safety_permit_gas_tests (permit_id, tested_at desc);
create index on safety_permit_gas_tests (organization_id);
create index on safety_permit_gas_tests (recorded_by);
alter table safety_permit_gas_tests enable row level security;

-- How somebody who works alone was, each time that they were heard of.
create table safety_permit_checkins (
  id bigint generated always as identity primary key,
  permit_id uuid not null references safety_permits on delete cascade,
  status text not null constraint "INVALID CHECK-IN" check (status in ('OK', 'HELP')),
  at timestamptz not null default now(),
  by_id uuid not null references users,
  note text,
  -- The alarm that a call for help has raised.
  emergency_id uuid references safety_emergency_reports
);
create index on safety_permit_checkins (permit_id, at desc);
create index on safety_permit_checkins (by_id);
create index on safety_permit_checkins (emergency_id);
alter table safety_permit_checkins enable row level security;

-- Whose step it was, and what they decided; the open one has no decision yet.
create table safety_permit_route (
  id bigint generated always as identity primary key,
  permit_id uuid not null references safety_permits on delete cascade,
  revision int not null,
  stage text not null,
  assignee_id uuid not null references users,
  decision text check (decision in ('SIGNED', 'APPROVED', 'RETURNED', 'REJECTED', 'REASSIGNED', 'CLOSED', 'CANCELLED')),
  decided_at timestamptz,
  note text
);
create index on safety_permit_route (permit_id, id);
create index on safety_permit_route (assignee_id);
alter table safety_permit_route enable row level security;

-- Who answers for a permit now.
create table safety_permit_responsibilities (
  permit_id uuid references safety_permits on delete cascade,
  role text check (role in ('PERMIT_HOLDER', 'AREA_OWNER', 'CSO', 'SAFETY_OFFICER')),
  user_id uuid not null references users,
  -- None for as long as the permit works.
  window_end timestamptz,
  -- Whom it is offered to; none for anyone who may take it.
  nominee_id uuid references users,
  primary key (permit_id, role)
);
create index on safety_permit_responsibilities (user_id);
create index on safety_permit_responsibilities (nominee_id);
alter table safety_permit_responsibilities enable row level security;

create table safety_permit_signoffs (
  id bigint generated always as identity primary key,
  permit_id uuid not null references safety_permits on delete cascade,
  revision int not null,
  role text not null check (role in ('EXECUTOR', 'WORK_SUPERVISOR', 'CONTRACTOR_SAFETY', 'HSE_SUPERVISOR')),
  stage text not null check (stage in ('APPROVAL', 'CLOSURE')),
  signer_id uuid not null references users,
  signed_at timestamptz not null default now(),
  -- Of a registered signature; none for one drawn on the spot.
  signature_version int,
  signature_path text not null,
  -- The permit as it was signed.
  content_hash text not null,
  -- Its words. None where it was signed before they were kept.
  content jsonb
);
create index on safety_permit_signoffs (permit_id, id);
create index on safety_permit_signoffs (signer_id);
alter table safety_permit_signoffs enable row level security;

create table safety_permit_handovers (
  id bigint generated always as identity primary key,
  permit_id uuid not null references safety_permits on delete cascade,
  role text not null,
  outgoing_id uuid references users,
  incoming_id uuid not null references users,
  accepted_at timestamptz not null default now(),
  work_state text not null,
  hazards text,
  controls_state text,
  isolation_state text,
  outstanding_actions text
);
create index on safety_permit_handovers (permit_id, id);
create index on safety_permit_handovers (outgoing_id);
create index on safety_permit_handovers (incoming_id);
alter table safety_permit_handovers enable row level security;

-- Every status that a permit came to, with why. Nobody is named when its time did it.
create table safety_permit_transitions (
  id bigint generated always as identity primary key,
  permit_id uuid not null references safety_permits on delete cascade,
  at timestamptz not null default now(),
  from_status text,
  to_status text not null,
  -- Why, as a code, where nobody had to type it: what stopped the work, whose time was over.
  trigger text,
  reason text,
  actor_id uuid references users
);
create index on safety_permit_transitions (permit_id, id);
create index on safety_permit_transitions (actor_id);
alter table safety_permit_transitions enable row level security;

-- An energy that is locked away, point by point.
create table safety_isolation_plans (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  title text not null constraint "THE TITLE IS REQUIRED" check (title <> ''),
  area text,
  status text not null default 'PLANNED' check (status in ('PLANNED', 'APPLIED', 'VERIFIED', 'LOST', 'RELEASED')),
  points jsonb not null constraint "INVALID ANSWERS" check (private.are_lines(points)),
  -- Who has written in it, each with the moment of their last change.
  edits jsonb not null default '{}',
  verified_by uuid references users,
  verified_at timestamptz,
  verification_note text,
  lost_reason text,
  created_by uuid not null references users,
  created_at timestamptz not null default now()
);
create index on safety_isolation_plans (organization_id);
create index on safety_isolation_plans (verified_by);
create index on safety_isolation_plans (created_by);
alter table safety_isolation_plans enable row level security;

-- Several units have a feed pump: what tells their isolations apart is the place and the points.
create function private.isolation_name(p_plan safety_isolation_plans) returns text
language sql stable as $$
  select concat_ws(' · ', p_plan.title, p_plan.area, (
    select string_agg(point ->> 'tag', ' · ') from jsonb_array_elements(p_plan.points) point
  ))
$$;

create table safety_permit_isolations (
  permit_id uuid references safety_permits on delete cascade,
  plan_id uuid references safety_isolation_plans,
  primary key (permit_id, plan_id)
);
create index on safety_permit_isolations (plan_id);
alter table safety_permit_isolations enable row level security;

alter table safety_control_verifications add foreign key (permit_id) references safety_permits;

-- What may be let go for a while, who asked for it, and who else took it upon them.
create table safety_risk_acceptances (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  permit_id uuid not null references safety_permits on delete cascade,
  status text not null default 'PROPOSED' check (status in ('PROPOSED', 'APPROVED', 'REJECTED', 'WITHDRAWN')),
  blocker_codes text[] not null constraint "CHOOSE WHAT IS ACCEPTED" check (cardinality(blocker_codes) > 0),
  reason text not null,
  risk_impact text not null,
  compensating_controls text not null,
  scope text,
  effective_from timestamptz not null,
  expires_at timestamptz not null,
  review_date date,
  requested_by uuid not null references users,
  created_at timestamptz not null default now(),
  decided_by uuid references users,
  decided_at timestamptz,
  decision_note text,
  constraint "REASON, RISK IMPACT AND COMPENSATING CONTROLS ARE REQUIRED" check (
    reason <> '' and risk_impact <> '' and compensating_controls <> ''
  ),
  constraint may_be_accepted check (
    effective_from < expires_at and blocker_codes <@ '{
      SIMOPS_BLOCK, CONTRACTOR_NOT_ACTIVE, CONTRACTOR_INSURANCE_EXPIRED, CONTRACTOR_DOCUMENT_EXPIRED,
      CONTRACTOR_PREQUAL_INVALID, WORKER_CONTRACTOR_NOT_ACTIVE
    }'
  )
);
comment on constraint may_be_accepted on safety_risk_acceptances is
  'ONLY SIMOPS BLOCKS AND CONTRACTOR ELIGIBILITY CAN BE ACCEPTED, WITH AN EXPIRY AFTER THE START';
create index on safety_risk_acceptances (organization_id);
create index on safety_risk_acceptances (permit_id);
create index on safety_risk_acceptances (requested_by);
create index on safety_risk_acceptances (decided_by);
alter table safety_risk_acceptances enable row level security;
