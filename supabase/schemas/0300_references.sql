-- The library of what governs safety work: laws, standards, and an organisation's own documents, which count once they
-- are reviewed. Rows without an organisation are global: read by every member, changed by nobody here.

-- Rules that callers can break are named with the sentence that refuses them.
create table safety_requirements (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  reference_type text not null constraint "INVALID REFERENCE TYPE" check (reference_type in (
    'LAW', 'MINISTERIAL_DECISION', 'OFFICIAL_GUIDANCE', 'INTERNATIONAL_STANDARD', 'CLIENT_REQUIREMENT',
    'PROJECT_REQUIREMENT', 'COMPANY_POLICY', 'COMPANY_PROCEDURE', 'COMPANY_RECOMMENDATION', 'APPROVED_BEST_PRACTICE',
    'OTHER'
  )),
  title text not null constraint "TITLE IS REQUIRED" check (title ~ '\S'),
  title_ar text,
  issuing_organization text not null constraint "AUTHORITY IS REQUIRED" check (issuing_organization ~ '\S'),
  issuing_organization_ar text,
  country_code text references safety_country_profiles,
  activity_key text,
  jurisdiction text,
  version text,
  effective_date date,
  expiry_date date,
  status text not null default 'DRAFT' check (status in (
    'DRAFT', 'UNDER_REVIEW', 'APPROVED_ACTIVE', 'REJECTED', 'SUPERSEDED', 'EXPIRED', 'ARCHIVED'
  )),
  -- An address, or words that say where the source lies.
  source_file_url text,
  applicability text,
  applicability_ar text,
  binding_level text constraint "INVALID BINDING LEVEL" check (
    binding_level in ('BINDING', 'GUIDANCE', 'RECOMMENDATION')
  ),
  -- Among references on one subject, the lower number is asked first.
  authority_precedence int,
  created_by uuid references users,
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  approved_by uuid references users,
  approved_at timestamptz,
  rejection_reason text,
  supersedes_id uuid references safety_requirements,
  superseded_by_id uuid references safety_requirements,
  supersession_reason text,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now()
);
create index on safety_requirements (organization_id, created_at desc, id);
create index on safety_requirements (country_code);
create index on safety_requirements (created_by);
create index on safety_requirements (reviewed_by);
create index on safety_requirements (approved_by);
create index on safety_requirements (supersedes_id);
create index on safety_requirements (superseded_by_id);

create table safety_reference_audit_log (
  id bigint generated always as identity primary key,
  organization_id uuid references organizations,
  reference_id uuid not null references safety_requirements,
  action text not null check (action in (
    'CREATED', 'UPLOADED', 'EXTRACTED', 'CLASSIFIED', 'MODIFIED', 'SUBMITTED_FOR_REVIEW', 'APPROVED', 'REJECTED',
    'ACTIVATED', 'SUPERSEDED', 'EXPIRED', 'ARCHIVED', 'INDEXED', 'REINDEXED', 'INDEX_FAILED'
  )),
  -- None for what the provider did.
  actor_user_id uuid references users,
  before_state jsonb,
  after_state jsonb,
  -- What happens in one go keeps its order.
  created_at timestamptz not null default clock_timestamp()
);
create index on safety_reference_audit_log (reference_id, created_at);
create index on safety_reference_audit_log (organization_id);
create index on safety_reference_audit_log (actor_user_id);

alter table safety_requirements enable row level security;
alter table safety_reference_audit_log enable row level security;

-- The caller's organisation and, for what is global, every member's.
create policy "members read the countries" on safety_country_profiles for select to authenticated
  using ((select private.my_organization()) is not null);
create policy "members read the library" on safety_requirements for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
create policy "members read what became of references" on safety_reference_audit_log for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
grant select on safety_country_profiles, safety_requirements, safety_reference_audit_log to authenticated;

-- Every change of a reference leaves a line with what it was and what it became, whoever makes it.
create function private.audit_reference() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  insert into safety_reference_audit_log (
    organization_id, reference_id, action, actor_user_id, before_state, after_state
  ) values (
    new.organization_id,
    new.id,
    case
      when tg_op = 'INSERT' then 'CREATED'
      when new.status = old.status then 'MODIFIED'
      when new.status = 'UNDER_REVIEW' then 'SUBMITTED_FOR_REVIEW'
      when new.status = 'APPROVED_ACTIVE' then 'APPROVED'
      else new.status
    end,
    (select id from private.find_member()),
    jsonb_strip_nulls(to_jsonb(old)),
    jsonb_strip_nulls(to_jsonb(new))
  );
  return new;
end
$$;
create trigger audit after insert or update on safety_requirements
  for each row execute function private.audit_reference();

-- Whether a reference counts in a country. American laws do everywhere, since the limits stand on them, and a company's own
-- documents wherever it works.
create function private.counts_in(p_reference safety_requirements, p_country text) returns boolean
language sql immutable as $$
  select p_reference.organization_id is not null or coalesce(p_reference.country_code, 'US') in ('US', p_country)
$$;
