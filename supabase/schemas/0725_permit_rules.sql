-- What an organisation sets for its permits: rules for each type, who may not meet, and what the forms ask.

-- One press changes the work of all, and those who may press read who did it, and when.
insert into private.record_kinds (key, readers, writers) values ('PERMIT_RULE', '{admin}', '{}');

create function get_norva_site_safety_permit_policies() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return json_build_object(
    'types', (
      select json_agg(json_build_object(
        'permitType', permit_type, 'maxActiveHours', max_active_hours, 'renewalHorizonHours', renewal_horizon_hours,
        'requiresIsolation', requires_isolation, 'reminderMinutes', reminder_minutes,
        'handoverGraceMinutes', handover_grace_minutes, 'closesDaily', closes_daily,
        'requiresColdParent', case when permit_type <> 'GENERAL' then requires_cold_parent end, 'requiresCso', requires_cso
      ) order by array_position(private.permit_types(), permit_type))
      from private.permit_policies(me.organization_id)
    ),
    'simopsBlocks', (
      select coalesce(json_agg(json_build_object('id', id, 'typeA', type_a, 'typeB', type_b) order by type_a, type_b), '[]')
      from private.simops_blocks(me.organization_id)
    ),
    'csoPolicy', (select cso_policy from organization_settings where organization_id = me.organization_id)
  );
end
$$;

create function set_norva_site_safety_permit_policy(p_permit_type text, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE PERMIT RULES');
  v_policy safety_permit_policies;
  v_key text;
begin
  select * into v_policy from private.permit_policies(me.organization_id) where permit_type = p_permit_type;
  if not found then
    raise exception 'INVALID PERMIT TYPE';
  end if;
  for v_key in select unnest('{maxActiveHours, renewalHorizonHours, reminderMinutes, handoverGraceMinutes}'::text[]) loop
    if p_fields ? v_key and (p_fields ->> v_key ~ '^\d{1,4}(\.\d+)?$') is not true then
      raise exception 'INVALID NUMBER FOR %', v_key;
    end if;
  end loop;
  begin
    insert into safety_permit_policies
    select (jsonb_populate_record(v_policy, (
      select coalesce(jsonb_object_agg(lower(regexp_replace(key, '([A-Z])', '_\1', 'g')), value), '{}') from jsonb_each(p_fields)
    ) || jsonb_build_object('organization_id', me.organization_id, 'permit_type', p_permit_type))).*
    on conflict (permit_type, organization_id) do update set
      max_active_hours = excluded.max_active_hours, renewal_horizon_hours = excluded.renewal_horizon_hours,
      requires_isolation = excluded.requires_isolation, reminder_minutes = excluded.reminder_minutes,
      handover_grace_minutes = excluded.handover_grace_minutes, closes_daily = excluded.closes_daily,
      requires_cold_parent = excluded.requires_cold_parent, requires_cso = excluded.requires_cso;
  exception when check_violation or not_null_violation or invalid_text_representation then
    raise exception 'A VALUE IS OUT OF RANGE (MAXIMUM 12 HOURS, RENEWAL UP TO 168 HOURS)';
  end;
  perform private.log_difference(
    'PERMIT_RULE', me.organization_id, to_jsonb(v_policy),
    to_jsonb(private.permit_policy(me.organization_id, p_permit_type)) - 'organization_id',
    lower(replace(p_permit_type, '_', ' '))
  );
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_simops_block(p_type_a text, p_type_b text, p_block boolean) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE PERMIT RULES');
begin
  if not private.are_permit_types(array[p_type_a, p_type_b]) then
    raise exception 'INVALID PERMIT TYPE';
  end if;
  perform private.log_difference(
    'PERMIT_RULE', me.organization_id,
    jsonb_build_object('blocked', exists (
      select from private.simops_blocks(me.organization_id)
      where type_a = least(p_type_a, p_type_b) and type_b = greatest(p_type_a, p_type_b)
    )),
    jsonb_build_object('blocked', coalesce(p_block, true)), lower(replace(p_type_a || ' + ' || p_type_b, '_', ' '))
  );
  insert into safety_simops_blocks (organization_id, type_a, type_b, is_blocked)
  values (me.organization_id, least(p_type_a, p_type_b), greatest(p_type_a, p_type_b), coalesce(p_block, true))
  on conflict (organization_id, type_a, type_b) do update set is_blocked = excluded.is_blocked;
  perform private.stop_blocked(me.organization_id, array(
    select id from safety_permits
    where organization_id = me.organization_id and private.is_live(status) and permit_type in (p_type_a, p_type_b)
  ));
  return json_build_object('success', true);
end
$$;

create function set_norva_site_safety_cso_policy(p_policy text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner}', 'ONLY THE OWNER CAN CHANGE THIS POLICY');
begin
  if (p_policy in ('NOT_REQUIRED', 'SELECTED_TYPES', 'ALL_CONTRACTOR_PERMITS')) is not true then
    raise exception 'INVALID POLICY';
  end if;
  update organization_settings set cso_policy = p_policy where organization_id = me.organization_id;
  return json_build_object('success', true);
end
$$;

-- When people are sent round the sites on which permits are working. Nobody is, until an organisation wants it.
create table safety_patrol_settings (
  organization_id uuid primary key references organizations,
  enabled boolean not null,
  times time[] not null constraint "ONE OR TWO REMINDER TIMES" check (cardinality(times) between 1 and 2),
  roles text[] not null
);
alter table safety_patrol_settings enable row level security;

create function private.patrol_settings(p_organization uuid) returns safety_patrol_settings
language sql stable security definer set search_path = public, pg_temp as $$
  select * from (
    select * from safety_patrol_settings where organization_id = p_organization
    union all
    select p_organization, false, '{08:00, 14:00}', '{supervisor, admin}'
  ) settings
  limit 1
$$;

create function get_norva_site_safety_patrol_settings() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_settings safety_patrol_settings := private.patrol_settings((private.any_member()).organization_id);
begin
  return json_build_object(
    'enabled', v_settings.enabled, 'roles', v_settings.roles,
    'times', (select json_agg(to_char(at, 'HH24:MI') order by at) from unnest(v_settings.times) at)
  );
end
$$;

create function set_norva_site_safety_patrol_settings(p_enabled boolean, p_times text[], p_roles text[]) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE PATROL REMINDERS');
  v_wrong text := (select at from unnest(p_times) at where (at ~ '^([01]\d|2[0-3]):[0-5]\d$') is not true limit 1);
begin
  if v_wrong is not null then
    raise exception 'INVALID TIME %', v_wrong;
  elsif (cardinality(p_times) between 1 and 2) is not true then
    raise exception 'ONE OR TWO REMINDER TIMES';
  end if;
  insert into safety_patrol_settings
  values (me.organization_id, coalesce(p_enabled, false), p_times::time[], coalesce(p_roles, '{supervisor, admin}'))
  on conflict (organization_id) do update set enabled = excluded.enabled, times = excluded.times, roles = excluded.roles;
  return json_build_object('success', true);
end
$$;

-- Sends people round while work is going on, each once for each time. Nobody is sent an hour late.
create function private.timed_work_of_patrols(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  with working as (
    select count(*) as count, count(distinct lower(coalesce(area, ''))) as areas
    from safety_permits where organization_id = p_organization and private.is_working(status)
  ), due as (
    select working.*, (private.today(p_organization) + at) at time zone private.time_zone(p_organization) as due, roles
    from working cross join private.patrol_settings(p_organization) settings, unnest(times) at
    where enabled and count > 0
  ), told as (
    insert into private.reminders (subject_id, notice, due)
    select p_organization, 'PATROL_REMINDER', due from due where due between now() - interval '1 hour' and now()
    on conflict do nothing
    returning reminders.due
  )
  select private.notify(
    person, 'PATROL_REMINDER', '',
    jsonb_build_object('daysRemaining', count, 'areas', areas, 'subject', areas), 'safety_permits', null
  )
  from told join due using (due), unnest(private.people_with_role(p_organization, roles)) person
$$;

create function list_norva_site_safety_permit_templates() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'id', id, 'permitType', permit_type, 'section', section, 'textAr', text_ar, 'textEn', text_en,
      'textArShown', private.with_limits(text_ar, me.organization_id, null),
      'textEnShown', private.with_limits(text_en, me.organization_id, null), 'active', active, 'source', null
    ) order by permit_type, place), '[]')
    from private.permit_form_items(me.organization_id)
  );
end
$$;

-- A built-in item that is changed gets the organisation's own in its place.
create function save_norva_site_safety_permit_template_item(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY CHANGE PERMIT FORMS');
  v_item safety_permit_form_items;
  v_columns text[] := '{text_en, text_ar, active}';
begin
  select * into v_item from safety_permit_form_items
  where id = p_id and (organization_id = me.organization_id or organization_id is null);
  if p_id is not null and v_item.id is null then
    raise exception 'CHECK NOT FOUND';
  end if;
  if v_item.organization_id is null then
    v_columns := v_columns || '{permit_type, section, requires_link, replaces_id}'::text[];
    p_fields := case when p_id is null then p_fields || '{"requiresLink": null, "replacesId": null}' else jsonb_build_object(
      'permitType', v_item.permit_type, 'section', v_item.section, 'requiresLink', v_item.requires_link, 'replacesId', p_id,
      'textEn', v_item.text_en, 'textAr', v_item.text_ar
    ) || p_fields end;
    p_id := null;
  end if;
  return json_build_object('id', private.save_row(me, 'safety_permit_form_items', p_id, p_fields, v_columns));
end
$$;

-- A type's form and rules as they were on a day.
create table safety_permit_template_versions (
  organization_id uuid references organizations,
  permit_type text,
  version int,
  note text not null,
  items jsonb not null,
  rules jsonb not null,
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  primary key (organization_id, permit_type, version)
);
create index on safety_permit_template_versions (created_by);
alter table safety_permit_template_versions enable row level security;

-- The form and rules of a type as they are now, or as they were saved.
create function private.permit_template(p_organization uuid, p_type text, p_version int, out items jsonb, out rules jsonb)
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  if p_version = 0 then
    select coalesce(jsonb_agg(jsonb_build_object(
      'key', coalesce(replaces_id, item.id), 'section', item.section, 'textAr', item.text_ar, 'textEn', item.text_en
    ) order by place), '[]') into items
    from private.permit_form_items(p_organization) item join safety_permit_form_items stored on stored.id = item.id
    where item.permit_type = p_type and item.active;
    select to_jsonb(policy) - '{organization_id, permit_type}'::text[] into rules
    from private.permit_policies(p_organization) policy where permit_type = p_type;
  else
    select version.items, version.rules into items, rules from safety_permit_template_versions version
    where organization_id = p_organization and permit_type = p_type and version = p_version;
  end if;
  if rules is null then
    raise exception 'VERSION NOT FOUND';
  end if;
end
$$;

create function list_norva_site_safety_template_versions(p_permit_type text) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return (
    select coalesce(json_agg(json_build_object(
      'version', version, 'note', note, 'items', jsonb_array_length(items), 'by', name, 'createdAt', created_at
    ) order by version desc), '[]')
    from safety_permit_template_versions stored join private.people on people.id = created_by
    where stored.organization_id = me.organization_id and permit_type = p_permit_type
  );
end
$$;

create function save_norva_site_safety_template_version(p_permit_type text, p_note text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role('{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY SAVE A TEMPLATE VERSION');
begin
  if private.typed(p_note) is null then
    raise exception 'DESCRIBE WHAT CHANGED IN THIS VERSION';
  end if;
  insert into safety_permit_template_versions (organization_id, permit_type, version, note, items, rules, created_by)
  select
    me.organization_id, p_permit_type, private.next_number(me.organization_id, 'PERMIT FORM ' || p_permit_type),
    private.typed(p_note), items, rules, me.id
  from private.permit_template(me.organization_id, p_permit_type, 0);
  return json_build_object('success', true);
end
$$;

create function compare_norva_site_safety_template_versions(p_permit_type text, p_from int, p_to int) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_from record := private.permit_template(me.organization_id, p_permit_type, p_from);
  v_to record := private.permit_template(me.organization_id, p_permit_type, p_to);
  v_items jsonb;
begin
  select jsonb_build_object(
    'added', coalesce(jsonb_agg(after - 'key') filter (where before is null), '[]'),
    'removed', coalesce(jsonb_agg(before - 'key') filter (where after is null), '[]'),
    'changed', coalesce(jsonb_agg(jsonb_build_object('before', before - 'key', 'after', after - 'key'))
      filter (where before <> after), '[]')
  ) into v_items
  from jsonb_array_elements(v_from.items) before
  full join jsonb_array_elements(v_to.items) after on after -> 'key' = before -> 'key';
  return v_items || jsonb_build_object('policyChanges', (
    select coalesce(jsonb_agg(jsonb_build_object('rule', key, 'before', v_from.rules -> key, 'after', value)), '[]')
    from jsonb_each(v_to.rules) where value is distinct from v_from.rules -> key
  ));
end
$$;

grant execute on function
  get_norva_site_safety_permit_policies, set_norva_site_safety_permit_policy, set_norva_site_safety_simops_block,
  set_norva_site_safety_cso_policy, get_norva_site_safety_patrol_settings, set_norva_site_safety_patrol_settings,
  list_norva_site_safety_permit_templates, save_norva_site_safety_permit_template_item,
  list_norva_site_safety_template_versions, save_norva_site_safety_template_version,
  compare_norva_site_safety_template_versions
to authenticated;
