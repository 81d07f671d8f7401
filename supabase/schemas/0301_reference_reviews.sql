-- How a reference begins to count, and how a newer one takes its place.

-- The status of a reference that the caller's organisation may change; refuses any other. `p_which` tells two of them
-- apart. A global one may replace another, which leaves it as it is.
create function private.reference_status(me private.member, p_id uuid, p_which text default '') returns text
language plpgsql set search_path = public, pg_temp as $$
declare
  v_organization uuid;
  v_status text;
begin
  select organization_id, status into v_organization, v_status from safety_requirements where id = p_id;
  if v_status is null then
    raise exception '%REFERENCE NOT FOUND', p_which;
  elsif v_organization <> me.organization_id then
    raise exception '%REFERENCE NOT FOUND IN THIS ORGANIZATION', p_which;
  elsif v_organization is null and p_which <> 'NEW ' then
    raise exception 'GLOBAL REFERENCES CAN ONLY BE CHANGED BY NORVA';
  end if;
  return v_status;
end
$$;

-- Adds a reference to the caller's organisation, as a draft.
create function create_norva_site_safety_reference(
  p_reference_type text,
  p_title text,
  p_issuing_organization text,
  p_country_code text,
  p_activity_key text,
  p_jurisdiction text,
  p_version text,
  p_effective_date date,
  p_expiry_date date,
  p_source_file_url text,
  p_applicability text,
  p_binding_level text,
  p_organization_scoped boolean,
  p_capture_id text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'NOT AUTHORIZED');
  v_refusal text;
  v_id uuid := private.sent_before('safety_requirements', p_capture_id);
begin
  if v_id is not null then
    return json_build_object('success', true, 'referenceId', v_id);
  elsif p_organization_scoped is not true then
    raise exception 'GLOBAL REFERENCES CAN ONLY BE ADDED BY NORVA';
  elsif p_country_code not in (select country_code from safety_country_profiles) then
    raise exception 'UNKNOWN COUNTRY CODE: %', p_country_code;
  elsif p_activity_key not in (select activity_key from safety_activities) then
    raise exception 'UNKNOWN ACTIVITY';
  end if;
  insert into safety_requirements (
    organization_id, created_by, reference_type, title, issuing_organization, country_code, activity_key, jurisdiction,
    version, effective_date, expiry_date, source_file_url, applicability, binding_level
  ) values (
    me.organization_id, me.id, coalesce(p_reference_type, ''), coalesce(private.typed(p_title), ''),
    coalesce(private.typed(p_issuing_organization), ''), p_country_code, p_activity_key, p_jurisdiction,
    p_version, p_effective_date, p_expiry_date, p_source_file_url, p_applicability, p_binding_level
  ) returning id into v_id;
  perform private.remember_sent('safety_requirements', p_capture_id, v_id);
  return json_build_object('success', true, 'referenceId', v_id);
exception when check_violation then
  get stacked diagnostics v_refusal = constraint_name;
  raise exception using message = v_refusal;
end
$$;

-- Hands a draft over for review. Every member may.
create function submit_norva_site_safety_reference_for_review(p_reference_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  update safety_requirements set status = 'UNDER_REVIEW', updated_at = now()
  where id = p_reference_id and organization_id = me.organization_id and status = 'DRAFT';
  if not found then
    raise exception 'ONLY A DRAFT REFERENCE CAN BE SUBMITTED FOR REVIEW (current status: %)',
      private.reference_status(me, p_reference_id);
  end if;
  perform private.notify(
    reviewer, 'REFERENCE_REVIEW_REQUESTED', title, jsonb_build_object('subject', title), 'safety_requirements', p_reference_id
  )
  from safety_requirements reference, unnest(private.people_with_role(me.organization_id, '{owner}')) reviewer
  where reference.id = p_reference_id and reviewer <> me.id;
  return json_build_object('success', true);
end
$$;

-- What a decision makes of a reference, or of a rule that was taken from one. A rejection needs its reason.
create function private.decided_status(p_decision text, p_reason text) returns text
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  case p_decision
    when 'APPROVED' then return 'APPROVED_ACTIVE';
    when 'REJECTED' then
      if private.typed(p_reason) is null then
        raise exception 'A REJECTION REASON IS REQUIRED';
      end if;
      return 'REJECTED';
    else raise exception 'INVALID DECISION';
  end case;
end
$$;

-- Decides whether a reference counts.
create function review_norva_site_safety_reference(p_reference_id uuid, p_decision text, p_rejection_reason text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY REVIEW A REFERENCE');
  v_approver uuid := case p_decision when 'APPROVED' then me.id end;
  v_status text := private.decided_status(p_decision, p_rejection_reason);
begin
  update safety_requirements set
    status = v_status, updated_at = now(), reviewed_by = me.id, reviewed_at = now(), approved_by = v_approver,
    approved_at = case when v_approver is not null then now() end,
    rejection_reason = case v_status when 'REJECTED' then private.typed(p_rejection_reason) end
  where id = p_reference_id and organization_id = me.organization_id and status = 'UNDER_REVIEW';
  if not found then
    raise exception 'ONLY A REFERENCE UNDER REVIEW CAN BE DECIDED (current status: %)',
      private.reference_status(me, p_reference_id);
  end if;
  perform private.settle_notices('REFERENCE_REVIEW_REQUESTED', p_reference_id);
  return json_build_object('success', true, 'newStatus', v_status);
end
$$;

-- Puts an approved reference in the place of another.
create function supersede_norva_site_safety_reference(p_old_reference_id uuid, p_new_reference_id uuid, p_reason text)
returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER MAY SUPERSEDE A REFERENCE');
  v_status text;
begin
  if p_old_reference_id = p_new_reference_id then
    raise exception 'A REFERENCE CANNOT SUPERSEDE ITSELF';
  elsif private.typed(p_reason) is null then
    raise exception 'A REASON IS REQUIRED';
  end if;
  -- Held in one order: of two people who put two references in each other's place, the second is refused.
  perform from safety_requirements where id in (p_old_reference_id, p_new_reference_id) order by id for update;
  v_status := private.reference_status(me, p_old_reference_id, 'OLD ');
  if exists (select from safety_requirements where id = p_old_reference_id and superseded_by_id is not null) then
    raise exception 'THIS REFERENCE HAS ALREADY BEEN SUPERSEDED';
  elsif v_status <> 'APPROVED_ACTIVE' then
    raise exception 'ONLY AN APPROVED_ACTIVE REFERENCE CAN BE SUPERSEDED (current status: %)', v_status;
  end if;
  v_status := private.reference_status(me, p_new_reference_id, 'NEW ');
  if v_status <> 'APPROVED_ACTIVE' then
    raise exception 'THE REPLACING REFERENCE MUST ITSELF BE APPROVED_ACTIVE (current status: %)', v_status;
  end if;
  update safety_requirements set
    status = 'SUPERSEDED', updated_at = now(), superseded_by_id = p_new_reference_id,
    supersession_reason = private.typed(p_reason)
  where id = p_old_reference_id;
  update safety_requirements set supersedes_id = p_old_reference_id, updated_at = now()
  where id = p_new_reference_id and organization_id = me.organization_id;
  return json_build_object('success', true);
end
$$;

grant execute on function
  create_norva_site_safety_reference, submit_norva_site_safety_reference_for_review,
  review_norva_site_safety_reference, supersede_norva_site_safety_reference
to authenticated;

-- The organisation's own references: those that the owner has to review, and those that still count past their date.
create index on safety_requirements (organization_id) where status = 'UNDER_REVIEW';
create index on safety_requirements (organization_id, expiry_date) where status = 'APPROVED_ACTIVE';

create function private.dashboard_of_references(me private.member) returns jsonb
language plpgsql stable set search_path = public, pg_temp as $$
begin
  return (
    select jsonb_build_object(
      'kpis', jsonb_build_object('myApprovals', count(*) filter (where due is null)),
      'attention', coalesce(jsonb_agg(jsonb_build_object(
        'kind', case when due is null then 'REFERENCE_REVIEW' else 'REFERENCE_EXPIRED' end,
        'id', id, 'title', title, 'due', due, 'sev', 2
      )), '[]')
    )
    from (
      select id, title, null::date as due from safety_requirements
      where organization_id = me.organization_id and status = 'UNDER_REVIEW' and me.role = 'owner'
      union all
      select id, title, expiry_date from safety_requirements
      where organization_id = me.organization_id and status = 'APPROVED_ACTIVE'
        and expiry_date < (select private.today(me.organization_id))
    ) reference
  );
end
$$;

-- Laws and standards are so many that they would hide the organisation's own documents.
create function private.search_of_references() returns setof private.findable
language sql stable as $$
  select 'REFERENCE', id, title, version, title_ar from safety_requirements
  where organization_id = (select private.my_organization())
    and status not in ('REJECTED', 'SUPERSEDED', 'EXPIRED', 'ARCHIVED')
$$;
