-- The outside AI providers that people may use, each with its key: their own, or the whole organisation's.
create table ai_provider_configurations (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  scope text not null check (scope in ('PERSONAL', 'ORGANIZATION')),
  owner_user_id uuid references users,
  provider text not null check (provider in ('ANTHROPIC', 'OPENAI', 'GOOGLE', 'OPENROUTER', 'GROQ', 'CLOUDFLARE')),
  model text not null,
  -- An address for Gemini, the account's id for Cloudflare.
  endpoint_url text,
  -- Forgotten when the configuration is put out of use.
  sealed_key bytea,
  key_display_hint text not null,
  status text not null default 'active' check (status in ('active', 'inactive')),
  created_by uuid not null references users,
  created_at timestamptz not null default now(),
  updated_at timestamptz not null default now(),
  check ((scope = 'PERSONAL') = (owner_user_id is not null)),
  check ((status = 'active') = (sealed_key is not null))
);
create unique index one_active_key on ai_provider_configurations (organization_id, owner_user_id, provider)
  nulls not distinct where status = 'active';
create index on ai_provider_configurations (owner_user_id);
create index on ai_provider_configurations (created_by);
alter table ai_provider_configurations enable row level security;

-- The caller's own configurations before the organisation's; of each, what was saved last comes first.
create function list_norva_site_safety_ai_provider_configurations() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  return (
    select coalesce(json_agg(shown order by shown.scope desc, shown.updated_at desc, shown.id), '[]')
    from (
      select id, scope, provider, model, key_display_hint, status, owner_user_id, created_by, created_at, updated_at,
        endpoint_url
      from ai_provider_configurations
      where organization_id = me.organization_id and (scope = 'ORGANIZATION' or owner_user_id = me.id)
    ) shown
  );
end
$$;

-- Only Google's own addresses are called with a Gemini key.
create function private.gemini_address(p_address text, p_key text) returns text
language plpgsql immutable set search_path = public, pg_temp as $$
begin
  if p_address !~* '^https://' then
    raise exception 'THE ENDPOINT URL MUST START WITH https://';
  elsif p_address ~* '[?&]key=' or position(p_key in p_address) > 0 then
    raise exception 'DO NOT PUT THE API KEY IN THE URL - ENTER IT IN THE API KEY FIELD';
  elsif p_address !~* '^https://(generativelanguage|([a-z0-9-]+-)?aiplatform)\.googleapis\.com(/[\w./:@-]*)?$' then
    raise exception
      'ONLY GOOGLE GEMINI API HOSTS ARE ACCEPTED (GENERATIVELANGUAGE.GOOGLEAPIS.COM, AIPLATFORM.GOOGLEAPIS.COM)';
  end if;
  return rtrim(p_address, '/');
end
$$;

-- The account's id, also when it was pasted as part of an address.
create function private.cloudflare_account(p_address text) returns text
language plpgsql immutable set search_path = public, pg_temp as $$
declare
  v_account text := lower(substring(p_address from '(?i)^(?:https://api\.cloudflare\.com/client/v4/accounts/)?([0-9a-f]{32})(?:/.*)?$'));
begin
  if p_address is null then
    raise exception 'CLOUDFLARE WORKERS AI NEEDS YOUR ACCOUNT ID IN THE ENDPOINT FIELD';
  elsif v_account is null and p_address ~* '^https://api\.cloudflare\.com(/|$)' then
    raise exception 'THE CLOUDFLARE URL DOES NOT CONTAIN AN ACCOUNT ID';
  elsif v_account is null then
    raise exception
      'ENTER THE CLOUDFLARE ACCOUNT ID, OR AN ADDRESS LIKE HTTPS://API.CLOUDFLARE.COM/CLIENT/V4/ACCOUNTS/<ID>';
  end if;
  return v_account;
end
$$;

-- Keeps a key for its owner or, by the organisation's owner, for everyone. It replaces the one for the same provider.
create function set_norva_site_safety_ai_provider_key(
  p_scope text, p_provider text, p_model text, p_api_key text, p_endpoint_url text default null
) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_key text := private.typed(p_api_key);
  v_address text := private.typed(p_endpoint_url);
  v_named text;
  v_model text := private.typed(p_model);
  v_id uuid;
begin
  if p_scope = 'ORGANIZATION' and me.role <> 'owner' then
    raise exception 'ONLY THE OWNER MAY CONFIGURE AN ORGANIZATION-SCOPED AI PROVIDER KEY';
  elsif (p_scope in ('PERSONAL', 'ORGANIZATION')) is not true then
    raise exception 'INVALID DATA';
  elsif (p_provider in ('ANTHROPIC', 'OPENAI', 'GOOGLE', 'OPENROUTER', 'GROQ', 'CLOUDFLARE')) is not true then
    raise exception 'UNSUPPORTED PROVIDER';
  elsif v_key is null or v_key !~ '^[!-~]+$' or length(v_key) not between 8 and 500 then
    raise exception 'A VALID API KEY IS REQUIRED';
  elsif v_address is not null and p_provider not in ('GOOGLE', 'CLOUDFLARE') then
    raise exception 'AN ENDPOINT URL IS ONLY USED FOR GEMINI AND CLOUDFLARE';
  end if;
  if p_provider = 'CLOUDFLARE' then
    v_address := private.cloudflare_account(v_address);
  elsif v_address is not null then
    v_address := private.gemini_address(v_address, v_key);
    v_named := substring(v_address from '/models/([^/:]+)');
  end if;
  if coalesce(v_model, v_named) is null then
    raise exception 'A MODEL NAME IS REQUIRED FOR THIS PROVIDER';
  elsif v_model <> v_named then
    raise exception 'THE MODEL NAME (%) DIFFERS FROM THE MODEL IN THE ENDPOINT URL (%)', v_model, v_named;
  end if;
  insert into ai_provider_configurations (
    organization_id, scope, owner_user_id, provider, model, endpoint_url, sealed_key, key_display_hint, created_by
  ) values (
    me.organization_id, p_scope, case when p_scope = 'PERSONAL' then me.id end, p_provider, coalesce(v_model, v_named),
    v_address, private.seal(v_key), right(v_key, 4), me.id
  )
  on conflict (organization_id, owner_user_id, provider) where status = 'active' do update set
    model = excluded.model, endpoint_url = excluded.endpoint_url, sealed_key = excluded.sealed_key,
    key_display_hint = excluded.key_display_hint, updated_at = now()
  returning id into v_id;
  return json_build_object('success', true, 'configurationId', v_id, 'keyDisplayHint', right(v_key, 4));
end
$$;

-- Puts a configuration out of use, and forgets its key.
create function deactivate_norva_site_safety_ai_provider_configuration(p_configuration_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
  v_scope text;
  v_owner uuid;
begin
  select scope, owner_user_id into v_scope, v_owner from ai_provider_configurations
  where id = p_configuration_id and organization_id = me.organization_id;
  if v_scope is null then
    raise exception 'CONFIGURATION NOT FOUND';
  elsif v_scope = 'ORGANIZATION' and me.role <> 'owner' then
    raise exception 'ONLY THE OWNER MAY DEACTIVATE AN ORGANIZATION-SCOPED CONFIGURATION';
  elsif v_owner <> me.id then
    raise exception 'YOU MAY ONLY DEACTIVATE YOUR OWN PERSONAL CONFIGURATION';
  end if;
  update ai_provider_configurations set status = 'inactive', sealed_key = null, updated_at = now()
  where id = p_configuration_id and status = 'active';
  return json_build_object('success', true);
end
$$;

-- What a call to the provider needs, when data of this kind may go there. For serverless functions only: a key is never
-- sent to a browser.
create function open_norva_site_safety_ai_provider(p_configuration_id uuid, p_category text) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_chosen ai_provider_configurations;
begin
  select * into v_chosen from ai_provider_configurations where id = p_configuration_id and status = 'active';
  if v_chosen.id is null then
    return null;
  elsif not private.may_leave(v_chosen.organization_id, 'AI:' || v_chosen.provider, p_category) then
    return json_build_object('isBlocked', true);
  end if;
  return json_build_object(
    'id', v_chosen.id, 'provider', v_chosen.provider, 'model', v_chosen.model, 'endpoint', v_chosen.endpoint_url,
    'key', private.unseal(v_chosen.sealed_key)
  );
end
$$;

grant execute on function
  list_norva_site_safety_ai_provider_configurations, set_norva_site_safety_ai_provider_key,
  deactivate_norva_site_safety_ai_provider_configuration
to authenticated;
grant execute on function open_norva_site_safety_ai_provider to service_role;
