-- Where official texts can be found. Nothing is fetched from there.
create table safety_country_source_registry (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid references organizations,
  -- None for an international source.
  country_code text references safety_country_profiles,
  authority text not null constraint "AUTHORITY IS REQUIRED" check (authority ~ '\S'),
  authority_ar text,
  source_name text not null constraint "SOURCE NAME IS REQUIRED" check (source_name ~ '\S'),
  source_url text not null constraint "SOURCE URL IS REQUIRED" check (source_url ~ '\S'),
  source_type text not null constraint "INVALID SOURCE TYPE" check (source_type in (
    'GOVERNMENT_PORTAL', 'MINISTRY_DOCUMENT', 'INTERNATIONAL_STANDARD_BODY', 'THIRD_PARTY_MIRROR', 'OTHER'
  )),
  jurisdiction text,
  is_active boolean not null default true,
  retrieval_status text not null default 'NOT_RETRIEVED' check (
    retrieval_status in ('NOT_RETRIEVED', 'RETRIEVED', 'RETRIEVAL_FAILED', 'STALE')
  ),
  last_checked_at timestamptz,
  last_retrieved_at timestamptz,
  notes text,
  notes_ar text,
  created_by uuid references users,
  created_at timestamptz not null default now()
);
create index on safety_country_source_registry (organization_id);
create index on safety_country_source_registry (country_code);
create index on safety_country_source_registry (created_by);

alter table safety_country_source_registry enable row level security;
create policy "members read the official sources" on safety_country_source_registry for select to authenticated using (
  organization_id = (select private.my_organization())
  or organization_id is null and (select private.my_organization()) is not null
);
grant select on safety_country_source_registry to authenticated;

-- Notes where official texts of a country, or of none, can be found.
create function create_norva_site_safety_country_source(
  p_country_code text,
  p_authority text,
  p_source_name text,
  p_source_url text,
  p_source_type text,
  p_jurisdiction text,
  p_notes text
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY ADD A COUNTRY SOURCE');
  v_refusal text;
begin
  if p_country_code not in (select country_code from safety_country_profiles) then
    raise exception 'UNKNOWN COUNTRY CODE: %', p_country_code;
  end if;
  insert into safety_country_source_registry (
    organization_id, created_by, country_code, authority, source_name, source_url, source_type, jurisdiction, notes
  ) values (
    me.organization_id, me.id, p_country_code, coalesce(private.typed(p_authority), ''),
    coalesce(private.typed(p_source_name), ''), coalesce(private.typed(p_source_url), ''), coalesce(p_source_type, ''),
    p_jurisdiction, p_notes
  );
  return json_build_object('success', true);
exception when check_violation then
  get stacked diagnostics v_refusal = constraint_name;
  raise exception using message = v_refusal;
end
$$;

grant execute on function create_norva_site_safety_country_source to authenticated;
