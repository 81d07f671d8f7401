-- Protective equipment that workers were given, a row for each item. They sign when they receive it.
create table safety_ppe_issues (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  worker_id uuid not null references safety_workers,
  item text not null constraint "INVALID ITEM" check (item in (
    'HELMET', 'SAFETY_SHOES', 'GLOVES', 'SAFETY_GLASSES', 'HIGH_VIS_VEST', 'HARNESS', 'EAR_PROTECTION', 'RESPIRATOR',
    'FACE_SHIELD', 'COVERALL', 'OTHER'
  )),
  -- What another item is called.
  item_name text,
  quantity numeric not null default 1 constraint "THE QUANTITY MUST BE ABOVE ZERO" check (quantity > 0),
  size text,
  issued_at date not null,
  replacement_due date,
  returned_at date,
  signature_path text not null,
  issued_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on safety_ppe_issues (organization_id, issued_at desc);
create index on safety_ppe_issues (worker_id);
create index on safety_ppe_issues (issued_by);
create index on safety_ppe_issues (signature_path);
alter table safety_ppe_issues enable row level security;

insert into private.record_kinds (key, records, creator_column, name_column, readers, writers, signatures_need_purpose) values (
  'PPE_ISSUE', 'safety_ppe_issues', 'issued_by', 'item', '{admin, employee, supervisor, reviewer, viewer}',
  '{admin, supervisor}', true
);

-- What protects the workers on permits, and had to be replaced. Of what somebody was given several times, the last counts.
create function private.protective_equipment_warnings(p_organization uuid, p_permits uuid[]) returns setof private.warning
language sql stable as $$
  select permit.id, concat(item, '_WORN'), jsonb_build_object('name', name, 'day', replacement_due)
  from private.crews_by_name(p_permits) crew join safety_permit_workers on worker_id = crew.id
  join safety_permits permit on permit.id = permit_id cross join lateral (
    select distinct on (item) item, replacement_due from safety_ppe_issues
    where worker_id = crew.id and returned_at is null order by item, issued_at desc, created_at desc
  ) given
  where permit.id = any (p_permits) and replacement_due <= (select private.today(p_organization)) and (
    item = 'RESPIRATOR' or item = 'HARNESS' and permit_type in ('WORK_AT_HEIGHT', 'CONFINED_SPACE')
  )
$$;

-- What has to be replaced comes first: among thousands of items nobody would find the worn harness.
create function list_norva_site_safety_ppe_issues() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', issue.id, 'workerName', full_name, 'workerCode', worker_code, 'item', item, 'itemName', item_name,
      'quantity', quantity, 'size', size, 'issuedAt', issued_at, 'replacementDue', replacement_due,
      'returnedAt', returned_at, 'signaturePath', signature_path
    ) order by overdue_since, issued_at desc, issue.created_at desc, full_name, issue.id), '[]')
    from safety_ppe_issues issue join safety_workers worker on worker.id = worker_id
    cross join lateral (
      select case
        when returned_at is null and replacement_due <= (select private.today(me.organization_id)) then replacement_due
      end as overdue_since
    ) wear
    where issue.organization_id = me.organization_id
  );
end
$$;

-- Gives a worker items, all for one signature. It lies in that worker's folder, so that it cannot be another's receipt.
create function issue_norva_site_safety_ppe(p_worker_id uuid, p_items jsonb, p_signature_path text, p_capture_id text default null)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.supervisor();
  v_issues uuid[] := array[private.sent_before('safety_ppe_issues', p_capture_id)];
begin
  if v_issues[1] is not null then
    return json_build_object('issueId', v_issues[1], 'success', true);
  end if;
  perform private.check_worker(me, p_worker_id);
  if jsonb_typeof(p_items) is distinct from 'array' or p_items = '[]' then
    raise exception 'CHOOSE AT LEAST ONE ITEM';
  elsif p_signature_path is null then
    raise exception 'THE WORKER''S SIGNATURE IS REQUIRED';
  elsif not private.is_stored_in(p_signature_path, 'PPE_ISSUE', p_worker_id) then
    raise exception 'FILE PATH IS NOT IN THE RECORD''S PRIVATE FOLDER';
  end if;
  v_issues := array(
    select private.save_row(
      me, 'safety_ppe_issues', null, line || jsonb_build_object(
        'workerId', p_worker_id, 'signaturePath', p_signature_path,
        'issuedAt', coalesce(private.typed(line ->> 'issuedAt'), private.today(me.organization_id)::text)
      ),
      '{worker_id, item, item_name, quantity, size, issued_at, replacement_due, signature_path}'
    )
    from jsonb_array_elements(p_items) line
  );
  perform private.place_signature('PPE_ISSUE', v_issues[1], p_signature_path);
  perform private.remember_sent('safety_ppe_issues', p_capture_id, v_issues[1]);
  return json_build_object('issueId', v_issues[1], 'success', true);
end
$$;

create function return_norva_site_safety_ppe(p_issue_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.supervisor();
begin
  update safety_ppe_issues set returned_at = private.today(me.organization_id)
  where id = p_issue_id and organization_id = me.organization_id and returned_at is null;
  if not found then
    raise exception 'ISSUE NOT FOUND OR ALREADY RETURNED';
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  list_norva_site_safety_ppe_issues, issue_norva_site_safety_ppe, return_norva_site_safety_ppe
to authenticated;
