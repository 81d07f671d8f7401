-- Who works on the sites, own people and contractors' alike, and what each may show for it.
create table safety_workers (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  full_name text not null constraint "THE WORKER'S FULL NAME IS REQUIRED" check (full_name <> ''),
  worker_code text,
  national_id text,
  -- Requirements name it to the letter.
  job_title text,
  employer_type text not null default 'OWN' constraint "INVALID EMPLOYER TYPE" check (employer_type in ('OWN', 'CONTRACTOR')),
  employer_name text,
  contractor_id uuid references contractors,
  project_id uuid references safety_projects,
  phone text,
  notes text,
  hazardous_work boolean not null default false,
  remote_area boolean not null default false,
  status text not null default 'ACTIVE' constraint "INVALID STATUS" check (status in ('ACTIVE', 'INACTIVE')),
  created_by uuid references users,
  created_at timestamptz not null default now(),
  deleted_at timestamptz
);
create unique index "THIS WORKER CODE OR NATIONAL ID IS ALREADY USED" on safety_workers (organization_id, lower(worker_code));
create unique index worker_national_id on safety_workers (organization_id, national_id);
comment on index worker_national_id is 'THIS WORKER CODE OR NATIONAL ID IS ALREADY USED';
create index on safety_workers (organization_id, full_name);
create index on safety_workers (contractor_id);
create index on safety_workers (project_id);
create index on safety_workers (created_by);

create table safety_competency_requirements (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  title_en text not null constraint "THE TITLE IS REQUIRED IN BOTH LANGUAGES" check (title_en <> '' and title_ar <> ''),
  title_ar text not null,
  -- For which work it counts. The key is a type of permit, an activity, a job title, or a project's or site's id.
  scope_type text not null constraint "CHOOSE WHERE THE REQUIREMENT APPLIES" check (
    scope_type in ('PERMIT_TYPE', 'ACTIVITY', 'JOB_TITLE', 'PROJECT', 'SITE') and scope_key <> ''
  ),
  scope_key text not null,
  -- What one and the same credential must be. What is not set asks for nothing.
  credential_kind text constraint "INVALID CREDENTIAL KIND" check (
    credential_kind in ('INDUCTION', 'TRAINING', 'LICENSE', 'CERTIFICATE', 'MEDICAL_FITNESS')
  ),
  activity_key text constraint "UNKNOWN ACTIVITY" references safety_activities,
  name_match text,
  -- How long a credential lasts that names no end of its own.
  renewal_months int constraint "A VALUE IS OUT OF RANGE" check (renewal_months between 1 and 600),
  effect text not null default 'BLOCK' constraint "INVALID EFFECT" check (effect in ('BLOCK', 'ATTENTION')),
  basis text,
  active boolean not null default true,
  created_by uuid references users,
  created_at timestamptz not null default now(),
  constraint "SAY WHICH CREDENTIAL SATISFIES IT (KIND, ACTIVITY OR NAME)"
    check (coalesce(credential_kind, activity_key, name_match) is not null)
);
create index on safety_competency_requirements (organization_id);
create index on safety_competency_requirements (activity_key);
create index on safety_competency_requirements (created_by);

-- What somebody was taught. It authorises nothing by itself: only a credential does.
create table safety_training_records (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  worker_id uuid not null references safety_workers,
  title text not null constraint "THE TRAINING TITLE IS REQUIRED" check (title <> ''),
  method text not null default 'CLASSROOM' constraint "INVALID TRAINING METHOD" check (
    method in ('CLASSROOM', 'DIGITAL', 'ON_THE_JOB', 'DEMONSTRATION', 'TOOLBOX', 'OTHER')
  ),
  attended_on date constraint "THE TRAINING DATE IS REQUIRED" check (attended_on is not null),
  provider text,
  instructor text,
  language text,
  assessment text not null default 'NOT_ASSESSED' constraint "INVALID ASSESSMENT" check (
    assessment in ('PASS', 'FAIL', 'NOT_ASSESSED')
  ),
  score text,
  note text,
  requirement_id uuid constraint "REQUIREMENT NOT FOUND" references safety_competency_requirements,
  file_path text,
  created_by uuid references users,
  created_at timestamptz not null default now()
);
create index on safety_training_records (organization_id);
create index on safety_training_records (worker_id, attended_on desc);
create index on safety_training_records (requirement_id);
create index on safety_training_records (created_by);

-- Certificates, licences, inductions and the like. None is ever deleted.
create table safety_worker_credentials (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  worker_id uuid not null references safety_workers,
  kind text not null constraint "INVALID CREDENTIAL KIND" check (
    kind in ('INDUCTION', 'TRAINING', 'LICENSE', 'CERTIFICATE', 'MEDICAL_FITNESS')
  ),
  name text not null constraint "THE CREDENTIAL NAME IS REQUIRED" check (name <> ''),
  -- The work that it makes somebody competent for.
  activity_key text constraint "UNKNOWN ACTIVITY" references safety_activities,
  reference_number text,
  issuer text,
  issued_at date,
  expires_at date,
  status text not null default 'ACTIVE' check (status in ('ACTIVE', 'WITHDRAWN', 'SUSPENDED', 'REVOKED')),
  -- Why it has this status.
  status_reason text,
  file_path text,
  -- The passed training that issued it.
  training_id uuid references safety_training_records,
  created_by uuid references users,
  created_at timestamptz not null default now(),
  -- The day on which one without any date was entered. Where nobody kept it, such a paper counts without an end.
  counts_from date,
  constraint "A MEDICAL FITNESS RECORD NEEDS AN EXPIRY DATE" check (kind <> 'MEDICAL_FITNESS' or expires_at is not null),
  constraint "EXPIRY DATE IS BEFORE ISSUE DATE" check (issued_at <= expires_at)
);
create index on safety_worker_credentials (organization_id);
create index on safety_worker_credentials (worker_id, status);
create index on safety_worker_credentials (activity_key);
create index on safety_worker_credentials (training_id);
create index on safety_worker_credentials (created_by);

create table safety_toolbox_talks (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  project_id uuid references safety_projects,
  topic text not null constraint "THE TOPIC IS REQUIRED" check (topic <> ''),
  notes text,
  activity_keys text[] not null default '{}',
  conducted_at timestamptz not null default now(),
  conducted_by uuid not null references users,
  status text not null default 'OPEN' check (status in ('OPEN', 'CLOSED')),
  closed_by uuid references users,
  closed_at timestamptz,
  created_by uuid generated always as (conducted_by) stored,
  created_at timestamptz not null default now(),
  deleted_at timestamptz
);
create index on safety_toolbox_talks (organization_id, conducted_at desc);
create index on safety_toolbox_talks (project_id);
create index on safety_toolbox_talks (conducted_by);
create index on safety_toolbox_talks (closed_by);

create table safety_toolbox_attendance (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  talk_id uuid not null references safety_toolbox_talks,
  -- None for people who are not registered.
  worker_id uuid references safety_workers,
  attendee_name text not null constraint "THE ATTENDEE'S NAME IS REQUIRED" check (attendee_name <> ''),
  employer_name text,
  method text not null constraint "INVALID ATTENDANCE METHOD" check (method in ('SIGNATURE', 'QR', 'NAME')),
  signature_evidence_id uuid references safety_evidence,
  recorded_by uuid references users,
  recorded_at timestamptz not null default now(),
  constraint "THIS WORKER IS ALREADY RECORDED AS PRESENT" unique (talk_id, worker_id)
);
create index on safety_toolbox_attendance (organization_id);
create index on safety_toolbox_attendance (worker_id);
create index on safety_toolbox_attendance (signature_evidence_id);
create index on safety_toolbox_attendance (recorded_by);

alter table safety_workers enable row level security;
alter table safety_competency_requirements enable row level security;
alter table safety_training_records enable row level security;
alter table safety_worker_credentials enable row level security;
alter table safety_toolbox_talks enable row level security;
alter table safety_toolbox_attendance enable row level security;

create policy "members read their toolbox talks" on safety_toolbox_talks for select to authenticated
  using (organization_id = (select private.my_organization()) and deleted_at is null);
create policy "members read who attended" on safety_toolbox_attendance for select to authenticated
  using (organization_id = (select private.my_organization()));
grant select on safety_toolbox_talks, safety_toolbox_attendance to authenticated;

insert into private.record_kinds (
  key, records, name_column, mark, contractor_column, readers, signatures_need_purpose, files_are_personal
)
select
  key, records::regclass, name_column, mark, contractor_column,
  '{admin, employee, supervisor, reviewer, viewer}', true, personal
from (values
  (
    'WORKER', 'safety_workers', 'full_name',
    $$coalesce(worker_code, nullif(concat_ws(' · ', job_title, employer_name), ''))$$, 'contractor_id', true
  ),
  ('TOOLBOX_TALK', 'safety_toolbox_talks', 'topic', 'null', null, false)
) kind (key, records, name_column, mark, contractor_column, personal);

create function private.search_of_workers() returns setof private.findable
language sql stable as $$
  select 'WORKER', id, full_name, job_title, concat_ws(' ', worker_code, employer_name) from safety_workers
  where id in (select private.my_records('WORKER'))
$$;
