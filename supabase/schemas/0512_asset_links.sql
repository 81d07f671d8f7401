-- Which assets a piece of work needs, and whether they are ready for it.

-- The work's links with those of the work that it rests on: a method statement also needs what its task needs, and a
-- risk assessment what its method statement needs.
create function private.asset_links_of(p_task uuid, p_method_statement uuid) returns setof safety_asset_links
language sql stable security definer set search_path = public, pg_temp as $$
  select * from safety_asset_links where task_id = p_task or method_statement_id = p_method_statement
$$;

create function get_norva_site_safety_linked_assets(
  p_task_id uuid default null, p_method_statement_id uuid default null, p_risk_assessment_id uuid default null
) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_method_statement uuid := p_method_statement_id;
  v_task uuid := p_task_id;
begin
  if p_risk_assessment_id is not null then
    v_method_statement := private.find_record('RISK_ASSESSMENT', p_risk_assessment_id) ->> 'method_statement_id';
  elsif v_method_statement is not null then
    perform private.access_to('METHOD_STATEMENT', v_method_statement);
  else
    perform private.access_to('TASK', v_task);
  end if;
  if v_method_statement is not null then
    execute 'select task_id from safety_method_statements where id = $1' into v_task using v_method_statement;
  end if;
  return (
    with linked as (
      select
        link.id as "linkId", equipment_id as "equipmentId", asset.name, asset_code as "assetCode",
        type.name as "typeName", type.name_ar as "typeNameAr", state.status,
        expired_certificates as "expiredCertificates", critical_findings as "criticalFindings",
        last_inspected_at as "lastInspectedAt", purpose,
        case when task_id is not null then 'TASK' else 'METHOD_STATEMENT' end as "linkedVia"
      from private.asset_links_of(v_task, v_method_statement) link
      join safety_equipment asset on asset.id = equipment_id
      join safety_asset_types type on type.id = asset_type_id
      join private.asset_states(me.organization_id, array(
        select equipment_id from private.asset_links_of(v_task, v_method_statement)
      )) state on state.id = equipment_id
      order by lower(asset.name), link.id
    )
    select json_build_object(
      'readiness', case
        when count(*) = 0 then 'NO_ASSETS'
        when bool_and(status = 'AVAILABLE') then 'READY'
        when bool_and(private.may_be_used(status)) then 'ATTENTION_REQUIRED'
        else 'NOT_READY'
      end,
      'assets', coalesce(json_agg(linked), '[]')
    )
    from linked
  );
end
$$;

-- Says that a task or a method statement needs an asset.
create function link_norva_site_safety_asset(
  p_equipment_id uuid, p_task_id uuid default null, p_method_statement_id uuid default null, p_purpose text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  perform private.check_asset(me, p_equipment_id);
  if p_task_id is not null then
    perform private.require_edit('TASK', p_task_id);
  end if;
  if p_method_statement_id is not null then
    perform private.require_edit('METHOD_STATEMENT', p_method_statement_id);
  end if;
  return json_build_object('success', true, 'linkId', private.save_row(
    me, 'safety_asset_links', null, jsonb_build_object(
      'equipmentId', p_equipment_id, 'taskId', p_task_id, 'methodStatementId', p_method_statement_id, 'purpose', p_purpose
    ), '{equipment_id, task_id, method_statement_id, purpose}'
  ));
end
$$;

create function unlink_norva_site_safety_asset(p_link_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_link safety_asset_links;
begin
  delete from safety_asset_links where id = p_link_id and organization_id = me.organization_id returning * into v_link;
  if v_link.id is null then
    raise exception 'LINK NOT FOUND IN THIS ORGANIZATION';
  elsif v_link.task_id is not null then
    perform private.require_edit('TASK', v_link.task_id);
  else
    perform private.require_edit('METHOD_STATEMENT', v_link.method_statement_id);
  end if;
  return json_build_object('success', true);
end
$$;

grant execute on function
  get_norva_site_safety_linked_assets, link_norva_site_safety_asset, unlink_norva_site_safety_asset
to authenticated;
