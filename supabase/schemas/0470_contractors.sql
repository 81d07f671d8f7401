-- Companies that work for the organisation, and whether each may do which work today.

-- The types of permit, as `src/work/permitTypes.ts` lists them.
create function private.permit_types() returns text[]
language sql immutable as $$
  select '{
    GENERAL, HOT_WORK, WORK_AT_HEIGHT, CONFINED_SPACE, EXCAVATION, LIFTING, ISOLATION, ELECTRICAL, CHEMICALS,
    PRESSURE_SYSTEMS, LONE_WORK
  }'::text[]
$$;

create function private.are_permit_types(p_types text[]) returns boolean
language sql immutable set search_path = public, pg_temp as $$ select p_types <@ private.permit_types() $$;

alter table contractors
  add column contractor_number text,
  add column trade text,
  add column contact_name text,
  add column phone text,
  add column email text,
  add column notes text,
  add column status_reason text,
  -- What a restricted contractor may still do.
  add column restricted_permit_types text[] not null default '{}',
  add column created_by uuid references users,
  add column created_at timestamptz not null default now(),
  add unique (organization_id, contractor_number),
  add constraint "THE CONTRACTOR NAME IS REQUIRED" check (name <> ''),
  add constraint "INVALID PERMIT TYPE" check (private.are_permit_types(restricted_permit_types)),
  add constraint "CHOOSE THE PERMIT TYPES THIS CONTRACTOR IS STILL ALLOWED"
    check (status <> 'RESTRICTED' or restricted_permit_types <> '{}');
create unique index "A CONTRACTOR WITH THIS NAME EXISTS" on contractors (organization_id, private.words(name));
create index on contractors (created_by);

-- A company's name without the words for its form: "M/s Delta Scaffolding L.L.C." is "Delta Scaffolding".
create function private.company_words(p_name text) returns text
language sql immutable as $$
  select coalesce(nullif(regexp_replace(
    private.words(p_name), ' (m s|messrs|co|company|est|establishment|ltd|limited|inc|corp|corporation|l ?l ?c|w ?l ?l'
      '|s ?a ?e|(ال)?(شركه|موسسه)|(ش ?)?[شذ] ?م ?م)(?= )', '', 'g'
  ), ' '), private.words(p_name))
$$;
create index on contractors (organization_id, private.company_words(name));

-- The contractor whose name somebody typed: first the one with that very name, then the one that may not work.
create function private.contractor_called(p_organization uuid, p_name text) returns uuid
language sql stable security definer set search_path = public, pg_temp as $$
  select id from contractors
  where organization_id = p_organization and private.company_words(name) = private.company_words(p_name)
  order by private.words(name) = private.words(p_name) desc,
    array_position('{EXCLUDED, SUSPENDED, INACTIVE, RESTRICTED, ACTIVE}', status), contractor_number
  limit 1
$$;

insert into private.record_kinds (key, records, name_column, notified_as, contractor_column, readers) values (
  'CONTRACTOR', 'contractors', 'name', 'safety_contractors', 'id',
  '{admin, employee, supervisor, reviewer, viewer}'
);

create function private.number_contractor() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  new.contractor_number := 'CON-' || private.padded(private.next_number(new.organization_id, 'CONTRACTOR'), 4);
  return new;
end
$$;
create trigger number_contractor before insert on contractors
  for each row execute function private.number_contractor();

create table safety_contractor_documents (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  contractor_id uuid not null references contractors,
  kind text not null constraint "INVALID DOCUMENT KIND" check (
    kind in ('INSURANCE', 'COMMERCIAL_REGISTER', 'TAX_CARD', 'HSE_PLAN', 'COMPETENCE', 'OTHER')
  ),
  name text not null constraint "THE DOCUMENT NAME IS REQUIRED" check (name <> ''),
  reference_number text,
  issued_at date,
  expires_at date,
  file_path text,
  -- Only active ones count. A renewed one supersedes its predecessors.
  status text not null default 'ACTIVE' check (status in ('ACTIVE', 'SUPERSEDED', 'WITHDRAWN')),
  created_by uuid references users,
  created_at timestamptz not null default now(),
  constraint "EXPIRY DATE IS BEFORE ISSUE DATE" check (issued_at <= expires_at)
);
create index on safety_contractor_documents (organization_id);
create index on safety_contractor_documents (contractor_id, status);
create index on safety_contractor_documents (created_by);
alter table safety_contractor_documents enable row level security;

create table safety_prequalification_questions (
  key text primary key,
  position int not null unique,
  -- What a full answer is worth.
  weight int not null,
  question_en text not null,
  question_ar text not null
);
alter table safety_prequalification_questions enable row level security;

insert into safety_prequalification_questions (position, weight, key, question_en, question_ar) values
  (1, 10, 'SAFETY_POLICY', 'Is there a safety policy signed by the company''s management, and do the workers know it?', 'هل توجد سياسة سلامة موقّعة من إدارة الشركة، ويعرفها العمال؟'),
  (2, 10, 'SAFETY_OFFICER', 'Is there a qualified safety officer on every site where the company works?', 'هل يوجد مسؤول سلامة مؤهل في كل موقع تعمل فيه الشركة؟'),
  (3, 10, 'RISK_ASSESSMENTS', 'Are risk assessments and method statements written before the work begins, by people who know the work?', 'هل تُكتب تقييمات المخاطر وبيانات طريقة العمل قبل بدء العمل، وعلى يد من يعرفون العمل؟'),
  (4, 10, 'TRAINING', 'Does every worker have a valid induction and the training that his work requires, with records?', 'هل لدى كل عامل تعريف سارٍ بالموقع والتدريب الذي يتطلبه عمله، مع سجلات تثبت ذلك؟'),
  (5, 10, 'EQUIPMENT', 'Is lifting and other equipment examined on time, with certificates kept on site?', 'هل تُفحص معدات الرفع وغيرها في مواعيدها، وتُحفظ شهاداتها في الموقع؟'),
  (6, 10, 'LOST_TIME', 'Did the last 12 months pass without a lost-time injury?', 'هل مر آخر 12 شهرًا دون إصابات مع فقد وقت؟'),
  (7, 10, 'FATALITIES', 'Did the last three years pass without a fatality or permanent disability?', 'هل مرت آخر ثلاث سنوات دون وفيات أو حالات عجز دائم؟'),
  (8, 8, 'INVESTIGATION', 'Are accidents and near misses reported and investigated, and are the causes dealt with?', 'هل يُبلَّغ عن الحوادث والحوادث الوشيكة ويُحقَّق فيها، وتُعالَج أسبابها؟'),
  (9, 8, 'EMERGENCY', 'Are there trained first aiders, and emergency drills at least once a year?', 'هل يوجد مسعفون مدرَّبون، وتمارين طوارئ مرة في السنة على الأقل؟'),
  (10, 8, 'PPE', 'Does the company give its workers protective equipment free of charge, and replace it?', 'هل توفر الشركة لعمالها معدات الوقاية الشخصية مجانًا، وتستبدلها عند الحاجة؟'),
  (11, 6, 'SUBCONTRACTORS', 'Does the company check its own subcontractors'' safety in the same way?', 'هل تتحقق الشركة من سلامة مقاوليها من الباطن بالطريقة نفسها؟');

create table safety_prequalifications (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  contractor_id uuid not null references contractors,
  -- YES, PARTIAL or NO, by the question's key.
  answers jsonb not null,
  score int not null,
  max_score int not null,
  status text not null default 'SUBMITTED' check (status in ('SUBMITTED', 'APPROVED', 'REJECTED')),
  valid_until date,
  decision_note text,
  decided_by uuid references users,
  decided_at timestamptz,
  created_by uuid references users,
  created_at timestamptz not null default now()
);
create index on safety_prequalifications (organization_id);
create index on safety_prequalifications (contractor_id, created_at desc);
create index on safety_prequalifications (decided_by);
create index on safety_prequalifications (created_by);
alter table safety_prequalifications enable row level security;

-- The active documents of an organisation's contractors, with how each stands today.
create function private.contractor_documents_in_force(p_organization uuid)
returns table (
  id uuid, contractor_id uuid, kind text, name text, expires_at date, state text, file_path text, created_by uuid
)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  select
    id, contractor_id, kind, name, expires_at,
    private.validity('ACTIVE', expires_at, (select private.today(p_organization))), file_path, created_by
  from safety_contractor_documents where organization_id = p_organization and status = 'ACTIVE';
end
$$;

-- Why contractors may not do a type of work today; without a type, what limits them at all. One that is not named has
-- nothing against it. The codes are those of what blocks a permit.
create function private.contractor_issues(p_organization uuid, p_permit_type text default null)
returns table (contractor_id uuid, code text, name text, status text, kind text)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  with document as (
    select * from private.contractor_documents_in_force(p_organization)
  )
  select id, case contractor.status
    when 'SUSPENDED' then 'CONTRACTOR_SUSPENDED'
    when 'EXCLUDED' then 'CONTRACTOR_EXCLUDED'
    when 'RESTRICTED' then 'CONTRACTOR_RESTRICTED'
    else 'CONTRACTOR_NOT_ACTIVE'
  end, contractor.name, contractor.status, null
  from contractors contractor
  where organization_id = p_organization and contractor.status <> 'ACTIVE'
    and (contractor.status <> 'RESTRICTED' or (p_permit_type = any (restricted_permit_types)) is not true)
  union all
  select
    contractor.id, case when kind = 'INSURANCE' then 'CONTRACTOR_INSURANCE_EXPIRED' else 'CONTRACTOR_DOCUMENT_EXPIRED' end,
    contractor.name, contractor.status, kind
  from (
    -- Other papers, such as an old letter, are only kept.
    select contractor_id, kind from document where kind <> 'OTHER'
    group by contractor_id, kind, case when kind = 'COMPETENCE' then private.words(name) end
    having every(state = 'EXPIRED')
  ) expired
  join contractors contractor on contractor.id = expired.contractor_id
  group by contractor.id, kind
  union all
  select contractor.id, 'CONTRACTOR_PREQUAL_INVALID', contractor.name, contractor.status, null
  from (
    select distinct on (contractor_id) * from safety_prequalifications
    where organization_id = p_organization and decided_at is not null
    order by contractor_id, decided_at desc
  ) decided
  join contractors contractor on contractor.id = decided.contractor_id
  where decided.status = 'REJECTED' or valid_until < (select private.today(p_organization));
end
$$;

create function private.check_contractor(me private.member, p_contractor uuid) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if not exists (select from contractors where id = p_contractor and organization_id = me.organization_id) then
    raise exception 'CONTRACTOR NOT FOUND IN THIS ORGANIZATION';
  end if;
end
$$;

create function list_norva_site_safety_contractors() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
  v_today date := private.today(me.organization_id);
begin
  -- Whom the permits' form offers. A contractor's people ask for their own company's work.
  if me.role = 'work_supervisor' then
    return (
      select coalesce(json_agg(json_build_object('id', id, 'name', name, 'status', status) order by lower(name), id), '[]')
      from contractors where organization_id = me.organization_id
        and id = coalesce((select contractor_id from users where users.id = me.id), id)
    );
  end if;
  return (
    with documents as (
      select contractor_id, json_agg(json_build_object(
        'id', id, 'kind', kind, 'name', name, 'referenceNumber', reference_number, 'issuedAt', issued_at,
        'expiresAt', expires_at, 'filePath', file_path, 'status', status,
        'state', replace(private.validity(status, expires_at, v_today), 'SUPERSEDED', 'WITHDRAWN')
      ) order by status <> 'ACTIVE', expires_at, id) as list
      from safety_contractor_documents where organization_id = me.organization_id
      group by contractor_id
    ), workers as (
      select contractor_id, count(*) from safety_workers
      where organization_id = me.organization_id and status = 'ACTIVE' and deleted_at is null
      group by contractor_id
    )
    select coalesce(json_agg(json_build_object(
      'id', contractor.id, 'name', name, 'contractorNumber', contractor_number, 'trade', trade,
      'contactName', contact_name, 'phone', phone, 'email', email, 'notes', notes, 'status', status,
      'statusReason', status_reason, 'restrictedPermitTypes', restricted_permit_types,
      'workers', coalesce(workers.count, 0), 'incidents', coalesce(incidents.count, 0),
      'documents', coalesce(documents.list, '[]')
    ) order by lower(name), contractor.id), '[]')
    from contractors contractor
    left join documents on documents.contractor_id = contractor.id
    left join workers on workers.contractor_id = contractor.id
    left join private.contractor_incidents incidents on incidents.contractor_id = contractor.id
    where organization_id = me.organization_id
  );
end
$$;

-- Adds a contractor, or changes the given fields of one. Its status is another function's.
create function save_norva_site_safety_contractor(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_columns text[] := '{name, trade, contact_name, phone, email, notes}';
begin
  if p_id is null then
    v_columns := v_columns || 'created_by'::text;
    p_fields := p_fields || jsonb_build_object('createdBy', me.id);
  else
    perform private.check_contractor(me, p_id);
  end if;
  return json_build_object('contractorId', private.save_row(me, 'contractors', p_id, p_fields, v_columns));
end
$$;

-- Refuses a paper without an end that renews one with an end: it would count for ever.
create function private.check_document_end(p_contractor uuid, p_fields jsonb) returns void
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if private.typed(p_fields ->> 'expiresAt') is null and exists (
    select from safety_contractor_documents
    where contractor_id = p_contractor and status = 'ACTIVE' and expires_at is not null and kind = p_fields ->> 'kind'
      and (kind not in ('COMPETENCE', 'OTHER') or private.words(name) = private.words(p_fields ->> 'name'))
  ) then
    raise exception 'EXPIRY DATE IS REQUIRED FOR A CERTIFICATE WITH A VALIDITY PERIOD';
  end if;
end
$$;

-- Adds a document. It takes the place of those that it renews: of the same kind, and ending no later, or never. Of
-- certificates and other papers a contractor has several, so there the name tells which one is renewed. One with the same
-- number and date of issue is the same paper, entered again: the later entry counts. Without a number the name tells.
create function private.add_contractor_document(
  me private.member, p_contractor uuid, p_fields jsonb, p_file_path text
) returns uuid
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_id uuid := private.sent_before('safety_contractor_documents', p_fields ->> 'clientCaptureId');
  v_renewed safety_contractor_documents;
begin
  if v_id is not null then
    return v_id;
  end if;
  perform private.check_contractor(me, p_contractor);
  if p_file_path is not null and not private.is_stored_in(p_file_path, 'CONTRACTOR', p_contractor) then
    raise exception 'FILE PATH IS NOT IN THIS CONTRACTOR''S PRIVATE FOLDER';
  end if;
  perform private.check_document_end(p_contractor, p_fields);
  v_id := private.save_row(
    me, 'safety_contractor_documents', null,
    p_fields || jsonb_build_object('contractorId', p_contractor, 'filePath', p_file_path, 'createdBy', me.id),
    '{contractor_id, kind, name, reference_number, issued_at, expires_at, file_path, created_by}'
  );
  for v_renewed in
    update safety_contractor_documents replaced set status = 'SUPERSEDED'
    from safety_contractor_documents other
    where v_id in (replaced.id, other.id) and replaced.id <> other.id
      and replaced.contractor_id = p_contractor and other.contractor_id = p_contractor
      and replaced.status = 'ACTIVE' and other.status = 'ACTIVE' and replaced.kind = other.kind
      and (replaced.kind not in ('COMPETENCE', 'OTHER') or private.words(replaced.name) = private.words(other.name))
      and case
        -- The same paper, entered again. Without a date of issue, one that is over may be last year's.
        when coalesce(
          private.words(replaced.reference_number) = private.words(other.reference_number),
          private.words(replaced.name) = private.words(other.name) and replaced.issued_at = other.issued_at
        ) and coalesce(
          replaced.issued_at = other.issued_at,
          least(replaced.expires_at, other.expires_at) >= private.today(me.organization_id)
        ) then other.id = v_id
        when other.id = v_id then replaced.expires_at <= other.expires_at
          or replaced.expires_at is null and coalesce(replaced.issued_at <= other.issued_at, true)
        -- One that merely ends sooner may put a wrong date right. One that is over already asks for no renewal.
        else replaced.expires_at < other.expires_at and replaced.expires_at < private.today(me.organization_id)
      end
    returning replaced.*
  loop
    perform private.settle_notices('CONTRACTOR_DOCUMENT_.*', p_contractor, p_about => jsonb_build_object(
      'credential', v_renewed.name, 'dueDate', v_renewed.expires_at
    ));
  end loop;
  return v_id;
end
$$;

create function add_norva_site_safety_contractor_document(p_contractor_id uuid, p_fields jsonb, p_file_path text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  return json_build_object(
    'documentId', private.add_contractor_document(private.writer(), p_contractor_id, p_fields, p_file_path)
  );
end
$$;

-- Whatever decides about a contractor also decides about its permits.
create function private.contractor_changed() returns trigger
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  perform private.recheck_permits_of_contractor((to_jsonb(new) ->> tg_argv[0])::uuid);
  return null;
end
$$;
create trigger recheck_permits after update of status, restricted_permit_types on contractors
  for each row execute function private.contractor_changed('id');
create trigger recheck_permits after insert or update on safety_contractor_documents
  for each row execute function private.contractor_changed('contractor_id');
create trigger recheck_permits after update of status on safety_prequalifications
  for each row execute function private.contractor_changed('contractor_id');

-- Decides what a contractor may do from now on.
create function set_norva_site_safety_contractor_status(
  p_contractor_id uuid, p_status text, p_reason text, p_permit_types text[]
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE A CONTRACTOR''S STATUS'
  );
begin
  perform private.check_contractor(me, p_contractor_id);
  if (p_status in ('ACTIVE', 'RESTRICTED', 'SUSPENDED', 'EXCLUDED', 'INACTIVE')) is not true then
    raise exception 'INVALID STATUS';
  end if;
  perform private.save_row(me, 'contractors', p_contractor_id, jsonb_build_object(
    'status', p_status, 'statusReason', case when p_status <> 'ACTIVE' then p_reason end,
    'restrictedPermitTypes', case when p_status = 'RESTRICTED' then p_permit_types else '{}' end
  ), '{status, status_reason, restricted_permit_types}');
  perform private.log_event('CONTRACTOR', p_contractor_id, 'STATUS_CHANGED', p_status, p_reason);
  return json_build_object('success', true);
end
$$;

create function private.search_of_contractors() returns setof private.findable
language sql stable as $$
  select 'CONTRACTOR', id, name, contractor_number, trade from contractors
  where id in (select private.my_records('CONTRACTOR'))
$$;

grant execute on function
  list_norva_site_safety_contractors, save_norva_site_safety_contractor, add_norva_site_safety_contractor_document,
  set_norva_site_safety_contractor_status
to authenticated;
