-- What an AI provider read in a contractor's document, beside what the register says of it. The owner or an admin decides
-- what that means; neither the document nor the contractor changes by it.
create table safety_document_checks (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  document_id uuid not null references safety_contractor_documents,
  output_id uuid not null references safety_ai_outputs,
  -- {"holderName", "issuer", "referenceNumber", "issueDate", "expiryDate"}, each only where it is printed there
  extracted jsonb not null,
  -- [{"rule", "document", "registered"}]
  findings jsonb not null,
  status text not null default 'PENDING_REVIEW' constraint "INVALID EXTRACTION STATUS" check (
    status in ('PENDING_REVIEW', 'CONFIRMED', 'DISCREPANCY', 'REJECTED')
  ),
  review_note text,
  reviewed_by uuid references users,
  reviewed_at timestamptz,
  created_at timestamptz not null default now()
);
create index on safety_document_checks (organization_id) where status = 'PENDING_REVIEW';
create index on safety_document_checks (document_id);
create index on safety_document_checks (output_id);
create index on safety_document_checks (reviewed_by);
alter table safety_document_checks enable row level security;

create function private.document_checker() returns private.member
language sql stable security definer set search_path = public, pg_temp as $$
  select private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY DECIDE ON A DOCUMENT CHECK')
$$;

-- The file of a document, and what the register says of it.
create function begin_norva_site_safety_document_check(p_document_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.document_checker();
  v_document json;
begin
  select json_build_object(
    'path', file_path, 'contractorId', contractor_id, 'contractor', contractor.name, 'name', document.name,
    'referenceNumber', reference_number, 'issueDate', issued_at, 'expiryDate', expires_at,
    'today', private.today(me.organization_id)
  ) into v_document
  from safety_contractor_documents document join contractors contractor on contractor.id = contractor_id
  where document.id = p_document_id and document.organization_id = me.organization_id and file_path is not null;
  if v_document is null then
    raise exception 'FILE NOT FOUND';
  end if;
  return v_document;
end
$$;

create function save_norva_site_safety_document_check(
  p_document_id uuid, p_output_id uuid, p_extracted jsonb, p_findings jsonb
) returns uuid
language sql security definer set search_path = public, pg_temp as $$
  insert into safety_document_checks (organization_id, document_id, output_id, extracted, findings)
  select organization_id, id, p_output_id, p_extracted, p_findings from safety_contractor_documents where id = p_document_id
  returning id
$$;

create function list_norva_site_safety_document_extractions(p_contractor_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', check_.id, 'status', check_.status, 'documentName', document.name, 'createdAt', check_.created_at,
      'extracted', extracted, 'findings', findings, 'reviewerName', reviewer.name, 'reviewNote', review_note
    ) order by check_.status <> 'PENDING_REVIEW', check_.created_at desc, check_.id), '[]')
    from safety_document_checks check_ join safety_contractor_documents document on document.id = document_id
    left join private.people reviewer on reviewer.id = reviewed_by
    where check_.organization_id = me.organization_id and contractor_id = p_contractor_id
  );
end
$$;

create function review_norva_site_safety_document_extraction(p_id uuid, p_decision text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.document_checker();
begin
  if (p_decision in ('CONFIRMED', 'DISCREPANCY', 'REJECTED')) is not true then
    raise exception 'INVALID EXTRACTION STATUS';
  elsif private.typed(p_note) is null then
    raise exception 'A NOTE IS REQUIRED';
  elsif not exists (select from safety_document_checks where id = p_id and organization_id = me.organization_id) then
    raise exception 'RECORD NOT FOUND IN THIS ORGANIZATION';
  end if;
  update safety_document_checks
  set status = p_decision, review_note = private.typed(p_note), reviewed_by = me.id, reviewed_at = now()
  where id = p_id and status = 'PENDING_REVIEW';
  if not found then
    raise exception 'ALREADY DECIDED';
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  begin_norva_site_safety_document_check, list_norva_site_safety_document_extractions,
  review_norva_site_safety_document_extraction
to authenticated;
grant execute on function save_norva_site_safety_document_check to service_role;

-- What waits here waits for who decides it.
create function private.dashboard_sections_of_document_checks(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('queue', jsonb_build_object('documentChecks', count(*)))
    from safety_document_checks
    where organization_id = me.organization_id and status = 'PENDING_REVIEW' and me.role in ('owner', 'admin')
  );
end
$$;
