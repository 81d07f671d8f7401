-- Whether each worker is fit for the work, as a physician has found.
create table safety_medical_exams (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  worker_id uuid not null references safety_workers,
  exam_type text not null constraint "INVALID EXAMINATION TYPE" check (
    exam_type in ('PRE_EMPLOYMENT', 'PERIODIC', 'RETURN_TO_WORK', 'END_OF_SERVICE', 'SPECIAL')
  ),
  exam_date date not null,
  result text not null constraint "INVALID RESULT" check (result in ('FIT', 'FIT_WITH_RESTRICTIONS', 'UNFIT')),
  restrictions text,
  next_due_at date,
  physician text,
  facility text,
  notes text,
  recorded_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now(),
  constraint "DESCRIBE THE RESTRICTIONS" check (result <> 'FIT_WITH_RESTRICTIONS' or restrictions is not null),
  constraint "THE NEXT EXAMINATION MUST BE AFTER THIS ONE" check (next_due_at > exam_date)
);
create index on safety_medical_exams (organization_id, exam_date desc);
create index on safety_medical_exams (worker_id, exam_date desc, created_at desc);
create index on safety_medical_exams (recorded_by);
alter table safety_medical_exams enable row level security;

insert into private.record_kinds (key, records, creator_column, name_column, readers, writers, files_are_personal) values (
  'MEDICAL_EXAM', 'safety_medical_exams', 'recorded_by', 'exam_date',
  '{admin, employee, supervisor, reviewer, viewer}', '{admin, supervisor}', true
);

-- The medical examination that decides what each worker may do: the latest. A special one, of the ears for instance, looks for one
-- thing, and does not end what another one has found.
create view private.last_medical_exams with (security_invoker = true) as
  select distinct on (worker_id) worker_id, exam_type as type, result, exam_date as date
  from safety_medical_exams exam
  where exam_type <> 'SPECIAL' or result = 'UNFIT' or 'UNFIT' is distinct from (
    select result from safety_medical_exams other
    where other.worker_id = exam.worker_id and (exam_type <> 'SPECIAL' or result = 'UNFIT')
    order by exam_date desc, created_at desc limit 1
  )
  order by worker_id, exam_date desc, created_at desc;

-- The examination after which somebody has to be examined again comes first, then the newest.
create function list_norva_site_safety_medical_exams() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_personal boolean := private.reads_personal_data(me);
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', exam.id, 'workerId', worker.id, 'workerName', worker.full_name, 'workerCode', worker_code,
      'workerStatus', worker.status, 'examType', exam_type, 'examDate', exam_date, 'result', result,
      'restrictions', case when v_personal then restrictions end, 'nextDueAt', next_due_at, 'physician', physician,
      'facility', facility, 'notes', case when v_personal then exam.notes end,
      'recordedByName', recorder.name, 'recordedAt', exam.created_at
    ) order by due, exam_date desc, exam.created_at desc), '[]')
    from safety_medical_exams exam join safety_workers worker on worker.id = worker_id
    join private.people recorder on recorder.id = recorded_by
    left join private.medical_exams_due(me.organization_id) again on again.worker_id = worker.id and due = next_due_at
    where exam.organization_id = me.organization_id and deleted_at is null
  );
end
$$;

-- Whoever was found unfit is stopped at once, also on permits that go on. What comes late, as of last week's X-ray, stops nobody
-- who was examined since, but people hear of it.
create function record_norva_site_safety_medical_exam(p_worker_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.supervisor();
  v_date date := private.typed(p_fields ->> 'examDate')::date;
  v_id uuid;
  v_is_unfit boolean;
begin
  v_id := private.sent_before('safety_medical_exams', p_fields ->> 'clientCaptureId');
  if v_id is not null then
    return json_build_object('examId', v_id);
  end if;
  perform private.check_worker(me, p_worker_id);
  if v_date is null then
    raise exception 'THE EXAMINATION DATE IS REQUIRED';
  elsif v_date > private.today(me.organization_id) then
    raise exception 'THE EXAMINATION DATE CANNOT BE IN THE FUTURE';
  end if;
  v_id := private.save_row(
    me, 'safety_medical_exams', null, p_fields || jsonb_build_object('workerId', p_worker_id),
    '{worker_id, exam_type, exam_date, result, restrictions, next_due_at, physician, facility, notes}'
  );
  v_is_unfit := exists (select from private.last_medical_exams where worker_id = p_worker_id and result = 'UNFIT');
  if v_is_unfit then
    perform private.recheck_permits_of_worker(p_worker_id);
  end if;
  if p_fields ->> 'result' = 'UNFIT' and (v_is_unfit or v_date >= private.today(me.organization_id) - interval '1 month') then
    perform private.notify(
      person, 'MEDICAL_UNFIT', name, jsonb_build_object('subject', name), 'safety_workers', p_worker_id, 'HIGH'
    )
    from private.titles_of('WORKER', array[p_worker_id]),
      unnest(private.people_with_role(me.organization_id, '{owner, admin, supervisor}')) person
    where person <> me.id;
  end if;
  return json_build_object('examId', v_id);
end
$$;

grant execute on function
  list_norva_site_safety_medical_exams, record_norva_site_safety_medical_exam
to authenticated;

-- The next examinations of active workers. One after an illness, say, without a next date leaves that of the yearly one.
create function private.medical_exams_due(p_organization uuid)
returns table (exam_id uuid, worker_id uuid, full_name text, due date)
language plpgsql stable security definer set search_path = public, pg_temp as $$
#variable_conflict use_column
begin
  return query
  select latest.id, worker.id, full_name, next_due_at
  from safety_workers worker cross join lateral (
    select exam.id, next_due_at from safety_medical_exams exam
    where exam.worker_id = worker.id and (next_due_at is not null or exam_type = 'PERIODIC')
    order by exam_date desc, created_at desc limit 1
  ) latest
  where organization_id = p_organization and status = 'ACTIVE' and deleted_at is null
    and next_due_at <= (select private.today(p_organization)) + 7;
end
$$;

create function private.dashboard_of_medical_exams(me private.member) returns jsonb
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object('attention', coalesce(jsonb_agg(jsonb_build_object(
      'kind', 'MEDICAL_EXAM_DUE', 'id', exam_id, 'title', full_name, 'due', due, 'sev', 2
    )), '[]'))
    from private.medical_exams_due(me.organization_id)
  );
end
$$;

create function private.contractor_record_of_medical_exams(p_contractor uuid) returns jsonb
language sql stable security definer set search_path = public, pg_temp as $$
  select jsonb_build_object('workers', jsonb_build_object('medicalOverdue', count(*)))
  from private.medical_exams_due((select organization_id from contractors where id = p_contractor))
  join safety_workers worker on worker.id = worker_id
  where contractor_id = p_contractor and due < (select private.today(organization_id) from contractors where id = p_contractor)
$$;
