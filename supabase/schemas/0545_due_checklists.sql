-- What an inspector takes along to where there is no network: the assets that are due, those that they answer for first,
-- and the checklists by which these are inspected.
create function get_norva_site_safety_due_checklists() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_soon date := private.today(me.organization_id) + 7;
begin
  return (
    with due as materialized (
      select
        asset.id, name, asset_code, asset_type_id,
        row_number() over (order by responsible_user_id = me.id desc nulls last, next_due_at nulls first, asset.id) as place
      from private.asset_states(me.organization_id) state join safety_equipment asset using (id)
      where state.inspection_required and (
        inspection_status in ('NOT_INSPECTED', 'FAILED') or next_due_at <= v_soon
      )
      order by place limit 200
    ), template as (
      -- The organisation's own goes before the built-in one.
      select distinct on (asset_type_id) template.*
      from safety_inspection_templates template
      where template.status = 'ACTIVE' and asset_type_id in (select asset_type_id from due)
        and (organization_id = me.organization_id or organization_id is null)
      order by asset_type_id, organization_id
    )
    select json_build_object(
      'assets', (
        select coalesce(json_agg(json_build_object(
          'id', due.id, 'name', due.name, 'assetCode', asset_code, 'typeId', due.asset_type_id, 'qrToken', token,
          'isScheduled', schedule.id is not null or type.frequency is not null
        ) order by place), '[]')
        from due join private.asset_type_rules(me.organization_id) type using (asset_type_id)
        left join safety_inspection_schedules schedule on equipment_id = due.id
        left join safety_qr_tokens label
          on entity_type = 'EQUIPMENT' and entity_id = due.id and revoked_at is null
        where due.asset_type_id in (select asset_type_id from template)
      ),
      'templates', (
        select coalesce(json_agg(json_build_object(
          'id', template.id, 'assetTypeId', asset_type_id, 'name', name, 'nameAr', name_ar, 'version', version, 'items', (
            select json_agg(json_build_object(
              'id', item.id, 'position', position, 'name', item.name, 'nameAr', item.name_ar,
              'description', item.description, 'answerType', answer_type, 'isRequired', is_required, 'impact', impact,
              'evidenceRequired', evidence_required, 'certificateRequired', certificate_required
            ) order by position)
            from safety_inspection_template_items item where template_id = template.id
          )
        )), '[]')
        from template
      )
    )
  );
end
$$;

grant execute on function get_norva_site_safety_due_checklists to authenticated;
