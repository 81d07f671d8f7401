-- What a printed QR code carries: a random credential that says nothing by itself, and leads staff to its record.
create table safety_qr_tokens (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  entity_type text not null check (entity_type in ('EQUIPMENT', 'WORKER', 'TASK')),
  entity_id uuid not null,
  token text not null unique default encode(extensions.gen_random_bytes(16), 'hex'),
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  revoked_by uuid references users,
  revoked_at timestamptz,
  revoked_reason text
);
create unique index on safety_qr_tokens (entity_type, entity_id) where revoked_at is null;
create index on safety_qr_tokens (organization_id);
create index on safety_qr_tokens (created_by);
create index on safety_qr_tokens (revoked_by);
alter table safety_qr_tokens enable row level security;

-- The code with which a record's labels are printed, once there is one.
create function private.active_qr_token(p_type text, p_id uuid) returns json
language sql stable security definer set search_path = public, pg_temp as $$
  select json_build_object('success', true, 'active', true, 'qrAssetId', id, 'token', token, 'createdAt', created_at)
  from safety_qr_tokens where entity_type = p_type and entity_id = p_id and revoked_at is null
$$;

-- Gives a record its code. Whoever has one keeps it, or the labels that are printed would lead nowhere.
create function private.issue_qr_token(me private.member, p_type text, p_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  insert into safety_qr_tokens (organization_id, entity_type, entity_id, created_by)
  values (me.organization_id, p_type, p_id, me.id)
  on conflict (entity_type, entity_id) where revoked_at is null do nothing;
  return private.active_qr_token(p_type, p_id);
end
$$;

-- Ends a code: whoever scans it is told so.
create function private.revoke_qr_token(me private.member, p_id uuid, p_reason text) returns safety_qr_tokens
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_token safety_qr_tokens;
begin
  if private.typed(p_reason) is null then
    raise exception 'A REASON IS REQUIRED';
  end if;
  update safety_qr_tokens set revoked_at = now(), revoked_by = me.id, revoked_reason = private.typed(p_reason)
  where id = p_id and organization_id = me.organization_id and revoked_at is null
  returning * into v_token;
  if v_token.id is null then
    raise exception 'ACTIVE QR CREDENTIAL NOT FOUND IN THIS ORGANIZATION';
  end if;
  perform private.require_edit(v_token.entity_type, v_token.entity_id);
  return v_token;
end
$$;

-- What a scanned code belongs to. Others learn nothing of it, not even that it exists.
create function private.scanned_qr_token(p_token text) returns safety_qr_tokens
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_token safety_qr_tokens;
begin
  select * into v_token from safety_qr_tokens where token = p_token and organization_id = me.organization_id;
  if v_token.id is null or private.record_access(v_token.entity_type, v_token.entity_id) is null then
    raise exception 'QR CODE NOT FOUND OR NOT ACCESSIBLE TO YOUR ORGANIZATION';
  elsif v_token.revoked_at is not null then
    raise exception 'QR CODE HAS BEEN REVOKED';
  end if;
  return v_token;
end
$$;

create function get_norva_site_safety_active_qr(p_entity_type text, p_entity_id uuid) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  perform private.member();
  perform private.access_to(p_entity_type, p_entity_id);
  return private.active_qr_token(p_entity_type, p_entity_id);
end
$$;

-- Whoever sees a record may print its label.
create function issue_norva_site_safety_qr_token(p_entity_type text, p_entity_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  if (p_entity_type in ('EQUIPMENT', 'WORKER', 'TASK')) is not true then
    raise exception 'INVALID ENTITY TYPE';
  end if;
  perform private.access_to(p_entity_type, p_entity_id);
  return private.issue_qr_token(me, p_entity_type, p_entity_id);
end
$$;

-- For labels that were lost or copied: the old ones end, and new ones can be printed.
create function replace_norva_site_safety_qr_token(p_qr_asset_id uuid, p_reason text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
  v_old safety_qr_tokens := private.revoke_qr_token(me, p_qr_asset_id, p_reason);
begin
  return private.issue_qr_token(me, v_old.entity_type, v_old.entity_id);
end
$$;

create function revoke_norva_site_safety_qr_token(p_qr_asset_id uuid, p_reason text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.writer();
begin
  perform private.revoke_qr_token(me, p_qr_asset_id, p_reason);
  return json_build_object('success', true);
end
$$;

create function resolve_norva_site_safety_qr_token(p_token text) returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  v_token safety_qr_tokens := private.scanned_qr_token(p_token);
begin
  return json_build_object('entityType', v_token.entity_type, 'entityId', v_token.entity_id);
end
$$;

grant execute on function
  get_norva_site_safety_active_qr, issue_norva_site_safety_qr_token, replace_norva_site_safety_qr_token,
  revoke_norva_site_safety_qr_token, resolve_norva_site_safety_qr_token
to authenticated;
